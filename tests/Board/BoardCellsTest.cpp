/*
 * Checks how the board finds and replaces its cells, how it is built from a level and what enters
 * at its top. Each test writes a map, sets level keys beforehand where walls, jam or spawn rules
 * matter, and then asks the board. build() stops as soon as the board is made, while start() also
 * waits until it is at rest, so tests of the opening state use build(). The aliases name groups
 * and add nothing to the fixture.
 */
#include "Board/BoardEnrolment.h"
#include "Board/BoardFixture.h"
#include "Board/LayerText.h"
#include "Match/TestPieces.h"

#include "App/ItemCodes.h"
#include "Board/BoardBackground.h"
#include "Board/ItemPool.h"
#include "Board/JamDecoration.h"
#include "Board/TilePool.h"
#include "Items/BaseItem.h"
#include "Level/BoardPlayModel.h"
#include "Level/WinConditionManager.h"
#include "Tiles/BaseTile.h"
#include "Tiles/GridEdge.h"
#include <filesystem>
#include <set>

using Cells = BoardFixture;

TEST_F(Cells, PositionsOutsideReadAsNothing) {
    build("123/231/312");
    // A plain conversion to int would turn -0.5 into column 0, so the range has to be tested
    // first; 8.9 does read as column 8.
    EXPECT_EQ(board().getTile(Vec2(-0.5f, 3)), nullptr);
    EXPECT_EQ(board().getTile(Vec2(8.9f, 0)), board().getTile(8, 0));
    EXPECT_EQ(board().getTile(9, 0), nullptr);
    EXPECT_EQ(board().getItem(0, -1), nullptr);
    EXPECT_EQ(board().getMapTile(0, 9), nullptr);
    EXPECT_EQ(board().getWaferItem(0, 0), nullptr);
    EXPECT_EQ(board().getTicketItem(0), nullptr);
    // The edges are the last column and row with cells: three of nine are written, the rest are
    // holes.
    EXPECT_EQ(board().getRightEdge(), 2);
    EXPECT_EQ(board().getBottomEdge(), 2);
}

TEST_F(Cells, NewTileKeepsItemAndLinks) {
    build("123/231/312");
    BaseItem *item = board().getItem(1, 1);
    BaseTile *tile = TilePool::instance()->createTile(1, 1, 0);
    // Has to carry the item over and renew what pointed to the old tile: the item, the map and the
    // neighbour above.
    board().changeTile(1, 1, tile);
    EXPECT_EQ(tile->getItem(), item);
    EXPECT_EQ(item->getTile(), tile);
    EXPECT_EQ(board().getMapTile(1, 1), tile);
    EXPECT_EQ(board().getTile(1, 0)->getBottomTile(), tile);
}

TEST_F(Cells, NewItemTakesThePlace) {
    build("123/231/312");
    // Held so that it can still be asked for its parent after the board has dropped it.
    const RefPtr<BaseItem> old = board().getItem(1, 1);
    const Vec2 place = old->getPosition();
    BaseItem *item = ItemPool::instance()->createItem(6);
    board().changeItem(1, 1, item);
    EXPECT_EQ(rows(), "123/261/312");
    EXPECT_EQ(item->getPosition(), place);
    EXPECT_EQ(old->getParent(), nullptr);
}

