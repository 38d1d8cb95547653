// How a boost itself looks: at rest, in a hint, new, merging and going off.

#include "Tiles/BoostItem.h"

#include "App/SoundModel.h"
#include "App/Utils.h"
#include "Level/BoardPlayModel.h"
#include "Tiles/BaseTile.h"
#include "Tiles/BoostLooks.h"
#include "platform/action/Actions.h"
#include "platform/skeleton/Skeleton.h"

namespace {

constexpr int BoostZ = 10;
constexpr float StandInterval = 10;
constexpr float RowsAfter = 0.15f, ColumnsAfter = 0.6f; // of a line with a bomb

} // namespace

bool BoostItem::init(int code) {
    if (!BaseSuperItem::init(code)) return false;
    addContentSprite();
    updateContent();
    playstandAnimationTimer();
    schedule(
        "stand", [this](float) { playstandAnimationTimer(); }, StandInterval);
    setCascadeOpacityEnabled(true);
    setLocalZOrder(BoostZ);
    return true;
}

void BoostItem::updateContent() { showPicture(getResouceName(itemCode_)); }

void BoostItem::touchOnce() {
    selected_ = true;
    showSelectStatus();
}

void BoostItem::playstandAnimationTimer() {}

void BoostItem::stopStandAnimation() {
    if (contentSprite_) contentSprite_->setVisible(true);
    if (skeleton_) skeleton_->setVisible(false);
    standAnimationRunning_ = true;
}

void BoostItem::setCanPlayStandAnimation(bool on) { BaseSuperItem::setCanPlayStandAnimation(on); }

bool BoostItem::showPrompt(BaseItem *partner) {
    standAnimationRunning_ = false;
    prompting_ = true;
    if (contentSprite_) contentSprite_->setVisible(true);
    if (skeleton_) skeleton_->setVisible(false);
    BaseSuperItem::showPrompt(partner);
    return true;
}

void BoostItem::stopPrompt() {
    prompting_ = false;
    BaseSuperItem::stopPrompt();
    playstandAnimationTimer();
}

void BoostItem::onFreed(FreedFrom) {
    setCanPlayStandAnimation(true);
    if (!doublePlaneAnimationPlayed_) turnToDoublePlane(nullptr);
}

void BoostItem::playCreateItemEffect() {
    if (!contentSprite_) return;
    const float scale = contentSprite_->getScale();
    contentSprite_->setScale(0);
    contentSprite_->runAction(act::sequence({act::scaleTo(0.07f, 1.6f * scale), act::scaleTo(0.105f, scale)}));
}

void BoostItem::playBoostCreateAnimation() {}

void BoostItem::turnToDoublePlane(DemoBoard *) {}

void BoostItem::playMergeAnimation(Vec2 way) {
    if (!contentSprite_) return;
    contentSprite_->runAction(act::together({
        act::easeIn(act::moveBy(0.2f, way), 3),
        act::easeIn(act::scaleTo(0.2f, contentSprite_->getScale() / 2), 3),
    }));
}

void BoostItem::playItemDisposingAnimation() {
    setLocalZOrder(BoostZ);
    SoundModel::instance()->playEffectWithMinDurationLimit("Music/Effect/LineUse.mp3", 100);
    if (contentSprite_) contentSprite_->runAction(act::scaleTo(0.24f, 0));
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
            BoostLooks::playJamBoostAnimation(line, false);
        else if (itemCode_ == LineWithBomb)
            runAction(act::sequence({act::wait(isColumn ? ColumnsAfter : RowsAfter),
                                     act::call([line] { BoostLooks::playLineBoostAnimation(line, true); })}));
        else
            BoostLooks::playLineBoostAnimation(line, false);
    }
}
