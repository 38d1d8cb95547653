/*
 * Copies the witch settings of a level into the model, overwriting all five fields on each load.
 */
#include "Level/LevelWitchModel.h"

#include "App/BaseData.h"
#include "App/SingletonTemplate.h"

#include <algorithm>

LevelWitchModel *LevelWitchModel::getInstance() { return SingletonTemplate<LevelWitchModel>::getInstance(); }

void LevelWitchModel::load(Dictionary *json) {
    constexpr int MostHitPoints = 1'000'000;
    // Kept within 0 to 1,000,000: -5 becomes 0 and 2,000,000 becomes 1,000,000. The other values
    // are stored as read.
    hitPoints_ = std::clamp(BaseData::getIntValue(json, "witchHitPoints"), 0, MostHitPoints);
    firstMagicStep_ = 1; // whatever the file says
    magicRound_ = BaseData::getFloatValue(json, "witchMagicRound");
    dizzyPercent_ = BaseData::getFloatValue(json, "witchDizzyPercent");
    magicItemNum_ = BaseData::getIntValue(json, "witchMagicItemNum");
}
