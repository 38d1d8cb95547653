/*
 * Chooses target cells for emitters by the weights a level gives them. An emitter is found by type
 * and code; its weights first filter the candidates, then bias the draw. Cells without a weight
 * count as 1, and cells weighted zero or less can't be chosen. Candidates and weights are parallel
 * lists throughout, so a change to one must be made to the other.
 */
#include "Level/EmitProbRule.h"

#include "App/Matrix.h"
#include "Level/LevelRecord.h"
#include "Level/MapParser.h"

#include <algorithm>

namespace {

// Keys are unique only for rows inside the window: (0, WindowSize) would share its key with (1,
// 0).
int keyOf(Vec2 cell) { return WindowSize * static_cast<int>(cell.x) + static_cast<int>(cell.y); }

} // namespace

// Gives -1 for an empty list or when the counts differ.
int selectOneByProb(std::size_t itemCount, const std::vector<float> &weights) {
    if (itemCount == 0 || itemCount != weights.size()) return -1;
    float total = 0, sum = 0;
    for (const float weight : weights) total += weight;
    const float drawn = RandomGenerator::getInstance()->getRandom01() * total;
    for (std::size_t i = 0; i < weights.size(); ++i) {
        sum += weights[i];
        // Weights 1 and 3 total 4; a draw of 2.5 passes the first sum, 1, and stops at the second,
        // 4, giving index 1. A draw of 0 would take the first entry whatever its weight, so
        // weights of zero must be removed beforehand.
        if (drawn <= sum) return static_cast<int>(i);
    }
    // Reached when no comparison held, as when a weight is NaN.
    return 0;
}

EmitProbData *EmitProbData::createWithJson(Dictionary *json) { return createRecord<EmitProbData>(json); }

bool EmitProbData::initWithJson(Dictionary *json) {
    if (!json) return false;
    type_ = BaseData::getIntValue(json, "type");
    code_ = BaseData::getIntValue(json, "code");
    weights_.clear();
    Array *groups = BaseData::getArray(json, "data");
    // Without groups the emitter is still valid and treats all cells alike; one bad group rejects
    // it entirely.
    for (int i = 0; groups && i < groups->size(); ++i)
        if (!readWeights(groups->dictionary(i))) return false;
    return true;
}

bool EmitProbData::readWeights(Dictionary *group) {
    Array *cells = BaseData::getArray(group, "p");
    if (!cells) return false;
    const float weight = BaseData::getFloatValue(group, "w");
    for (int i = 0; i < cells->size(); ++i) {
        Vec2 cell;
        if (!MapParser::parsePair(cells->text(i), cell)) return false;
        const int key = keyOf(cell);
        if (key < 0 || key >= WindowSize * WindowSize) return false;
        // A cell named in several groups keeps the last weight.
        weights_[key] = weight;
    }
    return true;
}

// The weight of each candidate, 1 where the level gives none; forbidden cells leave the list.
std::vector<float> EmitProbData::weigh(std::vector<Vec2> &candidates) const {
    std::vector<float> result;
    std::erase_if(candidates, [&](Vec2 cell) {
        const auto found = weights_.find(keyOf(cell));
        const float weight = found == weights_.end() ? 1 : found->second;
        // Weights are stored in the same pass that keeps the cells, so both lists share their
        // indexes.
        if (weight > 0) result.push_back(weight);
        return weight <= 0;
    });
    return result;
}

// Draws without repetition, and returns fewer than count when the permitted cells run out. The
// candidates are a copy, so the caller's list stays whole.
std::vector<Vec2> EmitProbData::selectPoints(std::vector<Vec2> candidates, int count) const {
    std::vector<Vec2> result;
    if (count <= 0) return result;
    std::vector<float> weights = weigh(candidates);
    while (!candidates.empty() && static_cast<int>(result.size()) < count) {
        const int index = RANDOM_SELECT_ONE_BY_PROB(candidates, weights);
        if (index < 0) break;
        result.push_back(candidates[static_cast<std::size_t>(index)]);
        candidates.erase(candidates.begin() + index);
        // Both lists lose the same index, or later draws would pair cells with the wrong weights.
        weights.erase(weights.begin() + index);
    }
    return result;
}

// The index refers to the filtered list, so the caller must use it on the vector it passed in,
// which has been shortened here.
int EmitProbData::selectOne(std::vector<Vec2> &candidates) const {
    const std::vector<float> weights = weigh(candidates);
    return RANDOM_SELECT_ONE_BY_PROB(candidates, weights);
}

// Says whether the level lists the cell, even with a weight that forbids it.
bool EmitProbData::checkPoint(Vec2 cell) const { return weights_.contains(keyOf(cell)); }

void EmitProbRule::parse(Array *json) {
    emitters_.clear();
    // Entries that fail to parse are left out, and the rest still load.
    for (int i = 0; json && i < json->size(); ++i)
        if (const EmitProbData *data = EmitProbData::createWithJson(json->dictionary(i))) emitters_.push_back(*data);
}

// The first match wins if type and code occur twice. The pointer holds until the next parse().
const EmitProbData *EmitProbRule::find(int type, int code) const {
    const auto found = std::ranges::find_if(
        emitters_, [&](const EmitProbData &data) { return data.getType() == type && data.getCode() == code; });
    return found == emitters_.end() ? nullptr : &*found;
}

bool EmitProbRule::tryToSelectPoints(int type, int code, const std::vector<Vec2> &candidates, int count,
                                     std::vector<Vec2> &result) const {
    const EmitProbData *data = find(type, code);
    if (data) result = data->selectPoints(candidates, count);
    // True means that an emitter matched, even if it yielded no points; otherwise result is
    // untouched.
    return data != nullptr;
}

bool EmitProbRule::tryToSelectOne(int type, int code, std::vector<Vec2> &candidates, int &index) const {
    const EmitProbData *data = find(type, code);
    if (data) index = data->selectOne(candidates);
    return data != nullptr;
}

int EmitProbRule::selectOne(int type, int code, std::vector<Vec2> &candidates) const {
    int index = -1;
    // A matching emitter's index is returned as it is, even if its weights emptied the list. The
    // random pick serves only emitters without a record, and then the candidates are unfiltered.
    if (tryToSelectOne(type, code, candidates, index)) return index;
    return RandomGenerator::getInstance()->randomArrayIndex(static_cast<int>(candidates.size()));
}

bool EmitProbRule::isInConfigPoints(int type, int code, Vec2 cell) const {
    const EmitProbData *data = find(type, code);
    return data && data->checkPoint(cell);
}
