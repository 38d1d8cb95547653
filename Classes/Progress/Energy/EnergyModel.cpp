/*
 * Keeps the energy in an encrypted record and reckons it from clocks instead of counting it up.
 * Saved are the energy, a stamp of three clocks, and the moment at which the next point or the end
 * of infinite energy is due. `firstUse` has to come first, as it creates the record.
 * `setEnergyWhenComingBack` then settles the time away and starts the timer, which adds points or
 * ends infinite energy once that moment has passed. Methods that change several values hold a
 * `OneSave` while they write.
 */
#include "Progress/Energy/EnergyModel.h"

#include "App/Boxed.h"
#include "App/GameModel.h"
#include "App/MobileDevice.h"
#include "App/PropertyData.h"
#include "App/SingletonTemplate.h"
#include "App/UserModel.h"
#include "App/Utils.h"
#include "platform/app/Director.h"
#include "platform/base/Clock.h"
#include "platform/base/Log.h"
#include "platform/base/SavedFiles.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace {

constexpr int MaxEnergy = 25;
constexpr int SecondsPerPoint = 180;
constexpr int SecondsPerHour = 3600, NewUserSeconds = SecondsPerHour;
constexpr char TimerKey[] = "energyTimer";

// The record holds clocks in 32 bits. They wrap round in 2038, and so does what is reckoned with them.
int now() { return static_cast<int>(Clock::wallSeconds()); }
// Unsigned, because a signed overflow is undefined. 2147483647 and 1 give -2147483648, and
// `between` those two moments is still 1.
int after(int time, int seconds) { return static_cast<int>(unsigned(time) + unsigned(seconds)); }
int between(int start, int end) { return static_cast<int>(unsigned(end) - unsigned(start)); }

// When the point in progress is complete, for an energy that holds at this moment.
int nextPointAfter(int time, float energy) {
    // Energy 7.25 lacks 0.75 of a point, so 135 seconds; a whole 7 takes the full 180.
    return after(time, static_cast<int>((std::trunc(energy) - energy + 1) * SecondsPerPoint));
}

Scheduler &scheduler() { return Director::instance().scheduler(); }

void postInfiniteEnergy(bool on) { Director::instance().events().post("EventInfiniteEnergyTime", Boolean::create(on)); }

} // namespace

EnergyModel *EnergyModel::getInstance() { return SingletonTemplate<EnergyModel>::getInstance(); }

// The timer's callback holds a bare `this`, so it must not outlive the model.
EnergyModel::~EnergyModel() { stopEnergyTimer(); }

void EnergyModel::firstUse() {
    record_ = EncryptedDict::create("en.dat");
    // The two copies are filled here and afterwards by `store` alone.
    nextPointTime_ = number(KeyNextPointTime);
    infiniteEndTime_ = number(KeyInfiniteEndTime);
    const int keys[] = {KeyEnergy, KeySystemTime, KeyCpuTime, KeyServerTime, KeyNextPointTime, KeyInfiniteEndTime};
    // If one of the six keys is missing, the values start again from the user data. `KeyOwedHours`
    // isn't asked for, so a record without it still counts as whole.
    if (std::ranges::all_of(keys, [this](int key) { return record_->has(key); })) return;
    const OneSave whole;
    if (!record_->isEmpty()) record_->setAside();
    setEnergy(UserModel::instance()->getEnergyInUserData());
    setInfiniteEndTime(UserModel::instance()->getInfiniteEndTimeInUserData());
    setSystemTime(0);
    // -1 means that no server time is known; `secondsSinceStamp` then turns to the other clocks.
    setServerTime(-1);
    setCpuTime(0);
    setNextPointTime(0);
}

int EnergyModel::number(int key) const { return str2num(record_->get(key)); }

void EnergyModel::storeText(int key, const std::string &text) {
    record_->set(key, text);
    record_->serialize();
    Director::instance().events().post("EventUserPropertyChanged", Integer::create(key));
}

void EnergyModel::store(int key, int value) {
    // The copies change before the event is posted, so whoever hears it reads the new value.
    if (key == KeyNextPointTime) nextPointTime_ = value;
    if (key == KeyInfiniteEndTime) infiniteEndTime_ = value;
    storeText(key, num2str(value));
}

