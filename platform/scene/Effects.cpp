/*
 * Shows nodes through clips, as bars and pies, as fading trails and by way of textures. Clipping
 * nodes and ProgressBar put a push and its pop round their drawing. MotionStreak collects points
 * in update() and turns them into a ribbon in draw(), so it shows nothing until updates have run.
 * RenderTexture owns a blank picture that capture() has the renderer fill and a child sprite
 * shows.
 */
#include "platform/scene/Effects.h"

#include "platform/app/Director.h"
#include "platform/scene/Layer.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {
constexpr float Turn = 2 * std::numbers::pi_v<float>;

// The corners go round the edge, as a convex outline needs; crossing them over would make a bow
// tie.
std::vector<Vec2> box(const Rect &r) { return {{r.x, r.y}, {r.right(), r.y}, {r.right(), r.top()}, {r.x, r.top()}}; }

std::vector<Vec2> mapped(std::vector<Vec2> corners, const Transform &transform) {
    for (Vec2 &corner : corners) corner = transform.apply(corner);
    return corners;
}

// The corners of a stencil that is one plain convex shape; empty for any other.
std::vector<Vec2> plainShape(const Node &stencil) {
    // An empty answer isn't a failure: ClippingNode::visit() then takes the stencil way.
    if (stencil.getChildrenCount() > 0 || !stencil.isVisible()) return {};
    if (const auto *polygon = dynamic_cast<const Polygon *>(&stencil)) return polygon->getCorners();
    if (dynamic_cast<const ColorLayer *>(&stencil))
        return box({0, 0, stencil.getContentSize().width, stencil.getContentSize().height});
    return {};
}
} // namespace

Polygon *Polygon::create(std::vector<Vec2> corners, Color color) {
    if (corners.size() < 3) return nullptr;
    Polygon *polygon = createRef<Polygon>();
    polygon->corners_ = std::move(corners);
    polygon->setColor(color);
    polygon->setOpacity(color.a);
    return polygon;
}

void Polygon::draw(Renderer &renderer, const Transform &transform) {
    Color color = getDisplayedColor();
    color.a = static_cast<std::uint8_t>(getDisplayedOpacity());
    std::vector<Vertex> vertices;
    std::vector<std::uint16_t> indices;
    for (const Vec2 corner : corners_) vertices.push_back({corner.x, corner.y, 0, color, 0, 0});
    // Each corner from the third on closes a triangle with corner 0 and the one before it, so five
    // corners make three triangles.
    for (std::uint16_t i = 2; i < vertices.size(); ++i)
        indices.insert(indices.end(), {0, static_cast<std::uint16_t>(i - 1), i});
    renderer.drawTriangles(nullptr, BlendFunc::Normal, vertices.data(), static_cast<int>(vertices.size()),
                           indices.data(), static_cast<int>(indices.size()), transform);
}

ClippingNode *ClippingNode::create(Node *stencil) {
    ClippingNode *node = createRef<ClippingNode>();
    node->stencil_ = stencil;
    return node;
}

void ClippingNode::visit(Renderer &renderer, const Transform &parent) {
    if (!isVisible()) return;
    if (!stencil_) return Node::visit(renderer, parent);
    const Transform here = parent * getNodeToParentTransform();
    // The outside of a shape isn't convex, so an inverted stencil can't be a plain clip.
    const std::vector<Vec2> shape = inverted_ ? std::vector<Vec2>() : plainShape(*stencil_);
    if (!shape.empty()) {
        renderer.pushClip(mapped(shape, here * stencil_->getNodeToParentTransform()));
        // Gets `parent`, not `here`: visit() expects the transform above the node.
        Node::visit(renderer, parent);
        renderer.popClip();
        return;
    }
    renderer.pushStencil(stencil_, here, inverted_, threshold_);
    Node::visit(renderer, parent);
    renderer.popStencil();
}

void ClippingNode::onEnter() {
    Node::onEnter();
    if (stencil_) stencil_->onEnter();
}

void ClippingNode::onExit() {
    // Leaves in the reverse order of onEnter(): the stencil first, then this node.
    if (stencil_) stencil_->onExit();
    Node::onExit();
}

ClippingRect *ClippingRect::create(Size size) {
    ClippingRect *node = createRef<ClippingRect>();
    node->setContentSize(size);
    return node;
}

