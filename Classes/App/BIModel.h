#pragma once

#include "platform/base/Ref.h"

#include <string>

// Reports how the game is used.
class BIModel : public Ref {
public:
    static BIModel *instance();

    void logGameStart();
    void logGameEnd(); // also keeps the retry counter

    void logLevelStart() { event("levelstart"); }
    void logLevelSuccess() { event("levelsuccess"); }
    void logLevelFail() { event("levelfail"); }
    void logLevelRetry() { event("levelretry"); }
    void logLevelExit() { event("levelexit"); }
    void logMapLevelAddMapPower() { event("add3Step"); }
    void logMapLevelPlayBtn() { event("maplevel_play_btn"); }
    void logWinWindowNextButton() { event("win_window_next_btn"); }
    void logWinWindowFreeGoldButton() { event("win_window_freegold_btn"); }
    void logFailWindowRetryButton() { event("fail_window_retry_btn"); }
    void logFailWindowFreeGoldButton() { event("fail_window_freegold_btn"); }
    void logWheelLotteryWindowVideoButton() { event("wheellottery_window_video_btn"); }
    void logAdd5Energy() { event("add5energy"); }
    void logAdd5Step(bool byVideo) { event(byVideo ? "add5Step" : "add5Step_btn"); }
    void logOnlineReward() { event("onlinereward"); }
    void logGoldMallCell() { event("gold_mall_cell"); }
    void logFreePower() { event("free_power"); }
    void logFreeGold() { event("freeGold"); }
    void logCheckIn(bool doubled) { event(doubled ? "checkin" : "normal_checkin"); }
    void logLevelReward(bool doubled) { event(doubled ? "levelreward" : "levelreward_window_claim_btn"); }
    void logShowIntersitialAdsSuccess(int) { event("show_intersitial_ads_success"); }
    void logShowVideoAdsSuccess() { event("show_video_ads_success"); }
    void logAdGiftBox() { event("ad_gift_box_btn"); }
    void logRemoveAdsButton() { event("remove_ads_btn"); }

private:
    void event(const std::string &id);
};
