#pragma once

#include "Engine/BasePopupWindow.h"

#include <array>

class SwitchButton;

// Its tag is GameLayer::PauseWindowTag, so that there is only one.
class PauseWindow : public BasePopupWindow {
public:
    static PauseWindow *create();
    bool init();
    void onRestartButtonPressed(Ref *sender);
    void onExitButtonPressed(Ref *sender);
    void showLoseTipBoard();
    bool checkShowLoseTipBoard() const; // a run of wins is at stake, and nobody has said so

private:
    bool closeIfWon();       // true when the press only did that
    bool warnFirst();        // true when the press only showed the warning
    Node *centre_ = nullptr; // in the content layer
    std::array<SwitchButton *, 3> switches_{};
    bool loseTipShown_ = false;
};
