/*
 * Checks what lies under the pieces (wafers, honey, grass, melted chocolate and dyeing pools) and
 * how clearing, boosts, scrolling and goals act on it. Layers and settings go in through key()
 * before start() builds the board; then pieces are cleared directly or by a swap, time is run, and
 * floors are looked up by cell and type. Tests with many cases build a TestBoard for each, so that
 * a case starts from a new board. The last test plays a whole game twice and compares the logs.
 */
#include "Board/BoardFixture.h"
#include "Board/LayerText.h"

#include "App/ItemCodes.h"
#include "Board/BoardHooks.h"
#include "Items/NormalItem.h"
#include "Level/BoardPlayModel.h"
#include "Level/WinConditionManager.h"
#include "Match/MatchFindOne.h"
#include "Match/OilHelper.h"
#include "Tiles/BaseTile.h"
#include "Tiles/BoostCodes.h"
#include "Tiles/Floor/DyeBottomElement.h"
#include "Tiles/Floor/WaferItem.h"

#include <filesystem>

namespace {

constexpr int Wafer = 12300, Chocolate = 540;

// Builds the JSON text of a layer with the same code in each cell, row by row: everywhere(1, 2, 2)
// gives "[[1,1],[1,1]]".
std::string everywhere(int code, int columns = 9, int rows = 9) {
    std::string text = "[";
    for (int y = 0; y < rows; ++y) {
        text += y ? ",[" : "[";
        for (int x = 0; x < columns; ++x) text += (x ? "," : "") + std::to_string(code);
        text += "]";
    }
    return text + "]";
}

// What a goal still needs. The index isn't checked, so the level must have that many targets. The
// number can also rise, as it does when honey grows.
int goalLeft(int index = 0) { return WinConditionManager::instance()->getTargets()[std::size_t(index)].getNumber(); }

} // namespace

class Floors : public BoardFixture {
protected:
    BaseBottomElement *floor(int type, int x = 0, int y = 0) const {
        return board().getBottomElementByBottomType(x, y, type);
    }
    // Hits the floor through the piece above it, so there must be a piece in the cell.
    float clearAbove(int x = 0, int y = 0) { return board().getItem(x, y)->trytoBreakBottomItem(); }
};

TEST_F(Floors, EachTakesItsNumberOfClearings) {
    // Serves both as the limit of hits and as the expected count of floors that outlast them: the
    // loop below stops at 9 with the element still in place.
    constexpr int Never = 9;
    struct Row {
        const char *layer;
        int type, code, clearings;
    };
    const Row rows[] = {
        {"wafer", WaferFloor, Wafer, Never},     {"wafer", WaferFloor, Wafer + 1, 1},
        {"wafer", WaferFloor, Wafer + 2, 2},     {"oil", OilFloor, OilCode, 1},
        {"grass", GrassFloor, 1, Never},         {"melted_chocolate", MeltedChocolateFloor, Chocolate, 1},
        {"dyeing_pool", DyePoolFloor, 1, Never},
    };
    for (const Row &row : rows) {
        TestBoard game;
        game.key(row.layer, layerText({{0, 0, row.code}}));
        game.start("12/21");
        // The reference keeps the element alive after the board has dropped it; the loop below can
        // then still ask for its parent.
        const RefPtr<BaseBottomElement> element = game.board().getBottomElementByBottomType(0, 0, row.type);
        ASSERT_TRUE(element) << row.layer;
        int hits = 0;
        for (; hits < Never && element->getParent(); ++hits) {
            game.board().getItem(0, 0)->trytoBreakBottomItem();
            // Gives a broken floor time to leave its parent before the loop looks again. Wafer +
            // 2, for example, is left after the first pause and gone after the second, which makes
            // 2 hits.
            game.run(0.5f);
        }
        EXPECT_EQ(hits, row.clearings) << row.layer << " " << row.code;
        EXPECT_EQ(game.board().getBottomElementByBottomType(0, 0, row.type) == nullptr, row.clearings != Never);
        // The plain wafer code is the only one here that still answers as a wafer afterwards; the
        // codes with 1 and 2 added are used up.
        EXPECT_EQ(game.board().getWaferItem(0, 0) != nullptr, row.type == WaferFloor && row.clearings == Never);
    }
}

TEST_F(Floors, UnknownCodesAreNoFloor) {
    key("oil", layerText({{0, 0, 1}}));
    key("melted_chocolate", layerText({{0, 0, 1}}));
    // Other tests here use the pool codes 1, 2, 5, 6, 13 and 16. These three must leave their
    // cells without any floor.
    key("dyeing_pool", layerText({{0, 0, 7}, {1, 0, 10}, {0, 1, 20}}));
    start("12/21");
    for (Vec2 cell : {Vec2(0, 0), Vec2(1, 0), Vec2(0, 1)})
        EXPECT_TRUE(board().getTile(cell)->getBottomElementMap().empty());
}

