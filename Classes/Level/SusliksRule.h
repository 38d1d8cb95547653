/*
 * Declares the rule that times the susliks and the definitions holding what they bring. The rule
 * owns its definitions by value and keeps running counts beside the loaded limits, so one instance
 * serves one course of play.
 */
#pragma once

#include "App/BaseData.h"
#include "App/ItemCodes.h"
#include "Level/BoardElementGenerator.h"
#include "Level/DropLimits.h"
#include "platform/base/Geometry.h"

#include <map>
#include <vector>

class SusliksDefinition : public Ref {
public:
    static SusliksDefinition *create(int key, Dictionary *json); // null unless the key is 0 or 1
    bool initWithJson(int key, Dictionary *json);
    int getEmitType() const { return 0; }
    int getElementNum() const { return 0; }
    const BoardElementGenerator &getGenerator() const { return generator_; }

private:
    BoardElementGenerator generator_;
};

class SusliksRule : public BaseData {
public:
    static SusliksRule *createWithJson(Dictionary *json);
    bool initWithJson(Dictionary *json) override;

    const std::vector<Vec2> &getRunOrderPoints() const { return runOrder_; }
    int getMaxSusliksNumInTile() const { return limits_.maxExist; }
    int getSusliksCode() const { return SuslikHole; }

    bool tryToActivate(int x, int y, int step); // the cell has no say
    void addCurrentSusliksNum() { ++onBoard_; }
    void subCurrentSusliksNum();
    void adjustDropCount(int delta) { dropCount_ += delta; }
    std::vector<BoardElementData> getContents(int key) const;
    // The pointer leads into the rule's own map and is good until initWithJson clears it.
    const SusliksDefinition *getSusliksDefinition(int key) const; // keys 0 and 1; null when absent

private:
    std::vector<Vec2> runOrder_;
    DropLimits limits_;
    // lastStep_ starts at 0, so nothing is granted at step 0. Loading does not reset these three.
    int onBoard_ = 0, lastStep_ = 0, dropCount_ = 0;
    std::map<int, SusliksDefinition> definitions_;
};
