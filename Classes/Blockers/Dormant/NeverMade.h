#pragma once

#include "Items/BaseItem.h"

#include <vector>

class MatchPattern;

// Things that play knows of but that can't be made yet: their init refuses. What others ask of their kinds answers
// that there are none.

class DyeBucketItem : public BaseItem {
public:
    static DyeBucketItem *create(int code) { return createRef<DyeBucketItem>(code); }
    bool init(int) { return false; }
    int getColor() const override { return 0; }
    bool canBeSwapped() const override { return false; }
    bool canBeDisposed() const override { return false; }

    static int color2AnimationType(int color) { return color >= 1 && color <= 6 ? color : 0; } // 0 is the plain one
    static bool checkCanBucketDyeItem(int /*x*/, int /*y*/) { return false; }
    static void changeItem(int /*x*/, int /*y*/, int /*color*/) {}
};

class BeeItem : public BaseItem {
public:
    static BeeItem *create(int code) { return createRef<BeeItem>(code); }
    bool init(int) { return false; }
    int getColor() const override { return -1; }
    bool canBeSwapped() const override { return false; }
    bool canBeDisposed() const override { return false; }

    static void markNormalItemPoints(MatchPattern *, const std::vector<Vec2> &) {}
    static void tryToAttractBeeItemForGuideBoard(DemoBoard *, const std::vector<Vec2> &) {}
    static void clearMarks() {}
    static float tryToAttractBeeItem() { return 0; }
};

class RiverBelt : public Node {
public:
    static RiverBelt *create() { return createRef<RiverBelt>(); }
    bool init() { return false; }
};

class SeaWater : public Node {
public:
    static SeaWater *create(Rect area, int height, const std::vector<int> &heights) {
        return createRef<SeaWater>(area, height, heights);
    }
    bool init(Rect, int, const std::vector<int> &) { return false; }
    void setWaterHeight(int) {}
    void setWaterAnimation() {}
};
