#pragma once

#include "Engine/ShaderSprites.h"

#include <string>

// A piece that is squeezed along a diagonal and vanishes, with a bright flash over it.
class ShapeChange : public Node {
public:
    static ShapeChange *create(const std::string &picture, int kind, bool withFlash); // kinds 1 to 4
    bool init(const std::string &picture, int kind, bool withFlash);
    void playShapeChangeAnimation(); // 0.28 s; whoever made it removes it

private:
    int kind_ = 0;
    Node *inner_ = nullptr, *outer_ = nullptr; // turn against each other, so that the picture stays upright
    HsvSprite *flash_ = nullptr;
};
