/*
 * Registers the maker for PieceType with ItemPool and two board checks, for FallHeld and
 * ActsAtRest, with BoardHooks.
 */
#include "Items/Enrol.h"

#include "Board/BoardHooks.h"
#include "Board/ItemPool.h"
#include "Items/BaseAirItem.h"
#include "Items/NearBreak.h"
#include "Items/NormalItem.h"

void enrolItems() {
    ItemPool::enrol<NormalItem>(PieceType);
    BoardHooks::ask(BoardMoment::FallHeld, NearBreakable::anyIsHit);
    BoardHooks::ask(BoardMoment::ActsAtRest, BaseAirItem::isOnLevel);
}
