#pragma once

#include "App/Matrix.h"

// Tells whether a cell is settled while pieces elsewhere still move.
class DropCheckHelper {
public:
    // Nothing can fall into the empty cell any more, or its item can fall no further. To test several
    // cells as one batch: clearCheckedPoints once, then this with `clearFirst` false.
    static bool isStableTile(Vec2 cell, bool clearFirst);
    static void clearCheckedPoints();

    static bool hasPossibleDropTo(Vec2 cell);
    static bool hasPossibleDropFrom(Vec2 cell);
    static bool hasPossibleDropToBottom(Vec2 cell);
    static bool hasPossibleDropToLeftBottom(Vec2 cell);
    static bool hasPossibleDropToRightBottom(Vec2 cell);
    static bool hasPossibleDropToPortal(Vec2 cell);
    static bool hasPossibleDropFromTop(Vec2 cell);
    static bool hasPossibleDropFromLeftTop(Vec2 cell);
    static bool hasPossibleDropFromRightTop(Vec2 cell);
    static bool hasPossibleDropFromPortal(Vec2 cell);
    static bool canCollect(Vec2 cell); // a gingerbread man on its goal
};
