/*
 * Shows the moves that are left and animates each change of that number. updateContent takes the
 * rest from WinConditionManager and leaves out the moves still in flight, so the number rises when
 * they land. addFlyingStep and onFlyingStepArrived therefore need the same amounts. An arrival
 * starts two spirals, and a callback timed to their end redraws the number and plays a burst with
 * a "+" text. The guide variant shares spirals and burst but counts on from the number shown,
 * without asking WinConditionManager.
 */
#include "Scene/GameStepBoard.h"

#include "App/Utils.h"
#include "Engine/MotionActions.h"
#include "Engine/ParticleManager.h"
#include "Level/WinConditionManager.h"
#include "Scene/BoosterBar.h"
#include "Scene/GameLayer.h"
#include "Scene/WindowParts.h"

#include <algorithm>

namespace {

constexpr Vec2 TitlePlace{0, 88}; // from the middle
constexpr float NumberWidth = 120;
constexpr int ReminderMoves = 3;
constexpr TextStyle TitleText{36, styles::Earth, styles::Earth, 0, 0, 140};
constexpr TextStyle NumberText{80, Color::White, styles::Earth, 6, 0, 0, true};

// Child order: the burst covers the spirals, and the passing number texts cover both.
constexpr int SpiralZ = 100000, BurstZ = 200000, NumberZ = 3000000;
constexpr Vec2 SpiralStart{80, 80};
constexpr float SpiralTime = 0.8f, SpiralTurn = 800;

ParticleSystem *effect(const char *file) { return ParticleManager::getInstance()->getParticleObject(file); }

} // namespace

GameStepBoard *GameStepBoard::create() { return createRef<GameStepBoard>(); }

bool GameStepBoard::init() {
    setAnchorPoint({0.5f, 0.5f});
    background_ = addPicture(this, "game/step_board.png", {});
    if (background_) setContentSize(background_->getContentSize());
    const Vec2 middle = getContentSize().half();
    if (background_) background_->setPosition(middle);
    addText(this, gameText("moves_title"), middle + TitlePlace, TitleText);
    label_ = addText(this, "", middle, NumberText);
    return true;
}

void GameStepBoard::updateContent() {
    const WinConditionManager *goals = WinConditionManager::instance();
    // With 8 moves left and 5 of them in flight the board shows 3, and the reminder below goes by
    // that 3 too. The difference may drop below zero, so only the display is clamped.
    const int moves = goals->getRestStep() - flyingSteps_;
    setStep(std::max(0, moves), false);

    BoosterBar *boosters = GameLayer::instance() ? GameLayer::instance()->getGamePowerBoard() : nullptr;
    if (!boosters) return;
    // Exactly 3 switches the reminder on, 0 or a win switches it off, and at other counts it is
    // left as it is.
    if (moves == ReminderMoves && !goals->isWin()) boosters->remindOf(BoosterBar::FiveMovesId, true);
    if (moves <= 0 || goals->isWin()) boosters->remindOf(BoosterBar::FiveMovesId, false);
}

// The label's text is the only place the shown number is kept, which is why the guide variant
// reads it back from there.
void GameStepBoard::setStep(int moves, bool) { showNumber(label_, num2str(moves), NumberWidth); }

// The old number grows and fades over the new one.
void GameStepBoard::runMinusOneStepAnimation() {
    Label *ghost = label_ ? addText(this, label_->getString(), label_->getPosition(), NumberText, NumberZ) : nullptr;
    if (!ghost) return;
    ghost->setScale(label_->getScale());
    // The fade ends at 0.3 + 0.2 = 0.5 s and the growth at 0.4 s, so the ghost is invisible by the
    // time it is removed. Growth is relative to the label's own scale, so a shrunken number grows
    // from its shrunken size.
    ghost->runAction(act::sequence({
        act::together(
            {act::sequence({act::wait(0.3f), act::fadeOut(0.2f)}), act::scaleTo(0.4f, label_->getScale() * 1.8f)}),
        act::removeSelf(),
    }));
}

