#pragma once

#include "Engine/CollectedItemData.h"
#include "platform/action/Actions.h"

#include <string>

class CollectGoal;
class Node;

// Board effects that many items share: flights to a goal, bursts of splinters, numbers that pop up.
class AnimationManager : public Ref {
public:
    static AnimationManager *instance();

    // Flies what was cleared on a window cell to its goal, one after another of those cleared together. A negative
    // scale fits the icon to a cell.
    void runCollectAnimation(Vec2 cell, int targetType, int itemCode, CollectGoal *goal, Vec2 offset = {},
                             float scale = -1, ClearedGroup group = {});
    Action *getNonBubbleCollectAction(Node *icon, Vec2 cell, int targetType, int itemCode, CollectGoal *goal,
                                      ClearedGroup group = {});
    Action *getBubbleCollectAction(Node *icon, Vec2 cell, int targetType, int itemCode, CollectGoal *goal,
                                   ClearedGroup group = {});
    // Where a path that starts at that x is furthest to the left, as a curve parameter.
    static float getLeftBezierPoint(float startX, const BezierPath &path);

    // The name holds one %d, filled with 1 to count.
    void runBreakParticleAnimation(Vec2 position, Node *parent, const std::string &frameName, float scale, int count);
    void runIceParticleAnimation(const Node *item, Vec2 position, Node *parent);
    void runItemNumAppearAnimation(int number, Vec2 cell, int color);

    // Flights that items start on their own account.
    void increaseFlyItemNum() { ++flyItemNum_; }
    void onItemCollected() { --flyItemNum_; }
    int getFlyItemNum() const { return flyItemNum_; }

private:
    int flyItemNum_ = 0;
};
