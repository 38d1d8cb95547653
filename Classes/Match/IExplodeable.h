#pragma once

#include "App/Matrix.h"

// An item that would set off others of its kind in a chain. No item of the game is one.
class IExplodeable {
public:
    virtual ~IExplodeable() = default;
    virtual void resetExplosion() = 0;
    virtual void setExploding() = 0; // when its state allows
    virtual bool checkIsLastExploder(Vec2) { return true; }
    bool getHasChainTime() const { return hasChainTime_; }

    static void clearAllExploders();
    static void setAllExpodeableExploding();

protected:
    // Boost cells that the running chain has covered, and those already counted for its time.
    static CellSet s_rgBoosterTilePos, s_rgBoosterTilePosForTime;
    bool hasChainTime_ = false;
};