float EnergyModel::getEnergy() const { return std::clamp(str2float(record_->get(KeyEnergy)), 0.0f, float(MaxEnergy)); }

void EnergyModel::setEnergy(float energy) { storeText(KeyEnergy, float2str(energy)); }

int EnergyModel::secondsSinceStamp() const {
    // The server's time is preferred if it is known at both ends and has moved on. Otherwise the
    // running time counts: 5000 at the stamp and 200 now give -4800, a restart, and the wall clock
    // decides. The result can be negative; the callers take that as no time gone.
    const int serverTime = GameModel::instance()->getServerTime();
    if (serverTime != -1 && getServerTime() != -1 && serverTime > getServerTime())
        return between(getServerTime(), serverTime);
    const int running = between(getCpuTime(), MobileDevice::getCpuTime());
    return running >= 0 ? running : between(getSystemTime(), now()); // a restarted device counts from 0 again
}

// What is left of infinite energy is counted from the stamp on; its end is the timer's or the next return's.
void EnergyModel::stampTime() {
    // Must come before the new stamps, which the time gone is measured against. 3600 seconds left
    // and 600 gone leave 3000. It stops at 1, since 0 would switch infinite energy off without its
    // event.
    if (const int infinite = getInfiniteEndTime(); infinite >= 1)
        setInfiniteEndTime(std::max(infinite - std::max(secondsSinceStamp(), 0), 1));
    setSystemTime(now());
    setCpuTime(MobileDevice::getCpuTime());
    setServerTime(GameModel::instance()->getServerTime());
}

float EnergyModel::getCurrentEnergy() const {
    if (getInfiniteEndTime() >= 1) return MaxEnergy;
    // More than one point's time is left only when the clock was set back.
    const auto toNextPoint = static_cast<float>(std::min(between(now(), getNextPointTime()), SecondsPerPoint));
    // Saved 7.25 with 90 seconds to go gives 7 + 1 - 0.5 = 7.5. An overdue point goes on counting:
    // 180 seconds late gives 9.
    return std::min(std::trunc(getEnergy()) + 1 - toNextPoint / SecondsPerPoint, float(MaxEnergy));
}

bool EnergyModel::subtractEnergy(int count) {
    if (getInfiniteEndTime() >= 1) return true;
    const float current = getCurrentEnergy();
    if (current < float(count)) return false;
    const OneSave whole;
    setEnergy(current - float(count));
    stampTime();
    // Taking whole points leaves the fraction alone, so the energy from before serves: 7.5 less 5
    // is 2.5, and both need 90 seconds more.
    setNextPointTime(nextPointAfter(now(), current));
    return true;
}

// During infinite energy this saves 25 and leaves the end alone. Otherwise an overdue point needs
// a new time, or it would be counted twice: saved 7, just due, plus 5 is 13, which the old time
// would read as 14.
void EnergyModel::addEnergy(int count) {
    const OneSave whole;
    setEnergy(std::min(getCurrentEnergy() + float(count), float(MaxEnergy)));
    // A point that is complete counts already, though the timer hasn't seen it yet.
    if (getInfiniteEndTime() < 1 && between(getNextPointTime(), now()) >= 0)
        setNextPointTime(nextPointAfter(now(), getEnergy()));
    stampTime();
}

void EnergyModel::addInfiniteHours(int hours) {
    const int time = now();
    // Hours add up: 1200 seconds left and 2 hours more make 8400.
    const int left = getInfiniteEndTime() >= 1 ? std::max(0, between(time, getNextPointTime())) : 0;
    const auto granted = static_cast<int>(
        std::clamp<long long>(1LL * hours * SecondsPerHour + left, 0, std::numeric_limits<int>::max()));
    const OneSave whole;
    stampTime();
    // This value is the seconds left as of the stamp, in spite of its name. The moment of the end
    // is kept as the next point's time.
    setInfiniteEndTime(granted);
    setNextPointTime(after(time, granted));
    addEnergy(MaxEnergy);
}

void EnergyModel::oweInfiniteHours(int hours) {
    // Each part is limited before the sum, which so stays within twice `MostAtOnce`.
    if (hours > 0) store(KeyOwedHours, std::clamp(number(KeyOwedHours), 0, MostAtOnce) + std::min(hours, MostAtOnce));
}

