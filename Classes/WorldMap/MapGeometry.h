#pragma once

#include "platform/base/Geometry.h"

#include <optional>
#include <vector>

// What the map reckons with plain numbers. Map positions count from its lower left corner, pages from the bottom.
inline constexpr Size MapPageSize{720, 1280};

struct MapLimits {
    Vec2 low, high;
    Vec2 clamp(Vec2 position) const;
};

// Where a map of that size may lie so that it always covers the window.
MapLimits coveringLimits(Size window, Size map, float scale);

// The scale of a pinch, unless it leaves the bounds.
std::optional<float> pinchScale(float startScale, float startDistance, float distance, float least, float most);

// Both include their ends; an empty run has first > last.
struct MapRun {
    int first = 0, last = -1;
    bool contains(int index) const { return index >= first && index <= last; }
    bool operator==(const MapRun &) const = default;
};

// Which buttons stand on each page, by their heights in the order of play. Those from the first one above all pages on
// stand on none.
std::vector<MapRun> buttonsOfPages(const std::vector<float> &heights, int pages);

// The pages between two heights, of so many.
MapRun pagesBetween(float bottom, float top, int pages);
