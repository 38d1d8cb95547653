/*
 * Simulates particles and turns them into textured quads. Each frame update() lets emit() add
 * particles, ages them, has removeDead() close the gaps, then runs move() and
 * updateParticleQuads(). State lies in one float array per attribute, with the living particles
 * packed at 0 to count_ - 1, and the steps rely on that. The quads go to the emitter's own array
 * or, inside a batch, to its stretch of the batch's atlas. Texture coordinates are written apart
 * from places and colours, so new quads need them set again.
 */
#include "platform/scene/ParticleSystem.h"

#include "platform/base/Clock.h"
#include "platform/base/Format.h"
#include "platform/scene/ParticleBatchNode.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <limits>

namespace {
constexpr float RadiansPerDegree = 0.017453292f, DegreesPerRadian = 57.29578f;
constexpr int UpdatePriority = 1; // after the frame's other updates

// Shared by all emitters; emit() scales its room by it. At 0.5 an emitter with a total of 100
// stops adding at 50 living particles.
float countFactor = 1;

std::vector<RefPtr<ParticleSystem>> &emitters() {
    // Never freed, so emitters may still leave the list while static objects are being destroyed.
    static auto &all = *new std::vector<RefPtr<ParticleSystem>>;
    return all;
}

// Cheap even noise: looks only.
class Noise {
public:
    float operator()() { // [-1, 1)
        seed_ = seed_ * 134775813 + 1;
        // The bits of 2.0f with 15 random bits at the top of the mantissa give a float in [2, 4);
        // taking 3 away centres the range on 0.
        return std::bit_cast<float>(0x40000000u | (seed_ & 0x7fff) << 8) - 3.0f;
    }

private:
    std::uint32_t seed_ = static_cast<std::uint32_t>(Dice::next());
};

float channel(const ColorF &color, int index) {
    return index == 0 ? color.r : index == 1 ? color.g : index == 2 ? color.b : color.a;
}
} // namespace

// One array each, `allocated_` long.
// clang-format off
enum ParticleSystem::Attribute : int {
    X, Y, StartX, StartY,
    // Loops reach the channels as Red + c and RedRate + c, so both groups must stay together, in
    // the order of channel().
    Red, Green, Blue, Alpha, RedRate, GreenRate, BlueRate, AlphaRate,
    Width, WidthRate, Spin, SpinRate, TimeLeft,
    SpeedX, SpeedY, Radial, Tangential,
    Bearing, BearingRate, Distance, DistanceRate,
    AttributeCount
};
// clang-format on

ParticleSystem *ParticleSystem::create() { return createRef<ParticleSystem>(); }
ParticleSystem *ParticleSystem::create(std::string_view file) { return createRef<ParticleSystem>(file); }
ParticleSystem *ParticleSystem::create(Dictionary *dictionary, std::string_view directory) {
    return createRef<ParticleSystem>(dictionary, directory);
}
ParticleSystem *ParticleSystem::createWithTotalParticles(int total) { return createRef<ParticleSystem>(total); }

ParticleSystem::~ParticleSystem() = default;

const std::vector<RefPtr<ParticleSystem>> &ParticleSystem::getAllCustomParticleSystems() { return emitters(); }
void ParticleSystem::setTotalParticleCountFactor(float factor) { countFactor = factor; }

bool ParticleSystem::initWithTotalParticles(int total) {
    if (!allocate(total)) return false;
    total_ = allocated_;
    count_ = 0;
    active_ = true;
    blend_ = BlendFunc::Premultiplied;
    positionType_ = Free;
    mode_ = Gravity;
    autoRemove_ = false;
    return true;
}

// Throws away all particle state but leaves count_ alone: the zeroed lives make removeDead() drop
// the old particles at the next update. At the limit of 1,048,576 particles the 25 attributes of 4
// bytes take 104,857,600 bytes.
bool ParticleSystem::allocate(int total) {
    constexpr int most = 1 << 20; // a broken file mustn't take all memory
    if (total < 0 || total > most) return false;
    slots_.assign(static_cast<std::size_t>(total) * AttributeCount, 0);
    // Set before arrange(), which measures this emitter's stretch of the atlas by it.
    allocated_ = total;
    if (batch_)
        batch_->arrange();
    else
        quads_.assign(static_cast<std::size_t>(total), {});
    return true;
}

