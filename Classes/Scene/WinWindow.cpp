/*
 * Builds the window for a won level and plays its entrance as a chain. init() prepares the parts
 * with the content hidden, playMoveDownAnimat() adds the goals and lets the content grow, then
 * playStarAnimation() drops the earned stars and counts up the score, and showContinueButton()
 * ends the chain. The buttons lead either to the next level or back to the map.
 */
#include "Scene/WinWindow.h"

#include "App/BIModel.h"
#include "App/GameTextModel.h"
#include "App/SoundModel.h"
#include "App/Utils.h"
#include "Engine/MotionActions.h"
#include "Engine/ParticleManager.h"
#include "Engine/SceneChange.h"
#include "Engine/ValueActions.h"
#include "Level/BoardPlayModel.h"
#include "Level/LevelListener.h"
#include "Level/WinConditionManager.h"
#include "Scene/GameLayer.h"
#include "Scene/SceneEnrolment.h"
#include "Scene/TargetItemBoard.h"
#include "Scene/WindowParts.h"
#include "platform/base/Format.h"

namespace {

constexpr Vec2 StarPlaces[] = {{-140, 80}, {0, 120}, {140, 80}};
constexpr Vec2 TitlePlace{0, 270}, ClosePlace{272, 180}, GoalsPlace{0, -115}, ScorePlace{0, -5}, ContinuePlace{0, -285};

constexpr TextStyle ScoreTitle{32, styles::Brown, Color::White, 0, -2, 0};
constexpr TextStyle ScoreText{32, {184, 32, 47, 255}, Color::White, 0, -2, 0, true};
constexpr TextStyle ContinueText{55, styles::Cream, styles::GreenLine, 2, -2, 300};

constexpr float ScoreScale = 1.45f; // the line is what a player looks for

// Seconds between the starts of two stars, seconds one star falls, and how far above its place it
// begins.
constexpr float StarGap = 0.4f, StarFall = 0.2f, StarHeight = 400;

} // namespace

WinWindow *WinWindow::create() { return createRef<WinWindow>(); }

bool WinWindow::init() {
    if (!BasePopupWindow::init(Own)) return false;
    // This also serves as a lock: onCloseButtonPressed() does nothing while the content is
    // invisible.
    getContentLayer()->setVisible(false);
    centre_ = addWindowBoard(this, "window/win/window_board.png");
    const std::string level = num2str(BoardPlayModel::instance()->getCurLevel());
    addText(centre_, GameTextModel::instance()->getTextWithParameter("win_maplevel_title", level), TitlePlace,
            styles::WindowTitle);
    addCloseButton(this, centre_, ClosePlace);
    for (int i = 0; i < int(stars_.size()); ++i) {
        addPicture(centre_, formatText("window/maplevel/star_bg%d.png", i + 1), StarPlaces[i]);
        Sprite *star = addPicture(centre_, formatText("window/maplevel/star%d.png", i + 1), StarPlaces[i], 1);
        // The star's background may be missing, the star itself may not: playStarAnimation() uses
        // these pointers unchecked.
        if (!star) return false;
        star->setOpacity(0);
        stars_[std::size_t(i)] = star;
    }
    continueButton_ = addButton(centre_, "window/common/btn_green_l.png", ContinuePlace,
                                [this](Ref *sender) { onContinueButtonPressed(sender); });
    addCaption(continueButton_, gameText("continue_btn"), ContinueText);
    // Transparent as well as hidden, because showContinueButton() fades it in from nothing.
    if (continueButton_) {
        continueButton_->setVisible(false);
        continueButton_->setOpacity(0);
    }
    if (Label *title = addText(centre_, gameText("win_window_score_title"), ScorePlace, ScoreTitle)) {
        // The title ends at the middle of the board and the number, its child, starts 10 units
        // after it and grows to the right. As a child it shares ScoreScale, so the gap is 14.5
        // units on the board.
        title->setAnchorPoint({1, 0.5f});
        title->setScale(ScoreScale);
        const Size size = title->getContentSize();
        scoreLabel_ = addText(title, "0", {size.width + 10, size.height / 2}, ScoreText);
        if (scoreLabel_) scoreLabel_->setAnchorPoint({0, 0.5f});
    }
    BIModel::instance()->logLevelSuccess();
    return true;
}

