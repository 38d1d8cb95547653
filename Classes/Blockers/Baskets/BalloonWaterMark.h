#pragma once

#include "platform/scene/Node.h"

#include <vector>

class Skeleton;

// The splashes of a basket's balloons, hidden until theirs bursts.
class BalloonWaterMark : public Node {
public:
    static BalloonWaterMark *create();
    bool init();
    void addWaterMark(int color, Vec2 world);
    void playBombAnimation(int index);

private:
    std::vector<Skeleton *> splashes_; // children, by balloon; null: that one has none
};
