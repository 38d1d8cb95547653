#pragma once

#include "Progress/OnlineReward/OnlineRewardModel.h"
#include "Scene/PreLevel/AutoPopWindow.h"
#include "Scene/VideoRequest.h"

class Label;
class SimpleButton;
class Sprite;

// The reward that comes next for playing on: a clock until it is there, then a button that claims it.
class OnlineRewardWindow : public AutoPopWindow {
public:
    static OnlineRewardWindow *create();
    bool init();
    void updateContent();
    void onClaimRewardButtonPressed(Ref *);

private:
    void addItems(Sprite *frame);
    void claim();

    OnlineRewardData stage_; // as it was when the window opened
    SimpleButton *claimButton_ = nullptr;
    Sprite *clock_ = nullptr;
    Label *countdown_ = nullptr;
    VideoRequest video_{OnlineRewardVideo,
                        [this](bool watched) {
                            if (watched)
                                claim();
                            else
                                exitWithAnimation();
                        },
                        VideoRequest::AnyFailure};
};
