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
    {"store_key", "MIIBIjANBgkqhkiG9w0BAQEFAAOCAQ8AMIIBCgKCAQEA"
                  "placeholderNoRealKeyplaceholderNoRealKeyplaceholderNoRealKeyplaceholderNoRealKey"
                  "placeholderNoRealKeyplaceholderNoRealKeyplaceholderNoRealKeyplaceholderNoRealKey"
                  "placeholderNoRealKeyplaceholderNoRealKeyplaceholderNoRealKeyplaceholderNoRealKey"
                  "placeholderNoRealKeyplaceholderNoRealKeyplaceholderNoRealKeyplaceholderNoRealKey"
                  "placeholderNoRealKeyxwIDAQAB"},
    {"package_id", "com.brambleoak.plumegrove"},
    {"review_host", "apps.example.com"},
    {"review_id", "1000000001"},
    {"ads_unityads", "4039152"},
    {"ads_vungle", "e07f3a18b2d95c46f0a1e37d,PLUME_GROVE-4702316"},
    {"ads_adcolony", "4f1d09b3a6e25c71d0,b07e4c1a96d05fe71c"},
    {"ads_inmobi", "0b3c7e15a94d28f60e1ba37c52d94f08,2736051847362"},
    {"ads_mediation", "5163047291846175/2718046395,5163047291846175/3902615847,"
                      "5163047291846175/6284019573,5163047291846175/9150362748"},
    {"ads_mediation_61", "5163047291846175/6120483917,5163047291846175/8451027364,,5163047291846175/5073926481"},
    {"ads_mediation_other", "5163047291846175/4067193582,5163047291846175/8306215947,,5163047291846175/5629074183"},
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
