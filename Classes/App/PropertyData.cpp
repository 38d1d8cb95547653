#include "App/PropertyData.h"

PropertyData *PropertyData::createWithJson(Dictionary *json) {
    auto *good = new PropertyData();
    AutoreleasePool::add(good);
    return good->initWithJson(json) ? good : nullptr;
}

bool PropertyData::initWithJson(Dictionary *json) {
    if (!json) return false;
    type_ = getIntValue(json, "type");
    id_ = getIntValue(json, "id");
    num_ = getIntValue(json, "amount");
    validTime_ = getIntValue(json, "time");
    return true;
}
