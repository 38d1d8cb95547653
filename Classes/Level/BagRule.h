#pragma once

#include "Level/BaseDropRule.h"
#include "Level/BoardElementGenerator.h"

#include <map>

// What one kind of candy bag holds.
class BagDefinition : public Ref {
public:
    static BagDefinition *create(int bagCode, Dictionary *json); // null for a code that is no bag's
    bool initWithJson(int bagCode, Dictionary *json);
    int getItemCode() const { return itemCode_; }
    int getElementNum() const { return elementNum_; }
    const BoardElementGenerator &getGenerator() const { return generator_; }

private:
    int itemCode_ = 0, elementNum_ = 0;
    BoardElementGenerator generator_;
};

class BagRule : public BaseDropRule {
public:
    static BagRule *createWithJson(Dictionary *json);
    // Counts the bags of the level's layout: building the board must not count them again.
    bool initWithJson(Dictionary *json) override;

    bool tryToActivate(int x, int y, int existCount, int step, int &code);
    std::vector<BoardElementData> getContents(int bagCode) const;
    const BagDefinition *getBagDefinition(int bagCode) const; // null when the level has none

private:
    std::map<int, BagDefinition> definitions_;
    BoardElementGenerator dropItems_;
};
