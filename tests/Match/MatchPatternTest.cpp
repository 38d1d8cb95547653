/*
 * Checks what a match does once it is found: where it leaves its boost, what it shocks, when it
 * waits, which pumpkin takes its pieces and which points it takes in. Patterns come from
 * Match3Helper or are made by hand, and their effects are read from the counters of the test
 * pieces on the board. The last move's two points live on the board and are shared by its
 * patterns; getKeyPoint uses them up, so the order of those calls matters.
 */
#include "Board/BoardFixture.h"
#include "Board/LayerText.h"
#include "Match/TestPieces.h"

#include "Items/NormalItem.h"
#include "Match/Match3Helper.h"
#include "Match/MatchPatternHelper.h"

namespace {
class Matches : public BoardFixture {
protected:
    Matches() { enrolTestPieces(); }
    // The cell must hold a TestBlocker: for another piece the cast gives null, which is not
    // checked.
    int shocksAt(int x, int y) const { return dynamic_cast<TestBlocker *>(board().getItem(x, y))->shocks; }
};
} // namespace

TEST_F(Matches, LeaveTheirBoostWhereThePlayerMoved) {
    build("1111/2222");
    const MatchPatterns patterns = Match3Helper::getAllMatchPatterns(board().getItemColorMap());
    ASSERT_EQ(patterns.size(), 2u);
    // The lower row comes first in the result, so the 2s of row 1 are at index 0.
    MatchPattern *lower = patterns[0], *upper = patterns[1];
    EXPECT_EQ(upper->getColor(), 1);
    EXPECT_EQ(upper->getBoostType(), 22);
    board().setLastMoveSrcPoint({0, 0});
    board().setLastMoveDestPoint({3, 1});
    // The move's start {0, 0} lies in the upper row and its end {3, 1} in the lower. The first
    // call takes the start and uses it up, while the end stays on the board for the lower pattern.
    EXPECT_EQ(upper->getKeyPoint(), Vec2(0, 0));
    EXPECT_EQ(upper->getKeyPoint(), Vec2(1, 0)); // the middle, once the moved cell is used up
    EXPECT_EQ(board().getLastMoveDestPoint(), Vec2(3, 1));
    EXPECT_EQ(lower->getKeyPoint(), Vec2(3, 1));
}

TEST_F(Matches, LevelsSwitchBoostsOff) {
    key("disableEffects", R"({"four": true})");
    build("1111");
    // The four are still found as a match; just the boost is missing.
    EXPECT_EQ(Match3Helper::getAllMatchPatterns(board().getItemColorMap())[0]->getBoostType(), 0);
}

TEST_F(Matches, ShockWhatIsBesideThem) {
    build("x1x(10150)/(10150)111/xx(10150)");
    MatchPattern *pattern = MatchPattern::create({{1, 0}, {1, 1}, {2, 1}, {3, 1}}, LineOfThree);
    // The 0.5 s is what TestBlocker::onShocked returns. Of the three boxes, {0, 1} and {2, 2}
    // touch the row of the match, and {3, 0} touches it from above, by one cell apiece.
    EXPECT_FLOAT_EQ(pattern->shockAdjacentItems(), 0.5f);
    EXPECT_EQ(shocksAt(0, 1), 1);
    EXPECT_EQ(shocksAt(2, 2), 1);
    EXPECT_EQ(shocksAt(3, 0), 1);
}

TEST_F(Matches, ShockTwiceFromTwoCellsButNotThroughWalls) {
    // The same shape stands twice on the board. The box at {1, 0} touches the match cells {0, 0}
    // and {1, 1} and is shocked twice; at {1, 3} the wall cuts off {0, 3}, which leaves one shock
    // from {1, 4}.
    key("verticalGridEdges", verticalWalls({{1, 3, 2}}));
    build("1(10150)/11/xx/1(10150)/11");
    for (float y : {0.f, 3.f})
        MatchPattern::create({{0, y}, {0, y + 1}, {1, y + 1}}, LineOfThree)->shockAdjacentItems();
    EXPECT_EQ(shocksAt(1, 0), 2);
    EXPECT_EQ(shocksAt(1, 3), 1);
}

TEST_F(Matches, WaitForAFallingPieceThatWillJoin) {
    build("1111");
    BaseItem *last = board().getItem(3, 0);
    last->setFalling(true);
    // Three 1s are at rest, but the falling fourth would make the line longer, so no pattern is
    // given yet.
    EXPECT_EQ(Match3Helper::getPossiblePattern({0, 0}, false), nullptr);
    last->setFalling(false);
    MatchPattern *pattern = Match3Helper::getPossiblePattern({0, 0}, false);
    ASSERT_TRUE(pattern);
    EXPECT_EQ(pattern->getPattern(), HorizontalFour);
    // A piece locked by a boost is left out instead of waited for, so the other three make a plain
    // line at once.
    const Gate::Hold held = last->lockByBoost();
    EXPECT_EQ(Match3Helper::getPossiblePattern({0, 0}, false)->getPattern(), LineOfThree);
    // One of two real points in a match is enough, but NoCell as the first point gives false
    // although {2, 0} is still in a match.
    EXPECT_TRUE(Match3Helper::checkHasPatterns({8, 8}, {2, 0}));
    EXPECT_FALSE(Match3Helper::checkHasPatterns(NoCell, {2, 0}));
}

TEST_F(Matches, GiveTheirPiecesToTheFullestPumpkin) {
    key("targets", R"([{"type": 1, "code": 1, "num": 9}])");
    build("(7005)111(7005)/x2");
    auto pumpkin = [this](int x) { return dynamic_cast<TestPumpkin *>(board().getItem(x, 0)); };
    TestPumpkin *left = pumpkin(0), *right = pumpkin(4);
    // Less room means fuller: 2 against the default 5. Both pieces go right, even the one that
    // stands beside the left pumpkin, and 2 - 1 - 1 leaves 0.
    right->room = 2;
    MatchPattern *pattern = Match3Helper::getAllMatchPatterns(board().getItemColorMap())[0];
    for (int x : {1, 2})
        EXPECT_FLOAT_EQ(AbsorbItemHelper::tryToAbsorbItem(pattern, dynamic_cast<NormalItem *>(board().getItem(x, 0))),
                        0.3f);
    EXPECT_EQ(left->room, 5);
    EXPECT_EQ(right->room, 0);
    // freezePumpkinItem returns 1 for a pumpkin without room and 0 otherwise, so the 1 comes from
    // the right one.
    EXPECT_FLOAT_EQ(AbsorbItemHelper::resetActiveAbsorbItem(pattern, 0), 1);
    // The 2 at {1, 1} is no goal piece; -1 says that it was not taken.
    EXPECT_EQ(AbsorbItemHelper::tryToAbsorbItem(dynamic_cast<NormalItem *>(board().getItem(1, 1))), -1);
}

TEST_F(Matches, TakeInWhatContinuesTheirLine) {
    build("1111/1");
    MatchPattern *line =
        MatchPatternHelper::checkLinePatternInOnePoint(PointGroup({{1, 0}, {2, 0}, {3, 0}}), 3, {1, 0});
    ASSERT_TRUE(line);
    // The result holds the points taken in: {0, 0} continues the row, {0, 1} does not. The line
    // then starts at {0, 0}, which gives order 0 and makes {0, 1} a neighbour.
    EXPECT_EQ(line->attachPointsIfPossible(PointGroup({{0, 1}, {0, 0}})).getPoints(), std::vector<Vec2>{Vec2()});
    EXPECT_EQ(line->getOrder(), 0);
    EXPECT_TRUE(line->getPointGroupAdjacent().contain({0, 1}));
}
