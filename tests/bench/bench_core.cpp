/*
 * Steps the Director, or posts events, under one kind of load at a time and reports the time of a
 * frame. The benchmarks that end in runFrames share a path: freshDirector empties the stage,
 * addNodes fills it, and runFrames measures and resets. They also report allocations, counted by
 * the replaced operator new at the end.
 */
#include "platform/action/Actions.h"
#include "platform/app/Director.h"
#include "platform/base/Containers.h"
#include "platform/render/Renderer.h"
#include "platform/scene/Layer.h"

#include <benchmark/benchmark.h>
#include <cstdlib>

// What the engine's core costs a frame, with `allocations` per frame.

namespace {

// A plain long, not an atomic: the count holds only while a single thread allocates.
long allocations = 0;

constexpr float Frame = 1 / 60.0f;

Director &freshDirector() {
    Director &director = Director::instance();
    director.reset();
    director.runScene(Scene::create());
    director.step(0);
    return director;
}

// The node joins the running scene before prepare is called, so actions and timers start on a node
// that already has its parent.
void addNodes(Director &director, long count, const std::function<void(Node *)> &prepare) {
    for (long i = 0; i < count; ++i) {
        Node *node = Node::create();
        director.getRunningScene()->addChild(node);
        prepare(node);
    }
    director.step(0); // the pool lets go
}

// One frame runs before the count is taken, which keeps first-frame costs out. The difference is
// divided by the iterations: 3,000 allocations in 1,000 frames show as 3.
void runFrames(benchmark::State &state, Director &director) {
    director.step(Frame);
    const long before = allocations;
    for (auto _ : state) director.step(Frame);
    state.counters["allocations"] =
        benchmark::Counter(static_cast<double>(allocations - before), benchmark::Counter::kAvgIterations);
    director.reset();
}

void Moves(benchmark::State &state) {
    Director &director = freshDirector();
    addNodes(director, state.range(0), [](Node *node) {
        // The two moves cancel out, 10 to the right and 10 back, so the load stays the same
        // however long the benchmark runs.
        node->runAction(act::repeatForever(act::sequence({act::moveBy(1, {10, 0}), act::moveBy(1, {-10, 0})})));
    });
    runFrames(state, director);
}

void Updates(benchmark::State &state) {
    Director &director = freshDirector();
    addNodes(director, state.range(0), [](Node *node) { node->scheduleUpdate(); });
    runFrames(state, director);
}

void Timers(benchmark::State &state) {
    Director &director = freshDirector();
    addNodes(director, state.range(0), [](Node *node) {
        node->schedule(
            "t", [](float) {}, 0.5f);
    });
    runFrames(state, director);
}

void Visit(benchmark::State &state) {
    Director &director = freshDirector();
    addNodes(director, state.range(0), [](Node *node) { node->setRotation(10); });
    Renderer renderer;
    director.setRenderer(&renderer);
    runFrames(state, director);
    // The renderer is a local, so the director must let go of its pointer before this function
    // returns.
    director.setRenderer(nullptr);
}

// Short-lived effects: made, run and removed.
void Bursts(benchmark::State &state) {
    Director &director = freshDirector();
    for (auto _ : state) {
        for (long i = 0; i < state.range(0); ++i) {
            Node *node = Node::create();
            director.getRunningScene()->addChild(node);
            // A node lasts 0.1 s, about six frames, so with 100 made per frame some 600 are alive
            // at once.
            node->runAction(act::sequence({act::fadeOut(0.1f), act::removeSelf()}));
        }
        director.step(Frame);
    }
    director.reset();
}

void Posts(benchmark::State &state) {
    Events events;
    // Only the addresses of these ints matter, as observer keys; the vector has its full size from
    // the start, so they don't move.
    std::vector<int> observers(static_cast<std::size_t>(state.range(0)));
    for (int &observer : observers) events.observe(&observer, "EventUserPropertyChanged", [](Ref *) {});
    // The posted event has this one observer; the others listen to a different name and show what
    // bystanders cost.
    events.observe(&events, "EventGameScoreUpdated", [](Ref *) {});
    for (auto _ : state) events.post("EventGameScoreUpdated");
}

} // namespace

// Not inlined: the compiler would take malloc and delete for a mismatched pair.
[[gnu::noinline]] void *operator new(std::size_t size) {
    ++allocations;
    if (void *memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}
[[gnu::noinline]] void operator delete(void *memory) noexcept { std::free(memory); }
// The sized form must be replaced as well, since memory from malloc has to end in free whichever
// delete is called.
[[gnu::noinline]] void operator delete(void *memory, std::size_t) noexcept { std::free(memory); }

BENCHMARK(Moves)->Arg(1000)->Arg(5000)->Unit(benchmark::kMicrosecond);
BENCHMARK(Updates)->Arg(1000)->Arg(5000)->Unit(benchmark::kMicrosecond);
BENCHMARK(Timers)->Arg(1000)->Arg(5000)->Unit(benchmark::kMicrosecond);
BENCHMARK(Visit)->Arg(1000)->Arg(5000)->Unit(benchmark::kMicrosecond);
BENCHMARK(Bursts)->Arg(10)->Arg(100)->Unit(benchmark::kMicrosecond);
BENCHMARK(Posts)->Arg(200);
BENCHMARK_MAIN();
