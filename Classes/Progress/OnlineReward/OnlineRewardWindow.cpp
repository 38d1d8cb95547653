/*
 * Shows the next online reward with a countdown, and a button that claims it by way of a video.
 * The window copies the stage when it opens, and whatever path a claim takes, claimStage()
 * compares that copy with the model before anything is given. Events of the model refresh the
 * countdown and switch the button on when the wait is over.
 */
#include "Progress/OnlineReward/OnlineRewardWindow.h"

#include "App/BIModel.h"
#include "App/TimeLeft.h"
#include "Progress/Rewards/OfferedGoods.h"
#include "Progress/Rewards/RewardObtainWindow.h"
#include "Scene/WindowParts.h"
#include "platform/app/Director.h"
#include "platform/base/SavedFiles.h"

namespace {

constexpr Vec2 TitlePlace{0, 325}, ClosePlace{272, 255}, FramePlace{0, 52}, ClockPlace{0, -94}, TextPlace{0, -190},
    ClaimPlace{0, -330};
constexpr Color CountdownLine{37, 108, 6, 255};
constexpr TextStyle TitleText{60, styles::Cream, styles::Brown, 4, 0, 300};
constexpr TextStyle CountdownText{32, styles::Cream, CountdownLine, 2, 3, 0, true};
constexpr TextStyle DescriptionText{35, styles::Brown, Color::White};
constexpr TextStyle ClaimText{50, styles::Cream, styles::BlueLine, 4, 0, 170};
constexpr VideoCaption ClaimCaption{{-88, 2}, {40, 0}, "btn_get", "window/onlinereward/icon_video.png"};
constexpr Size DescriptionSize{500, 100};

// Once: the next reward may be waiting when a second tap or a late video comes.
void claimStage(const OnlineRewardData &stage) {
    OnlineRewardModel *model = OnlineRewardModel::getInstance();
    // If the window opened at stage 3 and that was claimed, the model stands at 4, so another call
    // for 3 ends here.
    if (!model->getHasReward() || model->getOnlineId() != stage.getOnlineId()) return;
    // Moving to the next stage and handing out the items belong to one save, so that neither is
    // recorded without the other.
    const OneSave whole;
    model->claimReward();
    RewardObtainWindow::present(stage.getItems());
}

} // namespace

// The two callbacks are the outcomes handed to OffersVideo: one claims and closes, the other just
// closes.
OnlineRewardWindow::OnlineRewardWindow()
    : OffersVideo(
          OnlineRewardVideo, [this] { claim(); }, [this] { exitWithAnimation(); }) {}

OnlineRewardWindow *OnlineRewardWindow::create() { return createRef<OnlineRewardWindow>(); }

bool OnlineRewardWindow::init() {
    if (!BasePopupWindow::init(Zoom)) return false;
    // A copy, because claiming moves the model on while this window still needs the items it
    // showed.
    stage_ = OnlineRewardModel::getInstance()->getOnlineRewardData();
    Node *centre = addWindowBoard(this, "window/onlinereward/window_board.png");
    addText(centre, gameText("online_reward_window_title"), TitlePlace, TitleText);
    addCloseButton(this, centre, ClosePlace);
    if (Sprite *frame = addPicture(centre, "window/onlinereward/dikuang.png", FramePlace))
        addOfferedGoods(frame, stage_.getItems());
    clock_ = addPicture(centre, "window/onlinereward/shizhong.png", ClockPlace);
    if (clock_) countdown_ = addText(clock_, "", clock_->getContentSize().half() + Vec2(20, 0), CountdownText);
    addParagraph(centre, gameText("online_reward_window_desc"), TextPlace, DescriptionText, DescriptionSize);
    claimButton_ = addButton(centre, "window/onlinereward/btn_blue.png", ClaimPlace,
                             [this](Ref *sender) { onClaimRewardButtonPressed(sender); });
    addVideoCaption(claimButton_, ClaimText, ClaimCaption);
    // Sets clock and button to the present state at once, without waiting for the first event.
    updateContent();
    buttonVibrateWhilePopup(claimButton_, 1, 1);
    Events &events = Director::instance().events();
    events.observe(this, "EventUserOnlineRestTimeUpdated", [this](Ref *seconds) { onRestTimeUpdated(seconds); });
    events.observe(this, "EventUserOnlineButtonUpdated", [this](Ref *object) { onOnlineButtonUpdated(object); });
    return true;
}

// At zero the text is left alone, since the clock that carries it is hidden as soon as the reward
// is ready. Clock, label and button may each be null if their picture could not be added.
void OnlineRewardWindow::updateContent() {
    const OnlineRewardModel *model = OnlineRewardModel::getInstance();
    const int left = model->getClaimRewardTime();
    const bool isReady = model->getHasReward();
    if (countdown_ && left > 0) countdown_->setString(minutesText(left));
    if (clock_) clock_->setVisible(!isReady);
    if (!claimButton_) return;
    claimButton_->setVibrate(isReady);
    claimButton_->setDisabled(!isReady, false);
}

void OnlineRewardWindow::onRestTimeUpdated(Ref *object) {
    const auto *left = dynamic_cast<Integer *>(object);
    if (countdown_ && left) countdown_->setString(minutesText(left->value()));
}

void OnlineRewardWindow::onClaimRewardButtonPressed(Ref *) {
    if (isLeaving()) return;
    // The callback holds its own copy of the stage and not the window, so it does not depend on
    // the window still being there when the video ends. When ask() returns false, the reward is
    // claimed without a video.
    if (video_.ask([stage = stage_] { claimStage(stage); }))
        BIModel::instance()->logOnlineReward();
    else
        claim();
}

// Closes the window even if claimStage() found nothing left to claim.
void OnlineRewardWindow::claim() {
    claimStage(stage_);
    exitWithAnimation();
}
