#include "App/AppDelegate.h"
#include "App/Enrolment.h"
#include "App/MobileDevice.h"
#include "platform/app/Director.h"
#include "platform/base/Files.h"
#include "platform/host/Host.h"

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

// One VM for the process; it loads the library as the host does.
class JavaHostTest : public testing::Test {
protected:
    static void SetUpTestSuite() {
        JavaVMOption options[] = {{const_cast<char *>("-Djava.class.path=" HOST_JAR), nullptr},
                                  {const_cast<char *>("-Xcheck:jni"), nullptr}};
        JavaVMInitArgs arguments{JNI_VERSION_1_6, 2, options, JNI_FALSE};
        JavaVM *vm = nullptr;
        JNIEnv *env = nullptr;
        ASSERT_EQ(JNI_CreateJavaVM(&vm, reinterpret_cast<void **>(&env), &arguments), JNI_OK);
        jclass host = env->FindClass(DeviceManager);
        ASSERT_TRUE(host);
        jmethodID load = env->GetStaticMethodID(host, "load", "(Ljava/lang/String;)V");
        env->CallStaticVoidMethod(host, load, env->NewStringUTF(LIBRARY));
        ASSERT_FALSE(env->ExceptionCheck());
        env->DeleteLocalRef(host);
    }
    void SetUp() override { ask("takeCalls"); }
};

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
    EXPECT_EQ(MobileDevice::isAdReady(), "[] \xF0\x9F\x98\x80 \xC3\xA9");
}

TEST_F(JavaHostTest, WhatIsMissingOrThrowsAnswersNothing) {
    EXPECT_EQ(MobileDevice::getNetworkStatus(), 0); // throws
    EXPECT_FALSE(MobileDevice::showAppOpenAds());   // null
    EXPECT_EQ(ask("noSuchMethod"), "");
    EXPECT_EQ(MobileDevice::getJni("com/example/Nothing", "ask"), "");
    MobileDevice::showAdBanner();                // no such method of the activity
    EXPECT_EQ(MobileDevice::getCpuTime(), 1234); // and the VM still answers
}

TEST_F(JavaHostTest, LeavesNoLocalReferences) {
    for (int i = 0; i < 100; ++i) {
        MobileDevice::openDownloadUrl("link");
        MobileDevice::getCpuTime();
    }
    ask("takeCalls");
    const std::string held = ask("countStillHeld");
    EXPECT_TRUE(held.starts_with("0 of 2")) << held;
}

TEST_F(JavaHostTest, CallbacksFromAJavaThreadReachTheGameThread) {
    Files::setWritableDir(std::filesystem::temp_directory_path() / ("plumegrove-jni-" + std::to_string(getpid())));
    std::string heard;
    int openAds = 0;
    enrolment().hostActions["purchaseAction"] = [&](const std::string &text) { heard += "purchase " + text + ";"; };
    enrolment().hostActions["videoAdAction"] = [&](const std::string &text) { heard += "video " + text + ";"; };
    enrolment().showAppOpenAds = [&] { ++openAds; };
    Director &director = Director::instance();

    tell(Activity, "startFromThread", "()V");
    director.step(0.1f);
    EXPECT_EQ(openAds, 0) << "the game hasn't been launched";

    AppDelegate::launchFinished();
    tell(Activity, "startFromThread", "()V");
    EXPECT_EQ(openAds, 0) << "not on the host's thread";
    director.step(0.1f);
    EXPECT_EQ(openAds, 1);

    director.pause();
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
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    std::string saved = std::filesystem::temp_directory_path() / ("plumegrove-jni-" + std::to_string(getpid()));
    std::atomic<int> openAds = 0;
    std::string deviceTime;
    enrolment() = {};
    enrolment().showAppOpenAds = [&] {
        deviceTime = ask("getCpuTime"); // the VM doesn't know this thread yet
        ++openAds;
        Director::instance().requestQuit();
    };
    std::atomic<int> result = -1;
    char *words[] = {saved.data(), saved.data(), saved.data()};
    std::thread game([&] { result = SDL_main(3, words); });
    while (openAds == 0 && result == -1) { // heard only once the game is launched
        tell(Activity, "startFromThread", "()V");
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
    }
    game.join();
    EXPECT_EQ(result, 0);
    EXPECT_GE(openAds, 1);
    EXPECT_EQ(deviceTime, "1234 seconds");
    EXPECT_EQ(Files::writableDir(), saved + "/");
    std::filesystem::remove_all(Files::writableDir());
}

} // namespace
