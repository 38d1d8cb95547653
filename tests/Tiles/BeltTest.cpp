/*
 * Checks conveyor belts, which carry pieces, tiles and what lies on or under them to the next
 * cells after a move. The tests lay a belt over the left of the board and make matches on the
 * right, so that the moves themselves don't disturb it. After a move the belt waits until its
 * cells are free, holds them while it runs and then lets matches be looked for again. Cells are
 * written column first, then row.
 */
#include "Board/BoardFixture.h"
#include "Board/LayerText.h"

#include "Board/BoardEnrolment.h"
#include "Board/JamDecoration.h"
#include "Items/BaseItem.h"
#include "Match/DropLockItemManager.h"
#include "Match/ItemDisposeHelper.h"
#include "Tiles/BaseBottomElement.h"
#include "Tiles/BaseTile.h"
#include "Tiles/Cells/LineBoostTile.h"

#include <sstream>

namespace {

// Type 1 is a closed ring and type 0 an open belt; step_move is the number of cells passed in one
// go.
constexpr char Once[] = R"("type":1,"step_move":1)";
// Round the upper left 3 x 3 cells.
constexpr LayerEntry Ring[] = {{0, 0, 101}, {1, 0, 102}, {2, 0, 103}, {2, 1, 104},
                               {2, 2, 105}, {1, 2, 106}, {0, 2, 107}, {0, 1, 108}};

// In a cell's code the hundreds name the belt and the rest its place along it: 203 is the third
// cell of belt 2. Both belts get the same settings.
std::string belts(const std::vector<LayerEntry> &cells, const std::string &config = Once, int rows = 9) {
    return R"({"beltCode":)" + layerText(cells, 9, rows) + R"(,"config":[{"id":1,)" + config + R"(},{"id":2,)" +
           config + "}]}";
}

// Keeps the map cell it was made for and records the window cell it is told, so that a test can
// compare the two on a scrolled board.
struct Clay : ClayPiece {
    Vec2 map, window;
    int getX() const override { return int(map.x); }
    int getY() const override { return int(map.y); }
    void changeTilePt(int x, int y) override { window = {float(x), float(y)}; }
    static ClayPiece *create(int, int x, int y) {
        Clay *clay = createRef<Clay>();
        clay->map = {float(x), float(y)};
        return clay;
    }
};

} // namespace

// A belt on the left, pieces to play with on the right.
class Belt : public BoardFixture {
protected:
    void layRing(const std::string &config = Once) {
        key("conveyorBeltRule", belts({std::begin(Ring), std::end(Ring)}, config));
    }
    // In Start, swapping rows 0 and 1 of column 6 makes 111 in row 0, and swapping rows 2 and 3
    // makes 555 in row 2. The first match clears the top row, so nothing falls and the second is
    // still there.
    bool match(int row = 0) { return swap({6, float(row)}, {6, float(row + 1)}); }
    std::string left() const {
        std::istringstream text(rows());
        std::string all, row;
        for (int y = 0; y < 3 && std::getline(text, row, '/'); ++y) all += (y ? "/" : "") + row.substr(0, 3);
        return all;
    }
    static constexpr char Start[] = "123x112/456x341/345x556/xxxx635/xxxx441/xxxx364";
};

TEST_F(Belt, TakesOneStepAfterEachMove) {
    layRing();
    start(Start);
    EXPECT_EQ(left(), "123/456/345") << "the first fall moves nothing";
    // This swap makes no line, so it doesn't count as a move and the belt must stay.
    ASSERT_TRUE(swap({4, 0}, {4, 1}));
    ASSERT_TRUE(settle());
    EXPECT_EQ(left(), "123/456/345") << "that was no move";
    ASSERT_TRUE(match());
    ASSERT_TRUE(settle());
    // Clockwise from the corner the ring holds 1 2 3 6 5 4 3 4. One step brings the last 4 to the
    // front: 4 1 2 3 6 5 4 3. The 5 in the middle isn't on the belt.
    EXPECT_EQ(left(), "412/353/456");
    ASSERT_TRUE(match(2));
    ASSERT_TRUE(settle());
    EXPECT_EQ(left(), "341/452/563");
    EXPECT_EQ(board().getItem(0, 0)->getTile(), board().getTile(0, 0));
    EXPECT_EQ(board().getItem(0, 0)->getPosition(), cellCorner({0, 0}));
}

TEST_F(Belt, MayPassSeveralCells) {
    layRing(R"("type":1,"step_move":5)");
    start(Start);
    ASSERT_TRUE(match());
    ASSERT_TRUE(settle());
    // Five steps on a ring of eight: the corner gets the piece from three places ahead, the 6.
    EXPECT_EQ(left(), "654/353/214");
}

