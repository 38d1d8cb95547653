/*
 * Supplies sprites' shader programs with their current values. A ShaderSprite has its subclass
 * refill one stored set of uniforms at each request, so a changed hue or intensity needs no
 * further call to take effect. PoolShaderSprite goes its own way: all pools share one program, and
 * each passes just its own clock, which wraps round at Period.
 */
#include "Engine/ShaderSprites.h"

#include "platform/base/Clock.h"
#include "platform/base/Files.h"

namespace {

void setTextureSize(const Sprite &sprite, Uniforms &values) {
    // Without a texture, 1 by 1 stands in for its size.
    const Size size = sprite.getTexture() ? sprite.getTexture()->getContentSize() : Size(1, 1);
    values["resolution"] = {size.width, size.height};
}

// One program for all pools, so that they can share a draw.
Program *waterProgram() {
    // The pointer lives on the heap and is never deleted, so the program isn't released during
    // static destruction at exit. A failed read isn't remembered: the next pool tries again.
    static RefPtr<Program> &program = *new RefPtr<Program>;
    if (!program) {
        const auto vertex = Files::read("Shader/shader_water.vert"), fragment = Files::read("Shader/shader_water.frag");
        if (vertex && fragment) program = Program::create(*vertex, *fragment);
    }
    return program;
}

} // namespace

void ShaderSprite::initShader() { setProgram(Program::load(fragmentFile_)); }

const Uniforms *ShaderSprite::uniforms() {
    setCustomUniforms(values_);
    return &values_;
}

HsvSprite *HsvSprite::create() { return createRef<HsvSprite>(); }

void HsvSprite::set(float hue, float saturation, float value, float contrast) {
    hue_ = hue;
    saturation_ = saturation;
    value_ = value;
    contrast_ = contrast;
}

void HsvSprite::setCustomUniforms(Uniforms &values) {
    setTextureSize(*this, values);
    values["u_hue"] = {hue_};
    values["u_saturation"] = {saturation_};
    values["u_value"] = {value_};
    values["u_contrast"] = {contrast_};
}

BloomSprite *BloomSprite::create() { return createRef<BloomSprite>(); }

void BloomSprite::setCustomUniforms(Uniforms &values) {
    setTextureSize(*this, values);
    values["intensity"] = {intensity_};
}

PoolShaderSprite *PoolShaderSprite::create(const std::string &picture) { return createRef<PoolShaderSprite>(picture); }

bool PoolShaderSprite::init(const std::string &picture) {
    if (!Sprite::init(picture)) return false;
    time_ = Dice::next01() * Period;
    setProgram(waterProgram());
    scheduleUpdate();
    return true;
}

void PoolShaderSprite::update(float dt) {
    time_ += dt;
    // Subtracting keeps the remainder, so the water doesn't jump by it: 8.4 becomes about 0.022,
    // not 0.
    if (time_ > Period) time_ -= Period;
}

const Uniforms *PoolShaderSprite::uniforms() {
    values_["u_timer"] = {time_};
    return &values_;
}
