#pragma once

#include "Scene/PowerBoardController.h"
#include "platform/scene/Node.h"

// The bar along the bottom of a level. This one is empty and only keeps the room, with the pause button's
// place at its right end; the boosters' own bar derives from it.
class BoosterBar : public Node, public PowerBoardCtrllerDelegator {
public:
    static constexpr int SpoonId = 1, CrossBombId = 3, StormId = 4, FiveMovesId = 6, GloveId = 14;

    static BoosterBar *create();
    bool init();
    ~BoosterBar() override;
    PowerBoardController *getPowerBoardController() const { return controller_; }
    virtual Vec2 getSettingButtonWorldPosition() const;

    virtual int getChoosePowerID() const { return -1; }
    void unChoosePower() override {}
    void choosePower(int /*id*/) override {}
    bool usePower(int /*id*/, bool /*freeUse*/, bool /*stockCheck*/) override { return false; }
    bool usePower(int /*id*/, Vec2 /*cell*/, bool /*freeUse*/, bool /*stockCheck*/) override { return false; }
    bool changeTmpPowerNum(int /*id*/, int /*change*/) override { return false; }
    BaseGamePower *getGamePower(int /*id*/) const override { return nullptr; }
    virtual void updatePowerNum(int /*id*/) {} // shows the stock anew
    // Draws the player's eye to a booster that can still be used on this level.
    virtual void remindOf(int /*id*/, bool /*on*/) {}

    // For tutorials; slots count from the left, empty ones too.
    virtual void addOneTmpPowerOnPos(Vec2 /*slot*/) {}                // one use for nothing
    virtual Vec2 tile2OrdinaryPos(Vec2 /*slot*/) const { return {}; } // the middle of its foot
    float getPowerWidth() const { return getPowerHeight(); }

    float getPowerHeight() const;

private:
    RefPtr<PowerBoardController> controller_;
};
