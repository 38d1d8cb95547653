/*
 * Copies the board's window into plain cell facts, so that a search can test colours, goals and
 * walls without asking the board again. read goes through the cells that have a tile, fills in
 * their facts and walls, and marks the moving cells last. wallBetween answers from the copied
 * walls, so later changes to the board don't show.
 */
#include "Match/BoardSnapshot.h"

#include "App/ItemCodes.h"
#include "Board/Board.h"
#include "Items/BaseItem.h"
#include "Level/BoardPlayModel.h"
#include "Level/WinConditionManager.h"
#include "Tiles/BaseTile.h"
#include "Tiles/GridEdge.h"

namespace {

void readItem(const BaseItem &item, BoardSnapshot::CellFacts &facts) {
    facts.hasItem = true;
    facts.swappable = item.canBeSwapped();
    facts.disposable = item.canBeDisposed();
    facts.boost = item.getType() == BoostItemType;
    facts.itemColor = item.getColor();
    facts.itemCode = item.getItemCode();
    facts.goalPiece = WinConditionManager::instance()->getTargetIndex(TargetData::Item, facts.itemCode, true) != -1;
}
} // namespace

BoardSnapshot BoardSnapshot::read(const Board &board) {
    BoardSnapshot snapshot;
    snapshot.level = BoardPlayModel::instance()->getCurLevel();
    for (Vec2 point : WindowCells) {
        const BaseTile *tile = board.getTile(point);
        if (!tile) continue;
        const Cell cell = cellAt(point);
        CellFacts &facts = snapshot.cells[cell];
        facts.freeSpace = tile->isFreeSpace();
        if (const BaseItem *item = tile->getItem()) {
            readItem(*item, facts);
            // A falling piece keeps its facts but stays out of the colours, so it can't count
            // towards a line at a cell it is just passing.
            if (!item->isFalling()) snapshot.colors.set(cell, facts.color());
        }
        const Vec2 map = board.windowToMap(point);
        const auto wall = [&](int type) {
            return board.getMapGridEdge(int(map.x), int(map.y), type, GridEdge::AnyCode) != nullptr;
        };
        snapshot.wallAbove[cell] = wall(GridEdge::Horizontal);
        snapshot.wallLeft[cell] = wall(GridEdge::Vertical);
    }
    for (Vec2 point : board.getMovingPoint())
        if (inWindow(point)) snapshot.cells[cellAt(point)].moving = true;
    return snapshot;
}

bool BoardSnapshot::wallBetween(int a, int b) const {
    // Ordering the pair makes the answer the same both ways; a wall is stored with the lower or
    // right cell, which has the larger index.
    const auto [first, second] = std::minmax(a, b);
    return (second - first == StepDown && wallAbove[std::size_t(second)]) ||
           (second - first == StepRight && wallLeft[std::size_t(second)]);
}
