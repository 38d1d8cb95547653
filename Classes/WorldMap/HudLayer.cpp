/*
 * Builds the bar with the energy and gold buttons and keeps both up to date through two events.
 * One event names the property that changed, and the button then refreshes itself; the other
 * carries an amount of gold to show for the time being. The bar is laid out for a fixed width and
 * scaled to the screen, so lengths inside it are in its own units.
 */
#include "WorldMap/HudLayer.h"

#include "App/ActionExtension.h"
#include "App/MobileDevice.h"
#include "App/UserModel.h"
#include "Engine/Show.h"
#include "WorldMap/QSEnergyHudButton.h"
#include "platform/app/Director.h"

namespace {

constexpr float BarWidth = 720, BarHeight = 90, BarHeightWithNotch = 140, HudHeight = 102;
constexpr Vec2 EnergyPlace{80, 0}, GoldPlace{450, 0};
constexpr float Overshoot = 12;

} // namespace

bool HudLayer::init() {
    const Size screen = Director::instance().getVisibleSize();
    const float height = MobileDevice::isIPhoneX() ? BarHeightWithNotch : BarHeight;
    bar_ = Node::create();
    bar_->setContentSize({BarWidth, height});
    bar_->setScale(screen.width / BarWidth);
    // The position is that of the bar's foot. On a screen 1080 wide the scale is 1.5, so a bar 90
    // high rests 135 below the top edge.
    restY_ = screen.height - height * bar_->getScale();
    bar_->setPosition(0, restY_);
    addChild(bar_);

    energy_ = QSEnergyHudButton::create();
    gold_ = QSGoldHudButton::create();
    // Later methods use both buttons without a test, so init fails if either is missing.
    if (!energy_ || !gold_) return false;
    for (const auto &[button, place] : {std::pair<QSHudButton *, Vec2>{energy_, EnergyPlace}, {gold_, GoldPlace}}) {
        button->setAnchorPoint({0, 0});
        button->setPosition(place);
        button->updateContent();
        bar_->addChild(button);
    }
    Events &events = Director::instance().events();
    events.observe(this, "EventUserPropertyChanged", [this](Ref *key) { onUserPropertyChanged(key); });
    events.observe(this, "EventUserHardCurrencyTempChanged",
                   [this](Ref *amount) { onHardCurrencyTempChanged(amount); });
    return true;
}

void HudLayer::popup() {
    // Starts with the foot at the screen's top edge, so the bar is out of sight before it slides
    // in.
    bar_->setPosition(0, Director::instance().getVisibleSize().height);
    bar_->runAction(ActionExtension::actionMoveToWithEase(0.1f, 0.08f, {0, restY_},
                                                          {0, restY_ - Overshoot * bar_->getScale()}, 2.5f));
}

void HudLayer::disableAllButton() {
    energy_->disableButton();
    gold_->disableButton();
}

// Taken from a height of its own, not from the bar's, so it is the same with a notch: 153 at a
// scale of 1.5.
float HudLayer::getHudHeight() const { return bar_->getScale() * HudHeight; }

void HudLayer::onUserPropertyChanged(Ref *object) {
    const auto *key = dynamic_cast<Integer *>(object);
    if (!key) return;
    switch (key->value()) {
    case UserModel::KeyEnergy:
    // The energy button also depends on this potion's count, so either key refreshes it.
    case UserModel::KeyPotionBase + 1: energy_->updateContent(); break;
    case UserModel::KeyHardCurrency: gold_->updateContent(); break;
    }
}

void HudLayer::onHardCurrencyTempChanged(Ref *object) {
    if (const auto *amount = dynamic_cast<Integer *>(object)) gold_->updateContentTemporary(amount->value());
}

void HudLayer::onSettingButtonPressed(Ref *) {
    if (const auto &window = mapEnrolment().settingWindow) showOnScene(window());
}
