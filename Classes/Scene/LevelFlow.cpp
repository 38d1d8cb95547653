#include "Scene/LevelFlow.h"

#include "App/UserModel.h"
#include "Engine/PopupMessage.h"
#include "Level/BoardPlayModel.h"
#include "Scene/GameLayer.h"
#include "platform/app/Director.h"
#include "platform/base/Files.h"
#include "platform/base/Format.h"

#include <algorithm>
#include <array>

namespace {

// A level's own copy among the saved data comes before the one the game brings along.
std::array<std::string, 2> levelFiles(int level) {
    const std::string name = formatText("level%03d.json", level);
    return {Files::writableDir() + name, "Level/" + name};
}

bool hasLevel(int level) {
    const auto files = levelFiles(level);
    return std::any_of(files.begin(), files.end(), [](const std::string &file) { return Files::exists(file); });
}

bool load(const std::string &file) { return BoardPlayModel::instance()->loadMap(file); }

Scene *sceneOfLoadedLevel(int level) {
    BoardPlayModel *model = BoardPlayModel::instance();
    model->setCurLevel(level);
    model->setActivityIndex(0);
    model->loadItemsTexture();
    return GameLayer::scene();
}

} // namespace

int LevelFlow::currentLevel() {
    const int newest = UserModel::instance()->getCurrentLevel();
    int level = 1;
    while (level < newest && hasLevel(level + 1)) ++level;
    return level;
}

Scene *LevelFlow::currentScene() {
    const int level = currentLevel();
    const auto files = levelFiles(level);
    if (std::none_of(files.begin(), files.end(), load)) return nullptr;
    // A player who keeps losing may get the level made easier.
    BoardPlayModel *model = BoardPlayModel::instance();
    if (model->checkDynamicRules("gs")) model->dynamicAdjustLevelInfo();
    return sceneOfLoadedLevel(level);
}

bool LevelFlow::enterLevel(const std::string &file) {
    Scene *scene = load(file) ? sceneOfLoadedLevel(currentLevel()) : nullptr;
    if (scene)
        Director::instance().replaceScene(scene);
    else
        PopupMessage::show("Level Data Error!");
    return scene != nullptr;
}
