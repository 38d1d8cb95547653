/*
 * Collects touches and key releases and hands them to the listeners bound to nodes when deliver()
 * is called. begin() asks the listeners in sight, front-most first, and notes which of them claim
 * the finger; follow() brings its later events to those alone. releaseKey() asks in the same order
 * until the event is stopped. Handlers may change the bindings meanwhile, so the loops run over
 * copies and look into the live lists before each handler.
 */
#include "platform/input/Input.h"

#include "platform/scene/Node.h"

#include <algorithm>

namespace {

// A node may be visible itself and still be out of sight through a hidden parent, hence the way up
// to the root.
bool isInSight(const Node *node) {
    if (!node->isRunning()) return false;
    for (; node; node = node->getParent())
        if (!node->isVisible()) return false;
    return true;
}

// Asks by serial and not by listener: one that was removed and added again during a round has a
// new serial and waits for the next event.
template <class T> bool stillBound(const std::vector<T> &all, unsigned serial) {
    return std::any_of(all.begin(), all.end(), [=](const T &bound) { return bound.serial == serial; });
}

template <class T> T *make() {
    T *object = new T;
    AutoreleasePool::add(object);
    return object;
}

} // namespace

TouchListener *TouchListener::create() { return make<TouchListener>(); }
KeyListener *KeyListener::create() { return make<KeyListener>(); }

void TouchDispatcher::add(TouchListener *listener, Node *node) {
    if (!listener || !node) return;
    // A listener has one binding at most; adding it again moves it to the new node with a new
    // serial.
    remove(listener);
    node->listens_ = true;
    touches_.push_back({listener, node, ++serial_});
}
void TouchDispatcher::add(KeyListener *listener, Node *node) {
    if (!listener || !node) return;
    remove(listener);
    node->listens_ = true;
    keys_.push_back({listener, node, ++serial_});
}

namespace {

template <class T, class Test> void take(std::vector<T> &all, Test test) {
    std::vector<T> gone; // ends after the list is whole again
    // Stable, because inFront() lets listeners that tie keep the order in which they were added.
    const auto from = std::stable_partition(all.begin(), all.end(), [&](const T &bound) { return !test(bound); });
    std::move(from, all.end(), std::back_inserter(gone));
    all.erase(from, all.end());
}

} // namespace

void TouchDispatcher::remove(TouchListener *listener) {
    take(touches_, [=](const auto &bound) { return bound.listener == listener; });
}
void TouchDispatcher::remove(KeyListener *listener) {
    take(keys_, [=](const auto &bound) { return bound.listener == listener; });
}
void TouchDispatcher::removeAllFor(Node *node) {
    take(touches_, [=](const auto &bound) { return bound.node == node; });
    take(keys_, [=](const auto &bound) { return bound.node == node; });
    node->listens_ = false;
}

// Forgets the fingers without a word to their listeners; cancelFingers() is the one that tells
// them.
void TouchDispatcher::clear() {
    queue_.clear();
    fingers_.clear();
}

// follow() takes each finger off the list before it calls handlers, so the list shrinks with every
// turn.
void TouchDispatcher::cancelFingers() {
    while (!fingers_.empty()) follow(Phase::Cancelled, fingers_.back().touch.id, fingers_.back().touch.location);
}

void TouchDispatcher::post(Phase phase, int id, Vec2 location) {
    // The key is mere filling here, as phase, id and place are for a released key: deliver() looks
    // at isKey first.
    queue_.push_back({false, phase, id, location, Key::Other});
}
void TouchDispatcher::postKeyReleased(Key key) { queue_.push_back({true, Phase::Began, 0, {}, key}); }

void TouchDispatcher::deliver() {
    // What a handler posts comes with the next frame.
    for (const Event &event : std::exchange(queue_, {})) {
        if (event.isKey)
            releaseKey(event.key);
        else if (event.phase == Phase::Began)
            begin(event.id, event.location);
        else
            follow(event.phase, event.id, event.location);
    }
}

// Those that may be asked now, the front-most first.
template <class L>
std::vector<TouchDispatcher::Bound<L>> TouchDispatcher::inFront(const std::vector<Bound<L>> &all) const {
    std::vector<Bound<L>> asked;
    std::copy_if(all.begin(), all.end(), std::back_inserter(asked),
                 [](const Bound<L> &bound) { return bound.listener->enabled && isInSight(bound.node); });
    // What is drawn last lies in front and is asked first. Listeners on the same node stay in the
    // order of adding.
    std::stable_sort(asked.begin(), asked.end(),
                     [](const auto &a, const auto &b) { return Node::drawsAfter(a.node, b.node); });
    return asked;
}

void TouchDispatcher::begin(int id, Vec2 location) {
    follow(Phase::Cancelled, id, location); // its end was lost
    Finger finger{{id, location, location, location}, {}};
    for (const auto &bound : inFront(touches_)) {
        // The one before may have removed, hidden or disabled it.
        if (!stillBound(touches_, bound.serial) || !bound.listener->enabled || !isInSight(bound.node)) continue;
        // Keeps the node alive should the handler take it out of the scene.
        const RefPtr<Node> held = bound.node;
        // Without onBegan a listener can't claim a finger, and so gets none of its later events
        // either.
        if (!bound.listener->onBegan || !bound.listener->onBegan(finger.touch)) continue;
        finger.claimed.push_back(bound.listener);
        // Asked only of a listener that has just claimed the finger; those behind it then don't
        // hear of it, while those in front keep their claim.
        if (bound.listener->swallows && bound.listener->swallows()) break;
    }
    fingers_.push_back(std::move(finger));
}

void TouchDispatcher::follow(Phase phase, int id, Vec2 location) {
    const auto found =
        std::find_if(fingers_.begin(), fingers_.end(), [=](const Finger &finger) { return finger.touch.id == id; });
    if (found == fingers_.end()) return;
    // After a beginning at (10, 10), a move to (14, 10) gives previous (10, 10) and location (14,
    // 10).
    found->touch.previous = found->touch.location;
    found->touch.location = location;
    const Finger finger = *found; // handlers may change the list
    // Gone before the handlers run, so a cancel from within one can't end the same finger twice.
    if (phase != Phase::Moved) fingers_.erase(found);
    for (const RefPtr<TouchListener> &listener : finger.claimed) {
        const auto bound = std::find_if(touches_.begin(), touches_.end(),
                                        [&](const auto &candidate) { return candidate.listener == listener; });
        // Hiding or disabling doesn't matter any more: who claimed a finger also hears of its end,
        // unless the listener was removed or its node stopped running.
        if (bound == touches_.end() || !bound->node->isRunning()) continue;
        const RefPtr<Node> held = bound->node;
        const auto &handler = phase == Phase::Moved   ? listener->onMoved
                              : phase == Phase::Ended ? listener->onEnded
                                                      : listener->onCancelled;
        if (handler) handler(finger.touch);
    }
}

void TouchDispatcher::releaseKey(Key key) {
    // One event goes through all the handlers, so `stopped` set by one keeps it from those behind.
    KeyEvent event{key};
    for (const auto &bound : inFront(keys_)) {
        if (event.stopped) return;
        if (!stillBound(keys_, bound.serial) || !bound.listener->enabled || !isInSight(bound.node)) continue;
        const RefPtr<Node> held = bound.node;
        if (bound.listener->onReleased) bound.listener->onReleased(event);
    }
}
