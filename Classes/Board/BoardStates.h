/*
 * Declares the states of a board's turn, from input through clearing and settling to the end of
 * the level. Each is an object made for one entry, which does its work in execute and names the
 * next state through the helpers of BoardState. The state types add no fields of their own, so
 * anything that has to outlast an entry belongs on the board or in the data handed along, as
 * SwapRecord is.
 */
#pragma once

#include "Tiles/Gate.h"
#include "platform/base/Geometry.h"
#include "platform/base/Ref.h"

#include <vector>

class Board;
class BoardStateMachine;
class DropLock;

// A state's work, done once when it is entered. The object lives until the end of the frame.
template <class Owner> class BaseState : public Ref {
public:
    // Has to run before owner() is used, which follows the pointer unchecked. The owner is held by
    // a plain pointer and isn't kept alive by the state.
    bool init(Owner *owner, int id) {
        owner_ = owner;
        id_ = id;
        return true;
    }
    int getId() const { return id_; }
    // The data is what the request carried, and null when it carried none. It comes as a bare
    // pointer, so a state that needs it after this call has to hold it itself.
    virtual void execute(Ref *data) = 0;

protected:
    Owner &owner() const { return *owner_; }

private:
    Owner *owner_ = nullptr;
    int id_ = 0;
};

class BoardState : public BaseState<Board> {
protected:
    BoardStateMachine &machine() const;
    void enter(int id, Ref *data = nullptr) const; // at once, inside this call
    void enterAfter(int id, float delay, Ref *data = nullptr) const;
    void resetDisposeOrder() const; // of every item in the window
};

template <class State> struct BoardStateOf : BoardState {
    // Builds the derived type named as State but returns the base, so that the create functions of
    // all states share one signature and fit the state machine's table.
    static BoardState *create(Board *board, int id) { return createRef<State>(board, id); }
};

// The two cells of a swap, handed from state to state. They and their pieces are held as long as it lasts.
struct SwapRecord : Ref {
    static SwapRecord *create(Vec2 source, Vec2 destination);
    bool init(Vec2 from, Vec2 to);
    void letGo();

    Vec2 source, destination;
    // Shared, so a lock object lives until its last holder lets go, which may be later than this
    // record.
    std::vector<std::shared_ptr<DropLock>> cellLocks;
    std::vector<Gate::Hold> pieceMarks;
};

// Input, hint and boosters.
struct BoardStableState : BoardStateOf<BoardStableState> {
    void execute(Ref *data) override;
};
struct BoardPromptState : BoardStateOf<BoardPromptState> {
    void execute(Ref *data) override;
};
struct BoardReshuffleState : BoardStateOf<BoardReshuffleState> {
    void execute(Ref *data) override;
};
struct BoardReshuffleFailState : BoardStateOf<BoardReshuffleFailState> {
    void execute(Ref *data) override;
};
struct BoardSwapState : BoardStateOf<BoardSwapState> {
    void execute(Ref *data) override;
};
struct BoardRevertSwapState : BoardStateOf<BoardRevertSwapState> {
    void execute(Ref *data) override;
};
struct BoardPreparationState : BoardStateOf<BoardPreparationState> {
    void execute(Ref *data) override;
};
struct BoardSelectPowerState : BoardStateOf<BoardSelectPowerState> {
    void execute(Ref *data) override;
};
struct BoardUsePowerState : BoardStateOf<BoardUsePowerState> {
    void execute(Ref *data) override;
};

// Clearing.
struct BoardMatchPatternState : BoardStateOf<BoardMatchPatternState> {
    void execute(Ref *data) override;
};
struct BoardPreprocessOnePatternState : BoardStateOf<BoardPreprocessOnePatternState> {
    void execute(Ref *data) override;
};
struct BoardDisposeOnePatternState : BoardStateOf<BoardDisposeOnePatternState> {
    void execute(Ref *data) override;
};
struct BoardAfterDisposeState : BoardStateOf<BoardAfterDisposeState> {
    void execute(Ref *data) override;
};
struct BoardStormStartState : BoardStateOf<BoardStormStartState> {
    void execute(Ref *data) override;
};
struct BoardDisposeAllPatternsState : BoardStateOf<BoardDisposeAllPatternsState> {
    void execute(Ref *data) override;
};

// Settling.
struct BoardDropState : BoardStateOf<BoardDropState> {
    // Starts the fall first and checks the "sd" rules after it. The next state isn't requested in
    // execute itself.
    void execute(Ref *data) override;
};
struct BoardStepPostState : BoardStateOf<BoardStepPostState> {
    // Leaves the whole step to the level stage and picks no next state itself.
    void execute(Ref *data) override;
};
struct BoardStepEndState : BoardStateOf<BoardStepEndState> {
    // The board ends its step before the stage does. As the stage may enter another state inside
    // its call, the "se" rules can be checked when that state has already run.
    void execute(Ref *data) override;
};
struct BoardMonsterGoState : BoardStateOf<BoardMonsterGoState> {
    // Does no work beyond asking for the drop state with a delay of 0.
    void execute(Ref *data) override;
};
struct BoardAfterDropState : BoardStateOf<BoardAfterDropState> {
    // Decides how the turn goes on after a fall. A hook that needs more than 0.01 seconds leads to
    // the after-dispose state once that time is over; otherwise matching comes next. When bags
    // emit, it only sets a flag and requests nothing. The next entry that gets as far as the flag
    // clears it and goes to matching if there is a match, or to another drop if not.
    void execute(Ref *data) override;
};
struct BoardPostProcessState : BoardStateOf<BoardPostProcessState> {
    // Enters itself again until no effect asks for more than 0.001 seconds, then goes on to the
    // step post state. The first wait is the shorter of two: with 0.5 for the fire and 0 for the
    // crystals it is 0, so the clouds are asked at once. The first kind that needs time keeps the
    // later ones back until the next entry.
    void execute(Ref *data) override;
};

// Start and end of a level.
struct BoardBeforeGameStartState : BoardStateOf<BoardBeforeGameStartState> {
    void execute(Ref *data) override;
};
struct BoardCheckGameResultState : BoardStateOf<BoardCheckGameResultState> {
    void execute(Ref *data) override;
};
struct BoardGenerateExtraBonusState : BoardStateOf<BoardGenerateExtraBonusState> {
    void execute(Ref *data) override;
};
struct BoardActivateExtraBonusState : BoardStateOf<BoardActivateExtraBonusState> {
    void execute(Ref *data) override;
};
struct BoardGameWinState : BoardStateOf<BoardGameWinState> {
    void execute(Ref *data) override;
};
struct BoardGameLoseState : BoardStateOf<BoardGameLoseState> {
    void execute(Ref *data) override;
};
