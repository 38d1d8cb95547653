/*
 * Shows a movable container through a clipped window and scrolls it by finger or by call. Touches
 * move the container at once and add up their way in dragged_, which glide() turns into a speed on
 * each frame. After release the same scheduled glide() lets that speed fade and pulls any
 * overshoot back, then unschedules itself. Timed moves run through glide() too, and every change
 * of offset goes through place(), which applies the limits and tells the listeners.
 */
#include "platform/scene/ScrollView.h"

#include "platform/render/Renderer.h"
#include "platform/scene/Clipping.h"

#include <algorithm>
#include <cmath>

namespace {
constexpr float DragThreshold = 10;   // less is a tap
constexpr float Resistance = 0.5f;    // of the finger's way beyond the end
constexpr float GlideLoss = 3;        // e-folds of speed a second
constexpr float SpringRate = 12;      // e-folds of overshoot a second
constexpr float RestSpeed = 15;       // units a second
constexpr float AnimatedMove = 0.15f; // seconds
constexpr const char *Gliding = "scroll view glides";
} // namespace

ScrollView *ScrollView::create(Size viewSize, Node *container) { return createRef<ScrollView>(viewSize, container); }

bool ScrollView::init(Size viewSize, Node *container) {
    setAnchorPoint({0, 0});
    setViewSize(viewSize);
    setContainer(container ? container : Node::create());
    setTouchEnabled(true);
    return Layer::init();
}

void ScrollView::setViewSize(Size size) {
    viewSize_ = size;
    setContentSize(size);
}

// Calls Layer's own child methods, since this class's addChild() and removeChild() forward to the
// container.
void ScrollView::setContainer(Node *container) {
    if (!container || container == container_) return;
    if (container_) Layer::removeChild(container_);
    container_ = container;
    container->setAnchorPoint({0, 0});
    Layer::addChild(container, 0);
}

void ScrollView::setInnerSize(Size size) { container_->setContentSize(size); }
Vec2 ScrollView::getContentOffset() const { return container_->getPosition(); }
Vec2 ScrollView::maxContainerOffset() const { return {}; }

// A view 100 wide over content 300 wide at scale 1 gives -200, the offset that shows the right
// end.
Vec2 ScrollView::minContainerOffset() const {
    const Size inner = container_->getContentSize();
    return {viewSize_.width - inner.width * container_->getScaleX(),
            viewSize_.height - inner.height * container_->getScaleY()};
}

// What is smaller than the view rests at its upper left.
Vec2 ScrollView::settled(Vec2 offset) const {
    // The low > high test must come first, as std::clamp is undefined for crossed limits.
    const Vec2 low = minContainerOffset(), high = maxContainerOffset();
    return {low.x > high.x ? high.x : std::clamp(offset.x, low.x, high.x),
            low.y > high.y ? low.y : std::clamp(offset.y, low.y, high.y)};
}

// With bouncing on, the offset may lie beyond the ends; glide() brings it back. An unchanged
// offset tells nobody.
void ScrollView::place(Vec2 offset) {
    if (!bounceable_) offset = settled(offset);
    if (offset == getContentOffset()) return;
    container_->setPosition(offset);
    onOffsetChanged();
    if (onScroll) onScroll();
}

void ScrollView::setContentOffset(Vec2 offset, bool animated) {
    if (animated) return setContentOffsetInDuration(offset, AnimatedMove);
    speed_ = {};
    moveLeft_ = 0;
    place(offset);
}

void ScrollView::setContentOffsetInDuration(Vec2 offset, float duration) {
    // Keeps a zero duration from becoming the divisor in glide().
    if (duration <= 0) return setContentOffset(offset);
    from_ = getContentOffset();
    to_ = offset;
    speed_ = {};
    moveTime_ = moveLeft_ = duration;
    schedule(Gliding, [this](float dt) { glide(dt); });
}

