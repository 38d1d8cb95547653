/*
 * Feeds shaders the values they need, so that sprites can blur, sway or change tint. The programs
 * for swaying and tinting are made from the texts here on first use and shared by later sprites. A
 * sprite hands over its values through an override that reads the current time, radius or bar
 * percentage, so a change shows without building a new sprite.
 */
#include "Engine/EffectShaders.h"

#include "platform/scene/RenderTexture.h"

#include <cmath>

namespace {

constexpr char DefaultText[] = R"(
varying vec4 v_color;
varying vec2 v_texCoord;
uniform sampler2D u_texture;
void main() { gl_FragColor = texture2D(u_texture, v_texCoord) * v_color; })";

// The sideways shift stays within 0.02 of the texture's width while u_random lies between -1 and
// 1. It depends on the height as well as the time, so the rows of a picture do not move as one.
constexpr char TwistText[] = R"(
varying vec4 v_color;
varying vec2 v_texCoord;
uniform sampler2D u_texture;
uniform float u_time;
uniform float u_random;
void main() {
    float sway = sin(v_texCoord.y * 12.0 + u_time * 6.0) * u_random * 0.02;
    gl_FragColor = texture2D(u_texture, v_texCoord + vec2(sway, 0.0)) * v_color;
})";

// A percentage of 50 gives the middle tint (0.725, 0.625, 0.275); the clamp holds values outside 0
// to 100 at the end colours.
constexpr char HealthText[] = R"(
varying vec4 v_color;
varying vec2 v_texCoord;
uniform sampler2D u_texture;
uniform float hp_percent;
void main() {
    vec3 tint = mix(vec3(1.0, 0.25, 0.2), vec3(0.45, 1.0, 0.35), clamp(hp_percent / 100.0, 0.0, 1.0));
    gl_FragColor = texture2D(u_texture, v_texCoord) * v_color * vec4(tint, 1.0);
})";

// The program stays in the caller's slot, so later calls with that slot ignore the text.
Program *cached(RefPtr<Program> &program, const char *text) {
    if (!program) program = Program::create(text);
    return program;
}

class HealthSprite : public Sprite {
public:
    ProgressBar *bar = nullptr; // holds this sprite

protected:
    const Uniforms *uniforms() override {
        // Read anew at each call, so the tint follows the bar; bar must be set before the first
        // call.
        values_["hp_percent"] = {bar->getPercentage()};
        return &values_;
    }

private:
    Uniforms values_;
};

} // namespace

BlurSprite *BlurSprite::create(const std::string &picture, float radius, float samples) {
    return createRef<BlurSprite>(picture, radius, samples);
}

bool BlurSprite::init(const std::string &picture, float radius, float samples) {
    radius_ = radius;
    samples_ = samples;
    initShader();
    return Sprite::init(picture);
}

void BlurSprite::setCustomUniforms(Uniforms &values) {
    const Size size = getTexture()->getContentSize();
    values["resolution"] = {size.width, size.height};
    values["blurRadius"] = {radius_};
    values["sampleNum"] = {samples_};
}

Sprite *BlurSprite::createBlurSprite(const std::string &picture, float radius, float samples) {
    BlurSprite *blurred = create(picture, radius, samples);
    if (!blurred) return nullptr;
    const Size size = blurred->getContentSize();
    // Rounded up, so that a fractional size loses no edge.
    RenderTexture *canvas = RenderTexture::create(int(std::ceil(size.width)), int(std::ceil(size.height)));
    if (!canvas) return nullptr;
    blurred->setPosition(size.half());
    canvas->capture(blurred);
    return Sprite::createWithFrame(canvas->getSprite()->getSpriteFrame());
}

Program *EffectShaders::find(std::string_view key) {
    // Made with new and never freed, so no static destructor releases the programs at exit.
    static auto &plain = *new RefPtr<Program>, &twist = *new RefPtr<Program>;
    return key == Default ? cached(plain, DefaultText) : key == Twist ? cached(twist, TwistText) : nullptr;
}

SectionShaderSprite *SectionShaderSprite::create(const std::string &picture, const std::string &programKey) {
    return createRef<SectionShaderSprite>(picture, programKey);
}

bool SectionShaderSprite::init(const std::string &picture, const std::string &programKey) {
    if (!Sprite::init(picture)) return false;
    setProgram(EffectShaders::find(programKey));
    // Without it update() would not run and the time would stand still.
    scheduleUpdate();
    return true;
}

const Uniforms *SectionShaderSprite::uniforms() {
    values_["u_time"] = {time_};
    // With intensity 2 and frequency 1, a time of 0.157 gives about 2 * sin(1.57) = 2.
    values_["u_random"] = {intensity_ * std::sin(frequency_ * 10 * time_)};
    return &values_;
}

ProgressBar *HPProgressTimer::create(const std::string &picture) {
    static auto &program = *new RefPtr<Program>;
    HealthSprite *sprite = createRef<HealthSprite>();
    if (!sprite->setSpriteFrame(picture)) return nullptr;
    sprite->setProgram(cached(program, HealthText));
    // The bar holds the sprite, so the way back is a plain pointer: a counted one would keep both
    // alive for good.
    return sprite->bar = ProgressBar::create(sprite);
}
