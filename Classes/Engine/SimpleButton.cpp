/*
 * A button made of two nodes: the button itself keeps its size and takes the touches, while
 * container_ inside it holds the face and captions and is the one that is scaled and tinted. The
 * create() and initialize() overloads all end in build(), which must run before anything that uses
 * container_. Touches go through setPressedState() and setNormalState(), which either swap two
 * pictures or start a spring. state_ ties springs, touches and the wobble together: a new touch
 * waits for a spring to end, and the wobble starts from Idle.
 */
#include "Engine/SimpleButton.h"

#include "App/SoundModel.h"
#include "App/Utility.h"
#include "Engine/MotionActions.h"
#include "platform/base/Clock.h"

namespace {

struct Skin {
    const char *name;
    btnColor color;
    Size size;
};
constexpr Skin Skins[] = {
    {"red_big", btnColor::Red, {274, 93}},        {"green_big", btnColor::Green, {274, 93}},
    {"blue_big", btnColor::Blue, {274, 93}},      {"yellow_big", btnColor::Yellow, {274, 93}},
    {"red_middle", btnColor::Red, {244, 83}},     {"green_middle", btnColor::Green, {244, 83}},
    {"blue_middle", btnColor::Blue, {244, 83}},   {"yellow_middle", btnColor::Yellow, {244, 83}},
    {"red_small", btnColor::Red, {145, 50}},      {"green_small", btnColor::Green, {145, 50}},
    {"blue_small", btnColor::Blue, {145, 50}},    {"yellow_small", btnColor::Yellow, {145, 50}},
    {"red_wide", btnColor::Red, {335, 83}},       {"green_wide", btnColor::Green, {335, 83}},
    {"blue_wide", btnColor::Blue, {335, 83}},     {"yellow_wide", btnColor::Yellow, {335, 83}},
    {"green_long", btnColor::Green, {473, 94}},   {"blue_long", btnColor::Blue, {334, 97}},
    {"yellow_long", btnColor::Yellow, {473, 94}},
};

constexpr int OverlayTag = 9999;
// Exactly this far is still no drag.
constexpr float DragDistance = 5;
constexpr int ShortestClickGap = 150; // ms
constexpr Vec2 CaptionShift{3, 2};
constexpr Color HeldTint{191, 191, 191, 255}, GreyDigits{126, 126, 126, 255};

// The attention wobble.
constexpr Vec2 Squash{0.8f, 1.2f};
constexpr float SquashPause = 1.5f;

template <class... Args> SimpleButton *make(Args &&...args) {
    // The pool gets the button before it is initialized, so one that fails is released too.
    auto *button = new SimpleButton;
    AutoreleasePool::add(button);
    return button->initialize(std::forward<Args>(args)...) ? button : nullptr;
}

} // namespace

SimpleButton *SimpleButton::create(const std::string &picture, Callback onClick, int touchMode) {
    return make(picture, std::move(onClick), touchMode);
}
SimpleButton *SimpleButton::create(const std::string &normal, const std::string &pressed, Callback onClick,
                                   int touchMode) {
    return make(normal, pressed, std::move(onClick), touchMode);
}
SimpleButton *SimpleButton::create(btnColor color, Size size, Callback onClick, int touchMode) {
    return make(color, size, std::move(onClick), touchMode);
}

bool SimpleButton::getButtonAtt(const std::string &name, Size &size, btnColor &color) {
    for (const Skin &skin : Skins) {
        if (name != std::string("UI/Button/") + skin.name + "_btn.png") continue;
        size = skin.size;
        color = skin.color;
        return true;
    }
    return false;
}

// A skin's name leads to the skin overload and leaves sprite_ null, so later code has to test
// which of sprite_ and skin_ there is.
bool SimpleButton::initialize(const std::string &picture, Callback onClick, int touchMode) {
    Size size;
    btnColor color;
    if (getButtonAtt(picture, size, color)) return initialize(color, size, std::move(onClick), touchMode);
    sprite_ = Sprite::create(picture);
    return build(sprite_, std::move(onClick), touchMode);
}

bool SimpleButton::initialize(const std::string &normal, const std::string &pressed, Callback onClick, int touchMode) {
    normal_ = normal;
    pressed_ = pressed;
    return initialize(normal, std::move(onClick), touchMode);
}

bool SimpleButton::initialize(btnColor color, Size size, Callback onClick, int touchMode) {
    skin_ = ButtonSprite::create(color, size);
    if (skin_) skin_->setAnchorPoint({0.5f, 0.5f});
    return build(skin_, std::move(onClick), touchMode);
}

