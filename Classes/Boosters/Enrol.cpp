#include "Boosters/Enrol.h"

#include "Boosters/GamePowerBoard.h"
#include "Boosters/MapPowerDisposeBoard.h"
#include "Scene/SceneEnrolment.h"

void enrolBoosters() {
    sceneEnrolment().boosterBar = []() -> BoosterBar * { return GamePowerBoard::create(); };
    sceneEnrolment().boosterPlayIn = MapPowerDisposeBoard::create;
}
