#pragma once

#include "platform/base/Containers.h"

#include <string>
#include <string_view>

struct json_t;

// JSON files and texts as dictionaries and arrays, in which every scalar is Text, and back.
class DataManager {
public:
    static DataManager *instance();

    Dictionary *file2Dict(std::string_view name);              // null unless the top level is an object
    Ref *dataStream2Dict(const char *bytes, std::size_t size); // dictionary or array; null when no JSON
    Ref *dataStream2Dict(std::string_view text) { return dataStream2Dict(text.data(), text.size()); }
    // The writable folder's copy, else the asset under `folder`.
    Dictionary *writableOrAsset(std::string_view name, std::string_view folder = "data/");

    std::string dict2String(Dictionary *dictionary); // compact, in order; "" when it can't be written
    std::string array2String(Array *array);          // "" for null
    std::string dict2FlatJson(Ref *value);

    Ref *parseJsonT(json_t *json);
    Dictionary *parseJsonObject(json_t *json);
    Array *parseJsonArray(json_t *json);
    json_t *object2Json(Ref *value); // new values, the caller's to release; null: leave it out
    json_t *dict2Json(Dictionary *dictionary);
    json_t *array2Json(Array *array);
};
