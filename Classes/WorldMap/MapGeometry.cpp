/*
 * Plain arithmetic for where the map may lie, how far a pinch scales it, and which buttons and
 * pages belong to a stretch of height.
 */
#include "WorldMap/MapGeometry.h"

#include <algorithm>
#include <cmath>

Vec2 MapLimits::clamp(Vec2 position) const {
    return {std::min(std::max(position.x, low.x), high.x), std::min(std::max(position.y, low.y), high.y)};
}

MapLimits coveringLimits(Size window, Size map, float scale) {
    // A map of 720 by 2560 at scale 1 in a window of 720 by 1280 may lie from y = -1280 to 0.
    return {{window.width - map.width * scale, window.height - map.height * scale}, {0, 0}};
}

std::optional<float> pinchScale(float startScale, float startDistance, float distance, float least, float most) {
    if (startDistance <= 0) return std::nullopt;
    const float scale = distance * startScale / startDistance;
    // The negated test refuses NaN as well.
    if (!(scale >= least && scale <= most)) return std::nullopt;
    return scale;
}

std::vector<MapRun> buttonsOfPages(const std::vector<float> &heights, int pages) {
    std::vector<MapRun> runs(std::size_t(std::max(pages, 0)));
    std::size_t page = 0;
    for (int i = 0; i < int(heights.size()); ++i) {
        // Heights must not fall. For 100, 1280 and 1300 on two pages the runs are {0, 1} and {2,
        // 2}; a page that is jumped over keeps {i, i - 1}, which is empty.
        while (page < runs.size() && heights[std::size_t(i)] > float(page + 1) * MapPageSize.height)
            if (++page < runs.size()) runs[page] = {i, i - 1};
        if (page == runs.size()) break;
        runs[page].last = i;
    }
    return runs;
}

MapRun pagesBetween(float bottom, float top, int pages) {
    const auto pageAt = [pages](float y) {
        // Clamped while still a float, so a huge height can't overflow the int.
        return int(std::clamp(std::floor(y / MapPageSize.height), 0.0f, float(std::max(pages - 1, 0))));
    };
    return pages > 0 ? MapRun{pageAt(bottom), pageAt(top)} : MapRun{};
}
