#pragma once

#include "platform/base/Geometry.h"

#include <functional>

class BaseTile;
class Board;

// A find of several cells has lost its last cover: what lies on it is cleared like a match, and the walls inside it
// are hit. Seconds. The rectangle is one of the map, the cells that are asked about are those of the window.
float clearAboveFind(Vec2 start, int width, int height,
                     const std::function<bool(const Board &, int x, int y)> &isCovered,
                     const std::function<bool(const BaseTile &)> &isCleared);
