/*
 * Holds the fixed tables of in-level and pre-level boosters and finds their rows by id. init must
 * fill the tables before a lookup can succeed. Lookups walk the table and hand out pointers into
 * it, so nothing is copied and the model keeps ownership.
 */
#include "App/PowerModel.h"

#include "App/SingletonTemplate.h"

PowerModel *PowerModel::instance() { return SingletonTemplate<PowerModel>::getInstance(); }

bool PowerModel::init() {
    // Ids have gaps, with no 5 or 7, so a row's position says nothing about its id. The last
    // number is the consume threshold.
    gamePowers_ = {
        {0, "lock", "Icon/power_lock.png", 20},
        {1, "spoon", "Icon/power_spoon.png", 20},
        {2, "plus_one", "Icon/power_juice.png", 20},
        {3, "cross_bomb", "Icon/power_bomb.png", 20},
        {4, "storm", "Icon/power_bangbang.png", 20},
        {6, "step_five", "Icon/power_add5.png", 20},
        {8, "dragon_energy", "Icon/power_dragon_energy.png", 20},
        {14, "glove", "Icon/power_glove.png", 20},
    };
    // These ids are counted apart from those above: 4 is "lock" here but "storm" there. The last
    // two numbers are the bean cost and the unlock level.
    mapPowers_ = {
        {3, "step_three", "Icon/power_add3.png", "Icon/add3_big.png", 0, 0},
        {1, "random_cross", "Icon/boost_cross_small.png", "Icon/boost_cross.png", 0, 0},
        {2, "temp_rainbow", "Icon/rainbow_small.png", "Icon/rainbow_big.png", 0, 0},
        {4, "lock", "Icon/power_lock.png", "Icon/power_lock.png", 0, 0},
        {5, "step_one", "Icon/power_add1.png", "Icon/power_add1.png", 0, 100000}, // never unlocked
        {6, "one_life", "Icon/middle_potion.png", "Icon/middle_potion.png", 0, 0},
        {7, "row_boost", "Icon/boost_horizontal.png", "Icon/boost_horizontal.png", 0, 0},
        {8, "column_boost", "Icon/boost_upright.png", "Icon/boost_upright.png", 0, 0},
        {9, "line_and_bomb", "Icon/map_power_line_and_bomb.png", "Icon/map_power_line_and_bomb.png", 400, 0},
        {10, "row_item", "Icon/map_power_row.png", "Icon/map_power_row.png", 200, 0},
        {11, "column_item", "Icon/map_power_column.png", "Icon/map_power_column.png", 200, 0},
        {12, "bomb_item", "Icon/map_power_bomb.png", "Icon/map_power_bomb.png", 200, 0},
        {13, "storm_item", "Icon/map_power_storm_item.png", "Icon/map_power_storm_item.png", 300, 0},
        {14, "double_plane", "Icon/map_power_double_plane.png", "Icon/map_power_double_plane.png", 400, 0},
        {15, "plane", "Icon/map_power_plane.png", "Icon/map_power_plane.png", 380, 0},
    };
    return true;
}

// The pointer goes straight into the vector, so it holds only until init assigns the list again.
const GamePowerData *PowerModel::getGamePowerData(int id) const {
    for (const auto &power : gamePowers_)
        if (power.getPowerID() == id) return &power;
    return nullptr;
}

// Takes a map power id; an in-level id may find an unrelated row instead of null.
const MapPowerData *PowerModel::getMapPowerData(int id) const {
    for (const auto &power : mapPowers_)
        if (power.getMapPowerID() == id) return &power;
    return nullptr;
}
