/*
 * Keeps a tree of nodes in which parents hold references to their children. Transforms are
 * composed upwards on demand, while opacity and colour are pushed down and cached as displayed
 * values. Entering and leaving a running tree spreads to the children through onEnter() and
 * onExit(), and visit() sorts and draws the tree. Actions and timers live in the Director's shared
 * managers, filed under the node.
 */
#include "platform/scene/Node.h"

#include "platform/action/Action.h"
#include "platform/app/Director.h"

#include <algorithm>
#include <numbers>

namespace {

// Grows with each arrival and settles the order among siblings of equal z.
unsigned arrivals = 0;

float radians(float degrees) { return degrees * std::numbers::pi_v<float> / 180; }

// Multiplies with 255 as one, rounded to nearest: 200 and 99 give 78 (77.65), and 255 leaves the
// other value unchanged.
int blend(int a, int b) { return (a * b + 127) / 255; }
Color blend(Color a, Color b) {
    const auto channel = [](int x, int y) { return static_cast<std::uint8_t>(blend(x, y)); };
    return {channel(a.r, b.r), channel(a.g, b.g), channel(a.b, b.b)};
}

Scheduler &scheduler() { return Director::instance().scheduler(); }
ActionManager &actions() { return Director::instance().actions(); }

} // namespace

Node *Node::create() { return createRef<Node>(); }

Node::Node() = default;

Node::~Node() {
    if (acts_) actions().forget(this);
    if (listens_) Director::instance().touches().removeAllFor(this);
    // A child that is held elsewhere outlives this node, so its link back must go.
    for (const RefPtr<Node> &child : children_) child->parent_ = nullptr;
}

// Place and shape.

void Node::setPosition(Vec2 position) { position_ = position; }
void Node::setAnchorPoint(Vec2 anchor) { anchor_ = anchor; }
void Node::setPlacedByOrigin(bool on) { placedByOrigin_ = on; }
void Node::setContentSize(Size size) { size_ = size; }
void Node::setScale(float scale) { setScale(scale, scale); }
void Node::setScale(float x, float y) {
    scaleX_ = x;
    scaleY_ = y;
}
void Node::setScaleX(float x) { scaleX_ = x; }
void Node::setScaleY(float y) { scaleY_ = y; }
void Node::setRotation(float degrees) { rotation_ = degrees; }

// Positive angles turn clockwise with y up: 90 degrees takes (1, 0) to (0, -1). The anchor then
// lands on the position, or, when placed by origin, where it would be without scale and rotation.
// With an anchor 50 in, scale 2 and position 10, tx is 10 - 100 = -90, or -40 by origin.
Transform Node::getNodeToParentTransform() const {
    Transform map{scaleX_, 0, 0, scaleY_, position_.x, position_.y};
    if (rotation_ != 0) {
        const float c = std::cos(radians(rotation_)), s = std::sin(radians(rotation_));
        map.a = c * scaleX_;
        map.b = -s * scaleX_;
        map.c = s * scaleY_;
        map.d = c * scaleY_;
    }
    if (anchor_ == Vec2()) return map;
    const Vec2 anchor = getAnchorPointInPoints();
    const Vec2 placed = placedByOrigin_ ? anchor : Vec2();
    map.tx += placed.x - map.a * anchor.x - map.c * anchor.y;
    map.ty += placed.y - map.b * anchor.x - map.d * anchor.y;
    return map;
}

Transform Node::getNodeToWorldTransform() const {
    Transform map = getNodeToParentTransform();
    for (const Node *node = parent_; node; node = node->parent_) map = node->getNodeToParentTransform() * map;
    return map;
}

Vec2 Node::convertToWorldSpace(Vec2 p) const { return getNodeToWorldTransform().apply(p); }
Vec2 Node::convertToNodeSpace(Vec2 world) const { return getNodeToWorldTransform().inverse().apply(world); }
Vec2 Node::convertToWorldSpaceAR(Vec2 p) const { return convertToWorldSpace(p + getAnchorPointInPoints()); }

