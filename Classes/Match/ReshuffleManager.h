#pragma once

#include "App/Matrix.h"
#include "platform/base/Ref.h"

#include <vector>

class BaseItem;
class BaseTile;

// Rearranges a board without moves until there is one.
class ReshuffleManager {
public:
    static ReshuffleManager *instance();

    bool reshuffleBoard(); // false: every piece is back in its place
    bool userCrossPower(); // fires a free cross bomb; false when there is none
    float getTotalReshuffleDuration() const { return 1; }

    static std::vector<BaseTile *> getNormalTiles();
    static bool isAllowReshuffleItemCode(int itemCode);

private:
    bool reshuffleBoardRandom();
    bool reshuffleBoardManually();
    bool convertToColor(int color, const std::vector<BaseTile *> &keep);
    bool removeMatchPatterns();
    std::vector<Vec2> getConnectedRegions() const;
    void undoConversions();
    void playShuffleAnimation();

    std::vector<BaseTile *> tiles_; // those that take part now
    std::vector<RefPtr<BaseItem>> starting_, created_, replaced_;
};
