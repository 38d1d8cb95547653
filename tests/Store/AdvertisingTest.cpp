/*
 * Drives the game's videos, interstitials, banner and app open ads against a scripted host: a test
 * sets how the host answers a method, asks for an ad and lets time pass. The fixture's run() moves
 * clock, host and director together, so delays and timeouts pass in simulated seconds. Results are
 * read from the request's callback, from the day's counters in the models and from the calls the
 * host recorded. Videos aren't offered until parse() has run; the tests that show interstitials
 * call initAds() first.
 */
#include "App/AppDelegate.h"
#include "App/GameFixture.h"
#include "App/GameModel.h"
#include "App/MobileDevice.h"
#include "App/PowerModel.h"
#include "App/SoundModel.h"
#include "App/UserModel.h"
#include "Scene/SceneEnrolment.h"
#include "Store/Advertising/FreeGiftWindow.h"
#include "Store/Advertising/IntersitialAdsModel.h"
#include "Store/Advertising/VideoAdvertisementModel.h"
#include "Store/Enrol.h"
#include "Store/Purchases/InAppPurchaseModel.h"
#include "Store/Purchases/RemoveAdModel.h"
#include "platform/scene/Layer.h"

namespace {

// Starts from a host with a network and a video ready, so a test sets just the answers it is
// about. What the host reports goes through AppDelegate::onHostAction, which is therefore in place
// before anything is asked.
struct Advertising : GameTest {
    Advertising() {
        enrolStore();
        host->setCallback(&AppDelegate::onHostAction);
        host->pass(0);
        host->answer("getNetworkStatus", "1");
        host->answer("isAdvertisementReady", "admob_mediation");
        SoundModel::instance()->init();
        director().runScene(Scene::create());
        director().step(0);
    }
    static Director &director() { return Director::instance(); }
    static VideoAdvertisementModel &videos() { return *VideoAdvertisementModel::instance(); }
    // The clock moves first, so the host and the scene already see the new time in each step.
    // Tenths don't add up exactly: run(0.5) makes 5 steps, but ten tenths come to slightly less
    // than 1, so run(1) makes 11. Choose limits with at least a step to spare. run(0) does
    // nothing.
    void run(double seconds) {
        for (double passed = 0; passed < seconds; passed += 0.1) {
            Clock::advance(0.1);
            host->pass(0.1);
            director().step(0.1f);
        }
    }
    // What the host was asked, by method and text.
    std::string calls() {
        std::string all;
        for (const auto &call : host->takeCalls()) {
            // A call without arguments, or with a first argument that isn't a string, is listed by
            // its method alone.
            const auto *text = call.arguments.empty() ? nullptr : std::get_if<std::string>(&call.arguments[0]);
            // Queries are skipped, so one more look at the network or at a ready video doesn't
            // change the list.
            if (call.method.starts_with("get") || call.method.starts_with("is")) continue;
            all += call.method + (text ? " " + *text : "") + "\n";
        }
        return all;
    }
};

} // namespace

// Each row scripts one way a video may end: `heard` is what the asker must be told, `takes` the
// seconds allowed for it. "never" gets its "no" from a timeout within 11 seconds. "missing" is
// refused inside ask() itself, as run(0) makes no step before the answer is checked. The table
// runs with music on and off, because the video silences the music and must then restore whichever
// the player had chosen.
TEST_F(Advertising, AVideoEndsHoweverTheHostBehaves) {
    videos().parse();
    const struct {
        const char *ending, *heard;
        double takes;
    } rows[] = {{"seen", "yes ", 0.5},
                {"failed", "no ", 0.5},
                {"never", "no ", 11},
                {"twice", "yes ", 0.5},
                {"missing", "no ", 0}};
    for (const bool music : {true, false}) {
        SoundModel::instance()->setMusicOn(music);
        for (const auto &[ending, heard, takes] : rows) {
            SCOPED_TRACE(ending);
            // Declared ahead of the requests whose callbacks write to them, and so destroyed after
            // them.
            std::string mine, others;
            VideoRequest request(EnergyVideo, [&](bool watched) { mine += watched ? "yes " : "no "; });
            VideoRequest other(WheelVideo, [&](bool) { others += "heard"; });
            host->answer("showAdvertisement", ending);
            EXPECT_TRUE(request.ask());
            if (takes > 0) {
                EXPECT_FALSE(other.ask()) << "one at a time";
                EXPECT_TRUE(director().isPaused());
                EXPECT_TRUE(GameModel::instance()->getSwitchOther());
                EXPECT_FALSE(SoundModel::instance()->getMusicOn());
                EXPECT_EQ(UserDefaults::getBool("MusicKey"), music) << "as a sudden death would leave it";
            }
            run(takes);
            EXPECT_EQ(mine, heard);
            // Another 40 seconds would bring out a second answer, be it from the host that reports
            // "twice" or from a timeout left running.
            run(40);
            EXPECT_EQ(mine, heard);
            EXPECT_EQ(others, "");
            EXPECT_FALSE(director().isPaused());
            EXPECT_FALSE(GameModel::instance()->getSwitchOther());
            EXPECT_EQ(SoundModel::instance()->getMusicOn(), music);
        }
    }
    // Ten videos were asked for, five endings with music and five without. "seen" and "twice"
    // count as watched, which makes 2 * 2 = 4. Place 0 gives the total over the places, and the
    // refused wheel requests count nowhere.
    EXPECT_EQ(videos().getTodayShowNum(EnergyVideo, VideoAdvertisementModel::Watched), 4);
    EXPECT_EQ(videos().getTodayShowNum(0, VideoAdvertisementModel::Watched), 4);
    EXPECT_EQ(videos().getTodayShowNum(WheelVideo, VideoAdvertisementModel::Watched), 0);
    // 86400 seconds are one day, and the counters start again with the new day.
    Clock::advance(86400);
    EXPECT_EQ(videos().getTodayShowNum(EnergyVideo, VideoAdvertisementModel::Watched), 0);
}

