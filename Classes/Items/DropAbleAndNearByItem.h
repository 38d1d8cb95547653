#pragma once

#include "Items/DroppableItem.h"
#include "Items/NearBreak.h"

// A falling item that breaks when something is cleared next to it; in mid-fall nothing hits it.
class DropAbleAndNearByItem : public DroppableItem, public NearBreakable, public NearHits<DropAbleAndNearByItem> {
public:
    float onSpecialDisposed(Ref *) override { return countSpecialDispose(); }
    float onShocked(Ref *) override { return countShock(); }
    void update(float dt) override;

protected:
    bool reset(int code) override;
    bool ignoresHits() const override { return isFalling_; }
};
