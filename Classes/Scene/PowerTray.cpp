/*
 * Draws a booster's tray with its icon, a badge for time-limited goods and its animations. init
 * fixes the tray's colour and builds everything inside content_, and refresh later brings colour
 * and badge up to date with the player's stock. The animations turn and scale content_, never the
 * tray node itself, and most begin with resetContent so that they don't start from a half-finished
 * pose. Selecting hides the tray's picture behind a glowing copy, and unselecting brings it back,
 * so the calls come in pairs.
 */
#include "Scene/PowerTray.h"

#include "App/ItemCodes.h"
#include "App/PowerModel.h"
#include "App/PropertyModel.h"
#include "App/SoundModel.h"
#include "App/UserModel.h"
#include "App/Utility.h"
#include "App/Utils.h"
#include "Engine/MotionActions.h"
#include "Engine/ShaderSprites.h"
#include "Engine/ValueActions.h"
#include "Scene/SceneEnrolment.h"
#include "Scene/WindowParts.h"
#include "platform/base/Clock.h"

#include <numbers>
#include <optional>

namespace {

constexpr int StarsTag = 2001, GlowTag = 2002, StarCount = 30;
constexpr float TrayWidth = 143, IconWidth = 110, GlowTime = 0.5f, Middle = PowerTray::Side / 2;
constexpr Vec2 IconPlace{Middle, 70}, BadgePlace{-20, PowerTray::Side}, StarCentre{74, 74};
constexpr Color LightStar{110, 255, 232, 255}, DarkStar{0, 97, 179, 255}, White{255, 255, 255, 255};
constexpr TextStyle BadgeText{24, White, {180, 49, 74, 255}, 2, -2};
constexpr float BadgeMargin = 13;
constexpr int TrayTypes[] = {PowerTray::Blue, PowerTray::Red, PowerTray::Purple, PowerTray::Orange, PowerTray::Locked};
constexpr int Minute = 60, Hour = 60 * Minute, Day = 24 * Hour;

const char *trayPicture(int type) {
    switch (type) {
    case PowerTray::Red: return "Powers/power_tray_red.png";
    case PowerTray::Purple: return "Powers/power_tray_purple.png";
    case PowerTray::Orange: return "Powers/power_tray_orange.png";
    case PowerTray::Locked: return "Powers/power_tray_lock.png";
    default: return "Powers/power_tray_blue.png";
    }
}

// Nothing for a booster that doesn't exist.
std::optional<std::string> iconPicture(int powerType, int id) {
    // An absent result makes init fail, unlike an empty name, which only leaves the tray without
    // an icon.
    if (powerType == PowerTray::GamePower) {
        const GamePowerData *power = PowerModel::instance()->getGamePowerData(id);
        return power ? std::optional(power->getResouceName()) : std::nullopt;
    }
    if (powerType != PowerTray::MapPower && powerType != PowerTray::PurpleMapPower) return "";
    const MapPowerData *power = PowerModel::instance()->getMapPowerData(id);
    return power ? std::optional(power->getResouceName()) : std::nullopt;
}

float chance() { return Dice::next01(); }

} // namespace

PowerTray *BasePowerContainer::createInFactory(int powerType, int id) { return PowerTray::create(powerType, id); }

PowerTray *PowerTray::create(int powerType, int id) { return createRef<PowerTray>(powerType, id); }

PowerTray *PowerTray::create(int trayType, int powerType, int id) {
    return createRef<PowerTray>(trayType, powerType, id);
}

int PowerTray::getTrayType(int powerType, int id) {
    const UserModel *user = UserModel::instance();
    switch (powerType) {
    case MapPower: return Orange;
    // Id 0 stands for a locked place. For others the count includes time-limited ones, so a player
    // with none bought but one on loan still sees blue, and red means nothing is left at all.
    case GamePower: return id == 0 ? Locked : user->getPowerNumIncludeLimited(id) == 0 ? Red : Blue;
    case PurpleMapPower: return Purple;
    case Potion: return user->getPotionNumIncludeLimited(id) == 0 ? Red : Blue;
    default: return Blue;
    }
}

bool PowerTray::init(int powerType, int id) { return init(getTrayType(powerType, id), powerType, id); }

