/*
 * Turns colours into matches in two ways. For a whole grid it has the shapes cut by findAllShapes
 * and made into patterns by MatchPatternHelper. For a single cell it collects the cells of the
 * same colour at fixed offsets, cuts shapes from these and keeps one that covers the cell. The
 * search by cell reads the live board, so its answer holds only until items move.
 */
#include "Match/Match3Helper.h"

#include "Board/Board.h"
#include "Items/BaseItem.h"
#include "Match/MatchPatternHelper.h"
#include "Tiles/BaseTile.h"

#include <algorithm>

namespace {

// Enough to hold any line of three and any square of four that runs through the centre, so the
// near search alone can tell whether there is a match.
const std::vector<Vec2> NearPoints = {{0, 0}, {-1, 0}, {-1, -1}, {0, -1}, {1, -1}, {1, 0}, {1, 1},
                                      {0, 1}, {-1, 1}, {-2, 0},  {0, -2}, {2, 0},  {0, 2}};

// Contains all of NearPoints. A line of five with the centre at its end reaches four steps, and a
// corner match with the centre at the tip of an arm bends into a corner block: (0,0), (1,0),
// (2,0), (2,1), (2,2).
const std::vector<Vec2> WidePoints = {
    {0, 0},                                 // the centre
    {-4, 0},  {-3, 0},  {-2, 0},  {-1, 0},  // left
    {4, 0},   {3, 0},   {2, 0},   {1, 0},   // right
    {0, 1},   {0, 2},   {0, 3},   {0, 4},   // below
    {0, -1},  {0, -2},  {0, -3},  {0, -4},  // above
    {-1, -1}, {-2, -2}, {-2, -1}, {-1, -2}, // the blocks at the corners
    {1, 1},   {2, 2},   {1, 2},   {2, 1},   //
    {-1, 1},  {-2, 2},  {-1, 2},  {-2, 1},  //
    {1, -1},  {2, -2},  {1, -2},  {2, -1},  //
};

void cut(const std::vector<Vec2> &points, MatchShapes &shapes) {
    findShapes(MatchPatternHelper::groupOf(points), -1, shapes);
}

const MatchShape *shapeThrough(const MatchShapes &shapes, Vec2 cell) {
    auto found = std::find_if(shapes.begin(), shapes.end(),
                              [&](const MatchShape &shape) { return shape.group.has(cellAt(cell)); });
    // Points into `shapes`, so it is valid only as long as they are.
    return found == shapes.end() ? nullptr : found;
}

std::vector<Vec2> withoutSwapping(Vec2 center, std::vector<Vec2> offsets) {
    // Needs a board, which the caller has checked. Empty cells stay in the list;
    // getSameColorPoints drops them.
    std::erase_if(offsets, [&](Vec2 offset) {
        const BaseItem *item = Board::instance()->getItem(center + offset);
        return item && item->getIsSwapping();
    });
    return offsets;
}

} // namespace

MatchPatterns Match3Helper::getAllMatchPatterns(const Matrix<int> &colors) {
    ColorGrid grid;
    for (Vec2 cell : WindowCells)
        if (colors.contains(int(cell.x), int(cell.y))) grid.set(cellAt(cell), colors.at(cell));
    return getAllMatchPatterns(grid);
}

MatchPatterns Match3Helper::getAllMatchPatterns(const ColorGrid &colors) {
    MatchShapes shapes;
    findAllShapes(colors, shapes);
    return MatchPatternHelper::create(shapes);
}

void Match3Helper::depthPriorTraverse(const Matrix<int> &colors, Vec2 start, Matrix<int> &visited,
                                      std::vector<Vec2> &cells) {
    if (!inWindow(start)) return;
    const int color = colors.at(start);
    CellBits sameColor;
    // The start is let in whatever its colour or its visited mark, so the region has at least that
    // cell. Others must share its colour and be unvisited, which keeps regions of earlier calls
    // apart.
    for (Vec2 cell : WindowCells)
        if (cell == start || (color != -1 && colors.at(cell) == color && !visited.at(cell)))
            sameColor.set(cellAt(cell));
    CellGroup region;
    collectRegion(sameColor, cellAt(start), region);
    for (Cell cell : region) {
        cells.push_back(pointOf(cell));
        visited.set(columnOf(cell), rowOf(cell), 1);
    }
}

