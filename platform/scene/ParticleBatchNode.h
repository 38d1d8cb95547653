/*
 * Shares one texture, one blend and one quad array among its child emitters, so that they reach
 * the renderer together. The overrides that change the child list keep the array in step with it
 * through arrange(), and ParticleSystem, as a friend, writes particles into it directly.
 */
#pragma once

#include "platform/scene/ParticleSystem.h"

// Draws the particles of several emitters over one texture, in child order. Its children's quads lie in one
// atlas, one emitter's after the other's.
class ParticleBatchNode : public Node {
public:
    static ParticleBatchNode *create(std::string_view file, int capacity = 500);
    static ParticleBatchNode *createWithTexture(Texture *texture, int capacity = 500);
    ~ParticleBatchNode() override;
    bool initWithFile(std::string_view file, int capacity);
    bool initWithTexture(Texture *texture, int capacity);
    bool init(std::string_view file, int capacity) { return initWithFile(file, capacity); }
    bool init(Texture *texture, int capacity) { return initWithTexture(texture, capacity); }

    using Node::addChild;
    void addChild(Node *child, int z, int tag = InvalidTag) override; // emitters only
    void removeChild(Node *child, bool cleanup = true) override;
    void removeChildAtIndex(int index, bool cleanup = true);
    void reorderChild(Node *child, int z) override;
    // Takes an index into the whole atlas, the emitter's start plus the particle's number; an
    // index out of range is ignored.
    void disableParticle(int atlasQuad);

    Texture *getTexture() const { return texture_; }
    virtual void setTexture(Texture *texture);
    void setBlendFunc(BlendFunc blend) { blend_ = blend; }
    BlendFunc getBlendFunc() const { return blend_; }
    void updateBlendFunc();
    void increaseAtlasCapacityTo(int quads);
    int getAtlasCapacity() const { return static_cast<int>(atlas_.size()); }
    int getAtlasCount() const { return used_; }
    // Good only until the atlas grows or is laid out anew, which replaces the array.
    const Quad *getAtlasQuads() const { return atlas_.data(); }

    void visit(Renderer &renderer, const Transform &parent) override;
    void draw(Renderer &renderer, const Transform &transform) override;
    std::string describe() const override { return "ParticleBatchNode"; }

private:
    friend class ParticleSystem;
    void arrange(); // lays the children's quads out anew, in child order
    std::vector<Quad> atlas_;
    // Sum of the children's allocated quads, living or not.
    int used_ = 0;
    RefPtr<Texture> texture_;
    // The first emitter added to an empty node replaces this with its own blend.
    BlendFunc blend_ = BlendFunc::Premultiplied;
};
