// The game's own costs, without a screen: a frame of a full row and column of boosts going off in 1 ms of processor
// time and 40 draws. What pictures add is in bench_screen.
#include "driver/Storm.h"

#include "platform/app/Director.h"
#include "platform/render/Renderer.h"
#include "platform/scene/Layer.h"

#include <benchmark/benchmark.h>

#include <algorithm>
#include <ctime>
#include <filesystem>
#include <fstream>
#include <vector>

namespace {

constexpr float Frame = 1.0f / 60;

// Without GL: what the game and the engine do before the driver's part.
Driver &game() {
    static const std::string folder = (std::filesystem::temp_directory_path() / "plumegrove-bench").string();
    static Driver driver(
        {.assets = (std::filesystem::read_symlink("/proc/self/exe").parent_path() / "Resources").string(),
         .writable = folder,
         .picture = false});
    return driver;
}

Renderer &renderer() {
    static Renderer counting;
    return counting;
}

void drawFrame() {
    renderer().beginFrame({720, 1280}, {720, 1280});
    if (Scene *scene = Director::instance().getRunningScene()) scene->visit(renderer(), {});
    renderer().endFrame();
}

void frame() {
    Director::instance().step(Frame);
    drawFrame();
}

double processorMs() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

double megabytesAtMost() {
    std::ifstream status("/proc/self/status");
    for (std::string line; std::getline(status, line);)
        if (line.starts_with("VmHWM:")) return std::stod(line.substr(6)) / 1024;
    return 0;
}

void firstScreen(benchmark::State &state) {
    for (auto _ : state) {
        game().run("start");
        frame();
    }
}
BENCHMARK(firstScreen)->Iterations(1)->Unit(benchmark::kMillisecond);

void loadLevel(benchmark::State &state) {
    for (auto _ : state) {
        game().run(StormLevel);
        drawFrame();
    }
}
BENCHMARK(loadLevel)->Unit(benchmark::kMillisecond);

void storm(benchmark::State &state) {
    int draws = 0;
    std::vector<double> times;
    for (auto _ : state) {
        if (times.empty() || isBoardStill()) {
            state.PauseTiming();
            setOffStorm(game());
            state.ResumeTiming();
        }
        const double start = processorMs();
        frame();
        times.push_back(processorMs() - start);
        draws = std::max(draws, renderer().drawCalls());
    }
    std::ranges::sort(times);
    state.counters["of100_ms"] = times[times.size() * 99 / 100]; // the slowest frame in a hundred
    state.counters["worst_ms"] = times.back();
    state.counters["draws"] = draws;
    state.counters["MB"] = megabytesAtMost();
}
BENCHMARK(storm)->Iterations(3000)->Unit(benchmark::kMicrosecond);

} // namespace

BENCHMARK_MAIN();
