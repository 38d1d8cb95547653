#include "platform/host/Host.h"

#include <condition_variable>
#include <gtest/gtest.h>
#include <mutex>
#include <thread>

class HostTest : public testing::Test {
protected:
    // Replies as the game would get them, with the thread they came from.
    void listen(StandInHost &host) {
        host.setCallback([this](const std::string &action, const std::string &parameter) {
            const std::lock_guard lock(mutex);
            replies.push_back(action + " " + parameter);
            thread = std::this_thread::get_id();
            news.notify_all();
        });
    }
    std::vector<std::string> wait(std::size_t count) {
        std::unique_lock lock(mutex);
        news.wait_for(lock, std::chrono::seconds(10), [&] { return replies.size() >= count; });
        return replies;
    }
    std::mutex mutex;
    std::condition_variable news;
    std::vector<std::string> replies;
    std::thread::id thread;
};

TEST_F(HostTest, RemembersAndAnswers) {
    StandInHost host;
    host.answer("isIphoneX", "1");
    EXPECT_EQ(host.call("a/B", "isIphoneX", "()Ljava/lang/String;", {}), "1");
    EXPECT_EQ(host.call("a/B", "unknown", "(D)V", {2.5}), "");
    EXPECT_GT(std::stol(host.call("a/B", "getCpuTime", "()Ljava/lang/String;", {})), 0);
    const auto calls = host.takeCalls();
    ASSERT_EQ(calls.size(), 3u);
    EXPECT_EQ(calls[1].classPath + calls[1].method + calls[1].descriptor, "a/Bunknown(D)V");
    EXPECT_EQ(std::get<double>(calls[1].arguments.at(0)), 2.5);
    EXPECT_TRUE(host.takeCalls().empty());
}

TEST_F(HostTest, ObligingRepliesComeLaterFromAnotherThread) {
    StandInHost host;
    listen(host);
    host.oblige();
    host.call("a/B", "startPurchase", "", {std::string(R"({"productId":"p\"1"})")});
    host.call("a/B", "loadAdvertisement", "", {std::string(R"([{"platform":"n"}])")});
    host.call("a/B", "showAdvertisement", "", {std::string("no json")});
    host.call("a/B", "openDownloadUrl", "", {std::string("x")});
    {
        const std::lock_guard lock(mutex);
        EXPECT_TRUE(replies.empty());
    }
    EXPECT_EQ(wait(3), (std::vector<std::string>{
                           R"(purchaseAction {"productId":"p\"1","state":"10000"})",
                           R"(videoAdAction {"platform":"n","status":"load","result":true})",
                           R"(videoAdAction {"platform":"","status":"show","result":true})",
                       }));
    EXPECT_NE(thread, std::this_thread::get_id());
}

TEST_F(HostTest, EndsWithRepliesStillWaiting) {
    StandInHost host;
    listen(host);
    host.setReplies([](const StandInHost::Call &call) { return StandInHost::Reply{call.method, ""}; });
    for (int i = 0; i < 100; ++i) host.call("a/B", "m", "", {});
}
