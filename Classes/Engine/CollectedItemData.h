#pragma once

#include "platform/scene/Node.h"

// How many pieces were cleared together, and the place of one among them.
struct ClearedGroup {
    int count = 0, order = 0;
};

// What a collect flight brings to its goal.
class CollectedItemData : public Ref {
public:
    enum DIRECTION { GoalsOwn, Up, Down }; // which way the goal's count goes

    static CollectedItemData *create(int accNum, int totalItemNum, int arriveOrder, int itemCode, int PNGIndex,
                                     int direction);
    int getAccNum() const { return accNum_; }
    int getArriveOrder() const { return arriveOrder_; } // place in the order in which its group is cleared
    int getDirection() const { return direction_; }
    int getItemCode() const { return itemCode_; }
    int getPNGIndex() const { return PNGIndex_; }
    int getTotalItemNum() const { return totalItemNum_; } // pieces cleared together with it

private:
    int accNum_ = 0, arriveOrder_ = 0, direction_ = GoalsOwn, itemCode_ = 0, PNGIndex_ = 0, totalItemNum_ = 0;
};

// A goal of the goal board, as those who fly to it see it.
class CollectGoal : public Node {
public:
    virtual Vec2 getTargetWorldPosition(Vec2 iconPoint) = 0;
    virtual void playAnimation(Ref *record) = 0; // something arrived; the caller owns the record
};
