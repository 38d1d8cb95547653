#pragma once

#include "App/Matrix.h"
#include "Level/TargetData.h"

#include <functional>
#include <map>
#include <vector>

// Chooses the cells that planes fly to, and hits them on landing.
class AutoHitHelper {
public:
    // Up to `count` cells, each marked as being hit until its plane's hit is over.
    static std::vector<Vec2> getTargetPoints(int count, bool carriesJam, Vec2 from, int boostCode);
    static void disposeTargetItem(Vec2 cell, bool carriesJam, int boostCode);
    // Cells by how much a hit there helps, the best first.
    using TargetOrder = std::map<int, std::vector<Vec2>, std::greater<int>>;
    static TargetOrder getTargetOrder(bool carriesJam, int boostCode);
    static std::vector<TargetData> getValidGameTargets(); // goals that still count, the first to serve first
    // Adds where a plane's boost reaches the most; nothing for planes without one.
    static void getSpecialPlanePoint(std::vector<Vec2> &result, const TargetOrder &order, int boostCode);
    static bool isDisposingPoint(Vec2 cell);
    static void clearDisposingPointSet();

    static bool checkCanBeDisposed(int x, int y, bool carriesJam);
    static bool isGingerItemDisposePoint(int x, int y, int boostCode);
    static bool isMirrorItemDisposePoint(int x, int y);
    static bool isWaferWithTicketPoint(int x, int y);
    static int getPriorityInCommonPriorityList(int itemType); // 6 is the most urgent, 0 is unlisted

private:
    static void finishDisposing(Vec2 cell);
};
