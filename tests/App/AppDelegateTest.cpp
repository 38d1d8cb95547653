#include "App/AppDelegate.h"
#include "App/BIModel.h"
#include "App/GameModel.h"
#include "App/MobileDevice.h"
#include "App/UserModel.h"
#include "GameFixture.h"
#include "platform/scene/Layer.h"

#include <thread>

namespace {

using Events = std::vector<std::string>;

// Only stopEnergyTimer leaves a trace; the other methods answer zero or false, or do nothing.
class EnergyDouble : public EnergyService {
public:
    explicit EnergyDouble(Events &log) : log_(log) {}
    float getEnergy() const override { return 0; }
    int getMaxEnergy() const override { return 0; }
    int getInfiniteEndTime() const override { return 0; }
    bool inNewUserStage() const override { return false; }
    void setInfiniteEndTimeIfNecessary() override {}
    bool subtractEnergy(int) override { return false; }
    void addEnergy(int) override {}
    void addInfiniteHours(int) override {}
    void oweInfiniteHours(int) override {}
    void setEnergyWhenComingBack() override {}
    void stopEnergyTimer() override { log_.push_back("stopEnergyTimer"); }

private:
    // Refers to the fixture's own list, so entries mix with those of the hooks in true order. The
    // list belongs to the base class and so outlives the double.
    Events &log_;
};

class Life : public GameTest {
protected:
    // The base constructor has just emptied the enrolment, and its destructor does so again, which
    // drops these lambdas that hold `this`.
    Life() : energy(events) {
        for (int i = 0; i < static_cast<int>(LoginStep::Count); ++i)
            enrolment().login[std::size_t(i)] = [this, i] { events.push_back("login " + std::to_string(i)); };
        // Left empty on purpose, to show that a step nobody enrolled is passed over; it is number
        // 7, absent from the list below.
        enrolment().loginStep(LoginStep::LuckyWheel) = nullptr;
        enrolment().energy = [this] { return &energy; };
    }
    const Events login = {"login 0", "login 1", "login 2", "login 3", "login 4",
                          "login 5", "login 6", "login 8", "login 9"}; // the missing one is skipped
    Director &director = Director::instance();
    EnergyDouble energy;
};

// The worlds must be set up before the loading scene is made, and the login steps come last.
TEST_F(Life, Launch) {
    // Held here because the hook hands out only a plain pointer.
    RefPtr<Scene> first = Scene::create();
    enrolment().initAllWorlds = [&] { events.push_back("worlds"); };
    enrolment().loadingScene = [&] {
        events.push_back("loading scene");
        return first.get();
    };
    // Both sides are 1.5 times the expected 720 by 1280, so this screen has exactly the design's
    // shape.
    director.setFrameSize({1080, 1920});
    EXPECT_TRUE(AppDelegate::launchFinished());
    Events expected = {"worlds", "loading scene"};
    expected.insert(expected.end(), login.begin(), login.end());
    EXPECT_EQ(events, expected);
    EXPECT_EQ(director.getWinSize(), Size(720, 1280));
    director.step(0.1f);
    EXPECT_EQ(director.getRunningScene(), first.get());
}

// Listens to both foreground events, so that a post of the wrong one would show up in the list.
TEST_F(Life, BackgroundAndForeground) {
    for (const char *name : {"EventEnterBackground", "EventEnterForeground", "InsideAdEventEnterForeground"})
        listen(name);
    AppDelegate::enteredBackground();
    EXPECT_FALSE(director.isAnimating());
    AppDelegate::willEnterForeground();
    EXPECT_TRUE(director.isAnimating());
    // The background event goes out before the energy timer stops, and coming back runs the login
    // steps again.
    Events expected = {"EventEnterBackground", "stopEnergyTimer", "EventEnterForeground"};
    expected.insert(expected.end(), login.begin(), login.end());
    EXPECT_EQ(takeEvents(), expected);

    // With this flag set, the same round trip neither stops the timer nor repeats the login, and
    // returning posts the other event. takeEvents() has emptied the list, so nothing of the first
    // half remains.
    GameModel::instance()->setSwitchOther(true); // a rewarded video is out
    AppDelegate::enteredBackground();
    AppDelegate::willEnterForeground();
    EXPECT_EQ(takeEvents(), (Events{"EventEnterBackground", "InsideAdEventEnterForeground"}));
}

// Host actions may arrive on a foreign thread. They must wait there and run later, from the
// director's steps, in order of arrival.
TEST_F(Life, HostActionsRunOnTheGameThreadInOrder) {
    const auto game = std::this_thread::get_id();
    for (const char *action : {"purchaseAction", "videoAdAction"})
        enrolment().hostActions[action] = [=, this](const std::string &parameter) {
            EXPECT_EQ(std::this_thread::get_id(), game);
            // The parentheses make " " + parameter a string first; two plain character pointers
            // could not be added.
            events.push_back(action + (" " + parameter));
        };
    // Paused first, to show that an arriving action resumes the director.
    director.pause();
    // Joined before anything is checked, so the test never reads while the other thread runs.
    // "VideoAdAction" differs from an enrolled name only in case, and "other" is not enrolled;
    // neither may leave an entry.
    std::thread([] {
        for (const char *action : {"videoAdAction", "VideoAdAction", "purchaseAction", "other"})
            AppDelegate::onHostAction(action, "{}");
    }).join();
    EXPECT_FALSE(director.isPaused());
    EXPECT_EQ(events, Events());
    // More steps than actions, as the test leaves open in which step each one runs.
    for (int i = 0; i < 5; ++i) director.step(0.1f);
    EXPECT_EQ(events, (Events{"videoAdAction {}", "purchaseAction {}"}));
}

// Pins the exact class, method, descriptor and arguments of each call, since the Java side is
// found by these texts alone.
TEST_F(Life, DeviceCalls) {
    constexpr char Manager[] = "com/brambleoak/client/jni/DeviceManager";
    constexpr char Activity[] = "com/brambleoak/willowcrafts/ControllerActivity";
    constexpr char Reports[] = "com/brambleoak/orchardtumbles/ControllerActivity";
    // JNI descriptors: Asks takes nothing and returns a string, Tells takes a string and returns
    // nothing.
    constexpr char Asks[] = "()Ljava/lang/String;", Tells[] = "(Ljava/lang/String;)V";
    // One row: a call and the single host call it must cause.
    struct Case {
        std::function<void()> call;
        const char *classPath, *method, *descriptor;
        std::vector<HostArgument> arguments;
    };
    using Device = MobileDevice;
    const Case cases[] = {
        {[] { Device::isIPhoneX(); }, Manager, "isIphoneX", Asks, {}},
        {[] { Device::getCpuTime(); }, Manager, "getCpuTime", Asks, {}},
        {[] { Device::getNetworkStatus(); }, Manager, "getNetworkStatus", Asks, {}},
        {[] { Device::getSafeBottomMarginInPixels(); }, Manager, "getSafeBottomMarginInPixels", Asks, {}},
        {[] { Device::openDownloadUrl("a"); }, Manager, "openDownloadUrl", Tells, {"a"}},
        {[] { Device::rateFiveStar("a"); }, Manager, "rateFiveStar", Tells, {"a"}},
        {[] { Device::exit(); }, Manager, "exit", "()V", {}},
        {[] { Device::initPayment("a"); }, Activity, "initPurchase", Tells, {"a"}},
        {[] { Device::startPayment("a"); }, Activity, "startPurchase", Tells, {"a"}},
        {[] { Device::isAdReady(); }, Activity, "isAdvertisementReady", "(Ljava/lang/String;)Ljava/lang/String;", {""}},
        {[] { Device::showAd("a"); }, Activity, "showAdvertisement", Tells, {"a"}},
        {[] { Device::showAppOpenAds(); }, Activity, "showAppOpenAds", Asks, {}},
        {[] { Device::showIntersitialAds(); }, Activity, "showIntersitialAds", Asks, {}},
        {[] { Device::showAdBanner(); }, Activity, "showAdBanner", "()V", {}},
        {[] { Device::hideAdBanner(); }, Activity, "hideAdBanner", "()V", {}},
        {[] { Device::manualLoadAds("a"); }, Activity, "loadAdvertisement", Tells, {"a"}},
        {[] { Device::initAds("a"); }, Activity, "initAdvertisement", Tells, {"a"}},
        {[] { Device::getAdBannerHeightInPixels(); }, Activity, "getAdBannerHeightInPixels", Asks, {}},
        {[] { FacebookSDKManager::logPurchase(1.5, "USD"); },
         Reports,
         "logPurchase",
         "(DLjava/lang/String;)V",
         {1.5, "USD"}},
        {[] { FacebookSDKManager::logAchievedLevel(3); }, Reports, "logAchievedLevel", "(I)V", {3}},
    };
    for (const auto &expected : cases) {
        expected.call();
        const auto calls = host->takeCalls();
        // ASSERT, not EXPECT, because calls[0] below needs an entry. takeCalls() also clears the
        // record, so each row counts only its own call.
        ASSERT_EQ(calls.size(), 1u) << expected.method;
        EXPECT_EQ(calls[0].classPath, expected.classPath) << expected.method;
        EXPECT_EQ(calls[0].method, expected.method);
        EXPECT_EQ(calls[0].descriptor, expected.descriptor) << expected.method;
        EXPECT_EQ(calls[0].arguments, expected.arguments) << expected.method;
    }
}

// A yes is exactly "1": a trailing space, a second digit, an empty answer or "true" all count as
// no. Numbers are read more loosely, up to the first character that is no digit, so "12abc" gives
// 12.
TEST_F(Life, DeviceAnswers) {
    for (const char *answer : {"1 ", "11", "", "true"}) {
        host->answer("showAppOpenAds", answer);
        EXPECT_FALSE(MobileDevice::showAppOpenAds()) << answer;
    }
    host->answer("showAppOpenAds", "1");
    EXPECT_TRUE(MobileDevice::showAppOpenAds());
    host->answer("getCpuTime", "12abc");
    EXPECT_EQ(MobileDevice::getCpuTime(), 12);
}

TEST_F(Life, LeavingALevelIsReported) {
    // The hooks capture these by reference, so changing them between calls changes what the model
    // is told.
    int played = 12;
    bool won = false, first = false;
    enrolment().playedLevel = [&] { return played; };
    enrolment().isWin = [&] { return won; };
    enrolment().isFirstWin = [&] { return first; };
    enrolment().usage = [&](const std::string &operation, const std::string &name) {
        events.push_back(operation + " " + name);
    };
    UserModel *user = UserModel::instance();
    user->setCurrentLevel(12, 0);
    BIModel::instance()->logGameEnd();
    EXPECT_EQ(user->getRetryNum(), 1);
    // Level 5 is not the current level 12, so this loss is reported but the retry count stays at
    // 1.
    played = 5;
    BIModel::instance()->logGameEnd();
    EXPECT_EQ(user->getRetryNum(), 1);
    // A first win sets the count back to 0, even though the level played is still 5.
    won = first = true;
    BIModel::instance()->logGameEnd();
    EXPECT_EQ(user->getRetryNum(), 0);
    BIModel::instance()->logCheckIn(true);
    BIModel::instance()->logCheckIn(false);
    EXPECT_EQ(events, (Events{"failLevel level_12", "failLevel level_5", "finishLevel level_5", "event checkin",
                              "event normal_checkin"}));
}

} // namespace
