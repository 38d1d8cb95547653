#include "platform/host/Host.h"

#include "platform/base/Files.h"

#include <condition_variable>
#include <filesystem>
#include <gtest/gtest.h>
#include <map>
#include <mutex>
#include <thread>
#include <unistd.h>

class HostTest : public testing::Test {
protected:
    HostTest() {
        // The process id keeps test runs at the same time out of each other's files. The
        // destructor removes the directory again.
        Files::setWritableDir(std::filesystem::temp_directory_path() / ("plumegrove-host-" + std::to_string(getpid())));
    }
    ~HostTest() override { std::filesystem::remove_all(Files::writableDir()); }
    // Replies as the game would get them, with the thread they came from.
    void listen(StandInHost &host) {
        // May run on a thread of the host, so the mutex covers replies and thread, and the notice
        // wakes wait.
        host.setCallback([this](const std::string &action, const std::string &parameter) {
            const std::lock_guard lock(mutex);
            replies.push_back(action + " " + parameter);
            thread = std::this_thread::get_id();
            news.notify_all();
        });
    }
    std::vector<std::string> wait(std::size_t count) {
        std::unique_lock lock(mutex);
        // The condition looks at the count, so replies that came before the wait are not missed.
        // After ten seconds it returns what there is, and the comparison fails instead of the test
        // hanging.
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
    // A method without a prepared answer gives an empty string, not a missing value.
    EXPECT_EQ(host.call("a/B", "unknown", "(D)V", {2.5}), "");
    EXPECT_GT(std::stol(host.call("a/B", "getCpuTime", "()Ljava/lang/String;", {}).value()), 0);
    const auto calls = host.takeCalls();
    ASSERT_EQ(calls.size(), 3u);
    EXPECT_EQ(calls[1].classPath + calls[1].method + calls[1].descriptor, "a/Bunknown(D)V");
    EXPECT_EQ(std::get<double>(calls[1].arguments.at(0)), 2.5);
    // Taking the calls empties the list.
    EXPECT_TRUE(host.takeCalls().empty());
}

TEST_F(HostTest, ObligingRepliesComeLaterFromAnotherThread) {
    StandInHost host;
    listen(host);
    host.oblige();
    // The quote inside the product id has to survive being read and written again. The third call
    // below carries no readable JSON and gets a reply with an empty platform, and the fourth gets
    // none.
    host.call("a/B", "startPurchase", "", {std::string(R"({"productId":"p\"1"})")});
    host.call("a/B", "loadAdvertisement", "", {std::string(R"([{"platform":"n"}])")});
    host.call("a/B", "showAdvertisement", "", {std::string("no json")});
    host.call("a/B", "openDownloadUrl", "", {std::string("x")});
    {
        // The calls have returned and nothing has arrived, so replies do not come from within a
        // call.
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

TEST_F(HostTest, PlaysEachEndOfAPurchase) {
    StandInHost host;
    listen(host);
    host.pass(0);
    // The purchase states expected for each ending, in order of arrival. An empty list means that
    // no reply comes, even after a long time.
    const std::map<std::string, std::vector<std::string>> states = {{"paid", {"10000"}},
                                                                    {"cancelled", {"10004"}},
                                                                    {"failed", {"10001"}},
                                                                    {"offline", {}},
                                                                    {"pending", {"10000"}},
                                                                    {"never", {}},
                                                                    {"twice", {"10000", "10000"}},
                                                                    {"restart", {}},
                                                                    {"corrected", {"10001", "10000"}},
                                                                    {"missing", {}}};
    for (const std::string &ending : StandInHost::endings("startPurchase")) {
        // An ending the host offers but this table lacks stops the test here, before at() would
        // throw.
        ASSERT_TRUE(states.contains(ending)) << ending;
        host.answer("startPurchase", ending);
        const auto answer = host.call("a/B", "startPurchase", "", {std::string(R"({"productId":"p"})")});
        // "missing" is the one ending where the call itself has no value, as if the method did not
        // exist.
        EXPECT_EQ(answer.has_value(), ending != "missing");
        host.pass(0);
        EXPECT_TRUE(replies.empty()) << ending;
        host.pass(1);
        // A pending purchase is still silent after 1 and has replied once 60 more have passed.
        EXPECT_EQ(replies.empty(), states.at(ending).empty() || ending == "pending") << ending;
        host.pass(60);
        std::vector<std::string> expected;
        for (const std::string &state : states.at(ending))
            expected.push_back(R"(purchaseAction {"productId":"p","state":")" + state + "\"}");
        EXPECT_EQ(std::exchange(replies, {}), expected) << ending;
    }
    StandInHost next;
    listen(next);
    next.pass(0);
    const std::string paid = R"(purchaseAction {"productId":"p","state":"10000"})";
    // A paid purchase left by the first host is reported at each start until it is finished.
    // Finishing "q" does not touch "p", so the second round reports it again; the third comes
    // after "p" was finished and stays silent, which makes two replies.
    for (const char *taken : {"q", "p", "p"}) {
        next.call("a/B", "initPurchase", "", {std::string("[]")});
        next.pass(1);
        next.call("a/B", "finishPurchase", "", {R"({"productId":")" + std::string(taken) + "\"}"});
    }
    EXPECT_EQ(replies, (std::vector<std::string>{paid, paid})) << "until it is taken";
}

TEST_F(HostTest, EndsWithRepliesStillWaiting) {
    StandInHost host;
    listen(host);
    host.oblige();
    // The host is destroyed with up to a hundred replies waiting. As a local it goes before the
    // fixture's mutex and list, so a late reply still finds them.
    for (int i = 0; i < 100; ++i) host.call("a/B", "startPurchase", "", {std::string("{}")});
}
