/*
 * Counts levels towards a chest and keeps the count and the chest's number in UserDefaults,
 * reading them afresh on each request. parseData() builds the chests' contents and must run first:
 * until then the aim is 0 and a count of 0 would pass as full. A claim moves to the next chest,
 * clears the count and then tells the map and the listeners; crediting is left to the caller.
 */
#include "Progress/LevelChest/LevelChestModel.h"

#include "App/SingletonTemplate.h"
#include "Engine/Show.h"
#include "Progress/LevelChest/LevelChestRewardWindow.h"
#include "WorldMap/MapButtonLayer.h"
#include "platform/app/Director.h"
#include "platform/base/SavedFiles.h"
#include "platform/base/UserDefaults.h"

#include <algorithm>

namespace {

constexpr int LevelsPerChest = 10, Gold = 100;
constexpr const char *LevelsKey = "Level_Chest_Achieve", *ChestKey = "Level_Chest_Reward_Index";

// Beside the gold.
struct ChestRow {
    // `type` and `id` name the second reward, `booster` the id of a PropertyPower as the third.
    int type, id, booster;
};
constexpr ChestRow Chests[] = {
    {PropertyMapPower, 4, 11}, {PropertyMapPower, 5, 13}, {PropertyMapPower, 6, 14}, {PropertyEnergy, 2, 17}};

// Of levels and chests: no honest record holds more.
constexpr int Most = 1000;

// A saved 5000 reads as 1000, so adding 1 to either value cannot overflow.
int read(const char *key) { return std::clamp(UserDefaults::getInt(key), -1, Most); }
void save(const char *key, int value) {
    UserDefaults::setInt(key, value);
    UserDefaults::flush();
}

} // namespace

LevelChestModel *LevelChestModel::getInstance() { return SingletonTemplate<LevelChestModel>::getInstance(); }

void LevelChestModel::parseData() {
    // Keeps a repeated init() from appending the four chests again.
    rewards_.clear();
    for (const ChestRow &row : Chests)
        rewards_.push_back(
            {{PropertyHardCurrency, 1, Gold, 0}, {row.type, row.id, 1, 0}, {PropertyPower, row.booster, 1, 0}});
    aim_ = LevelsPerChest;
    isActive_ = false;
}

int LevelChestModel::getLevelChestAchieve() const { return read(LevelsKey); }
void LevelChestModel::setLevelChestAchieve(int levels) { save(LevelsKey, levels); }
int LevelChestModel::getRewardItemIndex() const { return read(ChestKey); }
void LevelChestModel::setRewardItemIndex(int index) { save(ChestKey, index); }

std::vector<PropertyData> LevelChestModel::getCurLevelChestRewardItems() const {
    // An index of -1 turns into a huge unsigned number, so the one comparison below catches it as
    // well.
    const auto chest = std::size_t(getRewardItemIndex());
    return chest < rewards_.size() ? rewards_[chest] : std::vector<PropertyData>();
}

void LevelChestModel::onLevelSuccess() {
    // isActive_ is false after parseData(), so new levels leave the count as it is.
    if (isActive_) setLevelChestAchieve(getLevelChestAchieve() + 1);
}

void LevelChestModel::onClaimReward() {
    {
        // Ends with the inner block, before the map is rearranged and the event is posted.
        const OneSave whole;
        const int next = getRewardItemIndex() + 1;
        // After chest 3 comes chest 0 again; a number outside the table also leads back to 0.
        setRewardItemIndex(next >= 0 && next < int(rewards_.size()) ? next : 0);
        // Levels beyond the aim are not carried over: 13 of 10 become 0, not 3.
        setLevelChestAchieve(0);
    }
    arrangeMapButtons();
    Director::instance().events().post("LevelChestClaimRewardFinished");
}

void LevelChestModel::openLevelChestRewardsWindow() {
    showOnScene(LevelChestRewardWindow::create(getCurLevelChestRewardItems()));
}
