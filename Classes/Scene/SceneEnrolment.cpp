#include "Scene/SceneEnrolment.h"

#include "App/AppRaterModel.h"
#include "App/Enrolment.h"
#include "App/GameModel.h"
#include "App/SettingModel.h"
#include "App/SoundModel.h"
#include "Engine/FlightTies.h"
#include "Scene/BaseCharacter.h"
#include "Scene/GameLayer.h"
#include "Scene/GameTargetNode.h"
#include "Scene/LevelFlow.h"

SceneEnrolment &sceneEnrolment() {
    static auto *table = new SceneEnrolment();
    return *table;
}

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

    FlightTies &flights = FlightTies::instance();
    flights.createIcon = [](int goalType, int code) -> Node * { return GameTargetNode::create(goalType, code); };
    flights.onTargetItemDisposed = [] {
        BaseCharacter *mascot = GameLayer::instance() ? GameLayer::instance()->getCharacter() : nullptr;
        if (mascot) mascot->onTargetItemDisposed();
    };
}
