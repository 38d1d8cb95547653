/*
 * Checks covers that hide a piece, clouds that spread, mirrors, crystals, doubles and ropes. The
 * cover cases run through one table: a layer is laid over a known piece, hit step by step, and the
 * codes after each hit are joined into a string to compare. The other tests make one swap or call
 * a rule by hand, then read codes and goals. Most boards have no refill, so a cleared cell stays
 * empty unless something above falls into it.
 */
#include "Board/BoardFixture.h"
#include "Board/LayerText.h"

#include "Blockers/Covers/CrystalItem.h"
#include "Blockers/Covers/MagicRopeItem.h"
#include "Items/BaseItem.h"
#include "Level/BoardPlayModel.h"
#include "Level/GingerRule.h"
#include "Level/WinConditionManager.h"
#include "Match/ParseImprison.h"
#include "Tiles/BaseTile.h"

namespace {

const WinConditionManager &goals() { return *WinConditionManager::instance(); }
std::string goal(int code, int count) {
    return R"([{"type":1,"num":)" + std::to_string(count) + R"(,"code":)" + std::to_string(code) + "}]";
}
int codeAt(const TestBoard &game, Vec2 cell) {
    const BaseItem *item = game.board().getItem(cell);
    // An empty cell gives 0, as the last code of the jelly block case shows.
    return item ? item->getItemCode() : 0;
}

// Over the piece at (2, 0) of a board of one row.
struct CoverCase {
    const char *name, *layer;
    int code, goal;
    const char *hits;  // s: shocked, b: a boost on it, c: everything is cleared
    std::string codes; // after each hit
    int points;
};
// GoogleTest finds this by the argument's namespace and shows it when a case fails. Without it the
// failure would print the raw bytes of the struct.
void PrintTo(const CoverCase &row, std::ostream *out) { *out << row.name << " " << row.hits; }

// The last level of a cherry or cloud gives 200 points and the one above it 100, so 252 makes 300
// in two hits. Jelly gives 100 for each hit, and clearing everything takes 10146 off in one go for
// a single 100. The jelly block hides no piece, so it ends in an empty cell.
const CoverCase Cases[] = {
    {"cherry", "jelly", 252, 250, "ss", "251 3 ", 300},
    {"cherry", "jelly", 251, 250, "b", "3 ", 200},
    {"clouds", "jelly", 262, 260, "bs", "261 3 ", 300},
    {"jelly over a piece", "cherryCover", 10143, 10140, "ssb", "10142 10141 3 ", 300},
    {"jelly over a piece", "cherryCover", 10146, 10140, "c", "3 ", 100},
    {"jelly block", "cherryCover", 10132, 10130, "ss", "10131 0 ", 200},
};

class CoverTest : public testing::TestWithParam<CoverCase> {};

class CoversTest : public BoardFixture {};

} // namespace

TEST_P(CoverTest, GivesBackWhatItHides) {
    const CoverCase &row = GetParam();
    TestBoard game;
    game.key("starScoresNew", "[10,20,30]");
    game.key("targets", R"([{"type":1,"num":5,"code":)" + std::to_string(row.goal) +
                            R"(},{"type":1,"num":9,"code":8}])"); // the second keeps the level going
    game.key(row.layer, layerText({{2, 0, row.code}}));
    game.start("12312");
    const Vec2 cell{2, 0};
    EXPECT_EQ(codeAt(game, cell), row.code);
    // The colour map must not show the 3 that lies under the cover, or a match could take it.
    EXPECT_EQ(game.board().getItemColorMap().at(cell), -1) << "hidden pieces don't match";
    std::string codes;
    for (const char *hit = row.hits; *hit; ++hit) {
        BaseTile *tile = game.board().getTile(cell);
        if (*hit == 's') tile->onShocked(nullptr);
        if (*hit == 'b') tile->onSpecialDisposed(nullptr);
        if (*hit == 'c') tile->getItem()->onCleared(nullptr);
        // Lets the effects of one hit end before the next, so each letter takes one level.
        game.run(2);
        codes += std::to_string(codeAt(game, cell)) + " ";
    }
    EXPECT_EQ(codes, row.codes);
    EXPECT_EQ(goals().getCurrentScore(), row.points);
    EXPECT_EQ(goals().getTargets()[0].getNumber(), row.goal == 260 ? 0 : 4); // clouds: those on the board
}
INSTANTIATE_TEST_SUITE_P(, CoverTest, testing::ValuesIn(Cases));

