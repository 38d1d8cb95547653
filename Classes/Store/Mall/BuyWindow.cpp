/*
 * Sells a fixed number of one booster for gold. The two create methods differ only in how they
 * find the shop entry, by shop number or by booster id, and share the same init. The window keeps
 * just the shop number; a press looks the entry up again, pays through MallModel and then shows
 * the booster.
 */
#include "Store/Mall/BuyWindow.h"

#include "App/SoundModel.h"
#include "App/Utils.h"
#include "Level/BoardPlayModel.h"
#include "Scene/WindowParts.h"
#include "Store/Mall/BoosterParts.h"
#include "Store/Mall/MallModel.h"

namespace {

// Count goes into the picture, the price and the purchase, so the three always agree.
constexpr int Count = 3, BuyReason = 27;
// From the button's middle.
constexpr Vec2 BuyPlace{-55, 0}, PriceBoardPlace{50, 3}, PricePlace{42, 4}, CoinPlace{92, 3};
constexpr TextStyle BuyText{55, styles::Cream, styles::GreenLine, 3, -2, 150};
constexpr TextStyle PriceText{32, styles::Cream, {43, 60, 36, 255}, 2, -2, 62, true};

} // namespace

BuyWindow *BuyWindow::create(int shopId) { return createRef<BuyWindow>(MallModel::instance()->getShopData(shopId)); }

GameBuyBoard *GameBuyBoard::create(int boosterId) {
    return createRef<GameBuyBoard>(MallModel::instance()->getGamePowerShopData(boosterId));
}

bool BuyWindow::init(const ShopData *entry) {
    // An unknown number arrives here as null and ends the creation before anything is built.
    if (!entry || !BasePopupWindow::init(Zoom)) return false;
    shopId_ = entry->getShopID();
    Node *centre = addBoosterOffer(this, *entry, Count);
    if (SimpleButton *buy = addButton(centre, "window/common/btn_green_l.png", BoosterOfferButton,
                                      [this](Ref *sender) { onBuyButtonPressed(sender); })) {
        buy->setVibrate(true);
        buttonVibrateWhilePopup(buy, 1, 1);
        const Vec2 middle = buy->getContentSize().half();
        Node *face = buy->getContainer();
        addText(face, gameText("buy_btn"), middle + BuyPlace, BuyText);
        addPicture(face, "window/common/gold_bg.png", middle + PriceBoardPlace);
        // The price is for the whole lot: at a cost of 40 for one, the label shows 120, the same
        // sum that onBuyButtonPressed pays.
        addText(face, num2str(Count * entry->getCost()), middle + PricePlace, PriceText);
        addPicture(face, "window/common/icon_gold.png", middle + CoinPlace);
    }
    addGoldBoardToTop();
    return true;
}

void BuyWindow::onBuyButtonPressed(Ref *) {
    MallModel *mall = MallModel::instance();
    const ShopData *entry = mall->getShopData(shopId_);
    // A press during the closing animation must not buy a second time.
    if (!entry || isLeaving()) return;
    const int level = BoardPlayModel::instance()->getCurLevel();
    // When the purchase fails, the gold shop opens, and this window isn't told to leave, so
    // nothing is given.
    if (!mall->buyGoods(shopId_, Count, Count * entry->getCost(), BuyReason, level)) return openGoldShop();
    SoundModel::instance()->playEffect("Music/Effect/BuyItem.mp3");
    // The boosters come from buyGoods, so the reward window is told not to credit them.
    presentBooster(*entry, Count, false);
    exitWithAnimation();
}
