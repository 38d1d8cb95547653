/*
 * Shows the wheel and turns it to a prize that the model has already drawn. A press sets waiting_
 * and asks for a video or takes gold; the model then draws and posts "EventWheelLottery", which
 * starts the turn in onTurnDisk. When the disk stands, showPrize settles what is owed, presents
 * the prize and the window leaves. If a watched video ends while the window is leaving, the prize
 * is given without a turn.
 */
#include "Progress/Wheel/WheelLotteryWindow.h"

#include "App/BIModel.h"
#include "App/PropertyModel.h"
#include "Engine/PopupMessage.h"
#include "Progress/Rewards/OwedGoods.h"
#include "Progress/Rewards/RewardObtainWindow.h"
#include "Progress/Rewards/RewardTexts.h"
#include "Progress/Wheel/WheelLotteryModel.h"
#include "Scene/SceneEnrolment.h"
#include "Scene/WindowParts.h"
#include "WorldMap/MapButtonLayer.h"
#include "platform/action/Actions.h"
#include "platform/app/Director.h"
#include "platform/base/SavedFiles.h"

namespace {

constexpr Vec2 ClosePlace{250, 340}, PointerPlace{0, -20}, ButtonPlace{0, -420}, IconPlace{0, 170}, AmountPlace{0, 200};
// Angles in degrees. Eight sectors of 45 fill the circle, and 180 puts the first one at the
// bottom.
constexpr float IconWidth = 80, Sector = 45, Lowest = 180, SpinTime = 5;
constexpr int FullTurns = 6, GoldSource = 28;

constexpr TextStyle AmountText{26, Color::White, {125, 17, 10, 255}, 2, 2, 80, true};
constexpr TextStyle ButtonText{50, styles::Cream, styles::BlueLine, 3, -2, 112};

WheelLotteryModel *model() { return WheelLotteryModel::getInstance(); }

void presentPrize() {
    // A copy, so the list does not depend on the model's last prize while it is settled and
    // presented.
    const std::vector<PropertyData> prize = model()->getTodayPrizeInfo().getPropertyInfos();
    const OneSave whole;
    OwedGoods::settle(prize);
    RewardObtainWindow::present(prize);
}

// There is no wheel to turn any more.
void givePrize() {
    // Must come first, as presentPrize reads the prize drawn last.
    model()->drawForVideo();
    presentPrize();
}

} // namespace

bool WheelLotteryWindow::init() {
    BasePopupWindow::init(Zoom);
    Node *centre = Node::create();
    getContentLayer()->addChild(centre);
    disk_ = Node::create();
    centre->addChild(disk_);
    addPicture(disk_, "window/lottery/base_map_lottery.png", {});
    addPicture(centre, "window/lottery/circle_lottery.png", {});
    addCloseButton(this, centre, ClosePlace);
    initWheelRewardUI();
    addPicture(centre, "window/lottery/pointer_lottery.png", PointerPlace, 2);

    videoButton_ = addButton(centre, "window/common/btn_blue.png", ButtonPlace,
                             [this](Ref *sender) { onFreeButtonPressed(sender); });
    addVideoCaption(videoButton_, ButtonText, {.sign = {-55, 2}, .words = {40, 0}});
    onUpdateLotteryButtonState(nullptr);
    Events &events = Director::instance().events();
    events.observe(this, "EventWheelLottery", [this](Ref *object) { onTurnDisk(object); });
    events.observe(this, "EventUpdateLotteryButton", [this](Ref *object) { onUpdateLotteryButtonState(object); });
    return true;
}

// Each sector is a node turned about the disk's centre, with its icon and amount placed straight
// above that centre. The turns run 180, 225, 270 and so on, in the order of the model's list,
// which onTurnDisk relies on.
void WheelLotteryWindow::initWheelRewardUI() {
    float turn = Lowest;
    for (const PrizeInfo &prize : model()->getVecPrizePondEDay()) {
        const PropertyData &good = prize.getPropertyInfos().front();
        Node *sector = Node::create();
        sector->setRotation(turn);
        disk_->addChild(sector);
        Sprite *icon = addPicture(sector, PropertyModel::instance()->getResName(good), IconPlace);
        fitWidth(icon, IconWidth);
        Label *amount = addText(sector, amountText(good, "+", "+"), AmountPlace, AmountText);
        for (Node *part : std::initializer_list<Node *>{icon, amount})
            if (part) part->setRotation(-Lowest); // upright where the pointer is
        turn += Sector;
    }
}

void WheelLotteryWindow::onFreeButtonPressed(Ref *) {
    if (spinning_ || waiting_) return;
    // Blocks both kinds of spin. After a watched video it stays set until showPrize; it is
    // released here if no video can be had, or in onVideoEnded if the video was not watched.
    waiting_ = true;
    if (video_.ask(givePrize)) return BIModel::instance()->logWheelLotteryWindowVideoButton();
    waiting_ = false;
    PopupMessage::show(gameText("video_ad_not_ready"));
}

void WheelLotteryWindow::onVideoEnded(bool watched) {
    // The model's callback posts the event that turns the disk, which is of use only while the
    // window stays. A leaving window takes the direct way.
    if (watched) return isLeaving() ? givePrize() : model()->onFreeButtonCallback();
    waiting_ = false;
    onUpdateLotteryButtonState(nullptr);
    arrangeMapButtons();
}

void WheelLotteryWindow::onLotteryPressed(Ref *) {
    if (spinning_ || waiting_) return;
    const SceneEnrolment &later = sceneEnrolment();
    const auto offer = later.wheelOffer ? later.wheelOffer() : std::nullopt;
    if (!offer || !later.buyGoods) return;
    const OneSave whole; // the price, and the prize that is owed for it
    // waiting_ is still false here, so the player can press again after a visit to the gold shop.
    if (!later.buyGoods(offer->shopId, 1, offer->cost, GoldSource, 0)) return openGoldShop();
    // Set before the model is called, since its events reach this window and start the turn.
    waiting_ = true;
    model()->onLotterButtonCallback();
}

void WheelLotteryWindow::onUpdateLotteryButtonState(Ref *) {
    if (!videoButton_) return;
    // The button needs both a finished pause and a video to offer; it shakes exactly when it can
    // be pressed.
    const bool ready = model()->canTodayLottery() && model()->isFreeLottery();
    videoButton_->setDisabled(!ready, false);
    videoButton_->setVibrate(ready);
}

void WheelLotteryWindow::onTurnDisk(Ref *) {
    if (spinning_) return;
    spinning_ = true;
    // Six full turns, less the way to the drawn sector. Index 2 gives 2160 - 90 = 2070 degrees,
    // which brings the sector that began at 270 round to 180, under the pointer.
    const float degrees = FullTurns * 360 - Sector * float(model()->getPrizeInfoId());
    disk_->runAction(act::sequence({act::easeSineOut(act::rotateBy(SpinTime, degrees)), act::call([this] {
                                        showPrize();
                                        exitWithAnimation();
                                    })}));
}

void WheelLotteryWindow::showPrize() {
    // Cleared before the prize is presented, so nothing blocks this window's buttons but its own
    // leaving.
    spinning_ = waiting_ = false;
    presentPrize();
}

void WheelLotteryWindow::onCloseButtonPressed(Ref *) {
    // Closing is allowed while only waiting_ is set; a video that then ends is handled by the
    // leaving branch of onVideoEnded.
    if (!spinning_) exitWithAnimation();
}
