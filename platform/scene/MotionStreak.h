#pragma once

#include "platform/render/Renderer.h"
#include "platform/scene/Node.h"

#include <cstdint>
#include <string_view>
#include <vector>

// A fading ribbon behind a moving point; it lies in the parent's space. The picture's top is at the head.
// Null when the picture is missing.
class MotionStreak : public Node {
public:
    static MotionStreak *create(float fadeTime, float minSegment, float stroke, Color color, std::string_view picture);
    void setBlendFunc(BlendFunc blend) { blend_ = blend; }
    void reset();
    void onEnter() override;
    void update(float dt) override;
    void draw(Renderer &renderer, const Transform &transform) override;
    std::string describe() const override { return "MotionStreak"; }

private:
    struct Point {
        Vec2 place;
        float left;
    };
    RefPtr<Texture> texture_;
    std::vector<Point> points_; // oldest first
    std::vector<Vertex> vertices_;
    std::vector<std::uint16_t> indices_;
    BlendFunc blend_;
    float fade_ = 0, minSegment_ = 0, stroke_ = 0;
};
