#pragma once

#include "Level/LargeFlowerRule.h"

#include <vector>

// Which window cells a blooming flower reaches.

// Where its boosts go, and the boost of each. Lists of different lengths: the level's rule doesn't fit together.
struct BloomBoosts {
    std::vector<Vec2> cells;
    std::vector<BoardElementData> elements; // their codes are those of cells
};
BloomBoosts findTargetBoosterPoints(const BoosterEmitRule &rule);

// What its spirits hit: what the rule prefers, then what the level's goals want, then any pieces.
std::vector<Vec2> getTargetPoints(const LargeFlowerRule &rule);
