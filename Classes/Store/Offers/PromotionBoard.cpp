/*
 * Builds a strip across the screen with a pack's goods and, when the purchase model knows the
 * product, a button with its price. The product ID is kept from init, so a press can start the
 * purchase without the pack. A missing picture or product leaves out parts of the board but does
 * not make init fail.
 */
#include "Store/Offers/PromotionBoard.h"

#include "App/PropertyModel.h"
#include "Progress/Rewards/RewardTexts.h"
#include "Scene/WindowParts.h"
#include "Store/Purchases/InAppPurchaseModel.h"
#include "platform/app/Director.h"

namespace {

constexpr Vec2 FirstGood{80, 75}, NextGood{120, 0}, AmountShift{0, -26}, BuyPlace{620, 70}, PricePart{0.5f, 0.5f};
constexpr float IconWidth = 90;
// More goods than fit beside the button stand smaller, in two rows.
constexpr std::size_t OneRow = 4;
constexpr Vec2 FirstSmall{56, 106}, NextSmall{98, 0}, SecondRow{0, -62};
constexpr float SmallScale = 0.64f;
constexpr Color Violet{156, 80, 197, 255};
constexpr TextStyle AmountText{30, Color::White, Violet, 2, 0, 110, true};
constexpr TextStyle PriceText{35, Color::White, Violet, 2, 0, 150};

} // namespace

bool PromotionBoard::init(const PromotionData &pack) {
    productId_ = pack.getProductID();
    Sprite *strip = addPicture(this, "UI/promotion/promotion_bg.png", {});
    if (!strip) return true;
    // The strip stands on the node's position, centred, and reaches upwards.
    strip->setAnchorPoint({0.5f, 0});
    fitWidth(strip, Director::instance().getWinSize().width);
    const PromotionData::Goods goods = pack.getAllItems();
    const bool isSmall = goods.size() > OneRow;
    // Rounded up, so the upper row takes the odd one: 5 goods give 3 columns, and the fourth (i =
    // 3) gets column 0 and row 1, at {56, 44}. Up to 4 goods stay in row 0.
    const std::size_t columns = isSmall ? (goods.size() + 1) / 2 : OneRow;
    for (std::size_t i = 0; i < goods.size(); ++i) {
        // Icon and amount share a cell, so a single scale makes both smaller and keeps them
        // together.
        Node *cell = Node::create();
        strip->addChild(cell);
        const auto column = float(i % columns), row = float(i / columns);
        cell->setPosition(isSmall ? FirstSmall + NextSmall * column + SecondRow * row : FirstGood + NextGood * column);
        if (isSmall) cell->setScale(SmallScale);
        fitWidth(addPicture(cell, PropertyModel::instance()->getResName(goods[i]), {}), IconWidth);
        addText(cell, amountText(goods[i], "x", "+"), AmountShift, AmountText, 1);
    }
    // Without the product there is no price to show, so the goods stand without a button.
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
