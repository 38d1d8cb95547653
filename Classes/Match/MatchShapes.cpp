/*
 * Cuts the cells of each colour into matches. findAllShapes takes the colours one by one, gathers
 * a region of touching cells with collectRegion and passes it to findShapes, which cuts off shapes
 * by priority until none is left and then shares out the leftover cells. The checks walk a group
 * in its stored order and take the first hit, so the order in which collectRegion adds cells
 * decides between equal shapes. A check appends to its shape on success, so the shape must come in
 * empty.
 */
#include "Match/MatchShapes.h"

#include <algorithm>

namespace {

// Whether the cells hold any match at all: a line of three or a square. Most regions don't.
bool holdsMatch(const CellBits &cells) {
    if (cells.none()) return false;
    // After the shift, bit c stands for cell c + 1, so pairDown holds the cells whose lower
    // neighbour is set too. Two such pairs side by side make a square.
    const CellBits pairDown = cells & cells >> StepDown;
    const CellBits pairRight = cells & cells >> StepRight;
    return (pairDown & cells >> 2 * StepDown).any() || (pairRight & cells >> 2 * StepRight).any() ||
           (pairDown & pairDown >> StepRight).any();
}

// The far end of a run of three through the cell; the run that ends at the cell is tried first. 0: none.
int endOfRun(const CellGroup &group, int cell, int step) {
    const bool before = group.has(cell - step), after = group.has(cell + step);
    // The nearer cell has to be tested first: from column 0 a double step left gives a negative
    // index, and the unset frame cell stops that.
    if (before && group.has(cell - 2 * step)) return cell;
    if (before && after) return cell + step;
    if (after && group.has(cell + 2 * step)) return cell + 2 * step;
    return 0;
}

// Leftover cells join a match when they lie in a line of three with its cells and other leftovers.
void attachPointsIfPossible(MatchShape &shape, CellGroup &leftover) {
    // Taken once before the loop, so the order of the leftovers doesn't matter. findShapes has
    // left no line among the leftovers alone, so a line found here includes a cell of the shape.
    const CellBits known = shape.group.bits | leftover.bits;
    for (Cell cell : leftover)
        if (joinsLine(known, cell)) shape.group.add(cell);
    leftover.remove(shape.group.bits);
}

int orderOf(const CellGroup &group) {
    int order = WindowSize * WindowSize;
    for (Cell cell : group) order = std::min(order, columnOf(cell) + WindowSize * rowOf(cell));
    return order;
}

} // namespace

bool checkLinePatternInOnePoint(const CellGroup &group, int length, Cell start, MatchShape &shape) {
    if (!group.has(start)) return false;
    for (int step : {StepDown, StepRight, StepUp, StepLeft}) {
        // Counting stops at `length`, so a longer run passes as well and gives up just this many
        // cells from the start.
        int reached = 1;
        while (reached < length && group.has(start + reached * step)) ++reached;
        if (reached < length) continue;
        const bool vertical = step == StepDown || step == StepUp;
        shape.kind = length == 3 ? LineOfThree : length == 5 ? LineOfFive : vertical ? VerticalFour : HorizontalFour;
        for (int i = 0; i < length; ++i) shape.group.add(Cell(start + i * step));
        return true;
    }
    return false;
}

bool checkTPatternInOnePoint(const CellGroup &group, Cell cell, MatchShape &shape) {
    if (!group.has(cell)) return false;
    const int right = endOfRun(group, cell, StepRight), bottom = endOfRun(group, cell, StepDown);
    if (!right || !bottom) return false;
    shape.kind = CrossMatch;
    shape.crossing = cell;
    for (int i = 0; i < 3; ++i) shape.group.add(Cell(right + i * StepLeft));
    // The row has added the crossing already, and a second add would count it twice. The shape
    // gets five cells.
    for (int i = 0; i < 3; ++i)
        if (bottom + i * StepUp != cell) shape.group.add(Cell(bottom + i * StepUp));
    return true;
}

bool checkRectPatternInOnePoint(const CellGroup &group, Cell cell, MatchShape &shape) {
    for (int down : {StepUp, StepDown})
        for (int across : {StepLeft, StepRight}) {
            const int corners[] = {cell + across + down, cell + across, cell + down, cell};
            if (!std::all_of(std::begin(corners), std::end(corners), [&](int c) { return group.has(c); })) continue;
            shape.kind = SquareMatch;
            for (int corner : corners) shape.group.add(Cell(corner));
            return true;
        }
    return false;
}

