/*
 * Calls functions once a frame or at intervals, on behalf of target objects. Updates and timers
 * sit in two lists that own the entries, while byTarget finds the live ones of a target. Removing
 * takes an entry out of byTarget and blanks its target; the list itself is swept at the start of
 * the next run, so calls may schedule and unschedule freely. beginFrame has to come before the
 * runs of a frame, since entries born under the current number are skipped.
 */
#include "platform/app/Scheduler.h"

#include <algorithm>
#include <unordered_map>
#include <vector>

namespace {

// A timer of 1 second with 0.999995 elapsed counts as due, instead of slipping to the next frame.
constexpr double Almost = 1e-5;           // sums of frame times fall a hair short of round intervals
constexpr float ShortestInterval = 1e-3f; // shorter ones: once a frame

using Call = std::function<void(float)>;

struct Entry {
    Ref *target;                      // null once removed
    std::shared_ptr<const Call> call; // shared with a call that runs, which may replace it
    // The number of the frame in which it was scheduled or restarted.
    unsigned born;
    int priority = 0;     // updates only
    std::string key = {}; // timers only, like all that follows
    // Interval is the gap between calls, wait the time the next call needs, which for the first
    // one may be the delay, and elapsed the time gathered towards it.
    double interval = 0, wait = 0, elapsed = 0;
    int times = -1;
};

} // namespace

struct Scheduler::State {
    using List = std::vector<std::unique_ptr<Entry>>;
    // Plain pointers into the two lists. An entry has to leave here before its target is blanked,
    // or a sweep would leave them dangling.
    struct Known {
        Entry *update = nullptr;
        std::vector<Entry *> timers;
    };
    // Entries are only taken out of the lists between runs, so that a walk survives whatever is called.
    List updates, timers;
    std::unordered_map<const Ref *, Known> byTarget;
    bool updatesDirty = false, timersDirty = false, unsorted = false;

    bool mayRun(const Entry &entry, unsigned frame) const {
        return entry.target && entry.born != frame && entry.target->isAwake();
    }
    static void sweep(List &list, bool &dirty) {
        if (std::exchange(dirty, false)) std::erase_if(list, [](const auto &entry) { return !entry->target; });
    }
    // A target with nothing left gets no record; clear counts on this, as it loops until the map
    // is empty.
    void forgetIfIdle(const Ref *target) {
        const auto known = byTarget.find(target);
        if (known != byTarget.end() && !known->second.update && known->second.timers.empty()) byTarget.erase(known);
    }
    Entry *find(const Ref *target, std::string_view key) const {
        const auto known = byTarget.find(target);
        if (known == byTarget.end()) return nullptr;
        for (Entry *timer : known->second.timers)
            if (timer->key == key) return timer;
        return nullptr;
    }
    // The last thing done with an entry: letting go of its call may end objects that call back in here.
    static void end(Entry &entry) {
        entry.target = nullptr;
        const auto call = std::move(entry.call);
    }
    void endTimer(Entry &timer) {
        const Ref *target = timer.target;
        std::erase(byTarget[target].timers, &timer);
        forgetIfIdle(target);
        timersDirty = true;
        end(timer);
    }
    // Makes up for missed calls: with interval 0.5 and 1.2 seconds elapsed it calls twice with 0.5
    // and keeps 0.2 for the next frame.
    void run(Entry &timer, float dt) {
        const RefPtr<Ref> held = timer.target;
        timer.elapsed += dt;
        while (timer.target && timer.elapsed + Almost >= timer.wait) {
            // Without interval or wait the call gets all the time gathered. After a delay of 2
            // with interval 0, the first call gets 2 and the excess goes to the next one.
            const double passed = timer.interval > 0 || timer.wait > 0 ? timer.wait : timer.elapsed;
            const auto call = timer.call;
            // The tolerance can let a call come a hair early, which would leave a negative rest.
            timer.elapsed = std::max(timer.elapsed - passed, 0.0);
            timer.wait = timer.interval;
            // The last round ends the timer before its call, so that the call can schedule the
            // same key afresh. Endless timers have a negative count and aren't counted down.
            if (timer.times > 0 && --timer.times == 0) endTimer(timer);
            (*call)(static_cast<float>(passed));
            // Without this a timer with interval 0 would be due again at once and loop for ever.
            if (timer.interval <= 0) return;
            if (!timer.target || !timer.target->isAwake()) return;
        }
    }
};

