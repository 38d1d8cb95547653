/*
 * Places row, column, cross and storm tiles under pieces and sets them off by a match, by a boost
 * or by a direct call of onSpecialDisposed. A tile that has fired turns into code 0, so codeAt
 * tells whether it is used up. Storm tiles settle their colours in onTraverse, hold the pieces of
 * that colour and hit them about a second later. The cases cover what may stand in the way: weed,
 * jam, gaps, a second storm and a scrolled board.
 */
#include "Tiles/BoostBoard.h"

#include "App/ItemCodes.h"
#include "App/SettingModel.h"
#include "Board/LayerText.h"
#include "Board/TilePool.h"
#include "Level/WinConditionManager.h"
#include "Match/DisposeChainModel.h"
#include "Tiles/BaseBottomElement.h"
#include "Tiles/Cells/LineBoostTile.h"
#include "Tiles/Cells/StormBoostTile.h"

// Cells that fire once, when the piece on them is matched or hit.
class BoostTiles : public BoostBoard {
protected:
    // Time for a storm's hits to land: after 0.9 s its pieces still stand, and now they are gone.
    static constexpr float Flight = 1.05f;
    // With one move to make, or it would be shuffled.
    static constexpr char Board[] =
        "123123123/456456456/123123123/456456456/123123123/456456456/123123123/456456456/112123123";

    void SetUp() override { start(Board); }
    // Gives null if the code makes some other tile, so callers that use the result pass codes of
    // boost tiles.
    BoostTile *putTile(Vec2 cell, int code) {
        BaseTile *tile = TilePool::instance()->createTile(int(cell.x), int(cell.y), code);
        board().changeTile(int(cell.x), int(cell.y), tile);
        return dynamic_cast<BoostTile *>(tile);
    }
    int codeAt(Vec2 cell) const { return board().getTile(cell)->getTileCode(); }
    // Three blue ones meet on (4, 4); the piece that was there moves up.
    bool matchOnMiddle() {
        // The piece at (4, 3) is blue already, from the row 456456456, so two more beside the
        // middle are enough. The snapshot comes before the swap, which decides how the cleared
        // cells read.
        put({3, 4}, 5), put({5, 4}, 5);
        remember();
        return swap({4, 3}, {4, 4});
    }
};

TEST_F(BoostTiles, LinesClearOnceWhenTheirPieceIsMatched) {
    struct Line {
        int code;
        const char *cleared;
    };
    // Marks show where a piece stood before the swap. With a row, the blue one from (4, 3) is
    // marked there, while the piece from (4, 4) has moved up out of the line and survives. A
    // column or cross reaches it there as well, so the middle is marked too.
    const Line lines[] = {
        {RowTile, ".........\n.........\n.........\n....#....\n####.####\n.........\n.........\n.........\n........."},
        {ColumnTile,
         "....#....\n....#....\n....#....\n....#....\n...###...\n....#....\n....#....\n....#....\n....#...."},
        {CrossTile,
         "....#....\n....#....\n....#....\n....#....\n#########\n....#....\n....#....\n....#....\n....#...."},
    };
    for (const Line &line : lines) {
        start(Board);
        putTile({4, 4}, line.code);
        ASSERT_TRUE(matchOnMiddle());
        ASSERT_TRUE(runUntil(StateDisposeAllPatterns, 2));
        EXPECT_EQ(cleared(), line.cleared);
        EXPECT_EQ(codeAt({4, 4}), 0);
        EXPECT_TRUE(settle());
    }
}

// The row boost reaches the column tile at (7, 4), and that column reaches the row tile at (7, 1)
// and the storm at (7, 7). The lines are done after 0.6 s; the storm stands under an orange piece
// and takes that colour later.
TEST_F(BoostTiles, BoostsAndTilesSetEachOtherOff) {
    put({4, 4}, RowBoost);
    putTile({7, 4}, ColumnTile);
    putTile({7, 1}, RowTile);
    putTile({7, 7}, StormTile);
    put({7, 7}, 2);
    remember();
    ASSERT_TRUE(press({4, 4}));
    run(0.6f);
    EXPECT_TRUE(isCleared({7, 0}) && isCleared({0, 1}) && isCleared({8, 1}));
    for (Vec2 cell : {Vec2(7, 4), Vec2(7, 1), Vec2(7, 7)}) EXPECT_EQ(codeAt(cell), 0);
    EXPECT_FALSE(isCleared({1, 2}));
    run(Flight);
    EXPECT_TRUE(isCleared({1, 2}) && isCleared({4, 8})) << "the storm clears orange";
    EXPECT_TRUE(settle());
}

