/*
 * Connects the missions with the login, the map's mission service and its side buttons. The model
 * is passed as a function, so enrolling alone doesn't create it.
 */
#include "Progress/Enrol.h"

#include "App/Enrolment.h"
#include "Progress/Missions/MissionMapButton.h"
#include "Progress/Missions/MissionModel.h"

void enrolMissions() {
    const auto model = [] { return MissionModel::getInstance(); };
    enrolment().loginStep(LoginStep::Missions) = [model] { model()->parseServerData(); };
    mapEnrolment().missions = model;
    // Asking with true lets the model take up a saved or first mission before it answers whether
    // the button is due.
    mapEnrolment().sideButtons[MissionButtonTag] = {
        [] { return MissionMapButton::create(); }, [model] { return model()->getShowRaccoonMission(true); }, {}};
}
