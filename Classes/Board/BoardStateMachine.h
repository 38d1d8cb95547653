#pragma once

#include "platform/scene/Node.h"

class Board;

enum BoardStateId {
    StateNone = 0,
    StateBeforeGameStart = 5,
    StateStable = 10,
    StatePrompt = 11,
    StateReshuffle = 12,
    StateReshuffleFail = 13,
    StateSwap = 14,
    StateRevertSwap = 15,
    StatePreparation = 20,
    StateMatchPattern = 21,
    StatePreprocessOnePattern = 22,
    StateDisposeOnePattern = 23,
    StateAfterDispose = 24,
    StateDrop = 26,
    StateStepPost = 27,
    StateStepEnd = 28,
    StateSelectPower = 29,
    StateUsePower = 30,
    StateGenerateExtraBonus = 31,
    StateActivateExtraBonus = 32,
    StateCheckGameResult = 33,
    StateGameWin = 34,
    StateGameLose = 35,
    StateMonsterGo = 36,
    StateAfterDrop = 37,
    StatePostProcess = 38,
    StateStormStart = 39,
    StateDisposeAllPatterns = 40,
};

// The turn loop. A state entered by setState runs inside its caller, whose next line still runs after it.
// At most one delayed request waits; every new request drops it.
class BoardStateMachine : public Node {
public:
    static BoardStateMachine *create(Board *board);
    bool init(Board *board);

    int getCurState() const { return curState_; }
    bool isValid() const { return valid_; }
    void disableMachine();
    void setState(int id, Ref *data = nullptr);
    void setStateWithDelay(int id, float delay, Ref *data = nullptr);

    // Called with every state entered; for tests and the driver.
    static std::function<void(int id)> onStateEntered;

private:
    Board *board_ = nullptr; // the parent
    int curState_ = StateNone;
    bool valid_ = true;
};
