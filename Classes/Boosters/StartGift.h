#pragma once

#include "platform/base/Geometry.h"

#include <vector>

// What comes onto the board as a gift: a boost, a cell that fires, or more moves.
struct StartGift {
    enum Kind { Nothing, Item, AnyLine, Cell, Moves };
    Kind kind = Nothing;
    int code = 0; // of the item or cell; the number of moves

    static StartGift ofBooster(int id); // chosen before the level
    static StartGift ofStreak(int id);  // won by a run of wins

    bool needsCell() const { return kind != Nothing && kind != Moves; }
    // A cell of the window for it that none of `taken` has; NoCell when there is none.
    Vec2 findCell(const std::vector<Vec2> &taken) const;
    void bringTo(Vec2 cell) const;
};
