/*
 * Carries out the clearing of a coloured piece on the real board, by cream and on a demonstration
 * board. The usual clears first run effectWithSpecailSituations while the piece is still in its
 * cell, because that step offers it to absorbers, hits its neighbours and may put a butterfly in
 * its place. If no butterfly took the cell, the piece leaves it, is collected and plays its way
 * out. Flags set on the piece beforehand choose the path, and the returned times tell the caller
 * how long to wait.
 */
#include "Items/NormalItem.h"

#include "App/ItemCodes.h"
#include "App/SoundModel.h"
#include "Board/Board.h"
#include "Board/ItemPool.h"
#include "Board/LevelStage.h"
#include "Items/DemoBoard.h"
#include "Items/DisposeNearItem.h"
#include "Level/BoardPlayModel.h"
#include "Level/WinConditionManager.h"
#include "Match/AbsorbItemHelper.h"
#include "Match/MatchPattern.h"
#include "Tiles/BaseTile.h"
#include "Tiles/BoostCodes.h"
#include "platform/action/Actions.h"

#include <algorithm>
#include <array>

namespace {

// In onSpecialDisposed and onCleared such a piece runs its side effects but keeps its cell;
// onDisposed makes no boost from it.
constexpr int HeldType = 49;
constexpr int Butterfly = 120; // added to the piece's code
constexpr int WrapTag = 2002, DoubleTag = 11112;
constexpr int HighestCount = 9; // on a demonstration board

constexpr float ClearTime = 0.2f;
constexpr float BoostTime = 0.63f; // from the clear until the new boost can act

bool isPlainColor(int code) { return code >= 1 && code <= LastColor; }

void addClearScore(const NormalItem *piece) {
    if (const ParseScore *score = BoardPlayModel::instance()->getScoreParser())
        score->handlerNormalItemSpecialDisposed(piece);
}

} // namespace

NormalItem *NormalItem::create(int code) { return createRef<NormalItem>(code); }

void NormalItem::build() {
    BaseAccumulateItem::build();
    addContentSprite(1);
}

bool NormalItem::reset(int code) {
    if (!BaseAccumulateItem::reset(code)) return false;
    // Left over from an earlier use, these would change the next clearing: changeToButterFly_
    // would leave a butterfly, and doubleTimes_ would overwrite accNum_.
    isBearEat_ = disposedBySpoon_ = collectedByCream_ = false;
    isColorChangeFinish_ = changeToButterFly_ = disposedByButterFly_ = false;
    animationType_ = doubleTimes_ = 0;
    contentSprite_->removeAllChildren(); // what its last use left unfinished
    removeChildByName("shape");
    onWrapAnimationFinished();
    removeChildByTag(DoubleTag);
    updateContent();
    return true;
}

std::string NormalItem::getDropGridAnimationName(int color) {
    // Colours 7 and 8 share the names of 3 and 2. Colour 0 and numbers outside the table give an
    // empty name.
    static constexpr std::array names{"",         "RedDrop",    "OrangeDrop", "YellowDrop", "GreenDrop",
                                      "BlueDrop", "PurpleDrop", "YellowDrop", "OrangeDrop"};
    return color >= 0 && color < int(names.size()) ? names[std::size_t(color)] : "";
}

void NormalItem::updateContent() {
    showPicture(getResouceName(itemCode_));
    updateAccumulateNumber();
}

NormalItem::Situation NormalItem::effectWithSpecailSituations() {
    Situation now;
    Board *board = Board::instance();
    if (!tile_ || !board) return now;
    const BoardPlayModel &level = *BoardPlayModel::instance();
    WinConditionManager *goals = WinConditionManager::instance();
    // Set before anything is absorbed or collected, since the goals count accNum_: doubleTimes_ =
    // 3 makes it 6.
    if (doubleTimes_) accNum_ = doubleTimes_ * 2;

    if (level.hasItemType(PumpkinType) || level.hasItemType(PopcornType)) {
        const float time = disposedByButterFly_
                               ? AbsorbItemHelper::tryToAbsorbItem(this)
                               : AbsorbItemHelper::tryToAbsorbItem(board->getCurrentDisposedPattern(), this);
        // A negative time means that nothing took the piece. Zero still counts as absorbed, and
        // the duration never goes below 0.
        now.absorbed = time >= 0;
        now.duration = std::max(0.f, time);
    }
    // In a level with BlockType, a plain colour that wasn't absorbed ends here: it hits no
    // neighbours, charges no character and leaves no butterfly.
    if (!now.absorbed && level.hasItemType(BlockType) && isPlainColor(itemCode_)) return now;

    tryToBreakDropableNearbyItems(nullptr);
    chargeCharacter();
    if (changeToButterFly_ && !goals->isWin() && !LevelStage::instance().hasTutorial()) {
        // Colour 3 asks the pool for code 123. If the pool has none, the piece is cleared in the
        // usual way.
        if (BaseItem *butterfly = ItemPool::instance()->createItem(getColor() + Butterfly)) {
            board->changeItem(tile_->getX(), tile_->getY(), butterfly);
            goals->setButterFlyNum(goals->getButterFlyNum() + 1);
            now.replacedByButterfly = true;
            // The butterfly stays hidden until 0.3 before the absorbing ends: a duration of 0.8
            // shows it after 0.5, one of 0.2 at once.
            if (now.absorbed)
                butterfly->runAction(
                    act::sequence({act::hide(), act::wait(std::max(0.f, now.duration - 0.3f)), act::show()}));
        }
    }
    checkNearByMirrorItem();
    return now;
}

