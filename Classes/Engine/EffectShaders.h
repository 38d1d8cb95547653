#pragma once

#include "Engine/ShaderSprites.h"
#include "platform/scene/ProgressBar.h"

// Shader sprites that nothing in the game shows yet.

class BlurSprite : public ShaderSprite {
public:
    BlurSprite() : ShaderSprite("Shader/example_Blur.fsh") {}
    static BlurSprite *create(const std::string &picture, float radius, float samples); // null when it is missing
    bool init(const std::string &picture, float radius, float samples);
    void setBlurRadius(float radius) { radius_ = radius; }
    void setBlurSampleNum(float samples) { samples_ = samples; }
    static Sprite *createBlurSprite(const std::string &picture, float radius, float samples); // blurred once

protected:
    void setCustomUniforms(Uniforms &values) override;

private:
    float radius_ = 0, samples_ = 0;
};

// The programs of section sprites, by key.
class EffectShaders {
public:
    static bool initShader() { return true; }
    static Program *find(std::string_view key); // null for another than these two
    static constexpr char Default[] = "shader_default", Twist[] = "LinkTwistKey";
};

// A picture that trembles in time.
class SectionShaderSprite : public Sprite {
public:
    static SectionShaderSprite *create(const std::string &picture, const std::string &programKey);
    bool init(const std::string &picture, const std::string &programKey);
    void resetPolyInfo(int section) { section_ = section; }
    int getSection() const { return section_; }
    void setIntensity(float intensity) { intensity_ = intensity; }
    void setFrequency(float frequency) { frequency_ = frequency; }
    void update(float dt) override { time_ += dt; }

protected:
    const Uniforms *uniforms() override;

private:
    float intensity_ = 1, frequency_ = 1, time_ = 0;
    int section_ = 0;
    Uniforms values_;
};

// A bar that turns from green to red as it empties.
class HPProgressTimer {
public:
    static ProgressBar *create(const std::string &picture); // null when it is missing
};
