/*
 * Finds out whether a cell is settled by a depth-first search along the board's drop links.
 * isStableTile follows an item down through WaysDown, or an empty cell back up through WaysIn;
 * both searches go through anyBranch and call themselves on the next cell. Each direction has its
 * own set of checked cells, which outlives the call. A cell found in the set answers false, so the
 * sets have to be cleared before a new question or batch.
 */
#include "Match/DropCheckHelper.h"

#include "Board/Board.h"
#include "Items/DroppableItem.h"
#include "Level/BoardPlayModel.h"
#include "Match/AutoHitHelper.h"
#include "Match/DropLockItemManager.h"
#include "Tiles/BaseTile.h"

#include <algorithm>

namespace {

// Marking a cell on its first visit ends loops and saves repeated searches. Within a batch, a
// marked cell answers false even if it could move, but then the cell whose search reached it has
// already answered true.
CellSet s_checkedDropToPoints, s_checkedDropFromPoints;

BaseTile *tileAt(Vec2 cell) {
    const Board *board = Board::instance();
    return board ? board->getTile(cell) : nullptr;
}

BaseItem *itemAt(Vec2 cell) {
    const BaseTile *tile = tileAt(cell);
    return tile ? tile->getItem() : nullptr;
}

// Empty, or holding something that falls.
bool isMovable(Vec2 cell) {
    const BaseItem *item = itemAt(cell);
    return !item || (dynamic_cast<const DroppableItem *>(item) && item->canDrop());
}

bool hasEdge(const std::vector<Vec2> &mapCells) {
    return !Board::instance()->getGridEdgesBetweenTiles(mapCells, false).empty();
}

bool hasEdge(const BaseTile &a, const BaseTile &b) { return hasEdge({a.getMapPoint(), b.getMapPoint()}); }

bool isFedFromAbove(const BaseTile &tile) {
    const BaseTile *top = tile.getTopTile();
    // The link must hold in both directions: the tile above feeds this one only if its own bottom
    // link leads back here.
    return top && !top->isBlockDrop() && !top->isOrphan() && !hasEdge(*top, tile) && top->getBottomTile() == &tile;
}

// One step down and to the side; `side` is ToLeft or ToRight, `target` the cell there.
bool canSlide(Vec2 cell, const BaseTile *target, Vec2 side) {
    const BaseTile *tile = tileAt(cell);
    if (!inWindow(cell) || !isMovable(cell) || !tile || !target || target->isBlockDrop()) return false;
    // A target with an open portal into it takes nothing from the side, and neither does one that
    // is fed from straight above.
    if (const BaseTile *portal = target->getDropPortalInTile(false); portal && !portal->isBlockDrop()) return false;
    if (isFedFromAbove(*target) || !inWindow(target->getPoint())) return false;
    // Round the corner one way or the other.
    const Vec2 from = tile->getMapPoint(), to = target->getMapPoint();
    // Either route will do if no edge crosses it. From (3, 4) to the lower left cell (2, 5), the
    // first goes by way of (2, 4), the second by way of (3, 5).
    return (!hasEdge({from, from + side}) && !hasEdge({to, to + Above})) ||
           (!hasEdge({from, from + Below}) && !hasEdge({to, to - side}));
}

using Step = bool (*)(Vec2);
using Link = BaseTile *(*)(const BaseTile &);
// Pairs the test of a step with the link that it follows. The test must come first: it also proves
// that the tile and the linked tile exist, and anyBranch uses both without a null check.
struct Branch {
    Step isOpen;
    Link next;
};

constexpr Branch WaysDown[] = {
    {DropCheckHelper::hasPossibleDropToBottom, [](const BaseTile &t) { return t.getBottomTile(); }},
    {DropCheckHelper::hasPossibleDropToLeftBottom, [](const BaseTile &t) { return t.getLeftBottomTile(); }},
    {DropCheckHelper::hasPossibleDropToRightBottom, [](const BaseTile &t) { return t.getRightBottomTile(); }},
    {DropCheckHelper::hasPossibleDropToPortal, [](const BaseTile &t) { return t.getDropPortalOutTile(false); }},
};
// The order matters: the hasPossibleDropFrom functions pick their link from this table by index,
// from 0 for the top to 3 for the portal.
constexpr Branch WaysIn[] = {
    {DropCheckHelper::hasPossibleDropFromTop, [](const BaseTile &t) { return t.getTopTile(); }},
    {DropCheckHelper::hasPossibleDropFromLeftTop, [](const BaseTile &t) { return t.getLeftTopTile(); }},
    {DropCheckHelper::hasPossibleDropFromRightTop, [](const BaseTile &t) { return t.getRightTopTile(); }},
    {DropCheckHelper::hasPossibleDropFromPortal, [](const BaseTile &t) { return t.getDropPortalInTile(false); }},
};

// Every branch is looked at: each marks the cells that it visits.
template <std::size_t N, class Answer> bool anyBranch(const Branch (&branches)[N], Vec2 cell, Answer answer) {
    bool any = false;
    for (const Branch &branch : branches)
        if (branch.isOpen(cell) && answer(branch.next(*tileAt(cell))->getPoint())) any = true;
    return any;
}

// The question of arrival, asked of the cell from which the item would come.
bool leaves(Vec2 cell, Link from, Step step) {
    const BaseTile *tile = tileAt(cell);
    const BaseTile *source = tile ? from(*tile) : nullptr;
    return source && step(source->getPoint());
}

} // namespace

