#include "platform/render/Renderer.h"

#include "platform/base/Files.h"
#include "platform/base/Log.h"
#include "platform/render/AtlasPage.h"
#include "platform/render/Texture.h"
#include "platform/scene/Node.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <cstddef>
#include <cstring>

namespace {
constexpr int LargestShared = 512; // larger pictures keep a texture of their own
constexpr int PageLevels = 3;
constexpr int Padding = 1 << (PageLevels - 1); // keeps neighbours apart on the smallest level
constexpr int StencilBits = 8;

enum Attribute { Position, Colour, TexCoord };

// How the shared program mixes: the bits of a vertex' z. It blends by (ONE, ONE_MINUS_SRC_ALPHA) always.
enum Mix { PlainTexture = 1, PlainColour = 2, NoCover = 4 };

constexpr const char *SharedVertex = R"(#version 300 es
uniform mat4 u_matrix;
in vec4 a_position;
in vec4 a_color;
in vec2 a_texCoord;
out vec4 v_color;
out vec2 v_texCoord;
out float v_straight;
void main() {
    int mix_ = int(a_position.z + 0.5);
    gl_Position = u_matrix * vec4(a_position.xy, 0.0, 1.0);
    v_texCoord = a_texCoord;
    v_straight = (mix_ & 1) != 0 ? 0.0 : 1.0;
    v_color = vec4(a_color.rgb * ((mix_ & 2) != 0 ? 1.0 : a_color.a), (mix_ & 4) != 0 ? 0.0 : a_color.a);
})";

constexpr const char *SharedFragment = R"(#version 300 es
precision highp float;
uniform sampler2D u_texture;
in vec4 v_color;
in vec2 v_texCoord;
in float v_straight;
out vec4 color;
void main() {
    vec4 texel = texture(u_texture, v_texCoord, -0.5); // the sharper level: shrunk pieces stay crisp
    color = vec4(texel.rgb * mix(1.0, texel.a, v_straight), texel.a) * v_color;
})";

constexpr const char *PlainVertex = R"(
uniform mat4 u_matrix;
attribute vec4 a_position;
attribute vec4 a_color;
attribute vec2 a_texCoord;
varying vec4 v_color;
varying vec2 v_texCoord;
void main() {
    gl_Position = u_matrix * vec4(a_position.xy, 0.0, 1.0);
    v_color = a_color;
    v_texCoord = a_texCoord;
})";

constexpr const char *PlainFragment = R"(
varying vec4 v_color;
varying vec2 v_texCoord;
uniform sampler2D u_texture;
void main() { gl_FragColor = texture2D(u_texture, v_texCoord) * v_color; }
)";

constexpr const char *GreyFragment = R"(
varying vec4 v_color;
varying vec2 v_texCoord;
uniform sampler2D u_texture;
void main() {
    vec4 c = texture2D(u_texture, v_texCoord) * v_color;
    gl_FragColor = vec4(vec3(dot(c.rgb, vec3(0.299, 0.587, 0.114))), c.a);
})";

constexpr const char *StencilFragment = R"(
varying vec4 v_color;
varying vec2 v_texCoord;
uniform sampler2D u_texture;
uniform float u_threshold;
void main() {
    if (texture2D(u_texture, v_texCoord).a * v_color.a <= u_threshold) discard;
    gl_FragColor = v_color;
})";

Program *kept(RefPtr<Program> &program, const char *vertex, const char *fragment) {
    if (!program) program = Program::create(vertex, fragment);
    return program;
}

Program *plainProgram() {
    static RefPtr<Program> program;
    return kept(program, PlainVertex, PlainFragment);
}

Program *stencilProgram() {
    static RefPtr<Program> program;
    return kept(program, PlainVertex, StencilFragment);
}

unsigned compile(unsigned kind, const std::string &text) {
    // A text without a version line may leave out the precision too.
    const bool bare = text.rfind("#version", 0) != 0;
    const char *parts[] = {bare && kind == GL_FRAGMENT_SHADER ? "precision highp float;\n" : "", text.c_str()};
    const unsigned shader = glCreateShader(kind);
    glShaderSource(shader, 2, parts, nullptr);
    glCompileShader(shader);
    int fine = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &fine);
    if (fine) return shader;
    char why[512] = "";
    glGetShaderInfoLog(shader, sizeof why, nullptr, why);
    logText("A shader doesn't compile: %s", static_cast<const char *>(why));
    glDeleteShader(shader);
    return 0;
}

