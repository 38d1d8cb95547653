#pragma once

#include "platform/base/Geometry.h"

#include <string>

class Sprite;

// A change such as "+5" rises from a place on the screen, its icon behind it, and fades.
void floatValue(Vec2 place, const std::string &text, Sprite *icon, int z = 2);
std::string signedNumber(int amount); // "+5", "-5", "0"
