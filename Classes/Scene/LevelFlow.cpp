#include "Scene/LevelFlow.h"

#include "App/UserModel.h"
#include "Engine/PopupMessage.h"
#include "Level/BoardPlayModel.h"
#include "Scene/GameLayer.h"
#include "platform/app/Director.h"
#include "platform/base/Files.h"
#include "platform/base/Format.h"

namespace {

Scene *load(const std::string &file, int level) {
    BoardPlayModel *model = BoardPlayModel::instance();
    if (!model->loadMap(file)) return nullptr;
    model->setCurLevel(level);
    model->setActivityIndex(0);
    model->loadItemsTexture();
    return GameLayer::scene();
}

} // namespace

std::string LevelFlow::levelFile(int level) {
    const std::string name = formatText("level%03d.json", level), own = Files::writableDir() + name;
    return Files::exists(own) ? own : "Level/" + name;
}

int LevelFlow::currentLevel() {
    const int newest = UserModel::instance()->getCurrentLevel();
    int level = 1;
    while (level < newest && Files::exists(levelFile(level + 1))) ++level;
    return level;
}

Scene *LevelFlow::currentScene() { return load(levelFile(currentLevel()), currentLevel()); }

bool LevelFlow::enterLevel(const std::string &file) {
    Scene *scene = load(file, currentLevel());
    if (scene)
        Director::instance().replaceScene(scene);
    else
        PopupMessage::show("Level Data Error!");
    return scene != nullptr;
}
