#pragma once

#include "App/BaseData.h"
#include "Level/DropLimits.h"
#include "platform/base/Geometry.h"

#include <vector>

class GingerRule : public BaseData {
public:
    static GingerRule *create(Dictionary *json);
    bool initWithJson(Dictionary *json) override;

    int getGingerCode() const { return 141; }
    const std::vector<Vec2> &getGingerCollectPoints() const { return collectPoints_; }
    const std::vector<Vec2> &getGingerDropPoints() const { return dropPoints_; }
    int getMaxGingerNumInTile() const { return limits_.maxExist; }
    std::vector<Vec2> getValidGingerDropPoints() const;

    bool tryToActivate(int x, int y, int step); // `step` is the number of moves made
    void addCurrentGingerNum() { ++onBoard_; }
    void subCurrentGingerNum(bool = false);
    void adjustDropCount(int delta) { dropCount_ += delta; } // not the count on the board
    // No ginger drops in this column until the next move is prepared; -1 for none.
    void setBoostTileX(int x) { boostTileX_ = x; }

private:
    std::vector<Vec2> dropPoints_, collectPoints_;
    DropLimits limits_;
    int onBoard_ = 0, lastStep_ = 0, boostTileX_ = -1, dropCount_ = 0;
};
