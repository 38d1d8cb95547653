#pragma once

#include "App/Matrix.h"
#include "App/SingletonTemplate.h"
#include "Items/BaseItem.h"
#include "Tiles/BaseTile.h"

#include <vector>

// Rearranges a board without moves until there is one.
class ReshuffleManager {
public:
    static ReshuffleManager *instance() { return SingletonTemplate<ReshuffleManager>::getInstance(); }

    bool reshuffleBoard(); // false: every piece is back in its place
    // Fires a free cross bomb; false when there is none, when the last one has changed nothing or the move had many.
    bool userCrossPower();
    void forgetCrossPower() {
        beforeBomb_.clear();
        bombs_ = 0;
    }
    static constexpr float getTotalReshuffleDuration() { return 1; }

    // The cells that take part, column by column.
    static std::vector<RefPtr<BaseTile>> getNormalTiles();
    static bool isAllowReshuffleItemCode(int itemCode);
    static bool getShuffleRuleTypeWithTile(const BaseTile *tile);
    static void swapItem(BaseTile *a, BaseTile *b); // nothing moves on the screen yet
    void shuffle();                                 // shows the new arrangement
    void restoreToInitial();                        // as it was before the reshuffle that runs

    // The steps of a reshuffle, on the tiles that it has begun with.
    bool reshuffleBoardRandom();
    bool reshuffleBoardManually(); // builds a move: puts pieces of one colour into a region, recolouring if need be
    bool removeMatchPatterns();    // moves one piece out of every match until none is left
    std::vector<Vec2> getConnectedRegions() const; // three cells that, of one colour, are a swap away from a line
    // A cell beside the line from which a piece can complete it, then the rest of the line; or nothing.
    static std::vector<Vec2> getFitSwapPoints(const std::vector<Vec2> &line, const CellSet &normal);
    void playShuffleAnimation() const;

private:
    using Tiles = std::vector<RefPtr<BaseTile>>;
    struct Conversion {
        RefPtr<BaseItem> created, replaced;
    };

    bool fillRegion(const std::vector<Vec2> &region, const Tiles &group);
    bool convertTo(int color);
    void undoConversions();

    Tiles tiles_;
    std::vector<RefPtr<BaseItem>> starting_; // on these tiles, while a reshuffle runs
    std::vector<Conversion> conversions_;
    std::vector<int> beforeBomb_;  // the board's obstacles, when the last free bomb was fired
    int bombs_ = 0, lastMove_ = 0; // free ones since that move
};
