#pragma once

#include "Match/SwapObject.h"

// Finds the best move on the board.
class MatchFindOne {
public:
    static MatchFindOne *instance();
    swapObject findDisposed();
    // The move that a tutorial prescribes, with its matches, not scored.
    swapObject findDesireDisposed(Vec2 from, Vec2 to);
};
