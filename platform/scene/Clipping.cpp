/*
 * Limits what a node and its children draw to a shape. Each visit() brings the outline through the
 * transforms, pushes a clip, draws the subtree and pops the clip again; clips nest, so a push
 * without its pop would cut whatever is drawn next. A lone polygon or colour layer goes to
 * pushClip(), other stencils and all inverted ones to pushStencil().
 */
#include "platform/scene/Clipping.h"

#include "platform/render/Renderer.h"
#include "platform/scene/Layer.h"

namespace {
// The corners of a stencil that is one plain convex shape; empty for any other.
std::vector<Vec2> plainShape(const Node &stencil) {
    // Children could draw outside the outline, and a hidden stencil draws nothing, so neither is
    // described by its corners.
    if (stencil.getChildrenCount() > 0 || !stencil.isVisible()) return {};
    if (const auto *polygon = dynamic_cast<const Polygon *>(&stencil)) return polygon->getCorners();
    // Matches subclasses as well: whatever they draw, they clip to their content rectangle.
    if (dynamic_cast<const ColorLayer *>(&stencil))
        return cornersOf({0, 0, stencil.getContentSize().width, stencil.getContentSize().height});
    return {};
}
} // namespace

std::vector<Vec2> cornersOf(const Rect &box) {
    return {{box.x, box.y}, {box.right(), box.y}, {box.right(), box.top()}, {box.x, box.top()}};
}

std::vector<Vec2> mapped(std::vector<Vec2> corners, const Transform &transform) {
    for (Vec2 &corner : corners) corner = transform.apply(corner);
    return corners;
}

Polygon *Polygon::create(std::vector<Vec2> corners, Color color) {
    // Fewer than three corners enclose nothing. That the shape is convex isn't checked, though the
    // fan in draw() relies on it.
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
    // A fan round corner 0: four corners give 0 1 2 and 0 2 3.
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
    const std::vector<Vec2> shape = inverted_ ? std::vector<Vec2>() : plainShape(*stencil_);
    if (!shape.empty()) {
        // The stencil is no child of this node, so its own transform is multiplied in here.
        renderer.pushClip(mapped(shape, here * stencil_->getNodeToParentTransform()));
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
    // For the same reason it has to be told by hand that it enters and leaves.
    if (stencil_) stencil_->onEnter();
}

void ClippingNode::onExit() {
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
    // All four corners are mapped, so a turned node clips to a turned rectangle.
    renderer.pushClip(mapped(cornersOf({0, 0, size.width, size.height}), parent * getNodeToParentTransform()));
    Node::visit(renderer, parent);
    renderer.popClip();
}