TEST_F(Cells, PoolsUseAgainWhatNobodyHolds) {
    build("123/231/312");
    ItemPool *items = ItemPool::instance();
    BaseItem *gone = board().getItem(0, 0);
    gone->setScale(2);
    // Both the cell and the scene tree have to let go before the pool may hand the item out again.
    board().getTile(0, 0)->setItem(nullptr);
    gone->removeFromParent();
    run(Frame);
    std::set<BaseItem *> made;
    // No frame passes in this loop, so no item may be handed out twice, although nobody here holds
    // them.
    for (int i = 0; i < 40; ++i) made.insert(items->createItem(5));
    EXPECT_EQ(made.size(), 40u);
    ASSERT_TRUE(made.contains(gone));
    EXPECT_EQ(gone->getItemCode(), 5);
    // The scale of 2 from its former use must not come along.
    EXPECT_FLOAT_EQ(gone->getScale(), 1);

    TilePool::instance()->createTile(0, 0, 0);
    run(Frame); // now both pools have one to give
    // Refused codes must give null even when a spare 41 is at hand for use again.
    for (int code : {40, 47}) {
        items->createItem(41);
        run(Frame);
        EXPECT_EQ(items->createItem(code), nullptr) << code;
    }
    EXPECT_EQ(TilePool::instance()->createTile(0, 0, 15), nullptr);

    BaseTile *cell = board().getTile(1, 1);
    BaseItem *kept = cell->getItem();
    EXPECT_EQ(items->createItem(9, cell), nullptr);
    EXPECT_EQ(cell->getItem(), kept) << "no item was asked for";
    EXPECT_EQ(items->createBottomElement(20, 0, true, {}), nullptr);
    EXPECT_EQ(TilePool::instance()->createNewTile(0, 0, 15), nullptr);
}

TEST_F(Cells, WallsAreFoundBetweenAndAround) {
    // Entries are column, row and code. Nine cells in a line have ten borders, hence 9 by 10 and
    // 10 by 9. The wall at 2|2 lies between 2|1 and 2|2.
    key("horizontalGridEdges", layerText({{2, 1, 1}, {2, 2, 4}}, 9, 10));
    key("verticalGridEdges", layerText({{1, 0, 1}, {2, 0, 2}}, 10, 9));
    start("1234/2341/3412/4123");
    auto count = [&](std::vector<Vec2> cells, bool around) {
        return board().getGridEdgesBetweenTiles(cells, around).size();
    };
    EXPECT_EQ(count({{1, 0}, {0, 0}}, false), 1u);
    EXPECT_EQ(count({{0, 0}, {2, 0}}, false), 0u) << "two apart";
    EXPECT_EQ(count({{1, 0}}, true), 0u) << "a lone cell asks only for the walls above and below it";
    EXPECT_EQ(count({{2, 1}}, true), 2u);
    // The wall between the two cells, the one left of 1|0 and the one below 2|0.
    EXPECT_EQ(count({{1, 0}, {2, 0}}, true), 3u);
    EXPECT_TRUE(board().hasEdgeBetween({2, 1}, {2, 2}));
    // The kind has to fit as well: the wall below is found as a stick but not as stone.
    EXPECT_FALSE(board().getEdgeBeside({2, 1}, Below, GridEdge::Stone));
    EXPECT_TRUE(board().getEdgeBeside({2, 1}, Below, GridEdge::ChocolateStick));

    board().removeGridEdge(2, 1, GridEdge::Horizontal);
    EXPECT_EQ(board().getMapGridEdge(2, 1, GridEdge::Horizontal, GridEdge::AnyCode), nullptr);
    EXPECT_TRUE(board().hasTypeInBoard(1002));
}

TEST_F(Cells, JamSpreadsOnceToACellAndCounts) {
    key("jam", layerText({{0, 0, 1}}));
    key("targets", R"([{"type":4,"code":1,"num":5}])");
    start("1234/2341/34x2/4123");
    EXPECT_TRUE(board().isValidJamSourcePos({0, 0}));
    EXPECT_FALSE(board().isValidJamSourcePos({1, 0}));
    EXPECT_TRUE(board().isIgnorePosForJamDecoration({2, 2}));

    board().addJamDecorationWithDelay({1, 0}, 0.5f);
    EXPECT_TRUE(board().getDelayJamDecoration({1, 0}));
    run(0.6f);
    EXPECT_FALSE(board().getDelayJamDecoration({1, 0}));
    EXPECT_TRUE(board().getJamDecoration(1, 0));
    // One new cell of jam takes 5 to 4; the refused calls below leave it there.
    EXPECT_EQ(WinConditionManager::instance()->getTargets()[0].getNumber(), 4);

    board().addJamDecorationWithDelay({0, 0}, 0);
    run(0.1f);
    EXPECT_FALSE(board().getDelayJamDecoration({0, 0})) << "a refusal ends the wait too";
    EXPECT_EQ(board().addJamDecoration(2, 2, 0), 0) << "no jam in holes";
    EXPECT_EQ(WinConditionManager::instance()->getTargets()[0].getNumber(), 4);
}

