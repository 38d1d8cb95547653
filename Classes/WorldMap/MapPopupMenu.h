#pragma once

#include "platform/scene/Node.h"

// The panel of switches that grows out of the cog. Any touch beside them closes it and goes on to the map.
class MapPopupMenu : public Node {
public:
    static MapPopupMenu *create(bool left, bool ignoreTouches);
    bool init(bool left, bool ignoreTouches);
    void onEnter() override;
    void exitWithAnimation();

private:
    void initBackground();
    void initButtons();
    void listenToTouches();
    bool left_ = true;
};
