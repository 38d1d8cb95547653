#pragma once

#include "platform/base/Geometry.h"

// A star that flies from a storm's cell to a piece. It only shows: the rules count the time themselves.
namespace StormFlight {

inline constexpr float Time = 1;
enum Kind { Clearing, Greeting };

void fly(Vec2 from, Vec2 to, Kind kind); // window cells

} // namespace StormFlight
