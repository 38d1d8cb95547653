/*
 * Places and releases cells of random size on one page, compares each new place with all cells
 * still in use, and finally asks for one that is too wide.
 */
#include "platform/render/AtlasPage.h"

#include <gtest/gtest.h>

#include <random>

// Pictures come and go; no two may ever share a pixel.
TEST(AtlasPageTest, CellsNeverOverlapAndGetUsedAgain) {
    struct Cell {
        int x, y, width, height;
    };
    // The fixed seed repeats the same run, so a failure can be reproduced.
    std::mt19937 dice(7);
    AtlasPage page;
    std::vector<Cell> taken;
    int placed = 0;
    for (int round = 0; round < 20000; ++round) {
        if (!taken.empty() && dice() % 2) {
            // The chosen cell swaps places with the last one, so that it can be dropped from the
            // end.
            std::swap(taken[dice() % taken.size()], taken.back());
            page.release(taken.back().x, taken.back().y);
            taken.pop_back();
            continue;
        }
        const int width = 12 + static_cast<int>(dice() % 200), height = 12 + static_cast<int>(dice() % 200);
        const auto corner = page.place(width, height);
        // A full page is no failure here; later releases make room again.
        if (!corner) continue;
        ++placed;
        const auto [x, y] = *corner;
        ASSERT_TRUE(x >= 0 && y >= 0 && x + width <= AtlasPage::Side && y + height <= AtlasPage::Side);
        for (const Cell &other : taken)
            ASSERT_FALSE(x < other.x + other.width && other.x < x + width && y < other.y + other.height &&
                         other.y < y + height);
        taken.push_back({x, y, width, height});
    }
    EXPECT_GT(placed, 5000); // many times what fits at once
    EXPECT_FALSE(page.place(AtlasPage::Side + 1, 10));
}
