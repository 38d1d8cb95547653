/*
 * Lets the next level start without the walk on the map while the current level is at most 10.
 * Login decides whether this is open, works() closes it once the player is past level 10, and the
 * hook in enrolFirstLevels uses both before it loads anything.
 */
#include "Progress/LevelFlow/ContinuousFirst10LevelsModel.h"

#include "App/Enrolment.h"
#include "App/SingletonTemplate.h"
#include "App/UserModel.h"
#include "Progress/Enrol.h"
#include "Scene/PreLevel/LevelFiles.h"
#include "Scene/SceneEnrolment.h"
#include "WorldMap/WorldLayer.h"

namespace {

constexpr int LastLevel = 10;

bool isBeginner() { return UserModel::instance()->getCurrentLevel() <= LastLevel; }

} // namespace

ContinuousFirst10LevelsModel *ContinuousFirst10LevelsModel::getInstance() {
    return SingletonTemplate<ContinuousFirst10LevelsModel>::getInstance();
}

void ContinuousFirst10LevelsModel::parseLogin() { isOpen_ = isBeginner(); }

// The old value is part of the new one, so once closed it stays closed, whatever the level, until
// parseLogin sets it afresh.
bool ContinuousFirst10LevelsModel::works() { return isOpen_ = isOpen_ && isBeginner(); }

bool ContinuousFirst10LevelsModel::loadCurrentLevel() {
    return LevelFiles::load(UserModel::instance()->getCurrentLevel());
}

void enrolFirstLevels() {
    using Model = ContinuousFirst10LevelsModel;
    enrolment().loginStep(LoginStep::FirstTenLevels) = [] { Model::getInstance()->parseLogin(); };
    // In place of the walk on the map, if there is one to come.
    sceneEnrolment().loadNextLevel = [] {
        bool &walk = WorldLayer::s_bPlayGoToNextLevelAnimation;
        // The load comes last because it has an effect. The walk is cancelled only after it
        // succeeds; on false the flag is left standing for the map.
        if (!walk || !Model::getInstance()->works() || !Model::getInstance()->loadCurrentLevel()) return false;
        walk = false;
        return true;
    };
}
