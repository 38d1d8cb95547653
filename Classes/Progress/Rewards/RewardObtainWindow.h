#pragma once

#include "App/PropertyData.h"
#include "Engine/BasePopupWindow.h"

#include <functional>
#include <vector>

// How goods are shown. Who has credited them already says so.
struct RewardShow {
    bool credit = true, showMask = true, giftBoxMode = false, fly = true;
};

// Shows one to nine won or bought goods, then sends them to where they are kept.
class RewardObtainWindow : public BasePopupWindow {
public:
    using Callback = std::function<void(Ref *window)>;

    // Null when they can't be shown; they are credited all the same, unless there are none or too many.
    static RewardObtainWindow *create(const std::vector<PropertyData> &rewards, RewardShow show = {});
    // Puts it on the running scene; `onEnd` comes when the last picture has arrived, or at once without a window.
    static void present(const std::vector<PropertyData> &rewards, RewardShow show = {}, Callback onEnd = nullptr);

    void setCallBackEvent(Callback callback) { callback_ = std::move(callback); }

private:
    Callback callback_;
};
