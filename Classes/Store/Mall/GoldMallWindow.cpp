/*
 * Builds the popup with one gold table and decides what follows when it goes away. A finished
 * payment closes it and shows the bought pack, while the close button leads back to whatever
 * opened it. The opener number passed to init picks the path in both cases. Each path first checks
 * that the window isn't already leaving, so a late event or a second tap does nothing.
 */
#include "Store/Mall/GoldMallWindow.h"

#include "App/MobileDevice.h"
#include "Scene/PreLevel/MapLevelWindow.h"
#include "Scene/WindowParts.h"
#include "Store/Mall/GoldMallTable.h"
#include "Store/Purchases/BoughtPack.h"
#include "Store/Purchases/InAppPurchaseModel.h"
#include "Store/Purchases/PromotionModel.h"
#include "WorldMap/MapButtonLayer.h"
#include "platform/app/Director.h"

namespace {

constexpr int Darkness = 205;
// Added to half the window size, as the content layer has its origin in the middle. A 640 by 1136
// window gives 320, 568, so the button lands at 268, 516, or at 245, 525 with the notch.
constexpr Vec2 ClosePlace{-52, -52}, ClosePlaceWithNotch{-75, -43}; // from the upper right
constexpr float NotchMargin = 30;

} // namespace

bool GoldMallWindow::init(int opener) {
    if (!BasePopupWindow::init(Zoom)) return false;
    opener_ = opener;
    setMaskOpacityVal(Darkness);
    addCloseButton(this, getContentLayer(),
                   Director::instance().getWinSize().half() +
                       (MobileDevice::isIPhoneX() ? ClosePlaceWithNotch : ClosePlace));
    addGoldBoardToTop();
    // A product type of 0 means no table, yet the window still opens.
    if (const ProductType type = currentProductType()) initOnePage(type);
    if (!PromotionModel::instance()->getPromotions(PromotionData::MallPack).empty())
        Director::instance().events().observe(this, "EventPlatformPaymentFinished",
                                              [this](Ref *productId) { onPlatformPayed(productId); });
    return true;
}

bool GoldMallWindow::initOnePage(int productType) {
    const float margin = MobileDevice::isIPhoneX() ? NotchMargin : 0;
    GoldMallTable *table = GoldMallTable::create(productType, margin);
    if (!table) return false;
    // Half the window size is taken off to get from the middle to the lower left corner. The
    // margin then raises the table by 30 on a notched phone and by 0 elsewhere.
    table->setPosition(Vec2{0, margin} - Director::instance().getWinSize().half());
    getContentLayer()->addChild(table, -1);
    return true;
}

void GoldMallWindow::onPlatformPayed(Ref *productId) {
    const std::string pack = paidPack(productId);
    // An event that yields no pack leaves the window open.
    if (pack.empty() || isLeaving()) return;
    exitWithAnimation();
    std::function<void(Ref *)> reopen;
    // Other openers pass an empty function on to showBoughtPack.
    if (opener_ == Map || opener_ == BeforeLevel)
        reopen = [](Ref *window) { InAppPurchaseModel::instance()->onProductSellFinished(window); };
    showBoughtPack(pack, reopen);
    arrangeMapButtons();
}

void GoldMallWindow::onCloseButtonPressed(Ref *) {
    if (isLeaving()) return;
    exitWithAnimation();
    if (opener_ == BeforeLevel) MapLevelWindow::openCurrent();
    // Openers 2 to 4 get their own number back in the event. Opener 5 is outside that range and
    // was served by the line above, and opener 0 gets neither.
    if (opener_ >= FirstListener && opener_ <= LastListener)
        Director::instance().events().post("EventGoldMallWindowClosed", Integer::create(opener_));
}

void GoldMallWindow::onRestoreButtonPressed(Ref *) { InAppPurchaseModel::instance()->iosRestorePurchase(); }
