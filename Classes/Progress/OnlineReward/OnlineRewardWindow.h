#pragma once

#include "Progress/OnlineReward/OnlineRewardModel.h"
#include "Scene/PreLevel/AutoPopWindow.h"
#include "Scene/VideoRequest.h"

class Label;
class SimpleButton;
class Sprite;

// The reward that comes next for playing on: a clock until it is there, then a button that claims it.
class OnlineRewardWindow : public AutoPopWindow, public OffersVideo {
public:
    OnlineRewardWindow();
    static OnlineRewardWindow *create();
    bool init();
    void updateContent();
    void onRestTimeUpdated(Ref *seconds);
    void onOnlineButtonUpdated(Ref *) { updateContent(); }
    void onClaimRewardButtonPressed(Ref *);

private:
    void claim();

    OnlineRewardData stage_; // as it was when the window opened
    SimpleButton *claimButton_ = nullptr;
    Sprite *clock_ = nullptr;
    Label *countdown_ = nullptr;
};
