#pragma once

#include "platform/base/Geometry.h"

// Items that shake when a storm clears the cell beside them.
class StormShockHelper {
public:
    static void shockStormShockedItems(Vec2 cell, int color);
    static float getStormShockedDuring(Vec2 cell);
};