TEST_F(Cells, MatchOnJamCarriesItAlong) {
    key("jam", layerText({{0, 1, 1}}));
    start("2324/1141/3434/4343");
    // Completes three 1s in row 1. The jam under the first spreads to all three cells, but not to
    // 3|1, where the 4 went.
    ASSERT_TRUE(swap({2, 1}, {3, 1}));
    ASSERT_TRUE(settle());
    for (int x : {0, 1, 2}) EXPECT_TRUE(board().getJamDecoration(x, 1)) << x;
    EXPECT_FALSE(board().getJamDecoration(3, 1));
}

using Build = BoardFixture;

TEST_F(Build, StartsWithoutAMatch) {
    // With three colours on 81 cells a careless draw would nearly always hold a match; the seeds
    // give five different draws.
    refill = "123";
    std::string map;
    for (int y = 0; y < 9; ++y) map += y ? "/?????????" : "?????????";
    for (seed = 1; seed < 6; ++seed) {
        build(map);
        EXPECT_FALSE(board().checkPatterns()) << rows();
    }
}

TEST_F(Build, NarrowBoardIsCentred) {
    key("boardAdjustment", "true");
    build("1234123/2341234/3412341/4123412/1234123/2341234/3412341/4123412/1234123");
    // Seven of nine columns are used, which leaves 2, and the board moves 74 to the right. The
    // nine rows fill the height, so it does not move down.
    EXPECT_EQ(board().getXoffset(), 2);
    EXPECT_EQ(board().getYoffset(), 0);
    EXPECT_EQ(board().getPosition(), Vec2(74, 0));
}

TEST_F(Build, TallMapIsShownFirst) {
    key("adjustRow", "1");
    std::string map;
    // Rows of 3 and 4 alternate with rows of 1 and 2, so no line in either direction holds a
    // match.
    for (int y = 0; y < 12; ++y) map += std::string(y ? "/" : "") + (y % 2 ? "121212121" : "343434343");
    build(map);
    EXPECT_EQ(state(), StateNone);
    // Three rows lie beyond the nine shown: 3 times 0.2 s plus 0.1 s is 0.7 s, between the checks
    // at 0.65 s and 0.75 s.
    run(0.65f);
    EXPECT_EQ(state(), StateNone);
    run(0.1f);
    EXPECT_NE(state(), StateNone) << "0.2 s for each row, and 0.1 s";
    EXPECT_EQ(board().getTile(0, 0), board().getMapTile(0, 0));
    EXPECT_TRUE(board().getItem(0, 0)->isVisible());
    EXPECT_FALSE(board().getMapTile(0, 9)->getItem()->isVisible());
    EXPECT_LT(board().getItem(0, 0)->getPosition().distance(cellCorner({0, 0})), 0.5f);
}

TEST_F(Build, FloorAndFrameFollowTheCells) {
    if (!std::filesystem::exists(RESOURCES_DIR "/Board")) GTEST_SKIP() << "no pictures are built";
    useAssets(RESOURCES_DIR);
    build("12/34");
    const BoardBackground *floor = board().getBoardBackground();
    // Put back before the first assertion, which could leave the test early.
    useAssets("");
    ASSERT_TRUE(floor);
    EXPECT_EQ(floor->getPieces("tileFrame").size(), 4u);
    EXPECT_EQ(floor->getPieces("outside").size(), 4u);
    // A block of 2 by 2 has four outer corners, two edge pieces on each of four sides and no inner
    // corner.
    EXPECT_EQ(floor->getPieces("edge").size(), 8u);
    EXPECT_EQ(floor->getPieces("inside").size(), 0u);
}

