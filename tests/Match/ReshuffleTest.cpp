/*
 * Checks what the board does when no move is left: it shuffles its pieces until there is one, or
 * puts them back and ends in StateReshuffleFail. The tests draw such boards, let the state machine
 * run, and compare pieces, states and the shuffle count. A stage can offer free bombs on failure,
 * which start the search again and so need an end.
 */
#include "Board/BoardFixture.h"

#include "Board/LevelStage.h"
#include "Items/BaseItem.h"
#include "Level/WinConditionManager.h"
#include "Match/Match3Helper.h"
#include "Match/MatchFindOne.h"
#include "Match/ReshuffleManager.h"
#include "Tiles/BaseTile.h"

#include <algorithm>

using Reshuffle = BoardFixture;

namespace {
// Colours a knight's move apart: no two pieces can ever meet.
std::string deadBoard() {
    std::string rows;
    for (int y = 0; y < WindowSize; ++y) {
        if (y) rows += '/';
        // Row 0 reads 123451234 and row 1 345123451: the colours shift by two from row to row.
        for (int x = 0; x < WindowSize; ++x) rows += char('1' + (x + 2 * y) % 5);
    }
    return rows;
}
std::string sorted(std::string text) {
    std::ranges::sort(text);
    return text;
}
} // namespace

TEST_F(Reshuffle, GivesADeadBoardAMoveAndNoMatch) {
    build(deadBoard());
    EXPECT_FALSE(MatchFindOne::instance()->findDisposed().exists());
    ASSERT_TRUE(settle());
    EXPECT_NE(std::ranges::find(entered(), int(StateReshuffle)), entered().end());
    EXPECT_EQ(WinConditionManager::instance()->getShuffleCount(), 1);
    EXPECT_TRUE(MatchFindOne::instance()->findDisposed().exists());
    EXPECT_TRUE(Match3Helper::getAllMatchPatterns(board().getItemColorMap()).empty());
    // Sorting drops the places, so equal strings mean that the shuffle kept the pieces and just
    // moved them.
    EXPECT_EQ(sorted(rows()), sorted(deadBoard()));
    // Gives the pieces time to arrive; their positions are compared with the cells after that.
    run(1.1f);
    for (Vec2 cell : WindowCells) {
        EXPECT_TRUE(board().getItem(cell)->isVisible());
        EXPECT_EQ(board().getItem(cell)->getPosition(), cellCorner(cell));
    }
}

TEST_F(Reshuffle, PutsEverythingBackWhenItFails) {
    // Four pieces of four colours can't match in any arrangement, so the shuffle has to fail. A
    // failed try does not add to the shuffle count.
    start("123/x4x");
    EXPECT_EQ(state(), StateReshuffleFail);
    EXPECT_EQ(rows(), "123/x4");
    EXPECT_EQ(WinConditionManager::instance()->getShuffleCount(), 0);
}

// It clears the one piece, for which another comes in, and hits what stands beside it: a cookie until that is gone, a
// tree for ever.
TEST_F(Reshuffle, FreeBombsEndWhenTheyHelpNobody) {
    struct Bombs : LevelStage {
        Bombs() { enter(this); }
        bool useFreeCrossPower(Vec2 cell) override {
            const Board *board = Board::instance();
            for (Vec2 hit : {cell, Vec2(1, 0)}) board->getTile(hit)->onSpecialDisposed(nullptr);
            // Sends the board back to looking for matches a second later, from where it can fail
            // and ask for another bomb.
            board->getStateMachine()->setStateWithDelay(StateDisposeAllPatterns, 1);
            // Refuses from the hundredth bomb on, so the test ends even if nothing else stops the
            // loop. The tree's expected 20 lies far below that, so there the caller has to give up
            // first.
            return ++count < 100;
        }
        int count = 0;
    };
    refill = "12";
    for (const auto &[level, bombs] : {std::pair("1x", 1), std::pair("1(10173)", 4), std::pair("1(330)", 20)}) {
        // A new stage for each level starts the count at 0, and it has to exist before start,
        // during which the bombs are asked for.
        Bombs stage;
        start(level);
        EXPECT_EQ(state(), StateReshuffleFail);
        EXPECT_EQ(stage.count, bombs) << level;
    }
}

TEST_F(Reshuffle, LeavesExcludedCellsAlone) {
    key("noReshufflePoints", R"(["0,0"])");
    build(deadBoard());
    // One excluded cell of 9 * 9 leaves 80.
    EXPECT_EQ(ReshuffleManager::getNormalTiles().size(), 80u);
}
