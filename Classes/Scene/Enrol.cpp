#include "Scene/Enrol.h"

#include "App/AppRaterModel.h"
#include "App/Enrolment.h"
#include "App/GameModel.h"
#include "App/SettingModel.h"
#include "App/SoundModel.h"
#include "Engine/EngineEnrolment.h"
#include "Scene/BaseCharacter.h"
#include "Scene/GameLayer.h"
#include "Scene/GameTargetNode.h"
#include "Scene/LevelFlow.h"
#include "Scene/SceneEnrolment.h"
#include "Scene/Tutorial/TutorialLayer.h"
#include "Scene/Tutorial/TutorialManager.h"

void enrolScene() {
    enrolment().isLevelRunning = [] { return GameLayer::instance() != nullptr; };
    enrolment().loadingScene = [] {
        SoundModel::instance()->init();
        SettingModel::instance()->init();
        GameModel::instance()->loadImportantTextures();
        AppRaterModel::instance()->parse();
        return LevelFlow::currentScene();
    };
    sceneEnrolment().mapScene = LevelFlow::currentScene;
    sceneEnrolment().tutorials = TutorialManager::getInstance;
    sceneEnrolment().tutorialLayer = TutorialLayer::create;

    EngineEnrolment &flights = engineEnrolment();
    flights.createIcon = [](int goalType, int code) -> Node * { return GameTargetNode::create(goalType, code); };
    flights.onTargetItemDisposed = [] {
        BaseCharacter *mascot = GameLayer::instance() ? GameLayer::instance()->getCharacter() : nullptr;
        if (mascot) mascot->onTargetItemDisposed();
    };
}
