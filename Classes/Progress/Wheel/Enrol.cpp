/*
 * Registers the wheel's login step and its side button on the map. The lambdas fetch the model
 * when they are called, and the last one needs both a finished pause and a video.
 */
#include "Progress/Enrol.h"

#include "App/Enrolment.h"
#include "Progress/Wheel/WheelLotteryButton.h"
#include "Progress/Wheel/WheelLotteryModel.h"
#include "WorldMap/MapEnrolment.h"

void enrolWheel() {
    const auto model = [] { return WheelLotteryModel::getInstance(); };
    enrolment().loginStep(LoginStep::LuckyWheel) = [model] { model()->setDataWhenComingBack(); };
    mapEnrolment().sideButtons[WheelButtonTag] = {
        [] { return WheelLotteryButton::create(); },
        [model] { return model()->isWheelLotteryButtonShow(); },
        [model] { return model()->canTodayLottery() && model()->isFreeLottery(); },
    };
}
