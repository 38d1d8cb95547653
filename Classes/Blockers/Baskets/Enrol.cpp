/*
 * Registers the basket and tree items with the pool under their types, and ties two static
 * functions to moments of the board.
 */
#include "Blockers/Enrol.h"

#include "Blockers/Baskets/BalloonBasketItem.h"
#include "Blockers/Baskets/FruitBasketItem.h"
#include "Blockers/Baskets/FruitItem.h"
#include "Blockers/Baskets/SmoothieItem.h"
#include "Blockers/Baskets/TreeItem.h"
#include "Board/BoardHooks.h"
#include "Board/ItemPool.h"

void enrolBaskets() {
    ItemPool::enrol<BalloonBasketItem>(BalloonBasketType);
    ItemPool::enrol<FruitBasketItem>(FruitBasketType);
    ItemPool::enrol<FruitItem>(FruitType);
    ItemPool::enrol<SmoothieItem>(SmoothieType);
    ItemPool::enrol<TreeItem>(TreeType);
    // The count is static and outlives a board, so one left over from an unfinished game would
    // still report baskets blowing up.
    BoardHooks::act(BoardMoment::BeforeGameStart, BalloonBasketItem::clearDisposingBalloonBasket);
    BoardHooks::enrol(BoardMoment::TreesRipen, TreeItem::onTreeItemsFruitRipe);
}
