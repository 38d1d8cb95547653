#pragma once

#include "Level/LevelListener.h"
#include "Scene/SceneEnrolment.h"
#include "platform/base/Ref.h"

#include <cstdint>

// The run of wins: for two days at a time, each level won with more stars than before raises the combo, up to 3.
// The next level then begins with boosts on its board. While a level is played the combo is in storage; whoever
// leaves it loses it. Posts "event_inspire_combo_refresh_map_button".
class InspireComboModel : public Ref, public StreakService, public LevelListener {
public:
    static InspireComboModel *getInstance();
    void firstUse() { loadComboData(); }

    void loadComboData();
    void saveComboData(bool countOnly);
    void parseLogin(); // begins an activity where one is due

    bool getIsActivityOpen() const override; // once it is over it stays so until the next login
    void interruptCombo() override;          // a level begins
    void addCombo();                         // won with more stars
    void returnCombo();                      // won without
    void clearComboCountStorage() override { stored_ = 0; }
    int getComboCountStorage() const override { return stored_; }
    int getComboCount() const { return count_; }
    bool getPopupLevelupWindow() const;

    std::vector<int> getCurrentComboPowers() const override;
    std::vector<int> getComboReward(int level) const override;
    std::string getPowerImage(int kind) const override;
    std::string getCrownIconRes(int level) const override;
    std::string getRemainTime(float &interval) const; // sets the seconds until the text changes, unless it is over

    void onStarsJudged(bool moreThanBefore) override;
    void addUnlockLevels(std::vector<int> &levels) override { levels.push_back(lockedLevel_); }

    int getLockedLevel() const { return lockedLevel_; }
    void setLockedLevel(int level) { lockedLevel_ = level; } // 0 closes the activity

    // Nothing asks for these yet.
    int getComboCountForBI() const { return countForBI_; }
    void setComboCountForBI(int count) { countForBI_ = count; }
    bool getCloseCombo() const { return closeCombo_; }
    void setCloseCombo(bool on) { closeCombo_ = on; }
    bool isPassAllBrachLevel() const { return false; }
    bool isAllStarPlayer() const { return false; }
    void setComboForTest(int) {}
    void setCanOpenFailWindow(bool) {}
    bool canPopTutorialWindow();
    bool canPopTutorialHelpWindow();
    void clearComboData();

private:
    int count_ = 0, stored_ = 0, lockedLevel_ = 50;
    mutable bool open_ = false;
    std::int64_t start_ = 0, end_ = 0;
    int countForBI_ = 0;
    bool closeCombo_ = false;
    bool levelledUp_ = false, atMaximum_ = false;
    bool helpTutorialPending_ = true, tutorialPending_ = true;
    std::string session_, award_; // kept as they are
};
