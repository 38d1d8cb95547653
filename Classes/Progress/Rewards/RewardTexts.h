#pragma once

#include "App/PropertyData.h"

#include <string>

// How much of a good there is: "X5"; hours of unlimited energy are "+2h".
std::string amountText(const PropertyData &good, const std::string &before, const std::string &beforeHours = "");
// The same beside a good that is offered: "200" gold, "x3" boosters, "2h".
std::string offeredAmountText(const PropertyData &good);
