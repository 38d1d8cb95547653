/*
 * Reads magic settings from JSON and decides by the codes on the board whether magic may be cast.
 * MagicRestrainData::parse spreads group keys over single item codes; canCastMagic then adds up
 * the weight of each cell and compares the sum with the limit.
 */
#include "Level/MagicData.h"

#include "App/Utils.h"
#include "Level/LevelRecord.h"

namespace {

// Keys that stand for several item codes.
struct CodeGroup {
    int key, first, last;
};
constexpr CodeGroup CodeGroups[] = {{10, 11, 16}, {20, 21, 23}, {40, 41, 46}};

// Key 10 gives codes 11 to 16; a key outside the table, such as 30, gives a range of just itself.
CodeGroup groupOf(int key) {
    for (const CodeGroup &group : CodeGroups)
        if (group.key == key) return group;
    return {key, key, key};
}

} // namespace

MagicData *MagicData::createWithJson(Dictionary *json) { return createRecord<MagicData>(json); }

bool MagicData::initWithJson(Dictionary *json) {
    type_ = spineType_ = getIntValue(json, "type");
    code_ = getIntValue(json, "code");
    weight_ = getIntValue(json, "weight");
    impactMaxNum_ = getIntValue(json, "num");
    itemType_ = getIntValue(json, "targetType");
    judgeByGroup_ = getBoolValue(json, "group");
    // Only type 1 may keep 0, which means no limit there; for other types 0 becomes one cell.
    if (type_ != 1 && impactMaxNum_ == 0) impactMaxNum_ = 1;
    if (itemType_ == 0) itemType_ = 1;
    return true;
}

void MagicRestrainData::reset() { *this = {}; }

bool MagicRestrainData::parse(Dictionary *json) {
    reset();
    Dictionary *items = BaseData::getDictionary(json, "items");
    if (!items) return false;
    for (const auto &[key, value] : *items) {
        auto *weight = dynamic_cast<Text *>(value.get());
        if (!weight) return false;
        const CodeGroup group = groupOf(str2num(key));
        // The wide counter can step past the largest int; an int would overflow when a key has
        // that value.
        for (long long code = group.first; code <= group.last; ++code)
            weights_[static_cast<int>(code)] = str2float(weight->value());
    }
    limit_ = BaseData::getFloatValue(json, "limit");
    return true;
}

bool MagicRestrainData::canCastMagic(const Matrix<int> &itemCodes) const {
    // Without weights nothing restrains, even at limit 0, where the test below would refuse 0 < 0.
    if (weights_.empty()) return true;
    float sum = 0;
    for (const int code : itemCodes)
        if (const auto found = weights_.find(code); found != weights_.end()) sum += found->second;
    // Reaching the limit already refuses: at weight 1 and limit 3, two such cells pass and three
    // do not.
    return sum < limit_;
}
