#pragma once

#include "Match/BoardSnapshot.h"

#include <string>
#include <vector>

// Rows of digits from the top left; anything else can't match.
inline ColorGrid gridOf(const std::vector<std::string> &rows) {
    ColorGrid grid;
    for (int y = 0; y < int(rows.size()); ++y)
        for (int x = 0; x < int(rows[std::size_t(y)].size()); ++x)
            if (const char c = rows[std::size_t(y)][std::size_t(x)]; c >= '0' && c <= '9')
                grid.set(cellAt(x, y), c - '0');
    return grid;
}

// Every cell can hold a piece; those without a digit are empty.
inline BoardSnapshot boardOf(const std::vector<std::string> &rows, int level) {
    BoardSnapshot board;
    board.level = level;
    board.colors = gridOf(rows);
    for (Vec2 point : WindowCells) {
        auto &cell = board.cells[cellAt(point)];
        cell.itemColor = cell.itemCode = board.colors.at(cellAt(point));
        cell.freeSpace = true;
        cell.hasItem = cell.swappable = cell.disposable = cell.itemColor >= 0;
    }
    return board;
}

inline void putBoost(BoardSnapshot &board, Vec2 point, int code) {
    auto &cell = board.cells[cellAt(point)];
    cell.boost = cell.hasItem = cell.swappable = cell.disposable = true;
    cell.itemCode = code;
    cell.itemColor = -1;
}
