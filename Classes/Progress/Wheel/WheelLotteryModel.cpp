/*
 * Draws a prize by weight and runs the pause between two spins for videos. A draw records the
 * prize as owed before any wheel turns, then events tell the window to turn and the buttons to
 * refresh. The seconds left are kept in UserDefaults and counted down by a timer that removes
 * itself at 0. Call setDataWhenComingBack at login, since that is what resumes a saved pause.
 */
#include "Progress/Wheel/WheelLotteryModel.h"

#include "App/DailyCounter.h"
#include "App/SavedDate.h"
#include "App/SingletonTemplate.h"
#include "App/UserModel.h"
#include "Progress/Rewards/OwedGoods.h"
#include "Scene/VideoRequest.h"
#include "WorldMap/MapButtonLayer.h"
#include "platform/base/Clock.h"
#include "platform/base/SavedFiles.h"
#include "platform/base/UserDefaults.h"

#include <algorithm>

namespace {

struct PrizeRow {
    int weight;
    bool isBig;
    int type, id, count;
};
// The order is also the order of the sectors: the window turns the disk by the row's index, 45
// degrees for each of the eight. The weights add up to 110, so the first row comes up in about 25
// of 110 draws.
constexpr PrizeRow Prizes[] = {
    {25, false, PropertyHardCurrency, 1, 100}, {15, false, PropertyMapPower, 4, 1},
    {12, false, PropertyHardCurrency, 1, 200}, {15, false, PropertyMapPower, 5, 1},
    {5, true, PropertyHardCurrency, 1, 500},   {15, false, PropertyMapPower, 6, 1},
    {3, false, PropertyHardCurrency, 1, 1000}, {20, false, PropertyEnergy, 2, 2},
};

constexpr int Pause = 600;       // seconds between two spins for videos
constexpr int SaveInterval = 15; // seconds: a write to the disk can cost frames
constexpr int Day = 86400;
constexpr const char *AheadKey = "WheelLotteryClockBack";
constexpr const char *TimeKey = "WheelLotteryTime", *DayKey = "WheelLotteryDay", *TimerKey = "wheel";

void post(const char *name, Ref *object = nullptr) { Director::instance().events().post(name, object); }

} // namespace

WheelLotteryModel *WheelLotteryModel::getInstance() { return SingletonTemplate<WheelLotteryModel>::getInstance(); }

WheelLotteryModel::WheelLotteryModel() {
    for (const PrizeRow &row : Prizes)
        prizes_.emplace_back(int(prizes_.size()) + 1, row.weight, row.isBig,
                             std::vector{PropertyData(row.type, row.id, row.count, 0)});
}

void WheelLotteryModel::setDataWhenComingBack() {
    check();
    startTimer();
}

void WheelLotteryModel::check() {
    const int day = getWheelLotteryDay(), today = DailyCounter::today();
    // The saved day number becomes seconds for the clock check, in 64 bits because an int
    // overflows from day 24856 on. The pause stays only if the clock check finds nothing and the
    // saved day is not before today.
    if (!isLeftByAWrongClock(AheadKey, std::int64_t(day) * Day, Day) && day >= today) return;
    const OneSave whole;
    setWheelLotteryTime(0);
    setWheelLotteryDay();
}

bool WheelLotteryModel::isWheelLotteryButtonShow() const {
    return UserModel::instance()->getCurrentLevel() >= getMinLevel();
}

// Offered like the online reward's video, which has no limit a day.
bool WheelLotteryModel::isFreeLottery() const { return VideoRequest::isOffered(OnlineRewardVideo); }

bool WheelLotteryModel::canTodayLottery() const { return getWheelLotteryTime() < 1; }

bool WheelLotteryModel::canPopWheelLotteryWindow(bool, bool, bool) const {
    // The dice come last, so they are rolled only when a spin is possible. A roll of up to 10 out
    // of 100 passes, about one in ten.
    return canTodayLottery() && isWheelLotteryButtonShow() && Dice::next01() * 100 <= getPopWindowProbability();
}

int WheelLotteryModel::getWheelLotteryTime() const { return UserDefaults::getInt(TimeKey); }
void WheelLotteryModel::setWheelLotteryTime(int seconds) {
    UserDefaults::setInt(TimeKey, seconds);
    UserDefaults::flush();
}

int WheelLotteryModel::getWheelLotteryDay() const { return UserDefaults::getInt(DayKey); }
void WheelLotteryModel::setWheelLotteryDay() {
    UserDefaults::setInt(DayKey, DailyCounter::today());
    UserDefaults::flush();
}

void WheelLotteryModel::getLotteryInfo() {
    int sum = 0;
    for (const PrizeInfo &prize : prizes_) sum += prize.getWeight();
    int roll = int(Dice::next01() * float(sum));
    // Each weight is taken off the roll until it falls below 0. A roll of 30 becomes 5 after the
    // first row and -10 after the second, so index 1 is drawn.
    const auto drawn = std::ranges::find_if(prizes_, [&roll](const PrizeInfo &prize) {
        roll -= prize.getWeight();
        return roll < 0;
    });
    // If no row brings the roll below 0, the first sector is taken, which keeps the index valid.
    prizeIndex_ = drawn == prizes_.end() ? 0 : int(drawn - prizes_.begin());
    prize_ = prizes_[std::size_t(prizeIndex_)];
}

void WheelLotteryModel::drawPrize() {
    getLotteryInfo();
    OwedGoods::owe(prize_.getPropertyInfos());
}

void WheelLotteryModel::drawForVideo() {
    const OneSave whole;
    drawPrize();
    // The pause is set before the event is posted, because the window answers by asking
    // canTodayLottery and would otherwise leave its button enabled.
    setWheelLotteryTime(Pause);
    startTimer();
    arrangeMapButtons();
    post("EventUpdateLotteryButton");
}

void WheelLotteryModel::onFreeButtonCallback() {
    drawForVideo();
    // This event turns the disk. drawForVideo leaves it out, so it can also serve a video that
    // ends after the window has gone.
    post("EventWheelLottery");
}

// A spin for gold neither starts nor needs a pause.
void WheelLotteryModel::onLotterButtonCallback() {
    drawPrize();
    post("EventUpdateLotteryButton");
    post("EventWheelLottery");
}

// Also called with no pause running: the first tick then posts the button event and removes the
// timer.
void WheelLotteryModel::startTimer() {
    seconds_ = {};
    Director::instance().scheduler().schedule(
        this, TimerKey, [this](float dt) { timer(dt); }, 0);
}

void WheelLotteryModel::timer(float dt) {
    if (seconds_.add(dt) && !canTodayLottery()) {
        const int left = getWheelLotteryTime() - 1;
        // Written without a flush, unlike setWheelLotteryTime. Flushes come at 585, 570 and so on
        // down to 0, so a sudden end can give back up to 14 seconds of waiting.
        UserDefaults::setInt(TimeKey, left);
        if (left % SaveInterval == 0) UserDefaults::flush();
        post("EventWheelLotteryTimeUpdated", Integer::create(left));
    }
    // Tested again after the countdown, so the tick that reaches 0 posts both the last time and
    // the end of the pause.
    if (!canTodayLottery()) return;
    post("EventWheelLotteryButtonUpdated");
    Director::instance().scheduler().unschedule(this, TimerKey);
}
