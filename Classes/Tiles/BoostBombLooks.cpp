// The blast of a bomb.

#include "Tiles/BoostLooks.h"

#include "Tiles/BoostLights.h"
#include "platform/base/Clock.h"

#include <cmath>
#include <numbers>

namespace {

// Each is drawn on its own, so they lie unevenly round the circle.
constexpr int Rays = 32;

// Grow with the blast.
constexpr Light Waves[] = {
    {.picture = "Item/BoostItem/bomb_boost_shock_wave.png",
     .color = {255, 180, 90},
     .delay = 0.1f,
     .scale = 0,
     .sizes = {{0.19f, 1.4f}, {0.36f, 1.6f}},
     .fades = {{0.27f, 255}, {0.28f, 0}},
     .turn = 15},
    {.picture = "Item/BoostItem/bomb_boost_shock_wave.png",
     .color = {255, 180, 90},
     .delay = 0.1f,
     .scale = 0,
     .sizes = {{0.1f, 1.5f}, {0.1f, 1.7f}},
     .fades = {{0.15f, 255}, {0.05f, 0}},
     .turn = 15},
};

constexpr Light Flashes[] = {
    {.picture = "Item/BoostItem/new_effect/smoke.png",
     .color = {255, 186, 92},
     .blend = BlendFunc::Normal,
     .delay = 0.1f,
     .scale = 0.24f,
     .sizes = {{0.26f, 1.2f}, {0.2f, 1.4f}},
     .opacity = 0,
     .fades = {{0.21f, 150}, {0.25f, 0}},
     .anyTurn = true},
    {.picture = "Item/BoostItem/new_effect/Glow_002.png",
     .color = {255, 169, 47},
     .delay = 0.1f,
     .scale = 0,
     .sizes = {{0.1f, 1.45f}, {0.1f, 1.65f}},
     .fades = {{0.15f, 255}, {0.05f, 0}}},
    {.picture = Glow,
     .color = {199, 119, 19},
     .scale = 0,
     .sizes = {{0.1f, 3}, {0.4f, 4}},
     .fades = {{0.1f, 100}, {0.4f, 0}}},
    {.picture = Flare, .scale = 2.4f, .sizes = {{0.1f, 0}}, .anyTurn = true},
};

// Like the flashes, these do not grow with the blast.
constexpr Emitter Debris[] = {
    {.file = "Item/BoostItem/new_effect/particle_texture3.plist",
     .texture = "Item/BoostItem/new_effect/XuLie_025_44.png",
     .columns = 4,
     .rows = 4,
     .frameTime = 0.035f,
     .scale = 0.105f,
     .rate = 2000},
    {.file = "Item/BoostItem/new_effect/particle_texture4.plist",
     .texture = "Item/BoostItem/new_effect/XuLie_043_42.png",
     .columns = 4,
     .rows = 2,
     .frameTime = 0.09f,
     .scale = 0.27f,
     .rate = 2000},
    {.file = "Item/BoostItem/new_effect/particle_texture.plist",
     .texture = "Item/BoostItem/new_effect/TuAn_019.png",
     .columns = 3,
     .rows = 3,
     .scale = 0.17f,
     .rate = 2000,
     .blend = BlendFunc::Normal},
    {.file = "Item/BoostItem/new_effect/particle_texture2.plist",
     .texture = "Item/BoostItem/new_effect/Spot_007_22.png",
     .columns = 2,
     .rows = 2,
     .scale = 0.145f,
     .rate = 2000,
     .endSize = 60},
};

// Flies off to its right; how far and where to is drawn.
constexpr Light Ray{.picture = "Item/BoostItem/new_effect/Ray_028.png",
                    .anchor = {0, 0.5f},
                    .delay = 0.1f,
                    .scale = {1, 0.3f},
                    .sizes = {{0.05f, {0.95f, 0.6f}}, {0.25f, {1.3f, 0.3f}}, {0.15f, 0.25f}},
                    .opacity = 0,
                    .fades = {{0.1f, 255}, {0.25f, 255}, {0.1f, 0}},
                    .slowing = 5};

// Adds one ray with a random direction, size and reach. The timing comes from Ray, whose sizes and
// fades both last 0.45 s.
void addRay(Node *scene, Vec2 centre, float size) {
    const float angle = Dice::next01() * 2 * std::numbers::pi_v<float>;
    const float scale = 0.25f + Dice::next01() * 0.5f;
    Light ray = Ray;
    // Size times way comes to 130 to 260 times the blast's size, whatever scale was drawn: at
    // scale 0.5 and blast size 1 the shortest way is 130 / 0.5 = 260, and 260 * 0.5 is 130 again.
    ray.way = Vec2(std::cos(angle), std::sin(angle)) * ((130 + Dice::next01() * 130) * size / scale);
    // The turn is in degrees and counts against the angle, so pi / 2, straight up, becomes -90 and
    // the picture points along its way.
    addLight(scene, ray, {.at = centre, .size = scale, .turn = -angle * 180 / std::numbers::pi_v<float>});
}

} // namespace

void BoostLooks::playBombBoostAnimation(Vec2 cell, float size) {
    Node *scene = effectLayer();
    if (!scene) return;
    const Spot spot{.at = cellOnEffectLayer(cell)};
    // Just the waves take this wider spot; the rays get the size as a factor of their reach. At
    // 1.5 the flashes and the debris look as they do at 1.
    Spot wide = spot;
    wide.size = size;
    addLights(scene, Waves, wide);
    addLights(scene, Flashes, spot);
    addEmitters(scene, Debris, spot);
    for (int i = 0; i < Rays; ++i) addRay(scene, spot.at, size);
}