void EnergyModel::startOwedHours() {
    const int hours = number(KeyOwedHours);
    if (hours <= 0) return;
    const OneSave whole;
    // Cleared under the same `OneSave` that starts the hours, so that they don't start twice.
    store(KeyOwedHours, 0);
    addInfiniteHours(hours);
    postInfiniteEnergy(true);
}

void EnergyModel::restoreOneEnergy() {
    const OneSave whole;
    // Takes in whatever is overdue, which can be more than one point if the timer ran late.
    setEnergy(getCurrentEnergy());
    stampTime();
    setNextPointTime(after(now(), SecondsPerPoint));
}

void EnergyModel::stopInfiniteEnergy() {
    const OneSave whole;
    // Has to precede `stampTime`, which would keep a second of it alive.
    setInfiniteEndTime(0);
    postInfiniteEnergy(false);
    setEnergy(MaxEnergy);
    stampTime();
    setNextPointTime(after(now(), SecondsPerPoint));
}

int EnergyModel::getEnergyFullDuration() const {
    return static_cast<int>((MaxEnergy - getCurrentEnergy()) * SecondsPerPoint);
}

void EnergyModel::setInfiniteEndTimeIfNecessary() {
    if (!UserModel::instance()->getIsNewUser()) return;
    const OneSave whole;
    stampTime();
    addEnergy(MaxEnergy);
    // Written after the stamp: the time since an old one would be taken off the hour.
    setInfiniteEndTime(NewUserSeconds);
    setNextPointTime(after(now(), NewUserSeconds));
    UserModel::instance()->setIsNewUser(false);
}

void EnergyModel::setEnergyWhenComingBack() {
    const int time = now(), cpuTime = MobileDevice::getCpuTime(), serverTime = GameModel::instance()->getServerTime();
    const int infinite = getInfiniteEndTime();
    const int elapsed = secondsSinceStamp();
    logText("setEnergyWhenComingBack now cpuTime:%d,getCpuTime:%d,deltaCpuTime:%d,currentTimeInSecond:%d,"
            "deltaSystemTime:%d,infiniteEndTime:%d",
            cpuTime, getCpuTime(), between(getCpuTime(), cpuTime), time, between(getSystemTime(), time), infinite);

    const OneSave whole;
    if (infinite <= 0) {
        // 450 seconds away are 2.5 points: 7.25 becomes 9.75, and the next point is due in 45
        // seconds.
        const float gained = std::max(float(elapsed) / SecondsPerPoint, 0.0f);
        setEnergy(std::min(gained + getEnergy(), float(MaxEnergy)));
        setNextPointTime(nextPointAfter(time, getEnergy()));
    } else if (elapsed <= 0) {
        // No time has passed by the clocks, so the end is set anew from now with all that was
        // left.
        setNextPointTime(after(time, infinite));
    } else if (infinite > elapsed) {
        setInfiniteEndTime(infinite - elapsed);
        setNextPointTime(after(time, infinite - elapsed));
    } else {
        setInfiniteEndTime(0);
        setNextPointTime(after(time, SecondsPerPoint));
        postInfiniteEnergy(false);
    }
    setSystemTime(time); // the moment that was counted up to, not a later one
    setCpuTime(cpuTime);
    setServerTime(serverTime);
    // After the time away is settled, so that the absence uses up none of the owed hours.
    startOwedHours();
    scheduler().schedule(
        this, TimerKey, [this](float dt) { energyTimer(dt); }, 0);
}

void EnergyModel::energyTimer(float) {
    if (between(getNextPointTime(), now()) > 0) {
        if (getInfiniteEndTime() >= 1)
            stopInfiniteEnergy();
        else
            restoreOneEnergy();
    } else if (getInfiniteEndTime() < 1 && between(now(), getNextPointTime()) > SecondsPerPoint) {
        // The clock was set back. Without this the player would wait that much longer for a point;
        // infinite energy is left out because its end may well be further off.
        setNextPointTime(after(now(), SecondsPerPoint));
    }
    Director::instance().events().post("EventUserEnergyRestTimeUpdated",
                                       Integer::create(between(now(), getNextPointTime())));
}

void EnergyModel::stopEnergyTimer() { scheduler().unschedule(this, TimerKey); }
