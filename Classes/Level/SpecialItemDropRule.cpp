/*
 * Decides whether a spawn cell drops a special item on a given move, and which one. initWithJson
 * makes one rule per JSON element; tryToActivate finds the rule of the cell, hands out its fixed
 * codes first, and otherwise sets a chance by what already lies in the column below. Step counters
 * and remaining fixed codes live in the rules, so a call can change later answers. Chances and
 * colours come from the shared random table, so extra calls also shift later draws of play.
 */
#include "Level/SpecialItemDropRule.h"

#include "App/BaseData.h"
#include "App/Utils.h"
#include "Level/BoardView.h"
#include "Level/LevelRecord.h"
#include "Level/MapParser.h"
#include "Level/WeightedPick.h"

#include <algorithm>

namespace {

constexpr int CoveringCodes[] = {11101, 11102}; // these carry a piece
constexpr int Colors = 6;
constexpr int LongestFall = 999; // portals may lead in a circle

// Gives 1 to 6; the index drawn starts at 0, while code 0 stands for "draw a colour" in the
// entries.
int drawColor() { return RandomGenerator::getInstance()->randomArrayIndex(Colors) + 1; }

std::vector<float> readProbabilities(Array *json) {
    std::vector<float> result;
    for (int i = 0; json && i < json->size(); ++i)
        if (auto *text = dynamic_cast<Text *>(json->at(i))) result.push_back(str2float(text->value()));
    return result;
}

std::vector<SpecialItemDropRule::Entry> readEntries(Array *json) {
    std::vector<SpecialItemDropRule::Entry> result;
    for (int i = 0; json && i < json->size(); ++i)
        if (Dictionary *entry = json->dictionary(i))
            result.push_back({BaseData::getIntValue(entry, "code"), BaseData::getIntValue(entry, "weight"),
                              BaseData::getIntValue(entry, "bottom")});
    return result;
}

// False only for a malformed position.
bool readPosRule(Dictionary *json, SpecialItemDropRule::BasePosRule &rule) {
    // An element without a position is accepted with its defaults; having no probabilities and no
    // fixed codes, it never drops anything.
    if (!json || !json->get("dropPos")) return true;
    Array *position = json->array("dropPos");
    if (!position || position->size() != 2) return false;
    MapParser::parsePoint(position, rule.position);
    rule.probabilities = readProbabilities(json->array("probabilities"));
    rule.maxDropOneStep = BaseData::getIntValue(json, "maxDropOneStep");
    rule.codeOrder = MapParser::parseNumbers(json->array("codeOrder"));
    rule.entries = readEntries(json->array("dropRule"));
    return true;
}

bool holds(const SpecialItemDropRule::BasePosRule &rule, int code) {
    return std::ranges::any_of(rule.entries, [code](const auto &entry) { return entry.code == code; });
}

} // namespace

SpecialItemDropRule *SpecialItemDropRule::createWithJson(Array *json) {
    return createRecord<SpecialItemDropRule>(json);
}

bool SpecialItemDropRule::initWithJson(Array *json) {
    rules_.clear();
    if (!json) return false;
    rules_.resize(static_cast<std::size_t>(json->size()));
    for (int i = 0; i < json->size(); ++i)
        if (!readPosRule(json->dictionary(i), rules_[static_cast<std::size_t>(i)])) return false;
    return true;
}

bool SpecialItemDropRule::tryToActivate(int x, int y, int &code, int &extra, int step) {
    const int index = chooseSpecialItemDropPos(x, y, 0);
    if (index < 0) return false;
    BasePosRule &rule = rules_[static_cast<std::size_t>(index)];
    // The count of drops belongs to one move, so the first call of another move starts it afresh.
    if (step != rule.lastStep) {
        rule.dropsThisStep = 0;
        rule.lastStep = step;
    }
    // Fixed codes skip both the limit and the chance, and do not count as drops of this step. An
    // order of 5, 7, 9 gives 9 first.
    if (!rule.codeOrder.empty()) {
        code = rule.codeOrder.back();
        rule.codeOrder.pop_back();
        return true;
    }
    // A limit of 0 means no limit.
    if (rule.maxDropOneStep != 0 && rule.dropsThisStep >= rule.maxDropOneStep) return false;
    const auto below = static_cast<std::size_t>(countBelow(rule));
    // With probabilities 0.5 and 0.2, an empty column drops at 0.5, one item below lowers that to
    // 0.2, and two or more rule out a drop.
    if (below >= rule.probabilities.size()) return false;
    if (RandomGenerator::getInstance()->getRandom01() >= rule.probabilities[below]) return false;
    ++rule.dropsThisStep;
    code = getSpecialItemCode(index, extra);
    return true;
}

// The rule's items in the column below, down to the next hole, boost cell or drop position.
int SpecialItemDropRule::countBelow(const BasePosRule &rule) const {
    int count = 0;
    const BoardView *board = BoardView::current();
    auto below = board ? board->getBelow(rule.position) : std::nullopt;
    for (int walked = 0; below && walked < LongestFall; ++walked) {
        // The stop is tested before counting, so an item on the stopping cell itself is left out.
        if (below->tileType != 0 || std::ranges::find(rules_, below->cell, &BasePosRule::position) != rules_.end())
            break;
        count += holds(rule, below->itemCode);
        below = board->getBelow(below->cell);
    }
    return count;
}

int SpecialItemDropRule::chooseSpecialItemDropPos(int x, int y, int code) const {
    const Vec2 cell(static_cast<float>(x), static_cast<float>(y));
    const auto found = std::ranges::find(rules_, cell, &BasePosRule::position);
    // Code 0 accepts whatever rule sits on the cell; another code must be among its entries. If
    // two rules share a cell, the first is taken.
    if (found == rules_.end() || (code != 0 && !holds(*found, code))) return -1;
    return static_cast<int>(found - rules_.begin());
}

int SpecialItemDropRule::getSpecialItemCode(int index, int &extra) const {
    if (index < 0 || index >= static_cast<int>(rules_.size())) return drawColor();
    const std::vector<Entry> &entries = rules_[static_cast<std::size_t>(index)].entries;
    const int picked = pickByWeight(entries, [](const Entry &entry) { return entry.weight; });
    if (entries.empty()) return drawColor();
    // When the weights yield no pick, the last entry serves.
    const Entry &entry = picked < 0 ? entries.back() : entries[static_cast<std::size_t>(picked)];
    if (entry.code == 0) return drawColor();
    // Only covering items write to extra; otherwise the caller's value stays as it was.
    if (std::ranges::find(CoveringCodes, entry.code) != std::end(CoveringCodes))
        extra = entry.bottom != 0 ? entry.bottom : drawColor();
    return entry.code;
}
