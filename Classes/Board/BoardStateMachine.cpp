#include "Board/BoardStateMachine.h"

#include "Board/Board.h"
#include "Board/BoardStates.h"
#include "Board/LevelStage.h"
#include "platform/action/Actions.h"

std::function<void(int)> BoardStateMachine::onStateEntered;

namespace {

template <class State> BoardState *make(Board *board, int id) { return createRef<State>(board, id); }

struct Row {
    int id;
    BoardState *(*create)(Board *, int);
};

constexpr Row States[] = {
    {StateBeforeGameStart, make<BoardBeforeGameStartState>},
    {StateStable, make<BoardStableState>},
    {StatePrompt, make<BoardPromptState>},
    {StateReshuffle, make<BoardReshuffleState>},
    {StateReshuffleFail, make<BoardReshuffleFailState>},
    {StateSwap, make<BoardSwapState>},
    {StateRevertSwap, make<BoardRevertSwapState>},
    {StatePreparation, make<BoardPreparationState>},
    {StateMatchPattern, make<BoardMatchPatternState>},
    {StatePreprocessOnePattern, make<BoardPreprocessOnePatternState>},
    {StateDisposeOnePattern, make<BoardDisposeOnePatternState>},
    {StateAfterDispose, make<BoardAfterDisposeState>},
    {StateDrop, make<BoardDropState>},
    {StateStepPost, make<BoardStepPostState>},
    {StateStepEnd, make<BoardStepEndState>},
    {StateSelectPower, make<BoardSelectPowerState>},
    {StateUsePower, make<BoardUsePowerState>},
    {StateGenerateExtraBonus, make<BoardGenerateExtraBonusState>},
    {StateActivateExtraBonus, make<BoardActivateExtraBonusState>},
    {StateCheckGameResult, make<BoardCheckGameResultState>},
    {StateGameWin, make<BoardGameWinState>},
    {StateGameLose, make<BoardGameLoseState>},
    {StateMonsterGo, make<BoardMonsterGoState>},
    {StateAfterDrop, make<BoardAfterDropState>},
    {StatePostProcess, make<BoardPostProcessState>},
    {StateStormStart, make<BoardStormStartState>},
    {StateDisposeAllPatterns, make<BoardDisposeAllPatternsState>},
};

} // namespace

BoardStateMachine *BoardStateMachine::create(Board *board) { return createRef<BoardStateMachine>(board); }

bool BoardStateMachine::init(Board *board) {
    curState_ = StateNone;
    board_ = board;
    valid_ = true;
    return true;
}

void BoardStateMachine::disableMachine() {
    valid_ = false;
    stopAllActions();
}

void BoardStateMachine::setState(int id, Ref *data) {
    if (!valid_ || Board::instance() != board_) return;

    LevelStage &stage = LevelStage::instance();
    if (stage.getSkipBonusTime() || id == StateGameWin) {
        stage.setSkipBonusTime(false);
        id = StateGameWin;
    }
    curState_ = id;
    if (onStateEntered) onStateEntered(id);
    for (const Row &row : States) {
        if (row.id != id) continue;
        RefPtr<BoardState> state = row.create(board_, id);
        stopAllActions();
        state->execute(data);
        return;
    }
}

void BoardStateMachine::setStateWithDelay(int id, float delay, Ref *data) {
    stopAllActions();
    runAction(
        act::sequence({act::wait(delay), act::call([this, id, kept = RefPtr<Ref>(data)] { setState(id, kept); })}));
}
