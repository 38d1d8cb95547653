#pragma once

#include "platform/base/Containers.h"
#include "platform/base/Geometry.h"

#include <vector>

// Lets chosen spawn cells drop special items now and then.
class SpecialItemDropRule : public Ref {
public:
    struct Entry {
        int code = 0, weight = 0;
        int bottom = 0; // the piece inside a covering item; 0 draws a colour
    };
    struct BasePosRule {
        Vec2 position; // on the map
        int dropsThisStep = 0, maxDropOneStep = 0, lastStep = 0;
        std::vector<Entry> entries;
        std::vector<float> probabilities; // by the number of such items in the column below
        std::vector<int> codeOrder;       // handed out first, from the end
    };

    static SpecialItemDropRule *createWithJson(Array *json);
    bool initWithJson(Array *json);

    // `step` is the number of moves made.
    bool tryToActivate(int x, int y, int &code, int &extra, int step);
    int chooseSpecialItemDropPos(int x, int y, int code) const; // index of the position rule, or -1
    const std::vector<BasePosRule> &getBasePosRules() const { return rules_; }
    int getSpecialItemCode(int index, int &extra) const;

private:
    int countBelow(const BasePosRule &rule) const;
    std::vector<BasePosRule> rules_;
};
