#pragma once

#include "Match/SpreadZone.h"

class BaseItem;

// Soap bubbles of one level: they grow once a move, unless one was hit in it.
class SoapBubbleHelper : public GrowingObstacle {
public:
    static SoapBubbleHelper *create();
    bool init() { return true; }

    bool getHasSoapBubbleTarget() const { return hasTarget_; }
    int getAllSoapBubbleCount() const { return count_; }
    bool getCanSpreadSoapBubble() const { return canSpread_; }
    void setCanSpreadSoapBubble(bool on) { canSpread_ = on; }

    void analyzeTarget(int code) override { analyzeTargetHasSoapBubble(code); }
    void analyzeTargetHasSoapBubble(int itemCode); // for each goal of the level
    void markCreateSoapBubbleItem(BaseItem *) { countNew(); }
    void removeCreateSoapBubbleMark(BaseItem *item);

    void findSpreadZone(SpreadZones &zones, bool firstOnly) const override;
    float getSoapBubbleItemSpread() { return growOnce(); } // seconds; 0 when nothing grew

private:
    float grow(const SpreadZone &zone) const override;
};
