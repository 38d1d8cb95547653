#pragma once

#include "App/PropertyData.h"
#include "App/Utils.h"

#include <string>

// How much of a good there is: "X5"; hours of unlimited energy are "+2h".
inline std::string amountText(const PropertyData &good, const std::string &before,
                              const std::string &beforeHours = "") {
    return good.isUnlimitedEnergy() ? beforeHours + num2str(good.getNum()) + "h" : before + num2str(good.getNum());
}
