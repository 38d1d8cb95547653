/*
 * Shows a hint bubble that swells in, may turn through several texts and leaves with its puffs
 * scattering. Entering the scene starts playPresentationAnimation; when animated, it leads on to
 * playContentAnimation, which pages through texts_ and then leaves, provided autoPlayExit_ is on.
 * A touch, the shared exit event or a direct call can end it sooner through exitWithAnimation.
 * scatter sets exiting_ and the animated presentation clears it, so one showing leaves only once.
 * The parts are held in RefPtrs, so they survive being taken off the tree and can be attached
 * again.
 */
#include "Engine/CloudBackground.h"

#include "App/LocalizationModel.h"
#include "App/Utility.h"
#include "Engine/ParticleManager.h"
#include "platform/action/Actions.h"
#include "platform/app/Director.h"

#include <cmath>

namespace {

// offset counts from half the arrow picture's size. flight is both the way travelled on leaving
// and the heading the puff turns to.
struct Puff {
    Vec2 offset;
    float delay, peak; // how it comes
    Vec2 flight;
    float leaveDelay; // how it goes
};
constexpr Puff Puffs[] = {
    {{64, 81}, 0, 1.35f, {-200, -150}, 0},
    {{167, 74}, 0, 1.35f, {200, -250}, 0},
    {{92.5f, 127}, 0.12f, 1.35f, {-150, 150}, 0.12f},
    {{140.5f, 123}, 0.15f, 1.35f, {150, 250}, 0.1f},
    {{112.5f, 61.5f}, 0.17f, 1.25f, {0, -250}, 0.06f},
};

constexpr Size TextBox{160, 200};
constexpr Color TextColor{62, 80, 144, 255};
constexpr float PageTime = 2.1f, PageFade = 0.3f;
constexpr char LeaveEvent[] = "event_cloud_exit", GoneEvent[] = "event_cloud_exit_end";

void attach(Node *child, Node *parent) {
    if (!child->getParent()) parent->addChild(child);
}

// In full sight and at rest.
void reset(Node *node) {
    node->stopAllActions();
    node->setOpacity(255);
    node->setScale(1);
    node->setRotation(0);
}

// Grows past its size to peak and settles: with a delay of 0.12 it is at rest after 0.47 s.
Action *swell(float delay, float peak) {
    return act::sequence({act::wait(delay), act::scaleTo(0.25f, peak), act::scaleTo(0.1f, 1)});
}

} // namespace

CloudBackground *CloudBackground::create(const std::string &text, float sizeScale, bool animate, Node *button,
                                         bool otherPictures) {
    return createRef<CloudBackground>(text, sizeScale, animate, button, otherPictures);
}

bool CloudBackground::init(const std::string &text, float sizeScale, bool animate, Node *button, bool otherPictures) {
    Layer::init();
    sizeScale_ = sizeScale;
    animate_ = animate;
    setAnchorPoint({0.5f, 0.5f});
    setPosition(Director::instance().getVisibleSize().half());
    cloud_ = Node::create();
    cloud_->setScale(0);
    addChild(cloud_);
    content_ = Node::create();
    content_->setCascadeOpacityEnabled(true);
    content_->setCascadeColorEnabled(true);
    addChild(content_);
    if (!buildCloud(otherPictures)) return false;

    label_ =
        Utility::createLabel({LocalizationModel::instance()->getFontName(), 28, 2}, "", TextColor, Color::White, -2);
    if (!label_) return false;
    label_->setScale(0.7f);
    content_->addChild(label_);
    setText(text);
    if (button) {
        button->setPosition({0, -16});
        content_->addChild(button);
        label_->setPosition(0, 25);
    }
    setContentSize(arrow_->getContentSize());
    setTouchEnabled(true);
    setKeyEnabled(true);
    Director::instance().events().observe(this, LeaveEvent, [this](Ref *) { exitWithAnimation(); });
    return true;
}

// The observer's callback holds a bare this, so it has to go before the object does.
CloudBackground::~CloudBackground() { Director::instance().events().ignoreAll(this); }

