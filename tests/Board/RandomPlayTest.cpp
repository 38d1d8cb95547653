/*
 * Makes levels from a seed, or takes one from art/Level, and plays them with random moves to check
 * what must hold in any game. makeLevel sets keys and refill on a TestBoard and returns its rows;
 * play then alternates act and settle, and hands back a log and a problem text for the tests to
 * compare. One generator runs through level and moves, so the number and order of rolls belong to
 * what a seed means: a roll added or left out changes all that follows it. The seeds listed in the
 * tests depend on this too.
 */
#include "Board/BoardFixture.h"
#include "Board/GoalSupply.h"

#include "App/ItemCodes.h"
#include "Items/BaseItem.h"
#include "Level/BoardPlayModel.h"
#include "Level/WinConditionManager.h"
#include "Match/DropLockItemManager.h"
#include "Match/MatchFindOne.h"
#include "Tiles/BaseTile.h"
#include "platform/render/Texture.h"

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <map>
#include <numeric>
#include <random>
#include <span>
#include <unistd.h>

// Plays levels at random. Whatever the player does, the board must come to rest, to a result or to a
// window within a minute of game time. At rest nothing is held.

namespace {

// BOARD_PLAYS=1000 BOARD_FIRST_SEED=1 plays so many levels from that seed on and tells their lengths. Each time a
// hundred of the first thousand are played: short ones that met each kind of item three times when chosen.
constexpr int ShortSeeds[] = {9,   25,  34,  61,  79,  85,  89,  113, 123, 124, 132, 141, 142, 156, 174, 178, 179,
                              183, 199, 204, 232, 236, 237, 238, 242, 268, 288, 304, 332, 344, 345, 359, 373, 376,
                              381, 386, 411, 420, 423, 444, 453, 456, 458, 461, 479, 488, 507, 512, 518, 522, 536,
                              540, 546, 554, 561, 579, 585, 593, 620, 621, 622, 627, 630, 654, 674, 685, 697, 699,
                              719, 745, 747, 751, 760, 762, 765, 775, 785, 802, 824, 825, 827, 829, 838, 842, 844,
                              846, 849, 857, 870, 876, 883, 888, 896, 900, 924, 935, 946, 976, 981, 992};
// A bound is needed because a swap without a match costs no move, so the level's own moves don't
// limit the loop.
constexpr int MostMoves = 400; // levels end before

using Dice32 = std::mt19937;

// From 0 to sides - 1; sides must be above 0. Takes the remainder itself instead of a standard
// distribution, whose results may differ between libraries, while the numbers of mt19937 are fixed
// by the standard.
int roll(Dice32 &dice, int sides) { return int(dice() % std::uint32_t(sides)); }

std::vector<std::string> levelFiles() {
    std::vector<std::string> files;
    for (const auto &entry : std::filesystem::directory_iterator("art/Level"))
        files.push_back(std::filesystem::absolute(entry.path()));
    // A directory is listed in no particular order, and a seed picks its file by index. Adding a
    // file can therefore change which level a seed plays.
    std::ranges::sort(files);
    return files;
}

// Calls value once for each cell, row by row from the top left. Callers that count their calls to
// find the cell rely on this order.
std::string matrixText(int columns, int rows, const std::function<int()> &value) {
    std::string text = "[";
    for (int y = 0; y < rows; ++y) {
        text += y ? ",[" : "[";
        for (int x = 0; x < columns; ++x) text += (x ? "," : "") + std::to_string(value());
        text += "]";
    }
    return text + "]";
}

std::string cellText(int x, int y) { return "\"" + std::to_string(x) + "," + std::to_string(y) + "\""; }

// From above a closed hole to below another, in the first nine columns and rows.
void addPortal(TestBoard &game, Dice32 &dice, std::string &rows, int width) {
    // floor is 3 to 8 and ceiling 0 to 6, so the cell above the one and the cell below the other,
    // rows 2 to 7 and 1 to 7, stay within the first nine rows.
    const int fromX = roll(dice, 9), toX = roll(dice, 9), floor = 3 + roll(dice, 6), ceiling = roll(dice, 7);
    if (fromX == toX) return;
    // Each row takes width + 1 characters because of its slash: with nine columns, cell (2,3) is
    // at 3 * 10 + 2 = 32. This needs rows in which each cell is still one character.
    auto cell = [&](int x, int y) -> char & { return rows[std::size_t(y * (width + 1) + x)]; };
    cell(fromX, floor) = cell(toX, ceiling) = 'x';
    game.key("transit", R"({"points":[[)" + cellText(fromX, floor - 1) + "," + cellText(toX, ceiling + 1) + "]]}");
}

void addFiringCells(Dice32 &dice, std::string &rows) {
    // Holes and slashes are passed over. About one in twelve of the other cells gets a sign.
    for (char &cell : rows)
        if (cell == '?' && roll(dice, 12) == 0) cell = "-|+*"[roll(dice, 4)];
}

// A floor that may be laid: the level's key for it, how many cells in a hundred it covers, and the
// codes it draws from.
struct FloorLayer {
    const char *key;
    int percent;
    std::vector<int> codes;
};
const FloorLayer FloorLayers[] = {{"wafer", 50, {12300, 12301, 12302}},
                                  {"oil", 8, {11103}},
                                  {"melted_chocolate", 25, {540}},
                                  {"dyeing_pool", 20, {1, 2, 5, 13}},
                                  {"grass", 50, {1}}};

// By dice of their own, so that the rest of the level stays as it was.
void addFloors(TestBoard &game, int width, int height) {
    Dice32 dice(static_cast<std::uint32_t>(game.seed));
    if (roll(dice, 2)) return;
    for (const FloorLayer &layer : FloorLayers) {
        if (roll(dice, 2)) continue;
        game.key(layer.key, matrixText(width, height, [&] {
                     // The code is rolled even where the cell stays empty, so each cell takes two
                     // rolls and a changed percentage leaves the other rolls alone.
                     const int code = layer.codes[std::size_t(roll(dice, int(layer.codes.size())))];
                     return roll(dice, 100) < layer.percent ? code : 0;
                 }));
    }
}

// A belt round some of the first nine columns and rows. Where it meets a hole, the level has none.
void addBelt(TestBoard &game, int width, int height) {
    Dice32 dice(static_cast<std::uint32_t>(game.seed)); // of its own: the other levels stay as they are
    if (roll(dice, 3)) return;
    const int x1 = roll(dice, 8), y1 = roll(dice, 8);
    // At least one more than x1 and y1 and at most 8, so the belt is a ring of two by two cells or
    // larger. With x1 = 7, roll(dice, 1) can only give 0 and x2 is 8.
    const int x2 = x1 + 1 + roll(dice, 8 - x1), y2 = y1 + 1 + roll(dice, 8 - y1);
    Matrix<int> codes(width, height);
    int code = 101;
    // Each side stops before its last corner, which the next side begins with, so no cell is
    // numbered twice. From (2,3) to (4,5) the top gets 101 and 102, the right side 103 and 104,
    // the bottom 105 and 106, the left side 107 and 108.
    for (int x = x1; x < x2; ++x) codes.set(x, y1, code++);
    for (int y = y1; y < y2; ++y) codes.set(x2, y, code++);
    for (int x = x2; x > x1; --x) codes.set(x, y2, code++);
    for (int y = y2; y > y1; --y) codes.set(x1, y, code++);
    int cell = -1;
    const std::string text = matrixText(width, height, [&] {
        ++cell;
        // Turns the count of calls back into a cell: call 20 of a map nine wide is column 2, row
        // 2.
        return codes.at(cell % width, cell / width);
    });
    game.key("conveyorBeltRule", R"({"beltCode":)" + text + R"(,"config":[{"id":1,"type":1,"step_move":)" +
                                     std::to_string(1 + roll(dice, 3)) + "}]}");
}

// What may stand on a level, the layer that some of them need, and their rules.
struct ItemKind {
    // One is drawn for each cell that is filled.
    std::vector<int> codes;
    const char *layer = nullptr; // instead of standing there themselves
    // Both or neither; the rule is JSON that goes into the level under this key.
    const char *ruleKey = nullptr, *rule = nullptr;
};
const ItemKind ItemKinds[] = {
    {{17}},
    {{20, 21, 22, 23}},
    {{41, 42, 43, 48}},
    {{101}},
    {{131}},
    {{141}, nullptr, "ginger", R"({"collectPosition":[[0,8],[2,8],[4,8],[5,3],[8,8]],"dropPosition":[[4,0]],"maxDrop":5,
       "minExist":1,"maxExist":3,"midStep":2})"},
    {{181, 182, 183}, nullptr, "crystal", R"({"changeStep":2,"colorOrder":[1,2,3]})"},
    {{201, 202, 203}, nullptr, "BubbleGumItem", R"({"BasicConfig":{"maxDrop":40,"minExist":2,"maxExist":4,"midStep":2},
       "DropRule":{"Any":[{"code":201,"weight":1},{"code":203,"weight":1}]},"DropPos":[{"x":2,"y":0,"rule":"Any"}]})"},
    {{211, 212, 213}},
    {{221, 222, 223}},
    {{330, 331, 332, 333}},
    {{340}},
    {{31, 32, 33, 38}},
    {{1234, 1122, 5111}},
    {{7001, 7003, 7010}},
    {{10150, 10151, 10153, 10156}},
    {{10157, 10158}},
    {{10170, 10171, 10173}},
    {{11110, 11111, 11113}},
    {{11200}},
    {{12211, 12213, 12221, 12223, 12231, 12235}},
    {{12311, 12322, 12334},
     nullptr,
     "candyGeneratorRule",
     R"({"boosterEmitRule":[{"emitType":0,"bonusNum":4,"emitPoint":[],"referencePoint":[]}]})"},
    {{12410, 12411, 12413}},
    {{12431, 12433, 12435}},
    {{321, 323, 325}, nullptr, "bagRule", R"({"dropPosition":[[4,0]],"maxDrop":12,"minExist":1,"maxExist":2,"midStep":3,
       "dropItems":[{"type":1,"code":323,"weight":1,"num":1}],
       "definitions":{"321":{"num":3},"323":{"num":8},"325":{"num":2}}})"},
    {{10104, 10105}, "chain"},
    {{251, 252, 261, 262}, "jelly"},
    {{10130, 10131, 10133, 10141, 10142}, "cherryCover"},
    {{1, 2}, "rope"},
};
struct LargeKind {
    // Its code is written into each of the width * height cells it covers.
    int code, width, height;
};
constexpr LargeKind LargeKinds[] = {{437, 2, 2}, {443, 2, 2}, {105, 2, 2}, {106, 2, 3}, {107, 3, 2}, {12440, 2, 2}};

