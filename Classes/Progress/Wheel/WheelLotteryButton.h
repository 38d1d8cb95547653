#pragma once

#include "WorldMap/FeatureButton.h"

// Opens the lucky wheel from the map, and counts down to the next spin.
class WheelLotteryButton : public FeatureButton {
public:
    static WheelLotteryButton *create() { return createRef<WheelLotteryButton>(); }
    bool init();
    void updateContent();

private:
    void showTime(int seconds);
};