unsigned link(const std::string &vertexText, const std::string &fragmentText) {
    const unsigned vertex = compile(GL_VERTEX_SHADER, vertexText);
    const unsigned fragment = compile(GL_FRAGMENT_SHADER, fragmentText);
    unsigned program = 0;
    if (vertex && fragment) {
        program = glCreateProgram();
        glAttachShader(program, vertex);
        glAttachShader(program, fragment);
        glBindAttribLocation(program, Position, "a_position");
        glBindAttribLocation(program, Colour, "a_color");
        glBindAttribLocation(program, TexCoord, "a_texCoord");
        glLinkProgram(program);
        int fine = 0;
        glGetProgramiv(program, GL_LINK_STATUS, &fine);
        if (!fine) {
            logLine("A shader program doesn't link");
            glDeleteProgram(program);
            program = 0;
        }
    }
    glDeleteShader(vertex);
    glDeleteShader(fragment);
    return program;
}

// The half-plane a x + b y + c >= 0.
struct Edge {
    float a, b, c;
    float inside(const Vertex &v) const { return a * v.x + b * v.y + c; }
};

// What the stencil buffer lets through, or what is being written to it.
struct Mask {
    int test = 0;  // bits that must be set
    int write = 0; // the bit that a stencil is drawing, or that is cleared
    bool inverted = false;
    float threshold = 0;
    bool operator==(const Mask &) const = default;
};

struct Batch {
    unsigned texture = 0;
    RefPtr<Program> program;
    BlendFunc blend;
    Uniforms uniforms;
    Mask mask;
    bool clearsStencil = false;
    std::size_t first = 0, count = 0; // indices
};

// All that was drawn since the last flush, onto the window or into a texture.
struct Recording {
    Size size;
    std::vector<Vertex> vertices;
    std::vector<std::uint32_t> indices;
    std::vector<Batch> batches;
    std::vector<Edge> edges;
    std::vector<std::size_t> clips; // where each clip's edges begin
    std::vector<Mask> masks{Mask()};

    void start(Size area) {
        size = area;
        vertices.clear();
        indices.clear();
        batches.clear();
        clips.clear();
        masks.assign(1, {});
        edges = {{1, 0, 0}, {-1, 0, area.width}, {0, 1, 0}, {0, -1, area.height}};
    }
};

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

unsigned lastRenderer = 0;

struct Retired {
    unsigned renderer, texture;
    int page, x, y;
};
// Pictures that died while a renderer held them; it lets go at its next frame. Never destroyed, see TextureCache.
std::vector<Retired> &retired() {
    static auto &all = *new std::vector<Retired>;
    return all;
}
} // namespace

struct Renderer::State {
    struct Page {
        AtlasPage room;
        unsigned texture = 0;
    };
    struct Source {
        unsigned texture;
        float u, v, width, height; // where the picture lies in it
    };

    unsigned id = 0;
    bool gl = false;
    unsigned vertexBuffer = 0, indexBuffer = 0, vertexArray = 0, namesGiven = 0;
    Size frameSize;
    int lastDraws = 0, lastQuads = 0, draws = 0, quads = 0;
    std::vector<Page> pages;
    RefPtr<Texture> white;
    Recording frame;
    std::vector<Vertex> polygon, clipped, corners;

    void begin();
    void end();
    void collectRetired();
    unsigned newTexture(int width, int height, int levels, bool smooth, bool repeat);
    void share(Texture &texture);
    void own(Texture &texture);
    Source find(Texture *texture, bool alone);
    void setBatch(unsigned texture, BlendFunc blend, Program *program, const Uniforms *uniforms);
    float prepare(Texture *texture, BlendFunc blend, Program *program, const Uniforms *uniforms, Source &source);
    void addClipped(const Vertex *corners, int count);
    void add(const Vertex *corners, int count);
    unsigned use(Program *program);
    void flush(bool upsideDown);
    void applyMask(const Mask &mask);
};

Texture::~Texture() {
    for (const Place *place : {&shared_, &own_})
        if (place->renderer) retired().push_back({place->renderer, place->texture, place->page, place->x, place->y});
}

Program *Program::standard() {
    static RefPtr<Program> program;
    return kept(program, SharedVertex, SharedFragment);
}

