/*
 * Plays short scenes on small boards written as text, where a slash ends a row, a dot is an empty
 * cell, x is a hole and a code of several digits stands in brackets. Level keys go in before the
 * board starts, because the start reads them. The tests then hit single tiles, without playing a
 * whole move, let time run so that falls and effects can end, and compare the rows, the score or
 * what the goals still want.
 */
#include "Board/BoardFixture.h"

#include "Board/LayerText.h"
#include "Board/LevelStage.h"
#include "Items/BaseItem.h"
#include "Level/WinConditionManager.h"
#include "Match/DropLockItemManager.h"
#include "Match/MatchPattern.h"
#include "Tiles/BaseTile.h"
#include "Tiles/GridEdge.h"

namespace {

class BasketsTest : public BoardFixture {
protected:
    // A match on `from` hits what stands on `to`.
    float strike(Vec2 from, Vec2 to) {
        // The pattern holds the one cell `from`: its piece gives the colour, and its place decides
        // whether a wall lies between. The tile at `to` is told directly, so no real match has to
        // exist on the board.
        return board().getTile(to)->onShocked(MatchPattern::create({from}, LineOfThree));
    }
    float hit(Vec2 cell) { return board().getTile(cell)->onSpecialDisposed(nullptr); }
    static int score() { return WinConditionManager::instance()->getCurrentScore(); }
};

// One basket fills columns 1 and 2 of rows 1 and 2. Beside it stand a yellow 3 at (0, 2), an
// orange 2 at (0, 1) and a red 1 at (3, 2) to strike from.
const char BalloonBoard[] = "13244/2(12440)(12440)32/3(12440)(12440)14/12134";

} // namespace

TEST_F(BasketsTest, EmptyCupsLeaveNothingAndOthersTheirBoost) {
    key("starScoresNew", "[10,20,30]");
    key("targets", R"([{"type":1,"code":12210,"num":5}])");
    start("1(12222)2(12232)1");
    for (int i = 0; i < 3; ++i) {
        hit({1, 0});
        run(1);
    }
    EXPECT_EQ(rows(), "1.2(12232)1");
    hit({3, 0});
    run(1);
    EXPECT_EQ(rows(), "1.2(10112)1");
    EXPECT_EQ(score(), 300);
    EXPECT_EQ(WinConditionManager::instance()->getTargets()[0].getNumber(), 5);
}

TEST_F(BasketsTest, ATreeThrowsPearsOnPiecesOnly) {
    start("121/3(330)(10111)/2x1");
    // The code counts up from 330 and is back at 330 with the third hit. By then cells are locked
    // for the throw, and they must be free again when it has ended.
    for (int code : {331, 332, 330}) {
        hit({1, 1});
        EXPECT_EQ(board().getItem(Vec2(1, 1))->getItemCode(), code);
    }
    EXPECT_GT(DropLockItemManager::getInstance()->lockPositionCount(), 0);
    run(2);
    EXPECT_EQ(rows(), "(340)(340)(340)/(340)(330)(10111)/(340)x(340)");
    EXPECT_EQ(DropLockItemManager::getInstance()->lockPositionCount(), 0);
}

TEST_F(BasketsTest, ATreePlacedRipeThrowsOnceTheBoardRests) {
    // The start alone sets off the throw: the five cells round (1, 1) turn into 340, column 3 is
    // out of reach, and the tree is back at 330.
    start("2112/1(333)21");
    EXPECT_EQ(rows(), "(340)(340)(340)2/(340)(330)(340)1");
}

TEST_F(BasketsTest, ARipeTreeThrowsAfterAClear) {
    start("2112/1(330)21");
    put({1, 1}, 333);
    // The ripe tree came in after the start, so the state that follows a clear is set by hand to
    // make it throw.
    states().setState(StateAfterDispose);
    run(1);
    EXPECT_EQ(rows(), "(340)(340)(340)2/(340)(330)(340)1");
}

