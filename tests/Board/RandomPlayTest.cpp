#include "Board/BoardFixture.h"

#include "Items/BaseItem.h"
#include "Level/WinConditionManager.h"
#include "Match/DropLockItemManager.h"
#include "Match/MatchFindOne.h"
#include "Tiles/BaseTile.h"
#include "platform/render/Texture.h"

#include <cstdlib>
#include <filesystem>
#include <random>

// Plays levels at random. Whatever the player does, the board must come to rest, to a result or to a
// window within a minute of game time.

namespace {

// In CI a hundred short ones. BOARD_PLAYS=1000 BOARD_FIRST_SEED=1 plays so many long ones from that seed on.
constexpr int ShortPlays = 100, ShortPlay = 10, LongPlay = 40; // plays, moves

using Dice32 = std::mt19937;

int roll(Dice32 &dice, int sides) { return int(dice() % std::uint32_t(sides)); }

std::vector<std::string> levelFiles() {
    std::vector<std::string> files;
    for (const auto &entry : std::filesystem::directory_iterator("art/Level"))
        files.push_back(std::filesystem::absolute(entry.path()));
    std::ranges::sort(files);
    return files;
}

std::string matrixText(int columns, int rows, const std::function<int()> &value) {
    std::string text = "[";
    for (int y = 0; y < rows; ++y) {
        text += y ? ",[" : "[";
        for (int x = 0; x < columns; ++x) text += (x ? "," : "") + std::to_string(value());
        text += "]";
    }
    return text + "]";
}

// From above a closed hole to below another; rows are nine cells and a slash.
void addPortal(TestBoard &game, Dice32 &dice, std::string &rows) {
    const int fromX = roll(dice, 9), toX = roll(dice, 9), floor = 3 + roll(dice, 6), ceiling = roll(dice, 7);
    if (fromX == toX) return;
    rows[std::size_t(floor * 10 + fromX)] = rows[std::size_t(ceiling * 10 + toX)] = 'x';
    game.key("transit", R"({"points":[[")" + std::to_string(fromX) + "," + std::to_string(floor - 1) + R"(",")" +
                            std::to_string(toX) + "," + std::to_string(ceiling + 1) + R"("]]})");
}

// A board of any shape, with walls, holes, jam and turned cells.
std::string makeLevel(TestBoard &game, Dice32 &dice) {
    std::string rows;
    // Cells turned at random may send pieces in circles once something keeps others from being fed.
    const bool isTurned = roll(dice, 5) == 0;
    const int holes = isTurned ? 0 : roll(dice, 20), height = 9 + (roll(dice, 4) == 0 ? roll(dice, 6) : 0);
    for (int y = 0; y < height; ++y) {
        if (y) rows += '/';
        for (int x = 0; x < 9; ++x) rows += roll(dice, 100) < holes ? (roll(dice, 2) ? 'x' : 'o') : '?';
    }
    if (!isTurned && roll(dice, 4) == 0) addPortal(game, dice, rows);
    const int colors = 4 + roll(dice, 3);
    for (int i = 0; i < 50; ++i) game.refill += char('1' + roll(dice, colors));

    auto sparse = [&](int percent, std::initializer_list<int> codes) {
        return [&dice, percent, codes = std::vector<int>(codes)] {
            return roll(dice, 100) < percent ? codes[std::size_t(roll(dice, int(codes.size())))] : 0;
        };
    };
    if (!isTurned && roll(dice, 2)) {
        const int walls = roll(dice, 20);
        game.key("horizontalGridEdges", matrixText(9, height + 1, sparse(walls, {1, 2, 4})));
        game.key("verticalGridEdges", matrixText(10, height, sparse(walls, {1, 2, 4})));
    }
    if (roll(dice, 3) == 0) game.key("jam", matrixText(9, height, sparse(20, {1})));
    if (isTurned) // down and to one side
        game.key("dropDirection", matrixText(9, height, sparse(30, {3, 7, 8})));
    if (roll(dice, 5) == 0) game.key("flipY", "true"), game.key("flipYMiddle", std::to_string(3 + roll(dice, 4)));
    if (height > 9) {
        game.key("adjustRow", "1");
        game.key("scrollOrder", R"(["0,0","0,)" + std::to_string(height - 9) + "\"]");
    }
    if (roll(dice, 2)) game.key("targets", R"([{"type":1,"code":1,"num":)" + std::to_string(5 + roll(dice, 60)) + "}]");
    return rows;
}

bool isOver(const TestBoard &game) { return game.state() != StateStable && game.state() != StatePrompt; }

// Boosts in place of pieces, often next to each other.
void putBoosts(TestBoard &game, Dice32 &dice) {
    const Vec2 from{float(roll(dice, 9)), float(roll(dice, 9))};
    for (Vec2 cell : {from, from + NearOffsets[std::size_t(roll(dice, 4))]}) {
        const BaseItem *item = game.board().getItem(cell);
        if (item && item->getType() == 0) game.put(cell, 10111 + roll(dice, 5));
    }
}

