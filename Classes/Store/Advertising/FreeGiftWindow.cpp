/*
 * Builds the popup with the chest and pays out its gift once the video has been watched. The
 * button asks for the video, and its result comes back to onVideoEnded, which opens the chest and
 * leaves. Each way out counts the visit: openChest does so after a video, the close button without
 * one.
 */
#include "Store/Advertising/FreeGiftWindow.h"

#include "Engine/PopupMessage.h"
#include "Progress/Rewards/RewardObtainWindow.h"
#include "Scene/WindowParts.h"
#include "Store/Advertising/VideoAdvertisementModel.h"

namespace {

constexpr Vec2 ClosePlace{245, 312}, TitlePlace{0, 320}, FramePlace{0, 35}, ChestShift{0, 20}, WordsShift{0, -160},
    WatchPlace{0, -265}, CaptionShift{0, 5};
constexpr Size WordsBox{500, 70};
constexpr TextStyle TitleText{50, Color::White, {108, 74, 47, 255}, 3, -2, 300};
constexpr TextStyle WordsText{30, {138, 83, 53, 255}, Color::White, 2};
constexpr TextStyle WatchText{45, Color::White, {51, 131, 71, 255}, 2, 0, 150};

void openChest() {
    VideoAdvertisementModel::instance()->countVisit(FreeGiftVideo);
    RewardObtainWindow::present(VideoAdvertisementModel::instance()->getRewards(FreeGiftVideo));
}

} // namespace

bool FreeGiftWindow::init() {
    if (!BasePopupWindow::init(Zoom)) return false;
    Node *centre = addWindowBoard(this, "window/freegift/window_board.png");
    addCloseButton(this, centre, ClosePlace);
    addText(centre, gameText("free_gift_window_title"), TitlePlace, TitleText);
    addPicture(centre, "window/freegift/baoxiang_kuang.png", FramePlace);
    addPicture(centre, "window/freegift/baoxiang.png", FramePlace + ChestShift);
    addParagraph(centre, gameText("free_gift_window_desc"), FramePlace + WordsShift, WordsText, WordsBox);
    if (SimpleButton *watch = addButton(centre, "window/common/btn_green.png", WatchPlace,
                                        [this](Ref *sender) { onWatchVideoButtonPressed(sender); })) {
        watch->setVibrate(true);
        addText(watch->getContainer(), gameText("free_gift_window_btn"), watch->getContentSize().half() + CaptionShift,
                WatchText);
    }
    return true;
}

void FreeGiftWindow::onWatchVideoButtonPressed(Ref *) {
    // ask gives false when no video could be started. The window then stays and only a message
    // appears.
    if (!isLeaving() && !video_.ask(openChest)) PopupMessage::show(gameText("video_ad_not_ready"));
}

void FreeGiftWindow::onVideoEnded(bool watched) {
    // After an unwatched video the window stays open and uncounted, so the player may try again or
    // close it.
    if (!watched) return;
    openChest();
    exitWithAnimation();
}

void FreeGiftWindow::onCloseButtonPressed(Ref *sender) {
    // While the window leaves after a video, openChest has already counted the visit. Without the
    // test a late press on the close button would count it twice.
    if (!isLeaving()) VideoAdvertisementModel::instance()->countVisit(FreeGiftVideo);
    AutoPopWindow::onCloseButtonPressed(sender);
}
