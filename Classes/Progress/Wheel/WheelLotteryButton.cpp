/*
 * Mirrors the model's pause on the map button. While the pause runs, one event brings the seconds
 * left; when it is over, another calls updateContent, which reads everything from the model again.
 */
#include "Progress/Wheel/WheelLotteryButton.h"

#include "Progress/Wheel/WheelLotteryModel.h"
#include "Progress/Wheel/WheelLotteryWindow.h"
#include "Scene/WindowParts.h"
#include "platform/app/Director.h"
#include "platform/render/PictureGroups.h"

bool WheelLotteryButton::init() {
    if (!FeatureButton::init("map/icon/icon_spin.png", "", [this](Ref *sender) { onButtonPressed(sender); }))
        return false;
    // The wheel's pictures are requested as soon as the button exists, ahead of the tap that opens
    // the window.
    PictureGroups::readAhead("window/lottery/");
    updateContent();
    Events &events = Director::instance().events();
    events.observe(this, "EventWheelLotteryTimeUpdated", [this](Ref *seconds) { onTimeUpdated(seconds); });
    events.observe(this, "EventWheelLotteryButtonUpdated", [this](Ref *sender) { onButtonUpdated(sender); });
    return true;
}

void WheelLotteryButton::onTimeUpdated(Ref *seconds) {
    // An event whose object is not an Integer is ignored, and the shown time stays.
    if (const auto *left = dynamic_cast<Integer *>(seconds)) showTime(left->value());
}

void WheelLotteryButton::onButtonPressed(Ref *) { showOnScene(WheelLotteryWindow::create()); }

void WheelLotteryButton::updateContent() {
    const WheelLotteryModel *model = WheelLotteryModel::getInstance();
    showTime(model->getWheelLotteryTime());
    if (model->canTodayLottery() && model->isFreeLottery()) setVibrate(true);
}

void WheelLotteryButton::showTime(int seconds) { showTimeLeft(seconds, gameText("map_btn_lottery")); }
