#pragma once

#include "platform/base/Ref.h"

// When advertising that nobody asked for may appear: full-screen ones after levels, the banner, and one at the start
// of the app.
class IntersitialAdsModel : public Ref {
public:
    enum Status { MayShow, WrongPlatform, NoNetwork, LevelTooLow, EnoughToday, TooEarly, BoughtOff };

    static IntersitialAdsModel *instance();
    void initAds(); // while the game loads

    // Full-screen. Places are numbered by who asks; 0 counts all of them.
    void addAppearScene(int) { ++appearSceneCount_; }
    void popIntersitialAd(int place);
    int getShowStatus(int = 0) const;
    bool whetherShow(int = 0) const { return getShowStatus() == MayShow; }
    int getTodayShowNum(int place) const;
    int getLastShowTime(int place) const; // seconds since 1970
    bool showIntersitialAd(int place);    // whatever the rules say; false: the host didn't
    void onShow(int place);               // counts one
    void addTodayShowNum(int place) const;
    void setLastShowTime(int place) const;

    void showAdBanner(int = 0); // or hides it, where it may not show
    void hideAdBanner(int = 0);
    int getShowAdBannerStatus(int = 0) const;
    bool whetherShowAdBanner(int = 0) const { return getShowAdBannerStatus() == MayShow; }

    void showAppOpenAds();
    int getShowAppOpenAdsStatus() const;
    bool whetherShowAppOpenAds() const { return getShowAppOpenAdsStatus() == MayShow; }

    int getShowThreshold() const { return showThreshold_; }
    int getShowAppOpenAdsThreshold() const { return appOpenThreshold_; }
    int getDayMaxShowCount() const { return dayMaxShowCount_; }
    int getAppearSceneCount() const { return appearSceneCount_; }
    int getShowAppOpenAdsCount() const { return appOpenCount_; }
    int getMinLevel() const { return minLevel_; }
    bool getUsdMediation() const { return usesMediation_; }

private:
    Status commonStatus() const;

    int showThreshold_ = 0, appOpenThreshold_ = 0, dayMaxShowCount_ = 0;
    int appearSceneCount_ = 0, appOpenCount_ = 0; // since the last one
    int minLevel_ = 20;
    bool usesMediation_ = false;
};
