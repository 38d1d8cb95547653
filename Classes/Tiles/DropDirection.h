#pragma once

#include "platform/base/Geometry.h"

// Which way items go through a cell, as level files write it: 0 to 3 are straight, 4 to 7 enter like 0
// to 3 and leave by the next direction, 8 to 11 by the previous one.
namespace drop {

enum Way { Down, Left, Up, Right };
inline constexpr int CodeCount = 12;

constexpr Way entryWay(int code) { return Way(code % 4); }
constexpr Way exitWay(int code) { return Way((code + (code >= 8 ? 3 : code >= 4 ? 1 : 0)) % 4); }

// Turns a step meant for falling down: a cell's right side is (1, 0) of a Down cell.
constexpr Vec2 turn(Vec2 step, Way way) {
    switch (way) {
    case Left: return {-step.y, step.x};
    case Up: return {-step.x, -step.y};
    case Right: return {step.y, -step.x};
    default: return step;
    }
}
constexpr Vec2 ahead(Way way) { return turn({0, 1}, way); }

} // namespace drop
