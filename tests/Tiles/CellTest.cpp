/*
 * Builds small boards and checks what a single cell knows: its neighbours, walls, drop direction,
 * floors and whether pieces can reach it. Neighbours and walls are named as seen along the cell's
 * drop direction, so expected offsets are listed for each direction or turned by drop::turn. Walls
 * and directions are set as keys before the board is built. Floor stands in for real bottom
 * elements and records its hits, which shows which layers a cleared piece breaks.
 */
#include "Board/BoardFixture.h"
#include "Board/LayerText.h"

#include "Items/NormalItem.h"
#include "Tiles/BaseBottomElement.h"
#include "Tiles/BaseTile.h"
#include "Tiles/DropDirection.h"
#include "Tiles/GridEdge.h"

namespace {

// Counts its hits.
class Floor : public BaseBottomElement {
public:
    int hits = 0;
    static Floor *create(int type) { return createRef<Floor>(type, 1, true); }
    void updateContent() override {}
    // Differs from the 0.7 below, so a test can tell which of the two methods gave the time.
    float onDisposed(Ref *) override { return ++hits, 0.5f; }
    float getSpecialDisposedDuration() override { return 0.7f; }
};

using Offsets = std::array<Vec2, 8>; // left, right, top, bottom, left-top, left-bottom, right-top, right-bottom
constexpr Offsets Links[] = {
    {{{-1, 0}, {1, 0}, {0, -1}, {0, 1}, {-1, -1}, {-1, 1}, {1, -1}, {1, 1}}},
    {{{0, -1}, {0, 1}, {1, 0}, {-1, 0}, {1, -1}, {-1, -1}, {1, 1}, {-1, 1}}},
    {{{1, 0}, {-1, 0}, {0, 1}, {0, -1}, {1, 1}, {1, -1}, {-1, 1}, {-1, -1}}},
    {{{0, 1}, {0, -1}, {-1, 0}, {1, 0}, {-1, 1}, {1, 1}, {-1, -1}, {1, -1}}},
    {{{0, -1}, {0, 1}, {0, -1}, {-1, 0}, {-1, -1}, {-1, -1}, {1, -1}, {-1, 1}}},
    {{{1, 0}, {-1, 0}, {1, 0}, {0, -1}, {1, -1}, {1, -1}, {1, 1}, {-1, -1}}},
    {{{0, 1}, {0, -1}, {0, 1}, {1, 0}, {1, 1}, {1, 1}, {-1, 1}, {1, -1}}},
    {{{-1, 0}, {1, 0}, {-1, 0}, {0, 1}, {-1, 1}, {-1, 1}, {-1, -1}, {1, 1}}},
    {{{0, 1}, {0, -1}, {0, -1}, {1, 0}, {-1, -1}, {1, 1}, {1, -1}, {1, -1}}},
    {{{-1, 0}, {1, 0}, {1, 0}, {0, 1}, {1, -1}, {-1, 1}, {1, 1}, {1, 1}}},
    {{{0, -1}, {0, 1}, {0, 1}, {-1, 0}, {1, 1}, {-1, -1}, {-1, 1}, {-1, 1}}},
    {{{1, 0}, {-1, 0}, {-1, 0}, {0, -1}, {-1, 1}, {1, -1}, {-1, -1}, {-1, -1}}},
};

Offsets linksOf(const BaseTile &tile) {
    const std::array<BaseTile *, 8> links{tile.getLeftTile(),     tile.getRightTile(),      tile.getTopTile(),
                                          tile.getBottomTile(),   tile.getLeftTopTile(),    tile.getLeftBottomTile(),
                                          tile.getRightTopTile(), tile.getRightBottomTile()};
    Offsets offsets;
    // A missing link becomes (9, 9), which no neighbour can give, so it shows up as a difference
    // and not as a crash.
    for (std::size_t i = 0; i < 8; ++i) offsets[i] = links[i] ? links[i]->getPoint() - tile.getPoint() : Vec2(9, 9);
    return offsets;
}

} // namespace

