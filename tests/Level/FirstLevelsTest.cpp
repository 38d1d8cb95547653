/*
 * Loads real level files from art/Level and checks that they can be played. The parameterised test
 * takes the first ten by number, looks at their goals, cells, spawn columns and star scores, and
 * then meets the goals to see the level won. The map test matches the buttons of the world data
 * with the files on disk. Paths start from the working directory, so the tests must run from the
 * folder that holds art.
 */
#include "Level/LevelFixture.h"

#include "App/ItemCodes.h"
#include "Level/ParseScore.h"

#include <algorithm>
#include <iomanip>
#include <set>
#include <sstream>

namespace {

constexpr int Levels = 10;

std::string fileOf(int level) {
    std::ostringstream name;
    // Pads to three digits: 7 gives level007.json. The absolute form lets the map test compare
    // paths as plain strings.
    name << "art/Level/level" << std::setfill('0') << std::setw(3) << level << ".json";
    return std::filesystem::absolute(name.str()).string();
}

class FirstLevelsTest : public LevelTest, public testing::WithParamInterface<int> {};

} // namespace

TEST_P(FirstLevelsTest, CanBeWonWithPiecesAlone) {
    ASSERT_TRUE(model().loadMap(fileOf(GetParam())));
    win().init();
    const Matrix<int> &tiles = model().getTileCodes(), &items = model().getItemCodes();
    const ItemSpawnRule &pieces = model().getData().initializationRule;
    ASSERT_FALSE(model().getTargets().empty());
    EXPECT_GT(model().getStepLimit(), 9);
    // A piece is a code that the level's initialization rule can give.
    const auto isPiece = [&pieces](int code) {
        return std::ranges::any_of(pieces.getEntries(),
                                   [code](const RuleEntry &entry) { return entry.getCode() == code; });
    };
    for (const TargetData &goal : model().getTargets()) {
        EXPECT_EQ(goal.getType(), TargetData::Item);
        EXPECT_GT(goal.getNumber(), 0);
        EXPECT_TRUE(isPiece(goal.getCode()));
    }
    for (int x = 0; x < tiles.columns(); ++x) {
        bool hasCells = false;
        for (int y = 0; y < tiles.rows(); ++y) {
            const bool cell = tiles.at(x, y) != 10 && tiles.at(x, y) != 11;
            EXPECT_EQ(items.at(x, y) == 9, !cell) << x << " " << y;
            EXPECT_TRUE(items.at(x, y) == 9 || items.at(x, y) == 0 || isPiece(items.at(x, y)) ||
                        itemCode2ItemType(items.at(x, y)) == 133);
            hasCells = hasCells || cell;
        }
        // A column with cells must start in row 0 with a tile 0 that spawns, or nothing would
        // refill it from the top. A column without cells passes by itself, as its top tile is 10
        // or 11.
        EXPECT_EQ(hasCells, tiles.at(x, 0) == 0 && model().isSpawnTile(x, 0)) << "column " << x;
    }
    // Every move left is worth something, and each star takes more.
    EXPECT_GE(model().getOneRestStepScore(), 1);
    for (const TargetData &goal : model().getTargets()) win().matchTarget(1, goal.getCode(), goal.getNumber());
    EXPECT_TRUE(win().isWin());
    const std::vector<int> &stars = model().getScoreParser()->getStarScores();
    EXPECT_TRUE(0 < stars[0] && stars[0] < stars[1] && stars[1] < stars[2]);
}

// Range leaves out its end, hence the + 1.
INSTANTIATE_TEST_SUITE_P(All, FirstLevelsTest, testing::Range(1, Levels + 1));

TEST_F(LevelTest, TheMapHoldsEveryLevel) {
    Dictionary *world = DataManager::instance()->file2Dict(RESOURCES_DIR "/data/world_5.1.0.json");
    if (!world) GTEST_SKIP() << "no resources are built";
    Array *buttons = world->array("levels");
    ASSERT_EQ(buttons->size(), world->integer("maxLevelNum"));
    std::set<std::string> onMap, written;
    double y = 0;
    for (int i = 0; i < buttons->size(); ++i) {
        const std::string name = buttons->dictionary(i)->text("filename");
        // A button without a filename stands for the level at its place in the list, counted from
        // 1.
        const std::string file = name.empty() ? fileOf(i + 1) : std::filesystem::absolute("art/Level/" + name).string();
        EXPECT_TRUE(onMap.insert(file).second) << file;
        EXPECT_TRUE(model().loadMap(file)) << file;
        EXPECT_GT(buttons->dictionary(i)->real("y"), y);
        y = buttons->dictionary(i)->real("y");
    }
    for (const auto &entry : std::filesystem::directory_iterator("art/Level"))
        written.insert(std::filesystem::absolute(entry.path()).string());
    // Fails for a file without a button as well as for a button without a file; a stray entry in
    // the folder counts too.
    EXPECT_EQ(onMap, written);
    EXPECT_LT(y, world->dictionary("destination")->real("y"));
    EXPECT_LE(world->dictionary("destination")->real("y"), world->real("mapHeight"));
    EXPECT_EQ(world->integer("mapHeight"), 1280 * world->integer("mapBgNum"));
}
