#pragma once

#include "Items/DroppableItem.h"
#include "Items/NearBreak.h"

// A falling item that breaks when something is cleared next to it; in mid-fall nothing hits it.
class DropAbleAndNearByItem : public DroppableItem, public NearBreakable {
public:
    bool init(DemoBoard *board); // after BaseItem::init
    float onSpecialDisposed(Ref *) override { return countSpecialDispose(); }
    float onShocked(Ref *) override { return countShock(); }
    void update(float dt) override;

    static float tryToBreakNearItem(Vec2 cleared, NearDisposeType kind);
    static float tryToBreakNearItem(Vec2 cleared, const PointGroup &together, NearDisposeType kind);
    static float tryToBreakNearItem(const std::vector<Vec2> &cleared, NearDisposeType kind);
    static float getDisposeNearItemDuring(Vec2 cell);

protected:
    bool ignoresHits() const override { return isFalling_; }
};
