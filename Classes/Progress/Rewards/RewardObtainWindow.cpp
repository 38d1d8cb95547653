#include "Progress/Rewards/RewardObtainWindow.h"

#include "App/PropertyModel.h"
#include "Engine/Show.h"
#include "platform/base/SavedFiles.h"

namespace {
constexpr std::size_t MostRewards = 9;
}

RewardObtainWindow *RewardObtainWindow::create(const std::vector<PropertyData> &rewards, RewardShow show) {
    if (rewards.empty() || rewards.size() > MostRewards) return nullptr;
    const OneSave whole;
    if (show.credit)
        for (const PropertyData &reward : rewards) PropertyModel::instance()->addReward(reward);
    return nullptr;
}

void RewardObtainWindow::present(const std::vector<PropertyData> &rewards, RewardShow show, Callback onEnd) {
    RewardObtainWindow *window = create(rewards, show);
    if (window) window->setCallBackEvent(onEnd);
    if (!showOnScene(window) && onEnd) onEnd(nullptr);
}
