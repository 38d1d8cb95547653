/*
 * Checks how findAllShapes cuts a grid of colours into matches, how scoreSwap rates a swap by
 * them, and which cells a swapObject highlights. Grids are drawn in text; find collects the shapes
 * and summary prints them in result order, so that order is tested too. For scores, the shapes
 * come from a copy of the colours after the swap, while goal pieces, walls and boosts are read
 * from the board before it.
 */
#include "Match/SwapObject.h"
#include "Match/TextBoard.h"

#include <gtest/gtest.h>

#include <sstream>

namespace {

// "kind:number of cells@order", in the order of the result.
std::string summary(const MatchShapes &shapes) {
    // tellp() is still 0 for the first shape, which keeps a space from the front.
    std::ostringstream text;
    for (const MatchShape &shape : shapes)
        text << (text.tellp() > 0 ? " " : "") << shape.kind << ":" << shape.group.count << "@" << shape.order;
    return text.str();
}

MatchShapes find(const std::vector<std::string> &rows) {
    MatchShapes shapes;
    findAllShapes(gridOf(rows), shapes);
    return shapes;
}

struct Case {
    const char *what;
    std::vector<std::string> rows;
    const char *found;
};

} // namespace

TEST(MatchShapes, CutsRegionsByPriority) {
    // The order after @ is the index of the shape's first cell, row * 9 + column: the 333 in row 4
    // gives 4 * 9 = 36, and the cross starts at {1, 0}, giving 1. In the last case {8, 0} and {0,
    // 1} have the indices 8 and 9 but lie at opposite edges, so a run must not go on from one row
    // into the next.
    const Case cases[] = {
        {"nothing", {"1212", "2121"}, ""},
        {"three in a corner are no line", {"11", "1"}, ""},
        {"line of three", {"111"}, "1:3@0"},
        {"row of four", {"1111"}, "2:4@0"},
        {"column of four", {"1", "1", "1", "1"}, "3:4@0"},
        {"row of five", {"11111"}, "5:5@0"},
        {"the sixth joins the five", {"111111"}, "5:6@0"},
        {"an arm of three joins the five", {"11111", "..1", "..1"}, "5:7@0"},
        {"L", {"1", "1", "111"}, "4:5@0"},
        {"L with a long arm", {"1", "1", "1111"}, "4:6@0"},
        {"cross", {".1", "111", ".1"}, "4:5@1"},
        {"square", {"11", "11"}, "6:4@0"},
        {"two leftovers join the square", {"111", "111"}, "6:6@0"},
        {"cells beside a four stay", {"1111", ".11"}, "2:4@0"},
        {"lower matches come first", {"111", "...", "222", "...", "333"}, "1:3@36 1:3@18 1:3@0"},
        {"two lines of a colour that don't touch", {"111", "...", "111"}, "1:3@18 1:3@0"},
        {"the edge of the board ends a line", {"........1", "1.......1", "1"}, ""},
    };
    for (const Case &row : cases) EXPECT_EQ(summary(find(row.rows)), row.found) << row.what;
    int matched = 0; // a whole board of one colour
    // How the board is cut is left open; the sizes have to add up to 9 * 9, so no cell may be left
    // over.
    for (const MatchShape &shape : find(std::vector<std::string>(9, "111111111"))) matched += shape.group.count;
    EXPECT_EQ(matched, 81);
}

TEST(MatchShapes, KeepsTheCrossing) {
    const MatchShapes shapes = find({"..3", "..3", "333"});
    ASSERT_EQ(shapes.count, 1);
    // The crossing is kept as a cell index, and pointOf turns it into the corner where the column
    // and the row of 3s meet.
    EXPECT_EQ(pointOf(shapes.list[0].crossing), Vec2(2, 2));
    EXPECT_EQ(shapes.list[0].color, 3);
}

namespace {

SwapScore score(const BoardSnapshot &board, Vec2 a, Vec2 b) {
    // The swap is made on a copy. scoreSwap gets the untouched board together with the shapes that
    // the swap would produce.
    ColorGrid colors = board.colors;
    colors.swap(cellAt(a), cellAt(b));
    MatchShapes shapes;
    findAllShapes(colors, shapes);
    return scoreSwap(board, cellAt(a), cellAt(b), shapes);
}

} // namespace

TEST(SwapScore, RanksKindsByLevel) {
    const Vec2 a{0, 0}, b{1, 0};
    struct Row {
        std::vector<std::string> rows;
        int codeA, codeB, early, later, weight;
    };
    // The two rankings change places between level 100 and 101. A line goes from 2 to 3 and a
    // single boost from 3 to 2; a four goes from 4 to 5 and a pair of boosts from 5 to 4. The
    // weight is the same on both sides and tells swaps of one level apart.
    const Row rows[] = {
        {{"12"}, 0, 0, 0, 0, 0},                // nothing comes of it
        {{"21", "1", "1"}, 0, 0, 2, 3, 0},      // a line
        {{"21", "1", "1", "1"}, 0, 0, 4, 5, 2}, // a column of four
        {{"212", ".22"}, 0, 0, 4, 5, 1},        // a square
        {{"12"}, 10111, 0, 3, 2, 0},            // one boost
        {{"12"}, 10115, 10115, 5, 4, 100},      // two
        {{"12"}, 10114, 10114, 5, 4, 91},       //
        {{"12"}, 10113, 10112, 5, 4, 95},       // whichever is first
        {{"12"}, 10115, 10117, 5, 4, 0},        // a boost made of two
    };
    for (const Row &row : rows)
        for (int level : {100, 101}) {
            BoardSnapshot board = boardOf(row.rows, level);
            if (row.codeA) putBoost(board, a, row.codeA);
            if (row.codeB) putBoost(board, b, row.codeB);
            const SwapScore found = score(board, a, b);
            EXPECT_EQ(found.level, level == 100 ? row.early : row.later) << row.rows[0] << row.codeA;
            EXPECT_EQ(found.weight, row.weight) << row.rows[0] << row.codeA;
        }
}

TEST(SwapScore, CountsGoalPiecesWhereTheyStandAndWalls) {
    BoardSnapshot board = boardOf({"21", "1", "1"}, 1);
    // The 1 that will complete the column is marked at {1, 0}, where it stands before the swap.
    // Looked up at its new place {0, 0} it would be missed, and 2 would be counted instead of 3.
    for (Vec2 cell : {Vec2(1, 0), Vec2(0, 1), Vec2(0, 2)}) board.cells[cellAt(cell)].goalPiece = true;
    board.wallAbove[cellAt(0, 2)] = true;
    const SwapScore found = score(board, {1, 0}, {0, 0});
    EXPECT_EQ(found.targetItemNum, 3);
    EXPECT_EQ(found.obstacleNum, 1);
    // Three goal pieces and one wall: 3 + 1.
    EXPECT_EQ(found.weight, 4);
    EXPECT_EQ(found.bottomY, 2);
}

TEST(SwapObject, HighlightsThePieceWhereItStands) {
    swapObject move({3, 4}, {3, 5});
    // Without patterns, both ends of the swap are highlighted.
    EXPECT_EQ(move.getMatchedPoints(), (std::vector<Vec2>{{3, 4}, {3, 5}}));
    move.patterns = {MatchPattern::create({{3, 5}, {4, 5}, {5, 5}}, LineOfThree)};
    // The piece that will fill {3, 5} still stands at {3, 4}, so that cell replaces the match's
    // own and comes last.
    EXPECT_EQ(move.getMatchedPoints(), (std::vector<Vec2>{{4, 5}, {5, 5}, {3, 4}}));
}
