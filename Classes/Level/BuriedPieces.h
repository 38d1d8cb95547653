#pragma once

#include "App/Matrix.h"

#include <algorithm>

// Pieces of several cells in a matrix of ids; what lies outside the matrix is cut off.

enum class Overlap { KeepsFirst, TakesLast };

inline void markPiece(Matrix<int> &ids, Vec2 first, Vec2 last, int id, Overlap overlap) {
    const int right = std::min(static_cast<int>(last.x), ids.columns() - 1);
    const int bottom = std::min(static_cast<int>(last.y), ids.rows() - 1);
    for (int x = std::max(0, static_cast<int>(first.x)); x <= right; ++x)
        for (int y = std::max(0, static_cast<int>(first.y)); y <= bottom; ++y)
            if (overlap == Overlap::TakesLast || ids.at(x, y) == 0) ids.set(x, y, id);
}

inline void clearPiece(Matrix<int> &ids, int id) {
    for (int x = 0; x < ids.columns(); ++x)
        for (int y = 0; y < ids.rows(); ++y)
            if (ids.at(x, y) == id) ids.set(x, y, 0);
}
