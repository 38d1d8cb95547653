/*
 * Builds a popup with a buy button that carries the localized price and, on builds other than the
 * Android store's, a button that restores an earlier purchase. The buttons only start a request at
 * InAppPurchaseModel. The window closes later, when one of two success events reaches it through
 * the Director.
 */
#include "Store/Purchases/RemoveAdWindow.h"

#include "App/BIModel.h"
#include "App/Utils.h"
#include "Scene/WindowParts.h"
#include "Store/Purchases/InAppPurchaseModel.h"
#include "platform/app/Director.h"

namespace {

constexpr Vec2 ClosePlace{272, 245}, TitlePlace{0, 330}, InnerPlace{0, 30};
// The buy button stands at -230 when it is alone. With a restore button it goes to -350, and
// restore takes -220.
constexpr Vec2 BuyPlace{0, -230}, BuyAboveRestore{0, -350}, RestorePlace{0, -220};
// From the middle of the inner board.
constexpr Vec2 EmblemPlace{0, 60}, FirstPlace{10, -75}, SecondPlace{30, -75}, DescriptionPlace{0, -140};
constexpr Size DescriptionBox{400, 70};

constexpr TextStyle FirstText{45, {42, 76, 190, 255}, Color::White, 3, 0, 230};
constexpr TextStyle SecondText{45, {144, 0, 57, 255}, Color::White, 3, 0, 250};
constexpr TextStyle DescriptionText{24, styles::Cream, {158, 54, 25, 255}, 2};
constexpr TextStyle PriceText{55, styles::Cream, styles::GreenLine, 2, 0, 300};
constexpr TextStyle RestoreText{55, styles::Cream, styles::BlueLine, 3, 0, 240};
constexpr const char *Ends[] = {"EventRemoveAdSuccessed", "EventRestoreRemoveAdPurchaseSuccess"};

} // namespace

RemoveAdWindow *RemoveAdWindow::create() { return createRef<RemoveAdWindow>(); }

bool RemoveAdWindow::init() {
    if (!BasePopupWindow::init(Zoom)) return false;
    productId_ = InAppPurchaseModel::instance()->getRemoveAdProductId();
    Node *centre = addWindowBoard(this, "window/removead/window_board.png");
    addCloseButton(this, centre, ClosePlace);
    addText(centre, gameText("remove_ad_window_title"), TitlePlace, styles::WindowTitle);

    Node *inner = Node::create();
    inner->setPosition(InnerPlace);
    addPicture(centre, "window/removead/board.png", InnerPlace);
    centre->addChild(inner);
    addPicture(inner, "window/removead/remove_ad.png", EmblemPlace);
    // An anchor of 1 makes this text grow leftward from x 10, while the second grows rightward
    // from x 30, so the 20 units between them stay free whatever the length of the translations.
    if (Label *first = addText(inner, gameText("remove_ad_msg1"), FirstPlace, FirstText))
        first->setAnchorPoint({1, 0.5f});
    if (Label *second = addText(inner, gameText("remove_ad_msg2"), SecondPlace, SecondText))
        second->setAnchorPoint({0, 0.5f});
    addParagraph(inner, gameText("remove_ad_window_desc"), DescriptionPlace, DescriptionText, DescriptionBox);

    const bool canRestore = !isBuildFor(AndroidStore); // this build's host restores by itself
    // Without product data there is no price to show, so the buy button is left out and the rest
    // of the window still works.
    if (const InAppPurchaseData *product = InAppPurchaseModel::instance()->getProductDataByProductID(productId_)) {
        SimpleButton *buy = addButton(centre, "window/removead/btn_green.png", canRestore ? BuyAboveRestore : BuyPlace,
                                      [this](Ref *sender) { onRemoveAdButtonPressed(sender); });
        addCaption(buy, product->getLocalizedPrice(), PriceText);
        if (buy) buy->setVibrate(true);
    }
    if (canRestore)
        addCaption(addButton(centre, "window/removead/btn_blue.png", RestorePlace,
                             [this](Ref *sender) { onRestoreButtonPressed(sender); }),
                   gameText("restore_btn"), RestoreText);
    for (const char *end : Ends)
        Director::instance().events().observe(this, end, [this](Ref *sender) { onRemoveAdSuccessed(sender); });
    return true;
}

void RemoveAdWindow::onRemoveAdButtonPressed(Ref *) {
    // A press during the closing animation is dropped before it is logged or starts a purchase.
    if (isLeaving()) return;
    BIModel::instance()->logRemoveAdsButton();
    // Despite its name this is called on every build, as the buy button doesn't depend on the
    // platform.
    InAppPurchaseModel::instance()->androidPurchaseGiftPackage(productId_);
}

void RemoveAdWindow::onRestoreButtonPressed(Ref *) {
    if (!isLeaving()) InAppPurchaseModel::instance()->iosRestorePurchase();
}

// This only closes the window; it doesn't record the purchase.
void RemoveAdWindow::onRemoveAdSuccessed(Ref *) { exitWithAnimation(); }
