#pragma once

#include "Engine/BasePopupWindow.h"
#include "Scene/VideoRequest.h"

// Gives one booster of the level's bar for a video, where boosters aren't sold.
class FreePowerWindow : public BasePopupWindow {
public:
    static FreePowerWindow *create(int boosterId) { return createRef<FreePowerWindow>(boosterId); }
    bool init(int boosterId); // false for one that the gold shop doesn't know
    void onVideoAdsButtonPressed(Ref *sender);

private:
    void onVideoEnded(bool watched);
    int boosterId_ = 0;
    VideoRequest video_{FreeBoosterVideo, [this](bool watched) { onVideoEnded(watched); }, VideoRequest::AnyFailure};
};
