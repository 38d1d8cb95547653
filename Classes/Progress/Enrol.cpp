/*
 * Plugs this package into callable fields of the app and scene tables, so that code there reaches
 * limited goods, owed goods and the reward window through those fields. After its own rows it runs
 * the enrol function of each folder. The lambdas fetch the model when they are called, not while
 * enrolling.
 */
#include "Progress/Enrol.h"

#include "App/Enrolment.h"
#include "Progress/LimitedPropertyModel.h"
#include "Progress/Rewards/OwedGoods.h"
#include "Progress/Rewards/RewardObtainWindow.h"
#include "Scene/SceneEnrolment.h"

void enrolProgress() {
    enrolment().limitedGoods = [] { return LimitedPropertyModel::getInstance(); };
    // Only the first entry found for type and id counts; 0 means that there was none.
    sceneEnrolment().limitedGoodsEnd = [](int type, int id) {
        const auto goods = LimitedPropertyModel::getInstance()->getLimitedPropertyData(type, id);
        return goods.empty() ? 0 : goods.front().getValidTime();
    };
    sceneEnrolment().presentGoods = [](const std::vector<PropertyData> &goods) { RewardObtainWindow::present(goods); };
    sceneEnrolment().oweGoods = OwedGoods::owe;
    sceneEnrolment().settleGoods = OwedGoods::settle;
    enrolEnergy();
    enrolSettings();
    enrolFriends();
    enrolLevelResults();
    enrolFirstLevels();
    enrolWheel();
    enrolMissions();
    enrolLevelChest();
    enrolOwedGoods();
    enrolGiftBox();
    enrolWinStreak();
    enrolCheckIn();
    enrolOnlineReward();
}