// By dice of their own. Cells of the text are one character each until here.
std::string addItems(TestBoard &game, const std::string &rows, int width, int height) {
    Dice32 dice(static_cast<std::uint32_t>(game.seed));
    Matrix<int> codes(width, height);
    std::map<std::string, Matrix<int>> layers;
    // Looks at the board's own codes but not at the layers, so a layer's code and an item may
    // share a cell. Within one layer a later code replaces an earlier one.
    const auto isFree = [&](int x, int y) { return rows[std::size_t(y * (width + 1) + x)] == '?' && !codes.at(x, y); };
    // Up to nine draws, and the same kind can come up again. Hence the rule is added only if its
    // key is missing, and try_emplace keeps a layer that has already been begun.
    for (int kinds = roll(dice, 10); kinds > 0; --kinds) {
        const ItemKind &kind = ItemKinds[roll(dice, int(std::size(ItemKinds)))];
        if (kind.ruleKey && !game.hasKey(kind.ruleKey)) game.key(kind.ruleKey, kind.rule);
        if (kind.layer) layers.try_emplace(kind.layer, width, height);
        for (int count = 1 + roll(dice, 12); count > 0; --count) {
            const int x = roll(dice, width), y = roll(dice, height);
            // Rolled before the cell is checked, so a cell that is taken uses up as many rolls as
            // a free one.
            const int code = kind.codes[std::size_t(roll(dice, int(kind.codes.size())))];
            if (isFree(x, y)) (kind.layer ? layers.at(kind.layer) : codes).set(x, y, code);
        }
    }
    if (roll(dice, 3) == 0) {
        const LargeKind &kind = LargeKinds[roll(dice, int(std::size(LargeKinds)))];
        for (int count = 1 + roll(dice, 3); count > 0; --count) {
            // Keeps the whole shape on the map: a kind three wide on nine columns starts at 0 to
            // 6.
            const int x = roll(dice, width - kind.width + 1), y = roll(dice, height - kind.height + 1);
            std::vector<Vec2> cells;
            for (int i = 0; i < kind.width * kind.height; ++i)
                cells.emplace_back(float(x + i % kind.width), float(y + i / kind.width));
            // All cells are checked before one is written, so a large item is placed whole or not
            // at all. An attempt that doesn't fit isn't repeated.
            if (!std::ranges::all_of(cells, [&](Vec2 cell) { return isFree(int(cell.x), int(cell.y)); })) continue;
            for (Vec2 cell : cells) codes.set(int(cell.x), int(cell.y), kind.code);
        }
        // These rules go in whichever large kind was drawn, and even if none found room.
        game.key("balloonTarget", "[[1,2,3,4],[2,5,2,5],[1,1,1,1]]");
        game.key("largeFlowerRule",
                 R"({"boosterEmitRule":[{"emitType":0,"bonusNum":4,"emitPoint":[],"referencePoint":[],
            "generator":[{"type":2,"code":21,"weight":1,"num":1},{"type":2,"code":23,"weight":1,"num":1}]}],
            "disposeNum":4,"disposeOrder":[{"type":1,"code":1,"weight":1,"num":1}]})");
    }
    for (const auto &[key, layer] : layers) {
        int cell = -1;
        game.key(key, matrixText(width, height, [&] {
                     ++cell;
                     return layer.at(cell % width, cell / width);
                 }));
    }
    std::string text;
    for (std::size_t i = 0; i < rows.size(); ++i) {
        const int x = int(i) % (width + 1), y = int(i) / (width + 1);
        // Column width is the slash, which has no code and is copied as it is. Elsewhere a code
        // such as 437 becomes (437), and cells without one keep their character.
        const int code = x < width ? codes.at(x, y) : 0;
        text += code ? "(" + std::to_string(code) + ")" : std::string(1, rows[i]);
    }
    return text;
}

