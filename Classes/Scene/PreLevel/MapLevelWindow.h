#pragma once

#include "Engine/BasePopupWindow.h"

// The window before a level: its goals, the boosters to take along, and the start.
class MapLevelWindow : public BasePopupWindow {
public:
    static MapLevelWindow *create(int level); // null when there is no such level
    // The window of the level that the player has reached, unless all are won.
    static void openCurrent();
};
