/*
 * Bends the course of a timed action by passing its t through a curve. Ease takes its length from
 * the inner action and drives it through step alone, so the inner advance is not used. Start, stop
 * and cancel are handed on, since the inner action needs its target and its own clean-up. The
 * functions in act differ only in the curve they supply.
 */
#include "platform/action/Actions.h"

#include <numbers>

namespace {

constexpr float Pi = std::numbers::pi_v<float>;
constexpr float Overshoot = 1.70158f; // a tenth beyond the end

// The arcs stand from last to first, so the first whose start is not beyond t is the right one. At
// t = 0.5 that is the third: 7.5625 * 0.04545² + 0.75 = 0.7656.
float bounceOut(float t) {
    // Start of the arc, its middle, the height left open at its top.
    constexpr float Arcs[][3] = {
        {2.5f / 2.75f, 2.625f / 2.75f, 0.984375f},
        {2.0f / 2.75f, 2.25f / 2.75f, 0.9375f},
        {1.0f / 2.75f, 1.5f / 2.75f, 0.75f},
        {0, 0, 0},
    };
    for (const auto &[from, middle, height] : Arcs)
        if (t >= from) return 7.5625f * (t - middle) * (t - middle) + height;
    return 0;
}

} // namespace

// Null is tested before getDuration is called on it; a null inner action or an empty curve makes
// init fail.
bool Ease::init(IntervalAction *inner, std::function<float(float)> curve) {
    inner_ = inner;
    curve_ = std::move(curve);
    return inner && curve_ && IntervalAction::init(inner->getDuration());
}
void Ease::start(Node *target) {
    IntervalAction::start(target);
    inner_->start(target);
}
void Ease::stop() {
    inner_->stop();
    IntervalAction::stop();
}
void Ease::cancel() {
    inner_->cancel();
    IntervalAction::cancel();
}
// Ends are exact, whatever the curve rounds to.
void Ease::step(float t) { inner_->step(t <= 0 || t >= 1 ? t : curve_(t)); }
// The cast gives null if the copy is missing or is not a timed action, and init then refuses it.
Action *Ease::clone() const { return createRef<Ease>(dynamic_cast<IntervalAction *>(inner_->clone()), curve_); }
// The curve is kept as it is, not mirrored: an action that starts slowly also starts slowly in
// reverse.
Action *Ease::reverse() const { return createRef<Ease>(dynamic_cast<IntervalAction *>(inner_->reverse()), curve_); }

namespace act {

IntervalAction *easeWith(IntervalAction *inner, std::function<float(float)> curve) {
    return createRef<Ease>(inner, std::move(curve));
}
IntervalAction *easeIn(IntervalAction *inner, float rate) {
    return easeWith(inner, [rate](float t) { return std::pow(t, rate); });
}
IntervalAction *easeOut(IntervalAction *inner, float rate) {
    return easeWith(inner, [rate](float t) { return std::pow(t, 1 / rate); });
}
IntervalAction *easeInOut(IntervalAction *inner, float rate) {
    return easeWith(inner, [rate](float t) {
        return t < 0.5f ? 0.5f * std::pow(2 * t, rate) : 1 - 0.5f * std::pow(2 - 2 * t, rate);
    });
}
IntervalAction *easeSineIn(IntervalAction *inner) {
    return easeWith(inner, [](float t) { return 1 - std::cos(t * Pi / 2); });
}
IntervalAction *easeSineOut(IntervalAction *inner) {
    return easeWith(inner, [](float t) { return std::sin(t * Pi / 2); });
}
IntervalAction *easeSineInOut(IntervalAction *inner) {
    return easeWith(inner, [](float t) { return (1 - std::cos(t * Pi)) / 2; });
}
IntervalAction *easeCubicOut(IntervalAction *inner) {
    return easeWith(inner, [](float t) { return 1 + (t - 1) * (t - 1) * (t - 1); });
}
// Falls below 0 at first, about -0.088 at t = 0.5, so the inner step must cope with values outside
// 0 to 1.
IntervalAction *easeBackIn(IntervalAction *inner) {
    return easeWith(inner, [](float t) { return t * t * ((Overshoot + 1) * t - Overshoot); });
}
IntervalAction *easeBackOut(IntervalAction *inner) {
    return easeWith(inner, [](float t) {
        const float s = t - 1;
        return s * s * ((Overshoot + 1) * s + Overshoot) + 1;
    });
}
IntervalAction *easeBounceOut(IntervalAction *inner) { return easeWith(inner, bounceOut); }
// The shift by a quarter period makes the curve start at 0. The period divides, so it must not be
// 0.
IntervalAction *easeElasticOut(IntervalAction *inner, float period) {
    return easeWith(inner, [period](float t) {
        return std::pow(2.0f, -10 * t) * std::sin((t - period / 4) * 2 * Pi / period) + 1;
    });
}

} // namespace act
