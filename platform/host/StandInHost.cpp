/*
 * Plays the host where there is no Java. call() records what is asked and answers from a table,
 * but for purchases and videos it queues results with the time they are due. They reach the game
 * through the callback, sent by a thread started at need or by pass() when time is moved by hand.
 * Purchases owed to a later start are kept in a file, repeated at "initPurchase" and dropped at
 * "finishPurchase". One mutex guards the state and is released while a callback runs.
 */
#include "platform/app/Director.h"
#include "platform/base/Clock.h"
#include "platform/base/Files.h"
#include "platform/host/Host.h"
#include "platform/host/StandInEndings.h"

#include <algorithm>
#include <chrono>
#include <condition_variable>
#include <map>
#include <mutex>
#include <thread>
#include <utility>

namespace {

constexpr char OwedFile[] = "host_owes.txt"; // results that come after each start until they are taken, one a line
constexpr double AfterStart = 0.5;
constexpr std::pair<const char *, const char *> Obliging[] = {
    {"getNetworkStatus", "1"},     {"isAdvertisementReady", "admob_mediation"},
    {"startPurchase", "paid"},     {"loadAdvertisement", "loaded"},
    {"showAdvertisement", "seen"},
};

// The steady clock doesn't jump when the system time is set; only differences between its values
// count here.
double realSeconds() {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

std::unique_ptr<Host> &chosen() {
    static std::unique_ptr<Host> host;
    return host;
}

std::vector<std::string> readOwed() {
    std::vector<std::string> results;
    const std::string owed = Files::read(Files::writableDir() + OwedFile).value_or("");
    // Text after the last newline is left out: "a\nb\nc" gives a and b.
    for (std::size_t from = 0, end; (end = owed.find('\n', from)) != owed.npos; from = end + 1)
        results.push_back(owed.substr(from, end - from));
    return results;
}

void writeOwed(const std::vector<std::string> &results) {
    if (results.empty()) return void(Files::remove(OwedFile));
    std::string owed;
    for (const std::string &result : results) owed += result + '\n';
    Files::writeSafely(OwedFile, owed);
}

// The file stays as it is, so an owed purchase comes again after each "initPurchase" until it is
// finished.
std::vector<HostResult> repeatOwed() {
    std::vector<HostResult> results;
    for (const std::string &owed : readOwed()) results.push_back({AfterStart, "purchaseAction", owed});
    return results;
}

void owe(const std::vector<std::string> &results) {
    if (results.empty()) return;
    std::vector<std::string> owed = readOwed();
    owed.insert(owed.end(), results.begin(), results.end());
    writeOwed(owed);
}

// A result begins as its request does.
void forgetOwed(const std::string &request) {
    std::vector<std::string> owed = readOwed();
    // The closing brace is cut off, since the result goes on where the request ends:
    // {"productId":"a" also begins {"productId":"a","state":"10000"}. All owed results of that
    // product go at once.
    const std::string beginning = request.substr(0, request.rfind('}'));
    if (std::erase_if(owed, [&](const std::string &result) { return result.starts_with(beginning); })) writeOwed(owed);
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
    std::function<void(const std::string &, const std::string &)> callback;
    std::vector<HostResult> waiting; // `after` is the time at which each is due
    double handTime = -1;            // below 0: real time
    // `ending` is set by the destructor; results still waiting then are dropped.
    bool obliging = false, ending = false;
    std::condition_variable news;
    std::thread thread; // started by the first result, unless time is passed by hand

    double now() const { return handTime < 0 ? realSeconds() : handTime; }

    // Called with the lock held and returns with it held. The result is taken out and the callback
    // copied before unlocking, so the callback may call this host again without a deadlock.
    // Afterwards the search starts anew, as the list may have changed. Of results due at the same
    // time, the one queued first goes first.
    void sendDue(std::unique_lock<std::mutex> &lock) {
        while (true) {
            const auto next = std::ranges::min_element(waiting, {}, &HostResult::after);
            if (next == waiting.end() || next->after > now() || ending) return;
            const HostResult result = std::move(*next);
            waiting.erase(next);
            const auto call = callback;
            lock.unlock();
            if (call) call(result.action, result.parameter);
            lock.lock();
        }
    }

    void sendLater() {
        std::unique_lock lock(mutex);
        while (true) {
            sendDue(lock);
            // The destructor may have set this while a callback ran without the lock; its notice
            // is then already past, and waiting could last for good.
            if (ending) return;
            const auto next = std::ranges::min_element(waiting, {}, &HostResult::after);
            if (next == waiting.end())
                news.wait(lock);
            else
                news.wait_for(lock, std::chrono::duration<double>(next->after - now()));
        }
    }

    std::string textOf(std::string_view method) const {
        const auto known = answers.find(method);
        return known == answers.end() ? "" : known->second;
    }
};

StandInHost::StandInHost() : state_(std::make_unique<State>()) {}

StandInHost::~StandInHost() {
    {
        // Set under the lock so that the thread can't miss it between its check and its wait. The
        // lock is let go before join(), because the thread needs it to leave.
        const std::lock_guard lock(state_->mutex);
        state_->ending = true;
    }
    state_->news.notify_all();
    if (state_->thread.joinable()) state_->thread.join();
}

std::optional<std::string> StandInHost::call(std::string_view classPath, std::string_view method,
                                             std::string_view descriptor, const std::vector<HostArgument> &arguments) {
    // Held to the end, so nothing below may call a method that locks too, such as answer();
    // endings() doesn't.
    const std::lock_guard lock(state_->mutex);
    state_->calls.push_back({std::string(classPath), std::string(method), std::string(descriptor), arguments});
    if (method == "exit" && state_->obliging) Director::instance().requestQuit();
    const std::string text = state_->textOf(method);
    if (method == "getCpuTime" && text.empty()) return std::to_string(Clock::monotonicMillis() / 1000);
    // The "offline" ending has no result of its own: it shows here, whatever the table says about
    // the network.
    if (method == "getNetworkStatus" && state_->textOf("startPurchase") == "offline") return "0";
    // The same answer as from a real host without such a method; nothing is queued.
    if (text == "missing") return std::nullopt;

    const auto *request = arguments.empty() ? nullptr : std::get_if<std::string>(&arguments.front());
    if (method == "finishPurchase" && request) forgetOwed(*request);
    std::vector<std::string> owed;
    auto results = method == "initPurchase" ? repeatOwed() : playEnding(method, text, request ? *request : "", owed);
    owe(owed);
    // For a method with endings the text is an ending's name, which is no answer for the game, so
    // it gets "".
    if (results.empty()) return endings(method).empty() ? text : "";
    for (HostResult &result : results) {
        // Turns the delay into a due time: 0.05 at hand time 2 becomes 2.05.
        result.after += state_->now();
        state_->waiting.push_back(std::move(result));
    }
    // A new thread first waits for the lock held here, so it starts its work after this call.
    if (state_->handTime < 0 && !state_->thread.joinable())
        state_->thread = std::thread([this] { state_->sendLater(); });
    state_->news.notify_all();
    return "";
}

void StandInHost::answer(std::string method, std::string text) {
    const std::lock_guard lock(state_->mutex);
    state_->answers[std::move(method)] = std::move(text);
}

std::vector<std::string> StandInHost::endings(std::string_view method) { return endingNames(method); }

std::vector<StandInHost::Call> StandInHost::takeCalls() {
    const std::lock_guard lock(state_->mutex);
    return std::exchange(state_->calls, {});
}

void StandInHost::setCallback(std::function<void(const std::string &, const std::string &)> callback) {
    const std::lock_guard lock(state_->mutex);
    state_->callback = std::move(callback);
}

void StandInHost::oblige() {
    // answer() locks by itself and the mutex isn't recursive, so the lock is taken only after the
    // loop.
    for (const auto &[method, text] : Obliging) answer(method, text);
    const std::lock_guard lock(state_->mutex);
    state_->obliging = true;
}

void StandInHost::pass(double seconds) {
    std::unique_lock lock(state_->mutex);
    // The first call starts from 0: -1 becomes 0, and pass(2) makes it 2. Time jumps at once, so
    // what a callback asks for during this pass counts from the end of the jump.
    state_->handTime = std::max(state_->handTime, 0.0) + seconds;
    state_->sendDue(lock);
}
