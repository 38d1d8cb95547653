// A frame of a full board in a cascade: 1 ms is the most it may take. Loading a level: 50 ms.
#include "Board/BoardFixture.h"

#include "Items/BaseItem.h"
#include "platform/app/Director.h"

#include <benchmark/benchmark.h>

namespace {

std::string fullBoard() {
    std::string rows;
    for (int y = 0; y < WindowSize; ++y) rows += (y ? "/" : "") + std::string(WindowSize, '?');
    return rows;
}

// Clears three rows whenever the board has come to rest, and measures while everything falls and matches.
void cascadeFrame(benchmark::State &state) {
    TestBoard game;
    game.refill = "1234511223344552413";
    game.build(fullBoard());
    game.settle();
    long frames = 0;
    double falling = 0;
    for (auto _ : state) {
        if (!game.board().getIsDropping()) {
            state.PauseTiming();
            for (Vec2 cell : WindowCells)
                if (cell.y > 5)
                    if (BaseItem *item = game.board().getItem(cell)) item->onSpecialDisposed(nullptr);
            while (!game.board().getIsDropping() && ++frames < 1'000'000) game.run(TestBoard::Frame);
            state.ResumeTiming();
        }
        Director::instance().step(TestBoard::Frame);
        for (Vec2 cell : WindowCells)
            if (const BaseItem *item = game.board().getItem(cell)) falling += item->isFalling();
    }
    state.counters["falling"] = benchmark::Counter(falling, benchmark::Counter::kAvgIterations);
}
BENCHMARK(cascadeFrame)->Unit(benchmark::kMicrosecond);

void buildLevel(benchmark::State &state) {
    for (auto _ : state) {
        TestBoard game;
        game.refill = "12345";
        game.build(fullBoard());
    }
}
BENCHMARK(buildLevel)->Unit(benchmark::kMillisecond);

} // namespace

BENCHMARK_MAIN();
