/*
 * Derives the energy from the moment at which the next point is due, so that nothing needs to be
 * written between two points. `firstUse` opens the record and fills an empty one from the user
 * data. After that, `setEnergyWhenComingBack` credits the time since the last stamp and starts the
 * timer, which gives a point or ends infinite energy when the moment has passed. While infinite
 * energy lasts, that same moment is its end, and spending costs nothing.
 */
#include "Progress/EnergyModel.h"

#include "App/Boxed.h"
#include "App/GameModel.h"
#include "App/MobileDevice.h"
#include "App/SingletonTemplate.h"
#include "App/UserModel.h"
#include "App/Utils.h"
#include "platform/app/Director.h"
#include "platform/base/Clock.h"
#include "platform/base/Log.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr int MaxEnergy = 25;
constexpr int SecondsPerPoint = 180;
constexpr int NewUserSeconds = 3600;
constexpr char TimerKey[] = "energyTimer";

int now() { return static_cast<int>(Clock::wallSeconds()); }

// When the point in progress is complete, for an energy that holds at this moment.
int nextPointAfter(int time, float energy) {
    // Energy 12.5 gives (12 - 12.5 + 1) * 180 = 90 seconds; without a fraction it is the whole
    // 180.
    return time + static_cast<int>((std::trunc(energy) - energy + 1) * SecondsPerPoint);
}

Scheduler &scheduler() { return Director::instance().scheduler(); }

void postInfiniteEnergyEnded() {
    Director::instance().events().post("EventInfiniteEnergyTime", Boolean::create(false));
}

} // namespace

EnergyModel *EnergyModel::getInstance() { return SingletonTemplate<EnergyModel>::getInstance(); }

// The scheduled callback refers to this object and has to go with it.
EnergyModel::~EnergyModel() { stopEnergyTimer(); }

void EnergyModel::firstUse() {
    record_ = EncryptedDict::create("en.dat");
    // A record that holds anything is used as it is.
    if (!record_->isEmpty()) return;
    const EncryptedDict::Batch whole(record_);
    setEnergy(UserModel::instance()->getEnergyInUserData());
    setInfiniteEndTime(UserModel::instance()->getInfiniteEndTimeInUserData());
    setSystemTime(0);
    // -1 stands for an unknown server time, which `setEnergyWhenComingBack` doesn't reckon with.
    setServerTime(-1);
    setCpuTime(0);
    setNextPointTime(0);
}

int EnergyModel::number(int key) const { return str2num(record_->get(key)); }

void EnergyModel::storeText(int key, const std::string &text) {
    record_->set(key, text);
    record_->serialize();
    // Posted for each key, so a change of several values is heard of several times.
    Director::instance().events().post("EventUserPropertyChanged", Integer::create(key));
}

void EnergyModel::store(int key, int value) { storeText(key, num2str(value)); }

float EnergyModel::getEnergy() const { return str2float(record_->get(KeyEnergy)); }

void EnergyModel::setEnergy(float energy) { storeText(KeyEnergy, float2str(energy)); }

// Three clocks, because each can fail: the wall clock can be set, the running time ends with a
// restart, and the server's may be unknown.
void EnergyModel::stampTime() {
    setSystemTime(now());
    setCpuTime(MobileDevice::getCpuTime());
    setServerTime(GameModel::instance()->getServerTime());
}

float EnergyModel::getCurrentEnergy() const {
    if (getInfiniteEndTime() >= 1) return MaxEnergy;
    const float toNextPoint = static_cast<float>(getNextPointTime() - now());
    // The fraction comes from the time, not from the saved value: saved 10.2 with 45 seconds to go
    // gives 10 + 1 - 0.25 = 10.75.
    return std::min(std::trunc(getEnergy()) + 1 - toNextPoint / SecondsPerPoint, float(MaxEnergy));
}

bool EnergyModel::subtractEnergy(int count) {
    if (getInfiniteEndTime() >= 1) return true;
    const float current = getCurrentEnergy();
    if (current < float(count)) return false;
    const EncryptedDict::Batch whole(record_);
    setEnergy(current - float(count));
    stampTime();
    // `current` has the same fraction as what was just saved, since `count` is whole; the point in
    // progress keeps its pace.
    setNextPointTime(nextPointAfter(now(), current));
    return true;
}

void EnergyModel::addEnergy(int count) {
    const EncryptedDict::Batch whole(record_);
    // The next point's time stays, so a point in progress goes on: 7.5 with 90 seconds to go and 5
    // more is 12.5, still with 90 seconds to go.
    setEnergy(std::min(getCurrentEnergy() + float(count), float(MaxEnergy)));
    stampTime();
}

