#pragma once

#include "Level/ConveyorBeltRule.h"
#include "platform/scene/Node.h"

#include <deque>
#include <memory>

class Sprite;

// A light that glides along a belt and leaves a fading trail.
class BandLightEffect : public Node {
public:
    using Belt = std::shared_ptr<const ConveyorBeltData>; // as it lies on the map
    static BandLightEffect *create(Belt belt);
    bool init(Belt belt);

private:
    void moveOn();
    void onMoveEnd();
    void createOneLightSprite();
    void enter(int code);

    Belt belt_;
    int code_ = 0;
    std::deque<RefPtr<Sprite>> idle_; // lights that have faded
};