Program *Program::grey() {
    static RefPtr<Program> program;
    return kept(program, PlainVertex, GreyFragment);
}

Program *Program::create(std::string fragment) { return create(PlainVertex, std::move(fragment)); }

Program *Program::create(std::string vertex, std::string fragment) {
    auto *program = new Program;
    program->vertex_ = std::move(vertex);
    program->fragment_ = std::move(fragment);
    AutoreleasePool::add(program);
    return program;
}

Program *Program::load(std::string_view fragmentAsset) {
    static auto &known = *new std::map<std::string, RefPtr<Program>, std::less<>>;
    const auto found = known.find(fragmentAsset);
    if (found != known.end()) return found->second;
    auto text = Files::read(fragmentAsset);
    if (!text) return nullptr;
    return known[std::string(fragmentAsset)] = create(std::move(*text));
}

Renderer::Renderer() : state_(std::make_unique<State>()) { state_->begin(); }
Renderer::~Renderer() { state_->end(); }

void Renderer::State::begin() {
    id = ++lastRenderer;
    pages.clear();
    white = Texture::create(4, 4, std::vector<std::uint8_t>(64, 255));
}

void Renderer::State::end() {
    if (!gl) return;
    for (const Page &page : pages) glDeleteTextures(1, &page.texture);
    const unsigned buffers[] = {vertexBuffer, indexBuffer};
    glDeleteBuffers(2, buffers);
    glDeleteVertexArrays(1, &vertexArray);
}

bool Renderer::initGL() {
    if (!glGetString(GL_VERSION)) return false;
    State &s = *state_;
    s.begin(); // a new context knows nothing of what was uploaded before
    s.gl = true;
    glGenVertexArrays(1, &s.vertexArray);
    glBindVertexArray(s.vertexArray);
    glGenBuffers(1, &s.vertexBuffer);
    glGenBuffers(1, &s.indexBuffer);
    glBindBuffer(GL_ARRAY_BUFFER, s.vertexBuffer);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, s.indexBuffer);
    const auto attribute = [](int index, int size, unsigned type, bool scaled, std::size_t offset) {
        glEnableVertexAttribArray(index);
        glVertexAttribPointer(index, size, type, scaled, sizeof(Vertex), reinterpret_cast<const void *>(offset));
    };
    attribute(Position, 3, GL_FLOAT, false, offsetof(Vertex, x));
    attribute(Colour, 4, GL_UNSIGNED_BYTE, true, offsetof(Vertex, color));
    attribute(TexCoord, 2, GL_FLOAT, false, offsetof(Vertex, u));
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    return s.use(Program::standard()) != 0;
}

void Renderer::State::collectRetired() {
    std::erase_if(retired(), [this](const Retired &gone) {
        if (gone.renderer != id) return false;
        if (gone.page >= 0)
            pages[gone.page].room.release(gone.x, gone.y);
        else if (gl)
            glDeleteTextures(1, &gone.texture);
        return true;
    });
}

unsigned Renderer::State::newTexture(int width, int height, int levels, bool smooth, bool repeat) {
    if (!gl) return ++namesGiven;
    unsigned name = 0;
    glGenTextures(1, &name);
    glBindTexture(GL_TEXTURE_2D, name);
    glTexStorage2D(GL_TEXTURE_2D, levels, GL_RGBA8, width, height);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER,
                    !smooth      ? GL_NEAREST
                    : levels > 1 ? GL_LINEAR_MIPMAP_LINEAR
                                 : GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, smooth ? GL_LINEAR : GL_NEAREST);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE);
    return name;
}

