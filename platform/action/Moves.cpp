/*
 * Moves a node along lines, hops, Bézier curves and splines. Each step works out where the action
 * alone would have the node and leaves the placing to Drift, which adds what others moved it
 * meanwhile. Start must therefore set up the drift before the first step. The "To" classes keep
 * absolute points, while MoveBy takes any path given as an offset and adds it to the starting
 * position.
 */
#include "platform/action/Actions.h"

#include <algorithm>

// Actions that move a node along a path.

namespace {

// The four weights add up to 1; at t = 0.5 they are 1/8, 3/8, 3/8 and 1/8. At t = 1 only the end
// point counts.
Vec2 bezierAt(Vec2 from, const BezierPath &path, float t) {
    const float s = 1 - t;
    return from * (s * s * s) + path.control1 * (3 * t * s * s) + path.control2 * (3 * t * t * s) +
           path.end * (t * t * t);
}

// Every hop is a parabola with its top at half way. For height 30 and 2 jumps, t = 0.25 is the
// middle of the first hop and gives 30; t = 0.625 is a quarter into the second and gives 22.5. At
// t = 1 the node is down again.
float jumpHeight(float height, int jumps, float t) {
    const float hop = t * static_cast<float>(jumps);
    const float part = hop - std::floor(hop);
    return height * 4 * part * (1 - part);
}

// A path given as the way from its start.
class MoveBy : public IntervalAction {
public:
    using Path = std::function<Vec2(float t)>;

    bool init(float duration, Path path) {
        path_ = std::move(path);
        return IntervalAction::init(duration);
    }
    void start(Node *target) override {
        IntervalAction::start(target);
        drift_.start(target);
        from_ = target->getPosition();
    }
    void step(float t) override { drift_.place(getTarget(), from_ + path_(t)); }
    Action *clone() const override { return createRef<MoveBy>(duration_, path_); }
    // Runs the path backwards and shifts it so that it starts at no offset. For a delta of 10, t =
    // 0.25 gives 7.5 - 10 = -2.5, and the end is -10.
    Action *reverse() const override {
        return createRef<MoveBy>(duration_, [path = path_](float t) { return path(1 - t) - path(1); });
    }

private:
    Path path_;
    Vec2 from_;
    Drift drift_;
};

class JumpTo : public IntervalAction {
public:
    bool init(float duration, Vec2 position, float height, int jumps) {
        to_ = position;
        height_ = height;
        jumps_ = jumps;
        return IntervalAction::init(duration);
    }
    void start(Node *target) override {
        IntervalAction::start(target);
        drift_.start(target);
        from_ = target->getPosition();
    }
    void step(float t) override {
        drift_.place(getTarget(), from_ * (1 - t) + to_ * t + Vec2(0, jumpHeight(height_, jumps_, t)));
    }
    Action *clone() const override { return createRef<JumpTo>(duration_, to_, height_, jumps_); }

private:
    Vec2 from_, to_;
    float height_ = 0;
    int jumps_ = 1;
    Drift drift_;
};

} // namespace

// Must come before the first place, or an old position would count as movement by others.
void Drift::start(Node *node) {
    last_ = node->getPosition();
    sum_ = {};
}

// Whatever changed since the last call was done by others. If this action put the node at (10, 0)
// and another moved it by (0, 3), then placing it at (20, 0) sets (20, 3). A move "to" a point
// thus ends there plus the drift.
void Drift::place(Node *node, Vec2 position) {
    sum_ += node->getPosition() - last_;
    node->setPosition(position + sum_);
    // Read back, not taken from the sum, so that a position the node altered when it was set does
    // not count as drift.
    last_ = node->getPosition();
}

bool MoveTo::init(float duration, Vec2 position) {
    to_ = position;
    return IntervalAction::init(duration);
}
void MoveTo::start(Node *target) {
    IntervalAction::start(target);
    drift_.start(target);
    from_ = target->getPosition();
}
void MoveTo::step(float t) { drift_.place(getTarget(), from_ * (1 - t) + to_ * t); }
Action *MoveTo::clone() const { return createRef<MoveTo>(duration_, to_); }