// Arrays only grow: with 100 allocated, a total of 60 keeps them and 150 makes new ones. A total
// that allocate() refuses changes nothing.
void ParticleSystem::setTotalParticles(int total) {
    if (total < 0) return;
    if (total > allocated_) {
        if (!allocate(total)) return;
        updateTexCoords();
    }
    total_ = total;
    emissionRate_ = ratePerLife();
    resetSystem();
}

// Endless when particles have no life: then all there is room for comes at once.
float ParticleSystem::ratePerLife() const {
    // 200 particles living 4 seconds give 50 a second, so births make up for deaths at about the
    // full total.
    return life_ != 0 ? static_cast<float>(total_) / life_ : std::numeric_limits<float>::infinity();
}

void ParticleSystem::resetSystem() {
    active_ = true;
    elapsed_ = 0;
    // Marks the living as dead rather than setting count_ to 0, so that removeDead() also clears
    // their quads in a batch.
    std::fill_n(slots(TimeLeft), count_, 0.0f);
}

// Ends births only; living particles run out their time.
void ParticleSystem::stopSystem() {
    active_ = false;
    elapsed_ = duration_;
    emitCounter_ = 0;
}

// Where particles are born, in the space in which they then stay.
Vec2 ParticleSystem::birthPlace() const {
    return positionType_ == Free ? convertToWorldSpace({}) : positionType_ == Relative ? getPosition() : Vec2();
}

// Appends behind the living particles. The order of the fills matters: each rate needs the life
// and the starting value of its particle to be there already.
void ParticleSystem::addParticles(int wanted) {
    const int added = std::min(wanted, total_ - count_);
    if (paused_ || added <= 0) return;
    Noise noise;
    const int first = count_, last = count_ += added;
    // Attribute by attribute, each over all the new ones.
    const auto fill = [&](Attribute attribute, auto value) {
        float *slot = slots(attribute);
        for (int i = first; i < last; ++i) slot[i] = value(i);
    };
    const auto vary = [&](Attribute attribute, float middle, float spread) {
        fill(attribute, [&](int) { return middle + spread * noise(); });
    };
    const float *life = slots(TimeLeft);
    // Change per second that reaches the end value as life runs out: from 0.2 to 1.0 in 4 seconds
    // is 0.2. No life gives 0 instead of a division by zero.
    const auto rate = [life](int i, float way) { return life[i] > 0 ? way / life[i] : 0; };

    fill(TimeLeft, [&](int) { return std::max(0.0f, life_ + lifeVar_ * noise()); });
    vary(X, sourcePosition_.x, posVar_.x);
    vary(Y, sourcePosition_.y, posVar_.y);
    for (int c = 0; c < 4; ++c)
        fill(static_cast<Attribute>(Red + c), [&](int) {
            return std::clamp(channel(startColor_, c) + channel(startColorVar_, c) * noise(), 0.0f, 1.0f);
        });
    for (int c = 0; c < 4; ++c) {
        const float *from = slots(static_cast<Attribute>(Red + c));
        fill(static_cast<Attribute>(RedRate + c), [&](int i) {
            const float end = std::clamp(channel(endColor_, c) + channel(endColorVar_, c) * noise(), 0.0f, 1.0f);
            return rate(i, end - from[i]);
        });
    }
    fill(Width, [&](int) { return std::max(0.0f, startSize_ + startSizeVar_ * noise()); });
    const float *width = slots(Width);
    fill(WidthRate, [&](int i) {
        // An end size of -1 means the particle keeps its starting size.
        return endSize_ == -1 ? 0 : rate(i, std::max(0.0f, endSize_ + endSizeVar_ * noise()) - width[i]);
    });
    vary(Spin, startSpin_, startSpinVar_);
    float *spin = slots(Spin);
    fill(SpinRate, [&](int i) { return rate(i, endSpin_ + endSpinVar_ * noise() - spin[i]); });
    const Vec2 birth = birthPlace();
    fill(StartX, [&](int) { return birth.x; });
    fill(StartY, [&](int) { return birth.y; });

    if (mode_ == Gravity) {
        vary(Radial, radialAccel_, radialAccelVar_);
        vary(Tangential, tangentialAccel_, tangentialAccelVar_);
        float *speedY = slots(SpeedY);
        // Both parts of the speed come from one angle and one speed, so SpeedY is filled along
        // with SpeedX.
        fill(SpeedX, [&](int i) {
            const float angle = (angle_ + angleVar_ * noise()) * RadiansPerDegree;
            const float speed = speed_ + speedVar_ * noise();
            const Vec2 way{std::cos(angle) * speed, std::sin(angle) * speed};
            speedY[i] = way.y;
            // Replaces the spin set above. The sign turns a counterclockwise angle into a
            // clockwise one: straight up is 90 degrees and becomes -90.
            if (rotationIsDir_) spin[i] = -std::atan2(way.y, way.x) * DegreesPerRadian;
            return way.x;
        });
        return;
    }
    // In Radius mode move() works out X and Y anew from bearing and distance in the same update,
    // so what was put there above doesn't last.
    vary(Distance, startRadius_, startRadiusVar_);
    vary(Bearing, angle_ * RadiansPerDegree, angleVar_ * RadiansPerDegree);
    vary(BearingRate, rotatePerSecond_ * RadiansPerDegree, rotatePerSecondVar_ * RadiansPerDegree);
    const float *distance = slots(Distance);
    fill(DistanceRate,
         [&](int i) { return endRadius_ == -1 ? 0 : rate(i, endRadius_ + endRadiusVar_ * noise() - distance[i]); });
}

