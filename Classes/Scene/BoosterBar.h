#pragma once

#include "platform/scene/Node.h"

// The bar along the bottom of a level. This one is empty and only keeps the room, with the pause button's
// place at its right end; the boosters' own bar derives from it.
class BoosterBar : public Node {
public:
    static constexpr int SpoonId = 1, CrossBombId = 3, StormId = 4, FiveMovesId = 6, GloveId = 14;

    static BoosterBar *create();
    bool init();
    virtual Vec2 getSettingButtonWorldPosition() const;

    virtual int getChoosePowerID() const { return -1; }
    virtual void unChoosePower() {} // the board rests again
    virtual bool usePower(int /*id*/, Vec2 /*cell*/, bool /*freeUse*/, bool /*stockCheck*/) { return false; }
    virtual void recordUsePowerInfo(int /*id*/, Vec2 /*cell*/) {}
    virtual void updatePowerNum(int /*id*/) {} // shows the stock anew
    // Draws the player's eye to a booster that can still be used on this level.
    virtual void remindOf(int /*id*/, bool /*on*/) {}

    // For tutorials; slots count from the left, empty ones too.
    virtual void addOneTmpPowerOnPos(Vec2 /*slot*/) {}                // one use for nothing
    virtual Vec2 tile2OrdinaryPos(Vec2 /*slot*/) const { return {}; } // the middle of its foot
    float getPowerWidth() const { return getPowerHeight(); }

protected:
    float getPowerHeight() const;
};
