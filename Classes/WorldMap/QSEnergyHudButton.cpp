/*
 * Shows the player's energy in one of three looks: a count with the "full" text, a count with the
 * time left, or the endless icon with the time left. updateContent takes the count and the look
 * from the energy service, while two events bring in the remaining seconds and the start or end of
 * endless energy. Each look goes through setLook, which only switches parts that init has made.
 */
#include "WorldMap/QSEnergyHudButton.h"

#include "App/Boxed.h"
#include "App/Enrolment.h"
#include "App/TimeLeft.h"
#include "App/Utils.h"
#include "Scene/SceneEnrolment.h"
#include "Scene/WindowParts.h"
#include "platform/app/Director.h"
#include "platform/base/Format.h"

namespace {

constexpr char Icon[] = "map/hud_energy_icon.png", InfiniteIcon[] = "map/hud_infinite_energy_icon.png";
constexpr float CountWidth = 35, FullWidth = 150;
constexpr TextStyle FullText{36, {154, 75, 71, 255}, Color::White, 0, 0, FullWidth};
constexpr TextStyle CountText{36, Color::White, {140, 4, 5, 255}, 2, 0, CountWidth, true};
constexpr Vec2 FullShift{20, 2}, CountShift{0, 5};
constexpr float PlusX = 40;

// Null while no service is enrolled, so whoever calls this has to check the result.
EnergyService *energyService() {
    const auto &ask = enrolment().energy;
    return ask ? ask() : nullptr;
}

} // namespace

bool QSEnergyHudButton::init() {
    // The base has to come first: it makes the icon and the plus sign, and fails if either is
    // lacking, so both are used unchecked below.
    if (!QSHudButton::init(Energy, "map/hud_energy_board.png", Icon, true)) return false;
    plus_->setPositionX(PlusX);
    setPressEvent([this](Ref *sender) { onEnergyButtonPressed(sender); });
    full_ = addText(getSprite(), gameText("full_energy"), getContentSize().half() + FullShift, FullText);
    count_ = addText(icon_, "", icon_->getContentSize().half() + CountShift, CountText);

    if (EnergyService *energy = energyService()) {
        // Brings the end time up to date before it is read on the next line.
        energy->setInfiniteEndTimeIfNecessary();
        if (energy->inNewUserStage() || energy->getInfiniteEndTime() >= 1) setInfiniteEnergy();
    }
    Events &events = Director::instance().events();
    events.observe(this, "EventUserEnergyRestTimeUpdated", [this](Ref *seconds) { onRestTimeUpdated(seconds); });
    events.observe(this, "EventInfiniteEnergyTime", [this](Ref *on) { onInfiniteEnergyTime(on); });
    return true;
}

void QSEnergyHudButton::onEnergyButtonPressed(Ref *) {
    if (const auto &window = sceneEnrolment().energyWindow) showOnScene(window());
}

void QSEnergyHudButton::updateContent() {
    const EnergyService *energy = energyService();
    if (!energy) return;
    // Energy still flying to the bar is held back: with 5 owned and 2 on the way, 3 is shown. A
    // negative result leaves the button as it was.
    const int shown = int(energy->getEnergy()) - pendingReward(Energy);
    if (shown < 0) return;
    showNumber(count_, num2str(shown), CountWidth);
    if (energy->inNewUserStage())
        setFullEnergy();
    else
        chooseLook(shown, energy->getInfiniteEndTime() > 0);
}

// The service is used unchecked here; both callers have already made sure that it exists.
void QSEnergyHudButton::chooseLook(int shown, bool infinite) {
    if (shown < energyService()->getMaxEnergy())
        setAutoFillEnergy();
    else if (infinite)
        setInfiniteEnergy();
    else
        setFullEnergy();
}

void QSEnergyHudButton::onInfiniteEnergyTime(Ref *on) {
    // An event without a Boolean is ignored.
    const auto *infinite = dynamic_cast<Boolean *>(on);
    const EnergyService *energy = energyService();
    if (!infinite || !energy) return;
    if (infinite->value())
        setInfiniteEnergy();
    else
        chooseLook(int(energy->getEnergy()), false);
}

void QSEnergyHudButton::onRestTimeUpdated(Ref *object) {
    const auto *rest = dynamic_cast<Integer *>(object);
    const EnergyService *energy = energyService();
    if (!rest || !energy) return;
    const int s = rest->value();
    // While endless energy runs, hours are shown too: 3725 seconds become 1:02:05.
    showValue(energy->getInfiniteEndTime() >= 1 ? formatText("%d:%02d:%02d", s / 3600, s % 3600 / 60, s % 60)
                                                : minutesText(s));
}

// The time and the "full" text share one place on the board, so exactly one of them is visible.
// The count gives way to the endless icon.
void QSEnergyHudButton::setLook(bool showTime, bool infinite) {
    icon_->setSpriteFrame(infinite ? InfiniteIcon : Icon);
    if (value_) value_->setVisible(showTime);
    if (full_) full_->setVisible(!showTime);
    if (count_) count_->setVisible(!infinite);
}

void QSEnergyHudButton::setFullEnergy() { setLook(false, false); }
void QSEnergyHudButton::setInfiniteEnergy() { setLook(true, true); }
void QSEnergyHudButton::setAutoFillEnergy() { setLook(true, false); }
