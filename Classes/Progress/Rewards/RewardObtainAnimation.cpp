/*
 * Makes one picture for each reward and sends them off one after another to the place that takes
 * the good. On the map that is a HUD button or a spot near the top; in a level it is a single
 * booster, and from init on a set booster_ means the level. The node must be on the scene before
 * playRewardFlyAnimation() starts the pictures. Each arrival sets off its effect, also for a
 * reward without a target, which fades out where it is. After the last one the node removes
 * itself.
 */
#include "Progress/Rewards/RewardObtainAnimation.h"

#include "App/MobileDevice.h"
#include "App/PropertyModel.h"
#include "App/SoundModel.h"
#include "Boosters/BaseGamePower.h"
#include "Boosters/GamePowerBoard.h"
#include "Engine/Show.h"
#include "Progress/Energy/EnergyModel.h"
#include "Progress/Rewards/RewardTexts.h"
#include "Scene/GameLayer.h"
#include "Scene/SceneEnrolment.h"
#include "WorldMap/FloatingValue.h"
#include "WorldMap/HudLayer.h"
#include "WorldMap/MapLayer.h"
#include "WorldMap/QSEnergyHudButton.h"
#include "platform/action/Actions.h"
#include "platform/app/Director.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr float Gap = 0.2f, ShrinkTime = 0.4f, FadeTime = 0.3f, JumpHeight = 180;
constexpr float LoneScale = 0.9f, ArrivedWidth = 54;
constexpr float BoosterRest = 0.8f; // a lone booster's text is read before the window goes
constexpr float FromTop = 150;      // where boosters go that have no place on the map
constexpr float NotchHeight = 50;
constexpr Vec2 AboveBooster{0, 50};

constexpr int GainedDepth = 8;
constexpr float GainedPictureWidth = 90, GainedRowHeight = 70;
constexpr int GainedRows = 4; // then the first has gone

// Null unless a level with a GamePowerBoard is running and the only reward is a booster. The cast
// is needed because the level's board may be of another type.
BaseGamePower *boosterOfLevel(const std::vector<PropertyData> &rewards) {
    const GameLayer *level = GameLayer::instance();
    const auto *bar = level ? dynamic_cast<GamePowerBoard *>(level->getGamePowerBoard()) : nullptr;
    if (!bar || rewards.size() != 1 || rewards.front().getType() != PropertyPower) return nullptr;
    return bar->getGamePower(PropertyModel::propertyID2PowerID(rewards.front().getID()));
}

bool isEnergy(const PropertyData &good) { return good.getType() == PropertyEnergy || good.getType() == PropertyPotion; }

// Where it is told what came; the next ones below.
Vec2 gainedPlace(const PropertyData &reward) {
    const Size screen = Director::instance().getWinSize();
    const float top = screen.height - (MobileDevice::isIPhoneX() ? NotchHeight : 0);
    if (isEnergy(reward)) return {104, top - 90};
    if (reward.getType() == PropertyHardCurrency) return {screen.width / 2 + 50, top - 110};
    return {screen.width / 2, top - FromTop};
}

} // namespace

// A hook that has not been set counts as a closed map.
bool RewardObtainAnimation::isMapOpen() { return sceneEnrolment().isMapOpen && sceneEnrolment().isMapOpen(); }

RewardObtainAnimation *RewardObtainAnimation::create(const std::vector<PropertyData> &rewards,
                                                     const std::vector<Vec2> &starts, float pictureSize,
                                                     bool creditOnArrival, bool) {
    return createRef<RewardObtainAnimation>(rewards, starts, pictureSize, creditOnArrival);
}

bool RewardObtainAnimation::init(const std::vector<PropertyData> &rewards, const std::vector<Vec2> &starts,
                                 float pictureSize, bool creditOnArrival) {
    // Later code relies on both checks: starts is read with the index of rewards, and
    // playRewardFlyAnimation() takes the first reward without asking.
    if (rewards.empty() || starts.size() != rewards.size()) return false;
    if (!isMapOpen()) {
        // Looked up only off the map. With the map open booster_ stays null, and
        // calRewardDestPosition() chooses among the map's targets.
        booster_ = boosterOfLevel(rewards);
        if (!booster_) return false;
    }
    rewards_ = rewards;
    creditOnArrival_ = creditOnArrival;
    for (std::size_t i = 0; i < rewards.size(); ++i) {
        // The starts are in world space but are used as positions in this node, so it must stay
        // unmoved and unscaled on the scene. The targets in fly() depend on the same.
        Sprite *picture = addPicture(this, PropertyModel::instance()->getResName(rewards[i]), starts[i]);
        if (!picture) return false;
        const Size size = picture->getContentSize();
        // Each side gets its own scale, so the picture starts as a square whatever its shape.
        picture->setScale(pictureSize / size.width, pictureSize / size.height);
        pictures_.push_back(picture);
    }
    return true;
}

