/*
 * Locks the cells of a match against dropping, and after the given time unlocks them and tries
 * each for a match until one succeeds.
 */
#include "Blockers/Covers/HeldMatch.h"

#include "Board/Board.h"
#include "Match/DropLockItemManager.h"
#include "Match/ItemDisposeHelper.h"

#include <algorithm>
#include <memory>

void holdMatch(const std::vector<Vec2> &cells, float seconds) {
    auto locks = std::make_shared<std::vector<std::unique_ptr<DropLock>>>();
    for (Vec2 cell : cells) locks->push_back(std::make_unique<DropLock>(cell));
    ItemDisposeHelper::getInstance()->insert(seconds, [locks, cells] {
        locks->clear();
        Board *board = Board::instance();
        if (!board) return;
        const bool isCleared =
            std::ranges::any_of(cells, [board](Vec2 cell) { return board->tryToMatchPatternByPosition(cell); });
        // If no cell matched, the pieces fall on; front() needs cells to hold at least one.
        if (!isCleared) board->tryToDrop(0, cells.front());
    });
}
