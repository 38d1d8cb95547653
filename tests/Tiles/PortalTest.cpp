/*
 * Checks portals from both sides: pieces that enter one cell and come out of another, and the
 * pictures at the two ends. Portals are given as "transit" points, the entrance first and then the
 * exit, or built directly from JSON for the belt variety. The tests look at the pieces after the
 * board has settled, at the turn and place of each mouth, and at which portals can be seen as the
 * window moves over a higher map.
 */
#include "Board/BoardFixture.h"
#include "Board/LayerText.h"

#include "Items/BaseItem.h"
#include "Level/BoardPlayModel.h"
#include "Level/PortalRule.h"
#include "Tiles/BaseTile.h"
#include "Tiles/Portals/Portal.h"
#include "Tiles/Portals/PortalItem.h"
#include "platform/base/Containers.h"

#include <algorithm>

// Both ends of a portal, as the board shows them.
class Portals : public BoardFixture {
protected:
    // Builds the data from the same JSON the game would read, with the ends fixed at (1, 1) and
    // (3, 3) so that only the sides vary.
    static PortalData beltPortal(const char *sides) {
        Array *ends = Array::create();
        for (const char *end : {"1,1", "3,3"}) ends->add(Text::create(end));
        Dictionary *json = Dictionary::create();
        json->set("point", ends);
        json->setText("direction", sides);
        PortalData data;
        EXPECT_TRUE(data.initWithJson(json));
        return data;
    }
    // The cast to a reference throws if the entry is another kind of portal; the index must be
    // within the list.
    const Portal &portal(std::size_t index = 0) const { return dynamic_cast<Portal &>(*board().getPortals()[index]); }
    // With what lies below the pieces.
    auto visibleParts() const {
        // Counts the loose pieces in the container, not the portals themselves. Each portal in
        // sight adds two, one for each end.
        return std::ranges::count_if(board().getContainer()->getChildren(), [](const auto &child) {
            return dynamic_cast<PortalPiece *>(child.get()) && child->isVisible();
        });
    }
};

TEST_F(Portals, PiecesFallOutOfTheOtherEnd) {
    key("transit", R"({"points":[["0,2","2,0"]]})");
    key("spawnTiles", R"([{"x":0,"y":0,"rule":"Initialization","type":0}])");
    refill = "121314";
    // The third column is empty and has no source of its own. The 3 lies at the entrance, goes
    // through first and falls to the bottom, while new pieces refill the first column from above.
    start("1x./2x./3x.");
    for (int y = 0; y < 3; ++y) EXPECT_TRUE(board().getItem(0, y) && board().getItem(2, y)) << y;
    EXPECT_EQ(board().getItem(2, 2)->getItemCode(), 3);
}

// Mouths are turned to the side of their cell, and stay on it.
TEST_F(Portals, BeltPortalsFaceTheirSides) {
    build("11111/11111/11111/11111");
    struct Row {
        const char *sides; // opposite ones are stored
        float entrance, exit;
        Vec2 entranceShift, exitShift;
    };
    // The shifts follow from a turn about the corner of the cell: turned by 90 degrees the square
    // lies one cell too low and needs 74 upwards, by -90 it needs 74 to the right, and by 180 it
    // needs both.
    const Row rows[] = {
        {"3,1", 0, 0, {}, {}},
        {"2,2", 90, -90, {0, 74}, {74, 0}},
        {"4,4", -90, 90, {74, 0}, {0, 74}},
        {"1,3", 180, 180, {74, 74}, {74, 74}},
    };
    for (const Row &row : rows) {
        const Portal *portal = Portal::create(beltPortal(row.sides), false);
        ASSERT_TRUE(portal);
        // The entrance is the first child and the exit the second; the test relies on this order.
        const Node &entrance = *portal->getChildren()[0], &exit = *portal->getChildren()[1];
        EXPECT_EQ(entrance.getRotation(), row.entrance) << row.sides;
        EXPECT_EQ(exit.getRotation(), row.exit) << row.sides;
        EXPECT_EQ(entrance.getPosition(), cellCorner({1, 1}) + row.entranceShift) << row.sides;
        EXPECT_EQ(exit.getPosition(), cellCorner({3, 3}) + row.exitShift) << row.sides;
    }
}

TEST_F(Portals, RingsAreNoPortals) {
    key("transit", R"({"points":[["1,1","1,1"]]})");
    build("11/11");
    // A portal that leads back to its own cell is dropped along with its rule, yet the rest of the
    // board must still load.
    EXPECT_EQ(BoardPlayModel::instance()->getPortalRule(), nullptr);
    EXPECT_TRUE(board().getContentedLoaded());
    EXPECT_EQ(PortalItem::create(2, 1, PortalData::Drop, false, false), nullptr);
}

// Of a map of twelve rows the window shows the last nine, then the first.
TEST_F(Portals, ShowWhileBothEndsAreInTheWindow) {
    // At offset 3 the window shows rows 3 to 11: the first portal lacks row 2, the second fits
    // exactly with rows 11 and 3, and the third lacks row 0. At offset 0, with rows 0 to 8, the
    // first and third fit and the second lacks row 11.
    key("transit", R"({"points":[["0,2","2,3"],["4,11","6,3"],["4,7","6,0"]]})");
    key("scrollOrder", R"(["0,3","0,-3"])");
    key("referenceItem", R"([{"type":4,"code":1}])"); // goes on once the window is full of jam
    start(
        "1x1x1x1x1/1x1x1x1x1/1x1x1x1x1/xx1x1x1x1/1x1x1x1x1/1x1x1x1x1/1x1x1x1x1/1x1x1x1x1/1x1xxx1x1/1x1x1x1x1/1x1x1x1x1/"
        "1x1x1x1x1");
    ASSERT_EQ(board().getTileOffsetV(), 3);
    EXPECT_FALSE(portal(0).isVisible()) << "its entrance is above";
    EXPECT_TRUE(portal(1).isVisible()) << "both lie at the edges";
    EXPECT_FALSE(portal(2).isVisible());
    EXPECT_EQ(visibleParts(), 2);
    const Node &mouth = *portal(1).getChildren()[0];
    // Row 11 of the map is row 11 - 3 = 8 of the window. The comparison is made in world
    // coordinates, because the two nodes have different parents.
    EXPECT_EQ(mouth.convertToWorldSpace({}), board().convertToWorldSpace(cellCorner({4, 8})));

    Vec2 up{0, -3};
    board().adjustTileForHomeBoard(up);
    // The scroll takes time; offset and visibility are checked only once it is over.
    run(3);
    ASSERT_EQ(board().getTileOffsetV(), 0);
    EXPECT_TRUE(portal(0).isVisible());
    EXPECT_FALSE(portal(1).isVisible());
    EXPECT_TRUE(portal(2).isVisible());
    EXPECT_EQ(visibleParts(), 4);
}