// A board of any shape, with walls, holes, jam, turned cells, cells that fire, floors, belts and boosts that fall in.
// It has all goals that obstacles count for, or some of its own.
std::string makeLevel(TestBoard &game, Dice32 &dice, bool hasAllGoals = false) {
    std::string rows;
    // Cells turned at random may send pieces in circles once something keeps others from being fed.
    const bool isTurned = roll(dice, 5) == 0;
    // holes is a percentage, 0 to 19. more is what the map has beyond nine columns or rows, at
    // most 5; it can be 0 even when the first roll allows it.
    const int holes = isTurned ? 0 : roll(dice, 20), more = roll(dice, 3) == 0 ? roll(dice, 6) : 0;
    const bool isWide = roll(dice, 3) == 0;
    const int width = isWide ? 9 + more : 9, height = isWide ? 9 : 9 + more;
    for (int y = 0; y < height; ++y) {
        if (y) rows += '/';
        for (int x = 0; x < width; ++x) rows += roll(dice, 100) < holes ? (roll(dice, 2) ? 'x' : 'o') : '?';
    }
    // Portals and firing cells write into rows by index, so they come before addItems puts in
    // codes of several characters.
    if (!isTurned && roll(dice, 4) == 0) addPortal(game, dice, rows, width);
    if (game.seed % 3 == 0) addFiringCells(dice, rows);
    addBelt(game, width, height);
    // Four to six colours. The pieces that fall in are drawn from the same colours, fifty of them,
    // which the board then takes in turn.
    const int colors = 4 + roll(dice, 3);
    for (int i = 0; i < 50; ++i) game.refill += char('1' + roll(dice, colors));

    // Makes a function that gives 0 for most cells and one of the codes for the given percentage.
    // It keeps its own copy of the codes but shares the dice, so each call moves the level's rolls
    // on.
    auto sparse = [&](int percent, std::initializer_list<int> codes) {
        return [&dice, percent, codes = std::vector<int>(codes)] {
            return roll(dice, 100) < percent ? codes[std::size_t(roll(dice, int(codes.size())))] : 0;
        };
    };
    if (!isTurned && roll(dice, 2)) {
        const int walls = roll(dice, 20);
        // Edges lie between and around the cells, so there is one more row of horizontal ones and
        // one more column of vertical ones.
        game.key("horizontalGridEdges", matrixText(width, height + 1, sparse(walls, {1, 2, 4})));
        game.key("verticalGridEdges", matrixText(width + 1, height, sparse(walls, {1, 2, 4})));
    }
    const bool hasJam = roll(dice, 3) == 0;
    if (hasJam) game.key("jam", matrixText(width, height, sparse(20, {1})));
    if (isTurned) // down and to one side
        game.key("dropDirection", matrixText(width, height, sparse(30, {3, 7, 8})));
    if (roll(dice, 5) == 0) game.key("flipY", "true"), game.key("flipYMiddle", std::to_string(3 + roll(dice, 4)));
    if (more) {
        game.key("adjustRow", "1");
        // Scrolls from the top left to the last window of nine by nine: a map of 9 by 13 goes from
        // "0,0" to "0,4".
        game.key("scrollOrder", "[" + cellText(0, 0) + "," + cellText(width - 9, height - 9) + "]");
        if (hasJam && roll(dice, 2)) game.key("referenceItem", R"([{"type":4,"code":1}])"); // scrolls once it is jam
    }
    if (roll(dice, 5) == 0)
        game.key("specialdrop", R"([{"dropPos":[")" + std::to_string(roll(dice, 9)) +
                                    R"(","0"],"probabilities":["0.5"],"maxDropOneStep":"1","dropRule":[)" +
                                    R"({"code":"10111","weight":1},{"code":"10115","weight":1}]}])");
    // 5 to 64, rolled even when allGoals is used. If none of the cases below applies, the level
    // gets no targets key.
    const int number = 5 + roll(dice, 60);
    if (hasAllGoals)
        game.key("targets", allGoals());
    else if (hasJam && roll(dice, 2))
        game.key("targets", R"([{"type":4,"code":1,"num":)" + std::to_string(number) + "}]");
    else if (roll(dice, 2))
        game.key("targets", R"([{"type":1,"code":1,"num":)" + std::to_string(number) + "}]");
    addFloors(game, width, height);
    // Odd seeds keep plain pieces, even ones get items.
    return game.seed % 2 ? rows : addItems(game, rows, width, height);
}

