/*
 * Decides when a bubble may enter at a spawn cell and which item code it gets. Parsing fills
 * limits, weighted lists and a map from cells to list names; tryToActivate() then tests the
 * limits, finds the cell's list and draws from it. The step of the last success, or of the last
 * full board, is kept between calls. Activation doesn't lower maxDrop itself: callers report
 * arrivals and departures through adjustDropCount().
 */
#include "Level/BubbleRules.h"

#include "Level/LevelRecord.h"
#include "Level/MapParser.h"
#include "Level/WeightedPick.h"

namespace {

constexpr const char *Initialization = "Initialization";

std::vector<BubbleRule::ItemWeight> defaultList() {
    std::vector<BubbleRule::ItemWeight> list;
    for (int code = 201; code <= 206; ++code) list.push_back({code, 10});
    return list;
}

std::vector<BubbleRule::ItemWeight> readList(Array *json) {
    std::vector<BubbleRule::ItemWeight> list;
    for (int i = 0; i < json->size(); ++i)
        if (Dictionary *entry = json->dictionary(i))
            list.push_back({BaseData::getIntValue(entry, "code"), BaseData::getIntValue(entry, "weight")});
    return list;
}

} // namespace

BubbleGumRule *BubbleGumRule::createWithJson(Dictionary *json) { return createRecord<BubbleGumRule>(json); }
BubbleNormalRule *BubbleNormalRule::createWithJson(Dictionary *json) { return createRecord<BubbleNormalRule>(json); }

bool BubbleRule::initWithJson(Dictionary *json) {
    Dictionary *basic = getDictionary(json, "BasicConfig");
    if (!basic) return false;
    limits_ = DropLimits(basic);
    // Set before the file's lists are read, so draw() can rely on this entry; a usable list of the
    // same name replaces it.
    dropRules_ = {{Initialization, defaultList()}};
    if (Dictionary *lists = getDictionary(json, "DropRule"))
        for (const auto &[name, value] : *lists) {
            auto *entries = dynamic_cast<Array *>(value.get());
            if (!entries || entries->size() == 0) continue;
            const auto list = readList(entries);
            // An absent or empty list is skipped, but one that has elements and no objects among
            // them fails the whole rule.
            if (list.empty()) return false;
            dropRules_[name] = list;
        }
    dropPositions_.clear();
    Array *positions = getArray(json, "DropPos");
    for (int i = 0; positions && i < positions->size(); ++i)
        if (Dictionary *cell = positions->dictionary(i))
            dropPositions_[MapParser::parseCell(cell)] = getStringValue(cell, "rule");
    return true;
}

bool BubbleRule::tryToActivate(int x, int y, int step, int existCount, int &code) {
    if (limits_.maxDrop <= 0) return false;
    if (existCount >= limits_.maxExist) {
        lastStep_ = step; // the wait begins anew once there is room
        return false;
    }
    // With minExist 2, midStep 3 and the last drop at step 5, one bubble on the board allows a
    // drop at step 6, two delay it to step 8.
    const bool few = existCount < limits_.minExist && lastStep_ < step;
    if (!few && step - lastStep_ < limits_.midStep) return false;
    const auto position = dropPositions_.find({static_cast<float>(x), static_cast<float>(y)});
    // A cell without a rule leaves lastStep_ alone, so the next cell can still use this step.
    if (position == dropPositions_.end()) return false;
    code = draw(position->second);
    lastStep_ = step;
    return true;
}

int BubbleRule::getBoardInitItemCode() const { return draw(Initialization); }

int BubbleRule::draw(const std::string &listName) const {
    const auto named = dropRules_.find(listName);
    // Unknown list names fall back to the initial list. Stored lists have at least one entry, so
    // index 0 exists when the pick is negative.
    const auto &list = named == dropRules_.end() ? dropRules_.at(Initialization) : named->second;
    const int picked = pickByWeight(list, [](const ItemWeight &item) { return item.weight; });
    return list[static_cast<std::size_t>(picked < 0 ? 0 : picked)].code;
}
