/*
 * Hooks the energy into the game: its service, the login step that settles the time away, and the
 * maker of its window.
 */
#include "Progress/Enrol.h"

#include "App/Enrolment.h"
#include "Progress/Energy/EnergyModel.h"
#include "Progress/Energy/EnergyWindow.h"
#include "Scene/SceneEnrolment.h"

void enrolEnergy() {
    enrolment().energy = [] { return EnergyModel::getInstance(); };
    enrolment().loginStep(LoginStep::Energy) = [] { EnergyModel::getInstance()->setEnergyWhenComingBack(); };
    sceneEnrolment().energyWindow = [] { return EnergyWindow::create(); };
}
