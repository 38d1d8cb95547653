/*
 * Drives the game one frame at a time. A call of step swaps in a requested scene, hands out input,
 * advances actions and timers, runs queued tasks and draws, all on the calling thread. runScene
 * merely notes the wish in next_, and performOnGameThread fills a queue guarded by a mutex; both
 * wait for a step to pick them up.
 */
#include "platform/app/Director.h"

#include "platform/action/Action.h"
#include "platform/scene/Layer.h"

#include <algorithm>
#include <deque>
#include <mutex>

struct Director::Queue {
    std::mutex mutex;
    std::deque<std::function<void()>> tasks;
    std::size_t due = 0; // those that waited when the frame began
};

// Never destroyed: models that live for the whole process still reach it while the process ends.
Director &Director::instance() {
    static Director &director = *new Director;
    return director;
}

Director::Director()
    : scheduler_(std::make_unique<Scheduler>()), actions_(std::make_unique<ActionManager>()),
      queue_(std::make_unique<Queue>()) {
    // Scheduler and events know objects by plain address, so this hook takes the object out of
    // both. The cast is needed for the signature; the pointer serves there as a lookup key.
    Ref::farewell = [](const Ref *object) {
        Director &director = instance();
        director.scheduler_->unscheduleAll(const_cast<Ref *>(object));
        director.events_.ignoreAll(object);
    };
}

void Director::step(float dt) {
    if (!animating_) return;
    switchScene();
    ++frames_;
    actions_->beginFrame();
    scheduler_->beginFrame();
    {
        const std::lock_guard lock(queue_->mutex);
        // With three tasks waiting, a fourth queued by the first stays for the next frame, so a
        // task that queues itself again can't keep the frame from ending.
        queue_->due = queue_->tasks.size();
    }
    touches_.deliver();
    if (const auto watch = watch_) watch(std::max(dt, 0.0f)); // it may end itself
    const float scaled = std::max(dt, 0.0f) * scheduler_->getTimeScale();
    // Asked anew before each stage, for an action or an update may pause the game in the middle of
    // a frame.
    if (!paused_) actions_->update(scaled);
    if (!paused_) scheduler_->runUpdates(scaled);
    if (!paused_) scheduler_->runTimers(scaled);
    runTasks();
    if (renderer_) draw_(*renderer_, scene_);
    AutoreleasePool::drain();
}

// The old scene is gone before the new one enters, so that it can't clear what the new one sets.
void Director::switchScene() {
    if (!next_) return;
    if (scene_) {
        scene_->onExit();
        scene_->cleanup();
        scene_ = nullptr;
    }
    // next_ is emptied before onEnter, so a scene that asks for another one while it enters has
    // that wish kept for the next frame.
    scene_ = std::exchange(next_, nullptr);
    scene_->onEnter();
}

void Director::runScene(Scene *scene) {
    // Asking for the scene that already runs cancels a pending change; null is ignored.
    if (scene) next_ = scene == scene_ ? nullptr : scene;
}

Scene *Director::getRunningScene() const { return scene_; }

void Director::setFrameSize(Size pixels) { frameSize_ = pixels; }
void Director::setDesignSize(Size units) { designSize_ = units; }

void Director::performOnGameThread(std::function<void()> task) {
    if (!task) return;
    const std::lock_guard lock(queue_->mutex);
    queue_->tasks.push_back(std::move(task));
}

void Director::runTasks() {
    while (!paused_) { // a task may pause: the rest waits
        // The task is moved out and called after the lock is released, so that it may queue others
        // without a deadlock.
        std::function<void()> task;
        {
            const std::lock_guard lock(queue_->mutex);
            if (queue_->due == 0 || queue_->tasks.empty()) return;
            --queue_->due;
            task = std::move(queue_->tasks.front());
            queue_->tasks.pop_front();
        }
        task();
    }
}

void Director::reset() {
    next_ = nullptr;
    if (scene_) {
        scene_->onExit();
        scene_->cleanup();
        scene_ = nullptr;
    }
    actions_->clear();
    scheduler_->clear();
    scheduler_->setTimeScale(1);
    touches_.clear();
    // Swapped out under the lock but destroyed outside it, since what the tasks captured may queue
    // something while it dies.
    std::deque<std::function<void()>> dropped;
    {
        const std::lock_guard lock(queue_->mutex);
        dropped.swap(queue_->tasks);
    }
    dropped.clear();
    watch_ = nullptr;
    paused_ = quit_ = false;
    animating_ = true;
    AutoreleasePool::drain();
}
