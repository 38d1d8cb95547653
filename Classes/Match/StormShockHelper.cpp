/*
 * Marks the shakeable items around a cell as shocked by a storm, and tells how long the slowest of
 * them takes.
 */
#include "Match/StormShockHelper.h"

#include "App/ItemCodes.h"
#include "Board/Board.h"
#include "Items/BaseItem.h"

#include <algorithm>

namespace {

template <class Visit> void visitShakeable(Vec2 cell, Visit visit) {
    const Board *board = Board::instance();
    if (!board) return;
    for (Vec2 step : NearOffsets)
        if (BaseItem *item = board->getItem(cell + step); item && item->getIsStormShakeItem()) visit(*item);
}
} // namespace

void StormShockHelper::shockStormShockedItems(Vec2 cell, int color) {
    const Board *board = Board::instance();
    const BaseItem *cleared = board ? board->getItem(cell) : nullptr;
    // An empty cell, or an item that cannot be disposed of, sends no shock to its neighbours.
    if (!cleared || !cleared->canBeDisposed()) return;
    visitShakeable(cell, [&](BaseItem &item) {
        // Monsters of the given colour are passed over; other shakeable items are marked whatever
        // their colour.
        if (item.getType() != MonsterType || item.getColor() != color) item.setShockedByStorm(true);
    });
}

float StormShockHelper::getStormShockedDuring(Vec2 cell) {
    float longest = 0;
    visitShakeable(cell, [&](BaseItem &item) { longest = std::max(longest, item.getSpecialDisposedDuration()); });
    return longest;
}
