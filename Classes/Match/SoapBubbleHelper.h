#pragma once

#include "Level/LevelEnrolment.h"
#include "Match/SpreadZone.h"

class BaseItem;

// Soap bubbles of one level: they grow once a move, unless one was hit in it.
class SoapBubbleHelper : public SpreadHelper {
public:
    static SoapBubbleHelper *create();
    bool init() { return true; }

    bool getHasSoapBubbleTarget() const { return hasTarget_; }
    int getAllSoapBubbleCount() const { return count_; }
    bool getCanSpreadSoapBubble() const { return canSpread_; }
    void setCanSpreadSoapBubble(bool on) { canSpread_ = on; }

    void analyzeTarget(int code) override { analyzeTargetHasSoapBubble(code); }
    int getAllCount() override { return count_; }
    void analyzeTargetHasSoapBubble(int itemCode); // for each goal of the level
    void markCreateSoapBubbleItem(BaseItem *item);
    void removeCreateSoapBubbleMark(BaseItem *item);

    void findSpreadZone(SpreadZones &zones, bool firstOnly) const;
    bool isReadyToSpread() const;
    float getSoapBubbleItemSpread(); // grows once; seconds, 0 when nothing grew

private:
    bool canSpread_ = false, hasTarget_ = false;
    int count_ = 0;
};
