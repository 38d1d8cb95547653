#pragma once

#include "WorldMap/FeatureButton.h"

#include <cstdint>

// Opens the current offer from the map, and counts down to its end.
class TimeLimitPromotionMapButton : public FeatureButton {
public:
    static TimeLimitPromotionMapButton *create() { return createRef<TimeLimitPromotionMapButton>(); }
    bool init();
    void onButtonUpdated(Ref *sender); // another offer may be on
    void updateTime(std::int64_t endTime);
    void onButtonPressed(Ref *sender);
    void timer(float = 0); // once a second

private:
    void showTime();
    std::int64_t secondsLeft() const;
    std::int64_t endTime_ = 0; // seconds since 1970
};