// A "late" host reports the video as watched after the request has timed out. The report is still
// paid, once: to the request if it exists, otherwise to the function that was given to ask(). It
// is no longer paid when another ad was shown in the meantime.
TEST_F(Advertising, AVideoReportedLatePaysOnce) {
    videos().parse();
    std::string heard;
    const auto ask = [&](int place, const std::string &name, const char *ending) {
        // The callbacks copy `name`, which refers to a temporary string that is gone when the
        // helper returns, long before the report. `heard` outlives the requests, so a reference is
        // enough. A "no" leaves no mark here.
        auto request = std::make_unique<VideoRequest>(place, [&heard, name](bool watched) {
            if (watched) heard += name + " ";
        });
        host->answer("showAdvertisement", ending);
        request->ask([&heard, name] { heard += name + " without its window "; });
        // Eleven seconds take the request past its timeout, so whatever is reported from here on
        // is late.
        run(11);
        return request;
    };
    auto request = ask(EnergyVideo, "open", "late");
    run(40);
    EXPECT_EQ(std::exchange(heard, ""), "open ");
    request = ask(EnergyVideo, "closed", "late");
    // From here on the request's own callback must not run, as its owner is gone.
    request.reset();
    run(40);
    EXPECT_EQ(std::exchange(heard, ""), "closed without its window ");
    EXPECT_EQ(videos().getTodayShowNum(EnergyVideo, VideoAdvertisementModel::Watched), 2);

    // The report for "first" arrives after a second video was asked for and seen. Paying both
    // would leave two names in `heard`.
    request = ask(EnergyVideo, "first", "late");
    const auto next = ask(WheelVideo, "next", "seen");
    run(40);
    EXPECT_EQ(std::exchange(heard, ""), "next ");

    IntersitialAdsModel::instance()->initAds();
    // At level 9 neither of these two ads is shown; level 10 is the first that has them.
    UserModel::instance()->setCurrentLevel(10, 0);
    for (const char *other : {"showIntersitialAds", "showAppOpenAds"}) {
        request = ask(EnergyVideo, "first", "late");
        host->answer(other, "1");
        sceneEnrolment().showInterstitial(1);
        enrolment().showAppOpenAds();
        // Back to an ad that doesn't show, so that in the second round the app open ad alone comes
        // between the video and its report.
        host->answer(other, "0");
        run(40);
        EXPECT_EQ(heard, "") << other;
    }
}

// The purchase has been pending for 25 seconds when the video is asked for, so the video's first 6
// seconds are seconds 25 to 31 of the purchase. Nothing that happens to the purchase then may
// answer the video. The video's own timeout does so, between 6 and 12 seconds after it was asked
// for.
TEST_F(Advertising, ALatePurchaseDoesntEndTheWaitForAVideo) {
    videos().parse();
    host->answer("startPurchase", "pending");
    host->answer("showAdvertisement", "never");
    InAppPurchaseModel::instance()->androidPurchaseGiftPackage("willowcrafts_0199");
    run(25);
    VideoRequest request(EnergyVideo, [&](bool) { events.push_back("answer"); });
    EXPECT_TRUE(request.ask());
    run(6);
    EXPECT_TRUE(events.empty());
    run(6);
    EXPECT_EQ(takeEvents(), (std::vector<std::string>{"answer"}));
}

