#pragma once

#include "platform/scene/Node.h"

// Arrows that bob over a cell and tell which lines it will clear.
class BoostArrow : public Node {
public:
    enum Kind { UpAndDown, LeftAndRight, AllFour };
    static BoostArrow *create(int kind, bool centred); // null for other kinds
    // Centred ones lie about the middle of a cell whose corner is the node's place.
    bool init(int kind, bool centred);
};
