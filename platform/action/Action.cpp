/*
 * Runs actions on scene nodes and measures the progress of those with a duration. The manager
 * keeps a record per node with its actions in the order they were added; update walks the records,
 * starts an action when its turn first comes, advances it and drops it once done. Actions may add
 * or remove others, or forget their node, while the walk is on. So removal only empties an entry,
 * and sweep takes the empty ones out when the walk is over.
 */
#include "platform/action/Action.h"

#include <algorithm>
#include <unordered_map>
#include <vector>

namespace {

// Frame times don't add up to round numbers: this close to its end an action is done.
constexpr double Almost = 1e-5;

} // namespace

bool IntervalAction::init(float duration) {
    // Written so that a negative duration and NaN both become 0.
    duration_ = duration > 0 ? duration : 0;
    return true;
}

void IntervalAction::start(Node *target) {
    Action::start(target);
    elapsed_ = 0;
    done_ = false;
}

// Returns the part of dt that the action didn't need: with a duration of 1 and 0.95 elapsed, a dt
// of 0.1 gives back about 0.05. A duration of 0 is finished by the first call and so doesn't reach
// the division.
float IntervalAction::advance(float dt) {
    elapsed_ += dt;
    const double left = elapsed_ - duration_;
    if (left < -Almost) {
        step(static_cast<float>(elapsed_ / duration_));
        return 0;
    }
    elapsed_ = duration_;
    done_ = true;
    step(1);
    return std::clamp(static_cast<float>(left), 0.0f, dt);
}

struct ActionManager::State {
    struct Entry {
        RefPtr<Action> action; // null once removed
        unsigned born;
        bool started = false;
    };
    struct Actor {
        Node *node; // null once the node is forgotten
        std::vector<Entry> entries;
    };
    // Records are only taken out between updates, so that a walk survives whatever its actions do.
    std::vector<std::unique_ptr<Actor>> actors;
    // Points into actors, whose elements are allocated singly so that their addresses hold when
    // the vector grows. A key must go before its record does.
    std::unordered_map<const Node *, Actor *> byNode;
    bool dirty = false;

    Actor *find(const Node *node) const {
        const auto found = byNode.find(node);
        return found == byNode.end() ? nullptr : found->second;
    }
    void drop(Entry &entry) {
        const RefPtr<Action> action = std::exchange(entry.action, nullptr); // its end may call back in here
        if (!action) return;
        dirty = true;
        // Cleared before cancel, so that a call to remove from there finds nothing left to do.
        action->host_ = nullptr;
        action->cancel();
    }
    // Entries are reached by index since an action may add another to the same node and make the
    // vector move. The action is held because it may remove itself, and start, advance and stop
    // are each followed by a check for that.
    void run(Actor &actor, std::size_t index, float dt) {
        const RefPtr<Action> action = actor.entries[index].action;
        if (!std::exchange(actor.entries[index].started, true)) action->start(actor.node);
        const auto removed = [&] { return actor.entries[index].action != action; };
        if (removed()) return;
        action->advance(dt);
        if (removed() || !action->isDone()) return;
        action->stop();
        if (!removed()) drop(actor.entries[index]);
    }
    void sweep() {
        dirty = false;
        std::erase_if(actors, [this](const auto &actor) {
            std::erase_if(actor->entries, [](const Entry &entry) { return !entry.action; });
            if (!actor->entries.empty()) return false;
            // A forgotten node's key is gone already, and its address may belong to a new node by
            // now, whose record mustn't be unlinked.
            if (actor->node) byNode.erase(actor->node);
            return true;
        });
    }
};

ActionManager::ActionManager() : state_(std::make_unique<State>()) {}
ActionManager::~ActionManager() = default;

void ActionManager::add(Action *action, Node *target) {
    if (!action || !target) return;
    // The manager may own the only reference, which remove would release before the action is
    // added again.
    const RefPtr<Action> held = action;
    remove(action); // one object runs once
    State::Actor *&actor = state_->byNode[target];
    if (!actor) actor = state_->actors.emplace_back(new State::Actor{target, {}}).get();
    action->host_ = target;
    actor->entries.push_back({action, frame_});
}

void ActionManager::remove(Action *action) {
    State::Actor *actor = action && action->host_ ? state_->find(action->host_) : nullptr;
    if (!actor) return;
    for (std::size_t i = 0; i < actor->entries.size(); ++i)
        if (actor->entries[i].action == action) return state_->drop(actor->entries[i]);
}

void ActionManager::removeAll(Node *target) {
    State::Actor *actor = state_->find(target);
    if (!actor) return;
    // What an ending action's destructor starts anew is none of ours.
    for (std::size_t i = 0, count = actor->entries.size(); i < count; ++i) state_->drop(actor->entries[i]);
}

// For a node that is going away. The record stays until the next sweep, as update may be walking
// it, but without its node it is passed over, and a new node at the same address gets a record of
// its own.
void ActionManager::forget(Node *target) {
    State::Actor *actor = state_->find(target);
    if (!actor) return;
    removeAll(target);
    actor->node = nullptr;
    state_->byNode.erase(target);
}

void ActionManager::removeByTag(Node *target, int tag) { remove(byTag(target, tag)); }

Action *ActionManager::byTag(const Node *target, int tag) const {
    if (const State::Actor *actor = state_->find(target))
        for (const State::Entry &entry : actor->entries)
            if (entry.action && entry.action->getTag() == tag) return entry.action;
    return nullptr;
}

int ActionManager::count(const Node *target) const {
    const State::Actor *actor = state_->find(target);
    if (!actor) return 0;
    // Dropped entries stay in the list until the sweep and mustn't be counted.
    return static_cast<int>(std::count_if(actor->entries.begin(), actor->entries.end(),
                                          [](const State::Entry &entry) { return entry.action != nullptr; }));
}

void ActionManager::update(float dt) {
    for (std::size_t i = 0, actors = state_->actors.size(); i < actors; ++i) {
        State::Actor &actor = *state_->actors[i];
        if (!actor.node || !actor.node->isAwake()) continue;
        // An action may let go of the last reference to its node, which is still asked whether it
        // is awake before the next entry.
        const RefPtr<Node> held = actor.node;
        // The number of entries is taken beforehand, so what an action adds to its own node isn't
        // reached in this walk.
        for (std::size_t j = 0, entries = actor.entries.size(); j < entries && actor.node && held->isAwake(); ++j)
            if (actor.entries[j].action && actor.entries[j].born != frame_) state_->run(actor, j, dt);
    }
    if (state_->dirty) state_->sweep();
}

// The size is read anew each time, so records that appear while actions are ending are emptied
// too. The records themselves stay for the sweep of a later update.
void ActionManager::clear() {
    for (std::size_t i = 0; i < state_->actors.size(); ++i)
        if (Node *node = state_->actors[i]->node) removeAll(node);
}
