#pragma once

#include "Items/BaseItem.h"
#include "Items/NearBreak.h"

// A fixed item that breaks when something is cleared next to it.
class DisposeNearItem : public BaseItem, public NearBreakable, public NearHits<DisposeNearItem> {
public:
    float onSpecialDisposed(Ref *) override { return countSpecialDispose(); }
    float onShocked(Ref *) override { return countShock(); }
    void update(float dt) override;

protected:
    bool reset(int code) override;
};
