#pragma once

#include "Scene/BaseCharacter.h"

// The mascot of every level: a portrait.
class GirlCharacter : public BaseCharacter {
public:
    static GirlCharacter *create();
    bool init() override;
    void onTargetItemCollected(Ref *record) override;
    void onGameWin() override;
    void onStepPost() override;
    void onStepEnd() override;
    void onRoundClear() {}
};
