/*
 * Opens a level, judges the board after a move and plays out the win or the loss. The result check
 * either ends the level, asks about more steps, scrolls the map or lets the board rest. A win goes
 * through the bonus for steps and boosts, where there is one, and then to the win state, which
 * books the result before its window opens. The timed parts run as one action sequence on the
 * stage's node, and each new sequence replaces the one before it.
 */
#include "Board/BoardPieces.h"
#include "Board/BoardStates.h"

#include "App/SoundModel.h"
#include "Board/Board.h"
#include "Board/BoardHooks.h"
#include "Board/BoardStateMachine.h"
#include "Board/LevelStage.h"
#include "Items/BaseItem.h"
#include "Level/BoardPlayModel.h"
#include "Level/LevelListener.h"
#include "Level/WinConditionManager.h"
#include "Match/AutoHitHelper.h"
#include "Match/DropLockItemManager.h"
#include "Match/ItemDisposeHelper.h"
#include "Tiles/BaseTile.h"
#include "Tiles/BoostCodes.h"
#include "platform/action/Actions.h"

#include <algorithm>

namespace {

constexpr int WinSlogan = 5;
constexpr float SloganTime = 1.2f, SkipTime = 0.4f, BoostGap = 0.3f;
constexpr float LoseTime = 1, LoseTimeWithActors = 1.8f;
constexpr int WitchMode = 1, WitchActivity = 2;

// The end of a level is timed on the scene, so that leaving it ends that too.
void runOnStage(Board &board, std::initializer_list<Action *> steps) {
    // The board stands in when the stage has no node. Whatever still runs on the node is stopped
    // first, so the sequences of two states do not overlap.
    Node *node = LevelStage::instance().getNode();
    if (!node) node = &board;
    node->stopAllActions();
    node->runAction(act::sequence(steps));
}

std::vector<BaseItem *> boostsOn(const Board &board) { return board.getBoardItemsByType(BoostItemType); }

} // namespace

void BoardBeforeGameStartState::execute(Ref *) {
    BoardHooks::run(BoardMoment::BeforeGameStart);
    AutoHitHelper::clearDisposingPointSet();
    LevelStage::instance().displayTarget(); // play begins when the goals have arrived
}

// The first that applies.
void BoardCheckGameResultState::execute(Ref *) {
    // The order decides: a last step that reaches the goals is a win although no steps are left,
    // because the step count is looked at only after win and loss.
    Board &board = owner();
    const WinConditionManager *goals = WinConditionManager::instance();
    const BoardPlayModel *model = BoardPlayModel::instance();
    if (goals->isWin()) return enter(StateGenerateExtraBonus);
    if (goals->isLose()) return enter(StateGameLose);
    if (goals->getRestStep() == 0) return LevelStage::instance().openAddFiveStepWindow(); // which decides

    Vec2 scroll = board.getAdjustTileForHomeBoard();
    // The map stays put until the player has made a step or used a power. In a replay the model's
    // own flag can stand for the power.
    const bool hasActed = goals->getRealStep() > 0 || !goals->getPowerUseData().empty() ||
                          (model->getInReplayMode() && model->getHasUsedDisposePower());
    if (scroll == Vec2() || !hasActed) return enter(StateStable);
    // Blocking items are hit before any scroll. While that takes time the board goes on to drop
    // instead, and a later check can scroll once nothing is left to hit.
    if (const float wait = board.disposeScrollBlockItems(); wait > 0) return enterAfter(StateDrop, wait);
    // Trims scroll in place. If something is left of it, no state is entered here:
    // onScrollMapFinished does that when the glide is over.
    board.adjustTileForHomeBoard(scroll);
    if (scroll == Vec2()) enter(StateStable); // the map ends here
}

