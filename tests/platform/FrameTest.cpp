/*
 * Pins down what one frame of the director does and in which order: input, actions, updates,
 * timers, queued tasks, drawing and the emptying of the pool. Callbacks at these stages write to
 * the fixture's log, and the tests step frame by frame and compare it. Further tests change things
 * from inside a callback, such as a timer replacing itself or a scene asking for its successor,
 * and check in which frame the change takes effect.
 */
#include "EngineFixture.h"

#include "platform/render/Renderer.h"

#include <thread>

// The main loop: order, pause, queue, timers, scenes.

class FrameTest : public EngineTest {
public:
    // Local types cannot capture the test, so they reach its log through this pointer. A test sets
    // it before it makes such objects, because their destructors use it too.
    static inline FrameTest *current = nullptr; // for objects that note things themselves
    using EngineTest::log;
};

TEST_F(FrameTest, OneFrameInOrder) {
    struct Watcher : Layer {
        bool onTouchBegan(const Touch &) override { return log("touch"); }
        void onKeyReleased(KeyEvent &) override { log("key"); }
        void update(float) override { log("update"); }
        void draw(Renderer &, const Transform &) override { log("draw"); }
        bool log(const char *what) {
            FrameTest::current->log.emplace_back(what);
            return false;
        }
    };
    current = this;
    auto *watcher = createRef<Watcher>();
    scene->addChild(watcher);
    watcher->setTouchEnabled(true);
    watcher->setKeyEnabled(true);
    watcher->schedule(
        "t", [&](float) { log.push_back("timer"); }, 0, 1);
    // Scheduled out of order on purpose: priority -5 runs before 5, whatever came first. At equal
    // priority the earlier scheduled goes first, so tie comes before the watcher's own update.
    const RefPtr<Node> late = add(), early = add(), tie = add();
    director.scheduler().scheduleUpdate(late, 5, [&](float) { log.push_back("late"); });
    director.scheduler().scheduleUpdate(early, -5, [&](float) { log.push_back("early"); });
    director.scheduler().scheduleUpdate(tie, 0, [&](float) { log.push_back("tie"); });
    watcher->scheduleUpdate();
    director.performOnGameThread(note("task"));
    watcher->runAction(act::call(note("action")));
    struct Last : Ref {
        ~Last() override { FrameTest::current->log.emplace_back("pool"); }
        bool init() { return true; }
    };
    // Nobody keeps the result, so the pool is its owner and the destructor marks the moment the
    // pool is emptied.
    createRef<Last>();
    director.touches().post(TouchDispatcher::Phase::Began, 0, {1, 1});
    director.touches().postKeyReleased(Key::Back);
    Renderer renderer; // without a screen
    director.setRenderer(&renderer);
    step();
    EXPECT_EQ(noted(), "touch key action early tie update late timer task draw pool");
    // A paused frame still draws, but the updates, which would otherwise repeat, stay silent.
    director.pause();
    step();
    EXPECT_EQ(noted(), "draw");
    // The renderer is a local of this test, so the director has to let go of it before the body
    // ends.
    director.setRenderer(nullptr);
}

TEST_F(FrameTest, PauseHoldsAllButTouches) {
    const RefPtr<Layer> layer = add<Layer>();
    layer->runAction(act::call(note("action")));
    layer->schedule(
        "t", [&](float) { log.push_back("timer"); }, 0, 1);
    director.scheduler().scheduleUpdate(layer, 0, [&](float) {
        log.push_back("update");
        director.scheduler().unscheduleUpdate(layer);
    });
    director.performOnGameThread(note("task"));
    KeyListener *keys = KeyListener::create();
    keys->onReleased = [&](KeyEvent &) { log.push_back("key"); };
    director.touches().add(keys, layer);
    // Posted before the pause and handed out during it: input is not held back, while the action,
    // update, timer and task wait for the resume.
    director.touches().postKeyReleased(Key::Back);
    director.pause();
    steps(3);
    EXPECT_EQ(noted(), "key");
    // The join makes sure that the resume from the other thread is done before the next frame
    // starts.
    std::thread([&] { director.resume(); }).join();
    step();
    EXPECT_EQ(noted(), "action update timer task");
}

TEST_F(FrameTest, QueuedTasksRunInOrderOnALaterFrame) {
    // A task queued by a running task waits for a later frame, so a task that queues itself again
    // cannot keep one frame going forever.
    director.performOnGameThread([&] {
        log.push_back("1");
        director.performOnGameThread(note("later"));
    });
    director.performOnGameThread([&] {
        log.push_back("2");
        // A pause stops the queue between two tasks: the third stays in it and runs first after
        // the resume.
        director.pause();
    });
    director.performOnGameThread(note("3"));
    // Actions run before the queue, so "4" is queued before the first task gets to queue "later".
    scene->runAction(act::call([&] { director.performOnGameThread(note("4")); }));
    step();
    EXPECT_EQ(noted(), "1 2");
    director.resume();
    step();
    EXPECT_EQ(noted(), "3 4 later");
}

