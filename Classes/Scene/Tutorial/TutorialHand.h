#pragma once

#include "platform/scene/Node.h"

class Skeleton;

// The hand that shows what to touch. Its places are above those that the finger touches.
class TutorialHand : public Node {
public:
    static TutorialHand *create() { return createRef<TutorialHand>(); }
    bool init();

    static Vec2 over(Rect area); // the finger on its middle
    void tap(Vec2 place, bool twice);
    void tapBooster(Rect area, bool twice); // from above: below the level's bar is no room for a hand
    void drag(Vec2 from, Vec2 to);
    void rest(); // out of sight

private:
    void appear(Vec2 place);
    Skeleton *hand_ = nullptr; // a child
};
