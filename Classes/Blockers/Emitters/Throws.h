#pragma once

#include "platform/action/Actions.h"

#include <vector>

// Where a generator's pieces go, and on which way: plain rules, without a board.

struct ThrowTarget {
    Vec2 cell;
    bool isWrapped; // in a bubble
    bool hasOwnColor;
    bool isWanted; // by the level's first goal for pieces
};
// Pieces of other colours that no goal wants go first, the generator's own colour last.
std::vector<Vec2> chooseThrowTargets(const std::vector<ThrowTarget> &targets, int count);

// Up to a point above the generator, and down to the cell.
struct ThrowArc {
    BezierPath up, down;
    float upSeconds, downSeconds;
    float seconds() const { return upSeconds + downSeconds; }
};
ThrowArc throwArc(Vec2 from, Vec2 to);

// From a vortex, bulging to one side.
BezierPath vortexPath(Vec2 from, Vec2 to);
