/*
 * Fills the enrolment tables with functions of the world map, so that code elsewhere can reach it
 * through those tables. The functions look up the world or the map layer at each call, so they can
 * be enrolled before either exists.
 */
#include "WorldMap/Enrol.h"

#include "App/Enrolment.h"
#include "App/SingletonTemplate.h"
#include "Level/LevelListener.h"
#include "Scene/SceneEnrolment.h"
#include "WorldMap/HomeLoadLayer.h"
#include "WorldMap/MapLayer.h"
#include "WorldMap/MapLevelButton.h"
#include "WorldMap/QSHudButton.h"
#include "WorldMap/QSWorldLayer.h"
#include "WorldMap/WorldLayer.h"
#include "WorldMap/WorldModel.h"

namespace {

struct Wins : LevelListener {
    void onNextLevelOpened(int) override { WorldLayer::s_bPlayGoToNextLevelAnimation = true; }
};

} // namespace

void enrolWorldMap() {
    enrolment().initAllWorlds = [] { WorldModel::instance()->initAllWorlds(); };
    enrolment().currentWorldType = [] { return WorldModel::instance()->getActiveWorldType(); };
    sceneEnrolment().levelFile = [](int level) {
        const World *world = WorldModel::instance()->getCurrentWolrd();
        // With 21 buttons the levels 1 to 20 are valid, and level 1 is the button at index 0.
        // Without a world the count is 0, so each level gets the empty name.
        const int levels = world ? int(world->getLevelButtons().size()) - 1 : 0; // without the destination
        return level >= 1 && level <= levels ? world->getLevelButtons()[std::size_t(level - 1)].getLevelFile() : "";
    };
    sceneEnrolment().showEnergyChange = [](int change) {
        QSHudButton::playValueChangeAnimation(QSHudButton::Energy, change);
    };
    sceneEnrolment().goToGameLayer = [] {
        if (MapLayer *map = MapLayer::instance()) map->goToGameLayer();
    };
    sceneEnrolment().isMapOpen = [] { return MapLayer::instance() != nullptr; };
    enrolment().loadingScene = HomeLoadLayer::scene;
    sceneEnrolment().mapScene = MapLayer::scene;
    // Static, because the listener has to outlive this call.
    static Wins wins;
    // These flags are plain statics outside the singletons, so a reset has to set them back by
    // hand.
    Singletons::resetToo([] {
        MapLayer::s_bIsFirstToMapLayer = true;
        MapLevelButton::s_bEnableButton = false;
        WorldLayer::s_bPlayGoToNextLevelAnimation = QSWorldLayer::s_bPlayGoToNextLevelAnimation = false;
    });
}
