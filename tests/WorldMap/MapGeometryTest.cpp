/*
 * Checks the plain arithmetic behind the world map, without any nodes: which level buttons and
 * pages belong together, how far the map may move, and which pinches are accepted. Pages are 1280
 * high, and runs of buttons or pages are given by their first and last index, with a last one
 * below the first for an empty run.
 */
#include "WorldMap/MapGeometry.h"

#include <gtest/gtest.h>

#include <cmath>
#include <ostream>

// Lets a failed comparison print a run as "0-2".
static std::ostream &operator<<(std::ostream &out, const MapRun &run) { return out << run.first << "-" << run.last; }

TEST(MapGeometry, EachPageKnowsItsButtons) {
    const std::vector<float> tall = {100, 600, 1200, 1400};
    struct Case {
        std::vector<float> heights;
        int pages;
        std::vector<MapRun> expected;
    };
    // A height of exactly 1280 still belongs to the first page, while 1281 begins the second. In
    // the third case 4000 lies above 3 * 1280 = 3840 and so on the fourth page.
    const Case cases[] = {
        {tall, 2, {{0, 2}, {3, 3}}}, // a last page with one button
        {{100, 1280, 1281}, 2, {{0, 1}, {2, 2}}},
        {{100, 4000}, 4, {{0, 0}, {1, 0}, {1, 0}, {1, 1}}}, // pages without any
        {{1400, 1270, 1300}, 2, {{0, -1}, {0, 2}}},         // the path may turn down a little
        {tall, 1, {{0, 2}}},                                // the last one stands above all pages
        {{}, 1, {{0, -1}}},
    };
    for (const auto &[heights, pages, expected] : cases) EXPECT_EQ(buttonsOfPages(heights, pages), expected);
}

TEST(MapGeometry, PagesBetweenTwoHeights) {
    // 1920 / 1280 = 1.5 ends on page 1, and the part below zero is cut off. In the third call
    // 15000 would reach page 11 but is held at 9, the last of ten.
    EXPECT_EQ(pagesBetween(-640, 1920, 10), (MapRun{0, 1}));
    EXPECT_EQ(pagesBetween(2000, 4600, 10), (MapRun{1, 3}));
    EXPECT_EQ(pagesBetween(12000, 15000, 10), (MapRun{9, 9}));
    EXPECT_EQ(pagesBetween(0, 100, 0), MapRun());
}

TEST(MapGeometry, TheMapCoversTheWindow) {
    // At this scale the map measures 900 by 3200, so x may go from 720 - 900 = -180 to 0 and y
    // from 1280 - 3200 = -1920 to 0.
    const MapLimits limits = coveringLimits({720, 1280}, {720, 2560}, 1.25f);
    EXPECT_EQ(limits.clamp({50, -5000}), Vec2(0, -1920));
    EXPECT_EQ(limits.clamp({-500, 10}), Vec2(-180, 0));
    EXPECT_EQ(coveringLimits({720, 1280}, {600, 900}, 1).clamp({5, 5}), Vec2(0, 0)) << "too small: it stays";
}

TEST(MapGeometry, APinchKeepsWithinItsBounds) {
    EXPECT_EQ(pinchScale(1, 100, 130, 1, 1.35f), 1.3f);
    // A pinch out of bounds is refused, not cut to the nearest bound: 1.4 is too large, 0.9 too
    // small, and a start distance of 0 or a NaN gives no usable ratio.
    for (const auto &[start, now] : {std::pair{100.0f, 140.0f}, {100, 90}, {0, 50}, {0, 0}, {100, NAN}})
        EXPECT_EQ(pinchScale(1, start, now, 1, 1.35f), std::nullopt) << start << " to " << now;
}
