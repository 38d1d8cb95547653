/*
 * Records which cell's clearing set off which, as trees laid over one flat array with an entry for
 * each window cell. addChain joins two cells by writing both directions of the link; the queries
 * then walk up through the parents or down through the children. The visited flag, set by
 * setAsVisited or addChain, bars a cell from becoming a child but not from being a parent.
 * clearAll empties the trees and the flags together.
 */
#include "Match/DisposeChainModel.h"

#include "App/ItemCodes.h"
#include "Board/Board.h"
#include "Tiles/BaseTile.h"

#include <algorithm>

namespace {

bool isStorm(Vec2 cell) {
    const Board *board = Board::instance();
    const BaseTile *tile = board ? board->getTile(cell) : nullptr;
    return tile && tile->getTileCode() == StormTile;
}
} // namespace

DisposeChainModel::DisposeChainModel() : links_(WindowCells.size()) {}

const DisposeChainData *DisposeChainModel::getDisposeChainData(Vec2 cell) const {
    // The cells lie column by column: (2, 3) is at 2 * WindowSize + 3.
    return inWindow(cell) ? &links_[std::size_t(cell.x) * WindowSize + std::size_t(cell.y)] : nullptr;
}

DisposeChainData *DisposeChainModel::linkAt(Vec2 cell) {
    return const_cast<DisposeChainData *>(getDisposeChainData(cell));
}

void DisposeChainModel::clearAll() { links_.assign(WindowCells.size(), {}); }

void DisposeChainModel::setAsVisited(Vec2 cell) {
    if (DisposeChainData *link = linkAt(cell)) link->visited = true;
}

bool DisposeChainModel::isAlreadyVisited(Vec2 cell) const {
    const DisposeChainData *link = getDisposeChainData(cell);
    return link && link->visited;
}

bool DisposeChainModel::addChain(Vec2 parent, Vec2 child) {
    DisposeChainData *above = linkAt(parent), *below = linkAt(child);
    // A child that already has the parent somewhere below it is refused. This keeps the trees free
    // of loops, and without it the recursive walks and the climb in checkHasStormParent might not
    // end.
    if (!above || !below || above == below || below->visited || checkIsChild(child, parent)) return false;
    below->visited = true;
    below->parent = parent;
    above->children.push_back(child);
    return true;
}

bool DisposeChainModel::checkIsChild(Vec2 parent, Vec2 cell) const {
    const DisposeChainData *link = getDisposeChainData(parent);
    return link && parent != cell && std::any_of(link->children.begin(), link->children.end(), [&](Vec2 child) {
               return child == cell || checkIsChild(child, cell);
           });
}

bool DisposeChainModel::checkHasCommonParent(Vec2 a, Vec2 b) const {
    // Two cells without a parent both give NoCell, which must not count as a shared one.
    return getParentPoint(a) != NoCell && getParentPoint(a) == getParentPoint(b);
}

int DisposeChainModel::getStormChainNum(Vec2 cell) const {
    const DisposeChainData *link = getDisposeChainData(cell);
    if (!link || link->children.empty()) return 0;
    int longest = 0;
    for (Vec2 child : link->children) longest = std::max(longest, getStormChainNum(child));
    // A cell that set off nothing counts 0, even on a storm tile. For storm, plain, storm, leaf in
    // a row, the values from the leaf upwards are 0, 1, 1, 2.
    return longest + isStorm(cell);
}

bool DisposeChainModel::checkHasStormParent(Vec2 cell) const {
    for (Vec2 parent = getParentPoint(cell); parent != NoCell; parent = getParentPoint(parent))
        if (isStorm(parent)) return true;
    return false;
}

Vec2 DisposeChainModel::getParentPoint(Vec2 cell) const {
    const DisposeChainData *link = getDisposeChainData(cell);
    return link ? link->parent : NoCell;
}
