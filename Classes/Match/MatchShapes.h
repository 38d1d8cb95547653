#pragma once

#include <array>
#include <bitset>
#include <cstdint>

// Matches as plain numbers: no board, no objects, no allocation. The hint search runs this a hundred
// times for one answer.

constexpr int BoardSide = 9;
constexpr int BoardCells = BoardSide * BoardSide;

// A cell of the window inside a frame of cells that are never set, so that a step off the board needs
// no test. Down is +1, right is +CellStride.
using Cell = std::uint8_t;
constexpr int CellStride = BoardSide + 1;
constexpr int FramedCells = 128;
constexpr Cell cellAt(int column, int row) { return Cell((column + 1) * CellStride + row + 1); }
constexpr int columnOf(Cell cell) { return cell / CellStride - 1; }
constexpr int rowOf(Cell cell) { return cell % CellStride - 1; }
// Sorts matches: lower values reach higher up the board.
constexpr int orderOf(Cell cell) { return columnOf(cell) + BoardSide * rowOf(cell); }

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
    std::array<Cell, BoardCells> cells; // the first `count` count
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
    Cell crossing = 0; // of a CrossMatch
    CellGroup group;
    int order() const;
};

struct MatchShapes {
    int count = 0;
    std::array<MatchShape, BoardCells / 3> list;
    MatchShape &add() { return list[std::size_t(count++)]; }
    const MatchShape *begin() const { return list.data(); }
    const MatchShape *end() const { return list.data() + count; }
    void clear() { count = 0; }
};

// The colour of each cell; -1 where nothing can match.
struct ColorGrid {
    std::array<std::int8_t, FramedCells> colors;
    ColorGrid() { colors.fill(-1); }
    int at(Cell cell) const { return colors[cell]; }
    void set(Cell cell, int color) { colors[cell] = std::int8_t(color); }
    void swap(Cell a, Cell b) { std::swap(colors[a], colors[b]); }
};

// Cuts cells of one colour into matches and adds these in the order found.
void findShapes(CellGroup group, int color, MatchShapes &found);
// All matches of the board, the one that reaches highest last.
void findAllShapes(const ColorGrid &grid, MatchShapes &found);
// Same-coloured cells joined to `start`, depth first: down, up, right, left.
CellGroup connectedCells(const CellBits &sameColor, Cell start);
