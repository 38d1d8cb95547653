/*
 * Takes a turn from the board at rest to a finished or refused swap, and covers hints, reshuffles
 * and powers on the way. Where a state here goes on by itself, it does so through enter or
 * enterAfter, so the state machine decides when the next execute runs. A SwapRecord made by the
 * swap state travels as the data to the preparation state, and on to the revert state if the move
 * is refused. It holds both cells back from dropping and keeps their pieces marked until letGo is
 * called, which has to happen on either path.
 */
#include "Board/BoardStates.h"

#include "App/SoundModel.h"
#include "Board/Board.h"
#include "Board/BoardHooks.h"
#include "Board/BoardStateMachine.h"
#include "Board/LevelStage.h"
#include "Items/DroppableItem.h"
#include "Level/BoardPlayModel.h"
#include "Level/LevelSwitches.h"
#include "Level/WinConditionManager.h"
#include "Match/DisposeChainModel.h"
#include "Match/DropLockItemManager.h"
#include "Match/ItemDisposeHelper.h"
#include "Match/MatchFindOne.h"
#include "Match/OilHelper.h"
#include "Match/ParseImprison.h"
#include "Match/ReshuffleManager.h"
#include "Match/SoapBubbleHelper.h"
#include "Tiles/BaseTile.h"

namespace {

constexpr float HintAfter = 3, ReshuffleTime = 1, SwapTime = 0.2f;

// What the last move left unspread grows now; then the new move may.
void allowSpreading() {
    // Clouds only get their permission here, while bubbles and oil are first spread and then
    // permitted again.
    BoardPlayModel *model = BoardPlayModel::instance();
    if (ParseImprison *clouds = model->getImprisonParser()) clouds->setCanSpreadDarkClouds(true);
    if (SoapBubbleHelper *bubbles = model->getSoapBubbleHelper()) {
        bubbles->getSoapBubbleItemSpread();
        bubbles->setCanSpreadSoapBubble(true);
    }
    if (OilHelper *oil = model->getOilHelper()) {
        oil->getOilElementSpread();
        oil->setCanSpreadOil(true);
    }
}

} // namespace

BoardStateMachine &BoardState::machine() const { return *owner().getStateMachine(); }

void BoardState::enter(int id, Ref *data) const { machine().setState(id, data); }

void BoardState::enterAfter(int id, float delay, Ref *data) const { machine().setStateWithDelay(id, delay, data); }

// Clears numbers that an earlier chain left on the pieces, so that the next one starts from zero.
// Empty cells are skipped.
void BoardState::resetDisposeOrder() const {
    for (Vec2 cell : WindowCells) {
        BaseItem *item = owner().getItem(cell);
        if (!item) continue;
        item->setDisposeAnimOrder(0);
        item->setTogetherDisposeNum(0);
    }
}

SwapRecord *SwapRecord::create(Vec2 source, Vec2 destination) { return createRef<SwapRecord>(source, destination); }

// An empty cell gets a lock but no mark, so pieceMarks may be shorter than cellLocks.
bool SwapRecord::init(Vec2 from, Vec2 to) {
    source = from;
    destination = to;
    for (Vec2 cell : {source, destination}) {
        cellLocks.push_back(std::make_shared<DropLock>(cell));
        if (const BaseItem *item = Board::instance()->getItem(cell)) pieceMarks.push_back(item->markSwapping());
    }
    return true;
}

// Gives up this record's locks and marks before it looks for empty cells, so that it no longer
// holds a cell when the refill is asked for. A second call finds both lists empty and only repeats
// the test for empty cells.
void SwapRecord::letGo() {
    cellLocks.clear();
    pieceMarks.clear();
    // A piece moved out of a cell leaves it empty, without a refill: it may still come back.
    for (Vec2 cell : {source, destination})
        if (BaseTile *tile = Board::instance()->getTile(cell); tile && !tile->getItem())
            DroppableItem::createNewItemIfNecessary(tile);
}

