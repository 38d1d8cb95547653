#pragma once

#include "App/BaseData.h"

#include <map>
#include <string>

// Whose picture may stand on the map.
class FriendData : public BaseData {
public:
    static FriendData createFriendDataFromMyData();

    const std::string &getName() const { return name_; }
    int getIcon() const { return icon_; } // number of an avatar's picture
    int getBlockerID() const { return blockerId_; }
    const std::string &getPlatform() const { return platform_; }
    bool getMedal() const { return medal_; }
    int getFlag() const { return flag_; }
    void setFlag(int flag) { flag_ = flag; }
    void updateOneLevelData(int, int, int) {} // it holds nothing of single levels yet
    const std::string &getSocialID() const { return socialId_; }
    void setSocialID(const std::string &id) { socialId_ = id; }

private:
    std::string name_, platform_, socialId_;
    int icon_ = 0, blockerId_ = 0, flag_ = 0;
    bool medal_ = false;
};

// Friends by id. So far only the player is there. Posts "EventUpdateLevelRankContent" after each update.
class FriendModel : public Ref {
public:
    static constexpr char MyId[] = "MyID";

    static FriendModel *instance();
    void init() { updateMyDataInFriendLevels(-1); }
    void updateMyDataInFriendLevels(int level); // -1: all
    const FriendData *getLevelFriendData(const std::string &id) const;

private:
    std::map<std::string, FriendData> friends_;
};
