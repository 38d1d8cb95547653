#pragma once

#include "Engine/BasePopupWindow.h"

// Asks the player to rate the game. Closing it means "later".
class AppRaterWindow : public BasePopupWindow {
public:
    static AppRaterWindow *create() { return createRef<AppRaterWindow>(); }
    bool init();
    void onRateButtonPressed(Ref *sender);
    void onLaterButtonPressed(Ref *sender) { onCloseButtonPressed(sender); }
    void onCloseButtonPressed(Ref *sender) override;

private:
    bool answered_ = false;
};