// Only tells something once the board has settled: then another state means a result or an open
// window, while during a turn it is merely a state on the way.
bool isOver(const TestBoard &game) { return game.state() != StateStable && game.state() != StatePrompt; }

// Boosts in place of pieces, often next to each other.
void putBoosts(TestBoard &game, Dice32 &dice) {
    // Braces evaluate the two rolls from left to right, so a seed gives the same cell with each
    // compiler.
    const Vec2 from{float(roll(dice, 9)), float(roll(dice, 9))};
    for (Vec2 cell : {from, from + NearOffsets[std::size_t(roll(dice, 4))]}) {
        const BaseItem *item = game.board().getItem(cell);
        // The neighbour may lie beyond the edge or on a hole, so there may be no item. Only type 0
        // is replaced, by a code from 10111 to 10115.
        if (item && item->getType() == 0) game.put(cell, 10111 + roll(dice, 5));
    }
}

// A boost, fired or swapped.
bool playBoost(TestBoard &game, Dice32 &dice) {
    const std::vector<BaseItem *> boosts = game.board().getBoardSuperItems();
    if (boosts.empty()) return false;
    const Vec2 cell = boosts[std::size_t(roll(dice, int(boosts.size())))]->getTile()->getPoint();
    const int way = roll(dice, 5);
    // 0 to 3 is the direction of a swap, 4 fires the boost where it stands. A refusal gives false,
    // and act then tries another move.
    return way == 4 ? game.press(cell) : game.swap(cell, cell + NearOffsets[std::size_t(way)]);
}

