/*
 * Turns the cells of a storm into timed beams, in the order given, and picks the boost that each
 * leaves behind. For RainbowWithLine the boosts of all cells are settled first; otherwise one code
 * serves every beam.
 */
#include "Tiles/StormPlan.h"

#include "App/Utils.h"
#include "Board/Cells.h"
#include "Level/RandomGenerator.h"
#include "Tiles/BoostCodes.h"

namespace {

// Every row with cells and then every column gets a boost along it; the rest is drawn.
Matrix<int> planLines(const AffectedPoints &cells) {
    Matrix<int> isHit(WindowSize, WindowSize), codes(WindowSize, WindowSize);
    for (const AffectedPoint &point : cells) isHit.set(int(point.cell.x), int(point.cell.y), 1);
    // A code of 0 marks a cell as not yet taken, so each pass fills just what the earlier ones
    // left. For a block of two by two at the origin, (0, 0) and (0, 1) get row boosts, (1, 0) a
    // column boost, and (1, 1) is drawn.
    const auto isFree = [&](int x, int y) { return isHit.at(x, y) && !codes.at(x, y); };

    for (int y = 0; y < WindowSize; ++y)
        for (int x = 0; x < WindowSize; ++x)
            if (isFree(x, y)) {
                codes.set(x, y, RowBoost);
                break;
            }
    for (int x = 0; x < WindowSize; ++x)
        for (int y = 0; y < WindowSize; ++y)
            if (isFree(x, y)) {
                codes.set(x, y, ColumnBoost);
                break;
            }
    for (int x = 0; x < WindowSize; ++x)
        for (int y = 0; y < WindowSize; ++y)
            if (isFree(x, y))
                codes.set(x, y, RandomGenerator::getInstance()->getRandom01() <= 0.5f ? ColumnBoost : RowBoost);
    return codes;
}

} // namespace

std::vector<StormBeam> planStorm(const AffectedPoints &cells, int code, Vec2 origin) {
    const Matrix<int> lines = code == RainbowWithLine ? planLines(cells) : Matrix<int>();
    const int sameForAll = code == RainbowWithPlane ? PlaneBoost : code == RainbowWithBomb ? BombBoost : 0;
    std::vector<StormBeam> beams;
    float start = 0;
    for (const AffectedPoint &point : cells) {
        const float flight = origin.distance(point.cell) * CellSize / StormBeam::PixelsPerSecond;
        const int newCode = lines.empty() ? sameForAll : lines.at(point.cell);
        if (!point.spared) beams.push_back({point.cell, start, flight, newCode});
        // Spared cells use up their gap too: with the second of three spared, beams start at 0 and
        // 0.16.
        start += StormBeam::Gap;
    }
    return beams;
}
