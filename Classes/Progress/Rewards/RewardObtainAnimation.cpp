#include "Progress/Rewards/RewardObtainAnimation.h"

#include "App/Enrolment.h"
#include "App/PropertyModel.h"
#include "App/SoundModel.h"
#include "Boosters/BaseGamePower.h"
#include "Boosters/GamePowerBoard.h"
#include "Progress/Energy/EnergyModel.h"
#include "Progress/Rewards/RewardTexts.h"
#include "Scene/GameLayer.h"
#include "Scene/WindowParts.h"
#include "platform/action/Actions.h"
#include "platform/app/Director.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr float Gap = 0.2f, ShrinkTime = 0.4f, FadeTime = 0.3f, JumpHeight = 180;
constexpr float LoneScale = 0.9f, ArrivedWidth = 54;
constexpr float BoosterRest = 0.8f; // a lone booster's text is read before the window goes
constexpr float FromTop = 150;      // where boosters go that have no place on the map
constexpr Vec2 AboveBooster{0, 50};

constexpr int GainedDepth = 8;
constexpr float GainedPictureWidth = 90;
constexpr TextStyle GainedText{60, Color::White, {73, 95, 168, 255}, 4, -2, 0, true};

BaseGamePower *boosterOfLevel(const std::vector<PropertyData> &rewards) {
    const GameLayer *level = GameLayer::instance();
    const auto *bar = level ? dynamic_cast<GamePowerBoard *>(level->getGamePowerBoard()) : nullptr;
    if (!bar || rewards.size() != 1 || rewards.front().getType() != PropertyPower) return nullptr;
    return bar->getGamePower(PropertyModel::propertyID2PowerID(rewards.front().getID()));
}

// From the window's upper left.
Vec2 gainedPlace(const PropertyData &reward) {
    const Size screen = Director::instance().getWinSize();
    switch (reward.getType()) {
    case PropertyHardCurrency: return {screen.width / 2 + 50, screen.height - 110};
    case PropertyPotion:
    case PropertyEnergy: return {104, screen.height - 90};
    default: return {screen.width / 2, screen.height - FromTop};
    }
}

} // namespace

bool RewardObtainAnimation::isMapOpen() { return enrolment().isMapOpen && enrolment().isMapOpen(); }

RewardObtainAnimation *RewardObtainAnimation::create(const std::vector<PropertyData> &rewards,
                                                     const std::vector<Vec2> &starts, float pictureSize) {
    return createRef<RewardObtainAnimation>(rewards, starts, pictureSize);
}

bool RewardObtainAnimation::init(const std::vector<PropertyData> &rewards, const std::vector<Vec2> &starts,
                                 float pictureSize) {
    if (rewards.empty() || starts.size() != rewards.size()) return false;
    if (!isMapOpen()) {
        booster_ = boosterOfLevel(rewards);
        if (!booster_) return false;
    }
    rewards_ = rewards;
    for (std::size_t i = 0; i < rewards.size(); ++i) {
        Sprite *picture = addPicture(this, PropertyModel::instance()->getResName(rewards[i]), starts[i]);
        if (!picture) return false;
        const Size size = picture->getContentSize();
        picture->setScale(pictureSize / size.width, pictureSize / size.height);
        pictures_.push_back(picture);
    }
    return true;
}

std::optional<Vec2> RewardObtainAnimation::calRewardDestPosition(const PropertyData &reward) const {
    if (booster_) return booster_->getParent()->convertToWorldSpace(booster_->getPosition()) + AboveBooster;
    const Size screen = Director::instance().getWinSize();
    switch (reward.getType()) {
    case PropertyPower:
    case PropertyMapPower:
    case PropertyUnlimitedMapPower: return Vec2(screen.width / 2, screen.height - FromTop);
    default: return std::nullopt;
    }
}

float RewardObtainAnimation::playRewardFlyAnimation() {
    float duration = 0;
    for (std::size_t i = 0; i < rewards_.size(); ++i) duration = std::max(duration, fly(i));
    const int type = rewards_.front().getType();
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
    const float way = std::abs(aim->y - picture->getPositionY()) / Director::instance().getWinSize().height;
    const float time = 0.4f * way + 0.4f;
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
    if (reward.isUnlimitedEnergy()) EnergyModel::getInstance()->startOwedHours();
    SoundModel::instance()->playEffect("Music/Effect/CollectJelly.mp3");

    Node *gained = Node::create();
    gained->setCascadeOpacityEnabled(true);
    gained->setPosition(gainedPlace(reward));
    if (!showOnScene(gained, GainedDepth)) return;
    const Label *amount = addText(gained, amountText(reward, "+", "+"), {0, 0}, GainedText);
    const float width = amount ? amount->getContentSize().width : 0;
    if (Sprite *picture = addPicture(gained, PropertyModel::instance()->getResName(reward), {width / 2, 6})) {
        picture->setAnchorPoint({0, 0.5f});
        picture->setScale(GainedPictureWidth / picture->getContentSize().width);
    }
    gained->runAction(act::moveBy(0.5f, {0, 30}));
    gained->runAction(act::sequence({act::wait(0.5f), act::fadeOut(0.5f), act::removeSelf()}));
}

void RewardObtainAnimation::onPowerItemArrived() { booster_->playBreathAnimation(true); }
