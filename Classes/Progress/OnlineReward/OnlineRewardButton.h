#pragma once

#include "WorldMap/FeatureButton.h"

// The gift on the map, with the time until it may be opened.
class OnlineRewardButton : public FeatureButton {
public:
    static OnlineRewardButton *create();
    bool init();
    void updateContent();
    void onRestTimeUpdated(Ref *seconds);
    void onButtonUpdated(Ref *) { updateContent(); }
    void onButtonPressed(Ref *);
};
