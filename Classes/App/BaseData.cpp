#include "App/BaseData.h"

#include "App/Boxed.h"
#include "App/Utils.h"

namespace {

template <class T> T *entry(Dictionary *json, const char *key) {
    return json ? dynamic_cast<T *>(json->get(key)) : nullptr;
}

} // namespace

Dictionary *BaseData::getDictionary(Dictionary *json, const char *key) { return entry<Dictionary>(json, key); }

Array *BaseData::getArray(Dictionary *json, const char *key) { return entry<Array>(json, key); }

Text *BaseData::getCCString(Dictionary *json, const char *key) {
    auto *text = entry<Text>(json, key);
    return text ? text : Text::create("");
}

std::string BaseData::getStringValue(Dictionary *json, const char *key) {
    const auto *text = entry<Text>(json, key);
    return text ? text->value() : "";
}

int BaseData::getIntValue(Dictionary *json, const char *key) {
    if (const auto *integer = entry<Integer>(json, key)) return integer->value();
    return str2num(getStringValue(json, key));
}

long long BaseData::getLLongValue(Dictionary *json, const char *key) { return str2longlong(getStringValue(json, key)); }

float BaseData::getFloatValue(Dictionary *json, const char *key) { return str2float(getStringValue(json, key)); }

bool BaseData::getBoolValue(Dictionary *json, const char *key) {
    if (const auto *flag = entry<Boolean>(json, key)) return flag->value();
    const std::string text = getStringValue(json, key);
    return !text.empty() && text != "0" && text != "false";
}
