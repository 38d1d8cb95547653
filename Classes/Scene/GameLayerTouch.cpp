// Touches: select, swap by a drag or by two taps, fire a boost, use a chosen booster.

#include "App/GameTextModel.h"
#include "App/SoundModel.h"
#include "App/Utils.h"
#include "Board/Board.h"
#include "Board/BoardHooks.h"
#include "Board/BoardStateMachine.h"
#include "Engine/PopupMessage.h"
#include "Items/BaseItem.h"
#include "Level/BoardPlayModel.h"
#include "Level/WinConditionManager.h"
#include "Match/DropLockItemManager.h"
#include "Match/Match3Helper.h"
#include "Scene/BoosterBar.h"
#include "Scene/GameLayer.h"
#include "Scene/LevelTutorial.h"
#include "Tiles/BaseTile.h"
#include "Tiles/BoostCodes.h"
#include "platform/action/Actions.h"

#include <algorithm>
#include <utility>

namespace {

// Turns touches into moves and hands them to the board's state machine. touchCell_ is where the
// finger went down and selectedCell_ the piece waiting for its partner; NoCell means none.
// onTouchBegan selects, onTouchMoved swaps by a drag, and onTouchEnded completes a swap by two
// taps or fires a boost. Moves end in exchangeAdjacentBaseItem or fireBoost, which note the cells,
// arm the boosts and only then change the state. In StateSelectPower touches go to the booster bar
// instead.
constexpr int SuslikCode = 526;
// Falling and matching are among them, so a player can move before the whole board has settled.
// Single pieces that are still falling are turned down later.
constexpr int PlayableStates[] = {StateStable, StatePrompt, StateMatchPattern, StateDrop, StateDisposeAllPatterns};
constexpr float NudgeTime = 0.15f, NudgePart = 0.5f * 0.3f; // of a cell

bool isBoost(const BaseItem *item) { return item && item->getType() == BoostItemType; }

void letBoostsGo() { BoardHooks::run(BoardMoment::SuperItemsForget); }

} // namespace

bool GameLayer::mayPlay() const {
    const WinConditionManager *goals = WinConditionManager::instance();
    return std::ranges::count(PlayableStates, board_->getStateMachine()->getCurState()) != 0 &&
           goals->getRestStep() != 0 && !goals->isWin();
}

// By a boost that will clear it, or by a belt that carries it off.
bool GameLayer::isHeld(Vec2 cell) const {
    const BaseItem *item = board_->getItem(cell);
    // A belt counts only under a cell that has an item; an empty cell is never held.
    return item && (item->getLockedByBoost() || board_->getMovingPoint().contains(cell));
}

bool GameLayer::onTouchBegan(const Touch &touch) {
    if (!board_) return false;
    const int state = board_->getStateMachine()->getCurState();
    if (state == StateCheckGameResult && board_->getIsScrollingMap()) return false;

    // Noted before the booster is tried, as the moves and the lifting that follow go by it.
    touchCell_ = board_->getTouchedTilePos(touch);
    // A touch the booster did not use goes on. With moves left and no win it ends in true, which
    // keeps the move events coming that dragGlove needs; nothing is selected, since
    // StateSelectPower is not playable.
    if (state == StateSelectPower && touchWithBooster(touchCell_)) return false;

    const bool asksForTap = tutorial_ && tutorial_->getGestureType() == LevelTutorial::TapGesture;
    if (state != StateSelectPower && asksForTap && tutorial_->hasEnoughTouch()) {
        const std::vector<int> areas = tutorial_->getOpenAreaTypes();
        // A tap in the booster area does not complete the step here; onBoosterUsed does that once
        // the booster has really worked.
        if (!areas.empty() && areas[0] != LevelTutorial::BoosterArea) markTutorialActionDone();
    }

    const WinConditionManager *goals = WinConditionManager::instance();
    if (goals->getRestStep() == 0 || goals->isWin()) return false;
    if (tutorial_ && !asksForTap) return true; // its swap is made by a drag
    if (std::ranges::count(PlayableStates, state)) tryToSelectItem(touchCell_);
    return true;
}

// True when the touch is spent.
bool GameLayer::touchWithBooster(Vec2 cell) {
    board_->setUsedPower(false);
    if (!board_->getItem(cell)) {
        // The message is for a cell of the board that holds no item. Outside the tiles the touch
        // stays silent.
        if (board_->getTile(cell)) PopupMessage::show(GameTextModel::instance()->getText("power_invalid_target"));
        return false;
    }
    const int booster = boosterBar_->getChoosePowerID();
    // No booster is chosen, yet the touch counts as spent and so selects nothing.
    if (booster == -1) return true;
    // Nothing is recorded, and neither the help nor the tutorial moves on, until the bar accepts
    // the cell.
    if (!boosterBar_->usePower(booster, cell, false, true)) return false;
    getPowerBoardController()->recordUsePowerInfo(booster, cell);
    onBoosterUsed();
    if (isBoost(board_->getItem(selectedCell_))) selectedCell_ = NoCell;
    return true;
}

