#pragma once

#include "Progress/TimeLeftLabel.h"
#include "Scene/PreLevel/AutoPopWindow.h"

class MissionTarget;

// The current mission: its reward, how far it is, and the way to it.
class MissionWindow : public AutoPopWindow {
public:
    static MissionWindow *create() { return createRef<MissionWindow>(); }
    bool init();
    void onGetRewardButtonPressed(Ref *); // or on to the next level

private:
    TimeLeftLabel time_;
};
