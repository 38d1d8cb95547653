#pragma once

#include "Boosters/TargetGamePower.h"

// Strikes one item, and what stands beside it feels it too.
class SpoonGamePower : public TargetGamePower {
public:
    static SpoonGamePower *create() { return createRef<SpoonGamePower>(); }
    bool init();
    bool canUsePowerOnItem(const BaseItem *item) const override { return check(item); }
    static bool check(const BaseItem *item);
    static float useSpoonAffect(Vec2 cell); // at once and for nothing; -1 where it does nothing
    static void playSpoon(Node *parent, const BaseItem &item, Vec2 place);
    static constexpr float StrikeTime = 0.4f; // after its animation has begun

protected:
    float playAnimation(const BaseItem &item, bool freeUse) override;
    float use(BaseItem &item, Vec2 cell) override;

private:
    static float affect(BaseItem &item, Vec2 cell);
};
