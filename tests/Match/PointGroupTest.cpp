/*
 * Checks PointGroup as an ordered list of distinct cells, with its bounds and its neighbours.
 */
#include "Match/PointGroup.h"

#include <gtest/gtest.h>

TEST(PointGroup, KeepsEachCellOnceInOrder) {
    PointGroup group;
    EXPECT_TRUE(group.add({3, 1}));
    EXPECT_TRUE(group.add({2, 5}));
    EXPECT_FALSE(group.add({3, 1}));
    group.add(std::vector<Vec2>{{2, 5}, {4, 4}});
    EXPECT_FALSE(group.remove({0, 0}));
    EXPECT_TRUE(group.remove({2, 5}));
    EXPECT_EQ(group.getPoints(), (std::vector<Vec2>{{3, 1}, {4, 4}}));
    EXPECT_EQ(group.getIndex({4, 4}), 1);
    // Packs four bounds into one number: 3, 1, 4 and 4 give 3144.
    EXPECT_EQ(group.getMinX() * 1000 + group.getMinY() * 100 + group.getMaxX() * 10 + group.getMaxY(), 3144);
    // Passes a copy, so the points to remove stay fixed while the group empties.
    group.remove(PointGroup(group));
    EXPECT_EQ(group.size(), 0);
    EXPECT_EQ(group.getMaxX(), 0);
}

TEST(PointGroup, AdjacentMeansOneStepAndNotHeld) {
    const PointGroup group({{1, 1}, {2, 1}});
    EXPECT_TRUE(group.isAdjacent({0, 1}));
    EXPECT_FALSE(group.isAdjacent({1, 1}));
    // {0, 0} touches {1, 1} by the corner alone.
    EXPECT_FALSE(group.isAdjacent({0, 0}));
    EXPECT_FALSE(group.isAdjacent({4, 1}));
}