// Takes the tray type as given, but refresh works it out anew from the booster, so a type chosen
// by the caller lasts only until then.
bool PowerTray::init(int trayType, int powerType, int id) {
    const auto icon = iconPicture(powerType, id);
    // Both checks come before anything is stored or built.
    if (!icon || !isOneOf(TrayTypes, trayType)) return false;
    powerType_ = powerType;
    powerId_ = id;
    trayType_ = trayType;
    setAnchorPoint({0.5f, 0});
    setContentSize({Side, Side});
    // Colour and opacity set on the tray must reach the pictures, so content_, which lies between,
    // passes them on too.
    setCascadeColorEnabled(true);
    setCascadeOpacityEnabled(true);

    content_ = Node::create();
    content_->setContentSize({Side, Side});
    // The anchor is at the middle of the lower edge, so breathing stretches the content upwards
    // from its foot and the notice turns about that point.
    content_->setAnchorPoint({0.5f, 0});
    content_->setPosition(Middle, 0);
    content_->setCascadeColorEnabled(true);
    content_->setCascadeOpacityEnabled(true);
    addChild(content_);
    tray_ = addPicture(content_, trayPicture(trayType_), {Middle, Middle});
    fitWidth(tray_, TrayWidth);
    icon_ = icon->empty() ? nullptr : addPicture(content_, *icon, IconPlace);
    fitWidth(icon_, IconWidth);
    updateTimeLimitedInfo();
    return true;
}

// Uses the icon's place rather than the icon, so it also works for a tray without one. It follows
// content_ while that moves.
Vec2 PowerTray::getIconWorldPosition() const { return content_->convertToWorldSpace(IconPlace); }

void PowerTray::refresh() {
    trayType_ = getTrayType(powerType_, powerId_);
    SpriteFrame *frame = Utility::getSpriteFrameByName(trayPicture(trayType_));
    // When the frame can't be found, the old picture stays.
    if (tray_ && frame) tray_->setSpriteFrame(frame);
    updateTimeLimitedInfo();
}

void PowerTray::updateTimeLimitedInfo() {
    const auto &endOf = sceneEnrolment().limitedGoodsEnd;
    // Only these two kinds have time-limited goods, and the function that knows their end is
    // optional.
    if ((powerType_ != GamePower && powerType_ != Potion) || !endOf) return;
    const int end = powerType_ == GamePower ? endOf(PropertyPower, PropertyModel::powerID2propertyID(powerId_))
                                            : endOf(PropertyPotion, PropertyModel::potionID2propertyID(powerId_));
    // The old badge goes first, so that repeated calls don't pile badges up.
    if (timeBadge_) timeBadge_->removeFromParent();
    // Stays true once an end was seen, even after the badge is gone.
    haveLimited_ = haveLimited_ || end;
    // An end of 0 means there is nothing limited, and so no badge.
    timeBadge_ = end ? addPicture(content_, "Powers/limited_property_time_bg.png", BadgePlace) : nullptr;
    if (!timeBadge_) return;
    timeBadge_->setAnchorPoint({0, 1});
    timeBadge_->setScale(1.1f);
    const Size size = timeBadge_->getContentSize();
    // The text is worked out once and doesn't count down by itself; it changes with the next call.
    // It has the badge's width less 13 to fit into.
    showNumber(addText(timeBadge_, "", size.half(), BadgeText), getLimitRewardRemainingTimeText(end),
               size.width - BadgeMargin);
}

std::string PowerTray::getLimitRewardRemainingTimeText(int validTime) {
    // Seconds left, shown in the largest unit that fits and rounded down: 90000 gives 1 day, 7199
    // gives 1 hour, 60 gives 1 minute, 59 stays 59 seconds. Below 1 there is a fixed text instead
    // of a number.
    const int left = validTime - int(Clock::wallSeconds());
    if (left < 1) return gameText("limited_flag");
    if (left >= Day) return num2str(left / Day) + gameText("promotion_remaining_days");
    if (left >= Hour) return num2str(left / Hour) + gameText("promotion_remaining_hours");
    if (left < Minute) return num2str(left) + gameText("count_remaining_second");
    return num2str(left / Minute) + gameText("count_remaining_minute");
}

void PowerTray::resetContent() {
    // Stopping an action leaves the node wherever it had got to, so angle, scale and place are
    // restored by hand.
    content_->stopAllActions();
    content_->setRotation(0);
    content_->setScale(1);
    content_->setPosition(Middle, 0);
}

void PowerTray::playSelectedAnimation(bool sound) {
    resetContent();
    // resetContent stopped the breath, and with it the action that would have cleared this flag.
    breathing_ = false;
    selected_ = true;
    // Stars and glow of an earlier selection may still be fading, and are removed so that they
    // don't double.
    removeChildByTag(StarsTag);
    content_->removeChildByTag(GlowTag);
    addStars();
    addGlow(sound);
}

