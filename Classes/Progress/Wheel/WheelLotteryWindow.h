#pragma once

#include "Engine/BasePopupWindow.h"
#include "Scene/VideoRequest.h"

class SimpleButton;

// The lucky wheel. It turns once, for a watched video or for gold; then the prize is shown and credited, and the
// window closes.
class WheelLotteryWindow : public BasePopupWindow, public OffersVideo {
public:
    WheelLotteryWindow() : OffersVideo(WheelVideo, [this](bool watched) { onVideoEnded(watched); }) {}
    static WheelLotteryWindow *create() { return createRef<WheelLotteryWindow>(); }
    bool init();

    void onFreeButtonPressed(Ref *);
    void onLotteryPressed(Ref *); // a spin for gold
    void onUpdateLotteryButtonState(Ref *);
    void onTurnDisk(Ref *);
    void onCloseButtonPressed(Ref *) override; // not while the wheel turns

private:
    void initWheelRewardUI();
    void onVideoEnded(bool watched);
    void showPrize();

    Node *disk_ = nullptr; // all that turns; a child
    SimpleButton *videoButton_ = nullptr;
    bool spinning_ = false, waiting_ = false; // for what was asked, until the wheel stands
};
