// Which cells a boost hits, and in which order.

#include "Tiles/BoostItem.h"

#include "App/ItemTypes.h"
#include "Board/Board.h"
#include "Board/JamDecoration.h"
#include "Items/LargeItem.h"
#include "Tiles/BaseTile.h"
#include "Tiles/BoostTable.h"
#include "Tiles/ColorCells.h"

#include <algorithm>
#include <cmath>
#include <map>

namespace {

constexpr int HitOnEveryCellType = 152;
// At the 0.05 s a step that onDisposedOthers uses, this is 0.3 s.
constexpr int LateStep = 6;
// Push an arm's end past the edge of the window. Each lies along its arm in whole cells, so that a
// walk from the start by single steps, as in addArmWalls, still meets the end.
constexpr Vec2 BeyondLeft{-9, 0}, BeyondRight{9, 0}, BeyondTop{0, -18}, BeyondBottom{0, 9};

// Round a centre, from the inside out: the first 4 are a cross, 8 a square, 20 a blast, all a big one.
constexpr Vec2 Around[] = {
    {-1, 0},  {0, -1},  {1, 0},   {0, 1},   //
    {-1, -1}, {1, -1},  {1, 1},   {-1, 1},  //
    {-2, 0},  {0, -2},  {2, 0},   {0, 2},   //
    {-2, 1},  {-1, 2},  {1, 2},   {2, 1},   //
    {2, -1},  {1, -2},  {-1, -2}, {-2, -1}, //
    {-3, 0},  {0, -3},  {3, 0},   {0, 3},   //
    {-3, -1}, {-1, -3}, {1, -3},  {3, -1},  //
    {3, 1},   {1, 3},   {-1, 3},  {-3, 1},  //
    {-2, 2},  {-2, -2}, {2, -2},  {2, 2},   //
};

// How many entries of Around a zone takes from the front. A zone that is not listed takes none,
// which leaves the centre alone.
int countAround(int zone) {
    switch (zone) {
    case BoostItem::SideZone: return 4;
    case BoostItem::SquareZone: return 8;
    case BoostItem::BlastZone: return 20;
    case BoostItem::BigBlastZone: return int(std::size(Around));
    default: return 0;
    }
}

// The order starts at 0 and the point is not spared; getDisposeOrder and getAffectedPoints set
// these later.
void add(AffectedPoints &points, Vec2 cell, bool spreadsJam = false) {
    points.emplace_back(cell, 0, spreadsJam, false);
}

// One way along a line, up to the edge of the board or a hard cookie. Jam that it passes is carried on to
// the cells behind; from a moving belt it comes along to the right and down alone. `end` stays as it is when
// there is no cell that way.
void addArm(AffectedPoints &points, Vec2 origin, Vec2 step, Vec2 beyond, Vec2 &end, const CellSet &excluded) {
    const Board &board = *Board::instance();
    const auto hasJam = [&](Vec2 cell) { return board.getJamDecoration(cell) != nullptr; };
    const auto takesJam = JamDecoration::canSpreadJamOnPosition;

    const bool isForward = step == ToRight || step == Below;
    bool carriesJam = hasJam(origin) && takesJam(origin) && (isForward || !excluded.contains(origin));
    // Starts beside the origin, which the callers add once for both arms.
    for (Vec2 cell = origin + step; inWindow(cell); cell += step) {
        // Cells left out still move the end on and can still stop the arm; they are just not hit.
        if (!excluded.contains(cell)) {
            const bool takes = takesJam(cell);
            // Reads carriesJam before the cell's own jam counts: if the first jam lies on the
            // second cell, that cell is not marked, but the third one is if it takes jam.
            add(points, cell, takes && carriesJam);
            carriesJam = carriesJam || (takes && hasJam(cell));
        }
        end = cell;
        const BaseItem *item = board.getItem(cell);
        // The break comes after the cell was handled, so the cookie is the last one hit rather
        // than the first one missed.
        if (item && item->getType() == HardCookieType) break;
    }
    // An arm to the left that ran to the last cell ends at x = -9 instead of 0; one stopped
    // further inside by a cookie keeps its end.
    if (inWindow(end) && !inWindow(end + step)) end += beyond;
}

struct ShapeZone {
    BoostShape shape;
    int zone;
};
constexpr ShapeZone ShapeZones[] = {{BoostShape::Sides, BoostItem::SideZone},
                                    {BoostShape::Square, BoostItem::SquareZone},
                                    {BoostShape::Blast, BoostItem::BlastZone},
                                    {BoostShape::BigBlast, BoostItem::BigBlastZone}};

// Neighbours, at 1 or 1.41, go in step 1, cells at 2, 2.24 or 2.83 in step 3, and those from 3 on
// in step 5.
int ringOf(float distance) { return distance <= 0 ? 0 : distance < 2 ? 1 : distance < 3 ? 3 : 5; }

} // namespace

