/*
 * Checks the walls on the sides of cells: what a shock from a neighbouring match and a hit by a
 * boost do to each kind, and where walls stand on the screen. A single wall is built below a piece
 * and called directly, without any match. Being gone from the board's lookup and having lost the
 * parent node are checked apart, as they needn't happen at the same time.
 */
#include "Board/BoardFixture.h"
#include "Board/LayerText.h"

#include "Tiles/GridEdge.h"

namespace {

class Walls : public BoardFixture {
protected:
    // One wall below the piece in the left top corner.
    GridEdge *buildWall(int code) {
        key("horizontalGridEdges", horizontalWalls({{0, 1, code}}));
        start("12/21");
        return wall();
    }
    // Accepts a wall of any code, so the same lookup serves all kinds.
    GridEdge *wall() { return board().getGridEdge(0, 1, GridEdge::Horizontal, GridEdge::AnyCode); }
};

} // namespace

TEST_F(Walls, OrdinaryOneBreaksAtTheSecondShock) {
    // Holding a reference lets the test ask the wall for its parent after the board has let go of
    // it.
    const RefPtr<GridEdge> edge = buildWall(1);
    // A boost alone doesn't count for this kind.
    edge->onSpecialDisposed();
    edge->onShocked(nullptr);
    run(0.5f);
    EXPECT_EQ(wall(), edge);
    edge->onShocked(nullptr);
    EXPECT_EQ(wall(), edge);
    // Comes before any time has passed since the last shock, while the wall is still listed. A
    // quarter of a second later both lookups are empty.
    edge->onShocked(nullptr);
    run(0.25f);
    EXPECT_EQ(wall(), nullptr);
    EXPECT_EQ(board().getMapGridEdge(0, 1, GridEdge::Horizontal, GridEdge::AnyCode), nullptr);
    EXPECT_EQ(edge->getParent(), nullptr);
}

TEST_F(Walls, StickBreaksAtOnceWhenABoostHitsIt) {
    const RefPtr<GridEdge> edge = buildWall(GridEdge::ChocolateStick);
    edge->onShocked(nullptr);
    edge->onShocked(nullptr);
    run(0.5f);
    EXPECT_EQ(wall(), edge);
    edge->onSpecialDisposed();
    // The board forgets the stick at once, so it no longer blocks, while its node stays for a
    // moment longer and is gone after 0.45 seconds.
    EXPECT_EQ(wall(), nullptr);
    EXPECT_TRUE(edge->getParent());
    run(0.45f);
    EXPECT_FALSE(edge->getParent());
}

TEST_F(Walls, StoneStays) {
    const RefPtr<GridEdge> edge = buildWall(GridEdge::Stone);
    for (int i = 0; i < 3; ++i) {
        edge->onShocked(nullptr);
        edge->onSpecialDisposed();
    }
    run(1);
    EXPECT_EQ(wall(), edge);
}

TEST_F(Walls, PositionsAreTheMiddlesOfTheSides) {
    build("1");
    // Row 0 is the top one and heights count from below, so its upper side lies 9 cells up: x =
    // 4.5 * 74 + 50 = 383, y = 9 * 74 + 50 = 716.
    EXPECT_EQ(GridEdge::mapGrid2OrdinaryPos({4, 0}, GridEdge::Horizontal), Vec2(4.5f * 74 + 50, 9 * 74 + 50));
    EXPECT_EQ(GridEdge::mapGrid2OrdinaryPos({4, 0}, GridEdge::Vertical), Vec2(4 * 74 + 50, 8.5f * 74 + 50));
    for (int type : {0, 1}) {
        const Vec2 back = GridEdge::ordinary2GridPos(GridEdge::mapGrid2OrdinaryPos({3, 6}, type), type);
        // Only the whole part of x is compared; y has to come back exactly.
        EXPECT_EQ(Vec2(std::floor(back.x), back.y), Vec2(3, 6));
    }
}
