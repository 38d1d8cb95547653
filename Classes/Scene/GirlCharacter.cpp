/*
 * Draws the mascot and answers the level's events, some with a movement of the bird, others by
 * passing them on. Movements go through play, which does nothing when the skeleton is missing and
 * a still picture stands in. A movement that plays once falls back to "stand", while a looped one
 * lasts until the next play. The two step events move the board's state machine on and need a
 * board that exists.
 */
#include "Scene/GirlCharacter.h"

#include "Board/Board.h"
#include "Board/BoardStateMachine.h"
#include "Engine/AnimationManager.h"
#include "Engine/SpineDataManager.h"
#include "Level/BoardPlayModel.h"
#include "Scene/BoerCharacter.h"
#include "Scene/WindowParts.h"

namespace {
constexpr float BirdScale = 0.74f;
constexpr Vec2 BirdPlace{0, -99}; // its lower edge, behind the ring
} // namespace

GirlCharacter *GirlCharacter::create() { return createRef<GirlCharacter>(); }

bool GirlCharacter::init() {
    ready_ = true;
    // Background, bird and ring are added in this order, so that the ring covers the bird's edge.
    addPicture(this, "game/role_kuang_bg.png", {});
    bird_ =
        SpineDataManager::getInstance()->getSkeletonAnimationObject("Character/plume.json", "Character/plume.atlas");
    if (bird_) {
        bird_->setScale(BirdScale);
        bird_->setPosition(BirdPlace);
        addChild(bird_);
        play("stand", true);
    } else {
        addPicture(this, "game/role.png", {});
    }
    addPicture(this, "game/role_kuang.png", {});
    return true;
}

void GirlCharacter::play(const char *movement, bool forEver) {
    if (!bird_) return;
    bird_->play(0, movement, forEver);
    // This return to "stand" is also what lets onTargetItemDisposed cheer again.
    if (!forEver) bird_->queue(0, "stand", true);
}

void GirlCharacter::onTargetItemDisposed() {
    // Only a standing bird cheers, so many items at once don't restart the movement, and a looped
    // "worry" or "cheer" isn't cut short.
    if (bird_ && bird_->currentAnimation() == "stand") play("cheer", false);
}

void GirlCharacter::onTargetItemCollected(Ref *) { AnimationManager::instance()->onItemCollected(); }

void GirlCharacter::onSweetTime() { play("cheer", true); }

void GirlCharacter::onGameWin() {
    if (BoardPlayModel::instance()->getActivityIndex() == 0) BoerCharacter::boerWin();
}

void GirlCharacter::onGameLose() { play("worry", true); }

void GirlCharacter::onResurrection() { play("cheer", false); }

void GirlCharacter::onStepPost() { Board::instance()->getStateMachine()->setState(StateStepEnd); }

void GirlCharacter::onStepEnd() { Board::instance()->getStateMachine()->setState(StateCheckGameResult); }
