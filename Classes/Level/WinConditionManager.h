#pragma once

#include "Level/PowerConfig.h"
#include "Level/TargetData.h"

#include <string>
#include <vector>

// Goals, moves, hit points and score of the running level; who has won, and what a win leaves behind.
class WinConditionManager {
public:
    static WinConditionManager *instance();
    bool init(); // for the level that BoardPlayModel holds

    int getRestStep() const; // moves left
    void setRestStep(int steps);
    int getHitPoints() const;
    void setHitPoints(int points);

    bool isWin() const;
    bool isLose() const;
    bool winNormalMode() const;
    bool winBeatWitchMode() const { return getHitPoints() < 1; }
    bool winSaveRaccoonMode() const { return false; }

    int getTargetIndex(int type, int code, bool onlyUnfinished) const; // -1 when there is none
    // How a goal's count moves: its own way, up, or down (never below 0).
    enum Direction { OwnWay = 0, Up = 1, Down = 2 };
    int matchTarget(int type, int code, int count, int direction = OwnWay);
    void onOneSwapFinished();

    void addScore(float points);
    int getCurrentScore(bool raw = false) const;
    float getStarLevel() const; // 0 to 4; the fourth is the bar above three stars
    int getEarnedStars() const; // 1 to 3, of a won level
    float getWinStarScore() const;

    void refreshTargetCount(); // goals that spread show what is on the board
    void calSweetDropTimes() { ++state_.sweetDropTimes; }
    int getTotalCollectionNum() const;
    int getMaxRemainTargetCode() const; // -1 without goals
    int getTotalRemainTargetNum() const;
    int getRewardGoldNum(int stars) const;
    void onPowerUsed(int powerID);
    int getCurrentGap() const;
    int getAddFiveStepCountOnLevel() const { return state_.addFiveStepCount; }
    void onAddFiveStep() { ++state_.addFiveStepCount; }
    void updateUserDataOnWin();

    const std::vector<TargetData> &getTargets() const { return state_.goals; }
    int getSoftCurrencyReward() const { return state_.softCurrencyReward; }
    int getNewStarIndex() const { return 0; }
    int getCollections() const { return 0; }
    int getSweetDropTimes() const { return state_.sweetDropTimes; }
    std::vector<int> getFireBalls() const { return {}; }
    const std::vector<PowerUseData> &getPowerUseData() const { return state_.powerUses; }
    int getRealStep() const { return state_.realStep; } // moves made
    int getRestStepWhenWin() const { return state_.restStepWhenWin; }
    bool getIsFirstWin() const { return state_.isFirstWin; } // this win opened the next level
    int getDisposeCombo() const { return state_.disposeCombo; }
    void setDisposeCombo(int combo) { state_.disposeCombo = combo; }
    int getStepDisposeNum() const { return state_.stepDisposeNum; }
    void setStepDisposeNum(int num) { state_.stepDisposeNum = num; }
    int getPatternDisposeNum() const { return state_.patternDisposeNum; }
    void setPatternDisposeNum(int num) { state_.patternDisposeNum = num; }
    int getButterFlyNum() const { return state_.butterFlyNum; }
    void setButterFlyNum(int num) { state_.butterFlyNum = num; }
    float getPayMoneyInGame() const { return state_.payMoneyInGame; }
    void setPayMoneyInGame(float money) { state_.payMoneyInGame = money; }
    bool getIsFirstPay() const { return state_.isFirstPay; }
    void setIsFirstPay(bool first) { state_.isFirstPay = first; }
    bool getRefuseAddStepInCollectionMode() const { return state_.refuseAddStep; }
    void setRefuseAddStepInCollectionMode(bool refuse) { state_.refuseAddStep = refuse; }
    int getShuffleCount() const { return state_.shuffleCount; }
    void setShuffleCount(int count) { state_.shuffleCount = count; }
    int getShareType() const { return state_.shareType; }
    void setShareType(int type) { state_.shareType = type; }
    int getStartTime() const { return startTime_; }
    void setStartTime(int seconds) { startTime_ = seconds; }

private:
    // All that starts anew with a level.
    struct State {
        std::vector<TargetData> goals, collected; // the second only grows, from 0
        std::vector<PowerUseData> powerUses;
        std::vector<int> unlockLevels;
        std::string restStep, hitPoints; // disguised
        float score = 0, payMoneyInGame = 0;
        int softCurrencyReward = 0, sweetDropTimes = 0, realStep = 0, restStepWhenWin = 0;
        int disposeCombo = 0, stepDisposeNum = 0, patternDisposeNum = 0, butterFlyNum = 0;
        int shuffleCount = 0, shareType = 0, addFiveStepCount = 0;
        bool isFirstWin = false, isFirstPay = false, refuseAddStep = false, winLatched = false, isRecorded = false;
    };
    int getStarType() const;
    void countGoal(int index, int count, int direction);
    void recordStars(int level);
    void openNextLevel(int level);

    State state_;
    int startTime_ = 0;
};
