/*
 * Swaps each kind of boost with each other kind and compares the merged code, the cells cleared
 * and what a rainbow makes of its partner. Pairs gives the expected code and Shapes the expected
 * picture, which shapeOf looks up. Pieces are fetched before the swap, because afterwards their
 * cells hold something else. Most tests then let the board settle, so a merge that leaves it stuck
 * fails as well.
 */
#include "Board/LayerText.h"
#include "Tiles/BoostBoard.h"

#include <algorithm>
#include <map>

// Two boosts swapped with each other.
class BoostPair : public BoostBoard {};

namespace {

struct Pair {
    int a, b, result;
};
// Five kinds make 15 pairs when order doesn't matter (5 * 6 / 2). Rows and columns give the same
// result except with a plane, which has to remember which of them it carries.
constexpr Pair Pairs[] = {
    {RowBoost, RowBoost, TwoLines},
    {RowBoost, ColumnBoost, TwoLines},
    {ColumnBoost, ColumnBoost, TwoLines},
    {RowBoost, BombBoost, LineWithBomb},
    {ColumnBoost, BombBoost, LineWithBomb},
    {BombBoost, BombBoost, TwoBombs},
    {RowBoost, PlaneBoost, PlaneWithRow},
    {ColumnBoost, PlaneBoost, PlaneWithColumn},
    {BombBoost, PlaneBoost, PlaneWithBomb},
    {PlaneBoost, PlaneBoost, TwoPlanes},
    {RowBoost, RainbowBoost, RainbowWithLine},
    {ColumnBoost, RainbowBoost, RainbowWithLine},
    {BombBoost, RainbowBoost, RainbowWithBomb},
    {PlaneBoost, RainbowBoost, RainbowWithPlane},
    {RainbowBoost, RainbowBoost, TwoRainbows},
};

struct Cleared {
    int code;
    const char *cells;
};
// Compared character by character with cleared(): nine rows with a line break between them and
// none at either end.
const Cleared Shapes[] = {
    // round (4, 4), before any plane lands
    {TwoLines, R"(....#....
....#....
....#....
....#....
#########
....#....
....#....
....#....
....#....)"},
    {LineWithBomb, R"(...###...
...###...
...###...
#########
#########
#########
...###...
...###...
...###...)"},
    {TwoBombs, R"(.........
...###...
..#####..
.#######.
.#######.
.#######.
..#####..
...###...
.........)"},
    {PlaneWithRow, R"(.........
.........
.........
....#....
...###...
....#....
.........
.........
.........)"},
    {TwoPlanes, R"(.........
.........
.........
...###...
...###...
...###...
.........
.........
.........)"},
};

// Planes that carry something leave alike.
const char *shapeOf(int code) {
    // The load goes off where the plane lands, so at the start each clears the same small cross.
    if (code == PlaneWithColumn || code == PlaneWithBomb) code = PlaneWithRow;
    const auto shape = std::ranges::find(Shapes, code, &Cleared::code);
    // Rainbow results have no picture, and the caller then skips the comparison.
    return shape == std::end(Shapes) ? nullptr : shape->cells;
}

} // namespace

// Whichever of the two the player moves, and whichever the board fires first.
TEST_F(BoostPair, MergesIntoTheMovedPiece) {
    // Each pair is tried from both sides of (4, 4) and with its boosts exchanged, which makes 60
    // boards. From (3, 4) the moved piece starts before its partner in reading order, from (5, 4)
    // after it.
    for (const Pair &pair : Pairs)
        for (Vec2 from : {Vec2(3, 4), Vec2(5, 4)})
            for (bool reversed : {false, true}) {
                SCOPED_TRACE(std::to_string(pair.a) + " " + std::to_string(pair.b));
                start(Full);
                put(from, reversed ? pair.b : pair.a);
                put({4, 4}, reversed ? pair.a : pair.b);
                const RefPtr<BoostItem> moved = boostAt(from), other = boostAt({4, 4});
                ASSERT_TRUE(swap(from, {4, 4}));
                remember();
                // Long enough for the merged boost to fire, yet too short for a plane to land and
                // add cells to the picture.
                run(1.2f);
                EXPECT_EQ(moved->getItemCode(), pair.result);
                EXPECT_FALSE(other->getParent());
                if (const char *shape = shapeOf(pair.result)) {
                    EXPECT_EQ(cleared(), shape);
                }
                EXPECT_TRUE(settle());
            }
}

TEST_F(BoostPair, EndsOnTheMovedPiece) {
    for (Vec2 from : {Vec2(3, 4), Vec2(4, 3)}) {
        start(Full);
        put(from, BombBoost), put({4, 4}, RowBoost);
        const RefPtr<BoostItem> other = boostAt({4, 4});
        ASSERT_TRUE(swap(from, {4, 4}));
        run(0.39f);
        // The sprite can be shifted inside its node, so both positions are added to get the place
        // where the player sees the piece. By now the partner must appear on the moved piece in
        // the middle, not in the cell it was swapped to.
        const Vec2 shown = other->getPosition() + other->getContentSprite()->getPosition();
        EXPECT_LT(shown.distance(cellCentre({4, 4})), 5) << from.x;
    }
}

TEST_F(BoostPair, RainbowTurnsAColourIntoItsPartner) {
    for (int partner : {RowBoost, BombBoost, PlaneBoost}) {
        std::map<int, int> counts; // when the storm fires
        const auto log = BoardStateMachine::onStateEntered;
        BoardStateMachine::onStateEntered = [&](int id) {
            // Later storms in the same cascade would overwrite the numbers, so just the first one
            // is counted.
            if (id == StateStormStart && counts.empty())
                for (int code : {1, int(RowBoost), int(ColumnBoost), int(BombBoost), int(PlaneBoost)})
                    counts[code] = board().getItemNuminMap(code);
            log(id);
        };
        start("121212121/343434343/121212121/343434343/212151212/343434343/121212121/343434343/121212121");
        put({4, 4}, partner), put({5, 4}, RainbowBoost);
        // Four rows have five reds each and the middle row has four, one of which the rainbow
        // replaces: 4 * 5 + 3 = 23.
        ASSERT_EQ(board().getItemNuminMap(1), 23);
        ASSERT_TRUE(swap({4, 4}, {5, 4}));
        EXPECT_TRUE(settle());
        EXPECT_EQ(counts[1], 0);
        // Each red became a boost and the swapped partner no longer counts, so the number is again
        // 23. With a row boost a red may turn into a row or a column, and the two are added.
        EXPECT_EQ(counts[partner] + (partner == RowBoost ? counts[ColumnBoost] : 0), 23);
        if (partner == RowBoost) {
            EXPECT_GE(counts[RowBoost], 5); // one in each row with reds
            EXPECT_GE(counts[ColumnBoost], 4);
        }
        // The hook refers to this pass's locals, so the former one goes back before they end.
        BoardStateMachine::onStateEntered = log;
    }
}

TEST_F(BoostPair, TwoRainbowsLeaveNoFloorOut) {
    std::vector<LayerEntry> everywhere;
    for (Vec2 cell : WindowCells) everywhere.push_back({int(cell.x), int(cell.y), 12301});
    key("wafer", layerText(everywhere));
    // The cell at (7, 1) starts without a piece, and the wafer under it has to go like the others.
    start("123123123/4564564.6/123123123/456456456/123123123/456456456/123123123/456456456/123123123");
    put({4, 4}, RainbowBoost), put({4, 5}, RainbowBoost);
    ASSERT_TRUE(swap({4, 4}, {4, 5}));
    EXPECT_TRUE(settle());
    EXPECT_TRUE(board().getBottomElementsByBottomType(WaferFloor).empty());
}

TEST_F(BoostPair, RainbowNeedsAColourOrABoost) {
    start(Full);
    put({4, 4}, RainbowBoost);
    // The piece below is one of the full board's own and no partner for a rainbow. The touch is
    // noted, but no swamped item is set, and nothing is ready once the touches are cancelled.
    BaseSuperItem::checkSwap({4, 4}, {4, 5});
    EXPECT_TRUE(boostAt({4, 4})->isTouched());
    BaseSuperItem::cancelAllTouched();
    EXPECT_FALSE(BaseSuperItem::checkReadyToDispose());
    EXPECT_FALSE(boostAt({4, 4})->getSwampedItem());
}
