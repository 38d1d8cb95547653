// How won goods appear, one alone or several in a row.

#include "Engine/MotionActions.h"
#include "Engine/Show.h"
#include "Progress/Rewards/RewardObtainAnimation.h"
#include "Progress/Rewards/RewardObtainWindow.h"
#include "platform/scene/Label.h"
#include "platform/scene/ParticleSystem.h"

namespace {

// The same spot at which addItem() places the icons; a lone icon stays there, so the two constants
// must agree.
constexpr Vec2 Centre{0, 100};
constexpr float Start = 0.2f, SinglePopTime = 0.8f, PopTime = 0.6f, Gap = 0.2f;
constexpr float SingleSize = 200, RowSize = 100, AmountScale = 0.5f;
constexpr int Dark = 180;
// High enough for the sparks to burst out together instead of trickling.
constexpr float AllAtOnce = 32767; // particles a second

// What shines behind the goods.
struct Shine {
    const char *light;
    Color colour;
    float turnTime, fadeTime, sparkLife;
    int sparkZ;
};
constexpr Shine LoneShine{"UI/light_background.png", {255, 251, 145, 255}, 4, 1.2f, 1.2f, 10};
constexpr Shine RowShine{"UI/energy_full_light.png", {244, 251, 65, 255}, 5, 1.6f, 2.4f, 20};
constexpr float BoosterSparkLife = 2; // on the map

// By their number, from the middle.
constexpr Vec2 Places[][9] = {
    {{0, 0}},
    {{-90, 0}, {90, 0}},
    {{-155, -40}, {0, 0}, {155, -40}},
    {{-195, -40}, {-65, 0}, {65, 0}, {195, -40}},
    {{-250, -80}, {-125, -40}, {0, 0}, {125, -40}, {250, -80}},
    {{-170, 10}, {0, 10}, {170, 10}, {-170, -120}, {0, -120}, {170, -120}},
    {{-170, 30}, {0, 30}, {170, 30}, {-170, -110}, {0, -110}, {170, -110}, {-170, -250}},
    {{-195, -110}, {-65, -110}, {65, -110}, {195, -110}, {-195, 30}, {-65, 30}, {65, 30}, {195, 30}},
    {{-195, -110}, {-65, -110}, {65, -110}, {195, -110}, {-195, 30}, {-65, 30}, {65, 30}, {195, 30}, {-195, -250}},
};

} // namespace

// Gives no places for zero goods or for more than the table has rows. Two goods around {0, 100} go
// to {-90, 100} and {90, 100}. Shorter rows of the table are padded with zeros, which are never
// read because the index stays below count.
std::vector<Vec2> RewardObtainWindow::getItemDisplayPos(std::size_t count, Vec2 centre) {
    std::vector<Vec2> places;
    for (std::size_t i = 0; i < count && count <= std::size(Places); ++i)
        places.push_back(centre + Places[count - 1][i]);
    return places;
}

void RewardObtainWindow::playSingleItemAnimation() {
    const auto &[icon, amount] = items_.front();
    const float scaleX = SingleSize / icon->getContentSize().width, scaleY = SingleSize / icon->getContentSize().height;
    // These times add up to 1 second, as do Start and SinglePopTime, so the amount is gone just
    // when the claim begins. Change them together.
    amount->runAction(
        act::sequence({act::wait(Start), act::fadeIn(0.2f), act::wait(0.4f), act::fadeOut(0.2f), act::removeSelf()}));
    // The icon appears too narrow and too tall, then springs elastically to a square of 200.
    icon->runAction(
        act::sequence({act::wait(Start), act::call([this] { shine(); }), act::setScaleTo(scaleX * 0.8f, scaleY * 1.2f),
                       MyEaseElasticOut::create(act::scaleTo(SinglePopTime, scaleX, scaleY), 0.2f, 2.5f)}));
    runAction(
        act::sequence({act::wait(Start + SinglePopTime), act::call([this] { playRewardObtainAnimation(nullptr); })}));
}