TEST_F(Floors, MatchBreaksThemAndCounts) {
    key("wafer", everywhere(Wafer + 1));
    key("melted_chocolate", layerText({{0, 1, Chocolate}}));
    key("targets", R"([{"type":5,"code":12300,"num":2},{"type":5,"code":540,"num":1}])");
    // Swapping the second pieces of the upper two rows makes row 1 read 1 1 1 4. The match hits
    // three cells, but chocolate takes the hit in the first, so two wafers and one chocolate
    // break, which is just what the targets ask for.
    start("3132/1414/4343");
    ASSERT_TRUE(swap({1, 0}, {1, 1}));
    run(1);
    EXPECT_EQ(goalLeft(0), 0);
    EXPECT_EQ(goalLeft(1), 0);
    EXPECT_TRUE(floor(WaferFloor, 0, 1)); // chocolate took it
    EXPECT_FALSE(floor(WaferFloor, 1, 1));
    EXPECT_FALSE(floor(WaferFloor, 2, 1));
    ASSERT_TRUE(settle());
    EXPECT_TRUE(WinConditionManager::instance()->isWin());
}

// One hit for each clearing, whatever clears.
TEST_F(Floors, BoostsTakeOneLayer) {
    for (int boost : {RowBoost, ColumnBoost, BombBoost, PlaneBoost}) {
        for (bool covered : {false, true}) {
            TestBoard game;
            game.key("wafer", everywhere(Wafer + 2));
            if (covered) game.key("melted_chocolate", everywhere(Chocolate));
            // A code in brackets stands for a single cell, so the boost lies at (1, 1), the cell
            // that is pressed.
            game.start("1232/2(" + std::to_string(boost) + ")41/3413");
            ASSERT_TRUE(game.press({1, 1}));
            ASSERT_TRUE(game.settle());
            const auto *wafer = dynamic_cast<WaferItem *>(game.board().getWaferItem(1, 1));
            ASSERT_TRUE(wafer);
            // The wafer starts at level 2. One hit leaves 1, or 2 if chocolate was there to take
            // it; a second hit in the same cell would show as one level less, or as no wafer at
            // all.
            EXPECT_EQ(wafer->getWaferLevel(), covered ? 2 : 1) << boost;
            EXPECT_EQ(game.board().getBottomElementByBottomType(1, 1, MeltedChocolateFloor), nullptr);
        }
    }
}

TEST_F(Floors, HoneyGrowsUnlessSomeWasCleared) {
    key("oil", layerText({{3, 2, OilCode}}));
    key("targets", R"([{"type":5,"code":11103,"num":1}])");
    refill = "123456";
    start("123412/341234/123412/341234");
    const OilHelper *honey = BoardPlayModel::instance()->getOilHelper();
    ASSERT_EQ(honey->getAllOilCount(), 1);
    // Growth is allowed again before each attempt, so the result depends on the honey alone and
    // not on what was cleared earlier.
    const auto spread = [&] {
        auto *helper = BoardPlayModel::instance()->getOilHelper();
        helper->setCanSpreadOil(true);
        return helper->getOilElementSpread();
    };
    EXPECT_FLOAT_EQ(spread(), 0.1f);
    EXPECT_EQ(honey->getAllOilCount(), 2);
    // The target began at 1 and follows the honey: a new patch adds to what is left to clear.
    EXPECT_EQ(goalLeft(), 2);
    // The list is a copy, which the clearing inside the loop can't change.
    const std::vector<BaseBottomElement *> all = board().getBottomElementsByBottomType(OilFloor);
    ASSERT_EQ(all.size(), 2u);
    for (BaseBottomElement *element : all) {
        EXPECT_EQ(element->getPosition(), cellCorner(element->getTile()->getPoint()));
        element->getTile()->getItem()->trytoBreakBottomItem();
        EXPECT_FALSE(honey->getCanSpreadOil());
    }
    EXPECT_EQ(honey->getAllOilCount(), 0);
    EXPECT_EQ(goalLeft(), 0);
    // Growth was allowed once more, but with no honey left there is nothing to grow from, and no
    // time is taken.
    EXPECT_EQ(spread(), 0);
}

