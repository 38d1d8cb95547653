#pragma once

#include "Match/MatchShapes.h"
#include "Match/PointGroup.h"
#include "platform/base/Ref.h"

#include <vector>

// One match on the board: what it clears, in which order, and the boost it leaves.
class MatchPattern : public Ref {
public:
    // Null for an unknown kind. `crossing` is the corner or middle of a CrossMatch.
    static MatchPattern *create(const std::vector<Vec2> &cells, int kind, Vec2 crossing = {});
    bool init(const std::vector<Vec2> &cells, int kind, Vec2 crossing);

    const PointGroup &getPointGroup() const { return cells_; }
    int getPattern() const { return kind_; } // a MatchKind
    // The cells whose items shock their neighbours: not those under ice, chains and the like.
    const PointGroup &getPointGroupNoIce() const { return shocking_; }
    const PointGroup &getPointGroupAdjacent() const { return adjacent_; }
    int getOrder() const { return order_; } // the highest and leftmost cell: column + 9 x row
    const std::vector<Vec2> &getBoostCreationPoints() const { return boostCreationPoints_; }
    int getAbsorbItemType() const { return absorbItemType_; }
    void setAbsorbItemType(int type) { absorbItemType_ = type; }
    int getColor() const { return color_; }
    void setColor(int color) { color_ = color; }
    int getIndexInMatchPatterns() const { return index_; } // from 1, the first to be cleared
    void setIndexInMatchPatterns(int index) { index_ = index; }

    // 21 row, 22 column, 23 bomb, 24 rainbow, 25 plane; 0 for none or where the level switches it off.
    int getBoostType() const;
    static int boostTypeOf(Ref *cause); // of a clearing: 0 unless a match has caused it
    // Where the boost is made. Uses up the board's last-move cell when that lies in this match.
    Vec2 getKeyPoint() const;
    Vec2 getDefaultKeyPoint() const;
    bool containBoostTile() const;

    // Clears the match; gives the seconds to wait.
    float onPatternDisposed();
    void setDisposeAnimationInfo();
    float shockAdjacentItems();

    void updateOrderValue();
    void calculateAdjacentPoint();
    // Takes in those of the cells that lie in a line of three with its own and the others; gives these back.
    PointGroup attachPointsIfPossible(const PointGroup &leftover);
    void removeLargeItemExtraShockedPoints();

private:
    float spreadJam() const;

    PointGroup cells_, shocking_, adjacent_;
    std::vector<Vec2> boostCreationPoints_;
    Vec2 crossing_;
    int kind_ = LineOfThree, order_ = 0, absorbItemType_ = -1, color_ = -1, index_ = 1;
};
using MatchPatterns = std::vector<RefPtr<MatchPattern>>;

// The order of a board's matches: the one to clear first comes last.
inline bool compareMatchPattern(const MatchPattern *a, const MatchPattern *b) { return a->getOrder() > b->getOrder(); }
