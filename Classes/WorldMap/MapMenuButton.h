#pragma once

#include "Engine/SimpleButton.h"

// The cog that opens the pop-up menu of its side.
class MapMenuButton : public Node {
public:
    static MapMenuButton *create(bool left, SimpleButton::Callback onClick);
    bool init(bool left, SimpleButton::Callback onClick);
    void setVisible(bool visible) override; // only the button in it
    void vibrateOnce();
    bool isLeft() const { return left_; }

private:
    bool left_ = true;
    SimpleButton *button_ = nullptr; // a child
};
