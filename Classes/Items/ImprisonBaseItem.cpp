/*
 * Places blockers over items when a level is built, plays their breaking and gives the covered
 * item back. A blocker's effects run on three overlay sprites that createActionSprite makes once
 * and playOverlay reuses, with frame names that start with prefix_. Both break animations first
 * call stopAllSpriteAction, so that a new hit starts from hidden overlays and not on top of an
 * unfinished effect.
 */
#include "Items/ImprisonBaseItem.h"

#include "App/ItemCodes.h"
#include "App/Utility.h"
#include "Board/Board.h"
#include "Board/LevelStage.h"
#include "Engine/MotionActions.h"
#include "Items/CoverOthersBaseItem.h"
#include "Items/LargeItem.h"
#include "Level/BoardPlayModel.h"
#include "Level/WinConditionManager.h"
#include "Match/ParseImprison.h"
#include "Tiles/BaseBottomElement.h"
#include "Tiles/BaseTile.h"
#include "platform/action/Actions.h"
#include "platform/base/Clock.h"
#include "platform/base/Format.h"

namespace {

constexpr int PrisonTypes[] = {CherryType, DarkCloudsType};
constexpr int ClosedFloors[] = {CloudFloor, CloudChildFloor, WeedFloor}; // nothing is imprisoned above these

constexpr float FrameTime = 0.04f;
constexpr float LastBreakTime = 11 * FrameTime;

} // namespace

bool ImprisonBaseItem::isImprisonItem(int code) { return isOneOf(PrisonTypes, itemCode2ItemType(code)); }

// An empty cell passes, since casting a null item gives null. A missing cell, a closed floor or a
// LargeItem refuses.
bool ImprisonBaseItem::canBeImprisioned(int x, int y) {
    const Board *board = Board::instance();
    const BaseTile *cell = board ? board->getTile(x, y) : nullptr;
    if (!cell) return false;
    for (int type : ClosedFloors)
        if (cell->getBottomElementByBottomType(type)) return false;
    const BaseItem *item = cell->getItem();
    return !dynamic_cast<const LargeItem *>(item);
}

bool ImprisonBaseItem::canBeCoverage() const { return !hasTrait(itemCode2ItemType(bottomCode_), Uncoverable); }

void ImprisonBaseItem::createImprisonItems() {
    Board *board = Board::instance();
    const ParseImprison *prisons = BoardPlayModel::instance()->getImprisonParser();
    if (!board || !prisons) return;
    const Matrix<int> &codes = prisons->getJellyMatrix();
    for (int x = 0; x < codes.columns(); ++x)
        for (int y = 0; y < codes.rows(); ++y)
            if (prisons->isImprisonItem(x, y)) coverItem(board->getMapTile(x, y), prisons->getImprisonCode(x, y));
}

Sprite *ImprisonBaseItem::createAnimationSprite(int zOffset) {
    Sprite *sprite = Sprite::create();
    if (contentSprite_) {
        sprite->setScale(contentSprite_->getScale() + 0.4f);
        sprite->setPosition(contentSprite_->getPosition());
    }
    // The offsets keep the overlays above the content: with the content at 2, offsets 3, 2 and 1
    // give 5, 4 and 3. Without content the offset alone is the order.
    addChild(sprite, (contentSprite_ ? contentSprite_->getLocalZOrder() : 0) + zOffset);
    return sprite;
}

void ImprisonBaseItem::createActionSprite(const std::string &sheet) {
    topSprite_ = createAnimationSprite(3);
    midSprite_ = createAnimationSprite(2);
    bottomSprite_ = createAnimationSprite(1);
    FrameCache::loadSheet(sheet);
}

void ImprisonBaseItem::stopAllSpriteAction(bool alsoSelf) {
    if (alsoSelf) stopAllActions();
    for (Sprite *overlay : {topSprite_.get(), midSprite_.get(), bottomSprite_.get()}) {
        if (!overlay) continue;
        overlay->stopAllActions();
        overlay->setVisible(false);
    }
    if (contentSprite_) contentSprite_->stopAllActions();
    // A move stopped halfway would leave the blocker off its place, so it glides back to
    // originSelfPoint_. This has to follow stopAllActions, which would cancel the glide. With
    // alsoSelf false the move goes on and move_ stays set.
    if (!alsoSelf || !move_) return;
    runAction(act::moveTo(0.1f, originSelfPoint_));
    move_ = false;
}

void ImprisonBaseItem::displayBottomItem() {
    if (BaseItem *freed = replaceByBottomItem()) freed->onFreed(FreedFrom::Prison);
}

void ImprisonBaseItem::playOverlay(Sprite *sprite, const char *frames, int first, int last, float delay) {
    const std::string pattern = prefix_ + frames;
    IntervalAction *animation = sprite ? Utility::getFrameAnimate(pattern, first, last, FrameTime, 1) : nullptr;
    if (!animation) return;
    // The first frame is set by hand because the sprite is already visible during the delay,
    // before the animation supplies any frame.
    sprite->setSpriteFrame(formatText(pattern, first));
    sprite->setRotation(Dice::next01() * 360);
    sprite->setVisible(true);
    sprite->runAction(act::sequence({act::wait(delay), animation, act::hide()}));
}

void ImprisonBaseItem::disposeLevelOneAnimation(bool showBottom) {
    stopAllSpriteAction(true);
    if (showBottom) displayBottomItem();
    if (contentSprite_) contentSprite_->setVisible(false);
    playOverlay(topSprite_, "level_1_top_%d.png", 1, 11, 0);
    playOverlay(bottomSprite_, "level_1_bottom_%d.png", 3, 8, 0.08f);
    // The top overlay takes 11 frames of 0.04 s, or 0.44 s; the bottom one waits 0.08 s and plays
    // 6 frames, ending at 0.32 s. Removal at 0.44 s therefore cuts neither short. The overlays are
    // children and go with the blocker, so a longer animation needs a longer LastBreakTime.
    runAction(act::sequence({act::wait(LastBreakTime), act::removeSelf()}));
}

void ImprisonBaseItem::shockLevelTwoAnimation() {
    stopAllSpriteAction(true);
    playOverlay(topSprite_, "level_2_top_%d.png", 1, 8, 0);
    playOverlay(midSprite_, "level_2_mid_%d.png", 1, 10, 0);
    playOverlay(bottomSprite_, "level_2_bottom_%d.png", 3, 7, 0.12f);
    if (!contentSprite_) return;
    // Refitted before the scale is read, because an earlier shock may have been stopped while the
    // content was swollen, and that size would become the one it settles at.
    fitToCell(contentSprite_);
    const float scale = contentSprite_->getScale();
    // The content changes after 0.12 s, just as the bottom overlay starts to play. The shake then
    // takes 0.32 s and the swelling 0.4 s, ending at angle 0 and the scale read above.
    contentSprite_->runAction(act::sequence({
        act::wait(0.12f),
        act::call([this] { updateContent(); }),
        act::together({
            act::sequence({act::rotateTo(0.08f, 5), act::rotateTo(0.16f, -3), act::rotateTo(0.08f, 0)}),
            act::sequence(
                {act::scaleTo(0.16f, scale + 0.1f), MyEaseElasticOut::create(act::scaleTo(0.24f, scale), 0.4f, 8)}),
        }),
    }));
}

void ImprisonBaseItem::flyToTarget(int code, int count) { LevelStage::collect(*this, code, count, itemCode_); }

void ImprisonBaseItem::hidePudding() {
    if (contentSprite_) contentSprite_->setVisible(false);
}

void ImprisonBaseItem::showPudding() {
    if (contentSprite_) contentSprite_->setVisible(true);
}
