/*
 * Builds the shop popup: a banner with title, close button and gold board along the screen's top,
 * and a scrolling product list below it when there is a product type to sell. Places in the
 * content layer count from the screen's middle, so half the window size leads to a corner. A
 * finished payment for a gift pack closes the window and shows the goods, while other payments
 * leave it open.
 */
#include "Store/Mall/NewGoldMallWindow.h"

#include "App/MobileDevice.h"
#include "Scene/SceneEnrolment.h"
#include "Scene/WindowParts.h"
#include "Store/Mall/NewGoldMallTable.h"
#include "Store/Purchases/BoughtPack.h"
#include "Store/Purchases/InAppPurchaseModel.h"
#include "Store/Purchases/PromotionModel.h"
#include "WorldMap/MapButtonLayer.h"
#include "platform/app/Director.h"

namespace {

constexpr int Darkness = 205;
constexpr float HeaderRow = 80, HeaderRowWithNotch = 120; // from the screen's top
constexpr float CloseFromRight = 70, GoldFromLeft = 150, TitleX = 10, HiddenByBanner = 40;
constexpr TextStyle TitleText{40, {252, 241, 223, 255}, {121, 7, 17, 255}, 3, -2, 220};

} // namespace

NewGoldMallWindow *NewGoldMallWindow::create() { return createRef<NewGoldMallWindow>(); }

bool NewGoldMallWindow::init() {
    if (!BasePopupWindow::init(Zoom)) return false;
    setMaskOpacityVal(Darkness);
    const Vec2 corner = Director::instance().getWinSize().half();
    const bool notch = MobileDevice::isIPhoneX();
    // With a screen 960 high, half is 480, so the row lies at 400, or at 360 below a notch.
    const float row = corner.y - (notch ? HeaderRowWithNotch : HeaderRow);
    Node *content = getContentLayer();
    Sprite *banner = addPicture(
        content, notch ? "window/goldmall/iPhoneX/mall_top.png" : "window/goldmall/mall_top.png", {0, corner.y}, 1);
    if (!banner) return false;
    // Anchored at its upper edge, the banner hangs from the screen's top, and its foot is corner.y
    // less its height.
    banner->setAnchorPoint({0.5f, 1});
    addCloseButton(this, content, {corner.x - CloseFromRight, row});
    if (!addText(content, gameText("iap_window_title"), {TitleX, row}, TitleText, 1)) return false;
    if (!addGoldBoard({GoldFromLeft - corner.x, row})) return false;

    // A type of zero means there is nothing to list, and table_ stays null.
    if (const ProductType type = currentProductType()) initOneTab(type, corner.y - banner->getContentSize().height);
    // The handler reacts to gift packs alone, so without any in the mall there is nothing to
    // listen for.
    if (!PromotionModel::instance()->getPromotions(PromotionData::MallPack).empty())
        Director::instance().events().observe(this, "EventPlatformPaymentFinished",
                                              [this](Ref *productId) { onPlatformPayed(productId); });
    return true;
}

bool NewGoldMallWindow::initOneTab(int productType, float bannerFoot) {
    const Vec2 corner = Director::instance().getWinSize().half();
    // The table reaches from the screen's bottom to a little behind the banner. With half the
    // screen at 480 and a banner 200 high, the foot is at 280 and the table 480 + 280 + 40 = 800
    // high.
    table_ = NewGoldMallTable::create(productType, corner.y + bannerFoot + HiddenByBanner);
    table_->setPosition(Vec2{} - corner);
    getContentLayer()->addChild(table_);
    return true;
}

void NewGoldMallWindow::onPlatformPayed(Ref *productId) {
    const std::string pack = paidPack(productId);
    // A window that is already closing must not close or show goods a second time.
    if (pack.empty() || isLeaving()) return;
    exitWithAnimation();
    // isMapOpen may not have been set, so it is tested before it is called. Away from the map no
    // function follows the reward.
    const bool onMap = sceneEnrolment().isMapOpen && sceneEnrolment().isMapOpen();
    const auto reopen = [](Ref *window) { InAppPurchaseModel::instance()->onProductSellFinished(window); };
    showBoughtPack(pack, onMap ? std::function<void(Ref *)>(reopen) : nullptr);
    arrangeMapButtons();
}

void NewGoldMallWindow::onCloseButtonPressed(Ref *) {
    Director::instance().resume(); // a purchase may have paused the game
    exitWithAnimation();
}

void NewGoldMallWindow::onRestoreButtonPressed(Ref *) { InAppPurchaseModel::instance()->iosRestorePurchase(); }
