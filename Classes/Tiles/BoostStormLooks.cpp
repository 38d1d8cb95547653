// Storms: a pinwheel of light sends a feather to each piece, or the whole screen bursts.

#include "Tiles/BoostLooks.h"

#include "App/Utils.h"
#include "Board/Board.h"
#include "Items/BaseItem.h"
#include "Tiles/BaseTile.h"
#include "Tiles/BoostItem.h"
#include "Tiles/BoostLights.h"
#include "platform/action/Actions.h"
#include "platform/base/Clock.h"
#include "platform/base/Format.h"
#include "platform/skeleton/Skeleton.h"

#include <cmath>
#include <numbers>

namespace {

constexpr char StormEffect[] = "storm_effect"; // goes when the piece does
constexpr int WobbleTag = 2333;

constexpr Color PieceLights[] = {{255, 255, 255}, {255, 25, 0},  {255, 150, 0}, {255, 190, 0},
                                 {47, 180, 0},    {0, 125, 255}, {140, 40, 255}};
// Colours 1 to 6 have a light of their own. Others, such as 0 or a negative number, get the white
// one at index 0.
Color lightOf(int color) { return PieceLights[color >= 1 && color <= 6 ? color : 0]; }

// One after another around the middle, as long as the storm lasts.
constexpr Light Rays[] = {
    {.picture = "Item/BoostItem/new_effect/FangSheGuang_002.png",
     .color = {255, 219, 167},
     .blend = BlendFunc::Normal,
     .scale = 0.72f,
     .sizes = {{0.65f, 1.2f}},
     .opacity = 0,
     .fades = {{0.32f, 255}, {0.33f, 0}},
     .anyTurn = true},
    {.picture = "Item/BoostItem/new_effect/FangSheGuang_002.png",
     .color = {255, 243, 218},
     .scale = 0.72f,
     .sizes = {{0.65f, 1.2f}},
     .opacity = 0,
     .fades = {{0.32f, 50}, {0.33f, 0}},
     .anyTurn = true},
    {.picture = "Item/BoostItem/new_effect/Glow_003.png",
     .color = {255, 125, 0},
     .blend = BlendFunc::Normal,
     .scale = 0.525f,
     .sizes = {{0.55f, 0.75f}},
     .opacity = 0,
     .fades = {{0.22f, 255}, {0.33f, 0}},
     .turn = -15,
     .anyTurn = true},
    {.picture = "Item/BoostItem/new_effect/Glow_003.png",
     .color = {255, 175, 0},
     .scale = 0.525f,
     .sizes = {{0.55f, 0.75f}},
     .opacity = 0,
     .fades = {{0.22f, 255}, {0.33f, 0}},
     .turn = -45,
     .anyTurn = true},
};
// Seconds between two rays of the same kind, in the order of Rays, so both arrays must keep the
// same length and order.
constexpr float RayGaps[] = {0.2f, 0.2f, 0.1f, 0.1f};

// With each feather.
constexpr Light Twinkling{.picture = Twinkle,
                          .color = {255, 214, 155},
                          .scale = 0,
                          .sizes = {{0.03f, 0.4f}, {0.27f, 0.1f}},
                          .fades = {{0.03f, 255}, {0.27f, 0}},
                          .anyTurn = true};
constexpr Light Thrown{
    .picture = Glow, .scale = 0.37f, .sizes = {{0.2f, 0.75f}}, .fades = {{0.1f, 255}, {0.1f, 0}}, .anyTurn = true};
constexpr Color ThrownColors[] = {{255, 150, 0}, {161, 0, 255}};
// Twinkles appear at most half a cell from the middle, while the thrown glows travel 56 units away
// from it.
constexpr float TwinklesWithin = CellSize / 2, ThrownFar = 56;

// When the last feather has left.
constexpr Light Farewell[] = {
    {.picture = Glow,
     .color = {255, 98, 32},
     .scale = {1, 2},
     .sizes = {{0.07f, {1, 2}}, {0.175f, {3.6f, 0.4f}}, {0.105f, {4, 0.3f}}},
     .opacity = 150,
     .fades = {{0.28f, 75}, {0.07f, 0}}},
    {.picture = Glow,
     .color = {255, 143, 43},
     .scale = 0.5f,
     .sizes = {{0.1225f, 1.6f}, {0.2275f, 0.5f}},
     .opacity = 0,
     .fades = {{0.0875f, 255}, {0.2625f, 0}}},
    {.picture = "Item/BoostItem/new_effect/XuLie_027_14/XuLie_027_14_0%d.png",
     .delay = 0.1f,
     .scale = {0.66f, 1},
     .sizes = {{0.075f, {0.7f, 0.5f}}, {0.225f, {1, 0.3f}}},
     .film = {1, 4, 0.07f}},
    {.picture = "Item/BoostItem/new_effect/XuLie_002_22/XuLie_002_22_0%d.png",
     .delay = 0.1f,
     .scale = 0.33f,
     .sizes = {{0.075f, 0.8f}, {0.225f, 1}},
     .turn = -90,
     .anyTurn = true,
     .film = {1, 4, 0.07f}},
};

// Around a piece that a feather has reached, until it bursts.
constexpr Light Pulse{
    .picture = Ring, .scale = 0.55f, .sizes = {{0.8f, 1.1f}}, .opacity = 0, .fades = {{0.36f, 120}, {0.44f, 0}}};
constexpr Light Spark{.picture = "Item/BoostItem/new_effect/Spot_025.png",
                      .anchor = {0.5f, -0.6f},
                      .scale = 0.3f,
                      .sizes = {{0.4f, 0}},
                      .anyTurn = true};
constexpr Light Lightning{.picture = "lightning_%02d.png", .scale = 0.85f, .film = {26, 50, 0.03f}};
constexpr Light Landing{.picture = Ring, .scale = 0.75f, .sizes = {{0.2f, 1.5f}}, .fades = {{0.05f, 255}, {0.15f, 0}}};

// A boost that a storm has made can hardly wait.
struct Trembling {
    // Rows that name no light get the default one, so only the bomb brings its own.
    int code;
    const char *animation;
    Color light = {238, 201, 148};
};
constexpr Trembling Tremblings[] = {
    {RowBoost, "animation_heng_1"},
    {ColumnBoost, "animation_shu_1"},
    {BombBoost, "animation_zhadan_1", {255, 233, 201}},
    {PlaneBoost, "animation_baozhu_1"},
};

constexpr char Pinwheel[] = "Item/BoostItem/new_effect/qizi_21_44/qizi_21_44_1.png";

constexpr Light Screen[] = {
    {.picture = Pinwheel,
     .blend = BlendFunc::Normal,
     .scale = 0.5f,
     .sizes = {{0.3f, 0.7f}, {0.45f, 1.2f}, {0.12f, 0}},
     .turn = 900},
    {.picture = "T_fire_034_2-%d.png",
     .delay = 0.75f,
     .sizes = {{1.1f, 12}},
     .opacity = 200,
     .fades = {{0.5f, 200}, {0.5f, 0}},
     .film = {0, 15, 0.07f}},
    {.picture = "Item/BoostItem/StormBomb.png",
     .delay = 0.8f,
     .scale = 0,
     .sizes = {{0.2f, 2}, {0.5f, 2.5f}},
     .opacity = 100,
     .fades = {{0.1f, 255}, {0.4f, 255}, {0.2f, 0}}},
    {.picture = "Item/BoostItem/PlaneBoostParticle.png",
     .delay = 0.8f,
     .scale = 0,
     .sizes = {{0.3f, 24}, {0.5f, 30}},
     .opacity = 160,
     .fades = {{0.4f, 160}, {0.5f, 0}}},
    {.picture = "Item/BoostItem/Bigbang_1.png",
     .color = {255, 205, 110},
     .delay = 0.85f,
     .scale = 0,
     .sizes = {{0.35f, 6}, {0.25f, 7}},
     .fades = {{0.2f, 220}, {0.4f, 0}}},
    {.picture = "Item/BoostItem/Bigbang_2.png",
     .color = {255, 205, 110},
     .delay = 0.85f,
     .scale = 0,
     .sizes = {{0.35f, 8}, {0.25f, 9}},
     .fades = {{0.2f, 220}, {0.4f, 0}}},
};

// Flies to the cell on a ray of light.
void sendFeather(Node *layer, Vec2 from, const StormBeam &beam) {
    const BaseItem *item = Board::instance()->getItem(beam.cell);
    // The colour becomes part of the picture's name, so an empty cell or a negative colour has to
    // fall back to 0.
    const int color = item ? std::max(0, item->getColor()) : 0;
    Sprite *feather = Sprite::create(formatText("Item/BoostItem/new_effect/qizi_20_32/qizi_20_32_%d.png", color));
    if (!feather) return;
    const Vec2 target = cellCentre(beam.cell), way = target - from;
    feather->setPosition(from);
    // Hidden until its start, or all the feathers would lie in a heap on the middle from the
    // beginning.
    feather->setVisible(false);
    feather->setScale(0.52f);
    // The angle is subtracted because the node turns clockwise while atan2 counts the other way. A
    // target to the right gives 0 and a turn of 180, which brings the left tip to the right; a
    // target straight above gives 90 and a turn of 90.
    feather->setRotation(180 - std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>); // its tip is at the left
    layer->addChild(feather, 1);
    feather->runAction(act::sequence({act::wait(beam.start), act::show(),
                                      act::together({act::easeSineInOut(act::moveTo(beam.flight, target)),
                                                     act::easeSineInOut(act::scaleTo(beam.flight, 0.65f))}),
                                      act::removeSelf()}));

    // Becomes the ray's scale along its length: a way of 256 units gives 2.
    const float length = way.length() / 128;
    // Anchored at its left end, the ray stays fixed to the middle and stretches towards the cell
    // during the flight. Then it keeps its length and thins to nothing in 0.15 seconds.
    const Light ray{.picture = "Item/BoostItem/new_effect/Ray_031.png",
                    .blend = BlendFunc::Normal,
                    .anchor = {0, 0.5f},
                    .scale = {0, 1},
                    .sizes = {{beam.flight, {length, 1.5f}}, {0.15f, {length, 0}}},
                    .fades = {{beam.flight, 255}, {0.15f, 0}}};
    // Taking the 180 off again leaves the bare direction, since the ray's picture runs to the
    // right where the feather's tip points left.
    addLight(layer, ray,
             {.at = from, .turn = feather->getRotation() - 180, .delay = beam.start, .color = lightOf(color)});
}

// Until the pinwheel leaves; the last feather has arrived by then.
float stormTime(int cellCount) { return 0.1f * float(cellCount) + 0.7f; }

// A random direction of length 1, counted from the right: 360 allows the whole circle, 180 just
// the upper half.
Vec2 anyWay(float degrees) {
    const float angle = Dice::next01() * degrees * std::numbers::pi_v<float> / 180;
    return {std::cos(angle), std::sin(angle)};
}

// One twinkle and one thrown glow for each cell, 0.1 seconds apart: five cells give starts from 0
// to 0.4.
void addTwinkles(Node *layer, Vec2 centre, int cellCount) {
    for (int i = 0; i < cellCount; ++i) {
        const float delay = 0.1f * float(i);
        addLight(layer, Twinkling,
                 {.at = centre + anyWay(360) * (Dice::next01() * TwinklesWithin), .z = 2, .delay = delay});
        // A copy, because the way differs for each glow and the shared constant cannot hold it.
        Light thrown = Thrown;
        thrown.way = anyWay(180) * ThrownFar;
        addLight(layer, thrown, {.at = centre, .z = 2, .delay = delay, .color = ThrownColors[Dice::next() % 2]});
    }
}

// At the middle of the piece, at the board's scale.
Node *stormNode(Node *parent, Vec2 middle, float scale) {
    Node *node = Node::create();
    node->setPosition(middle);
    // Undoes the parent's scale: under a picture drawn at 0.5 the node gets 2, and its lights come
    // out at their own size. The scale must not be 0.
    node->setScale(1 / scale);
    parent->addChild(node, 10, StormEffect);
    return node;
}

void addGlitter(Node *node, Color color) {
    // The starts are spread over one run of the light: three times 0.27 is about the 0.8 seconds
    // of a pulse, and five times 0.08 is the 0.4 of a spark, so some are always at a different
    // stage from the rest.
    for (int i = 0; i < 3; ++i) addLight(node, Pulse, {.delay = 0.27f * float(i), .color = color}, true);
    for (int i = 0; i < 5; ++i) addLight(node, Spark, {.delay = 0.08f * float(i)}, true);
}

// The scale is the one the piece has now; the wobble swells to 1.1 times that and comes back to
// it, with the turn back at 0. A round takes 0.06 + 0.4 + 0.05 + 0.2 = 0.71 seconds, and three of
// them about 2.1.
Action *wobble(float scale) {
    std::vector<Action *> turns{act::together({act::rotateTo(0.05f, -10), act::scaleTo(0.06f, 1.1f * scale)})};
    for (float angle : {10.f, -10.f, 9.f, -8.f}) turns.push_back(act::rotateTo(0.1f, angle));
    turns.push_back(act::together({act::rotateTo(0.05f, 0), act::scaleTo(0.05f, scale)}));
    turns.push_back(act::wait(0.2f));
    return act::repeat(act::sequence(turns), 3);
}

// The two part, quiver and fall together again.
void addWhirl(Node *layer, Vec2 centre, Vec2 way) {
    Sprite *whirl = Sprite::create("Item/BoostItem/LightingStorm.png");
    if (!whirl) return;
    whirl->setPosition(centre);
    whirl->setScale(0.7f);
    whirl->setOpacity(20);
    whirl->setBlendFunc(BlendFunc::Additive);
    layer->addChild(whirl);
    // Ten changes of size that get faster, 0.435 seconds in all. They end before the way back
    // does, which takes 0.25 + 0.4 seconds beside them.
    std::vector<Action *> quiver;
    for (float time : {0.075f, 0.05f, 0.0375f, 0.03f, 0.025f})
        for (float scale : {0.9f, 0.75f}) quiver.push_back(act::scaleTo(time, scale));
    // Turns alongside the sequence below. That takes 0.3 + 0.65 + 0.3 = 1.25 seconds, so the
    // turning lasts until the whirl removes itself.
    whirl->runAction(act::rotateBy(1.3f, 360));
    whirl->runAction(act::sequence({
        act::together({act::moveBy(0.3f, way), act::fadeTo(0.3f, 200)}),
        act::together(
            {act::sequence(quiver),
             act::sequence({act::wait(0.25f), act::together({act::fadeTo(0.4f, 150), act::moveBy(0.4f, -way)})})}),
        act::fadeOut(0.3f),
        act::removeSelf(),
    }));
}

} // namespace

