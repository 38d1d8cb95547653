/*
 * Builds a picture button with a caption and keeps the label, so that the text can change later,
 * for instance to a countdown. Captions for other buttons are made by the same static helper and
 * so share their style.
 */
#include "WorldMap/FeatureButton.h"

#include "App/TimeLeft.h"
#include "Scene/WindowParts.h"

namespace {

constexpr float CaptionHeight = 28, CaptionWidth = 120;
constexpr TextStyle CaptionText{30, {154, 75, 71, 255}, Color::White, 2, 0, CaptionWidth};

} // namespace

FeatureButton *FeatureButton::create(const std::string &picture, const std::string &caption, Callback onClick) {
    return createRef<FeatureButton>(picture, caption, std::move(onClick));
}

bool FeatureButton::init(const std::string &picture, const std::string &caption, Callback onClick) {
    if (!initialize(picture, std::move(onClick), Swallow)) return false;
    // Must follow initialize, as the caption is centred on the width that the button has by then.
    text_ = addCaption(this, caption, {getContentSize().width * 0.5f, CaptionHeight});
    return true;
}

void FeatureButton::setCaption(const std::string &text) {
    // A countdown may ask many times with the same text, so an unchanged one is not laid out
    // again.
    if (text_ && text_->getString() != text) showNumber(text_, text, CaptionWidth);
}

void FeatureButton::showTimeLeft(int seconds, const std::string &otherwise) {
    setCaption(seconds < 1 ? otherwise : minutesText(seconds));
}

Label *FeatureButton::addCaption(SimpleButton *button, const std::string &text, Vec2 place) {
    return addText(button->getContainer(), text, place, CaptionText);
}
