// From the goals' panel to the first fall, and the tutorials that come in between.

#include "App/Enrolment.h"
#include "App/UserModel.h"
#include "Board/Board.h"
#include "Board/BoardStateMachine.h"
#include "Level/BoardPlayModel.h"
#include "Level/WinConditionManager.h"
#include "Scene/GameLayer.h"
#include "Scene/GameTargetDisplayBoard.h"
#include "Scene/LevelTutorial.h"
#include "Scene/SceneEnrolment.h"
#include "platform/action/Actions.h"
#include "platform/app/Director.h"
#include "platform/render/PictureGroups.h"

namespace {

// Leads from the goals' panel to play, with a tutorial in between if one is due.
// disposePreSelectedPower loads the level's tutorial and lets createTutorialLayer decide whether
// to show it; without one, addMapPowerDisposeBoard goes straight on to the boosters and startPlay.
// With one, that step waits until removeTutorialLayer. tutorialLoaded_ tells whether the source
// holds this level's tutorial, and playInCreated_ whether the boosters' step has been reached.
constexpr int PanelZ = 50, TutorialZ = 400;
constexpr float HintAfterTutorial = 3;

TutorialSource *tutorials() {
    const auto &source = sceneEnrolment().tutorials;
    return source ? source() : nullptr;
}

// Activities and branch levels count as newest at once. Otherwise a player who has reached level
// 20 gets false for 15 and true for 20, so replayed levels show no tutorial.
bool isNewestLevel() {
    const BoardPlayModel *model = BoardPlayModel::instance();
    const UserModel *user = UserModel::instance();
    if (model->getActivityIndex() != 0 || user->isBranchLevel(model->getCurLevel())) return true;
    const auto &world = enrolment().currentWorldType;
    return model->getCurLevel() >= user->getCurrentLevel(world ? world() : 0);
}

} // namespace

void GameLayer::readTutorialAhead() {
    const BoardPlayModel *model = BoardPlayModel::instance();
    TutorialSource *source = tutorials();
    // Some of the tests createTutorialLayer makes later, so that pictures are not read for a
    // tutorial the level won't show.
    if (!source || !isNewestLevel() || !source->showTutorial(model->getCurLevel())) return;
    // tutorialLoaded_ is not set here; disposePreSelectedPower loads the configuration again and
    // sets it.
    if (!source->loadConfig(model->getCuMap(), "tutorial")) return;
    for (const char *folder : {"Tutorial/", "GameUI/skipBonus/"}) PictureGroups::readAhead(folder);
}

void GameLayer::displayTarget() {
    GameTargetDisplayBoard *panel = GameTargetDisplayBoard::create();
    if (!panel) {
        // Without a panel its closing step is called by hand, and the start still waits as long as
        // the panel would have stood.
        GameTargetDisplayBoard::board2TargetActionEnd();
        runAction(act::sequence(
            {act::wait(GameTargetDisplayBoard::ShowTime), act::call([this] { disposePreSelectedPower(); })}));
        return;
    }
    const Size screen = Director::instance().getWinSize();
    panel->setPosition(screen.width * 0.485f, screen.height / 2);
    addChild(panel, PanelZ);
    panel->displayTarget();
}

void GameLayer::disposePreSelectedPower() {
    if (!board_) return;
    TutorialSource *source = tutorials();
    // The load comes last in the chain, so an invalid board or a missing source leaves the source
    // untouched and the flag false.
    tutorialLoaded_ = board_->getStateMachine()->isValid() && source &&
                      source->loadConfig(BoardPlayModel::instance()->getCuMap(), "tutorial");
    createTutorialLayer();
    if (tutorial_)
        LevelStage::disposePreSelectedPower(); // chosen boosters wait until the tutorial ends
    else
        addMapPowerDisposeBoard();
}

void GameLayer::createTutorialLayer() {
    TutorialSource *source = tutorials();
    const int level = BoardPlayModel::instance()->getCurLevel();
    if (tutorial_ || help_ || !tutorialLoaded_ || !source || !isNewestLevel() || !source->showTutorial(level)) return;
    // The step must match exactly: a tutorial starting at move 3 is turned down at 2 and at 4, and
    // appears only if this is called at 3.
    if (source->getStartMove() != WinConditionManager::instance()->getRealStep()) return;
    const int retries = source->getRetryCount();
    // Zero stands for any number of retries; a 2 shows the tutorial only on a try where the user's
    // count is 2.
    if (retries != 0 && retries != UserModel::instance()->getRetryNum()) return;

    tutorial_ = source->createTutorial();
    if (!tutorial_) return;
    addChild(tutorial_, TutorialZ);
    // Marked as passed only after it was really created, so a failed creation does not use it up.
    source->setTutorialPass(level);
    tutorial_->nextStepHandler(nullptr);
}

void GameLayer::removeTutorialLayer() {
    if (!tutorial_) return;
    tutorial_->removeFromParent();
    tutorial_ = nullptr;
    BoardStateMachine *states = board_ ? board_->getStateMachine() : nullptr;
    // In any other state the board is still busy, and neither the hint nor the boosters are
    // started from here.
    if (!states || states->getCurState() != StateStable) return;
    // A tutorial in the middle of play needs only a hint after 3 seconds. One from before the
    // first move had held the boosters back, so they come now.
    if (playInCreated_)
        states->setStateWithDelay(StatePrompt, HintAfterTutorial);
    else
        addMapPowerDisposeBoard();
}

void GameLayer::addMapPowerDisposeBoard() {
    BoardStateMachine *states = board_ ? board_->getStateMachine() : nullptr;
    if (!states || !states->isValid()) return;
    // From here on, the end of a tutorial brings the hint and does not run this step again.
    playInCreated_ = true;
    BoardPlayModel *model = BoardPlayModel::instance();
    if (const auto &settle = sceneEnrolment().settleGoods; settle && !model->getTakenAlong().empty())
        settle(model->getTakenAlong());
    // Cleared after settling, so a second pass finds an empty list and settles nothing twice.
    model->setTakenAlong({});
    if (const auto &playIn = sceneEnrolment().boosterPlayIn)
        playIn();
    else
        startPlay();
}

void GameLayer::startPlay() {
    BoardStateMachine *states = board_->getStateMachine();
    if (states->getCurState() == StateStable)
        states->setState(StateStable); // the hint and the look for moves still have to come
    else
        LevelStage::disposePreSelectedPower();
}

void GameLayer::onTutorialStable() {
    // The counted reference keeps the tutorial alive through onActionDone, which may end it and
    // drop it from tutorial_. The caller must make sure that one is showing.
    const RefPtr<LevelTutorial> shown = tutorial_;
    // The flag was raised by markTutorialActionDone at the touch; the step moves on only now that
    // the board has come to rest.
    if (shown->hasEnoughTouch() && getStateTutorial()) {
        shown->onActionDone();
        setStateTutorial(false);
    }
    // If onActionDone ended or replaced the tutorial, the old one is not told about the stable
    // board.
    if (tutorial_ == shown) shown->onBoardStable();
}

bool GameLayer::isTutorialSwap() const {
    return tutorial_ && tutorial_->getGestureType() == LevelTutorial::SwapGesture;
}

LevelStage::TutorialSwap GameLayer::getTutorialSwap() const {
    return tutorial_ ? tutorial_->getSwap() : TutorialSwap();
}
