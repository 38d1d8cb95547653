/*
 * Turns two taps into a swap of neighbouring items. The first tap is kept in first_ and shown by a
 * selected tile and a prompt. A second tap beside it either starts the swap or, when the two can't
 * trade places, drops the booster. The swap runs from a delayed call, so that the items change
 * places when the hand grabs them, and the board's state machine goes on to matching only after
 * that.
 */
#include "Boosters/GloveGamePower.h"

#include "Blockers/Buried/GingerItem.h"
#include "Board/Board.h"
#include "Board/BoardStateMachine.h"
#include "Board/LevelStage.h"
#include "Boosters/GamePowerBoard.h"
#include "Engine/Show.h"
#include "Items/DroppableItem.h"
#include "Match/ItemDisposeHelper.h"
#include "Match/Match3Helper.h"
#include "Scene/GameLayer.h"
#include "Tiles/BaseSuperItem.h"
#include "platform/action/Actions.h"

#include <utility>

namespace {

// These delays interlock with GrabTime: the items swap at 0.7 s, the hand arrives at 0.9 s, and at
// 1.1 s it lets go while matching starts. Changing one means checking the others.
constexpr float MoveTime = 0.2f, MatchTime = 1.1f, LetGoTime = 0.7f, CollectTime = 0.4f;
constexpr int PromptZ = 9, HandZ = 50;
constexpr Vec2 HandPlace{30, -20};

void swapItems(Vec2 from, Vec2 to) {
    Board *board = Board::instance();
    if (!board) return;
    for (Vec2 cell : {from, to})
        if (auto *item = dynamic_cast<DroppableItem *>(board->getItem(cell))) item->setKeyPoint(cell);
    board->swapItem(from, to);
    board->setLastMoveSrcPoint(from);
    board->setLastMoveDestPoint(to);
    for (Vec2 cell : {from, to}) {
        const RefPtr<BaseItem> item = board->getItem(cell);
        if (auto *boost = dynamic_cast<BaseSuperItem *>(item.get())) boost->stopSelectStatus();
        // Capturing item holds a reference, which keeps the raw ginger pointer valid until the
        // delayed check.
        if (auto *ginger = dynamic_cast<GingerItem *>(item.get()))
            ItemDisposeHelper::getInstance()->insert(CollectTime, [item, ginger] { ginger->checkGingerPosition(); });
    }
}

} // namespace

bool GloveGamePower::init() { return BaseGamePower::init(BoosterBar::GloveId); }

bool GloveGamePower::canUsePowerOnItem(const BaseItem *item) const {
    return item && !item->isFalling() && item->canBeSwapped();
}

bool GloveGamePower::usePower(Vec2 cell, bool freeUse, bool) {
    const Board *board = Board::instance();
    if (!board || cell == first_) return false;
    const bool fits = canUsePowerOnItem(board->getItem(cell));
    // A fitting tap away from the first cell starts the choice over. If nothing there can be
    // swapped, the earlier choice stays.
    if (first_ == NoCell || !Match3Helper::isAdjacentTilePos(first_, cell)) {
        if (fits) chooseFirst(cell);
        return false;
    }
    if (!fits || board->hasEdgeBetween(first_, cell)) {
        cancelAndMove(cell);
        return false;
    }
    startSwap(cell, freeUse);
    if (!freeUse) updatePowerNum(1);
    return true;
}

void GloveGamePower::showHand(Node *parent, Vec2 from, Vec2 to) {
    Skeleton *hand = addSkeleton(parent, "Powers/shoutao", {from + HandPlace, 1, HandZ});
    if (!hand) return;
    hand->play(0, "shoutao_1", false);
    hand->queue(0, "shoutao_2", true);
    hand->runAction(act::sequence({act::wait(GrabTime), act::moveTo(MoveTime, to + HandPlace), act::wait(MoveTime),
                                   act::call([hand] { hand->play(0, "shoutao_3", false); }), act::fadeOut(LetGoTime),
                                   act::removeSelf()}));
}

void GloveGamePower::chooseFirst(Vec2 cell) {
    // Has to come before first_ is set, because it resets it to NoCell.
    clear();
    first_ = cell;
    Board *board = Board::instance();
    board->showSelectedTile(cell);
    std::vector<Vec2> cells;
    for (Vec2 step : {ToLeft, Above, ToRight, Below})
        if (canUsePowerOnItem(board->getItem(cell + step)) && !board->hasEdgeBetween(cell, cell + step))
            cells.push_back(cell + step);
    prompt_ = MatchHintFrame::create(cells, cell, NoCell, true);
    if (prompt_) board->addChild(prompt_, PromptZ);
}

void GloveGamePower::clear() {
    if (const auto prompt = std::exchange(prompt_, nullptr)) prompt->removeFromParent();
    if (Board *board = Board::instance(); board && first_ != NoCell) board->hideSelectedTile();
    first_ = NoCell;
}

void GloveGamePower::cancelAndMove(Vec2 cell) {
    GameLayer *level = GameLayer::instance();
    if (level) level->playInvalidMoveAnimation(first_, cell);
    if (GamePowerBoard *powers = bar()) powers->getPowerBoardController()->unChoosePower();
    if (level) level->clearSelectedStatus();
}

void GloveGamePower::startSwap(Vec2 second, bool freeUse) {
    // Copied because clear() wipes first_, while the hand and the delayed swap still need it.
    const Vec2 first = first_;
    clear();
    if (GameLayer *level = GameLayer::instance()) level->clearSelectedStatus();
    showHand(LevelStage::instance().getNode(), cellCentreInWorld(first), cellCentreInWorld(second));
    // Charging waits for the same moment as the swap. The reference in self keeps the booster
    // alive until then.
    ItemDisposeHelper::getInstance()->insert(GrabTime, [self = RefPtr<GloveGamePower>(this), first, second, freeUse] {
        self->charge(freeUse);
        swapItems(first, second);
    });
    BoardStateMachine *states = Board::instance()->getStateMachine();
    states->setState(StateUsePower);
    states->setStateWithDelay(StateMatchPattern, MatchTime);
}
