#pragma once

#include "App/BaseData.h"
#include "App/Matrix.h"
#include "Level/DropLimits.h"

#include <map>
#include <string>
#include <vector>

// Lets bubbles in at chosen spawn cells; the two rules differ only in their callers.
class BubbleRule : public BaseData {
public:
    struct ItemWeight {
        int code = 0, weight = 0;
    };
    bool initWithJson(Dictionary *json) override;

    // `step` is the board's drop step, `existCount` the number of the rule's items on the board.
    bool tryToActivate(int x, int y, int step, int existCount, int &code);
    int getBoardInitItemCode() const;
    void adjustDropCount(int delta) { limits_.maxDrop -= delta; } // for every item that enters or leaves the board

private:
    int draw(const std::string &listName) const;
    DropLimits limits_;
    int lastStep_ = 0;
    std::map<std::string, std::vector<ItemWeight>> dropRules_;
    CellMap<std::string> dropPositions_;
};

class BubbleGumRule : public BubbleRule {
public:
    static BubbleGumRule *createWithJson(Dictionary *json);
};

class BubbleNormalRule : public BubbleRule {
public:
    static BubbleNormalRule *createWithJson(Dictionary *json);
};
