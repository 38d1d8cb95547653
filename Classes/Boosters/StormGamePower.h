#pragma once

#include "Boosters/TargetGamePower.h"

// The lollipop: strikes everything of the item's colour or, with some obstacles, everything of its type.
class StormGamePower : public TargetGamePower {
public:
    static StormGamePower *create() { return createRef<StormGamePower>(); }
    bool init();
    bool canUsePowerOnItem(const BaseItem *item) const override { return check(item); }
    static bool check(const BaseItem *item);
    static bool isSpecialStormDisposeItemType(int itemType); // it strikes all of that type, not a colour
    static int getDisposeColor(const BaseItem &item);
    static void playLollipop(Node *parent, Vec2 itemPlace, float scale);
    static constexpr float StrikeTime = 0.4f; // after its animation has begun

protected:
    void onTraverse(Vec2 cell) override;
    float playAnimation(const BaseItem &item, bool freeUse) override;
    float use(BaseItem &item, Vec2 cell) override;
};
