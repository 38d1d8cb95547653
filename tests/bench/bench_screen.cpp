// What a player waits for, pictures included: the first screen within 1 s, a level loaded in 50 ms, no frame of the
// first storm that stands out, all of it in 200 MB. Times are the game thread's own.
#include "driver/Storm.h"

#include "platform/app/Director.h"
#include "platform/render/Renderer.h"

#include <benchmark/benchmark.h>

#include <algorithm>
#include <filesystem>
#include <fstream>

namespace {

double megabytesAtMost() {
    std::ifstream status("/proc/self/status");
    for (std::string line; std::getline(status, line);)
        if (line.starts_with("VmHWM:")) return std::stod(line.substr(6)) / 1024;
    return 0;
}

Driver &game() {
    static Driver driver(
        {.assets = (std::filesystem::read_symlink("/proc/self/exe").parent_path() / "Resources").string()});
    return driver;
}

void firstScreen(benchmark::State &state) {
    game();
    state.counters["before_MB"] = megabytesAtMost(); // the software driver's own
    for (auto _ : state) game().run("start");
}
BENCHMARK(firstScreen)->Iterations(1)->Unit(benchmark::kMillisecond);

void loadLevel(benchmark::State &state) {
    for (auto _ : state) game().run(StormLevel);
}
BENCHMARK(loadLevel)->Iterations(20)->Unit(benchmark::kMillisecond);

// Each run counts by itself: what the first does for the first time would hide among the others.
void storm(benchmark::State &state) {
    std::vector<double> times;
    for (auto _ : state) {
        state.PauseTiming();
        setOffStorm(game());
        state.ResumeTiming();
        for (int i = 0; i < 300; ++i) {
            game().run("cost");
            game().run("run 0.0166");
            const std::string cost = game().run("cost");
            times.push_back(std::stod(cost.substr(cost.find("\"ms\":") + 5)));
        }
    }
    std::ranges::sort(times);
    state.counters["median_ms"] = times[times.size() / 2];
    state.counters["worst_ms"] = times.back();
    state.counters["MB"] = megabytesAtMost();
}
BENCHMARK(storm)->Iterations(1)->Repetitions(3)->Unit(benchmark::kMillisecond);

} // namespace

BENCHMARK_MAIN();