void ParticleSystem::update(float dt) {
    const bool wasActive = active_;
    // At a rate of 0 emit() is skipped whole, so elapsed_ stands still and the duration doesn't
    // run out.
    if (active_ && emissionRate_ != 0) emit(dt);
    float *life = slots(TimeLeft);
    for (int i = 0; i < count_; ++i) life[i] -= dt;
    if (!removeDead(wasActive && !active_)) return;
    move(dt);
    updateParticleQuads();
}

// emitCounter_ holds time not yet turned into particles. At 50 a second the interval is 0.02; a dt
// of 0.05 gives 2.5, so 2 are born and 0.01 waits for the next frame.
void ParticleSystem::emit(float dt) {
    const float interval = 1 / (emissionRateOverride_ != 0 ? emissionRateOverride_ : emissionRate_);
    const int free = static_cast<int>(static_cast<float>(total_) * countFactor) - count_;
    // While there is no room, time isn't saved up, or a burst would follow once particles die.
    if (free > 0) emitCounter_ = std::max(0.0f, emitCounter_ + dt);
    const float wanted = emitCountPerFrame_ != 0 ? emitCountPerFrame_ : emitCounter_ / interval;
    // A standstill with an endless rate gives no number; a lowered capacity gives less than no room.
    const int count =
        std::isnan(wanted) ? 0 : static_cast<int>(std::clamp(wanted, 0.0f, std::max(0.0f, static_cast<float>(free))));
    addParticles(count);
    emitCounter_ -= interval * static_cast<float>(count);
    elapsed_ = std::max(0.0f, elapsed_ + dt);
    if (duration_ != -1 && duration_ < elapsed_) stopSystem();
}

// Fills each gap with the last living particle, so order isn't kept. With lives of 2, 0, 3, 0, at
// index 1 the dead one at the end is cut off first, then 3 moves into the gap, leaving 2, 3.
// Returns false once the emitter has removed itself.
bool ParticleSystem::removeDead(bool justEnded) {
    const float *life = slots(TimeLeft);
    const int before = count_;
    for (int i = 0; i < count_; ++i) {
        if (life[i] > 0) continue;
        while (count_ - 1 > i && life[count_ - 1] <= 0) --count_;
        --count_;
        // Steps from one attribute's array to the next, so that a particle moves with all its
        // values.
        for (float *slot = slots_.data(); slot != slots_.data() + slots_.size(); slot += allocated_)
            slot[i] = slot[count_];
    }
    if (count_ == before && !justEnded) return true; // too short a time for a single particle is an end, too
    // The batch draws whole stretches, so quads past the living must be flattened; an emitter on
    // its own draws just count_ quads.
    if (batch_)
        for (int i = count_; i < before; ++i) batch_->disableParticle(atlasIndex_ + i);
    if (count_ > 0 || !autoRemove_) return true;
    unscheduleUpdate();
    removeFromParent(true);
    return false;
}

