/*
 * Turns drawing calls into batches of world-space triangles and sends them to GL together. Between
 * beginFrame and endFrame, drawQuads and drawTriangles ask prepare for a batch and a z value, then
 * add transformed corners to the Recording; flush replays it. Textures are uploaded when first
 * needed, to the common pages or as a texture of their own, and carry the id of the renderer that
 * holds them. initGL takes a new id, which makes all those marks stale. Without GL, recording and
 * counting still work, but nothing is uploaded or drawn.
 */
#include "platform/render/Renderer.h"

#include "platform/render/AtlasPages.h"
#include "platform/render/PictureGroups.h"
#include "platform/render/Programs.h"
#include "platform/render/Recording.h"
#include "platform/render/Texture.h"
#include "platform/scene/Node.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <cstddef>
#include <cstring>

namespace {
constexpr int StencilBits = 8;

// Ids start at 1, so a renderer of 0 in a Place means that nobody holds it.
unsigned lastRenderer = 0;

struct Retired {
    unsigned renderer, texture;
    AtlasPages::Place place;
};
// Pictures that died while a renderer held them; it lets go at its next frame. Never destroyed, see TextureCache.
std::vector<Retired> &retired() {
    static auto &all = *new std::vector<Retired>;
    return all;
}
} // namespace

struct Renderer::State {
    struct Source {
        unsigned texture;
        int page;
        float u, v, width, height; // where the picture lies in it
    };

    unsigned id = 0;
    bool gl = false;
    // namesGiven numbers the textures when there is no GL, so that pictures with a texture of
    // their own still part batches as they would on screen.
    unsigned vertexBuffer = 0, indexBuffer = 0, vertexArray = 0, namesGiven = 0;
    Size frameSize;
    int lastDraws = 0, lastQuads = 0, draws = 0, quads = 0;
    AtlasPages pages;
    RefPtr<Texture> white;
    Recording frame;
    std::vector<Vertex> corners;

    void begin();
    void end();
    void collectRetired();
    unsigned newTexture(int width, int height, int levels);
    void share(Texture &texture);
    void own(Texture &texture);
    bool hold(Texture &texture, bool alone);
    Source find(Texture *texture, bool alone);
    float prepare(Texture *texture, BlendFunc blend, Program *program, const Uniforms *uniforms, Source &source);
    unsigned use(Program *program);
    void flush(bool upsideDown);
    void applyMask(const Mask &mask);
};

// Makes no GL call. Each place that is held is noted, and collectRetired of the renderer with that
// id frees it.
Texture::~Texture() {
    for (const Place *place : {&shared_, &own_})
        if (place->renderer) retired().push_back({place->renderer, place->texture, place->cell});
}

Renderer::Renderer() : state_(std::make_unique<State>()) { state_->begin(); }
Renderer::~Renderer() { state_->end(); }

// Runs again from initGL. The new id makes the checks in hold and use fail, so pictures and
// programs are uploaded and linked afresh.
void Renderer::State::begin() {
    id = ++lastRenderer;
    pages.begin(gl);
    white = Texture::create(4, 4, std::vector<std::uint8_t>(64, 255));
}

void Renderer::State::end() {
    if (!gl) return;
    pages.end();
    const unsigned buffers[] = {vertexBuffer, indexBuffer};
    glDeleteBuffers(2, buffers);
    glDeleteVertexArrays(1, &vertexArray);
}

bool Renderer::initGL() {
    if (!glGetString(GL_VERSION)) return false;
    State &s = *state_;
    s.gl = true;
    s.begin(); // a new context knows nothing of what was uploaded before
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
    attribute(Programs::Position, 3, GL_FLOAT, false, offsetof(Vertex, x));
    attribute(Programs::Colour, 4, GL_UNSIGNED_BYTE, true, offsetof(Vertex, color));
    attribute(Programs::TexCoord, 2, GL_FLOAT, false, offsetof(Vertex, u));
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    return s.use(Programs::shared(true)) && s.use(Programs::shared(false));
}