class Pools : public Floors {
protected:
    // Null if the cell has no pool, so a test may only ask about cells it gave one.
    DyeBottomElement *pool(int x = 0, int y = 0) const {
        return dynamic_cast<DyeBottomElement *>(floor(DyePoolFloor, x, y));
    }
    int code(int x, int y = 0) const { return board().getItem(x, y)->getItemCode(); }
    // As a booster that has cleared nothing else.
    void endBooster() {
        // Has to be set before the state changes, because the round that ends in settle() is to
        // count as a booster's.
        board().setUsedPower(true);
        states().setState(StateMatchPattern);
        // A failed assertion leaves only this helper; the calling test goes on.
        ASSERT_TRUE(settle());
    }
};

TEST_F(Pools, DyeAfterABooster) {
    // One row holds all the cases: an opened pool, a shut one, one that is open from the start,
    // one under chocolate and one below a super piece.
    key("dyeing_pool", layerText({{0, 0, 6}, {1, 0, 6}, {2, 0, 16}, {3, 0, 6}, {4, 0, 6}}));
    key("melted_chocolate", layerText({{3, 0, Chocolate}}));
    start("12345/21212");
    // The piece carries a number that must outlast the change of its colour, which is checked
    // after the dyeing.
    dynamic_cast<NormalItem *>(board().getItem(0, 0))->retainAccNum(3);
    clearAbove(0);
    EXPECT_TRUE(pool(0)->isOpen());
    EXPECT_FALSE(pool(1)->isOpen());
    // Opened directly, because a hit on this cell would go to the chocolate first.
    pool(3)->openPool();
    put({4, 0}, SuperPiece);
    pool(4)->openPool();
    endBooster();
    EXPECT_EQ(code(0), 6);
    EXPECT_EQ(dynamic_cast<NormalItem *>(board().getItem(0, 0))->getAccNum(), 3);
    EXPECT_EQ(code(1), 2); // shut
    EXPECT_EQ(code(2), 3); // always open, which never dyes then
    EXPECT_EQ(code(3), 4); // under chocolate
    EXPECT_EQ(code(4), SuperPiece);
    // Opened pools shut again even where nothing could be dyed, as at 3 and 4; only the one that
    // is open from the start stays so.
    for (int x : {0, 1, 3, 4}) EXPECT_FALSE(pool(x)->isOpen()) << x;
    EXPECT_TRUE(pool(2)->isOpen());
}

TEST_F(Pools, LeaveAloneWhatCameMeanwhile) {
    key("dyeing_pool", layerText({{0, 0, 6}}));
    start("12/21");
    clearAbove();
    EXPECT_FLOAT_EQ(DyeBottomElement::dyeItem(true), 0.75f);
    // The first call has already planned the dyeing of this pass, so a second must neither repeat
    // it nor ask for more waiting time.
    EXPECT_EQ(DyeBottomElement::dyeItem(true), 0); // once a pass
    // The piece changes within the 0.75 seconds of waiting. The second that follows is long enough
    // for the dyeing to come due, and the new piece must keep its 3.
    put({0, 0}, 3);
    run(1);
    EXPECT_EQ(code(0), 3);
}

TEST_F(Pools, CloseWithTheMove) {
    key("dyeing_pool", everywhere(5));
    start("3132/1414/4343");
    ASSERT_TRUE(swap({1, 0}, {1, 1}));
    // Long enough for the match to open the pool, but short of the end of the move, when it shuts.
    run(0.5f);
    EXPECT_TRUE(pool(1, 1)->isOpen());
    ASSERT_TRUE(settle());
    EXPECT_FALSE(pool(1, 1)->isOpen());
}

// Twelve rows, of which the lower nine come into sight once the upper ones are clean.
class ScrolledFloors : public Floors {
protected:
    void startHigh() {
        std::string rows;
        // Each row is the one above it shifted by two colours, so no three equal pieces lie
        // together at the start.
        for (int y = 0; y < 12; ++y) rows += std::string(y ? "/" : "") + (y % 2 ? "341234123" : "123412341");
        key("adjustRow", "1");
        // The window starts at offset 0 and then moves down by three rows, to rows 3 to 11.
        key("scrollOrder", R"(["0,0","0,3"])");
        key("referenceItem", R"([{"type":5,"code":12300}])");
        // Matches the wafers of the test below: 1 + 1 + 2 layers make 4 clearings, so the level
        // isn't won before the scroll.
        key("targets", R"([{"type":5,"code":12300,"num":4}])");
        refill = "123412341234";
        start(rows);
    }
};

