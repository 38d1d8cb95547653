#pragma once

#include "Scene/GirlCharacter.h"

// An animated mascot. No level uses it; the win window comes from here all the same.
class BoerCharacter : public GirlCharacter {
public:
    static BoerCharacter *create();
    bool init();
    ~BoerCharacter() override;
    static void boerWin(); // the window waits, hidden, until the win is recorded

    void onGameStarted() override;
    void onTargetItemCollected(Ref *record) override;
    void onGameWin() override;
    void onGameLose() override;
    void onResurrection() override;
    void onRoundClear();
    int getCanCombo() const { return canCombo_; }
    void setCanCombo(int combo) { canCombo_ = combo; }

private:
    int canCombo_ = 0;
};
