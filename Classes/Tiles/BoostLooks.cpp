// Looks that several boosts share: the board shakes, cells light up, fuses burn.

#include "Tiles/BoostLooks.h"

#include "Board/Board.h"
#include "Board/LevelStage.h"
#include "Engine/MotionActions.h"
#include "Engine/ParticleManager.h"
#include "Level/BoardPlayModel.h"
#include "Tiles/BoostLights.h"
#include "Tiles/Cells/BoostTile.h"
#include "platform/action/Actions.h"
#include "platform/render/PictureGroups.h"

namespace {

// One shake is a chain of jolts, each lasting stepTime, with a distance from the list. The third
// strength takes 13 steps of 0.1 s, so 1.3 s against 0.2 s for the first.
struct ShakeRow {
    float stepTime;
    std::vector<float> strengths;
};

// The hint of a boost may burn on after it; so may the piece.
constexpr Light Fire{.picture = Glow,
                     .color = {255, 125, 0},
                     .blend = BlendFunc::Normal,
                     .scale = 0.3f,
                     .sizes = {{0.6f, 0.7f}},
                     .opacity = 0,
                     .fades = {{0.24f, 200}, {0.36f, 0}},
                     .anyTurn = true};
// Its fades add up to 0.6 s, the time of its growth, so it is gone just when it is largest.
constexpr Light Spark{.picture = "Item/BoostItem/new_effect/Spot_016.png",
                      .color = {255, 233, 233},
                      .scale = 0,
                      .sizes = {{0.6f, 0.28f}},
                      .opacity = 0,
                      .fades = {{0.24f, 150}, {0.36f, 0}},
                      .anyTurn = true};
// Has no rate, because createIdleFireAnimation sets it for the kind of board.
constexpr Emitter Smoulder{.file = "Item/BoostItem/new_effect/particle_texture_storm4.plist",
                           .texture = Dot,
                           .scale = 0.25f,
                           .size = 90,
                           .endSize = 0};

// Read before the level starts, or the first burst would falter.
constexpr const char *PictureFolders[] = {"Item/BoostItem/", "Effect/"};
// A particle file that a new effect uses has to be added here to be read ahead by preload.
constexpr const char *ParticleFiles[] = {
    "Effect/NormalDisposeRed.plist",
    "Effect/NormalDisposeStar.plist",
    "Item/BoostItem/LineBoostBubble2.plist",
    "Item/BoostItem/planeBoostParticle.plist",
    "Item/BoostItem/new_effect/Circle1.plist",
    "Item/BoostItem/new_effect/Circle2.plist",
    "Item/BoostItem/new_effect/Spot2_orange.plist",
    "Item/BoostItem/new_effect/diffuse_star.plist",
    "Item/BoostItem/new_effect/particle_texture.plist",
    "Item/BoostItem/new_effect/particle_texture2.plist",
    "Item/BoostItem/new_effect/particle_texture3.plist",
    "Item/BoostItem/new_effect/particle_texture4.plist",
    "Item/BoostItem/new_effect/particle_texture_storm1.plist",
    "Item/BoostItem/new_effect/particle_texture_storm2.plist",
    "UI/CheckIn/checkin_2.plist",
};

} // namespace

namespace BoostLooks {

void preload() {
    for (const char *folder : PictureFolders) PictureGroups::use(folder);
    for (const char *file : ParticleFiles) ParticleManager::getInstance()->getParticleData(file);
}

// Strength 1 is the first row. Other values than 1 to 3 do nothing, nor does a call without a
// board or a level scene.
void playBoardShakeAnimation(int strength, float delay) {
    static const ShakeRow rows[] = {
        {0.04f, {14, 11, 8, 4, 1}},
        {0.04f, {8, 5, 2}},
        {0.1f, {7, 6.5f, 6, 5.5f, 5, 4.5f, 4, 3.5f, 3, 2.5f, 2, 1.5f, 1}},
    };
    Board *board = Board::instance();
    if (!board || !LevelStage::instance().getNode() || strength < 1 || strength > int(std::size(rows))) return;
    const ShakeRow &row = rows[strength - 1];
    // The delay is the first step of the chain. Strength 2 after 0.15 s makes three jolts of 0.04
    // s and is over at 0.27 s.
    std::vector<Action *> steps{act::wait(delay)};
    for (float distance : row.strengths) steps.push_back(Shake::create(row.stepTime, distance));
    // A shake that is still running is not stopped here.
    board->runAction(act::sequence(steps));
}

// The index tells runTileLightenAnimation the cell's turn: the origin has 0, a cell of order 0 has
// 2, one of order 3 has 8. The origin is skipped in the list so that it isn't lit twice.
void lightenCells(Vec2 origin, const AffectedPoints &cells) {
    const auto lighten = [](Vec2 cell, int index) {
        BoostTile::runTileLightenAnimation(int(cell.x), int(cell.y), index);
    };
    lighten(origin, 0);
    for (const AffectedPoint &point : cells)
        if (point.cell != origin) lighten(point.cell, 2 * point.disposeOrder + 2);
}

// The node comes back without a parent. The caller has to check it for null and add it to
// something, as flyToTarget does.
Node *createIdleFireAnimation() {
    const bool doublePlanes = BoardPlayModel::instance()->getUseDoublePlane();
    Node *fire = Node::create();
    // A copy, since the shared row is constant and the rate depends on the board.
    Emitter smoulder = Smoulder;
    smoulder.rate = doublePlanes ? 15.f : 25.f;
    // Tested before any light is added, so a failure gives null and not half a fire.
    if (!addEmitter(fire, smoulder, {.z = 1})) return nullptr;
    // A light lasts 0.6 s, so three that start 0.2 s apart overlap evenly and the fire has no dark
    // moment once all are burning.
    for (int i = 0; i < 3; ++i) addLight(fire, Fire, {.delay = 0.2f * float(i)}, true);
    for (int i = 0; i < 3; ++i) addLight(fire, Spark, {.z = 1, .delay = 0.2f * float(i)}, true);
    fire->setName("idle_fire_animation");
    // Lets the lights fade along with the node; by default children keep their own opacity.
    fire->setCascadeOpacityEnabled(true);
    return fire;
}

} // namespace BoostLooks
