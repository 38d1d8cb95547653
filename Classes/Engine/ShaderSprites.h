#pragma once

#include "platform/scene/Sprite.h"

#include <string>

// Sprites drawn by a fragment program of the game's own.
class ShaderSprite : public Sprite {
public:
    void initShader();                  // reads the program; without it the picture shows plainly
    void setBackgroundNotification() {} // the renderer rebuilds programs by itself

protected:
    explicit ShaderSprite(std::string_view fragmentFile) : fragmentFile_(fragmentFile) {}
    virtual void setCustomUniforms(Uniforms &values) = 0;
    const Uniforms *uniforms() override;

private:
    std::string fragmentFile_;
    Uniforms values_;
};

template <class T> class ShaderSpriteCreator {
public:
    static T *createSprite(std::string_view picture) { // null when the picture is missing
        SpriteFrame *frame = FrameCache::find(picture);
        T *sprite = frame ? T::create() : nullptr;
        if (!sprite) return nullptr;
        sprite->setSpriteFrame(frame);
        sprite->initShader();
        sprite->setBackgroundNotification();
        return sprite;
    }
};

struct HsvParameter {
    float hue, saturation, value;
};

// Hue in turns; 0, 1, 1, 0 changes nothing.
class HsvSprite : public ShaderSprite {
public:
    HsvSprite() : ShaderSprite("Shader/shader_hsv.fsh") {}
    static HsvSprite *create(); // empty
    void set(float hue, float saturation, float value, float contrast);
    void set(const HsvParameter &values) { set(values.hue, values.saturation, values.value, 0); }
    float getHue() const { return hue_; }
    void setHue(float value) { hue_ = value; }
    float getSaturation() const { return saturation_; }
    void setSaturation(float value) { saturation_ = value; }
    float getValue() const { return value_; }
    void setValue(float value) { value_ = value; }
    float getContrast() const { return contrast_; }
    void setContrast(float value) { contrast_ = value; }

protected:
    void setCustomUniforms(Uniforms &values) override;

private:
    float hue_ = 0, saturation_ = 1, value_ = 1, contrast_ = 0;
};

// Glows; BloomTo changes how strongly.
class BloomSprite : public ShaderSprite {
public:
    BloomSprite() : ShaderSprite("Shader/shader_bloom.fsh") {}
    static BloomSprite *create(); // empty
    float getIntensity() const { return intensity_; }
    void setIntensity(float value) { intensity_ = value; }

protected:
    void setCustomUniforms(Uniforms &values) override;

private:
    float intensity_ = 0;
};

// Moving water; each pool at a moment of its own.
class PoolShaderSprite : public Sprite {
public:
    static constexpr float Period = 8.37758f; // seconds

    static PoolShaderSprite *create(const std::string &picture); // null when it is missing
    bool init(const std::string &picture);
    void update(float dt) override;
    float getTime() const { return time_; }
    void setTime(float seconds) { time_ = seconds; }

protected:
    const Uniforms *uniforms() override;

private:
    float time_ = 0;
    Uniforms values_;
};
