#pragma once

#include "Tiles/Gate.h"
#include "platform/base/Geometry.h"

#include <functional>

class BaseItem;

// Something on its way to a cell. The cell is held still and the gate closed until it lands, which happens by the
// board's own queue: what flies is only for show, and may be missing.
void sendToCell(Vec2 cell, float seconds, const Gate &inTheAir, std::function<void()> land);

// The rest of a landing: the new item hits the floor below it and bounces, a match that it makes clears at once, else
// the cell falls on.
void landOn(Vec2 cell, BaseItem *item);
