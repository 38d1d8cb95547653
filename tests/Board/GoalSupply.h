#pragma once

#include <map>
#include <string>

class Board;

// What the map still holds for each goal that obstacles count for, together with what it has got. With goals for all of
// them (allGoals, for the level's "targets") this never becomes less: nothing leaves the board uncounted.
std::string allGoals();
std::map<int, int> goalSupply(const Board &board); // by the goal's code
