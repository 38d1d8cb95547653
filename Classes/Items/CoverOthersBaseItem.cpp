#include "Items/CoverOthersBaseItem.h"

#include "Board/Board.h"
#include "Tiles/BaseTile.h"

void CoverOthersBaseItem::displayBottomItem() {
    if (BaseItem *freed = replaceByBottomItem()) freed->onFreed(FreedFrom::Cover);
    if (Board *board = tile_ ? Board::instance() : nullptr) board->tryToDrop(0, tile_->getPoint());
}