void ParticleSystem::move(float dt) {
    float *const x = slots(X), *const y = slots(Y);
    const auto flipped = static_cast<float>(yCoordFlipped_);
    const auto advance = [&](Attribute attribute, Attribute rate) {
        float *const value = slots(attribute);
        const float *const change = slots(rate);
        for (int i = 0; i < count_; ++i) value[i] += change[i] * dt;
    };
    if (mode_ == Gravity) {
        float *const speedX = slots(SpeedX), *const speedY = slots(SpeedY);
        const float *const radial = slots(Radial), *const tangential = slots(Tangential);
        for (int i = 0; i < count_; ++i) {
            const float length = std::sqrt(x[i] * x[i] + y[i] * y[i]);
            // At the centre there is no outward direction, so radial and tangential pull drop out
            // and only gravity works.
            const float scale = length < 2e-37f ? 0 : 1 / length;
            const float outX = x[i] * scale, outY = y[i] * scale;
            // The tangent is the outward direction turned a quarter counterclockwise: at (3, 4)
            // outward is (0.6, 0.8) and the tangent (-0.8, 0.6).
            speedX[i] += (outX * radial[i] - outY * tangential[i] + gravity_.x) * dt;
            speedY[i] += (outY * radial[i] + outX * tangential[i] + gravity_.y) * dt;
            x[i] += speedX[i] * dt * flipped;
            y[i] += speedY[i] * dt * flipped;
        }
    } else {
        advance(Bearing, BearingRate);
        advance(Distance, DistanceRate);
        const float *const bearing = slots(Bearing), *const distance = slots(Distance);
        for (int i = 0; i < count_; ++i) {
            x[i] = -std::cos(bearing[i]) * distance[i];
            y[i] = -std::sin(bearing[i]) * distance[i] * flipped;
        }
    }
    for (int c = 0; c < 4; ++c) advance(static_cast<Attribute>(Red + c), static_cast<Attribute>(RedRate + c));
    advance(Width, WidthRate);
    advance(Spin, SpinRate);
    float *const width = slots(Width);
    // Rounding may take a width that shrinks to 0 slightly below it, which would turn the quad
    // over.
    for (int i = 0; i < count_; ++i) width[i] = std::max(0.0f, width[i]);
}

Quad *ParticleSystem::quads() { return batch_ ? batch_->atlas_.data() + atlasIndex_ : quads_.data(); }

void ParticleSystem::updateParticleQuads() {
    if (count_ <= 0) return;
    // How far the node went since a particle's birth is taken back from the particle's place.
    const Vec2 now = birthPlace(), offset = batch_ ? getPosition() : Vec2();
    Transform back;
    if (positionType_ == Free) back = getNodeToWorldTransform().inverse();
    const float *const x = slots(X), *const y = slots(Y), *const startX = slots(StartX), *const startY = slots(StartY);
    const float *const width = slots(Width), *const spin = slots(Spin);
    const float *const red = slots(Red), *const green = slots(Green), *const blue = slots(Blue),
                       *const alpha = slots(Alpha);
    const auto byte = [](float value) { return static_cast<std::uint8_t>(static_cast<int>(value * 255)); };
    Quad *quad = quads();
    for (int i = 0; i < count_; ++i, ++quad) {
        // A Free particle born with the node at x 10 is drawn 20 further left once an unscaled,
        // unturned node has reached 30, so it stays put in the world. The inverse's translation is
        // left out, as this is a way and not a place.
        const float wayX = now.x - startX[i], wayY = now.y - startY[i];
        const float centreX = x[i] - (back.a * wayX + back.c * wayY) + offset.x;
        const float centreY = y[i] - (back.b * wayX + back.d * wayY) + offset.y;
        const float turn = -spin[i] * RadiansPerDegree, half = width[i] / 2;
        const float c = (turn == 0 ? 1 : std::cos(turn)) * half, s = (turn == 0 ? 0 : std::sin(turn)) * half;
        // For a premultiplied texture the colour must carry the alpha: red 1 at alpha 0.5 is
        // stored as 127.
        const float tint = opacityModifyRGB_ ? alpha[i] : 1;
        const Color color{byte(red[i] * tint), byte(green[i] * tint), byte(blue[i] * tint), byte(alpha[i])};
        const auto put = [color](Vertex &corner, float px, float py) {
            corner.x = px;
            corner.y = py;
            corner.color = color;
        };
        put(quad->bottomLeft, centreX - c + s, centreY - s - c);
        put(quad->bottomRight, centreX + c + s, centreY + s - c);
        put(quad->topRight, centreX + c - s, centreY + s + c);
        put(quad->topLeft, centreX - c - s, centreY - s + c);
    }
}

