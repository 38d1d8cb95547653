/*
 * Plays the storm effect over the whole stage: a flash, bursts, glows, emitters and four fans of
 * coloured sparks, together with a shake of the board. All nodes are created in one call, and each
 * waits out its own delay as an action, so nothing has to be driven from outside. The lights
 * remove themselves when their actions end, and the sparks' common parent goes after a fixed time.
 * A picture or emitter that can't be created is left out and the rest still plays. Dice draws vary
 * the angles, speeds and durations.
 */
#include "Board/Board.h"

#include "Board/LevelStage.h"
#include "Engine/ParticleSystemExt.h"
#include "Tiles/BoostLooks.h"
#include "platform/action/Actions.h"
#include "platform/base/Clock.h"
#include "platform/scene/Sprite.h"

#include <cmath>
#include <numbers>

namespace {

constexpr int StormZ = 200;
const std::string Folder = "Item/BoostItem/new_effect/";

struct Group {
    const char *picture;
    Color color;
};
// One group for each quarter of the circle; playScreenStormAnimation indexes this by quarter, so
// it needs four entries.
constexpr Group Groups[] = {
    {"Spot_012.png", {255, 255, 172, 255}},
    {"Spot_013.png", {100, 0, 255, 255}},
    {"Spot_014.png", {0, 102, 208, 255}},
    {"Spot_015.png", {62, 126, 0, 255}},
};
constexpr int SparksPerGroup = 9;

// The light starts at scale 0 and so stays unseen through its delay, even where the opacity isn't
// 0. Gives null when the picture can't be made.
Sprite *addLight(Node *parent, const std::string &picture, Vec2 point, int opacity, BlendFunc blend) {
    Sprite *light = Sprite::create(Folder + picture);
    if (!light) return nullptr;
    light->setPosition(point);
    light->setScale(0);
    light->setOpacity(opacity);
    light->setBlendFunc(blend);
    parent->addChild(light, StormZ);
    return light;
}

// The light is removed when the longest of the parts is over. A null light is accepted, and
// addGlow relies on that.
void play(Sprite *light, float delay, std::initializer_list<Action *> parts) {
    if (light) light->runAction(act::sequence({act::wait(delay), act::together(parts), act::removeSelf()}));
}

// The light is captured as a bare pointer, so this action should run on that same light and end
// with it.
Action *recolor(Sprite *light, float delay, Color color) {
    return act::sequence({act::wait(delay), act::call([light, color] { light->setColor(color); })});
}

// Lasts 0.2 seconds: full opacity at 0.06, held until 0.1, then faded out while it still grows.
// The tint changes just as the fading starts.
void addFlash(Node *parent, Vec2 point, float delay) {
    if (Sprite *light = addLight(parent, "Spot_002.png", point, 0, BlendFunc::Additive))
        play(light, delay,
             {act::scaleTo(0.2f, 10), act::sequence({act::fadeTo(0.06f, 255), act::wait(0.04f), act::fadeTo(0.1f, 0)}),
              recolor(light, 0.1f, {227, 199, 255, 255})});
}

// Lasts 0.35 seconds. The size peaks after a quarter of that and the opacity at half, so it is
// already shrinking when it is brightest; the paler orange comes at 0.245.
void addOrangeBurst(Node *parent, Vec2 point, float delay) {
    Sprite *light = addLight(parent, "Spot_004.png", point, 100, BlendFunc::Additive);
    if (!light) return;
    light->setColor({255, 128, 0, 255});
    play(light, delay,
         {act::sequence({act::scaleTo(0.0875f, 5), act::scaleTo(0.2625f, 0)}),
          act::sequence({act::fadeTo(0.175f, 255), act::fadeTo(0.175f, 0)}),
          recolor(light, 0.245f, {255, 203, 128, 255})});
}

// The whole glow takes `stretch` seconds, as the parts of both sequences add up to 1. Keep those
// sums equal, or growth and fading no longer end together. `size` multiplies both scales.
void addGlow(Node *parent, const std::string &picture, Vec2 point, float delay, BlendFunc blend, float size,
             float stretch, int rotation) {
    Sprite *light = addLight(parent, picture, point, 100, blend);
    if (light) light->setRotation(float(rotation));
    play(light, delay,
         {act::sequence({act::scaleTo(0.3f * stretch, 3.6f * size), act::scaleTo(0.7f * stretch, 4.5f * size)}),
          act::sequence(
              {act::fadeTo(0.3f * stretch, 255), act::fadeTo(0.3f * stretch, 100), act::fadeTo(0.4f * stretch, 0)})});
}

// Emits from `delay` on, for `duration`, then goes by itself.
ParticleSystemExt *addEmitter(Node *parent, const std::string &file, Vec2 point, float delay, float scale,
                              float duration) {
    ParticleSystemExt *emitter = ParticleSystemExt::create(Folder + file);
    if (!emitter) return nullptr;
    emitter->setPosition(point);
    emitter->setScale(scale);
    emitter->setDuration(duration);
    emitter->setAutoRemoveOnFinish(true);
    // Keeps the emitter quiet until resetSystem starts it after the delay.
    emitter->stopSystem();
    parent->addChild(emitter, StormZ);
    emitter->runAction(act::sequence({act::wait(delay), act::call([emitter] { emitter->resetSystem(); })}));
    return emitter;
}

void addSpark(Node *parent, const Group &group, int quarter, float delay) {
    const float angle = float(90 * quarter + Dice::next() % 90);
    // `reach` is a speed: the way covered is time times reach. Remainders of 400 and 5 give 1000
    // and 0.45 seconds, so the spark flies 450 units. Faster sparks are also thicker and longer.
    const float reach = float(600 + Dice::next() % 1200), time = 0.3f + float(Dice::next() % 10) * 0.03f;
    const float thickness = reach / 5000 + float(Dice::next() % 10) * 0.04f + 0.2f, length = 8 * thickness;
    const float radians = angle * std::numbers::pi_v<float> / 180;
    // Two sparks with the same numbers lie on top of each other, one white and one in the group's
    // colour. The draws are made before the loop so that both take the same path.
    for (Color color : {Color::White, group.color}) {
        Sprite *spark = addLight(parent, group.picture, {}, 0, BlendFunc::Additive);
        if (!spark) return;
        spark->setAnchorPoint({0.35f, 0.5f});
        spark->setScale(0.1f * length, thickness);
        // The picture turns by the negated angle while the path uses the plain one; change both
        // together, or the spark no longer points along its flight.
        spark->setRotation(-angle);
        spark->setColor(color);
        play(spark, delay,
             {act::moveTo(time, Vec2(std::cos(radians), std::sin(radians)) * (time * reach)),
              act::fadeTo(0.1f * time, 255),
              act::sequence({act::scaleTo(0.25f * time, length, 0.875f * thickness),
                             act::scaleTo(0.75f * time, 0.8f * length, 0.5f * thickness)})});
    }
}

} // namespace

