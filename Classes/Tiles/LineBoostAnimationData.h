#pragma once

#include "Board/Cells.h"

// One sweep along a row, a column or both: from its cell to the last one each way. Beyond the window
// when it leaves the board there, NoCell when it doesn't go that way.
struct LineBoostAnimationData {
    Vec2 start, left = NoCell, right = NoCell, top = NoCell, bottom = NoCell;
};
