#pragma once

#include "platform/scene/Sprite.h"

// What a node tree looked like, as a picture. Without a screen it stays empty.
class RenderTexture : public Node {
public:
    static RenderTexture *create(int width, int height);
    void capture(Node *node, Color clear = {0, 0, 0, 0});
    Sprite *getSprite() const { return sprite_; }

private:
    RefPtr<Sprite> sprite_;
};
