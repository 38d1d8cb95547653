/*
 * Takes a rewarded video from the request to its result and keeps the daily counts behind the
 * offers. showVideoAd silences the game, opens the waiting screen and starts the ad; end undoes
 * this and posts success or failure as an event. end is reached from the callback that parse
 * registers, from a wait that ran out, or at once when the ad won't start. showing_ marks a video
 * whose result is awaited, and unseen_ one whose success may still be reported. Nothing is offered
 * or given before parse has run.
 */
#include "Store/Advertising/VideoAdvertisementModel.h"

#include "App/BIModel.h"
#include "App/Boxed.h"
#include "App/DailyCounter.h"
#include "App/GameModel.h"
#include "App/MobileDevice.h"
#include "App/SingletonTemplate.h"
#include "App/SoundModel.h"
#include "App/Utils.h"
#include "Engine/PopupMessage.h"
#include "Scene/WindowParts.h"
#include "Store/HostScreen.h"
#include "platform/app/Director.h"
#include "platform/base/Clock.h"
#include "platform/base/UserDefaults.h"

#include <algorithm>
#include <utility>

namespace {

constexpr bool FiveMovesForAVideo = false;
constexpr int AllPlaces = 0, FreeGiftsADay = 1, FreeGiftWindows = 1;
constexpr float FreeGiftChance = 30; // percent

struct Gift {
    int type, id, count;
};
constexpr Gift LevelGifts[] = {
    {PropertyHardCurrency, 1, 100}, {PropertyMapPower, 4, 1}, {PropertyMapPower, 5, 1}, {PropertyMapPower, 6, 1}};
// One of them.
constexpr Gift FreeGifts[] = {{PropertyHardCurrency, 1, 100},
                              {PropertyMapPower, 4, 1},
                              {PropertyMapPower, 5, 1},
                              {PropertyMapPower, 6, 1},
                              {PropertyHardCurrency, 1, 200}};

PropertyData make(const Gift &gift) { return {gift.type, gift.id, gift.count, 0}; }

// The three counts of a place share the day.
constexpr const char *CountKeys[] = {"VideoWindowShowNum", "VideoAdvertisementNum", "VideoWindowCloseNum"};
// Place 4 with Watched gives the keys VideoAdvertisementDay4 and VideoAdvertisementNum4. A count
// outside 0 to 2 is taken as the nearest one, which keeps the index inside the table.
DailyCounter counterOf(int place, int count) {
    const std::string number = num2str(place);
    return {"VideoAdvertisementDay" + number, CountKeys[std::clamp(count, 0, 2)] + number};
}
std::string lastTimeKey(int place) { return "AdLastShowTime" + num2str(place); }

} // namespace

VideoAdvertisementModel *VideoAdvertisementModel::instance() {
    return SingletonTemplate<VideoAdvertisementModel>::getInstance();
}

void VideoAdvertisementModel::parse() {
    enabled_ = true;
    // Says whether loading worked as an event, so listeners need not know this model.
    const auto onLoaded = [](AdType type, bool loaded, const std::string &) {
        Dictionary *news = Dictionary::create();
        news->set("result", Boolean::create(loaded));
        news->set("adtype", Integer::create(type));
        Director::instance().events().post("EventLoadVideoFinished", news);
    };
    AdManager::getInstance()->initAds([this](AdType, bool watched) { end(watched); }, onLoaded, {MediationAd}, true);
}

int VideoAdvertisementModel::getShowStatus(int) const {
    if (!enabled_ || !isBuildFor(OldAppleStore, AndroidStore, AppleStore, VideoStore)) return SwitchedOff;
    if (MobileDevice::getNetworkStatus() == 0) return NoNetwork;
    return AdManager::getInstance()->isAdReady() == NoAd ? NoVideo : MayShow;
}

bool VideoAdvertisementModel::isAdReady() {
    // The waiting screen may belong to a purchase as well, and there is only one, so a video can't
    // start while it is open.
    return !HostScreen::isOpen() && AdManager::getInstance()->isAdReady() != NoAd;
}

void VideoAdvertisementModel::showVideoAd(int place) {
    if (!isAdReady()) return;
    // Both flags, the music state and the screen have to be in place before showAd, since a
    // refusal calls end at once, and end restores the game only while showing_ is set.
    showing_ = unseen_ = true;
    musicWasOn_ = SoundModel::instance()->getMusicOn();
    if (musicWasOn_) SoundModel::instance()->switchMusic(false);
    GameModel::instance()->setSwitchOther(true);
    HostScreen::open("", [this] { end(false, "video_late_tip"); });
    // There is no matching resume here: HostScreen::close does it when end runs.
    Director::instance().pause();
    if (!AdManager::getInstance()->showAd(num2str(place))) end(false, "video_ad_not_ready");
}

