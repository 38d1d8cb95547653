/*
 * Tests the bridge between the game and its Java host, with a real VM started inside the test
 * process. Calls go out through the game's own wrappers, or through tell when a test arranges how
 * the host behaves, and takeCalls reads back what Java received. In the other direction Java calls
 * the library's native methods, and the effect shows once the director steps. The tests share the
 * VM, the singletons and the enrolment, so state passes from one to the next unless it is reset.
 */
#include "App/AppDelegate.h"
#include "App/Enrolment.h"
#include "App/MobileDevice.h"
#include "App/PowerModel.h"
#include "App/SingletonTemplate.h"
#include "App/UserModel.h"
#include "Scene/VideoRequest.h"
#include "Store/Purchases/InAppPurchaseModel.h"
#include "WorldMap/MapEnrolment.h"
#include "platform/app/Director.h"
#include "platform/base/Files.h"
#include "platform/base/UserDefaults.h"
#include "platform/host/Host.h"
#include "platform/scene/Layer.h"

#include <gtest/gtest.h>
#include <jni.h>

#include <atomic>
#include <filesystem>
#include <thread>
#include <unistd.h>

extern "C" int SDL_main(int, char **);

namespace {

constexpr char DeviceManager[] = "com/brambleoak/client/jni/DeviceManager";
constexpr char Activity[] = "com/brambleoak/willowcrafts/ControllerActivity";

std::string ask(const char *method) { return MobileDevice::getJni(DeviceManager, method); }

void tell(const char *classPath, const char *method, const char *descriptor, std::vector<HostArgument> arguments = {}) {
    Host::current().call(classPath, method, descriptor, arguments);
}

// The process id keeps test runs that overlap out of each other's saved data.
std::string savedFolder() {
    return std::filesystem::temp_directory_path() / ("plumegrove-jni-" + std::to_string(getpid()));
}

// One VM for the process; it loads the library as the host does.
class JavaHostTest : public testing::Test {
protected:
    static void SetUpTestSuite() {
        // With -Xcheck:jni the VM itself checks how the bridge uses JNI, which catches mistakes
        // that the expectations below wouldn't show.
        JavaVMOption options[] = {{const_cast<char *>("-Djava.class.path=" HOST_JAR), nullptr},
                                  {const_cast<char *>("-Xcheck:jni"), nullptr}};
        // The 2 is the number of options above and must change with them. JNI_FALSE makes the VM
        // refuse to start on an option it doesn't know.
        JavaVMInitArgs arguments{JNI_VERSION_1_6, 2, options, JNI_FALSE};
        JavaVM *vm = nullptr;
        JNIEnv *env = nullptr;
        ASSERT_EQ(JNI_CreateJavaVM(&vm, reinterpret_cast<void **>(&env), &arguments), JNI_OK);
        jclass host = env->FindClass(DeviceManager);
        ASSERT_TRUE(host);
        // Java has to load the library itself: that runs JNI_OnLoad, which installs the JavaHost
        // that ask and tell go through.
        jmethodID load = env->GetStaticMethodID(host, "load", "(Ljava/lang/String;)V");
        env->CallStaticVoidMethod(host, load, env->NewStringUTF(LIBRARY));
        ASSERT_FALSE(env->ExceptionCheck());
        env->DeleteLocalRef(host);
    }
    // Calls recorded during an earlier test would otherwise be read as this one's.
    void SetUp() override { ask("takeCalls"); }
};

// Covers the kinds of argument: none, text, a whole number, and a fraction together with text. The
// two bytes C3 A9 are one accented letter in UTF-8, which has to survive the way to Java and back.
TEST_F(JavaHostTest, CallsArriveWithTheirDescriptors) {
    MobileDevice::openDownloadUrl("https://example.com/\xC3\xA9");
    MobileDevice::startPayment(R"({"productId":"x"})");
    FacebookSDKManager::logPurchase(1.5, "USD");
    FacebookSDKManager::logAchievedLevel(12);
    MobileDevice::exit();
    EXPECT_EQ(ask("takeCalls"), "openDownloadUrl https://example.com/\xC3\xA9\n"
                                "startPurchase {\"productId\":\"x\"}\n"
                                "logPurchase 1.5 USD\n"
                                "logAchievedLevel 12\n"
                                "exit");
}

TEST_F(JavaHostTest, AnswersComeBackAsText) {
    EXPECT_TRUE(MobileDevice::isIPhoneX());
    EXPECT_EQ(MobileDevice::getCpuTime(), 1234);
    // The emoji takes four bytes in UTF-8, but JNI's modified UTF-8 writes it as two surrogates of
    // three bytes each. Text passed on without conversion would fail here.
    EXPECT_EQ(MobileDevice::isAdReady(), "[] \xF0\x9F\x98\x80 \xC3\xA9");
}

// A Java exception left pending would spoil the JNI calls after it, so the last line asks again
// for something that is known to work.
TEST_F(JavaHostTest, WhatIsMissingOrThrowsAnswersNothing) {
    EXPECT_EQ(MobileDevice::getNetworkStatus(), 0); // throws
    EXPECT_FALSE(MobileDevice::showAppOpenAds());   // null
    EXPECT_EQ(ask("noSuchMethod"), "");
    EXPECT_EQ(MobileDevice::getJni("com/example/Nothing", "ask"), "");
    MobileDevice::showAdBanner();                // no such method of the activity
    EXPECT_EQ(MobileDevice::getCpuTime(), 1234); // and the VM still answers
}

// This thread doesn't return to Java between calls, so the VM won't free local references by
// itself: what the bridge forgets to delete piles up over the hundred rounds.
TEST_F(JavaHostTest, LeavesNoLocalReferences) {
    for (int i = 0; i < 100; ++i) {
        MobileDevice::openDownloadUrl("link");
        MobileDevice::getCpuTime();
    }
    ask("takeCalls");
    const std::string held = ask("countStillHeld");
    EXPECT_TRUE(held.starts_with("0 of 2")) << held;
}

// As after a start of the app, with what is saved.
void startStore() {
    // Dropping the singletons and rereading the defaults leaves only what was saved, so a purchase
    // that was lost or is delivered twice shows in the currency.
    Singletons::forgetAll();
    UserDefaults::reload();
    Director::instance().reset();
    Director::instance().runScene(Scene::create());
    PowerModel::instance()->init();
    enrolment().loginStep(LoginStep::Promotions)();
    enrolment().loginStep(LoginStep::VideoAds)();
    mapEnrolment().loadingStep(LoadingStep::Purchases)();
}

void run(int frames) {
    for (; frames > 0; --frames) Director::instance().step(0.1f);
}

TEST_F(JavaHostTest, PurchasesEndHoweverTheStoreAnswers) {
    constexpr char Gold[] = "willowcrafts_0799";
    Files::setWritableDir(savedFolder());
    // Two answers joined by a comma must still deliver once. In the rows with a semicolon,
    // ";10000" delivers nothing until the second startStore, and "10000;10000" comes to one
    // delivery in the end, whether or not the game dies in between.
    const struct {
        const char *network, *answers;
        bool dies;
        int now, afterRestart; // how often it has been delivered
    } rows[] = {
        {"1", "10000", false, 1, 1},  {"1", "10004", false, 0, 0},       {"1", "10001", false, 0, 0},
        {"0", "10000", false, 0, 0},  {"1", "none", false, 0, 0},        {"1", "10000,10000", false, 1, 1},
        {"1", ";10000", false, 0, 1}, {"1", "10000;10000", false, 1, 1}, {"1", "10000;10000", true, 0, 1},
    };
    for (const auto &[network, answers, dies, now, afterRestart] : rows) {
        SCOPED_TRACE(answers);
        tell(DeviceManager, "setNetwork", "(Ljava/lang/String;)V", {network});
        tell(Activity, "answerPurchases", "(Ljava/lang/String;)V", {answers});
        // Each row begins without saved data, or a purchase kept by the row before could be
        // delivered in this one.
        std::filesystem::remove_all(Files::writableDir());
        std::filesystem::create_directories(Files::writableDir());
        startStore();
        run(1);
        const int before = UserModel::instance()->getHardCurrency();
        // One delivery adds 5000, so a gain of 10000 would count as 2. The starting amount is
        // taken before the purchase and kept over the restart, so the second check counts both
        // runs together.
        const auto delivered = [&] { return (UserModel::instance()->getHardCurrency() - before) / 5000; };
        InAppPurchaseModel::instance()->androidPurchaseGiftPackage(Gold);
        // 110 steps of 0.1 make eleven seconds of game time, in which even a store that doesn't
        // answer must let go of the pause. A game that dies gets no step at all, so nothing is
        // delivered before the restart.
        if (!dies) run(110);
        EXPECT_FALSE(!dies && Director::instance().isPaused());
        EXPECT_EQ(delivered(), now);
        startStore();
        run(3);
        EXPECT_EQ(delivered(), afterRestart);
    }
    bool answered = false;
    // The refusal has to come within ask itself, as no frame is run before the checks.
    VideoRequest video(EnergyVideo, [&](bool watched) { answered = !watched; });
    EXPECT_TRUE(video.ask());
    EXPECT_TRUE(answered) << "this host has no videos";
    EXPECT_FALSE(Director::instance().isPaused());
    tell(DeviceManager, "setNetwork", "(Ljava/lang/String;)V", {""});
    tell(Activity, "answerPurchases", "(Ljava/lang/String;)V", {""});
    std::filesystem::remove_all(Files::writableDir());
}

TEST_F(JavaHostTest, CallbacksFromAJavaThreadReachTheGameThread) {
    Files::setWritableDir(savedFolder());
    std::string heard;
    int openAds = 0;
    enrolment().hostActions["purchaseAction"] = [&](const std::string &text) { heard += "purchase " + text + ";"; };
    enrolment().hostActions["videoAdAction"] = [&](const std::string &text) { heard += "video " + text + ";"; };
    enrolment().showAppOpenAds = [&] { ++openAds; };
    Director &director = Director::instance();

    // A start reported before the launch must be dropped, not kept: openAds is still 0 here and
    // reaches only 1 after the second report.
    tell(Activity, "startFromThread", "()V");
    director.step(0.1f);
    EXPECT_EQ(openAds, 0) << "the game hasn't been launched";

    AppDelegate::launchFinished();
    tell(Activity, "startFromThread", "()V");
    EXPECT_EQ(openAds, 0) << "not on the host's thread";
    director.step(0.1f);
    EXPECT_EQ(openAds, 1);

    director.pause();
    // The calls end the pause at once, but their handlers wait for the director's steps and then
    // run in order of arrival. The third name differs from an enrolled one by its capital letter,
    // so nothing is heard of it.
    for (const char *action : {"videoAdAction", "purchaseAction", "PurchaseAction"})
        tell(DeviceManager, "callBack", "(Ljava/lang/String;Ljava/lang/String;)V", {action, "{\"a\":1}"});
    EXPECT_FALSE(director.isPaused());
    EXPECT_EQ(heard, "");
    director.step(0.1f);
    director.step(0.1f);
    EXPECT_EQ(heard, "video {\"a\":1};purchase {\"a\":1};");
    std::filesystem::remove_all(Files::writableDir());
}

TEST_F(JavaHostTest, TheGameRunsOnAThreadOfTheHost) {
    // SDL's offscreen driver lets the window open on a machine without a display.
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    std::string saved = savedFolder();
    std::atomic<int> openAds = 0;
    std::string deviceTime;
    // The handlers of the test before hold references to its local variables, which are gone by
    // now.
    enrolment() = {};
    enrolment().showAppOpenAds = [&] {
        deviceTime = ask("getCpuTime"); // the VM doesn't know this thread yet
        ++openAds;
        Director::instance().requestQuit();
    };
    std::atomic<int> result = -1;
    // The program's name, the assets folder and the folder for saved data, in the order SDL_main
    // reads them.
    char *words[] = {saved.data(), saved.data(), saved.data()};
    std::thread game([&] { result = SDL_main(3, words); });
    // Reports made before the launch are lost, so the loop repeats them. It also ends when
    // SDL_main returns early, which would otherwise leave it waiting for good.
    while (openAds == 0 && result == -1) { // heard only once the game is launched
        tell(Activity, "startFromThread", "()V");
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
    }
    // deviceTime is a plain string written by the game's thread; only after the join may it be
    // read here.
    game.join();
    EXPECT_EQ(result, 0);
    // More than one report can get through before the game quits, so the exact count isn't fixed.
    EXPECT_GE(openAds, 1);
    EXPECT_EQ(deviceTime, "1234 seconds");
    EXPECT_EQ(Files::writableDir(), saved + "/");
    std::filesystem::remove_all(Files::writableDir());
}

} // namespace
