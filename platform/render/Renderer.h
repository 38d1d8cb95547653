#pragma once

#include "platform/base/Geometry.h"
#include "platform/base/Ref.h"

#include <array>
#include <cstdint>
#include <map>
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

// A fragment program over the standard vertex program (position, colour and texture coordinate reach
// it as v_color and v_texCoord; the picture is u_texture). Compiled when first drawn; a program that
// fails is reported in the log once and draws as the standard one.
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
    unsigned glName_ = 0;
    bool failed_ = false;
};

// Values for a program's uniforms: one to four floats each.
using Uniforms = std::map<std::string, std::vector<float>, std::less<>>;

// Collects quads and sends them in as few draws as texture, program and blend allow.
// With no GL context behind it (the base class's state) it counts and draws nothing.
class Renderer {
public:
    Renderer();
    ~Renderer();
    bool initGL(); // needs a current context

    void beginFrame(Size designSize, Size frameSize, Color clear = Color::Black);
    void endFrame();

    void drawQuads(Texture *texture, BlendFunc blend, const Quad *quads, int count, const Transform &transform,
                   Program *program = nullptr, const Uniforms *uniforms = nullptr);
    // Any triangles: particles, warped grids, motion streaks, skeleton meshes.
    void drawTriangles(Texture *texture, BlendFunc blend, const Vertex *vertices, int vertexCount,
                       const std::uint16_t *indices, int indexCount, const Transform &transform,
                       Program *program = nullptr, const Uniforms *uniforms = nullptr);

    // Clipping to a rectangle (design units), or to what the stencil node draws. Nested clips cut each other.
    void pushClip(const Rect &world);
    void popClip();
    void pushStencil(Node *stencil, const Transform &parent, bool inverted, float alphaThreshold);
    void popStencil();

    // Draws a node tree into a texture.
    void renderTo(Texture *target, Node *node, Color clear);

    std::vector<std::uint8_t> readPixels(); // RGBA of the last frame, top row first
    int drawCalls() const;                  // of the last frame
    int quadCount() const;

private:
    struct State;
    State *state_;
};
