/*
 * Shows the days of the check-in row and lets the player take today's gift. The plain button
 * claims at once, the double one goes through a video, and both end in claim. CheckinModel records
 * the claim and posts an event, on which the window hands out the goods and closes. updateContent
 * decides which buttons show, from whether a gift is due and a video is offered.
 */
#include "Progress/CheckIn/CheckInWindow.h"

#include "App/BIModel.h"
#include "Engine/PopupMessage.h"
#include "Progress/CheckIn/CheckinModel.h"
#include "Progress/CheckIn/DayCell.h"
#include "Progress/Rewards/RewardWindow.h"
#include "Scene/WindowParts.h"
#include "platform/app/Director.h"

namespace {

constexpr int MaskOpacity = 180;
constexpr Vec2 TitlePlace{0, 400}, ClosePlace{280, 420}, CheckInPlace{-160, -400}, DoublePlace{160, -400},
    OnlyButtonPlace{0, -400};
// Indexed by day - 1, so there must be a place for each day in the rewards table. The seventh sits
// alone in the bottom row.
constexpr Vec2 DayPlaces[] = {{-212, 202}, {0, 202}, {212, 202}, {-212, 0}, {0, 0}, {212, 0}, {0, -205}};
constexpr Color DoubleLine{20, 69, 174, 255};
constexpr TextStyle CheckInText{47, styles::Cream, styles::GreenLine, 3, 0, 220};
constexpr TextStyle DoubleText{47, styles::Cream, DoubleLine, 3, -2, 150};

} // namespace

CheckInWindow::CheckInWindow()
    : OffersVideo(
          CheckInVideo, [this] { claim(true); }, [this] { exitWithAnimation(); }) {}

CheckInWindow *CheckInWindow::create() { return createRef<CheckInWindow>(); }

bool CheckInWindow::init() {
    if (!BasePopupWindow::init(Zoom)) return false;
    setTag(WindowTag);
    setMaskOpacityVal(MaskOpacity);
    Node *content = Node::create();
    getContentLayer()->addChild(content, 1);
    addPicture(content, "window/checkin/title.png", TitlePlace);
    closeButton_ = addButton(content, "window/checkin/btn_close.png", ClosePlace,
                             [this](Ref *sender) { onCloseButtonPressed(sender); });
    if (closeButton_) closeButton_->setTouchAreaScale(1.3f);

    const CheckinModel *model = CheckinModel::getInstance();
    for (const auto &[day, rewards] : CheckinModel::getTotalRewards()) {
        // With day 3 current and still due, days 1 and 2 show as claimed; once it is taken, day 3
        // does too.
        const bool claimed = day < model->getCurDay() || (day == model->getCurDay() && !model->canGetRewards());
        // A cell shows just the first reward of its day, so no day's list may be empty.
        DayCell *cell = DayCell::create(day, rewards.front(), claimed);
        if (!cell) continue;
        cell->setPosition(DayPlaces[day - 1]);
        content->addChild(cell);
    }

    checkInButton_ = addButton(content, "window/common/btn_green.png", CheckInPlace,
                               [this](Ref *sender) { onCheckInButtonPressed(sender); });
    addCaption(checkInButton_, gameText("btn_checkin"), CheckInText);
    doubleButton_ = addButton(content, "window/common/btn_blue.png", DoublePlace,
                              [this](Ref *sender) { onDoubleClaimButtonPressed(sender); });
    addVideoCaption(doubleButton_, DoubleText, {.sign = {-75, 2}, .words = {40, 0}, .text = "btn_doublereward"});
    buttonVibrateWhilePopup(checkInButton_, 1, 1);
    // The claim is answered through this event and not by a return value, so without it the window
    // would stay open and give nothing out.
    Director::instance().events().observe(this, "checkinClaimRewardFinished",
                                          [this](Ref *object) { onClaimRewardFinished(object); });
    return true;
}

void CheckInWindow::onEnter() {
    // The base class goes first, because updateContent reads getAutoPop.
    AutoPopWindow::onEnter();
    updateContent(); // now it is known whether it came by itself
}

void CheckInWindow::updateContent() {
    if (!closeButton_ || !checkInButton_ || !doubleButton_) return;
    const bool isDue = CheckinModel::getInstance()->canGetRewards(), canDouble = isDue && video_.isOffered();
    // A window that came by itself has no close button while a gift is due; claiming is then the
    // way out.
    closeButton_->setVisible(!getAutoPop() || !isDue);
    checkInButton_->setVisible(isDue);
    // Without a video offer the plain button moves to the middle and does the shaking; otherwise
    // the double button shakes, so the two never do so together.
    checkInButton_->setPosition(canDouble ? CheckInPlace : OnlyButtonPlace);
    checkInButton_->setVibrate(isDue && !canDouble);
    doubleButton_->setVisible(canDouble);
    doubleButton_->setVibrate(canDouble);
}

void CheckInWindow::onCheckInButtonPressed(Ref *) {
    BIModel::instance()->logCheckIn(false);
    claim(false);
}

void CheckInWindow::onDoubleClaimButtonPressed(Ref *) {
    // Logged only if the request for a video is accepted; otherwise the player gets a message and
    // the window stays as it is.
    if (video_.ask())
        BIModel::instance()->logCheckIn(true);
    else
        PopupMessage::show(gameText("video_ad_not_ready"));
}

void CheckInWindow::claim(bool doubled) {
    // A press or a video result can arrive while the window is closing, and must not claim then.
    if (isLeaving()) return;
    CheckinModel *model = CheckinModel::getInstance();
    // Asked again at the moment of the claim, since the gift may no longer be due; in that case
    // the window just closes.
    if (model->canGetRewards())
        model->claimReward(model->getCurDay(), doubled);
    else
        exitWithAnimation();
}

// Still within the save of the claim.
void CheckInWindow::onClaimRewardFinished(Ref *) {
    if (isLeaving()) return;
    // These rewards are already doubled if the claim was, so nothing is multiplied here.
    RewardWindow::onClaimRewards(CheckinModel::getInstance()->getTodayRewards(), true, true);
    exitWithAnimation();
}
