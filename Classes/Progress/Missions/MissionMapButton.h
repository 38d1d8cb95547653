#pragma once

#include "Progress/TimeLeftLabel.h"
#include "WorldMap/MapEnrolment.h"
#include "platform/scene/Sprite.h"

class ProgressBar;

// The current mission at the top of the map: what to collect, how far it is, the reward and the time left.
class MissionMapButton : public Node, public RewardReceiver {
public:
    static MissionMapButton *create() { return createRef<MissionMapButton>(); }
    bool init(); // false without its board
    void updateContent();
    void onRewardIconArrived() override;
    void playValueChangeAnimation(int delta);
    void onButtonPressed(Ref *); // it takes no touches itself

private:
    // All below the bar.
    Sprite *bar_ = nullptr, *targetIcon_ = nullptr, *rewardIcon_ = nullptr, *rewardBag_ = nullptr;
    Label *amount_ = nullptr, *progress_ = nullptr;
    ProgressBar *progressBar_ = nullptr;
    TimeLeftLabel time_;
};