bool checkLinePattern(const CellGroup &group, int length, MatchShape &shape) {
    return std::any_of(group.begin(), group.end(),
                       [&](Cell cell) { return checkLinePatternInOnePoint(group, length, cell, shape); });
}

bool checkTPattern(const CellGroup &group, MatchShape &shape) {
    return std::any_of(group.begin(), group.end(),
                       [&](Cell cell) { return checkTPatternInOnePoint(group, cell, shape); });
}

bool checkRectPattern(const CellGroup &group, MatchShape &shape) {
    return std::any_of(group.begin(), group.end(),
                       [&](Cell cell) { return checkRectPatternInOnePoint(group, cell, shape); });
}

bool fineOnePattern(const CellGroup &group, MatchShape &shape) {
    // A T contains lines of three, so testing those earlier would break it up.
    return checkLinePattern(group, 5, shape) || checkTPattern(group, shape) || checkLinePattern(group, 4, shape) ||
           checkRectPattern(group, shape) || checkLinePattern(group, 3, shape);
}

bool joinsLine(const CellBits &known, int cell) {
    const auto has = [&](int c) { return known[std::size_t(c)]; };
    for (int step : {StepDown, StepUp, StepRight, StepLeft})
        if (has(cell + step) && has(cell + 2 * step)) return true;
    return (has(cell + StepDown) && has(cell + StepUp)) || (has(cell + StepRight) && has(cell + StepLeft));
}

void collectRegion(const CellBits &sameColor, Cell start, CellGroup &region) {
    // Added before the search goes on, so that neighbours don't come back to it and the recursion
    // ends.
    region.add(start);
    for (int step : {StepDown, StepUp, StepRight, StepLeft}) {
        const int next = start + step;
        if (sameColor[std::size_t(next)] && !region.has(next)) collectRegion(sameColor, Cell(next), region);
    }
}

void CellGroup::remove(const CellBits &gone) {
    count = int(std::remove_if(cells.begin(), cells.begin() + count, [&](Cell c) { return gone[c]; }) - cells.begin());
    bits &= ~gone;
}

MatchShape &MatchShapes::add() {
    // The list can't run out, as each shape uses up at least three cells. The slot may hold an
    // older shape: only its cells are emptied here, and `crossing` stays stale unless a CrossMatch
    // sets it.
    MatchShape &shape = list[std::size_t(count++)];
    shape.group.count = 0;
    shape.group.bits.reset();
    return shape;
}

void ColorGrid::set(Cell cell, int color) {
    // The old colour's bit goes first, or the cell would count in two colours.
    if (int old = colors_[cell]; old >= 0) byColor_[std::size_t(old)].reset(cell);
    if (color < 0 || color >= int(byColor_.size())) color = -1;
    colors_[cell] = std::int8_t(color);
    if (color >= 0) byColor_[std::size_t(color)].set(cell);
}

void ColorGrid::swap(Cell a, Cell b) {
    const int color = at(a);
    set(a, at(b));
    set(b, color);
}

void findShapes(CellGroup group, int color, MatchShapes &found) {
    const int first = found.count;
    while (holdsMatch(group.bits)) {
        MatchShape &shape = found.add();
        shape.color = color;
        fineOnePattern(group, shape);
        group.remove(shape.group.bits);
    }
    // Leftovers are shared out after the last cut, so that none is given away while it could still
    // form a match. A run of six becomes a line of five, then takes in the sixth cell and keeps
    // its kind.
    for (int i = first; i < found.count; ++i) {
        MatchShape &shape = found.list[std::size_t(i)];
        attachPointsIfPossible(shape, group);
        shape.order = orderOf(shape.group);
    }
}

void findAllShapes(const ColorGrid &grid, MatchShapes &found) {
    found.clear();
    for (int color = 0; color < int(grid.byColor().size()); ++color) {
        CellBits left = grid.byColor()[std::size_t(color)];
        if (!holdsMatch(left)) continue;
        for (Vec2 point : WindowCells) {
            const Cell cell = cellAt(point);
            if (!left[cell]) continue;
            CellGroup region;
            collectRegion(left, cell, region);
            left &= ~region.bits;
            findShapes(region, color, found);
        }
    }
    // Shapes share no cell, so no two have the same order.
    std::sort(found.begin(), found.end(), [](const MatchShape &a, const MatchShape &b) { return a.order > b.order; });
}
