/*
 * Fills the hooks through which other code reaches the tutorials, the goal icons and the mascot
 * without including their classes. It has to run before a level makes use of those hooks.
 */
#include "Scene/Enrol.h"

#include "Engine/EngineEnrolment.h"
#include "Scene/BaseCharacter.h"
#include "Scene/GameLayer.h"
#include "Scene/GameTargetNode.h"
#include "Scene/SceneEnrolment.h"
#include "Scene/Tutorial/TutorialLayer.h"
#include "Scene/Tutorial/TutorialManager.h"

void enrolScene() {
    sceneEnrolment().tutorials = TutorialManager::getInstance;
    sceneEnrolment().tutorialLayer = TutorialLayer::create;

    EngineEnrolment &flights = engineEnrolment();
    flights.createIcon = [](int goalType, int code) -> Node * { return GameTargetNode::create(goalType, code); };
    flights.onTargetItemDisposed = [] {
        // Looked up on each call, because the hook outlives the levels; between levels there is no
        // layer, and early in init no mascot yet.
        BaseCharacter *mascot = GameLayer::instance() ? GameLayer::instance()->getCharacter() : nullptr;
        if (mascot) mascot->onTargetItemDisposed();
    };
}
