#pragma once

#include "Scene/PreLevel/MapLevelWindow.h"

// A window that may open by itself on the map. It then leads on to the player's current level when it is closed.
class AutoPopWindow : public BasePopupWindow {
public:
    bool getAutoPop() const { return autoPop_; }
    void setAutoPop(bool on) { autoPop_ = on; }

    void onCloseButtonPressed(Ref *) override {
        if (isLeaving()) return;
        exitWithAnimation();
        if (autoPop_) MapLevelWindow::openCurrent();
    }

private:
    bool autoPop_ = false;
};

// Null when the window can't be made.
template <class Window> Window *makeAutoPop() {
    Window *window = Window::create();
    if (window) window->setAutoPop(true);
    return window;
}
