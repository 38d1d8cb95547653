/*
 * Plays single turns on small boards written as text and checks what is left: the rows, the moves,
 * and the states the machine went through. A test sets moves, refill and keys first, because start
 * reads them, then swaps and calls settle, which steps the game until it rests, a window opens or
 * the level ends. The digits are laid out for the swap that follows, so changing one can change
 * what a test shows. WatchedStage takes the scene's place where requests for windows are counted.
 */
#include "Board/BoardFixture.h"

#include "Board/LevelStage.h"
#include "Items/BaseItem.h"
#include "Level/BoardPlayModel.h"
#include "Level/WinConditionManager.h"
#include "Match/MatchFindOne.h"

#include <algorithm>

namespace {

// Counts what the board asks of the scene.
struct WatchedStage : LevelStage {
    // Enters itself, so a test only declares one before start to have its counters called.
    WatchedStage() { enter(this); }
    void openAddFiveStepWindow() override { ++addFive; }
    void openWinWindow() override { ++win; }
    void openReshuffleFailWindow() override { ++reshuffleFail; }
    int addFive = 0, win = 0, reshuffleFail = 0;
};

int movesLeft() { return WinConditionManager::instance()->getRestStep(); }

// The count is entered().size() noted before an action, in the same level: entered() begins anew
// with each.
std::vector<int> since(const TestBoard &game, std::size_t count) {
    return {game.entered().begin() + std::ptrdiff_t(count), game.entered().end()};
}

} // namespace

using Turn = BoardFixture;

TEST_F(Turn, LevelStartLeadsToRest) {
    start("1234/2121/3434");
    EXPECT_EQ(entered(), (std::vector<int>{StateBeforeGameStart, StateDrop, StateAfterDrop, StateMatchPattern,
                                           StateCheckGameResult, StateStable}));
    // The prompt comes about three seconds after rest: not yet at 2.9, but there at 3.1.
    run(2.9f);
    EXPECT_EQ(state(), StateStable);
    run(0.2f);
    EXPECT_EQ(state(), StatePrompt);
}

TEST_F(Turn, SwapWithoutAMatchGoesBackForNothing) {
    start("1234/2121/3434");
    const std::size_t before = entered().size();
    // Gives 2234/1121/3434, which has no three in line. The way back still passes through the drop
    // and match states.
    ASSERT_TRUE(swap({0, 0}, {0, 1}));
    ASSERT_TRUE(settle());
    EXPECT_EQ(rows(), "1234/2121/3434");
    EXPECT_EQ(movesLeft(), 20);
    EXPECT_EQ(since(*this, before),
              (std::vector<int>{StateSwap, StatePreparation, StateRevertSwap, StateDisposeAllPatterns, StateDrop,
                                StateAfterDrop, StateMatchPattern, StateStepPost, StateStepEnd, StateCheckGameResult,
                                StateStable}));
    EXPECT_FALSE(board().getItem(0, 0)->getIsSwapping());
}

TEST_F(Turn, MatchTakesAMoveClearsAndRefills) {
    key("targets", R"([{"type":1,"code":1,"num":9}])");
    refill = "565";
    start("2324/1141/3433/4343");
    // Row 1 turns from 1141 into 1114. The three 1s go, 232 falls into their place and 565 enters
    // above it, while the last column stays. The goal drops from 9 to 6.
    ASSERT_TRUE(swap({2, 1}, {3, 1}));
    ASSERT_TRUE(settle());
    EXPECT_EQ(rows(), "5654/2324/3433/4343");
    EXPECT_EQ(movesLeft(), 19);
    EXPECT_EQ(WinConditionManager::instance()->getTargets()[0].getNumber(), 6);
}

TEST_F(Turn, PieceMovesIntoAHole) {
    start("11.1/3434/4343");
    // The last 1 moves onto the empty cell and completes 111. Without a refill the whole top row
    // stays empty.
    ASSERT_TRUE(swap({3, 0}, {2, 0}));
    ASSERT_TRUE(settle());
    EXPECT_EQ(rows(), "..../3434/4343");
    EXPECT_EQ(movesLeft(), 19);
}

// Something else takes one of the two pieces, and the other goes back.
TEST_F(Turn, CellsOfABrokenSwapAreRefilled) {
    refill = "5";
    for (Vec2 cleared : {Vec2(0, 0), Vec2(0, 1)}) {
        start("1343/2434/1343");
        ASSERT_TRUE(swap({0, 0}, {0, 1}));
        run(0.1f);
        // Taken away in the middle of the swap, once as the first piece and once as the second.
        board().getItem(cleared)->onSpecialDisposed(nullptr);
        ASSERT_TRUE(settle());
        EXPECT_EQ(rows().find('.'), std::string::npos) << rows();
    }
}

TEST_F(Turn, SwapMovesBothPiecesByOneCell) {
    start("2324/1141/3434/4343");
    BaseItem *first = board().getItem(2, 1), *second = board().getItem(3, 1);
    // Noted before the swap, since each piece is compared with the place where the other began.
    const Vec2 from = first->getPosition(), to = second->getPosition();
    swap({2, 1}, {3, 1});
    run(0.2f);
    EXPECT_LT(first->getPosition().distance(to), 0.5f);
    EXPECT_LT(second->getPosition().distance(from), 0.5f);
}