void Renderer::State::collectRetired() {
    std::erase_if(retired(), [this](const Retired &gone) {
        // Names and cells under another id belong to another context and would mean something else
        // here.
        if (gone.renderer != id) return false;
        if (gone.place.page >= 0)
            pages.release(gone.place);
        else if (gl)
            glDeleteTextures(1, &gone.texture);
        return true;
    });
}

// Leaves the new texture bound; own uploads into it without binding it again.
unsigned Renderer::State::newTexture(int width, int height, int levels) {
    if (!gl) return ++namesGiven;
    unsigned name = 0;
    glGenTextures(1, &name);
    glBindTexture(GL_TEXTURE_2D, name);
    glTexStorage2D(GL_TEXTURE_2D, levels, GL_RGBA8, width, height);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, levels > 1 ? GL_LINEAR_MIPMAP_LINEAR : GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    return name;
}

void Renderer::State::share(Texture &texture) {
    texture.shared_ = {id, 0, pages.add(texture.width_, texture.height_)};
    if (!gl) return;
    const PictureLevels ready = std::exchange(texture.levels_, {});
    pages.write(texture.shared_.cell, ready.empty() ? makeLevels(texture.pixels()) : ready);
}

void Renderer::State::own(Texture &texture) {
    int levels = 1;
    // A picture 100 wide and no higher gets 7 levels (100, 50, 25, 12, 6, 3, 1) if LevelsAlone
    // allows. A texture that is drawn into keeps one, so it has no smaller levels that could go
    // out of date.
    if (!texture.premultiplied_)
        while (std::max(texture.width_, texture.height_) >> levels && levels < AtlasPages::LevelsAlone) ++levels;
    texture.own_ = {id, newTexture(texture.width_, texture.height_, levels), {}};
    if (!gl) return;
    const auto write = [](int level, const Image &picture) {
        glTexSubImage2D(GL_TEXTURE_2D, level, 0, 0, picture.width, picture.height, GL_RGBA, GL_UNSIGNED_BYTE,
                        picture.rgba.data());
    };
    const PictureLevels ready = std::exchange(texture.levels_, {});
    if (static_cast<int>(ready.size()) == levels && ready.front().width == texture.width_) {
        for (int level = 0; level < levels; ++level) write(level, ready[static_cast<std::size_t>(level)]);
        return;
    }
    if (texture.shared_.renderer == id) { // no need to read its file again
        pages.copyOut(texture.shared_.cell, texture.width_, texture.height_);
    } else {
        write(0, texture.pixels());
    }
    if (levels > 1) glGenerateMipmap(GL_TEXTURE_2D);
}

// True when its file had to be read.
bool Renderer::State::hold(Texture &texture, bool alone) {
    if ((alone ? texture.own_ : texture.shared_).renderer == id) return false;
    // Only a picture held in neither place counts as read. One that moves from a page to a texture
    // of its own doesn't, since own copies its pixels out of the page.
    const bool read = texture.own_.renderer != id && texture.shared_.renderer != id;
    alone ? own(texture) : share(texture);
    return read;
}

Renderer::State::Source Renderer::State::find(Texture *texture, bool alone) {
    if (!texture) {
        const Source whole = find(white, alone);
        // Without a texture all corners get the middle of the white picture: a width and height of
        // 0 cancel whatever u and v they carry.
        return {whole.texture, whole.page, whole.u + whole.width / 2, whole.v + whole.height / 2, 0, 0};
    }
    alone = alone || !texture->isShared();
    if (hold(*texture, alone)) PictureGroups::onReadLate(*texture);
    if (alone) return {texture->own_.texture, 0, 0, 0, 1, 1};
    constexpr float side = AtlasPage::Side;
    const AtlasPages::Place place = texture->shared_.cell;
    // A picture 50 wide at x = 100 spans u from 100 / Side to 150 / Side. Texture 0 stands for the
    // pages.
    return {0,
            place.page,
            static_cast<float>(place.x) / side,
            static_cast<float>(place.y) / side,
            static_cast<float>(texture->width_) / side,
            static_cast<float>(texture->height_) / side};
}

