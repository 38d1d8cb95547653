/*
 * Turns touches into changes of the layer's position and scale. A touch that begins records the
 * starting view, each move works the new view out from that record, and letting go leads to a
 * frame-by-frame glide or to a timed spring back to the largest scale. The number of fingers held,
 * together with the two flags that a new touch resets, decides whether a move drags or zooms.
 * Drag, pinch, glide and spring get their positions from getValidPosition, so the limits of a
 * subclass bind them all.
 */
#include "WorldMap/BaseWorldLayer.h"

#include "App/Boxed.h"
#include "platform/action/Actions.h"
#include "platform/app/Director.h"
#include "platform/base/Clock.h"

namespace {

// Speeds are per frame: a glide that starts at 20 a frame drops below 1 after 36 frames, since 20
// * 0.92^36 is about 0.99.
constexpr float Slowing = 0.92f, SlowestGlide = 1;
constexpr float Overshoot = 0.35f; // how far a pinch may zoom past the largest scale
constexpr float SpringTime = 1, SpringRate = 4;
constexpr int SpringTag = 1;
constexpr std::int64_t HeldStill = 80; // ms without a move
constexpr char GlideTimer[] = "glide";

} // namespace

bool BaseWorldLayer::init() {
    if (!Layer::init()) return false;
    setAnchorPoint({0, 0});
    setTouchEnabled(true);
    return true;
}

MapLimits BaseWorldLayer::getDragableLimits() const {
    constexpr float Low = -8388609, High = 2139095040;
    return {{Low, Low}, {High, High}};
}

float BaseWorldLayer::fingerDistance() const {
    return fingers_.begin()->second.location.distance(fingers_.rbegin()->second.location);
}

bool BaseWorldLayer::onTouchBegan(const Touch &touch) {
    // Spring and glide must stop first, because the starting scale and position read below would
    // otherwise go on changing under the finger.
    stopAllActions();
    unschedule(GlideTimer);
    dragging_ = zooming_ = false;
    fingers_[touch.id] = {touch.getLocation()};
    if (fingers_.size() == 2) {
        zooming_ = true;
        startScale_ = getScale();
        startDistance_ = fingerDistance();
        zoomCentre_ =
            convertToNodeSpace((fingers_.begin()->second.location + fingers_.rbegin()->second.location) * 0.5f);
    } else if (fingers_.size() == 1) {
        dragging_ = true;
        dragStart_ = lastLocation_ = touch.getLocation();
        layerStart_ = getPosition();
        velocity_ = {};
    }
    return true;
}

void BaseWorldLayer::onTouchMoved(const Touch &touch) {
    const auto finger = fingers_.find(touch.id);
    if (finger == fingers_.end()) return;
    finger->second = {touch.getLocation(), true};
    if (fingers_.size() == 2 && zooming_)
        pinch();
    else if (fingers_.size() == 1 && dragging_)
        drag(touch.getLocation());
}

void BaseWorldLayer::pinch() {
    const auto scale = pinchScale(startScale_, startDistance_, fingerDistance(), minScale_, maxScale_ + Overshoot);
    if (!scale) return;
    const float old = getScale();
    setScale(*scale);
    // A point p of the layer shows at position + p * scale, so this shift keeps the pinch's centre
    // in place: at p.x = 100, going from scale 1 to 0.8 moves the layer by 20.
    setPosition(getValidPosition(getPosition() + zoomCentre_ * (old - *scale)));
}

void BaseWorldLayer::drag(Vec2 location) {
    // Reckoned from the start of the drag, not from the last move, so a finger that overran a
    // limit and comes back finds the same spot of the map under it.
    setPosition(getValidPosition(layerStart_ + location - dragStart_));
    velocity_ = location - lastLocation_;
    lastLocation_ = location;
    lastDrag_ = Clock::monotonicMillis();
}

void BaseWorldLayer::onTouchEnded(const Touch &touch) {
    const auto finger = fingers_.find(touch.id);
    if (finger == fingers_.end()) return;
    // The lifted finger is still in the map here, so two means that a pinch is ending. The finger
    // that stays doesn't drag, as dragging_ was cleared when the second one came down.
    if (fingers_.size() == 2) {
        const bool moved = fingers_.begin()->second.moved || fingers_.rbegin()->second.moved;
        if (moved) runScaleBounceAction();
    } else if (dragging_ && finger->second.moved && // not the last finger of a pinch
               Clock::monotonicMillis() - lastDrag_ < HeldStill) {
        schedule(GlideTimer, [this](float dt) { deaccelerateUpdate(dt); });
    }
    lift(touch.id);
}

void BaseWorldLayer::onTouchCancelled(const Touch &touch) { lift(touch.id); }

// A touch may have stopped the spring of a pinch: it stays too large only as long as it is held.
void BaseWorldLayer::lift(int finger) {
    fingers_.erase(finger);
    // The tag check keeps a spring that onTouchEnded has just started from being started twice.
    if (!fingers_.empty() || getScale() <= maxScale_ || getActionByTag(SpringTag)) return;
    unschedule(GlideTimer);
    runScaleBounceAction();
}

void BaseWorldLayer::runScaleBounceAction() {
    const float scale = getScale(), target = std::min(scale, maxScale_);
    if (scale > target) {
        setScale(target); // the limits are those of the end
        const Vec2 place = getValidPosition(getPosition() + zoomCentre_ * (scale - target));
        setScale(scale);
        runAction(act::together({act::easeOut(act::scaleTo(SpringTime, target), SpringRate),
                                 act::easeOut(act::moveTo(SpringTime, place), SpringRate)}),
                  SpringTag);
    }
    // Sent even when no spring was needed, and with the final scale: from 1.2 with a largest scale
    // of 1 it reports 1 while the layer is still shrinking.
    Director::instance().events().post("EventSceneScaled", Real::create(target));
}

void BaseWorldLayer::deaccelerateUpdate(float) {
    setPosition(getValidPosition(getPosition() + velocity_));
    velocity_ = velocity_ * Slowing;
    // Both axes must be slow. The speed shrinks even while a limit holds the layer in place, so
    // the glide ends there too.
    if (std::abs(velocity_.x) < SlowestGlide && std::abs(velocity_.y) < SlowestGlide) unschedule(GlideTimer);
}
