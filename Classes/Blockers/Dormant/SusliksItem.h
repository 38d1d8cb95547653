#pragma once

#include "platform/base/Geometry.h"

#include <vector>

// Marmots: in levels with a rule for them one looks in from the side and throws holes onto grass. No marmot comes out
// of them yet: nothing makes these items.
class SusliksItem {
public:
    static float onCreateSusliks(); // at rest; the seconds to wait
    static std::vector<Vec2> getTargetPos();
    static float throwHoleAnimation(Vec2 from, Vec2 to); // points of the scene
};