void ClippingRect::visit(Renderer &renderer, const Transform &parent) {
    if (!isVisible()) return;
    const Size size = getContentSize();
    renderer.pushClip(mapped(box({0, 0, size.width, size.height}), parent * getNodeToParentTransform()));
    Node::visit(renderer, parent);
    renderer.popClip();
}

ProgressBar *ProgressBar::create(Sprite *sprite) {
    if (!sprite) return nullptr;
    ProgressBar *bar = createRef<ProgressBar>();
    bar->setAnchorPoint({0.5f, 0.5f});
    bar->setContentSize(sprite->getContentSize());
    bar->setColor(sprite->getColor());
    bar->setOpacity(sprite->getOpacity());
    // Set last: until then onLooksChanged() does nothing, so it can't alter the sprite while its
    // looks are being copied.
    bar->sprite_ = sprite;
    return bar;
}

void ProgressBar::setType(Type type) { type_ = type; }
void ProgressBar::setMidpoint(Vec2 point) {
    midpoint_ = {std::clamp(point.x, 0.0f, 1.0f), std::clamp(point.y, 0.0f, 1.0f)};
}
void ProgressBar::setBarChangeRate(Vec2 rate) { changeRate_ = rate; }
void ProgressBar::setReverseDirection(bool on) { reverse_ = on; }
void ProgressBar::setPercentage(float percentage) { percentage_ = std::clamp(percentage, 0.0f, 100.0f); }

// The sprite isn't a child of the bar, so colour and opacity are handed on here.
void ProgressBar::onLooksChanged() {
    if (!sprite_) return;
    sprite_->setColor(getDisplayedColor());
    sprite_->setOpacity(getDisplayedOpacity());
}

void ProgressBar::draw(Renderer &renderer, const Transform &transform) {
    const float share = percentage_ / 100;
    // Written this way round, the test also stops a share that is not a number, which std::clamp
    // lets through.
    if (!(share > 0)) return;
    const auto showPart = [&](const std::vector<Vec2> &part) {
        renderer.pushClip(mapped(part, transform));
        // Drawn with the bar's own transform; the sprite's position and anchor have no say.
        sprite_->draw(renderer, transform);
        renderer.popClip();
    };
    const Size size = getContentSize();
    if (share >= 1) return sprite_->draw(renderer, transform);
    if (type_ == Type::Bar) {
        // The part in sight holds the midpoint in its middle where the picture's ends allow.
        const auto span = [share](float middle, float rate) {
            // Rate 0 keeps the whole side in sight, rate 1 lets it grow with the share. A quarter
            // at rate 1 round the middle 0.5 runs from 0.375 to 0.625; with the middle at 0 it
            // runs from 0 to 0.25.
            const float length = 1 - rate * (1 - share);
            return std::pair(std::clamp(middle - length / 2, 0.0f, std::max(0.0f, 1 - length)), length);
        };
        const auto [x, width] = span(midpoint_.x, changeRate_.x);
        const auto [y, height] = span(midpoint_.y, changeRate_.y);
        return showPart(box({x * size.width, y * size.height, width * size.width, height * size.height}));
    }
    // Clips are convex, so a pie of more than half is shown in two wedges.
    const Vec2 centre{midpoint_.x * size.width, midpoint_.y * size.height};
    // Far enough that the straight edge between two rim points, at most a quarter turn apart,
    // still passes outside the picture's corners.
    const float reach = 4 * (size.width + size.height);
    // 0 points straight up and 0.25 to the right, so the pie grows clockwise unless reversed.
    const auto rim = [&](float turned) {
        const float angle = (reverse_ ? -turned : turned) * Turn;
        return centre + Vec2(std::sin(angle), std::cos(angle)) * reach;
    };
    const int wedges = share > 0.5f ? 2 : 1;
    // A share of 0.75 becomes wedges from 0 to 0.375 and from 0.375 to 0.75.
    const float each = share / static_cast<float>(wedges);
    for (int i = 0; i < wedges; ++i) {
        const float from = each * static_cast<float>(i);
        // The rim point halfway is needed: at half a turn the other three lie on one line.
        showPart({centre, rim(from), rim(from + each / 2), rim(from + each)});
    }
}