TEST_F(Turn, LaterRequestDropsTheDelayedOne) {
    start("1234/2121/3434");
    states().setStateWithDelay(StatePrompt, 1);
    run(0.5f);
    states().setState(25); // has no state: it is only noted
    EXPECT_EQ(state(), 25);
    // 1.5 seconds in all, less than the three after which a resting board prompts by itself, so
    // this is the delayed request.
    run(1);
    EXPECT_EQ(state(), StatePrompt) << "a state that does nothing drops nothing";
    states().setStateWithDelay(StateReshuffleFail, 1);
    states().setStateWithDelay(StateSelectPower, 0.5f);
    // Long enough for both delays: had the first request survived, it would have replaced
    // StateSelectPower after one second.
    run(2);
    EXPECT_EQ(state(), StateSelectPower);
    // From here on neither kind of request has an effect.
    states().disableMachine();
    states().setState(StatePrompt);
    states().setStateWithDelay(StatePrompt, 0);
    run(0.1f);
    EXPECT_EQ(state(), StateSelectPower);
}

TEST_F(Turn, DelayOfNothingStillWaitsForTheCaller) {
    start("1234/2121/3434");
    // Even a delay of 0 is carried out by the next step, not within the call.
    states().setStateWithDelay(StateSelectPower, 0);
    EXPECT_EQ(state(), StateStable);
    run(Frame);
    EXPECT_EQ(state(), StateSelectPower);
}

TEST_F(Turn, LastMoveOpensTheWindowOrLoses) {
    WatchedStage stage;
    moves = 1;
    start("2324/1141/3434/4343");
    ASSERT_TRUE(swap({2, 1}, {3, 1}));
    ASSERT_TRUE(settle());
    EXPECT_EQ(state(), StateGameLose);
    EXPECT_EQ(stage.addFive, 0);
    // The level is lost first; the window follows about a second later, so settle returns before
    // it opens.
    run(1.1f);
    EXPECT_EQ(stage.addFive, 1);
}

TEST_F(Turn, WinTurnsMovesLeftIntoBoosts) {
    WatchedStage stage;
    moves = 5;
    refill = "132465";
    key("targets", R"([{"type":1,"code":1,"num":3}])");
    start("232454/114162/343451/434362/151515/262626");
    ASSERT_TRUE(swap({2, 1}, {3, 1}));
    ASSERT_TRUE(runUntil(StateGenerateExtraBonus, 10));
    // One of the five moves went on the swap. The four that remain become four items of type 133,
    // which brings the moves to 0.
    EXPECT_EQ(movesLeft(), 4);
    ASSERT_TRUE(runUntil(StateActivateExtraBonus, 10));
    EXPECT_EQ(movesLeft(), 0);
    EXPECT_EQ(board().getBoardItemsByType(133).size(), 4u);
    ASSERT_TRUE(runUntil(StateGameWin, 60));
    run(0.1f);
    EXPECT_EQ(stage.win, 1);
}

TEST_F(Turn, SkippedBonusEndsAtOnce) {
    WatchedStage stage;
    moves = 9;
    refill = "132465";
    key("targets", R"([{"type":1,"code":1,"num":3}])");
    start("232454/114162/343451/434362/151515/262626");
    ASSERT_TRUE(swap({2, 1}, {3, 1}));
    ASSERT_TRUE(runUntil(StateGenerateExtraBonus, 10));
    // Lets the bonus get under way, so that the skip cuts it short with some of the eight moves
    // left perhaps already used.
    run(2);
    stage.setSkipBonusTime(true);
    ASSERT_TRUE(runUntil(StateGameWin, 3));
    EXPECT_FALSE(stage.getSkipBonusTime());
    EXPECT_EQ(movesLeft(), 0);
    run(1);
    EXPECT_EQ(stage.win, 1);
    // The skip must not lead to a second win beside the one the bonus would have reached.
    EXPECT_EQ(std::ranges::count(entered(), int(StateGameWin)), 1);
}

TEST_F(Turn, DeadBoardIsReshuffledOrGivenUp) {
    WatchedStage stage;
    // Two by two cells can't hold three in line, so no order of the pieces helps.
    start("12/34");
    EXPECT_EQ(state(), StateReshuffleFail);
    EXPECT_EQ(stage.reshuffleFail, 1);

    // No swap makes three here, but there are four pieces of each colour to arrange anew. Only
    // built, so that the reshuffle is seen among the states before settle is asked for.
    build("1213/3442/1213/3442");
    run(1);
    EXPECT_NE(std::ranges::find(entered(), int(StateReshuffle)), entered().end());
    ASSERT_TRUE(settle());
    EXPECT_EQ(state(), StateStable);
}

TEST_F(Turn, FirstCheckNeverScrolls) {
    key("adjustRow", "1");
    key("scrollOrder", R"(["0,0","0,3"])");
    refill = "1234562";
    std::string map;
    // Rows of 3 and 4 alternate with rows of 1 and 2, so rows 1 to 11 have no move among
    // themselves. The moves at the start all need the top row, which is replaced below.
    for (int y = 0; y < 12; ++y) map += std::string(y ? "/" : "") + (y % 2 ? "121212121" : "343434343");
    map.replace(0, 9, "113133131");
    start(map);
    EXPECT_EQ(board().getTileOffsetV(), 0);
    const swapObject move = MatchFindOne::instance()->findDisposed();
    ASSERT_TRUE(move.exists());
    ASSERT_TRUE(swap(move.first, move.second));
    ASSERT_TRUE(settle());
    EXPECT_EQ(board().getTileOffsetV(), 3) << "nothing is left to do above";
    // Scrolled by three, the window's row 8 shows row 11 of the map, the last of the twelve.
    EXPECT_EQ(board().getTile(0, 8), board().getMapTile(0, 11));
}
