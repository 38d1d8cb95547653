#pragma once

#include "platform/base/Geometry.h"

class BaseItem;
class BaseTile;
class Node;

// What items and cells need of the small board in the booster help screens; that board derives from
// this. Everywhere, a null DemoBoard means the level's own board.
class DemoBoard {
public:
    static constexpr float Margin = 4; // left and below of its cells

    virtual ~DemoBoard() = default;
    virtual BaseTile *getTile(int x, int y) const = 0; // null outside
    virtual BaseItem *getItem(Vec2 cell) const = 0;
    virtual void changeItem(int x, int y, BaseItem *item) = 0;
    virtual void disposeClayItem(int x, int y) = 0; // nothing when the cell has none
    virtual Node *getBoardNode() = 0;
    virtual Node *getContentLayer() const = 0;
    virtual bool getUseDoublePlane() const = 0;
    virtual int getGuideBoardWidth() const = 0;
    virtual int getGuideBoardHeight() const = 0;
    virtual int getPowerID() const { return 0; } // the booster that it shows
    // Cells that something already flies to.
    virtual bool isMarked(Vec2) const { return false; }
    virtual void mark(Vec2) {}
};
