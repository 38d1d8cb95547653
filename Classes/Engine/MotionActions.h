#pragma once

#include "platform/action/Actions.h"

// Moves that turn the node to face its way, and other motions of the game's own.

// A way that swings out to the right of the straight line.
BezierPath swingOut(Vec2 from, Vec2 to);

// Looks back from where a node is to where it was. Its picture points up; with another angle than 90 that
// angle is the rotation of a node that goes to the right.
class Facing {
public:
    explicit Facing(float rightward = 90) : rightward_(rightward) {}
    void start(Node *node, Vec2 next); // faces where it will go
    void follow(Node *node);
    // The rotation that faces from one point to another; a standstill keeps `current`.
    static float heading(Vec2 from, Vec2 to, float current, float rightward = 90);

private:
    float rightward_;
    Vec2 last_;
};

// Straight on, with a StreakSprite's sparkles.
class StreakMoveTo : public MoveTo {
public:
    static StreakMoveTo *create(float duration, Vec2 position);
    bool init(float duration, Vec2 position);
    void start(Node *target) override;

private:
    Vec2 aim_;
};

// Any node.
class JuiceBezierTo : public BezierTo {
public:
    static JuiceBezierTo *create(float duration, const BezierPath &path);
    void start(Node *target) override;
    void step(float t) override;

private:
    Facing facing_;
};

// The same, with a StreakSprite's sparkles.
class StreakBezierTo : public JuiceBezierTo {
public:
    static StreakBezierTo *create(float duration, const BezierPath &path);
    void start(Node *target) override;
};

// Quick until `rate` of the way, which it reaches after that part of the time, then slowing down.
class BezierEase : public BezierTo {
public:
    static BezierEase *create(float duration, float rate, const BezierPath &path);
    bool init(float duration, float rate, const BezierPath &path);
    void step(float t) override;
    static float bend(float rate, float t);

private:
    float rate_ = 1;
};

class StreakBezierEase : public BezierEase {
public:
    static StreakBezierEase *create(float duration, float rate, const BezierPath &path);
    void start(Node *target) override;
    void step(float t) override;

private:
    Facing facing_;
};

// For a particle effect: new particles lie along the way, those in flight stay as they are.
class ParticleLineBezierTo : public BezierTo {
public:
    static ParticleLineBezierTo *create(float duration, const BezierPath &path);
    void start(Node *target) override;
    void step(float t) override;

private:
    void turn(Vec2 next);
    Vec2 last_;
};

// The offset is the rotation, in degrees, of a node that goes to the right.
class SpriteCardinalSplineTo : public CardinalSplineTo {
public:
    static SpriteCardinalSplineTo *create(float duration, std::vector<Vec2> points, float tension, float angleOffset);
    bool initWithDuration(float duration, std::vector<Vec2> points, float tension, float angleOffset);
    bool init(float duration, std::vector<Vec2> points, float tension, float angleOffset) {
        return initWithDuration(duration, std::move(points), tension, angleOffset);
    }
    void start(Node *target) override;
    void step(float t) override;

private:
    Facing facing_;
};

// Winds into the centre, counter-clockwise for positive degrees.
class SpiralAction : public IntervalAction {
public:
    static SpiralAction *create(float duration, Vec2 centre, float degrees);
    bool init(float duration, Vec2 centre, float degrees);
    void start(Node *target) override;
    void step(float t) override;

private:
    Vec2 centre_;
    float turn_ = 0, startAngle_ = 0, startRadius_ = 0; // radians
};

// Once round, counter-clockwise, facing its way.
class CircleMove : public IntervalAction {
public:
    static CircleMove *create(float duration, Vec2 centre, float radius, float startAngle); // radians
    bool initWithDuration(float duration, Vec2 centre, float radius, float startAngle);
    bool init(float duration, Vec2 centre, float radius, float startAngle) {
        return initWithDuration(duration, centre, radius, startAngle);
    }
    void start(Node *target) override;
    void step(float t) override;
    Action *clone() const override;
    Vec2 getCenterOffsetPoint(float t) const;

private:
    Vec2 centre_;
    float radius_ = 0, startAngle_ = 0;
    Facing facing_;
};

// An elastic ease-out that settles as fast as its decay says; the usual one has 10.
class MyEaseElasticOut : public Ease {
public:
    static MyEaseElasticOut *create(IntervalAction *inner, float period, float decay);
    bool initWithAction(IntervalAction *inner, float period, float decay);
    bool init(IntervalAction *inner, float period, float decay) { return initWithAction(inner, period, decay); }
};

// Trembles about its place and comes back to it, however the action ends.
class Shake : public IntervalAction {
public:
    static Shake *create(float duration, float strength);
    static Shake *create(float duration, float strengthX, float strengthY, float rotationStrength = 0);
    bool initWithAction(float duration, float strengthX, float strengthY, float rotationStrength);
    bool init(float duration, float strengthX, float strengthY, float rotationStrength) {
        return initWithAction(duration, strengthX, strengthY, rotationStrength);
    }
    void start(Node *target) override;
    void step(float t) override;
    void stop() override;
    void cancel() override;

private:
    void restore();
    Vec2 position_, strength_;
    float rotation_ = 0, rotationStrength_ = 0;
};
