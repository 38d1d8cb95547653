/*
 * Collects convex polygons as indexed triangles and cuts them on the CPU, so that a change of clip
 * needs no new batch. start resets everything to the area's four edges and one empty mask.
 * setBatch must come before add, because add appends to the last batch. pushClip and popClip stack
 * further edges on those four, and a polygon is cut by all of them, so nested clips narrow each
 * other.
 */
#include "platform/render/Recording.h"

namespace {
// z is taken over, not mixed: it holds flags and a page number, the same for all corners of a
// polygon.
Vertex between(const Vertex &from, const Vertex &to, float t) {
    const auto part = [t](float a, float b) { return a + (b - a) * t; };
    const auto tone = [&](std::uint8_t a, std::uint8_t b) { return static_cast<std::uint8_t>(part(a, b) + 0.5f); };
    return {part(from.x, to.x),
            part(from.y, to.y),
            from.z,
            {tone(from.color.r, to.color.r), tone(from.color.g, to.color.g), tone(from.color.b, to.color.b),
             tone(from.color.a, to.color.a)},
            part(from.u, to.u),
            part(from.v, to.v)};
}
} // namespace

void Recording::start(Size area) {
    size = area;
    vertices.clear();
    indices.clear();
    batches.clear();
    clips_.clear();
    masks.assign(1, {});
    edges_ = {{1, 0, 0}, {-1, 0, area.width}, {0, 1, 0}, {0, -1, area.height}};
}

void Recording::setBatch(unsigned texture, BlendFunc blend, Program *program, const Uniforms *uniforms) {
    static const Uniforms none;
    const Uniforms &values = uniforms ? *uniforms : none;
    const Mask &mask = masks.back();
    // What was clipped away entirely mustn't part its neighbours.
    while (!batches.empty() && !batches.back().clearsStencil && !batches.back().count) batches.pop_back();
    if (!batches.empty()) {
        const Batch &last = batches.back();
        if (!last.clearsStencil && last.texture == texture && last.program == program && last.blend == blend &&
            last.mask == mask && last.uniforms == values)
            return;
    }
    batches.push_back({texture, program, blend, values, mask, false, indices.size(), 0});
}

// Makes a fan around the first corner: five corners give 0-1-2, 0-2-3 and 0-3-4. That is right
// only for convex polygons.
void Recording::addWhole(const Vertex *corners, int count) {
    const auto base = static_cast<std::uint32_t>(vertices.size());
    vertices.insert(vertices.end(), corners, corners + count);
    for (std::uint32_t i = 2; i < static_cast<std::uint32_t>(count); ++i)
        indices.insert(indices.end(), {base, base + i - 1, base + i});
    batches.back().count = indices.size() - batches.back().first;
}

bool Recording::isOnScreen(const Vertex *corners, int count) const {
    bool outside = false; // without branches: nearly all are inside
    for (int i = 0; i < count; ++i)
        outside |= (corners[i].x < 0) | (corners[i].x > size.width) | (corners[i].y < 0) | (corners[i].y > size.height);
    return !outside;
}

// With no clip the test against the area is enough. Otherwise a first pass over the edges drops a
// polygon that lies wholly beyond one of them and keeps uncut what is inside all; only the rest is
// cut, edge by edge.
void Recording::add(const Vertex *corners, int count) {
    if (clips_.empty() && isOnScreen(corners, count)) return addWhole(corners, count);
    bool whole = true;
    for (const Edge &edge : edges_) {
        int inside = 0;
        for (int i = 0; i < count; ++i) inside += edge.inside(corners[i]) >= 0;
        if (!inside) return;
        whole = whole && inside == count;
    }
    if (whole) return addWhole(corners, count);
    polygon_.assign(corners, corners + count);
    for (const Edge &edge : edges_) {
        clipped_.clear();
        for (std::size_t i = 0; i < polygon_.size(); ++i) {
            const Vertex &from = polygon_[i], &to = polygon_[(i + 1) % polygon_.size()];
            const float a = edge.inside(from), b = edge.inside(to);
            if (a >= 0) clipped_.push_back(from);
            // The signed distances give the crossing: a = 3 and b = -1 put it at t = 3 / 4 of the
            // way. One is negative and the other isn't, so a - b can't be 0.
            if ((a >= 0) != (b >= 0)) clipped_.push_back(between(from, to, a / (a - b)));
        }
        polygon_.swap(clipped_);
        if (polygon_.size() < 3) return;
    }
    addWhole(polygon_.data(), static_cast<int>(polygon_.size()));
}

void Recording::pushClip(const std::vector<Vec2> &convex) {
    clips_.push_back(edges_.size());
    float area = 0; // its sign tells which way the corners run
    const std::size_t count = convex.size();
    for (std::size_t i = 0; i < count; ++i) {
        const Vec2 a = convex[i], b = convex[(i + 1) % count];
        area += a.x * b.y - b.x * a.y;
    }
    // A list without corners ends here too.
    if (area == 0) return edges_.push_back({0, 0, -1}); // lets nothing through
    const float way = area > 0 ? 1.0f : -1.0f;
    for (std::size_t i = 0; i < count; ++i) {
        const Vec2 a = convex[i], side = (convex[(i + 1) % count] - a) * way;
        // Once way has evened out the direction, inside is to the left of each side. The side from
        // (10, 0) to (10, 5) gives -5x + 50 >= 0, so x up to 10 passes. Lengths aren't normalised,
        // since only signs and ratios are used. A repeated corner has no direction and is skipped.
        if (side != Vec2()) edges_.push_back({-side.y, side.x, side.y * a.x - side.x * a.y});
    }
}

void Recording::popClip() {
    if (clips_.empty()) return;
    edges_.resize(clips_.back());
    clips_.pop_back();
}