void NormalItem::checkNearByMirrorItem() {
    const Board *board = Board::instance();
    if (!tile_ || !board) return;
    for (Vec2 offset : NearOffsets) {
        // Held by reference because the call below may remove the neighbour. Items are found by
        // getPoint but walls by getMapPoint, so the two mustn't be mixed.
        const RefPtr<BaseItem> near = board->getItem(tile_->getPoint() + offset);
        if (near && !BaseTile::hasWallBetween(tile_->getMapPoint(), tile_->getMapPoint() + offset))
            near->onNearByNormalItem(getColor(), offset, false);
    }
}

void NormalItem::leaveCell(bool refill) {
    // The cell may already hold a butterfly or a boost, which must not be thrown out by the piece
    // it replaced.
    if (!tile_ || tile_->getItem() != this) return;
    if (refill)
        tile_->attachItem(nullptr);
    else
        tile_->setItem(nullptr);
}

void NormalItem::askForDrop(float delay) {
    Board *board = Board::instance();
    if (tile_ && board) board->tryToDrop(delay, tile_->getPoint());
}

float NormalItem::onDisposed(Ref *cause) {
    // A piece that has left the scene was cleared before; a second call must not collect it or hit
    // its neighbours again.
    if (!getParent()) return 0;
    const Situation now = effectWithSpecailSituations();
    float duration = now.duration;
    // Set before tryToMakeBoostItem, where collectAndAddScores reads it to leave out the usual
    // clearing animation.
    if (MatchPattern::boostTypeOf(cause)) animationType_ = 1;
    if (!now.replacedByButterfly) {
        // A refill of the key cell would be replaced by the boost at once, and might be a collectable.
        const bool refillsLater = MatchPattern::boostTypeOf(cause) && tile_ && tile_->getPoint() == keyPoint_;
        leaveCell(!refillsLater);
        SoundModel::instance()->vibrate();
        if (getType() != HeldType) duration = std::max(duration, tryToMakeBoostItem(cause, 0, 0));
        // If no boost came into the key cell after all, the refill held back above is made up for
        // here.
        if (refillsLater && !tile_->getItem()) createNewItemIfNecessary(tile_);
    }
    duration = std::max(duration, trytoBreakBottomItem());
    askForDrop(duration);
    return duration;
}

float NormalItem::tryToMakeBoostItem(Ref *cause, int boostType, float removalDelay) {
    collectAndAddScores(nullptr, false);
    removeChildByTag(WrapTag);
    if (contentSprite_ && !isHiddenByBubble()) contentSprite_->setVisible(true);

    const int ownType = MatchPattern::boostTypeOf(cause);
    if (!boostType && !ownType) {
        runAction(act::sequence({act::wait(removalDelay), act::removeSelf()}));
        return ClearTime;
    }
    animationType_ = 1;
    // The boost animation takes up the first part of the delay: 1.0 leaves 0.37, and 0.5 leaves 0.
    const float rest = std::max(0.f, removalDelay - BoostTime);
    if (tile_ && tile_->getPoint() == keyPoint_) {
        // The type of a MatchPattern wins over boostType, which counts only for other causes.
        const bool byPattern = dynamic_cast<MatchPattern *>(cause) || !boostType;
        playTurnToBoostAnimation(boostCodeOfPattern(byPattern ? ownType : boostType), rest, nullptr);
    } else {
        playMoveToBoostAnimation(rest, nullptr);
    }
    return BoostTime;
}

float NormalItem::onSpecialDisposed(Ref *) {
    if (!getParent()) return 0;
    const Situation now = effectWithSpecailSituations();
    if (now.replacedByButterfly || getType() == HeldType) return now.duration;
    leaveCell();
    SoundModel::instance()->vibrate();
    const float floorTime = trytoBreakBottomItem();
    const float duration = std::max(now.duration, ClearTime);
    // The pieces above wait for the slower of the two: a clear of 0.2 and a floor break of 0.5
    // start the drop after 0.5.
    askForDrop(std::max(duration, floorTime));
    collectAndAddScores(nullptr, false);
    onWrapAnimationFinished();
    if (contentSprite_) {
        const float scale = contentSprite_->getScale();
        contentSprite_->runAction(act::sequence({act::scaleTo(0.1f, 1.3f * scale), act::scaleTo(0.1f, 0)}));
    }
    // The shrinking takes 0.2 in all, so the piece is out of sight before it is removed.
    runAction(act::sequence({act::wait(0.3f), act::removeSelf()}));
    return duration;
}

