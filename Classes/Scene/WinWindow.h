#pragma once

#include "Engine/BasePopupWindow.h"

#include <array>

class SimpleButton;

// Stays hidden until the win is recorded; then GameLayer::openWinWindow brings it in.
class WinWindow : public BasePopupWindow {
public:
    static WinWindow *create(); // null without its pictures
    bool init();
    void playMoveDownAnimat();
    void playStarAnimation();
    void onContinueButtonPressed(Ref *sender);
    void onCloseButtonPressed(Ref *sender) override; // leaves the level
    void goToGameLayer();

private:
    void landStar(int index, Vec2 place);
    void showContinueButton();
    // In the content layer.
    Node *centre_ = nullptr;
    SimpleButton *continueButton_ = nullptr;
    std::array<Sprite *, 3> stars_{};
    Label *scoreLabel_ = nullptr;
};