TEST_F(BasketsTest, APearLeavesForItsGoalAfterItsSplash) {
    struct Stage : LevelStage {
        void runCollectAnimation(int, Vec2, int, int, Vec2, float, ClearedGroup group) override { order = group.order; }
        // Starts at -1, so the check also fails when the hit starts no collect animation.
        int order = -1;
    } stage;
    LevelStage::enter(&stage);
    key("targets", R"([{"type":1,"code":340,"num":5}])");
    start("12(340)12");
    hit({2, 0});
    EXPECT_EQ(stage.order, 2);
}

TEST_F(BasketsTest, MatchesBurstBalloonsOfTheirColor) {
    key("balloonTarget", "[[1,3]]");
    // The first wall lies on the upper side of the basket, the second between its two rows. The
    // blast takes the outer one and leaves the inner one.
    key("horizontalGridEdges", horizontalWalls({{2, 1, 4}, {1, 2, 4}}));
    start(BalloonBoard);
    EXPECT_EQ(strike({0, 2}, {1, 2}), 0) << "yellow";
    EXPECT_EQ(strike({0, 2}, {1, 2}), 0) << "there is no other";
    EXPECT_EQ(strike({0, 1}, {1, 1}), 0) << "no orange one";
    EXPECT_EQ(rows(), BalloonBoard);
    EXPECT_NEAR(strike({3, 2}, {2, 2}), 1.0167f, 1e-3f) << "red, the last";
    EXPECT_EQ(hit({1, 1}), 0) << "blowing up";
    run(3);
    EXPECT_EQ(rows(), "...../...../...../.....");
    EXPECT_FALSE(board().getGridEdge(2, 1, GridEdge::Horizontal, GridEdge::AnyCode));
    EXPECT_TRUE(board().getGridEdge(1, 2, GridEdge::Horizontal, GridEdge::AnyCode)) << "inside the basket";
}

TEST_F(BasketsTest, WallsKeepMatchesFromBalloons) {
    key("balloonTarget", "[[1]]");
    key("verticalGridEdges", verticalWalls({{3, 2, 4}}));
    start(BalloonBoard);
    EXPECT_EQ(strike({3, 2}, {2, 2}), 0);
    EXPECT_GT(hit({2, 2}), 1) << "any balloon";
}

TEST_F(BasketsTest, FruitBasketsGiveAllTheirOrangesAndGo) {
    struct {
        int code, oranges;
        const char *rows, *emptied;
    } const kinds[] = {{105, 8, "12BB1/21BB2", "12..1/21..2"},
                       {106, 14, "12BB1/21BB2/12BB1", "12..1/21..2/12..1"},
                       {107, 14, "1BBB1/2BBB2", "1...1/2...2"}};
    for (const auto &kind : kinds) {
        TestBoard game;
        game.key("starScoresNew", "[10,20,30]");
        game.key("targets", R"([{"type":1,"code":108,"num":20}])");
        std::string text = kind.rows;
        for (std::size_t at; (at = text.find('B')) != std::string::npos;)
            text.replace(at, 1, "(" + std::to_string(kind.code) + ")");
        game.start(text);
        // Makes one hit more than there are oranges. For 105, hits 0 to 7 take eight oranges and
        // just hit 7 returns a wait; the ninth finds the basket already leaving and must not
        // count. No time runs in between, so the rows stay the same.
        for (int i = 0; i <= kind.oranges; ++i) {
            EXPECT_EQ(game.rows(), text) << i << " hits";
            const float wait = game.board().getTile(2 + i % 2, i % 2)->onSpecialDisposed(nullptr);
            EXPECT_EQ(wait > 0, i == kind.oranges - 1);
        }
        game.run(2);
        EXPECT_EQ(game.rows(), kind.emptied);
        // For 105 that is 8 * 100 + 1000 = 1800 points, and the goal falls from 20 to 12.
        EXPECT_EQ(score(), kind.oranges * 100 + 1000);
        EXPECT_EQ(WinConditionManager::instance()->getTargets()[0].getNumber(), 20 - kind.oranges);
    }
}
