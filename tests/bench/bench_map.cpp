// A map of 2,000 levels: it opens in 50 ms, no frame of a scroll from end to end stands out, and what has been in sight
// leaves nothing behind. Times are the game thread's own.
#include "driver/Driver.h"

#include "WorldMap/MapLayer.h"
#include "WorldMap/WorldLayer.h"
#include "platform/app/Director.h"

#include <benchmark/benchmark.h>

#include <algorithm>
#include <filesystem>
#include <fstream>

namespace {

constexpr int Levels = 2000, LevelsOfPage = 10, PageHeight = 1280;

// Resident memory now, not its peak. The kernel gives kB, so 204800 becomes 200; without such a
// line the result is 0.
double megabytes() {
    std::ifstream status("/proc/self/status");
    for (std::string line; std::getline(status, line);)
        if (line.starts_with("VmRSS:")) return std::stod(line.substr(6)) / 1024;
    return 0;
}

// Ten levels fill a page, and one page more makes room for the destination: 2000 / 10 + 1 = 201
// pages. Levels stand 128 apart, so the last is at 100 + 1999 * 128 = 255972, below the
// destination at 201 * 1280 - 500 = 256780.
void writeWorld(const std::filesystem::path &folder) {
    std::filesystem::create_directories(folder);
    std::ofstream file(folder / "world_5.1.0.json");
    const int pages = Levels / LevelsOfPage + 1;
    file << R"({"mapBgNum":)" << pages << R"(,"mapHeight":)" << pages * PageHeight << R"(,"maxLevelNum":)" << Levels
         << R"(,"levels":[)";
    for (int i = 0; i < Levels; ++i)
        file << (i ? "," : "") << R"({"x":)" << 200 + i % 4 * 100 << R"(,"y":)" << 100 + i * PageHeight / LevelsOfPage
             << R"(,"filename":"level001.json"})";
    file << R"(],"destination":{"x":360,"y":)" << pages * PageHeight - 500 << "}}";
}

Driver &game() {
    static const std::filesystem::path saved = std::filesystem::temp_directory_path() / "plumegrove-bench-map";
    // The lambda runs once, on the first call. The old folder is removed and the world written
    // before the driver is made, since the driver gets that folder as its writable one.
    static std::unique_ptr<Driver> driver = [] {
        std::filesystem::remove_all(saved);
        writeWorld(saved);
        auto made = std::make_unique<Driver>(Driver::Options{
            .assets = (std::filesystem::read_symlink("/proc/self/exe").parent_path() / "Resources").string(),
            .writable = saved,
            .screen = {180, 320}}); // nobody looks
        made->run("player 1000");
        made->run("start");
        made->run("run 3");
        return made;
    }();
    return *driver;
}

double slowestFrame() {
    const std::string cost = game().run("cost");
    // Skips the five characters of the key itself; stod then stops at the first character that is
    // not part of the number.
    return std::stod(cost.substr(cost.find("\"ms\":") + 5));
}

void openMap(benchmark::State &state) {
    // Sets the game up before the loop, so that its start is not counted as opening a map.
    game();
    for (auto _ : state) {
        Director::instance().replaceScene(MapLayer::scene());
        // About one frame is run after the scene is replaced, so its first step is part of the
        // measured time.
        game().run("run 0.0167");
    }
}
BENCHMARK(openMap)->Iterations(20)->Unit(benchmark::kMillisecond);

// A finger flings again and again, down to level 1 and then up to the last.
void fling(benchmark::State &state) {
    game().run("run 3");
    slowestFrame();
    const double before = megabytes();
    std::vector<double> times;
    for (auto _ : state)
        for (const float way : {250.0f, -250.0f})
            for (int i = 0; i < (way > 0 ? 70 : 140); ++i) {
                // The finger starts at 640 and goes on to 890 and 1140, or to 390 and 140, so it
                // stays within a height of 1280. The way up gets twice as many flings, as it spans
                // the whole map and not just the part below the start.
                const std::string end = "0 360 " + std::to_string(640 + way * 2);
                for (const std::string &line :
                     {std::string("touch begin 0 360 640"), "touch move 0 360 " + std::to_string(640 + way),
                      "touch move " + end, "touch end " + end}) {
                    game().run(line);
                    times.push_back(slowestFrame());
                }
                // Lets the map glide on for about 0.4 s between flings. Each fling adds 4 + 25
                // times, 6,090 in all, so 60 frames are slower than the 99% mark.
                for (int frame = 0; frame < 25; ++frame) {
                    game().run("run 0.0167");
                    times.push_back(slowestFrame());
                }
            }
    std::ranges::sort(times);
    state.counters["median_ms"] = times[times.size() / 2];
    state.counters["99%_ms"] = times[times.size() * 99 / 100];
    state.counters["worst_ms"] = times.back();
    state.counters["MB_more"] = megabytes() - before;
    // Shows where the scroll ended, to tell whether the flings really crossed the map.
    state.counters["left_at"] = -MapLayer::instance()->getWorldLayer()->getPositionY();
}
BENCHMARK(fling)->Iterations(1)->Unit(benchmark::kMillisecond);

} // namespace

BENCHMARK_MAIN();
