#pragma once

#include "Items/BaseItem.h"
#include "Items/NearBreak.h"

// A fixed item that breaks when something is cleared next to it.
class DisposeNearItem : public BaseItem, public NearBreakable {
public:
    bool init(DemoBoard *board); // after BaseItem::init
    float onSpecialDisposed(Ref *) override { return countSpecialDispose(); }
    float onShocked(Ref *) override { return countShock(); }
    void update(float dt) override;

    // Hit the items of this class next to cleared cells; cells of the same clearing and those behind a
    // wall are left out. The longest time is returned.
    static float tryToBreakNearItem(Vec2 cleared, NearDisposeType kind);
    static float tryToBreakNearItem(Vec2 cleared, const PointGroup &together, NearDisposeType kind);
    static float tryToBreakNearItem(const std::vector<Vec2> &cleared, NearDisposeType kind);
    static float getDisposeNearItemDuring(Vec2 cell);
};
