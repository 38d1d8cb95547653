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
    bool init(Owner *owner, int id) {
        owner_ = owner;
        id_ = id;
        return true;
    }
    int getId() const { return id_; }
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

// The two cells of a swap, handed from state to state. They and their pieces are held as long as it lasts.
struct SwapRecord : Ref {
    static SwapRecord *create(Vec2 source, Vec2 destination);
    bool init(Vec2 from, Vec2 to);
    void letGo();

    Vec2 source, destination;
    std::vector<std::shared_ptr<DropLock>> cellLocks;
    std::vector<Gate::Hold> pieceMarks;
};

// Input, hint and boosters.
struct BoardStableState : BoardState {
    void execute(Ref *data) override;
};
struct BoardPromptState : BoardState {
    void execute(Ref *data) override;
};
struct BoardReshuffleState : BoardState {
    void execute(Ref *data) override;
};
struct BoardReshuffleFailState : BoardState {
    void execute(Ref *data) override;
};
struct BoardSwapState : BoardState {
    void execute(Ref *data) override;
};
struct BoardRevertSwapState : BoardState {
    void execute(Ref *data) override;
};
struct BoardPreparationState : BoardState {
    void execute(Ref *data) override;
};
struct BoardSelectPowerState : BoardState {
    void execute(Ref *data) override;
};
struct BoardUsePowerState : BoardState {
    void execute(Ref *data) override;
};

// Clearing.
struct BoardMatchPatternState : BoardState {
    void execute(Ref *data) override;
};
struct BoardPreprocessOnePatternState : BoardState {
    void execute(Ref *data) override;
};
struct BoardDisposeOnePatternState : BoardState {
    void execute(Ref *data) override;
};
struct BoardAfterDisposeState : BoardState {
    void execute(Ref *data) override;
};
struct BoardStormStartState : BoardState {
    void execute(Ref *data) override;
};
struct BoardDisposeAllPatternsState : BoardState {
    void execute(Ref *data) override;
};

// Settling.
struct BoardDropState : BoardState {
    void execute(Ref *data) override;
};
struct BoardStepPostState : BoardState {
    void execute(Ref *data) override;
};
struct BoardStepEndState : BoardState {
    void execute(Ref *data) override;
};
struct BoardMonsterGoState : BoardState {
    void execute(Ref *data) override;
};
struct BoardAfterDropState : BoardState {
    void execute(Ref *data) override;
};
struct BoardPostProcessState : BoardState {
    void execute(Ref *data) override;
};

// Start and end of a level.
struct BoardBeforeGameStartState : BoardState {
    void execute(Ref *data) override;
};
struct BoardCheckGameResultState : BoardState {
    void execute(Ref *data) override;
};
struct BoardGenerateExtraBonusState : BoardState {
    void execute(Ref *data) override;
};
struct BoardActivateExtraBonusState : BoardState {
    void execute(Ref *data) override;
};
struct BoardGameWinState : BoardState {
    void execute(Ref *data) override;
};
struct BoardGameLoseState : BoardState {
    void execute(Ref *data) override;
};
