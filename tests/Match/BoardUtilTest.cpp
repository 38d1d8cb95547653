/*
 * Checks which pieces getTileBoardLine lays around the cells of a board, how they are flipped and
 * where they sit. frameOf turns a drawing into a cell map and the resulting pieces into text, so
 * the expected strings also fix their order.
 */
#include "Match/BoardUtil.h"

#include "App/Utils.h"

#include <gtest/gtest.h>

namespace {
// "png/flip" of every piece of the frame around a board drawn in text; # is a cell.
std::string frameOf(const std::vector<std::string> &rows) {
    // The width is taken from the first row, so the other rows must be at least as long.
    const int width = int(rows[0].size()), height = int(rows.size());
    BoardUtil::CellMap cells;
    for (int x = -1; x <= width; ++x)
        for (int y = -1; y <= height; ++y) {
            // Tested before rows is indexed: the loops also visit the ring around the board, where
            // x or y is -1.
            const bool inside = x >= 0 && y >= 0 && x < width && y < height;
            cells[BoardUtil::keyOf(x, y, width)] = inside && rows[std::size_t(y)][std::size_t(x)] == '#' ? 0 : 1;
        }
    std::string text;
    for (const BoardLine &line : BoardUtil::instance()->getTileBoardLine(cells, width, height))
        text += (text.empty() ? "" : " ") + std::to_string(line.png) + "/" + std::to_string(line.flip);
    return text;
}
} // namespace

TEST(BoardUtil, FramesCellsAndHoles) {
    EXPECT_EQ(frameOf({"#"}), "2/2 2/3 2/1 2/0");
    EXPECT_EQ(frameOf({"##"}), "3/4 2/3 2/2 3/4 2/1 3/5 3/5 2/0");
    EXPECT_NE(frameOf({"###", "#.#", "###"}).find("1/0 1/1 1/3 1/2"), std::string::npos); // the hole's four corners
}

TEST(BoardUtil, PiecesOfOneCellMeetInItsMiddle) {
    const BoardUtil::CellMap cell = {
        {BoardUtil::keyOf(0, 0, 1), 0}, {BoardUtil::keyOf(0, -1, 1), 1}, {BoardUtil::keyOf(0, 1, 1), 1}};
    // The frame's edge shifts the cell, and half a cell more reaches its middle; x and y agree
    // because the cell is {0, 0}.
    const float middle = getTileEdgePixel() + CellSize / 2;
    for (const BoardLine &line : BoardUtil::instance()->getTileBoardLine(cell, 1, 1))
        EXPECT_EQ(line.position, Vec2(middle, middle));
}
