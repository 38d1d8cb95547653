#pragma once

#include "platform/scene/Node.h"

// Stars that circle the board while a booster waits for its target.
class BoardRoundingSquare : public Node {
public:
    static BoardRoundingSquare *create(float width, float height);
    bool init(float width, float height);
    static float getRandomScale();
    void disappearGradually();

private:
    Node *stars_ = nullptr; // child
};
