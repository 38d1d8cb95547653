#pragma once

#include "Match/SwapObject.h"

struct BestMove {
    bool exists = false;
    Cell from = 0, to = 0;
    SwapScore score;
};
BestMove findBestMove(const BoardSnapshot &board);

// Finds the best move on the running board.
class MatchFindOne {
public:
    static MatchFindOne *instance();
    swapObject findDisposed();
    // The move that a tutorial prescribes, with its matches, not scored.
    swapObject findDesireDisposed(Vec2 from, Vec2 to);
};
