#pragma once

#include "Level/LevelListener.h"
#include "platform/base/Containers.h"
#include "platform/base/Geometry.h"

#include <map>
#include <string>
#include <vector>

enum WorldType { MainWorld = 0, TranscriptWorld = 1 };

// One level of a world: where its button is, and which file it opens.
class LevelButtonData {
public:
    LevelButtonData() = default;
    LevelButtonData(Vec2 position, int type, std::vector<std::string> files)
        : position_(position), type_(type), files_(std::move(files)) {}

    Vec2 getPosition() const { return position_; }
    int getType() const { return type_; }
    std::string getLevelFile() const; // the first of its files that exists; saved ones come first
    std::string toJson() const;

private:
    Vec2 position_;
    int type_ = 0;
    std::vector<std::string> files_;
};

// A world file: the map's size and its levels, in order.
class World : public Ref {
public:
    static World *create(int type) { return createRef<World>(type); }
    bool init(int type);
    bool parse(Dictionary *json);

    int getWorldType() const { return type_; }
    const std::vector<LevelButtonData> &getLevelButtons() const { return buttons_; } // the last is the destination
    const LevelButtonData &getDestButtonData() const { return destination_; }
    int getMapBackgroundNum() const { return backgrounds_; }
    int getMapHeight() const { return height_; }
    int getMaxLevelNum() const { return maxLevel_; }
    Vec2 getWorldOffset() const { return offset_; } // where the map was left
    void setWorldOffset(Vec2 offset) { offset_ = offset; }
    int getPlayedBrachLevel() const { return playedBranchLevel_; }
    void setPlayedBrachLevel(int level) { playedBranchLevel_ = level; }

    // What the last win left for the map to show, whichever world is open.
    int getRewardLevel() const { return WorldRewards::current().level; }
    void setRewardLevel(int level) { WorldRewards::current().level = level; }
    int getEnergyReward() const { return WorldRewards::current().energy; }
    void setEnergyReward(int energy) { WorldRewards::current().energy = energy; }
    int getSoftCurrencyReward() const { return WorldRewards::current().softCurrency; }
    void setSoftCurrencyReward(int amount) { WorldRewards::current().softCurrency = amount; }
    int getHardCurrencyReward() const { return WorldRewards::current().hardCurrency; }
    void setHardCurrencyReward(int gold) { WorldRewards::current().hardCurrency = gold; }
    int getHardCurrencyRewardByBoostItem() const { return WorldRewards::current().hardCurrencyByBoostItem; }
    void setHardCurrencyRewardByBoostItem(int gold) { WorldRewards::current().hardCurrencyByBoostItem = gold; }
    int getStarReward() const { return WorldRewards::current().star; }
    void setStarReward(int stars) { WorldRewards::current().star = stars; }

private:
    int type_ = MainWorld, backgrounds_ = 0, height_ = 0, maxLevel_ = 0, playedBranchLevel_ = 0;
    Vec2 offset_;
    LevelButtonData destination_;
    std::vector<LevelButtonData> buttons_;
};

class WorldModel {
public:
    static WorldModel *instance();
    void initAllWorlds();
    World *getCurrentWolrd() const { return getWolrd(activeType_); }
    World *getWolrd(int type) const; // null when its file couldn't be read
    int getActiveWorldType() const { return activeType_; }
    void setActiveWorldType(int type) { activeType_ = type; }

private:
    int activeType_ = MainWorld;
    std::map<int, RefPtr<World>> worlds_;
};
