#pragma once

#include "App/BaseData.h"
#include "Level/TargetData.h"
#include "platform/base/Geometry.h"

#include <vector>

struct PreferDisposePoint {
    int hitCount = 1;
    Vec2 position;
};

// Steers what planes and other automatic hits aim at.
class PreferDisposeRule : public BaseData {
public:
    static PreferDisposeRule *createWithJson(Dictionary *json); // never refuses
    bool initWithJson(Dictionary *json) override;

    void loadACombinationOfPreference(std::vector<TargetData> &goals) const;
    // Adds cells until `points` holds `wanted`; each cell given uses up one of its hits.
    void getPreferDisposePoint(std::vector<Vec2> &points, int wanted, Vec2 excluded);

private:
    void readPoints(Array *json);
    std::vector<std::vector<TargetData>> groups_;
    std::vector<PreferDisposePoint> points_;
};