float NormalItem::onCleared(Ref *) {
    if (!getParent()) return 0;
    const Situation now = effectWithSpecailSituations();
    if (now.replacedByButterfly || getType() == HeldType) return now.duration;
    leaveCell();
    // Unlike onSpecialDisposed, this adds no score, breaks no floor and asks for no drop; the
    // piece goes at once.
    collectItem();
    playDisposeAnimation(Board::instance());
    removeFromParent();
    return std::max(now.duration, ClearTime);
}

float NormalItem::onShocked(Ref *) {
    // addAccumulate is empty in this class, so only a class that overrides it gains one from the
    // shock, and only for a goal item.
    if (itemCode_ != SuperPiece &&
        WinConditionManager::instance()->getTargetIndex(TargetData::Item, itemCode_, false) >= 0)
        addAccumulate(Integer::create(1), false);
    return 0;
}

float NormalItem::getHitAnimationDuration(int) {
    const Board *board = Board::instance();
    float duration = 0;
    if (!tile_ || !board) return duration;
    for (Vec2 offset : NearOffsets)
        if (auto *near = dynamic_cast<NearBreakable *>(board->getItem(tile_->getPoint() + offset)))
            duration = std::max(duration, near->getDisposeTime());
    // The strength plays no part. The neighbours are only asked for their times, not hit.
    return duration;
}

void NormalItem::collectItem() {
    // Pieces in cream are collected under a code of their own and don't add to the pattern count
    // below.
    const int code = itemCode_ + (collectedByCream_ ? InCream : 0);
    if (!LevelStage::collect(*this, code, accNum_) || collectedByCream_) return;
    WinConditionManager *goals = WinConditionManager::instance();
    goals->setPatternDisposeNum(goals->getPatternDisposeNum() + accNum_);
}

void NormalItem::collectAndAddScores(Ref *cause, bool skipCollect) {
    if (getType() != PieceType) return;
    // A piece taken by the witch brings neither goal nor score, but may still play its animation.
    if (!disposeByWitch_) {
        if (!skipCollect) collectItem();
        if (!cause) addClearScore(this);
    }
    if (animationType_ == 0 || getShockedByStorm()) playDisposeAnimation(Board::instance());
}

float NormalItem::onCollectedByCream(bool breakBelow) {
    if (collectedByCream_) return 0;
    // Must come before collectItem, which picks the code by this flag. It also makes a second call
    // return 0 without collecting twice.
    collectedByCream_ = true;
    if (doubleTimes_) accNum_ = doubleTimes_ * 2;
    ItemInCream();
    collectItem();
    addClearScore(this);
    float duration = 0;
    if (breakBelow) {
        if (BoardPlayModel::instance()->getScoreParser()) tryToBreakDropableNearbyItems(nullptr);
        duration = trytoBreakBottomItem();
    }
    // The cell is given up only when the wait is over, and before the piece removes itself.
    runAction(act::sequence({act::wait(breakBelow ? 0 : 0.2f), act::call([this] {
                                 isFalling_ = false;
                                 leaveCell();
                             }),
                             act::removeSelf()}));
    return duration;
}

void NormalItem::retainAccNum(int count) {
    accNum_ = count;
    if (itemCode_ >= 0 && WinConditionManager::instance()->getTargetIndex(TargetData::Item, itemCode_, false) >= 0)
        updateAccumulateNumber();
}

void NormalItem::addAccumulateForGuideBoard(Ref *number) {
    const auto *more = dynamic_cast<Integer *>(number);
    if (!more) return;
    // 7 and 4 more show 9, not 11.
    accNum_ = std::min(accNum_ + more->value(), HighestCount);
    updateContent();
    runAccAnimation();
}

float NormalItem::onDisposedForGuideBoard(DemoBoard *demo, int boostCode) {
    leaveCell();
    if (tile_ && tile_->getPoint() == keyPoint_)
        playTurnToBoostAnimation(boostCode, 0, demo);
    else
        playMoveToBoostAnimation(0, demo);
    return ClearTime;
}

float NormalItem::onSpecialDisposedForGuideBoard(DemoBoard *demo) {
    if (!demo || !tile_) return 0;
    // Changing or removing the item may drop its last other reference, while the floor calls below
    // still need it.
    const RefPtr<NormalItem> self = this;
    if (animationType_ == 0 || getShockedByStorm()) playDisposeAnimation(demo->getContentLayer());
    demo->disposeClayItem(tile_->getX(), tile_->getY());
    BaseItem *butterfly = changeToButterFly_ ? ItemPool::instance()->createItem(getColor() + Butterfly) : nullptr;
    if (butterfly) {
        demo->changeItem(tile_->getX(), tile_->getY(), butterfly);
    } else {
        tile_->setItem(nullptr);
        removeFromParent();
    }
    trytoBreakUpBottomItem(demo);
    trytoBreakBaseBottomElement(demo);
    return 0;
}
