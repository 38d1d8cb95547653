#include "App/BuildSettings.h"

#include "App/BaseData.h"
#include "App/DataManager.h"

#include <algorithm>
#include <cctype>
#include <cstdlib>
#include <map>

namespace {

struct Setting {
    const char *name, *value;
};

constexpr Setting Defaults[] = {
    {"record_key", "57204916"},
    {"store_key", "MIIBIjANBgkqhkiG9w0BAQEFAAOCAQ8AMIIBCgKCAQEAwlpg0JhgFYykwNclb6yTs+WXSKnvD5BBvn+0rTCrD7t/jrrRpRJIFe"
                  "THvwc2HIs1gkI53757IleXz5v6cBJ2WV+1Ms/0Y3sGu4fO4AFBIj0rw2sRzBCXXn3u9sHqNI6YIWTI9ZurmK8uqlfsR2/KkPVN"
                  "1Z/wm90TG59XvkOfFgjeFFf1If6KCb/0CH8pFEzZio+xtU+bcZbSo8lD5ZhoJ741aLksyRdlLwgOR+kbgm+wTDneA9rY95Q+At"
                  "JZLKq2R8alLKtMPFmKCo5jdkcg5gckZnITtId39//xQVBUHlcwWKN+6BOG7XhWJYXUgGhjLpPraAE8dDQ+btfifZB7DQIDAQAB"},
    {"package_id", "com.brambleoak.plumegrove"},
    {"review_host", "apps.example.com"},
    {"review_id", "1000000001"},
};

using Values = std::map<std::string, std::string, std::less<>>;

std::string fromEnvironment(std::string name) {
    std::transform(name.begin(), name.end(), name.begin(), [](unsigned char c) { return char(std::toupper(c)); });
    const char *value = std::getenv(("PLUMEGROVE_" + name).c_str());
    return value ? value : "";
}

Values load() {
    Values values;
    Dictionary *file = DataManager::instance()->file2Dict("data/build.json");
    for (const auto &setting : Defaults) {
        std::string value = fromEnvironment(setting.name);
        if (value.empty()) value = BaseData::getStringValue(file, setting.name);
        values[setting.name] = value.empty() ? setting.value : value;
    }
    return values;
}

Values &values() {
    static auto *loaded = new Values(load());
    return *loaded;
}

} // namespace

const std::string &BuildSettings::get(std::string_view name) {
    static const std::string none;
    const auto found = values().find(name);
    return found == values().end() ? none : found->second;
}

void BuildSettings::reload() { values() = load(); }
