#pragma once

#include "platform/base/Ref.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>

// Timers by target and key. A target is held while its call runs, and its timers die with it. What is
// scheduled during a frame has its first turn in the next one.
class Scheduler {
public:
    Scheduler();
    ~Scheduler();

    // Called each frame, lower priority first, then in order of registration.
    void scheduleUpdate(Ref *target, int priority, std::function<void(float)> call);
    void unscheduleUpdate(Ref *target);

    // The first call comes one interval (or `delay`, when given) later; interval 0 is every frame.
    // times < 0 repeats for ever. An existing key gets the new interval and call, not a second timer; asking
    // again for the same endless rhythm doesn't set it back. After a long frame missed calls are made up.
    void schedule(Ref *target, std::string key, std::function<void(float)> call, float interval, int times = -1,
                  float delay = 0);
    void unschedule(Ref *target, std::string_view key);
    void unscheduleAll(Ref *target);

    // Covers actions and timers alike.
    void setTimeScale(float scale) { timeScale_ = scale; }
    float getTimeScale() const { return timeScale_; }

    // The director calls these three, with scaled time.
    void beginFrame() { ++frame_; }
    void runUpdates(float dt);
    void runTimers(float dt);
    void clear();

private:
    struct State;
    std::unique_ptr<State> state_;
    float timeScale_ = 1;
    unsigned frame_ = 0;
};
