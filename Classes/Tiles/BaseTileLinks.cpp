/*
 * Works out, for one cell, where its items come from and go to, and whether anything can still
 * reach it. updateAdjacentTileLinkForHomeBoard turns the drop direction into links on the level's
 * map, then has updatePortalLinks add the portal partners. updateOrphanState reads those links,
 * the walls and the orphan_ flags of the cells that would feed this one. So the links must be
 * current first, and feeders need their own answer before the cells they feed.
 */
#include "App/ItemCodes.h"
#include "Board/Board.h"
#include "Items/BaseItem.h"
#include "Level/BoardPlayModel.h"
#include "Level/PortalRule.h"
#include "Tiles/BaseTile.h"
#include "Tiles/DropDirection.h"
#include "Tiles/GridEdge.h"

namespace {

// These go with the neighbours tested in updatePortalLinks: 3 with the cell below for an entrance,
// 1 with the cell above for an exit.
constexpr int PortalEntranceSide = 3, PortalExitSide = 1;

// Where the wall on each side of a cell lies, by drop direction. `types` are the kinds of edge for an even
// and for an odd direction; `turns` shifts that by one for the directions that turn a corner.
struct Side {
    int types[2];
    bool turns;
    Vec2 offsets[drop::CodeCount];
};
using V = Vec2;
// A horizontal edge is stored with the cell below it and a vertical one with the cell to its
// right, so a cell's own top and left edges are at (0,0), its bottom edge at (0,1) and its right
// edge at (1,0).
constexpr int H = GridEdge::Horizontal, L = GridEdge::Vertical;
// clang-format off
constexpr Side Sides[] = {
    // cell - top
    {{H, L}, false, {V(0,0), V(1,0), V(0,1), V(0,0), V(0,0), V(1,0), V(0,1), V(0,0), V(0,0), V(1,0), V(0,1), V(0,0)}},
    // cell - left
    {{L, H}, false, {V(0,0), V(0,0), V(1,0), V(0,1), V(0,0), V(0,0), V(1,0), V(0,0), V(0,1), V(0,0), V(0,0), V(1,0)}},
    // top - left-top
    {{L, H}, true, {V(0,-1), V(1,0), V(1,1), V(-1,1), V(0,-1), V(1,0), V(1,1), V(-1,1), V(0,-1), V(1,0), V(1,1), V(-1,1)}},
    // left - left-top
    {{H, L}, false, {V(-1,0), V(1,-1), V(1,1), V(0,1), V(-1,0), V(1,-1), V(1,1), V(0,1), V(-1,0), V(1,-1), V(1,1), V(0,1)}},
    // cell - right
    {{L, H}, true, {V(1,0), V(0,1), V(0,0), V(0,0), V(0,1), V(0,0), V(0,0), V(1,0), V(0,0), V(1,0), V(0,1), V(0,0)}},
    // top - right-top
    {{L, H}, true, {V(1,-1), V(1,1), V(0,1), V(-1,0), V(1,-1), V(1,1), V(0,1), V(-1,0), V(1,-1), V(1,1), V(0,1), V(-1,0)}},
    // right - right-top
    {{H, L}, true, {V(1,0), V(1,1), V(-1,1), V(0,-1), V(1,0), V(1,1), V(-1,1), V(0,-1), V(1,0), V(1,1), V(-1,1), V(0,-1)}},
    // cell - bottom
    {{H, L}, true, {V(0,1), V(0,0), V(0,0), V(1,0), V(0,0), V(0,0), V(1,0), V(0,1), V(1,0), V(0,1), V(0,0), V(0,0)}},
};
// clang-format on

bool isHoleTile(const BaseTile *tile) { return tile->getTileType() == HoleTileType; }

// Nothing can fall on from a portal's cell to its neighbour.
bool isClosed(const Board &board, Vec2 from, Vec2 to) {
    const BaseTile *next = board.getMapTile(to);
    // The map's border closes the way like a blocked hole. An open hole doesn't, since items fall
    // through it.
    if (!next || next->getTileCode() == BlockedHole) return true;
    if (next->getItem() && isCannotRemoveItemCode(next->getItem()->getItemCode())) return true;
    return BaseTile::hasWallBetween(from, to);
}

} // namespace

bool BaseTile::hasWallBetween(Vec2 mapCell, Vec2 next) {
    // Cells that aren't exactly one step apart, such as diagonal ones or a top cell found across
    // holes, count as having no wall.
    const Board *board = Board::instance();
    return board && (next - mapCell).length() == 1 && board->getMapEdgeBeside(mapCell, next - mapCell);
}

BaseTile *BaseTile::neighbour(Vec2 step) const { return Board::instance()->getMapTile(getMapPoint() + step); }

BaseTile *BaseTile::beyondHoles(Vec2 step) const {
    // Ends at the first cell that isn't an open hole, which may be a blocked one, or at null past
    // the map's border.
    BaseTile *tile = neighbour(step);
    while (tile && tile->tileCode_ == OpenHole) tile = tile->neighbour(step);
    return tile;
}

BaseTile *BaseTile::diagonal(Vec2 step) const {
    BaseTile *tile = neighbour(step);
    return tile && !isHoleTile(tile) ? tile : nullptr;
}

bool BaseTile::isCutByStone(Vec2 step) const {
    const BoardPlayModel &level = *BoardPlayModel::instance();
    // The step must be one cell along one axis. For cell (4,5), (0,1) reads the horizontal edge at
    // (4,6), (0,-1) the one at (4,5), and (1,0) the vertical edge at (5,5).
    const auto &edges = step.x == 0 ? level.getHorizontalGridEdges() : level.getVerticalGridEdges();
    return edges.at(mapX_ + (step.x > 0), mapY_ + (step.y > 0)) == GridEdge::Stone;
}

