/*
 * Decides when a candy bag drops, which one it is and what comes out of it. BagRule reads a
 * definition for each bag code and a generator for the drops. tryToActivate leaves timing and
 * place to BaseDropRule and then draws the bag's code, with which getContents later looks up the
 * definition.
 */
#include "Level/BagRule.h"

#include "App/ItemCodes.h"
#include "App/Utils.h"
#include "Level/BoardPlayModel.h"
#include "Level/LevelRecord.h"

namespace {

int countBags(const Matrix<int> &items) {
    int count = 0;
    // The comparison adds 1 or 0 for each cell.
    for (int x = 0; x < WindowSize; ++x)
        for (int y = 0; y < WindowSize; ++y) count += itemCode2ItemType(items.at(x, y)) == CandyBagType;
    return count;
}

} // namespace

BagDefinition *BagDefinition::create(int bagCode, Dictionary *json) {
    return createRecord<BagDefinition>(bagCode, json);
}

bool BagDefinition::initWithJson(int bagCode, Dictionary *json) {
    // These bags get their contents from their own code: the last digit goes into the element, so
    // 323 gives 3 and 318 gives 8. Codes 327 to 329 list theirs under "contents".
    const bool ownColor = bagCode == 318 || (bagCode >= 321 && bagCode <= 326);
    const bool listed = bagCode >= 327 && bagCode <= 329;
    if (!json || (!ownColor && !listed)) return false;
    itemCode_ = bagCode;
    elementNum_ = BaseData::getIntValue(json, "num");
    generator_ = ownColor ? BoardElementGenerator(BoardElementData(1, bagCode % 10, 1, 0))
                          : BoardElementGenerator(BaseData::getArray(json, "contents"));
    return true;
}

BagRule *BagRule::createWithJson(Dictionary *json) { return createRecord<BagRule>(json); }

bool BagRule::initWithJson(Dictionary *json) {
    if (!BaseDropRule::initWithJson(json)) return false;
    dropCount_ = countBags(BoardPlayModel::instance()->getItemCodes());
    definitions_.clear();
    if (Dictionary *definitions = getDictionary(json, "definitions"))
        for (const auto &[key, value] : *definitions) {
            const int code = str2num(key);
            const auto *definition = BagDefinition::create(code, dynamic_cast<Dictionary *>(value.get()));
            // Entries with a code that is no bag's are skipped without failing the rule.
            if (definition) definitions_[code] = *definition;
        }
    dropItems_ = BoardElementGenerator(getArray(json, "dropItems"));
    return true;
}

bool BagRule::tryToActivate(int x, int y, int existCount, int step, int &code) {
    if (!BaseDropRule::tryToActivate(x, y, existCount, step, 0)) return false;
    const auto drawn = dropItems_.generateElements(1);
    // The base has already recorded the step, so an empty draw still uses it up.
    if (drawn.empty()) return false;
    code = drawn.front().getCode();
    return true;
}

std::vector<BoardElementData> BagRule::getContents(int bagCode) const {
    const BagDefinition *definition = getBagDefinition(bagCode);
    return definition ? definition->getGenerator().generateElements(definition->getElementNum())
                      : std::vector<BoardElementData>();
}

const BagDefinition *BagRule::getBagDefinition(int bagCode) const {
    const auto found = definitions_.find(bagCode);
    return found == definitions_.end() ? nullptr : &found->second;
}
