/*
 * Decides when a monster drops and in which colour. A step other than 0 selects the schedule by
 * real steps and ordinary items; a step of 0 selects the one by drop limits. Both remember their
 * last turn in lastStep_.
 */
#include "Level/MonsterRule.h"

#include "App/ItemCodes.h"
#include "Level/LevelRecord.h"
#include "Level/MapParser.h"
#include "Level/RandomGenerator.h"

MonsterRule *MonsterRule::createWithJson(Dictionary *json) { return createRecord<MonsterRule>(json); }

bool MonsterRule::initWithJson(Dictionary *json) {
    if (!json) return false;
    colors_ = MapParser::parseNumbers(getArray(json, "color"));
    step_ = static_cast<float>(getIntValue(json, "step"));
    itemNum_ = getIntValue(json, "itemNum");
    maxNum_ = getIntValue(json, "maxNum");
    limits_ = DropLimits(json);
    return true;
}

int MonsterRule::getBoardInitItemCode() const {
    const int index = RandomGenerator::getInstance()->randomArrayIndex(static_cast<int>(colors_.size()));
    // A negative index is what an empty list yields, and must not reach the vector.
    return index < 0 ? NoItem : colors_[static_cast<std::size_t>(index)];
}

bool MonsterRule::tryToActivate(int dropStep, int realStep, int monsterCount, int &color) {
    if (colors_.empty()) return false;
    // The schedule commits its counters when it agrees, so this runs after the check for colours.
    if (!(step_ != 0 ? tryByStep(realStep, monsterCount) : tryByLimits(dropStep, monsterCount))) return false;
    color = getBoardInitItemCode();
    return true;
}

bool MonsterRule::tryByStep(int realStep, int monsterCount) {
    if (lastStep_ > realStep || (maxNum_ != 0 && monsterCount >= maxNum_)) return false;
    if (step_ > static_cast<float>(realStep - lastStep_) || nonMonsterItemNum_ < itemNum_) return false;
    const float next = step_ + static_cast<float>(lastStep_);
    // With step 3 and last step 4, real step 8 stores 7, which keeps the rhythm. Real step 12 is
    // past 10, so 12 is stored and the missed turns are not made up in a burst.
    lastStep_ = step_ + next < static_cast<float>(realStep) ? realStep : static_cast<int>(next);
    nonMonsterItemNum_ = 0;
    return true;
}

bool MonsterRule::tryByLimits(int dropStep, int monsterCount) {
    if (limits_.maxDrop < 1) return false;
    const bool full = monsterCount >= limits_.maxExist;
    const bool due =
        (monsterCount < limits_.minExist && lastStep_ < dropStep) || dropStep - lastStep_ >= limits_.midStep;
    // A full board uses up the turn as well, so the wait of midStep starts anew.
    if (full || due) lastStep_ = dropStep;
    if (full || !due) return false;
    --limits_.maxDrop;
    return true;
}
