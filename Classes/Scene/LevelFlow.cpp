/*
 * Picks a level, loads it into the play model and builds the game scene from it. Loading always
 * comes before sceneOfLoadedLevel, which works on whatever the model holds. currentScene returns
 * its scene to the caller, while enterLevel replaces the running one itself.
 */
#include "Scene/LevelFlow.h"

#include "App/UserModel.h"
#include "Engine/PopupMessage.h"
#include "Level/BoardPlayModel.h"
#include "Scene/GameLayer.h"
#include "Scene/PreLevel/LevelFiles.h"
#include "platform/app/Director.h"

namespace {

void showDataError() { PopupMessage::show("Level Data Error!"); }

Scene *sceneOfLoadedLevel() {
    BoardPlayModel::instance()->loadItemsTexture();
    return GameLayer::scene();
}

} // namespace

bool LevelFlow::load(int level) { return LevelFiles::load(level); }

int LevelFlow::currentLevel() {
    const int newest = UserModel::instance()->getCurrentLevel();
    // Stops at the first missing file: with 8 as the newest level and files 1 to 5, the result is
    // 5. Level 1 is returned without a look at its file.
    int level = 1;
    while (level < newest && LevelFiles::exists(level + 1)) ++level;
    return level;
}

Scene *LevelFlow::currentScene() {
    bool damaged = false;
    int level = currentLevel();
    while (level > 0 && !LevelFiles::load(level, &damaged)) --level;      // one that was won before, rather than none
    if (damaged) Director::instance().performOnGameThread(showDataError); // the scene must run to show it
    return level > 0 ? sceneOfLoadedLevel() : nullptr;
}

bool LevelFlow::enterLevel(const std::string &file) {
    BoardPlayModel *model = BoardPlayModel::instance();
    model->setCurLevel(currentLevel());
    model->setActivityIndex(0);
    // The running scene is replaced only after the file has loaded.
    Scene *scene = model->loadMap(file) ? sceneOfLoadedLevel() : nullptr;
    if (scene)
        Director::instance().replaceScene(scene);
    else
        showDataError();
    return scene != nullptr;
}