std::optional<Vec2> RewardObtainAnimation::calRewardDestPosition(const PropertyData &reward) const {
    // The booster's position is in its parent's space, so the parent has to convert it.
    if (booster_) return booster_->getParent()->convertToWorldSpace(booster_->getPosition()) + AboveBooster;
    const Size screen = Director::instance().getWinSize();
    const MapLayer *map = MapLayer::instance();
    const HudLayer *hud = map ? map->getHudLayer() : nullptr;
    switch (reward.getType()) {
    case PropertyPower:
    case PropertyMapPower:
    case PropertyUnlimitedMapPower: return Vec2(screen.width / 2, screen.height - FromTop);
    case PropertyHardCurrency:
        if (hud) return hud->getHardCurrencyButton()->getIconWorldPosition();
        break;
    case PropertyPotion:
    case PropertyEnergy:
        // Of the potions only the one with ID 1 flies to the energy button; another one gets no
        // target and fades out.
        if (hud && (reward.getType() == PropertyEnergy || reward.getID() == 1))
            return hud->getEnergyButton()->getIconWorldPosition();
    }
    return std::nullopt;
}

float RewardObtainAnimation::playRewardFlyAnimation() {
    float duration = 0;
    for (std::size_t i = 0; i < rewards_.size(); ++i) duration = std::max(duration, fly(i));
    const int type = rewards_.front().getType();
    // The rest is part of the returned time too, so a window that waits for the flight stays just
    // as long.
    if (rewards_.size() == 1 && !booster_ && (type == PropertyPotion || type == PropertyPower)) duration += BoosterRest;
    runAction(act::sequence({act::wait(duration), act::removeSelf()}));
    return duration;
}

float RewardObtainAnimation::fly(std::size_t index) {
    Sprite *picture = pictures_[index];
    const float before = Gap * float(index);
    const std::optional<Vec2> aim = calRewardDestPosition(rewards_[index]);
    const auto arrive = act::call([this, index] { booster_ ? onPowerItemArrived() : onRewardItemArrived(index); });
    if (!aim) {
        picture->runAction(act::sequence({act::wait(before), act::fadeOut(FadeTime), arrive, act::removeSelf()}));
        return before + FadeTime;
    }
    if (rewards_.size() > 1 && picture->getPosition() == *aim) { // it is there already
        picture->runAction(act::sequence({act::wait(before + Gap), arrive, act::removeSelf()}));
        return before + Gap;
    }
    // Only the difference in height counts: half a screen takes 0.4 * 0.5 + 0.4 = 0.6 seconds,
    // with a jump 90 high. The time is never below 0.4, so the shrinking can't outlast the flight
    // and delay the arrival.
    const float way = std::abs(aim->y - picture->getPositionY()) / Director::instance().getWinSize().height;
    const float time = 0.4f * way + 0.4f;
    // A lone picture ends at a fixed scale, while several end up 54 wide whatever the size of
    // their files.
    const float scale = rewards_.size() == 1 ? LoneScale : ArrivedWidth / picture->getContentSize().width;
    picture->runAction(
        act::sequence({act::wait(before),
                       act::together({act::jumpTo(time, *aim, JumpHeight * way, 1), act::scaleTo(ShrinkTime, scale)}),
                       arrive, act::removeSelf()}));
    return before + time;
}

// What came floats up, and is heard.
void RewardObtainAnimation::onRewardItemArrived(std::size_t index) {
    const PropertyData &reward = rewards_[index];
    if (creditOnArrival_) PropertyModel::instance()->addReward(reward);
    if (reward.isUnlimitedEnergy()) EnergyModel::getInstance()->startOwedHours();
    SoundModel::instance()->playEffect("Music/Effect/CollectJelly.mp3");

    Sprite *picture = Sprite::create(PropertyModel::instance()->getResName(reward));
    fitWidth(picture, GainedPictureWidth);
    const auto here = [&](const PropertyData &good) { return isEnergy(good) == isEnergy(reward); };
    // Earlier rewards on the same side, energy or not, move the text down by 70 each. After gold
    // and energy, a booster has one before it and comes 70 lower. The fifth on a side has 4 % 4 =
    // 0 and takes the first row again.
    const auto before = std::count_if(rewards_.begin(), rewards_.begin() + std::ptrdiff_t(index), here);
    const Vec2 below{0, float(before % GainedRows) * GainedRowHeight};
    floatValue(gainedPlace(reward) - below, amountText(reward, "+", "+"), picture, GainedDepth);
}

// In a level the booster itself answers, and no text floats up.
void RewardObtainAnimation::onPowerItemArrived() { booster_->playBreathAnimation(true); }