// Completes the set-up even without a face and only then returns false, so a caller that keeps the
// object still has a container, if one of size zero.
bool SimpleButton::build(Node *face, Callback onClick, int touchMode) {
    Layer::init();
    setPlacedByOrigin(false);
    setCascadeOpacityEnabled(true);
    setCascadeColorEnabled(true);
    mode_ = touchMode;
    onClick_ = std::move(onClick);
    audioFile_ = "Music/Effect/ButtonClick.mp3";
    container_ = Node::create();
    container_->setAnchorPoint({0.5f, 0.5f});
    container_->setCascadeOpacityEnabled(true);
    container_->setCascadeColorEnabled(true);
    // The depth argument matters: the overload without it would put container_ into itself.
    addChild(container_, 0);
    if (face) container_->addChild(face);
    fit(face, face ? face->getContentSize() : Size());
    setSwallowsTouches(touchMode != PassOn);
    setTouchEnabled(true);
    return face != nullptr;
}

// Button and container share one size, and the face sits in the middle of it. Scaling the
// container later leaves this size as it is.
void SimpleButton::fit(Node *face, Size size) {
    setContentSize(size);
    container_->setContentSize(size);
    container_->setPosition(size.half());
    if (face) face->setPosition(size.half());
}

void SimpleButton::addChild(Node *child) {
    // There is no container until build() has made it; a child added earlier goes to the layer.
    if (container_)
        container_->addChild(child);
    else
        Layer::addChild(child);
}

std::string SimpleButton::describe() const {
    std::string text = "SimpleButton";
    if (caption_) text += " \"" + caption_->getString() + "\"";
    return text + (enable_ ? "" : " (disabled)");
}

// Touches.

bool SimpleButton::touchInsideButton(const Touch &touch) const {
    const Transform toWorld = getNodeToWorldTransform();
    // A zero determinant means that the transform can't be inverted, so the touch has no place in
    // the button's space.
    if (toWorld.a * toWorld.d == toWorld.b * toWorld.c) return false; // flat: a window that just opens
    const auto [width, height] = getContentSize();
    const auto [x, y] = touchAreaScale_;
    // A touchRect_ whose right and top are both 0 counts as not set. One that is set replaces the
    // scaled area altogether.
    const bool ownArea = touchRect_.right() != 0 || touchRect_.top() != 0;
    // The scaled area grows around the middle: 200 x 100 with a scale of 1.5 starts at (-50, -25)
    // and measures 300 x 150. The button's own space is used, so the area doesn't shrink with the
    // pressed container.
    const Rect area =
        ownArea ? touchRect_ : Rect{(1 - x) * width * 0.5f, (1 - y) * height * 0.5f, x * width, y * height};
    return area.contains(convertToNodeSpace(touch.getLocation()));
}

bool SimpleButton::onTouchBegan(const Touch &touch) {
    // Touches are refused while a spring runs, about half a second. With two pictures there is no
    // spring, and a new press can follow at once.
    const bool busy = state_ == State::Releasing || state_ == State::Pressing;
    if (!isVisible() || !enable_ || busy || !touchInsideButton(touch)) return false;
    moved_ = false;
    touchStart_ = touch.getLocation();
    setPressedState();
    return true;
}

void SimpleButton::onTouchMoved(const Touch &touch) {
    // Stays set for the rest of the touch, even if the finger comes back to where it began.
    if (touch.getLocation().distance(touchStart_) > DragDistance) moved_ = true;
    if (!touchInsideButton(touch)) setNormalState();
}

// The look is released first, whether or not a click follows. Without PassOn, a finger that left
// the button and came back still clicks. Of the two callbacks one runs at most: touchCallback_ has
// its turn only if onClick_ is empty.
void SimpleButton::onTouchEnded(const Touch &touch) {
    setNormalState();
    if ((mode_ == PassOn && moved_) || !touchInsideButton(touch)) return;
    const std::int64_t now = Clock::monotonicMillis();
    // Until the first click lastClick_ is empty, so that one always passes. A click exactly 150 ms
    // after the last accepted one is still dropped; a dropped one doesn't restart the gap.
    if (lastClick_ && now - *lastClick_ <= ShortestClickGap) return;
    lastClick_ = now;
    SoundModel::instance()->playEffect(audioFile_);
    SoundModel::instance()->vibrate();
    // Copies: the call may set others.
    if (const Callback click = onClick_)
        click(this);
    else if (const auto call = touchCallback_)
        call();
}