void ScrollView::glide(float dt) {
    if (dt <= 0) return;
    if (dragging_) {
        // A running mean weighted to the newest frame. Clearing dragged_ makes a finger held still
        // lose speed, to 0.4 of it each frame, so a pause before release ends in little or no
        // glide.
        speed_ = speed_ * 0.4f + dragged_ * (0.6f / dt);
        dragged_ = {};
        return;
    }
    if (moveLeft_ > 0) {
        moveLeft_ = std::max(0.0f, moveLeft_ - dt);
        const float left = moveLeft_ / moveTime_;
        // Squaring slows the move towards its end: at half the time a quarter of the way is left.
        place(to_ + (from_ - to_) * (left * left));
        if (moveLeft_ <= 0) unschedule(Gliding);
        return;
    }
    const Vec2 offset = getContentOffset() + speed_ * dt, rest = settled(offset), beyond = offset - rest;
    speed_ = speed_ * std::exp(-GlideLoss * dt);
    // Speed ends on an axis that has passed its limit, leaving only the spring to act there.
    if (beyond.x != 0) speed_.x = 0;
    if (beyond.y != 0) speed_.y = 0;
    const Vec2 next = rest + beyond * std::exp(-SpringRate * dt);
    const bool still = speed_.length() < RestSpeed && next.distance(rest) < 0.5f;
    // Unscheduled before place(), so a timed move begun from onScroll isn't cancelled here.
    if (still) unschedule(Gliding);
    place(still ? rest : next);
}

void ScrollView::addChild(Node *child, int z, int tag) { container_->addChild(child, z, tag); }
void ScrollView::removeAllChildren(bool cleanup) { container_->removeAllChildren(cleanup); }
void ScrollView::removeChild(Node *child, bool cleanup) {
    if (child != container_) container_->removeChild(child, cleanup);
}

void ScrollView::visit(Renderer &renderer, const Transform &parent) {
    if (!isVisible()) return;
    const Transform here = parent * getNodeToParentTransform();
    // The clip needs this node's own transform included, while Layer::visit() is given the
    // parent's.
    renderer.pushClip(mapped(cornersOf({0, 0, viewSize_.width, viewSize_.height}), here));
    Layer::visit(renderer, parent);
    renderer.popClip();
}

void ScrollView::onExit() {
    dragging_ = false; // the touch's end won't reach it
    Layer::onExit();
}

bool ScrollView::onTouchBegan(const Touch &touch) {
    const Rect view{0, 0, viewSize_.width, viewSize_.height};
    // One touch at a time: a second finger is refused while the first drags.
    if (dragging_ || !isVisible() || !view.contains(convertToNodeSpace(touch.getLocation()))) return false;
    dragging_ = true;
    moved_ = false;
    // Touching stops a running glide or timed move where it stands.
    dragged_ = speed_ = {};
    moveLeft_ = 0;
    schedule(Gliding, [this](float dt) { glide(dt); });
    return true;
}

void ScrollView::onTouchMoved(const Touch &touch) {
    if (!dragging_) return;
    // The first step past the threshold brings the whole way, so nothing jumps or lags.
    const Vec2 since = moved_ ? touch.getPreviousLocation() : touch.getStartLocation();
    // Both points are converted before subtracting, so the way is in this node's units even when
    // it is scaled.
    Vec2 way = convertToNodeSpace(touch.getLocation()) - convertToNodeSpace(since);
    if (direction_ == Direction::Horizontal) way.y = 0;
    if (direction_ == Direction::Vertical) way.x = 0;
    if (!moved_ && way.length() < DragThreshold) return;
    moved_ = true;
    const Vec2 offset = getContentOffset(), rest = settled(offset);
    // Past an end, a finger's way of 20 moves the content 10.
    if (offset.x != rest.x) way.x *= Resistance;
    if (offset.y != rest.y) way.y *= Resistance;
    dragged_ += way;
    place(offset + way);
}

void ScrollView::onTouchEnded(const Touch &) {
    dragging_ = false;
    // A tap leaves no speed; after a drag the scheduled glide() carries on with what it measured.
    if (!moved_) speed_ = {};
}

// Drops the speed even after a drag, but glide() still runs and settles any overshoot.
void ScrollView::onTouchCancelled(const Touch &) {
    dragging_ = false;
    speed_ = {};
}
