#pragma once

#include "App/SingletonTemplate.h"

class BaseItem;

// Keeps the counters of the level's spawn rules as items come to the board and leave it.
class ControlItemCountManager {
public:
    static ControlItemCountManager *getInstance() { return SingletonTemplate<ControlItemCountManager>::getInstance(); }
    void adjustItemCountWithCode(int itemCode, int delta);
    // The same for what a cover or a prison hides.
    void adjustItemCountWithCoverOtherItemBottomCode(BaseItem *item, int delta);
    bool isEnoughForItemCount(int) const { return false; } // no kind has a limit
};
