// Planes: the take-off, the flight and what bursts where they land.

#include "Tiles/BoostLooks.h"

#include "App/SoundModel.h"
#include "App/Utils.h"
#include "Engine/MotionActions.h"
#include "Engine/ParticleSystemExt.h"
#include "Tiles/BoostCodes.h"
#include "Tiles/BoostLights.h"
#include "platform/action/Actions.h"

namespace {

// The flight, the marks and the flashes share this level; the explosions of the landing lie one
// below.
constexpr int PlaneZ = 50;
// PlaneTurn is added to the plane and taken off its holder, so it cancels out in what is seen but
// tilts the axes along which the holder stretches.
constexpr float PlaneTurn = 40, FlightTurn = 78; // of the picture in its holder, and along its way
// The holder stays this long after the landing, so that the exhaust can die away.
constexpr float TrailTime = 1;                   // after the landing
// Sizes of a small plane: the first for angles up to 0, the second for angles above.
constexpr float SmallFirst = 0.7f, SmallSecond = 0.8f;

// A direction on the screen, y up, and the clockwise turn that points an upright picture that way:
// right is 90, down is 180.
struct Side {
    Vec2 way;
    float turn;
};
constexpr Side Sides[] = {{{1, 0}, 90}, {{0, -1}, 180}, {{-1, 0}, 270}, {{0, 1}, 360}};

// Upright, and pushed away from the plane.
constexpr Light Wave{.picture = "Item/BoostItem/Plane_shockwave.png",
                     .scale = {0.7f, 1.15f},
                     .sizes = {{0.3f, {0.7f, 1.15f}}, {0.4f, {0.21f, 1.15f}}},
                     .opacity = 0,
                     .fades = {{0.13f, 0}, {0.3f, 255}, {0.17f, 255}, {0.2f, 0}}};
// 16 pictures of 0.05 s, so it burns for 0.8 s.
constexpr Light Fire{.picture = "garrison_fire_bot_2_sheet_15_%02d.png", .scale = 0.8f, .film = {1, 16, 0.05f}};
// Both hold their opacity and then go within 0.2 s; the large violet one is gone at 0.5 s, the
// small white one at 0.7 s.
constexpr Light TakeOff[] = {
    {.picture = "Item/BoostItem/PlaneBoostParticle.png",
     .scale = 0.6f,
     .opacity = 200,
     .fades = {{0.5f, 200}, {0.2f, 0}}},
    {.picture = "Item/BoostItem/PlaneBoostParticle.png",
     .color = {188, 100, 255},
     .scale = 4,
     .opacity = 200,
     .fades = {{0.3f, 200}, {0.2f, 0}}},
};

constexpr Emitter Exhaust{.file = "Item/BoostItem/planeBoostParticle.plist", .texture = Dot, .rate = 40, .speed = 40};

// Shrinks while it is held at 200, then keeps its size while it fades. The second size repeats the
// first to fill that time.
constexpr Light Marker{.picture = "Item/BoostItem/Other_009.png",
                       .color = {0, 75, 255},
                       .delay = 0.5f,
                       .scale = 0.5f,
                       .sizes = {{0.2f, 0.36f}, {0.2f, 0.36f}},
                       .opacity = 200,
                       .fades = {{0.2f, 200}, {0.2f, 0}}};

// Nine pictures of 0.04 s make 0.36 s. The random turn keeps the two that playPlaneArrival shows
// from looking alike.
constexpr Light Explosion{.picture = "Item/BoostItem/new_effect/Plane/XuLie_050_33_%02d.png",
                          .scale = 2,
                          .anyTurn = true,
                          .film = {1, 9, 0.04f}};
// The white flash has shrunk to nothing at 0.15 s, before its fade is over. The yellow one is only
// a faint afterglow that never gets above 50.
constexpr Light Flashes[] = {
    {.picture = Glow, .scale = 1.7f, .sizes = {{0.05f, 1.8f}, {0.1f, 0}}, .fades = {{0.05f, 255}, {0.2f, 0}}},
    {.picture = Glow,
     .color = {255, 204, 51},
     .delay = 0.07f,
     .scale = 1.2f,
     .opacity = 0,
     .fades = {{0.18f, 50}, {0.2f, 0}}},
};
// Without a frame time each particle keeps one of the nine tiles.
constexpr Emitter Chips{.file = "UI/CheckIn/checkin_2.plist",
                        .texture = "Item/BoostItem/new_effect/Plane/TuAn_019_33.png",
                        .columns = 3,
                        .rows = 3,
                        .blend = BlendFunc::Normal};

// The ring brightens during one half of the flight time and fades during the other: a flight of
// 0.8 s gives 0.4 s each. Three markers follow one another at steps of 0.14 s.
void markTarget(Node *layer, const PlaneRoute &route) {
    const float half = route.flightTime / 2;
    const Light ring{.picture = Ring, .opacity = 0, .fades = {{half, 255}, {half, 0}}};
    addLight(layer, ring, {.at = route.target, .z = PlaneZ, .delay = 0.4f});
    for (int i = 0; i < 3; ++i) addLight(layer, Marker, {.at = route.target, .z = PlaneZ, .delay = 0.14f * float(i)});
}

} // namespace

