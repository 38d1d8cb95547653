/*
 * Brings an item to a cell in two steps: a timed wait on the board's queue, then the landing
 * itself. The wait owns both the cell's lock and a hold on the gate.
 */
#include "Blockers/Flight.h"

#include "Board/Board.h"
#include "Items/DroppableItem.h"
#include "Match/DropLockItemManager.h"
#include "Match/ItemDisposeHelper.h"

#include <memory>

void sendToCell(Vec2 cell, float seconds, const Gate &inTheAir, std::function<void()> land) {
    // Let go one after the other, the cell first: what lands may match, or fall on.
    auto lock = std::make_shared<std::unique_ptr<DropLock>>(std::make_unique<DropLock>(cell));
    ItemDisposeHelper::getInstance()->insert(seconds, [lock, hold = inTheAir.hold(), land = std::move(land)] {
        lock->reset();
        land();
    });
}

// Does nothing without a board or an item. The item must be in its cell before the match is tried,
// and the fall is tried only when no match came of it.
void landOn(Vec2 cell, BaseItem *item) {
    Board *board = Board::instance();
    if (!board || !item) return;
    board->changeItem(int(cell.x), int(cell.y), item);
    item->trytoBreakBottomItem();
    if (auto *piece = dynamic_cast<DroppableItem *>(item)) piece->onWrap();
    if (!board->tryToMatchPatternByPosition(cell)) board->tryToDrop(0, cell);
}
