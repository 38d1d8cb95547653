#include "WorldMap/Enrol.h"

#include "App/Enrolment.h"
#include "Scene/SceneEnrolment.h"
#include "WorldMap/QSHudButton.h"
#include "WorldMap/WorldModel.h"

void enrolWorldMap() {
    enrolment().initAllWorlds = [] { WorldModel::instance()->initAllWorlds(); };
    enrolment().currentWorldType = [] { return WorldModel::instance()->getActiveWorldType(); };
    sceneEnrolment().levelFile = [](int level) {
        const World *world = WorldModel::instance()->getCurrentWolrd();
        const int levels = world ? int(world->getLevelButtons().size()) - 1 : 0; // without the destination
        return level >= 1 && level <= levels ? world->getLevelButtons()[std::size_t(level - 1)].getLevelFile() : "";
    };
    sceneEnrolment().showEnergyChange = [](int change) {
        QSHudButton::playValueChangeAnimation(QSHudButton::Energy, change);
    };
}
