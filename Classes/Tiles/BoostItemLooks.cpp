// How a boost itself looks: at rest, in a hint, new, merging and going off.

#include "Tiles/BoostItem.h"

#include "App/SoundModel.h"
#include "App/Utils.h"
#include "Board/Board.h"
#include "Board/BoardStateMachine.h"
#include "Engine/SpineDataManager.h"
#include "Items/DemoBoard.h"
#include "Level/BoardPlayModel.h"
#include "Tiles/BaseTile.h"
#include "Tiles/BoostLights.h"
#include "Tiles/BoostLooks.h"
#include "Tiles/BoostTable.h"
#include "platform/action/Actions.h"
#include "platform/skeleton/Skeleton.h"

namespace {

constexpr int BoostZ = 10, FireZ = 200;
constexpr int StandTag = 3101, FireTag = 3102;
constexpr float StandInterval = 10, StandTime = 3;
constexpr float FiresOutAfter = 0.2f;                   // in a hint
constexpr float RowsAfter = 0.15f, ColumnsAfter = 0.6f; // of a line with a bomb
constexpr Vec2 Middle{CellSize / 2, CellSize / 2};

struct IdleFire {
    Vec2 place;
    float scale = 0;
};

// Scales are of a picture as wide as a cell.
struct Dress {
    int code;
    float scale = 1.12f;
    const char *skeleton = "";
    float skeletonScale = 0;
    Vec2 offset = {};
    IdleFire fires[2] = {};
    bool loops = false;
};
constexpr Dress Dresses[] = {
    {RowBoost, 1.05f, "hengxiao", 1.05f, {-0.9f, 3.1f}, {}, true},
    {ColumnBoost, 1.2f, "shuxiao", 1.2f, {-0.9f, 4.3f}, {}, true},
    {BombBoost, 1.12f, "zhadan", 1.15f * 0.98f, {2.5f, 1.5f}, {{{9, 58}, 1}}, true},
    {PlaneBoost, 1.12f, "cuangtianhou", 1.13f, {-2.2f, -2.2f}, {{{68, 25}, 1}}},
    {RainbowBoost, 1.12f, "caihongxiao", 1.12f, {2.6f, -5.6f}},
};
constexpr Dress DoublePlane{PlaneBoost, 1.12f, "fenlie", 1.11f, {-1, -15.5f}, {{{72, 20}, 0.7f}, {{45, 5}, 0.7f}}};
constexpr Dress Plain{0};
constexpr const char *FireNames[] = {"effect", "effect2"};

bool usesDoublePlanes(const DemoBoard *demo) {
    return demo ? demo->getUseDoublePlane() : BoardPlayModel::instance()->getUseDoublePlane();
}

const Dress &dressOf(int code, bool doublePlanes = usesDoublePlanes(nullptr)) {
    if (code == PlaneBoost && doublePlanes) return DoublePlane;
    for (const Dress &row : Dresses)
        if (row.code == code) return row;
    return Plain;
}

void showFires(const Node &piece, bool on, float delay = 0) {
    for (const char *name : FireNames) {
        Node *fire = piece.getChildByName(name);
        if (!fire) continue;
        fire->stopActionByTag(FireTag);
        if (delay > 0)
            fire->runAction(act::sequence({act::wait(delay), act::call([fire, on] { fire->setVisible(on); })}),
                            FireTag);
        else
            fire->setVisible(on);
    }
}

// A match has just left it.
constexpr Light Birth[] = {
    {.picture = "Item/BoostItem/new_effect/Spot_028.png",
     .color = {243, 201, 255},
     .scale = 0.4f,
     .sizes = {{0.07f, 4}},
     .fades = {{0.028f, 255}, {0.042f, 0}}},
    {.picture = Ring,
     .color = {255, 120, 0},
     .scale = 0,
     .sizes = {{0.1f, 0.8f}, {0.42f, 1.3f}},
     .fades = {{0.52f, 0}}},
    {.picture = Ring,
     .color = {255, 120, 0},
     .scale = 0,
     .sizes = {{0.1f, 0.84f}, {0.39f, 1.4f}},
     .fades = {{0.49f, 0}}},
    {.picture = Ring,
     .color = {255, 120, 0},
     .scale = 0,
     .sizes = {{0.1f, 0.9f}, {0.36f, 1.5f}},
     .fades = {{0.46f, 0}}},
    {.picture = Glow,
     .color = {255, 160, 64},
     .scale = 0.75f,
     .sizes = {{0.114f, 2.25f}, {0.341f, 3}},
     .opacity = 0,
     .fades = {{0.068f, 128}, {0.387f, 0}}},
};
constexpr Emitter Sparkles[] = {
    {.file = "Item/BoostItem/new_effect/Circle1.plist",
     .texture = "Item/BoostItem/new_effect/XuLie_002_22.png",
     .scale = 1.5f,
     .rate = 5,
     .grouped = true},
    {.file = "Item/BoostItem/new_effect/Circle2.plist",
     .texture = "Item/BoostItem/new_effect/XuLie_002_22.png",
     .scale = 1.5f,
     .rate = 5,
     .grouped = true},
    {.file = "Item/BoostItem/new_effect/diffuse_star.plist",
     .texture = "Item/BoostItem/new_effect/Spot_025.png",
     .grouped = true},
};

// Going off.
constexpr Light LineFlash{.picture = "Item/BoostItem/lineboostAnimation/Spot_009.png",
                          .delay = 0.17f,
                          .scale = {0.4f, 0.2f},
                          .sizes = {{0.08f, {2.4f, 0.5f}}, {0.1f, {3, 0.1f}}},
                          .fades = {{0.1f, 255}, {0.08f, 0}}};
constexpr Light FuseGlow{.picture = Glow,
                         .color = {255, 190, 90},
                         .scale = 2,
                         .sizes = {{0.161f, 5}, {0.069f, 0}},
                         .opacity = 0,
                         .fades = {{0.161f, 125}, {0.069f, 125}}};

// A line with a bomb shows what will go off: three rows, and later three columns.
constexpr Light Mark{.blend = BlendFunc::Normal, .scale = 0, .sizes = {{0.06f, 0.62f}, {0.06f, 0.39f}}};
constexpr Light MarkGlow{.picture = Glow, .scale = 0, .sizes = {{0.06f, 2.4f}, {0.06f, 1.5f}}, .opacity = 150};
constexpr float RowMarksAfter = 0.3f, ColumnMarksAfter = 0.77f;

void markWideCross(Vec2 cell) {
    const auto mark = [layer = effectLayer()](const char *picture, Vec2 at, float delay) {
        Light light = Mark;
        light.picture = picture;
        addLight(layer, light, {.at = cellCentre(at), .delay = delay});
        addLight(layer, MarkGlow, {.at = cellCentre(at), .delay = delay});
    };
    for (float i : {-1.f, 0.f, 1.f}) {
        mark("Item/BoostItem/boost_row.png", cell + Vec2(0, i), RowMarksAfter);
        mark("Item/BoostItem/boost_column.png", cell + Vec2(i, 0), ColumnMarksAfter);
    }
}

} // namespace

