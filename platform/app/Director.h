#pragma once

#include "platform/app/Events.h"
#include "platform/app/Scheduler.h"
#include "platform/base/Geometry.h"
#include "platform/base/Ref.h"
#include "platform/input/Input.h"

#include <atomic>
#include <functional>
#include <memory>

class ActionManager;
class Renderer;
class Scene;

// The main loop. One frame: touches and keys; actions; per-frame updates; interval timers; tasks
// queued from other threads; drawing; the pool.
class Director {
public:
    static Director &instance();

    void step(float dt); // one frame; draws only when there is a renderer
    long frames() const { return frames_; }

    // Takes effect at the next frame; until then the old scene lives.
    void runScene(Scene *scene);
    void replaceScene(Scene *scene) { runScene(scene); }
    Scene *getRunningScene() const;

    // Pixels of the window; the design area is 720 wide and stretched onto it exactly.
    void setFrameSize(Size pixels);
    Size getFrameSize() const { return frameSize_; }
    void setDesignSize(Size units);
    Size getWinSize() const { return designSize_; }
    Size getVisibleSize() const { return designSize_; }

    // Paused: no actions, timers or queued tasks; touches, keys and drawing go on.
    void pause() { paused_ = true; }
    void resume() { paused_ = false; } // safe from any thread
    bool isPaused() const { return paused_; }
    // Called in every frame, also of a paused game: for what must end a pause. One at a time; null ends it.
    void watchFrames(std::function<void(float dt)> watch) { watch_ = std::move(watch); }
    bool areFramesWatched() const { return bool(watch_); }
    // Background: no frames at all.
    void stopAnimation() { animating_ = false; }
    void startAnimation() { animating_ = true; }
    bool isAnimating() const { return animating_; }

    // Safe from any thread; runs on the game thread, in order, on a later frame.
    void performOnGameThread(std::function<void()> task);

    Scheduler &scheduler() { return *scheduler_; }
    ActionManager &actions() { return *actions_; }
    TouchDispatcher &touches() { return touches_; }
    Events &events() { return events_; }
    Renderer *renderer() const { return renderer_; } // null without a screen
    void setRenderer(Renderer *renderer);

    // Ends the running scene and forgets everything scheduled or queued; observers of events stay, for
    // models outlive scenes. For tests and quitting.
    void reset();
    void requestQuit() { quit_ = true; }
    bool quitRequested() const { return quit_; }

private:
    Director();
    ~Director();
    struct Queue;
    void switchScene();
    void runTasks();
    RefPtr<Scene> scene_, next_;
    Size frameSize_{720, 1280}, designSize_{720, 1280};
    std::atomic<bool> paused_{false}, animating_{true}, quit_{false};
    std::unique_ptr<Scheduler> scheduler_;
    std::unique_ptr<ActionManager> actions_;
    std::unique_ptr<Queue> queue_;
    TouchDispatcher touches_;
    Events events_;
    std::function<void(float)> watch_;
    Renderer *renderer_ = nullptr;
    void (*draw_)(Renderer &, Scene *) = nullptr; // set with the renderer, so that the core links without one
    long frames_ = 0;
};
