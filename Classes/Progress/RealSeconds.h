#pragma once

#include "platform/app/Director.h"

// Seconds as the player lives them, from frame times that a level speeds up. One is over with a frame; a long frame
// is one second at most.
class RealSeconds {
public:
    bool add(float dt) { // true when a second is over
        sum_ += dt / Director::instance().scheduler().getTimeScale();
        if (sum_ < 1) return false;
        sum_ = 0;
        return true;
    }

private:
    float sum_ = 0;
};
