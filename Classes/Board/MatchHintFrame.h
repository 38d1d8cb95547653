#pragma once

#include "platform/scene/Node.h"

#include <vector>

// A glowing outline around the cells of a hinted match.
class MatchHintFrame : public Node {
public:
    // Unless the cells are final, the outline shows them as they will be after the swap.
    static MatchHintFrame *create(const std::vector<Vec2> &cells, Vec2 source, Vec2 destination, bool cellsAreFinal);
    bool init(std::vector<Vec2> cells, Vec2 source, Vec2 destination, bool cellsAreFinal);
};
