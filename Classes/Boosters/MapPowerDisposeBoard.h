#pragma once

#include "Scene/BoosterBar.h"

// Starts play at the beginning of a level.
class MapPowerDisposeBoard : public LevelPlayIn {
public:
    static MapPowerDisposeBoard *create();
    void onEnter() override;
    void DisposePowers() override;
    void onPreAnimationFinished();
};
