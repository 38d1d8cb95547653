/*
 * Writes amounts as text; hours of unlimited energy take their own prefix and an "h", so offered
 * hours, given no prefix, read "2h" even where boosters get an "x".
 */
#include "Progress/Rewards/RewardTexts.h"

#include "App/Utils.h"

std::string amountText(const PropertyData &good, const std::string &before, const std::string &beforeHours) {
    return good.isUnlimitedEnergy() ? beforeHours + num2str(good.getNum()) + "h" : before + num2str(good.getNum());
}

std::string offeredAmountText(const PropertyData &good) {
    switch (good.getType()) {
    case PropertyPower:
    case PropertyMapPower:
    case PropertyUnlimitedMapPower: return amountText(good, "x");
    default: return amountText(good, "");
    }
}
