/*
 * Changes a node's scale, rotation, opacity or colour evenly over time, or just lets time pass.
 * One class serves all four properties: a table of function pointers for each tells how to read
 * it, write it and combine it with a relative amount. Its start reads the node and fixes both
 * ends, and each step blends between them and writes the result. The functions in act choose the
 * table and pack their arguments into a Value, whose unused places stay zero.
 */
#include "platform/action/Actions.h"

#include <algorithm>
#include <array>

// Timed changes of one property of a node.

namespace {

class Wait : public IntervalAction {
public:
    void step(float) override {}
    Action *clone() const override { return createRef<Wait>(duration_); }
    Action *reverse() const override { return clone(); }
};

using Value = std::array<float, 3>;

// How a property is read and written, and what "by" means for it.
struct Property {
    Value (*get)(const Node &);
    void (*set)(Node &, const Value &);
    // Null, like opposite, where a property has no relative form. Change calls the two only when
    // relative_ is set.
    Value (*target)(const Value &from, const Value &by);
    Value (*opposite)(const Value &by);
};

// Rounds, then clamps. An ease such as easeBackOut can push t past 1: a fade from 0 to 255 at t =
// 1.04 asks for 265, which would wrap to 9 without the clamp.
std::uint8_t byte(float value) { return static_cast<std::uint8_t>(std::clamp(std::lround(value), 0L, 255L)); }

constexpr Property Scale = {
    [](const Node &node) {
        return Value{node.getScaleX(), node.getScaleY()};
    },
    [](Node &node, const Value &v) { node.setScale(v[0], v[1]); },
    [](const Value &from, const Value &by) {
        return Value{from[0] * by[0], from[1] * by[1]};
    },
    [](const Value &by) {
        // Undoes a factor, so 2 becomes 0.5. A factor of 0 has no inverse and gives 0, which
        // avoids the division.
        return Value{by[0] != 0 ? 1 / by[0] : 0, by[1] != 0 ? 1 / by[1] : 0};
    },
};
constexpr Property Rotation = {
    [](const Node &node) { return Value{node.getRotation()}; },
    [](Node &node, const Value &v) { node.setRotation(v[0]); },
    [](const Value &from, const Value &by) { return Value{from[0] + by[0]}; },
    [](const Value &by) { return Value{-by[0]}; },
};
constexpr Property Opacity = {
    [](const Node &node) { return Value{static_cast<float>(node.getOpacity())}; },
    [](Node &node, const Value &v) { node.setOpacity(byte(v[0])); },
    nullptr,
    nullptr,
};
constexpr Property Tint = {
    [](const Node &node) {
        const Color c = node.getColor();
        return Value{static_cast<float>(c.r), static_cast<float>(c.g), static_cast<float>(c.b)};
    },
    [](Node &node, const Value &v) {
        node.setColor({byte(v[0]), byte(v[1]), byte(v[2])});
    },
    nullptr,
    nullptr,
};

class Change : public IntervalAction {
public:
    bool init(float duration, const Property *property, Value value, bool relative) {
        property_ = property;
        value_ = value;
        relative_ = relative;
        return IntervalAction::init(duration);
    }
    // The ends are fixed here and not in init, because the node may change until then. For
    // rotateTo the start is shifted by whole turns: from 350 to 10 the remainder of -340 is 20, so
    // from_ becomes -10 and the node turns 20 degrees forward.
    void start(Node *target) override {
        IntervalAction::start(target);
        from_ = property_->get(*target);
        to_ = relative_ ? property_->target(from_, value_) : value_;
        // The short way round.
        if (property_ == &Rotation && !relative_) from_[0] = to_[0] - std::remainder(to_[0] - from_[0], 360.0f);
    }
    // Writes the value outright and ignores what others wrote since the last step. Two changes of
    // one property therefore do not add up: the later step wins.
    void step(float t) override {
        Value now;
        for (std::size_t i = 0; i < now.size(); ++i) now[i] = from_[i] * (1 - t) + to_[i] * t;
        property_->set(*getTarget(), now);
    }
    Action *clone() const override { return createRef<Change>(duration_, property_, value_, relative_); }
    // Only a relative change knows its way back; an absolute one would need the start value, which
    // is not known before start.
    Action *reverse() const override {
        return relative_ ? createRef<Change>(duration_, property_, property_->opposite(value_), true) : nullptr;
    }

private:
    const Property *property_ = nullptr;
    Value value_{}, from_{}, to_{};
    bool relative_ = false;
};

// The table's address is kept and compared with &Rotation in start, so pass the constant itself,
// not a copy.
IntervalAction *change(float duration, const Property &property, Value value, bool relative = false) {
    return createRef<Change>(duration, &property, value, relative);
}

} // namespace

namespace act {

IntervalAction *wait(float duration) { return createRef<Wait>(duration); }
IntervalAction *scaleTo(float duration, float scale) { return scaleTo(duration, scale, scale); }
IntervalAction *scaleTo(float duration, float x, float y) { return change(duration, Scale, {x, y}); }
IntervalAction *scaleBy(float duration, float x, float y) { return change(duration, Scale, {x, y}, true); }
IntervalAction *rotateTo(float duration, float degrees) { return change(duration, Rotation, {degrees}); }
IntervalAction *rotateBy(float duration, float degrees) { return change(duration, Rotation, {degrees}, true); }
IntervalAction *fadeTo(float duration, int opacity) { return change(duration, Opacity, {static_cast<float>(opacity)}); }
IntervalAction *fadeIn(float duration) { return fadeTo(duration, 255); }
IntervalAction *fadeOut(float duration) { return fadeTo(duration, 0); }
IntervalAction *tintTo(float duration, Color color) {
    return change(duration, Tint,
                  {static_cast<float>(color.r), static_cast<float>(color.g), static_cast<float>(color.b)});
}

} // namespace act
