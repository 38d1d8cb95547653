// Plays levels many times, looking one move ahead, and prints how often they are won, how many moves the
// best tenth, two tenths, ... of the games took, and the score of the worst tenth, ... of the wins:
//     build/rate 50 art/Level/level010.json ...
// EMPTY names cells (column,row of the file) that get no new pieces once they are cleared.
// tools/tune.py sets moves and stars by it.
#include "Board/BoardFixture.h"

#include "App/ItemCodes.h"
#include "Board/LevelStage.h"
#include "Engine/EngineEnrolment.h"
#include "Items/BaseItem.h"
#include "Level/WinConditionManager.h"
#include "Match/Match3Helper.h"
#include "Match/MatchPattern.h"
#include "Tiles/BaseBottomElement.h"
#include "Tiles/BaseTile.h"
#include "Tiles/BoostCodes.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <filesystem>

namespace {

// A level that is lost stays lost. What is collected scores at once.
struct Table : LevelStage {
    Table() { enter(this); }
    void openAddFiveStepWindow() override {}
    void runCollectAnimation(int, Vec2, int, int, Vec2, float, ClearedGroup) override {
        engineEnrolment().countUnits(1);
    }
    void collectJam(int, Vec2) override { engineEnrolment().countUnits(1); }
};

// Equal from and to mean a press instead of a swap. A worth of 0 means no move was found.
struct Move {
    Vec2 from, to;
    double worth = 0;
};

// Goals already met don't count. Beyond equal codes, items above LastColor and floors also match
// by type, while a colour has to be the very one asked for. The sums below use the answer as 0 or
// 1.
bool isWanted(int goalType, int code) {
    const auto &goals = WinConditionManager::instance()->getTargets();
    return std::ranges::any_of(goals, [=](const TargetData &goal) {
        const bool same =
            goal.getCode() == code ||
            (goalType == TargetData::Item && code > LastColor &&
             itemCode2ItemType(goal.getCode()) == itemCode2ItemType(code)) ||
            (goalType == TargetData::Floor && bottomEle2BottomEleType(goal.getCode()) == bottomEle2BottomEleType(code));
        return goal.getType() == goalType && goal.getNumber() > 0 && same;
    });
}

bool isObstacle(const BaseItem *item) {
    return item && item->getType() != PieceType && item->getType() != BoostItemType;
}

// What clearing a cell helps: its piece, the floor below it and what stands beside it.
double worthOf(const Board &board, Vec2 cell, int color) {
    // The share of y only tips the scale between similar cells. A wanted colour at y = 4 over one
    // wanted floor, with no obstacle beside it, comes to 1 + 2 + 0.2 + 4 = 7.2.
    double worth = 1 + 2 * isWanted(TargetData::Item, color) + 0.05 * cell.y;
    for (const BaseBottomElement *floor : board.getBottomElements(int(cell.x), int(cell.y), false))
        worth += isWanted(TargetData::Floor, floor->getBottomElementCode()) ? 4 : 1;
    for (Vec2 step : NearOffsets)
        if (const BaseItem *near = board.getItem(cell + step); isObstacle(near))
            worth += isWanted(TargetData::Item, near->getItemCode()) ? 4 : 0.7;
    return worth;
}

// Both cells must hold an item, which findBest checks before it asks. Boosts get fixed values,
// while other swaps are tried on a copy of the colours and add up the cells of all matches found
// there. Without a match the worth is 0 and the swap is never chosen.
double worthOfSwap(const Board &board, const Matrix<int> &colors, Vec2 a, Vec2 b) {
    const int codeA = board.getItem(a)->getItemCode(), codeB = board.getItem(b)->getItemCode();
    const bool boostA = board.getItem(a)->getType() == BoostItemType,
               boostB = board.getItem(b)->getType() == BoostItemType;
    if (boostA && boostB) return 25;
    if (codeA == RainbowBoost || codeB == RainbowBoost) {
        // The other piece names the colour to clear: 18 if it is wanted, 10 if not, and nothing if
        // it is no colour.
        const int color = codeA == RainbowBoost ? codeB : codeA;
        return color <= LastColor ? 10 + 8 * isWanted(TargetData::Item, color) : 0;
    }
    Matrix<int> swapped = colors;
    swapped.set(int(a.x), int(a.y), colors.at(b));
    swapped.set(int(b.x), int(b.y), colors.at(a));
    double worth = 0;
    for (const auto &match : Match3Helper::getAllMatchPatterns(swapped)) {
        const std::vector<Vec2> &cells = match->getPointGroup().getPoints();
        for (Vec2 cell : cells) worth += worthOf(board, cell, swapped.at(cell));
        // Prefers larger matches: four plain cells at y = 0 give 4 + 5 = 9, three give 3.
        if (cells.size() > 3) worth += 5;
    }
    return worth;
}

Move findBest(const Board &board) {
    Move best;
    const auto consider = [&](Vec2 from, Vec2 to, double worth) {
        // Strictly greater, so the first of equal moves wins and a worth of 0 never replaces the
        // empty move.
        if (worth > best.worth) best = {from, to, worth};
    };
    const Matrix<int> colors = board.getItemColorMap();
    for (Vec2 cell : WindowCells) {
        const BaseItem *item = board.getItem(cell);
        if (!item || !item->canBeSwapped()) continue;
        // Pressing a boost is worth 9, less than any swap of a rainbow with a colour, which starts
        // at 10.
        if (item->getType() == BoostItemType && item->getItemCode() != RainbowBoost) consider(cell, cell, 9);
        // Two directions are enough, as a pair to the left or above is met from its other cell.
        for (Vec2 step : {ToRight, Below}) {
            const BaseItem *other = board.getItem(cell + step);
            if (other && other->canBeSwapped() && !board.hasEdgeBetween(cell, cell + step))
                consider(cell, cell + step, worthOfSwap(board, colors, cell, cell + step));
        }
    }
    return best;
}

struct Result {
    bool won = false, hung = false;
    int moves = 0, score = 0;
    CellMap<int> empty; // map cells: the moves since each last held an item
};

void countEmpty(const Board &board, CellMap<int> &empty) {
    for (Vec2 cell : WindowCells)
        if (const BaseTile *tile = board.getTile(cell); tile && tile->isFreeSpace()) {
            // Keyed by the place on the map and not in the window. A new entry starts at 0, so a
            // cell emptied by move 3 and not refilled stands at 8 after move 10.
            int &moves = empty[tile->getMapPoint()];
            moves = tile->getItem() ? 0 : moves + 1;
        }
}

// A third of the games is enough: many end before the cell is cleared. What waits for an obstacle to go stays below.
std::string staysEmpty(const std::vector<Result> &games) {
    constexpr int Long = 5;
    std::size_t longGames = 0;
    CellMap<std::size_t> counts;
    for (const Result &game : games) {
        // Each move adds at most one to a cell's count, so shorter games could never reach Long
        // and would only dilute the share.
        longGames += game.moves >= Long;
        for (const auto &[cell, moves] : game.empty) counts[cell] += moves >= Long;
    }
    std::string text;
    // More than a third: of 30 long games 10 aren't enough, since 10 * 3 = 30, but 11 are.
    for (const auto &[cell, count] : counts)
        if (count * 3 > longGames) text += ' ' + std::to_string(int(cell.x)) + ',' + std::to_string(int(cell.y));
    return text.empty() ? text : ", EMPTY" + text;
}

// Plays one game, always taking the best move at hand, until it is won, out of steps, stuck, not
// coming to rest or at the limit of Enough moves.
Result play(const std::string &level, int seed) {
    constexpr int Enough = 150;
    constexpr float MixTime = 8;
    TestBoard game;
    Table table;
    // Set before the level starts, so that the start already uses it.
    game.seed = seed;
    bool rests = game.startFile(std::filesystem::absolute(level));
    WinConditionManager &goals = *WinConditionManager::instance();
    Result result;
    int &moves = result.moves;
    for (; rests && !goals.isWin() && goals.getRestStep() > 0 && moves < Enough; ++moves) {
        const Move move = findBest(game.board());
        if (move.worth <= 0) { // it mixes itself, or has died
            game.run(MixTime);
            if (findBest(game.board()).worth <= 0) break;
            // Waiting for the mix is no move, so this cancels the ++moves that continue runs into.
            --moves;
            continue;
        }
        // A refused move ends the game, which then counts as neither won nor hung unless the goals
        // are met.
        if (!(move.from == move.to ? game.press(move.from) : game.swap(move.from, move.to))) break;
        rests = game.settle(120);
        countEmpty(game.board(), result.empty);
    }
    // Has to come before the score is read below.
    if (goals.isWin()) game.runUntil(StateGameWin, 60); // the moves left score, too
    result.won = goals.isWin();
    result.hung = !rests;
    result.score = goals.getCurrentScore(true);
    return result;
}

// Sorts upwards and picks the value at each tenth of "of", which may exceed the number of values.
// With 50 games and 12 wins the indexes are 5, 10, 15 and so on, so two numbers are followed by
// seven dashes. No values at all give nine dashes.
std::string tenths(std::vector<int> values, std::size_t of) {
    std::ranges::sort(values);
    std::string text;
    for (std::size_t tenth = 1; tenth <= 9; ++tenth) {
        const std::size_t index = tenth * of / 10;
        text += index < values.size() ? ' ' + std::to_string(values[index]) : " -";
    }
    return text;
}

} // namespace

