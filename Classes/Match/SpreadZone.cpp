/*
 * Holds the growth turn that obstacles share: collect the zones, draw one, let the subclass grow
 * it.
 */
#include "Match/SpreadZone.h"

#include "Board/LevelStage.h"
#include "Level/RandomGenerator.h"
#include "Level/WinConditionManager.h"

#include <iterator>

SpreadZone drawZone(const SpreadZones &zones) {
    if (zones.empty()) return {};
    // The map is sorted by target, so the same random index over the same zones picks the same
    // cell.
    return std::next(zones.begin(), RandomGenerator::getInstance()->randomArrayIndex(int(zones.size())))->second;
}

bool GrowingObstacle::isReadyToSpread() const {
    if (!canSpread_ || !count_) return false;
    SpreadZones zones;
    findSpreadZone(zones, true);
    return !zones.empty();
}

void GrowingObstacle::countNew() {
    ++count_;
    WinConditionManager::instance()->refreshTargetCount();
    LevelStage::instance().refreshTargetCountDisplay();
}

float GrowingObstacle::growOnce() {
    if (!canSpread_) return 0;
    SpreadZones zones;
    findSpreadZone(zones, false);
    const SpreadZone zone = drawZone(zones);
    const float duration = zone.exists() ? grow(zone) : 0;
    // The turn is used up even when nothing grew; a second call gives 0 until canSpread_ is set
    // again.
    canSpread_ = false;
    return duration;
}
