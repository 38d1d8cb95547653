/*
 * Passes questions about the loaded tutorial on to the one TutorialModel and keeps a pointer to
 * the overlay made last. A config must be loaded before an overlay can be made, and the maker
 * comes from sceneEnrolment(), so this code needn't know the overlay's class. Removal looks at the
 * tutorial type in the same config to choose who is told.
 */
#include "Scene/Tutorial/TutorialManager.h"

#include "Scene/GameLayer.h"
#include "Scene/SceneEnrolment.h"
#include "Scene/Tutorial/TutorialModel.h"
#include "platform/app/Director.h"

bool TutorialManager::loadConfig(const std::string &file, const std::string &key) {
    return TutorialModel::instance()->loadConfig(file, key);
}

int TutorialManager::getStartMove() const {
    return TutorialModel::instance()->getTutorialConfig().generateTutorialOnStep;
}

int TutorialManager::getRetryCount() const { return TutorialModel::instance()->getTutorialConfig().retry; }

bool TutorialManager::showTutorial(int level) const { return TutorialModel::instance()->showTutorial(level); }

void TutorialManager::setTutorialPass(int level) { TutorialModel::instance()->setTutorialPass(level); }

LevelTutorial *TutorialManager::createTutorial() {
    const auto &make = sceneEnrolment().tutorialLayer;
    // An early return here leaves current_ as it was; the overload that takes a file clears it
    // beforehand.
    if (TutorialModel::instance()->getTutorialConfig().steps.empty() || !make) return nullptr;
    current_ = make();
    return current_;
}

LevelTutorial *TutorialManager::createTutorial(const std::string &file, const std::string &key) {
    current_ = nullptr;
    return loadConfig(file, key) ? createTutorial() : nullptr;
}

void TutorialManager::removeTutorial(int code) {
    // Cleared before anybody is told, so whoever reacts to the removal finds no current tutorial.
    current_ = nullptr;
    switch (TutorialModel::instance()->getTutorialConfig().tutorialType) {
    case TutorialConfig::MapHelp:
        Director::instance().events().post("EventRemoveTutorial", Integer::create(code));
        break;
    case TutorialConfig::LevelHelp:
        if (GameLayer *scene = GameLayer::instance()) scene->removeTutorialLayer();
        break;
    default: break;
    }
}