void GameLayer::onBoosterUsed() {
    removePowerSelectingLayer();
    if (tutorial_) markTutorialActionDone();
    BoardPlayModel::instance()->setHasUsedDisposePower(true);
    board_->setUsedPower(true);
}

void GameLayer::tryToSelectItem(Vec2 cell) {
    BaseItem *item = board_->getItem(cell);
    // Touching the selected piece again changes nothing, so the selection is still there when
    // onTouchEnded asks for it.
    if (!item || isHeld(cell) || cell == selectedCell_) return;
    // The first piece stays selected, because onTouchEnded needs it as the start of the swap.
    if (selectedCell_ != NoCell && Match3Helper::isAdjacentTilePos(selectedCell_, cell)) {
        letBoostsGo(); // the swap comes when the finger leaves
        return;
    }
    // A piece that can't be swapped only shows its reaction, and the earlier selection stays.
    if (!item->canBeSwapped()) return item->onItemTouched();
    item->showSelectStatus();
    selectedCell_ = cell;
    letBoostsGo();
}

void GameLayer::onTouchMoved(const Touch &touch) {
    if (!board_) return;
    const int state = board_->getStateMachine()->getCurState();
    if (state == StateCheckGameResult && board_->getIsScrollingMap()) return;
    const Vec2 place = cellCentreInWorld(board_->getTouchedTilePos(touch)); // the border of two cells is in both areas
    if (tutorial_ &&
        std::ranges::none_of(tutorial_->getTouchableArea(), [place](Rect area) { return area.contains(place); }))
        return;

    if (state == StateSelectPower) return dragGlove(touch);
    if (std::ranges::count(PlayableStates, state) == 0) {
        // A drag that runs into a busy state is forgotten. The same finger can't swap when play
        // resumes; it has to be put down again.
        touchCell_ = NoCell;
        return;
    }
    if (!mayPlay() || touchCell_ == NoCell) return;
    movedCell_ = board_->getTouchedTilePos(touch);
    // Once the board is in StateSwap, the next move event of this drag clears touchCell_ above, so
    // one drag does not swap twice.
    if (Match3Helper::isAdjacentTilePos(touchCell_, movedCell_)) exchangeAdjacentBaseItem(touchCell_, movedCell_);
}

void GameLayer::dragGlove(const Touch &touch) {
    const int glove = BoosterBar::GloveId;
    if (boosterBar_->getChoosePowerID() != glove) return;
    // Tried anew at each move event with the cell now under the finger, until the bar accepts one.
    if (!boosterBar_->usePower(glove, board_->getTouchedTilePos(touch), false, true)) return;
    onBoosterUsed();
    // With both cells cleared, lifting the finger after the glove does nothing more.
    selectedCell_ = touchCell_ = NoCell;
}

void GameLayer::onTouchEnded(const Touch &) {
    // Cleared before the tests, so the next touch starts fresh even when this one leads to
    // nothing.
    const Vec2 cell = std::exchange(touchCell_, NoCell);
    if (!board_ || selectedCell_ == NoCell || !mayPlay()) return;
    // Asked before adjacency: a boost under the finger fires even if it lies next to the selected
    // piece. A single tap is enough, as onTouchBegan has just selected it.
    if (isBoost(board_->getItem(cell))) return fireBoost(cell);
    if (!Match3Helper::isAdjacentTilePos(selectedCell_, cell)) return;
    board_->hideSelectedTile();
    // The cells are passed by value on purpose: stopBloomStatus resets selectedCell_ during the
    // call, and a reference would turn into NoCell.
    exchangeAdjacentBaseItem(selectedCell_, cell);
}

void GameLayer::fireBoost(Vec2 cell) {
    // The item is used untested after isHeld, so callers must have made sure that a boost lies in
    // the cell.
    if (isHeld(cell) || board_->getItem(cell)->isFalling()) return;
    board_->hideSelectedTile();
    // Start and end are the same cell, as nothing changes places; the board goes to
    // StatePreparation and not to StateSwap.
    board_->setLastMoveSrcPoint(cell);
    board_->setLastMoveDestPoint(cell);
    stopBloomStatus();
    board_->stopPrompt();
    BoardHooks::run(BoardMoment::SuperItemsArm);
    board_->getStateMachine()->setState(StatePreparation);
}

