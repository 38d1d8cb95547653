#pragma once

#include "App/BaseData.h"
#include "Level/DropLimits.h"
#include "platform/base/Geometry.h"

#include <vector>

class BaseDropRule : public BaseData {
public:
    static int s_nBoostTileX; // no drop in this column until the next move is prepared; -1 for none
    static void markBoostTileX(int x) { s_nBoostTileX = x; }

    bool initWithJson(Dictionary *json) override;

    const std::vector<Vec2> &getDropPoints() const { return dropPoints_; }
    const std::vector<Vec2> &getCollectionPoints() const { return collectionPoints_; }
    bool isCollectionPoint(Vec2 cell) const;

    // kind: 0 an ordinary spawn cell, 1 and 2 the top and bottom row of a scrolled window.
    bool tryToActivate(int x, int y, int existCount, int step, int kind);
    void adjustDropCount(int delta) { dropCount_ += delta; } // for every item that enters or leaves the board

protected:
    int dropCount_ = 0;

private:
    bool isEntrance(int x, int y, int kind) const;
    std::vector<Vec2> dropPoints_, collectionPoints_;
    DropLimits limits_;
    int lastStep_ = 0;
};
