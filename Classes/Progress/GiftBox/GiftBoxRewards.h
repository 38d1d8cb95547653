#pragma once

#include "App/PropertyData.h"
#include "Engine/BasePopupWindow.h"
#include "Scene/VideoRequest.h"

#include <vector>

// What lay in a gift box. Who closes the window without a claim leaves it there for good.
class GiftBoxRewards : public BasePopupWindow, public OffersVideo {
public:
    GiftBoxRewards()
        : OffersVideo(
              GiftBoxVideo, [this] { claim(2); }, [this] { onCloseButtonPressed(nullptr); }) {}
    static GiftBoxRewards *create(const std::vector<PropertyData> &rewards);
    bool init(const std::vector<PropertyData> &rewards);

    void onClaimRewardButtonPressed(Ref *sender);
    void onCloseButtonPressed(Ref *sender) override;
    void onDoubleClaimButtonPressed(Ref *sender); // for a video; the window shows no button for it yet

private:
    void claim(int times);

    std::vector<PropertyData> rewards_;
};
