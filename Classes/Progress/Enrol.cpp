#include "Progress/Enrol.h"

#include "App/Enrolment.h"
#include "Progress/Energy/EnergyModel.h"
#include "Progress/LimitedPropertyModel.h"
#include "Scene/SceneEnrolment.h"

void enrolProgress() {
    Enrolment &table = enrolment();
    table.energy = [] { return EnergyModel::getInstance(); };
    table.limitedGoods = [] { return LimitedPropertyModel::getInstance(); };
    sceneEnrolment().limitedGoodsEnd = [](int type, int id) {
        const auto goods = LimitedPropertyModel::getInstance()->getLimitedPropertyData(type, id);
        return goods.empty() ? 0 : goods.front().getValidTime();
    };
    table.loginStep(LoginStep::Energy) = [] { EnergyModel::getInstance()->setEnergyWhenComingBack(); };
    enrolWheel();
    enrolMissions();
    enrolLevelChest();
    enrolGiftBox();
}
