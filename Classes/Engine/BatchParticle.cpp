/*
 * Throws up a burst of particle effects, one for each frame that can be found and given an effect,
 * all under one batch node. init only stores the names and centres the node; beginEmitAllParticles
 * loads the pictures, builds the batch and fills it. Finished effects remove themselves, while the
 * emptied batch stays until the next start or stop.
 */
#include "Engine/BatchParticle.h"

#include "platform/base/Clock.h"

#include <algorithm>

namespace {

constexpr int Room = 500; // particles, before the batch has to grow

// Evenly from -extent to extent: a roll of 0.75 with an extent of 100 gives 50.
float spread(float extent) { return (2 * Dice::next01() - 1) * extent; }

} // namespace

BatchParticle *BatchParticle::create(const std::string &sheet, const std::string &texture, const Names &particleFiles,
                                     const Names &frameNames, Size area, int count) {
    return createRef<BatchParticle>(sheet, texture, particleFiles, frameNames, area, count);
}

bool BatchParticle::init(const std::string &sheet, const std::string &texture, const Names &particleFiles,
                         const Names &frameNames, Size area, int count) {
    if (sheet.empty() || texture.empty() || particleFiles.empty() || frameNames.empty() || count < 1) return false;
    sheet_ = sheet;
    texture_ = texture;
    particleFiles_ = particleFiles;
    frameNames_ = frameNames;
    setContentSize(area);
    setAnchorPoint({0.5f, 0.5f});
    setCascadeColorEnabled(true);
    setCascadeOpacityEnabled(true);
    return true;
}

void BatchParticle::beginEmitAllParticles() {
    stopEmitParticles();
    // The sheet has to be loaded before the loop asks for its frames by name.
    FrameCache::loadSheet(sheet_);
    if (!TextureCache::load(texture_)) return;
    container_ = CustomParticleBatchNode::create(texture_, Room);
    container_->setPosition(getAnchorPointInPoints());
    addChild(container_);

    const Size area = getContentSize();
    const std::size_t files = particleFiles_.size();
    for (const std::string &name : frameNames_) {
        SpriteFrame *frame = FrameCache::frameOnly(name);
        // min keeps a roll of 1 within the list: with 3 files 0.7 gives index 2, but 1 would give
        // 3.
        const std::size_t file = std::min(std::size_t(Dice::next01() * float(files)), files - 1);
        auto *effect = frame ? CustomParticleSystemQuad::create(particleFiles_[file]) : nullptr;
        if (!effect || effect->getTotalParticles() == 0) continue;
        effect->setTextureWithRect(frame->getTexture(), frame->getRect());
        const float x = spread(area.width), y = spread(area.height);
        effect->setPosition({x, y});
        effect->setAutoRemoveOnFinish(true);
        container_->addChild(effect);
    }
}

void BatchParticle::stopEmitParticles() {
    if (container_) container_->removeFromParent();
    // container_ doesn't own the batch, so the pointer must not outlive the removal.
    container_ = nullptr;
}