void BoostItem::addRowToAffectPoints(AffectedPoints &points, Vec2 cell, Vec2 &left, Vec2 &right,
                                     const CellSet &excluded) {
    if (!Board::instance()) return;
    if (!excluded.contains(cell)) add(points, cell);
    addArm(points, cell, ToLeft, BeyondLeft, left, excluded);
    addArm(points, cell, ToRight, BeyondRight, right, excluded);
}

void BoostItem::addColumnToAffectPoints(AffectedPoints &points, Vec2 cell, Vec2 &top, Vec2 &bottom,
                                        const CellSet &excluded) {
    if (!Board::instance()) return;
    if (!excluded.contains(cell)) add(points, cell);
    addArm(points, cell, Above, BeyondTop, top, excluded);
    addArm(points, cell, Below, BeyondBottom, bottom, excluded);
}

void BoostItem::addOneZoneToAffectPoints(AffectedPoints &points, Vec2 centre, int zone, const CellSet &excluded) {
    const auto addInside = [&](Vec2 cell) {
        if (inWindow(cell) && !excluded.contains(cell)) add(points, cell);
    };
    // Goes in first, because onDisposedGridEdges measures from the first of its points.
    addInside(centre);
    for (int i = 0; i < countAround(zone); ++i) addInside(centre + Around[i]);
}

void BoostItem::addOneColorToAffectPoints(AffectedPoints &points, int color, const CellSet &excluded) {
    // A colour of -1, as getMaxColor gives for a board without coloured items, hits nothing.
    if (color <= 0) return;
    for (Vec2 cell : findColorCells(color))
        if (!excluded.contains(cell)) add(points, cell);
}

// Takes no heed of moving cells, unlike the row, column, zone and colour above; bare cells are
// passed over.
void BoostItem::addScreenToAffectPoints(AffectedPoints &points, const BaseItem *leftOut) {
    const Board *board = Board::instance();
    if (!board) return;
    for (Vec2 cell : WindowCells)
        if (const BaseItem *item = board->getItem(cell); item && item != leftOut) add(points, cell);
}

int BoostItem::getMaxColor() {
    const Board *board = Board::instance();
    if (!board) return -1;
    std::map<int, int> counts;
    for (Vec2 cell : WindowCells)
        if (const BaseItem *item = board->getItem(cell); item && item->getColor() != -1) ++counts[item->getColor()];
    // Of equal counts the first wins, and the map is sorted by colour: 5 items of colour 2 and 5
    // of colour 4 give 2.
    const auto best =
        std::ranges::max_element(counts, [](const auto &a, const auto &b) { return a.second < b.second; });
    return best == counts.end() ? -1 : best->first;
}

