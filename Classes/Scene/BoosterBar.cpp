/*
 * Keeps room at the foot of the level for boosters and works out where the pause button goes. It
 * owns a controller that calls back to it as its delegator.
 */
#include "Scene/BoosterBar.h"

#include "App/MobileDevice.h"
#include "platform/app/Director.h"

namespace {
constexpr float TallShape = 1.5f; // height of the screen by its width
constexpr float NotchMargin = 30, TopMargin = 10, PauseWidth = 125, RightMargin = 30;
} // namespace

BoosterBar *BoosterBar::create() { return createRef<BoosterBar>(); }

BoosterBar::~BoosterBar() {
    // The controller is reference counted and may outlive the bar, so its pointer back is cleared
    // here.
    if (controller_) controller_->setDelegator(nullptr);
}

bool BoosterBar::init() {
    controller_ = PowerBoardController::create();
    controller_->setDelegator(this);
    const float margin = MobileDevice::isIPhoneX() ? NotchMargin : 0;
    setContentSize({Director::instance().getWinSize().width, margin + getPowerHeight() + TopMargin});
    setAnchorPoint({0.5f, 0});
    return true;
}

float BoosterBar::getPowerHeight() const {
    const Size screen = Director::instance().getWinSize();
    // A 720 by 1280 screen gets 120, a 768 by 1024 one gets 100.
    return screen.height >= screen.width * TallShape ? 120 : 100;
}

// Holds only for where the bar stands now, so place the bar before asking. On a screen 720 wide
// without the notch margin, the point inside the bar is (627.5, 70).
Vec2 BoosterBar::getSettingButtonWorldPosition() const {
    const float bottom = MobileDevice::isIPhoneX() ? NotchMargin + TopMargin : TopMargin;
    return convertToWorldSpace({getContentSize().width - PauseWidth / 2 - RightMargin, bottom + getPowerHeight() / 2});
}