bool CloudBackground::buildCloud(bool otherPictures) {
    const std::string folder = "UI/CloudBackground/cloud_bg_", ending = otherPictures ? "1.png" : ".png";
    shadow_ = Sprite::create(folder + "shadow" + ending);
    arrow_ = Sprite::create(folder + "arrow" + ending);
    if (!shadow_ || !arrow_) return false;
    cloud_->addChild(shadow_);
    arrow_->setPosition(0, 30);
    cloud_->addChild(arrow_);
    for (int i = 0; i < int(puffs_.size()); ++i) {
        puffs_[i] = Sprite::create(folder + std::to_string(i + 1) + ".png");
        if (!puffs_[i]) return false;
        puffs_[i]->setPosition(puffPlace(i));
        cloud_->addChild(puffs_[i]);
    }
    return true;
}

// Reads arrow_, so buildCloud has to make the arrow before the puffs. With an arrow of 200 by 100,
// puff 0 stands at (164, 131).
Vec2 CloudBackground::puffPlace(int index) const { return arrow_->getContentSize().half() + Puffs[index].offset; }

void CloudBackground::onEnter() {
    Layer::onEnter();
    playPresentationAnimation();
}

void CloudBackground::playPresentationAnimation() {
    attach(cloud_, this);
    attach(content_, this);
    // Without animation no paging is started here; the bubble stays until a touch, the event or a
    // call ends it.
    if (!animate_) return arrow_->setPosition(0, 0);
    // Also calls off a hide or removal still pending from an earlier exit.
    stopAllActions();
    exiting_ = false;
    for (Node *node : {static_cast<Node *>(content_), static_cast<Node *>(shadow_), static_cast<Node *>(arrow_)})
        reset(node);

    attach(arrow_, cloud_);
    arrow_->setVisible(false);
    arrow_->runAction(act::sequence({act::wait(0.25f), act::show(), act::easeIn(act::moveTo(0.25f, {0, 0}), 1.5f)}));
    shadow_->setOpacity(0);
    shadow_->runAction(act::sequence({act::wait(0.3f), act::fadeIn(0.3f)}));
    for (int i = 0; i < int(puffs_.size()); ++i) {
        attach(puffs_[i], cloud_);
        reset(puffs_[i]);
        puffs_[i]->setPosition(puffPlace(i));
        puffs_[i]->setScale(0);
        puffs_[i]->runAction(swell(Puffs[i].delay, Puffs[i].peak));
    }
    content_->setScale(0);
    // The text is at rest after 0.45 s, and the paging is asked for at 2.55 s.
    content_->runAction(
        act::sequence({swell(0.1f, 1.15f), act::wait(PageTime), act::call([this] { playContentAnimation(); })}));
}

void CloudBackground::playContentAnimation() {
    if (!autoPlayExit_) return;
    // texts_[0] is taken to be the text already on show: the index goes up before setText, so
    // texts_[1] appears next. With 3 texts and index 0, left is 3 and the page turns twice, 2.7 s
    // each, then come 0.6 s and the exit. An empty list leaves at once.
    const int left = int(texts_.size()) - textIndex_;
    if (left <= 1) return exitWithAnimation();
    Action *page = act::sequence({act::fadeOut(PageFade), act::call([this] {
                                      if (++textIndex_ < int(texts_.size())) setText(texts_[std::size_t(textIndex_)]);
                                  }),
                                  act::fadeIn(PageFade), act::wait(PageTime)});
    content_->runAction(
        act::sequence({act::repeat(page, left - 1), act::wait(0.6f), act::call([this] { exitWithAnimation(); })}));
}

bool CloudBackground::scatter(bool forGood) {
    if (exiting_ || !cloud_->getParent()) return false;
    exiting_ = true;
    // When it isn't for good the last step is null, so arrow and text fade but stay attached. The
    // puffs come off in both cases, and the next animated presentation attaches them again.
    const auto removal = [forGood] { return forGood ? act::removeSelf() : nullptr; };
    shadow_->stopAllActions();
    content_->stopAllActions();
    for (int i = 0; i < int(puffs_.size()); ++i) {
        // atan2 gives radians and 57.29578 makes degrees of them: a flight of (-200, -150) turns
        // the puff to about -143.
        const Vec2 flight = Puffs[i].flight;
        puffs_[i]->runAction(act::sequence({
            act::wait(Puffs[i].leaveDelay),
            act::scaleTo(0.15f, 0.75f),
            act::rotateTo(0, std::atan2(flight.y, flight.x) * 57.29578f),
            act::together({act::scaleTo(0.25f, 1.5f, 0.2f), act::moveBy(0.25f, flight), act::fadeOut(0.25f)}),
            act::removeSelf(),
        }));
    }
    arrow_->runAction(act::sequence({act::fadeOut(0.2f), removal()}));
    shadow_->runAction(act::fadeOut(0.2f));
    content_->runAction(act::sequence({act::together({act::scaleTo(0.3f, 0.5f), act::fadeOut(0.3f)}), removal()}));
    return true;
}

