/*
 * Joins the cells of an obstacle into one thing and answers which cells it covers. A scan of the
 * finished board makes the first unlinked part it meets the main one and points the others at it.
 * From then on covered cells are worked out from the main part's tile, whichever part is asked,
 * and the shock state is kept in the main part alone. The clearing functions use the covered cells
 * to thin out a list that would hit one obstacle several times.
 */
#include "Items/LargeItem.h"

#include "App/ItemCodes.h"
#include "Board/Board.h"
#include "Items/DemoBoard.h"
#include "Level/BoardPlayModel.h"
#include "Tiles/BaseTile.h"

#include <algorithm>

namespace {

// Cells of the whole map, or of a demonstration board.
BaseTile *cellOf(DemoBoard *demo, int x, int y) {
    if (demo) return demo->getTile(x, y);
    return Board::instance() ? Board::instance()->getMapTile(x, y) : nullptr;
}

bool linkParts(LargeItem *main, int x, int y, DemoBoard *demo) {
    const std::vector<Vec2> shape = main->getItemRelativePosition();
    if (shape.empty()) return false;
    main->initContent(shape[0], nullptr);
    for (std::size_t i = 1; i < shape.size(); ++i) {
        const BaseTile *cell = cellOf(demo, x + int(shape[i].x), y + int(shape[i].y));
        auto *part = cell ? dynamic_cast<LargeItem *>(cell->getItem()) : nullptr;
        // A part that is linked already belongs to another obstacle, so overlapping shapes fail
        // here, as do missing cells and items of another class.
        if (!part || part->getIsInited()) return false;
        part->initContent(shape[i], main);
    }
    return true;
}

} // namespace

bool LargeItem::getShockedByStorm() const {
    return mainPart_ ? mainPart_->getShockedByStorm() : BaseItem::getShockedByStorm();
}

void LargeItem::setShockedByStorm(bool on) {
    if (mainPart_)
        mainPart_->setShockedByStorm(on);
    else
        BaseItem::setShockedByStorm(on);
}

void LargeItem::initContent(Vec2 relative, LargeItem *mainPart) {
    isInited_ = true;
    // The main part keeps null here, and getIsWorkingItem tells it from the others by that. It is
    // also the only one drawn from this method.
    mainPart_ = relative == Vec2() ? nullptr : mainPart;
    if (relative == Vec2()) updateContent();
}

bool LargeItem::initLargeItemContent(DemoBoard *demo) {
    const Matrix<int> &map = BoardPlayModel::instance()->getTileCodes();
    const int columns = demo ? demo->getGuideBoardWidth() : map.columns();
    const int rows = demo ? demo->getGuideBoardHeight() : map.rows();
    // Columns go from left to right and each from y = 0 up, so the part at offset (0, 0) must be
    // the first one met. A 2x2 obstacle is met at (3, 4); linking marks (4, 4), (3, 5) and (4, 5),
    // and the scan then skips those.
    for (int x = 0; x < columns; ++x)
        for (int y = 0; y < rows; ++y) {
            const BaseTile *cell = cellOf(demo, x, y);
            if (!cell) return false;
            auto *large = dynamic_cast<LargeItem *>(cell->getItem());
            if (!large || large->isInited_) continue;
            if (!linkParts(large, x, y, demo)) return false;
        }
    return true;
}

void LargeItem::disattachLargeItem() {
    Board *board = Board::instance();
    if (!tile_ || !board) return;
    const std::vector<Vec2> cells = getLargeItemCoveredTilePos();
    for (std::size_t i = 1; i < cells.size(); ++i) {
        BaseTile *cell = board->getTile(cells[i]);
        // The reference keeps the part alive after it has left its parent, until its cell is
        // emptied too.
        const RefPtr<BaseItem> part = cell ? cell->getItem() : nullptr;
        if (!part) break;
        part->removeFromParent();
        cell->attachItem(nullptr);
        board->tryToDrop(0, cells[i]);
    }
    tile_->attachItem(nullptr);
}

std::vector<Vec2> LargeItem::getLargeItemCoveredTilePos() const {
    const BaseTile *base = mainPart_ ? mainPart_->getTile() : getTile();
    std::vector<Vec2> cells = getItemRelativePosition();
    for (Vec2 &cell : cells) cell += base ? base->getPoint() : Vec2();
    return cells;
}

std::vector<Vec2> LargeItem::getNotActiveTilePos(Vec2 cell) const {
    std::vector<Vec2> cells = getLargeItemCoveredTilePos();
    if (const auto found = std::ranges::find(cells, cell); found != cells.end()) cells.erase(found);
    return cells;
}

Vec2 LargeItem::getLargeItemCenterWorldPoint() const {
    const std::vector<Vec2> cells = getLargeItemCoveredTilePos();
    if (cells.empty()) return {};
    const auto [first, last] = std::ranges::minmax(cells, CellLess());
    // Halfway between the smallest and the greatest cell, as a cell coordinate: (3, 4) and (4, 5)
    // give (4, 4).
    const Vec2 centre((first.x + last.x + 1) / 2, (first.y + last.y - 1) / 2);
    return getParent() ? getParent()->convertToWorldSpace(cellCorner(centre)) : cellCorner(centre);
}

CellSet LargeItem::getInvalidDisposePoints(const std::vector<Vec2> &cells, bool allTypes, DemoBoard *demo) {
    CellSet invalid;
    const Board *board = Board::instance();
    if (!board && !demo) return invalid;
    for (Vec2 cell : cells) {
        // Without this skip the parts would rule each other out. Given (3, 4) and then (4, 4) of
        // one obstacle, the first marks the second, which must not mark the first in return. The
        // order of the list thus decides which cell hits.
        if (invalid.contains(cell)) continue;
        const auto *large = dynamic_cast<LargeItem *>(demo ? demo->getItem(cell) : board->getItem(cell));
        if (!large || (!allTypes && large->has(HitOnEveryCell))) continue;
        for (Vec2 other : large->getLargeItemCoveredTilePos())
            if (other != cell) invalid.insert(other);
    }
    return invalid;
}

std::vector<Vec2> LargeItem::removeInvalidDisposePoints(std::vector<Vec2> &cells, bool allTypes, DemoBoard *demo) {
    const CellSet invalid = getInvalidDisposePoints(cells, allTypes, demo);
    std::vector<Vec2> removed;
    // Copied out before the erase, so the caller gets the dropped cells in their old order.
    std::ranges::copy_if(cells, std::back_inserter(removed), [&](Vec2 cell) { return invalid.contains(cell); });
    std::erase_if(cells, [&](Vec2 cell) { return invalid.contains(cell); });
    return removed;
}
