#pragma once

#include "platform/base/Geometry.h"

#include <map>
#include <set>
#include <vector>

// A grid of columns and rows, row 0 at the top, kept column by column. Outside it reads as T() and
// ignores writes: level files may be wrong.
template <class T> class Matrix {
public:
    Matrix() = default;
    Matrix(int columns, int rows, T value = T()) { resize(columns, rows, value); }

    int columns() const { return columns_; }
    int rows() const { return rows_; }
    bool empty() const { return columns_ == 0 || rows_ == 0; }
    bool contains(int x, int y) const { return x >= 0 && y >= 0 && x < columns_ && y < rows_; }
    T at(int x, int y) const { return contains(x, y) ? cells_[index(x, y)] : T(); }
    T at(Vec2 cell) const { return cell.x < 0 || cell.y < 0 ? T() : at(int(cell.x), int(cell.y)); }
    void set(int x, int y, T value) {
        if (contains(x, y)) cells_[index(x, y)] = std::move(value);
    }
    // Forgets what was there.
    void resize(int columns, int rows, T value = T()) {
        columns_ = columns > 0 ? columns : 0;
        rows_ = rows > 0 ? rows : 0;
        cells_.assign(std::size_t(columns_) * std::size_t(rows_), value);
    }
    void clear() { resize(0, 0); }
    auto begin() const { return cells_.begin(); }
    auto end() const { return cells_.end(); }
    bool operator==(const Matrix &) const = default;

private:
    std::size_t index(int x, int y) const { return std::size_t(y) + std::size_t(x) * std::size_t(rows_); }
    int columns_ = 0, rows_ = 0;
    std::vector<T> cells_;
};

// Of the level's map the board shows a window of 9 x 9 cells.
inline constexpr int WindowSize = 9;

// Cells are vectors of whole numbers: column, row. Sets and maps order them by column, then row.
struct CellLess {
    bool operator()(Vec2 a, Vec2 b) const { return a.x != b.x ? a.x < b.x : a.y < b.y; }
};
using CellSet = std::set<Vec2, CellLess>;
template <class T> using CellMap = std::map<Vec2, T, CellLess>;
