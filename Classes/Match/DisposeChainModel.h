#pragma once

#include "App/Matrix.h"
#include "App/SingletonTemplate.h"
#include "Tiles/Gate.h"

#include <vector>

class DropLock;

// One cell that a boost's clearing reaches.
struct AffectedPoint {
    AffectedPoint() = default;
    AffectedPoint(Vec2 point, int order, bool jam, bool skip)
        : disposeOrder(order), cell(point), spreadJam(jam), spared(skip) {}

    int disposeOrder = 0; // step of the wave
    Vec2 cell;
    bool spreadJam = false;
    bool spared = false; // a new boost appears here
    // What the boost holds there: the item until its hit, the cell until that item has gone.
    std::vector<Gate::Hold> itemLocks;
    std::shared_ptr<DropLock> cellLock;
};

// What set off a cell's clearing, and what that set off in turn.
struct DisposeChainData {
    Vec2 parent{-1, -1};
    std::vector<Vec2> children;
    bool visited = false;
};

// Which cell's clearing set off which: trees over the visible cells. Cells off the board answer
// false, 0 or (-1, -1).
class DisposeChainModel {
public:
    static DisposeChainModel *getInstance() { return SingletonTemplate<DisposeChainModel>::getInstance(); }
    DisposeChainModel();

    void clearAll();
    void setAsVisited(Vec2 cell);
    bool isAlreadyVisited(Vec2 cell) const;
    // False when the child is visited already, or the link would close a loop.
    bool addChain(Vec2 parent, Vec2 child);
    bool checkIsChild(Vec2 parent, Vec2 cell) const; // anywhere below
    bool checkHasCommonParent(Vec2 a, Vec2 b) const;
    // The most storm tiles that set off something, along one way down.
    int getStormChainNum(Vec2 cell) const;
    bool checkHasStormParent(Vec2 cell) const;
    Vec2 getParentPoint(Vec2 cell) const;
    const DisposeChainData *getDisposeChainData(Vec2 cell) const;

private:
    DisposeChainData *linkAt(Vec2 cell);
    std::vector<DisposeChainData> links_;
};
