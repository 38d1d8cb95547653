#pragma once

#include "platform/base/Geometry.h"
#include "platform/base/Ref.h"

class BaseGamePower;

// The bar of a level's boosters, as its controller sees it.
class PowerBoardCtrllerDelegator {
public:
    virtual ~PowerBoardCtrllerDelegator() = default;
    virtual void unChoosePower() = 0; // these two leave the board as it is
    virtual void choosePower(int id) = 0;
    virtual bool usePower(int id, bool freeUse, bool stockCheck) = 0; // at once
    virtual bool usePower(int id, Vec2 cell, bool freeUse, bool stockCheck) = 0;
    virtual bool changeTmpPowerNum(int id, int change) = 0; // uses for nothing in this level
    virtual BaseGamePower *getGamePower(int id) const = 0;  // null when the level has none
};

// Chooses and uses boosters for the rest of the game, and lets the board wait for a cell meanwhile.
class PowerBoardController : public Ref {
public:
    static PowerBoardController *create();
    bool init();

    PowerBoardCtrllerDelegator *getDelegator() const { return bar_; }
    void setDelegator(PowerBoardCtrllerDelegator *bar) { bar_ = bar; } // who outlives this, or takes itself away

    void choosePower(int id);
    void unChoosePower();
    bool usePower(int id, bool freeUse, bool stockCheck);
    bool usePower(int id, Vec2 cell, bool freeUse, bool stockCheck);
    bool usePower(int id, int x, int y, bool freeUse, bool stockCheck);
    bool changeTmpPowerNum(int id, int change);
    BaseGamePower *getGamePower(int id) const;
    void recordUsePowerInfo(int /*id*/, Vec2 /*cell*/) {} // nobody keeps count

private:
    PowerBoardCtrllerDelegator *bar_ = nullptr;
};
