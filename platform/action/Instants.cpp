/*
 * Wraps a function on a node as an action that is done after its first advance. Start only clears
 * the flag, so the same action can run again in a repeat, and advance gives back all of its time.
 */
#include "platform/action/Actions.h"

// Actions without length.

namespace {

class Instant : public Action {
public:
    bool init(std::function<void(Node *)> work) {
        work_ = std::move(work);
        return true;
    }
    void start(Node *target) override {
        Action::start(target);
        done_ = false;
    }
    float advance(float dt) override {
        done_ = true;
        // The work may cancel this action, for instance by removing the node, so the target is not
        // used after it.
        if (work_) work_(getTarget());
        return dt;
    }
    bool isDone() const override { return done_; }
    Action *clone() const override { return createRef<Instant>(work_); }
    // Does the same thing again, not the opposite: show in reverse still shows.
    Action *reverse() const override { return clone(); }

private:
    std::function<void(Node *)> work_;
    bool done_ = false;
};

Action *instant(std::function<void(Node *)> work) { return createRef<Instant>(std::move(work)); }

} // namespace

namespace act {

Action *call(std::function<void()> function) {
    return instant([function = std::move(function)](Node *) {
        // Calling an empty std::function would throw.
        if (function) function();
    });
}
Action *show() {
    return instant([](Node *node) { node->setVisible(true); });
}
Action *hide() {
    return instant([](Node *node) { node->setVisible(false); });
}
Action *place(Vec2 position) {
    return instant([position](Node *node) { node->setPosition(position); });
}
Action *removeSelf(bool cleanup) {
    return instant([cleanup](Node *node) { node->removeFromParent(cleanup); });
}
Action *setScaleTo(float x, float y) {
    return instant([x, y](Node *node) { node->setScale(x, y); });
}

} // namespace act