void BoardStableState::execute(Ref *) {
    Board &board = owner();
    LevelStage &stage = LevelStage::instance();
    board.setCanDynamicChangeWeight(DropControlModel::getInstance()->isWeightControlEffective());
    if (board.getCanDynamicChangeWeight()) board.findMaxAndMinNormalItem();
    board.clearComboData();
    stage.hideSelectingPowerAnimation();

    // A tutorial takes precedence over the map power board. When that board is still to be made,
    // the state ends at once and neither the move check nor the hint timer is reached.
    if (stage.hasTutorial())
        stage.onTutorialStable();
    else if (!stage.isHasCreatedMapPowerDisposeBoard())
        return stage.addMapPowerDisposeBoard(); // it goes on

    // A scrolling map counts as having a move, so that the board is not reshuffled while its cells
    // are changing.
    const bool canMove = MatchFindOne::instance()->findDisposed().exists() ||
                         BoardHooks::any(BoardMoment::SuperItemTouch) || board.getIsScrollingMap();
    if (!canMove) return enter(StateReshuffle);
    // A tutorial board can still be reshuffled above, but it gets no timed hint.
    if (stage.hasTutorial()) return;
    board.stopPrompt();
    if (!BoardPlayModel::instance()->getInReplayMode()) enterAfter(StatePrompt, HintAfter);
}

void BoardPromptState::execute(Ref *) { owner().showPrompt(); }

// A successful reshuffle leads back to the stable state, which looks for a move again and so may
// ask for another reshuffle. Failure is entered only if userCrossPower also says no.
void BoardReshuffleState::execute(Ref *) {
    if (ReshuffleManager::instance()->reshuffleBoard()) return enterAfter(StateStable, ReshuffleTime);
    if (!ReshuffleManager::instance()->userCrossPower()) enter(StateReshuffleFail);
}

void BoardReshuffleFailState::execute(Ref *) { LevelStage::instance().openReshuffleFailWindow(); }

void BoardSwapState::execute(Ref *) {
    Board &board = owner();
    SoundModel::instance()->playEffect("Music/Effect/JellySwap.mp3");
    board.stopPrompt();
    const Vec2 source = board.getLastMoveSrcPoint(), destination = board.getLastMoveDestPoint();
    // The record locks both cells and marks their pieces before swapItem touches them, and it then
    // rides along as the data of the next state.
    SwapRecord *swap = SwapRecord::create(source, destination);
    board.swapItem(source, destination);
    enterAfter(StatePreparation, SwapTime, swap);
}

void BoardPreparationState::execute(Ref *data) {
    Board &board = owner();
    WinConditionManager *goals = WinConditionManager::instance();
    // Both counters are reset before the move is judged, so a refused swap clears them too.
    goals->setStepDisposeNum(0);
    goals->setDisposeCombo(0);

    auto *swap = dynamic_cast<SwapRecord *>(data);
    // A SwapRecord brings its own cells. Without data the board's last move is used, and data of
    // another kind gives NoCell for both ends.
    const Vec2 source = swap ? swap->source : data ? NoCell : board.getLastMoveSrcPoint();
    const Vec2 destination = swap ? swap->destination : data ? NoCell : board.getLastMoveDestPoint();
    // A refused move passes the record on unreleased, so the cells stay locked until the revert
    // state lets them go. onOneSwapFinished is reached only by an accepted move.
    if (!board.checkValidSwamp(source, destination)) return enter(StateRevertSwap, data);

    if (swap) swap->letGo();
    board.setisManualDispose(true);
    board.forgetBoostColumns();
    goals->onOneSwapFinished();
    LevelStage::instance().tryGenerateADGiftBox(cellCentreInWorld(destination));
    allowSpreading();
    enter(StateMatchPattern);
}

void BoardRevertSwapState::execute(Ref *data) {
    // The RefPtr, copied into the queued call below, keeps the record alive until its locks are
    // released.
    const RefPtr<SwapRecord> swap = dynamic_cast<SwapRecord *>(data);
    if (!swap) return;
    // Swapping the same two cells once more puts the pieces back. The locks are held for another
    // SwapTime, while the pieces travel.
    owner().swapItem(swap->source, swap->destination);
    ItemDisposeHelper::getInstance()->insert(SwapTime, [swap] { swap->letGo(); });
    enterAfter(StateDisposeAllPatterns, SwapTime);
}

void BoardSelectPowerState::execute(Ref *) {
    owner().stopPrompt();
    for (Vec2 cell : WindowCells)
        if (BaseItem *item = owner().getItem(cell)) item->stopSelectStatus();
}

// Wipes what is left of the previous chain, its order numbers and its combo, before a power starts
// a chain of its own.
void BoardUsePowerState::execute(Ref *) {
    DisposeChainModel::getInstance()->clearAll();
    resetDisposeOrder();
    WinConditionManager::instance()->setDisposeCombo(0);
    LevelStage::instance().hideSelectingPowerAnimation();
    owner().stopPrompt();
    BoardHooks::run(BoardMoment::SuperItemsForget);
}