TEST_F(FrameTest, TasksFromOtherThreadsAllArrive) {
    constexpr int Threads = 4, Each = 500;
    // Touched by the tasks alone, which run on the thread that steps the director, so neither next
    // nor ran needs a lock.
    std::vector<int> next(Threads, 0);
    std::vector<std::thread> threads;
    int ran = 0;
    for (int t = 0; t < Threads; ++t)
        threads.emplace_back([&, t] {
            for (int i = 0; i < Each; ++i)
                director.performOnGameThread([&, t, i] {
                    // Tasks of one thread keep their own order. Nothing is asked about the order
                    // between threads.
                    EXPECT_EQ(next[t]++, i);
                    ++ran;
                });
        });
    // These frames run while the threads may still be posting, so taking and adding overlap. The
    // two frames after the join fetch what is left, up to 4 * 500 = 2000 tasks.
    for (int frame = 0; frame < 100; ++frame) step();
    for (std::thread &thread : threads) thread.join();
    steps(2);
    EXPECT_EQ(ran, Threads * Each);
}

TEST_F(FrameTest, BackgroundStopsTheLoop) {
    scene->runAction(act::call(note("a")));
    // Unlike a pause this holds the whole frame: three steps pass and the action has not run.
    director.stopAnimation();
    steps(3);
    EXPECT_EQ(noted(), "");
    director.startAnimation();
    step();
    EXPECT_EQ(noted(), "a");
}

TEST_F(FrameTest, TimeScaleCoversActionsAndTimers) {
    const RefPtr<Node> node = add();
    float updated = 0;
    director.scheduler().setTimeScale(2);
    director.scheduler().scheduleUpdate(node, 0, [&](float dt) { updated += dt; });
    node->scheduleOnce("t", 1, note("timer"));
    node->runAction(act::sequence({act::wait(1), act::call(note("action"))}));
    // At double speed 0.4 s count as 0.8, short of the 1 s both are waiting for. The next 0.1 s
    // add 0.2 and bring both due in the same frame, the action first.
    step(0.4f);
    EXPECT_EQ(noted(), "");
    step(0.1f);
    EXPECT_EQ(noted(), "action timer");
    EXPECT_NEAR(updated, 1, 1e-5);
}

TEST_F(FrameTest, Timers) {
    const struct {
        const char *what;
        float interval;
        int times;
        float delay;
        // Running totals, not calls per frame. With an interval of 0.25 the calls fall due at
        // 0.25, 0.5 and 0.75, so they come in frames 3, 5 and 8. A count of -1 sets no limit, and
        // a delay is the time to the first call, in place of the first interval.
        std::vector<int> calls; // after each frame of 0.1 s
    } cases[] = {
        {"first call one interval later", 0.3f, -1, 0, {0, 0, 1, 1, 1, 2}},
        {"every frame", 0, -1, 0, {1, 2, 3}},
        {"uneven intervals keep their rhythm", 0.25f, -1, 0, {0, 0, 1, 1, 2, 2, 2, 3}},
        {"several in a frame", 0.05f, -1, 0, {2, 4}},
        {"a number of times", 0.1f, 2, 0, {1, 2, 2, 2}},
        {"hardly any interval: each frame", 1e-6f, -1, 0, {1, 2, 3}},
        {"a delay, then the interval", 0.1f, -1, 0.3f, {0, 0, 1, 2, 3}},
        {"once after a delay", 0, 1, 0.2f, {0, 1, 1}},
        {"no times, no timer", 0.1f, 0, 0, {0, 0}},
    };
    for (const auto &row : cases) {
        const RefPtr<Node> node = add();
        int calls = 0;
        // The same key replaces the timer. Were it added a second time, the row "every frame"
        // would count 2, 4, 6.
        for (int twice = 0; twice < 2; ++twice)
            node->schedule(
                "t", [&](float) { ++calls; }, row.interval, row.times, row.delay);
        for (int expected : row.calls) {
            step();
            EXPECT_EQ(calls, expected) << row.what;
        }
        // Ends the timer, whose callback refers to the calls of this round.
        node->removeFromParent();
    }
}

TEST_F(FrameTest, TimersHandOutAllTheTime) {
    const RefPtr<Node> node = add();
    float sum = 0;
    node->schedule(
        "t", [&](float dt) { sum += dt; }, 0.25f, -1, 0.1f);
    // In 3.5 s the calls fall due at 0.1, 0.35 and so on up to 0.1 + 13 * 0.25 = 3.35. The times
    // handed out add up to that last due time, not to the end of the frame in which the call came.
    steps(35);
    EXPECT_NEAR(sum, 3.35f, 1e-4);
}

