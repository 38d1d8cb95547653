#pragma once

#include "platform/render/Renderer.h"
#include "platform/scene/Node.h"
#include "platform/scene/Sprite.h"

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

// A picture shown by percentage: as a pie that starts at the top and runs clockwise about the midpoint, or as
// a bar that grows away from the midpoint along the axes whose change rate is 1.
class ProgressBar : public Node {
public:
    enum class Type { Radial, Bar };
    static ProgressBar *create(Sprite *sprite);
    void setType(Type type);
    void setMidpoint(Vec2 point); // 0..1
    void setBarChangeRate(Vec2 rate);
    void setReverseDirection(bool on);
    void setPercentage(float percentage); // 0..100
    float getPercentage() const { return percentage_; }
    Sprite *getSprite() const { return sprite_; }
    void draw(Renderer &renderer, const Transform &transform) override;
    std::string describe() const override { return "ProgressBar"; }

protected:
    void onLooksChanged() override;

private:
    RefPtr<Sprite> sprite_;
    Type type_ = Type::Radial;
    Vec2 midpoint_{0.5f, 0.5f}, changeRate_{1, 1};
    bool reverse_ = false;
    float percentage_ = 0;
};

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

// What a node tree looked like, as a picture. Without a screen it stays empty.
class RenderTexture : public Node {
public:
    static RenderTexture *create(int width, int height);
    void capture(Node *node, Color clear = {0, 0, 0, 0});
    Sprite *getSprite() const { return sprite_; }

private:
    RefPtr<Sprite> sprite_;
};