TEST_F(BoostTiles, MatchOfFourStillLeavesItsBoost) {
    // The line of four runs from (2, 4) to (5, 4), so this row passes over the very cell where the
    // new boost appears and must spare it.
    putTile({2, 4}, RowTile); // is cleared before the cell where the boost appears
    put({2, 4}, 1), put({3, 4}, 1), put({5, 4}, 1), put({4, 3}, 1);
    ASSERT_TRUE(swap({4, 3}, {4, 4}));
    ASSERT_TRUE(settle());
    EXPECT_EQ(board().getBoardSuperItems().size(), 1u);
}

TEST_F(BoostTiles, TellTheirTimeOnceInEachUse) {
    StormBoostTile &storm = dynamic_cast<StormBoostTile &>(*putTile({4, 4}, StormTile));
    EXPECT_FLOAT_EQ(storm.getSpecialDisposedDuration(), 1.2f);
    // The time has been told, so another question gets 0, through either method. Both the tile's
    // init and clearing the chain come before it is told again.
    EXPECT_EQ(storm.getSpecialDisposedDuration(), 0);
    EXPECT_EQ(storm.getHitAnimationDuration(-1), 0);
    storm.init(4, 4, StormTile);
    DisposeChainModel::getInstance()->clearAll();
    EXPECT_FLOAT_EQ(storm.getSpecialDisposedDuration(), 1.2f);
}

TEST_F(BoostTiles, WeedKeepsHitsOffButNotMatches) {
    // Never removes itself, so the tile is still covered when the match comes.
    struct Weed : BaseBottomElement {
        void updateContent() override {}
        float onDisposed(Ref *) override { return 0; }
    };
    putTile({4, 4}, RowTile);
    auto *weed = createRef<Weed>(WeedFloor, 1, true);
    board().addBottomElement({}, board().getTile(4, 4), weed);
    remember();
    // A plain hit costs no time and leaves the tile unused.
    EXPECT_EQ(board().getTile(4, 4)->onSpecialDisposed(nullptr), 0);
    EXPECT_EQ(codeAt({4, 4}), RowTile);
    ASSERT_TRUE(matchOnMiddle());
    ASSERT_TRUE(settle());
    EXPECT_TRUE(isCleared({0, 4}));
}

TEST_F(BoostTiles, StormTakesItsOwnColourThenTheMostFrequent) {
    const auto chosen = [&](Vec2 cell) {
        auto &storm = dynamic_cast<StormBoostTile &>(*board().getTile(cell));
        storm.onTraverse(nullptr);
        return storm.getActivatedColor();
    };
    putTile({4, 4}, StormTile);
    put({4, 4}, 5);
    EXPECT_EQ(chosen({4, 4}), 5);

    // Another storm on a piece of that colour takes the next one: of equal counts the lowest.
    putTile({1, 1}, StormTile);
    ASSERT_EQ(board().getItem(1, 1)->getColor(), 5);
    DisposeChainModel::getInstance()->clearAll();
    // The traverse of this one storm also gives the storm at (1, 1) its colour, which is read
    // below without a traverse of its own.
    chosen({4, 4});
    const int next = dynamic_cast<StormBoostTile &>(*board().getTile(1, 1)).getActivatedColor();
    // Red leads with 16 pieces, three in each of four rows and four in the last; apart from blue,
    // which is taken, the next best colour has 14.
    EXPECT_EQ(next, 1);
    board().getTile(1, 1)->onSpecialDisposed(nullptr);
    board().getTile(4, 4)->onSpecialDisposed(nullptr);
    remember();
    run(Flight);
    EXPECT_TRUE(isCleared({0, 0}) && isCleared({7, 1})) << "red and blue";
    // Orange at (1, 0) and the colour 4 piece at (0, 1) belong to neither storm.
    EXPECT_FALSE(isCleared({1, 0}) || isCleared({0, 1}));
}

TEST_F(BoostTiles, StormsOfOneColourMayBeSwitchedToOne) {
    Dictionary *settings = Dictionary::create();
    settings->setText("closeOverStormDispose", "1");
    SettingModel::instance()->parse(settings);
    start(Board);
    // The board has taken the setting over at its start, so it can be emptied again at once and
    // doesn't reach later tests.
    SettingModel::instance()->parse(Dictionary::create());
    putTile({4, 4}, StormTile);
    put({4, 4}, 5);
    putTile({1, 1}, StormTile);
    remember();
    board().getTile(4, 4)->onSpecialDisposed(nullptr);
    run(Flight);
    EXPECT_TRUE(isCleared({1, 1}) && isCleared({7, 1}));
    // Its piece is blue too, so the first storm's hit sets this tile off.
    EXPECT_EQ(codeAt({1, 1}), 0);
    run(Flight);
    EXPECT_FALSE(isCleared({0, 0}) || isCleared({0, 1})) << "the second one has no colour left";
    EXPECT_TRUE(settle());
}

