#pragma once

#include "Scene/BaseCharacter.h"

class Skeleton;

// The mascot of every level: a bird in a ring, that cheers and worries with the player.
class GirlCharacter : public BaseCharacter {
public:
    static GirlCharacter *create();
    bool init();
    void onTargetItemDisposed() override;
    void onTargetItemCollected(Ref *record) override;
    void onSweetTime() override;
    void onGameWin() override;
    void onGameLose() override;
    void onResurrection() override;
    void onStepPost() override;
    void onStepEnd() override;
    void onRoundClear() {}

private:
    void play(const char *movement, bool forEver);
    Skeleton *bird_ = nullptr; // a child
};
