/*
 * Off the map the goods are credited without a picture and there is nothing to wait for. On the
 * map the window does the crediting, and the caller gets a fixed time to wait, if it is shown.
 */
#include "Progress/Rewards/RewardWindow.h"

#include "Engine/Show.h"
#include "Progress/Rewards/RewardObtainAnimation.h"
#include "Progress/Rewards/RewardObtainWindow.h"

namespace {
constexpr float ShowTime = 2;
}

float RewardWindow::onClaimRewards(const std::vector<PropertyData> &rewards, bool credit, bool show) {
    if (!RewardObtainAnimation::isMapOpen()) {
        if (credit) RewardObtainWindow::credit(rewards);
        return 0;
    }
    return show && showOnScene(RewardObtainWindow::create(rewards, {.credit = credit, .showMask = false})) ? ShowTime
                                                                                                           : 0;
}
