#include "Store/Offers/PromotionBoard.h"

#include "App/PropertyModel.h"
#include "Progress/Rewards/RewardTexts.h"
#include "Scene/WindowParts.h"
#include "Store/Purchases/InAppPurchaseModel.h"
#include "platform/app/Director.h"

namespace {

constexpr Vec2 FirstGood{80, 75}, NextGood{120, 0}, AmountShift{0, -26}, BuyPlace{620, 70}, PricePart{0.5f, 0.5f};
constexpr float IconWidth = 90;
constexpr Color Violet{156, 80, 197, 255};
constexpr TextStyle AmountText{30, Color::White, Violet, 2, 0, 110, true};
constexpr TextStyle PriceText{35, Color::White, Violet, 2, 0, 150};

} // namespace

bool PromotionBoard::init(const PromotionData &pack) {
    productId_ = pack.getProductID();
    Sprite *strip = addPicture(this, "UI/promotion/promotion_bg.png", {});
    if (!strip) return true;
    strip->setAnchorPoint({0.5f, 0});
    fitWidth(strip, Director::instance().getWinSize().width);
    Vec2 place = FirstGood;
    for (const PropertyData &good : pack.getAllItems()) {
        fitWidth(addPicture(strip, PropertyModel::instance()->getResName(good), place), IconWidth);
        addText(strip, amountText(good, "x", "+"), place + AmountShift, AmountText, 1);
        place += NextGood;
    }
    const InAppPurchaseData *product = InAppPurchaseModel::instance()->getProductDataByProductID(productId_);
    if (!product) return true;
    if (SimpleButton *buy =
            addButton(strip, "UI/promotion/btn_buy.png", BuyPlace, [this](Ref *sender) { onButtonPressed(sender); })) {
        buy->setVibrate(true);
        addCaption(buy, product->getLocalizedPrice(), PriceText, PricePart);
    }
    return true;
}

void PromotionBoard::onButtonPressed(Ref *) { InAppPurchaseModel::instance()->androidPurchaseGiftPackage(productId_); }
