/*
 * Falling is tested on small boards written as text, with rows parted by slashes, a dot for an
 * empty cell, x for a closed one and o for a hole that pieces fall through. Level keys such as
 * walls, portals and drop directions are set first, then the board is built, time passes and its
 * text is compared. Where the way matters and not just the end, the tests step frame by frame or
 * hold cells with a DropLock. The drop speed and the dirty flag are static, so they are shared by
 * the pieces and outlive a board.
 */
#include "Board/BoardFixture.h"
#include "Board/LayerText.h"

#include "Items/DroppableItem.h"
#include "Match/DropLockItemManager.h"
#include "Tiles/BaseTile.h"

namespace {

struct FallCase {
    const char *name, *before, *after;
    std::vector<std::pair<std::string, std::string>> keys = {};
};
// GoogleTest finds this overload by argument type and prints the case's name in place of its raw
// bytes.
void PrintTo(const FallCase &row, std::ostream *out) { *out << row.name; }

// Closed cells at the end of a row are left out when the board is read back, so xx returns as an
// empty row and 1x, once its piece has gone, as a single dot. Layer entries are written as x, y,
// value. A horizontal wall at row 2 lies between rows 1 and 2, and the drop directions 1, 2 and 3
// turn a cell to the left, upward and to the right.
const FallCase Falls[] = {
    {"down", "1/./.", "././1"},
    {"together", "1/2/.", "./1/2"},
    {"through a hole", "1/o/.", "./o/1"},
    {"round a closed hole", "xx/1./x./..", "/../x./.1"},
    {"not past a wall", "1/./.", "./1/.", {{"horizontalGridEdges", horizontalWalls({{0, 2, 1}})}}},
    {"round a wall", "xx/1./..", "/../.1", {{"horizontalGridEdges", horizontalWalls({{0, 2, 2}})}}},
    {"not round two walls",
     "xx/1./..",
     "/1./..",
     {{"horizontalGridEdges", horizontalWalls({{0, 2, 2}})}, {"verticalGridEdges", verticalWalls({{1, 1, 2}})}}},
    {"to the left", "..1", "1..", {{"dropDirection", layerText({{0, 0, 1}, {1, 0, 1}, {2, 0, 1}})}}},
    {"to the right", "1..", "..1", {{"dropDirection", layerText({{0, 0, 3}, {1, 0, 3}, {2, 0, 3}})}}},
    {"upward", "././1", "1/./.", {{"dropDirection", layerText({{0, 0, 2}, {0, 1, 2}, {0, 2, 2}})}}},
    {"not sideways below a spawn cell", "1./x./..", "1./x./.."},
    {"round a corner", "1x/..", "./.1", {{"dropDirection", layerText({{0, 1, 8}, {1, 1, 3}})}}},
    {"through a portal", "1x/.x/x./x.", "././x./x1", {{"transit", R"({"points":[["0,1","1,2"]]})"}}},
};

} // namespace

class FallFrom : public BoardFixture, public testing::WithParamInterface<FallCase> {};

TEST_P(FallFrom, EndsAt) {
    // The keys are part of the level, so they have to be set before start builds the board from
    // it.
    for (const auto &[name, json] : GetParam().keys) key(name, json);
    start(GetParam().before);
    EXPECT_EQ(rows(), GetParam().after);
}
INSTANTIATE_TEST_SUITE_P(Table, FallFrom, testing::ValuesIn(Falls));

using Fall = BoardFixture;

TEST_F(Fall, SpeedGrowsToItsTop) {
    DroppableItem::resetDropSpeed();
    EXPECT_FLOAT_EQ(DroppableItem::getDropSpeed(), 518);
    DroppableItem::dropSpeedTimer(0.5f);
    // Half a second adds 296 to the initial 518. Five more seconds would go far beyond 1036, where
    // the speed is capped at twice its start.
    EXPECT_FLOAT_EQ(DroppableItem::getDropSpeed(), 814);
    DroppableItem::dropSpeedTimer(5);
    EXPECT_FLOAT_EQ(DroppableItem::getDropSpeed(), 1036);
    // The speed is static and would otherwise be carried into the next test.
    DroppableItem::resetDropSpeed();
}

TEST_F(Fall, PiecesKeepTheirDistance) {
    build("1/2/3/./././././.");
    ASSERT_TRUE(runUntil(StateDrop, 5));
    float least = 1000;
    for (int frame = 0; frame < 60; ++frame) {
        run(Frame);
        std::vector<float> heights;
        for (int y = 0; y < WindowSize; ++y)
            if (const BaseItem *item = board().getItem(0, y)) heights.push_back(item->getPositionY());
        // Heights are gathered from the top row downward, so each difference is an upper piece
        // minus the one below it. A piece that caught up with its neighbour would make the least
        // gap small or negative.
        for (std::size_t i = 1; i < heights.size(); ++i) least = std::min(least, heights[i - 1] - heights[i]);
    }
    EXPECT_GT(least, 37);
    EXPECT_TRUE(settle());
    EXPECT_EQ(rows(), "././././././1/2/3");
}

