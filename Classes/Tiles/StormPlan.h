#pragma once

#include "Match/DisposeChainModel.h"

#include <vector>

using AffectedPoints = std::vector<AffectedPoint>;

// A beam of a storm from its cell to one that it reaches.
struct StormBeam {
    static constexpr float Gap = 0.08f, PixelsPerSecond = 600, Rest = 0.1f; // the last, after it has landed

    Vec2 cell;
    float start = 0, flight = 0; // seconds
    int newCode = 0;             // of the boost that it leaves there; 0: none

    float landing() const { return start + flight; }
};

// Spared cells get none. Storms with a line leave rows and columns, drawn by the level's dice.
std::vector<StormBeam> planStorm(const AffectedPoints &cells, int code, Vec2 origin);
