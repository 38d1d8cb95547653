#pragma once

#include "Level/LevelListener.h"
#include "Progress/Missions/MissionTarget.h"
#include "WorldMap/MapEnrolment.h"

#include <cstdint>
#include <string>
#include <vector>

// From level 20 on, missions for a day, one after another; then a day without. The current one is kept until it is
// done, if need be into the next such day. Posts "event_mission_refresh_map_button" when another begins.
class MissionModel : public Ref, public MissionService, public LevelListener {
public:
    static MissionModel *getInstance();
    MissionModel() { loadMissionListData(); }

    int getMissionOpenLevel() const { return 20; }
    bool loadMissionListData(); // false without the file: there are no missions then
    void parseMissionList(Array *list);

    // The day and the mission.
    void parseServerData(Array * = nullptr); // at each login
    void loadMissionData();
    void saveMissionData();
    void onLoginFail(); // takes up the mission where it was left
    bool onGetNextMission(int finished);
    bool gotoNextMission(); // if this one is done
    bool getNextMissionRequest() { return gotoNextMission(); }
    bool getShowRaccoonMission(bool refresh);
    MissionTarget *getCurrentMission(); // null while missions aren't open
    // `interval` becomes the seconds after which to ask again; it stays when the time is over.
    std::string getRemainTime(float &interval) const;
    void onAutoClaimMissionReward(); // shows the rewards of one that is done, and begins the next

    // Progress. It counts while missions were open when last asked.
    static int getMissionTargetCode(int goalType, int code); // some goals are aims as a whole
    void updateMissionProgressOnLevel(int kind, int count, int code);
    void updateMissionProgress(int kind, int count, int code);
    void updateMissionProgressOnLevelSuccess();
    void updateMissionProgressOnLevelFail();
    void clearMissionCollectDataOnLevel();
    bool checkMissionAccomplish();

    // The current mission's file.
    void loadMissionStatusCache();
    void saveMissionStatusCache();

    void onLevelInit() override { clearMissionCollectDataOnLevel(); }
    void onLevelFailed() override { updateMissionProgressOnLevelFail(); }
    void addUnlockLevels(std::vector<int> &levels) override { levels.push_back(getMissionOpenLevel()); }
    void onCollected(int goalType, int code, int count) override;
    void onStarsJudged(bool moreThanBefore) override;
    void onWinRecorded() override { checkMissionAccomplish(); }

    bool hasProgressOfLevel() override;
    Node *createTargetIcon() override;
    void claimIfAccomplished() override;

private:
    bool isInTime() const;
    bool isOpen() const;
    MissionTarget *counting() const { return isShown_ ? mission_.get() : nullptr; }

    RefPtr<MissionTarget> mission_; // the current one
    std::vector<MissionTarget> missions_;
    int missionNumber_ = 0, lastUpdate_ = 0;
    std::int64_t start_ = 0, end_ = 0; // of the day, in wall-clock seconds; 0: there was none
    bool isShown_ = false;
};
