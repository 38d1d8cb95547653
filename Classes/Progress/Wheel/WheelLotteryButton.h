#pragma once

#include "WorldMap/FeatureButton.h"

// Opens the lucky wheel from the map, and counts down to the next spin.
class WheelLotteryButton : public FeatureButton {
public:
    static WheelLotteryButton *create() { return createRef<WheelLotteryButton>(); }
    bool init();
    void updateContent();
    void onTimeUpdated(Ref *seconds);
    void onButtonUpdated(Ref *) { updateContent(); }
    void onButtonPressed(Ref *);

private:
    void showTime(int seconds);
};
