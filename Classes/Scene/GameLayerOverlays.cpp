// Windows over the level, the skip button of the bonus, and what lies over the board's edge.

#include "Board/Board.h"
#include "Board/BoardStateMachine.h"
#include "Engine/Show.h"
#include "Engine/SimpleButton.h"
#include "Level/BoardPlayModel.h"
#include "Level/GingerRule.h"
#include "Level/WinConditionManager.h"
#include "Scene/AddFiveStepWindow.h"
#include "Scene/GameLayer.h"
#include "Scene/GameStick.h"
#include "Scene/PauseWindow.h"
#include "Scene/ReshuffleFailWindow.h"
#include "Scene/SceneEnrolment.h"
#include "Scene/SloganBoard.h"
#include "Scene/SpecialDropTileNotice.h"
#include "Scene/WinWindow.h"
#include "Tiles/BaseTile.h"
#include "Tiles/DropDirection.h"
#include "platform/action/Actions.h"
#include "platform/app/Director.h"

namespace {

// Puts windows on the running scene, runs the skip button of the bonus, and keeps the notices and
// markers that lie over the board. The pause and win windows are found again on the scene by tag
// or name, while the layer itself holds skipLayer_, dropNotices_ and gingerMarkers_. Ads, gift
// boxes and markers come through hooks of sceneEnrolment; where a hook is not set, that step is
// left out.
constexpr int WonAdPlace = 1;
constexpr int GingerZ = 15, DropNoticeZ = 26, SkipLayerZ = 200;
constexpr int ActivityWithoutSkip = 8;
constexpr float SkipFade = 0.2f, SkipButtonY = 230;

// Where a notice stands beside its cell, in cells, and how it is turned.
struct NoticePlace {
    Vec2 offset;
    float rotation;
};
// The row is picked by the number drop::exitWay returns, so the order here must match it. Each
// offset leads to the middle of the edge opposite the exit: for items leaving downwards, (0.5, -1)
// is the middle of the cell's top edge.
constexpr NoticePlace NoticePlaces[] = { // by the way on which items leave the cell
    {{0.5f, -1}, 0},                     // down
    {{1, -0.5f}, 90},                    // left
    {{0.5f, 0}, 180},                    // up
    {{0, -0.5f}, -90}};                  // right

} // namespace

void GameLayer::onPauseButtonPressed(Ref *) {
    const WinConditionManager *goals = WinConditionManager::instance();
    const Scene *scene = Director::instance().getRunningScene();
    // A decided level can't be paused, and a window already on the scene keeps a second press from
    // stacking another.
    if (goals->isWin() || goals->isLose() || !scene || scene->getChildByTag(PauseWindowTag)) return;
    showOnScene(PauseWindow::create());
}

// When the level ends while it is open: its exit would throw a win away.
void GameLayer::closePauseWindow() {
    const Scene *scene = Director::instance().getRunningScene();
    // The cast gives null both when nothing carries the tag and when it belongs to something else,
    // and then nothing happens.
    if (auto *window = scene ? dynamic_cast<PauseWindow *>(scene->getChildByTag(PauseWindowTag)) : nullptr)
        window->exitWithAnimation();
}

// The event is not looked at: whichever key arrives here acts as the pause button, with the same
// guards.
void GameLayer::onKeyReleased(KeyEvent &) { onPauseButtonPressed(nullptr); }

void GameLayer::openWinWindow() {
    const Scene *scene = Director::instance().getRunningScene();
    // The flag is set only once the window has really been sent down, so later calls do nothing.
    if (getAlreadyShowWinWindow() || !scene) return;
    // The window is not created here. It must already be on the scene under this name, waiting to
    // be moved in.
    auto *window = dynamic_cast<WinWindow *>(scene->getChildByName(WinWindowName));
    if (!window) return goToMapLayer(); // nothing else leads on from here
    window->playMoveDownAnimat();
    setAlreadyShowWinWindow(true);
}

void GameLayer::openAddFiveStepWindow() {
    // Closed first, so that the offer of more steps does not share the scene with an open pause
    // window.
    closePauseWindow();
    showOnScene(AddFiveStepWindow::create());
}

void GameLayer::openReshuffleFailWindow() { showOnScene(ReshuffleFailWindow::create()); }

void GameLayer::showSlogan(int kind) {
    SloganBoard *slogan = SloganBoard::create(kind);
    if (!slogan) return;
    const Size screen = Director::instance().getWinSize();
    slogan->setPosition(screen.width / 2, screen.height * 2 / 3);
    showOnScene(slogan);
}

void GameLayer::offerBonusAd() {
    if (const auto &show = sceneEnrolment().showInterstitial) show(WonAdPlace);
}

