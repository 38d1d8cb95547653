/*
 * Tests the gold paid for time spent playing: twelve rewards a day, each after 300 seconds, from
 * 100 gold up in steps of 50. Most tests feed seconds straight to the model's timer and move the
 * clock separately, so play time and date can be varied apart. A restart drops the models and runs
 * the login step again, which is where a new day is noticed. The last tests go through the window,
 * where a video may have to be watched before the gold is paid.
 */
#include "App/UserModel.h"
#include "Progress/Enrol.h"
#include "Progress/OnlineReward/OnlineRewardModel.h"
#include "Progress/OnlineReward/OnlineRewardWindow.h"
#include "Scene/SceneEnrolment.h"
#include "platform/base/SavedFiles.h"
#include "tests/App/GameFixture.h"

namespace {

constexpr int Day = 86400;
using Events = std::vector<std::string>;

// Showing a video does nothing by itself; a test decides how it went by calling end(). That posts
// an event to whoever listens, so each window has to know whether the video was its own.
struct Videos : VideoService {
    bool whetherShow(int) override { return ready; }
    bool isAdReady() override { return ready; }
    void showVideoAd(int) override {}
    void onShow(int) override {}
    static void end(bool watched) {
        Director::instance().events().post(watched ? "EventADWatchVideoSuccess" : "EventADWatchVideoFailed");
    }
    bool ready = false;
};

class OnlineReward : public GameTest {
protected:
    OnlineReward() {
        enrolProgress();
        sceneEnrolment().videos = [this] { return &videos; };
        enrolment().loginStep(LoginStep::OnlineReward)();
    }
    // The hook holds a pointer to this fixture's videos and would outlive them if it weren't
    // cleared.
    ~OnlineReward() override { sceneEnrolment().videos = nullptr; }
    static OnlineRewardModel &model() { return *OnlineRewardModel::getInstance(); }
    static int gold() { return UserModel::instance()->getHardCurrency(); }
    // Neither the clock nor the director moves here, only the model's timer.
    static void play(int seconds) {
        for (int i = 0; i < seconds; ++i) model().onlineTimer(1);
    }
    // Leaving posts the background event first, which gives the model its chance to save. A bare
    // restart() stands for a game that was killed.
    void leave() {
        Director::instance().events().post("EventEnterBackground");
        restart();
    }
    void restart() {
        forgetModels();
        enrolment().loginStep(LoginStep::OnlineReward)();
    }
    Videos videos;
};

TEST_F(OnlineReward, ComesAfterFiveMinutesOfPlay) {
    listen("EventUserOnlineRestTimeUpdated");
    play(200);
    restart(); // killed
    // 300 - 200 leaves 100, but a killed game may lose a few seconds since the last save. After
    // leave() the rest has to be exact.
    EXPECT_NEAR(model().getClaimRewardTime(), 100, 15);
    model().setClaimRewardTime(100);
    play(98);
    leave();
    EXPECT_EQ(model().getClaimRewardTime(), 2);
    EXPECT_FALSE(model().getHasReward());
    listen("EventUserOnlineRestTimeUpdated");
    play(3);
    // The third second finds the time already at 0 and must not post another event.
    EXPECT_EQ(takeEvents(), (Events{"EventUserOnlineRestTimeUpdated 1", "EventUserOnlineRestTimeUpdated 0"}));
    EXPECT_TRUE(model().getHasReward());
}

TEST_F(OnlineReward, FollowsRealTimeInALevel) {
    Director::instance().scheduler().setTimeScale(1.25f);
    // 600 frames are ten seconds. Counted at the level's speed they would be 12.5 and leave 287.5,
    // outside the tolerance.
    for (int frame = 0; frame < 600; ++frame) Director::instance().step(1 / 60.0f);
    EXPECT_NEAR(model().getClaimRewardTime(), 290, 1);
}

TEST_F(OnlineReward, AClockThatGoesToAndFroRepeatsNone) {
    for (const int rewards : {12, 0, 0}) {
        Clock::advance(3 * Day);
        restart();
        int claimed = 0;
        // The button goes after the twelfth claim, which ends the loop. The second and third trips
        // reach the same date again and find nothing.
        for (; model().isOnlineButtonShow(); ++claimed) model().claimReward();
        EXPECT_EQ(claimed, rewards);
        Clock::advance(-3 * Day);
        restart();
        EXPECT_FALSE(model().isOnlineButtonShow());
    }
}

TEST_F(OnlineReward, OneLaunchWithADateFarAheadCostsADay) {
    Clock::advance(400 * Day);
    restart();
    while (model().isOnlineButtonShow()) model().claimReward();
    Clock::advance(-400 * Day);
    // The first launch after coming back is still shut, and a day and a second later it is open.
    for (const bool open : {false, true}) {
        restart();
        EXPECT_EQ(model().isOnlineButtonShow(), open);
        Clock::advance(Day + 1);
    }
}

TEST_F(OnlineReward, AMonthOfPlay) {
    int paid = 0;
    for (int day = 0; day < 30; ++day) {
        restart();
        for (const OneSave fast; model().isOnlineButtonShow(); model().claimReward()) {
            play(300);
            ASSERT_TRUE(model().getHasReward());
            // The amount is read before the loop's step claims it and moves on. Twelve rewards
            // from 100 to 650 make 4500 a day.
            paid += model().getOnlineRewardData().getItems().front().getNum();
        }
        EXPECT_FALSE(model().getHasReward());
        restart();
        EXPECT_FALSE(model().isOnlineButtonShow()) << "once a day";
        Clock::advance(Day + 1);
    }
    EXPECT_EQ(paid, 30 * 4500);
}

TEST_F(OnlineReward, ANewDayBeginsAnewButWaitsForWhatIsThere) {
    struct Case {
        int played, stageAfter;
    };
    // After the first claim stage 2 needs 300 seconds. With 200 played, the new day starts over at
    // stage 1. With 300 played, the earned reward is kept at stage 2, and only claiming it leads
    // to stage 1.
    for (const auto &[played, stageAfter] : {Case{200, 1}, Case{300, 2}}) {
        model().setOnlineId(1);
        model().setClaimRewardTime(0);
        model().claimReward();
        play(played);
        Clock::advance(2 * Day);
        restart();
        EXPECT_EQ(model().getOnlineId(), stageAfter);
        if (model().getHasReward()) model().claimReward();
        EXPECT_EQ(model().getOnlineId(), 1);
        EXPECT_EQ(model().getClaimRewardTime(), 300);
    }
}

TEST_F(OnlineReward, IsPaidOnceWithItsRecord) {
    const int steps = dieAtEveryStep(
        [] {
            UserModel::instance()->setHardCurrency(200, true);
            model().setClaimRewardTime(0);
        },
        [] { OnlineRewardWindow::create()->onClaimRewardButtonPressed(nullptr); },
        [](bool whole) {
            // The stage tells whether the claim was saved, and the gold must agree with it: 300 at
            // stage 2, otherwise 200.
            const bool paid = model().getOnlineId() == 2;
            EXPECT_TRUE(paid || !whole);
            EXPECT_EQ(gold(), paid ? 300 : 200);
        });
    EXPECT_GT(steps, 1);
}

TEST_F(OnlineReward, AVideoReportedAfterTheWindowWentClaimsIt) {
    const int before = gold();
    model().setClaimRewardTime(0);
    videos.ready = true;
    OnlineRewardWindow::create()->onClaimRewardButtonPressed(nullptr);
    Videos::end(false);
    // Nothing holds the window, so draining the pool lets it go while its video is still open. The
    // late success must pay, and only once.
    AutoreleasePool::drain();
    Videos::end(true);
    Videos::end(true);
    EXPECT_EQ(gold(), before + 100);
    EXPECT_EQ(model().getOnlineId(), 2);
}

TEST_F(OnlineReward, CostsAVideoWhereThereIsOne) {
    const int before = gold();
    model().setClaimRewardTime(0);
    videos.ready = true;
    // This window stays alive through the whole test without being pressed, so it would add a
    // second 100 if it took the others' videos for its own.
    const RefPtr<OnlineRewardWindow> other = OnlineRewardWindow::create();
    Videos::end(true);
    EXPECT_EQ(gold(), before) << "another window's video";
    for (bool watched : {false, true}) {
        const RefPtr<OnlineRewardWindow> window = OnlineRewardWindow::create();
        window->onClaimRewardButtonPressed(nullptr);
        EXPECT_EQ(gold(), before);
        Videos::end(watched);
        Videos::end(watched);
        EXPECT_EQ(gold(), before + (watched ? 100 : 0));
    }
    EXPECT_EQ(model().getOnlineId(), 2);
}

} // namespace
