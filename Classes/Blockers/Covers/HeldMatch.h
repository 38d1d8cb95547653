#pragma once

#include "platform/base/Geometry.h"

#include <vector>

// Something is done to the pieces of a match before it is cleared: its cells are held still for so long, and then
// match again, or fall on.
void holdMatch(const std::vector<Vec2> &cells, float seconds);
