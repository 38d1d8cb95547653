/*
 * Shows a mascot through an armature or a skeleton, and holds the board's state machine back until
 * the mascot is ready. Movements handed to playWithEndless run one after another, and the start of
 * the last one sets ready_. The two scheduler methods look at that flag through passOn and, once
 * it is set, move the board on to its next state.
 */
#include "Scene/BaseCharacter.h"

#include "Board/Board.h"
#include "Board/BoardStateMachine.h"
#include "Engine/AnimationManager.h"
#include "Engine/SpineDataManager.h"
#include "Level/WinConditionManager.h"
#include "Scene/GirlCharacter.h"
#include "platform/app/Director.h"
#include "platform/base/UserDefaults.h"

#include <algorithm>

namespace {

constexpr float TallShape = 1.7777777f, SquareShape = 1.3333333f; // height of the screen by its width

struct LoseImage {
    int type;
    const char *file;
};
// Searched by type and not by position, since the types have gaps; rows may stand in any order and
// share a picture, as types 3 and 4 do.
constexpr LoseImage LoseImages[] = {
    {0, "Character/lose_girl.png"},        {1, "Character/lose_witch1.png"},      {2, "Character/lose_witch2.png"},
    {3, "Character/lose_raccoon.png"},     {4, "Character/lose_raccoon.png"},     {5, "Character/lose dragon.png"},
    {8, "Character/lose_witch_fire.png"},  {9, "China/Character/bingo_lose.png"}, {12, "Character/lose_witch_fire.png"},
    {14, "Character/lose_witch_fire.png"}, {16, "Character/bingo_lose.png"},
};

} // namespace

// Callers must expect null for other types; GameLayer::createRole then puts a GirlCharacter in its
// place.
BaseCharacter *BaseCharacter::create(int type) { return type == 0 ? GirlCharacter::create() : nullptr; }

Size BaseCharacter::getContentSize() const {
    const Node *look = armature_ ? armature_ : skeleton_;
    return look ? look->getContentSize() : Size();
}

void BaseCharacter::setAnchorPoint(Vec2 anchor) {
    if (armature_) armature_->setAnchorPoint(anchor);
}

void BaseCharacter::initWithArmature(const std::string &name) {
    armature_ = Armature::create(name);
    if (armature_) addChild(armature_);
}

void BaseCharacter::initWithSpine(const std::string &skeleton, const std::string &atlas, float scale) {
    skeleton_ = SpineDataManager::getInstance()->getSkeletonAnimationObject(skeleton, atlas, scale);
    if (skeleton_) addChild(skeleton_);
}

// Replaces whatever was still queued. With {"down", "stand"}, "down" plays once, its end starts
// "stand", and "stand" loops. Later ends find the queue empty and do nothing.
void BaseCharacter::playWithEndless(std::vector<std::string> movements) {
    if (!armature_ || movements.empty()) return;
    movements_ = std::move(movements);
    armature_->setEndListener([this](int, const std::string &) {
        if (!movements_.empty()) playNextMovement();
    });
    playNextMovement();
}

void BaseCharacter::playNextMovement() {
    // A copy, because the erase below destroys the front element. Erasing first also makes empty()
    // mean that this movement is the last, which decides both ready_ and the looping.
    const std::string movement = movements_.front();
    movements_.erase(movements_.begin());
    ready_ = ready_ || movements_.empty();
    armature_->play(movement, movements_.empty());
}

void BaseCharacter::clearSpine() {
    if (!skeleton_) return;
    skeleton_->stopAllActions();
    skeleton_->clearTracks();
    skeleton_->setToSetupPose();
}

// For a mascot that ends its movement first: scheduled each frame.
void BaseCharacter::stepPostScheduler(float) {
    if (AnimationManager::instance()->getFlyItemNum() <= 0) passOn("stepPost", StateStepEnd);
}

void BaseCharacter::stepEndScheduler(float) { passOn("stepEnd", StateCheckGameResult); }

// A level already won or lost does not wait for the movement to finish. The timer name must be the
// one the method was scheduled under, or it would set the state again on each call.
void BaseCharacter::passOn(const char *timer, int state) {
    const WinConditionManager *goals = WinConditionManager::instance();
    ready_ = ready_ || goals->isWin() || goals->isLose();
    if (!ready_) return;
    unschedule(timer);
    if (Board::instance()) Board::instance()->getStateMachine()->setState(state);
}

// Blends linearly between the two scales; shapes outside the range are clamped to its ends. A
// screen of 800 by 1200 has shape 1.5, which is 0.375 of the way, so tall 1 and square 0.8 give
// 0.875.
float BaseCharacter::getCharacterScale(float tall, float square) {
    const Size screen = Director::instance().getWinSize();
    const float shape = std::clamp(screen.height / screen.width, SquareShape, TallShape);
    return square + (tall - square) * (shape - SquareShape) / (TallShape - SquareShape);
}

std::string BaseCharacter::getLoseImage(int type) {
    const auto row = std::ranges::find(LoseImages, type, &LoseImage::type);
    return row == std::end(LoseImages) ? "Character/" : row->file;
}

void BaseCharacter::setIsMale(bool male) { UserDefaults::setBool("CharacterGender", male); }
bool BaseCharacter::getIsMale() { return UserDefaults::getBool("CharacterGender"); }
