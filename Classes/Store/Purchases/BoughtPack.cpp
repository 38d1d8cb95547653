#include "Store/Purchases/BoughtPack.h"

#include "Progress/Rewards/RewardObtainWindow.h"
#include "Store/Purchases/InAppPurchaseModel.h"
#include "Store/Purchases/PromotionModel.h"
#include "platform/base/Containers.h"

std::string paidPack(Ref *eventObject) {
    const auto *id = dynamic_cast<Text *>(eventObject);
    const bool isPack = id && InAppPurchaseModel::instance()->getProductDataByProductID(id->value()) &&
                        PromotionModel::instance()->getPromotionDataByProductID(id->value());
    return isPack ? id->value() : "";
}

void showBoughtPack(const std::string &productId, std::function<void(Ref *)> onEnd) {
    const PromotionData *pack = PromotionModel::instance()->getPromotionDataByProductID(productId);
    const PromotionData::Goods goods = pack ? pack->getAllItems() : PromotionData::Goods();
    RewardObtainWindow::present(goods, {.credit = false}, std::move(onEnd));
}
