#pragma once

#include "platform/action/Actions.h"

#include <span>

// One step of a bounce, a wobble or a squeeze: the scale it comes to, and how long it takes.
struct ScaleStep {
    float time, x, y;
};

// The steps in turn, about a rest scale of their own for each axis.
Action *scaleSteps(std::span<const ScaleStep> steps, float restX = 1, float restY = 1);