void Renderer::hold(Texture &texture) { state_->hold(texture, !texture.isShared()); }

void Renderer::letGo(Texture &texture) {
    // Emptying the places makes the next use upload again, and keeps the destructor from noting
    // them a second time.
    for (Texture::Place *place : {&texture.shared_, &texture.own_})
        if (place->renderer) {
            retired().push_back({place->renderer, place->texture, place->cell});
            *place = {};
        }
    state_->collectRetired();
}

void Renderer::hold(Program &program) {
    if (state_->gl) state_->use(&program);
}

unsigned Renderer::context() const { return state_->gl ? state_->id : 0; }

// Chooses the batch and gives the z of its vertices.
float Renderer::State::prepare(Texture *texture, BlendFunc blend, Program *program, const Uniforms *uniforms,
                               Source &source) {
    using namespace Programs;
    // A custom program gets its picture as a texture of its own, with u and v from 0 to 1, not as
    // part of a page.
    const bool grey = program == Program::grey(), custom = program && !grey && program != Program::standard();
    source = find(texture, custom);
    const bool paged = source.texture == 0;
    int mix = source.page * MixEnd;
    // While a stencil is being drawn only its shape counts: the call's blend and program are
    // replaced, and the threshold goes along as a uniform.
    if (const Mask &mask = frame.masks.back(); mask.write) {
        const Uniforms threshold{{"u_threshold", {mask.threshold}}};
        frame.setBatch(source.texture, BlendFunc::Normal, stencil(paged), &threshold);
        return static_cast<float>(mix);
    }
    if (custom) {
        frame.setBatch(source.texture, blend, program, uniforms);
        return 0;
    }
    const bool drawn = texture && texture->premultiplied_;
    // Normal, additive and premultiplied drawing go out under one blend and differ only in z, so
    // they can share a batch. An ordinary picture on page 3, drawn additively, gives 3 * 16 + 4 =
    // 52; painted grey, 60. Premultiplied and unusual blends pass the colours on as they are.
    const bool usual = blend == BlendFunc::Normal || blend == BlendFunc::Additive || blend == BlendFunc::Premultiplied;
    if (usual && blend != BlendFunc::Premultiplied)
        mix |= (drawn ? PlainTexture : 0) | (blend == BlendFunc::Additive ? NoCover : 0);
    else
        mix |= PlainTexture | PlainColour;
    if (grey) mix |= Grey;
    frame.setBatch(source.texture, usual ? BlendFunc::Premultiplied : blend, shared(paged), nullptr);
    return static_cast<float>(mix);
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
            // Applying the transform here, not in the shader, lets nodes with different transforms
            // share a batch and be clipped in world space.
            corner = {place.x,
                      place.y,
                      z,
                      corner.color,
                      source.u + corner.u * source.width,
                      source.v + corner.v * source.height};
        }
        s.frame.add(corners, 4);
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
    // Corners are transformed once, however many triangles use them. Every index must be less than
    // vertexCount, as it is used directly on this list.
    s.corners.assign(vertices, vertices + vertexCount);
    for (Vertex &corner : s.corners) {
        const Vec2 place = transform.apply({corner.x, corner.y});
        corner = {
            place.x, place.y, z, corner.color, source.u + corner.u * source.width, source.v + corner.v * source.height};
    }
    for (int i = 0; i + 2 < indexCount; i += 3) {
        const Vertex triangle[] = {s.corners[indices[i]], s.corners[indices[i + 1]], s.corners[indices[i + 2]]};
        s.frame.add(triangle, 3);
    }
    s.quads += indexCount / 6;
}

