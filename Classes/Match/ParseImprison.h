#pragma once

#include "Level/LevelEnrolment.h"
#include "Match/SpreadZone.h"

class BaseItem;

// The blockers that the level puts over its items, and the growth of its dark clouds.
class ParseImprison : public SpreadHelper {
public:
    static ParseImprison *create();
    bool init() { return true; }
    void parseData(Array *rows) override; // the level's "jelly" layer; null changes nothing

    const Matrix<int> &getJellyMatrix() const { return codes_; }
    int getImprisonCode(int x, int y) const { return codes_.at(x, y); }
    bool isImprisonItem(int x, int y) const;
    bool judgeHasImprisonItemInBoard() const;

    bool getHasDarkCloudsTarget() const { return hasTarget_; }
    int getAllDarkCloudsCount() const { return count_; }
    int getMaxDarkCloudsCount() const { return maxCount_; }
    // Nothing hides clouds in this game.
    int getDarkCloudsInMachine() const { return 0; }
    int getDarkCloudsUnderPlate() const { return 0; }
    int getDarkCloudsUnderWeed() const { return 0; }
    bool getCanSpreadDarkClouds() const { return canSpread_; }
    void setCanSpreadDarkClouds(bool on) { canSpread_ = on; }

    void analyzeTarget(int code) override { analyzeTargetHasDarkClouds(code); }
    int getAllCount() override { return count_; }
    void analyzeTargetHasDarkClouds(int itemCode); // for each goal of the level
    void markCreateDarkClouds(BaseItem *cloud);
    void removeCreateDarkCloudsMark(BaseItem *cloud);

    // True when clouds of two levels grow onto clouds of one.
    bool findTowLevelSpreadZone(SpreadZones &zones) const;
    void findOneLevelSpreadZone(SpreadZones &zones, int exceptX, int exceptY) const;
    float handlerTwoLevelSpread(bool ontoCloud, const SpreadZone &zone); // seconds, 0 without a cloud there
    float handlerOneLevelSpread(const SpreadZone &zone);
    float getDarkCloudsItemSpread(); // grows once; seconds, 0 when nothing grew

private:
    Matrix<int> codes_;
    bool canSpread_ = false, hasTarget_ = false;
    int count_ = 0, maxCount_ = 0;
};
