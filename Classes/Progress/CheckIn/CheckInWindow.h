#pragma once

#include "Scene/PreLevel/AutoPopWindow.h"
#include "Scene/VideoRequest.h"

class SimpleButton;

// The week's seven gifts, and a button that takes today's: once, or twice for a video.
class CheckInWindow : public AutoPopWindow {
public:
    static constexpr int WindowTag = 100201;

    static CheckInWindow *create();
    static void checkReward(); // opens it for the day as it is now
    static void showCheckinWindow();
    bool init();
    void onEnter() override;
    void updateContent();
    void onCheckInButtonPressed(Ref *);
    void onDoubleClaimButtonPressed(Ref *);

private:
    void claim(bool doubled);
    SimpleButton *closeButton_ = nullptr, *checkInButton_ = nullptr, *doubleButton_ = nullptr;
    VideoRequest video_{CheckInVideo,
                        [this](bool watched) {
                            if (watched)
                                claim(true);
                            else
                                exitWithAnimation();
                        },
                        VideoRequest::AnyFailure};
};
