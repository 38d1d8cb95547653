#pragma once

#include "App/Matrix.h"

#include <vector>

// Board cells in the order in which they were added, each once.
class PointGroup {
public:
    PointGroup() = default;
    explicit PointGroup(std::vector<Vec2> points) : points_(std::move(points)) {}

    const std::vector<Vec2> &getPoints() const { return points_; }
    int size() const { return static_cast<int>(points_.size()); }
    bool add(Vec2 point); // false when it is held already
    bool add(const std::vector<Vec2> &points);
    bool remove(Vec2 point);
    bool remove(const PointGroup &group);
    bool contain(Vec2 point) const { return getIndex(point) >= 0; }
    int getIndex(Vec2 point) const;    // -1 when absent
    bool isAdjacent(Vec2 point) const; // one step from a held cell, and not held itself
    int getMinX() const;               // all four are 0 for an empty group
    int getMinY() const;
    int getMaxX() const;
    int getMaxY() const;
    void clear() { points_.clear(); }

private:
    std::vector<Vec2> points_;
};