TEST_F(ScrolledFloors, KeepTheirCells) {
    // On both sides of the window's edge, before the scroll and after it.
    key("wafer", layerText({{4, 8, Wafer + 1}, {4, 9, Wafer + 1}, {2, 11, Wafer + 2}}, 9, 12));
    key("oil", layerText({{6, 9, OilCode}}, 9, 12));
    startHigh();
    ASSERT_EQ(board().getTileOffsetV(), 0);
    // Row 9 is the first one below a window that shows rows 0 to 8.
    EXPECT_FALSE(floor(OilFloor, 6, 9)->isVisible());

    // This is the only wafer in the window. With it gone the upper rows are clean, and the next
    // finished move brings on the scroll.
    clearAbove(4, 8);
    run(0.2f);
    EXPECT_EQ(board().getWaferItem(4, 8), nullptr);
    EXPECT_TRUE(board().getWaferItem(4, 9));
    // Any move that makes a match will do; it is needed only to end a round.
    const swapObject move = MatchFindOne::instance()->findDisposed();
    ASSERT_TRUE(swap(move.first, move.second));
    ASSERT_TRUE(settle());
    ASSERT_EQ(board().getTileOffsetV(), 3);

    // Three rows are gone from above, so the wafer of row 9 is now found in row 6 and that of row
    // 11 in row 8.
    auto *edge = dynamic_cast<WaferItem *>(floor(WaferFloor, 4, 6));
    auto *last = dynamic_cast<WaferItem *>(floor(WaferFloor, 2, 8));
    ASSERT_TRUE(edge && last);
    // The element's own cell, its tile, its place on the screen and the board's lookup must all
    // have moved together; a later hit would miss if one of them still held the old row.
    for (const WaferItem *wafer : {edge, last}) {
        EXPECT_TRUE(wafer->isVisible());
        EXPECT_EQ(Vec2(float(wafer->getX()), float(wafer->getY())), wafer->getTile()->getPoint());
        EXPECT_EQ(wafer->getPosition(), cellCorner(wafer->getTile()->getPoint()));
        EXPECT_EQ(board().getWaferItem(wafer->getX(), wafer->getY()), wafer);
    }
    clearAbove(4, 6);
    clearAbove(2, 8);
    // The wafer with one layer goes, while the one with two must stay the same object and only
    // lose a level.
    run(0.2f);
    EXPECT_EQ(board().getWaferItem(4, 6), nullptr);
    EXPECT_EQ(board().getWaferItem(2, 8), last);
    EXPECT_EQ(last->getWaferLevel(), 1);

    // Honey that came into sight grows beside itself.
    OilHelper *honey = BoardPlayModel::instance()->getOilHelper();
    honey->setCanSpreadOil(true);
    EXPECT_GT(honey->getOilElementSpread(), 0);
    for (BaseBottomElement *element : board().getBottomElementsByBottomType(OilFloor))
        EXPECT_EQ(element->getPosition(), cellCorner(element->getTile()->getPoint()));
}

// Without a single picture, the same moves lead to the same boards at the same frames.
TEST(FloorLooks, DecideNothing) {
    if (!std::filesystem::exists(RESOURCES_DIR "/Item")) GTEST_SKIP() << "no pictures are built";
    // Plays one game and returns a line for each round with the frame count, the pieces and the
    // amount of honey. A difference in timing shows in the log even if the boards agree.
    const auto play = [](bool seen) {
        // Comes before the board is made, so that the whole game runs with or without pictures.
        TestBoard::useAssets(seen ? RESOURCES_DIR : "");
        std::string log;
        TestBoard game;
        // With the same seed and the same refill, the pictures are all that differs between the
        // two games.
        game.seed = 5;
        game.refill = "123412341324213";
        game.key("wafer", everywhere(Wafer + 2));
        game.key("oil", layerText({{4, 4, OilCode}, {1, 1, OilCode}}));
        game.key("melted_chocolate", layerText({{2, 5, Chocolate}, {3, 5, Chocolate}, {6, 2, Chocolate}}));
        game.key("dyeing_pool", layerText({{5, 5, 1}, {5, 6, 2}, {7, 7, 13}}));
        game.key("grass", everywhere(1));
        std::string rows = std::string(9, '?');
        for (int y = 1; y < 9; ++y) rows += "/" + std::string(9, '?');
        game.start(rows);
        for (int i = 0; i < 8 && game.state() != StateGameWin; ++i) {
            const swapObject best = MatchFindOne::instance()->findDisposed();
            // A board may have no move left; the round is then played out without one.
            if (best.exists()) game.swap(best.first, best.second);
            // Rounds 2 and 5 count as a booster's, so that dyeing pools get their turn too.
            if (i % 3 == 2) game.board().setUsedPower(true);
            game.settle();
            log += std::to_string(game.frames()) + " " + game.rows() + " " +
                   std::to_string(game.board().getBottomElementsByBottomType(OilFloor).size()) + "\n";
        }
        TestBoard::useAssets("");
        return log;
    };
    // The order in which the two games are played isn't fixed. That does no harm, since each sets
    // its own assets first and clears them at the end.
    EXPECT_EQ(play(true), play(false));
}
