/*
 * Draws several emitters with one call by keeping their quads end to end in a shared atlas.
 * Adding, removing or reordering a child, or an emitter growing its arrays, leads to arrange(),
 * which hands each emitter its stretch; the emitters then write their particles straight into it.
 * visit() passes the whole used part to the renderer without visiting the children, so dead
 * particles have to be flattened through disableParticle().
 */
#include "platform/scene/ParticleBatchNode.h"

#include <algorithm>

ParticleBatchNode *ParticleBatchNode::create(std::string_view file, int capacity) {
    return createRef<ParticleBatchNode>(file, capacity);
}
ParticleBatchNode *ParticleBatchNode::createWithTexture(Texture *texture, int capacity) {
    return createRef<ParticleBatchNode>(texture, capacity);
}

// Emitters may outlive this node, so each gets quads of its own again. Members die after this
// body, so setBatchNode() can still read texture_.
ParticleBatchNode::~ParticleBatchNode() {
    for (const auto &child : getChildren()) static_cast<ParticleSystem *>(child.get())->setBatchNode(nullptr);
}

bool ParticleBatchNode::initWithFile(std::string_view file, int capacity) {
    return initWithTexture(TextureCache::load(file), capacity);
}

bool ParticleBatchNode::initWithTexture(Texture *texture, int capacity) {
    setTexture(texture);
    increaseAtlasCapacityTo(capacity);
    return true;
}

void ParticleBatchNode::setTexture(Texture *texture) {
    texture_ = texture;
    // Only premultiplied blending gives way to the texture's alpha; another blend stays as set.
    if (blend_ == BlendFunc::Premultiplied) updateBlendFunc();
}

void ParticleBatchNode::updateBlendFunc() {
    if (texture_ && !texture_->hasPremultipliedAlpha()) blend_ = BlendFunc::Normal;
}

void ParticleBatchNode::increaseAtlasCapacityTo(int quads) {
    if (quads > getAtlasCapacity()) atlas_.resize(static_cast<std::size_t>(quads));
}

void ParticleBatchNode::arrange() {
    sortChildren();
    int needed = 0;
    for (const auto &child : getChildren()) needed += static_cast<ParticleSystem *>(child.get())->allocated_;
    // Capacity never shrinks: emitters of 100 and 50 quads in an atlas of 500 get indices 0 and
    // 100, used_ becomes 150 and the size stays 500.
    std::vector<Quad> next(static_cast<std::size_t>(std::max(needed, getAtlasCapacity())));
    used_ = 0;
    for (const auto &child : getChildren()) {
        auto &emitter = static_cast<ParticleSystem &>(*child);
        // A count of 0 marks an emitter whose quads still lie in its own array. The others are
        // copied from the old atlas, so atlas_ is replaced only after the loop.
        const Quad *from = emitter.atlasCount_ ? atlas_.data() + emitter.atlasIndex_ : emitter.quads_.data();
        const int held = emitter.atlasCount_ ? emitter.atlasCount_ : static_cast<int>(emitter.quads_.size());
        std::copy_n(from, std::min(held, emitter.allocated_), next.data() + used_);
        emitter.quads_.clear();
        emitter.atlasIndex_ = used_;
        used_ += emitter.atlasCount_ = emitter.allocated_;
    }
    atlas_ = std::move(next);
}

void ParticleBatchNode::addChild(Node *child, int z, int tag) {
    auto *emitter = dynamic_cast<ParticleSystem *>(child);
    if (!emitter || emitter->getParent() == this) return;
    // Must come before Node::addChild(), after which the list is no longer empty.
    if (getChildren().empty()) blend_ = emitter->getBlendFunc();
    Node::addChild(emitter, z, tag);
    emitter->setBatchNode(this);
    arrange();
}

void ParticleBatchNode::removeChild(Node *child, bool cleanup) {
    if (!child || child->getParent() != this) return;
    // Keeps the emitter alive when the parent held the last reference.
    const RefPtr<ParticleSystem> emitter = static_cast<ParticleSystem *>(child);
    Node::removeChild(child, cleanup);
    emitter->setBatchNode(nullptr);
    arrange();
}

void ParticleBatchNode::removeChildAtIndex(int index, bool cleanup) {
    sortChildren();
    if (index >= 0 && index < getChildrenCount()) removeChild(getChildren()[static_cast<std::size_t>(index)], cleanup);
}

void ParticleBatchNode::reorderChild(Node *child, int z) {
    if (!child || z == child->getLocalZOrder()) return;
    Node::reorderChild(child, z);
    arrange();
}

void ParticleBatchNode::disableParticle(int atlasQuad) {
    if (atlasQuad < 0 || atlasQuad >= getAtlasCapacity()) return;
    Quad &quad = atlas_[static_cast<std::size_t>(atlasQuad)];
    // Four corners on one point cover no area, so the quad still goes to the renderer but shows
    // nothing.
    for (Vertex *corner : {&quad.topLeft, &quad.bottomLeft, &quad.topRight, &quad.bottomRight})
        corner->x = corner->y = 0;
}

void ParticleBatchNode::visit(Renderer &renderer, const Transform &parent) {
    if (isVisible()) draw(renderer, parent * getNodeToParentTransform()); // the children's quads are here
}

void ParticleBatchNode::draw(Renderer &renderer, const Transform &transform) {
    if (texture_) renderer.drawQuads(texture_, blend_, atlas_.data(), used_, transform);
}
