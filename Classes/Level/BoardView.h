#pragma once

#include "platform/base/Geometry.h"

#include <optional>

// What the level's rules see of the running board, which derives from it. Enrolled while it lives.
class BoardView {
public:
    BoardView();
    BoardView(const BoardView &) = delete;
    BoardView &operator=(const BoardView &) = delete;
    virtual ~BoardView();
    static BoardView *current(); // the latest; null outside a level

    virtual int getTileOffsetH() const { return 0; } // map column and row in the window's top left corner
    virtual int getTileOffsetV() const { return 0; }
    virtual bool isBeforeFirstState() const { return false; } // the state machine reports state 0

    struct Below {
        Vec2 cell;         // on the map
        int tileType = 0;  // 0 for an ordinary cell
        int itemCode = -1; // -1 without an item
    };
    // The cell that a piece falls into from this map cell; nothing at the end of the column.
    virtual std::optional<Below> getBelow(Vec2) const { return std::nullopt; }

    enum class Holds { Nothing, Item, LockedItem };
    virtual Holds whatIsAt(Vec2) const { return Holds::Nothing; } // a cell of the window
};
