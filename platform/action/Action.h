#pragma once

#include "platform/base/Ref.h"
#include "platform/scene/Node.h"

#include <functional>
#include <memory>

// Something that happens to a node over time. runAction never runs anything at once: the action starts
// in the next frame, from where the node is then.
class Action : public Ref {
public:
    void setTag(int tag) { tag_ = tag; }
    int getTag() const { return tag_; }
    Node *getTarget() const { return target_; }

    // An override of start or stop calls its base. Only an action that came to its end is stopped.
    virtual void start(Node *target) { target_ = target; }
    virtual void stop() { target_ = nullptr; }
    // Ended from outside, by stopAllActions or clean-up: nothing inside may run any more, nothing is called.
    virtual void cancel() { target_ = nullptr; }
    // Moves on by dt and gives what it did not use: 0 while running, the rest when done.
    virtual float advance(float dt) = 0;
    virtual bool isDone() const = 0;
    virtual float getDuration() const { return 0; }
    virtual Action *clone() const { return nullptr; }
    virtual Action *reverse() const { return nullptr; }

private:
    friend class ActionManager;
    Node *host_ = nullptr;   // whose list it stands in
    Node *target_ = nullptr; // cancelled before the node dies
    int tag_ = Node::InvalidTag;
};

// An action with a length. Subclasses implement step(t); the last call always gets exactly 1.
class IntervalAction : public Action {
public:
    bool init(float duration);
    float getDuration() const override { return duration_; }
    float getElapsed() const { return static_cast<float>(elapsed_); }
    void start(Node *target) override;
    float advance(float dt) override;
    bool isDone() const override { return done_; }
    virtual void step(float t) = 0; // t from 0 to 1

protected:
    float duration_ = 0;

private:
    double elapsed_ = 0;
    bool done_ = false;
};

// Runs every node's actions, in the order in which the nodes got their first; called by the director.
class ActionManager {
public:
    ActionManager();
    ~ActionManager();
    void add(Action *action, Node *target);
    void remove(Action *action);
    void removeAll(Node *target);
    void removeByTag(Node *target, int tag);
    void forget(Node *target); // for a node that dies
    Action *byTag(const Node *target, int tag) const;
    int count(const Node *target) const;
    void beginFrame() { ++frame_; }
    void update(float dt);
    void clear();

private:
    struct State;
    std::unique_ptr<State> state_;
    unsigned frame_ = 0;
};
