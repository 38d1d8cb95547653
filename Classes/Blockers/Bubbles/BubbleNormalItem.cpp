/*
 * Clears a piece together with the bubble round it. onDisposed() offers the colour and the bubble
 * to the goals separately, and whether the bubble is wanted decides its sound, its look and how
 * long it lasts; that time in turn sets when the refill falls and when a boost is made. burst_ is
 * raised by the clearing and lowered by reset(), and while it is up a second clearing does
 * nothing. Swaps, hints and new pictures disturb the piece or its bubble, so the methods for them
 * also put both back.
 */
#include "Blockers/Bubbles/BubbleNormalItem.h"

#include "App/ItemCodes.h"
#include "App/SoundModel.h"
#include "App/Utility.h"
#include "App/Utils.h"
#include "Blockers/Bubbles/BubbleGumItem.h"
#include "Board/Board.h"
#include "Board/LevelStage.h"
#include "Engine/Show.h"
#include "Items/DemoBoard.h"
#include "Level/WinConditionManager.h"
#include "Match/ItemDisposeHelper.h"
#include "Match/MatchPattern.h"
#include "Tiles/BaseTile.h"
#include "platform/action/Actions.h"

namespace {

constexpr float PieceWidth = 70.3f, BubbleScale = 0.5f;
constexpr Vec2 Middle{CellSize / 2, CellSize / 2};
constexpr float BurstTime = 0.73f, CollectTime = 0.8f; // until the bubble is gone
// The first two are taken off the bubble's time: a burst of 0.73 seconds refills at 0.53 and makes
// its boost at 0.23, a collected bubble of 0.8 does so at 0.6 and 0.3.
constexpr float RefillEarlier = 0.2f, BoostEarlier = 0.5f, PieceStays = 0.8f;

void playBurstFilm(Node *layer, Vec2 place) {
    // The sheet has to be loaded before the picture and the film's frames are looked up by name.
    FrameCache::loadSheet("Item/bubbleRes.plist");
    Sprite *film = addPicture(layer, "bubblegum_Burst_01.png", place, 100);
    if (!film) return;
    film->setAnchorPoint({0.4282f, 0.5f});
    fitWidth(film, 2.5f * CellSize);
    film->runAction(act::sequence({BubbleNormalItem::getBurstBubbleAction(), act::removeSelf()}));
}

} // namespace

IntervalAction *BubbleNormalItem::getBurstBubbleAction() {
    return Utility::getFrameAnimate("bubblegum_Burst_%02d.png", 1, 9, 0.07f, 1);
}

IntervalAction *BubbleNormalItem::getSeparateBubbleAction() {
    return Utility::getFrameAnimate("bubblegum_separate_%02d.png", 1, 12, 0.03f, 1);
}

void BubbleNormalItem::build() {
    NormalItem::build();
    bubble_ = addSkeleton(this, "Item/Bubble/qipao_01", {{CellSize / 2, 39}, BubbleScale, 10});
}

bool BubbleNormalItem::reset(int code) {
    // Lowered before the base class runs, so that anything it asks through isHiddenByBubble() is
    // told of a whole bubble.
    burst_ = false;
    if (!NormalItem::reset(code)) return false;
    play(bubble_, "chupaopao");
    if (bubble_) bubble_->queue(0, "jingzhi", true);
    return true;
}

void BubbleNormalItem::updateContent() {
    // The picture may change here, and with it the scale that gives PieceWidth, so the fitting
    // comes after it.
    NormalItem::updateContent();
    restoreContent();
}

void BubbleNormalItem::restoreContent() {
    // A running action would go on changing the position and size that are set below.
    contentSprite_->stopAllActions();
    contentSprite_->setPosition(Middle);
    fitWidth(contentSprite_, PieceWidth);
}

