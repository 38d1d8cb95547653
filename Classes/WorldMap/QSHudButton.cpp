/*
 * Gives the values of the map's top bar their common parts: a board with a number, an icon and
 * perhaps a plus sign, and the text that floats when a value changes. Rewards still on their way
 * are kept in WorldRewards, which the buttons share, and are left out of the number. When the icon
 * arrives, the change floats up, the pending amount is cleared and updateContent shows the full
 * value.
 */
#include "WorldMap/QSHudButton.h"

#include "App/Enrolment.h"
#include "App/MobileDevice.h"
#include "App/UserModel.h"
#include "App/Utils.h"
#include "Level/LevelListener.h"
#include "Scene/SceneEnrolment.h"
#include "Scene/WindowParts.h"
#include "WorldMap/FloatingValue.h"
#include "platform/app/Director.h"

#include <iterator>

namespace {

constexpr float ValueWidth = 150;
constexpr TextStyle ValueText{36, {154, 75, 71, 255}, Color::White, 0, 0, ValueWidth, true};
constexpr Vec2 ValueShift{20, 2}, PlusPlace{37, -12}, IconTarget{10, 28};
constexpr float IconX = 10, PlusScale = 1.2f;

// What differs between the values. The rows are indexed by HudType, so both must keep the same
// order. On a screen 750 wide, gold changes float at 750 * 0.5 - 10 = 365 and beans at 750 - 160 =
// 590.
struct Kind {
    const char *icon;
    int WorldRewards::*pending;
    float screenPart, shift; // where changes float: a part of the screen's width, and pixels from there
};
// By type.
constexpr Kind Kinds[] = {
    {"UI/general_energy_icon.png", &WorldRewards::energy, 0, 104},
    {"UI/general_gold_icon.png", &WorldRewards::hardCurrency, 0.5f, -10},
    {"UI/general_bean_icon.png", &WorldRewards::softCurrency, 1, -160},
};
constexpr float FloatBelowTop = 60, NotchHeight = 50;

bool isKnown(int type) { return type >= 0 && type < int(std::size(Kinds)); }

// What is spent while energy is endless isn't worth a word.
bool isWorthShowing(int energyChange) {
    const auto &ask = enrolment().energy;
    const EnergyService *energy = ask ? ask() : nullptr;
    // A gain is shown in any case; a loss only when energy is being counted, or when no service
    // can tell.
    if (!energy || energyChange > 0) return true;
    return !energy->inNewUserStage() && energy->getInfiniteEndTime() < 1;
}

} // namespace

bool QSHudButton::init(HudType type, const std::string &board, const std::string &iconPicture, bool withPlusSign) {
    type_ = type;
    if (!initialize(board, nullptr, Swallow)) return false;
    const Size size = getContentSize();
    value_ = addText(getSprite(), "", size.half() + ValueShift, ValueText, 2);
    icon_ = addPicture(getSprite(), iconPicture, {IconX, size.height / 2}, 2);
    // A missing icon or requested plus sign fails the whole button, so subclasses needn't check
    // them. A missing number doesn't, which is why showValue does.
    if (!icon_) return false;
    if (!withPlusSign) return true;
    plus_ = addPicture(getSprite(), "map/hud_plus_button.png", Vec2(0, size.height / 2) + PlusPlace, 2);
    if (plus_) plus_->setScale(PlusScale);
    return plus_ != nullptr;
}

void QSHudButton::showValue(const std::string &text) {
    // A text that already stands there isn't laid out again.
    if (value_ && value_->getString() != text) showNumber(value_, text, ValueWidth);
}

Vec2 QSHudButton::getIconWorldPosition() const { return convertToWorldSpace(IconTarget); }

// A reference, so that the caller can clear the amount too. The type isn't checked and must have a
// row in Kinds.
int &QSHudButton::pendingReward(int type) { return WorldRewards::current().*Kinds[type].pending; }

void QSHudButton::onRewardIconArrived() {
    // Order matters: the amount is floated before it is cleared, and updateContent must find it
    // cleared. With 120 gold of which 20 are pending, 100 is shown; then "+20" floats and the
    // number becomes 120.
    int &pending = pendingReward(type_);
    playValueChangeAnimation(type_, pending);
    pending = 0;
    updateContent();
}

void QSHudButton::playValueChangeAnimation(int type, int amount) {
    // Unknown types stop here, before they can index the table.
    if (isKnown(type) && (type != Energy || isWorthShowing(amount)))
        floatBesideValue(type, signedNumber(amount), Kinds[type].icon);
}

void QSHudButton::floatBesideValue(int type, const std::string &text, const std::string &icon) {
    const Size screen = Director::instance().getVisibleSize();
    // 60 below the top, or 110 on a phone with a notch.
    const float fromTop = FloatBelowTop + (MobileDevice::isIPhoneX() ? NotchHeight : 0);
    floatValue({screen.width * Kinds[type].screenPart + Kinds[type].shift, screen.height - fromTop}, text,
               Sprite::create(icon));
}

// Gold.

bool QSGoldHudButton::init() {
    if (!QSHudButton::init(HardCurrency, "map/hud_gold_board.png", "map/hud_gold_icon.png", true)) return false;
    setPressEvent([this](Ref *sender) { onGoldButtonPressed(sender); });
    return true;
}

void QSGoldHudButton::onGoldButtonPressed(Ref *) {
    if (const auto &shop = sceneEnrolment().goldShop) showOnScene(shop());
}

void QSGoldHudButton::updateContent() {
    const int gold = UserModel::instance()->getHardCurrency(), pending = pendingReward(HardCurrency);
    // With 100 gold and 30 pending, 70 is shown. If more is pending than owned, the gold is shown
    // whole rather than as a negative number.
    updateContentTemporary(gold < pending ? gold : gold - pending);
}

// Changes only the text; the next updateContent puts the real amount back.
void QSGoldHudButton::updateContentTemporary(int amount) { showValue(num2str(amount)); }