// The hint, a boost, any neighbours, or a pause.
void act(TestBoard &game, Dice32 &dice) {
    const int choice = roll(dice, 10);
    // A pause of 0 to 11 seconds, enough for the board to prompt.
    if (choice == 0) return game.run(float(roll(dice, 12)));
    if (choice == 1 && game.board().hasBottomElementTypeInBoard(DyePoolFloor))
        game.board().setUsedPower(true); // as after a booster
    if (roll(dice, 4) == 0) putBoosts(game, dice);
    if (roll(dice, 3) == 0 && playBoost(game, dice)) return;
    // Choices 1 to 5 follow the hint. If it finds nothing, they go on to a random swap like the
    // rest, which may well be refused or go back.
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
    text +=
        ", items held " + std::to_string(DropLockItemManager::getInstance()->lockItemCount()) + ", falling or locked";
    for (Vec2 cell : WindowCells) {
        const BaseItem *item = game.board().getItem(cell);
        if (item && (item->isFalling() || item->getLockedByBoost()))
            text += " " + std::to_string(int(cell.x)) + "," + std::to_string(int(cell.y));
    }
    return text;
}

bool holdsNothing(const TestBoard &game) {
    // A board that stopped for a result or a window is let off; the checks below are for one where
    // the player may move.
    if (isOver(game)) return true;
    return DropLockItemManager::getInstance()->lockPositionCount() == 0 &&
           std::ranges::none_of(WindowCells, [&game](Vec2 cell) {
               const BaseItem *item = game.board().getItem(cell);
               return item && (item->getLockedByBoost() || item->getIsSwapping());
           });
}

