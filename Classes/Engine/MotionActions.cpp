/*
 * Moves nodes along lines, curves, spirals and circles, and turns many of them to face their way.
 * The facing actions let the base class place the node first, then derive the rotation from the
 * last position and the new one, so that order matters in each step. Streak variants also restart
 * the sparkles when they start. The easing and shaking actions at the end change timing or
 * position without any facing.
 */
#include "Engine/MotionActions.h"

#include "Engine/StreakSprite.h"
#include "platform/base/Clock.h"

#include <cmath>
#include <numbers>

namespace {

constexpr float Pi = std::numbers::pi_v<float>;
constexpr float DegreesPerRadian = 180 / Pi;

// In radians, counterclockwise from rightwards.
float bearing(Vec2 from, Vec2 to) { return std::atan2(to.y - from.y, to.x - from.x); }
Vec2 onCircle(float angle, float radius) { return {radius * std::cos(angle), radius * std::sin(angle)}; }

void restartSparkles(Node *target) {
    const auto *star = dynamic_cast<StreakSprite *>(target);
    if (star && star->getSparkles()) star->getSparkles()->resetSystem();
}

} // namespace

// The control points lie to the right of the straight way, as seen by the traveller. From (0, 0)
// to (100, 0) they are (0, -50) and about (32.5, -56.3), so the node first sets out at a right
// angle to its goal. With no distance all points coincide.
BezierPath swingOut(Vec2 from, Vec2 to) {
    const float distance = from.distance(to);
    const float angle = distance > 0 ? bearing(from, to) : 0;
    return {to, from + onCircle(angle - Pi / 2, 0.5f * distance), from + onCircle(angle - Pi / 3, 0.65f * distance)};
}

// Node rotation grows clockwise and a bearing counterclockwise, hence the subtraction. rightward
// is the rotation for a move to the right: with 90, a move straight up gives 0 and one to the left
// gives -90. Equal points have no direction, so the current rotation stays.
float Facing::heading(Vec2 from, Vec2 to, float current, float rightward) {
    return from == to ? current : rightward - bearing(from, to) * DegreesPerRadian;
}

// Turns the node before it has moved, so that it does not show its old rotation until the first
// step.
void Facing::start(Node *node, Vec2 next) {
    last_ = node->getPosition();
    node->setRotation(heading(last_, next, node->getRotation(), rightward_));
}

// Call it after the node has been moved: the heading is that of the way covered since the last
// call.
void Facing::follow(Node *node) {
    const Vec2 now = node->getPosition();
    node->setRotation(heading(last_, now, node->getRotation(), rightward_));
    last_ = now;
}

StreakMoveTo *StreakMoveTo::create(float duration, Vec2 position) {
    return createRef<StreakMoveTo>(duration, position);
}
bool StreakMoveTo::init(float duration, Vec2 position) {
    aim_ = position;
    return MoveTo::init(duration, position);
}
void StreakMoveTo::start(Node *target) {
    MoveTo::start(target);
    // A straight line has one heading, so a temporary is enough and no step has to follow it.
    Facing().start(target, aim_);
    restartSparkles(target);
}

JuiceBezierTo *JuiceBezierTo::create(float duration, const BezierPath &path) {
    return createRef<JuiceBezierTo>(duration, path);
}
void JuiceBezierTo::start(Node *target) {
    BezierTo::start(target);
    // A Bezier curve leaves its start towards the first control point.
    facing_.start(target, path_.control1);
}
void JuiceBezierTo::step(float t) {
    BezierTo::step(t);
    facing_.follow(getTarget());
}

StreakBezierTo *StreakBezierTo::create(float duration, const BezierPath &path) {
    return createRef<StreakBezierTo>(duration, path);
}
void StreakBezierTo::start(Node *target) {
    JuiceBezierTo::start(target);
    restartSparkles(target);
}

BezierEase *BezierEase::create(float duration, float rate, const BezierPath &path) {
    return createRef<BezierEase>(duration, rate, path);
}
bool BezierEase::init(float duration, float rate, const BezierPath &path) {
    rate_ = rate;
    return BezierTo::init(duration, path);
}
// Quick at first, then slowing down to the end, with both parts meeting at t = rate. With rate
// 0.5, t = 0.25 gives about 0.27, 0.5 gives 0.5 and 0.75 gives about 0.84.
float BezierEase::bend(float rate, float t) {
    // The test for rate > 0 avoids dividing by zero. A rate of 1 keeps every t up to 1 in this
    // branch, away from the division by 1 - rate below.
    if (rate > 0 && rate >= t) return rate * std::pow(t / rate, 0.9f);
    return 1 - (1 - t) * std::pow((1 - t) / (1 - rate), 0.6f);
}
void BezierEase::step(float t) { BezierTo::step(bend(rate_, t)); }

StreakBezierEase *StreakBezierEase::create(float duration, float rate, const BezierPath &path) {
    return createRef<StreakBezierEase>(duration, rate, path);
}
void StreakBezierEase::start(Node *target) {
    BezierEase::start(target);
    // BezierEase does not turn its target, so both the start and the steps do it here.
    facing_.start(target, path_.control1);
    restartSparkles(target);
}
void StreakBezierEase::step(float t) {
    BezierEase::step(t);
    facing_.follow(getTarget());
}

