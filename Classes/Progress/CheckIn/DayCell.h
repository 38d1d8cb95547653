#pragma once

#include "platform/scene/Node.h"

class PropertyData;

// A day of the check-in: what it brings, and whether it was taken.
class DayCell : public Node {
public:
    static DayCell *create(int day, const PropertyData &reward, bool claimed);
    bool init(int day, const PropertyData &reward, bool claimed); // false without its board or its tick
};
