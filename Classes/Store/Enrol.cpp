#include "Store/Enrol.h"

#include "App/Enrolment.h"
#include "Scene/SceneEnrolment.h"
#include "Store/Advertising/EnrolAdvertising.h"
#include "Store/MallModel.h"
#include "Store/Purchases/EnrolPurchases.h"

void enrolStore() {
    enrolPurchases();
    enrolAdvertising();
    enrolment().boosterNameKey = [](int boosterId) {
        const ShopData *entry = MallModel::instance()->getGamePowerShopData(boosterId);
        return entry ? entry->getNameKey() : std::string();
    };
    const auto offer = [](const ShopData *entry) -> std::optional<ShopOffer> {
        if (!entry) return std::nullopt;
        return ShopOffer{entry->getShopID(), entry->getCost()};
    };
    sceneEnrolment().boosterOffer = [offer](int boosterId) {
        return offer(MallModel::instance()->getGamePowerShopData(boosterId));
    };
    sceneEnrolment().energyOffer = [offer](int entry) {
        return offer(MallModel::instance()->getEnergyShopData(entry));
    };
    sceneEnrolment().wheelOffer = [offer] { return offer(MallModel::instance()->getWheelLotteryShopData()); };
    sceneEnrolment().buyGoods = [](int shopId, int count, int price, int source, int level) {
        return MallModel::instance()->buyGoods(shopId, count, price, source, level);
    };
}
