/*
 * Turns descriptions of lights and emitters into sprites and particles, placed, sized and delayed
 * by a Spot. A light becomes a sprite driven by one Shine action, which works out its look from
 * the time passed and removes the sprite at the end unless it repeats. An emitter starts from its
 * particle file and replaces only the values that are given. The parent can be the effect layer,
 * which is found by name, shared by all callers and laid over the board, so that cell positions
 * fit both. Without a parent or a picture, nothing is added and the result is null.
 */
#include "Tiles/BoostLights.h"

#include "App/Utility.h"
#include "App/Utils.h"
#include "Board/Board.h"
#include "Board/LevelStage.h"
#include "Engine/ParticleSystemExt.h"
#include "Items/DemoBoard.h"
#include "platform/action/Actions.h"
#include "platform/base/Clock.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr char LayerName[] = "boost_effects";
constexpr int LayerZ = 45; // above the bars, below panels

// Times of keys are lengths, one after another, and not moments, so their sum is the whole run.
template <class Keys> float lengthOf(const Keys &keys) {
    float time = 0;
    for (const auto &key : keys) time += key.time;
    return time;
}

// The key before a moment, the one after it, and how far it is between them.
template <class Key, std::size_t N> float find(const Key (&keys)[N], float time, const Key *&from, const Key *&to) {
    for (const Key &key : keys) {
        // The arrays have a fixed size, and a time of 0 ends the keys in use; it also keeps the
        // division below from dividing by 0.
        if (key.time <= 0) break;
        to = &key;
        // With sizes {0.1, 0.8} and {0.42, 1.3}, time 0.31 is 0.21 into the second key: the result
        // is 0.5, and the scale 1.05.
        if (time < key.time) return time / key.time;
        time -= key.time;
        from = to;
    }
    // Past the last key both pointers are on it, so its value holds. Without keys they stay on the
    // caller's starting value.
    return 1;
}

// One action for all that a light does: there are hundreds of them in a cascade.
class Shine : public IntervalAction {
public:
    bool init(const Light &light, const Spot &spot, bool again) {
        light_ = light;
        spot_ = spot;
        again_ = again;
        return IntervalAction::init(light.life());
    }
    void start(Node *target) override {
        IntervalAction::start(target);
        // addLight hides the sprite, so that it isn't seen during its delay.
        target->setVisible(true);
        turn_ = spot_.turn + (light_.anyTurn ? Dice::next01() * 360 : 0);
        target->setRotation(turn_);
    }
    void step(float t) override {
        Node *node = getTarget();
        const float time = t * getDuration();

        // The starting scale serves as a key before the first one, so find() has something to grow
        // from.
        const Light::Size scaleAtFirst{0, light_.scale}, *small = &scaleAtFirst, *large = small;
        const float grown = find(light_.sizes, time, small, large);
        node->setScale(spot_.size * std::lerp(small->scale.x, large->scale.x, grown),
                       spot_.size * std::lerp(small->scale.y, large->scale.y, grown));

        const Light::Fade opacityAtFirst{0, light_.opacity}, *before = &opacityAtFirst, *after = before;
        const float faded = find(light_.fades, time, before, after);
        node->setOpacity(int(std::lerp(float(before->opacity), float(after->opacity), faded)));

        if (light_.turn != 0) node->setRotation(turn_ + light_.turn * t);
        // Moves fast at first if slowing is above 1: with 2, three quarters of the way are done at
        // half time. A light without a way stays where addLight put it.
        if (light_.way != Vec2())
            node->setPosition(spot_.at + (light_.at + light_.way * (1 - std::pow(1 - t, light_.slowing))) * spot_.size);
        // Must stay last: the node, and this action with it, may be gone afterwards.
        if (t >= 1 && !again_) node->removeFromParent();
    }

private:
    Light light_;
    Spot spot_;
    bool again_ = false;
    float turn_ = 0;
};

} // namespace

float Light::life() const {
    // Both end frames count: frames 1 to 8 at 0.05 s take 0.4 s. An endless film adds nothing, so
    // the keys alone set the life.
    const float filmTime = film.endless ? 0 : float(film.last - film.first + 1) * film.frameTime;
    return std::max({lengthOf(sizes), lengthOf(fades), filmTime});
}

Node *effectLayer(DemoBoard *demo) {
    if (demo) return demo->getBoardNode();
    Node *scene = LevelStage::instance().getNode();
    const Board *board = Board::instance();
    if (!scene || !board) return nullptr;
    Node *layer = scene->getChildByName(LayerName);
    if (!layer) {
        layer = Node::create();
        scene->addChild(layer, LayerZ, LayerName);
    } else if (board->getNumberOfRunningActions() > 0) {
        return layer; // it may shake
    }
    // Taken from the board again at each call, so the layer follows when the board has been moved
    // or scaled. A new layer gets them even while the board is in motion.
    layer->setPosition(board->getPosition());
    layer->setScale(board->getScale());
    return layer;
}

