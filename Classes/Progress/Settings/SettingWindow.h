#pragma once

#include "Engine/BasePopupWindow.h"

// Turns music, sounds and vibration on and off.
class SettingWindow : public BasePopupWindow {
public:
    static SettingWindow *create() { return createRef<SettingWindow>(); }
    bool init();
};
