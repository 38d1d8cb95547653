/*
 * Loads the rules for throwing boosts and picks the one that applies to a cell. LargeFlowerRule
 * holds a list of BoosterEmitRule and the dispose settings; the box and candy generator rules
 * inherit its loading and differ here only in the type created.
 */
#include "Level/LargeFlowerRule.h"

#include "Level/LevelRecord.h"
#include "Level/MapParser.h"

BoosterEmitRule *BoosterEmitRule::createWithJson(Dictionary *json) { return createRecord<BoosterEmitRule>(json); }

bool BoosterEmitRule::initWithJson(Dictionary *json) {
    std::vector<Vec2> references;
    if (!json || !MapParser::parsePoints(BaseData::getArray(json, "emitPoint"), emitPoints_) ||
        !MapParser::parsePoints(BaseData::getArray(json, "referencePoint"), references))
        return false;
    referencePoints_ = CellSet(references.begin(), references.end());
    emitType_ = BaseData::getIntValue(json, "emitType");
    bonusNum_ = BaseData::getIntValue(json, "bonusNum");
    generator_ = BoardElementGenerator(BaseData::getArray(json, "generator"));
    return true;
}

LargeFlowerRule *LargeFlowerRule::createWithJson(Dictionary *json) { return createRecord<LargeFlowerRule>(json); }
SurprisingBoxRule *SurprisingBoxRule::createWithJson(Dictionary *json) { return createRecord<SurprisingBoxRule>(json); }
CandyGeneratorRule *CandyGeneratorRule::createWithJson(Dictionary *json) {
    return createRecord<CandyGeneratorRule>(json);
}

bool LargeFlowerRule::initWithJson(Dictionary *json) {
    if (!json) return false;
    emitRules_.clear();
    Array *rules = getArray(json, "boosterEmitRule");
    // An entry that yields no rule is skipped and the others still load. Rules are copied into
    // emitRules_, so the created object is not needed afterwards.
    for (int i = 0; rules && i < rules->size(); ++i)
        if (const auto *rule = BoosterEmitRule::createWithJson(rules->dictionary(i))) emitRules_.push_back(*rule);
    disposeNum_ = getIntValue(json, "disposeNum");
    preferDisposeItems_ = BoardElementGenerator(getArray(json, "disposeOrder")).getAllElements();
    return true;
}

const BoosterEmitRule *LargeFlowerRule::getActiveBoosterEmitRule(Vec2 cell) const {
    // The earliest rule wins when several name the cell, and the first rule serves cells that none
    // names. The pointer leads into emitRules_, so loading this rule again invalidates it.
    for (const BoosterEmitRule &rule : emitRules_)
        if (rule.getReferencePoints().contains(cell)) return &rule;
    return emitRules_.empty() ? nullptr : &emitRules_.front();
}