// Else the level would wait for one that never comes.
TEST_F(CoversTest, AfterAHiddenGingerbreadManTheNextMayCome) {
    struct {
        const char *layer;
        int code;
    } const cases[] = {{"jelly", 251}, {"cherryCover", 10141}, {"cherryCover", 10131}, {"chain", 10104}};
    for (const auto &[layer, code] : cases) {
        TestBoard game;
        // The collect position is the covered cell itself, and maxExist is 1. If the man who went
        // with his cover still counted as present, the next one could not be let in at (4, 0).
        game.key("ginger",
                 R"({"dropPosition":[[4,0]],"collectPosition":[[2,0]],"maxDrop":9,"minExist":1,"maxExist":1})");
        game.key("targets", goal(141, 5));
        game.key(layer, layerText({{2, 0, code}}));
        game.start("12(141)12");
        game.board().getTile(2, 0)->onSpecialDisposed(nullptr);
        game.run(3);
        EXPECT_NE(codeAt(game, {2, 0}), 141) << code;
        EXPECT_TRUE(BoardPlayModel::instance()->getGingerRule()->tryToActivate(4, 0, 9)) << code;
    }
}

TEST_F(CoversTest, LieOnNothingLarge) {
    key("chain", layerText({{1, 0, 10104}}));
    key("cherryCover", layerText({{0, 1, 10141}}));
    // The item 437 takes up four cells, and both layers aim at one of them. Neither may replace
    // part of it.
    start("(437)(437)12/(437)(437)34");
    EXPECT_EQ(rows(), "(437)(437)12/(437)(437)34");
}

TEST_F(CoversTest, CloudsSpreadOnceInAMoveThatHitsNone) {
    key("targets", goal(260, 1));
    key("jelly", layerText({{0, 5, 261}}));
    start("11214/33435/44543/55654/66165/12345");
    auto clouds = [this] {
        int count = 0;
        for (Vec2 cell : WindowCells) count += codeAt(*this, cell) == 261;
        return count;
    };
    ASSERT_EQ(clouds(), 1);
    // Makes 1 1 1 in row 0 while the cloud lies in row 5, so the move hits no cloud.
    ASSERT_TRUE(swap({2, 0}, {3, 0})); // far from the cloud
    ASSERT_TRUE(settle());
    EXPECT_EQ(clouds(), 2);
    EXPECT_EQ(goals().getTargets()[0].getNumber(), 2) << "the goal counts the new one";
}

TEST_F(CoversTest, TwoLevelCloudsThickenTheirNeighbours) {
    key("jelly", layerText({{0, 0, 262}, {1, 0, 261}}));
    start("12345");
    ParseImprison *clouds = BoardPlayModel::instance()->getImprisonParser();
    // Spreading returns 0 until the flag allows it, so a board that has just started does not grow
    // clouds.
    EXPECT_EQ(clouds->getDarkCloudsItemSpread(), 0) << "no move was made";
    clouds->setCanSpreadDarkClouds(true);
    EXPECT_GT(clouds->getDarkCloudsItemSpread(), 0);
    run(1);
    // The thin one may have grown instead.
    const bool isThick = codeAt(*this, {1, 0}) == 262, hasGrown = codeAt(*this, {2, 0}) == 261;
    // Comparing two bools for inequality means that exactly one of the two happened: one step
    // grows one cloud.
    EXPECT_NE(isThick, hasGrown);
}

TEST_F(CoversTest, MirrorsTakeTheColourAndFallTogether) {
    key("targets", goal(11200, 5));
    start("(11200)(11200)535/11214/33435");
    // Completes 1 1 1 right below the two mirrors. They are still mirrors after the first half
    // second, then count for the goal, 5 - 2 = 3, and fall as red pieces.
    ASSERT_TRUE(swap({2, 1}, {3, 1}));
    run(0.5f);
    EXPECT_EQ(codeAt(*this, {0, 0}), 11200);
    ASSERT_TRUE(settle());
    EXPECT_EQ(goals().getTargets()[0].getNumber(), 3);
    EXPECT_EQ(codeAt(*this, {0, 1}), 1) << "fell into the cleared row";
    EXPECT_EQ(codeAt(*this, {1, 1}), 1);
}

TEST_F(CoversTest, BoostsLeaveMirrorsAlone) {
    start("12(11200)12");
    // Neither call carries a match, so there is no colour for the mirror to take.
    board().getTile(2, 0)->onSpecialDisposed(nullptr);
    board().getTile(2, 0)->onShocked(nullptr);
    run(1);
    EXPECT_EQ(codeAt(*this, {2, 0}), 11200);
}

