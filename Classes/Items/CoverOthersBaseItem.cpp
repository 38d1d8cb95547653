/*
 * Lays an item over what a cell holds and later gives the cell back: coverItem hands the hidden
 * item to the new cover, and displayBottomItem returns it, tells it that it is free and asks the
 * board to drop.
 */
#include "Items/CoverOthersBaseItem.h"

#include "App/Utils.h"
#include "Board/Board.h"
#include "Board/ItemPool.h"
#include "Items/LargeItem.h"
#include "Level/BoardPlayModel.h"
#include "Tiles/BaseTile.h"

BaseItem *coverItem(BaseTile *mapCell, int code) {
    Board *board = Board::instance();
    if (!board || !mapCell) return nullptr;
    const RefPtr<BaseItem> hidden = mapCell->getItem();
    if (dynamic_cast<LargeItem *>(hidden.get())) return nullptr; // it would leave together with its cover
    BaseItem *cover = ItemPool::instance()->createItem(code, nullptr, hidden);
    if (!cover) return nullptr;
    cover->setPosition(
        tile2OrdinaryPos(mapCell->getPoint(), BoardPlayModel::instance()->getItemCodes().rows(), getTileEdgePixel()));
    board->addChild(cover);
    mapCell->attachItem(cover);
    return cover;
}

void CoverOthersBaseItem::displayBottomItem() {
    if (BaseItem *freed = replaceByBottomItem()) freed->onFreed(FreedFrom::Cover);
    // Asked for even when nothing was hidden, since the cell can then take a refill.
    if (Board *board = tile_ ? Board::instance() : nullptr) board->tryToDrop(0, tile_->getPoint());
}
