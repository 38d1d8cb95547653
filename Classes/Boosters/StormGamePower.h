#pragma once

#include "Boosters/TargetGamePower.h"

// The lollipop: strikes everything of the item's colour or, with some obstacles, everything of its type.
class StormGamePower : public TargetGamePower {
public:
    bool init();
    bool canUsePowerOnItem(const BaseItem *item) const override;

protected:
    void onTraverse(Vec2 cell) override;
    float playAnimation(const BaseItem &item, bool freeUse) override;
    float use(BaseItem &item, Vec2 cell) override;
};
