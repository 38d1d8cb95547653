/*
 * Sells one gift pack in a popup with its goods, a chest with the new and the old price, and a buy
 * button. init chooses the pack and keeps a copy in pack_, and the add methods and the purchase
 * all read that copy, so the window goes on selling the same pack even if the offers change
 * meanwhile. Once a payment for a gift pack is reported, it closes, has the map's buttons arranged
 * and shows the goods.
 */
#include "Store/Offers/TimeLimitPromotionWindow.h"

#include "App/PropertyModel.h"
#include "Progress/Rewards/RewardTexts.h"
#include "Scene/WindowParts.h"
#include "Store/Purchases/BoughtPack.h"
#include "Store/Purchases/InAppPurchaseModel.h"
#include "Store/Purchases/PromotionModel.h"
#include "Store/Purchases/TimeLimitPromotionRuler.h"
#include "WorldMap/MapButtonLayer.h"
#include "platform/app/Director.h"
#include "platform/base/Format.h"

namespace {

constexpr Vec2 TitlePlace{0, 310}, ClosePlace{272, 235}, FramePlace{0, -170}, ChestPlace{0, 75}, BuyPlace{0, -325};
// On the chest's price tag, from its middle.
constexpr Vec2 PricePlace{142, 12}, OldPricePlace{155, 40};
constexpr float TagTurn = 18.5f;
// In the row of goods.
constexpr float IconWidth = 80, GoodWidth = 85, Gap = 20;
constexpr Vec2 AmountShift{0, -25};

constexpr TextStyle TitleText{60, styles::Cream, styles::Brown, 4, 0, 380};
constexpr TextStyle PriceText{30, Color::White, {80, 5, 3, 255}, 2, 0, 80, true};
constexpr TextStyle OldPriceText{26, styles::Brown, Color::White, 0, 0, 70, true};
constexpr TextStyle AmountText{35, Color::White, Color::Black, 2, 0, 80, true};
constexpr TextStyle PlusText{38, Color::White, Color::Black, 2, 0, 0, true};
constexpr TextStyle BuyText{60, styles::Cream, styles::GreenLine, 2, 0, 300};

// The prices on the chest are always written in dollars, while the buy button shows the product's
// localized price.
std::string dollars(float amount) { return formatText("$%.2f", amount); }

void addTagText(Node *chest, const std::string &text, Vec2 place, const TextStyle &style) {
    // Turned so that the text follows the slant of the price tag.
    if (Label *label = addText(chest, text, chest->getContentSize().half() + place, style)) label->setRotation(TagTurn);
}

} // namespace

TimeLimitPromotionWindow *TimeLimitPromotionWindow::create() { return createRef<TimeLimitPromotionWindow>(); }

// Takes the pack of the first running offer. If there is none, or the model does not know its
// product, the first pack from the OfferPack list stands in, and with that list empty there is no
// result.
std::optional<PromotionData> TimeLimitPromotionWindow::getTimeLimitPromotionData() {
    const PromotionModel *packs = PromotionModel::instance();
    const auto offers = TimeLimitPromotionRuler::instance()->getTimeLimitPromotions();
    if (!offers.empty()) // which lack prices and goods
        if (const PromotionData *pack = packs->getPromotionDataByProductID(offers.front().getProductID())) return *pack;
    const auto unsold = packs->getPromotions(PromotionData::OfferPack);
    return unsold.empty() ? std::nullopt : std::optional(unsold.front());
}

bool TimeLimitPromotionWindow::init() {
    const std::optional<PromotionData> pack = getTimeLimitPromotionData();
    // The pack is looked for first, so with nothing to sell no popup is set up at all.
    if (!pack || !BasePopupWindow::init(Zoom)) return false;
    // Has to be set before the add methods below, which take goods, prices and product from it.
    pack_ = *pack;
    Node *centre = addWindowBoard(this, "window/promotion/window_board.png");
    addText(centre, gameText("giftpack_window_title"), TitlePlace, TitleText, 2);
    addCloseButton(this, centre, ClosePlace);
    addGoods(centre);
    addChest(centre);
    addBuyButton(centre);
    Director::instance().events().observe(this, "EventPlatformPaymentFinished",
                                          [this](Ref *productId) { onPlatformPaySuccessed(productId); });
    return true;
}

void TimeLimitPromotionWindow::addChest(Node *centre) {
    Sprite *chest = addPicture(centre, "window/promotion/baoxiang.png", ChestPlace);
    if (!chest) return;
    addTagText(chest, dollars(pack_.getPromotionCost()), PricePlace, PriceText);
    addTagText(chest, dollars(pack_.getOriginalCost()), OldPricePlace, OldPriceText);
    // Takes the same place as the old price and is added after it.
    addPicture(chest, "window/promotion/xian.png", chest->getContentSize().half() + OldPricePlace);
}

void TimeLimitPromotionWindow::addGoods(Node *centre) {
    Sprite *frame = addPicture(centre, "window/promotion/zhaikuang.png", FramePlace);
    if (!frame) return;
    const PromotionData::Goods goods = pack_.getAllItems();
    // Centres the row: 3 goods are 3 * 85 + 2 * 20 = 295 wide, so the first stands at (85 - 295) /
    // 2 = -105 from the middle, and the others at 0 and 105.
    const float width = GoodWidth * float(goods.size()) + Gap * (float(goods.size()) - 1);
    Vec2 place = frame->getContentSize().half() + Vec2{(GoodWidth - width) / 2, 0};
    for (const PropertyData &good : goods) {
        // Addresses are compared, so the loop has to go by reference. Each good but the first gets
        // a plus sign halfway to the one before it, 52.5 to its left.
        if (&good != &goods.front()) addText(frame, "+", place - Vec2{(GoodWidth + Gap) / 2, 0}, PlusText);
        fitWidth(addPicture(frame, PropertyModel::instance()->getResName(good), place), IconWidth);
        addText(frame, offeredAmountText(good), place + AmountShift, AmountText, 1);
        place.x += GoodWidth + Gap;
    }
}

void TimeLimitPromotionWindow::addBuyButton(Node *centre) {
    const auto *product = InAppPurchaseModel::instance()->getProductDataByProductID(pack_.getProductID());
    // Without the product there is no price and nothing to buy, so the window shows the goods
    // alone.
    if (!product) return;
    SimpleButton *buy = addButton(centre, "window/common/btn_green_l.png", BuyPlace,
                                  [this](Ref *sender) { onBuyButtonPressed(sender); });
    if (!buy) return;
    buy->setVibrate(true);
    buttonVibrateWhilePopup(buy, 1, 1);
    addCaption(buy, product->getLocalizedPrice(), BuyText);
}

void TimeLimitPromotionWindow::onBuyButtonPressed(Ref *) {
    // While the window is closing, a further press must not start another purchase.
    if (!isLeaving()) InAppPurchaseModel::instance()->androidPurchaseGiftPackage(pack_.getProductID());
}

void TimeLimitPromotionWindow::onPlatformPaySuccessed(Ref *productId) {
    const std::string pack = paidPack(productId);
    // The event also comes for purchases that are no gift pack, for which paidPack gives "" and
    // the window stays open.
    if (pack.empty() || isLeaving()) return;
    exitWithAnimation();
    // The sale may have changed which offers are left, so the map's buttons are arranged again.
    arrangeMapButtons();
    showBoughtPack(pack);
}