TEST_F(Build, DrawsLeaveNoItemsBehind) {
    static int made; // some obstacles count themselves when they are made
    // A static outlives the test, so a repeated run would start with the old count.
    made = 0;
    // Takes over the making of kind 138 and counts its calls: nine cells must cost nine items, so
    // choosing a code may not build one on trial.
    ItemPool::enrol(138, [](int code, BaseTile *, Ref *) {
        ++made;
        return TestBubble::create(code);
    });
    key("ruleDefinitions", R"({"Initialization":["10158"]})");
    build("?????????");
    EXPECT_EQ(board().getBoardItemsByType(138).size(), 9u);
    EXPECT_EQ(made, 9);
}

using Refill = BoardFixture;

TEST_F(Refill, ComesFromTheFirstRuleOfItsCell) {
    key("ruleDefinitions", R"({"Initialization":["9"],"A":["4"],"B":["5"],"C":["6"]})");
    // A is listed first but passed over for its type; of the two left, B comes before C.
    key("spawnTiles", R"([{"x":0,"y":0,"rule":"A","type":2},{"x":0,"y":0,"rule":"B","type":1},
                          {"x":0,"y":0,"rule":"C","type":0}])");
    start("12/21");
    int inner = 0;
    EXPECT_EQ(board().getNewDroppableItem(0, 0, inner), 5) << "type 2 is for cells where pieces fall up";
    boardEnrolment().entersAsBubble = [](int) { return true; };
    EXPECT_EQ(board().getNewDroppableItem(1, 0, inner), 0) << "no spawn cell";
    EXPECT_EQ(board().getNewDroppableItem(0, 0, inner), 225);
    // The hook is shared and would reach into later tests.
    boardEnrolment().entersAsBubble = nullptr;
}

TEST_F(Refill, ColumnsWhereACellFiredLetRarePiecesInWithTheNextMove) {
    key("ginger", R"({"dropPosition":[[0,0]],"maxDrop":1,"minExist":1,"maxExist":1})");
    key("BubbleNormalItem", R"({"BasicConfig":{"maxDrop":1,"minExist":1,"maxExist":1},"DropPos":[{"x":1,"y":0}]})");
    key("bagRule", R"({"dropPosition":[[2,0]],"maxDrop":1,"minExist":1,"maxExist":1,
                       "dropItems":[{"code":321,"weight":1}]})");
    start("232411/114122/343311/434322");
    const auto enters = [this](int column) {
        int inner = 0;
        return board().getNewDroppableItem(column, 0, inner);
    };
    WinConditionManager::instance()->onOneSwapFinished(); // they come with new moves only
    for (int column : {0, 1, 2}) {
        board().markBoostColumn(column);
        EXPECT_EQ(enters(column), NoItem) << column;
    }
    // Completes three 1s in row 1 and so is a real move. After it each column lets in the piece
    // that its rule above places there.
    ASSERT_TRUE(swap({2, 1}, {3, 1}));
    run(0.25f); // the move is taken
    EXPECT_EQ(enters(0), 141);
    EXPECT_EQ(enters(1), 201);
    EXPECT_EQ(enters(2), 321);
}

TEST_F(Refill, OnlySpawnCellsLetPiecesIn) {
    refill = "1";
    key("spawnTiles", R"([{"x":1,"y":0,"rule":"Initialization","type":0}])");
    start("2324/1141/3434/4343");
    // Empties one cell with a spawn rule and one without: 1|0 gets the 1 of the refill, 0|0 stays
    // empty.
    for (int x : {0, 1}) board().getItem(x, 0)->onSpecialDisposed(nullptr);
    ASSERT_TRUE(settle());
    EXPECT_EQ(rows(), ".124/1141/3434/4343");
}
