/*
 * Builds one booster's tray with its signs, and keeps what it shows in step with the player's
 * stock. A finished tap goes to onGoldBoardButtonClicked, which unticks, ticks, or turns to the
 * shop. Ticking, unticking and refreshNum all end in refreshParts, which works out the visibility
 * of the signs anew from locked_, selected_, amount_ and the ends of limited goods. Parts whose
 * picture is missing stay null, and the code that touches them allows for that.
 */
#include "Scene/PreLevel/BoosterCell.h"

#include "App/PowerModel.h"
#include "App/PropertyModel.h"
#include "App/UserModel.h"
#include "App/Utility.h"
#include "App/Utils.h"
#include "Engine/CountDownLabel.h"
#include "Engine/PopupMessage.h"
#include "Level/BoardPlayModel.h"
#include "Scene/PowerTray.h"
#include "Scene/SceneEnrolment.h"
#include "Scene/WindowParts.h"
#include "platform/action/Actions.h"

#include <algorithm>
#include <iterator>

namespace {

constexpr int LockId = 4;
constexpr float TrayWidth = 130, Side = PowerTray::Side;
constexpr Vec2 SignPlace{Side - 22, Side * 0.18f}, TimePlace{Side / 2, Side - 3}, TickPlace{Side * 0.6f, Side * 0.15f};
constexpr float SignScale = 1.1f, TickScale = 0.68f, TickTime = 0.1f, TimeScale = 0.9f, NumberWidth = 28;
constexpr TextStyle NumberText{26, Color::White, {26, 93, 217, 255}, 1, -4, NumberWidth, true};

// Entries of the gold shop.
struct ShopRow {
    int powerId, shopId;
};
constexpr ShopRow Shop[] = {{9, 24}, {13, 25}, {14, 26}};

void show(Node *part, bool on) {
    if (part) part->setVisible(on);
}

// The second at which the first of them expires; 0 without any.
int endOf(int type, int powerId) {
    const auto &end = sceneEnrolment().limitedGoodsEnd;
    return end ? end(type, PropertyModel::mapPowerID2propertyID(powerId)) : 0;
}

} // namespace

BoosterCell *BoosterCell::create(int powerId) { return createRef<BoosterCell>(powerId); }

bool BoosterCell::init(int powerId) {
    Layer::init();
    const MapPowerData *power = PowerModel::instance()->getMapPowerData(powerId);
    if (!power) return false;
    powerId_ = powerId;
    // The level compared is the one in the play model, so it has to be loaded before the cell is
    // made, as MapLevelWindow::init does. With an unlock level of 12, level 11 locks the cell and
    // level 12 does not.
    locked_ = BoardPlayModel::instance()->getCurLevel() < power->getUnlockLevel();
    tray_ = BasePowerContainer::createInFactory(PowerTray::MapPower, locked_ ? LockId : powerId);
    if (!tray_) return false;
    addParts();
    refreshNum();
    setTouchEnabled(true);
    return true;
}

void BoosterCell::addParts() {
    // The tray shrinks to 130/145, about 0.9, and the signs added to it shrink along. The tick is
    // a child of the cell instead and keeps its own scale.
    tray_->setScale(TrayWidth / Side);
    tray_->setPosition(TrayWidth / 2, 0);
    addChild(tray_);
    numberBoard_ = addPicture(tray_, "Powers/power_num_board.png", SignPlace, 1);
    plus_ = addPicture(tray_, "Powers/power_add.png", SignPlace, 1);
    for (Sprite *sign : {numberBoard_, plus_})
        if (sign) sign->setScale(SignScale);
    if (numberBoard_) {
        const Vec2 middle = numberBoard_->getContentSize().half();
        number_ = addText(numberBoard_, "", middle + Vec2(0, 2), NumberText);
        infinite_ = addPicture(numberBoard_, "Powers/infinite_symbol_red.png", middle);
    }
    timeBoard_ = addPicture(tray_, "window/maplevel/limited_property_board.png", TimePlace, 1);
    if (timeBoard_) {
        timeLeft_ = CountDownLabel::create(0, {"fonts/Vo-Loyola.otf", 28}, "%02d:%02d", Color::White, Color::White,
                                           true, true, false, false, false);
        timeLeft_->setStyle(1);
        timeLeft_->setScale(TimeScale);
        timeLeft_->setPosition(timeBoard_->getContentSize().half() + Vec2(0, 4));
        if (Label *label = timeLeft_->getLabel()) label->setAdditionalKerning(-2);
        timeBoard_->addChild(timeLeft_);
    }
    tick_ = addPicture(this, "window/maplevel/booster_selected.png", TickPlace, 1);
    if (tick_) tick_->setScale(TickScale);
    show(tick_, false);
}