int main(int count, char **arguments) {
    // atoi gives 0 for text that is no number, which ends in the usage line like a missing level
    // does.
    const int times = count > 2 ? std::atoi(arguments[1]) : 0;
    if (times < 1) {
        std::puts("rate TIMES LEVEL...");
        return 1;
    }
    int hangs = 0;
    for (int i = 2; i < count; ++i) {
        int hung = 0;
        std::vector<int> moves, scores;
        std::vector<Result> games;
        for (int seed = 1; seed <= times; ++seed) {
            // The reference holds only until the next emplace_back, which may move the results.
            const Result &result = games.emplace_back(play(arguments[i], seed));
            hung += result.hung;
            if (!result.won) continue;
            moves.push_back(result.moves);
            scores.push_back(result.score);
        }
        // Moves are ranked among all games, so lost ones show as dashes, but scores only among the
        // wins. The percentage is cut, not rounded: 1 of 3 prints 33.
        std::printf("%-28s won %3d %%, moves%s, score%s%s%s\n", std::filesystem::path(arguments[i]).stem().c_str(),
                    100 * int(moves.size()) / times, tenths(moves, std::size_t(times)).c_str(),
                    tenths(scores, scores.size()).c_str(), hung ? ", HANGS" : "", staysEmpty(games).c_str());
        // Shows each level as soon as it is done, even when the output goes to a pipe.
        std::fflush(stdout);
        hangs += hung;
    }
    // A single hung game on any level makes the exit code 1; lost games don't.
    return hangs > 0;
}