Vec2 cellOnEffectLayer(Vec2 cell, DemoBoard *demo) {
    if (!demo) return cellCentre(cell);
    // A demo board places its cells by its own height and margin; half a cell leads from the
    // corner to the centre.
    return tile2OrdinaryPos(cell, demo->getGuideBoardHeight(), DemoBoard::Margin) + Vec2(CellSize, CellSize) / 2;
}

Sprite *addLight(Node *parent, const Light &light, const Spot &spot, bool again) {
    if (!parent) return nullptr;
    const Light::Film &film = light.film;
    const float delay = spot.delay + light.delay;
    Sprite *sprite = film.last ? Sprite::create() : Sprite::create(light.picture);
    if (!sprite) return nullptr;
    if (film.last) {
        Action *frames = Utility::getFrameAnimate(light.picture, film.first, film.last, film.frameTime, 1);
        if (!frames) return nullptr;
        // Repeats at the film's own length, while the shine repeats at the light's life; the two
        // needn't stay in step.
        if (film.endless || again) frames = act::repeatForever(frames);
        // Waits as long as the shine below does, so both start together.
        sprite->runAction(act::sequence({act::wait(delay), frames}));
    }
    sprite->setVisible(false);
    sprite->setBlendFunc(light.blend);
    sprite->setColor(spot.color.value_or(light.color));
    sprite->setAnchorPoint(light.anchor);
    sprite->setPosition(spot.at + light.at * spot.size);
    sprite->setRotation(spot.turn);
    parent->addChild(sprite, spot.z);

    Action *shine = createRef<Shine>(light, spot, again);
    // The delay is put in front of the repeat, so only the first round waits.
    if (again) shine = act::repeatForever(shine);
    sprite->runAction(delay > 0 ? act::sequence({act::wait(delay), shine}) : shine);
    return sprite;
}

void addLights(Node *parent, std::span<const Light> lights, const Spot &spot) {
    for (const Light &light : lights) addLight(parent, light, spot);
}

ParticleSystemExt *addEmitter(Node *parent, const Emitter &emitter, const Spot &spot) {
    Texture *texture = parent ? TextureCache::load(emitter.texture) : nullptr;
    ParticleSystemExt *particles = texture ? ParticleSystemExt::create(emitter.file) : nullptr;
    if (!particles) return nullptr;
    particles->setTexture(texture);
    particles->setBlendFunc(emitter.blend);
    if (emitter.frameTime > 0)
        particles->setFrameTile(emitter.columns, emitter.rows, emitter.frameTime);
    else if (emitter.columns * emitter.rows > 1)
        particles->setRandomFrame(emitter.columns, emitter.rows);
    // Here 0 means that the number from the file stays.
    if (emitter.count) particles->setTotalParticles(emitter.count);

    // An unset value leaves what the file says, while a 0 that is given does replace it.
    const auto set = [&](const std::optional<float> &value, void (ParticleSystem::*setter)(float)) {
        if (value) (particles->*setter)(*value);
    };
    set(emitter.rate, &ParticleSystem::setEmissionRate);
    set(emitter.duration, &ParticleSystem::setDuration);
    set(emitter.life, &ParticleSystem::setLife);
    set(emitter.speed, &ParticleSystem::setSpeed);
    set(emitter.size, &ParticleSystem::setStartSize);
    set(emitter.endSize, &ParticleSystem::setEndSize);
    set(emitter.spread, &ParticleSystem::setAngleVar);

    particles->setPositionType(emitter.grouped ? ParticleSystem::Grouped : ParticleSystem::Free);
    particles->setAutoRemoveOnFinish(true);
    particles->setPosition(spot.at + emitter.at * spot.size);
    particles->setScale(emitter.scale.x * spot.size, emitter.scale.y * spot.size);
    particles->setRotation(emitter.turn + spot.turn);
    if (spot.delay > 0) {
        particles->stopSystem();
        // A stopped system without particles would count as finished and be removed before its
        // delay is over. Removal is switched on again just before the restart.
        particles->setAutoRemoveOnFinish(false);
        particles->runAction(act::sequence({act::wait(spot.delay), act::call([particles] {
                                                particles->setAutoRemoveOnFinish(true);
                                                particles->resetSystem();
                                            })}));
    }
    parent->addChild(particles, spot.z);
    return particles;
}

void addEmitters(Node *parent, std::span<const Emitter> emitters, const Spot &spot) {
    for (const Emitter &emitter : emitters) addEmitter(parent, emitter, spot);
}
