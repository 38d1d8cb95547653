#pragma once

#include "Scene/PreLevel/AutoPopWindow.h"
#include "Scene/VideoRequest.h"

class SimpleButton;

// The week's seven gifts, and a button that takes today's: once, or twice for a video.
class CheckInWindow : public AutoPopWindow, public OffersVideo {
public:
    CheckInWindow();
    static constexpr int WindowTag = 100201;

    static CheckInWindow *create();
    bool init();
    void onEnter() override;
    void updateContent();
    void onCheckInButtonPressed(Ref *);
    void onDoubleClaimButtonPressed(Ref *);
    void onClaimRewardFinished(Ref *); // hands the day's goods out

private:
    void claim(bool doubled);
    SimpleButton *closeButton_ = nullptr, *checkInButton_ = nullptr, *doubleButton_ = nullptr;
};
