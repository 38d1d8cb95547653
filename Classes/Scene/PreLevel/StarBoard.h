#pragma once

#include "platform/scene/Node.h"

#include <vector>

class Sprite;

// The stars that a level has brought so far, placed by the middle one.
class StarBoard : public Node {
public:
    static StarBoard *create();
    bool init();
    void updateContent(int stars);
    std::vector<Sprite *> getStarSprites() const { return stars_; }

private:
    std::vector<Sprite *> stars_; // children
};
