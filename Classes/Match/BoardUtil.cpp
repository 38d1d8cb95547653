/*
 * Works out which corner and edge pictures frame a board of irregular outline and where they go.
 * getTileBoardLine visits the positions without a cell, reads three neighbours at each of their
 * four corners as a binary number and looks the piece up in Corners; placingOf and getPosition
 * then give its anchor and place. It also stores the board's width and height, on which
 * getPosition depends, so it has to run before getPosition is called from outside.
 */
#include "Match/BoardUtil.h"

#include "App/Utils.h"

#include <array>
#include <optional>

namespace {

constexpr float Half = CellSize / 2;
enum Png { Inside = 1, Outside, Edge };

// What to draw at a corner of a position without a cell. Corners run clockwise from the top left. Their
// neighbours are three digits, 1 for no cell: first the one above (corners 1 and 2) or beside (3 and 4),
// then the diagonal one.
struct CornerRow {
    int corner, neighbours; // the neighbours as three binary digits
    int png, flip;
};
// A corner without a matching row gets no piece. For corner 1 with a cell above but none on the
// diagonal or to the left the digits are 0, 1 and 1, and 0b011 gives the outside picture flipped
// horizontally.
constexpr CornerRow Corners[] = {
    {1, 0b000, Inside, 0}, {1, 0b001, Edge, 5}, {1, 0b010, Inside, 0}, {1, 0b011, Outside, 1}, {1, 0b100, Edge, 1},
    {2, 0b000, Inside, 1}, {2, 0b001, Edge, 5}, {2, 0b010, Inside, 1}, {2, 0b011, Outside, 0}, {2, 0b100, Edge, 0},
    {3, 0b000, Inside, 3}, {3, 0b001, Edge, 0}, {3, 0b010, Inside, 3}, {3, 0b100, Edge, 4},    {3, 0b110, Outside, 2},
    {4, 0b000, Inside, 2}, {4, 0b001, Edge, 1}, {4, 0b010, Inside, 2}, {4, 0b100, Edge, 4},    {4, 0b110, Outside, 3},
};

// By corner: how far the piece moves up or down, and its anchor.
struct Placing {
    float shift;
    Vec2 anchor;
};
constexpr Placing InsidePlaces[] = {{-Half, {1, 0}}, {-Half, {0, 0}}, {Half, {0, 1}}, {Half, {1, 1}}};
constexpr Placing OutsidePlaces[] = {{Half, {1, 1}}, {Half, {0, 1}}, {-Half, {0, 0}}, {-Half, {1, 0}}};
constexpr Placing EdgePlaces[] = {{Half, {0, 1}}, {Half, {1, 1}}, {-Half, {1, 0}}, {-Half, {0, 0}}};
constexpr Placing TurnedEdgePlaces[] = {{Half, {0, 0}}, {Half, {0, 1}}, {-Half, {1, 1}}, {-Half, {1, 0}}};

const Placing &placingOf(const CornerRow &row) {
    const std::size_t corner = std::size_t(row.corner - 1);
    if (row.png == Inside) return InsidePlaces[corner];
    if (row.png == Outside) return OutsidePlaces[corner];
    return row.flip < 4 ? EdgePlaces[corner] : TurnedEdgePlaces[corner];
}

std::optional<CornerRow> find(int corner, int neighbours) {
    for (const CornerRow &row : Corners)
        if (row.corner == corner && row.neighbours == neighbours) return row;
    return std::nullopt;
}

} // namespace

BoardUtil *BoardUtil::instance() {
    static BoardUtil util;
    return &util;
}

Vec2 BoardUtil::getPosition(bool gridPoint, int index) const {
    const int row = gridPoint ? width_ + 3 : width_ + 2, at = gridPoint ? index - 1 : index;
    const Vec2 corner{getTileEdgePixel() - CellSize, getTileEdgePixel() - Half};
    // Rows are counted from the top while y grows upwards, hence the subtraction from height_ + 1.
    const Vec2 place = corner + Vec2(float(at % row), float(height_ + 1 - at / row)) * CellSize;
    return gridPoint ? place : place + Vec2(-Half, Half);
}

std::vector<BoardLine> BoardUtil::getTileBoardLine(const CellMap &cells, int width, int height) {
    width_ = width;
    height_ = height;
    std::vector<BoardLine> lines;
    const int row = width + 2;
    const auto none = [&](int key) {
        const auto found = cells.find(key);
        return found == cells.end() || found->second != 0 ? 1 : 0;
    };
    for (const auto &[key, value] : cells) {
        if (value != 1) continue;
        const int left = none(key - 1), right = none(key + 1), top = none(key - row), bottom = none(key + row);
        // A row of the grid has one point more than a row of positions, so the index gains one for
        // each row passed. With width 9 a row has 11 positions and 12 points: key 12 opens the
        // second row and becomes 12 + 11 / 11 = 13, the first point of the second row of points.
        const int point = key + (key - 1) / row; // its top left point in the grid
        const struct {
            int first, diagonal, last, middleKey, point;
        } corners[] = {
            {top, none(key - row - 1), left, key, point},
            {top, none(key - row + 1), right, key, point + 1},
            {right, none(key + row + 1), bottom, key + row, point + 1},
            {left, none(key + row - 1), bottom, key + row, point},
        };
        for (int i = 0; i < 4; ++i) {
            const auto &at = corners[i];
            const auto piece = find(i + 1, at.first << 2 | at.diagonal << 1 | at.last);
            if (!piece) continue;
            const Placing &placing = placingOf(*piece);
            const bool isEdge = piece->png == Edge;
            const Vec2 base = getPosition(isEdge, isEdge ? at.point : at.middleKey);
            lines.push_back({piece->png, piece->flip, placing.anchor, base + Vec2(0, placing.shift)});
        }
    }
    return lines;
}
