/*
 * Turns a level number into two possible paths, the writable folder first, and either tests them
 * or reads them into the play model.
 */
#include "Scene/PreLevel/LevelFiles.h"

#include "App/UserModel.h"
#include "Level/BoardPlayModel.h"
#include "Scene/SceneEnrolment.h"
#include "platform/base/Files.h"
#include "platform/base/Format.h"

#include <algorithm>
#include <array>

namespace {

std::array<std::string, 2> filesOf(int level) {
    const std::string name = LevelFiles::nameOf(level);
    // Stops here so that no bare folder path is taken for a level file.
    if (name.empty()) return {};
    return {Files::writableDir() + name, "Level/" + name};
}

} // namespace

std::string LevelFiles::nameOf(int level) {
    const auto &fileOf = sceneEnrolment().levelFile;
    // Without a naming hook, level 7 is "level007.json".
    return fileOf ? fileOf(level) : formatText("level%03d.json", level);
}

bool LevelFiles::exists(int level) { return std::ranges::any_of(filesOf(level), Files::exists); }

bool LevelFiles::load(int level) {
    BoardPlayModel *model = BoardPlayModel::instance();
    // Stays set even when reading fails. MapLevelWindow::loadAgain compares this number, so it
    // doesn't try a failed level twice.
    model->setCurLevel(level);
    model->setActivityIndex(0);
    if (!std::ranges::any_of(filesOf(level), [model](const std::string &file) { return model->loadMap(file); }))
        return false;
    // A player who keeps losing his newest level may get it made easier.
    if (level == UserModel::instance()->getCurWorldCurLevel() && model->checkDynamicRules("gs"))
        model->dynamicAdjustLevelInfo();
    return true;
}
