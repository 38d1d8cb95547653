#pragma once

#include "Engine/CustomParticleSystem.h"

#include <string>

// Particles that show tiles of their texture: a random one each, or all in turn.
class ParticleSystemExt : public ParticleSystem {
public:
    static ParticleSystemExt *create(const std::string &file); // null when it can't be read
    static ParticleSystemExt *create(Dictionary *dictionary, const std::string &directory);

    bool initWithTotalParticles(int total) override;
    void setTotalParticles(int total) override;
    void setrandrotation(bool on) { randomRotation_ = on; } // what is born in one step is turned alike
    void setRandomFrame(int columns, int rows);
    void resetRandomFrameData();
    void setFrameTile(int columns, int rows, float frameTime);
    void resetFrameData(); // all films start again
    void setRadial(bool on) { radial_ = on; }
    void setAlphaFactor(float factor) { alphaFactor_ = factor; }
    void updateParticleFrame(Quad &quad, int slot);
    void update(float dt) override;

private:
    void fitSlots();
    bool randomRotation_ = false, randomFrame_ = false, frameTile_ = false, radial_ = false;
    int columns_ = 1, rows_ = 2;
    float alphaFactor_ = 1, frameTime_ = 0;
    // They belong to slots: whatever particle comes into one takes them over.
    std::vector<float> clocks_;
    std::vector<int> tiles_;
};
