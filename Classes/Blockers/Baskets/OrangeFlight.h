#pragma once

#include "platform/base/Geometry.h"

class Action;
class Node;

// How an orange leaves its basket.

// Away from the match on that side, and gone; upwards without one.
Action *orangeScatters(Vec2 wayToMatch);
// In an arc to its goal, which counts it on arrival. The shadow flies lower and counts nothing.
Action *orangeFlies(const Node &icon, int goal);
Action *orangeShadowFlies(const Node &shadow, float iconWidth, int goal);
