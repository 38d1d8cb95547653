#include "Store/Enrol.h"

#include "App/Enrolment.h"
#include "Scene/SceneEnrolment.h"
#include "Store/MallModel.h"

void enrolStore() {
    enrolment().boosterNameKey = [](int boosterId) {
        const ShopData *entry = MallModel::instance()->getGamePowerShopData(boosterId);
        return entry ? entry->getNameKey() : std::string();
    };
    sceneEnrolment().boosterOffer = [](int boosterId) -> std::optional<ShopOffer> {
        const ShopData *entry = MallModel::instance()->getGamePowerShopData(boosterId);
        if (!entry) return std::nullopt;
        return ShopOffer{entry->getShopID(), entry->getCost()};
    };
    sceneEnrolment().buyGoods = [](int shopId, int count, int price, int source, int level) {
        return MallModel::instance()->buyGoods(shopId, count, price, source, level);
    };
}
