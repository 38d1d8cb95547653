/*
 * Rates a move so that the game can offer the best one. analyze copies the patterns of a move into
 * plain shapes, takes a snapshot of the board and passes both to scoreSwap. Moves with a boost are
 * rated by the boosts alone, the others by the matches they make. The patterns describe the board
 * after the swap while the snapshot shows it before, so cells have to be translated between the
 * two.
 */
#include "Match/SwapObject.h"

#include "Board/Board.h"
#include "Match/BoardSnapshot.h"
#include "Match/MatchPatternHelper.h"
#include "Tiles/BoostCodes.h"

#include <algorithm>

namespace {

enum MoveKind { TappedBoost, PlainMatch, SwappedBoost, BoostMatch, TwoBoosts };

// How the game ranks the kinds of moves. Later levels show off boosts less.
constexpr int LastEarlyLevel = 100;
// Both tables are indexed by MoveKind, so their order must follow the enum. Levels start at 1,
// which leaves 0 for a move that has not been rated.
constexpr int EarlyLevels[] = {1, 2, 3, 4, 5};
constexpr int LaterLevels[] = {1, 3, 2, 5, 4};

constexpr int ShapeWeight[] = {0, 0, 2, 2, 3, 4, 1}; // by MatchKind

struct PairWeight {
    int first, second, weight; // the smaller code first
};
constexpr PairWeight PairWeights[] = {
    {RainbowBoost, RainbowBoost, 100}, {PlaneBoost, RainbowBoost, 99},  {BombBoost, RainbowBoost, 98},
    {RowBoost, RainbowBoost, 97},      {ColumnBoost, RainbowBoost, 97}, {BombBoost, BombBoost, 96},
    {RowBoost, BombBoost, 95},         {ColumnBoost, BombBoost, 95},    {BombBoost, PlaneBoost, 94},
    {RowBoost, RowBoost, 93},          {ColumnBoost, ColumnBoost, 93},  {RowBoost, ColumnBoost, 93},
    {RowBoost, PlaneBoost, 92},        {ColumnBoost, PlaneBoost, 92},   {PlaneBoost, PlaneBoost, 91},
};

int levelOf(MoveKind kind, int gameLevel) { return (gameLevel <= LastEarlyLevel ? EarlyLevels : LaterLevels)[kind]; }

SwapScore scoreBoosts(const BoardSnapshot &board, Cell a, Cell b) {
    SwapScore score;
    if (a == b) {
        score.level = levelOf(TappedBoost, board.level);
        score.weight = board.at(a).itemCode;
        return score;
    }
    // With one boost in the swap the weight stays 0, so such moves tie with each other.
    if (!board.at(a).boost || !board.at(b).boost) {
        score.level = levelOf(SwappedBoost, board.level);
        score.boostPrompt = true;
        return score;
    }
    score.level = levelOf(TwoBoosts, board.level);
    // The table lists each pair once, so the codes are sorted before the lookup and the direction
    // of the swap makes no difference.
    const auto [low, high] = std::minmax({board.at(a).itemCode, board.at(b).itemCode});
    for (const PairWeight &pair : PairWeights)
        if (pair.first == low && pair.second == high) {
            score.weight = pair.weight;
            score.boostPrompt = true;
        }
    return score;
}

} // namespace

SwapScore scoreSwap(const BoardSnapshot &board, Cell a, Cell b, const MatchShapes &shapes) {
    if (board.at(a).boost || board.at(b).boost) return scoreBoosts(board, a, b);
    SwapScore score;
    for (const MatchShape &shape : shapes) {
        // A shape other than a line of three lifts the whole move, whatever the order of the
        // shapes. On level 50 a line of three gives 2 and a bigger shape then raises it to 4; in
        // the other order the 4 stays, as the plain level is set only while there is none.
        if (shape.kind != LineOfThree) score.level = levelOf(BoostMatch, board.level);
        score.weight += ShapeWeight[shape.kind];
        score.itemNum += shape.group.count;
        for (const Cell *cell = shape.group.begin(); cell != shape.group.end(); ++cell) {
            const Cell now = *cell == a ? b : *cell == b ? a : *cell; // where the piece still stands
            score.bottomY = std::max(score.bottomY, rowOf(now));
            score.targetItemNum += board.at(now).goalPiece;
            // Compares each cell with the next one in the group, so the last cell is left out.
            score.obstacleNum += cell + 1 != shape.group.end() && board.wallBetween(cell[0], cell[1]);
        }
        if (!score.level) score.level = levelOf(PlainMatch, board.level);
    }
    // Each goal piece and each wall adds one. A shape of weight 2 with two goal pieces and one
    // wall comes to 5.
    score.weight += score.targetItemNum + score.obstacleNum;
    return score;
}

// Without a board, or with a cell outside the window, the score keeps its former value.
void swapObject::analyze() {
    const Board *board = Board::instance();
    if (!board || !inWindow(first) || !inWindow(second)) return;
    MatchShapes shapes;
    for (const auto &pattern : patterns) {
        if (shapes.count == int(shapes.list.size())) break; // more than a board can hold
        MatchShape &shape = shapes.add();
        shape.kind = pattern->getPattern();
        shape.group = MatchPatternHelper::groupOf(pattern->getPointGroup().getPoints());
    }
    score = scoreSwap(BoardSnapshot::read(*board), cellAt(first), cellAt(second), shapes);
}

std::vector<Vec2> swapObject::getMatchedPoints() const {
    // No patterns means there is no match to show, so the two cells of the move itself are
    // returned.
    if (patterns.empty()) return {first, second};
    for (const auto &pattern : patterns) {
        PointGroup group = pattern->getPointGroup();
        // The group holds cells as they are after the move, but the pieces have not moved yet. If
        // it contains the second cell, the piece that will fill it still stands on the first, so
        // that one is highlighted instead, and the other way round. The first pattern that holds
        // either cell decides.
        if (group.remove(first))
            group.add(second);
        else if (group.remove(second))
            group.add(first);
        else
            continue;
        return group.getPoints();
    }
    return {};
}
