/*
 * Plays an armature's movements in answer to the level's events, and puts the win window into the
 * running scene. It sets ready_ at once in init, so the steps inherited from BaseCharacter are not
 * held up by its movements. Collected items reach it through the director's events, which it joins
 * in init and leaves in its destructor.
 */
#include "Scene/BoerCharacter.h"

#include "Engine/AnimationManager.h"
#include "Level/WinConditionManager.h"
#include "Scene/GameLayer.h"
#include "Scene/WinWindow.h"
#include "platform/app/Director.h"

namespace {
constexpr int WinWindowZ = 1, ManyMatches = 2;
}

BoerCharacter *BoerCharacter::create() { return createRef<BoerCharacter>(); }

void BoerCharacter::boerWin() {
    Scene *scene = Director::instance().getRunningScene();
    WinWindow *window = scene ? WinWindow::create() : nullptr;
    if (window) scene->addChild(window, WinWindowZ, GameLayer::WinWindowName);
}

bool BoerCharacter::init() {
    ready_ = true;
    Armature::addFile("Character/boer/Animation.ExportJson");
    initWithArmature("");
    Director::instance().events().observe(this, "EventItemCollected",
                                          [this](Ref *record) { onTargetItemCollected(record); });
    return true;
}

// The observer captures this, so it must be gone before the object is.
BoerCharacter::~BoerCharacter() { Director::instance().events().ignoreAll(this); }

void BoerCharacter::onGameStarted() {
    BaseCharacter::onGameStarted();
    playWithEndless({"down", "stand"});
}

void BoerCharacter::onTargetItemCollected(Ref *record) {
    GirlCharacter::onTargetItemCollected(record);
    const WinConditionManager *goals = WinConditionManager::instance();
    const std::string movement = getAnimation() ? getAnimation()->currentMovement() : "";
    // A cheer that is still playing is not started afresh by the next item, and a lost level gets
    // none.
    if (goals->isLose() || movement == "win" || movement == "jump_1") return;
    // A combo of 3 or more gives "jump_1", 2 or fewer gives "win"; both settle into a looping
    // "stand".
    playWithEndless({goals->getDisposeCombo() > ManyMatches ? "jump_1" : "win", "stand"});
}

void BoerCharacter::onGameWin() {
    if (getAnimation()) getAnimation()->play("jump_1", true);
}

void BoerCharacter::onGameLose() { playWithEndless({"cry", "move"}); }

void BoerCharacter::onResurrection() {
    if (getAnimation()) getAnimation()->play("stand");
}

void BoerCharacter::onRoundClear() {
    if (getAnimation()) getAnimation()->play("win");
}
