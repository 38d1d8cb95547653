#include "Progress/Enrol.h"

#include "App/Enrolment.h"
#include "Progress/EnergyModel.h"
#include "Progress/LimitedPropertyModel.h"

void enrolProgress() {
    Enrolment &table = enrolment();
    table.energy = [] { return EnergyModel::getInstance(); };
    table.limitedGoods = [] { return LimitedPropertyModel::getInstance(); };
    table.loginStep(LoginStep::Energy) = [] { EnergyModel::getInstance()->setEnergyWhenComingBack(); };
}
