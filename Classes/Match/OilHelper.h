#pragma once

#include "Level/LevelEnrolment.h"
#include "Match/SpreadZone.h"

class BaseBottomElement;

// Oil of one level: it grows once a move, unless some was cleared in it.
class OilHelper : public SpreadHelper {
public:
    static OilHelper *create();
    bool init() { return true; }

    bool getHasOilTarget() const { return hasTarget_; }
    int getAllOilCount() const { return count_; }
    bool getCanSpreadOil() const { return canSpread_; }
    void setCanSpreadOil(bool on) { canSpread_ = on; }

    void analyzeTarget(int code) override { analyzeTargetHasOil(code); }
    int getAllCount() override { return count_; }
    void analyzeTargetHasOil(int elementCode); // for each goal of the level
    void markCreateOilBottomElement(BaseBottomElement *element);
    void removeCreateOilMark(BaseBottomElement *element);

    void findSpreadZone(SpreadZones &zones, bool firstOnly) const;
    bool isReadyToSpread() const;
    float getOilElementSpread(); // grows once; seconds, 0 when nothing grew

private:
    bool canSpread_ = false, hasTarget_ = false;
    int count_ = 0;
};
