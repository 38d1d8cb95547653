/*
 * Fills the switches from setting.json, looked up through the data manager. Without a dictionary
 * parse changes nothing and reports false, so the defaults stay in force.
 */
#include "App/SettingModel.h"

#include "App/BaseData.h"
#include "App/DataManager.h"
#include "App/SingletonTemplate.h"

SettingModel *SettingModel::instance() { return SingletonTemplate<SettingModel>::getInstance(); }

bool SettingModel::init() { return parse(DataManager::instance()->writableOrAsset("setting.json")); }

bool SettingModel::parse(Dictionary *json) {
    if (!json) return false;
    // A second parse overwrites the earlier values of the keys read here.
    openMultiDeviceSync_ = BaseData::getBoolValue(json, "open_multi_device_sync");
    teamLevelGroupCnt_ = BaseData::getIntValue(json, "team_level_group_count");
    closeNewStorm_ = BaseData::getBoolValue(json, "closeNewStorm");
    closeStormShock_ = BaseData::getBoolValue(json, "closeStormShock");
    closeDropNormalItemAfterWin_ = BaseData::getBoolValue(json, "closeDropNormalItemAfterWin");
    // The key orders its words differently from the field, so searching for the field's name won't
    // find it.
    closeStormOverDispose_ = BaseData::getBoolValue(json, "closeOverStormDispose");
    closeIExplodeable_ = BaseData::getBoolValue(json, "closeIExplodeable");
    return true;
}
