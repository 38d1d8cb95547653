#pragma once

#include "platform/scene/Node.h"

#include <string>

class ParticleSystem;

// A drop of juice that draws a trail behind it.
class LemonJuice : public Node {
public:
    static LemonJuice *create(const std::string &head, Vec2 anchor, float seconds);
    bool init(const std::string &head, Vec2 anchor, float seconds);
    using Node::setPosition;
    void setPosition(Vec2 position) override;
    void setHeight(int z); // its trail lies just above it

private:
    RefPtr<ParticleSystem> tail_; // beside this node, so that it stays where it was drawn
};
