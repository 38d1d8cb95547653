/*
 * Holds a table of emitter settings and copies one row of it into a particle system. The preset's
 * enum value is the row number, so the rows must stand in the order of ParticlePreset. Rows are
 * filled by position, so the members of Preset and the values in each row have to change together.
 * What a row doesn't carry, such as the particle total, stays as the system has it.
 */
#include "Engine/ParticlePresets.h"

#include <limits>

namespace {

// A base value and its variance, which the system takes through separate setters; empty braces in
// the table give zero for both.
struct Varied {
    float value = 0, spread = 0;
};

struct Preset {
    float duration;
    Vec2 position;
    Varied angle, speed;
    Vec2 gravity;
    Varied radial, tangential;
    // Variance of the birth position for each axis, not to be confused with the `spread` inside
    // Varied.
    Vec2 spread;
    Varied life, startSize, endSize, startSpin, endSpin;
    ColorF startColor, endColor;
    float endAlphaSpread;
    BlendFunc blend;
    // Null keeps the texture that the system already has.
    const char *texture;
};

constexpr ColorF White{1, 1, 1, 1};
constexpr Vec2 IceFall{0, -3000}, IceSpread{43, 28};
constexpr BlendFunc Normal = BlendFunc::Normal, AsStrongAsBelow{772, 771};

// clang-format off
constexpr Preset Presets[] = {
    // duration, position, angle, speed, gravity, radial, tangential, spread, life, sizes, spins, colours, blend, texture
    {0.3f, {175, 292}, {0, 180}, {220, 0}, IceFall, {}, {}, {},        {4.8f, 0.32f}, {30, 0}, {30, 0}, {2225, 0}, {},        White, White, 0, Normal, nullptr},
    {0.3f, {150, 257}, {0, 180}, {200, 0}, IceFall, {}, {}, {},        {4.8f, 0.32f}, {30, 0}, {20, 0}, {2225, 0}, {},        White, White, 0, Normal, nullptr},
    {0.3f, {394, 863}, {0, 180}, {200, 0}, IceFall, {}, {}, {},        {4.8f, 0.32f}, {30, 0}, {20, 0}, {2225, 0}, {},        White, White, 0, Normal, nullptr},
    {0.3f, {164, 280}, {90, 10}, {500, 0}, IceFall, {}, {}, IceSpread, {7.58f, 0},    {30, 0}, {30, 0}, {-518, 0}, {-143, 0}, White, White, 0, Normal, nullptr},
    {0.3f, {159, 265}, {90, 10}, {500, 0}, IceFall, {}, {}, IceSpread, {7.58f, 0},    {30, 0}, {50, 0}, {482, 0},  {-143, 0}, White, White, 0, Normal, nullptr},
    {0.3f, {408, 762}, {90, 10}, {500, 0}, IceFall, {}, {}, IceSpread, {7.58f, 0},    {30, 0}, {20, 0}, {-518, 0}, {-143, 0}, White, White, 0, Normal, nullptr},
    {0.3f, {142, 201}, {360, 360}, {110, 133.61f}, {}, {}, {}, {10, 10}, {0.406f, 0.01f}, {70, 80}, {1, 10}, {}, {},
     {0.4f, 0.08f, 0, 0.6f}, {0.4f, 0.08f, 0.07f, 0.5f}, 0, AsStrongAsBelow, "Effect/NormalDispose_1.png"},
    {-0.99f, {86, 222}, {360, 199}, {0, 82.55f}, {0, -163.14f}, {56.74f, 0}, {65.79f, 92.11f}, {-32, -32}, {0, 0.741f}, {27, 0}, {}, {60, 0}, {0, 3},
     {1, 1, 1, 0}, White, 1, Normal, "Effect/star.png"},
    {0.1f, {165, 207}, {0, 360}, {0, 30}, {}, {56.74f, 0}, {65.79f, 92.11f}, {}, {0.25f, 0.25f}, {50, 5}, {}, {101, 10}, {0, 3},
     {1, 1, 1, 0.39f}, White, 1, Normal, "Effect/star.png"},
};
// clang-format on

} // namespace

void applyPreset(ParticleSystem &system, ParticlePreset preset) {
    const Preset &row = Presets[static_cast<std::size_t>(preset)];
    system.setDuration(row.duration);
    system.setPosition(row.position);
    system.setAngle(row.angle.value);
    system.setAngleVar(row.angle.spread);
    system.setSpeed(row.speed.value);
    system.setSpeedVar(row.speed.spread);
    system.setGravity(row.gravity);
    system.setRadialAccel(row.radial.value);
    system.setRadialAccelVar(row.radial.spread);
    system.setTangentialAccel(row.tangential.value);
    system.setTangentialAccelVar(row.tangential.spread);
    system.setPosVar(row.spread);
    system.setLife(row.life.value);
    system.setLifeVar(row.life.spread);
    system.setStartSize(row.startSize.value);
    system.setStartSizeVar(row.startSize.spread);
    system.setEndSize(row.endSize.value);
    system.setEndSizeVar(row.endSize.spread);
    system.setStartSpin(row.startSpin.value);
    system.setStartSpinVar(row.startSpin.spread);
    system.setEndSpin(row.endSpin.value);
    system.setEndSpinVar(row.endSpin.spread);
    system.setStartColor(row.startColor);
    system.setEndColor(row.endColor);
    system.setEndColorVar({0, 0, 0, row.endAlphaSpread});
    // As many particles are born during one mean life as the system's total: 50 with a life of 4.8
    // s makes about 10.4 a second. A mean life of 0, as in the NormalDisposeStar row, can't be
    // divided by, so the rate is infinite there.
    system.setEmissionRate(row.life.value > 0 ? float(system.getTotalParticles()) / row.life.value
                                              : std::numeric_limits<float>::infinity());
    if (Texture *texture = row.texture ? TextureCache::load(row.texture) : nullptr) system.setTexture(texture);
    // Set after the texture, so the row's blend stands even if setting a texture alters the
    // blending.
    system.setBlendFunc(row.blend);
}
