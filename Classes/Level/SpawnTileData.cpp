/*
 * Reads a spawn cell's position, type and rule name straight from its JSON entry.
 */
#include "Level/SpawnTileData.h"

#include "App/BaseData.h"

SpawnTileData::SpawnTileData(Dictionary *json)
    : x_(BaseData::getIntValue(json, "x")), y_(BaseData::getIntValue(json, "y")),
      type_(BaseData::getIntValue(json, "type")), ruleName_(BaseData::getStringValue(json, "rule")) {}
