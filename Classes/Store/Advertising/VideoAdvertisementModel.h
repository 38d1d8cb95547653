#pragma once

#include "App/PropertyData.h"
#include "Level/LevelListener.h"
#include "Scene/VideoRequest.h"
#include "Store/Advertising/AdManager.h"

#include <vector>

// Rewarded videos: whether one may be offered, its showing, and how many were watched for each feature.
class VideoAdvertisementModel : public Ref, public VideoService, LevelListener {
public:
    // Counted for each place and day. Place 0 is all of them together.
    enum Count { WindowShown = 0, Watched = 1, WindowClosed = 2 };
    enum Status { MayShow = 0, SwitchedOff = 1, NoNetwork = 2, NoVideo = 4 };

    static VideoAdvertisementModel *instance();
    void parse(); // at every login

    int getShowStatus(int place) const;
    bool whetherShow(int place) override {
        return place == FiveMovesVideo ? isAddFiveButtonShow() : getShowStatus(place) == MayShow;
    }
    bool isAdReady() override; // one, and no other on the screen
    void showVideoAd(int place) override;
    void onShow(int place) override;
    void onOtherAdShown() { unseen_ = false; } // the host may report it as it does a video
    void loadVideoAd(AdType network, int) { AdManager::getInstance()->manualLoadAds(network); }

    void addTodayShowNum(int place, int count) const;
    void countVisit(int place) const; // of its window
    int getTodayShowNum(int place, int count) const;
    void setLastShowTime(int place) const;
    int getLastShowTime(int place) const; // seconds since 1970

    std::vector<PropertyData> getRewards(int place) const; // of the places whose gifts aren't their window's
    bool canPopFreeGiftWindow() const;                     // rolls the dice

    // Five more moves and the gift box of the running level, both switched off in this build
    bool isAddFiveButtonShow() const;
    bool isShowAdGiftBox() const { return false; }
    void onGameStart();
    int getWatchVideoCountOnAddFiveStep() const { return fiveMovesVideos_; }
    void setWatchVideoCountOnAddFiveStep(int count) { fiveMovesVideos_ = count; }
    bool getIsGenerateADGiftBox() const { return hasGiftBox_; }
    void setIsGenerateADGiftBox(bool has) { hasGiftBox_ = has; }

    // Rules that come with the settings of the networks; only the first is obeyed here.
    int getPlayThresholdOnAddFiveStep() const { return enabled_ ? 1 : 0; }
    int getDayMaxAddFiveStepShowCount() const { return enabled_ ? 3 : 0; }
    int getDayMaxShowCount() const { return enabled_ ? 3 : 0; }
    int getAdIntervalTime() const { return enabled_ ? 900 : 0; }
    int getMinLevel() const { return enabled_ ? 10 : 0; }
    bool getIsEnabled() const { return enabled_; }
    bool getCanShowAdNoWifi() const { return enabled_; }
    bool getUsdMediation() const { return enabled_; }
    std::string getAdPriority() const { return {}; }

private:
    void onLevelInit() override { onGameStart(); }
    void end(bool watched, const char *failure = "video_failed_tip"); // a text key

    bool enabled_ = false, showing_ = false, unseen_ = false, musicWasOn_ = false, hasGiftBox_ = false;
    int fiveMovesVideos_ = 0;
};