void RewardObtainWindow::playMultiItemsAnimation() {
    const std::vector<Vec2> places = getItemDisplayPos(items_.size(), Centre);
    for (std::size_t i = 0; i < items_.size(); ++i) popIn(i, places[i]);
    // Lets the claim start just as the amounts have faded. For three goods it comes after 0.2 +
    // 0.6 + 0.8 = 1.6 seconds, and the last amount needs 0.6 + 0.6 + 0.3 + 0.1, the same.
    const float rest = Gap * float(items_.size()) + 0.8f;
    runAction(act::sequence({act::wait(Start), act::call([this] { shine(); }), act::wait(rest),
                             act::call([this] { playRewardObtainAnimation(nullptr); })}));
}

void RewardObtainWindow::popIn(std::size_t index, Vec2 place) {
    const auto &[icon, amount] = items_[index];
    // An item that comes earlier waits longer afterwards, so that all amounts fade out together.
    // Of three, the first waits 0.2 before and 0.7 after, the last 0.6 before and 0.3 after.
    const float before = Gap * float(index + 1), after = Gap * float(items_.size() - 1 - index) + 0.3f;
    amount->setScale(0);
    // The text starts at its left edge, so an amount of three digits or more begins further left
    // to stay under its icon.
    amount->setPosition(place + (rewards_[index].getNum() < 100 ? Vec2(10, -30) : Vec2(-15, -30)));
    amount->runAction(
        act::sequence({act::wait(before), act::together({act::fadeIn(PopTime), act::scaleTo(PopTime, AmountScale)}),
                       act::wait(after), act::fadeOut(0.1f)}));

    const float x = RowSize / icon->getContentSize().width, y = RowSize / icon->getContentSize().height;
    // The extra is added to the scale, not multiplied. An icon 200 wide has x = 0.5 and goes
    // through 1.2, 0 and 0.8 back to 0.5. The four steps take 0.6 seconds in all, as long as the
    // fade-in.
    const auto swell = [x, y](float time, float more) { return act::scaleTo(time, x + more, y + more); };
    icon->setPosition(place);
    icon->setOpacity(0);
    icon->runAction(act::sequence(
        {act::wait(before), act::call([this, place] {
             if (ParticleSystem *smoke = addParticles(getContentLayer(), "Effect/magicSmoke.plist", place, 10))
                 smoke->resetSystem();
         }),
         act::together(
             {act::fadeIn(PopTime), act::easeOut(act::timed(act::sequence({swell(0.3f, 0.7f), swell(0.1f, -0.5f),
                                                                           swell(0.1f, 0.3f), swell(0.1f, 0)})),
                                                 2)})}));
}

void RewardObtainWindow::shine() {
    // Without the mask there is neither darkness nor light, only the goods.
    if (!show_.showMask) return;
    getMaskLayer()->setOpacity(Dark);
    const Shine &looks = rewards_.size() == 1 ? LoneShine : RowShine;
    const int type = rewards_.front().getType();
    // The first good decides for the whole row.
    const bool booster = RewardObtainAnimation::isMapOpen() && (type == PropertyPotion || type == PropertyPower);
    int z = looks.sparkZ;
    for (const char *file : {"Effect/rewardObtain1.plist", "Effect/rewardObtain2.plist"}) {
        // The second sparks lie one level below the first. If a file is missing the sparks end
        // there, but the light still comes.
        ParticleSystem *sparks = addParticles(getContentLayer(), file, Centre, z--);
        if (!sparks) break;
        sparks->resetSystem();
        sparks->setEmissionRate(AllAtOnce);
        sparks->setLife(booster ? BoosterSparkLife : looks.sparkLife);
    }
    Sprite *light = addPicture(getContentLayer(), looks.light, Centre, 1);
    if (!light) return;
    light->setBlendFunc(BlendFunc::Additive);
    light->setColor(looks.colour);
    // The light is removed before its turn is complete: a lone good's fades in 1.2 of 4 seconds,
    // after 108 degrees.
    light->runAction(act::rotateBy(looks.turnTime, 360));
    light->runAction(act::sequence({act::fadeOut(looks.fadeTime), act::removeSelf()}));
}