Scheduler::Scheduler() : state_(std::make_unique<State>()) {}
Scheduler::~Scheduler() = default;

void Scheduler::scheduleUpdate(Ref *target, int priority, std::function<void(float)> call) {
    if (!target || !call) return;
    target->watch();
    auto shared = std::make_shared<const Call>(std::move(call));
    // The same priority keeps its place in the order and just changes the call; another priority
    // needs a new entry.
    if (Entry *old = state_->byTarget[target].update) {
        if (old->priority == priority) {
            old->call.swap(shared);
            return;
        }
        unscheduleUpdate(target);
    }
    Entry *entry = state_->updates.emplace_back(new Entry{target, std::move(shared), frame_, priority}).get();
    // Looked up again, because unscheduleUpdate may have erased the record.
    state_->byTarget[target].update = entry;
    state_->unsorted = true;
}

void Scheduler::unscheduleUpdate(Ref *target) {
    const auto known = state_->byTarget.find(target);
    if (known == state_->byTarget.end() || !known->second.update) return;
    Entry *entry = std::exchange(known->second.update, nullptr);
    state_->forgetIfIdle(target);
    state_->updatesDirty = true;
    State::end(*entry);
}

void Scheduler::schedule(Ref *target, std::string key, std::function<void(float)> call, float interval, int times,
                         float delay) {
    if (!target || !call || times == 0) return;
    target->watch();
    if (interval < ShortestInterval) interval = 0;
    const double wait = delay > 0 ? delay : interval;
    auto shared = std::make_shared<const Call>(std::move(call));
    if (Entry *old = state_->find(target, key)) {
        // Asked for again at 0.7 of an endless 1 second, the timer still rings in 0.3. A delay, a
        // limited count or another interval starts it over.
        const bool sameRhythm = old->interval == interval && old->times < 0 && times < 0 && delay <= 0;
        old->call.swap(shared);
        if (sameRhythm) return;
        old->interval = interval;
        old->wait = wait;
        old->elapsed = 0;
        old->times = times;
        old->born = frame_;
        return;
    }
    Entry *timer =
        state_->timers
            .emplace_back(new Entry{target, std::move(shared), frame_, 0, std::move(key), interval, wait, 0, times})
            .get();
    state_->byTarget[target].timers.push_back(timer);
}

void Scheduler::unschedule(Ref *target, std::string_view key) {
    if (Entry *timer = state_->find(target, key)) state_->endTimer(*timer);
}

void Scheduler::unscheduleAll(Ref *target) {
    unscheduleUpdate(target);
    // Searched after unscheduleUpdate, which may have erased the record. The timers are then moved
    // out and the record is gone before the first one ends, since ending a call may lead back in
    // here.
    const auto known = state_->byTarget.find(target);
    if (known == state_->byTarget.end()) return;
    const std::vector<Entry *> timers = std::move(known->second.timers);
    state_->byTarget.erase(known);
    state_->timersDirty = true;
    for (Entry *timer : timers) State::end(*timer);
}

void Scheduler::runUpdates(float dt) {
    State::List &updates = state_->updates;
    State::sweep(updates, state_->updatesDirty);
    // New entries stand at the end, so a stable sort keeps the order of registration within a
    // priority. What is added during the walk is sorted in the next run.
    if (std::exchange(state_->unsorted, false))
        std::stable_sort(updates.begin(), updates.end(),
                         [](const auto &a, const auto &b) { return a->priority < b->priority; });
    for (std::size_t i = 0, count = updates.size(); i < count; ++i) {
        Entry &entry = *updates[i];
        if (!state_->mayRun(entry, frame_)) continue;
        const RefPtr<Ref> held = entry.target;
        const auto call = entry.call;
        (*call)(dt);
    }
}

void Scheduler::runTimers(float dt) {
    State::List &timers = state_->timers;
    State::sweep(timers, state_->timersDirty);
    for (std::size_t i = 0, count = timers.size(); i < count; ++i) {
        Entry &timer = *timers[i];
        if (state_->mayRun(timer, frame_)) state_->run(timer, dt);
    }
}

// Starts from the front each time, because ending one target's calls may remove other targets as
// well.
void Scheduler::clear() {
    while (!state_->byTarget.empty()) unscheduleAll(const_cast<Ref *>(state_->byTarget.begin()->first));
}
