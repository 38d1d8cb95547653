/*
 * Holds what drop rules share: the limits, the cells where items enter and those where they are
 * collected. initWithJson must succeed before tryToActivate is asked, which checks the column, the
 * counts, the entrance and the interval, and records the step only on success.
 */
#include "Level/BaseDropRule.h"

#include "App/ItemCodes.h"
#include "Level/BoardPlayModel.h"
#include "Level/BoardView.h"
#include "Level/MapParser.h"

#include <algorithm>

namespace {

// The lowest cell of each column.
std::vector<Vec2> defaultCollectionPoints() {
    std::vector<Vec2> points;
    const Matrix<int> &tiles = BoardPlayModel::instance()->getTileCodes();
    for (int x = 0; x < WindowSize; ++x) {
        // Climbs past the holes from the bottom; a column of nothing but holes adds no point.
        int y = WindowSize - 1;
        while (y >= 0 && isHole(tiles.at(x, y))) --y;
        if (y >= 0) points.emplace_back(static_cast<float>(x), static_cast<float>(y));
    }
    return points;
}

} // namespace

// Shared by all rules; -1 matches no column.
int BaseDropRule::s_nBoostTileX = -1;

bool BaseDropRule::initWithJson(Dictionary *json) {
    if (!json) return false;
    limits_ = DropLimits(json);
    lastStep_ = 0;
    if (!MapParser::parsePoints(json->array("dropPosition"), dropPoints_)) return false;
    if (Array *points = json->array("collectPosition")) return MapParser::parsePoints(points, collectionPoints_);
    collectionPoints_ = defaultCollectionPoints();
    return true;
}

bool BaseDropRule::isCollectionPoint(Vec2 cell) const {
    return std::ranges::find(collectionPoints_, cell) != collectionPoints_.end();
}

bool BaseDropRule::tryToActivate(int x, int y, int existCount, int step, int kind) {
    // One success per step. As lastStep_ starts at 0, step 0 never activates.
    if (x == s_nBoostTileX || step == lastStep_) return false;
    if (dropCount_ >= limits_.maxDrop || existCount >= limits_.maxExist) return false;
    if (!isEntrance(x, y, kind)) return false;
    // The interval counts only once minExist is reached: with midStep 3 and a last drop at step 5,
    // step 8 is refused and 9 passes.
    if (existCount >= limits_.minExist && step - lastStep_ <= limits_.midStep) return false;
    lastStep_ = step;
    return true;
}

// In a scrolled window, items of a drop point beyond the edge enter through the row at that edge.
bool BaseDropRule::isEntrance(int x, int y, int kind) const {
    const auto inColumn = [&](auto rowFits) {
        return std::ranges::any_of(dropPoints_, [&](Vec2 p) { return int(p.x) == x && rowFits(int(p.y)); });
    };
    if (inColumn([y](int row) { return row == y; })) return true;
    const BoardView *board = BoardView::current();
    const int top = board ? board->getTileOffsetV() : 0, bottom = top + WindowSize - 1;
    // With top 2, a drop point in row 1 lets items in at row 2.
    if (kind == 1) return top >= 1 && y == top && inColumn([top](int row) { return row < top; });
    return kind == 2 && y == bottom && inColumn([bottom](int row) { return row > bottom; });
}