void WinWindow::playMoveDownAnimat() {
    // The gold is read here, before onContinueButtonPressed() can set it to zero.
    const bool gold = WorldRewards::current().hardCurrency > 0;
    if (Node *goals = TargetItemBoard::create(gold ? TargetItemBoard::WonWithGold : TargetItemBoard::Won)) {
        goals->setPosition(GoalsPlace);
        centre_->addChild(goals);
    }
    Node *content = getContentLayer();
    content->setVisible(true);
    content->setScale(0);
    content->setOpacity(128);
    content->runAction(act::sequence(
        {act::easeInOut(act::scaleTo(0.3f, 1), 2), act::wait(0.1f), act::call([this] { playStarAnimation(); })}));
}

// With three stars `last` is 2: they start at 0, 0.4 and 0.8 seconds and land at 0.2, 0.6 and 1.0.
// The button follows after 2 * 0.3 + 0.4 = 1.0 seconds, just as the third one lands. With one star
// it comes after 0.4 seconds. The count must not exceed the three entries of stars_.
void WinWindow::playStarAnimation() {
    const WinConditionManager *win = WinConditionManager::instance();
    const int count = win->getEarnedStars(), score = win->getCurrentScore();
    const float last = float(count - 1);
    if (scoreLabel_) scoreLabel_->runAction(UpdateNumberAction::create(last * StarGap + 0.4f, 0, score, "", ""));
    for (int i = 0; i < count; ++i) {
        Sprite *star = stars_[std::size_t(i)];
        // Taken before the star is lifted, since the fall has to end there and landStar() puts the
        // sparks there.
        const Vec2 place = star->getPosition();
        star->setScale(1.5f);
        star->setPosition(place + Vec2(0, StarHeight));
        star->runAction(act::sequence({
            act::wait(float(i) * StarGap),
            act::together({act::easeSineOut(act::moveTo(StarFall, place)), act::easeSineOut(act::fadeIn(StarFall)),
                           act::easeSineOut(act::scaleTo(StarFall, 1))}),
            act::call([this, i, place] { landStar(i, place); }),
        }));
    }
    runAction(act::sequence({act::wait(last * 0.3f + 0.4f), act::call([this] { showContinueButton(); })}));
}

void WinWindow::landStar(int index, Vec2 place) {
    // The whole content is knocked to 0.9 and springs back within 0.3 seconds. That is shorter
    // than StarGap, so one bounce is over before the next star lands.
    getContentLayer()->runAction(
        act::sequence({act::setScaleTo(0.9f, 0.9f), MyEaseElasticOut::create(act::scaleTo(0.3f, 1), 0.2f, 7)}));
    SoundModel::instance()->playStarEffect(index + 1);
    ParticleSystem *sparks = ParticleManager::getInstance()->getParticleObject("Effect/stat2.plist");
    if (!sparks) return;
    sparks->setAutoRemoveOnFinish(true);
    sparks->setPositionType(ParticleSystem::Relative);
    sparks->setPosition(place);
    // Above the stars, which lie at 1.
    centre_->addChild(sparks, 2);
}

void WinWindow::showContinueButton() {
    if (continueButton_) {
        continueButton_->setVisible(true);
        continueButton_->setVibrate(true);
        continueButton_->runAction(act::fadeIn(0.5f));
    }
    // Told even when the button's picture is missing, so listeners can rely on it.
    LevelListener::tellAll([](LevelListener &listener) { listener.onResultShown(true); });
}

void WinWindow::onContinueButtonPressed(Ref *) {
    BIModel::instance()->logWinWindowNextButton();
    const auto &loadNextLevel = sceneEnrolment().loadNextLevel;
    // loadNextLevel() is called within the condition. Without such a function, or when it answers
    // false, the button acts like the close button and leads to the map.
    if (!loadNextLevel || !loadNextLevel()) return onCloseButtonPressed(nullptr);
    WorldRewards::current().hardCurrency = 0; // the map won't show it
    goToGameLayer();
}

void WinWindow::onCloseButtonPressed(Ref *) {
    if (isLeaving() || !getContentLayer()->isVisible()) return; // the win isn't recorded yet
    if (GameLayer *level = GameLayer::instance()) level->goToMapLayer();
    exitWithAnimation();
}

void WinWindow::goToGameLayer() {
    // The textures of the level's items are requested before GameLayer::scene() builds the new
    // scene.
    BoardPlayModel::instance()->loadItemsTexture();
    changeScene(GameLayer::scene());
}