// The result is the floor's time alone; the bubble's own time only steers the refill and the
// boost.
float BubbleNormalItem::onDisposed(Ref *cause) {
    Board *board = Board::instance();
    if (!getParent() || !tile_ || !board || burst_) return 0;
    const RefPtr<BubbleNormalItem> self = this;
    onWrapAnimationFinished();
    burst_ = true;
    addScoreForSpecialItem(this);
    chargeCharacter();
    restoreContent();

    WinConditionManager *goals = WinConditionManager::instance();
    // One clearing can count for both goals. accNum_ is the amount offered to each, while the
    // pattern count rises by one whatever accNum_ is.
    if (LevelStage::collect(*this, getColor(), accNum_)) goals->setPatternDisposeNum(goals->getPatternDisposeNum() + 1);
    const bool wanted = LevelStage::collect(*this, BubbleCode, accNum_);
    const float time = wanted ? CollectTime : BurstTime;
    showBurst(wanted);
    playDisposeAnimation(board);
    tryToBreakDropableNearbyItems(nullptr);
    checkNearByMirrorItem();

    // A refill of the key cell would be replaced by the boost, and might be a collectable.
    const int boostType = MatchPattern::boostTypeOf(cause);
    const bool leavesBoost = boostType && tile_->getPoint() == keyPoint_;
    leaveCell(!leavesBoost);
    SoundModel::instance()->vibrate();
    const float floorTime = trytoBreakBottomItem();
    contentSprite_->setVisible(false);
    board->tryToDrop(time - RefillEarlier, tile_->getPoint());
    ItemDisposeHelper::getInstance()->insert(time - BoostEarlier, [self, boostType, leavesBoost] {
        self->tryToMakeBoostItem(nullptr, boostType, PieceStays);
        // leaveCell() was told to hold back the refill for the boost. If no boost came of it, this
        // fills the key cell after all.
        if (leavesBoost && !self->tile_->getItem()) createNewItemIfNecessary(self->tile_);
    });
    return floorTime;
}

void BubbleNormalItem::showBurst(bool wanted) {
    SoundModel::instance()->playEffectWithMinDurationLimit(
        wanted ? "Music/Effect/bubble_collect.mp3" : "Music/Effect/bubble_bomb.mp3", 100);
    if (wanted && bubble_)
        bubble_->setVisible(false);
    else
        play(bubble_, "zha_01");
}

void BubbleNormalItem::setCanPlayStandAnimation(bool on) {
    NormalItem::setCanPlayStandAnimation(on);
    if (!bubble_) return;
    // Done for both values: switched off, the bubble rests in its setup pose, and switched on, the
    // loop starts from that pose.
    bubble_->clearTrack(0);
    bubble_->setToSetupPose();
    if (on) bubble_->play(0, "jingzhi", true);
}

void BubbleNormalItem::onSwapBegin(float swell) {
    restoreContent();
    if (!bubble_) return;
    // Both steps scale from the fixed BubbleScale, so a swap that interrupts another still ends at
    // 0.5. A swell of 1.2 goes up to 0.6 and back.
    bubble_->stopAllActions();
    bubble_->runAction(act::sequence({act::scaleTo(0.1f, BubbleScale * swell), act::scaleTo(0.1f, BubbleScale)}));
}

void BubbleNormalItem::showSelectStatus() {
    play(bubble_, "dianji");
    if (bubble_) bubble_->queue(0, "jingzhi", true);
    NormalItem::showSelectStatus();
}

// The hint's glow is the piece alone, so it gets a bubble of its own.
void BubbleNormalItem::decoratePrompt(Node *glow) {
    Sprite *around = addPicture(glow, getResouceName(BubbleCode), glow->getContentSize().half(), 1);
    // Hidden only if the glow got its bubble, so a missing picture does not leave the piece bare.
    if (around && bubble_) bubble_->setVisible(false);
}

void BubbleNormalItem::stopPrompt() {
    NormalItem::stopPrompt();
    // A hint can end during the clearing, and a bubble that has burst or been collected must not
    // come back.
    if (bubble_ && !burst_) bubble_->setVisible(true);
}

float BubbleNormalItem::onSpecialDisposedForGuideBoard(DemoBoard *demo) {
    if (!demo || !tile_) return 0;
    const RefPtr<BubbleNormalItem> alive = this;
    Node *layer = demo->getContentLayer();
    restoreContent();
    // A negative index means that no goal wants bubbles, so it bursts; otherwise it rises and
    // fades. Either picture belongs to the layer and removes itself, so the item can leave at
    // once.
    if (WinConditionManager::instance()->getTargetIndex(TargetData::Item, BubbleCode, false) < 0)
        playBurstFilm(layer, getPosition() + Middle);
    else if (Sprite *bubble = BubbleGumItem::showBubble(layer, getPosition() + Vec2(0, 37), CellSize, 5))
        bubble->runAction(
            act::sequence({act::together({act::moveBy(1, {0, 111}), act::fadeOut(1)}), act::removeSelf()}));
    playDisposeAnimation(layer);
    tile_->setItem(nullptr);
    removeFromParent();
    return 0;
}
