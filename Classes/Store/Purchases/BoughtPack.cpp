#include "Store/Purchases/BoughtPack.h"

#include "Progress/Rewards/RewardObtainWindow.h"
#include "Store/Purchases/PromotionModel.h"

void showBoughtPack(const std::string &productId, std::function<void(Ref *)> onEnd) {
    const PromotionData *pack = PromotionModel::instance()->getPromotionDataByProductID(productId);
    const PromotionData::Goods goods = pack ? pack->getAllItems() : PromotionData::Goods();
    RewardObtainWindow::present(goods, {.credit = false}, std::move(onEnd));
}
