#pragma once

#include "Boosters/BaseGamePower.h"
#include "platform/base/Ref.h"

// A booster for one cell: a rule which items it takes, something to look at, and what it does there. The effect comes
// by the board's own queue, so a missing picture changes nothing.
class TargetGamePower : public BaseGamePower {
public:
    bool needsCell() const final { return true; }
    using BaseGamePower::usePower;
    bool usePower(Vec2 cell, bool freeUse, bool stockCheck) final;

protected:
    virtual void onTraverse(Vec2 /*cell*/) {} // as soon as it is used: which cells set off which
    // Seconds until it strikes.
    virtual float playAnimation(const BaseItem &item, bool freeUse) = 0;
    // Strikes; gives the seconds until the board goes on.
    virtual float use(BaseItem &item, Vec2 cell) = 0;

private:
    void strike(const RefPtr<BaseItem> &item, bool freeUse);
};
