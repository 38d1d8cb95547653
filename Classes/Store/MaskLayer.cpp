/*
 * Puts a modal layer with a waiting text on the running scene and takes it away again. No pointer
 * to it is kept: show, hide and darken look for it by its tag, so they do nothing harmful when
 * there is no scene or no mask. The dark sheet carries the text, so both appear together after a
 * short delay.
 */
#include "Store/MaskLayer.h"

#include "Scene/WindowParts.h"
#include "platform/action/Actions.h"
#include "platform/app/Director.h"

namespace {

constexpr int MaskZ = 10, MostDots = 3;
constexpr float Rhythm = 0.3f, DarkAfter = 0.3f;
constexpr float RoomForDots = 20, Height = 0.25f; // part of the screen
constexpr Color Dim{0, 0, 0, 128};
constexpr TextStyle WaitingText{35, {62, 80, 144, 255}, Color::White, 2, 2};

Node *shownMask() {
    Scene *scene = Director::instance().getRunningScene();
    return scene ? scene->getChildByTag(MaskLayer::Tag) : nullptr;
}

} // namespace

void MaskLayer::show(const std::string &text) {
    // While one mask is up, a second call changes nothing, not even the text.
    MaskLayer *mask = shownMask() ? nullptr : create(text);
    if (!mask) return;
    mask->setTag(Tag);
    showOnScene(mask, MaskZ);
}

void MaskLayer::hide() {
    if (Node *mask = shownMask()) mask->removeFromParent();
}

void MaskLayer::darken() {
    if (auto *mask = dynamic_cast<MaskLayer *>(shownMask())) mask->dim_->setVisible(true);
}

MaskLayer *MaskLayer::create(const std::string &text) { return createRef<MaskLayer>(text); }

bool MaskLayer::init(const std::string &text) {
    ModalLayer::init();
    setKeyEnabled(true);
    text_ = text.empty() ? gameText("loading_desc") : text;
    dim_ = ColorLayer::create(Dim);
    addChild(dim_);
    label_ = makeText(text_, WaitingText);
    // Without a label the timer is not started, since it writes to the label.
    if (!label_) return true;
    const Size screen = Director::instance().getWinSize();
    label_->setAnchorPoint({0, 0.5f});
    // Centred by its width without dots, then moved left to make room for them: a text 200 wide on
    // a screen of 640 starts at 220 - 20 = 200.
    label_->setPosition((screen.width - label_->getContentSize().width) / 2 - RoomForDots, screen.height * Height);
    dim_->addChild(label_);
    Director::instance().scheduler().schedule(
        this, "dots", [this](float dt) { timer(dt); }, Rhythm);
    return true;
}

void MaskLayer::onEnter() {
    ModalLayer::onEnter();
    // A wait shorter than the delay ends without the screen turning dark.
    dim_->setVisible(false);
    dim_->runAction(act::sequence({act::wait(DarkAfter), act::show()}));
}

void MaskLayer::timer(float) {
    // Runs 1, 2, 3 and then 1 again, since 3 % 3 + 1 is 1.
    dots_ = dots_ % MostDots + 1; // the text stays where it is, the dots grow to its right
    label_->setString(text_ + std::string(std::size_t(dots_), '.'));
}