bool DropCheckHelper::isStableTile(Vec2 cell, bool clearFirst) {
    if (clearFirst) clearCheckedPoints();
    const BaseItem *item = itemAt(cell);
    // An empty cell is judged by what can still come in, a filled one by whether its item can
    // still go.
    if (!item) return !hasPossibleDropFrom(cell);
    // An item that is held, being cleared or already falling is unsettled, whether or not a way
    // down is open.
    if (item->getLockedByBoost() || AutoHitHelper::isDisposingPoint(cell) || item->isFalling() ||
        !DropLockItemManager::getInstance()->isAllowDrop(cell))
        return false;
    return !hasPossibleDropTo(cell);
}

void DropCheckHelper::clearCheckedPoints() {
    s_checkedDropToPoints.clear();
    s_checkedDropFromPoints.clear();
}

bool DropCheckHelper::hasPossibleDropTo(Vec2 cell) {
    if (!s_checkedDropToPoints.insert(cell).second || !inWindow(cell) || !isMovable(cell)) return false;
    // An item that can be collected leaves from where it is, so it needs no open way.
    if (canCollect(cell)) return true;
    return anyBranch(WaysDown, cell, [](Vec2 next) {
        const BaseItem *item = itemAt(next);
        // The next cell is open if it is empty or will be once its item is cleared. Otherwise that
        // item has to move first: with items in rows 3 and 4 above a gap in row 5, row 3 asks row
        // 4, which finds the gap, and both answer true.
        return !item || item->getLockedByBoost() || AutoHitHelper::isDisposingPoint(next) || hasPossibleDropTo(next);
    });
}

bool DropCheckHelper::hasPossibleDropFrom(Vec2 cell) {
    if (!s_checkedDropFromPoints.insert(cell).second || !inWindow(cell)) return false;
    // A spawn tile gets its items from no neighbour, so it can be filled whatever lies around it.
    if (BoardPlayModel::instance()->isSpawnTile(int(cell.x), int(cell.y))) return true;
    return anyBranch(WaysIn, cell, [](Vec2 from) {
        const BaseItem *item = itemAt(from);
        const bool comes = item && !item->getLockedByBoost() && !AutoHitHelper::isDisposingPoint(from);
        // A free item at the source settles the answer at once. An item that is held or being
        // cleared won't come itself, but something from behind it may, so the search goes on past
        // it.
        return comes || hasPossibleDropFrom(from);
    });
}

bool DropCheckHelper::hasPossibleDropToBottom(Vec2 cell) {
    const BaseTile *tile = tileAt(cell);
    const BaseTile *bottom = tile ? tile->getBottomTile() : nullptr;
    if (!inWindow(cell) || !isMovable(cell) || !bottom || !inWindow(bottom->getPoint()) || bottom->isBlockDrop())
        return false;
    std::vector<Vec2> path; // the link may skip holes
    // Map rows are listed with both ends: from row 4 to a linked tile in row 7 the path is 4, 5,
    // 6, 7, and an edge anywhere along it closes the way.
    for (int y = tile->getMapY(); y <= bottom->getMapY(); ++y) path.emplace_back(float(tile->getMapX()), float(y));
    return !hasEdge(path);
}

bool DropCheckHelper::hasPossibleDropToLeftBottom(Vec2 cell) {
    const BaseTile *tile = tileAt(cell);
    return tile && canSlide(cell, tile->getLeftBottomTile(), ToLeft);
}

bool DropCheckHelper::hasPossibleDropToRightBottom(Vec2 cell) {
    const BaseTile *tile = tileAt(cell);
    return tile && canSlide(cell, tile->getRightBottomTile(), ToRight);
}

bool DropCheckHelper::hasPossibleDropToPortal(Vec2 cell) {
    const BaseTile *tile = tileAt(cell);
    return tile && isMovable(cell) && tile->getDropPortalOutTile(false);
}

bool DropCheckHelper::hasPossibleDropFromTop(Vec2 cell) {
    return leaves(cell, WaysIn[0].next, hasPossibleDropToBottom);
}

// The directions are mirrored: what arrives from the left top leaves its own cell towards the
// right bottom.
bool DropCheckHelper::hasPossibleDropFromLeftTop(Vec2 cell) {
    return leaves(cell, WaysIn[1].next, hasPossibleDropToRightBottom);
}

bool DropCheckHelper::hasPossibleDropFromRightTop(Vec2 cell) {
    return leaves(cell, WaysIn[2].next, hasPossibleDropToLeftBottom);
}

bool DropCheckHelper::hasPossibleDropFromPortal(Vec2 cell) {
    return leaves(cell, WaysIn[3].next, hasPossibleDropToPortal);
}

bool DropCheckHelper::canCollect(Vec2 cell) {
    // The cast gives null for an empty cell and for an item of another class, so both answer
    // false.
    auto *item = dynamic_cast<DroppableItem *>(itemAt(cell));
    return item && item->checkLeavesBoard();
}
