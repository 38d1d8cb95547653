/*
 * Connects lists of points with the shape searches, which work on cells. groupOf converts the
 * points, a free search function fills a MatchShape, and create makes a MatchPattern of it. The
 * single checks differ only in the search they hand to findOne or findAt, and give null when it
 * finds nothing.
 */
#include "Match/MatchPatternHelper.h"

namespace {

template <class Search> MatchPattern *findOne(const PointGroup &group, Search search) {
    MatchShape shape;
    return search(MatchPatternHelper::groupOf(group.getPoints()), shape) ? MatchPatternHelper::create(shape) : nullptr;
}

template <class Search> MatchPattern *findAt(const PointGroup &group, Vec2 cell, Search search) {
    // Has to precede cellAt, which is meant for window cells. The lambda then binds the cell, so
    // that a search from one point fits findOne.
    if (!inWindow(cell)) return nullptr;
    return findOne(group,
                   [&](const CellGroup &cells, MatchShape &shape) { return search(cells, cellAt(cell), shape); });
}

bool isLineLength(int length) { return length >= 3 && length <= 5; }

} // namespace

CellGroup MatchPatternHelper::groupOf(const std::vector<Vec2> &points) {
    // Points outside the window and repeated ones are dropped, so the count is that of different
    // cells.
    CellGroup group;
    for (Vec2 point : points)
        if (inWindow(point) && !group.has(cellAt(point))) group.add(cellAt(point));
    return group;
}

// Leaves the adjacent cells as they are; the overload for several shapes thins them out itself.
// The crossing is handed on for every kind, though the key point uses it only for a CrossMatch.
MatchPattern *MatchPatternHelper::create(const MatchShape &shape) {
    std::vector<Vec2> cells;
    cells.reserve(std::size_t(shape.group.count));
    for (Cell cell : shape.group) cells.push_back(pointOf(cell));
    return createPattern(cells, shape.kind, pointOf(shape.crossing));
}

MatchPatterns MatchPatternHelper::create(const MatchShapes &shapes) {
    MatchPatterns patterns;
    patterns.reserve(std::size_t(shapes.count));
    for (const MatchShape &shape : shapes) {
        patterns.emplace_back(create(shape));
        // A negative colour is not passed on, so the pattern keeps the one read from its first
        // cell.
        if (shape.color >= 0) patterns.back()->setColor(shape.color);
        patterns.back()->removeLargeItemExtraShockedPoints();
    }
    return patterns;
}

MatchPatterns MatchPatternHelper::findAllMatchPatterns(const PointGroup &group) {
    MatchShapes shapes;
    findShapes(groupOf(group.getPoints()), -1, shapes);
    return create(shapes);
}

// The leading :: picks the free search function; without it the name would mean this method.
MatchPattern *MatchPatternHelper::fineOnePattern(const PointGroup &group) { return findOne(group, ::fineOnePattern); }

MatchPattern *MatchPatternHelper::checkLinePattern(const PointGroup &group, int length) {
    if (!isLineLength(length)) return nullptr;
    return findOne(group,
                   [=](const CellGroup &cells, MatchShape &shape) { return ::checkLinePattern(cells, length, shape); });
}

MatchPattern *MatchPatternHelper::checkTPattern(const PointGroup &group) { return findOne(group, ::checkTPattern); }

MatchPattern *MatchPatternHelper::checkRectPattern(const PointGroup &group) {
    return findOne(group, ::checkRectPattern);
}

MatchPattern *MatchPatternHelper::checkLinePatternInOnePoint(const PointGroup &group, int length, Vec2 cell) {
    // Lengths other than 3, 4 and 5 give null before any search.
    if (!isLineLength(length)) return nullptr;
    return findAt(group, cell, [=](const CellGroup &cells, Cell start, MatchShape &shape) {
        return ::checkLinePatternInOnePoint(cells, length, start, shape);
    });
}

MatchPattern *MatchPatternHelper::checkTPatternInOnePoint(const PointGroup &group, Vec2 cell) {
    return findAt(group, cell, ::checkTPatternInOnePoint);
}

MatchPattern *MatchPatternHelper::checkRectPatternInOnePoint(const PointGroup &group, Vec2 cell) {
    return findAt(group, cell, ::checkRectPatternInOnePoint);
}
