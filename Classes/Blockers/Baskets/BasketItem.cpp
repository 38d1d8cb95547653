/*
 * Sets up what the baskets share, and finds the side on which a match touches one cell of a
 * basket.
 */
#include "Blockers/Baskets/BasketItem.h"

#include "Board/Board.h"
#include "Match/MatchPattern.h"
#include "Tiles/BaseTile.h"

#include <algorithm>

namespace {
constexpr int BasketZ = 5;
} // namespace

bool BasketItem::reset(int code) {
    if (!LargeItem::reset(code)) return false;
    setLocalZOrder(BasketZ);
    setStormShockItem();
    return true;
}

std::optional<Vec2> BasketItem::wayToMatch(const MatchPattern &match) const {
    const Board *board = Board::instance();
    if (!board || !tile_) return {};
    const std::vector<Vec2> own = getLargeItemCoveredTilePos();
    for (Vec2 cell : match.getPointGroupNoIce().getPoints()) {
        const Vec2 way = cell - tile_->getPoint();
        const bool isBeside = std::ranges::find(NearOffsets, way) != NearOffsets.end();
        // Neighbours within the same basket don't count, nor do those behind a wall. For a tile at
        // (3, 4), a match cell at (4, 4) is tested as the way (1, 0).
        if (isBeside && std::ranges::find(own, cell) == own.end() && !board->getEdgeBeside(tile_->getPoint(), way))
            return way;
    }
    return {};
}