TEST_F(CoversTest, CrystalsRecolourAMatchBeforeItIsCleared) {
    key("crystal", R"({"changeStep":1,"colorOrder":[1,3,5]})");
    key("targets", goal(3, 3)); // yellow, the crystal's; the match is red
    start("11214/(183)6454");
    // The reds 1 1 1 lie beside the crystal and turn into 3 while they are still on the board.
    // They then count as three yellows, which brings the goal to 0.
    ASSERT_TRUE(swap({2, 0}, {3, 0}));
    run(0.5f);
    EXPECT_EQ(codeAt(*this, {0, 0}), 3);
    ASSERT_TRUE(settle());
    EXPECT_EQ(goals().getTargets()[0].getNumber(), 0);
    EXPECT_EQ(codeAt(*this, {0, 0}), 0);
}

TEST_F(CoversTest, CrystalsStepThroughTheLevelsColours) {
    key("crystal", R"({"changeStep":2,"colorOrder":[1,3,5]})");
    start("112134/654654/(183)(182)4565");
    auto color = [this](int x) { return dynamic_cast<CrystalItem &>(*board().getItem(x, 2)).getCrystalCurrentColor(); };
    std::string colors;
    // With a changeStep of 2 the colour moves on at each second pass: 3, 5, 5, 1, going from the
    // end of the order back to its start. The move has to be counted before the crystals are asked
    // to change.
    for (int step = 0; step < 4; ++step) {
        WinConditionManager::instance()->onOneSwapFinished();
        CrystalItem::changeCrystalColor();
        colors += std::to_string(color(0)) + std::to_string(color(1)) + " ";
    }
    EXPECT_EQ(colors, "32 52 52 12 ") << "2 isn't one of the level's: it stays";
}

TEST_F(CoversTest, DoublesCountForGoalsOnly) {
    struct {
        const char *rows;
        // A match of three takes 3, 6 or 12 from the 20, as each double beside it multiplies by
        // two. The last row matches fives, which no goal asks for.
        int left; // of 20 reds
    } const cases[] = {
        {"11214/56454", 17},        // none
        {"11214/(131)6454", 14},    // each piece counts for two
        {"11214/(131)(131)454", 8}, // for four
        {"55254/(131)6414", 20},    // no goal
    };
    for (const auto &row : cases) {
        TestBoard game;
        game.key("targets", goal(1, 20));
        game.start(row.rows);
        ASSERT_TRUE(game.swap({2, 0}, {3, 0})) << row.rows;
        ASSERT_TRUE(game.settle());
        EXPECT_EQ(goals().getTargets()[0].getNumber(), row.left) << row.rows;
    }
}

TEST_F(CoversTest, FireRunsAlongTheRope) {
    // The last number says which rope a cell belongs to. Rope 1 runs along row 0 and turns down at
    // (2, 1); rope 2 starts right next to it.
    key("rope", layerText({{0, 0, 1}, {1, 0, 1}, {2, 0, 1}, {2, 1, 1}, {3, 0, 2}, {4, 0, 2}}));
    start("(12421)(12425)(12423)(12421)(12422)/12(12425)12");
    // A hit on the middle takes one level off and sets nothing alight; the hit on the end at (0,
    // 0) starts the fire.
    board().getTile(1, 0)->onShocked(nullptr);
    EXPECT_EQ(codeAt(*this, {1, 0}), 12424);
    board().getTile(0, 0)->onShocked(nullptr);
    run(3);
    EXPECT_EQ(rows().substr(0, rows().find('/')), "...(12421)(12422)") << "the other rope only lies beside it";
    EXPECT_EQ(codeAt(*this, {2, 1}), 0);
}

// One that burns from the start waits for the first hit on any rope.
TEST_F(CoversTest, ALitRopeWaitsForAHit) {
    key("rope", layerText({{0, 0, 1}, {1, 0, 1}, {3, 0, 2}}));
    start("(12420)(12425)1(12425)2");
    run(1);
    EXPECT_EQ(codeAt(*this, {0, 0}), 12420);
    // This hit lands on the other rope, which loses just one level, but it lets the burning one go
    // on.
    board().getTile(3, 0)->onShocked(nullptr);
    run(3);
    EXPECT_EQ(rows(), "..1(12424)2");
}

TEST(RopeRings, GoAStepAtATime) {
    Matrix<int> ropes(3, 2, 1);
    // Cell (1, 1) belongs to another rope, so the way from (0, 0) to (2, 1) goes round by (2, 0).
    // That makes (2, 1) the fourth ring, at index 3.
    ropes.set(1, 1, 2);
    const auto rings = ropeRings(ropes, {{0, 0}}, [](Vec2) { return true; });
    ASSERT_EQ(rings.size(), 4u);
    EXPECT_EQ(rings[1], (std::vector<Vec2>{{0, 1}, {1, 0}}));
    EXPECT_EQ(rings[3], (std::vector<Vec2>{{2, 1}}));
}
