/*
 * Puts a button's skin together from three frames side by side and swaps them as its colour or
 * state changes. Frames are looked up by colour; own_ keeps the button's own set, so that it can
 * come back after grey. Laying out reads the size of the frame on show, so show must come before
 * layOut.
 */
#include "Engine/ButtonSprite.h"

#include "App/Utility.h"

#include <iterator>

namespace {

// By btnColor.
constexpr const char *Pieces[][3] = {
    {"red_left", "red_centre", "red_right"},    {"green_left", "green_centre", "green_right"},
    {"blue_left", "blue_centre", "blue_right"}, {"yellow_left", "yellow_centre", "yellow_right"},
    {"grey_left", "grey_centre", "grey_right"}, {"less_green_left", "less_green_center", "less_green_right"},
};

} // namespace

ButtonSprite *ButtonSprite::create(btnColor color, Size size) { return createRef<ButtonSprite>(color, size); }

bool ButtonSprite::init(btnColor color, Size size) {
    if (!findFrames(color, own_)) return false;
    for (Sprite *&piece : pieces_) {
        piece = Sprite::create();
        piece->setAnchorPoint({0, 0});
        addChild(piece);
    }
    setContentSize(size);
    color_ = color;
    show(own_);
    layOut(size);
    setCascadeOpacityEnabled(true);
    setCascadeColorEnabled(true);
    return true;
}

bool ButtonSprite::findFrames(btnColor color, Frames &frames) {
    const auto row = static_cast<std::size_t>(color);
    // A negative colour becomes a huge index in the cast, so this one test covers both ends.
    if (row >= std::size(Pieces)) return false;
    Frames found;
    for (std::size_t i = 0; i < found.size(); ++i) {
        found[i] = Utility::getSpriteFrameByName(std::string("UI/Button/") + Pieces[row][i] + "_btn.png");
        if (!found[i]) return false;
    }
    // Handed over only when all three were found, so a failure leaves the caller's set as it was.
    frames = std::move(found);
    return true;
}

void ButtonSprite::show(const Frames &frames) {
    for (std::size_t i = 0; i < pieces_.size(); ++i) pieces_[i]->setSpriteFrame(frames[i].get());
}

void ButtonSprite::layOut(Size size) {
    const auto [left, middle, right] = pieces_;
    // Both ends are reckoned with the left one's width. With ends of 20 by 40 and a size of 200 by
    // 80, the scale is 2, each end takes 40, the middle gets 120 and the right end stands at 160.
    const float scale = size.height / left->getContentSize().height;
    const float end = left->getContentSize().width * scale, rest = size.width - 2 * end;
    if (rest <= 0) return;
    left->setPosition(0, 0);
    left->setScale(scale);
    middle->setPosition(end, 0);
    middle->setScale(rest / middle->getContentSize().width, scale);
    right->setPosition(end + rest, 0);
    right->setScale(scale);
}

void ButtonSprite::setDisable(bool disable, bool enabled) {
    // Acts only if both flags agree: both true turns it grey, both false brings own_ back.
    if (disable != enabled) return;
    Frames grey;
    if (!disable)
        show(own_);
    else if (findFrames(btnColor::Grey, grey))
        show(grey);
}

void ButtonSprite::setDisplayFrames(btnColor color, Size size) {
    if (color == btnColor::LightGreen || !findFrames(color, own_)) return;
    show(own_);
    layOut(size);
    setContentSize(size);
    color_ = color;
}