void BoostItem::build() {
    BaseSuperItem::build();
    addContentSprite();
    schedule(
        "stand", [this](float) { playstandAnimationTimer(); }, StandInterval);
    setCascadeOpacityEnabled(true);
}

bool BoostItem::reset(int code) {
    if (!BaseSuperItem::reset(code)) return false;
    setLocalZOrder(BoostZ);
    updateContent();
    playstandAnimationTimer();
    return true;
}

void BoostItem::updateContent() { dress(usesDoublePlanes(nullptr)); }

void BoostItem::dress(bool doublePlanes) {
    const Dress &row = dressOf(itemCode_, doublePlanes);
    showPicture(&row == &DoublePlane ? "Item/BoostItem/boost_double_plane.png" : getResouceName(itemCode_));
    fitToCell(contentSprite_);
    contentSprite_->setScale(contentSprite_->getScale() * row.scale);
    if (skeleton_) skeleton_->removeFromParent();
    for (const char *name : FireNames) removeChildByName(name);

    const std::string file = std::string("Item/BoostItem/boostItem_Spine/") + row.skeleton;
    const float width = contentSprite_->getContentSize().width;
    skeleton_ = row.skeletonScale > 0 && width > 0
                    ? SpineDataManager::getInstance()->getSkeletonAnimationObject(file + ".json", file + ".atlas")
                    : nullptr;
    if (skeleton_) {
        skeleton_->setVisible(false);
        skeleton_->setPosition(Vec2(CellSize / 2, 0) + row.offset);
        skeleton_->setScale(CellSize / width * row.skeletonScale);
        addChild(skeleton_);
    }
    for (int i = 0; i < 2; ++i) {
        Node *fire = row.fires[i].scale > 0 ? BoostLooks::createIdleFireAnimation() : nullptr;
        if (!fire) continue;
        fire->setPosition(row.fires[i].place);
        fire->setScale(row.fires[i].scale);
        addChild(fire, FireZ, FireNames[i]);
    }
}

