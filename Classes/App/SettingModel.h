#pragma once

#include "platform/base/Containers.h"

// Switches that turn mechanics off for every level; all off until the file is read.
class SettingModel {
public:
    static SettingModel *instance();
    bool init(); // false when there is no file
    bool parse(Dictionary *json);

    bool getOpenMultiDeviceSync() const { return openMultiDeviceSync_; }
    int getTeamLevelGroupCnt() const { return teamLevelGroupCnt_; }
    int getChampionLevelGroupCnt() const { return championLevelGroupCnt_; }
    bool getCloseNewStorm() const { return closeNewStorm_; }
    bool getCloseStormShock() const { return closeStormShock_; }
    bool getCloseStormOverDispose() const { return closeStormOverDispose_; }
    bool getCloseIExplodeable() const { return closeIExplodeable_; }
    bool getCloseDropNormalItemAfterWin() const { return closeDropNormalItemAfterWin_; }

private:
    bool openMultiDeviceSync_ = false;
    int teamLevelGroupCnt_ = 0, championLevelGroupCnt_ = 0;
    bool closeNewStorm_ = false, closeStormShock_ = false, closeStormOverDispose_ = false;
    bool closeIExplodeable_ = false, closeDropNormalItemAfterWin_ = false;
};
