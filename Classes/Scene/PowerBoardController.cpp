/*
 * Passes booster requests on to the level's bar and keeps the board's state in step with them.
 * choosePower makes the board wait in StateSelectPower, and unChoosePower brings it back to
 * StateStable, so the two belong together. While no bar is set, requests do nothing and answer
 * false or null.
 */
#include "Scene/PowerBoardController.h"

#include "Board/Board.h"
#include "Board/BoardStateMachine.h"
#include "Scene/GameLayer.h"

namespace {
void enter(int state) {
    // Without a board the change of state is skipped.
    if (const Board *board = Board::instance()) board->getStateMachine()->setState(state);
}
} // namespace

PowerBoardController *PowerBoardController::create() { return createRef<PowerBoardController>(); }

bool PowerBoardController::init() {
    bar_ = nullptr;
    return true;
}

void PowerBoardController::choosePower(int id) {
    if (!bar_) return;
    bar_->choosePower(id);
    enter(StateSelectPower);
}

void PowerBoardController::unChoosePower() {
    if (!bar_) return;
    bar_->unChoosePower();
    // The selecting layer is taken away before the board becomes stable again.
    if (GameLayer *level = GameLayer::instance()) level->removePowerSelectingLayer();
    enter(StateStable);
}

bool PowerBoardController::usePower(int id, bool freeUse, bool stockCheck) {
    return bar_ && bar_->usePower(id, freeUse, stockCheck);
}

bool PowerBoardController::usePower(int id, Vec2 cell, bool freeUse, bool stockCheck) {
    return bar_ && bar_->usePower(id, cell, freeUse, stockCheck);
}

bool PowerBoardController::usePower(int id, int x, int y, bool freeUse, bool stockCheck) {
    // The cell travels as a vector of floats from here on.
    return usePower(id, Vec2(float(x), float(y)), freeUse, stockCheck);
}

bool PowerBoardController::changeTmpPowerNum(int id, int change) { return bar_ && bar_->changeTmpPowerNum(id, change); }

BaseGamePower *PowerBoardController::getGamePower(int id) const { return bar_ ? bar_->getGamePower(id) : nullptr; }
