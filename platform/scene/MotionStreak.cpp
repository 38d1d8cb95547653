/*
 * Draws a ribbon through the places a node has passed. Entering the scene schedules update(),
 * which ages the stored points, drops expired ones and records the position once it is far enough
 * from the last; draw() builds a mesh with two vertices per point. Points are kept in the parent's
 * space, so they stay put as the node moves.
 */
#include "platform/scene/MotionStreak.h"

#include "platform/render/Texture.h"

#include <algorithm>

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

void MotionStreak::reset() { points_.clear(); }

void MotionStreak::onEnter() {
    Node::onEnter();
    scheduleUpdate();
}

void MotionStreak::update(float dt) {
    for (Point &point : points_) point.left -= dt;
    std::erase_if(points_, [](const Point &point) { return point.left <= 0; });
    const Vec2 head = getPosition();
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
        const Vec2 way = at(std::min(i + 1, count - 1)) - at(i ? i - 1 : 0);
        // Half the stroke, at right angles to the way from the previous point to the next. When
        // the two coincide the last side is kept, which avoids dividing by zero.
        if (const float length = way.length(); length > 0) side = Vec2(-way.y, way.x) * (stroke_ / 2 / length);
        const float fresh = i < points_.size() ? points_[i].left / fade_ : 1;
        color.a = static_cast<std::uint8_t>(fresh * static_cast<float>(getDisplayedOpacity()));
        const Vec2 left = at(i) + side, right = at(i) - side;
        vertices_.push_back({left.x, left.y, 0, color, 0, 1 - fresh});
        vertices_.push_back({right.x, right.y, 0, color, 1, 1 - fresh});
        if (i == 0) continue;
        const auto k = static_cast<std::uint16_t>(i * 2);
        // Two triangles join this pair of vertices to the previous one: for i = 1 they are 0, 1, 2
        // and 1, 3, 2.
        for (const int corner : {k - 2, k - 1, k + 0, k - 1, k + 1, k + 0})
            indices_.push_back(static_cast<std::uint16_t>(corner));
    }
    // The inverse takes out the node's own transform, which visit() has already multiplied in.
    renderer.drawTriangles(texture_, blend_, vertices_.data(), static_cast<int>(vertices_.size()), indices_.data(),
                           static_cast<int>(indices_.size()), transform * getNodeToParentTransform().inverse());
}
