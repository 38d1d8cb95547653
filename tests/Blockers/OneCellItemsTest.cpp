/*
 * Plays items that fill one cell: chocolate that turns into a piece, ice around a piece, and an
 * item that adds moves. Tests place the item by its code, hit it by a swap or by calling its
 * handlers, and read back codes, goals or moves. Some checks come straight after the call, before
 * a frame has run, because the change has to be immediate. The aliases share one fixture and
 * merely group the test names.
 */
#include "Board/BoardFixture.h"
#include "Board/LayerText.h"

#include "App/ItemCodes.h"
#include "Blockers/Layers/ChocolateItem.h"
#include "Level/WinConditionManager.h"
#include "Tiles/BaseTile.h"

namespace {

// Counts items at any depth below the node, without the node itself, so it also finds one that
// hangs in the tree but belongs to no cell.
int itemsBelow(const Node &node) {
    int count = 0;
    for (const auto &child : node.getChildren())
        count += (dynamic_cast<BaseItem *>(&*child) != nullptr) + itemsBelow(*child);
    return count;
}

class OneCellItems : public BoardFixture {
protected:
    // NoItem stands for an empty cell and for a position off the board alike.
    int itemAt(float x, float y) const {
        const BaseItem *item = board().getItem(Vec2(x, y));
        return item ? item->getItemCode() : NoItem;
    }
};
using Chocolate = OneCellItems;
using Ice = OneCellItems;
using MoreMoves = OneCellItems;

} // namespace

// What a match of three beside it leaves of an item: the yellow row is cleared.
TEST_F(OneCellItems, MeetAMatch) {
    // Chocolate takes the 3 of the match, 12413 ignores it, the layered items lose one step and
    // 12433 is gone.
    struct Case {
        int code, left;
    };
    for (const auto &[code, left] :
         {Case{101, 3}, {12413, 12413}, {23, 22}, {10156, 10155}, {10173, 10172}, {11113, 11112}, {12433, NoItem}}) {
        TestBoard game;
        game.start("(" + std::to_string(code) + ")3343/12434");
        // Brings a 3 up from row 1, so that 3s run from 1|0 onwards, right beside the item. The 4
        // that goes down completes 4s from 2|1 to 4|1, which do not touch it.
        ASSERT_TRUE(game.swap({3, 0}, {3, 1})) << code;
        ASSERT_TRUE(game.settle()) << code;
        const BaseItem *item = game.board().getItem(Vec2(0, 0));
        EXPECT_EQ(item ? item->getItemCode() : NoItem, left) << code << " " << game.rows();
    }
}

TEST_F(Chocolate, StaysWholeBehindAWallAndInMidFall) {
    // The wall stands on the left side of 1|0, between the match and the chocolate.
    key("verticalGridEdges", verticalWalls({{1, 0, 1}}));
    start("(101)3343/12434");
    ASSERT_TRUE(swap({3, 0}, {3, 1}));
    ASSERT_TRUE(settle());
    EXPECT_EQ(itemAt(0, 0), 101);

    auto *chocolate = dynamic_cast<ChocolateItem *>(board().getItem(Vec2(0, 0)));
    ASSERT_TRUE(chocolate);
    chocolate->setFalling(true);
    chocolate->onNearByDispose(2, true, &board());
    EXPECT_EQ(chocolate->getStatus(), ChocolateItem::Whole);
    chocolate->setFalling(false);
    chocolate->onNearByDispose(-1, true, &board()); // no colour: one of the board's
    chocolate->onNearByDispose(2, true, &board());
    run(1);
    // One of the calls named no colour, so any piece from 1 to LastColor will do.
    EXPECT_TRUE(itemAt(0, 0) >= 1 && itemAt(0, 0) <= LastColor) << rows();
}

TEST_F(Chocolate, RandomColorComesFromTheBoardThenFromTheLevel) {
    key("targets", R"([{"type":1,"num":5,"code":4}])");
    start("2(23)1/(23)(23)(23)/(23)(23)5");
    // Drawn often, as a single draw could be right by luck. The 5 at 2|2 lies next to 1|2, while
    // 1|0 has a 2 and a 1 beside it.
    for (int i = 0; i < 20; ++i) {
        EXPECT_EQ(ChocolateItem::getRandomColor({1, 2}), 5);
        EXPECT_NE(ChocolateItem::getRandomColor({1, 0}), 5);
    }
    // The stones take the last colours off the board, which leaves the 4 named by the goal.
    for (Vec2 piece : {Vec2(0, 0), Vec2(2, 0), Vec2(2, 2)}) put(piece, 23);
    EXPECT_EQ(ChocolateItem::getRandomColor(NoCell), 4);
}

