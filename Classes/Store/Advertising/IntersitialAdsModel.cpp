/*
 * Decides whether an ad that nobody asked for may appear, then has AdManager show it. Each kind
 * has its own status check, built on commonStatus, and the show methods act only on MayShow. Daily
 * counts and last times are stored under keys that carry the place, while the counts since the
 * last ad live in members. initAds sets the limits and has to run first: before it the daily limit
 * is 0, so even a count of 0 gives EnoughToday.
 */
#include "Store/Advertising/IntersitialAdsModel.h"

#include "App/BIModel.h"
#include "App/DailyCounter.h"
#include "App/MobileDevice.h"
#include "App/SingletonTemplate.h"
#include "App/UserModel.h"
#include "App/Utils.h"
#include "Store/Advertising/AdManager.h"
#include "Store/Advertising/VideoAdvertisementModel.h"
#include "Store/Purchases/RemoveAdModel.h"
#include "platform/base/Clock.h"
#include "platform/base/UserDefaults.h"

namespace {

constexpr int AllPlaces = 0;

DailyCounter shownAt(int place) { return {"IntersitialAdsDay" + num2str(place), "IntersitialAdsNum" + num2str(place)}; }
std::string lastTimeKey(int place) { return "IntersitialAdLastShowTime" + num2str(place); }

} // namespace

IntersitialAdsModel *IntersitialAdsModel::instance() { return SingletonTemplate<IntersitialAdsModel>::getInstance(); }

void IntersitialAdsModel::initAds() {
    if (isBuildFor(AndroidStore, AppleStore, VideoStore)) {
        showThreshold_ = 1;
        // The first start-up ad needn't wait, because appOpenCount_ begins at 5, above either
        // threshold.
        appOpenThreshold_ = isBuildFor(AndroidStore) ? 0 : 2;
    }
    dayMaxShowCount_ = 1000;
    appearSceneCount_ = 0;
    appOpenCount_ = 5;
    minLevel_ = 10;
    usesMediation_ = true;
}

// What stands against every kind, but for the last reason, which is asked last.
IntersitialAdsModel::Status IntersitialAdsModel::commonStatus() const {
    if (!isBuildFor(OldAppleStore, AndroidStore, AppleStore, VideoStore)) return WrongPlatform;
    if (MobileDevice::getNetworkStatus() == 0) return NoNetwork;
    return UserModel::instance()->getCurrentLevel() < minLevel_ ? LevelTooLow : MayShow;
}

int IntersitialAdsModel::getShowStatus(int) const {
    // MayShow is 0, so any other common status ends the check here.
    if (const Status common = commonStatus()) return common;
    // The place is ignored: the limit holds for the sum of all places.
    if (getTodayShowNum(AllPlaces) >= dayMaxShowCount_) return EnoughToday;
    if (appearSceneCount_ < showThreshold_) return TooEarly;
    return RemoveAdModel::instance()->getRemoveAd() ? BoughtOff : MayShow;
}

int IntersitialAdsModel::getShowAdBannerStatus(int) const {
    if (const Status common = commonStatus()) return common;
    return RemoveAdModel::instance()->getRemoveAd() ? BoughtOff : MayShow;
}

int IntersitialAdsModel::getShowAppOpenAdsStatus() const {
    if (const Status common = commonStatus()) return common;
    if (appOpenCount_ < appOpenThreshold_) return TooEarly;
    return RemoveAdModel::instance()->getRemoveAd() ? BoughtOff : MayShow;
}

void IntersitialAdsModel::popIntersitialAd(int place) {
    if (whetherShow() && showIntersitialAd(place)) BIModel::instance()->logShowIntersitialAdsSuccess(place);
}

bool IntersitialAdsModel::showIntersitialAd(int place) {
    // When the host shows nothing, no count changes, so appearSceneCount_ stays over the threshold
    // and the next call can try again.
    if (!AdManager::getInstance()->showIntersitialAd()) return false;
    // Without this, a late report about this ad could pass for the success of an earlier video.
    VideoAdvertisementModel::instance()->onOtherAdShown();
    onShow(place);
    appearSceneCount_ = 0;
    return true;
}

// An ad at place 3 raises the counts of 3 and of 0. Callers have to pass a place other than 0, or
// the total would grow by two.
void IntersitialAdsModel::onShow(int place) {
    addTodayShowNum(place);
    addTodayShowNum(AllPlaces);
    setLastShowTime(place);
}

void IntersitialAdsModel::addTodayShowNum(int place) const { shownAt(place).add(); }

void IntersitialAdsModel::setLastShowTime(int place) const {
    UserDefaults::setInt(lastTimeKey(place), int(Clock::wallSeconds()));
    UserDefaults::flush();
}

int IntersitialAdsModel::getTodayShowNum(int place) const { return shownAt(place).get(); }
int IntersitialAdsModel::getLastShowTime(int place) const { return UserDefaults::getInt(lastTimeKey(place)); }

void IntersitialAdsModel::showAdBanner(int) {
    if (whetherShowAdBanner())
        AdManager::getInstance()->showAdBanner();
    else
        hideAdBanner();
}

void IntersitialAdsModel::hideAdBanner(int) { AdManager::getInstance()->hideBanner(); }

// A refused call counts towards the threshold, whatever the reason. With a threshold of 2, the
// calls after an ad find 0 and 1, which is too early, and the third finds 2 and may show. If the
// rules agree but the host shows nothing, the count stays and the next call tries again.
void IntersitialAdsModel::showAppOpenAds() {
    if (!whetherShowAppOpenAds()) {
        ++appOpenCount_;
    } else if (AdManager::getInstance()->showAppOpenAds()) {
        VideoAdvertisementModel::instance()->onOtherAdShown();
        appOpenCount_ = 0;
    }
}
