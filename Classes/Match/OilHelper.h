#pragma once

#include "Match/SpreadZone.h"

class BaseBottomElement;

// Oil of one level: it grows once a move, unless some was cleared in it.
class OilHelper : public GrowingObstacle {
public:
    static OilHelper *create();
    bool init() { return true; }

    bool getHasOilTarget() const { return hasTarget_; }
    int getAllOilCount() const { return count_; }
    bool getCanSpreadOil() const { return canSpread_; }
    void setCanSpreadOil(bool on) { canSpread_ = on; }

    void analyzeTarget(int code) override { analyzeTargetHasOil(code); }
    void analyzeTargetHasOil(int elementCode); // for each goal of the level
    void markCreateOilBottomElement(BaseBottomElement *) { countNew(); }
    void removeCreateOilMark(BaseBottomElement *element);

    void findSpreadZone(SpreadZones &zones, bool firstOnly) const override;
    float getOilElementSpread() { return growOnce(); } // seconds; 0 when nothing grew

private:
    float grow(const SpreadZone &zone) const override;
};
