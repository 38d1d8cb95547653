#pragma once

#include "platform/action/Action.h"
#include "platform/base/Geometry.h"

#include <functional>
#include <initializer_list>
#include <vector>

class Animation;

struct BezierPath {
    Vec2 end, control1, control2;
};

// The engine's actions, as functions:
//     node->runAction(act::sequence({act::wait(1), act::fadeOut(0.3f), act::removeSelf()}));
// Those that a game action builds on are classes further below.
namespace act {

// Instant.
Action *call(std::function<void()> function);
Action *show();
Action *hide();
Action *flipX(bool on);
Action *place(Vec2 position);
Action *removeSelf(bool cleanup = true);
Action *setScaleTo(float x, float y);

// Timed. The "By" moves start from where the node is then, and two of them add up.
IntervalAction *wait(float duration);
IntervalAction *moveTo(float duration, Vec2 position);
IntervalAction *moveBy(float duration, Vec2 delta);
IntervalAction *scaleTo(float duration, float scale);
IntervalAction *scaleTo(float duration, float x, float y);
IntervalAction *scaleBy(float duration, float x, float y);
IntervalAction *rotateTo(float duration, float degrees); // the short way round
IntervalAction *rotateBy(float duration, float degrees);
IntervalAction *fadeTo(float duration, int opacity);
IntervalAction *fadeIn(float duration);
IntervalAction *fadeOut(float duration);
IntervalAction *tintTo(float duration, Color color);
IntervalAction *jumpTo(float duration, Vec2 position, float height, int jumps);
IntervalAction *jumpBy(float duration, Vec2 delta, float height, int jumps);
IntervalAction *bezierTo(float duration, const BezierPath &path); // absolute points
IntervalAction *bezierBy(float duration, const BezierPath &path); // relative points
IntervalAction *cardinalSplineTo(float duration, std::vector<Vec2> points, float tension);
IntervalAction *progressTo(float duration, float percentage);
IntervalAction *progressFromTo(float duration, float from, float to);
IntervalAction *animate(Animation *animation);

// Together and in turn. Left-over time flows on, and instant steps that follow run in the same frame.
// Null entries are skipped.
Action *sequence(std::initializer_list<Action *> steps);
Action *sequence(const std::vector<Action *> &steps);
Action *together(std::initializer_list<Action *> parts);
Action *together(const std::vector<Action *> &parts);
Action *repeat(Action *inner, int times);
Action *repeatForever(Action *inner);
Action *speed(Action *inner, float factor);
// Makes a sequence or a group fit for an ease; where the ease runs backwards, it waits.
IntervalAction *timed(Action *inner);

// Eases of a timed action.
IntervalAction *easeIn(IntervalAction *inner, float rate);
IntervalAction *easeOut(IntervalAction *inner, float rate);
IntervalAction *easeInOut(IntervalAction *inner, float rate);
IntervalAction *easeSineIn(IntervalAction *inner);
IntervalAction *easeSineOut(IntervalAction *inner);
IntervalAction *easeSineInOut(IntervalAction *inner);
IntervalAction *easeCubicOut(IntervalAction *inner);
IntervalAction *easeBackIn(IntervalAction *inner);
IntervalAction *easeBackOut(IntervalAction *inner);
IntervalAction *easeBounceOut(IntervalAction *inner);
IntervalAction *easeElasticOut(IntervalAction *inner, float period = 0.3f);
IntervalAction *easeWith(IntervalAction *inner, std::function<float(float)> curve);

} // namespace act

// How far others moved the node while an action moves it: so two moves add up.
class Drift {
public:
    void start(Node *node);
    void place(Node *node, Vec2 position); // where the action alone would have it

private:
    Vec2 last_, sum_;
};

// Bases for the game's own actions.
class MoveTo : public IntervalAction {
public:
    bool init(float duration, Vec2 position);
    void start(Node *target) override;
    void step(float t) override;
    Action *clone() const override;

private:
    Vec2 from_, to_;
    Drift drift_;
};

class BezierTo : public IntervalAction {
public:
    bool init(float duration, const BezierPath &path);
    void start(Node *target) override;
    void step(float t) override;
    Action *clone() const override;

protected:
    BezierPath path_;

private:
    Vec2 from_;
    Drift drift_;
};

class CardinalSplineTo : public IntervalAction {
public:
    bool init(float duration, std::vector<Vec2> points, float tension); // refuses an empty list
    void start(Node *target) override;
    void step(float t) override;
    Action *clone() const override;

protected:
    std::vector<Vec2> points_;
    float tension_ = 0;

private:
    Drift drift_;
};

// Bends the time of the action inside.
class Ease : public IntervalAction {
public:
    bool init(IntervalAction *inner, std::function<float(float)> curve);
    void start(Node *target) override;
    void stop() override;
    void cancel() override;
    void step(float t) override;
    Action *clone() const override;
    Action *reverse() const override;

protected:
    RefPtr<IntervalAction> inner_;
    std::function<float(float)> curve_;
};

// Point of a cardinal spline between p1 and p2.
Vec2 cardinalSplineAt(Vec2 p0, Vec2 p1, Vec2 p2, Vec2 p3, float tension, float t);
