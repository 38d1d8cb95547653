/*
 * Reads the four limits from a rule's JSON object and clamps each to a million either way, so
 * 5000000 becomes 1000000.
 */
#include "Level/DropLimits.h"

#include "App/BaseData.h"

#include <algorithm>

namespace {

constexpr int Most = 1'000'000; // leaves room to count up and down

int limit(Dictionary *json, const char *key) { return std::clamp(BaseData::getIntValue(json, key), -Most, Most); }

} // namespace

DropLimits::DropLimits(Dictionary *json)
    : maxDrop(limit(json, "maxDrop")), minExist(limit(json, "minExist")), maxExist(limit(json, "maxExist")),
      midStep(limit(json, "midStep")) {}
