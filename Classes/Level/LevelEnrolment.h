#pragma once

#include "platform/base/Containers.h"

#include <functional>
#include <map>
#include <set>
#include <string>

// Base of the level's own helpers that follow a spreading blocker: SoapBubbleHelper, OilHelper, ParseImprison.
class SpreadHelper : public Ref {
public:
    virtual void parseData(Array *) {}      // ParseImprison: the "jelly" layer, or null
    virtual void analyzeTarget(int) {}      // the code of each goal of the level
    virtual int getAllCount() { return 0; } // on the board now
};

// What this package asks of later ones; each owner fills in its rows from its enrol function. An empty
// row is skipped: a level loads and is judged all the same.
struct LevelEnrolment {
    // Match: new helpers for every load, and the queues that a load or an end empties
    std::function<SpreadHelper *()> createSoapBubbleHelper, createOilHelper, createImprisonParser;
    std::function<void()> clearDropLocks, endDisposeQueue;

    // Board: pictures and sounds of these item types and codes
    std::function<void(const std::set<int> &types, const std::set<int> &codes,
                       const std::map<std::string, bool> &disabledEffects)>
        loadItemResources;

    // Blockers: whenever a level's ginger rule is loaded
    std::function<void()> forgetSadGingers;

    // Boosters: the demonstration that suits the loaded level
    std::function<std::string(int boosterId)> guideFile;
};

LevelEnrolment &levelEnrolment();