void GameStepBoard::showAddStepAnimation(int moves) {
    runSpirals([this, moves] { onMainBoardSpiralParticleFinished(moves); });
}

void GameStepBoard::showAddStepAnimationForGuideBoard(int moves) {
    runSpirals([this, moves] { onGuideBoardSpiralParticleFinished(moves); });
}

// The number changes when they arrive, seen or not.
void GameStepBoard::runSpirals(std::function<void()> arrive) {
    const Vec2 middle = getContentSize().half();
    // The two spirals start at opposite corners, (80, 80) and (-80, -80) from the middle, and meet
    // in it.
    for (Vec2 start : {SpiralStart, -SpiralStart}) {
        ParticleSystem *spiral = effect("Effect/AddStepSpiral.plist");
        if (!spiral) continue;
        spiral->setPosition(middle + start);
        addChild(spiral, SpiralZ);
        spiral->runAction(act::sequence({SpiralAction::create(SpiralTime, middle, SpiralTurn), act::removeSelf()}));
    }
    // The board itself waits, not a spiral, because a spiral may be missing and removes itself at
    // the end. Stopping the board's actions during these 0.8 s would drop the callback, and with
    // it the new number.
    runAction(act::sequence({act::wait(SpiralTime), act::call(std::move(arrive))}));
}

void GameStepBoard::onMainBoardSpiralParticleFinished(int moves) {
    // The new number comes from WinConditionManager; moves serves only the "+" text.
    updateContent();
    onSpiralParticleFinished(moves);
}

void GameStepBoard::onGuideBoardSpiralParticleFinished(int moves) {
    // Adds to the text on the label: "12" and 5 moves give 17.
    setStep((label_ ? str2num(label_->getString()) : 0) + moves, false);
    onSpiralParticleFinished(moves);
}

void GameStepBoard::onSpiralParticleFinished(int moves) {
    const Vec2 middle = getContentSize().half();
    if (ParticleSystem *burst = effect("Effect/AddStepBomb.plist")) {
        burst->setAutoRemoveOnFinish(true);
        burst->setPosition(middle);
        addChild(burst, BurstZ);
    }
    Label *added = addText(this, "+" + num2str(moves), middle, NumberText, NumberZ);
    if (!added) return;
    added->setScale(0.6f);
    added->setOpacity(0);
    // Fading in, holding and fading out take 0.1 + 0.3 + 0.2 = 0.6 s, as long as the growth, so
    // both end together.
    added->runAction(act::sequence({
        act::together(
            {act::scaleTo(0.6f, 1.8f), act::sequence({act::fadeIn(0.1f), act::wait(0.3f), act::fadeOut(0.2f)})}),
        act::removeSelf(),
    }));
}

void GameStepBoard::addFlyingStep(int moves, float flightTime) {
    flyingSteps_ += moves;
    // Flights overlap, so the longest one counts and not their sum: 0.5 s left and a new flight of
    // 0.8 s give 0.8 s.
    restFlyingTime_ = std::max(restFlyingTime_, flightTime);
    scheduleUpdate();
}

void GameStepBoard::onFlyingStepArrived(int moves) {
    // The moves stop counting as in flight at once, though the spirals need another 0.8 s. An
    // updateContent in between already shows them.
    flyingSteps_ -= moves;
    showAddStepAnimation(moves);
}

void GameStepBoard::update(float dt) {
    // Clamping makes the value exactly 0 at the end, which the test below relies on. Updates then
    // rest until the next addFlyingStep.
    restFlyingTime_ = std::max(0.f, restFlyingTime_ - dt);
    if (restFlyingTime_ == 0) unscheduleUpdate();
}

Vec2 GameStepBoard::getStepLabelWorldPosition() const { return convertToWorldSpace(getContentSize().half()); }
