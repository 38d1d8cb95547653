#pragma once

#include "Board/Cells.h"

#include <array>
#include <bitset>
#include <cstdint>

// Matches as plain numbers: no board, no objects, no allocation. The hint search runs this a hundred
// times for one answer.

// A cell of the window inside a frame of cells that are never set, so that a step off the board needs
// no test. Down is +1, right is +CellStride.
using Cell = std::uint8_t;
constexpr int CellStride = WindowSize + 1;
constexpr int StepDown = 1, StepUp = -1, StepRight = CellStride, StepLeft = -CellStride;
constexpr int FramedCells = 128;
constexpr Cell cellAt(int column, int row) { return Cell((column + 1) * CellStride + row + 1); }
constexpr Cell cellAt(Vec2 cell) { return cellAt(int(cell.x), int(cell.y)); }
constexpr int columnOf(Cell cell) { return cell / CellStride - 1; }
constexpr int rowOf(Cell cell) { return cell % CellStride - 1; }
constexpr Vec2 pointOf(Cell cell) { return {float(columnOf(cell)), float(rowOf(cell))}; }

using CellBits = std::bitset<FramedCells>;

enum MatchKind {
    LineOfThree = 1,
    HorizontalFour = 2,
    VerticalFour = 3,
    CrossMatch = 4, // T, L and cross
    LineOfFive = 5,
    SquareMatch = 6,
};

// Cells in their order, with a quick test for membership.
struct CellGroup {
    int count = 0;
    std::array<Cell, WindowCells.size()> cells; // the first `count` of them
    CellBits bits;

    void add(Cell cell) {
        cells[std::size_t(count++)] = cell;
        bits.set(cell);
    }
    bool has(int cell) const { return bits[std::size_t(cell)]; }
    void remove(const CellBits &gone); // keeps the order of the rest
    const Cell *begin() const { return cells.data(); }
    const Cell *end() const { return cells.data() + count; }
};

struct MatchShape {
    int kind = 0;
    int color = -1;
    int order = 0;     // smaller reaches higher up the board, then further left
    Cell crossing = 0; // of a CrossMatch
    CellGroup group;
};

// Room for all that one board can hold; make it once and use it again.
struct MatchShapes {
    int count = 0;
    std::array<MatchShape, WindowCells.size() / 3> list;

    MatchShape &add();
    void clear() { count = 0; }
    MatchShape *begin() { return list.data(); }
    MatchShape *end() { return list.data() + count; }
    const MatchShape *begin() const { return list.data(); }
    const MatchShape *end() const { return list.data() + count; }
};

// The colour of each cell, -1 where nothing can match, and the cells of each colour.
class ColorGrid {
public:
    ColorGrid() { colors_.fill(-1); }
    int at(Cell cell) const { return colors_[cell]; }
    void set(Cell cell, int color);
    void swap(Cell a, Cell b);
    const auto &byColor() const { return byColor_; }

private:
    std::array<std::int8_t, FramedCells> colors_;
    std::array<CellBits, 20> byColor_; // no item has a colour beyond
};

// One match among cells of one colour; false, and nothing changed, when they hold none.
bool fineOnePattern(const CellGroup &group, MatchShape &shape); // the first shape by priority
bool checkLinePattern(const CellGroup &group, int length, MatchShape &shape);
bool checkTPattern(const CellGroup &group, MatchShape &shape);
bool checkRectPattern(const CellGroup &group, MatchShape &shape);
// The same from one cell: a line's end, a crossing, a square's corner.
bool checkLinePatternInOnePoint(const CellGroup &group, int length, Cell start, MatchShape &shape);
bool checkTPatternInOnePoint(const CellGroup &group, Cell cell, MatchShape &shape);
bool checkRectPatternInOnePoint(const CellGroup &group, Cell cell, MatchShape &shape);

// Whether the cell ends or continues a line of three among the known cells.
bool joinsLine(const CellBits &known, int cell);
// Same-coloured cells joined to `start`, depth first. Their order decides which of several shapes is taken.
void collectRegion(const CellBits &sameColor, Cell start, CellGroup &region);

// Cuts cells of one colour into matches and adds these in the order found.
void findShapes(CellGroup group, int color, MatchShapes &found);
// All matches of the board; the one to clear first comes last.
void findAllShapes(const ColorGrid &grid, MatchShapes &found);
