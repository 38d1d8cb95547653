/*
 * Limits how often susliks appear and supplies the contents of their two definitions.
 * tryToActivate only grants an appearance and notes its step; the counts it checks change through
 * addCurrentSusliksNum, subCurrentSusliksNum and adjustDropCount, which callers must keep in line
 * with the board.
 */
#include "Level/SusliksRule.h"

#include "App/Utils.h"
#include "Level/LevelRecord.h"
#include "Level/MapParser.h"
#include "Level/WinConditionManager.h"

SusliksDefinition *SusliksDefinition::create(int key, Dictionary *json) {
    return createRecord<SusliksDefinition>(key, json);
}

bool SusliksDefinition::initWithJson(int key, Dictionary *json) {
    generator_ = BoardElementGenerator(BaseData::getArray(json, "contents"));
    return json && (key == 0 || key == 1);
}

SusliksRule *SusliksRule::createWithJson(Dictionary *json) { return createRecord<SusliksRule>(json); }

bool SusliksRule::initWithJson(Dictionary *json) {
    if (!json || !MapParser::parsePoints(getArray(json, "runOrder"), runOrder_)) return false;
    limits_ = DropLimits(json);
    definitions_.clear();
    if (Dictionary *definitions = getDictionary(json, "definitions"))
        for (const auto &[name, value] : *definitions) {
            const int key = str2num(name);
            const auto *definition = SusliksDefinition::create(key, dynamic_cast<Dictionary *>(value.get()));
            // The map holds its own copy, so the created object need not outlive the loop.
            if (definition) definitions_[key] = *definition;
        }
    return true;
}

bool SusliksRule::tryToActivate(int, int, int step) {
    if (step == lastStep_ || dropCount_ >= limits_.maxDrop || onBoard_ >= limits_.maxExist) return false;
    // Below minExist there is no wait. Otherwise, with midStep 3 and the last one at step 5, step
    // 8 is refused and step 9 is granted.
    if (onBoard_ >= limits_.minExist && step - lastStep_ <= limits_.midStep) return false;
    lastStep_ = step;
    return true;
}

void SusliksRule::subCurrentSusliksNum() {
    // Leaving a full board restarts the wait from the current move, which also bars a replacement
    // within that move.
    if (onBoard_ == limits_.maxExist) lastStep_ = WinConditionManager::instance()->getRealStep();
    --onBoard_;
}

std::vector<BoardElementData> SusliksRule::getContents(int key) const {
    const SusliksDefinition *definition = getSusliksDefinition(key);
    return definition ? definition->getGenerator().generateElements() : std::vector<BoardElementData>();
}

const SusliksDefinition *SusliksRule::getSusliksDefinition(int key) const {
    const auto found = definitions_.find(key);
    return found == definitions_.end() ? nullptr : &found->second;
}