void Renderer::State::share(Texture &texture) {
    const auto cellSide = [](int side) { return (side + Padding - 1) / Padding * Padding + 2 * Padding; };
    const int width = cellSide(texture.width_), height = cellSide(texture.height_);
    std::optional<std::pair<int, int>> corner;
    std::size_t page = 0;
    for (; page < pages.size() && !corner; ++page) corner = pages[page].room.place(width, height);
    if (!corner) {
        pages.push_back({{}, newTexture(AtlasPage::Side, AtlasPage::Side, PageLevels, true, false)});
        corner = pages.back().room.place(width, height);
        page = pages.size();
    }
    const auto [x, y] = *corner;
    texture.shared_ = {id, pages[page - 1].texture, static_cast<int>(page - 1), x, y};
    if (!gl) return;

    // The picture's edges run on into the padding, as if it had a texture of its own.
    const Image picture = texture.pixels();
    Image cell{width, height, std::vector<std::uint8_t>(static_cast<std::size_t>(width) * height * 4)};
    for (int row = 0; row < height; ++row)
        for (int column = 0; column < width; ++column) {
            const int fromX = std::clamp(column - Padding, 0, picture.width - 1);
            const int fromY = std::clamp(row - Padding, 0, picture.height - 1);
            std::memcpy(&cell.rgba[(static_cast<std::size_t>(row) * width + column) * 4],
                        &picture.rgba[(static_cast<std::size_t>(fromY) * picture.width + fromX) * 4], 4);
        }
    glBindTexture(GL_TEXTURE_2D, texture.shared_.texture);
    for (int level = 0; level < PageLevels; ++level) {
        if (level) cell = halved(cell);
        glTexSubImage2D(GL_TEXTURE_2D, level, x >> level, y >> level, cell.width, cell.height, GL_RGBA,
                        GL_UNSIGNED_BYTE, cell.rgba.data());
    }
}

void Renderer::State::own(Texture &texture) {
    int levels = 1;
    if (texture.smooth_ && !texture.premultiplied_)
        while (std::max(texture.width_, texture.height_) >> levels && levels < PageLevels + 1) ++levels;
    texture.own_ = {id, newTexture(texture.width_, texture.height_, levels, texture.smooth_, texture.repeat_), -1, 0,
                    0};
    if (!gl) return;
    const Image picture = texture.pixels();
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, picture.width, picture.height, GL_RGBA, GL_UNSIGNED_BYTE,
                    picture.rgba.data());
    if (levels > 1) glGenerateMipmap(GL_TEXTURE_2D);
}

Renderer::State::Source Renderer::State::find(Texture *texture, bool alone) {
    if (!texture) {
        const Source whole = find(white, false);
        return {whole.texture, whole.u + whole.width / 2, whole.v + whole.height / 2, 0, 0};
    }
    alone = alone || texture->repeat_ || !texture->smooth_ || texture->premultiplied_ ||
            std::max(texture->width_, texture->height_) > LargestShared;
    if (alone) {
        if (texture->own_.renderer != id) own(*texture);
        return {texture->own_.texture, 0, 0, 1, 1};
    }
    if (texture->shared_.renderer != id) share(*texture);
    constexpr float side = AtlasPage::Side;
    return {texture->shared_.texture, static_cast<float>(texture->shared_.x + Padding) / side,
            static_cast<float>(texture->shared_.y + Padding) / side, static_cast<float>(texture->width_) / side,
            static_cast<float>(texture->height_) / side};
}

void Renderer::State::setBatch(unsigned texture, BlendFunc blend, Program *program, const Uniforms *uniforms) {
    static const Uniforms none;
    const Uniforms &values = uniforms ? *uniforms : none;
    const Mask &mask = frame.masks.back();
    // What was clipped away entirely mustn't part its neighbours.
    while (!frame.batches.empty() && !frame.batches.back().clearsStencil && !frame.batches.back().count)
        frame.batches.pop_back();
    if (!frame.batches.empty()) {
        const Batch &last = frame.batches.back();
        if (!last.clearsStencil && last.texture == texture && last.program == program && last.blend == blend &&
            last.mask == mask && last.uniforms == values)
            return;
    }
    frame.batches.push_back({texture, program, blend, values, mask, false, frame.indices.size(), 0});
}

// Chooses the batch and gives the z of its vertices.
float Renderer::State::prepare(Texture *texture, BlendFunc blend, Program *program, const Uniforms *uniforms,
                               Source &source) {
    const bool custom = program && program != Program::standard();
    source = find(texture, custom && program != Program::grey());
    if (const Mask &mask = frame.masks.back(); mask.write) {
        const Uniforms threshold{{"u_threshold", {mask.threshold}}};
        setBatch(source.texture, BlendFunc::Normal, stencilProgram(), &threshold);
        return 0;
    }
    if (custom) {
        setBatch(source.texture, blend, program, uniforms);
        return 0;
    }
    const bool drawn = texture && texture->premultiplied_;
    const int mix = blend == BlendFunc::Normal          ? (drawn ? PlainTexture : 0)
                    : blend == BlendFunc::Additive      ? (drawn ? PlainTexture : 0) | NoCover
                    : blend == BlendFunc::Premultiplied ? PlainTexture | PlainColour
                                                        : -1;
    if (mix < 0)
        setBatch(source.texture, blend, plainProgram(), nullptr);
    else
        setBatch(source.texture, BlendFunc::Premultiplied, Program::standard(), nullptr);
    return static_cast<float>(std::max(mix, 0));
}