void CloudBackground::playDieOut() {
    CustomParticleSystemQuad *effect = ParticleManager::getInstance()->getParticleObject("Effect/cloudDieout.plist");
    if (!effect) return;
    effect->resetSystem();
    effect->setAutoRemoveOnFinish(true);
    effect->setPosition({0, 0});
    cloud_->addChild(effect);
}

void CloudBackground::exitWithAnimation() {
    if (!scatter(true)) return;
    // Runs on the bubble itself, since content_ is taken off after 0.3 s. The end event goes out
    // at 1.21 s, with the bubble still in the tree, and the removal follows at 1.81 s.
    runAction(act::sequence({act::wait(0.01f), act::call([this] { playDieOut(); }), act::wait(1.2f),
                             act::call([] { Director::instance().events().post(GoneEvent); }), act::wait(0.6f),
                             act::removeSelf()}));
}

void CloudBackground::playExitAnimation() {
    if (!scatter(false)) return;
    // Posts no end event. The presentation doesn't undo the hide, so whoever brings the bubble
    // back must make it visible too.
    runAction(act::sequence({act::wait(0.01f), act::call([this] { playDieOut(); }), act::wait(1.2f), act::hide()}));
}

void CloudBackground::setIgnoreExitEvent() { Director::instance().events().ignore(this, LeaveEvent); }

void CloudBackground::fitText(float scale) {
    // This sizes the box, not the letters. The label is itself scaled by 0.7, so with both factors
    // at 1 the box of 160 by 200 covers 112 by 140.
    label_->setDimensions(TextBox.width * sizeScale_ * scale, TextBox.height * sizeScale_ * scale);
    label_->setAlignment(HAlign::Left, VAlign::Centre);
}

void CloudBackground::setText(const std::string &text) {
    text_ = text;
    label_->setString(text);
    // Puts the box back to scale 1, so setTextScale has to follow setText, and a page turn undoes
    // it.
    fitText(1);
}

void CloudBackground::setTextScale(float scale) { fitText(scale); }

void CloudBackground::setArrowVisible(bool visible) {
    arrow_->setVisible(visible);
    // The presentation's act::show() would bring back an arrow hidden in its first 0.25 s; opacity
    // 0 still keeps it out of sight.
    if (!visible) arrow_->setOpacity(0);
}

void CloudBackground::setCloudOpacity(float opacity) {
    for (const auto &puff : puffs_) puff->setOpacity(int(opacity));
    arrow_->setOpacity(int(opacity));
}

bool CloudBackground::onTouchBegan(const Touch &touch) {
    if (exitWhenTouch_) {
        exitWithAnimation();
        return false;
    }
    // The shadow itself is flat, so its place is reckoned here.
    const Size size = shadow_->getContentSize();
    const bool inside = Rect{-size.width / 2, -size.height / 2, size.width, size.height}.contains(
        convertToNodeSpace(touch.getLocation()));
    // Both kinds of tap return true here. Inside, the fade to the next page starts at once, or the
    // exit if no page is left; outside, the bubble leaves.
    if (autoPlayExit_ && swallowEvent_ && !exiting_) {
        content_->stopAllActions();
        if (inside)
            playContentAnimation();
        else
            exitWithAnimation();
        return true;
    }
    if (judgeExit_ && !inside) exitWithAnimation();
    return false;
}

bool CloudBackground::onTouchBeginCallback(const Touch &) {
    exitWithAnimation();
    return true;
}

void CloudBackground::onKeyReleased(KeyEvent &event) {
    // Stops the back key from going further; the bubble itself stays.
    if (event.key == Key::Back) event.stopPropagation();
}
