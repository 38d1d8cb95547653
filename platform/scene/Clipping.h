#pragma once

#include "platform/base/Geometry.h"
#include "platform/scene/Node.h"

#include <vector>

// Outlines for Renderer::pushClip.
std::vector<Vec2> cornersOf(const Rect &box);
std::vector<Vec2> mapped(std::vector<Vec2> corners, const Transform &transform);

// A convex shape of one colour, in the node's own space. As a stencil it costs no draws.
class Polygon : public Node {
public:
    static Polygon *create(std::vector<Vec2> corners, Color color = Color::White);
    const std::vector<Vec2> &getCorners() const { return corners_; }
    void draw(Renderer &renderer, const Transform &transform) override;
    std::string describe() const override { return "Polygon"; }

private:
    std::vector<Vec2> corners_;
};

// Shows its children only where the stencil draws (or where it doesn't, inverted).
class ClippingNode : public Node {
public:
    static ClippingNode *create(Node *stencil = nullptr);
    void setStencil(Node *stencil) { stencil_ = stencil; }
    Node *getStencil() const { return stencil_; }
    void setInverted(bool on) { inverted_ = on; }
    void setAlphaThreshold(float threshold) { threshold_ = threshold; } // 0..1; 1 ignores alpha
    void visit(Renderer &renderer, const Transform &parent) override;
    void onEnter() override;
    void onExit() override;

private:
    RefPtr<Node> stencil_;
    bool inverted_ = false;
    float threshold_ = 1;
};

// Cuts its children to its own rectangle.
class ClippingRect : public Node {
public:
    static ClippingRect *create(Size size);
    void visit(Renderer &renderer, const Transform &parent) override;
};
