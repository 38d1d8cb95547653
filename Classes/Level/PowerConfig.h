#pragma once

#include "platform/base/Geometry.h"

#include <string>

// One slot of the level's booster bar.
struct PowerConfig {
    int powerID = 0;
    Vec2 position;         // x is the slot
    std::string guideFile; // the booster's demonstration; empty for the one that suits the level
};

// One use of a booster in a level.
class PowerUseData {
public:
    PowerUseData(int powerID, int usedStep, int currentGap)
        : powerID_(powerID), usedStep_(usedStep), currentGap_(currentGap) {}
    int getPowerID() const { return powerID_; }
    int getUsedStep() const { return usedStep_; } // moves left then
    int getCurrentGap() const { return currentGap_; }

private:
    int powerID_, usedStep_, currentGap_;
};