void BoardGenerateExtraBonusState::execute(Ref *) {
    LevelStage &stage = LevelStage::instance();
    const bool hasBonus = !BoardPlayModel::instance()->getWhetherDisableEffect("sweet");
    stage.onSweetTime();
    if (hasBonus) stage.showSkipBonusTimeButton();
    // Counted before the steps are used up: 5 steps left and 2 boosts on the board give 7.
    WorldRewards::current().hardCurrencyByBoostItem =
        WinConditionManager::instance()->getRestStep() + int(boostsOn(owner()).size());

    auto showSlogan = [] {
        LevelStage::instance().showSlogan(WinSlogan);
        SoundModel::instance()->playEffect("Music/Effect/YouWin_en.mp3");
    };
    // Whether to skip is asked when the slogan has ended, so a press on the skip button during it
    // still counts.
    auto startBonus = [board = &owner(), hasBonus] {
        LevelStage &scene = LevelStage::instance();
        BoardStateMachine *states = board->getStateMachine();
        scene.offerBonusAd();
        if (scene.getSkipBonusTime()) {
            scene.updateStepBoard();
            states->setStateWithDelay(StateGameWin, SkipTime);
        } else if (hasBonus)
            states->setStateWithDelay(StateActivateExtraBonus, board->handleRestSteps());
        else
            states->setState(StateGameWin);
    };
    runOnStage(owner(), {act::call(showSlogan), act::wait(SloganTime), act::call(startBonus)});
}

// Sets off the boosts on the board one after another; three of them go at 0, 0.3 and 0.6. Once
// none is left, the win follows.
void BoardActivateExtraBonusState::execute(Ref *) {
    const std::vector<BaseItem *> boosts = boostsOn(owner());
    if (boosts.empty()) {
        // The win state sets this flag, so the test keeps the win from being entered a second
        // time.
        if (!LevelStage::instance().getPlayingWinAnimation()) enter(StateGameWin);
        return;
    }
    ItemDisposeHelper *queue = ItemDisposeHelper::getInstance();
    float delay = 0;
    // The RefPtr keeps the boost alive through its turn of the loop, whatever the calls below do
    // to it.
    for (const RefPtr<BaseItem> boost : boosts) {
        const Vec2 cell = boost->getTile()->getPoint();
        // Nothing may drop into the cell before the boost's turn. The release is queued ahead of
        // the disposal, with the same delay.
        DropLockItemManager::getInstance()->markAsNotAllowDrop(cell);
        queue->unlockTileDropAfterSomeTime(delay, cell);
        queue->disposeItemAfterSomeTime(delay, cell);
        if (auto *piece = dynamic_cast<BoostPiece *>(boost.get())) piece->setToBeDisposed(true);
        if (boost->getItemCode() == RainbowBoost) owner().startDrop();
        delay += BoostGap;
    }
}

void BoardGameWinState::execute(Ref *) {
    WinConditionManager *goals = WinConditionManager::instance();
    BoardPlayModel *model = BoardPlayModel::instance();
    LevelStage &stage = LevelStage::instance();
    // Steps that are left are paid here only outside activities: 3 steps at 100 points add 300.
    // They are then set to 0, so that they cannot be paid twice.
    if (model->getActivityIndex() == 0) {
        goals->addScore(float(model->getOneRestStepScore() * goals->getRestStep()));
        goals->setRestStep(0);
        stage.updateStepBoard();
    }
    stage.onGameWin();
    stage.setPlayingWinAnimation(true);
    stage.hideSkipBonusTimeButton();
    // Skipping stays off until record has run, which turns it on again after the result has been
    // saved. A replay saves nothing.
    stage.setCanSkipRabbitAnimation(false);
    stage.setAlreadyShowWinWindow(false);
    SoundModel::instance()->playBackgroundMusic("Music/Effect/WinGame.mp3", false);

    auto record = [] {
        if (!BoardPlayModel::instance()->getInReplayMode()) WinConditionManager::instance()->updateUserDataOnWin();
        LevelStage::instance().setCanSkipRabbitAnimation(true);
    };
    runOnStage(owner(), {act::call(record), act::wait(0), act::call([] { LevelStage::instance().openWinWindow(); })});
}

void BoardGameLoseState::execute(Ref *) {
    const BoardPlayModel *model = BoardPlayModel::instance();
    const int activity = model->getActivityIndex();
    LevelStage::instance().onGameLose();
    const bool hasActors = model->getPlayMode() == WitchMode || activity == WitchActivity;
    auto offerMoves = [activity] {
        LevelStage &stage = LevelStage::instance();
        // Offers steps only if the window has not been shown yet and the activity is not one of 2
        // to 7. Activity 2 therefore waits the longer time but gets no offer.
        if (!stage.getAlreadyShowAddFiveWindow() && (activity < 2 || activity > 7)) stage.openAddFiveStepWindow();
    };
    runOnStage(owner(), {act::wait(hasActors ? LoseTimeWithActors : LoseTime), act::call(offerMoves)});
}
