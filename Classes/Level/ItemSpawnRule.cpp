/*
 * Produces the item codes of a spawn rule, either by walking a fixed cycle or by a weighted draw.
 * The shape of the JSON's first element sets the mode, and getGeneratedItemCode follows it. The
 * cycle position lives in the rule itself, so a copied rule advances on its own.
 */
#include "Level/ItemSpawnRule.h"

#include "App/BaseData.h"
#include "App/ItemCodes.h"
#include "App/Utils.h"
#include "Level/BoardPlayModel.h"
#include "Level/MapParser.h"
#include "Level/WeightedPick.h"

namespace {

constexpr int DefaultCodes = 6, DefaultWeight = 10;

RuleEntry readEntry(Dictionary *json) {
    RuleEntry entry(BaseData::getIntValue(json, "code"), BaseData::getIntValue(json, "weight"));
    std::vector<float> probabilities;
    // Elements that are not text are skipped, so later values move up a place.
    if (Array *steps = BaseData::getArray(json, "stepProb"))
        for (const auto &step : *steps)
            if (auto *text = dynamic_cast<Text *>(step.get())) probabilities.push_back(str2float(text->value()));
    entry.setStepProbabilities(std::move(probabilities));
    return entry;
}

} // namespace

ItemSpawnRule::ItemSpawnRule(Array *json) {
    if (!json) return;
    // A leading text element marks a plain list of codes; otherwise each element is read as an
    // entry with code and weight.
    if (dynamic_cast<Text *>(json->at(0))) {
        spawnType_ = Cyclic;
        codeCycle_ = MapParser::parseNumbers(json);
        return;
    }
    for (int i = 0; i < json->size(); ++i) entries_.push_back(readEntry(json->dictionary(i)));
}

ItemSpawnRule ItemSpawnRule::getDefaultRule() {
    ItemSpawnRule rule;
    for (int code = 1; code <= DefaultCodes; ++code) rule.entries_.emplace_back(code, DefaultWeight);
    return rule;
}

int ItemSpawnRule::getGeneratedItemCode() {
    return spawnType_ == Cyclic ? getGeneratedItemCodeByCycle() : getGeneratedItemCodeByWeight();
}

int ItemSpawnRule::getGeneratedItemCodeByCycle() {
    if (cyclePosition_ >= codeCycle_.size()) cyclePosition_ = 0;
    if (codeCycle_.empty()) return 0;
    const int code = codeCycle_[cyclePosition_++];
    // A seed code is resolved anew at each turn, so one cycle can give different items each time
    // round.
    return isRandomItemCodeSeed(code) ? BoardPlayModel::instance()->getRandomItemForInitialization(code, 0) : code;
}

int ItemSpawnRule::getGeneratedItemCodeByWeight() const {
    const int picked = pickByWeight(entries_, [](const RuleEntry &entry) { return entry.getWeight(); });
    if (entries_.empty()) return NoItem;
    // A negative pick falls back to the first entry, which exists because the empty list has
    // already returned.
    return entries_[static_cast<std::size_t>(picked < 0 ? 0 : picked)].getCode();
}

int ItemSpawnRule::getPossibleItemCodesWithType(int itemType) const {
    std::vector<int> codes;
    for (const RuleEntry &entry : entries_)
        if (itemCode2ItemType(entry.getCode()) == itemType) codes.push_back(entry.getCode());
    // Weights play no part here, but a code listed twice has two places in the draw.
    const int index = RandomGenerator::getInstance()->randomArrayIndex(static_cast<int>(codes.size()));
    return index < 0 ? -1 : codes[static_cast<std::size_t>(index)];
}
