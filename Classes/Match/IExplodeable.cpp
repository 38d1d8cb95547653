/*
 * Walks the visible cells and resets, or sets as exploding, the items that implement IExplodeable.
 */
#include "Match/IExplodeable.h"

#include "Board/Board.h"
#include "Items/BaseItem.h"

CellSet IExplodeable::s_rgBoosterTilePos, IExplodeable::s_rgBoosterTilePosForTime;

namespace {

// Without a board nothing is visited. An empty cell or an item of another class gives null in the
// cast and is passed over.
template <class Visit> void visitExploders(Visit visit) {
    const Board *board = Board::instance();
    if (!board) return;
    for (Vec2 cell : WindowCells)
        if (auto *exploder = dynamic_cast<IExplodeable *>(board->getItem(cell))) visit(*exploder);
}

} // namespace

void IExplodeable::clearAllExploders() {
    visitExploders([](IExplodeable &exploder) {
        s_rgBoosterTilePos.clear();
        s_rgBoosterTilePosForTime.clear();
        exploder.resetExplosion();
    });
}

void IExplodeable::setAllExpodeableExploding() {
    visitExploders([](IExplodeable &exploder) { exploder.setExploding(); });
}
