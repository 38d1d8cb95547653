#pragma once

#include "Engine/CustomParticleSystem.h"

#include <string>
#include <vector>

// A burst of several effects over one sprite sheet, in one draw.
class BatchParticle : public Node {
public:
    using Names = std::vector<std::string>;
    // One effect for each frame name, from a random one of the files, within the area either side of the middle.
    static BatchParticle *create(const std::string &sheet, const std::string &texture, const Names &particleFiles,
                                 const Names &frameNames, Size area, int count);
    bool init(const std::string &sheet, const std::string &texture, const Names &particleFiles, const Names &frameNames,
              Size area, int count);
    void beginEmitAllParticles(); // in place of the burst before
    void stopEmitParticles();

private:
    std::string sheet_, texture_;
    Names particleFiles_, frameNames_;
    CustomParticleBatchNode *container_ = nullptr; // a child
};