// All four corners are mapped because rotation can make any of them the outermost. The box is in
// the parent's space and takes no account of children.
Rect Node::getBoundingBox() const {
    const Transform map = getNodeToParentTransform();
    const Size size = getContentSize();
    const Vec2 corners[] = {map.apply({0, 0}), map.apply({size.width, 0}), map.apply({0, size.height}),
                            map.apply({size.width, size.height})};
    Vec2 low = corners[0], high = corners[0];
    for (Vec2 corner : corners) {
        low = {std::min(low.x, corner.x), std::min(low.y, corner.y)};
        high = {std::max(high.x, corner.x), std::max(high.y, corner.y)};
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

// Looks.

void Node::setOpacity(int opacity) {
    opacity_ = std::clamp(opacity, 0, 255);
    refreshLooks();
}
void Node::setColor(Color color) {
    // Alpha is left behind, since opacity is a value of its own.
    color_ = {color.r, color.g, color.b};
    refreshLooks();
}
void Node::setCascadeOpacityEnabled(bool on) {
    if (std::exchange(cascadeOpacity_, on) == on) return;
    // Only the children depend on this flag; the node's own look stays as it was.
    for (const RefPtr<Node> &child : children_) child->refreshLooks();
}
void Node::setCascadeColorEnabled(bool on) {
    if (std::exchange(cascadeColor_, on) == on) return;
    for (const RefPtr<Node> &child : children_) child->refreshLooks();
}

// A missing parent, or one that doesn't cascade, counts as neutral: 255 and white.
void Node::refreshLooks() {
    updateDisplayedOpacity(parent_ && parent_->cascadeOpacity_ ? parent_->displayedOpacity_ : 255);
    updateDisplayedColor(parent_ && parent_->cascadeColor_ ? parent_->displayedColor_ : Color::White);
}

void Node::updateDisplayedOpacity(int parentOpacity) {
    const int displayed = blend(opacity_, parentOpacity);
    // An unchanged value ends the walk, because the children already hold what follows from it.
    if (std::exchange(displayedOpacity_, displayed) == displayed) return;
    onLooksChanged();
    if (cascadeOpacity_)
        for (const RefPtr<Node> &child : children_) child->updateDisplayedOpacity(displayed);
}

void Node::updateDisplayedColor(Color parentColor) {
    const Color displayed = blend(color_, parentColor);
    if (std::exchange(displayedColor_, displayed) == displayed) return;
    onLooksChanged();
    if (cascadeColor_)
        for (const RefPtr<Node> &child : children_) child->updateDisplayedColor(displayed);
}

// Tree.

void Node::addChild(Node *child, int z, int tag) {
    if (!child) return;
    for (const Node *node = this; node; node = node->parent_)
        if (node == child) return; // a node can't stand inside itself
    // Leaving the old parent may drop the last other reference to the child.
    const RefPtr<Node> held = child;
    // Without cleanup, so actions and timers survive the move.
    if (child->parent_) child->parent_->detach(child, false);
    if (tag != InvalidTag) child->tag_ = tag;
    child->z_ = z;
    child->arrival_ = ++arrivals;
    child->parent_ = this;
    children_.emplace_back(child);
    childrenDirty_ = true;
    child->refreshLooks();
    // Comes last, so the hook finds the child linked, ordered and with its final looks.
    if (running_) child->onEnter();
}

void Node::addChild(Node *child, int z, std::string name) {
    if (child) child->name_ = std::move(name);
    addChild(child, z);
}

void Node::removeChild(Node *child, bool cleanup) {
    if (child && child->parent_ == this) detach(child, cleanup);
}
void Node::removeChildByTag(int tag, bool cleanup) { removeChild(getChildByTag(tag), cleanup); }
void Node::removeChildByName(std::string_view name, bool cleanup) { removeChild(getChildByName(name), cleanup); }

void Node::removeAllChildren(bool cleanup) {
    const auto children = children_; // hooks may add and remove
    for (const RefPtr<Node> &child : children) removeChild(child, cleanup);
}

void Node::removeFromParent(bool cleanup) {
    if (parent_) parent_->removeChild(this, cleanup);
}

void Node::detach(Node *child, bool cleanup) {
    // The hooks may drop the last reference to either node, and both are still needed below.
    const RefPtr<Node> self = this, held = child;
    // The child exits while it still has its parent, so its hooks can reach the tree it leaves.
    if (child->running_) child->onExit();
    if (cleanup) child->cleanup();
    if (child->parent_ != this) return; // its own hooks moved it on
    child->parent_ = nullptr;
    const auto place = std::find(children_.begin(), children_.end(), held);
    if (place != children_.end()) children_.erase(place);
    child->refreshLooks();
}

void Node::reorderChild(Node *child, int z) {
    if (!child) return;
    child->z_ = z;
    // A fresh number puts the child in front of siblings with the same z, even if its z hasn't
    // changed.
    child->arrival_ = ++arrivals;
    childrenDirty_ = true;
}

void Node::setLocalZOrder(int z) {
    if (parent_)
        parent_->reorderChild(this, z);
    else
        z_ = z;
}

Node *Node::getChildByTag(int tag) const {
    for (const RefPtr<Node> &child : children_)
        if (child->tag_ == tag) return child;
    return nullptr;
}
Node *Node::getChildByName(std::string_view name) const {
    for (const RefPtr<Node> &child : children_)
        if (child->name_ == name) return child;
    return nullptr;
}

// Sorting waits until the next visit, so many changes cost one sort. Arrival numbers break ties,
// so it doesn't matter that std::sort isn't stable.
void Node::sortChildren() {
    if (!std::exchange(childrenDirty_, false)) return;
    std::sort(children_.begin(), children_.end(), [](const RefPtr<Node> &a, const RefPtr<Node> &b) {
        return a->z_ != b->z_ ? a->z_ < b->z_ : a->arrival_ < b->arrival_;
    });
}

// Children with a negative z are drawn before their parent.
bool Node::drawsAfter(const Node *a, const Node *b) {
    const auto depth = [](const Node *node) {
        int levels = 0;
        while ((node = node->parent_)) ++levels;
        return levels;
    };
    // Lifts the deeper node to the other's level, then both together until they meet. What is left
    // in belowA and belowB are the siblings under the common ancestor, and their order decides. If
    // one is null, that node is itself the ancestor, and the sign of the other branch's z decides.
    int da = depth(a), db = depth(b);
    const Node *belowA = nullptr, *belowB = nullptr; // where each came from on the way up
    for (; da > db; --da) belowA = std::exchange(a, a->parent_);
    for (; db > da; --db) belowB = std::exchange(b, b->parent_);
    for (; a != b; a = a->parent_, b = b->parent_) {
        belowA = a;
        belowB = b;
    }
    if (!belowA && !belowB) return false;
    if (!belowB) return belowA->z_ >= 0;
    if (!belowA) return belowB->z_ < 0;
    return belowA->z_ != belowB->z_ ? belowA->z_ > belowB->z_ : belowA->arrival_ > belowB->arrival_;
}

// Hooks.

void Node::onEnter() {
    // Set before the children are visited, so a child added by a hook enters at once in
    // addChild(); the loop then skips it as already running.
    running_ = true;
    if (children_.empty()) return;
    const auto children = children_; // a child may add and remove its neighbours
    for (const RefPtr<Node> &child : children)
        if (child->parent_ == this && running_ && !child->running_) child->onEnter();
}

void Node::onExit() {
    // Cleared first, so a child added by a hook during the exit isn't entered.
    running_ = false;
    if (children_.empty()) return;
    const auto children = children_;
    for (const RefPtr<Node> &child : children)
        if (child->parent_ == this && child->running_) child->onExit();
}

void Node::cleanup() {
    stopAllActions();
    unscheduleAll();
    if (children_.empty()) return;
    const auto children = children_;
    for (const RefPtr<Node> &child : children) child->cleanup();
}

// Actions and timers.

Action *Node::runAction(Action *action, int tag) {
    if (!action) return nullptr;
    if (tag != InvalidTag) action->setTag(tag);
    // Tells stopAllActions() and the destructor that the action manager has to be asked.
    acts_ = true;
    actions().add(action, this);
    return action;
}
void Node::stopAllActions() {
    if (acts_) actions().removeAll(this);
}
void Node::stopActionByTag(int tag) { actions().removeByTag(this, tag); }
Action *Node::getActionByTag(int tag) const { return actions().byTag(this, tag); }
int Node::getNumberOfRunningActions() const { return actions().count(this); }

void Node::scheduleUpdate(int priority) {
    // The call holds a plain pointer to the node, so it must not run after the node is gone.
    scheduler().scheduleUpdate(this, priority, [this](float dt) { update(dt); });
}
void Node::unscheduleUpdate() { scheduler().unscheduleUpdate(this); }
void Node::schedule(std::string key, std::function<void(float)> call, float interval, int times, float delay) {
    scheduler().schedule(this, std::move(key), std::move(call), interval, times, delay);
}
// One run after the delay, with the elapsed time dropped. An empty function schedules nothing.
void Node::scheduleOnce(std::string key, float delay, std::function<void()> call) {
    if (call)
        schedule(
            std::move(key), [call = std::move(call)](float) { call(); }, 0, 1, delay);
}
void Node::unschedule(std::string_view key) { scheduler().unschedule(this, key); }
void Node::unscheduleAll() { scheduler().unscheduleAll(this); }
// Sets this node's flag only; the children keep their own.
void Node::pause() { paused_ = true; }
void Node::resume() { paused_ = false; }

// Drawing.

void Node::visit(Renderer &renderer, const Transform &parent) {
    if (!isVisible()) return;
    sortChildren();
    const Transform transform = parent * getNodeToParentTransform();
    std::size_t i = 0;
    // Children with negative z go behind the node's own drawing and the rest in front. This needs
    // the sorted order, and the index carries over from one loop to the next.
    for (; i < children_.size() && children_[i]->z_ < 0; ++i) children_[i]->visit(renderer, transform);
    draw(renderer, transform);
    for (; i < children_.size(); ++i) children_[i]->visit(renderer, transform);
}
