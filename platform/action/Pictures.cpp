/*
 * Drives progress bars, sprite animations and sprite flips. Each action finds out by a
 * dynamic_cast whether its target is of the right kind; if not, it changes nothing but still takes
 * its usual time, so a sequence around it keeps its timing.
 */
#include "platform/action/Actions.h"
#include "platform/scene/ProgressBar.h"
#include "platform/scene/Sprite.h"

#include <algorithm>
#include <optional>

// Actions that need a sprite or a progress bar; other nodes are left alone.

namespace {

class Progress : public IntervalAction {
public:
    bool init(float duration, std::optional<float> from, float to) {
        from_ = from;
        to_ = to;
        return IntervalAction::init(duration);
    }
    void start(Node *target) override {
        IntervalAction::start(target);
        bar_ = dynamic_cast<ProgressBar *>(target);
        // Without a given start the bar's present value is used. It goes into begin_ and not
        // from_, so a later start or a clone reads the bar afresh.
        begin_ = from_.value_or(bar_ ? bar_->getPercentage() : 0);
    }
    void step(float t) override {
        if (bar_) bar_->setPercentage(begin_ * (1 - t) + to_ * t);
    }
    Action *clone() const override { return createRef<Progress>(duration_, from_, to_); }

private:
    ProgressBar *bar_ = nullptr;
    std::optional<float> from_;
    float to_ = 0, begin_ = 0;
};

class Animate : public IntervalAction {
public:
    bool init(Animation *animation) {
        animation_ = animation;
        return animation && IntervalAction::init(animation->getDuration());
    }
    void start(Node *target) override {
        IntervalAction::start(target);
        sprite_ = dynamic_cast<Sprite *>(target);
        before_ = sprite_ ? sprite_->getSpriteFrame() : nullptr;
        // No frame has this index, so the first step sets a picture.
        shown_ = -1;
    }
    void step(float t) override {
        const int frames = static_cast<int>(animation_->getFrames().size());
        const int total = frames * animation_->getLoops();
        // Without frames or loops there is nothing to show, and the remainder below would divide
        // by 0.
        if (!sprite_ || total <= 0) return;
        // Rounding must not show a frame late.
        const int now = std::clamp(static_cast<int>(t * static_cast<float>(total) + 1e-3f), 0, total - 1) % frames;
        // The sprite is touched only when the frame changes.
        if (std::exchange(shown_, now) != now) sprite_->setSpriteFrame(animation_->getFrames()[now].get());
    }
    // Restores the picture only after a full run; a cancelled animation leaves the frame it had
    // reached.
    void stop() override {
        if (sprite_ && animation_->getRestoreFirstFrame()) sprite_->setSpriteFrame(before_.get());
        IntervalAction::stop();
    }
    Action *clone() const override { return createRef<Animate>(animation_.get()); }

private:
    RefPtr<Animation> animation_;
    RefPtr<SpriteFrame> before_;
    Sprite *sprite_ = nullptr;
    int shown_ = -1;
};

// Has no reverse, so a sequence or group that holds one has none either.
class Flip : public Action {
public:
    bool init(bool on) {
        on_ = on;
        return true;
    }
    void start(Node *target) override {
        Action::start(target);
        done_ = false;
    }
    float advance(float dt) override {
        if (auto *sprite = dynamic_cast<Sprite *>(getTarget())) sprite->setFlippedX(on_);
        done_ = true;
        return dt;
    }
    bool isDone() const override { return done_; }
    Action *clone() const override { return createRef<Flip>(on_); }

private:
    bool on_ = false, done_ = false;
};

} // namespace

namespace act {

Action *flipX(bool on) { return createRef<Flip>(on); }
IntervalAction *progressTo(float duration, float percentage) {
    return createRef<Progress>(duration, std::nullopt, percentage);
}
IntervalAction *progressFromTo(float duration, float from, float to) { return createRef<Progress>(duration, from, to); }
IntervalAction *animate(Animation *animation) { return createRef<Animate>(animation); }

} // namespace act
