// Matches and hints of a full board: 20 and 200 microseconds are the most they may take.
#include "Match/BoardSnapshot.h"
#include "Match/MatchFindOne.h"

#include <benchmark/benchmark.h>

#include <random>

namespace {

// Random pieces; without `withMatches` each is drawn again while it makes one, as a resting board is.
BoardSnapshot fullBoard(int colors, bool withMatches) {
    std::mt19937 dice(1);
    BoardSnapshot board;
    MatchShapes shapes;
    for (Vec2 point : WindowCells) {
        const Cell cell = cellAt(point);
        do {
            board.colors.set(cell, 1 + int(dice() % unsigned(colors)));
            findAllShapes(board.colors, shapes);
        } while (!withMatches && shapes.count);
        auto &facts = board.cells[cell];
        facts.itemColor = facts.itemCode = board.colors.at(cell);
        facts.freeSpace = facts.hasItem = facts.swappable = facts.disposable = true;
    }
    return board;
}

void allMatches(benchmark::State &state) {
    const BoardSnapshot board = fullBoard(int(state.range(0)), true);
    MatchShapes shapes;
    for (auto _ : state) {
        findAllShapes(board.colors, shapes);
        benchmark::DoNotOptimize(shapes.count);
    }
}
BENCHMARK(allMatches)->Arg(3)->Arg(6)->Unit(benchmark::kMicrosecond);

void bestHint(benchmark::State &state) {
    const BoardSnapshot board = fullBoard(int(state.range(0)), false);
    for (auto _ : state) benchmark::DoNotOptimize(findBestMove(board));
}
BENCHMARK(bestHint)->Arg(4)->Arg(6)->Unit(benchmark::kMicrosecond);

} // namespace

BENCHMARK_MAIN();
