/*
 * Plays touches on a small board and checks what the level makes of them: a swap, a fired boost, a
 * moved selection, a booster used, or nothing. Each test lays out the board, sends touches by cell
 * and then reads the log of entered states, the remaining moves or the cells. An attempted swap
 * shows in the log at once, while its cost in moves is read after the board has come to rest.
 */
#include "Scene/LevelSceneFixture.h"

#include "Level/WinConditionManager.h"
#include "Match/DropLockItemManager.h"
#include "Scene/BoosterBar.h"
#include "Scene/SceneEnrolment.h"

#include <algorithm>

namespace {

using Phase = TouchDispatcher::Phase;
constexpr auto Rows = "1121/3434/5656"; // the third and fourth of the first row make a match

struct LevelTouch : LevelScene {
    static int moves() { return WinConditionManager::instance()->getRestStep(); }
    // Counts attempts, not successes: a swap that is undone for want of a match is counted too.
    long swaps() const { return std::ranges::count(entered(), int(StateSwap)); }
};

} // namespace

TEST_F(LevelTouch, DragSwapsOnceAndTakesAMove) {
    open(Rows);
    touch(Phase::Began, {2, 0});
    touch(Phase::Moved, {3, 0});
    touch(Phase::Moved, {2, 1}); // the same finger makes no second swap
    touch(Phase::Ended, {2, 1});
    ASSERT_TRUE(rest());
    EXPECT_EQ(swaps(), 1);
    EXPECT_EQ(moves(), 19);
}

TEST_F(LevelTouch, SwapWithoutAMatchGoesBackForNothing) {
    open(Rows);
    // Row 1 becomes 4334 for a moment, which matches nothing, so the pieces return and the 20
    // moves stay whole.
    drag({0, 1}, {1, 1});
    ASSERT_TRUE(rest());
    EXPECT_EQ(row(1, 4), "3434");
    EXPECT_EQ(moves(), 20);
}

TEST_F(LevelTouch, TwoTapsSwapNeighbours) {
    open(Rows);
    tap({0, 2});
    tap({2, 0}); // far off: the selection moves
    EXPECT_EQ(scene().getSelectedCell(), Vec2(2, 0));
    tap({2, 0});
    EXPECT_EQ(scene().getSelectedCell(), Vec2(2, 0)) << "a second tap keeps it";
    EXPECT_EQ(swaps(), 0);
    tap({3, 0});
    EXPECT_EQ(swaps(), 1);
    ASSERT_TRUE(rest());
    EXPECT_EQ(moves(), 19);
}

TEST_F(LevelTouch, TapFiresABoost) {
    open("3(10111)46/4364/5151");
    // Opening the level may itself enter this state, so the tap is measured against the count
    // taken here.
    const long clears = std::ranges::count(entered(), int(StatePreparation));
    tap({1, 0});
    EXPECT_EQ(std::ranges::count(entered(), int(StatePreparation)), clears + 1);
    ASSERT_TRUE(rest());
    EXPECT_EQ(row(0, 4).find("10111"), std::string::npos);
    EXPECT_EQ(moves(), 19);
}

// Another finger has opened a window, or a call has come.
TEST_F(LevelTouch, TouchThatIsTakenAwayPlaysNothing) {
    open("3(10111)46/4364/5151");
    const long clears = std::ranges::count(entered(), int(StatePreparation));
    touch(Phase::Began, {1, 0});
    touch(Phase::Cancelled, {1, 0});
    EXPECT_EQ(std::ranges::count(entered(), int(StatePreparation)), clears);
    tap({1, 0});
    EXPECT_EQ(std::ranges::count(entered(), int(StatePreparation)), clears + 1);
}

TEST_F(LevelTouch, RefusedSwaps) {
    // Ten rows of nine; the 1 in row 1, column 1 is the wall between cells (1,0) and (1,1).
    std::string walls = "[[0,0,0,0,0,0,0,0,0],[0,1,0,0,0,0,0,0,0]";
    for (int row = 2; row < 10; ++row) walls += ",[0,0,0,0,0,0,0,0,0]";
    key("horizontalGridEdges", walls + "]");
    open("1121/3434/56x6");
    const std::pair<Vec2, Vec2> pairs[] = {
        {{0, 0}, {1, 1}}, // diagonal
        {{1, 0}, {1, 1}}, // a wall between
        {{2, 1}, {2, 2}}, // a hole
        {{0, 0}, {2, 0}}, // too far
    };
    for (const auto &[from, to] : pairs) {
        drag(from, to);
        EXPECT_EQ(swaps(), 0) << from.x << ' ' << from.y << " to " << to.x << ' ' << to.y;
        run(1);
    }
    const DropLock lock({3, 0});
    // This is the swap that makes a match in other tests, so the held cell alone can be the reason
    // for refusing it.
    drag({2, 0}, {3, 0});
    EXPECT_EQ(swaps(), 0) << "a held cell";
}

// A selection outlives the rest of the board; it must not cut short what runs by now.
TEST_F(LevelTouch, EndOfATouchActsOnlyWhenThePlayerMayMove) {
    open(Rows);
    tap({2, 0});
    touch(Phase::Began, {3, 0});
    ASSERT_EQ(scene().getSelectedCell(), Vec2(2, 0));
    board().getStateMachine()->setState(StateUsePower); // a booster works on the board
    // Without the change of state this would be the second tap of a swap between neighbours.
    touch(Phase::Ended, {3, 0});
    EXPECT_EQ(state(), StateUsePower);
    EXPECT_EQ(swaps(), 0);
}

TEST_F(LevelTouch, ChosenBoosterTakesTheTouch) {
    struct Bar : BoosterBar {
        int getChoosePowerID() const override { return chosen; }
        using BoosterBar::usePower;
        // Records each use before answering, so refused ones are listed as well.
        bool usePower(int id, Vec2 cell, bool, bool) override {
            used.push_back({id, cell});
            return accepts;
        }
        int chosen = SpoonId;
        bool accepts = true;
        std::vector<std::pair<int, Vec2>> used;
    };
    sceneEnrolment().boosterBar = []() -> BoosterBar * { return createRef<Bar>(); };
    open(Rows);
    auto &bar = *static_cast<Bar *>(scene().getGamePowerBoard());

    board().getStateMachine()->setState(StateSelectPower);
    tap({1, 1});
    ASSERT_EQ(bar.used.size(), 1u);
    EXPECT_EQ(bar.used[0], std::pair(int(BoosterBar::SpoonId), Vec2(1, 1)));
    EXPECT_TRUE(board().getUsedPower());
    drag({1, 1}, {2, 1});
    EXPECT_EQ(bar.used.size(), 2u) << "only the glove is dragged";

    bar.chosen = BoosterBar::GloveId;
    bar.accepts = false;
    // The glove gets the cell where the drag ends, and its refusal must not turn into an ordinary
    // swap.
    drag({1, 1}, {2, 1});
    EXPECT_EQ(bar.used.back(), std::pair(int(BoosterBar::GloveId), Vec2(2, 1)));
    EXPECT_EQ(swaps(), 0);
}
