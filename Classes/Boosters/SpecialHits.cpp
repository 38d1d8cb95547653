/*
 * Changes a struck chocolate's colour through its own reaction to a neighbour, and swaps a small
 * item for a plain piece.
 */
#include "Boosters/SpecialHits.h"

#include "Blockers/Layers/ChocolateItem.h"
#include "Board/Board.h"
#include "Board/ItemPool.h"
#include "Tiles/BaseTile.h"

float recolourChocolate(BaseItem &item) {
    auto *chocolate = dynamic_cast<ChocolateItem *>(&item);
    return chocolate ? chocolate->onNearByDispose(ChocolateItem::getRandomColor(NoCell), true, Board::instance()) : 0;
}

void mergeSmallItem(const BaseItem &item) {
    const BaseTile *tile = item.getTile();
    // The last digit of the code is the colour: 23 gives piece 3.
    BaseItem *piece = ItemPool::instance()->createItem(item.getItemCode() % 10);
    if (tile && piece) Board::instance()->changeItem(tile->getX(), tile->getY(), piece);
}
