/*
 * Keeps a list of cells in order and answers questions about it. Adding, removing and testing a
 * cell go through getIndex, a linear search by equality, and a removal keeps the order of the
 * rest.
 */
#include "Match/PointGroup.h"

#include <algorithm>

namespace {
// The least or largest coordinate of the points by a comparison.
template <class Better> int extreme(const std::vector<Vec2> &points, float Vec2::*axis, Better better) {
    if (points.empty()) return 0;
    // Starts from the first point, which is why an empty list has to leave earlier. The x values
    // 4, 2, 7 with std::less give 2.
    float best = points.front().*axis;
    for (Vec2 point : points)
        if (better(point.*axis, best)) best = point.*axis;
    return static_cast<int>(best);
}
} // namespace

bool PointGroup::add(Vec2 point) {
    if (contain(point)) return false;
    points_.push_back(point);
    return true;
}

bool PointGroup::add(const std::vector<Vec2> &points) {
    for (Vec2 point : points) add(point);
    // True even when every point was held already.
    return true;
}

bool PointGroup::remove(Vec2 point) {
    int index = getIndex(point);
    if (index < 0) return false;
    points_.erase(points_.begin() + index);
    return true;
}

bool PointGroup::remove(const PointGroup &group) {
    const std::vector<Vec2> gone = group.points_; // may be this very group
    for (Vec2 point : gone) remove(point);
    return true;
}

int PointGroup::getIndex(Vec2 point) const {
    auto found = std::find(points_.begin(), points_.end(), point);
    return found == points_.end() ? -1 : static_cast<int>(found - points_.begin());
}

bool PointGroup::isAdjacent(Vec2 point) const {
    bool beside = false;
    for (Vec2 held : points_) {
        // The loop can't stop at the first neighbour: the point itself may come later in the list,
        // and then the answer is false.
        if (held == point) return false;
        int dx = std::abs(static_cast<int>(held.x - point.x)), dy = std::abs(static_cast<int>(held.y - point.y));
        // A diagonal cell gives 1 + 1 = 2 and doesn't count.
        beside = beside || dx + dy == 1;
    }
    return beside;
}

int PointGroup::getMinX() const { return extreme(points_, &Vec2::x, std::less<>()); }
int PointGroup::getMinY() const { return extreme(points_, &Vec2::y, std::less<>()); }
int PointGroup::getMaxX() const { return extreme(points_, &Vec2::x, std::greater<>()); }
int PointGroup::getMaxY() const { return extreme(points_, &Vec2::y, std::greater<>()); }