TEST_F(Fall, HeldCellKeepsItsPiece) {
    build("1/.");
    {
        // The lock ends with this block. The piece has to stay for the whole 4 seconds and fall as
        // soon as the cell is released.
        const DropLock lock({0, 0});
        run(4);
        EXPECT_EQ(rows(), "1/.");
    }
    EXPECT_TRUE(settle());
    EXPECT_EQ(rows(), "./1");
}

TEST_F(Fall, ClearedCellsRefillFromOutside) {
    // The pieces are drawn in this order: 4 appears over the emptied top cell and 5 follows when
    // the column has moved on. The old 2 sinks to the bottom, so the left column ends as 5, 4, 2
    // from top to bottom.
    refill = "45";
    start("12x3343/21x4434/12x3343"); // the right part has moves, so nothing is shuffled
    board().getItem(0, 2)->onSpecialDisposed(nullptr);
    board().getItem(0, 0)->onSpecialDisposed(nullptr);
    const BaseItem *fresh = board().getItem(0, 0);
    ASSERT_TRUE(fresh); // drawn at once, and still outside
    EXPECT_EQ(fresh->getItemCode(), 4);
    EXPECT_EQ(fresh->getOpacity(), 0);
    EXPECT_EQ(fresh->getPosition(), cellCorner({0, 0}) + Vec2(0, 114));
    run(1);
    ASSERT_TRUE(settle());
    EXPECT_EQ(rows(), "52x3343/41x4434/22x3343");
    for (Vec2 cell : WindowCells)
        if (const BaseItem *item = board().getItem(cell)) {
            EXPECT_EQ(item->getOpacity(), 255);
            EXPECT_EQ(item->getTile()->getPoint(), cell);
            EXPECT_EQ(item->getPosition(), cellCorner(cell));
        }
}

// While a fall goes on, a piece passes no cell twice: but one that the player has moved starts anew.
TEST_F(Fall, PieceMovedUpComesDownAgain) {
    build("1/./.x1");
    // The lock lies away from the piece's column, so it keeps the fall from ending without holding
    // the piece itself.
    const DropLock flight({3, 2}); // as a plane on its way does
    run(5);
    ASSERT_EQ(rows(), "././1x1");
    // Two swaps carry the piece from row 2 back to row 0, over cells it has already passed in this
    // same fall.
    board().swapItem({0, 2}, {0, 1});
    board().swapItem({0, 1}, {0, 0});
    DroppableItem::setDirty(true); // as the end of each swap does
    run(1);
    EXPECT_EQ(rows(), "././1x1");
}

// Levels may turn their cells so that pieces go round: everything comes to rest all the same.
TEST_F(Fall, RingsComeToRest) {
    // The first four entries form a circle: right, down, left and up again. The last turns a cell
    // upward, towards the piece above it. Where the pieces stop is left open; what counts is that
    // start returns and that the four pieces are still there.
    key("dropDirection", layerText({{0, 0, 3}, {1, 0, 0}, {1, 1, 1}, {0, 1, 2}, {3, 1, 2}}));
    start("12x3/4.x.");
    EXPECT_EQ(board().getBoardItemsByType(0).size(), 4u);
}

TEST_F(Fall, PiecesAboveAScrolledWindowStayHidden) {
    // The window begins at map row 3, so map rows 0 to 2 lie above it. The empty last row draws
    // the column down by one, and the piece from map row 2 enters as row 0 of the window, where it
    // must become visible.
    key("scrollOrder", R"(["0,3"])");
    build("1/2/1/3/4/3/4/3/4/3/4/.");
    ASSERT_TRUE(runUntil(StateDrop, 5));
    while (state() == StateDrop) {
        for (int mapY = 0; mapY < 3; ++mapY)
            if (const BaseItem *item = board().getMapTile(0, mapY)->getItem()) {
                EXPECT_FALSE(item->isVisible());
            }
        run(Frame);
    }
    EXPECT_TRUE(board().getItem(0, 0)->isVisible());
}

// The row above the window is closed, a portal leads past it: what it lets in spreads over the row below.
TEST_F(Fall, FillsAScrolledWindowFromTheSide) {
    key("scrollOrder", R"(["0,3"])");
    key("transit", R"({"points":[["1,1","1,3"]]})");
    refill = "12345";
    start("123/345/xxx/.3./.../.../xxx/xxx/xxx/xxx/xxx/xxx");
    // Window row 1 is map row 4, just below the portal's exit row. The portal feeds the middle
    // column alone, so the outer two cells can be filled only from the side.
    for (int x = 0; x < 3; ++x) EXPECT_TRUE(board().getItem(x, 1)) << x;
}
