/*
 * Checks where soap bubbles, oil and dark clouds would grow and that one permission gives one
 * growth. The find methods fill a SpreadZones with pairs of source and target, which text prints
 * as column and row, so "11>01" grows from {1, 1} to {0, 1}. The growing calls return the duration
 * reported by the test pieces, or 0 when nothing grows. The pieces leave the board as it is, so a
 * case can be asked again.
 */
#include "Board/BoardFixture.h"
#include "Board/LayerText.h"
#include "Match/TestPieces.h"

#include "Match/OilHelper.h"
#include "Match/ParseImprison.h"
#include "Match/SoapBubbleHelper.h"

namespace {

std::string text(const SpreadZones &zones) {
    std::string all;
    // Prints in the order of the container, which the expected strings rely on.
    for (const auto &[key, zone] : zones)
        all += (all.empty() ? "" : " ") + std::to_string(int(zone.source.x)) + std::to_string(int(zone.source.y)) +
               ">" + std::to_string(int(zone.target.x)) + std::to_string(int(zone.target.y));
    return all;
}

struct SpreadCase {
    const char *what, *rows, *zones;
    std::vector<std::pair<std::string, std::string>> keys = {};
};

void buildCase(TestBoard &game, const SpreadCase &row) {
    enrolTestPieces();
    // Walls and oil are level keys, so they have to be set before build.
    for (const auto &[name, json] : row.keys) game.key(name, json);
    game.build(row.rows);
}

} // namespace

TEST(Spread, SoapBubblesTakeFreePieces) {
    // In "2(10158)3/xx111" the 3 stands above the row of 1s, so the 2 is taken. In "x2(10158)/111"
    // the 2 also stands above a match, but it is the sole choice and is taken after all.
    const SpreadCase cases[] = {
        {"every side", "x1/2(10158)3/x4", "11>01 11>10 11>12 11>21"},
        {"only pieces", "(10150)(10158)./x(10157)", ""},
        {"not over walls", "(10158)1", "", {{"verticalGridEdges", verticalWalls({{1, 0, 1}})}}},
        {"one zone for a shared piece", "(10158)1(10158)", "00>10"},
        {"no piece of a match", "(10158)111", ""},
        {"beside a match only when there is no other", "2(10158)3/xx111", "10>00"},
        {"beside a match for want of another", "x2(10158)/111", "20>10"},
    };
    const RefPtr<SoapBubbleHelper> bubbles = SoapBubbleHelper::create();
    SpreadZones zones;
    for (const SpreadCase &row : cases) {
        TestBoard game;
        buildCase(game, row);
        // zones is reused from case to case, so each search has to drop the zones of the board
        // before.
        bubbles->findSpreadZone(zones, false);
        EXPECT_EQ(text(zones), row.zones) << row.what;
    }
}

TEST(Spread, SoapBubblesGrowOnceAMove) {
    TestBoard game;
    buildCase(game, {"", "(10158)1", ""});
    const RefPtr<SoapBubbleHelper> bubbles = SoapBubbleHelper::create();
    EXPECT_EQ(bubbles->getSoapBubbleItemSpread(), 0);
    bubbles->setCanSpreadSoapBubble(true);
    EXPECT_FLOAT_EQ(bubbles->getSoapBubbleItemSpread(), 0.58f);
    EXPECT_EQ(dynamic_cast<TestBubble *>(game.board().getItem(0, 0))->zone.target, Vec2(1, 0));
    // The piece at {1, 0} is still there, as TestBubble just notes its zone; the 0 comes from the
    // used-up permission.
    EXPECT_EQ(bubbles->getSoapBubbleItemSpread(), 0);
}

TEST(Spread, OilIgnoresWalls) {
    const std::string oil = layerText({{1, 0, 11103}});
    // Oil lies under pieces: in the first case it is below the 2 at {1, 0} and reaches the 1 at
    // {0, 0} in spite of the wall between them. The cell {0, 1} is empty and gets none.
    const SpreadCase cases[] = {
        {"pieces, also behind walls",
         "121/.3",
         "10>00 10>11 10>20",
         {{"oil", oil}, {"verticalGridEdges", verticalWalls({{1, 0, 1}})}}},
        {"not under a box, nor onto an empty cell or oil",
         "(10150)21/..",
         "",
         {{"oil", layerText({{1, 0, 11103}, {2, 0, 11103}})}}},
    };
    const RefPtr<OilHelper> helper = OilHelper::create();
    SpreadZones zones;
    for (const SpreadCase &row : cases) {
        TestBoard game;
        buildCase(game, row);
        helper->findSpreadZone(zones, false);
        EXPECT_EQ(text(zones), row.zones) << row.what;
    }
    TestBoard game;
    buildCase(game, cases[0]);
    helper->setCanSpreadOil(true);
    EXPECT_FLOAT_EQ(helper->getOilElementSpread(), 0.1f);
    EXPECT_EQ(helper->getOilElementSpread(), 0);
}

TEST(Spread, CloudsGrowOnCloudsFirst) {
    struct Row {
        const char *what, *rows, *big, *small;
        // More than one value is accepted where either of two clouds may grow. TestCloud returns 1
        // for a big cloud onto a small one, 2 for a big one onto a piece and 4 for a small one
        // onto a piece, so the value tells which growth ran.
        std::vector<float> durations;
    };
    const Row rows[] = {
        {"one level", "1(261)", "", "10>00", {4}},
        {"two levels", "1(262)", "10>00", "", {2}},
        {"onto the smaller cloud alone", "1(262)(261)", "10>20", "", {1}},
        {"one of the two", "1(262)(261)3", "10>20", "20>30", {1, 4}},
        {"nowhere", "(262)", "", "", {0}},
    };
    const RefPtr<ParseImprison> clouds = ParseImprison::create();
    SpreadZones zones;
    for (const Row &row : rows) {
        TestBoard game;
        buildCase(game, {"", row.rows, ""});
        clouds->findTowLevelSpreadZone(zones);
        // Has to be compared before the next search, which refills the same zones.
        EXPECT_EQ(text(zones), row.big) << row.what;
        clouds->findOneLevelSpreadZone(zones, -1, -1);
        EXPECT_EQ(text(zones), row.small) << row.what;
        clouds->setCanSpreadDarkClouds(true);
        EXPECT_TRUE(std::ranges::count(row.durations, clouds->getDarkCloudsItemSpread())) << row.what;
        EXPECT_EQ(clouds->getDarkCloudsItemSpread(), 0);
    }
}