class DropCode : public BoardFixture, public testing::WithParamInterface<int> {};

TEST_P(DropCode, LinksTheNeighbours) {
    key("dropDirection", layerText({{1, 1, GetParam()}}));
    // The centre of a 3 by 3 board has all eight neighbours, so each link has a cell to point to.
    build("111/111/111");
    EXPECT_EQ(linksOf(*board().getTile(1, 1)), Links[GetParam()]);
}
INSTANTIATE_TEST_SUITE_P(All, DropCode, testing::Range(0, 12));

class StraightCode : public BoardFixture, public testing::WithParamInterface<int> {};

// Each side of a cell sees exactly the wall that parts its two cells.
TEST_P(StraightCode, SidesSeeTheirOwnWall) {
    struct Side {
        Vec2 from, to;
    };
    constexpr Vec2 top{0, -1}, left{-1, 0}, right{1, 0}, leftTop{-1, -1}, rightTop{1, -1};
    // Sides in the order of checkHasGride, each given as the two cells that its wall parts, for a
    // cell that drops straight down. The loop turns both cells to the direction under test.
    constexpr Side sides[] = {{{}, top},   {{}, left},      {top, leftTop},    {left, leftTop},
                              {{}, right}, {top, rightTop}, {right, rightTop}, {{}, {0, 1}}};
    const auto way = drop::Way(GetParam());
    for (int side = 0; side < 8; ++side) {
        const Vec2 a = Vec2(2, 2) + drop::turn(sides[side].from, way), b = Vec2(2, 2) + drop::turn(sides[side].to, way);
        // A wall is stored with the lower or right one of its two cells, hence the larger
        // coordinates. For side 0 without a turn the cells are (2, 2) and (2, 1); they share x, so
        // it is a horizontal wall at (2, 2).
        const LayerEntry wall{int(std::max(a.x, b.x)), int(std::max(a.y, b.y)), GridEdge::Stone};
        // A new board for each side, so that exactly one wall stands and any other side that
        // reports one is wrong.
        TestBoard game;
        game.key("dropDirection", layerText({{2, 2, GetParam()}}));
        if (a.x == b.x)
            game.key("horizontalGridEdges", horizontalWalls({wall}));
        else
            game.key("verticalGridEdges", verticalWalls({wall}));
        game.build("11111/11111/11111/11111/11111");
        for (int other = 0; other < 8; ++other)
            EXPECT_EQ(game.board().getTile(2, 2)->checkHasGride(other), other == side) << side << " " << other;
    }
}
INSTANTIATE_TEST_SUITE_P(All, StraightCode, testing::Range(0, 4));

using BoardCell = BoardFixture;

TEST_F(BoardCell, LinksSkipOpenHolesAndStopAtStone) {
    // The first wall is stone and cuts the link in both directions; the other, of kind 1, lets it
    // through.
    key("horizontalGridEdges", horizontalWalls({{1, 1, GridEdge::Stone}, {2, 1, 1}}));
    build("111/o11/111");
    // The open hole at (0, 1) is passed over, so the cells above and below it are linked to each
    // other.
    EXPECT_EQ(board().getTile(0, 0)->getBottomTile(), board().getTile(0, 2));
    EXPECT_EQ(board().getTile(0, 2)->getTopTile(), board().getTile(0, 0));
    EXPECT_EQ(board().getTile(1, 0)->getBottomTile(), nullptr);
    EXPECT_EQ(board().getTile(1, 1)->getTopTile(), nullptr);
    EXPECT_EQ(board().getTile(2, 0)->getBottomTile(), board().getTile(2, 1));
    // Diagonal links don't look past a hole: (0, 1) is one, so there is none.
    EXPECT_EQ(board().getTile(1, 2)->getLeftTopTile(), nullptr);
}

TEST_F(BoardCell, DirectionOutsideTheTableIsDown) {
    // The table ends at 11, so 12 is the first code beyond it and -1 the first below.
    key("dropDirection", layerText({{0, 0, 12}, {1, 0, -1}}));
    build("11/11");
    EXPECT_EQ(board().getTile(0, 0)->getDropDirection(), 0);
    EXPECT_EQ(board().getTile(1, 0)->getDropDirection(), 0);
}

