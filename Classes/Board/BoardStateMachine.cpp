/*
 * Moves the board from state to state: an id is looked up in a table, a fresh state object is made
 * for it, and its work runs at once. A delayed request waits as an action on this node and then
 * takes the same way in, so the checks in setState apply to both. States usually ask for their
 * successor from inside their own work, so entries can nest.
 */
#include "Board/BoardStateMachine.h"

#include "Board/Board.h"
#include "Board/BoardStates.h"
#include "Board/LevelStage.h"
#include "platform/action/Actions.h"

std::function<void(int)> BoardStateMachine::onStateEntered;

namespace {

struct Row {
    int id;
    BoardState *(*create)(Board *, int);
};

// A new state needs a row here. For an id without one, setState still records and reports it, but
// runs nothing and leaves a waiting request in place.
constexpr Row States[] = {
    {StateBeforeGameStart, BoardBeforeGameStartState::create},
    {StateStable, BoardStableState::create},
    {StatePrompt, BoardPromptState::create},
    {StateReshuffle, BoardReshuffleState::create},
    {StateReshuffleFail, BoardReshuffleFailState::create},
    {StateSwap, BoardSwapState::create},
    {StateRevertSwap, BoardRevertSwapState::create},
    {StatePreparation, BoardPreparationState::create},
    {StateMatchPattern, BoardMatchPatternState::create},
    {StatePreprocessOnePattern, BoardPreprocessOnePatternState::create},
    {StateDisposeOnePattern, BoardDisposeOnePatternState::create},
    {StateAfterDispose, BoardAfterDisposeState::create},
    {StateDrop, BoardDropState::create},
    {StateStepPost, BoardStepPostState::create},
    {StateStepEnd, BoardStepEndState::create},
    {StateSelectPower, BoardSelectPowerState::create},
    {StateUsePower, BoardUsePowerState::create},
    {StateGenerateExtraBonus, BoardGenerateExtraBonusState::create},
    {StateActivateExtraBonus, BoardActivateExtraBonusState::create},
    {StateCheckGameResult, BoardCheckGameResultState::create},
    {StateGameWin, BoardGameWinState::create},
    {StateGameLose, BoardGameLoseState::create},
    {StateMonsterGo, BoardMonsterGoState::create},
    {StateAfterDrop, BoardAfterDropState::create},
    {StatePostProcess, BoardPostProcessState::create},
    {StateStormStart, BoardStormStartState::create},
    {StateDisposeAllPatterns, BoardDisposeAllPatternsState::create},
};

} // namespace

BoardStateMachine *BoardStateMachine::create(Board *board) { return createRef<BoardStateMachine>(board); }

bool BoardStateMachine::init(Board *board) {
    curState_ = StateNone;
    board_ = board;
    valid_ = true;
    return true;
}

// Drops the waiting request and turns away later ones; only init makes the machine valid again. A
// state already running still finishes its work.
void BoardStateMachine::disableMachine() {
    valid_ = false;
    stopAllActions();
}

void BoardStateMachine::setState(int id, Ref *data) {
    // Also turns away requests from a machine whose board is no longer the current one.
    if (!valid_ || Board::instance() != board_) return;

    LevelStage &stage = LevelStage::instance();
    // A wish to skip the bonus turns whatever state was asked for into the win. The flag is
    // cleared on the way, so it diverts one entry only.
    if (stage.getSkipBonusTime() || id == StateGameWin) {
        stage.setSkipBonusTime(false);
        id = StateGameWin;
    }
    curState_ = id;
    if (onStateEntered) onStateEntered(id);
    for (const Row &row : States) {
        if (row.id != id) continue;
        RefPtr<BoardState> state = row.create(board_, id);
        // Must come before execute: the state may ask for its successor with a delay, and stopping
        // afterwards would drop that request and halt the turn.
        stopAllActions();
        state->execute(data);
        return;
    }
}

// Until the delay is over, getCurState still gives the old state. The data is held for the wait,
// and validity is checked when the request fires.
void BoardStateMachine::setStateWithDelay(int id, float delay, Ref *data) {
    stopAllActions();
    runAction(
        act::sequence({act::wait(delay), act::call([this, id, kept = RefPtr<Ref>(data)] { setState(id, kept); })}));
}
