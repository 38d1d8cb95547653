#pragma once

#include "App/ItemCodes.h"

// Item codes of the boosts that matches leave, of what two of them make when swapped, and of goals that
// count several kinds.
enum BoostCode {
    RowBoost = 10111,
    ColumnBoost,
    BombBoost,
    PlaneBoost,
    RainbowBoost,
    TwoPlanes,
    PlaneWithRow,
    PlaneWithColumn,
    PlaneWithBomb,
    LineWithBomb,
    TwoBombs,
    TwoLines,
    RainbowWithLine,
    RainbowWithPlane,
    RainbowWithBomb,
    TwoRainbows,
    AnyLineGoal,
    AnyBoostGoal,
    JamCross,
};

// Others only come of two, or are goals.
constexpr bool isSingleBoost(int code) { return code >= RowBoost && code <= RainbowBoost; }

// What the boost types of match patterns make.
constexpr int boostCodeOfPattern(int patternBoostType) {
    constexpr int codes[] = {RowBoost, ColumnBoost, BombBoost, RainbowBoost, PlaneBoost}; // types 21 to 25
    return patternBoostType >= 21 && patternBoostType <= 25 ? codes[patternBoostType - 21] : -1;
}
