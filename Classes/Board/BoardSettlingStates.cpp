#include "Board/BoardStates.h"

#include "Board/Board.h"
#include "Board/BoardHooks.h"
#include "Board/BoardStateMachine.h"
#include "Board/LevelStage.h"
#include "Items/BaseAirItem.h"
#include "Level/BoardPlayModel.h"
#include "Match/Match3Helper.h"
#include "Match/VisitedFlagManager.h"

#include <algorithm>

namespace {
constexpr float Noticeable = 0.01f, SpreadNoticeable = 0.001f;
}

void BoardDropState::execute(Ref *) {
    owner().startDrop();
    BoardPlayModel::instance()->checkDynamicRules("sd");
}

void BoardAfterDropState::execute(Ref *) {
    Board &board = owner();
    VisitedFlagManager::getInstance()->clearVistedPoint();
    BoardHooks::run(BoardMoment::StormColorsForgotten);

    if (const float wait = BoardHooks::run(BoardMoment::AfterDrop); wait > Noticeable)
        return enterAfter(StateAfterDispose, wait);
    if (BoardHooks::any(BoardMoment::BagsEmit)) return board.setBagsEmitted(true); // a fall follows
    if (board.getBagsEmitted()) {
        board.setBagsEmitted(false);
        const bool hasMatch = !Match3Helper::getAllMatchPatterns(board.getItemColorMap()).empty();
        return enter(hasMatch ? StateMatchPattern : StateDrop);
    }
    // Trees as well: hits don't change one that the level placed ripe, and ordinary clears only come by here.
    for (BoardMoment moment : {BoardMoment::BuildersFire, BoardMoment::TreesRipen})
        if (const float wait = BoardHooks::run(moment); wait > Noticeable) {
            enterAfter(StateAfterDispose, wait);
            return board.clearPatterns();
        }
    enter(StateMatchPattern);
}

// The fall moves the belts.
void BoardMonsterGoState::execute(Ref *) { enterAfter(StateDrop, 0); }

// One kind at a time, until none grows any more: each grows once a move.
void BoardPostProcessState::execute(Ref *) {
    using enum BoardMoment;
    const float fire = BaseAirItem::playAirItemFireAnimation(); // both draw, so in this order
    const float change = BoardHooks::run(CrystalsChange);
    float wait = std::min(fire, change); // the shorter, on purpose
    for (BoardMoment moment : {CloudsSpread, BubblesSpread, OilSpreads, SusliksAppear})
        if (wait <= SpreadNoticeable) wait = BoardHooks::run(moment);
    if (wait > SpreadNoticeable)
        enterAfter(StatePostProcess, wait);
    else
        enterAfter(StateStepPost, 0);
}

void BoardStepPostState::execute(Ref *) { LevelStage::instance().onStepPost(); }

void BoardStepEndState::execute(Ref *) {
    owner().onStepEnd();
    LevelStage::instance().onStepEnd(); // may run the result check right here
    BoardPlayModel::instance()->checkDynamicRules("se");
}
