/*
 * Feeds cleared pieces to an absorbing item beside them. The first tryToAbsorbItem() of a match
 * chooses the item and keeps its cell in activeAbsorbItems, so that the match's other pieces go to
 * the same one, until resetActiveAbsorbItem() freezes it and empties the map. A piece without a
 * match is chosen for, fed and followed by the freeze in one call. Choosing also marks match or
 * piece with a type, which absorbItems() checks before it feeds.
 */
#include "Match/AbsorbItemHelper.h"

#include "App/ItemCodes.h"
#include "Board/Board.h"
#include "Items/NormalItem.h"
#include "Match/MatchPattern.h"
#include "Tiles/BaseTile.h"

#include <algorithm>
#include <map>

namespace {

// The cell of the item chosen for each match that is being cleared; NoCell when there is none.
std::map<const MatchPattern *, Vec2> activeAbsorbItems;

bool canBeAbsorbed(int color) { return (color >= 1 && color <= LastColor) || color == SuperPiece; }

AbsorbingItem *asAbsorbing(BaseItem *item) {
    // AbsorbingItem isn't a BaseItem, so only a dynamic_cast gets across; it gives null when the
    // item's class doesn't implement it.
    return item && item->getType() == PumpkinType ? dynamic_cast<AbsorbingItem *>(item) : nullptr;
}

// Of the cells, the item with the least room left; the first one on a tie.
template <class Cells> BaseItem *fullestAt(const Cells &cells) {
    const Board *board = Board::instance();
    if (!board) return nullptr;
    BaseItem *best = nullptr;
    int least = 10000;
    for (Vec2 cell : cells) {
        BaseItem *item = board->getItem(cell);
        const AbsorbingItem *absorbing = asAbsorbing(item);
        const int room = absorbing ? absorbing->getPumpkinCurrentCandyNum() : 0;
        // A room of 0 stands for a full item and for a cell without one. Of rooms 3, 0 and 1, the
        // item with 1 is taken.
        if (room <= 0 || room >= least) continue;
        best = item;
        least = room;
    }
    return best;
}

} // namespace

BaseItem *AbsorbItemHelper::activateAbsorbItem(MatchPattern *pattern) {
    if (!pattern || !canBeAbsorbed(pattern->getColor())) return nullptr;
    std::vector<Vec2> beside;
    for (Vec2 cell : WindowCells)
        if (pattern->getPointGroup().isAdjacent(cell)) beside.push_back(cell);
    BaseItem *item = fullestAt(beside);
    if (item) setAbsorbItemType(pattern, PumpkinType);
    return item;
}

BaseItem *AbsorbItemHelper::activateAbsorbItem(NormalItem *piece) {
    if (!piece || !piece->getTile() || !canBeAbsorbed(piece->getColor())) return nullptr;
    const Vec2 cell = piece->getTile()->getPoint();
    // This order settles a tie: left first, above last.
    BaseItem *item = fullestAt(std::array{cell + ToLeft, cell + ToRight, cell + Below, cell + Above});
    // Without this mark absorbItems() would return -1 for the chosen item.
    if (item) setAbsorbItemType(piece, PumpkinType);
    return item;
}

float AbsorbItemHelper::absorbItems(BaseItem *chosen, MatchPattern *pattern, NormalItem *piece) {
    const int type = pattern ? getAbsorbItemType(pattern) : getAbsorbItemType(piece);
    if (!chosen || type != PumpkinType) return -1;
    AbsorbingItem *absorbing = asAbsorbing(chosen);
    if (!absorbing) return 0;
    const float duration = absorbing->tryToFillPumpkinItem(pattern, piece);
    // A match has more pieces to come, so its freeze waits for resetActiveAbsorbItem(). A single
    // piece freezes the item at once and reports the longer of the two times.
    return pattern ? duration : std::max(duration, absorbing->freezePumpkinItem(duration));
}

float AbsorbItemHelper::tryToAbsorbItem(MatchPattern *pattern, NormalItem *piece) {
    const Board *board = Board::instance();
    if (!board || !pattern || !piece || !piece->getTile()) return -1;
    if (!pattern->getPointGroup().contain(piece->getTile()->getPoint())) return -1;
    // NoCell goes in first and stays when nothing is found, so the search runs once for a match
    // and not for each of its pieces.
    auto [entry, isNew] = activeAbsorbItems.emplace(pattern, NoCell);
    if (isNew)
        if (const BaseItem *chosen = activateAbsorbItem(pattern)) entry->second = chosen->getTile()->getPoint();
    // The item is looked up anew by its cell, so no pointer to it is kept between calls.
    return absorbItems(entry->second == NoCell ? nullptr : board->getItem(entry->second), pattern, piece);
}

float AbsorbItemHelper::tryToAbsorbItem(NormalItem *piece) {
    return absorbItems(activateAbsorbItem(piece), nullptr, piece);
}

float AbsorbItemHelper::resetActiveAbsorbItem(MatchPattern *pattern, float delay) {
    const auto entry = activeAbsorbItems.find(pattern);
    const Vec2 cell = entry == activeAbsorbItems.end() ? NoCell : entry->second;
    // Forgets every match, not just this one. The keys are plain pointers, and an entry left
    // behind could pass for a later match at the same address. The cell is copied out beforehand,
    // as the entry dies here.
    activeAbsorbItems.clear();
    const Board *board = Board::instance();
    AbsorbingItem *absorbing = board && cell != NoCell ? asAbsorbing(board->getItem(cell)) : nullptr;
    return absorbing ? absorbing->freezePumpkinItem(delay) : -1;
}

void AbsorbItemHelper::setAbsorbItemType(MatchPattern *pattern, int type) {
    const Board *board = Board::instance();
    if (!board || !pattern) return;
    for (Vec2 cell : pattern->getPointGroup().getPoints())
        if (auto *piece = dynamic_cast<NormalItem *>(board->getItem(cell)); piece && piece->getType() == PieceType)
            setAbsorbItemType(piece, type);
    // The match carries the type besides its pieces, and absorbItems() reads it from here when it
    // is given a match.
    pattern->setAbsorbItemType(type);
}

void AbsorbItemHelper::setAbsorbItemType(NormalItem *piece, int type) {
    if (piece) piece->setAbsorbItemType(type);
}

int AbsorbItemHelper::getAbsorbItemType(const MatchPattern *pattern) {
    return pattern ? pattern->getAbsorbItemType() : -1;
}

int AbsorbItemHelper::getAbsorbItemType(const NormalItem *piece) { return piece ? piece->getAbsorbItemType() : -1; }