namespace BoostLooks {

// Built around the node's own zero point and not yet attached; the caller gives it a place and a
// parent, and takes it away when it is over.
Node *createStormAnimation(int cellCount) {
    Node *storm = Node::create();
    const float end = stormTime(cellCount);
    // New rays start until the pinwheel leaves. With ten cells that is at 1.7 seconds, so a kind
    // with a gap of 0.2 starts nine times, from 0 to 1.6.
    for (std::size_t kind = 0; kind < std::size(Rays); ++kind)
        for (float delay = 0; delay < end; delay += RayGaps[kind]) addLight(storm, Rays[kind], {.delay = delay});
    // Made here and not among the constants, because its times follow from the number of cells. It
    // keeps its size until the end, swells a little and vanishes within 0.3 seconds; the turn
    // grows with the time, so that long storms spin as fast as short ones.
    const Light pinwheel{.picture = Pinwheel,
                         .blend = BlendFunc::Normal,
                         .scale = 0.5f,
                         .sizes = {{end, 0.5f}, {0.1f, 0.55f}, {0.2f, 0}},
                         .turn = end * 570};
    addLight(storm, pinwheel, {});
    return storm;
}

void playStormAnimation(Vec2 origin, const std::vector<StormBeam> &beams, int cellCount) {
    Node *layer = effectLayer();
    if (!layer) return;
    const Vec2 centre = cellCentre(origin);
    const float end = stormTime(cellCount);
    Node *storm = createStormAnimation(cellCount);
    storm->setPosition(centre);
    // The extra second lets the last rays, which take 0.65 seconds, and the pinwheel's leaving
    // play out before the node goes.
    storm->runAction(act::sequence({act::wait(end + 1), act::removeSelf()}));
    layer->addChild(storm, 2);
    addLights(layer, Farewell, {.at = centre, .z = 2, .delay = end});
    addTwinkles(layer, centre, cellCount);
    for (const StormBeam &beam : beams) sendFeather(layer, centre, beam);
}

void playStormLanding(BaseItem &item) {
    Sprite *picture = item.getContentSprite();
    if (!picture || !item.getTile()) return;
    FrameCache::loadSheet("Effect/lightning_hands2.plist");
    const Color color = lightOf(item.getColor());
    addLight(effectLayer(), Landing, {.at = cellCentre(item.getTile()->getPoint()), .color = color});
    // The ring above is for any piece reached; what follows is for those that landBeam has marked
    // as shocked.
    if (!item.getShockedByStorm()) return;
    // Hung on the picture, so that the lightning and the glitter wobble along with it.
    Node *node = stormNode(picture, picture->getContentSize().half(), picture->getScale());
    addLight(node, Lightning, {}, true);
    addGlitter(node, color);
    picture->runAction(wobble(picture->getScale()), WobbleTag);
}

void playStormConversion(BaseItem &item) {
    const auto *boost = dynamic_cast<const BoostItem *>(&item);
    for (const Trembling &row : Tremblings) {
        if (row.code != item.getItemCode()) continue;
        // Loops, so the boost trembles until something else is played. An item without a skeleton
        // still gets the glitter.
        if (Skeleton *skeleton = boost ? boost->getSkeleton() : nullptr) skeleton->play(0, row.animation, true);
        addGlitter(stormNode(&item, {CellSize / 2, CellSize / 2}, 1), row.light);
    }
}

void playScreenStormAnimation(Vec2 origin) {
    FrameCache::loadSheet("Item/BoostItem/ScreenStormLight.plist");
    if (Node *layer = effectLayer()) {
        // The same whirl twice, a cell's width to either side, so that the pair mirrors itself
        // about the origin.
        for (Vec2 way : {ToLeft, ToRight}) addWhirl(layer, cellCentre(origin), way * CellSize);
        addLights(layer, Screen, {.at = cellCentre(origin)});
    }
    playBoardShakeAnimation(1, 1);
}

} // namespace BoostLooks