MatchPattern *Match3Helper::getPossiblePattern(Vec2 cell, bool skipSwapping) {
    if (!Board::instance() || !inWindow(cell)) return nullptr;
    const auto offsets = [&](int kind) {
        return skipSwapping ? withoutSwapping(cell, getNeighbourPoints(kind)) : getNeighbourPoints(kind);
    };
    CellSet falling;
    const std::vector<Vec2> nearCells = getSameColorPoints(cell, offsets(0), false, falling);
    // Both sets are declared out here because `answer` may point into either of them until the
    // pattern is made.
    MatchShapes nearShapes, wideShapes;
    cut(nearCells, nearShapes);
    const MatchShape *answer = shapeThrough(nearShapes, cell);
    if (!answer) return nullptr;

    const std::vector<Vec2> wideCells = getSameColorPoints(cell, offsets(1), true, falling);
    // The wide offsets include the near ones and falling pieces are let in, so this list is never
    // the shorter. Equal sizes mean the same cells, and the near answer stands.
    if (wideCells.size() != nearCells.size()) {
        cut(wideCells, wideShapes);
        if (const MatchShape *wider = shapeThrough(wideShapes, cell)) answer = wider;
    }
    // A falling piece will join the match when it lands: wait for it.
    for (Vec2 point : falling)
        if (answer->group.has(cellAt(point))) return nullptr;
    MatchPattern *pattern = MatchPatternHelper::create(*answer);
    // Creating a pattern from a single shape doesn't thin out its adjacent cells, as creating from
    // a list of shapes does, so it is done here.
    pattern->removeLargeItemExtraShockedPoints();
    return pattern;
}

bool Match3Helper::checkHasPatterns(Vec2 a, Vec2 b) {
    if (a == NoCell || b == NoCell) return false;
    MatchShapes shapes;
    CellSet falling;
    for (Vec2 cell : {a, b}) {
        // Colours come from the board as it stands, so the exchange must already be in place.
        // Falling pieces don't count.
        cut(getSameColorPoints(cell, getNeighbourPoints(0), false, falling), shapes);
        if (shapes.count) return true;
    }
    return false;
}

bool Match3Helper::isAdjacentTilePos(Vec2 a, Vec2 b) { return PointGroup({a}).isAdjacent(b); }

const std::vector<Vec2> &Match3Helper::getNeighbourPoints(int kind) {
    static const std::vector<Vec2> none;
    return kind == 0 ? NearPoints : kind == 1 ? WidePoints : none;
}

std::vector<Vec2> Match3Helper::getSameColorPoints(Vec2 center, const std::vector<Vec2> &offsets, bool withFalling,
                                                   CellSet &falling) {
    const Board *board = Board::instance();
    const BaseItem *middle = board ? board->getItem(center) : nullptr;
    if (!middle || middle->getColor() == -1) return {};
    const CellSet moving = board->getMovingPoint();
    std::vector<Vec2> cells;
    for (Vec2 offset : offsets) {
        const Vec2 cell = center + offset;
        const BaseItem *item = board->getItem(cell);
        // The centre passes through these tests too, as offset (0,0). If it is locked or moving it
        // drops out, and no shape can then run through it.
        if (!item || item->getColor() != middle->getColor() || !item->canBeDisposed()) continue;
        if (item->getLockedByBoost() || moving.count(cell)) continue;
        if (item->isFalling() && !withFalling) continue;
        if (item->isFalling()) falling.insert(cell);
        cells.push_back(cell);
    }
    return cells;
}

std::vector<Vec2> Match3Helper::findMatchPoints(const std::vector<Vec2> &cells) {
    const PointGroup listed(cells);
    PointGroup matched;
    for (Vec2 cell : cells) {
        if (matched.contain(cell)) continue;
        // A line is found from an end: with (0,0), (1,0) and (2,0) listed, the step (1,0) from the
        // first adds all three, the middle included.
        for (Vec2 step : NearOffsets)
            if (listed.contain(cell + step) && listed.contain(cell + step * 2))
                matched.add({cell, cell + step, cell + step * 2});
    }
    return matched.getPoints();
}
