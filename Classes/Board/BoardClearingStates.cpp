/*
 * Carries a turn from finding something to clear up to the start of the fall. Each state does its
 * step on the owner board and then names its successor. Matches go one of two ways: all at once,
 * or one pattern at a time through preprocess, dispose and after-dispose, a ring that repeats
 * until neither hooks nor patterns have anything left. The board's pattern queue and the answers
 * from BoardHooks are what the states share, so the order in which they ask decides what clears
 * first.
 */
#include "Board/BoardStates.h"

#include "Board/Board.h"
#include "Board/BoardHooks.h"
#include "Board/BoardStateMachine.h"
#include "Level/WinConditionManager.h"
#include "Match/DisposeChainModel.h"
#include "Match/MatchPattern.h"
#include "platform/app/Director.h"

// The first that applies.
void BoardMatchPatternState::execute(Ref *) {
    Board &board = owner();
    // 1. A match.
    if (board.checkPatterns()) {
        Director::instance().events().post("newmatchstate");
        return enter(StateDisposeAllPatterns);
    }
    // 2. A touched boost.
    if (BoardHooks::any(BoardMoment::SuperItemsReady)) {
        BoardHooks::run(BoardMoment::SuperItemsClear);
        return enter(StateDisposeAllPatterns);
    }
    // 3. The win, 4. its bonus.
    if (!board.getInBonusStage() && WinConditionManager::instance()->isWin()) return enter(StateGenerateExtraBonus);
    // From here on the board is outside the bonus stage, so the cases below never run during it.
    if (board.getInBonusStage()) return enter(StateActivateExtraBonus);
    // 5. The first check of the level.
    if (board.getGameInit()) {
        enter(StateCheckGameResult);
        return board.setGameInit(false);
    }
    // 6. A booster was used.
    if (board.getUsedPower()) {
        // Dye goes first and leaves the used-power flag set, so a later pass through this state
        // can come back to this case and end the booster once no pool is dyeing.
        if (BoardHooks::any(BoardMoment::DyeReady))
            return enterAfter(StateDrop, BoardHooks::run(BoardMoment::DyeWorks));
        board.setUsedPower(false);
        board.usePowerEnd();
        return enter(StateCheckGameResult);
    }
    // 7. The map has scrolled.
    if (board.getJustScrollFinished()) {
        enter(StateStepPost);
        return board.setJustScrollFinished(false);
    }
    // 8. Belts, 9. obstacles that spread, 10. nothing.
    if (BoardHooks::any(BoardMoment::BeltsReady)) return enter(StateMonsterGo);
    enter(BoardHooks::any(BoardMoment::ActsAtRest) ? StatePostProcess : StateStepPost);
}

void BoardPreprocessOnePatternState::execute(Ref *) {
    if (!owner().checkNextDisposedPattern()) return enter(StateDrop);
    enterAfter(StateDisposeOnePattern, 0);
}

void BoardDisposeOnePatternState::execute(Ref *) {
    DisposeChainModel::getInstance()->clearAll();
    const RefPtr<MatchPattern> pattern = owner().getNextDisposedPattern();
    if (!pattern) return enter(StateDrop);
    resetDisposeOrder();
    // The wait is whatever time the board asks for to clear this pattern; the reactions to it
    // start only afterwards.
    enterAfter(StateAfterDispose, owner().tryToMatchPattern(pattern));
}

// Whatever reacts to a clear, one kind at a time; then what was left to clear.
void BoardAfterDisposeState::execute(Ref *) {
    using enum BoardMoment;
    // The first moment that takes time ends the pass and enters this state again after its wait,
    // so the list restarts at PiggyBanksLeave. If BubblesFly answers 0.5, builders get no turn
    // until a later pass in which piggy banks and bubbles both answer 0.
    for (BoardMoment moment : {PiggyBanksLeave, BubblesFly, BuildersFire, TreesRipen, SuperItemsClear}) {
        const float wait = BoardHooks::run(moment);
        if (wait <= 0) continue;
        enterAfter(StateAfterDispose, wait);
        // Patterns found before these two acted are dropped, so the next pass does not clear from
        // them.
        if (moment == BuildersFire || moment == TreesRipen) owner().clearPatterns();
        return;
    }
    if (owner().checkNextDisposedPattern())
        enterAfter(StatePreprocessOnePattern, 0);
    else
        enterAfter(BoardHooks::any(StormReady) ? StateStormStart : StateDrop, 0);
}

void BoardStormStartState::execute(Ref *) {
    BoardHooks::run(BoardMoment::StormClears);
    enter(StateDisposeAllPatterns);
}

void BoardDisposeAllPatternsState::execute(Ref *) {
    float wait = 0;
    if (BoardHooks::any(BoardMoment::SuperItemsReady)) wait = BoardHooks::run(BoardMoment::SuperItemsClear);
    // A storm takes precedence over queued patterns, but only when its animation is over; until
    // then the patterns are cleared as usual. The wait from the boosts delays just this change of
    // state.
    if (BoardHooks::any(BoardMoment::StormReady) && BoardHooks::any(BoardMoment::StormShown))
        return enterAfter(StateStormStart, wait);
    resetDisposeOrder();
    // With nothing queued no cleared item would start a fall, so the state has to move on by
    // itself.
    if (!owner().checkNextDisposedPattern()) return enter(StateDrop);
    // The cleared items start the fall, and its end carries the turn on.
    while (const RefPtr<MatchPattern> pattern = owner().getNextDisposedPattern()) owner().tryToMatchPattern(pattern);
}
