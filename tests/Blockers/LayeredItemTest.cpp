/*
 * Hits items that come off in layers, one hit at a time, and notes the item code after each. A
 * table gives the hits as letters, the codes expected and the score with and without a goal. One
 * parameterised test plays each row on a fresh board, with the item in the middle of a single line
 * of pieces.
 */
#include "Board/BoardFixture.h"

#include "Items/BaseItem.h"
#include "Level/WinConditionManager.h"
#include "Tiles/BaseTile.h"

namespace {

constexpr Vec2 Middle{2, 0};

struct LayersCase {
    const char *name;
    int code;
    const char *hits;  // m: a match beside it, b: a boost on it, c: everything is cleared
    std::string codes; // after each hit
    // The second sum includes what the goal brings: six hits on book 10156 give 600, and 1100 when
    // its code is asked for.
    int goal, points, pointsWithGoal;
};
// gtest finds this through the argument type; without it a failure would show the row as raw
// bytes.
void PrintTo(const LayersCase &row, std::ostream *out) { *out << row.name << " " << row.hits; }

const LayersCase Cases[] = {
    {"lemon", 11113, "mmm", "11112 11111 gone ", 11111, 150, 200},
    {"lemon", 11112, "bb", "11111 gone ", 11111, 100, 150},
    {"lemon", 11113, "c", "gone ", 11111, 50, 100},
    {"donut", 10173, "mbm", "10172 10171 gone ", 10171, 300, 500},
    {"donut", 10173, "c", "gone ", 10171, 100, 100},
    {"book", 10156, "mmmmbb", "10155 10154 10153 10152 10151 gone ", 10150, 600, 1100},
    {"book", 10153, "c", "gone ", 10150, 100, 200},
    {"magic stone", 12413, "mbbb", "12413 12412 12411 gone ", 12410, 300, 800},
    {"magic stone", 12412, "c", "gone ", 12410, 100, 600},
    {"stone", 23, "mbm", "22 21 gone ", 20, 1200, 1200},
    {"stone", 22, "c", "21 ", 20, 100, 100},
    {"fruit cup", 12213, "mbm", "12212 12211 gone ", 12210, 400, 400},
    {"fruit cup", 12212, "cc", "12211 gone ", 12210, 300, 300},
    {"pear", 340, "m", "gone ", 340, 50, 50},
    // On its last stage from the start: nothing hits it.
    {"empty lemon", 11110, "mbc", "11110 11110 11110 ", 11111, 0, 0},
    {"empty book", 10150, "mbc", "10150 10150 10150 ", 10150, 0, 0},
    {"empty magic stone", 12410, "bc", "12410 12410 ", 12410, 0, 0},
};

class LayeredItemTest : public testing::TestWithParam<std::tuple<LayersCase, bool>> {};

} // namespace

TEST_P(LayeredItemTest, LosesALayerAHit) {
    const auto &[row, wanted] = GetParam();
    TestBoard game;
    game.key("starScoresNew", "[10,20,30]");
    if (wanted) game.key("targets", R"([{"type":1,"num":5,"code":)" + std::to_string(row.goal) + "}]");
    game.start("12(" + std::to_string(row.code) + ")12");
    std::string codes;
    for (const char *hit = row.hits; *hit; ++hit) {
        BaseTile *cell = game.board().getTile(Middle);
        if (*hit == 'm') cell->onShocked(nullptr);
        if (*hit == 'b') cell->onSpecialDisposed(nullptr);
        // Goes to the item itself, so a c may follow only hits that leave one in the cell. It
        // takes one layer off a stone, 22 to 21, but the whole lemon.
        if (*hit == 'c') cell->getItem()->onCleared(nullptr);
        game.run(2);
        codes += (cell->getItem() ? std::to_string(cell->getItem()->getItemCode()) : "gone") + " ";
    }
    EXPECT_EQ(codes, row.codes);
    const WinConditionManager &goals = *WinConditionManager::instance();
    EXPECT_EQ(goals.getCurrentScore(), wanted ? row.pointsWithGoal : row.points);
    if (wanted) {
        // However many layers came off, the goal drops once, from 5 to 4, and not before the item
        // is gone.
        EXPECT_EQ(goals.getTargets()[0].getNumber(), codes.ends_with("gone ") ? 4 : 5);
    }
}

// Bool() plays each row without and with the goal.
INSTANTIATE_TEST_SUITE_P(, LayeredItemTest, testing::Combine(testing::ValuesIn(Cases), testing::Bool()));