// Without a stage nothing plays, not even the shake. The delay is the moment of the flash: with
// 0.5, the spots and the shake follow at 0.55 and the sparks at 0.6.
void Board::playScreenStormAnimation(Vec2 point, float delay) {
    Node *stage = LevelStage::instance().getNode();
    if (!stage) return;
    if (auto *pieces = addEmitter(stage, "emit_normal_item.plist", point, delay, 1, 0.35f))
        pieces->setEmissionRate(100);
    addFlash(stage, point, delay);
    for (int i = 0; i < 2; ++i) addOrangeBurst(stage, point, delay);
    // The second glow starts 0.05 seconds after the first, and each draws its own duration and
    // rotation, so the two don't coincide.
    for (int i = 0; i < 2; ++i)
        addGlow(stage, "Glow_013.png", point, delay + 0.05f * float(i), BlendFunc::Additive, 1,
                0.95f + float(Dice::next() % 5) * 0.01f, Dice::next() % 40 - 20);
    addGlow(stage, "Glow_013.png", point, delay, BlendFunc::Normal, 1.0667f, 1, 0);
    addGlow(stage, "Glow_012.png", point, delay, BlendFunc::Additive, 1.0667f, 1, 0);
    addEmitter(stage, "emit_ray.plist", point, delay, 1.2f, 0.1f);
    if (auto *fire = addEmitter(stage, "storm_fire.plist", point, delay, 1.2f, 0.02f)) fire->setEmissionRate(3500);

    // The sparks hang under a node of their own, so their positions start at zero and the turn of
    // -30 tilts all four fans at once.
    Node *sparks = Node::create();
    sparks->setPosition(point);
    sparks->setRotation(-30);
    stage->addChild(sparks, StormZ);
    for (int quarter = 0; quarter < 4; ++quarter) {
        const Group &group = Groups[quarter];
        for (int i = 0; i < SparksPerGroup; ++i) addSpark(sparks, group, quarter, delay + 0.1f);
        ParticleSystemExt *spots = addEmitter(sparks, "emit_color_spot.plist", {}, delay + 0.05f, 0.75f, 0.1f);
        if (!spots) continue;
        spots->setTexture(TextureCache::load(Folder + group.picture));
        spots->setEmissionRate(100);
        spots->setStartSize(150);
        spots->setEndSize(0);
        spots->setBlendAdditive(true);
        // The centres are 45, -45, -135 and -225 degrees, each with 45 to either side, so the four
        // emitters cover the full circle without overlap.
        spots->setAngle(45 - 90 * float(quarter));
        spots->setAngleVar(45);
    }
    // Takes away the node with whatever it still holds. The time has to outlast the slowest spark,
    // which starts 0.1 after the delay and flies for at most 0.57 seconds.
    sparks->runAction(act::sequence({act::wait(delay + 3), act::removeSelf()}));
    BoostLooks::playBoardShakeAnimation(1, delay + 0.05f);
}
