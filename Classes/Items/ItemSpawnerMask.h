#pragma once

#include "platform/scene/Clipping.h"

// Shows a falling item's picture only inside one cell, so that it slides into or out of a portal.
class ItemSpawnerMask : public ClippingNode {
public:
    static ItemSpawnerMask *create(int direction); // 0 down, 1 left, 2 up, else right
    bool init(int direction);
    void beginWithItem(Node *image, Vec2 startWorld, Vec2 endWorld);
    bool updateItemPos(Vec2 world); // true once the picture has reached the end

private:
    int direction_ = 0;
    Vec2 end_;
};
