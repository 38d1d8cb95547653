/*
 * Shows the pause window with its sound switches and its retry and exit buttons. Both buttons pass
 * the same three gates: the window must not be leaving already, the level must not be won, and a
 * run of wins at stake must have been announced. Only then does the window close, giveUp record
 * the failure, and the level replay or go to the map. A press that only brings up the warning
 * leaves the window open for a second one.
 */
#include "Scene/PauseWindow.h"

#include "App/BIModel.h"
#include "App/SoundModel.h"
#include "Engine/SwitchButton.h"
#include "Level/BoardPlayModel.h"
#include "Level/LevelListener.h"
#include "Level/WinConditionManager.h"
#include "Scene/GameLayer.h"
#include "Scene/LoseTipBoard.h"
#include "Scene/SceneEnrolment.h"
#include "Scene/SoundSwitches.h"
#include "Scene/WindowParts.h"

namespace {

constexpr Vec2 BoardPlace{0, 50}, ClosePlace{272, 190}, TitlePlace{0, 270}, DescriptionPlace{0, -140},
    RetryPlace{-150, -390}, ExitPlace{150, -390}, WarningPlace{0, 28};
constexpr float SwitchHeight = 32;
constexpr int ExitAdPlace = 7;

constexpr TextStyle TitleText{60, styles::Cream, styles::Brown, 4, 0, 440};
constexpr TextStyle DescriptionText{60, {176, 47, 8, 255}, Color::White, 0, 0, 520};
constexpr TextStyle RetryText{50, styles::Cream, styles::GreenLine, 3, 0, 200};
constexpr TextStyle ExitText{50, styles::Cream, styles::BlueLine, 3, 0, 200};

// The level counts as failed.
void giveUp(void (BIModel::*report)()) {
    const SceneEnrolment &later = sceneEnrolment();
    // Ends the run of wins, but only for an ordinary level; levels of an activity leave it
    // untouched.
    if (later.streak && BoardPlayModel::instance()->getActivityIndex() == 0) later.streak()->clearComboCountStorage();
    BoardPlayModel::instance()->logGameEnd();
    (BIModel::instance()->*report)();
    // Told last, when the run is cleared and both log calls are made.
    LevelListener::tellAll([](LevelListener &listener) { listener.onLevelFailed(); });
}

} // namespace

PauseWindow *PauseWindow::create() { return createRef<PauseWindow>(); }

bool PauseWindow::init() {
    if (!BasePopupWindow::init(Zoom)) return false;
    // The tag must be set here, because the window is looked for by it.
    setTag(GameLayer::PauseWindowTag);
    centre_ = addWindowBoard(this, "window/pause/window_board.png", BoardPlace);
    addCloseButton(this, centre_, ClosePlace);
    addText(centre_, gameText("pause_window_title"), TitlePlace, TitleText);
    switches_ = addSoundSwitches(centre_, SwitchHeight);
    addText(centre_, gameText("pause_window_desc"), DescriptionPlace, DescriptionText);
    addCaption(addButton(centre_, "window/common/btn_green.png", RetryPlace,
                         [this](Ref *sender) { onRestartButtonPressed(sender); }),
               gameText("pause_retry"), RetryText);
    addCaption(addButton(centre_, "window/common/btn_blue.png", ExitPlace,
                         [this](Ref *sender) { onExitButtonPressed(sender); }),
               gameText("pause_exit"), ExitText);
    return true;
}

// True at most until the first warning, so the next press on either button gets through.
bool PauseWindow::checkShowLoseTipBoard() const { return !loseTipShown_ && LoseTipBoard::isRunAtStake(); }

// The last match may end behind the window, and the win still has to come.
bool PauseWindow::closeIfWon() {
    if (!WinConditionManager::instance()->isWin()) return false;
    exitWithAnimation();
    return true;
}

bool PauseWindow::warnFirst() {
    if (!checkShowLoseTipBoard()) return false;
    showLoseTipBoard();
    return true;
}

void PauseWindow::onRestartButtonPressed(Ref *) {
    // The order matters: a second tap during the closing animation does nothing, and a level
    // already won closes the window without a warning or a recorded failure.
    if (isLeaving() || closeIfWon() || warnFirst()) return;
    exitWithAnimation();
    giveUp(&BIModel::logLevelRetry);
    BoardPlayModel *model = BoardPlayModel::instance();
    GameLayer *level = GameLayer::instance();
    // A level of an activity starts again on the spot. An ordinary one goes by way of the map,
    // with its number noted in the model before leaving.
    if (model->getActivityIndex() != 0) {
        if (level) level->replay();
        return;
    }
    model->setRetryLevel(model->getCurLevel());
    if (level) level->goToMapLayer();
}

void PauseWindow::onExitButtonPressed(Ref *) {
    if (isLeaving() || closeIfWon() || warnFirst()) return;
    exitWithAnimation();
    giveUp(&BIModel::logLevelExit);
    if (GameLayer *level = GameLayer::instance()) {
        // Effects of the level are silenced before the scene changes.
        SoundModel::instance()->stopAllEffects();
        level->goToMapLayer();
    }
    // Runs whether or not a level was found, and only if an advertisement function is enrolled.
    if (const auto &show = sceneEnrolment().showInterstitial) show(ExitAdPlace);
}

void PauseWindow::showLoseTipBoard() {
    // Set before the board is built: if its picture is missing, the first press shows nothing, but
    // the second still goes through.
    loseTipShown_ = true;
    Node *warning = LoseTipBoard::create();
    if (!warning) return;
    // The warning is placed at almost the same height as the switches, 28 against 32, so they make
    // room for it.
    for (SwitchButton *button : switches_)
        if (button) button->setVisible(false);
    warning->setPosition(WarningPlace);
    centre_->addChild(warning);
}