std::string lastStates(const TestBoard &game) {
    std::string text;
    const auto &states = game.entered();
    // min keeps the unsigned subtraction from going below 0: with 20 states it starts at 12, with
    // 3 at 0.
    for (std::size_t i = states.size() - std::min<std::size_t>(8, states.size()); i < states.size(); ++i)
        text += std::to_string(states[i]) + " ";
    return text;
}

struct Play {
    int frames = 0;
    std::string log; // when each move came to rest, and the board then
    // Empty when the level loaded and came to rest each time.
    std::string problem;
};

Play play(int seed) {
    Dice32 dice(static_cast<std::uint32_t>(seed));
    TestBoard game;
    game.seed = seed;
    // 5 to 34. Rolled before the level is made, since the board reads it when it is built.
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
        // A failed assertion only leaves the function it is in, so build returns here as usual and
        // the failure has to be asked for before the board is stepped.
        rests = !testing::Test::HasFatalFailure() && game.settle();
    }
    for (int move = 0; rests && move < MostMoves && !isOver(game); ++move) {
        act(game, dice);
        // Goes on with a chance of one in three each time, after 0 to 1.4 seconds, so that moves
        // also meet a board still in motion.
        while (roll(dice, 3) == 0) { // goes on while pieces fall
            game.run(0.1f * float(roll(dice, 15)));
            if (game.mayPlay()) act(game, dice);
        }
        // Coming to rest isn't enough: a lock or a swap left over at rest also ends the play as a
        // problem.
        rests = game.settle() && holdsNothing(game);
        // The frames are part of the log, so two plays are equal only if they also took the same
        // time for each move.
        result.log += std::to_string(game.frames()) + " frames " + game.rows() + "\n";
    }
    result.frames = game.frames();
    // Asked first, because a level that didn't load never came to rest either.
    if (testing::Test::HasFatalFailure())
        result.problem = "seed " + std::to_string(seed) + " doesn't load";
    else if (!rests)
        result.problem = "seed " + std::to_string(seed) + " hangs, states " + lastStates(game) + holders(game) +
                         "\non level " + level + "\nboard " + game.rows();
    return result;
}

std::string forgeNumbers(const std::string &text, Dice32 &dice) {
    static const char *const Extremes[] = {"2147483647", "-2147483648", "-2147483647", "2147471348", "-1", "100000"};
    // One number in 5, 10, 20 and so on up to 640 is replaced, so some files are changed
    // throughout and others hardly at all.
    const int rarity = 5 << roll(dice, 8);
    std::string forged;
    for (std::size_t i = 0; i < text.size(); ++i) {
        const bool isNumber = std::isdigit(static_cast<unsigned char>(text[i]));
        // Takes a number with its decimals as one piece, so 3.5 is replaced whole. If the text
        // ends with a number, end is npos: substr then takes the rest, and i comes out past the
        // end, which stops the loop. Digits within quoted text count as numbers too.
        const std::size_t end = isNumber ? text.find_first_not_of("0123456789.", i) : i + 1;
        const bool isForged = isNumber && roll(dice, rarity) == 0;
        forged += isForged ? Extremes[roll(dice, int(std::size(Extremes)))] : text.substr(i, end - i);
        i = end - 1;
    }
    return forged;
}

// Returns a vector of its own, because the arrays the tests pass are temporaries that may be gone
// once the loop runs.
std::vector<int> chooseSeeds(std::span<const int> usual) {
    const char *wanted = std::getenv("BOARD_PLAYS"), *first = std::getenv("BOARD_FIRST_SEED");
    if (!wanted) return {usual.begin(), usual.end()};
    // Text that atoi can't read as a number gives 0, and so no seeds.
    std::vector<int> seeds(std::size_t(std::atoi(wanted)));
    std::iota(seeds.begin(), seeds.end(), first ? std::atoi(first) : 1);
    return seeds;
}

} // namespace

