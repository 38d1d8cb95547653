#include "Match/SpreadZone.h"

#include "Level/RandomGenerator.h"

#include <iterator>

SpreadZone drawZone(const SpreadZones &zones) {
    if (zones.empty()) return {};
    return std::next(zones.begin(), RandomGenerator::getInstance()->randomArrayIndex(int(zones.size())))->second;
}