void Renderer::State::add(const Vertex *vertices, int count) {
    const auto base = static_cast<std::uint32_t>(frame.vertices.size());
    frame.vertices.insert(frame.vertices.end(), vertices, vertices + count);
    for (std::uint32_t i = 2; i < static_cast<std::uint32_t>(count); ++i)
        frame.indices.insert(frame.indices.end(), {base, base + i - 1, base + i});
    frame.batches.back().count = frame.indices.size() - frame.batches.back().first;
}

// Adds what the clips leave of a convex polygon.
void Renderer::State::addClipped(const Vertex *vertices, int count) {
    bool whole = true;
    for (const Edge &edge : frame.edges) {
        int inside = 0;
        for (int i = 0; i < count; ++i) inside += edge.inside(vertices[i]) >= 0;
        if (!inside) return;
        whole = whole && inside == count;
    }
    if (whole) return add(vertices, count);
    polygon.assign(vertices, vertices + count);
    for (const Edge &edge : frame.edges) {
        clipped.clear();
        for (std::size_t i = 0; i < polygon.size(); ++i) {
            const Vertex &from = polygon[i], &to = polygon[(i + 1) % polygon.size()];
            const float a = edge.inside(from), b = edge.inside(to);
            if (a >= 0) clipped.push_back(from);
            if ((a >= 0) != (b >= 0)) clipped.push_back(between(from, to, a / (a - b)));
        }
        polygon.swap(clipped);
        if (polygon.size() < 3) return;
    }
    add(polygon.data(), static_cast<int>(polygon.size()));
}

void Renderer::drawQuads(Texture *texture, BlendFunc blend, const Quad *quads, int count, const Transform &transform,
                         Program *program, const Uniforms *uniforms) {
    if (count <= 0) return;
    State &s = *state_;
    State::Source source;
    const float z = s.prepare(texture, blend, program, uniforms, source);
    for (int i = 0; i < count; ++i) {
        const Quad &quad = quads[i];
        Vertex corners[] = {quad.topLeft, quad.bottomLeft, quad.bottomRight, quad.topRight};
        for (Vertex &corner : corners) {
            const Vec2 place = transform.apply({corner.x, corner.y});
            corner = {place.x,
                      place.y,
                      z,
                      corner.color,
                      source.u + corner.u * source.width,
                      source.v + corner.v * source.height};
        }
        s.addClipped(corners, 4);
    }
    s.quads += count;
}

void Renderer::drawTriangles(Texture *texture, BlendFunc blend, const Vertex *vertices, int vertexCount,
                             const std::uint16_t *indices, int indexCount, const Transform &transform, Program *program,
                             const Uniforms *uniforms) {
    if (vertexCount <= 0 || indexCount < 3) return;
    State &s = *state_;
    State::Source source;
    const float z = s.prepare(texture, blend, program, uniforms, source);
    s.corners.assign(vertices, vertices + vertexCount);
    for (Vertex &corner : s.corners) {
        const Vec2 place = transform.apply({corner.x, corner.y});
        corner = {
            place.x, place.y, z, corner.color, source.u + corner.u * source.width, source.v + corner.v * source.height};
    }
    for (int i = 0; i + 2 < indexCount; i += 3) {
        const Vertex triangle[] = {s.corners[indices[i]], s.corners[indices[i + 1]], s.corners[indices[i + 2]]};
        s.addClipped(triangle, 3);
    }
    s.quads += indexCount / 6;
}

void Renderer::pushClip(const Rect &world) {
    pushClip({{world.x, world.y}, {world.right(), world.y}, {world.right(), world.top()}, {world.x, world.top()}});
}

