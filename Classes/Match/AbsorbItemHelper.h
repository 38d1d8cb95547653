#pragma once

#include "App/Matrix.h"

class BaseItem;
class MatchPattern;
class NormalItem;

// An item of type 11 that takes the coloured pieces cleared beside it.
class AbsorbingItem {
public:
    virtual ~AbsorbingItem() = default;
    virtual int getPumpkinCurrentCandyNum() const = 0; // room that is left
    virtual float tryToFillPumpkinItem(MatchPattern *pattern, NormalItem *piece) = 0;
    virtual float freezePumpkinItem(float delay) = 0;
};

// Times are in seconds; -1 says that the piece isn't absorbed.
class AbsorbItemHelper {
public:
    static float tryToAbsorbItem(MatchPattern *pattern, NormalItem *piece);
    static float tryToAbsorbItem(NormalItem *piece);
    static BaseItem *activateAbsorbItem(MatchPattern *pattern);
    static BaseItem *activateAbsorbItem(NormalItem *piece);
    static float resetActiveAbsorbItem(MatchPattern *pattern, float delay); // once a match is cleared
    static void setAbsorbItemType(MatchPattern *pattern, int type);
    static void setAbsorbItemType(NormalItem *piece, int type);
    static int getAbsorbItemType(const MatchPattern *pattern); // -1 for null
    static int getAbsorbItemType(const NormalItem *piece);
    // By an item that is chosen already: the match, or the piece without one.
    static float absorbItems(BaseItem *absorbing, MatchPattern *pattern, NormalItem *piece);
    static BaseItem *activateBoosterAbsorbItem(NormalItem *) { return nullptr; } // boosters feed none
};
