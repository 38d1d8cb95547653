// Lines: bright heads fly from the boost along its row and its column, or streaks of jam.

#include "Tiles/BoostLooks.h"

#include "App/Utils.h"
#include "Engine/ParticleSystemExt.h"
#include "Tiles/BoostLights.h"
#include "platform/action/Actions.h"

#include <algorithm>

namespace {

constexpr float Speed = 1156.2f;              // units a second
constexpr float TrailTime = 0.85f;            // of the last sparks
constexpr float Start = 1.25f, NearStart = 1; // cells from the middle of the boost

struct Arm {
    Vec2 LineBoostAnimationData::*end;
    Vec2 way;       // on the screen
    float headTurn; // its picture flies down
    const char *head;
};
constexpr Arm Arms[] = {
    {&LineBoostAnimationData::left, {-1, 0}, 90, "Item/BoostItem/line_boost_bottom.png"},
    {&LineBoostAnimationData::right, {1, 0}, -90, "Item/BoostItem/line_boost_top.png"},
    {&LineBoostAnimationData::top, {0, 1}, 180, "Item/BoostItem/line_boost_top.png"},
    {&LineBoostAnimationData::bottom, {0, -1}, 0, "Item/BoostItem/line_boost_bottom.png"},
};

// Behind a head, which is at (0, 0); its trail lies above.
constexpr char Bubbles[] = "Item/BoostItem/LineBoostBubble2.plist";
constexpr Emitter Trail[] = {
    {.file = Bubbles,
     .texture = "Item/BoostItem/lineboostAnimation/Spot_021_22.png",
     .columns = 2,
     .rows = 2,
     .at = {0, 60},
     .count = 30,
     .rate = 30,
     .life = 0.85f,
     .speed = 60,
     .size = 36,
     .endSize = 0,
     .spread = 180},
    {.file = Bubbles,
     .texture = "Item/BoostItem/lineboostAnimation/Spot_012.png",
     .at = {0, 60},
     .count = 30,
     .rate = 30,
     .life = 0.8f,
     .speed = 40,
     .size = 40,
     .endSize = 0,
     .spread = 90},
};

constexpr Light Centre[] = {
    {.picture = "T_beer_06_B_%02d.png", .scale = 1.5f, .film = {1, 9, 0.033f}},
    {.picture = "Item/BoostItem/lineBoostLight.png",
     .scale = 0,
     .sizes = {{0.05f, 1}, {0.4f, 1.2f}},
     .fades = {{0.15f, 255}, {0.3f, 0}}},
};

// Grows behind the head.
void addBeam(Node *layer, const Arm &arm, Vec2 centre, Vec2 end) {
    const float distance = centre.distance(end), time = distance / Speed, length = distance / 128;
    const Light beam{.picture = "Item/BoostItem/line_boost_beam.png",
                     .blend = BlendFunc::Normal,
                     .anchor = {0, 0.5f},
                     .scale = {0, 0.6f},
                     .sizes = {{time, {length, 1}}, {0.25f, {length, 0}}},
                     .fades = {{time, 255}, {0.25f, 120}}};
    addLight(layer, beam, {.at = centre, .turn = arm.headTurn + 90});
}

void sendHead(Node *layer, const Arm &arm, Vec2 start, Vec2 end) {
    Node *head = Node::create();
    head->setPosition(start);
    head->setRotation(arm.headTurn);
    layer->addChild(head);
    std::vector<RefPtr<ParticleSystem>> trail;
    for (const Emitter &emitter : Trail) trail.emplace_back(addEmitter(head, emitter, {}));
    Sprite *tip = Sprite::create(arm.head);
    if (tip) {
        tip->setScale(0.6f, 1.1f);
        head->addChild(tip, 10);
        tip->runAction(act::sequence({act::wait(start.distance(end) / Speed), act::fadeOut(0.08f)}));
    }
    const auto stopTrail = [trail] {
        for (const RefPtr<ParticleSystem> &emitter : trail)
            if (emitter) emitter->stopSystem();
    };
    head->runAction(act::sequence({act::moveTo(start.distance(end) / Speed, end), act::call(stopTrail),
                                   act::wait(TrailTime), act::removeSelf()}));
}

// Lines that leave the board are seen as far as its frame.
Vec2 endOnBoard(Vec2 end) {
    constexpr float outside = 0.8f;
    return cellCentre(
        {std::clamp(end.x, -outside, WindowSize - 1 + outside), std::clamp(end.y, -outside, WindowSize - 1 + outside)});
}

} // namespace

namespace BoostLooks {

void playLineBoostAnimation(const LineBoostAnimationData &line, bool secondary) {
    Node *layer = effectLayer();
    if (!layer) return;
    FrameCache::loadSheet("Item/BoostItem/LineBoostCircleBubble.plist");
    const Vec2 centre = cellOnEffectLayer(line.start);
    for (const Arm &arm : Arms) {
        const Vec2 end = line.*arm.end;
        if (end == NoCell) continue;
        const Vec2 last = endOnBoard(end);
        addBeam(layer, arm, centre, last);
        sendHead(layer, arm, centre + arm.way * (CellSize * (secondary ? NearStart : Start)), last);
    }
    addLights(layer, Centre, {.at = centre, .size = secondary ? 0.6f : 1});
}

void playJamBoostAnimation(const LineBoostAnimationData &, bool) {}

} // namespace BoostLooks
