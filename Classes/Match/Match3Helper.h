#pragma once

#include "App/Matrix.h"
#include "Match/MatchPattern.h"

#include <vector>

// Finds the matches of the board. `getItemColorMap` of the board gives the colours.
class Match3Helper {
public:
    // The match that reaches highest up the board comes last, and is cleared first.
    static MatchPatterns getAllMatchPatterns(const Matrix<int> &colors);
    static MatchPatterns getAllMatchPatterns(const ColorGrid &colors);
    // Adds the unvisited cells of the start's colour that are joined to it; one without a colour stays alone.
    static void depthPriorTraverse(const Matrix<int> &colors, Vec2 start, Matrix<int> &visited,
                                   std::vector<Vec2> &cells);
    // The match through one cell, or null: also while a falling piece would still join it.
    static MatchPattern *getPossiblePattern(Vec2 cell, bool skipSwapping);
    // Whether two cells whose items were exchanged make a match.
    static bool checkHasPatterns(Vec2 a, Vec2 b);
    static bool isAdjacentTilePos(Vec2 a, Vec2 b);

    // 0: the block around a cell and two steps along its row and column; 1: four steps and the corners.
    static const std::vector<Vec2> &getNeighbourPoints(int kind);
    // Cells of the centre's colour that can match now. Those that still fall go into `falling` too.
    static std::vector<Vec2> getSameColorPoints(Vec2 center, const std::vector<Vec2> &offsets, bool withFalling,
                                                CellSet &falling);
    // The cells that lie in a line of three.
    static std::vector<Vec2> findMatchPoints(const std::vector<Vec2> &cells);
};