// Time in the background doesn't use up the wait: 300 seconds pass without an answer, far more
// than the 11 that are enough in the foreground. After the return the player gets one within about
// 5 seconds instead of a whole new wait.
TEST_F(Advertising, AReturningPlayerDoesntWaitLong) {
    videos().parse();
    VideoRequest request(EnergyVideo, [&](bool) { events.push_back("answer"); });
    request.ask();
    AppDelegate::enteredBackground();
    run(300);
    AppDelegate::willEnterForeground();
    EXPECT_TRUE(events.empty());
    run(5.2);
    EXPECT_EQ(takeEvents(), (std::vector<std::string>{"answer"}));
}

// The answers add up from step to step: the network goes while there is still no video, so
// NoNetwork has to take precedence over NoVideo. The rewards are looked up at that point too, and
// don't depend on either.
TEST_F(Advertising, WhetherAVideoIsOffered) {
    const auto offered = [] { return videos().getShowStatus(EnergyVideo); };
    EXPECT_EQ(offered(), VideoAdvertisementModel::SwitchedOff);
    videos().parse();
    EXPECT_EQ(offered(), VideoAdvertisementModel::MayShow);
    host->answer("isAdvertisementReady", "");
    EXPECT_EQ(offered(), VideoAdvertisementModel::NoVideo);
    host->answer("getNetworkStatus", "0");
    EXPECT_EQ(offered(), VideoAdvertisementModel::NoNetwork);
    EXPECT_EQ(videos().getRewards(LevelGiftVideo).size(), 4u);
    EXPECT_EQ(videos().getRewards(FreeGiftVideo).size(), 1u);
    EXPECT_TRUE(videos().getRewards(EnergyVideo).empty());
}

// A second parse() must send nothing, or the network would be started and loaded twice. The list
// compares text exactly, so the order of the JSON keys matters as well.
TEST_F(Advertising, TheMediationStaysOnceStarted) {
    videos().parse();
    EXPECT_EQ(calls(), "initAdvertisement [{\"parameters\":[\"5163047291846175/2718046395\",\"5163047291846175/"
                       "3902615847\",\"5163047291846175/6284019573\",\"5163047291846175/9150362748\"],\"platform\":"
                       "\"admob_mediation\"}]\n"
                       "loadAdvertisement [{\"platform\":\"admob_mediation\"}]\n");
    videos().parse();
    EXPECT_EQ(calls(), "");
    // The place reaches the host with a prefix: "13" becomes "scene_13".
    AdManager::getInstance()->showAd("13");
    EXPECT_EQ(calls(), "showAdvertisement {\"platform\":\"admob_mediation\",\"parameters\":[\"scene_13\"]}\n");
}

// Three networks are tried in the order of the list. In `heard`, unityads shows up as 1, vungle as
// 2 and adcolony as 4, with + for loaded and - for failed. A failure to load or to start moves on
// to the next network; after adcolony, the last, no command follows. A successful start isn't
// passed to the listener.
TEST_F(Advertising, TheNextNetworkTakesOverWhereOneFails) {
    AdManager &ads = *AdManager::getInstance();
    std::string heard;
    ads.initAds(
        nullptr,
        [&](AdType type, bool loaded, const std::string &why) {
            heard += std::to_string(type) + (loaded ? "+" : "-") + why + " ";
        },
        {AdType(1), AdType(2), AdType(4)}, false);
    // Plays one report from a network and returns the name of the first command it sets off, or
    // nothing if there was none. Older calls are dropped first, so they can't be taken for a
    // reaction.
    const auto news = [&](const std::string &network, const std::string &status, bool worked) {
        host->takeCalls();
        ads.onPlatformCallback(R"({"platform":")" + network + R"(","status":")" + status +
                               R"(","errorMsg":"e","result":)" + (worked ? "true}" : "false}"));
        const std::string all = calls();
        return all.substr(0, all.find(' '));
    };
    EXPECT_EQ(news("unityads", "load", false), "initAdvertisement");
    EXPECT_EQ(news("vungle", "init", true), "");
    EXPECT_EQ(news("vungle", "init", false), "initAdvertisement");
    EXPECT_EQ(news("adcolony", "load", false), "");
    news("vungle", "load", true);
    news("vungle", "load", true);
    EXPECT_EQ(heard, "1-e 2-init error! 4-e 2+e 2+e ");
    EXPECT_EQ(ads.isAdReady(), 2);
    ads.showAd("5");
    // showAd() uses up the loaded ad at once; the report that it was shown then makes the network
    // load another.
    EXPECT_EQ(ads.isAdReady(), NoAd);
    EXPECT_EQ(news("vungle", "show", true), "loadAdvertisement");
    // Unfinished JSON, and JSON that isn't an object, must be put up with. Getting to the end of
    // the test is the check.
    ads.onPlatformCallback("[1");
    ads.onPlatformCallback("[]");
}

