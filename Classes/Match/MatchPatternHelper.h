#pragma once

#include "Match/MatchPattern.h"

#include <vector>

// Cuts cells of one colour into the running board's matches. The searches for one give null when there is none.
class MatchPatternHelper {
public:
    static MatchPatterns findAllMatchPatterns(const PointGroup &group); // in the order found
    static MatchPattern *fineOnePattern(const PointGroup &group);       // the first shape by priority
    static MatchPattern *checkLinePattern(const PointGroup &group, int length);
    static MatchPattern *checkTPattern(const PointGroup &group);
    static MatchPattern *checkRectPattern(const PointGroup &group);
    // From one cell: a line's end, a crossing, a square's corner.
    static MatchPattern *checkLinePatternInOnePoint(const PointGroup &group, int length, Vec2 cell);
    static MatchPattern *checkTPatternInOnePoint(const PointGroup &group, Vec2 cell);
    static MatchPattern *checkRectPatternInOnePoint(const PointGroup &group, Vec2 cell);
    static MatchPattern *createPattern(const std::vector<Vec2> &cells, int kind, Vec2 crossing) {
        return MatchPattern::create(cells, kind, crossing);
    }

    static CellGroup groupOf(const std::vector<Vec2> &points); // those of the window, each once
    static MatchPattern *create(const MatchShape &shape);
    static MatchPatterns create(const MatchShapes &shapes);
};