// From the last cell everything comes back to the first one, as large and bright as before.
TEST_F(Belt, OpenOneBeginsAnew) {
    key("transit", R"({"door":[{"point":["2,0","0,2"],"direction":"4,4"}]})");
    // The third and fourth cells don't touch; the door joins them. The pieces 1 2 3 3 4 become 4 1
    // 2 3 3.
    key("conveyorBeltRule",
        belts({{0, 0, 101}, {1, 0, 102}, {2, 0, 103}, {0, 2, 104}, {1, 2, 105}}, R"("type":0,"step_move":1)"));
    key("jam", layerText({{2, 0, 1}}));
    start(Start);
    RowBoostTile *row = RowBoostTile::create(2, 0);
    board().changeTile(2, 0, row);
    const BaseItem *last = board().getItem(1, 2);
    const JamDecoration *jam = board().getJamDecoration(2, 0);
    ASSERT_TRUE(match());
    while (board().getMovingPoint().empty()) run(Frame);
    // The arrows are drawn apart from their tile and must be squeezed along with it at the cell's
    // edge.
    run(0.05f);
    EXPECT_LT(row->getBoostArrows()->getPosition().x, cellCorner({3, 0}).x - 5) << "flat against the cell's edge";
    run(0.05f);
    EXPECT_LT(last->getScaleX(), 0.5f);
    // A piece that leaves the belt narrows only sideways, so its height stays whole.
    EXPECT_EQ(last->getScaleY(), 1);
    ASSERT_TRUE(settle());
    EXPECT_EQ(left(), "412/456/335");
    EXPECT_EQ(last, board().getItem(0, 0));
    EXPECT_EQ(last->getPosition(), cellCorner({0, 0}));
    EXPECT_EQ(last->getScaleX(), 1);
    EXPECT_EQ(last->getOpacity(), 255);
    EXPECT_EQ(board().getJamDecoration(0, 2), jam);
    EXPECT_EQ(jam->getPosition(), cellCentre({0, 2}));
    EXPECT_EQ(jam->getScaleX(), 1);
}

TEST_F(Belt, TakesCellsThatFireAlong) {
    key("jam", layerText({{0, 0, 1}}));
    layRing();
    start(Start);
    RowBoostTile *row = RowBoostTile::create(0, 0);
    board().changeTile(0, 0, row);
    ASSERT_TRUE(match());
    ASSERT_TRUE(settle());
    EXPECT_EQ(board().getTile(1, 0), row);
    EXPECT_EQ(row->getBoostArrows()->getPosition(), cellCentre({1, 0}));

    // Its jam came along, so it still blinks.
    ASSERT_TRUE(board().getJamDecoration(1, 0));
    // The lowest of many samples is taken, because a single one could hit a bright moment of the
    // blinking.
    int faintest = 255;
    for (float time = 0; time < 3; time += 0.1f) {
        run(0.1f);
        faintest = std::min(faintest, row->getChildren()[0]->getOpacity());
    }
    EXPECT_LT(faintest, 100);
}

TEST_F(Belt, WaitsForBusyCellsAndHoldsTheFallOpen) {
    layRing();
    start(Start);
    {
        // While one ring cell is locked, no part of the belt may start. The board still counts as
        // dropping, so that nobody takes it for settled in the meantime.
        const DropLock busy({0, 1});
        ASSERT_TRUE(match());
        run(5);
        EXPECT_EQ(left(), "123/456/345");
        EXPECT_TRUE(board().getIsDropping());
        EXPECT_TRUE(board().getMovingPoint().empty());
    }
    run(0.1f);
    EXPECT_EQ(board().getMovingPoint().size(), std::size(Ring));
    // Cells on their way can't be swapped, or a piece would be in two movements at once.
    EXPECT_FALSE(swap({0, 0}, {1, 0}));
    ASSERT_TRUE(settle());
    EXPECT_EQ(left(), "412/353/456");
    EXPECT_TRUE(board().getMovingPoint().empty());
}

// A new piece could come into the empty cell, but the level has none.
TEST_F(Belt, DoesNotWaitForPiecesThatNeverCome) {
    layRing();
    // The gap is carried along like a piece and ends up in the third cell.
    start("1.3x112/456x341/345x556/xxxx635");
    ASSERT_TRUE(match());
    ASSERT_TRUE(settle());
    EXPECT_EQ(left(), "41./353/456");
}

TEST_F(Belt, LetsGoWhenItsQueueIsForgotten) {
    layRing();
    start(Start);
    ASSERT_TRUE(match());
    while (board().getMovingPoint().empty()) run(Frame);
    // Ends the game in the middle of a step; the cells and their drop locks must be freed although
    // the step never finishes.
    ItemDisposeHelper::getInstance()->gameEnd();
    EXPECT_TRUE(board().getMovingPoint().empty());
    EXPECT_TRUE(DropLockItemManager::getInstance()->isAllowDrop({0, 0}));
}

