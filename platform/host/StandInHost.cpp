#include "platform/host/Host.h"

#include "platform/app/Director.h"
#include "platform/base/Clock.h"

#include <condition_variable>
#include <deque>
#include <jansson.h>
#include <map>
#include <mutex>
#include <thread>
#include <utility>

namespace {

constexpr auto Delay = std::chrono::milliseconds(50); // a screen of the host's own takes a moment

// What an obliging host sends back: the call's JSON argument gives the member `about`.
struct Yes {
    std::string_view method, action;
    const char *about, *key, *value, *result;
};
constexpr Yes Yeses[] = {
    {"startPurchase", "purchaseAction", "productId", "state", "10000", nullptr},
    {"loadAdvertisement", "videoAdAction", "platform", "status", "load", "result"},
    {"showAdvertisement", "videoAdAction", "platform", "status", "show", "result"},
};
constexpr std::pair<const char *, const char *> YesAnswers[] = {
    {"getNetworkStatus", "1"},
    {"isAdvertisementReady", "admob_mediation"},
};

StandInHost::Reply sayYes(const StandInHost::Call &call) {
    if (call.method == "exit") Director::instance().requestQuit();
    using Json = std::unique_ptr<json_t, decltype([](json_t *json) { json_decref(json); })>;
    for (const Yes &yes : Yeses) {
        const auto *text = call.arguments.empty() ? nullptr : std::get_if<std::string>(&call.arguments.front());
        if (yes.method != call.method || !text) continue;
        const Json request(json_loads(text->c_str(), 0, nullptr));
        const json_t *object = json_is_array(request.get()) ? json_array_get(request.get(), 0) : request.get();
        const char *about = json_string_value(json_object_get(object, yes.about));
        const Json reply(json_pack("{s:s, s:s}", yes.about, about ? about : "", yes.key, yes.value));
        if (yes.result) json_object_set_new(reply.get(), yes.result, json_true());
        const std::unique_ptr<char, decltype(&std::free)> line(json_dumps(reply.get(), JSON_COMPACT), &std::free);
        return {std::string(yes.action), line ? line.get() : ""};
    }
    return {};
}

std::unique_ptr<Host> &chosen() {
    static std::unique_ptr<Host> host;
    return host;
}

} // namespace

Host &Host::current() {
    if (!chosen()) chosen() = std::make_unique<StandInHost>();
    return *chosen();
}

void Host::use(std::unique_ptr<Host> host) { chosen() = std::move(host); }

struct StandInHost::State {
    std::mutex mutex; // over all below
    std::vector<Call> calls;
    std::map<std::string, std::string, std::less<>> answers;
    std::function<Reply(const Call &)> replies;
    std::function<void(const std::string &, const std::string &)> callback;
    std::deque<Reply> waiting;
    bool ending = false;
    std::condition_variable news;
    std::thread thread; // started by the first reply

    void answerLater() {
        std::unique_lock lock(mutex);
        while (true) {
            news.wait(lock, [this] { return ending || !waiting.empty(); });
            if (news.wait_for(lock, Delay, [this] { return ending; })) return;
            const Reply reply = std::move(waiting.front());
            waiting.pop_front();
            const auto call = callback;
            lock.unlock();
            if (call) call(reply.action, reply.parameter);
            lock.lock();
        }
    }
};

StandInHost::StandInHost() : state_(std::make_unique<State>()) {}

StandInHost::~StandInHost() {
    {
        const std::lock_guard lock(state_->mutex);
        state_->ending = true;
    }
    state_->news.notify_all();
    if (state_->thread.joinable()) state_->thread.join();
}

std::string StandInHost::call(std::string_view classPath, std::string_view method, std::string_view descriptor,
                              const std::vector<HostArgument> &arguments) {
    const Call made{std::string(classPath), std::string(method), std::string(descriptor), arguments};
    std::unique_lock lock(state_->mutex);
    state_->calls.push_back(made);
    const auto known = state_->answers.find(method);
    std::string answer = known == state_->answers.end() ? "" : known->second;
    if (known == state_->answers.end() && method == "getCpuTime")
        answer = std::to_string(Clock::monotonicMillis() / 1000);
    const auto replies = state_->replies;
    lock.unlock();
    Reply reply = replies ? replies(made) : Reply{};
    if (reply.action.empty()) return answer;
    lock.lock();
    state_->waiting.push_back(std::move(reply));
    if (!state_->thread.joinable()) state_->thread = std::thread([this] { state_->answerLater(); });
    state_->news.notify_all();
    return answer;
}

void StandInHost::answer(std::string method, std::string text) {
    const std::lock_guard lock(state_->mutex);
    state_->answers[std::move(method)] = std::move(text);
}

std::vector<StandInHost::Call> StandInHost::takeCalls() {
    const std::lock_guard lock(state_->mutex);
    return std::exchange(state_->calls, {});
}

void StandInHost::setReplies(std::function<Reply(const Call &)> replies) {
    const std::lock_guard lock(state_->mutex);
    state_->replies = std::move(replies);
}

void StandInHost::setCallback(std::function<void(const std::string &, const std::string &)> callback) {
    const std::lock_guard lock(state_->mutex);
    state_->callback = std::move(callback);
}

void StandInHost::oblige() {
    for (const auto &[method, text] : YesAnswers) answer(method, text);
    setReplies(sayYes);
}
