#pragma once

#include "platform/scene/Node.h"

class PowerTray;

// What every tray tells of itself.
class BasePowerContainer : public Node {
public:
    static PowerTray *createInFactory(int powerType, int id);

    int getPowerType() const { return powerType_; }
    int getPowerID() const { return powerId_; }
    bool getIsSelected() const { return selected_; }
    bool getInAnimation() const { return false; } // nothing it plays keeps a finger waiting
    bool getInBreatheAnimation() const { return breathing_; }
    bool getHaveLimitedProperty() const { return haveLimited_; } // some of the stock expires

protected:
    int powerType_ = 0, powerId_ = 0;
    bool selected_ = false, breathing_ = false, haveLimited_ = false;
};
