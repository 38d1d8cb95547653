#pragma once

#include "Level/ConveyorBeltRule.h"
#include "platform/scene/Node.h"

#include <memory>

class Action;

// An arrow that creeps along its belt. A cell has two places for one: a quarter and three quarters of the way.
class BandArrow : public Node {
public:
    using Belt = std::shared_ptr<const ConveyorBeltData>;    // as it lies on the map
    static BandArrow *create(Belt belt, int code, int slot); // null without its picture
    bool init(Belt belt, int code, int slot);

    void beginMove(); // unless it still turns a corner
    void updateByActionEnd();
    Vec2 getArrowPosition(int code, int slot) const;

private:
    Action *getNextMoveAction() const;
    void initOpacity();
    Vec2 cellOf(int code) const { return belt_->getInitTilePosByBeltCode(code); }
    Vec2 directionOf(int code) const { return belt_->getBeltDirectByBeltCode(code); }
    bool turnsNext() const;

    Belt belt_;
    int code_ = 0, slot_ = 0;
};
