#pragma once

#include "App/PropertyData.h"

#include <string>
#include <vector>

class Sprite;

// One mission: collect so many pieces of a kind, over any number of levels. What a level brings counts only when it is
// won.
class MissionTarget : public BaseData {
public:
    enum Kind { PassLevel = 10, CollectTarget = 12, PowerUse = 19 }; // only the second counts anything

    static MissionTarget *createWithJson(Dictionary *json); // null for null
    bool initWithJson(Dictionary *json) override;
    bool initStatus(Dictionary *json); // only whether it is done
    Dictionary *convertToJson() const; // without the rewards' valid times

    int getMissionID() const { return id_; }
    int getMissionType() const { return type_; }
    const std::string &getTargetDescription() const { return description_; } // a text key
    int getAccomplishType() const { return 0; }
    int getMissionTarget() const { return target_; } // how many
    bool getcanPopwindows() const { return canPop_; }
    const std::string &getKName() const { return keyName_; }
    const std::string &getKValue() const { return keyValue_; }
    int getTargetLevel() const { return level_; } // below 1: any level
    int getMissionAim() const { return aim_; }    // an item code, or a negative goal type
    const std::vector<PropertyData> &getMissionRewards() const { return rewards_; }
    bool getIsAccomplish() const { return isDone_; }
    void setIsAccomplish(bool on) { isDone_ = on; }
    int getTargetIconID() const { return icon_; }
    void setTargetIconID(int icon) { icon_ = icon; }
    int getMissionAchieve() const { return done_; }
    void setMissionAchieve(int count) { done_ = count; }
    int getMissionAchieveOnLevel() const { return doneInLevel_; }
    void setMissionAchieveOnLevel(int count) { doneInLevel_ = count; }

    // Collected pieces; true when they count.
    bool updateProgressOnLevel(int count, int code);
    bool updateProgress(int count, int code); // at once, without waiting for the win
    bool updateCollectTargetProgress(int count, int code);
    bool updateCollectTargetProgressOnLevel(int count, int code);
    bool updateProgressOnLevelSuccess(); // false when the level brought nothing
    void updateProgressOnLevelFail() { doneInLevel_ = 0; }
    bool checkAccomplish();
    bool checkCollectTargetAccomplish();
    bool checkValidLevel() const;

    std::string getTargetIconRes() const; // "" unless it collects pieces of a colour
    Sprite *getTargetIcon() const;

private:
    bool isCounting() const { return !isDone_ && type_ == CollectTarget; }
    bool collects(int code) const;

    int id_ = 0, type_ = 0, target_ = 0, level_ = 0, aim_ = 0, icon_ = 0, done_ = 0, doneInLevel_ = 0;
    bool canPop_ = false, isDone_ = false;
    std::string description_, keyName_, keyValue_;
    std::vector<PropertyData> rewards_;
};