bool BoosterCell::isResting() const { return !locked_ && !selected_ && !tray_->getInBreatheAnimation(); }

bool BoosterCell::onTouchBegan(const Touch &touch) { return Utility::nodeTouched(tray_, touch); }

void BoosterCell::onTouchEnded(const Touch &touch) {
    // The finger must still be on the tray when it lifts; sliding off it cancels the tap.
    if (Utility::nodeTouched(tray_, touch)) onGoldBoardButtonClicked();
}

void BoosterCell::onGoldBoardButtonClicked() {
    if (locked_) return;
    // Comes before the look at the amount, so that a ticked booster can still be unticked when its
    // stock has meanwhile gone to 0.
    if (selected_) return onUnselected();
    if (amount_ != 0) return onSelected();
    const auto &shop = sceneEnrolment().boosterShopById;
    const auto entry = std::ranges::find(Shop, powerId_, &ShopRow::powerId);
    // The order matters: the entry is read only once it is known to exist. Booster 13 opens shop
    // entry 25; one without an entry, or a shop that can't be shown, ends in the message.
    if (entry == std::end(Shop) || !shop || !showOnScene(shop(entry->shopId), 1))
        PopupMessage::show(gameText("power_none_left"));
}

void BoosterCell::onSelected() {
    if (selected_ || amount_ == 0) return;
    selected_ = true;
    tray_->playSelectedAnimation(true);
    refreshParts();
    if (!tick_) return;
    // Ends a drop still running from an earlier tick, which would pull at the same scale. The tick
    // then falls from 3 * 0.68 = 2.04 to 0.68 within 0.1 seconds.
    tick_->stopAllActions();
    tick_->setScale(3 * TickScale);
    tick_->setOpacity(64);
    tick_->runAction(act::together({act::fadeTo(TickTime, 255), act::scaleTo(TickTime, TickScale)}));
}

void BoosterCell::onUnselected() {
    if (!selected_) return;
    selected_ = false;
    tray_->playUnSelectedAnimation(true);
    refreshParts();
}

void BoosterCell::refreshNum(bool animate, int amount) {
    // An amount given by the caller is only shown and holds until the next refresh. The tick is
    // left as it is, even at 0.
    amount_ = amount >= 0 ? amount : UserModel::instance()->getMapPowerNumIncludeLimited(powerId_);
    showNumber(number_, num2str(amount_), NumberWidth);
    refreshParts();
    if (animate && numberBoard_)
        numberBoard_->runAction(act::sequence({act::scaleTo(0.2f, 1.5f * SignScale), act::scaleTo(0.2f, SignScale)}));
}

void BoosterCell::refreshParts() {
    const bool unlimited = endOf(PropertyUnlimitedMapPower, powerId_) != 0;
    show(numberBoard_, !locked_ && !selected_ && amount_ != 0);
    show(plus_, !locked_ && !selected_ && amount_ == 0);
    // Number and infinity sign share the number board, so both vanish with it, whatever is set
    // here.
    show(number_, !unlimited);
    show(infinite_, unlimited);
    show(tick_, selected_);
    refreshCountDownLabel();
}

void BoosterCell::refreshCountDownLabel() {
    // The end of a free time goes before that of single limited pieces. Without either, the board
    // is hidden and the label keeps its old deadline.
    int end = endOf(PropertyUnlimitedMapPower, powerId_);
    if (end == 0) end = endOf(PropertyMapPower, powerId_);
    show(timeBoard_, end != 0 && !locked_);
    if (timeLeft_ && end != 0) timeLeft_->resetDeadlineTime(end);
}