namespace BoostLooks {

void playPlaneBoostAniamtion(Vec2 cell, DemoBoard *demo) {
    Node *layer = effectLayer(demo);
    if (!layer) return;
    FrameCache::loadSheet("Item/BoostItem/PlaneBoostFire.plist");
    const Vec2 centre = cellOnEffectLayer(cell, demo);
    for (const Side &side : Sides) {
        // A copy, as the way differs for each side. The wave starts 0.3 of a cell from the middle
        // and flies one cell, so it ends at 1.3.
        Light wave = Wave;
        wave.way = side.way * CellSize;
        addLight(layer, wave, {.at = centre + side.way * (0.3f * CellSize), .z = PlaneZ, .turn = side.turn});
        addLight(layer, Fire, {.at = centre + side.way * (0.72f * CellSize), .z = PlaneZ, .turn = side.turn});
    }
    addLights(layer, TakeOff, {.at = centre, .z = PlaneZ});
}

// Only shows the flight. It may give up without a layer or a picture, and the hit still comes,
// because the callers time it themselves from the route.
void flyToTarget(const PlaneRoute &route, DemoBoard *demo) {
    Node *layer = effectLayer(demo);
    Sprite *plane = layer ? Sprite::create("Item/BoostItem/flyingplane.png") : nullptr;
    if (!plane) return;
    const Size size = plane->getContentSize();
    const float small = !route.isSmall ? 1 : route.angle <= 0 ? SmallFirst : SmallSecond;
    // Makes the plane 1.3 cells wide whatever the size of its picture; at 0.7 that is 0.91 of a
    // cell. The holder later grows to 1 / small, so every plane arrives at full size.
    const float scale = CellSize / size.width * 1.3f * small;
    plane->setScale(scale);
    plane->setRotation(PlaneTurn);
    plane->setCascadeOpacityEnabled(true);
    // A child of the plane, so its size is divided by the plane's scale to come out as 0.4 on the
    // layer.
    const RefPtr<ParticleSystem> exhaust =
        addEmitter(plane, Exhaust, {.at = {size.width * 0.75f, 10}, .size = 0.4f / scale});
    // Silent during the lift-off; the sequence below starts it again when the flight proper
    // begins.
    if (exhaust) exhaust->stopSystem();
    const RefPtr<Node> fire = createIdleFireAnimation();
    if (fire) {
        fire->setPosition(size.width * 0.7f, size.height * 0.18f);
        plane->addChild(fire);
    }

    Node *holder = Node::create();
    holder->setPosition(route.start);
    // With the plane's own 40 the visible angle is the route's: at -24 the holder stands at -64.
    holder->setRotation(route.angle - PlaneTurn);
    holder->addChild(plane);
    layer->addChild(holder, PlaneZ);
    // An angle of 12 gives 90; zero and negative angles leave 78.
    const float turn = FlightTurn + std::max(route.angle, 0.f);
    // The lift-off takes 0.45 s: the holder is squashed as it dips by 0.6 of the lift, then
    // stretched as it rises by 1.6, which leaves it one whole lift above the start. The scales
    // multiply to 0.875 and 1.25, and the first fifth of the flight evens them out.
    holder->runAction(act::sequence({
        act::together({act::sequence({act::scaleBy(0.15f, 1.4f, 0.5f), act::scaleBy(0.3f, 0.625f, 2.5f)}),
                       act::sequence({act::moveBy(0.15f, route.lift * -0.6f), act::moveBy(0.3f, route.lift * 1.6f)})}),
        act::call([exhaust, demo] {
            if (!demo) SoundModel::instance()->playEffectWithMinDurationLimit("Music/Effect/RocketFly.mp3", 100);
            if (exhaust) exhaust->resetSystem();
        }),
        act::together({SpriteCardinalSplineTo::create(route.flightTime, route.points, 0, turn),
                       act::easeSineIn(act::scaleTo(route.flightTime / 5, 1 / small))}),
        act::call([plane, fire, exhaust] {
            // The plane is only made invisible, since the exhaust hangs on it until the holder
            // goes. The fire has to be taken off, because its lights repeat and would not end by
            // themselves.
            plane->setOpacity(0);
            if (fire) fire->removeFromParent();
            if (exhaust) exhaust->stopSystem();
        }),
        act::wait(TrailTime),
        act::removeSelf(),
    }));
    // Outside the sequence, so the marks count their delays from the start of the lift-off.
    markTarget(layer, route);
}

// A bomb shakes the board later than a line, after 0.15 s instead of 0.03. Plain planes don't
// shake it.
void playPlaneArrival(const PlaneRoute &route, DemoBoard *demo) {
    if (route.code == PlaneWithBomb) playBoardShakeAnimation(2, 0.15f);
    if (route.code == PlaneWithRow || route.code == PlaneWithColumn) playBoardShakeAnimation(2, 0.03f);
    Node *layer = effectLayer(demo);
    const Spot spot{.at = route.target, .z = PlaneZ};
    for (float delay : {0.1f, 0.15f}) addLight(layer, Explosion, {.at = route.target, .z = PlaneZ - 1, .delay = delay});
    addEmitter(layer, Chips, spot);
    addLights(layer, Flashes, spot);
}

} // namespace BoostLooks
