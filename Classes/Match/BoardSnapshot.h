#pragma once

#include "Match/MatchShapes.h"

class Board;

// The window as the hint search sees it: read from the board once, plain numbers afterwards.
struct BoardSnapshot {
    struct CellFacts {
        bool freeSpace = false; // a cell where items may stand
        bool moving = false;    // a conveyor band is about to move it
        bool hasItem = false;
        bool swappable = false; // its item
        bool disposable = false;
        bool boost = false;
        bool goalPiece = false; // its item counts for an open goal
        int itemColor = -1;
        int itemCode = -1;

        // What a line or block sees here.
        int color() const { return disposable ? itemColor : -1; }
        int movingColor() const { return swappable ? color() : -1; }
        bool locked() const { return hasItem && !swappable; } // can't make room
    };

    static BoardSnapshot read(const Board &board);
    const CellFacts &at(int cell) const { return cells[std::size_t(cell)]; }
    // Also false for cells that don't touch.
    bool wallBetween(int a, int b) const;

    std::array<CellFacts, FramedCells> cells;
    CellBits wallAbove, wallLeft;
    ColorGrid colors; // without falling pieces
    int level = 1;
};
