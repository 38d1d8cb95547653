/*
 * Draws the board elements that a rule releases from a weighted list. The constructor reads the
 * list from JSON and skips entries that are no objects. Both generateElements() share pick() but
 * differ in what they count: one draws once and repeats the winner, the other draws anew for each
 * copy.
 */
#include "Level/BoardElementGenerator.h"

#include "App/BaseData.h"
#include "Level/WeightedPick.h"

#include <algorithm>

namespace {

constexpr int MostElements = 999; // far more than a board holds; a file may ask for billions

int pick(const std::vector<BoardElementData> &elements) {
    // A negative index from pickByWeight() becomes 0, so the first element is taken; callers still
    // have to check for an empty list.
    return std::max(0, pickByWeight(elements, [](const BoardElementData &element) { return element.getWeight(); }));
}

} // namespace

BoardElementData::BoardElementData(Dictionary *json)
    : type_(BaseData::getIntValue(json, "type")), code_(BaseData::getIntValue(json, "code")),
      weight_(BaseData::getIntValue(json, "weight")), num_(BaseData::getIntValue(json, "num")) {}

BoardElementGenerator::BoardElementGenerator(Array *json) {
    for (int i = 0; json && i < json->size(); ++i)
        if (Dictionary *element = json->dictionary(i)) elements_.emplace_back(element);
}

std::vector<BoardElementData> BoardElementGenerator::generateElements() const {
    const int picked = pick(elements_);
    if (elements_.empty()) return {};
    const BoardElementData &element = elements_[static_cast<std::size_t>(picked)];
    // A num of 3 gives three equal copies, -2 gives none.
    return {static_cast<std::size_t>(std::clamp(element.getNum(), 0, MostElements)), element};
}

std::vector<BoardElementData> BoardElementGenerator::generateElements(int count) const {
    std::vector<BoardElementData> result;
    for (int i = 0; i < std::min(count, MostElements); ++i) {
        const int picked = pick(elements_);
        if (!elements_.empty()) result.push_back(elements_[static_cast<std::size_t>(picked)]);
    }
    return result;
}
