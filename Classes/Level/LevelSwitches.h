/*
 * Answers each activity, weight, probability and champion question with a fixed false or 0. The
 * retry number is the only state: getRetryNum returns what setRetryNum stored, and no other answer
 * depends on it.
 */
#pragma once

#include "platform/base/Containers.h"

#include <string>

// Two mechanics that are switched off: the board asks, the answer is no.

class DropControlModel {
public:
    static DropControlModel *getInstance();
    bool getIsActivityOn() const { return false; }
    bool getIsWeightControlOpened() const { return false; }
    bool getIsProbabilityControlOpened() const { return false; }
    int getRetryNum() const { return retryNum_; }
    void setRetryNum(int num) { retryNum_ = num; }

    bool isWeightControlEffective() const { return false; }
    bool isProbabilityControlEffective() const { return false; }
    bool parseIsInLevelRange(int) const { return false; }
    float getProbability(int) const { return 0; }
    // The text is dropped, so parseIsInLevelRange stays false whatever range was passed in before.
    void parseLevelRange(const std::string &) {}
    void parseDropSamePR(const std::string &) {}
    void parseEffectivePR(const std::string &) {}
    void parseLogin(Dictionary *) {}
    void loadLocalData() {}

private:
    int retryNum_ = 0;
};

class ChampionModel {
public:
    static ChampionModel *getInstance();
    bool canCreateChampionButterFly() const { return false; }
};
