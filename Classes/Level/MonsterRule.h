/*
 * Keeps the settings and counters for dropping monsters. tryToActivate asks and commits in one go,
 * so call it once per possible drop; the caller keeps the count of ordinary items up to date
 * through setNonMonsterItemNum.
 */
#pragma once

#include "App/BaseData.h"
#include "Level/DropLimits.h"

#include <vector>

class MonsterRule : public BaseData {
public:
    static MonsterRule *createWithJson(Dictionary *json);
    bool initWithJson(Dictionary *json) override;

    float getStep() const { return step_; }
    int getMaxMonsterNum() const { return maxNum_; }
    int getItemNum() const { return itemNum_; }
    const std::vector<int> &getColors() const { return colors_; }
    int getNonMonsterItemNum() const { return nonMonsterItemNum_; } // ordinary items since the last monster
    void setNonMonsterItemNum(int count) { nonMonsterItemNum_ = count; }

    int getBoardInitItemCode() const; // 9 without colours
    // Writes color only when it returns true.
    bool tryToActivate(int dropStep, int realStep, int monsterCount, int &color);

private:
    bool tryByStep(int realStep, int monsterCount);
    bool tryByLimits(int dropStep, int monsterCount);
    std::vector<int> colors_;
    float step_ = 0;
    // lastStep_ holds a real step or a drop step, depending on the schedule; step_ changes only in
    // initWithJson, so the two do not mix during play.
    int itemNum_ = 0, maxNum_ = 0, nonMonsterItemNum_ = 0, lastStep_ = 0;
    DropLimits limits_; // maxDrop counts down
};
