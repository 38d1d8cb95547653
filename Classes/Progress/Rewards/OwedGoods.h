#pragma once

#include "App/PropertyData.h"

#include <vector>

// Goods that are won, though a window has yet to hand them out, or taken along into a level that has yet to get them.
// They are owed in the save that wins or takes them, and settled once they have arrived: after a sudden death in
// between, the next visit to the map pays.
class OwedGoods {
public:
    static void owe(const std::vector<PropertyData> &goods);
    static void settle(const std::vector<PropertyData> &goods); // paid, or left behind
    static std::vector<PropertyData> all();
    static void pay(); // shows and credits them
};
