#pragma once

#include "App/PropertyData.h"
#include "Engine/BasePopupWindow.h"

#include <functional>
#include <vector>

class RewardObtainAnimation;

// How goods are shown. Who has credited them already says so.
struct RewardShow {
    bool credit = true, showMask = true, giftBoxMode = false, fly = true;
};

// Shows one to nine won or bought goods, then sends them to where they are kept. It claims and goes by itself.
class RewardObtainWindow : public BasePopupWindow {
public:
    using Callback = std::function<void(Ref *window)>;
    static constexpr std::size_t MostRewards = 9;

    // Null when they can't be shown; they are credited all the same, unless there are none or too many.
    static RewardObtainWindow *create(const std::vector<PropertyData> &rewards, RewardShow show = {});
    static RewardObtainWindow *create(const std::vector<PropertyData> &rewards, bool credit, bool showMask,
                                      bool giftBoxMode, bool fly) {
        return create(rewards, {credit, showMask, giftBoxMode, fly});
    }
    // Puts it on the running scene; `onEnd` comes when the last picture has arrived, or at once without a window.
    static void present(const std::vector<PropertyData> &rewards, RewardShow show = {}, Callback onEnd = nullptr);
    static void credit(const std::vector<PropertyData> &rewards); // all or none
    bool init(const std::vector<PropertyData> &rewards, RewardShow show);

    void setCallBackEvent(Callback callback) { callback_ = std::move(callback); }
    virtual bool getGiftBoxMode() const { return show_.giftBoxMode; }
    void onCloseButtonPressed(Ref *sender) override { playRewardObtainAnimation(sender); }
    void playRewardObtainAnimation(Ref *sender); // the claim: once only
    // What the map shows: all that the player has or, until it has arrived, what he had before.
    void postNotificationforHudbutton(bool arrived = true) const;
    static std::vector<Vec2> getItemDisplayPos(std::size_t count, Vec2 centre);

private:
    struct Item {
        RefPtr<Sprite> icon;
        RefPtr<Label> amount;
    };
    bool addItem(const PropertyData &reward);
    void playSingleItemAnimation();
    void playMultiItemsAnimation();
    void popIn(std::size_t index, Vec2 place);
    void shine();
    RewardObtainAnimation *makeFlight() const; // null when nothing can fly here
    void finish();

    std::vector<PropertyData> rewards_;
    std::vector<Item> items_;
    RewardShow show_;
    Callback callback_;
    bool claimed_ = false;
};
