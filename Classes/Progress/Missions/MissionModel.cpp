/*
 * Runs a chain of missions inside a window of one day. The window and the mission number live in
 * UserDefaults, while the current mission with its progress has a cache file of its own. Login
 * settles the window and takes up or begins a mission; level events then gather progress in it, a
 * level judged better than before makes that progress lasting, and the map claims the rewards and
 * moves on to the next number. Progress calls go through counting(), which trusts isShown_ as
 * getShowRaccoonMission or onLoginFail last set it.
 */
#include "Progress/Missions/MissionModel.h"

#include "App/DataManager.h"
#include "App/GameTextModel.h"
#include "App/SavedDate.h"
#include "App/SingletonTemplate.h"
#include "App/TimeLeft.h"
#include "App/UserModel.h"
#include "Level/TargetData.h"
#include "Progress/Rewards/RewardObtainWindow.h"
#include "WorldMap/MapButtonLayer.h"
#include "platform/app/Director.h"
#include "platform/base/Clock.h"
#include "platform/base/SavedFiles.h"
#include "platform/base/UserDefaults.h"
#include "platform/scene/Sprite.h"

namespace {

// Serves both as the length of the window and as the pause that must pass after it.
constexpr int Day = 86400;
constexpr const char *StartKey = "mission_open_start_time", *EndKey = "mission_open_end_time",
                     *NumberKey = "mission_id", *AheadKey = "mission_clock_back";
constexpr const char *ListFile = "data/mission.json", *CacheFile = "mission_cache.dat";

std::int64_t savedDate(const char *key) { return readDate(UserDefaults::getText(key)); }

} // namespace

MissionModel *MissionModel::getInstance() { return SingletonTemplate<MissionModel>::getInstance(); }

// The list.

bool MissionModel::loadMissionListData() {
    missions_.clear();
    Dictionary *json = DataManager::instance()->file2Dict(ListFile);
    if (json) parseMissionList(BaseData::getArray(json, "mission"));
    return json != nullptr;
}

void MissionModel::parseMissionList(Array *list) {
    for (int i = 0; list && i < list->size(); ++i) {
        const MissionTarget *mission = MissionTarget::createWithJson(list->dictionary(i));
        // The first entry that can't be read ends the list; the missions before it stay.
        if (!mission) return;
        missions_.push_back(*mission);
    }
}

// The day.

bool MissionModel::isInTime() const {
    const std::int64_t now = Clock::wallSeconds();
    // Both ends belong to the window. With start_ and end_ at 0 it is closed.
    return start_ <= now && now <= end_;
}

bool MissionModel::isOpen() const {
    return mission_ && isInTime() && UserModel::instance()->getCurrentLevel() >= getMissionOpenLevel();
}

void MissionModel::parseServerData(Array *) {
    loadMissionData();
    const std::int64_t now = Clock::wallSeconds();
    // A window that began at hour 0 ends at hour 24, and a new one opens at the first login after
    // hour 48. Logging in during the pause changes nothing.
    const bool isNew = isLeftByAWrongClock(AheadKey, start_, Day) || start_ == 0 || end_ == 0 || now - end_ > Day;
    if (isNew && UserModel::instance()->getCurrentLevel() >= getMissionOpenLevel()) {
        start_ = now;
        end_ = now + Day;
        // 0 means that no mission has begun in this window, which onLoginFail looks for.
        missionNumber_ = 0;
    }
    // This also runs when no window was opened; the loaded values are then written back as they
    // were.
    saveMissionData();
    onLoginFail();
}

void MissionModel::loadMissionData() {
    start_ = savedDate(StartKey);
    end_ = savedDate(EndKey);
    missionNumber_ = UserDefaults::getInt(NumberKey);
}

void MissionModel::saveMissionData() {
    UserDefaults::setText(StartKey, std::to_string(start_));
    UserDefaults::setText(EndKey, std::to_string(end_));
    UserDefaults::setText(NumberKey, std::to_string(missionNumber_));
    UserDefaults::flush();
}

void MissionModel::onLoginFail() {
    if (!mission_) loadMissionStatusCache();
    // A mission from the cache goes first, even if it dates from an earlier window. The number
    // guards against a restart: after the last mission it is above 0 with no mission set, so the
    // chain rests until a new window sets it to 0.
    if (!mission_ && missionNumber_ == 0 && isInTime()) onGetNextMission(0);
    if (isOpen()) isShown_ = true;
}

bool MissionModel::onGetNextMission(int finished) {
    {
        // The number and the mission's file belong together, so both are written while `whole`
        // lives. The block ends before the map and the listeners are told.
        const OneSave whole;
        missionNumber_ = finished + 1;
        saveMissionData();
        // If no mission has the new number, this stays null, the file is saved without a mission
        // and the chain is over for this window. Numbers must therefore follow on from 1 without a
        // gap.
        mission_ = nullptr;
        for (const MissionTarget &mission : missions_)
            if (mission.getMissionID() == missionNumber_)
                mission_ = MissionTarget::createWithJson(mission.convertToJson());
        // The mission was copied by way of JSON, so progress is counted in a copy and the entry in
        // missions_ stays fresh for another window.
        saveMissionStatusCache();
    }
    const bool found = mission_;
    arrangeMapButtons();
    Director::instance().events().post("event_mission_refresh_map_button");
    return found;
}

