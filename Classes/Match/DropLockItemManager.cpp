/*
 * Keeps two kinds of hold: counted marks on cells, and items kept alive by a reference. Releasing
 * either sets DroppableItem's dirty flag. Plain marks must be paired with unmarks by their owner,
 * while a DropLock does this through its lifetime and compares level numbers to notice a clear in
 * between.
 */
#include "Match/DropLockItemManager.h"

#include "Board/Board.h"
#include "Items/DroppableItem.h"
#include "Match/ItemDisposeHelper.h"
#include "Tiles/BaseTile.h"

namespace {
// The next cell in the drop direction; NoCell when there is none.
Vec2 below(Vec2 cell) {
    const Board *board = Board::instance();
    const BaseTile *tile = board ? board->getTile(cell) : nullptr;
    const BaseTile *next = tile ? tile->getBottomTile() : nullptr;
    return next ? next->getPoint() : NoCell;
}
} // namespace

void DropLockItemManager::markAsNotAllowDrop(Vec2 cell) { ++marks_[cell]; }

void DropLockItemManager::unmarkNotAllowDrop(Vec2 cell) {
    auto mark = marks_.find(cell);
    if (mark == marks_.end()) return;
    // With two marks, the first unmark leaves the cell held and the second erases the entry. It
    // has to be erased at zero, because isAllowDrop only looks whether an entry exists.
    if (--mark->second < 1) marks_.erase(mark);
    DroppableItem::setDirty(true);
}

void DropLockItemManager::markAsNotAllowDropForSomeTime(Vec2 cell, float seconds) {
    markAsNotAllowDrop(cell);
    unmarkNotAllowDropAfterSomeTime(cell, seconds);
}

void DropLockItemManager::unmarkNotAllowDropAfterSomeTime(Vec2 cell, float seconds) {
    // This adds no mark; the cell must have been marked before.
    ItemDisposeHelper::getInstance()->unlockTileDropAfterSomeTime(seconds, cell);
}

void DropLockItemManager::markBelowAsNotAllowDrop(Vec2 cell) {
    if (Vec2 next = below(cell); next != NoCell) markAsNotAllowDrop(next);
}

void DropLockItemManager::unmarkBelowNotAllowDrop(Vec2 cell) {
    // The neighbour is looked up anew here, so this matches the earlier mark only while the bottom
    // link stays the same.
    if (Vec2 next = below(cell); next != NoCell) unmarkNotAllowDrop(next);
}

void DropLockItemManager::markBelowAsNotAllowDropForSomeTime(Vec2 cell, float seconds) {
    if (Vec2 next = below(cell); next != NoCell) markAsNotAllowDropForSomeTime(next, seconds);
}

void DropLockItemManager::unmarkBelowNotAllowDropAfterSomeTime(Vec2 cell, float seconds) {
    if (Vec2 next = below(cell); next != NoCell) unmarkNotAllowDropAfterSomeTime(next, seconds);
}

void DropLockItemManager::addLockItem(BaseItem *item) {
    // Items are not counted, unlike cells: adding one twice holds it once, and a single removal
    // frees it.
    if (item) items_.emplace(item, item);
}

void DropLockItemManager::removeLockItem(BaseItem *item) {
    if (items_.erase(item)) DroppableItem::setDirty(true);
}

bool DropLockItemManager::isLockItem(BaseItem *item) const {
    return items_.count(item) && item->getParent() && !item->isFalling();
}

int DropLockItemManager::lockItemCount() {
    // Counting also lets go of the items that have lost their parent.
    if (std::erase_if(items_, [](const auto &entry) { return !entry.first->getParent(); }))
        DroppableItem::setDirty(true);
    return static_cast<int>(items_.size());
}

void DropLockItemManager::clear() {
    afterDispose_ = false;
    marks_.clear();
    items_.clear();
    ++level_;
}

DropLock::DropLock(Vec2 cell) : cell_(cell), level_(DropLockItemManager::getInstance()->level_) {
    DropLockItemManager::getInstance()->markAsNotAllowDrop(cell);
}

DropLock::~DropLock() {
    DropLockItemManager *locks = DropLockItemManager::getInstance();
    // A guard made at level 3 does nothing after a clear has raised the number to 4, so a new mark
    // on the same cell stays.
    if (locks->level_ == level_) locks->unmarkNotAllowDrop(cell_);
}