void BoostItem::touchOnce() {
    selected_ = true;
    showSelectStatus();
}

void BoostItem::afterTouchEnd() {
    if (itemCode_ != RainbowBoost) BaseSuperItem::afterTouchEnd();
}

void BoostItem::playstandAnimationTimer() {
    const Board *board = Board::instance();
    if (!board || !board->getStateMachine() || board->getStateMachine()->getCurState() == StateSwap) return;
    if (!skeleton_ || standAnimationRunning_ || prompting_ || isFalling() || !canPlayStandAnimation_ ||
        !contentSprite_->isVisible())
        return;
    const bool isFirst = itemCode_ == PlaneBoost && usesDoublePlanes(nullptr) && !doublePlaneAnimationPlayed_;
    doublePlaneAnimationPlayed_ = doublePlaneAnimationPlayed_ || isFirst;
    showSkeleton(isFirst ? "zhanshi" : "animation", dressOf(itemCode_).loops);
}

// Those that don't loop rest between their turns.
void BoostItem::showSkeleton(const char *animation, bool loops) {
    skeleton_->play(0, animation, loops);
    skeleton_->setVisible(true);
    contentSprite_->setVisible(false);
    standAnimationRunning_ = true;
    stopActionByTag(StandTag);
    if (!loops)
        runAction(act::sequence({act::wait(StandTime), act::call([this] {
                                     showStill();
                                     contentSprite_->setVisible(!prompting_);
                                     standAnimationRunning_ = false;
                                 })}),
                  StandTag);
}

void BoostItem::showStill() {
    stopActionByTag(StandTag);
    if (contentSprite_) contentSprite_->setVisible(true);
    if (skeleton_) skeleton_->setVisible(false);
}

void BoostItem::stopStandAnimation() {
    showStill();
    standAnimationRunning_ = true;
}

void BoostItem::setCanPlayStandAnimation(bool on) {
    BaseSuperItem::setCanPlayStandAnimation(on);
    showFires(*this, on);
}

bool BoostItem::showPrompt(BaseItem *partner) {
    showStill();
    standAnimationRunning_ = false;
    prompting_ = true;
    showFires(*this, false, FiresOutAfter);
    BaseSuperItem::showPrompt(partner);
    return true;
}

void BoostItem::stopPrompt() {
    prompting_ = false;
    showFires(*this, canPlayStandAnimation_);
    BaseSuperItem::stopPrompt();
    playstandAnimationTimer();
}

// The hint's picture burns where the piece does.
void BoostItem::decoratePrompt(Node *glow) {
    const float scale = CellSize / glow->getContentSize().width;
    for (const IdleFire &row : dressOf(itemCode_).fires) {
        Node *fire = row.scale > 0 ? BoostLooks::createIdleFireAnimation() : nullptr;
        if (!fire) continue;
        fire->setPosition(row.place / scale);
        fire->setScale(row.scale / scale);
        glow->addChild(fire, FireZ);
    }
}

void BoostItem::onFreed(FreedFrom) {
    setCanPlayStandAnimation(true);
    if (!doublePlaneAnimationPlayed_) turnToDoublePlane(nullptr);
}

void BoostItem::playCreateItemEffect() {
    if (!contentSprite_) return;
    stopStandAnimation();
    doublePlaneAnimationPlayed_ = false;
    const float scale = contentSprite_->getScale();
    contentSprite_->setScale(0);
    contentSprite_->runAction(
        act::sequence({act::scaleTo(0.07f, 1.6f * scale), act::scaleTo(0.105f, scale), act::call([this] {
                           standAnimationRunning_ = false;
                           turnToDoublePlane(nullptr);
                           playstandAnimationTimer();
                       })}));
    addLights(this, Birth, {.at = Middle, .z = FireZ});
    addEmitters(this, Sparkles, {.at = Middle, .z = FireZ});
}

// The end of a level puts it there.
void BoostItem::playBoostCreateAnimation() {
    Node *layer = tile_ ? effectLayer() : nullptr;
    Skeleton *mix =
        layer ? SpineDataManager::getInstance()->getSkeletonAnimationObject("Effect/mix.json", "Effect/mix.atlas")
              : nullptr;
    if (!mix) return;
    mix->setPosition(cellCentre(tile_->getPoint()));
    mix->setScale(0.56f);
    mix->play(0, itemCode_ == RowBoost ? "hengxiang2" : "shuxiang2", false);
    mix->runAction(act::sequence({act::wait(1), act::removeSelf()}));
    layer->addChild(mix);
}

