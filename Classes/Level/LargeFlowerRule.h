#pragma once

#include "App/BaseData.h"
#include "App/Matrix.h"
#include "Level/BoardElementGenerator.h"

#include <vector>

// Where an item throws its boosts, and which.
class BoosterEmitRule : public BaseData {
public:
    static BoosterEmitRule *createWithJson(Dictionary *json);
    bool initWithJson(Dictionary *json) override;
    const BoardElementGenerator &getGenerator() const { return generator_; }
    int getEmitType() const { return emitType_; } // 0: the item picks random cells itself
    int getBonusNum() const { return bonusNum_; }
    const std::vector<Vec2> &getEmitPoints() const { return emitPoints_; }
    const CellSet &getReferencePoints() const { return referencePoints_; } // cells whose items use this rule

private:
    BoardElementGenerator generator_;
    int emitType_ = 0, bonusNum_ = 0;
    std::vector<Vec2> emitPoints_;
    CellSet referencePoints_;
};

class LargeFlowerRule : public BaseData {
public:
    static LargeFlowerRule *createWithJson(Dictionary *json);
    bool initWithJson(Dictionary *json) override;

    const std::vector<BoardElementData> &getPreferDisposeItems() const { return preferDisposeItems_; }
    int getDisposeNum() const { return disposeNum_; }
    const std::vector<BoosterEmitRule> &getBoosterEmitRules() const { return emitRules_; }
    const BoosterEmitRule *getActiveBoosterEmitRule(Vec2 cell) const; // null without any rule

private:
    std::vector<BoosterEmitRule> emitRules_;
    int disposeNum_ = 0;
    std::vector<BoardElementData> preferDisposeItems_;
};

// Also keeps the cells that were chosen, so that later throws avoid them.
class SurprisingBoxRule : public LargeFlowerRule {
public:
    static SurprisingBoxRule *createWithJson(Dictionary *json);
    std::vector<Vec2> &getSelectedPoints() { return selectedPoints_; }
    void setSelectedPoints(std::vector<Vec2> points) { selectedPoints_ = std::move(points); }

private:
    std::vector<Vec2> selectedPoints_;
};

class CandyGeneratorRule : public SurprisingBoxRule {
public:
    static CandyGeneratorRule *createWithJson(Dictionary *json);
};