void SimpleButton::onTouchCancelled(const Touch &) { setNormalState(); }

void SimpleButton::setPressEvent(Callback onClick) {
    // An empty callback is ignored, so this can't be used to remove the present one.
    if (onClick) onClick_ = std::move(onClick);
}

// The spring.

void SimpleButton::spring(Color tint, Vec2 scale, State then, bool wobbleAfter) {
    // Also ends a wobble or an earlier spring, whose closing call then never runs and can't
    // overwrite state_.
    container_->stopAllActions();
    container_->runAction(act::sequence({
        act::together(
            {act::tintTo(0.1f, tint), MyEaseElasticOut::create(act::scaleTo(0.5f, scale.x, scale.y), 0.3f, 5)}),
        act::call([this, then, wobbleAfter] {
            state_ = then;
            if (wobbleAfter) checkVibrate();
        }),
    }));
}

// The callback runs on each call, before the check for a spring that is already under way. The
// pressed scale is relative to the resting one: 1.5 at rest and a pressScale_ of 0.8 give 1.2.
void SimpleButton::setPressedState() {
    if (onPressedState_) onPressedState_(this);
    if (hasTwoPictures()) {
        if (sprite_) sprite_->setSpriteFrame(pressed_);
        return;
    }
    if (state_ == State::Pressing) return;
    state_ = State::Pressing;
    spring(HeldTint, restScale_ * pressScale_, State::Held, false);
}

void SimpleButton::setNormalState() {
    if (onNormalState_) onNormalState_(this);
    if (hasTwoPictures()) {
        if (sprite_) sprite_->setSpriteFrame(normal_);
        return;
    }
    if (state_ == State::Releasing) return;
    state_ = State::Releasing;
    // Only the release asks for the wobble afterwards, since checkVibrate() starts it in Idle and
    // a press ends in Held.
    spring(Color::White, restScale_, State::Idle, true);
}

// Gets to the resting look at once, without a spring.
void SimpleButton::rest() {
    container_->stopAllActions();
    state_ = State::Idle;
    container_->setColor(Color::White);
    container_->setScale(restScale_.x, restScale_.y);
}

void SimpleButton::onEnter() {
    Layer::onEnter();
    if (hasTwoPictures()) {
        if (sprite_) sprite_->setSpriteFrame(normal_);
        return;
    }
    // Whatever spring or press was under way when the button left the scene is dropped here; a
    // state_ left at Pressing would make onTouchBegan() refuse touches. The wobble is stopped as
    // well, so checkVibrate() has to follow.
    rest();
    checkVibrate();
}

// The attention wobble.

Action *SimpleButton::squash(float time) {
    // Jumps to 0.8 of the resting width and 1.2 of its height, then springs back. Both are taken
    // from restScale_, so repeats don't add up.
    return act::sequence({act::setScaleTo(restScale_.x * Squash.x, restScale_.y * Squash.y),
                          MyEaseElasticOut::create(act::scaleTo(time, restScale_.x, restScale_.y), 0.25f, 2.5f)});
}

void SimpleButton::setVibrate(bool on) {
    if (on == wobble_) return;
    wobble_ = on;
    checkVibrate();
}

// Brings the wobble in line with wobble_. During a spring or a hold it isn't started; the end of
// the release calls this again. Switching it off leaves a running spring alone, but otherwise goes
// straight to rest. One round lasts 1.5 s of pause and 0.8 s of squash.
void SimpleButton::checkVibrate() {
    if (wobble_ && state_ == State::Idle) {
        container_->stopAllActions();
        container_->runAction(act::repeatForever(act::sequence({act::wait(SquashPause), squash(0.8f)})));
    } else if (!wobble_ && state_ != State::Releasing && state_ != State::Pressing) {
        rest();
    }
}

void SimpleButton::vibrateOnce() {
    container_->stopAllActions();
    state_ = State::Idle; // a press that was under way has no end any more
    container_->runAction(act::sequence({squash(1), act::call([this] { checkVibrate(); })}));
}

// Captions and overlays.