void BoostItem::turnToDoublePlane(DemoBoard *demo) {
    if (itemCode_ != PlaneBoost || !usesDoublePlanes(demo)) return;
    dress(true);
    doublePlaneAnimationPlayed_ = true;
    if (skeleton_) showSkeleton("zhanshi", false);
}

void BoostItem::playMergeAnimation(Vec2 way) {
    showFires(*this, false);
    if (!contentSprite_) return;
    contentSprite_->runAction(act::together({
        act::easeIn(act::moveBy(0.2f, way), 3),
        act::easeIn(act::scaleTo(0.2f, cellScale(contentSprite_) / 2), 3),
    }));
}

// Lines leave nothing but their light.
void BoostItem::showPair() {
    if (itemCode_ != LineWithBomb && itemCode_ != TwoLines) return updateContent();
    if (contentSprite_) contentSprite_->runAction(act::fadeOut(0.2f));
}

void BoostItem::playItemDisposingAnimation() {
    setLocalZOrder(BoostZ);
    showFires(*this, false);
    SoundModel::instance()->playEffectWithMinDurationLimit("Music/Effect/LineUse.mp3", 100);
    const Vec2 cell = tile_->getPoint();
    const auto lightenCells = [&] {
        AffectedPoints cells = affectedPoints_;
        getDisposeOrder(cells, itemCode_, cell);
        BoostLooks::lightenCells(cell, cells);
    };
    switch (itemCode_) {
    case RowBoost:
    case ColumnBoost: {
        const bool isRow = itemCode_ == RowBoost;
        lightenCells();
        addLight(effectLayer(), LineFlash, {.at = cellCentre(cell), .turn = isRow ? 0.f : 90.f});
        if (contentSprite_)
            contentSprite_->runAction(act::sequence({
                isRow ? act::scaleBy(0.13f, 1.1f, 2.5f) : act::scaleBy(0.13f, 2.5f, 1.1f),
                isRow ? act::scaleBy(0.11f, 2.7f, 0.2f) : act::scaleBy(0.11f, 0.2f, 2.7f),
                act::hide(),
            }));
        break;
    }
    case BombBoost:
    case TwoBombs:
        lightenCells();
        addLight(effectLayer(), FuseGlow, {.at = cellCentre(cell)});
        if (contentSprite_) { // it swells until it leaves
            const float scale = cellScale(contentSprite_) * 1.3f;
            contentSprite_->runAction(act::sequence(
                {act::scaleTo(0, 0.9f * scale), act::scaleTo(0.1f, 1.7f * scale), act::scaleTo(0.66f, 2 * scale)}));
            if (Sprite *glare = Sprite::createWithFrame(contentSprite_->getSpriteFrame())) {
                glare->setBlendFunc(BlendFunc::Additive);
                glare->setPosition(contentSprite_->getContentSize().half());
                contentSprite_->addChild(glare);
            }
        }
        break;
    case LineWithBomb: markWideCross(cell); break;
    default: break;
    }
}

void BoostItem::playDisposeEffects() {
    const Vec2 cell = tile_->getPoint();
    switch (itemCode_) {
    case BombBoost: BoostLooks::playBombBoostAnimation(cell, 1); break;
    case TwoBombs:
        BoostLooks::playBoardShakeAnimation(1, 0.15f);
        BoostLooks::playBombBoostAnimation(cell, 1.5f);
        break;
    case PlaneBoost:
    case TwoPlanes:
    case PlaneWithRow:
    case PlaneWithColumn:
    case PlaneWithBomb: BoostLooks::playPlaneBoostAniamtion(cell, nullptr); break;
    case LineWithBomb: BoostLooks::playBoardShakeAnimation(1, 0.2f); break;
    case TwoLines: BoostLooks::playBoardShakeAnimation(2, 0); break;
    default: break;
    }
    for (const LineBoostAnimationData &line : lineAnimations_) {
        const bool isColumn = line.left == NoCell && line.right == NoCell;
        if (itemCode_ == JamCross)
            BoostLooks::playJamBoostAnimation(line);
        else if (itemCode_ == LineWithBomb)
            runAction(act::sequence({act::wait(isColumn ? ColumnsAfter : RowsAfter),
                                     act::call([line] { BoostLooks::playLineBoostAnimation(line, true); })}));
        else
            BoostLooks::playLineBoostAnimation(line, false);
    }
}