bool BezierTo::init(float duration, const BezierPath &path) {
    path_ = path;
    return IntervalAction::init(duration);
}
void BezierTo::start(Node *target) {
    IntervalAction::start(target);
    drift_.start(target);
    from_ = target->getPosition();
}
// Both control points and the end are absolute here; only the first point comes from the node.
void BezierTo::step(float t) { drift_.place(getTarget(), bezierAt(from_, path_, t)); }
Action *BezierTo::clone() const { return createRef<BezierTo>(duration_, path_); }

bool CardinalSplineTo::init(float duration, std::vector<Vec2> points, float tension) {
    points_ = std::move(points);
    tension_ = tension;
    return !points_.empty() && IntervalAction::init(duration);
}
// The node's position is not part of the curve: the path begins at the first point, and a node
// that stands elsewhere jumps there.
void CardinalSplineTo::start(Node *target) {
    IntervalAction::start(target);
    drift_.start(target);
}
// Each piece between two points gets the same share of t, however long it is. With 4 points, t =
// 0.5 is 1.5 pieces along: half way through piece 1. At t = 1 the piece is held at 2 and its own t
// is 1, which is exactly the last point. A single point gives piece 0 and stays there.
void CardinalSplineTo::step(float t) {
    const int last = static_cast<int>(points_.size()) - 1;
    const float along = t * static_cast<float>(last);
    const int piece = std::clamp(static_cast<int>(along), 0, std::max(last - 1, 0));
    // The end points stand in for the neighbours they lack, as the spline needs one on either
    // side.
    const auto point = [&](int i) { return points_[std::clamp(i, 0, last)]; };
    drift_.place(getTarget(), cardinalSplineAt(point(piece - 1), point(piece), point(piece + 1), point(piece + 2),
                                               tension_, along - static_cast<float>(piece)));
}
Action *CardinalSplineTo::clone() const { return createRef<CardinalSplineTo>(duration_, points_, tension_); }

// Gives p1 at t = 0 and p2 at t = 1, so that pieces join. p0 and p3 only bend the way between: at
// tension 1 their weights are 0 and it is straight, at tension 0 it is a Catmull-Rom spline.
Vec2 cardinalSplineAt(Vec2 p0, Vec2 p1, Vec2 p2, Vec2 p3, float tension, float t) {
    const float s = (1 - tension) / 2, t2 = t * t, t3 = t2 * t;
    return p0 * (s * (-t3 + 2 * t2 - t)) + p1 * (s * (t2 - t3) + 2 * t3 - 3 * t2 + 1) +
           p2 * (s * (t3 - 2 * t2 + t) - 2 * t3 + 3 * t2) + p3 * (s * (t3 - t2));
}

namespace act {

IntervalAction *moveTo(float duration, Vec2 position) { return createRef<MoveTo>(duration, position); }
IntervalAction *moveBy(float duration, Vec2 delta) {
    return createRef<MoveBy>(duration, [delta](float t) { return delta * t; });
}
IntervalAction *jumpTo(float duration, Vec2 position, float height, int jumps) {
    return createRef<JumpTo>(duration, position, height, jumps);
}
IntervalAction *jumpBy(float duration, Vec2 delta, float height, int jumps) {
    return createRef<MoveBy>(duration, [=](float t) { return delta * t + Vec2(0, jumpHeight(height, jumps, t)); });
}
IntervalAction *bezierTo(float duration, const BezierPath &path) { return createRef<BezierTo>(duration, path); }
IntervalAction *bezierBy(float duration, const BezierPath &path) {
    // The points are offsets, which MoveBy adds to the position it finds at start.
    return createRef<MoveBy>(duration, [path](float t) { return bezierAt({}, path, t); });
}
IntervalAction *cardinalSplineTo(float duration, std::vector<Vec2> points, float tension) {
    return createRef<CardinalSplineTo>(duration, std::move(points), tension);
}

} // namespace act
