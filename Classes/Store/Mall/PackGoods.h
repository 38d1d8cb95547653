#pragma once

#include "App/PropertyData.h"

#include <vector>

class Node;

// A pack's goods on two boards over its row: gold among the boosters for a level; those to take along and energy.
void addPackGoods(Node *row, const std::vector<PropertyData> &goods);
