#pragma once

#include "platform/base/Ref.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>

// Timers by target and key. Targets that are Refs are held while their call runs; every target must
// unschedule itself before it dies (nodes and models do so in their destructors).
class Scheduler {
public:
    Scheduler();
    ~Scheduler();

    // Called each frame, lower priority first, then in order of registration.
    void scheduleUpdate(Ref *target, int priority, std::function<void(float)> call);
    void unscheduleUpdate(Ref *target);

    // The first call comes one interval (or `delay`, when given) later; interval 0 is every frame.
    // times < 0 repeats for ever. An existing key gets the new interval and call, not a second timer.
    void schedule(Ref *target, std::string key, std::function<void(float)> call, float interval, int times = -1,
                  float delay = 0);
    void unschedule(Ref *target, std::string_view key);
    bool isScheduled(Ref *target, std::string_view key) const;
    void unscheduleAll(Ref *target);

    void pauseTarget(Ref *target);
    void resumeTarget(Ref *target);
    bool isTargetPaused(Ref *target) const;

    // Covers actions and timers alike.
    void setTimeScale(float scale) { timeScale_ = scale; }
    float getTimeScale() const { return timeScale_; }

    void runUpdates(float dt); // the director calls these two, with scaled time
    void runTimers(float dt);
    void clear();

private:
    struct State;
    std::unique_ptr<State> state_;
    float timeScale_ = 1;
};