void Renderer::pushClip(const Rect &world) {
    pushClip({{world.x, world.y}, {world.right(), world.y}, {world.right(), world.top()}, {world.x, world.top()}});
}

void Renderer::pushClip(const std::vector<Vec2> &convex) { state_->frame.pushClip(convex); }
void Renderer::popClip() { state_->frame.popClip(); }

void Renderer::pushStencil(Node *stencil, const Transform &parent, bool inverted, float alphaThreshold) {
    // Each level has a bit of its own, so leaving one needs no drawing.
    Recording &frame = state_->frame;
    const Mask outer = frame.masks.back();
    // test holds the bits of all outer levels without gaps, so adding 1 gives the next free bit: 3
    // + 1 = 4. After eight levels it would be 256, past the end of the buffer.
    const int bit = outer.test + 1;
    // Without a node, within a stencil that is being drawn, or nested too deep, a copy of the
    // outer mask is pushed, so that the matching popStencil still has something to take off.
    if (!stencil || outer.write || bit >= 1 << StencilBits) return frame.masks.push_back(outer);
    const Mask writing{outer.test, bit, inverted, alphaThreshold >= 1 ? -1 : alphaThreshold};
    // Clears this level's bit alone before anything is drawn into it; an earlier stencil on the
    // same level may have left it set.
    frame.batches.push_back({0, nullptr, {}, {}, writing, true, frame.indices.size(), 0});
    frame.masks.push_back(writing);
    // prepare sees the write bit and draws the node's shape into the stencil. The node has to
    // leave the mask stack as it found it, because the entry on top is then changed from writing
    // to testing.
    stencil->visit(*this, parent);
    frame.masks.back() = {outer.test | bit, 0, false, 0};
}

void Renderer::popStencil() {
    // The first mask stays, because setBatch and prepare read the top one without asking whether
    // there is any.
    if (state_->frame.masks.size() > 1) state_->frame.masks.pop_back();
}

void Renderer::beginFrame(Size designSize, Size frameSize, Color clear) {
    State &s = *state_;
    // Done before recording begins, so no batch of this frame can name a texture that is deleted
    // here.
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
    // The running frame is put aside, so this may be called in the midst of it. The counts are put
    // back at the end, so drawing into textures doesn't show in them.
    Recording outer;
    std::swap(outer, s.frame);
    const int draws = s.draws, quads = s.quads;
    s.frame.start(target->getContentSize());
    node->visit(*this, {});

    // The first time, the target gets a fresh texture with a single level; premultiplied_ has to
    // be set before own, which reads it. Later calls in the same context draw into that texture
    // again.
    if (!target->premultiplied_ || target->own_.renderer != s.id) {
        if (target->own_.renderer == s.id) glDeleteTextures(1, &target->own_.texture);
        target->premultiplied_ = true;
        s.own(*target);
    }
    int window = 0;
    // The window's framebuffer isn't 0 on every platform, so its name is asked for and bound again
    // afterwards.
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &window);
    unsigned buffer = 0, stencil = 0;
    glGenFramebuffers(1, &buffer);
    glBindFramebuffer(GL_FRAMEBUFFER, buffer);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, target->own_.texture, 0);
    glGenRenderbuffers(1, &stencil);
    glBindRenderbuffer(GL_RENDERBUFFER, stencil);
    // Needed for stencils within the node. It isn't cleared here, since pushStencil clears each
    // bit before its use.
    glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8, target->width_, target->height_);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, stencil);
    glViewport(0, 0, target->width_, target->height_);
    const float alpha = static_cast<float>(clear.a) / 255;
    // Textures drawn into hold premultiplied colours, so the clear colour is multiplied by its
    // alpha too.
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
    // The id is noted before linking, so a program that fails is tried once per context, not at
    // each use; its name is then 0.
    if (program->renderer_ != id) {
        program->renderer_ = id;
        program->glName_ = Programs::link(program->vertex_, program->fragment_);
    }
    return program->glName_;
}

