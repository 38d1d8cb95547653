/*
 * Places ten gift boxes on the levels after a saved starting level and moves that start on when
 * the player has passed them all. Login and each newly opened level first settle the activity's
 * state and then rebuild the list of box levels, from which the lookups for map, buttons and
 * windows are answered. A box reached is owed at once, so its content is noted before the window
 * is opened. The end time is checked only when someone asks for the time left.
 */
#include "Progress/GiftBox/GiftboxModel.h"

#include "App/GameTextModel.h"
#include "App/SingletonTemplate.h"
#include "App/TimeLeft.h"
#include "App/UserModel.h"
#include "Engine/Show.h"
#include "Progress/GiftBox/GiftBoxRewards.h"
#include "Progress/GiftBox/GiftboxButton.h"
#include "Progress/Rewards/OwedGoods.h"
#include "WorldMap/MapButtonLayer.h"
#include "platform/app/Director.h"
#include "platform/base/Clock.h"
#include "platform/base/UserDefaults.h"

#include <algorithm>

namespace {

// With the first start of 10 the boxes lie on levels 20, 30 and so on up to 110.
constexpr int FirstActivityLevel = 10, LevelsPerBox = 10, Boxes = 10, LevelsPerRound = LevelsPerBox * Boxes;
constexpr int BoxPicture = 3;
constexpr const char *LevelKey = "giftbox_activity_level", *EndTimeKey = "giftbox_activity_end_time";

// In the order of the boxes.
const GiftboxTreasure Treasures[Boxes] = {
    {1, {{PropertyHardCurrency, 1, 200, 0}}},  {2, {{PropertyMapPower, 4, 3, 0}}}, {3, {{PropertyPower, 11, 1, 0}}},
    {4, {{PropertyMapPower, 5, 3, 0}}},        {5, {{PropertyPower, 13, 1, 0}}},   {2, {{PropertyMapPower, 6, 3, 0}}},
    {3, {{PropertyPower, 14, 1, 0}}},          {4, {{PropertyPower, 17, 1, 0}}},   {5, {{PropertyPower, 11, 2, 0}}},
    {1, {{PropertyHardCurrency, 1, 1000, 0}}},
};

void save(const char *key, int value) {
    UserDefaults::setInt(key, value);
    UserDefaults::flush();
}

void tellClosed() { Director::instance().events().post("event_inspire_giftbox_activity_closed"); }

} // namespace

GiftboxModel *GiftboxModel::getInstance() { return SingletonTemplate<GiftboxModel>::getInstance(); }

void GiftboxModel::parseLogin() {
    activityLevel_ = UserDefaults::getInt(LevelKey, -1);
    // -1 means that no start has been saved yet.
    if (activityLevel_ == -1) setActivityLevel(FirstActivityLevel);
    updateGiftboxData();
}

void GiftboxModel::updateGiftboxData() {
    // The order matters: parseAwardDic() builds the levels from the open_ and activityLevel_ set
    // here.
    updateActivityStatus();
    parseAwardDic();
}

void GiftboxModel::onNextLevelOpened(int) {
    updateGiftboxData();
    // The level comes from UserModel, not from the argument, and must be up to date there before
    // this call.
    const int level = UserModel::instance()->getCurrentLevel();
    if (open_ && isGiftboxLevel(level))
        OwedGoods::owe(getTreasure(getGiftboxTreasureIndexByLevel(level))->getRewards());
}

void GiftboxModel::updateActivityStatus() {
    // The extra 1 keeps the last box in its round. With a start of 10, level 110 gives 99 and
    // still finds its box; level 111 gives 100 and moves the start to 110, so the next box is on
    // 120.
    const long long ahead = UserModel::instance()->getCurrentLevel() - 1LL - activityLevel_;
    open_ = ahead >= 0;
    // Skips whole rounds at once: 250 levels ahead move the start by 200.
    if (ahead >= LevelsPerRound) setActivityLevel(int(activityLevel_ + ahead / LevelsPerRound * LevelsPerRound));
}

void GiftboxModel::parseAwardDic() {
    levels_.clear();
    if (!open_) return tellClosed();
    for (int i = 1; i <= Boxes; ++i) levels_.push_back(activityLevel_ + LevelsPerBox * i);
}

void GiftboxModel::setActivityClosed() {
    // Lets the event go out once per closing, however many labels find the time over.
    if (!open_) return;
    // Has to be false before the event, because the buttons read it in their handlers. The list of
    // levels stays, and the next updateActivityStatus() may open the activity again.
    open_ = false;
    arrangeMapButtons();
    tellClosed(); // the boxes on the map hide
}

// Relies on the ascending order in which parseAwardDic() fills the list.
bool GiftboxModel::isGiftboxLevel(int level) { return std::ranges::binary_search(levels_, level); }

int GiftboxModel::getGiftboxLevelByIndex(int index) {
    // Counts from 0, unlike the treasure index, which starts at 1.
    return index >= 0 && index < getTreasureCount() ? levels_[std::size_t(index)] : -1;
}

int GiftboxModel::getGiftboxTreasureIndexByLevel(int level) const {
    // A level between two boxes belongs to the next one: with boxes on 20 and 30, level 25 gives
    // index 2.
    const auto box = std::ranges::lower_bound(levels_, level);
    return box == levels_.end() ? -1 : int(box - levels_.begin()) + 1;
}

int GiftboxModel::getGiftboxPngIndexByLevel(int level) const {
    return getGiftboxTreasureIndexByLevel(level) == -1 ? -1 : BoxPicture;
}

const GiftboxTreasure *GiftboxModel::getTreasure(int index) {
    // The index is the place in the table from 1 on, not the number stored in a row, which
    // repeats.
    return index >= 1 && index <= Boxes ? &Treasures[index - 1] : nullptr;
}

void GiftboxModel::openGiftboxRewardsWindow(int level) {
    if (const GiftboxTreasure *treasure = getTreasure(getGiftboxTreasureIndexByLevel(level)))
        showOnScene(GiftBoxRewards::create(treasure->getRewards()));
}

Node *GiftboxModel::createButton(int level) {
    return GiftboxButton::createWithGiftboxIndex(getGiftboxTreasureIndexByLevel(level), level);
}

void GiftboxModel::refreshButton(Node *button) {
    // Nodes of another kind, and null, are passed over.
    if (auto *box = dynamic_cast<GiftboxButton *>(button)) box->updateContent();
}

void GiftboxModel::setActivityLevel(int level) {
    activityLevel_ = level;
    save(LevelKey, level);
}

std::int64_t GiftboxModel::getActivityEndTime() const { return UserDefaults::getInt(EndTimeKey, -1); }
void GiftboxModel::setActivityEndTime(std::int64_t seconds) { save(EndTimeKey, int(seconds)); }

std::string GiftboxModel::getRemainTime(float &interval) {
    // An end time that was never saved reads as -1 and so counts as over.
    const std::int64_t left = getActivityEndTime() - std::int64_t(Clock::wallSeconds());
    if (left >= 1) return timeLeftText(left, GiftBoxTimeKeys, interval);
    // `interval` keeps the caller's value on this path.
    setActivityClosed();
    return GameTextModel::instance()->getTextWithParameter(GiftBoxTimeKeys.minuteSecond, 0, 0);
}
