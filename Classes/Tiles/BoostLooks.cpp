// Looks that several boosts share: the board shakes, cells light up, fuses burn.

#include "Tiles/BoostLooks.h"

#include "Board/Board.h"
#include "Board/LevelStage.h"
#include "Engine/MotionActions.h"
#include "Engine/ParticleManager.h"
#include "Level/BoardPlayModel.h"
#include "Tiles/BaseTile.h"
#include "Tiles/BoostLights.h"
#include "platform/action/Actions.h"
#include "platform/base/Format.h"

namespace {

constexpr float StepTime = 0.05f; // between the flashes of neighbours
constexpr int HoleType = 1;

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
constexpr Light Spark{.picture = "Item/BoostItem/new_effect/Spot_016.png",
                      .color = {255, 233, 233},
                      .scale = 0,
                      .sizes = {{0.6f, 0.28f}},
                      .opacity = 0,
                      .fades = {{0.24f, 150}, {0.36f, 0}},
                      .anyTurn = true};
constexpr Emitter Smoulder{.file = "Item/BoostItem/new_effect/particle_texture_storm4.plist",
                           .texture = Dot,
                           .scale = 0.25f,
                           .size = 90,
                           .endSize = 0};

constexpr Light CellFlash{.picture = "Effect/effectLightenTile.png",
                          .blend = BlendFunc::Normal,
                          .opacity = 0,
                          .fades = {{0.05f, 110}, {0.05f, 110}, {0.5f, 0}}};

// Read ahead, or the first burst of a level would falter.
constexpr const char *Pictures[] = {
    "Effect/effectLightenTile.png",
    "Effect/lightning_hands2.png",
    "Effect/star.png",
    "Item/BoostItem/boostItem_Spine/caihongxiao.png",
    "Item/BoostItem/boostItem_Spine/caihongxiao-animation_0.png",
    "Item/BoostItem/boostItem_Spine/cuangtianhou.png",
    "Item/BoostItem/boostItem_Spine/cuangtianhou-animation_0.png",
    "Item/BoostItem/boostItem_Spine/hengxiao.png",
    "Item/BoostItem/boostItem_Spine/hengxiao-animation_0.png",
    "Item/BoostItem/boostItem_Spine/shuxiao.png",
    "Item/BoostItem/boostItem_Spine/shuxiao-animation_0.png",
    "Item/BoostItem/boostItem_Spine/zhadan.png",
    "Item/BoostItem/boostItem_Spine/zhadan-animation_0.png",
    "Item/BoostItem/LineBoostCircleBubble.png",
    "Item/BoostItem/PlaneBoostFire.png",
    "Item/BoostItem/ScreenStormLight.png",
    "Item/BoostItem/Bigbang_1.png",
    "Item/BoostItem/Bigbang_2.png",
    "Item/BoostItem/LightingStorm.png",
    "Item/BoostItem/Other_009.png",
    "Item/BoostItem/PlaneBoostParticle.png",
    "Item/BoostItem/Plane_shockwave.png",
    "Item/BoostItem/StormBomb.png",
    "Item/BoostItem/bomb_boost_shock_wave.png",
    "Item/BoostItem/boost_column.png",
    "Item/BoostItem/boost_cross.png",
    "Item/BoostItem/boost_row.png",
    "Item/BoostItem/flyingplane.png",
    "Item/BoostItem/lineBoostLight.png",
    "Item/BoostItem/line_boost_beam.png",
    "Item/BoostItem/line_boost_bottom.png",
    "Item/BoostItem/line_boost_top.png",
    "Item/BoostItem/lineboostAnimation/Spot_009.png",
    "Item/BoostItem/lineboostAnimation/Spot_012.png",
    "Item/BoostItem/lineboostAnimation/Spot_021_22.png",
    "Item/BoostItem/new_effect/FangSheGuang_002.png",
    "Item/BoostItem/new_effect/Glow_002.png",
    "Item/BoostItem/new_effect/Glow_003.png",
    "Item/BoostItem/new_effect/Plane/TuAn_019_33.png",
    "Item/BoostItem/new_effect/Ray_028.png",
    "Item/BoostItem/new_effect/Ray_031.png",
    "Item/BoostItem/new_effect/Spot_001.png",
    "Item/BoostItem/new_effect/Spot_007_22.png",
    "Item/BoostItem/new_effect/Spot_025.png",
    "Item/BoostItem/new_effect/Spot_028.png",
    "Item/BoostItem/new_effect/TuAn_019.png",
    "Item/BoostItem/new_effect/XuLie_002_22.png",
    "Item/BoostItem/new_effect/XuLie_025_44.png",
    "Item/BoostItem/new_effect/XuLie_043_42.png",
    "Item/BoostItem/new_effect/XuLie_050_33.png",
    "Item/BoostItem/new_effect/qizi_21_44/qizi_21_44_1.png",
    "Item/BoostItem/new_effect/smoke.png",
    Dot,
    Flare,
    Glow,
    Ring,
};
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
struct Numbered {
    const char *pattern;
    int last;
};
constexpr Numbered NumberedPictures[] = {
    {"Item/BoostItem/new_effect/Plane/XuLie_050_33_%02d.png", 9},
    {"Item/BoostItem/new_effect/XuLie_002_22/XuLie_002_22_0%d.png", 4},
    {"Item/BoostItem/new_effect/XuLie_027_14/XuLie_027_14_0%d.png", 4},
    {"Item/BoostItem/new_effect/qizi_20_32/qizi_20_32_%d.png", 6},
    {"Item/BoostItem/new_effect/suipian/TuAn_%d.png", 6},
    {"Effect/NormalDispose_%d.png", 6},
};

std::vector<std::string> allPictures() {
    std::vector<std::string> names(std::begin(Pictures), std::end(Pictures));
    for (const Numbered &row : NumberedPictures)
        for (int i = 1; i <= row.last; ++i) names.push_back(formatText(row.pattern, i));
    return names;
}

// One a frame.
void loadFrom(std::size_t index) {
    static const std::vector<std::string> names = allPictures();
    if (index < std::size(ParticleFiles)) ParticleManager::getInstance()->getParticleData(ParticleFiles[index]);
    if (index < names.size()) TextureCache::loadAsync(names[index], [index](Texture *) { loadFrom(index + 1); });
}

} // namespace