// Only the first news of a video counts; but one that was given up or failed may yet turn out to have been seen.
void VideoAdvertisementModel::end(bool watched, const char *failure) {
    // Clearing showing_ while reading it lets only the first report restore the game. Say the wait
    // runs out: failure is posted and unseen_ stays true. If the host then reports a watched
    // video, the second test lets it through and success is posted too. That clears unseen_, so a
    // further report returns early.
    if (std::exchange(showing_, false)) {
        HostScreen::close();
        // Music that was off before the video stays off, and music that is already on again isn't
        // switched twice.
        if (musicWasOn_ && !SoundModel::instance()->getMusicOn()) SoundModel::instance()->switchMusic(true);
        GameModel::instance()->setSwitchOther(false);
    } else if (!watched || !unseen_) {
        return;
    }
    if (watched) unseen_ = false;
    Director::instance().events().post(watched ? "EventADWatchVideoSuccess" : "EventADWatchVideoFailed");
    if (watched)
        BIModel::instance()->logShowVideoAdsSuccess();
    else
        PopupMessage::show(gameText(failure));
}

// A watched video counts for its place and for the total under 0, so the place itself must not be
// 0.
void VideoAdvertisementModel::onShow(int place) {
    if (place == FiveMovesVideo) ++fiveMovesVideos_;
    addTodayShowNum(place, Watched);
    addTodayShowNum(AllPlaces, Watched);
    setLastShowTime(place);
}

void VideoAdvertisementModel::addTodayShowNum(int place, int count) const { counterOf(place, count).add(); }
// Both counts rise together when a visit ends, not when the window opens.
void VideoAdvertisementModel::countVisit(int place) const {
    for (const Count count : {WindowShown, WindowClosed}) addTodayShowNum(place, count);
}
int VideoAdvertisementModel::getTodayShowNum(int place, int count) const { return counterOf(place, count).get(); }

void VideoAdvertisementModel::setLastShowTime(int place) const {
    UserDefaults::setInt(lastTimeKey(place), int(Clock::wallSeconds()));
    UserDefaults::flush();
}
int VideoAdvertisementModel::getLastShowTime(int place) const { return UserDefaults::getInt(lastTimeKey(place)); }

std::vector<PropertyData> VideoAdvertisementModel::getRewards(int place) const {
    std::vector<PropertyData> rewards;
    if (!enabled_) return rewards;
    // A roll of 0.5 gives 2.5, cut to index 2, the map booster with id 5. The roll has to stay
    // below 1, as 1 would give index 5, past the last entry.
    if (place == FreeGiftVideo) rewards.push_back(make(FreeGifts[std::size_t(Dice::next01() * std::size(FreeGifts))]));
    // This place gets the whole list, unlike the free gift. Any place other than these two gets an
    // empty list.
    if (place == LevelGiftVideo) std::ranges::transform(LevelGifts, std::back_inserter(rewards), make);
    return rewards;
}

bool VideoAdvertisementModel::canPopFreeGiftWindow() const {
    // Visits are compared with <=, so counts of 0 and 1 pass: two visits a day without a video, or
    // none after one was watched. The dice come last and are thrown anew at each call: 0.25
    // becomes 25 and passes, 0.4 becomes 40 and doesn't. Ask once for each occasion, or the chance
    // grows.
    return getShowStatus(FreeGiftVideo) == MayShow && getTodayShowNum(FreeGiftVideo, Watched) < FreeGiftsADay &&
           getTodayShowNum(FreeGiftVideo, WindowShown) <= FreeGiftWindows && Dice::next01() * 100 < FreeGiftChance;
}

bool VideoAdvertisementModel::isAddFiveButtonShow() const {
    // The constant is false, so this gives false at once, and whetherShow does the same for
    // FiveMovesVideo. Were it true, one video would be allowed in each level, because onGameStart
    // resets the count.
    return FiveMovesForAVideo && fiveMovesVideos_ < getPlayThresholdOnAddFiveStep() &&
           getShowStatus(FiveMovesVideo) == MayShow;
}

void VideoAdvertisementModel::onGameStart() {
    fiveMovesVideos_ = 0;
    hasGiftBox_ = false;
}
