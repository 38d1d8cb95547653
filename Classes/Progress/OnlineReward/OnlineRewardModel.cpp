/*
 * Counts down the playing time to the next gold reward and keeps the stage, the seconds left and
 * the start of the cycle in an encrypted record. firstUse() loads that record, and
 * setOnlineDataWhenComingBack() starts the timer that counts. A claim moves on one stage; after
 * the twelfth the stage is 13, which hides the button until resetOnlineData() begins a new cycle
 * at 1.
 */
#include "Progress/OnlineReward/OnlineRewardModel.h"

#include "App/Boxed.h"
#include "App/SavedDate.h"
#include "App/SingletonTemplate.h"
#include "App/Utils.h"
#include "Scene/VideoRequest.h"
#include "WorldMap/MapButtonLayer.h"
#include "platform/app/Director.h"
#include "platform/base/Clock.h"
#include "platform/base/SavedFiles.h"

#include <algorithm>

namespace {

enum RecordKey { RestTimeKey = 1, StageKey, CycleStartKey };
constexpr char AheadKey[] = "online_reward_clock_back";
constexpr int StageSeconds = 300, CycleSeconds = 86400;
constexpr int Gold[] = {100, 150, 200, 250, 300, 350, 400, 450, 500, 550, 600, 650};
constexpr int Stages = int(std::size(Gold));
constexpr int SaveInterval = 15; // seconds: a write to the disk can cost frames

} // namespace

OnlineRewardModel *OnlineRewardModel::getInstance() { return SingletonTemplate<OnlineRewardModel>::getInstance(); }

void OnlineRewardModel::firstUse() {
    record_ = EncryptedDict::create("onlinedata.dat");
    // A saved wait above one stage is cut, so 400 becomes 300.
    restTime_ = std::min(str2num(record_->get(RestTimeKey)), StageSeconds);
    stage_ = str2num(record_->get(StageKey));
    cycleStart_ = readDate(record_->get(CycleStartKey));
    const OneSave whole;
    if (stage_ == 0) enterStage(1);
    resetOnlineData();
}

void OnlineRewardModel::store(int key, std::int64_t value) {
    record_->set(key, num2str(static_cast<long long>(value)));
    record_->serialize();
}

void OnlineRewardModel::setClaimRewardTime(int seconds) { store(RestTimeKey, restTime_ = seconds); }
void OnlineRewardModel::setOnlineId(int stage) { store(StageKey, stage_ = stage); }
void OnlineRewardModel::setOnlineTime(std::int64_t time) { store(CycleStartKey, cycleStart_ = time); }

// The stage must be set first, because the check below looks at the new one. Past the last stage
// the wait is not refilled.
void OnlineRewardModel::enterStage(int stage) {
    setOnlineId(stage);
    if (isOnlineButtonShow()) setClaimRewardTime(StageSeconds);
}

void OnlineRewardModel::setOnlineDataWhenComingBack() {
    seconds_ = {};
    Director::instance().events().observe(this, "EventEnterBackground",
                                          [this](Ref *) { setClaimRewardTime(restTime_); });
    Director::instance().scheduler().schedule(
        this, "onlineTimer", [this](float dt) { onlineTimer(dt); }, 0);
}

void OnlineRewardModel::onlineTimer(float dt) {
    Events &events = Director::instance().events();
    // add() stands first so that frame times are summed even while there is nothing to count down.
    if (seconds_.add(dt) && restTime_ > 0) {
        // From 300 this saves at 285, 270 and so on down to 0, so the end of a wait is recorded at
        // once.
        if (--restTime_ % SaveInterval == 0) setClaimRewardTime(restTime_);
        events.post("EventUserOnlineRestTimeUpdated", Integer::create(restTime_));
    }
    events.post("EventUserOnlineButtonUpdated");
}

bool OnlineRewardModel::isOnlineButtonShow() const { return stage_ >= 1 && stage_ <= Stages; }

OnlineRewardData OnlineRewardModel::getOnlineRewardData() const {
    if (!isOnlineButtonShow()) return {};
    return {stage_, StageSeconds, {{PropertyHardCurrency, 1, Gold[stage_ - 1], 0}}};
}

void OnlineRewardModel::claimReward() {
    const OneSave whole;
    enterStage(stage_ + 1);
    // A waiting reward holds back a new cycle. It is gone now, so a cycle that ran out meanwhile
    // restarts here.
    resetOnlineData();
    arrangeMapButtons();
}

void OnlineRewardModel::resetOnlineData() {
    const std::int64_t now = Clock::wallSeconds();
    if (getHasReward()) return;
    // A start below 1 means that no cycle has begun. Exactly 86400 seconds still belong to the old
    // one.
    const bool isOver = cycleStart_ < 1 || now - cycleStart_ > CycleSeconds;
    // The clock check comes first and so runs even when the cycle is over.
    if (!isLeftByAWrongClock(AheadKey, cycleStart_, CycleSeconds) && !isOver) return;
    const OneSave whole;
    enterStage(1);
    setOnlineTime(now);
}

bool OnlineRewardModel::isFreeClaimReward() const { return VideoRequest::isOffered(OnlineRewardVideo); }

// The dice are rolled only when a reward is waiting and a video is on offer.
bool OnlineRewardModel::canPopWindow(bool, bool, bool) const {
    return getHasReward() && isFreeClaimReward() && Dice::next01() * 100 <= getPopWindowProbability();
}
