#pragma once

#include "App/PropertyData.h"
#include "Scene/VideoRequest.h"
#include "platform/scene/Layer.h"

#include <vector>

class Sprite;

// A small gift box over a level's board. A video opens it.
class ADGiftBox : public Layer {
public:
    // Out of a cleared cell to its place in the top bar, when this build offers one. Both are places in the level.
    static void drop(Node *level, Vec2 from, Vec2 to);

    static ADGiftBox *create() { return createRef<ADGiftBox>(); }
    bool init();
    void onAnimFinished(); // it has arrived: from now on it can be opened
    bool onTouchBegan(const Touch &touch) override;
    static int drawReward(const std::vector<PropertyData> &rewards); // -1: there is none

private:
    void onVideoEnded(bool watched);
    Sprite *lid_ = nullptr; // child
    bool ready_ = false;
    VideoRequest video_{LevelGiftVideo, [this](bool watched) { onVideoEnded(watched); }};
};