TEST_F(BoardCell, OrphansAreWhatNothingCanFeed) {
    start("xx/x./x./../(9)x");
    const auto isOrphan = [&](int x, int y) {
        board().getTile(x, y)->updateOrphanState(0);
        return board().getTile(x, y)->isOrphan();
    };
    // Asked from the top down: (1, 1) has a gap above it, (1, 2) has just that orphan, and (0, 3)
    // lies below a gap with the orphan (1, 2) diagonally above.
    EXPECT_TRUE(isOrphan(1, 1));
    EXPECT_TRUE(isOrphan(1, 2));
    EXPECT_TRUE(isOrphan(0, 3));
}

TEST_F(BoardCell, FallingItemIsLeftAlone) {
    start("12/21");
    BaseTile *tile = board().getTile(0, 0);
    Floor *floor = Floor::create(20);
    board().addChild(floor);
    tile->attachBottomElement(floor, 20);
    // At rest the time comes from the floor. The same question gives 0 once the piece falls, and
    // neither kind of hit may remove it.
    EXPECT_FLOAT_EQ(tile->getHitAnimationDuration(1), 0.7f);
    const RefPtr<BaseItem> item = tile->getItem();
    item->setFalling(true);
    EXPECT_EQ(tile->getHitAnimationDuration(1), 0);
    EXPECT_EQ(tile->onDisposed(nullptr), 0);
    EXPECT_EQ(tile->onSpecialDisposed(nullptr), 0);
    EXPECT_EQ(tile->getItem(), item);
}

TEST_F(BoardCell, FloorUnderAClearedPiece) {
    start("12/21");
    BaseTile *tile = board().getTile(0, 0);
    std::map<int, Floor *> floors;
    for (int type : {3, 10, 20, 23}) {
        floors[type] = Floor::create(type);
        board().addChild(floors[type]);
        tile->attachBottomElement(floors[type], type);
    }
    const auto hits = [&] {
        return std::vector{floors[3]->hits, floors[10]->hits, floors[20]->hits, floors[23]->hits};
    };
    BaseItem *piece = tile->getItem();
    EXPECT_FLOAT_EQ(piece->trytoBreakBottomItem(), 0.5f);
    // Type 3 takes the hit alone and shields the rest. With 3 and 10 detached, one further break
    // reaches both 20 and 23.
    EXPECT_EQ(hits(), (std::vector{1, 0, 0, 0}));
    // Attaching null empties the slot of that type.
    tile->attachBottomElement(nullptr, 3);
    tile->attachBottomElement(nullptr, 10);
    piece->trytoBreakBottomItem();
    EXPECT_EQ(hits(), (std::vector{1, 0, 1, 1}));
    piece->setBreakBottom(false);
    EXPECT_EQ(piece->trytoBreakBottomItem(), 0);
}

TEST_F(BoardCell, LidKeepsOtherFloorsOut) {
    start("12/21");
    BaseTile *tile = board().getTile(0, 0);
    // The order matters: 13 is the lid and has to lie there before the others come. It then turns
    // 4 away but lets 6 in.
    for (int type : {13, 4, 6}) {
        Floor *floor = Floor::create(type);
        board().addChild(floor);
        tile->attachBottomElement(floor, type);
    }
    EXPECT_FALSE(tile->getBottomElementByBottomType(4));
    EXPECT_TRUE(tile->getBottomElementByBottomType(6));
}

TEST_F(BoardCell, RemovedFloorLeavesItsCell) {
    start("12/21");
    BaseTile *tile = board().getTile(0, 0);
    Floor *floor = Floor::create(20);
    board().addChild(floor);
    tile->attachBottomElement(floor, 20);
    floor->removeFromParent();
    // The floor was taken from its parent without telling the tile, which must have dropped its
    // entry after one frame.
    run(Frame);
    EXPECT_TRUE(tile->getBottomElementMap().empty());
}
