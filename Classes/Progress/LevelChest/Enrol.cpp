/*
 * Hooks the level chest into the map: its data is prepared in a loading step, and its button and
 * popup are made on request. The popup is due when enough levels have been counted, and its window
 * gets the current chest's content.
 */
#include "Progress/Enrol.h"

#include "Progress/LevelChest/LevelChestButton.h"
#include "Progress/LevelChest/LevelChestModel.h"
#include "Progress/LevelChest/LevelChestRewardWindow.h"
#include "WorldMap/MapEnrolment.h"

void enrolLevelChest() {
    const auto model = [] { return LevelChestModel::getInstance(); };
    MapEnrolment &map = mapEnrolment();
    map.loadingStep(LoadingStep::LevelChest) = [model] { model()->init(); };
    map.levelChestButton = [] { return LevelChestButton::create(); };
    map.popup(MapPopupKind::LevelChest) = {
        [model](const MapVisit &) { return model()->checkAimAccomplish(); },
        [model] { return LevelChestRewardWindow::create(model()->getCurLevelChestRewardItems()); },
        {},
    };
}