TEST(RandomPlay, ComesToRest) {
    const bool tells = std::getenv("BOARD_PLAYS");
    for (int seed : chooseSeeds(ShortSeeds)) {
        const Play result = play(seed);
        EXPECT_EQ(result.problem, "");
        // A hang lets the other seeds go on; a level that doesn't load ends the test.
        if (HasFatalFailure()) return;
        // endl flushes, so the seeds already played are shown even if a later one crashes.
        if (tells) std::cout << "seed " << seed << " frames " << result.frames << std::endl;
    }
}

// What a goal may want never leaves the board uncounted.
TEST(RandomPlay, ObstaclesCountAsTheyGo) {
    constexpr float BubblesLand = 2.5f;
    // Even seeds, for which makeLevel adds items.
    for (int seed : chooseSeeds(std::array{22, 40, 62, 84, 106, 128, 158, 198, 272, 368, 386, 558})) {
        Dice32 dice(static_cast<std::uint32_t>(seed));
        TestBoard game;
        game.seed = seed;
        game.build(makeLevel(game, dice, true));
        ASSERT_FALSE(HasFatalFailure());
        bool rests = game.settle();
        // Taken after the first settle, so what happens while the level comes to rest isn't
        // compared.
        std::map<int, int> before = goalSupply(game.board());
        for (int move = 0; rests && move < MostMoves && !isOver(game); ++move) {
            const std::string rows = game.rows();
            act(game, dice);
            rests = game.settle();
            // Some counts arrive after the board has come to rest. Without this wait they would
            // look lost.
            game.run(BubblesLand);
            const std::map<int, int> now = goalSupply(game.board());
            // If an item of code 203 goes, the map holds 3 less for goal 230, and the goal must
            // have got 3 more. A sum may grow, as new obstacles can appear.
            for (const auto &[goal, count] : before)
                EXPECT_GE(now.at(goal), count) << "seed " << seed << ", goal " << goal << "\n"
                                               << rows << "\n"
                                               << game.rows();
            before = now;
        }
    }
}

// Whatever numbers a level file holds, it is refused or played: the sanitizers see what overflows.
TEST(RandomPlay, ForgedNumbersDoNoHarm) {
    const std::vector<std::string> files = levelFiles();
    // The process number keeps test runs at the same time from writing to one file.
    const std::string forged = std::filesystem::temp_directory_path() / ("forged-level-" + std::to_string(getpid()));
    for (int seed : chooseSeeds(std::array{3, 5, 14, 44, 60})) {
        Dice32 dice(static_cast<std::uint32_t>(seed));
        std::ifstream file(files[std::size_t(roll(dice, int(files.size())))]);
        const std::string text{std::istreambuf_iterator<char>(file), {}};
        // The stream is a temporary that closes at the end of this statement, so the file is
        // complete before it is loaded.
        std::ofstream(forged) << forgeNumbers(text, dice);
        TestBoard game;
        game.seed = seed;
        // Being refused is a valid outcome, and the next seed follows.
        if (!BoardPlayModel::instance()->loadMap(forged)) continue;
        game.startFile(forged);
        if (!game.board().getContentedLoaded()) continue;
        for (int move = 0; move < 5 && game.mayPlay(); ++move) {
            act(game, dice);
            // The result is ignored: a forged level need not come to rest, it only has to be
            // played without harm.
            game.settle(10);
        }
    }
    std::filesystem::remove(forged);
}

TEST(RandomPlay, SameSeedSameGame) {
    for (int seed : chooseSeeds(std::array{3, 7, 20, 31, 130, 2289}))
        EXPECT_EQ(play(seed).log, play(seed).log) << "seed " << seed;
}

TEST(RandomPlay, LooksDecideNothing) {
    if (!std::filesystem::exists(RESOURCES_DIR "/Item")) GTEST_SKIP() << "no pictures are built";
    for (int seed : chooseSeeds(std::array{2, 5, 12, 40, 44444})) {
        const std::string blind = play(seed).log;
        TestBoard::useAssets(RESOURCES_DIR);
        // Makes sure that the pictures are really there; otherwise the comparison would be between
        // two plays without them.
        EXPECT_TRUE(FrameCache::find("item_1.png"));
        EXPECT_EQ(play(seed).log, blind) << "seed " << seed;
        // The folder is set for all boards, so it is taken back before the next seed is played
        // blind.
        TestBoard::useAssets("");
    }
}
