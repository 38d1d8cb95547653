#pragma once

// Item codes of the boosts that matches leave, and what the boost types of match patterns make.
enum BoostCode { RowBoost = 10111, ColumnBoost, BombBoost, PlaneBoost, RainbowBoost };

constexpr int boostCodeOfPattern(int patternBoostType) {
    constexpr int codes[] = {RowBoost, ColumnBoost, BombBoost, RainbowBoost, PlaneBoost}; // types 21 to 25
    return patternBoostType >= 21 && patternBoostType <= 25 ? codes[patternBoostType - 21] : -1;
}
