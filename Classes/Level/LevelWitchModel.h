/*
 * Holds the witch settings that load replaces as a set and the getters hand out.
 */
#pragma once

#include "platform/base/Containers.h"

// Settings of the witch battle, read with every level.
class LevelWitchModel {
public:
    static LevelWitchModel *getInstance();
    void load(Dictionary *json);
    // Assigns a fresh object, which brings back the defaults below; the first magic step is then
    // 0, not the 1 that load sets.
    void reset() { *this = {}; }

    int getWitchHitPoints() const { return hitPoints_; }
    int getWitchFirstMagicStep() const { return firstMagicStep_; }
    float getWitchMagicRound() const { return magicRound_; }
    float getWitchDizzyPercent() const { return dizzyPercent_; }
    int getWitchMagicItemNum() const { return magicItemNum_; }

private:
    int hitPoints_ = 100, firstMagicStep_ = 0, magicItemNum_ = 2;
    float magicRound_ = 2.0f, dizzyPercent_ = 0.1f;
};