// A boost, fired or swapped.
bool playBoost(TestBoard &game, Dice32 &dice) {
    const std::vector<BaseItem *> boosts = game.board().getBoardSuperItems();
    if (boosts.empty()) return false;
    const Vec2 cell = boosts[std::size_t(roll(dice, int(boosts.size())))]->getTile()->getPoint();
    const int way = roll(dice, 5);
    return way == 4 ? game.press(cell) : game.swap(cell, cell + NearOffsets[std::size_t(way)]);
}

// The hint, a boost, any neighbours, or a pause.
void act(TestBoard &game, Dice32 &dice) {
    const int choice = roll(dice, 10);
    if (choice == 0) return game.run(float(roll(dice, 12)));
    if (roll(dice, 4) == 0) putBoosts(game, dice);
    if (roll(dice, 3) == 0 && playBoost(game, dice)) return;
    if (choice < 6) {
        const swapObject best = MatchFindOne::instance()->findDisposed();
        if (best.exists()) return void(game.swap(best.first, best.second));
    }
    const Vec2 from{float(roll(dice, 9)), float(roll(dice, 9))};
    game.swap(from, from + NearOffsets[std::size_t(roll(dice, 4))]);
}

// What still holds the board.
std::string holders(const TestBoard &game) {
    std::string text = game.board().getIsDropping() ? "dropping" : "no fall";
    text += ", cells held " + std::to_string(DropLockItemManager::getInstance()->lockPositionCount());
    text += ", items held " + std::to_string(DropLockItemManager::getInstance()->lockItemCount()) + ", falling";
    for (Vec2 cell : WindowCells) {
        const BaseItem *item = game.board().getItem(cell);
        if (item && item->isFalling()) text += " " + std::to_string(int(cell.x)) + "," + std::to_string(int(cell.y));
    }
    return text;
}

std::string lastStates(const TestBoard &game) {
    std::string text;
    const auto &states = game.entered();
    for (std::size_t i = states.size() - std::min<std::size_t>(8, states.size()); i < states.size(); ++i)
        text += std::to_string(states[i]) + " ";
    return text;
}

struct Play {
    std::string log; // when each move came to rest, and the board then
    std::string problem;
};

Play play(int seed, int length) {
    Dice32 dice(static_cast<std::uint32_t>(seed));
    TestBoard game;
    game.seed = seed;
    game.moves = 5 + roll(dice, 30);
    const std::vector<std::string> files = levelFiles();
    Play result;
    bool rests = false;
    std::string level;
    if (roll(dice, 3) == 0 && !files.empty()) {
        level = files[std::size_t(roll(dice, int(files.size())))];
        rests = game.startFile(level);
    } else {
        game.build(level = makeLevel(game, dice));
        rests = !testing::Test::HasFatalFailure() && game.settle();
    }
    for (int move = 0; rests && move < length && !isOver(game); ++move) {
        act(game, dice);
        rests = game.settle();
        result.log += std::to_string(game.frames()) + " frames " + game.rows() + "\n";
    }
    if (testing::Test::HasFatalFailure())
        result.problem = "seed " + std::to_string(seed) + " doesn't load";
    else if (!rests)
        result.problem = "seed " + std::to_string(seed) + " hangs, states " + lastStates(game) + holders(game) +
                         "\non level " + level + "\nboard " + game.rows();
    return result;
}

} // namespace

TEST(RandomPlay, ComesToRest) {
    const char *wanted = std::getenv("BOARD_PLAYS"), *first = std::getenv("BOARD_FIRST_SEED");
    const int from = first ? std::atoi(first) : 1, count = wanted ? std::atoi(wanted) : ShortPlays;
    for (int seed = from; seed < from + count; ++seed) {
        EXPECT_EQ(play(seed, wanted ? LongPlay : ShortPlay).problem, "");
        if (HasFatalFailure()) return;
    }
}

TEST(RandomPlay, SameSeedSameGame) {
    for (int seed : {3, 7, 20, 31}) EXPECT_EQ(play(seed, LongPlay).log, play(seed, LongPlay).log) << "seed " << seed;
}

TEST(RandomPlay, LooksDecideNothing) {
    if (!std::filesystem::exists(RESOURCES_DIR "/Item")) GTEST_SKIP() << "no pictures are built";
    for (int seed : {2, 5, 12, 40}) {
        const std::string blind = play(seed, LongPlay).log;
        TestBoard::useAssets(RESOURCES_DIR);
        EXPECT_TRUE(FrameCache::find("item_1.png"));
        EXPECT_EQ(play(seed, LongPlay).log, blind) << "seed " << seed;
        TestBoard::useAssets("");
    }
}
