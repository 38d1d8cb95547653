/*
 * Checks which swap findBestMove picks, and how walls, locked or moving pieces and boosts change
 * that. Boards come from text, and bestOf writes the move back as column and row of both ends, so
 * "30>20" goes from {3, 0} to {2, 0}. An empty string means that no move exists.
 */
#include "Match/MatchFindOne.h"

#include "Match/TextBoard.h"

#include <gtest/gtest.h>

namespace {
std::string bestOf(const BoardSnapshot &board) {
    const BestMove move = findBestMove(board);
    if (!move.exists) return "";
    const auto text = [](Cell cell) { return std::to_string(columnOf(cell)) + std::to_string(rowOf(cell)); };
    return text(move.from) + ">" + text(move.to);
}
} // namespace

TEST(MatchFindOne, FindsTheBestMove) {
    struct Row {
        const char *what;
        std::vector<std::string> rows;
        const char *move;
    };
    // In "2242" the last 2 trades places with the 4 and gives 2224. In the boost case the 5 at {2,
    // 3} moves up into 55655, and five in a row beat the three 2s above.
    const Row rows[] = {
        {"no move", {"1212", "3434"}, ""},
        {"the last piece of a row", {"2242"}, "30>20"},
        {"from above before from the end", {"..2", "2242"}, "20>21"},
        {"into a gap without a piece", {"22.2"}, "30>20"},
        {"the smaller column on a tie", {"2242", "....", "5565"}, "30>20"},
        {"a boost beats a line", {"2242", "....", "55655", "..5"}, "23>22"},
        {"the fourth piece of a square", {"22", "23", ".2"}, "12>11"},
    };
    for (const Row &row : rows) EXPECT_EQ(bestOf(boardOf(row.rows, 1)), row.move) << row.what;
}

TEST(MatchFindOne, HeedsWallsLockedPiecesAndBands) {
    const std::vector<std::string> rows = {"2242"};
    BoardSnapshot walled = boardOf(rows, 1), locked = boardOf(rows, 1), moving = boardOf(rows, 1);
    // The wall stands between {2, 0} and {3, 0}, the two ends of the one useful swap.
    walled.wallLeft[cellAt(3, 0)] = true;
    locked.cells[cellAt(2, 0)].swappable = false;
    // These two 2s would not be swapped themselves, but while moving they can't complete the line
    // either.
    for (int x : {0, 1}) moving.cells[cellAt(x, 0)].moving = true;
    for (const BoardSnapshot &board : {walled, locked, moving}) EXPECT_EQ(bestOf(board), "");
}

TEST(MatchFindOne, OffersWhatABoostCanDo) {
    // row is copied before rainbow gets its boost, so it holds the 3 alone.
    BoardSnapshot rainbow = boardOf({"3"}, 1), row = rainbow;
    putBoost(rainbow, {1, 1}, 10115);
    EXPECT_EQ(bestOf(rainbow), ""); // it needs a piece beside it
    rainbow = boardOf({"..", "3"}, 1);
    putBoost(rainbow, {1, 1}, 10115);
    EXPECT_EQ(bestOf(rainbow), "01>11");
    putBoost(row, {1, 1}, 10111);
    EXPECT_EQ(bestOf(row), "01>11"); // into an empty cell, rather than tapped in place
}