TEST_F(BoostTiles, StormHoldsItsPiecesUntilTheyAreHit) {
    putTile({4, 4}, StormTile);
    put({4, 4}, 1);
    const RefPtr<BaseItem> target = board().getItem(3, 0);
    ASSERT_EQ(target->getColor(), 1);
    remember();
    board().getTile(4, 4)->onSpecialDisposed(nullptr);
    // Empties the column below the target. Without the storm's hold the piece at (3, 0) would now
    // fall, and the hit would miss it.
    for (int y = 1; y < 9; ++y) board().getTile(3, y)->onSpecialDisposed(nullptr); // room to fall
    run(0.9f);
    EXPECT_EQ(board().getItem(3, 0), target);
    EXPECT_EQ(state(), StateStable) << "the fall isn't over";
    run(0.2f);
    EXPECT_TRUE(isCleared({3, 0}));
}

TEST_F(BoostTiles, StormWithoutColoursOnlyDisappears) {
    start("x./..");
    putTile({1, 0}, StormTile);
    board().getTile(1, 0)->onTraverse(nullptr);
    // With no piece to choose a colour from there is nothing to wait for, so the time is 0 and the
    // tile is used up at once.
    EXPECT_EQ(board().getTile(1, 0)->onSpecialDisposed(nullptr), 0);
    EXPECT_EQ(codeAt({1, 0}), 0);
}

TEST_F(BoostTiles, JamRunsAlongTheLineToTheFirstGap) {
    key("jam", layerText({{4, 4, 1}}));
    start("123123123/456456456/123123123/456456456/12312312x/456456456/123123123/456456456/123123123");
    putTile({4, 4}, RowTile);
    board().getTile(4, 4)->onSpecialDisposed(nullptr);
    // The jam under the row tile spreads both ways, to the board's edge on the left and on the
    // right as far as x = 7, just before the gap at x = 8.
    for (int x = 0; x < 8; ++x) EXPECT_TRUE(board().getJamDecoration(x, 4)) << x;
    EXPECT_FALSE(board().getJamDecoration(4, 3));
}

// The window's rows 0 to 8 are the map's 3 to 11.
TEST_F(BoostTiles, FireWhereAScrolledBoardShowsThem) {
    key("scrollOrder", R"(["0,3"])");
    key("horizontalGridEdges", layerText({{0, 11, 1}, {5, 7, 1}}, 9, 13));
    key("verticalGridEdges", layerText({{2, 7, 1}, {2, 4, 1}}, 10, 12));
    // The dash is the row tile, in map row 7 and so in window row 7 - 3 = 4. Each last question
    // mark is escaped because two of them before a slash could be read as a trigraph.
    start("????????\?/????????\?/????????\?/123123123/456456456/123123123/456456456/1231-3123/456456456/123123123/"
          "456456456/123123123");
    ASSERT_EQ(board().getTileOffsetV(), 3);
    ASSERT_EQ(codeAt({4, 4}), RowTile);
    remember();
    board().getTile(4, 4)->onSpecialDisposed(nullptr);
    for (int x = 0; x < 9; ++x) EXPECT_TRUE(isCleared(Vec2(float(x), 4))) << x;
    EXPECT_EQ(codeAt({4, 4}), 0);
    EXPECT_TRUE(settle());
}

TEST_F(BoostTiles, ArrowsBelongToTheBoardAndLeaveWithTheTile) {
    const auto arrows = [&] {
        int count = 0;
        // Arrows hang in the board's container and not under their tile, so this is where a
        // forgotten one would turn up.
        for (const RefPtr<Node> &child : board().getContainer()->getChildren())
            if (const auto *node = dynamic_cast<BoostArrow *>(child.get())) {
                EXPECT_EQ(node->getPosition(), cellCentre({4, 4}));
                ++count;
            }
        return count;
    };
    // A tile made by the pool but never put on the board must not add an arrow.
    ASSERT_TRUE(TilePool::instance()->createTile(2, 2, RowTile)); // on no board
    EXPECT_EQ(arrows(), 0);
    putTile({4, 4}, CrossTile);
    EXPECT_EQ(arrows(), 1);
    board().getTile(4, 4)->onSpecialDisposed(nullptr);
    run(0.05f);
    EXPECT_EQ(arrows(), 0);
}
