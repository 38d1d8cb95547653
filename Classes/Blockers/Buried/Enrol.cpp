/*
 * Makes gingers, piggy banks, tickets, treasures and clay known to the board, level and scene
 * code, which then need not name their classes. Gingers and piggy banks go into the item pool by
 * type, while tickets, treasures and clay are handed over as factory functions. The checks that
 * run between moves are hung on board moments, so this has to be called before play begins.
 */
#include "Blockers/Enrol.h"

#include "App/ItemTypes.h"
#include "Blockers/Buried/GingerItem.h"
#include "Blockers/Buried/PiggyBankItem.h"
#include "Blockers/Buried/TicketItem.h"
#include "Blockers/Buried/TreasureItem.h"
#include "Board/BoardEnrolment.h"
#include "Board/BoardHooks.h"
#include "Board/ItemPool.h"
#include "Level/LevelEnrolment.h"
#include "Scene/SceneEnrolment.h"

void enrolBuried() {
    ItemPool::enrol<GingerItem>(GingerType);
    BoardHooks::act(BoardMoment::PositionsChecked, GingerItem::checkAll);
    levelEnrolment().forgetSadGingers = GingerItem::forgetSad;
    sceneEnrolment().gingerMarkers = GingerCollectPosition::forWindow;

    ItemPool::enrol<PiggyBankItem>(PiggyBankType);
    BoardHooks::act(BoardMoment::BeforeGameStart, PiggyBankItem::clearChecking);
    BoardHooks::ask(BoardMoment::FallHeld, PiggyBankItem::isChecking);
    BoardHooks::enrol(BoardMoment::PiggyBanksLeave, PiggyBankItem::leaveWhenDone);

    boardEnrolment().ticket = TicketItem::create;
    boardEnrolment().treasure = TreasureItem::create;
    boardEnrolment().clay = [](int layers, int mapX, int mapY) { return ClayItem::create(layers, mapX, mapY); };
}
