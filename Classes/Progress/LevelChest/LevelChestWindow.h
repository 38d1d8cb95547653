#pragma once

#include "Engine/BasePopupWindow.h"

// How far the next chest is, and what is in it.
class LevelChestWindow : public BasePopupWindow {
public:
    static LevelChestWindow *create() { return createRef<LevelChestWindow>(); }
    bool init();
    void onContinueButtonPressed(Ref *) { exitWithAnimation(); }
};
