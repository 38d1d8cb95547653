/*
 * Gives the app and the scenes their access to the shop: names, offers, purchases and windows.
 * They call lambdas and get plain values or nodes, so they needn't know MallModel.
 */
#include "Store/Enrol.h"

#include "App/Enrolment.h"
#include "App/Utils.h"
#include "Scene/SceneEnrolment.h"
#include "Store/Mall/BuyWindow.h"
#include "Store/Mall/FreePowerWindow.h"
#include "Store/Mall/MallModel.h"
#include "Store/Mall/NewGoldMallWindow.h"

namespace {

// A missing entry becomes an empty optional, so callers can tell "not sold" from a price of 0.
std::optional<ShopOffer> offer(const ShopData *entry) {
    if (!entry) return std::nullopt;
    return ShopOffer{entry->getShopID(), entry->getCost()};
}

} // namespace

void enrolMall() {
    // Kept as a lambda so that the model is fetched at each call and not while enrolling.
    const auto mall = [] { return MallModel::instance(); };
    enrolment().boosterNameKey = [mall](int boosterId) {
        const ShopData *entry = mall()->getGamePowerShopData(boosterId);
        return entry ? entry->getNameKey() : std::string();
    };
    SceneEnrolment &scene = sceneEnrolment();
    scene.boosterOffer = [mall](int boosterId) { return offer(mall()->getGamePowerShopData(boosterId)); };
    scene.energyOffer = [mall](int entry) { return offer(mall()->getEnergyShopData(entry)); };
    scene.wheelOffer = [mall] { return offer(mall()->getWheelLotteryShopData()); };
    scene.buyGoods = [mall](int shopId, int count, int price, int source, int level) {
        return mall()->buyGoods(shopId, count, price, source, level);
    };
    // The return type is written out because the two branches give pointers to different classes.
    // The video build offers a booster for a video where the others sell it.
    scene.boosterShop = [](int boosterId) -> Node * {
        if (isBuildFor(VideoStore)) return FreePowerWindow::create(boosterId);
        return GameBuyBoard::create(boosterId);
    };
    scene.boosterShopById = [](int shopId) { return BuyWindow::create(shopId); };
    scene.goldShop = [] { return NewGoldMallWindow::create(); };
}
