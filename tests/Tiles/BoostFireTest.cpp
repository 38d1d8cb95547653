/*
 * Fires boosts on a full board without matches and compares which of the remembered pieces are
 * gone, and when. Each test puts its boosts, fires them by a press or a swap, and looks before new
 * pieces fall, or lets the board settle first. Other tests call the boost directly to check its
 * reach, its single firing and the codes that make no boost.
 */
#include "Tiles/BoostBoard.h"

#include "Board/ItemPool.h"
#include "Board/LayerText.h"
#include "Level/WinConditionManager.h"
#include "Tiles/GridEdge.h"

// What one boost clears, when, and what stops it.
class BoostFire : public BoostBoard {};

namespace {

constexpr float AllHit = 0.6f; // and nothing has fallen yet

// The picture has a line for each row from the top, with # where the remembered piece is gone.
struct Fired {
    const char *name;
    int code;
    Vec2 cell;
    const char *cleared;
};
const Fired Singles[] = {
    {"row", RowBoost, {4, 4}, R"(.........
.........
.........
.........
#########
.........
.........
.........
.........)"},
    {"column at the edge", ColumnBoost, {0, 8}, R"(#........
#........
#........
#........
#........
#........
#........
#........
#........)"},
    {"bomb", BombBoost, {4, 4}, R"(.........
.........
...###...
..#####..
..#####..
..#####..
...###...
.........
.........)"},
    {"bomb in the corner", BombBoost, {0, 0}, R"(###......
###......
##.......
.........
.........
.........
.........
.........
.........)"},
    {"plane", PlaneBoost, {4, 4}, R"(.........
.........
.........
....#....
...###...
....#....
.........
.........
.........)"},
};

// Stands still and stops lines.
struct HardCookie : BaseItem {
    int getColor() const override { return -1; }
    bool canBeSwapped() const override { return false; }
    bool canBeDisposed() const override { return false; }
};

} // namespace

TEST_F(BoostFire, ClearsItsCells) {
    for (const Fired &boost : Singles) {
        SCOPED_TRACE(boost.name);
        start(Full);
        put(boost.cell, boost.code);
        // Must come after the boost is put and before it is pressed, so that the boost's own cell
        // counts as cleared too.
        remember();
        ASSERT_TRUE(press(boost.cell));
        run(AllHit);
        EXPECT_EQ(cleared(), boost.cleared);
        EXPECT_TRUE(settle());
        EXPECT_EQ(WinConditionManager::instance()->getRestStep(), moves - 1);
    }
}

TEST_F(BoostFire, RowSpreadsCellByCell) {
    start(Full);
    put({4, 4}, RowBoost);
    remember();
    ASSERT_TRUE(press({4, 4}));
    for (int distance = 1; distance <= 4; ++distance) {
        const float hit = 0.15f + 0.05f * float(distance);
        const Vec2 left{float(4 - distance), 4}, right{float(4 + distance), 4};
        // A cell is hit 0.15 seconds after the press plus 0.05 for each cell of distance. The
        // checks come 0.02 early: at 0.18 for the first cell, due at 0.20, and at 0.33 for the
        // fourth, due at 0.35. At 0.38 both ends must be gone.
        run(distance == 1 ? hit - 0.02f : 0.05f);
        EXPECT_FALSE(isCleared(left) || isCleared(right)) << distance;
    }
    run(0.05f);
    EXPECT_TRUE(isCleared({0, 4}) && isCleared({8, 4}));
}

TEST_F(BoostFire, RainbowClearsTheColourItWasSwappedWith) {
    // The red piece makes a match of its own, so it is gone before the storm comes.
    start("123123123/456456456/423123123/1(10115)6456456/123123123/456456456/123123123/456456456/123123123");
    // The swap sends the 1 from the left onto these two, which makes a column of three. The 4
    // above its old cell keeps the left column from holding three of them at the start.
    put({1, 4}, 1), put({1, 5}, 1);
    ASSERT_TRUE(swap({1, 3}, {0, 3}));
    ASSERT_TRUE(settle());
    EXPECT_EQ(board().getItemNuminMap(1), 0) << rows();
    EXPECT_GT(board().getItemNuminMap(2), 0);
}

TEST_F(BoostFire, SparesTheBoostOfItsPartnersMatch) {
    start(Full);
    // The swapped 7 fills the gap at row 4 and makes a column of four, which leaves a new row
    // boost. The old one fires along that same row from the next cell and must not take the new
    // one with it.
    for (Vec2 cell : {Vec2(4, 2), Vec2(4, 3), Vec2(4, 5), Vec2(5, 4)}) put(cell, 7);
    put({4, 4}, RowBoost);
    ASSERT_TRUE(swap({4, 4}, {5, 4}));
    run(1);
    EXPECT_EQ(board().getItemNuminMap(RowBoost), 1) << rows(); // the new one
    EXPECT_TRUE(settle());
}

TEST_F(BoostFire, HardCookieStopsALine) {
    ItemPool::enrol(139, [](int code, BaseTile *, Ref *) { return createRef<HardCookie>(code); });
    start(Full);
    put({6, 4}, 10171);
    AffectedPoints cells;
    Vec2 left = NoCell, right = NoCell;
    BoostItem::addRowToAffectPoints(cells, {2, 4}, left, right, {{3, 4}});
    // Cells 0 to 6 are reached, the cookie's own included; without cell 3 that makes six.
    EXPECT_EQ(cells.size(), 6u); // without the one left out
    // On the free side the line flies on far beyond the board, while on the other it ends at the
    // cookie.
    EXPECT_EQ(left, Vec2(-9, 4));
    EXPECT_EQ(right, Vec2(6, 4));
    // The pool is shared, so later tests must not get this cookie from it.
    ItemPool::enrol(139, [](int, BaseTile *, Ref *) { return nullptr; });
}

TEST_F(BoostFire, BreaksSticksAndCarriesJamAlong) {
    // The stick breaks and the stone stays, yet neither holds the line up: the jam from cell 5 is
    // carried past the stone to the right edge. It travels only outward, so cells 0 to 4 stay
    // clean.
    key("verticalGridEdges", verticalWalls({{2, 4, GridEdge::ChocolateStick}, {7, 4, GridEdge::Stone}}));
    key("jam", layerText({{5, 4, 1}}));
    start(Full);
    put({4, 4}, RowBoost);
    ASSERT_TRUE(press({4, 4}));
    run(AllHit);
    EXPECT_FALSE(board().getGridEdge(2, 4, GridEdge::Vertical, GridEdge::AnyCode));
    EXPECT_TRUE(board().getGridEdge(7, 4, GridEdge::Vertical, GridEdge::AnyCode));
    for (int x = 0; x < WindowSize; ++x) EXPECT_EQ(board().getJamDecoration(x, 4) != nullptr, x >= 5) << x;
}

TEST_F(BoostFire, CountsForGoals) {
    struct Goal {
        int goal, code, partner, count;
    };
    // With a count of 2 both swapped boosts score, as a row and a column do for the line goal. A
    // plane is no line, so beside a row only 1 is scored and 49 remain.
    constexpr Goal goals[] = {{AnyBoostGoal, RowBoost, BombBoost, 2},
                              {AnyLineGoal, RowBoost, ColumnBoost, 2},
                              {AnyLineGoal, RowBoost, PlaneBoost, 1},
                              {PlaneBoost, RainbowBoost, PlaneBoost, 1}};
    for (const Goal &goal : goals) {
        // Each goal needs a board of its own, because its targets must be set before the start.
        BoostGame game;
        game.key("targets", R"([{"type":1,"num":50,"code":)" + std::to_string(goal.goal) + "}]");
        game.start(Full);
        game.put({4, 4}, goal.code), game.put({5, 4}, goal.partner);
        ASSERT_TRUE(game.swap({4, 4}, {5, 4}));
        game.run(0.3f);
        EXPECT_EQ(WinConditionManager::instance()->getTargets()[0].getNumber(), 50 - goal.count) << goal.goal;
    }
}

TEST_F(BoostFire, FiresOnceAndNotBeforeItsStorm) {
    start(Full);
    put({4, 4}, RowBoost);
    BoostItem *boost = boostAt({4, 4});
    {
        // While the storm holds the boost, firing does nothing and uses nothing up. Once released,
        // it returns its delay of 0.15 seconds, and 0 for a second try.
        const Gate::Hold storm = boost->lockByStorm();
        EXPECT_EQ(boost->bomb(), 0);
    }
    EXPECT_FLOAT_EQ(boost->bomb(), 0.15f);
    EXPECT_EQ(boost->bomb(), 0);
}

TEST_F(BoostFire, OnlyMatchesLeaveThem) {
    // These codes stand for pairs, goals and the like, so asking for such a boost gives null.
    for (int code : {TwoPlanes, TwoRainbows, AnyBoostGoal, JamCross}) EXPECT_FALSE(BoostItem::create(code)) << code;
    for (int type : {20, 26}) EXPECT_EQ(BoostItem::getItemCodeByPatternType(type), -1);
}
