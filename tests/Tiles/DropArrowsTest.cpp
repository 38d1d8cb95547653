/*
 * Checks the animation that shows which way pieces drop: how long it lasts, when the arrow of each
 * cell lights up, and that it comes to an end on a ring of cells. A board is described by layer
 * texts and built; then the animation is started, and either its returned length is compared or
 * the frames are run one by one to watch the arrows appear.
 */
#include "Board/BoardFixture.h"
#include "Board/LayerText.h"

#include "App/Utils.h"
#include "Tiles/BaseTile.h"

#include <algorithm>
#include <filesystem>

// Arrows run along the lines in which pieces fall.
class DropArrows : public BoardFixture {
protected:
    // When the arrow of each cell lights up, in hundredths of a second; the highest row has none.
    CellMap<int> show() {
        // The children before and after the start are compared, since the arrows share their
        // container with whatever was there already.
        const auto before = board().getContainer()->getChildren();
        BaseTile::showTilesDropDirectionAnimation();
        const auto after = board().getContainer()->getChildren();
        CellMap<int> lit;
        for (int frame = 0; frame < 60; ++frame) {
            run(Frame);
            for (const RefPtr<Node> &arrow : after) {
                if (std::ranges::find(before, arrow) != before.end() || arrow->getOpacity() == 0) continue;
                const Vec2 place = arrow->getPosition() - Vec2(0, 1); // just inside its cell
                // emplace leaves an existing entry alone, so the first frame in which an arrow can
                // be seen is the one that counts.
                lit.emplace(ordinary2TilePos(place, WindowSize, getTileEdgePixel()), int(float(frame) * Frame * 100));
            }
        }
        return lit;
    }
};

TEST_F(DropArrows, GroupsRunOneAfterTheOther) {
    key("dropDirection", layerText({}));
    key("dropPrompOrder", layerText({{2, 0, 1}}));
    start("1x1/2x2/1x1/2xx/1xx");
    EXPECT_FLOAT_EQ(BaseTile::showTilesDropDirectionAnimation(), 0.32f);
}

TEST_F(DropArrows, BranchesGoOnFromTheirLine) {
    if (!std::filesystem::exists(RESOURCES_DIR "/Board")) GTEST_SKIP() << "no pictures are built";
    useAssets(RESOURCES_DIR);
    key("dropDirection", layerText({}));
    start("x1/x2/x1/12/21/x2");
    const CellMap<int> lit = show();
    useAssets("");
    // Each further cell of the line adds 4 hundredths. The left column joins at row 3, so its
    // first arrow lights together with its neighbour at 3 * 4 = 12.
    const std::pair<Vec2, int> expected[] = {{{1, 1}, 4},  {{1, 2}, 8},  {{1, 3}, 12}, {{1, 4}, 16},
                                             {{1, 5}, 20}, {{0, 3}, 12}, {{0, 4}, 16}};
    EXPECT_EQ(lit.size(), std::size(expected));
    for (const auto &[cell, time] : expected)
        EXPECT_TRUE(lit.contains(cell) && std::abs(lit.at(cell) - time) <= 2) << cell.x << " " << cell.y;
}

TEST_F(DropArrows, RingsEnd) {
    // The four cells in the left top corner lead round in a circle. A walk that didn't notice this
    // would never return from the call below.
    key("dropDirection", layerText({{0, 0, 3}, {1, 0, 0}, {1, 1, 1}, {0, 1, 2}, {2, 0, 1}}));
    build("123/45");
    EXPECT_GE(BaseTile::showTilesDropDirectionAnimation(), 0);
}
