#pragma once

#include "platform/app/Director.h"

// Whole seconds as the player lives them, from frame times that a level speeds up.
class RealSeconds {
public:
    int add(float dt) { // the seconds that have become full
        sum_ += dt / Director::instance().scheduler().getTimeScale();
        const int full = int(sum_);
        sum_ -= float(full);
        return full;
    }

private:
    float sum_ = 0;
};
