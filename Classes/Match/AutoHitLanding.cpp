/*
 * Carries out the landing of a plane on its cell. disposeTargetItem() first spreads the jam, if
 * there is any to spread, then sends a plain plane through hitCell() and leaves a boosted one to
 * the enrolled landBoostPlane. The longest time that jam and plain hit report decides when a
 * queued step frees the cell and lets the board drop.
 */
#include "Match/AutoHitHelper.h"

#include "App/ItemCodes.h"
#include "Board/Board.h"
#include "Board/BoardEnrolment.h"
#include "Board/JamDecoration.h"
#include "Items/NearBreak.h"
#include "Items/NormalItem.h"
#include "Match/DropLockItemManager.h"
#include "Match/ItemDisposeHelper.h"
#include "Match/PointGroup.h"
#include "Tiles/BaseBottomElement.h"
#include "Tiles/BaseTile.h"
#include "Tiles/BoostCodes.h"

#include <algorithm>

namespace {

// Also holds for an empty cell, which reports 0.
constexpr float ShortestHit = 0.3f;
constexpr int PlainPlanes[] = {0, PlaneBoost, TwoPlanes};

float hitPiece(NormalItem &piece) {
    piece.setDisposedByButterFly(true);
    piece.setAnimationType(1);
    BaseTile *tile = piece.getTile();
    if (tile) tile->onTraverse(nullptr);
    // A boost tile goes off in place of its piece, but not while the piece is falling.
    const bool setsOffTile = tile && tile->isBoostTile() && !piece.isFalling();
    return setsOffTile ? tile->onSpecialDisposed(nullptr) : piece.onSpecialDisposed(nullptr);
}

float hitItem(BaseItem &item) {
    const int type = item.getType();
    if (auto *piece = type == PieceType ? dynamic_cast<NormalItem *>(&item) : nullptr) return hitPiece(*piece);
    // The order matters: an item with both traits is shocked, and the enrolled hits serve only
    // items with neither. A type without an entry takes no hit and no time.
    if (item.has(PlaneShocks)) return item.onShocked(nullptr);
    if (item.has(PlaneClears)) return item.onSpecialDisposed(nullptr);
    const auto &hits = boardEnrolment().planeHits;
    const auto own = hits.find(type);
    return own == hits.end() ? 0 : own->second(item);
}

float hitCell(const Board &board, Vec2 cell) {
    // The RefPtr keeps the item alive through both calls, even if the first takes it off the
    // board.
    if (const RefPtr<BaseItem> item = board.getItem(cell)) {
        const float near = breakNearItems(cell, PointGroup(), NearDisposeType::Spoon);
        return std::max(near, hitItem(*item));
    }
    const BaseTile *tile = board.getTile(cell);
    // Without an item, only the first bare floor element is hit.
    if (const auto floor = tile ? tile->getBareFloor() : std::vector<RefPtr<BaseBottomElement>>(); !floor.empty())
        floor.front()->onDisposed(nullptr);
    return 0;
}

} // namespace

void AutoHitHelper::disposeTargetItem(Vec2 cell, bool carriesJam, int boostCode) {
    Board *board = Board::instance();
    if (!board) return;
    float duration = ShortestHit;
    if (carriesJam && JamDecoration::canSpreadJamOnPosition(cell))
        duration = std::max(duration, board->addJamDecoration(int(cell.x), int(cell.y), 0));
    if (isOneOf(PlainPlanes, boostCode))
        duration = std::max(duration, hitCell(*board, cell));
    else if (const auto &land = boardEnrolment().landBoostPlane)
        land(boostCode, cell, carriesJam);

    // By the queue, so that nothing on the screen can leave the cell locked.
    ItemDisposeHelper::getInstance()->insert(duration, [cell] {
        // Mark and lock go before tryToDrop(), so that the drop finds the cell free.
        finishDisposing(cell);
        DropLockItemManager::getInstance()->unmarkNotAllowDrop(cell);
        // Fetched again, since the board may be gone by the time the queue gets here.
        if (Board *running = Board::instance()) running->tryToDrop(0, cell);
    });
}