ParticleLineBezierTo *ParticleLineBezierTo::create(float duration, const BezierPath &path) {
    return createRef<ParticleLineBezierTo>(duration, path);
}
void ParticleLineBezierTo::start(Node *target) {
    BezierTo::start(target);
    last_ = target->getPosition();
    turn(path_.control1);
}
void ParticleLineBezierTo::step(float t) {
    BezierTo::step(t);
    // Turned before last_ is replaced, since the heading needs the earlier position.
    turn(getTarget()->getPosition());
    last_ = getTarget()->getPosition();
}
// Turns the particles instead of the node; a target that is no particle system still moves but is
// not turned.
void ParticleLineBezierTo::turn(Vec2 next) {
    auto *effect = dynamic_cast<CustomParticleSystemQuad *>(getTarget());
    if (!effect) return;
    const float spin = Facing::heading(last_, next, effect->getStartSpin());
    // Equal spins at both ends keep a particle from rotating during its life.
    effect->setStartSpin(spin);
    effect->setEndSpin(spin);
}

SpriteCardinalSplineTo *SpriteCardinalSplineTo::create(float duration, std::vector<Vec2> points, float tension,
                                                       float angleOffset) {
    return createRef<SpriteCardinalSplineTo>(duration, std::move(points), tension, angleOffset);
}
bool SpriteCardinalSplineTo::initWithDuration(float duration, std::vector<Vec2> points, float tension,
                                              float angleOffset) {
    facing_ = Facing(angleOffset);
    return CardinalSplineTo::init(duration, std::move(points), tension);
}
void SpriteCardinalSplineTo::start(Node *target) {
    CardinalSplineTo::start(target);
    // Without a second point the node's own place is passed, which leaves the rotation as it is.
    facing_.start(target, points_.size() > 1 ? points_[1] : target->getPosition());
}
void SpriteCardinalSplineTo::step(float t) {
    CardinalSplineTo::step(t);
    facing_.follow(getTarget());
}

SpiralAction *SpiralAction::create(float duration, Vec2 centre, float degrees) {
    return createRef<SpiralAction>(duration, centre, degrees);
}
bool SpiralAction::init(float duration, Vec2 centre, float degrees) {
    centre_ = centre;
    turn_ = degrees / DegreesPerRadian;
    return IntervalAction::init(duration);
}
void SpiralAction::start(Node *target) {
    IntervalAction::start(target);
    // Angle and radius come from where the target stands, so the spiral begins without a jump.
    startAngle_ = bearing(centre_, target->getPosition());
    startRadius_ = centre_.distance(target->getPosition());
}
void SpiralAction::step(float t) {
    // The radius shrinks evenly to 0 at the centre. From 100 to the right of it with a turn of 180
    // degrees, t = 0.5 lies 50 straight above the centre.
    getTarget()->setPosition(centre_ + onCircle(startAngle_ + turn_ * t, startRadius_ * (1 - t)));
}

CircleMove *CircleMove::create(float duration, Vec2 centre, float radius, float startAngle) {
    return createRef<CircleMove>(duration, centre, radius, startAngle);
}
bool CircleMove::initWithDuration(float duration, Vec2 centre, float radius, float startAngle) {
    centre_ = centre;
    radius_ = radius;
    startAngle_ = startAngle;
    return IntervalAction::init(duration);
}
void CircleMove::start(Node *target) {
    IntervalAction::start(target);
    // Passing its own position only records it; the node turns from the first step on.
    facing_.start(target, target->getPosition());
}
void CircleMove::step(float t) {
    getTarget()->setPosition(centre_ + getCenterOffsetPoint(t));
    facing_.follow(getTarget());
}
Action *CircleMove::clone() const { return create(duration_, centre_, radius_, startAngle_); }
// One full counterclockwise turn, with the start angle in radians. From angle 0 and radius 10, t =
// 0.25 gives (0, 10).
Vec2 CircleMove::getCenterOffsetPoint(float t) const { return onCircle(2 * Pi * t + startAngle_, radius_); }

MyEaseElasticOut *MyEaseElasticOut::create(IntervalAction *inner, float period, float decay) {
    return createRef<MyEaseElasticOut>(inner, period, decay);
}
bool MyEaseElasticOut::initWithAction(IntervalAction *inner, float period, float decay) {
    return Ease::init(
        inner, [=](float t) { return std::pow(2.0f, -decay * t) * std::sin((t - period / 4) * 2 * Pi / period) + 1; });
}

Shake *Shake::create(float duration, float strength) { return create(duration, strength, strength); }
Shake *Shake::create(float duration, float strengthX, float strengthY, float rotationStrength) {
    return createRef<Shake>(duration, strengthX, strengthY, rotationStrength);
}
bool Shake::initWithAction(float duration, float strengthX, float strengthY, float rotationStrength) {
    strength_ = {strengthX, strengthY};
    rotationStrength_ = rotationStrength;
    return IntervalAction::init(duration);
}
void Shake::start(Node *target) {
    IntervalAction::start(target);
    position_ = target->getPosition();
    rotation_ = target->getRotation();
}
void Shake::step(float) {
    // Maps 0 to 1 onto -strength to strength: with strength 5, a draw of 0.75 gives 2.5.
    const auto random = [](float strength) { return strength * (2 * Dice::next01() - 1); };
    const float x = random(strength_.x), y = random(strength_.y);
    // Measured from the saved position, so the offsets do not add up over the steps.
    getTarget()->setPosition(position_ + Vec2(x, y));
    getTarget()->setRotation(random(rotationStrength_));
}
void Shake::restore() {
    if (!getTarget()) return;
    getTarget()->setPosition(position_);
    getTarget()->setRotation(rotation_);
}
void Shake::stop() {
    // Needs the target, so it goes before the base class ends the action; cancel() keeps the same
    // order.
    restore();
    IntervalAction::stop();
}
void Shake::cancel() {
    restore();
    IntervalAction::cancel();
}