bool MissionModel::gotoNextMission() {
    return mission_ && mission_->getIsAccomplish() && onGetNextMission(mission_->getMissionID());
}

bool MissionModel::getShowRaccoonMission(bool refresh) {
    if (refresh) onLoginFail();
    // The answer is also stored, and progress counts by it. If the window ends during a level,
    // counting goes on until someone asks here again.
    return isShown_ = isOpen();
}

// The pointer belongs to mission_ and must not be kept across a change of mission.
MissionTarget *MissionModel::getCurrentMission() { return getShowRaccoonMission(false) ? mission_.get() : nullptr; }

std::string MissionModel::getRemainTime(float &interval) const {
    const std::int64_t left = end_ - Clock::wallSeconds();
    if (left < 1) return GameTextModel::instance()->getText("inspire_combo_activity_over");
    return timeLeftText(left, ActivityTimeKeys, interval);
}

void MissionModel::onAutoClaimMissionReward() {
    // A true answer implies that mission_ is set, so it can be used without a test of its own.
    if (!getShowRaccoonMission(false) || !mission_->getIsAccomplish()) return;
    const OneSave whole; // the rewards, and the next mission in this one's place
    // The rewards are read from the current mission, so they must be presented before
    // gotoNextMission replaces it.
    RewardObtainWindow::present(mission_->getMissionRewards());
    gotoNextMission();
}

// Progress.

int MissionModel::getMissionTargetCode(int goalType, int code) {
    // Goal types 2 to 4 count as a whole, whatever the item: type 3 with code 7 becomes -3, while
    // type 5 with code 7 stays 7.
    return goalType >= 2 && goalType <= 4 ? -goalType : code;
}

void MissionModel::updateMissionProgressOnLevel(int kind, int count, int code) {
    // Nothing is saved here, as the amount of a running level isn't part of the mission's file.
    if (counting() && kind == mission_->getMissionType()) mission_->updateProgressOnLevel(count, code);
}

void MissionModel::updateMissionProgress(int kind, int count, int code) {
    if (counting() && kind == mission_->getMissionType() && mission_->updateProgress(count, code))
        saveMissionStatusCache();
}

void MissionModel::updateMissionProgressOnLevelSuccess() {
    if (counting() && mission_->updateProgressOnLevelSuccess()) saveMissionStatusCache();
}

void MissionModel::updateMissionProgressOnLevelFail() {
    if (counting()) mission_->updateProgressOnLevelFail();
}

void MissionModel::clearMissionCollectDataOnLevel() {
    if (counting()) mission_->setMissionAchieveOnLevel(0);
}

bool MissionModel::checkMissionAccomplish() {
    if (!counting()) return false;
    const bool wasDone = mission_->getIsAccomplish(), isDone = mission_->checkAccomplish();
    // Only the change to done is written; asking again about a finished mission saves nothing.
    if (isDone && !wasDone) saveMissionStatusCache();
    return isDone;
}

void MissionModel::onCollected(int goalType, int code, int count) {
    updateMissionProgressOnLevel(MissionTarget::CollectTarget, count, getMissionTargetCode(goalType, code));
}

void MissionModel::onStarsJudged(bool moreThanBefore) {
    // A win without more stars than before is handled like a failed level, so repeating a level at
    // the same result doesn't advance the mission.
    if (moreThanBefore)
        updateMissionProgressOnLevelSuccess();
    else
        updateMissionProgressOnLevelFail();
}

// What the map asks.

bool MissionModel::hasProgressOfLevel() {
    const MissionTarget *mission = getCurrentMission();
    return mission && mission->getMissionAchieveOnLevel() > 0;
}

Node *MissionModel::createTargetIcon() {
    const MissionTarget *mission = getCurrentMission();
    return mission ? mission->getTargetIcon() : nullptr;
}

void MissionModel::claimIfAccomplished() {
    // The check comes first because it sets the done mark, and claiming looks at that mark alone.
    if (getShowRaccoonMission(false) && checkMissionAccomplish()) onAutoClaimMissionReward();
}

// The file.

void MissionModel::loadMissionStatusCache() {
    const auto text = SavedFiles::read(CacheFile);
    auto *json = text ? dynamic_cast<Dictionary *>(DataManager::instance()->dataStream2Dict(*text)) : nullptr;
    // A missing or unreadable file leaves mission_ as it is, and onLoginFail may then begin the
    // first mission.
    if (!json) return;
    lastUpdate_ = BaseData::getIntValue(json, "lastupdatetime");
    if (Dictionary *mission = BaseData::getDictionary(json, "sweetmission"))
        mission_ = MissionTarget::createWithJson(mission);
}

void MissionModel::saveMissionStatusCache() {
    Dictionary *json = Dictionary::create();
    json->set("lastupdatetime", Integer::create(lastUpdate_));
    // Without a mission the key is left out, so a later load finds none to take up.
    if (mission_) json->set("sweetmission", mission_->convertToJson());
    SavedFiles::write(CacheFile, DataManager::instance()->dict2FlatJson(json));
}