void BaseTile::updateAdjacentTileLinkForHomeBoard() {
    const Board *board = Board::instance();
    if (!board) return;
    // Cells that a scroll has left outside count on from the window's edge.
    x_ = mapX_ - board->getTileOffsetH();
    // With a vertical offset of 3, map row 3 gets 0 and row 2 gets -1. updateOrphanState looks for
    // spawn cells in row 0.
    y_ = mapY_ - board->getTileOffsetV();
    // Where items turn a corner the two ways differ: top and upper diagonals follow the way in;
    // sides, bottom and lower diagonals follow the way out.
    const drop::Way in = drop::entryWay(dropDirection_), out = drop::exitWay(dropDirection_);
    const auto sameHalf = [&](BaseTile *tile) { return tile && tile->flipY_ == flipY_ ? tile : nullptr; };
    const Vec2 up = -drop::ahead(in), down = drop::ahead(out);

    left_ = neighbour(drop::turn({-1, 0}, out));
    right_ = neighbour(drop::turn({1, 0}, out));
    // Of the walls, only stone beside this cell cuts these two links. top_ may reach into the half
    // that falls the other way, so updateOrphanState has to compare flipY_ itself.
    top_ = isCutByStone(up) ? nullptr : beyondHoles(up);
    bottom_ = isCutByStone(down) ? nullptr : sameHalf(beyondHoles(down));
    leftTop_ = diagonal(drop::turn({-1, -1}, in));
    rightTop_ = diagonal(drop::turn({1, -1}, in));
    leftBottom_ = sameHalf(diagonal(drop::turn({-1, 1}, out)));
    rightBottom_ = sameHalf(diagonal(drop::turn({1, 1}, out)));
    updatePortalLinks();
}

void BaseTile::updatePortalLinks() {
    portalIn_ = portalOut_ = nullptr;
    const PortalRule *rule = BoardPlayModel::instance()->getPortalRule();
    if (!rule || isUnderWeed()) return;
    const Board &board = *Board::instance();
    const Vec2 cell = getMapPoint();
    const auto partner = [&](Vec2 point) {
        BaseTile *tile = board.getMapTile(point);
        return tile && !isHoleTile(tile) && !tile->isUnderWeed() ? tile : nullptr;
    };
    int side = 0;
    // A portal counts only where the ordinary way is closed. With an open cell below, portalOut_
    // stays null and items fall on past the entrance.
    if (isClosed(board, cell, cell + Below))
        portalOut_ = partner(rule->getPortalOutPoint(cell, PortalEntranceSide, side, true));
    if (isClosed(board, cell, cell + Above))
        portalIn_ = partner(rule->getPortalInPoint(cell, PortalExitSide, side, true));
}

bool BaseTile::checkHasGride(int side) const {
    const Board *board = Board::instance();
    if (!board || side < 0 || side >= int(std::size(Sides))) return false;
    const Side &row = Sides[side];
    // dropDirection_ must be below drop::CodeCount. Side 0 of cell (4,5) with direction 1 gives
    // the vertical edge at (5,5), the cell's right edge. Side 7 with direction 4 turns: (4 + 1) %
    // 2 picks the vertical type, at (4,5), the left edge.
    const Vec2 slot = getMapPoint() + row.offsets[dropDirection_];
    const int type = row.types[(dropDirection_ + (row.turns && dropDirection_ >= 4)) % 2];
    const GridEdge *edge = board->getMapGridEdge(int(slot.x), int(slot.y), type, GridEdge::AnyCode);
    return edge && edge->isSolid();
}

// Whether items can slide in from a diagonal neighbour.
bool BaseTile::isFedBy(const BaseTile *from, const BaseTile *itsTarget) const {
    // The neighbour's own link must lead back here, because its drop direction may send its items
    // elsewhere.
    return from && itsTarget == this && !from->isBlockDrop() && !from->orphan_ && from->flipY_ == flipY_;
}

void BaseTile::updateOrphanState(float) {
    if (!Board::instance()) return;
    orphan_ = false;
    // Of the map: what lies above a scrolled window may be closed, or empty.
    if (y_ == 0 && !isHoleTile(this) && BoardPlayModel::instance()->isSpawnTileInHomeBoard(getMapX(), getMapY()))
        return;

    // The portal feeds this cell only while an item that can drop waits at the other end.
    // Otherwise the checks below decide.
    if (portalIn_ && !portalIn_->isBlockDrop() && !portalIn_->orphan_ && portalIn_->item_ &&
        portalIn_->item_->canDrop())
        return;
    if (item_) return;
    const bool topFeeds = top_ && !top_->isBlockDrop() && !top_->orphan_ && top_->flipY_ == flipY_ &&
                          !hasWallBetween(getMapPoint(), top_->getMapPoint());
    if (topFeeds) return;

    // From here the cell is an orphan unless a diagonal feeds it; holes stay orphans. Walls on
    // sides 0 and 2 leave the second route round the left corner open, while walls on 0 and 3
    // close both.
    orphan_ = true;
    if (isHoleTile(this)) return;
    // Each diagonal way leads round a corner by two routes, and one open route is enough.
    if (isFedBy(leftTop_, leftTop_ ? leftTop_->rightBottom_ : nullptr) &&
        !((checkHasGride(0) || checkHasGride(2)) && (checkHasGride(1) || checkHasGride(3))))
        orphan_ = false;
    else if (isFedBy(rightTop_, rightTop_ ? rightTop_->leftBottom_ : nullptr) &&
             !((checkHasGride(0) || checkHasGride(5)) && (checkHasGride(4) || checkHasGride(6))))
        orphan_ = false;
}
