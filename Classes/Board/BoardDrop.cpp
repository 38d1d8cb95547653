/*
 * Runs a fall from its start to the state that follows it. startDrop sets a repeating timer, and
 * dropTimerForhomeBoard does one step: it checks the items, moves them, and ends the fall only
 * when nothing moves and nothing holds it open. isDropping_ stays true for that whole time and
 * keeps a second start from disturbing the first. A waiting storm has its own, slower timer that
 * looks for a moment to fire.
 */
#include "Board/Board.h"

#include "Board/BoardHooks.h"
#include "Board/BoardPieces.h"
#include "Board/BoardStateMachine.h"
#include "Items/DroppableItem.h"
#include "Level/BoardPlayModel.h"
#include "Match/DropLockItemManager.h"
#include "Match/ItemDisposeHelper.h"
#include "Tiles/BaseTile.h"

namespace {

constexpr float StormCheck = 0.1f;
constexpr const char *DropTimer = "dropTimer", *StormTimer = "stormTimer";

// Gives null for an empty tile, for an item of another kind and for one that cannot drop at
// present, so callers need a single test.
DroppableItem *fallingKindOn(const BaseTile *tile) {
    auto *item = dynamic_cast<DroppableItem *>(tile->getItem());
    return item && item->canDrop() ? item : nullptr;
}

} // namespace

void Board::startDrop() {
    if (BoardHooks::any(BoardMoment::StormReady)) {
        isDropping_ = false;
        schedule(
            StormTimer, [this](float dt) { tryStartStormDispose(dt); }, StormCheck);
        unschedule(DropTimer);
    }
    // Stands before the early return, so belts get their check at every call, even while a fall is
    // running.
    if (conveyerBand_) conveyerBand_->checkConveyerBandMove();
    if (isDropping_) return;
    isDropping_ = true;
    DroppableItem::setDirty(true);
    schedule(DropTimer, [this](float dt) { dropTimer(dt); });
    BoardPlayModel::instance()->checkDynamicRules("sd");
}

// Returning early leaves the timer scheduled, so the question comes again after StormCheck. A
// storm thus waits out a swap or the preparation instead of breaking into it.
void Board::tryStartStormDispose(float) {
    const int state = stateMachine_->getCurState();
    if (state == StateSwap || state == StatePreparation || !BoardHooks::any(BoardMoment::StormShown)) return;
    unschedule(StormTimer);
    stateMachine_->setState(StateStormStart);
}

void Board::dropTimerForhomeBoard(float elapsed) {
    DropLockItemManager *locks = DropLockItemManager::getInstance();
    DroppableItem::dropSpeedTimer(elapsed);
    for (BaseTile *tile : mapTiles_) tile->updateOrphanState(elapsed);
    for (BaseTile *tile : mapTiles_)
        if (DroppableItem *item = fallingKindOn(tile)) item->check();
    // Lowered after the whole pass of checks, not by the first item. A mark set while items move
    // below therefore lasts until the next step.
    DroppableItem::setDirty(false);

    // An item may land, match and be gone before its call returns.
    for (BaseTile *tile : mapTiles_)
        if (const RefPtr<DroppableItem> item = fallingKindOn(tile); item && !locks->isLockItem(item))
            item->timerForHomeBoard(elapsed);
    for (BaseTile *tile : mapTiles_)
        if (const DroppableItem *item = fallingKindOn(tile); item && item->isFalling()) return;

    // Any of these keeps the timer running though no item moves: the next step asks again, and
    // isDropping_ stays true.
    if (locks->lockPositionCount() > 0 || BoardHooks::any(BoardMoment::StormReady) ||
        BoardHooks::any(BoardMoment::PlanesFlying) || (conveyerBand_ && conveyerBand_->hasBandReadyToMove()) ||
        BoardHooks::any(BoardMoment::FallHeld))
        return;
    // Locked items also hold the fall open, but the drop speed is reset, so what falls after the
    // wait does not go on at the speed reached before.
    if (locks->lockItemCount() > 0) {
        DroppableItem::resetDropSpeed();
        return;
    }

    BoardHooks::run(BoardMoment::FallEnds);
    DroppableItem::clearDropStatus();
    BoardHooks::run(BoardMoment::BubblesFly);
    // Cleared before the state changes, so that a startDrop called from the next state is not
    // turned away.
    isDropping_ = false;
    unschedule(DropTimer);
    // Must be read before the locks are cleared on the next line.
    const int next = locks->getAfterDisposeState() ? StateAfterDispose : StateAfterDrop;
    locks->clear();
    stateMachine_->setState(next);
}

void Board::tryToDrop(float delay, Vec2 cell) {
    DropLockItemManager::getInstance()->markAsNotAllowDropForSomeTime(cell, delay);
    ItemDisposeHelper::getInstance()->boardDropAfterSomeTime(delay, cell);
}

CellSet Board::getMovingPoint() const { return conveyerBand_ ? conveyerBand_->getMovingPoint() : CellSet(); }