// Also where pieces enter: a refill must not take its place.
TEST_F(Ice, SetsItsPieceFreeInPlace) {
    refill = "1245";
    key("targets", R"([{"type":1,"num":5,"code":40}])");
    start("13(43)2/2435/5124");
    ASSERT_EQ(itemAt(2, 0), 43);
    const BaseTile *cell = board().getTile(2, 0);
    cell->getItem()->onSpecialDisposed(nullptr);
    EXPECT_EQ(itemAt(2, 0), 3);
    EXPECT_EQ(WinConditionManager::instance()->getTargets()[0].getNumber(), 4);
    // Four columns by three rows: a thirteenth item would be one that came in while the ice gave
    // way.
    EXPECT_EQ(itemsBelow(board()), 12); // no refill that lost its place
}

TEST_F(Ice, MatchesByTheColourInside) {
    start("3(43)41/12312/44244");
    // Puts a 3 at 2|0, so that row 0 begins with 3, ice around a 3, and 3. The plain ones go and
    // the ice leaves its piece in place.
    ASSERT_TRUE(swap({2, 0}, {2, 1}));
    ASSERT_TRUE(settle());
    EXPECT_EQ(rows(), ".3.1/12412/44244");
}

TEST_F(Ice, AMatchOfIceAloneGoesOn) {
    start("232/(41)(41)(41)/323"); // its pieces match in turn
    // The freed 1s are gone as well, and the top row has come down into their place.
    EXPECT_EQ(rows(), ".../232/323");
}

TEST_F(Ice, CountsWhenARainbowMakesBoostsOfItsColour) {
    for (const char *other : {"10111", "10113", "10114"}) {
        TestBoard game;
        game.key("targets", R"([{"type":1,"num":5,"code":40}])");
        // With the two ices counted, 1 is the commonest colour: five, against four 2s and four 3s.
        // Both ices hold a 1, so the goal goes from 5 to 3.
        game.start("(10115)(" + std::string(other) + ")243/(41)2134/2(41)153/34251");
        ASSERT_TRUE(game.swap({0, 0}, {1, 0}));
        ASSERT_TRUE(game.settle());
        EXPECT_EQ(WinConditionManager::instance()->getTargets()[0].getNumber(), 3) << other << " " << game.rows();
    }
}

TEST_F(MoreMoves, CountOnceAndAtOnce) {
    start("12(12433)12");
    BaseTile *cell = board().getTile(2, 0);
    // Held here because the cell gives the item up before the last checks on it.
    const RefPtr<BaseItem> item = cell->getItem();
    item->setFalling(true);
    cell->onShocked(nullptr);
    run(0.1f);
    EXPECT_EQ(WinConditionManager::instance()->getRestStep(), 20);
    item->setFalling(false);
    cell->onShocked(nullptr);
    // Three hits without a frame between them, yet the 3 moves are added once: 20 becomes 23.
    cell->onSpecialDisposed(nullptr);
    item->onCleared(nullptr);
    run(0.1f);
    EXPECT_EQ(WinConditionManager::instance()->getRestStep(), 23);
    EXPECT_FALSE(cell->getItem());
    run(1);
    EXPECT_FALSE(item->getParent());
}

TEST_F(MoreMoves, ArePointsInTheBonusStage) {
    key("starScoresNew", "[10,20,30]");
    key("restStepScoreNew", "40");
    start("12(12433)12");
    WinConditionManager::instance()->setRestStep(0);
    // Starts the bonus stage with no moves left; there the 3 moves turn into 40 points apiece and
    // the move count stays at 0.
    board().handleRestSteps();
    board().getItem(Vec2(2, 0))->onCleared(nullptr);
    EXPECT_EQ(WinConditionManager::instance()->getRestStep(), 0);
    EXPECT_EQ(WinConditionManager::instance()->getCurrentScore(), 200 + 3 * 40);
}