void ParticleSystem::onEnter() {
    Node::onEnter();
    scheduleUpdate(UpdatePriority);
    emitters().emplace_back(this);
}

void ParticleSystem::onExit() {
    // The list's reference may be the last one, so this one keeps the emitter alive until the end
    // of the method.
    const RefPtr<ParticleSystem> self = this;
    unscheduleUpdate();
    Node::onExit();
    const auto place = std::find(emitters().begin(), emitters().end(), self);
    if (place != emitters().end()) emitters().erase(place);
}

void ParticleSystem::draw(Renderer &renderer, const Transform &transform) {
    if (texture_ && !batch_) renderer.drawQuads(texture_, blend_, quads_.data(), count_, transform);
}

std::string ParticleSystem::describe() const {
    return "ParticleSystem " + plistFile_ + " " + std::to_string(count_) + "/" + std::to_string(total_);
}

std::string ParticleSystem::getDescription() const {
    return formatText("<CustomParticleSystemQuad | Tag = %d, Total Particles = %d>", getTag(), total_);
}

// Texture and blending.

void ParticleSystem::setTexture(Texture *texture) {
    setTextureWithRect(texture, texture ? Rect{0, 0, texture->getContentSize().width, texture->getContentSize().height}
                                        : Rect());
}

void ParticleSystem::setTextureWithRect(Texture *texture, Rect pixels) {
    if (texture_ != texture) {
        texture_ = texture;
        updateBlendFunc();
    }
    initTexCoordsWithRect(pixels);
}

void ParticleSystem::setDisplayFrame(SpriteFrame *frame) {
    if (frame) setTextureWithRect(frame->getTexture(), frame->getRect());
}

void ParticleSystem::updateTexCoords() {
    if (texture_) initTexCoordsWithRect({0, 0, texture_->getContentSize().width, texture_->getContentSize().height});
}

// Pixels become fractions: x 32 and width 32 in a texture 128 wide give 0.25 to 0.5. All allocated
// quads are filled, not just the living, because updateParticleQuads() writes only places and
// colours.
void ParticleSystem::initTexCoordsWithRect(Rect pixels) {
    const Size whole = texture_ ? texture_->getContentSize() : Size(pixels.width, pixels.height);
    if (whole.width <= 0 || whole.height <= 0) return;
    const float left = pixels.x / whole.width, right = pixels.right() / whole.width;
    const float first = pixels.y / whole.height, last = pixels.top() / whole.height; // rows run down
    const auto put = [](Vertex &corner, float u, float v) {
        corner.u = u;
        corner.v = v;
    };
    for (Quad *quad = quads(), *end = quad + allocated_; quad != end; ++quad) {
        put(quad->topLeft, left, first);
        put(quad->bottomLeft, left, last);
        put(quad->topRight, right, first);
        put(quad->bottomRight, right, last);
    }
}

void ParticleSystem::setBlendFunc(BlendFunc blend) {
    if (blend == blend_) return;
    blend_ = blend;
    updateBlendFunc();
}

void ParticleSystem::setBlendAdditive(bool on) {
    const bool straight = texture_ && !texture_->hasPremultipliedAlpha();
    setBlendFunc(on ? BlendFunc::Additive : straight ? BlendFunc::Normal : BlendFunc::Premultiplied);
}

// Premultiplied blending stays only with a premultiplied texture, and then colours are multiplied
// by alpha; with straight alpha it becomes Normal. Other blends are left alone, and without a
// texture the choice waits for setTexture().
void ParticleSystem::updateBlendFunc() {
    if (!texture_) return;
    opacityModifyRGB_ = false;
    if (blend_ != BlendFunc::Premultiplied) return;
    if (texture_->hasPremultipliedAlpha())
        opacityModifyRGB_ = true;
    else
        blend_ = BlendFunc::Normal;
}

void ParticleSystem::setBatchNode(ParticleBatchNode *batch) {
    if (batch == batch_) return;
    ParticleBatchNode *old = batch_;
    batch_ = batch;
    // A count of zero tells arrange() to fetch the quads from quads_.
    atlasIndex_ = atlasCount_ = 0;
    if (batch) return;
    // Out of a batch the emitter gets blank quads; batch_ is null by now, so setTexture() writes
    // the coordinates into them and not into the atlas.
    quads_.assign(static_cast<std::size_t>(allocated_), {});
    setTexture(old->getTexture());
}