void Renderer::pushClip(const std::vector<Vec2> &convex) {
    Recording &frame = state_->frame;
    frame.clips.push_back(frame.edges.size());
    float area = 0; // its sign tells which way the corners run
    const std::size_t count = convex.size();
    for (std::size_t i = 0; i < count; ++i) {
        const Vec2 a = convex[i], b = convex[(i + 1) % count];
        area += a.x * b.y - b.x * a.y;
    }
    if (area == 0) return frame.edges.push_back({0, 0, -1}); // lets nothing through
    const float way = area > 0 ? 1.0f : -1.0f;
    for (std::size_t i = 0; i < count; ++i) {
        const Vec2 a = convex[i], side = (convex[(i + 1) % count] - a) * way;
        if (side != Vec2()) frame.edges.push_back({-side.y, side.x, side.y * a.x - side.x * a.y});
    }
}

void Renderer::popClip() {
    Recording &frame = state_->frame;
    if (frame.clips.empty()) return;
    frame.edges.resize(frame.clips.back());
    frame.clips.pop_back();
}

void Renderer::pushStencil(Node *stencil, const Transform &parent, bool inverted, float alphaThreshold) {
    // Each level has a bit of its own, so leaving one needs no drawing.
    Recording &frame = state_->frame;
    const Mask outer = frame.masks.back();
    const int bit = outer.test + 1;
    if (!stencil || outer.write || bit >= 1 << StencilBits) return frame.masks.push_back(outer);
    const Mask writing{outer.test, bit, inverted, alphaThreshold >= 1 ? -1 : alphaThreshold};
    frame.batches.push_back({0, nullptr, {}, {}, writing, true, frame.indices.size(), 0});
    frame.masks.push_back(writing);
    stencil->visit(*this, parent);
    frame.masks.back() = {outer.test | bit, 0, false, 0};
}

void Renderer::popStencil() {
    if (state_->frame.masks.size() > 1) state_->frame.masks.pop_back();
}

void Renderer::beginFrame(Size designSize, Size frameSize, Color clear) {
    State &s = *state_;
    s.collectRetired();
    s.frameSize = frameSize;
    s.draws = s.quads = 0;
    s.frame.start(designSize);
    if (!s.gl) return;
    glViewport(0, 0, static_cast<int>(frameSize.width), static_cast<int>(frameSize.height));
    glClearColor(static_cast<float>(clear.r) / 255, static_cast<float>(clear.g) / 255,
                 static_cast<float>(clear.b) / 255, 1);
    glClear(GL_COLOR_BUFFER_BIT);
}

void Renderer::endFrame() {
    State &s = *state_;
    s.flush(false);
    s.lastDraws = s.draws;
    s.lastQuads = s.quads;
}

void Renderer::renderTo(Texture *target, Node *node, Color clear) {
    State &s = *state_;
    if (!s.gl || !target || !node) return;
    Recording outer;
    std::swap(outer, s.frame);
    const int draws = s.draws, quads = s.quads;
    s.frame.start(target->getContentSize());
    node->visit(*this, {});

    if (!target->premultiplied_ || target->own_.renderer != s.id) {
        if (target->own_.renderer == s.id) glDeleteTextures(1, &target->own_.texture);
        target->premultiplied_ = true;
        s.own(*target);
    }
    int window = 0;
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &window);
    unsigned buffer = 0, stencil = 0;
    glGenFramebuffers(1, &buffer);
    glBindFramebuffer(GL_FRAMEBUFFER, buffer);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, target->own_.texture, 0);
    glGenRenderbuffers(1, &stencil);
    glBindRenderbuffer(GL_RENDERBUFFER, stencil);
    glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8, target->width_, target->height_);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, stencil);
    glViewport(0, 0, target->width_, target->height_);
    const float alpha = static_cast<float>(clear.a) / 255;
    glClearColor(static_cast<float>(clear.r) / 255 * alpha, static_cast<float>(clear.g) / 255 * alpha,
                 static_cast<float>(clear.b) / 255 * alpha, alpha);
    glClear(GL_COLOR_BUFFER_BIT);
    s.flush(true); // textures keep their top row first
    glBindFramebuffer(GL_FRAMEBUFFER, static_cast<unsigned>(window));
    glDeleteFramebuffers(1, &buffer);
    glDeleteRenderbuffers(1, &stencil);
    glViewport(0, 0, static_cast<int>(s.frameSize.width), static_cast<int>(s.frameSize.height));

    std::swap(outer, s.frame);
    s.draws = draws;
    s.quads = quads;
}

