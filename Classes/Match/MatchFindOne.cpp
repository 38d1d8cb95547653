/*
 * Searches the board for the best swap or tap. MoveList reads a snapshot and lists candidates from
 * two sources: boosts that can fire, and groups that lack one piece. findBestMove tries each on a
 * copy of the colours, scores the resulting shapes and keeps the best; findDisposed then builds
 * real patterns for the winner alone. Without a board or a move the result is an empty swapObject.
 */
#include "Match/MatchFindOne.h"

#include "Board/Board.h"
#include "Match/BoardSnapshot.h"
#include "Match/Match3Helper.h"
#include "Tiles/BoostCodes.h"

namespace {

struct Move {
    Cell from, to;
};

// Lists the moves that could match or fire something, each once and in the order in which the game
// prefers them at equal score.
class MoveList {
public:
    explicit MoveList(const BoardSnapshot &board) : board_(board) {
        for (Vec2 point : WindowCells) addBoostMoves(cellAt(point));
        for (Vec2 point : WindowCells) {
            const Cell cell = cellAt(point);
            if (board.at(cell).moving) continue;
            completeLine(cell, StepRight);
            completeLine(cell, StepDown);
            completeSquare(cell);
        }
    }
    const Move *begin() const { return moves_.data(); }
    const Move *end() const { return moves_.data() + count_; }

private:
    static constexpr int Ways = 5; // tapped in place, or from one of four sides

    void add(int from, int to) {
        // Numbers the side from which the piece comes. Above and below are tested first, so of the
        // remaining two the smaller index is the left neighbour. A move from the left into cell 12
        // has way 3 and key 12 * 5 + 3 = 63. The key catches a move that several lines or squares
        // propose.
        const int way = from == to ? 0 : from == to + StepUp ? 1 : from == to + StepDown ? 2 : from < to ? 3 : 4;
        const std::size_t key = std::size_t(to * Ways + way);
        if (listed_[key]) return;
        listed_.set(key);
        moves_[std::size_t(count_++)] = {Cell(from), Cell(to)};
    }

    void addBoostMoves(Cell cell) {
        const auto &boost = board_.at(cell);
        if (!boost.boost || !boost.freeSpace || boost.moving) return;
        const bool rainbow = boost.itemCode == RainbowBoost;
        // A rainbow isn't offered as a tap. It needs a partner, and below that has to be another
        // boost or a piece with a colour.
        if (!rainbow) add(cell, cell);
        for (int step : {StepLeft, StepRight, StepUp, StepDown}) {
            const auto &near = board_.at(cell + step);
            if (!near.freeSpace || near.locked() || board_.wallBetween(cell, cell + step)) continue;
            if (rainbow && !near.boost && near.itemColor < 0) continue;
            add(cell + step, cell);
        }
    }

    // Two of three are there: which neighbour of the gap brings the third?
    void completeLine(Cell first, int step) {
        const int second = first + step, third = second + step;
        const int c1 = board_.at(first).color(), c2 = board_.at(second).color();
        // Going down from the last row, `second` is still in the frame but `third` can lie past
        // the end of the grid.
        const int c3 = third < FramedCells ? board_.at(third).color() : -1;
        // Negating the step gives the opposite side, so a row is fed from above and below and a
        // column from left and right.
        const int side = step == StepRight ? StepDown : StepRight;
        // Both sides of the line, then from beyond its ends.
        if (c1 >= 0 && c1 == c2) bring(third, c1, {-side, side, step});
        if (c2 >= 1 && c2 == c3) bring(first, c2, {-side, side, -step});
        // A gap in the middle has only its two sides to draw on, as its neighbours along the line
        // already belong to the match.
        if (c1 >= 1 && c1 == c3) bring(second, c1, {-side, side});
    }

    void completeSquare(Cell topLeft) {
        const int topRight = topLeft + StepRight, bottomLeft = topLeft + StepDown, bottomRight = topRight + StepDown;
        const int c0 = board_.at(topLeft).color(), c1 = board_.at(topRight).color();
        const int c2 = board_.at(bottomLeft).color(), c3 = board_.at(bottomRight).color();
        // Only the two outward neighbours of the missing corner are tried; its other two are
        // pieces of the square itself.
        if (c1 >= 0 && c1 == c2 && c1 == c3) bring(topLeft, c1, {StepUp, StepLeft});
        if (c0 >= 1 && c0 == c2 && c0 == c3) bring(topRight, c0, {StepUp, StepRight});
        if (c0 >= 1 && c0 == c1 && c0 == c3) bring(bottomLeft, c0, {StepDown, StepLeft});
        if (c0 >= 1 && c0 == c1 && c0 == c2) bring(bottomRight, c0, {StepRight, StepDown});
    }

    void bring(int target, int color, std::initializer_list<int> steps) {
        // The bound comes first, because completeLine may pass a target past the end of the grid.
        if (target >= FramedCells || !board_.at(target).freeSpace || board_.at(target).locked()) return;
        for (int step : steps)
            if (board_.at(target + step).movingColor() == color && !board_.wallBetween(target, target + step))
                add(target + step, target);
    }

    const BoardSnapshot &board_;
    // Room for five ways into each window cell. That suffices without a bounds check while targets
    // lie in the window, since `listed_` admits each move once.
    std::array<Move, WindowCells.size() * Ways> moves_;
    int count_ = 0;
    std::bitset<FramedCells * Ways> listed_;
};

// Takes the colours by value, so the swap doesn't reach the caller's snapshot.
swapObject withPatterns(Vec2 from, Vec2 to, ColorGrid colors) {
    swapObject move(from, to);
    colors.swap(cellAt(from), cellAt(to));
    move.patterns = Match3Helper::getAllMatchPatterns(colors);
    return move;
}

} // namespace

MatchFindOne *MatchFindOne::instance() {
    static MatchFindOne finder;
    return &finder;
}

BestMove findBestMove(const BoardSnapshot &board) {
    ColorGrid colors = board.colors;
    MatchShapes shapes;
    BestMove best;
    for (Move move : MoveList(board)) {
        colors.swap(move.from, move.to);
        findAllShapes(colors, shapes);
        // Undone before scoring, so that the next candidate starts from the real board. A tap
        // swaps a cell with itself and changes nothing.
        colors.swap(move.from, move.to);
        const SwapScore score = scoreSwap(board, move.from, move.to, shapes);
        // A later move has to beat the best one, which is how the order of MoveList settles ties.
        if (!best.exists || score.betterThan(best.score)) best = {true, move.from, move.to, score};
    }
    return best;
}

swapObject MatchFindOne::findDisposed() {
    const Board *board = Board::instance();
    if (!board) return {};
    const BoardSnapshot snapshot = BoardSnapshot::read(*board);
    const BestMove best = findBestMove(snapshot);
    if (!best.exists) return {};
    swapObject result = withPatterns(pointOf(best.from), pointOf(best.to), snapshot.colors);
    result.score = best.score;
    return result;
}

swapObject MatchFindOne::findDesireDisposed(Vec2 from, Vec2 to) {
    const Board *board = Board::instance();
    if (!board || !inWindow(from) || !inWindow(to)) return {};
    return withPatterns(from, to, BoardSnapshot::read(*board).colors);
}
