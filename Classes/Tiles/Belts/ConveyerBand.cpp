/*
 * Lets each belt take one step per move of the player. checkConveyerBandMove puts the belts that
 * can carry their load into waiting_, and checkTimer retries them until their cells are quiet.
 * conveyerBandMove then starts a ConveyorBelt and hands it to the dispose queue, which calls
 * finish after the animation. finish settles the items, looks for matches and lets the board drop
 * again.
 */
#include "Tiles/Belts/ConveyerBand.h"

#include "App/SoundModel.h"
#include "Items/DroppableItem.h"
#include "Items/LargeItem.h"
#include "Level/BoardPlayModel.h"
#include "Level/TicketRule.h"
#include "Level/WinConditionManager.h"
#include "Match/AutoHitHelper.h"
#include "Match/DropCheckHelper.h"
#include "Match/ItemDisposeHelper.h"
#include "Tiles/BaseTile.h"
#include "Tiles/Belts/ConveyerBandView.h"
#include "Tiles/Belts/ConveyorBelt.h"
#include "Tiles/BoostItem.h"

#include <algorithm>
#include <utility>

namespace {

constexpr const char *Waiting = "waiting belts";
constexpr float AfterArrival = 0.05f;

ConveyorBeltRule *rule() { return BoardPlayModel::instance()->getConveyorBeltRule(); }

// Outside the window it would lose its load; what takes several cells it would tear apart, or part from its cover.
bool canCarry(Vec2 cell) {
    const Board *board = Board::instance();
    const TicketRule *tickets = BoardPlayModel::instance()->getTicketRule();
    // The window test comes first, so the board and the ticket matrix are asked only about cells
    // inside it. Tickets are stored by map cell, hence the conversion.
    return board && inWindow(cell) && !dynamic_cast<LargeItem *>(board->getItem(cell)) &&
           !(tickets && tickets->getTicketMatrix().at(board->windowToMap(cell)));
}

// Nothing falls, and nothing will: what might still reach an empty cell isn't there.
bool boardRests() {
    // Covers the whole map, not just the window, so an item falling outside the view also counts.
    const Matrix<int> &cells = BoardPlayModel::instance()->getTileCodes();
    if (DroppableItem::isDirty() || DropLockItemManager::getInstance()->lockPositionCount() > 0) return false;
    for (int x = 0; x < cells.columns(); ++x)
        for (int y = 0; y < cells.rows(); ++y) {
            const BaseTile *tile = Board::instance()->getMapTile(x, y);
            if (tile && tile->getItem() && tile->getItem()->isFalling()) return false;
        }
    return true;
}

bool isBusy(Vec2 cell) {
    const BaseTile *tile = Board::instance()->getTile(cell);
    const BaseItem *item = tile ? tile->getItem() : nullptr;
    // Any one of these holds the belt back: a special item's selection, a drop lock, an item held
    // by a boost or holding the belt itself, or a clearing under way.
    return (tile && tile->getSelectedBySpecileItem()) || !DropLockItemManager::getInstance()->isAllowDrop(cell) ||
           (item && (item->getLockedByBoost() || item->holdsBelt())) || AutoHitHelper::isDisposingPoint(cell);
}

} // namespace

ConveyerBand *ConveyerBand::create() { return createRef<ConveyerBand>(); }

bool ConveyerBand::init() {
    if (!rule()) return false;
    addChild(ConveyerBandView::create());
    return true;
}

void ConveyerBand::checkConveyerBandMove() {
    const int step = WinConditionManager::instance()->getRealStep();
    if (!rule() || rule()->getLastMoveStep() == step) return;
    // Noted before the belts are chosen: one that can't carry its load now misses this step and
    // isn't looked at again until the next.
    rule()->setLastMoveStep(step);
    for (const ConveyorBeltData &belt : rule()->getConveyorBelts()) {
        const int id = belt.getConveyorBeltID();
        // An expired pointer means the queue dropped the step without calling finish, so the belt
        // may start again.
        const bool isMoving = moving_.contains(id) && !moving_[id].expired();
        if (std::ranges::all_of(belt.getAllTilePos(), canCarry) && !isMoving &&
            std::ranges::find(waiting_, id) == waiting_.end())
            waiting_.push_back(id);
    }
    checkTimer();
}

void ConveyerBand::checkTimer() {
    // The loop below uses the rule, so the list has to be empty when there is none.
    if (!rule() || !Board::instance()) waiting_.clear(); // the level is being left
    // The old list is taken out because the loop refills waiting_. From 1, 2, 3 with only 2 ready,
    // 1 and 3 remain; an id without a belt is dropped.
    for (int id : std::exchange(waiting_, {})) {
        const ConveyorBeltData *belt = rule()->getBeltDataByID(id);
        if (belt && canConveyerBandMove(*belt))
            conveyerBandMove(*belt);
        else if (belt)
            waiting_.push_back(id);
    }
    if (waiting_.empty())
        unschedule(Waiting);
    else
        schedule(Waiting, [this](float) { checkTimer(); });
}

bool ConveyerBand::canConveyerBandMove(const ConveyorBeltData &belt) {
    if (BoostItem::hasBombAndNotTakeOffPlanes()) return false;
    const CellSet cells = belt.getAllTilePos();
    if (std::ranges::any_of(cells, isBusy)) return false;
    // Cleared once for the whole round, not between cells.
    DropCheckHelper::clearCheckedPoints();
    // A cell that never becomes stable would hold the belt for good, so a board at rest is enough
    // too. That scan of the map runs only if some cell isn't stable.
    return std::ranges::all_of(cells, [](Vec2 cell) { return DropCheckHelper::isStableTile(cell, false); }) ||
           boardRests();
}

void ConveyerBand::conveyerBandMove(const ConveyorBeltData &belt) {
    const auto step = std::make_shared<ConveyorBelt>(belt);
    const int id = belt.getConveyorBeltID();
    // Only a weak pointer is kept here; the queued callback owns the step and also keeps this node
    // alive until finish has run.
    moving_[id] = step;
    SoundModel::instance()->playEffectWithMinDurationLimit("Music/Effect/belt_muc.mp3", 100);
    ItemDisposeHelper::getInstance()->insert(
        step->start() + AfterArrival, [self = RefPtr<ConveyerBand>(this), id, step] { self->finish(id, *step); });
}

void ConveyerBand::finish(int id, ConveyorBelt &step) {
    // Removed first, so that getMovingPoint no longer reports these cells while matches and drops
    // are worked out.
    moving_.erase(id);
    step.arrive();
    Board *board = Board::instance();
    if (!board) return;
    const CellSet cells = step.getBelt().getAllTilePos();
    for (Vec2 cell : cells) {
        // The reference is held because a match may take the item off the board before its drop
        // status is cleared.
        const RefPtr<DroppableItem> item = dynamic_cast<DroppableItem *>(board->getItem(cell));
        if (!item) continue;
        if (DropCheckHelper::isStableTile(cell, true)) board->tryToMatchPatternByPosition(cell);
        item->clearMyDropStatus();
    }
    for (Vec2 cell : cells) board->tryToDrop(0, cell); // last: it holds the cell until the queue runs
}

CellSet ConveyerBand::getMovingPoint() const {
    CellSet cells;
    for (const auto &[id, moving] : moving_)
        if (const auto step = moving.lock()) cells.merge(step->getBelt().getAllTilePos());
    return cells;
}