// Covers the ads that come unasked: none below level 10, none once the player has paid to remove
// them. Where the banner isn't allowed, asking for it hides it instead.
TEST_F(Advertising, WhatNobodyAskedForKeepsItsPace) {
    IntersitialAdsModel &ads = *IntersitialAdsModel::instance();
    const auto &show = sceneEnrolment().showInterstitial;
    int reports = 0;
    enrolment().usage = [&](const std::string &, const std::string &) { ++reports; };
    ads.initAds();
    host->answer("showIntersitialAds", "1");
    host->answer("showAppOpenAds", "1");
    // Asks for one ad of each kind and returns what reached the host.
    const auto asked = [&] {
        host->takeCalls();
        show(1);
        sceneEnrolment().showBanner(2);
        enrolment().showAppOpenAds();
        return calls();
    };
    const std::string all = "showIntersitialAds\nshowAdBanner\nshowAppOpenAds\n";
    UserModel::instance()->setCurrentLevel(9, 0);
    EXPECT_EQ(asked(), "hideAdBanner\n");
    UserModel::instance()->setCurrentLevel(10, 0);
    EXPECT_EQ(asked(), all);
    EXPECT_EQ(asked(), all);
    show(7);
    // Two rounds at place 1 and one call at place 7 make 3 in total. The app open ads of those
    // rounds are neither in this count nor among the reports.
    EXPECT_EQ(ads.getTodayShowNum(1), 2);
    EXPECT_EQ(ads.getTodayShowNum(0), 3);
    EXPECT_EQ(reports, 3);
    EXPECT_EQ(ads.getShowStatus(), IntersitialAdsModel::TooEarly);
    // The host is still asked, but an ad that didn't show must not count.
    host->answer("showIntersitialAds", "0");
    EXPECT_EQ(asked(), all);
    EXPECT_EQ(ads.getTodayShowNum(0), 3);
    EXPECT_EQ(reports, 3) << "one that didn't show isn't reported";
    host->takeCalls();
    RemoveAdModel::instance()->setRemoveAd();
    EXPECT_EQ(calls(), "hideAdBanner\n") << "at once";
    EXPECT_EQ(asked(), "hideAdBanner\n");
    EXPECT_EQ(ads.getShowStatus(), IntersitialAdsModel::BoughtOff);
    host->answer("getNetworkStatus", "0");
    EXPECT_EQ(asked(), "hideAdBanner\n");
}

// Pressing again and closing fall between the end of the video and the handing over of the gift,
// where a second gift, or none, would be the likely mistake.
TEST_F(Advertising, AFreeGiftIsGivenOnceForItsVideo) {
    videos().parse();
    PowerModel::instance()->init();
    const UserModel *user = UserModel::instance();
    // Gold and boosters in one sum, so the check holds whichever reward the window gives.
    const auto goods = [user] {
        int count = user->getHardCurrency();
        for (int id = 0; id < 16; ++id) count += user->getMapPowerNum(id);
        return count;
    };
    const int before = goods();
    // The reference keeps the window alive after it leaves the scene, so getParent() can still be
    // asked.
    const RefPtr<FreeGiftWindow> window = FreeGiftWindow::create();
    director().getRunningScene()->addChild(window);
    host->answer("showAdvertisement", "failed");
    window->onWatchVideoButtonPressed(nullptr);
    run(1);
    EXPECT_EQ(goods(), before);
    EXPECT_TRUE(window->getParent());
    host->answer("showAdvertisement", "seen");
    window->onWatchVideoButtonPressed(nullptr);
    while (videos().getTodayShowNum(FreeGiftVideo, VideoAdvertisementModel::Watched) == 0) run(0.1);
    // The loop above stops at the first step that counts the video as watched, before another
    // second lets the window finish.
    window->onWatchVideoButtonPressed(nullptr);
    window->onCloseButtonPressed(nullptr);
    run(1);
    const int after = goods();
    EXPECT_GT(after, before);
    EXPECT_FALSE(window->getParent());
    // The failed video and the additional press leave no count behind.
    for (int count : {0, 1, 2}) EXPECT_EQ(videos().getTodayShowNum(FreeGiftVideo, count), 1) << count;
}
