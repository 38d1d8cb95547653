/*
 * Carries one use of a power from the chosen cell to its effect: usePower checks the target, then
 * the stock, puts the board in StateUsePower and queues strike, which runs after the animation's
 * seconds and sends the board on.
 */
#include "Boosters/TargetGamePower.h"

#include "Board/Board.h"
#include "Board/BoardStateMachine.h"
#include "Engine/PopupMessage.h"
#include "Items/BaseItem.h"
#include "Match/ItemDisposeHelper.h"
#include "Scene/WindowParts.h"
#include "Tiles/BaseTile.h"

bool TargetGamePower::usePower(Vec2 cell, bool freeUse, bool stockCheck) {
    const Board *board = Board::instance();
    const RefPtr<BaseItem> item = board ? board->getItem(cell) : nullptr;
    if (!canUsePowerOnItem(item)) {
        PopupMessage::show(gameText("power_invalid_target"));
        return false;
    }
    if (!hasStock(freeUse, stockCheck)) return false;
    board->getStateMachine()->setState(StateUsePower);
    onTraverse(cell);
    // The queued call holds the power and the item by reference, so both outlast the wait.
    ItemDisposeHelper::getInstance()->insert(playAnimation(*item, freeUse), [self = RefPtr<TargetGamePower>(this), item,
                                                                             freeUse] { self->strike(item, freeUse); });
    if (!freeUse) updatePowerNum(1);
    return true;
}

void TargetGamePower::strike(const RefPtr<BaseItem> &item, bool freeUse) {
    const Board *board = Board::instance();
    if (!board) return;
    const RefPtr<BaseTile> tile = item->getTile();
    float seconds = 0;
    // The power is charged only if the item still sits on its tile. The strike goes to the tile's
    // present point, not the cell first chosen; a lost target sends the board on after 0 seconds.
    if (tile && tile->getItem() == item) {
        charge(freeUse);
        seconds = use(*item, tile->getPoint());
    } else {
        updatePowerNum();
    }
    // A fall that the cleared items start takes over from here; some start none.
    board->getStateMachine()->setStateWithDelay(StateDisposeAllPatterns, seconds);
}
