#pragma once

#include "platform/base/Containers.h"

#include <map>
#include <string>

// Base of records read from JSON dictionaries. The getters take a null dictionary too and give
// null, "", 0 or false for what is missing or of another kind.
class BaseData : public Ref {
public:
    virtual bool initWithJson(Dictionary *json) { return json != nullptr; }
    virtual bool initWithCSV(const std::map<std::string, std::string> &) { return true; }

    static Dictionary *getDictionary(Dictionary *json, const char *key);
    static Array *getArray(Dictionary *json, const char *key);
    static Text *getCCString(Dictionary *json, const char *key); // never null
    static std::string getStringValue(Dictionary *json, const char *key);
    static int getIntValue(Dictionary *json, const char *key);
    static long long getLLongValue(Dictionary *json, const char *key);
    static float getFloatValue(Dictionary *json, const char *key);
    static bool getBoolValue(Dictionary *json, const char *key); // "", "0" and "false" are false
};