void SimpleButton::setLabel(const std::string &text, const FontConfig &font, Color textColor, Color outlineColor,
                            Vec2 place) {
    // The font counts on the first call only; later ones reuse the label and change its text,
    // colours and place.
    if (!caption_) {
        caption_ = Label::create(font, "");
        if (!caption_) return;
        container_->addChild(caption_);
    }
    const auto [width, height] = container_->getContentSize();
    // For a 274 x 93 button and a place of (0.5, 0.5) this is (137, 46.5) plus the shift, so (140,
    // 48.5).
    caption_->setPosition(Vec2(width * place.x, height * place.y) + CaptionShift);
    caption_->setString(text);
    caption_->setTextColor(textColor);
    // Kept so that showGrey() can bring the colour back.
    captionOutline_ = outlineColor;
    if (caption_->getFont().outline >= 1) caption_->enableOutline(outlineColor);
}

void SimpleButton::setLabel(const std::string &text, const std::string &tenDigits, Vec2 place, float scale) {
    if (!digits_) {
        const SpriteFrame *strip = Utility::getSpriteFrameByName(tenDigits);
        if (!strip) return;
        const Size size = strip->getOriginalSize();
        // The picture is cut into ten equal cells beginning with '0': a strip 300 wide gives
        // digits 30 wide. As with the caption, the first strip stays in use.
        digits_ = Label::createStrip(tenDigits, {size.width / 10, size.height}, '0', text);
        if (!digits_) return;
        container_->addChild(digits_);
    }
    const auto [width, height] = container_->getContentSize();
    digits_->setPosition(width * place.x, height * place.y);
    digits_->setScale(scale);
    digits_->setString(text);
}

void SimpleButton::enableLabelShadowEffect(Color color, Vec2 offset) {
    if (caption_) caption_->enableShadow(color, offset);
}

void SimpleButton::addTextToIcon(const std::string &picture, Vec2 position) {
    if (!sprite_) return;
    // The tag finds the overlay of the last call. It goes even if the new picture can't be made.
    sprite_->removeChildByTag(OverlayTag);
    Sprite *overlay = Sprite::create(picture);
    if (!overlay) return;
    overlay->setAnchorPoint({0, 0});
    overlay->setPosition(position);
    sprite_->addChild(overlay, 0, OverlayTag);
}

void SimpleButton::addSpecialTextToIcon(const std::string &picture) {
    Sprite *overlay = sprite_ && !picture.empty() ? Sprite::create(picture) : nullptr;
    if (!overlay) return;
    overlay->setAnchorPoint({0, 0});
    // Has no tag, so these overlays pile up and addTextToIcon() leaves them alone.
    sprite_->addChild(overlay);
}

// Looks.

void SimpleButton::setDisplayFrames(const std::string &normal, const std::string &pressed) {
    Size size;
    btnColor color;
    if (getButtonAtt(normal, size, color)) {
        if (skin_) skin_->setDisplayFrames(color, size);
        return;
    }
    normal_ = normal;
    pressed_ = pressed;
    // A button that had no sprite gets one now, in the middle of the container.
    if (!sprite_) {
        sprite_ = Sprite::create();
        sprite_->setPosition(container_->getContentSize().half());
        container_->addChild(sprite_);
    }
    sprite_->setSpriteFrame(normal);
}

void SimpleButton::setDisplayFrames(btnColor color, Size size) {
    if (!skin_) return;
    skin_->setDisplayFrames(color, size);
    fit(skin_, size);
}

void SimpleButton::showGrey(bool grey) {
    if (skin_) skin_->setDisable(grey, grey);
    Utility::changeSpriteGray(sprite_, grey);
    // A caption takes precedence over digits, and only its outline turns grey; one without an
    // outline keeps its look.
    if (caption_) {
        if (caption_->getFont().outline >= 1) caption_->enableOutline(grey ? Color::Grey : captionOutline_);
    } else if (digits_) {
        digits_->setColor(grey ? GreyDigits : Color::White);
    }
}

void SimpleButton::setDisabled(bool disabled, bool lookOnly) {
    // enable_ has the opposite sense, so equality means a real change: disabling an enabled button
    // compares true with true and greys it, doing so again changes nothing. With lookOnly the look
    // changes and touches go on as before.
    if (lookOnly || disabled == enable_) showGrey(disabled);
    if (!lookOnly) enable_ = !disabled;
}

void SimpleButton::setExpectedSize(Size size) {
    const Size own = container_->getContentSize();
    if (own.width <= 0 || own.height <= 0) return;
    // Asking 137 x 93 of a 274 x 93 button gives (0.5, 1). The button's own size stays, so the
    // touch area needs the same scale; one set earlier is overwritten.
    restScale_ = touchAreaScale_ = {size.width / own.width, size.height / own.height};
    container_->setScale(restScale_.x, restScale_.y);
}
