/*
 * Builds actions out of other actions: in turn, side by side, repeated, at another speed, or
 * wrapped so that an ease can drive them. Each inner action sits in a Part, which starts it on its
 * first run, moves it on and stops it at its end. The time a part leaves over is passed to the
 * next one or back to the caller. Inner code may cancel the whole tree in the middle of a run; the
 * owner's target is then null, and that is the sign to leave at once.
 */
#include "platform/action/Actions.h"

#include <algorithm>

// Sequences, groups, repeats: actions made of actions.

namespace {

// One action inside another.
class Part {
public:
    // Holds a reference to the action, and a state that tells whether start, stop or cancel is
    // still due.
    explicit Part(Action *action = nullptr) : action_(action) {}

    // Moves it on. True when it came to its end, with the unused time in dt; false while it runs, and when
    // the owner was cancelled meanwhile.
    bool run(const Action &owner, float &dt) {
        // Starting late lets an action read the node as the steps before it left it. The state
        // changes before start is called, so that a cancel from inside still reaches the action. A
        // part that is done must be rewound before it runs again.
        if (state_ == Waiting) {
            state_ = Running;
            action_->start(owner.getTarget());
        }
        if (owner.getTarget()) dt = action_->advance(dt);
        // The action may have run a callback that cancelled the owner, so the target is tested
        // again before stop. Once cancelled, an action must not be stopped as well.
        if (!owner.getTarget() || !action_->isDone()) return false;
        state_ = Done;
        action_->stop();
        return owner.getTarget() != nullptr;
    }
    // Leaves the action itself alone; the next run calls its start.
    void rewind() { state_ = Waiting; }
    // Only a running action is told. One that is waiting has not been started, and one that is
    // done has had its stop.
    void cancel() {
        if (state_ == Running) action_->cancel();
        state_ = Waiting;
    }
    bool isDone() const { return state_ == Done; }
    Action *action() const { return action_; }

private:
    RefPtr<Action> action_;
    enum { Waiting, Running, Done } state_ = Waiting;
};

// Common ground of Sequence and Together. No stop is needed here, since each part is stopped by
// its own run when it ends.
class Group : public Action {
public:
    // Nulls are left out, so a list of nothing but nulls makes an empty group, which is valid.
    bool init(const std::vector<Action *> &actions) {
        for (Action *action : actions)
            if (action) parts_.emplace_back(action);
        return true;
    }
    void start(Node *target) override {
        Action::start(target);
        for (Part &part : parts_) part.rewind();
    }
    // The group's own target is cleared first, so that a run further up the call stack sees the
    // cancel when it gets control back.
    void cancel() override {
        Action::cancel();
        for (Part &part : parts_) part.cancel();
    }

protected:
    // Null when one of them has none.
    template <class Make> std::vector<Action *> each(Make make) const {
        std::vector<Action *> made;
        for (const Part &part : parts_) made.push_back(make(part.action()));
        return made;
    }
    // Init skips nulls, so without this test a sequence with one step that cannot be copied or
    // reversed would quietly lose that step.
    template <class T> static Action *whole(const std::vector<Action *> &actions) {
        const bool missing = std::count(actions.begin(), actions.end(), nullptr) > 0;
        return missing ? nullptr : createRef<T>(actions);
    }
    std::vector<Part> parts_;
};

class Sequence : public Group {
public:
    void start(Node *target) override {
        Group::start(target);
        at_ = 0;
    }
    // Every step that ends hands its rest to the next. With 0.1 s left of a wait and dt = 0.25,
    // the following move starts in this same frame and gets 0.15. A step that is still running
    // keeps at_ in place for the next frame. An empty sequence gives back all of dt.
    float advance(float dt) override {
        for (; at_ < parts_.size(); ++at_)
            if (!parts_[at_].run(*this, dt)) return 0;
        return dt;
    }
    bool isDone() const override { return at_ == parts_.size(); }
    float getDuration() const override {
        float sum = 0;
        for (const Part &part : parts_) sum += part.action()->getDuration();
        return sum;
    }
    Action *clone() const override {
        return whole<Sequence>(each([](Action *action) { return action->clone(); }));
    }
    // Both the steps and their order are turned round: A then B becomes B reversed, then A
    // reversed.
    Action *reverse() const override {
        auto steps = each([](Action *action) { return action->reverse(); });
        std::reverse(steps.begin(), steps.end());
        return whole<Sequence>(steps);
    }

private:
    std::size_t at_ = 0;
};

class Together : public Group {
public:
    void start(Node *target) override {
        Group::start(target);
        done_ = false;
    }
    // Each part gets the full dt. If two parts end in this frame with 0.3 and 0.1 left, the group
    // lasted as long as the slower one and returns 0.1. Parts that ended in earlier frames are
    // skipped, or they would run again. After a cancel the remaining parts do not run.
    float advance(float dt) override {
        float unused = dt; // that of the part which ends last
        done_ = true;
        for (Part &part : parts_) {
            float left = dt;
            if (part.isDone()) continue;
            if (part.run(*this, left))
                unused = std::min(unused, left);
            else
                done_ = false;
            if (!getTarget()) return 0;
        }
        return done_ ? unused : 0;
    }
    bool isDone() const override { return done_; }
    float getDuration() const override {
        float longest = 0;
        for (const Part &part : parts_) longest = std::max(longest, part.action()->getDuration());
        return longest;
    }
    Action *clone() const override {
        return whole<Together>(each([](Action *action) { return action->clone(); }));
    }
    Action *reverse() const override {
        return whole<Together>(each([](Action *action) { return action->reverse(); }));
    }

private:
    bool done_ = false;
};

// Being negative, it is not counted down and does not reach 0.
constexpr int ForEver = -1;
constexpr float ShortestRound = 1e-4f; // seconds; millions of shorter ones would never end a frame

// One inner action serves all rounds: it is rewound and started anew each time, so a relative move
// goes on from where the last round ended.
class Repeat : public Action {
public:
    bool init(Action *inner, int times) {
        inner_ = Part(inner);
        times_ = times;
        return inner != nullptr;
    }
    void start(Node *target) override {
        Action::start(target);
        inner_.rewind();
        left_ = times_;
    }
    void cancel() override {
        Action::cancel();
        inner_.cancel();
    }
    // With rounds of 0.4 s and dt = 1, two rounds end and the third gets 0.2. For 0 times all of
    // dt comes back at once.
    float advance(float dt) override {
        while (left_ != 0) {
            const float before = dt;
            if (!inner_.run(*this, dt)) return 0;
            inner_.rewind();
            // An endless repeat must use up time, or this loop would not end. Both tests are
            // needed: a round of 0.4 s may use almost nothing of this frame because it began in an
            // earlier one, and it may go straight on to the next round.
            if (left_ > 0)
                --left_;
            else if (before - dt < ShortestRound && inner_.action()->getDuration() < ShortestRound)
                return 0; // a round of no length: one a frame
        }
        return dt;
    }
    bool isDone() const override { return left_ == 0; }
    float getDuration() const override { return inner_.action()->getDuration() * static_cast<float>(times_); }
    Action *clone() const override { return createRef<Repeat>(inner_.action()->clone(), times_); }
    Action *reverse() const override { return createRef<Repeat>(inner_.action()->reverse(), times_); }

private:
    Part inner_;
    int times_ = 0, left_ = 0;
};

class Speed : public Action {
public:
    bool init(Action *inner, float factor) {
        inner_ = Part(inner);
        // A negative factor counts as 0, which gives the inner action no time.
        factor_ = std::max(factor, 0.0f);
        return inner != nullptr;
    }
    void start(Node *target) override {
        Action::start(target);
        inner_.rewind();
    }
    void cancel() override {
        Action::cancel();
        inner_.cancel();
    }
    // The rest is turned back into outer time: at factor 2, dt = 0.5 gives 1.0; if the inner
    // action needs 0.6 of it, the 0.4 left over is 0.2 outside. Run must come before the division,
    // as it writes to scaled.
    float advance(float dt) override {
        float scaled = dt * factor_;
        return inner_.run(*this, scaled) && factor_ > 0 ? scaled / factor_ : 0;
    }
    bool isDone() const override { return inner_.isDone(); }
    float getDuration() const override { return factor_ > 0 ? inner_.action()->getDuration() / factor_ : 0; }
    Action *clone() const override { return createRef<Speed>(inner_.action()->clone(), factor_); }
    Action *reverse() const override { return createRef<Speed>(inner_.action()->reverse(), factor_); }

private:
    Part inner_;
    float factor_ = 1;
};

// Turns the t of a step back into spans of time for an action that can only go forward. The length
// is read once, in init.
class Timed : public IntervalAction {
public:
    bool init(Action *inner) {
        inner_ = Part(inner);
        return inner && IntervalAction::init(inner->getDuration());
    }
    void start(Node *target) override {
        IntervalAction::start(target);
        inner_.rewind();
        reached_ = 0;
    }
    void cancel() override {
        IntervalAction::cancel();
        inner_.cancel();
    }
    void step(float t) override {
        // At the end the inner action gets more time than it needs, for rounding must not hold it back.
        const float now = t * getDuration(), extra = t == 1 ? getDuration() + 1 : 0;
        // With a length of 2, t = 0.25 reaches 0.5 s; a later t = 0.2 means 0.4 s and is passed
        // over; t = 0.5 then hands on the missing 0.5 s. At t = 1 the test lets the step through
        // even if an overshoot got further before. The added 1 keeps the extra above 0 for a
        // length of 0.
        if (inner_.isDone() || (now <= reached_ && extra == 0)) return;
        float dt = std::max(now - reached_, 0.0f) + extra;
        reached_ = std::max(reached_, now);
        inner_.run(*this, dt);
    }
    Action *clone() const override { return createRef<Timed>(inner_.action()->clone()); }
    Action *reverse() const override { return createRef<Timed>(inner_.action()->reverse()); }

private:
    Part inner_;
    float reached_ = 0;
};

} // namespace

namespace act {

Action *sequence(std::initializer_list<Action *> steps) { return sequence(std::vector(steps)); }
Action *sequence(const std::vector<Action *> &steps) { return createRef<Sequence>(steps); }
Action *together(std::initializer_list<Action *> parts) { return together(std::vector(parts)); }
Action *together(const std::vector<Action *> &parts) { return createRef<Together>(parts); }
// Negative counts become 0 here, or they would repeat without end as ForEver does.
Action *repeat(Action *inner, int times) { return createRef<Repeat>(inner, std::max(times, 0)); }
Action *repeatForever(Action *inner) { return createRef<Repeat>(inner, ForEver); }
Action *speed(Action *inner, float factor) { return createRef<Speed>(inner, factor); }
IntervalAction *timed(Action *inner) { return createRef<Timed>(inner); }

} // namespace act
