/*
 * Locks an item under chains and keeps their number in itemCode_. onDisposed() takes one chain off
 * the code at once and leaves the visible break to a delayed breakChain(), which frees the item
 * once the code is Broken. onCleared() goes straight to Broken, however many chains there are.
 * Freeing runs through setFree() in both cases: it counts the goal, brings back the item below and
 * forgets it.
 */
#include "Blockers/Bubbles/ChainItem.h"

#include "App/ItemCodes.h"
#include "App/SoundModel.h"
#include "App/Utils.h"
#include "Board/Board.h"
#include "Board/LevelStage.h"
#include "Engine/Show.h"
#include "Level/BoardPlayModel.h"
#include "Match/DropLockItemManager.h"
#include "Match/ItemDisposeHelper.h"
#include "Tiles/BaseTile.h"
#include "platform/action/Actions.h"

#include <memory>

namespace {

constexpr int Broken = 10103, OneChain = 10104, TwoChains = 10105;
constexpr int FloorBreakers[] = {PieceType, BoostItemType, BubblePieceType, BubbleGumType}; // as they are freed
constexpr float BreakTime = 1.1667f, SpoonTime = 0.15f, FreeTime = 0.1f, ShakeEvery = 2.7f;
constexpr char Files[] = "Item/ChainItem/chain", Rest[] = "tielian_ingzhen", Shake[] = "doudong";
constexpr Vec2 Seat{CellSize / 2, 3}; // of the skeletons in the cell

} // namespace

void ChainItem::createChainItems() {
    const Board *board = Board::instance();
    const Matrix<int> &codes = BoardPlayModel::instance()->getChainMatrix();
    for (int x = 0; board && x < codes.columns(); ++x)
        for (int y = 0; y < codes.rows(); ++y)
            if (codes.at(x, y) != 0) coverItem(board->getMapTile(x, y), codes.at(x, y));
}

bool ChainItem::init(int code, BaseItem *locked) {
    if (!locked || locked->getLockedByBoost()) return false;
    // Stored before the base class runs, so that getColor() can already answer for the locked
    // item.
    bottomItem_ = locked;
    bottomCode_ = locked->getItemCode();
    if (!BaseItem::init(code)) return false;
    locked->setCanPlayStandAnimation(false);
    setLocalZOrder(10);
    updateContent();
    return true;
}

void ChainItem::build() {
    CoverOthersBaseItem::build();
    addContentSprite();
    for (RefPtr<Skeleton> &chain : chains_) {
        // Seat is measured from the cell's corner but the parent is the content sprite, so the
        // sprite's position is taken off.
        chain = addSkeleton(contentSprite_, Files, {Seat - contentSprite_->getPosition()});
        play(chain, Rest);
    }
    // Mirrored, so that the second chain crosses the first instead of covering it.
    if (chains_[1]) chains_[1]->setScaleX(-1);
}

void ChainItem::updateContent() {
    if (chains_[0]) chains_[0]->setVisible(itemCode_ >= OneChain);
    if (chains_[1]) chains_[1]->setVisible(itemCode_ >= TwoChains);
}

float ChainItem::onDisposed(Ref *) {
    if (!isLocked()) return 0;
    addScoreForSpecialItem(this);
    // Lowered now and not in breakChain(), as the result below depends on it: from 10105 to 10104
    // gives 1.1667 seconds, from 10104 to 10103 gives 0.1, and the spoon adds 0.15.
    --itemCode_;
    const float delay = disposedBySpoon_ ? SpoonTime : 0;
    // The wait is for one break only.
    disposedBySpoon_ = false;
    const Vec2 cell = tile_->getPoint();
    // The callback holds both the chain and the lock on its cell, so the lock lasts until the
    // break is done, though the drop is asked for right away.
    ItemDisposeHelper::getInstance()->insert(
        delay, [self = RefPtr<ChainItem>(this), lock = std::make_shared<DropLock>(cell)] { self->breakChain(); });
    if (Board *board = Board::instance()) board->tryToDrop(0, cell);
    return delay + (itemCode_ == Broken ? FreeTime : BreakTime);
}

float ChainItem::onCleared(Ref *) {
    if (!isLocked()) return 0;
    addScoreForSpecialItem(this);
    itemCode_ = Broken;
    playBreakEffect();
    setFree();
    return FreeTime;
}

void ChainItem::breakChain() {
    playBreakEffect();
    updateContent();
    // Two hits within the spoon's delay take 10105 down to 10103 before either break is shown. The
    // first callback then frees the item, and the second stops here at the empty bottomItem_.
    if (itemCode_ != Broken || !bottomItem_) return;
    // Has to come before setFree(), after which bottomItem_ is gone.
    if (isOneOf(FloorBreakers, bottomItem_->getType())) trytoBreakBottomItem();
    setFree();
}

void ChainItem::setFree() {
    updateContent();
    // Counted once for each freed item, not for each chain, and under the code of a single chain
    // because itemCode_ is Broken by now.
    LevelStage::collectOnTheSpot(*this, OneChain);
    displayBottomItem();
    bottomItem_ = nullptr;
    runAction(act::sequence({act::wait(FreeTime), act::removeSelf()}));
}

void ChainItem::playBreakEffect() {
    Node *scene = LevelStage::instance().getNode();
    for (const char *animation : {"baozha", "chain_break"})
        playOnce(scene, Files, animation, {LevelStage::inScene(this, Seat), 1, 200}, BreakTime);
    SoundModel::instance()->playEffectWithMinDurationLimit("Music/Effect/fireflyBreak.mp3", 100);
}

void ChainItem::onItemTouched() {
    for (const auto &chain : chains_) {
        play(chain, Shake);
        if (chain) chain->queue(0, Rest, false);
    }
}

bool ChainItem::showPrompt(BaseItem *) {
    for (const auto &chain : chains_)
        if (chain)
            chain->runAction(act::repeatForever(
                act::sequence({act::call([chain = chain.get()] { play(chain, Shake); }), act::wait(ShakeEvery)})));
    return true;
}

void ChainItem::stopPrompt() {
    for (const auto &chain : chains_) {
        if (!chain) continue;
        chain->stopAllActions();
        play(chain, Rest);
    }
}
