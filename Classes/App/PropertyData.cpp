/*
 * Reads a good from JSON or from a four-field text record, and writes that record. Amounts are
 * brought into range on both ways in.
 */
#include "App/PropertyData.h"

#include "App/Utils.h"

#include <algorithm>

namespace {
int bounded(int amount) { return std::clamp(amount, 0, MostAtOnce); }
} // namespace

PropertyData *PropertyData::createWithJson(Dictionary *json) {
    auto *good = new PropertyData();
    // Pooled before it is filled, so a good that fails to read needs no delete here.
    AutoreleasePool::add(good);
    return good->initWithJson(json) ? good : nullptr;
}

bool PropertyData::initWithJson(Dictionary *json) {
    if (!json) return false;
    type_ = getIntValue(json, "type");
    id_ = getIntValue(json, "id");
    num_ = bounded(getIntValue(json, "amount"));
    validTime_ = getIntValue(json, "time");
    return true;
}

std::optional<PropertyData> PropertyData::fromRecord(const std::string &text) {
    std::vector<std::string> fields;
    stringSplit(text, "-", fields);
    if (fields.size() != 4) return std::nullopt;
    // The record has time before amount, the constructor the reverse: "4-11-0-3" is type 4, id 11,
    // amount 3, time 0.
    return PropertyData(str2num(fields[0]), str2num(fields[1]), bounded(str2num(fields[3])), str2num(fields[2]));
}

std::string PropertyData::toRecord() const {
    return num2str(type_) + "-" + num2str(id_) + "-" + num2str(validTime_) + "-" + num2str(num_);
}