void EnergyModel::restoreOneEnergy() {
    const EncryptedDict::Batch whole(record_);
    // Must be read before the next point's time is renewed, as the point that is due shows only
    // against the old one.
    setEnergy(getCurrentEnergy());
    stampTime();
    setNextPointTime(now() + SecondsPerPoint);
}

void EnergyModel::stopInfiniteEnergy() {
    const EncryptedDict::Batch whole(record_);
    setInfiniteEndTime(0);
    postInfiniteEnergyEnded();
    setEnergy(MaxEnergy);
    stampTime();
    setNextPointTime(now() + SecondsPerPoint);
}

int EnergyModel::getEnergyFullDuration() const {
    // From 20.5 it is 4.5 * 180 = 810 seconds; during infinite energy it is 0.
    return static_cast<int>((MaxEnergy - getCurrentEnergy()) * SecondsPerPoint);
}

void EnergyModel::setInfiniteEndTimeIfNecessary() {
    if (!UserModel::instance()->getIsNewUser()) return;
    const EncryptedDict::Batch whole(record_);
    stampTime();
    addEnergy(MaxEnergy);
    setInfiniteEndTime(NewUserSeconds);
    // The end of the free hour. `getCurrentEnergy` doesn't reckon with this time while the hour
    // lasts.
    setNextPointTime(now() + NewUserSeconds);
    UserModel::instance()->setIsNewUser(false);
}

void EnergyModel::setEnergyWhenComingBack() {
    const int time = now(), cpuTime = MobileDevice::getCpuTime(), serverTime = GameModel::instance()->getServerTime();
    const int infinite = getInfiniteEndTime();
    const int cpuElapsed = cpuTime - getCpuTime(), systemElapsed = time - getSystemTime();
    int elapsed = cpuElapsed >= 0 ? cpuElapsed : systemElapsed; // a restarted device counts from 0 again
    // The server's time wins over both device clocks if it is known now and at the stamp and has
    // moved on.
    if (serverTime != -1 && getServerTime() != -1 && serverTime > getServerTime())
        elapsed = serverTime - getServerTime();
    logText("setEnergyWhenComingBack now cpuTime:%d,getCpuTime:%d,deltaCpuTime:%d,currentTimeInSecond:%d,"
            "deltaSystemTime:%d,infiniteEndTime:%d",
            cpuTime, getCpuTime(), cpuElapsed, time, systemElapsed, infinite);

    const EncryptedDict::Batch whole(record_);
    if (infinite <= 0) {
        // 270 seconds away are 1.5 points, so 10.5 becomes 12 and the next point takes 180
        // seconds. A negative time takes nothing away.
        const float gained = std::max(float(elapsed) / SecondsPerPoint, 0.0f);
        setEnergy(std::min(gained + getEnergy(), float(MaxEnergy)));
        setNextPointTime(nextPointAfter(time, getEnergy()));
    } else if (elapsed <= 0) {
        // By the clocks no time has gone, so the whole rest runs from now.
        setNextPointTime(time + infinite);
    } else if (infinite > elapsed) {
        // With 3600 seconds left, 600 away leave 3000. This value is a length of time, the next
        // point's time a moment.
        setInfiniteEndTime(infinite - elapsed);
        setNextPointTime(time + infinite - elapsed);
    } else {
        // It ran out during the absence. The saved energy stays as it is, and the next point
        // starts from now.
        setInfiniteEndTime(0);
        setNextPointTime(time + SecondsPerPoint);
        postInfiniteEnergyEnded();
    }
    setSystemTime(time); // the moment that was counted up to, not a later one
    setCpuTime(cpuTime);
    setServerTime(serverTime);
    // Started last, so that the timer finds the times already settled.
    scheduler().schedule(
        this, TimerKey, [this](float dt) { energyTimer(dt); }, 0);
}

void EnergyModel::energyTimer(float) {
    // In the second that is exactly due nothing happens yet; the point comes with the next one.
    if (now() > getNextPointTime()) {
        if (getInfiniteEndTime() >= 1)
            stopInfiniteEnergy();
        else
            restoreOneEnergy();
    }
    Director::instance().events().post("EventUserEnergyRestTimeUpdated", Integer::create(getNextPointTime() - now()));
}

void EnergyModel::stopEnergyTimer() { scheduler().unschedule(this, TimerKey); }
