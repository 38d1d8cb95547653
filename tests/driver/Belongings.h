#pragma once

#include "App/UserModel.h"
#include "Level/WinConditionManager.h"
#include "Progress/Energy/EnergyModel.h"
#include "Store/Purchases/RemoveAdModel.h"

#include <map>
#include <sstream>
#include <string>

// What the player owns for good, by name; and endless energy in seconds, which pass.
using Belongings = std::map<std::string, int>;

inline Belongings belongings() {
    constexpr int MostIds = 16;
    const UserModel *user = UserModel::instance();
    const int level = user->getCurrentLevel();
    Belongings owned{{"gold", user->getHardCurrency()},
                     {"level", level},
                     {"energy", int(EnergyModel::getInstance()->getEnergy())},
                     {"endless energy", EnergyModel::getInstance()->getInfiniteEndTime()},
                     {"no ads", RemoveAdModel::instance()->getRemoveAd()}};
    for (int won = 1; won < level; ++won) owned["stars"] += user->getLevelStar(won);
    for (int id = 0; id <= MostIds; ++id) {
        owned["booster " + std::to_string(id)] = user->getPowerNum(id);
        owned["potion " + std::to_string(id)] = user->getPotionNum(id);
        owned["level booster " + std::to_string(id)] = user->getMapPowerNum(id);
    }
    return owned;
}

// What is less than before, one a line. A few minutes of energy may have passed.
inline std::string missing(const Belongings &before, const Belongings &now) {
    std::ostringstream lines;
    for (const auto &[name, count] : before)
        if (now.at(name) + (name == "endless energy" ? 300 : 0) < count)
            lines << name << ": " << count << " -> " << now.at(name) << '\n';
    return lines.str();
}
