#pragma once

#include "platform/base/Geometry.h"
#include "platform/base/Ref.h"

#include <array>
#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

class Node;
class Texture;

// Blend factors carry OpenGL's numbers, as particle files do.
struct BlendFunc {
    int source = 770, destination = 771;
    constexpr bool operator==(const BlendFunc &) const = default;
    static const BlendFunc Normal, Additive, Premultiplied;
};
inline constexpr BlendFunc BlendFunc::Normal{770, 771};
inline constexpr BlendFunc BlendFunc::Additive{770, 1};
inline constexpr BlendFunc BlendFunc::Premultiplied{1, 771};

struct Vertex {
    float x = 0, y = 0, z = 0;
    Color color;
    float u = 0, v = 0;
};
struct Quad {
    Vertex topLeft, bottomLeft, topRight, bottomRight;
};
static_assert(sizeof(Quad) == 96);

// A fragment program over the standard vertex program, in GLSL ES 1.00. Its text declares what it uses of
//   varying vec4 v_color;  varying vec2 v_texCoord;  uniform sampler2D u_texture;
// and writes a colour that isn't premultiplied. v_texCoord runs over the picture's own texture. A vertex
// program of its own gets a_position (vec4), a_color, a_texCoord and u_matrix. Compiled when it is loaded or first
// drawn; a program that fails is reported in the log once and draws as the standard one.
class Program : public Ref {
public:
    static Program *standard();
    static Program *grey();
    static Program *create(std::string fragment);
    static Program *create(std::string vertex, std::string fragment);
    static Program *load(std::string_view fragmentAsset); // cached by name; null when missing

private:
    friend class Renderer;
    std::string vertex_, fragment_;
    unsigned renderer_ = 0, glName_ = 0; // the renderer that compiled it; name 0: failed
};

// Values for a program's uniforms: one to four floats each.
using Uniforms = std::map<std::string, std::vector<float>, std::less<>>;

// Collects quads and sends them in as few draws as texture, program and blend allow. Small pictures share
// one texture of large pages, and normal, additive and grey ones share a draw, so none of them has to be sorted or
// batched by the caller. Without initGL it counts and draws nothing.
class Renderer {
public:
    Renderer();
    ~Renderer();
    Renderer(const Renderer &) = delete;
    Renderer &operator=(const Renderer &) = delete;
    bool initGL(); // needs a current context

    void beginFrame(Size designSize, Size frameSize, Color clear = Color::Black);
    void endFrame();

    // A null texture is plain white.
    void drawQuads(Texture *texture, BlendFunc blend, const Quad *quads, int count, const Transform &transform,
                   Program *program = nullptr, const Uniforms *uniforms = nullptr);
    // Any triangles: particles, warped grids, motion streaks, skeleton meshes.
    void drawTriangles(Texture *texture, BlendFunc blend, const Vertex *vertices, int vertexCount,
                       const std::uint16_t *indices, int indexCount, const Transform &transform,
                       Program *program = nullptr, const Uniforms *uniforms = nullptr);

    // Clips to a rectangle or a convex polygon (design units). Costs no draws. Nested clips cut each other.
    void pushClip(const Rect &world);
    void pushClip(const std::vector<Vec2> &convex);
    void popClip();
    // Clips to what the stencil node draws, up to eight deep. Threshold 1 ignores alpha.
    void pushStencil(Node *stencil, const Transform &parent, bool inverted, float alphaThreshold);
    void popStencil();

    // Pictures and programs are taken up when they are first drawn, or here, ahead of that.
    void hold(Texture &texture);
    void hold(Program &program);
    void letGo(Texture &texture); // between frames; it comes back when it is drawn again
    unsigned context() const;     // another number after each initGL; 0 without

    // Draws a node tree into a texture, a unit a pixel.
    void renderTo(Texture *target, Node *node, Color clear);

    std::vector<std::uint8_t> readPixels(); // RGBA of the last frame, top row first; before the window shows it
    void finish();                          // waits until all is drawn
    int drawCalls() const;                  // of the last frame
    int quadCount() const;

private:
    struct State;
    std::unique_ptr<State> state_;
};
