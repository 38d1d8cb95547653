#pragma once

#include "Board/Cells.h"
#include "Level/LevelEnrolment.h"

#include <map>

// Where an obstacle is, and the neighbouring cell that it grows onto. (-1, -1) is a missing cell.
struct SpreadZone {
    Vec2 source{-1, -1}, target{-1, -1};
    bool exists() const { return source.x >= 0 && target.x >= 0; }
};
using SoapBubbleSpreadZone = SpreadZone;
using OilSpreadZone = SpreadZone;
using DarkCloudsSpreadZone = SpreadZone;

// One zone for each target, by target column x 10 + row.
using SpreadZones = std::map<int, SpreadZone>;
// The order in which an obstacle looks at its neighbours.
inline constexpr std::array<Vec2, 4> SpreadSteps{Below, Above, ToLeft, ToRight};
constexpr int spreadKey(int x, int y) { return x * 10 + y; }

// Draws one from the level's random generator; an empty one when there is none.
SpreadZone drawZone(const SpreadZones &zones);

// What soap bubbles and oil share: once a move they grow by a cell, unless one was hit in it.
class GrowingObstacle : public SpreadHelper {
public:
    int getAllCount() override { return count_; }
    virtual void findSpreadZone(SpreadZones &zones, bool firstOnly) const = 0;
    bool isReadyToSpread() const;

protected:
    void countNew(); // and shows it
    float growOnce();
    virtual float grow(const SpreadZone &zone) const = 0;

    bool canSpread_ = false, hasTarget_ = false;
    int count_ = 0;
};

// What the obstacles answer to. Each gives the seconds that its growth takes.
class SoapBubbleSpreader {
public:
    virtual ~SoapBubbleSpreader() = default;
    virtual float spreadSoapBubbleInNormalZone(const SoapBubbleSpreadZone &zone) = 0;
};
class OilSpreader {
public:
    virtual ~OilSpreader() = default;
    virtual float spreadOilInNormalZone(const OilSpreadZone &zone) = 0;
};
class DarkCloudsSpreader {
public:
    virtual ~DarkCloudsSpreader() = default;
    virtual float spreadTwoLevelInOneLevelZone(const DarkCloudsSpreadZone &zone) = 0;
    virtual float spreadTwoLevelInNormalZone(const DarkCloudsSpreadZone &zone) = 0;
    virtual float spreadOneLevelInNormalZone(const DarkCloudsSpreadZone &zone) = 0;
};
