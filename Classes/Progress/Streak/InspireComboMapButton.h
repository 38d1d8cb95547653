#pragma once

#include "Engine/SimpleButton.h"
#include "Progress/TimeLeftLabel.h"

// The crown on the map, with the time that the run of wins still lasts.
class InspireComboMapButton : public SimpleButton {
public:
    static InspireComboMapButton *create() { return createRef<InspireComboMapButton>(); }
    bool init();
    void onButtonPressed(Ref *);
    void updateContent(Ref *);

private:
    TimeLeftLabel time_;
};
