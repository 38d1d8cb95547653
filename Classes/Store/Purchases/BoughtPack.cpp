/*
 * Carries a paid gift pack from the purchase to the window that shows it. announceBoughtPack notes
 * the product and posts an event, a window reads the event with paidPack and calls showBoughtPack,
 * and that clears the note. If the note is still there after posting, a short text appears
 * instead, which relies on the observers running within post.
 */
#include "Store/Purchases/BoughtPack.h"

#include "Engine/PopupMessage.h"
#include "Progress/Energy/EnergyModel.h"
#include "Progress/Rewards/RewardObtainWindow.h"
#include "Scene/WindowParts.h"
#include "Store/Purchases/InAppPurchaseModel.h"
#include "Store/Purchases/PromotionModel.h"
#include "platform/app/Director.h"
#include "platform/base/Containers.h"

#include <utility>

namespace {
// The pack announced but not yet shown. It is empty again whenever announceBoughtPack returns.
std::string unshown;
} // namespace

void announceBoughtPack(const std::string &productId) {
    unshown = productId;
    Director::instance().events().post("EventPlatformPaymentFinished", Text::create(productId));
    if (std::exchange(unshown, "").empty()) return;
    PopupMessage::show(gameText("purchase_success_title"));
    EnergyModel::getInstance()->startOwedHours();
}

std::string paidPack(Ref *eventObject) {
    const auto *id = dynamic_cast<Text *>(eventObject);
    // Both models have to know the product, so plain gold, which has no promotion data, gives "".
    const bool isPack = id && InAppPurchaseModel::instance()->getProductDataByProductID(id->value()) &&
                        PromotionModel::instance()->getPromotionDataByProductID(id->value());
    return isPack ? id->value() : "";
}

void showBoughtPack(const std::string &productId, std::function<void(Ref *)> onEnd) {
    // The first call empties the note, so a second window asking for the same pack finds "" and
    // shows nothing.
    if (std::exchange(unshown, "") != productId) return;
    const PromotionData *pack = PromotionModel::instance()->getPromotionDataByProductID(productId);
    const PromotionData::Goods goods = pack ? pack->getAllItems() : PromotionData::Goods();
    RewardObtainWindow::present(goods, {.credit = false}, std::move(onEnd));
}