namespace BoostLooks {

void preload() { loadFrom(0); }

void playBoardShakeAnimation(int strength, float delay) {
    static const ShakeRow rows[] = {
        {0.04f, {14, 11, 8, 4, 1}},
        {0.04f, {8, 5, 2}},
        {0.1f, {7, 6.5f, 6, 5.5f, 5, 4.5f, 4, 3.5f, 3, 2.5f, 2, 1.5f, 1}},
    };
    Board *board = Board::instance();
    if (!board || !LevelStage::instance().getNode() || strength < 1 || strength > int(std::size(rows))) return;
    const ShakeRow &row = rows[strength - 1];
    std::vector<Action *> steps{act::wait(delay)};
    for (float distance : row.strengths) steps.push_back(Shake::create(row.stepTime, distance));
    board->runAction(act::sequence(steps));
}

void lightenCell(Vec2 cell, int index) {
    Board *board = Board::instance();
    const BaseTile *tile = board ? board->getTile(cell) : nullptr;
    if (!tile || tile->getTileType() == HoleType) return;
    addLight(board, CellFlash,
             {.at = cellCentre(cell), .z = tile->getLocalZOrder() + 1, .delay = StepTime * float(index)});
}

void lightenCells(Vec2 origin, const AffectedPoints &cells) {
    lightenCell(origin, 0);
    for (const AffectedPoint &point : cells)
        if (point.cell != origin) lightenCell(point.cell, 2 * point.disposeOrder + 2);
}

Node *createIdleFireAnimation() {
    const bool doublePlanes = BoardPlayModel::instance()->getUseDoublePlane();
    Node *fire = Node::create();
    Emitter smoulder = Smoulder;
    smoulder.rate = doublePlanes ? 15.f : 25.f;
    if (!addEmitter(fire, smoulder, {.z = 1})) return nullptr;
    for (int i = 0; i < 3; ++i) addLight(fire, Fire, {.delay = 0.2f * float(i)}, true);
    for (int i = 0; i < 3; ++i) addLight(fire, Spark, {.z = 1, .delay = 0.2f * float(i)}, true);
    fire->setName("idle_fire_animation");
    fire->setCascadeOpacityEnabled(true);
    return fire;
}

} // namespace BoostLooks
