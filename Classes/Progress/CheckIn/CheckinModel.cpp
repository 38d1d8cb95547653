/*
 * Keeps the player's place in a row of seven daily gifts. The record holds the time of each day's
 * claim and the processor clock at the last one; the current day and whether its gift is due are
 * worked out from these by findDay. claimReward writes the record, keeps the day's goods for the
 * window and posts the event that makes it hand them out. firstUse has to run first, as it opens
 * the record that the rest reads.
 */
#include "Progress/CheckIn/CheckinModel.h"

#include "App/MobileDevice.h"
#include "App/SavedDate.h"
#include "App/SingletonTemplate.h"
#include "App/UserModel.h"
#include "App/Utils.h"
#include "Engine/Show.h"
#include "Progress/CheckIn/CheckInWindow.h"
#include "WorldMap/MapButtonLayer.h"
#include "platform/app/Director.h"
#include "platform/base/Clock.h"
#include "platform/base/SavedFiles.h"
#include "platform/base/UserDefaults.h"

#include <cstdlib>
#include <ctime>

namespace {

constexpr int Days = 7, CpuTimeKey = 20; // the days' claims are records 1 to 7
constexpr int SecondsPerDay = 86400, ClockTolerance = 300, DaysPerYear = 365;
constexpr char LastPopupKey[] = "CheckInWindowLastPopTime", AheadKey[] = "checkin_clock_back";

const std::map<int, std::vector<PropertyData>> Rewards = {
    {1, {{PropertyHardCurrency, 1, 100, 0}}},  {2, {{PropertyMapPower, 4, 1, 0}}}, {3, {{PropertyPower, 11, 1, 0}}},
    {4, {{PropertyMapPower, 5, 1, 0}}},        {5, {{PropertyPower, 13, 1, 0}}},   {6, {{PropertyMapPower, 6, 1, 0}}},
    {7, {{PropertyHardCurrency, 1, 1000, 0}}},
};

std::tm localDate(std::int64_t seconds) {
    std::tm date{};
    const std::time_t time = seconds;
    localtime_r(&time, &date);
    return date;
}

int daysBetween(const std::tm &first, const std::tm &last) {
    return (last.tm_year - first.tm_year) * DaysPerYear + last.tm_yday - first.tm_yday;
}

} // namespace

CheckinModel *CheckinModel::getInstance() { return SingletonTemplate<CheckinModel>::getInstance(); }

void CheckinModel::firstUse() {
    record_ = EncryptedDict::create("checkin.dat");
    check();
}

void CheckinModel::setOffered(bool on) {
    offered_ = on;
    check();
}

void CheckinModel::check() {
    findDay();
    // findDay looks only at dates, so a gift that is not offered is held back here, after it has
    // run.
    due_ = due_ && offered_;
}

// Claims fill the records from day 1 without gaps, so the first empty one ends the row. With days
// 1 to 3 recorded, day_ becomes 3 and lastClaim the time of the third.
void CheckinModel::findDay() {
    const std::int64_t now = Clock::wallSeconds();
    std::int64_t lastClaim = 0;
    day_ = 0;
    while (day_ < Days && getCheckinDayTime(day_ + 1) > 0) lastClaim = getCheckinDayTime(++day_);
    due_ = false;
    if (day_ > 0) {
        // If the clocks disagree nothing is due, and day_ stays on the last day claimed.
        if (!verifyCheckinTime(lastClaim)) return;
        const std::tm today = localDate(now);
        // Counts calendar days in local time, not spans of 24 hours: from 23:50 to 0:10 the next
        // day is one day.
        const int passed = daysBetween(localDate(lastClaim), today);
        if (!isLeftByAWrongClock(AheadKey, lastClaim, SecondsPerDay) && passed < 1) return;
        // The row goes on only the day after the last claim, and starts afresh on Sundays or after
        // the seventh day. Three claims up to a Thursday make Friday day 4; three up to a Saturday
        // make Sunday day 1.
        const bool goesOn = passed == 1 && today.tm_wday != 0 && day_ < Days;
        if (!goesOn) {
            clearCheckinData();
            day_ = 0;
        }
    }
    ++day_;
    due_ = true;
}

void CheckinModel::checkReward() {
    check();
    showCheckinWindow();
}

void CheckinModel::showCheckinWindow() { showOnScene(CheckInWindow::create()); }

void CheckinModel::claimReward(int day, bool doubled) {
    const auto rewards = getTotalRewards().find(day);
    if (rewards == getTotalRewards().end()) return;
    // Lives to the end of the method, so what listeners do on the event below falls within the
    // same save.
    const OneSave whole;
    day_ = day;
    setCheckinDayTime(day, Clock::wallSeconds());
    setCheckinCpuTime(MobileDevice::getCpuTime());
    // A copy, so doubling leaves the shared table as it was.
    today_ = rewards->second;
    if (doubled)
        for (PropertyData &reward : today_) reward.setNum(2 * reward.getNum());
    // Cleared before the map buttons and the listeners run, so that they see the gift as taken.
    due_ = false;
    arrangeMapButtons();
    Director::instance().events().post("checkinClaimRewardFinished");
}

const std::map<int, std::vector<PropertyData>> &CheckinModel::getTotalRewards() { return Rewards; }

// The dice are rolled last, only when the other conditions hold. The three arguments play no part.
bool CheckinModel::canPopWindow(bool, bool, bool) const {
    return UserModel::instance()->getCurrentLevel() > getMinLevel() && VideoRequest::isOffered(CheckInVideo) && due_ &&
           popups_.get() < getDayMaxPopWindowNum() && Dice::next01() * 100 <= getPopWindowProbability();
}

void CheckinModel::onPopup() {
    addTodayPopWindowNum();
    setLastPopTime();
}

void CheckinModel::setLastPopTime() {
    UserDefaults::setInt(LastPopupKey, int(Clock::wallSeconds()));
    UserDefaults::flush();
}

std::int64_t CheckinModel::getLastPopTime() const { return UserDefaults::getInt(LastPopupKey); }

std::int64_t CheckinModel::number(int key) const { return readDate(record_->get(key)); }

void CheckinModel::store(int key, std::int64_t value) {
    record_->set(key, num2str(static_cast<long long>(value)));
    // Each value is written out by itself, which is why changes that belong together are wrapped
    // in a OneSave.
    record_->serialize();
}

std::int64_t CheckinModel::getCheckinDayTime(int day) const { return number(day); }
void CheckinModel::setCheckinDayTime(int day, std::int64_t time) { store(day, time); }
std::int64_t CheckinModel::getLastCheckinCpuTime() const { return number(CpuTimeKey); }
void CheckinModel::setCheckinCpuTime(std::int64_t seconds) { store(CpuTimeKey, seconds); }

void CheckinModel::clearCheckinData() {
    const OneSave whole;
    // A time of 0 counts as unclaimed in findDay, so this empties the row without removing
    // records.
    for (int day = 1; day <= Days; ++day) setCheckinDayTime(day, 0);
    setCheckinCpuTime(0);
}

bool CheckinModel::verifyCheckinTime(std::int64_t time) const {
    // The processor clock tells how much time has passed since the claim, whatever the wall clock
    // says. A claim at 1000 with 3600 seconds run since then expects 4600 now, and a wall clock
    // less than 300 seconds off that is accepted.
    const std::int64_t running = MobileDevice::getCpuTime() - getLastCheckinCpuTime();
    if (time <= 0 || running < 0 || running > SecondsPerDay) return true; // nothing to compare with
    return std::llabs(time + running - Clock::wallSeconds()) < ClockTolerance;
}
