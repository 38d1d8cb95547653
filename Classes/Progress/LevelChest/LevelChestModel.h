#pragma once

#include "App/PropertyData.h"
#include "Level/LevelListener.h"

#include <vector>

// A chest for every ten new levels, with four kinds of content in turn. Counting is switched off for now: only chests
// that are full already are handed out. Posts "LevelChestClaimRewardFinished".
class LevelChestModel : public Ref, public LevelListener {
public:
    static LevelChestModel *getInstance();
    void firstUse() { init(); }
    void init() { parseData(); }
    void parseData();

    int getLevelChestAim() const { return aim_; }
    int getLevelChestAchieve() const; // levels that count towards the current chest
    void setLevelChestAchieve(int levels);
    int getRewardItemIndex() const;
    void setRewardItemIndex(int index);
    bool checkAimAccomplish() const { return getLevelChestAchieve() >= aim_; }
    std::vector<PropertyData> getCurLevelChestRewardItems() const; // none for an unknown index

    void onLevelSuccess();
    void onNextLevelOpened(int) override { onLevelSuccess(); }
    void onClaimReward(); // on to the next chest; whoever calls it credits the rewards
    void openLevelChestRewardsWindow();

private:
    std::vector<std::vector<PropertyData>> rewards_; // by chest
    int aim_ = 0;
    bool isActive_ = false;
};