// Fills affectedPoints_ and lineAnimations_ from where the boost stands. Both are appended to and
// not emptied here. Without a board or a cell to stand on, they stay as they are.
void BoostItem::getAffectedPoints() {
    const Board *board = Board::instance();
    if (!board || !standsOnCell()) return;
    const Vec2 origin = tile_->getPoint();
    const CellSet excluded = board->getMovingPoint();
    const BoostShape shape = boostRow(itemCode_).shape;

    const auto addRow = [&](Vec2 cell, LineBoostAnimationData &line) {
        addRowToAffectPoints(affectedPoints_, cell, line.left, line.right, excluded);
    };
    const auto addColumn = [&](Vec2 cell, LineBoostAnimationData &line) {
        addColumnToAffectPoints(affectedPoints_, cell, line.top, line.bottom, excluded);
    };
    // The reference is used up before the next line is added, as growing the list may move its
    // elements.
    const auto newLine = [&](Vec2 cell) -> LineBoostAnimationData & {
        return lineAnimations_.emplace_back(LineBoostAnimationData{cell});
    };

    switch (shape) {
    case BoostShape::Row: addRow(origin, newLine(origin)); break;
    case BoostShape::Column: addColumn(origin, newLine(origin)); break;
    // One line holds all four ends, so the cross is shown as one animation.
    case BoostShape::Cross: {
        LineBoostAnimationData &line = newLine(origin);
        addRow(origin, line);
        addColumn(origin, line);
        break;
    }
    // Each column and row gets a line of its own, up to six, so a column has no left or right end;
    // playDisposeEffects tells them apart by that.
    case BoostShape::WideCross:
        for (Vec2 cell : {origin + ToLeft, origin, origin + ToRight})
            if (inWindow(cell)) addColumn(cell, newLine(cell));
        for (Vec2 cell : {origin + Above, origin, origin + Below})
            if (inWindow(cell)) addRow(cell, newLine(cell));
        break;
    case BoostShape::PairColor:
        addOneColorToAffectPoints(affectedPoints_, swampedItem_ ? swampedItem_->getColor() : getMaxColor(), excluded);
        break;
    case BoostShape::TopColor: addOneColorToAffectPoints(affectedPoints_, getMaxColor(), excluded); break;
    case BoostShape::Screen:
        addScreenToAffectPoints(affectedPoints_, nullptr);
        for (Vec2 cell : WindowCells) // the floor of bare ones, too: the other boost has just left its own
            if (board->getTile(cell) && !board->getItem(cell)) add(affectedPoints_, cell);
        break;
    default:
        for (const ShapeZone &row : ShapeZones)
            if (row.shape == shape) addOneZoneToAffectPoints(affectedPoints_, origin, row.zone, excluded);
    }

    // A spared point still has its floor hit by onDisposedOthers, but not its item. This waits
    // until the switch has gathered the points.
    for (AffectedPoint &point : affectedPoints_) point.spared = newBoostPos_ != NoCell && point.cell == newBoostPos_;
    removeLargeItemInvalidDisposePoints();
}

// An obstacle of several cells is hit through the first of them alone.
void BoostItem::removeLargeItemInvalidDisposePoints() {
    // A copy, since the loop below needs the cells that have been erased from the points.
    std::vector<Vec2> cells;
    for (const AffectedPoint &point : affectedPoints_) cells.push_back(point.cell);
    const CellSet invalid = LargeItem::getInvalidDisposePoints(cells, false, nullptr);
    std::erase_if(affectedPoints_, [&](const AffectedPoint &point) { return invalid.contains(point.cell); });
    for (Vec2 cell : cells) {
        const BaseItem *item = invalid.contains(cell) ? Board::instance()->getItem(cell) : nullptr;
        if (item && item->getType() == HitOnEveryCellType) add(affectedPoints_, cell);
    }
}

void BoostItem::getDisposeOrder(AffectedPoints &points, int code, Vec2 origin) {
    const Board *board = Board::instance();
    const auto *boost = board ? dynamic_cast<const BoostItem *>(board->getItem(origin)) : nullptr;
    // Lets the rings of a storm-locked boost go together in step 0.
    const bool atOnce = boost && boost->getStormLocked();
    const BoostOrder order = boostRow(code).order;
    int turn = 0;
    for (AffectedPoint &point : points) {
        const Vec2 way = point.cell - origin;
        int &step = point.disposeOrder;
        switch (order) {
        case BoostOrder::AtOnce: break;
        // Counted along the axes, so 2 across and 1 down is step 3.
        case BoostOrder::ByDistance: step = int(std::abs(way.x) + std::abs(way.y)); break;
        case BoostOrder::InRings: step = atOnce ? 0 : ringOf(way.length()); break;
        case BoostOrder::Together: step = LateStep; break;
        // The origin's row and the two beside it go first: a cell 3 to the right gets 2 + 3 = 5,
        // or 0.25 s, and one 3 below gets 10 + 3 = 13, or 0.65 s.
        case BoostOrder::RowsFirst: step = (std::abs(way.y) > 1 ? 10 : 2) + int(way.length()); break;
        case BoostOrder::InTurn: step = ++turn; break;
        }
    }
}