MotionStreak *MotionStreak::create(float fadeTime, float minSegment, float stroke, Color color,
                                   std::string_view picture) {
    Texture *texture = TextureCache::load(picture);
    if (!texture) return nullptr;
    MotionStreak *streak = createRef<MotionStreak>();
    streak->texture_ = texture;
    // Kept above zero because draw() divides by it.
    streak->fade_ = std::max(fadeTime, 0.001f);
    streak->minSegment_ = std::max(minSegment, 1.0f);
    streak->stroke_ = stroke;
    streak->setColor(color);
    return streak;
}

// For a node that jumps: otherwise the ribbon would stretch from the old place to the new one.
void MotionStreak::reset() { points_.clear(); }

void MotionStreak::onEnter() {
    Node::onEnter();
    scheduleUpdate();
}

void MotionStreak::update(float dt) {
    for (Point &point : points_) point.left -= dt;
    std::erase_if(points_, [](const Point &point) { return point.left <= 0; });
    const Vec2 head = getPosition();
    // Points are added at the end with full time left, so the oldest is first and the back is the
    // newest. They are in the parent's space, like the position.
    if (points_.empty() || points_.back().place.distance(head) >= minSegment_) points_.push_back({head, fade_});
}

void MotionStreak::draw(Renderer &renderer, const Transform &transform) {
    const std::size_t count = points_.size() + 1; // the head itself is the last point
    if (count < 3) return;
    const auto at = [&](std::size_t i) { return i < points_.size() ? points_[i].place : getPosition(); };
    Color color = getDisplayedColor();
    vertices_.clear();
    indices_.clear();
    Vec2 side;
    for (std::size_t i = 0; i < count; ++i) {
        // The direction at a point runs from its neighbour before to the one after; the two ends
        // use themselves in place of the one they lack.
        const Vec2 way = at(std::min(i + 1, count - 1)) - at(i ? i - 1 : 0);
        // Half a stroke at right angles to the way: for (0, 10) and stroke 8 it is (-4, 0). Where
        // points coincide the last side stays, which avoids dividing by zero.
        if (const float length = way.length(); length > 0) side = Vec2(-way.y, way.x) * (stroke_ / 2 / length);
        // 1 at the head, falling towards 0 as a point runs out of time; it drives both the alpha
        // and v.
        const float fresh = i < points_.size() ? points_[i].left / fade_ : 1;
        color.a = static_cast<std::uint8_t>(fresh * static_cast<float>(getDisplayedOpacity()));
        const Vec2 left = at(i) + side, right = at(i) - side;
        vertices_.push_back({left.x, left.y, 0, color, 0, 1 - fresh});
        vertices_.push_back({right.x, right.y, 0, color, 1, 1 - fresh});
        if (i == 0) continue;
        // Point i owns vertices 2i and 2i + 1. At i = 1 the triangles are 0 1 2 and 1 3 2.
        const auto k = static_cast<std::uint16_t>(i * 2);
        for (const int corner : {k - 2, k - 1, k + 0, k - 1, k + 1, k + 0})
            indices_.push_back(static_cast<std::uint16_t>(corner));
    }
    // The points are already in the parent's space, so the inverse takes the node's own transform
    // out again; otherwise the trail would move along with the node.
    renderer.drawTriangles(texture_, blend_, vertices_.data(), static_cast<int>(vertices_.size()), indices_.data(),
                           static_cast<int>(indices_.size()), transform * getNodeToParentTransform().inverse());
}

RenderTexture *RenderTexture::create(int width, int height) {
    if (width <= 0 || height <= 0) return nullptr;
    // Zeroed bytes, so it is transparent until the first capture(). The buffer has just the size
    // that Texture::create() checks for.
    Texture *texture =
        Texture::create(width, height, std::vector<std::uint8_t>(static_cast<std::size_t>(width) * height * 4));
    RenderTexture *made = createRef<RenderTexture>();
    made->setContentSize(texture->getContentSize());
    made->sprite_ = Sprite::createWithTexture(texture);
    // Puts the sprite's lower-left corner on the node's origin, so that it covers the content
    // size.
    made->sprite_->setAnchorPoint({0, 0});
    made->addChild(made->sprite_);
    return made;
}

void RenderTexture::capture(Node *node, Color clear) {
    // Without a renderer the picture stays as it was.
    if (Renderer *renderer = Director::instance().renderer()) renderer->renderTo(sprite_->getTexture(), node, clear);
}
