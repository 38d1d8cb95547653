#pragma once

#include "platform/base/Geometry.h"
#include "platform/base/Ref.h"

#include <functional>
#include <vector>

class Node;

// A finger, in design units. On the desktop the mouse is finger 0.
struct Touch {
    int id = 0;
    Vec2 start, previous, location;
    Vec2 getLocation() const { return location; }
    Vec2 getStartLocation() const { return start; }
    Vec2 getPreviousLocation() const { return previous; }
    Vec2 getDelta() const { return location - previous; }
};

enum class Key { Back, Menu, Other };

struct KeyEvent {
    Key key = Key::Other;
    bool stopped = false;
    void stopPropagation() { stopped = true; }
};

// Bound to a node: it counts only while the node is in the running scene and visible with all its
// parents, and is asked in the reverse of the drawing order.
class TouchListener : public Ref {
public:
    static TouchListener *create();
    std::function<bool(const Touch &)> onBegan; // true claims the touch
    std::function<void(const Touch &)> onMoved, onEnded, onCancelled;
    std::function<bool()> swallows; // asked after the claim; none: it doesn't
    bool enabled = true;
};

class KeyListener : public Ref {
public:
    static KeyListener *create();
    std::function<void(KeyEvent &)> onReleased;
    bool enabled = true;
};

class TouchDispatcher {
public:
    void add(TouchListener *listener, Node *node);
    void add(KeyListener *listener, Node *node);
    void remove(TouchListener *listener);
    void remove(KeyListener *listener);
    void removeAllFor(Node *node);
    void clear(); // events waiting and fingers down; listeners stay
    void cancelFingers();

    // Events are queued here by the window, the driver and tests, and delivered first in a frame.
    enum class Phase { Began, Moved, Ended, Cancelled };
    void post(Phase phase, int id, Vec2 location);
    void postKeyReleased(Key key);
    void deliver();

private:
    template <class L> struct Bound {
        RefPtr<L> listener;
        Node *node;
        unsigned serial;
    };
    struct Event {
        bool isKey;
        Phase phase;
        int id;
        Vec2 location;
        Key key;
    };
    struct Finger {
        Touch touch;
        std::vector<RefPtr<TouchListener>> claimed;
    };
    std::vector<Bound<TouchListener>> touches_;
    std::vector<Bound<KeyListener>> keys_;
    std::vector<Event> queue_;
    template <class L> std::vector<Bound<L>> inFront(const std::vector<Bound<L>> &all) const;
    void begin(int id, Vec2 location);
    void follow(Phase phase, int id, Vec2 location);
    void releaseKey(Key key);
    std::vector<Finger> fingers_;
    unsigned serial_ = 0;
};
