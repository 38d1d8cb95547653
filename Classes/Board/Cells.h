#pragma once

#include "App/Matrix.h"

#include <algorithm>
#include <array>
#include <initializer_list>

class BaseTile;

// A window cell plus the board's tile offsets is a map cell; names say which of the two they hold.
inline constexpr Vec2 NoCell{-1, -1};

inline constexpr bool inWindow(int x, int y) { return x >= 0 && y >= 0 && x < WindowSize && y < WindowSize; }
inline constexpr bool inWindow(Vec2 cell) {
    return cell.x >= 0 && cell.y >= 0 && cell.x < WindowSize && cell.y < WindowSize;
}

// Every cell of the window, column by column: the order of nearly every scan.
inline constexpr auto WindowCells = [] {
    std::array<Vec2, WindowSize * WindowSize> cells;
    for (int i = 0; i < WindowSize * WindowSize; ++i)
        cells[std::size_t(i)] = Vec2(float(i / WindowSize), float(i % WindowSize));
    return cells;
}();

// Neighbours in the order in which clears reach them.
inline constexpr Vec2 Below{0, 1}, Above{0, -1}, ToRight{1, 0}, ToLeft{-1, 0};
inline constexpr std::array<Vec2, 4> NearOffsets{Below, Above, ToRight, ToLeft};

// Where nodes lie inside the board: the lower left corner of a window cell, and its middle.
Vec2 cellCorner(Vec2 windowCell);
Vec2 cellCentre(Vec2 windowCell);
Vec2 cellCentreInWorld(Vec2 windowCell);
