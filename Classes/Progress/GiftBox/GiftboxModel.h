#pragma once

#include "App/PropertyData.h"
#include "Level/LevelListener.h"
#include "WorldMap/MapEnrolment.h"

#include <cstdint>
#include <string>
#include <vector>

// What lies in a box.
class GiftboxTreasure {
public:
    GiftboxTreasure() = default;
    GiftboxTreasure(int index, std::vector<PropertyData> rewards) : index_(index), rewards_(std::move(rewards)) {}
    int getIndex() const { return index_; }
    const std::vector<PropertyData> &getRewards() const { return rewards_; }

private:
    int index_ = 0;
    std::vector<PropertyData> rewards_;
};

// Ten gift boxes ahead of the player, one every ten levels; each opens when the player reaches its level. The next ten
// follow when he has passed them. Posts "event_inspire_giftbox_activity_closed".
class GiftboxModel : public Ref, public LevelListener, public GiftBoxService {
public:
    static GiftboxModel *getInstance();

    void parseLogin();
    void updateGiftboxData();             // after a win
    void onNextLevelOpened(int) override; // a box on the new level is owed from now on
    void updateActivityStatus();          // opens it when the player has got that far

    bool getIsActivityOpen() override { return open_; }
    bool isActivityClosed() const { return !open_; }
    void setActivityClosed(); // until the next login or win
    bool isGiftboxLevel(int level) override;
    int getTreasureCount() override { return int(levels_.size()); }
    int getGiftboxLevelByIndex(int index) override;
    // Of the first box at or after the level; -1: none.
    int getGiftboxTreasureIndexByLevel(int level) const; // from 1 on
    int getGiftboxPngIndexByLevel(int level) const;
    static const GiftboxTreasure *getTreasure(int index); // null for an unknown one
    void openGiftboxRewardsWindow(int level) override;

    Node *createButton(int level) override;
    void refreshButton(Node *button) override;

    // Saved values: the boxes lie ahead of that level.
    int getActivityLevel() const { return activityLevel_; }
    void setActivityLevel(int level);
    std::int64_t getActivityEndTime() const;
    void setActivityEndTime(std::int64_t seconds);
    // `interval` becomes the seconds after which to ask again. Time that is over closes the activity.
    std::string getRemainTime(float &interval);

private:
    void parseAwardDic();

    bool open_ = false;
    int activityLevel_ = 0;
    std::vector<int> levels_; // with a box, ascending
};