bool GameLayer::canExchange(Vec2 from, Vec2 to) const {
    // One of the two cells may be empty, so a piece can be moved into a gap, but there must be
    // something to move.
    if (!board_->getItem(from) && !board_->getItem(to)) return false;
    for (Vec2 cell : {from, to}) {
        const BaseTile *tile = board_->getTile(cell);
        if (!tile || !tile->isFreeSpace()) return false;
        if (const BaseItem *item = tile->getItem(); item && (!item->canBeSwapped() || isHeld(cell))) return false;
        if (!DropLockItemManager::getInstance()->isAllowDrop(cell)) return false;
    }
    // Both cells may be fine and still be parted by an edge between them.
    return !board_->hasEdgeBetween(from, to);
}

void GameLayer::exchangeAdjacentBaseItem(Vec2 from, Vec2 to) {
    stopBloomStatus();
    if (!canExchange(from, to)) {
        playInvalidMoveAnimation(from, to);
        // Ends the drag, or each further move event would play the nudge again.
        touchCell_ = NoCell;
        return;
    }
    board_->hideSelectedTile();
    for (Vec2 cell : {from, to})
        if (const BaseItem *item = board_->getItem(cell); item && item->isFalling()) return;

    board_->setLastMoveSrcPoint(from);
    board_->setLastMoveDestPoint(to);
    // The boosts are armed before the state changes, so the new state already finds them armed.
    BoardHooks::run(BoardMoment::SuperItemsArm);
    board_->getStateMachine()->setState(StateSwap);
    if (isTutorialSwap()) markTutorialActionDone();
}

void GameLayer::playInvalidMoveAnimation(Vec2 from, Vec2 to) {
    BaseItem *item = board_ ? board_->getItem(from) : nullptr;
    if (!item || !item->canBeSwapped()) return;
    board_->hideSelectedTile();
    // Rows count downwards while the screen's y grows upwards, hence the turned difference. From
    // (3, 4) to (3, 3) gives (0, 1), a nudge of 0.15 of a cell upwards.
    const Vec2 way = Vec2(to.x - from.x, from.y - to.y) * (CellSize * NudgePart);
    item->runAction(act::sequence(
        {act::easeOut(act::moveBy(NudgeTime, way), 0.5f), act::easeIn(act::moveBy(NudgeTime, -way), 0.5f)}));
}

void GameLayer::markTutorialActionDone() {
    // The tutorial is only made invisible. It stays in place until onTutorialStable sees the flag
    // and moves it on, so tutorial_ must be set here.
    tutorial_->setOpacity(0);
    setStateTutorial(true);
}

void GameLayer::stopBloomStatus() {
    // Goes through the whole window and not just selectedCell_, so a glow left on another piece
    // ends too.
    for (Vec2 cell : WindowCells)
        if (BaseItem *item = board_->getItem(cell)) item->stopSelectStatus();
    selectedCell_ = NoCell;
}

void GameLayer::clearSelectedStatus() {
    // The cells are reset even when the board is gone.
    touchCell_ = movedCell_ = selectedCell_ = NoCell;
    if (board_) board_->hideSelectedTile();
}

void GameLayer::clearBoostItemSeletedStatus(Vec2 cell) {
    if (board_ && cell == selectedCell_ && isBoost(board_->getItem(cell))) clearSelectedStatus();
}

// An older way to select, by the glow; pieces react as soon as they are touched.

void GameLayer::showBloomStatus(Vec2 cell) {
    BaseItem *item = board_->getItem(cell);
    if (!item || isHeld(cell)) return;
    letBoostsGo();
    // The sound comes before the test for the glow, so it is heard even if the piece can't be
    // selected.
    if (item->getItemCode() == SuslikCode) SoundModel::instance()->playEffect("Music/Effect/TouchJelly.mp3");
    if (!canShowBloomStatus(item)) return;
    // A second tap on the same piece takes the selection back.
    if (cell == selectedCell_) return stopBloomStatus();
    if (Match3Helper::isAdjacentTilePos(selectedCell_, cell)) return exchangeAdjacentBaseItem(selectedCell_, cell);
    stopBloomStatus();
    item->showSelectStatus();
    selectedCell_ = cell;
}

void GameLayer::checkSuperItem(Vec2 cell, bool &goesOn) {
    const BaseItem *item = board_->getItem(cell);
    if (!isBoost(item) || isHeld(cell)) return;
    const bool isSecondTap = cell == selectedCell_;
    // A first tap only selects. A rainbow does not fire on the second tap either: showBloomStatus
    // then deselects it.
    if (!isSecondTap || item->getItemCode() == RainbowBoost) return showBloomStatus(cell);
    fireBoost(cell);
    // Written only after fireBoost was called, so the caller must set it to true beforehand.
    goesOn = false;
}