TEST_F(Belt, ClearsTheLinesItMakes) {
    layRing();
    // The step puts a 2 above and a 2 below the 2 in the middle. The belt itself made that column,
    // and it is cleared without another move.
    start("212x112/424x341/562x556/xxxx635");
    ASSERT_TRUE(match());
    ASSERT_TRUE(settle());
    EXPECT_EQ(left(), "4.1/5.2/6.4");
}

// It would tear them apart, or leave the ticket without its wafers.
TEST_F(Belt, StandsStillBelowWhatTakesSeveralCells) {
    layRing();
    // The piece in brackets covers two columns and two rows, and the ring holds only three of its
    // four cells.
    start("(437)(437)3x112/(437)(437)6x341/345x556/xxxx635/xxxx441/xxxx364");
    ASSERT_TRUE(match());
    ASSERT_TRUE(settle());
    EXPECT_EQ(board().getItem(2, 0)->getItemCode(), 3);

    TestBoard other;
    other.key("conveyorBeltRule", belts({std::begin(Ring), std::end(Ring)}));
    other.key("ticket", layerText({{0, 0, 21}}));
    other.key("wafer", layerText({{0, 0, 12301}, {1, 0, 12301}}));
    other.start(Start);
    for (int row : {0, 2}) { // the second time the ticket is found
        ASSERT_TRUE(other.swap({6, float(row)}, {6, float(row + 1)}));
        ASSERT_TRUE(other.settle());
        // The first move leaves the 3 in place because the ticket lies there. Once its wafers are
        // gone and it is found, the second move brings the 2 from the left.
        EXPECT_EQ(other.board().getItem(2, 0)->getItemCode(), row == 0 ? 3 : 2);
        for (int x : {0, 1})
            if (const RefPtr<BaseBottomElement> wafer = other.board().getWaferItem(x, 0)) wafer->onDisposed(nullptr);
        other.run(2);
    }
}

// Twelve rows of which the lower nine are seen: one belt lies inside, one across the upper edge.
TEST_F(Belt, OnAScrolledBoardOnlyWholeBeltsMove) {
    boardEnrolment().clay = Clay::create;
    boardEnrolment().treasure = [](int, int) { return nullptr; };
    key("scrollOrder", R"(["0,3","0,0"])");
    key("clay", layerText({{0, 5, 1}}, 9, 12));
    key("wafer", layerText({{0, 5, 12302}}, 9, 12));
    key("jam", layerText({{0, 5, 1}}, 9, 12));
    key("conveyorBeltRule",
        belts({{0, 5, 101}, {1, 5, 102}, {1, 6, 103}, {0, 6, 104}, {0, 2, 201}, {1, 2, 202}, {1, 3, 203}, {0, 3, 204}},
              Once, 12));
    start("12xxxxx/34xxxxx/56xxxxx/12xx112/34xx341/56xx556/21xx635/xxxxxxx/xxxxxxx/xxxxxxx/xxxxxxx/xxxxxxx");
    // Window row 0 is map row 3, so the belt on map rows 5 and 6 is wholly in view, while the one
    // on rows 2 and 3 is cut by the edge.
    ASSERT_EQ(board().getTileOffsetV(), 3);
    ClayPiece *clay = board().getClayItem(0, 2);
    const BaseBottomElement *wafer = board().getWaferItem(0, 2);
    ASSERT_TRUE(clay);
    ASSERT_TRUE(wafer);
    ASSERT_TRUE(match());
    ASSERT_TRUE(settle());
    // Had the cut belt moved, its two cells in view would hold 26.
    EXPECT_EQ(rows().substr(0, 2), "12");
    EXPECT_EQ(board().getItem(0, 2)->getItemCode(), 2);
    EXPECT_EQ(board().getItem(1, 2)->getItemCode(), 5);
    EXPECT_EQ(board().getMapClayItem(1, 5), clay);
    EXPECT_EQ(board().getMapClayItem(0, 5), nullptr);
    EXPECT_EQ(static_cast<Clay *>(clay)->window, Vec2(1, 2));
    EXPECT_EQ(board().getWaferItem(1, 2), wafer);
    EXPECT_EQ(board().getWaferItem(0, 2), nullptr);
    EXPECT_TRUE(board().getMapJamDecoration(1, 5));
    // The makers are shared by the whole program, so they are taken out again for the tests that
    // follow.
    boardEnrolment().clay = nullptr;
    boardEnrolment().treasure = nullptr;
}
