#pragma once

#include "platform/scene/Sprite.h"

#include <array>

// A button's skin of any width: two ends and a middle that stretches.
enum class btnColor { Red, Green, Blue, Yellow, Grey, LightGreen };

class ButtonSprite : public Node {
public:
    static ButtonSprite *create(btnColor color, Size size); // null when a piece is missing
    bool init(btnColor color, Size size);
    btnColor getBtnColor() const { return color_; }
    void setDisable(bool disable, bool enabled); // grey, or its own colour again; nothing when it is so already
    void setDisplayFrames(btnColor color, Size size);
    const std::array<Sprite *, 3> &getPieces() const { return pieces_; }

private:
    using Frames = std::array<RefPtr<SpriteFrame>, 3>;
    static bool findFrames(btnColor color, Frames &frames);
    void show(const Frames &frames);
    void layOut(Size size); // leaves all as it is when the ends don't fit
    btnColor color_ = btnColor::Red;
    std::array<Sprite *, 3> pieces_{}; // children
    Frames own_;
};
