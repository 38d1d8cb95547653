#pragma once

#include "App/PropertyData.h"
#include "Progress/RealSeconds.h"

#include <vector>

// One sector of the wheel.
class PrizeInfo {
public:
    PrizeInfo() = default;
    PrizeInfo(int prizeLevel, int weight, bool isBigPrize, std::vector<PropertyData> rewards)
        : prizeLevel_(prizeLevel), weight_(weight), isBigPrize_(isBigPrize), rewards_(std::move(rewards)) {}

    int getPrizeLevel() const { return prizeLevel_; }
    void setPrizeLevel(int level) { prizeLevel_ = level; }
    int getWeight() const { return weight_; } // its share in the draw
    void setWeight(int weight) { weight_ = weight; }
    bool getIsBigPrize() const { return isBigPrize_; }
    void setIsBigPrize(bool on) { isBigPrize_ = on; }
    const std::vector<PropertyData> &getPropertyInfos() const { return rewards_; }
    void setPropertyInfos(std::vector<PropertyData> rewards) { rewards_ = std::move(rewards); }

private:
    int prizeLevel_ = 5, weight_ = 10;
    bool isBigPrize_ = false;
    std::vector<PropertyData> rewards_;
};

// The lucky wheel: a spin for a video, then a pause before the next one. It only draws: the prize is owed until the
// wheel has stopped and its window credits it. Posts "EventWheelLotteryTimeUpdated" (Integer, seconds left),
// "EventWheelLotteryButtonUpdated" when the pause is over, and "EventUpdateLotteryButton" and "EventWheelLottery" for
// each spin.
class WheelLotteryModel : public Ref {
public:
    static WheelLotteryModel *getInstance();
    WheelLotteryModel();

    const std::vector<PrizeInfo> &getVecPrizePondEDay() const { return prizes_; } // clockwise from the lowest
    const PrizeInfo &getTodayPrizeInfo() const { return prize_; }                 // the last one drawn
    int getPrizeInfoId() const { return prizeIndex_; }
    float getPopWindowProbability() const { return 10; } // percent
    int getDayMaxPopWindowNum() const { return 3; }
    int getMinLevel() const { return 100; }

    void setDataWhenComingBack(); // at each login
    void parse() { check(); }
    void check(); // a new day ends the pause

    bool isWheelLotteryButtonShow() const;
    bool isFreeLottery() const;   // there is a video to offer
    bool canTodayLottery() const; // no pause runs
    bool canPopWheelLotteryWindow(bool = false, bool = false, bool = false) const;
    int getWheelLotteryTime() const; // seconds of the pause that are left
    void setWheelLotteryTime(int seconds);
    int getWheelLotteryDay() const;
    void setWheelLotteryDay(); // today

    void getLotteryInfo();         // draws
    void drawForVideo();           // a prize without a spin
    void onFreeButtonCallback();   // a spin for a video
    void onLotterButtonCallback(); // a spin for gold
    void timer(float dt);

private:
    void drawPrize();
    void startTimer();

    std::vector<PrizeInfo> prizes_;
    PrizeInfo prize_;
    int prizeIndex_ = 0;
    RealSeconds seconds_;
};
