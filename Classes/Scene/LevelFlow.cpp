#include "Scene/LevelFlow.h"

#include "App/UserModel.h"
#include "Engine/PopupMessage.h"
#include "Level/BoardPlayModel.h"
#include "Scene/GameLayer.h"
#include "Scene/SceneEnrolment.h"
#include "platform/app/Director.h"
#include "platform/base/Files.h"
#include "platform/base/Format.h"

#include <algorithm>
#include <array>

namespace {

// A level's own copy among the saved data comes before the one the game brings along.
std::array<std::string, 2> levelFiles(int level) {
    const auto &fileOf = sceneEnrolment().levelFile;
    const std::string name = fileOf ? fileOf(level) : formatText("level%03d.json", level);
    if (name.empty()) return {};
    return {Files::writableDir() + name, "Level/" + name};
}

bool hasLevel(int level) {
    const auto files = levelFiles(level);
    return std::any_of(files.begin(), files.end(), [](const std::string &file) { return Files::exists(file); });
}

bool loadFile(const std::string &file) { return BoardPlayModel::instance()->loadMap(file); }

// The first of its files that can be read; `damaged` when one can't.
bool loadLevel(int level, bool &damaged) {
    for (const std::string &file : levelFiles(level)) {
        if (loadFile(file)) return true;
        damaged |= Files::exists(file);
    }
    return false;
}

void showDataError() { PopupMessage::show("Level Data Error!"); }

Scene *sceneOfLoadedLevel(int level) {
    BoardPlayModel *model = BoardPlayModel::instance();
    model->setCurLevel(level);
    model->setActivityIndex(0);
    model->loadItemsTexture();
    return GameLayer::scene();
}

} // namespace

bool LevelFlow::load(int level) {
    bool damaged = false;
    if (!loadLevel(level, damaged)) return false;
    BoardPlayModel *model = BoardPlayModel::instance();
    model->setCurLevel(level);
    model->setActivityIndex(0);
    if (level == UserModel::instance()->getCurrentLevel() && model->checkDynamicRules("gs"))
        model->dynamicAdjustLevelInfo();
    return true;
}

int LevelFlow::currentLevel() {
    const int newest = UserModel::instance()->getCurrentLevel();
    int level = 1;
    while (level < newest && hasLevel(level + 1)) ++level;
    return level;
}

Scene *LevelFlow::currentScene() {
    bool damaged = false;
    int level = currentLevel();
    while (level > 0 && !loadLevel(level, damaged)) --level;              // one that was won before, rather than none
    if (damaged) Director::instance().performOnGameThread(showDataError); // the scene must run to show it
    if (level == 0) return nullptr;
    // A player who keeps losing may get the level made easier.
    BoardPlayModel *model = BoardPlayModel::instance();
    if (model->checkDynamicRules("gs")) model->dynamicAdjustLevelInfo();
    return sceneOfLoadedLevel(level);
}

bool LevelFlow::enterLevel(const std::string &file) {
    Scene *scene = loadFile(file) ? sceneOfLoadedLevel(currentLevel()) : nullptr;
    if (scene)
        Director::instance().replaceScene(scene);
    else
        showDataError();
    return scene != nullptr;
}