void GameLayer::showSkipBonusTimeButton() {
    // Without a button skipLayer_ is not set here either, which is why hideSkipBonusTimeButton
    // tests it.
    if (BoardPlayModel::instance()->getActivityIndex() == ActivityWithoutSkip) return;
    skipButton_ = SimpleButton::create(
        "game/tap_to_continue.png", [this](Ref *sender) { onSkipBonusTimeButtonTouched(sender); },
        SimpleButton::Swallow);
    if (!skipButton_) return;
    skipButton_->setPosition(Director::instance().getWinSize().width / 2, SkipButtonY);
    // One beat lasts a second: half a second up to 1.15 and half a second back.
    skipButton_->runAction(act::repeatForever(
        act::sequence({act::easeSineOut(act::scaleTo(0.5f, 1.15f)), act::easeSineIn(act::scaleTo(0.5f, 1))})));

    skipLayer_ = Node::create();
    // The fades run on the layer, and the button follows them only because opacity is passed down
    // to children.
    skipLayer_->setCascadeOpacityEnabled(true);
    skipLayer_->setOpacity(0);
    skipLayer_->addChild(skipButton_);
    skipLayer_->runAction(act::fadeIn(SkipFade));
    addChild(skipLayer_, SkipLayerZ);
}

void GameLayer::onSkipBonusTimeButtonTouched(Ref *) {
    // The flag is set in whatever state the board is. The jump to StateGameWin is made only from
    // StateActivateExtraBonus, so a tap at another moment leaves just the flag.
    setSkipBonusTime(true);
    hideSkipBonusTimeButton();
    BoardStateMachine *states = board_ ? board_->getStateMachine() : nullptr;
    if (states && states->getCurState() == StateActivateExtraBonus) states->setState(StateGameWin);
}

void GameLayer::hideSkipBonusTimeButton() {
    if (!skipLayer_) return;
    // Disabled at once, because the button can still be seen for the 0.2 seconds of the fade and
    // must not take a second tap. The layer is hidden afterwards, not removed.
    skipButton_->setEnabled(false);
    skipLayer_->runAction(act::sequence({act::fadeOut(SkipFade), act::hide()}));
}

// The list keeps the order of the rule's cells: whoever announces a drop goes by that.
void GameLayer::updateSpecialDropTileNotice(bool hideAll) {
    for (SpecialDropTileNotice *notice : dropNotices_)
        if (notice) notice->removeFromParent();
    // Emptied before the rule is looked at, so a level without one ends up with no notices and not
    // with stale pointers.
    dropNotices_.clear();
    const SpecialItemDropRule *rule = BoardPlayModel::instance()->getSpecialItemDropRule();
    if (!rule || !board_) return;

    for (const auto &place : rule->getBasePosRules()) {
        const BaseTile *tile = board_->getMapTile(place.position);
        SpecialDropTileNotice *notice = tile ? SpecialDropTileNotice::create(place.entries) : nullptr;
        // A place without a tile or notice still gets its null entry. If the second of three
        // places has none, index 2 still means the third; dropping the null would make
        // playSpecialDropNotice play the wrong one.
        dropNotices_.push_back(notice);
        if (!notice) continue;
        const auto &[offset, rotation] = NoticePlaces[drop::exitWay(tile->getDropDirection())];
        // The rule counts cells over the whole map, while drawing goes by the cells of the visible
        // window. A cell outside the window keeps its notice, but hidden.
        const Vec2 cell = board_->mapToWindow(place.position);
        notice->setPosition(boardToLayer(cellCorner(cell + offset)));
        notice->setRotation(rotation);
        notice->setVisible(!hideAll && inWindow(cell));
        addChild(notice, DropNoticeZ);
    }
}

void GameLayer::playSpecialDropNotice(int index) {
    // An index out of range is ignored, and so is a null entry.
    if (index < 0 || index >= int(dropNotices_.size())) return;
    if (SpecialDropTileNotice *notice = dropNotices_[std::size_t(index)]) notice->playDropAnimation();
}

void GameLayer::tryGenerateADGiftBox(Vec2 world) {
    const auto &drop = sceneEnrolment().dropAdGiftBox;
    if (!drop || !topStick_ || WinConditionManager::instance()->isWin()) return;
    // Both points come in world coordinates and are turned into this layer's own, as the layer is
    // what the hook is given to work on.
    drop(this, convertToNodeSpace(world), convertToNodeSpace(getADGiftBoxDestPos()));
}

// Needs topStick_; tryGenerateADGiftBox tests it before asking.
Vec2 GameLayer::getADGiftBoxDestPos() const { return topStick_->getAdGiftBoxWorldPosition(); }

void GameLayer::updateGingerCreamAndArrow() {
    const auto &markers = sceneEnrolment().gingerMarkers;
    if (!BoardPlayModel::instance()->getGingerRule() || !markers) return;
    // The list is replaced, not added to. Markers from an earlier call must first go through
    // clearGingerCreamAndArrow, or they stay on the board with nothing here to remove them by.
    gingerMarkers_ = markers();
    addBoardSprites(gingerMarkers_, GingerZ);
}

void GameLayer::clearGingerCreamAndArrow() {
    // Entries are used untested, unlike dropNotices_, so the hook must not put nulls in its list.
    for (Sprite *marker : gingerMarkers_) marker->removeFromParent();
    gingerMarkers_.clear();
}
