#pragma once

#include "platform/render/Renderer.h"

// What the stencil buffer lets through, or what is being written to it.
struct Mask {
    int test = 0;  // bits that must be set
    int write = 0; // the bit that a stencil is drawing, or that is cleared
    bool inverted = false;
    float threshold = 0;
    bool operator==(const Mask &) const = default;
};

struct Batch {
    unsigned texture = 0; // 0: the pages, which may grow before the frame is drawn
    RefPtr<Program> program;
    BlendFunc blend;
    Uniforms uniforms;
    Mask mask;
    bool clearsStencil = false;
    std::size_t first = 0, count = 0; // indices
};

// All that was drawn since the last flush, onto the window or into a texture: clipped, and in as few batches as can be.
class Recording {
public:
    void start(Size area);
    void setBatch(unsigned texture, BlendFunc blend, Program *program, const Uniforms *uniforms);
    void add(const Vertex *corners, int count); // what the clips leave of a convex polygon, to the last batch
    void pushClip(const std::vector<Vec2> &convex);
    void popClip();

    Size size;
    std::vector<Vertex> vertices;
    std::vector<std::uint32_t> indices;
    std::vector<Batch> batches;
    std::vector<Mask> masks{Mask()};

private:
    // The half-plane a x + b y + c >= 0.
    struct Edge {
        float a, b, c;
        float inside(const Vertex &v) const { return a * v.x + b * v.y + c; }
    };
    bool isOnScreen(const Vertex *corners, int count) const;
    void addWhole(const Vertex *corners, int count);

    std::vector<Edge> edges_;
    std::vector<std::size_t> clips_;        // where each clip's edges begin
    std::vector<Vertex> polygon_, clipped_; // kept for their room
};