// They circle the tray and twinkle, each in its own time.
void PowerTray::addStars() {
    Node *stars = Node::create();
    // Added to the tray and not to content_, so the stars don't swing or breathe with it.
    addChild(stars, 0, StarsTag);
    for (int i = 0; i < StarCount; ++i) {
        Sprite *star = addPicture(stars, "UI/board_star.png", StarCentre);
        // The picture is the same for all stars, so one failure ends the loop.
        if (!star) return;
        const float size = 0.1f + 0.3f * chance();
        star->setColor(chance() < 0.5f ? LightStar : DarkStar);
        star->setScale(size);
        star->setOpacity(100);
        star->setBlendFunc(BlendFunc::Additive);
        star->setVisible(false);
        // Each star starts hidden and appears within the first second, so they don't all pop up
        // together.
        star->runAction(act::sequence({act::wait(chance()), act::show()}));
        // The last number spreads them evenly around the circle: with 30 stars they are 12 degrees
        // apart, and star 15 starts opposite star 0.
        star->runAction(act::repeatForever(CircleMove::create(5, StarCentre, 72 + 7 * chance(),
                                                              2 * std::numbers::pi_v<float> * float(i) / StarCount)));
        star->runAction(act::repeatForever(act::rotateBy(1, -360)));
        // The random times are drawn once, when the action is built, so each star repeats its own
        // rhythm.
        star->runAction(act::repeatForever(
            act::sequence({act::tintTo(chance(), DarkStar), act::wait(chance()), act::tintTo(chance(), LightStar)})));
        // Ends faded in and at the original size, so the next round starts from the same state.
        star->runAction(act::repeatForever(
            act::sequence({act::scaleTo(1, size * chance()), act::wait(chance()), act::fadeOut(chance()),
                           act::wait(chance()), act::fadeIn(chance()), act::scaleTo(1, size)})));
    }
}

// In the tray's place while it is selected.
void PowerTray::addGlow(bool sound) {
    BloomSprite *glow = tray_ ? ShaderSpriteCreator<BloomSprite>::createSprite(trayPicture(trayType_)) : nullptr;
    if (glow) {
        // The tray was scaled to fit its width, and the copy has to match it.
        glow->setScale(tray_->getScale());
        glow->setPosition(Middle, Middle);
        // Below the icon, which must stay visible on top of the glow.
        content_->addChild(glow, -1, GlowTag);
        glow->runAction(BloomTo::create(GlowTime, 0.15f));
        tray_->setVisible(false);
    }
    if (sound) SoundModel::instance()->playEffect("Music/Effect/ButtonClick.mp3");
}

void PowerTray::playUnSelectedAnimation(bool sound) {
    resetContent();
    selected_ = false;
    if (Node *stars = getChildByTag(StarsTag)) {
        // Each star shrinks in less than half a second, so all are gone when their parent is
        // removed after 0.5.
        for (const auto &star : stars->getChildren()) star->runAction(act::scaleTo(0.5f * chance(), 0));
        stars->runAction(act::sequence({act::wait(0.5f), act::removeSelf()}));
    }
    if (Node *glow = content_->getChildByTag(GlowTag))
        glow->runAction(act::sequence({BloomTo::create(GlowTime, 0), act::call([this] {
                                           tray_->setVisible(true);
                                           refresh();
                                       }),
                                       act::removeSelf()}));
    if (sound) SoundModel::instance()->playEffect("Music/Effect/ButtonClick.mp3");
}

void PowerTray::playBreathAnimation(bool once) {
    // A second call for endless breathing is dropped, as two such actions would both scale
    // content_. A single breath is let through.
    if (breathing_ && !once) return;
    breathing_ = true;
    const float time = once ? 0.175f : 0.6f, depth = once ? 0.05f : 0.02f;
    // What is gained in width is lost in height: a depth of 0.05 gives 1.05 by 0.95, then 0.95 by
    // 1.05, then 1 by 1.
    const auto to = [](float seconds, float swell) { return act::scaleTo(seconds, 1 + swell, 1 - swell); };
    // The middle part covers twice the way and takes twice the time, so a single breath lasts 4 *
    // 0.175 = 0.7 seconds and an endless one repeats every 2.4.
    Action *breath = act::sequence(
        {act::easeSineOut(to(time, depth)), act::easeSineInOut(to(2 * time, -depth)), act::easeSineIn(to(time, 0))});
    content_->runAction(once ? act::sequence({breath, act::call([this] { breathing_ = false; })})
                             : act::repeatForever(breath));
}

void PowerTray::playNoticeAnimation() {
    resetContent();
    // The turns go to -5, 5, -2 and back to 0 degrees. The turn to 0 at the start of each round
    // keeps small errors from adding up.
    content_->runAction(act::repeatForever(act::sequence({
        act::wait(1.1f),
        act::rotateTo(0, 0),
        act::easeSineOut(act::rotateBy(0.18f, -5)),
        act::easeSineInOut(act::rotateBy(0.24f, 10)),
        act::easeSineInOut(act::rotateBy(0.18f, -7)),
        act::easeSineOut(act::rotateBy(0.18f, 2)),
        act::wait(0.35f),
    })));
}
