/*
 * Asks for a rating and passes the answer to AppRaterModel. init() builds the window and reports
 * it as shown; after that exactly one answer counts, either rating or later. Both handlers share
 * answered_, so whichever comes first shuts out the other and any repeated tap.
 */
#include "Progress/Rating/AppRaterWindow.h"

#include "App/AppRaterModel.h"
#include "App/MobileDevice.h"
#include "Scene/WindowParts.h"
#include "platform/action/Actions.h"

#include <utility>

namespace {

constexpr Vec2 ClosePlace{255, 270}, TitlePlace{0, 295}, FaceStarsPlace{0, 130}, StarPlace{0, 40},
    MessageBoardPlace{0, -30}, MessageShift{0, -40}, RatePlace{0, -225}, CaptionShift{0, 8};
constexpr Size MessageBox{500, 140};
constexpr TextStyle TitleText{55, styles::Cream, {182, 72, 39, 255}, 3, -2, 300};
constexpr TextStyle MessageText{30, styles::Cream, {158, 54, 25, 255}, 2};
constexpr TextStyle RateText{55, styles::Cream, styles::GreenLine, 2, 0, 250};
constexpr float LinkDelay = 0.1f;

} // namespace

bool AppRaterWindow::init() {
    if (!BasePopupWindow::init(Zoom)) return false;
    Node *centre = addWindowBoard(this, "window/apprater/window_board.png");
    addCloseButton(this, centre, ClosePlace);
    addText(centre, gameText("app_rater_win_title"), TitlePlace, TitleText);
    addPicture(centre, "window/apprater/five_star.png", FaceStarsPlace);
    addPicture(centre, "window/apprater/star.png", StarPlace);
    addPicture(centre, "window/apprater/message_board.png", MessageBoardPlace);
    addParagraph(centre, gameText("app_rate_message"), MessageBoardPlace + MessageShift, MessageText, MessageBox);
    if (SimpleButton *rate = addButton(centre, "window/common/btn_green_l.png", RatePlace,
                                       [this](Ref *sender) { onRateButtonPressed(sender); })) {
        rate->setVibrate(true);
        // The caption goes into the button's container, at half the button's size and 8 higher.
        addText(rate->getContainer(), gameText("btn_rate"), rate->getContentSize().half() + CaptionShift, RateText);
    }
    AppRaterModel::instance()->onPopup();
    return true;
}

void AppRaterWindow::onRateButtonPressed(Ref *) {
    // exchange() sets the flag and returns its old value in one step: the first tap sees false and
    // goes on, later ones see true.
    if (std::exchange(answered_, true)) return;
    AppRaterModel::instance()->onGoToRate();
    // The model learns of the choice at once, while closing and opening the link wait 0.1 seconds.
    // A tap on close in between does nothing, as the answer is already given.
    runAction(act::sequence({act::wait(LinkDelay), act::call([this] {
                                 exitWithAnimation();
                                 MobileDevice::openDownloadUrl(AppRaterModel::instance()->getUrl());
                             })}));
}

void AppRaterWindow::onCloseButtonPressed(Ref *) {
    if (std::exchange(answered_, true)) return;
    AppRaterModel::instance()->onLater();
    exitWithAnimation();
}
