#pragma once

#include "platform/base/Containers.h"

#include <map>
#include <string>
#include <vector>

class RuleEntry {
public:
    RuleEntry() = default;
    RuleEntry(int code, int weight) : code_(code), weight_(weight) {}
    int getCode() const { return code_; }
    void setCode(int code) { code_ = code; }
    int getWeight() const { return weight_; }
    void setWeight(int weight) { weight_ = weight; }
    const std::vector<float> &getStepProbabilities() const { return stepProbabilities_; } // kept, never drawn from
    void setStepProbabilities(std::vector<float> list) { stepProbabilities_ = std::move(list); }

private:
    int code_ = 0, weight_ = 0;
    std::vector<float> stepProbabilities_;
};

// A named recipe for the stream of new items: a weighted list, or a cycle of codes.
class ItemSpawnRule {
public:
    enum SpawnType { Weighted, Cyclic };

    ItemSpawnRule() = default;
    explicit ItemSpawnRule(Array *json);
    static ItemSpawnRule getDefaultRule(); // codes 1 to 6, equally likely

    int getSpawnType() const { return spawnType_; }
    int getGeneratedItemCode(); // 9 (no item) when the rule has none to give
    int getGeneratedItemCodeByCycle();
    int getGeneratedItemCodeByWeight() const;
    int getPossibleItemCodesWithType(int itemType) const; // -1 when no entry has that type

    const std::vector<RuleEntry> &getEntries() const { return entries_; }
    const std::vector<int> &getCodeCycle() const { return codeCycle_; }

private:
    SpawnType spawnType_ = Weighted;
    std::vector<RuleEntry> entries_;
    std::vector<int> codeCycle_;
    std::size_t cyclePosition_ = 0;
};

using RuleDefinitions = std::map<std::string, ItemSpawnRule>;
using RandomItems = std::map<int, std::vector<int>>;
