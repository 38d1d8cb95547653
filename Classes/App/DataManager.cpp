#include "App/DataManager.h"

#include "App/Boxed.h"
#include "App/SingletonTemplate.h"
#include "App/Utils.h"
#include "platform/base/Files.h"

#include <jansson.h>

#include <cstdlib>
#include <memory>

namespace {

struct JsonRelease {
    void operator()(json_t *json) const { json_decref(json); }
};
using JsonPtr = std::unique_ptr<json_t, JsonRelease>;

std::string write(json_t *json) {
    const JsonPtr owner(json);
    const std::unique_ptr<char, decltype(&std::free)> text(
        json_dumps(json, JSON_COMPACT | JSON_PRESERVE_ORDER | JSON_ENCODE_ANY), &std::free);
    return text ? text.get() : "";
}

} // namespace

DataManager *DataManager::instance() { return SingletonTemplate<DataManager>::getInstance(); }

Dictionary *DataManager::file2Dict(std::string_view name) {
    const auto text = Files::read(name);
    return text ? dynamic_cast<Dictionary *>(dataStream2Dict(*text)) : nullptr;
}

Dictionary *DataManager::writableOrAsset(std::string_view name, std::string_view folder) {
    if (auto *own = file2Dict(Files::writableDir() + std::string(name))) return own;
    return file2Dict(std::string(folder) + std::string(name));
}

Ref *DataManager::dataStream2Dict(const char *bytes, std::size_t size) {
    const std::string text(bytes, size); // read up to the first zero byte
    const JsonPtr json(json_loads(text.c_str(), 0, nullptr));
    return parseJsonT(json.get());
}

Ref *DataManager::parseJsonT(json_t *json) {
    if (!json) return nullptr;
    switch (json_typeof(json)) {
    case JSON_OBJECT: return parseJsonObject(json);
    case JSON_ARRAY: return parseJsonArray(json);
    case JSON_STRING: return Text::create(json_string_value(json));
    case JSON_INTEGER: return Text::create(num2str(static_cast<long long>(json_integer_value(json))));
    case JSON_REAL: return Text::create(std::to_string(json_real_value(json)));
    case JSON_TRUE: return Text::create("1");
    case JSON_FALSE: return Text::create("0");
    default: return Text::create("");
    }
}

Dictionary *DataManager::parseJsonObject(json_t *json) {
    auto *dictionary = Dictionary::create();
    const char *key;
    json_t *value;
    json_object_foreach(json, key, value) {
        if (*key) dictionary->set(key, parseJsonT(value));
    }
    return dictionary;
}

Array *DataManager::parseJsonArray(json_t *json) {
    auto *array = Array::create();
    std::size_t index;
    json_t *value;
    json_array_foreach(json, index, value) array->add(parseJsonT(value));
    return array;
}

json_t *DataManager::object2Json(Ref *value) {
    if (!value) return json_object();
    if (auto *dictionary = dynamic_cast<Dictionary *>(value)) return dict2Json(dictionary);
    if (auto *array = dynamic_cast<Array *>(value)) return array2Json(array);
    if (auto *text = dynamic_cast<Text *>(value)) return json_string(text->value().c_str());
    if (auto *integer = dynamic_cast<Integer *>(value)) return json_integer(integer->value());
    if (auto *real = dynamic_cast<Real *>(value)) return json_real(real->value());
    if (auto *boolean = dynamic_cast<Boolean *>(value)) return json_boolean(boolean->value());
    if (dynamic_cast<Null *>(value)) return json_null();
    return nullptr;
}

json_t *DataManager::dict2Json(Dictionary *dictionary) {
    json_t *json = json_object();
    if (!dictionary) return json;
    for (const auto &[key, value] : *dictionary) json_object_set_new(json, key.c_str(), object2Json(value));
    return json;
}

json_t *DataManager::array2Json(Array *array) {
    json_t *json = json_array();
    if (!array) return json;
    for (const auto &value : *array) json_array_append_new(json, object2Json(value));
    return json;
}

std::string DataManager::dict2String(Dictionary *dictionary) { return write(dict2Json(dictionary)); }

std::string DataManager::array2String(Array *array) { return array ? write(array2Json(array)) : ""; }

std::string DataManager::dict2FlatJson(Ref *value) { return write(object2Json(value)); }
