#pragma once

#include "App/PropertyData.h"

#include <vector>

class Node;

// Pictures and amounts of what a window offers, in a row in the middle of its frame, with a plus between them.
void addOfferedGoods(Node *frame, const std::vector<PropertyData> &goods);