unsigned Renderer::State::use(Program *program) {
    if (program->renderer_ != id) {
        program->renderer_ = id;
        program->glName_ = link(program->vertex_, program->fragment_);
    }
    return program->glName_;
}

void Renderer::State::applyMask(const Mask &mask) {
    const bool writes = mask.write != 0;
    glColorMask(!writes, !writes, !writes, !writes);
    if (!mask.test && !writes) return glDisable(GL_STENCIL_TEST);
    glEnable(GL_STENCIL_TEST);
    glStencilMask(static_cast<unsigned>(mask.write));
    glStencilFunc(GL_EQUAL, mask.test | (mask.inverted ? 0 : mask.write), static_cast<unsigned>(mask.test));
    glStencilOp(GL_KEEP, GL_KEEP, writes ? GL_REPLACE : GL_KEEP);
}

void Renderer::State::flush(bool upsideDown) {
    for (const Batch &batch : frame.batches) draws += batch.count > 0;
    if (!gl || frame.batches.empty()) return;
    glBindVertexArray(vertexArray);
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
    const auto bytes = [](const auto &list) { return static_cast<GLsizeiptr>(list.size() * sizeof(list[0])); };
    glBufferData(GL_ARRAY_BUFFER, bytes(frame.vertices), frame.vertices.data(), GL_STREAM_DRAW);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, bytes(frame.indices), frame.indices.data(), GL_STREAM_DRAW);
    glActiveTexture(GL_TEXTURE0);
    glEnable(GL_BLEND);
    const float up = upsideDown ? -1.0f : 1.0f;
    const float matrix[16] = {
        2 / frame.size.width, 0, 0, 0, 0, up * 2 / frame.size.height, 0, 0, 0, 0, 1, 0, -1, -up, 0, 1};
    const Program *program = nullptr;
    for (const Batch &batch : frame.batches) {
        if (!batch.count && !batch.clearsStencil) continue;
        applyMask(batch.mask);
        if (batch.clearsStencil) {
            glClearStencil(batch.mask.inverted ? batch.mask.write : 0);
            glClear(GL_STENCIL_BUFFER_BIT);
            continue;
        }
        unsigned name = use(batch.program);
        if (!name) name = use(plainProgram());
        if (program != batch.program) {
            program = batch.program;
            glUseProgram(name);
            glUniformMatrix4fv(glGetUniformLocation(name, "u_matrix"), 1, false, matrix);
        }
        for (const auto &[key, values] : batch.uniforms) {
            const int location = glGetUniformLocation(name, key.c_str());
            switch (values.size()) {
            case 1: glUniform1fv(location, 1, values.data()); break;
            case 2: glUniform2fv(location, 1, values.data()); break;
            case 3: glUniform3fv(location, 1, values.data()); break;
            case 4: glUniform4fv(location, 1, values.data()); break;
            default: break;
            }
        }
        // What covers adds to the alpha of a texture drawn into; what only adds light doesn't.
        glBlendFuncSeparate(static_cast<unsigned>(batch.blend.source), static_cast<unsigned>(batch.blend.destination),
                            batch.blend.destination == GL_ONE ? GL_ZERO : GL_ONE,
                            batch.blend.destination == GL_ONE ? GL_ONE : GL_ONE_MINUS_SRC_ALPHA);
        glBindTexture(GL_TEXTURE_2D, batch.texture);
        glDrawElements(GL_TRIANGLES, static_cast<int>(batch.count), GL_UNSIGNED_INT,
                       reinterpret_cast<const void *>(batch.first * sizeof(std::uint32_t)));
    }
    applyMask({});
    glStencilMask(~0u);
}

std::vector<std::uint8_t> Renderer::readPixels() {
    const State &s = *state_;
    const int width = static_cast<int>(s.frameSize.width), height = static_cast<int>(s.frameSize.height);
    const std::size_t row = static_cast<std::size_t>(width) * 4;
    std::vector<std::uint8_t> raw(row * height), pixels(row * height);
    if (!s.gl) return pixels;
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, raw.data());
    for (int y = 0; y < height; ++y) std::memcpy(&pixels[y * row], &raw[(height - 1 - y) * row], row);
    for (std::size_t i = 3; i < pixels.size(); i += 4) pixels[i] = 255;
    return pixels;
}

int Renderer::drawCalls() const { return state_->lastDraws; }
int Renderer::quadCount() const { return state_->lastQuads; }
