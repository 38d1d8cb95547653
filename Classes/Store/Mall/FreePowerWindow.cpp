/*
 * Offers one booster of the level's bar for a watched video. init refuses an id without a shop
 * entry; the button asks for the video, and onVideoEnded gives the booster and leaves.
 */
#include "Store/Mall/FreePowerWindow.h"

#include "App/BIModel.h"
#include "Engine/PopupMessage.h"
#include "Scene/WindowParts.h"
#include "Store/Advertising/VideoAdvertisementModel.h"
#include "Store/Mall/BoosterParts.h"
#include "Store/Mall/MallModel.h"

namespace {

constexpr TextStyle WatchText{45, Color::White, {32, 152, 13, 255}, 3, -2, 130};

// Works from the id alone, without the window, so it can serve both the window and the action
// handed to the video request.
void giveBooster(int boosterId) {
    const ShopData *booster = MallModel::instance()->getGamePowerShopData(boosterId);
    if (!booster) return;
    VideoAdvertisementModel::instance()->countVisit(FreeBoosterVideo);
    presentBooster(*booster, 1, true);
}

} // namespace

bool FreePowerWindow::init(int boosterId) {
    const ShopData *booster = MallModel::instance()->getGamePowerShopData(boosterId);
    if (!booster || !BasePopupWindow::init(Zoom)) return false;
    boosterId_ = boosterId;
    Node *centre = addBoosterOffer(this, *booster, 1);
    if (SimpleButton *watch = addButton(centre, "window/common/btn_green.png", BoosterOfferButton,
                                        [this](Ref *sender) { onVideoAdsButtonPressed(sender); })) {
        watch->setVibrate(true);
        buttonVibrateWhilePopup(watch, 1, 1);
        addVideoCaption(watch, WatchText, {.sign = {-60, 2}, .words = {40, 2}});
    }
    addGoldBoardToTop();
    return true;
}

void FreePowerWindow::onVideoAdsButtonPressed(Ref *) {
    if (isLeaving()) return;
    // The id is copied into the action, which therefore never touches the window. The log is
    // written only when the request was accepted.
    if (!video_.ask([id = boosterId_] { giveBooster(id); })) return PopupMessage::show(gameText("video_ad_not_ready"));
    BIModel::instance()->logFreePower();
}

void FreePowerWindow::onVideoEnded(bool watched) {
    // Only a watched video pays, but the window leaves either way.
    if (watched) giveBooster(boosterId_);
    exitWithAnimation();
}