TEST_F(FrameTest, TimersMayChangeThemselves) {
    RefPtr<Node> node = add();
    int left = 3;
    std::function<void()> again = [&] {
        log.push_back("again");
        // Schedules its own key from inside its own call; left allows three calls in all.
        if (--left > 0) node->scheduleOnce("again", 0.1f, again);
    };
    node->scheduleOnce("again", 0.1f, again);
    node->schedule("stop", [&](float) {
        log.push_back("stop");
        node->unschedule("stop");
    });
    const int marker = 42;
    node->schedule("slower", [&, marker](float) { // the running call outlives being replaced
        node->schedule(
            "slower", [&](float) { log.push_back("slow"); }, 0.2f);
        // Runs after the replacement and still needs the captured this to reach log.
        log.push_back("fast" + std::to_string(marker));
    });
    step();
    EXPECT_EQ(noted(), "again stop fast42");
    step();
    EXPECT_EQ(noted(), "again");
    step();
    // The slow timer was set in frame 1, so it is due in frame 3, then in 5 and 7. It comes before
    // "again", which was scheduled anew in frame 2 and so stands behind it.
    EXPECT_EQ(noted(), "slow again");
    steps(4);
    EXPECT_EQ(noted(), "slow slow");
}

TEST_F(FrameTest, TimersDieWithTheirTarget) {
    struct Model : Ref {
        bool init() { return true; }
    };
    const long before = Ref::alive();
    RefPtr<Model> model = createRef<Model>();
    step(); // the pool lets go of it
    director.scheduler().schedule(
        model, "t", [&](float) { log.push_back("timer"); }, 0);
    // Updates come before timers, so the model is gone before its timer gets a turn, and "timer"
    // is not logged. The scheduler must not keep the target alive beyond the running call, which
    // the count at the end confirms.
    director.scheduler().scheduleUpdate(model, 0, [&](float) {
        log.push_back("update");
        model = nullptr; // held until the call returns
        log.push_back("end");
    });
    step();
    EXPECT_EQ(noted(), "update end");
    step();
    EXPECT_EQ(noted(), "");
    EXPECT_EQ(Ref::alive(), before);
}

TEST_F(FrameTest, UpdatesMayRemoveNeighbours) {
    std::vector<RefPtr<Node>> nodes;
    for (int i = 0; i < 6; ++i) nodes.push_back(add());
    for (int i = 0; i < 6; ++i)
        director.scheduler().scheduleUpdate(nodes[i], 0, [&, i](float) {
            log.push_back(std::to_string(i));
            // Three cases: a node removes itself, one that is still to come, and one that has had
            // its turn. Node 3 is skipped in the same frame. The vector still holds all six, so it
            // is leaving the scene that ends the updates.
            if (i == 1) nodes[1]->removeFromParent();
            if (i == 2) nodes[3]->removeFromParent();
            if (i == 4) nodes[0]->removeFromParent();
        });
    step();
    EXPECT_EQ(noted(), "0 1 2 4 5");
    step();
    EXPECT_EQ(noted(), "2 4 5");
}

TEST_F(FrameTest, SceneReplacement) {
    struct Stage : Scene {
        static Stage *&instance() {
            static Stage *stage = nullptr;
            return stage;
        }
        explicit Stage(std::string name = "") : name_(std::move(name)) {}
        ~Stage() override { FrameTest::current->log.push_back("end" + name_); }
        void onEnter() override {
            Scene::onEnter();
            // The time scale belongs to the shared scheduler, not to the scene. The old scene has
            // to leave before the new one enters, or its reset to 1 would undo this value.
            Director::instance().scheduler().setTimeScale(1.25f);
            FrameTest::current->log.push_back("enter" + name_);
        }
        void onExit() override {
            Director::instance().scheduler().setTimeScale(1);
            FrameTest::current->log.push_back("exit" + name_);
            Scene::onExit();
        }
        std::string name_;
    };
    current = this;
    const auto make = [](const char *name) {
        // Made by hand because the name goes to the constructor; the pool then takes care of the
        // reference.
        auto *stage = new Stage(name);
        AutoreleasePool::add(stage);
        return stage;
    };
    director.replaceScene(make("1"));
    // A replacement is just noted here and carried out in the next frame.
    EXPECT_EQ(director.getRunningScene(), scene);
    step();
    EXPECT_EQ(noted(), "enter1");
    Scene *first = director.getRunningScene();
    // Asked for by an action, the change waits for the following frame, so the running scene is
    // not destroyed beneath its own action.
    first->runAction(act::call([&] {
        director.replaceScene(make("2"));
        EXPECT_EQ(director.getRunningScene(), first);
    }));
    step();
    EXPECT_EQ(noted(), "");
    step();
    EXPECT_EQ(noted(), "exit1 end1 enter2"); // what the new one sets stays
    EXPECT_EQ(director.scheduler().getTimeScale(), 1.25f);
    // Null is ignored: stage 2 stays on until the reset ends it.
    director.replaceScene(nullptr);
    step();
    EXPECT_EQ(noted(), "");
    director.reset();
    EXPECT_EQ(noted(), "exit2 end2");
}
