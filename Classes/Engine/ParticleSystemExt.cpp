/*
 * Draws each particle with one tile of a texture grid by rewriting texture coordinates after the
 * base class has updated the particles. Film clocks and random tiles are kept by slot, and both
 * modes share one grid, so the last setter decides columns and rows. The array of a mode in use
 * must cover the allocated slots, which fitSlots sees to when the particle total changes.
 */
#include "Engine/ParticleSystemExt.h"

#include "Engine/ParticleManager.h"
#include "platform/base/Clock.h"

#include <algorithm>
#include <cmath>

ParticleSystemExt *ParticleSystemExt::create(const std::string &file) {
    Dictionary *data = ParticleManager::getInstance()->getParticleData(file);
    return data ? create(data, file.substr(0, file.rfind('/') + 1)) : nullptr;
}

ParticleSystemExt *ParticleSystemExt::create(Dictionary *dictionary, const std::string &directory) {
    return createRef<ParticleSystemExt>(dictionary, directory);
}

bool ParticleSystemExt::initWithTotalParticles(int total) {
    if (!ParticleSystem::initWithTotalParticles(total)) return false;
    fitSlots();
    return true;
}

void ParticleSystemExt::setTotalParticles(int total) {
    ParticleSystem::setTotalParticles(total);
    fitSlots();
}

void ParticleSystemExt::fitSlots() {
    const auto slots = std::size_t(allocatedParticles());
    // Growth resets the whole array, so living particles change tile too; arrays that are long
    // enough are kept.
    if (frameTile_ && clocks_.size() < slots) resetFrameData();
    if (randomFrame_ && tiles_.size() < slots) resetRandomFrameData();
}

void ParticleSystemExt::setRandomFrame(int columns, int rows) {
    columns_ = std::max(columns, 1);
    rows_ = std::max(rows, 1);
    randomFrame_ = true;
    resetRandomFrameData();
}

void ParticleSystemExt::resetRandomFrameData() {
    tiles_.assign(std::size_t(allocatedParticles()), 0);
    if (randomFrame_)
        for (int &tile : tiles_) tile = Dice::next() % (columns_ * rows_);
}

void ParticleSystemExt::setFrameTile(int columns, int rows, float frameTime) {
    columns_ = std::max(columns, 1);
    rows_ = std::max(rows, 1);
    frameTime_ = frameTime;
    frameTile_ = true;
    resetFrameData();
}

void ParticleSystemExt::resetFrameData() { clocks_.assign(std::size_t(allocatedParticles()), 0); }

void ParticleSystemExt::updateParticleFrame(Quad &quad, int slot) {
    int tile = 0;
    if (frameTile_ && frameTime_ > 0) {
        float &clock = clocks_[std::size_t(slot)];
        // With four tiles of 0.25 s, a clock of 0.6 shows tile 2; one of 1.05 gives 4, loses 4 *
        // 0.25 and goes on from 0.05 with tile 0.
        const float shown = std::floor(clock / frameTime_);
        if (shown >= float(columns_ * rows_))
            clock -= frameTime_ * shown; // from the first tile again
        else
            tile = int(shown);
    }
    // A random tile overrides the film when both are on.
    if (randomFrame_) tile = tiles_[std::size_t(slot)];
    // Tiles are counted row by row: in a 2 by 2 grid tile 2 is column 0, row 1, hence u from 0 to
    // 0.5 and v from 0.5 to 1.
    const auto left = float(tile % columns_), top = float(tile / columns_);
    const float u[] = {left / float(columns_), (left + 1) / float(columns_)};
    const float v[] = {top / float(rows_), (top + 1) / float(rows_)};
    quad.topLeft.u = quad.bottomLeft.u = u[0];
    quad.topRight.u = quad.bottomRight.u = u[1];
    quad.topLeft.v = quad.topRight.v = v[0];
    quad.bottomLeft.v = quad.bottomRight.v = v[1];
}

void ParticleSystemExt::update(float dt) {
    if (randomRotation_) {
        // Chosen before the base update, so that particles born in it get this angle; equal start
        // and end values make it a fixed tilt, apart from any variance.
        const auto turn = float(Dice::next() % 360);
        setStartSpin(turn);
        setEndSpin(turn);
    }
    ParticleSystem::update(dt);
    if (frameTile_)
        for (int i = 0; i < getParticleCount(); ++i) clocks_[std::size_t(i)] += dt;
    if (!frameTile_ && !randomFrame_) return;
    Quad *quad = quads();
    for (int i = 0; i < getParticleCount(); ++i) updateParticleFrame(quad[i], i);
}
