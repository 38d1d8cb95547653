#pragma once

#include "platform/base/Containers.h"

// The four limits that most drop rules share; each rule tests them in its own way.
struct DropLimits {
    int maxDrop = 0;  // 0 never drops
    int minExist = 0; // while fewer are on the board, only a new step is needed
    int maxExist = 0; // with this many on the board nothing drops
    int midStep = 0;  // otherwise the steps that must pass

    DropLimits() = default;
    explicit DropLimits(Dictionary *json);
};