void Renderer::State::applyMask(const Mask &mask) {
    const bool writes = mask.write != 0;
    glColorMask(!writes, !writes, !writes, !writes);
    if (!mask.test && !writes) return glDisable(GL_STENCIL_TEST);
    glEnable(GL_STENCIL_TEST);
    glStencilMask(static_cast<unsigned>(mask.write));
    // GL compares only the bits in test, yet replaces with the whole reference, limited by the
    // stencil mask. With test 3 and write 4 the reference is 7: where both outer bits are set, bit
    // 4 gets set. Inverted, the reference is 3, and bit 4 is erased there instead.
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
    // Written by columns: x from 0 to width becomes -1 to 1, so 400 of 800 lands at 0. Upside
    // down, y = 0 goes to 1 instead of -1.
    const float matrix[16] = {
        2 / frame.size.width, 0, 0, 0, 0, up * 2 / frame.size.height, 0, 0, 0, 0, 1, 0, -1, -up, 0, 1};
    const Program *program = nullptr;
    for (const Batch &batch : frame.batches) {
        if (!batch.count && !batch.clearsStencil) continue;
        applyMask(batch.mask);
        if (batch.clearsStencil) {
            // The stencil mask set by applyMask limits the clear to this level's bit. An inverted
            // stencil starts with the bit set everywhere, and its shape erases it.
            glClearStencil(batch.mask.inverted ? batch.mask.write : 0);
            glClear(GL_STENCIL_BUFFER_BIT);
            continue;
        }
        unsigned name = use(batch.program);
        if (!name) name = use(Programs::plain());
        // Uniform values stay with a GL program, so within a flush the matrix is set only when the
        // program changes.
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
        // What covers adds to the alpha of a texture drawn into; what only adds light or erases doesn't.
        const bool covers = batch.blend.destination != GL_ONE && batch.blend.source != GL_ZERO;
        glBlendFuncSeparate(static_cast<unsigned>(batch.blend.source), static_cast<unsigned>(batch.blend.destination),
                            covers ? GL_ONE : GL_ZERO,
                            batch.blend.destination == GL_ONE ? GL_ONE : GL_ONE_MINUS_SRC_ALPHA);
        if (batch.texture)
            glBindTexture(GL_TEXTURE_2D, batch.texture);
        else
            glBindTexture(GL_TEXTURE_2D_ARRAY, pages.texture());
        glDrawElements(GL_TRIANGLES, static_cast<int>(batch.count), GL_UNSIGNED_INT,
                       reinterpret_cast<const void *>(batch.first * sizeof(std::uint32_t)));
    }
    applyMask({});
    // applyMask returns early for an empty mask, so the stencil mask is opened here; otherwise it
    // would go on limiting later clears of the stencil buffer.
    glStencilMask(~0u);
}

std::vector<std::uint8_t> Renderer::readPixels() {
    const State &s = *state_;
    const int width = static_cast<int>(s.frameSize.width), height = static_cast<int>(s.frameSize.height);
    const std::size_t row = static_cast<std::size_t>(width) * 4;
    std::vector<std::uint8_t> raw(row * height), pixels(row * height);
    if (!s.gl) return pixels;
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, raw.data());
    // GL gives the bottom row first: of 3 rows, row 0 here takes row 2 of raw.
    for (int y = 0; y < height; ++y) std::memcpy(&pixels[y * row], &raw[(height - 1 - y) * row], row);
    for (std::size_t i = 3; i < pixels.size(); i += 4) pixels[i] = 255;
    return pixels;
}

void Renderer::finish() {
    if (state_->gl) glFinish();
}

int Renderer::drawCalls() const { return state_->lastDraws; }
int Renderer::quadCount() const { return state_->lastQuads; }
