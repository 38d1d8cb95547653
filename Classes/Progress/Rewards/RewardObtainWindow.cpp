/*
 * Credits goods, shows them in a popup and then claims them, by a timer or by the close button.
 * The credit comes before the window is built, so it doesn't depend on whether the window can be
 * shown. The claim hands the pictures to a RewardObtainAnimation, or fades them out where nothing
 * can fly; both ways end in finish(). Whichever path has no flight must start the owed hours of
 * energy itself, because no arrival will do it.
 */
#include "Progress/Rewards/RewardObtainWindow.h"

#include "App/PropertyModel.h"
#include "App/UserModel.h"
#include "Progress/Energy/EnergyModel.h"
#include "Progress/Rewards/RewardObtainAnimation.h"
#include "Progress/Rewards/RewardTexts.h"
#include "Scene/WindowParts.h"
#include "platform/action/Actions.h"
#include "platform/app/Director.h"
#include "platform/base/SavedFiles.h"

namespace {

constexpr int Depth = 4; // above the windows that led to it
constexpr Vec2 Centre{0, 100}, SingleAmountOffset{30, -70};
constexpr float LoneFlightSize = 220, FlightSize = 100, GiftBoxFlightSize = 110;
constexpr float FadeTime = 0.3f;
constexpr TextStyle AmountText{60, {62, 80, 144, 255}, Color::White, 4, -2, 0, true};

// Ties a type of reward to the event that the HUD hears and to the getter for what the player
// owns.
struct Currency {
    int type;
    const char *event;
    int (UserModel::*owned)() const;
};
constexpr Currency Currencies[] = {
    {PropertyHardCurrency, "EventUserHardCurrencyTempChanged", &UserModel::getHardCurrency},
    {PropertySoftCurrency, "EventUserSoftCurrencyTempChanged", &UserModel::getSoftCurrency},
};

} // namespace

RewardObtainWindow *RewardObtainWindow::create(const std::vector<PropertyData> &rewards, RewardShow show) {
    if (rewards.empty() || rewards.size() > MostRewards) return nullptr;
    if (show.credit) credit(rewards);
    RewardObtainWindow *window = createRef<RewardObtainWindow>(rewards, show);
    if (!window) EnergyModel::getInstance()->startOwedHours(); // there is no picture to wait for
    return window;
}

void RewardObtainWindow::credit(const std::vector<PropertyData> &rewards) {
    // Must be a named local ahead of the loop: it lives until the function returns and so spans
    // all the goods.
    const OneSave whole;
    for (const PropertyData &reward : rewards) PropertyModel::instance()->addReward(reward);
}

void RewardObtainWindow::present(const std::vector<PropertyData> &rewards, RewardShow show, Callback onEnd) {
    RewardObtainWindow *window = create(rewards, show);
    if (window) window->setCallBackEvent(onEnd);
    if (showOnScene(window, Depth)) return;
    // Without a window nothing else would start the hours or call onEnd, so both happen here.
    EnergyModel::getInstance()->startOwedHours();
    if (onEnd) onEnd(nullptr);
}

bool RewardObtainWindow::init(const std::vector<PropertyData> &rewards, RewardShow show) {
    if (!BasePopupWindow::init(Zoom)) return false;
    rewards_ = rewards;
    show_ = show;
    if (!show.showMask) setMaskOpacityVal(0);
    for (const PropertyData &reward : rewards)
        if (!addItem(reward)) return false;
    // The goods are credited by now, so the HUD is told the amounts from before, until finish()
    // reports the new ones.
    if (show.credit) postNotificationforHudbutton(false);
    // Gift box mode starts no animation, except for a lone good with a mask; the claim then has to
    // come from outside.
    if (rewards.size() == 1 && show.showMask)
        playSingleItemAnimation();
    else if (!show.giftBoxMode)
        playMultiItemsAnimation();
    return true;
}

bool RewardObtainWindow::addItem(const PropertyData &reward) {
    const int place = int(items_.size());
    // The light of shine() lies at depth 1, below all icons. An amount lies two above its own icon
    // and so also above the next one, which may overlap it.
    Sprite *icon = addPicture(getContentLayer(), PropertyModel::instance()->getResName(reward), Centre, place + 2);
    Label *amount =
        addText(getContentLayer(), amountText(reward, "X", "+"), Centre + SingleAmountOffset, AmountText, place + 4);
    if (!icon || !amount) return false;
    icon->setScale(0);
    amount->setAnchorPoint({0, 0.5f});
    amount->setOpacity(0);
    items_.push_back({icon, amount});
    return true;
}

void RewardObtainWindow::playRewardObtainAnimation(Ref *) {
    // The timer and the close button both lead here, and a second claim would fly the goods again.
    if (claimed_) return;
    claimed_ = true;
    RewardObtainAnimation *flight = show_.fly ? makeFlight() : nullptr;
    if (showOnScene(flight, RewardObtainAnimation::Depth)) {
        for (Item &item : items_) item.icon->setVisible(false);
        // An action still running on the mask would work against the fade.
        getMaskLayer()->stopAllActions();
        getMaskLayer()->runAction(act::fadeOut(FadeTime)); // the goods fly into the light
        runAction(act::sequence(
            {act::wait(flight->playRewardFlyAnimation()), act::call([this] { finish(); }), act::removeSelf()}));
        return;
    }
    for (Item &item : items_) {
        item.icon->setVisible(true);
        item.icon->runAction(act::fadeOut(FadeTime));
    }
    EnergyModel::getInstance()->startOwedHours();
    runAction(act::sequence({act::wait(FadeTime), act::call([this] {
                                 finish();
                                 exitWithAnimation();
                             })}));
}

RewardObtainAnimation *RewardObtainWindow::makeFlight() const {
    std::vector<Vec2> starts;
    // Icon positions belong to the content layer, but the flight wants world space.
    for (const Item &item : items_) starts.push_back(getContentLayer()->convertToWorldSpace(item.icon->getPosition()));
    const float size = rewards_.size() == 1 ? LoneFlightSize : show_.giftBoxMode ? GiftBoxFlightSize : FlightSize;
    return RewardObtainAnimation::create(rewards_, starts, size);
}

void RewardObtainWindow::finish() {
    postNotificationforHudbutton(true);
    // The callback is taken out before it is called, so it can run only once. The HUD has been
    // told by then.
    if (const Callback callback = std::exchange(callback_, nullptr)) callback(this);
}

void RewardObtainWindow::postNotificationforHudbutton(bool arrived) const {
    if (!RewardObtainAnimation::isMapOpen()) return;
    for (const auto &[type, event, owned] : Currencies) {
        int coming = 0;
        for (const PropertyData &reward : rewards_)
            if (reward.getType() == type) coming += reward.getNum();
        if (coming == 0) continue;
        // With 500 gold owned, 200 of it just won, this posts 300 before the arrival and 500 after
        // it.
        const int shown = (UserModel::instance()->*owned)() - (arrived ? 0 : coming);
        Director::instance().events().post(event, Integer::create(shown));
    }
}
