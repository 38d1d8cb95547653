#pragma once

#include "Items/BaseAirItem.h"

// Adds its level to the pieces in its line that a goal wants.
class AirItem : public BaseAirItem {
public:
    void setLevelAndDirection(int code) override;
    void fireBoardItem(BaseItem *target, int x, int y) override;
};
