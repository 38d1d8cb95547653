#pragma once

#include "App/DailyCounter.h"
#include "App/EncryptedDict.h"
#include "App/PropertyData.h"
#include "Progress/RealSeconds.h"

#include <cstdint>
#include <vector>

// A reward for a time of play.
class OnlineRewardData : public BaseData {
public:
    OnlineRewardData() = default;
    OnlineRewardData(int onlineId, int onlineTime, std::vector<PropertyData> items)
        : onlineId_(onlineId), onlineTime_(onlineTime), items_(std::move(items)) {}
    int getOnlineId() const { return onlineId_; }
    int getOnlineTime() const { return onlineTime_; } // seconds
    const std::vector<PropertyData> &getItems() const { return items_; }

private:
    int onlineId_ = 0, onlineTime_ = 0;
    std::vector<PropertyData> items_;
};

// Rewards for playing on: one after the other, each after five minutes with the game open, twelve a day. One that
// waits is never lost.
// Posts "EventUserOnlineRestTimeUpdated" (Integer, seconds) once a second, "EventUserOnlineButtonUpdated" each frame.
class OnlineRewardModel : public Ref {
public:
    static OnlineRewardModel *getInstance();
    void firstUse();

    void setOnlineDataWhenComingBack(); // starts the timer
    void onlineTimer(float dt);

    bool getHasReward() const { return isOnlineButtonShow() && restTime_ < 1; }
    bool isOnlineButtonShow() const; // false once all are claimed
    OnlineRewardData getOnlineRewardData() const;
    void claimReward(); // on to the next. Who calls credits the items in the same save
    void resetOnlineData();

    bool isFreeClaimReward() const;                      // there is a video to offer
    float getPopWindowProbability() const { return 85; } // percent
    int getDayMaxPopWindowNum() const { return 100; }
    bool getShowFirstMapLayer() const { return false; }
    bool getShowAfterWin() const { return false; }
    bool getShowAfterLose() const { return true; }
    bool canPopWindow(bool = false, bool = false, bool = false) const;
    void onPopup() { addTodayPopWindowNum(); }
    void addTodayPopWindowNum() { popups_.add(); }
    int getTodayPopWindowNum() const { return popups_.get(); }

    // Saved values.
    int getClaimRewardTime() const { return restTime_; } // seconds until the reward
    int getOnlineId() const { return stage_; }
    std::int64_t getOnlineTime() const { return cycleStart_; }
    void setClaimRewardTime(int seconds);
    void setOnlineId(int stage);
    void setOnlineTime(std::int64_t time);

private:
    void store(int key, std::int64_t value);
    void enterStage(int stage);

    RefPtr<EncryptedDict> record_;
    int restTime_ = 0, stage_ = 0; // as in the record, which may be some seconds behind
    std::int64_t cycleStart_ = 0;
    RealSeconds seconds_;
    DailyCounter popups_{"OnlineRewardWindowPopDay", "OnlineRewardWindowPopNum"};
};
