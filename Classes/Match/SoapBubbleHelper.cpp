/*
 * Finds where soap bubbles can grow and makes one of them do so. findSpreadZone fills a map of
 * candidate zones for the base class, which draws one and hands it to grow; grow then passes it to
 * the bubble on the source cell. The count of bubbles and the flag that allows growth live in the
 * base class.
 */
#include "Match/SoapBubbleHelper.h"

#include "App/ItemCodes.h"
#include "Board/Board.h"
#include "Items/BaseItem.h"
#include "Match/BoardSnapshot.h"
#include "Match/DropLockItemManager.h"
#include "Match/Match3Helper.h"
#include "Tiles/BaseTile.h"

namespace {

// Only a resting piece that no drop lock holds can be covered. The cast is there because
// isLockItem takes a non-const pointer.
bool canGrowOnto(const BaseItem *item) {
    return item && item->getType() == PieceType && !item->isFalling() &&
           !DropLockItemManager::getInstance()->isLockItem(const_cast<BaseItem *>(item));
}

} // namespace

SoapBubbleHelper *SoapBubbleHelper::create() { return createRef<SoapBubbleHelper>(); }

void SoapBubbleHelper::analyzeTargetHasSoapBubble(int itemCode) {
    if (itemCode2ItemType(itemCode) == SoapBubbleType) hasTarget_ = true;
}

// The count stops at zero, so a surplus call cannot make it negative.
void SoapBubbleHelper::removeCreateSoapBubbleMark(BaseItem *item) {
    if (item && count_ > 0) --count_;
}

// Pieces of a match are left alone, those beside one are taken only when there is no other.
void SoapBubbleHelper::findSpreadZone(SpreadZones &zones, bool firstOnly) const {
    zones.clear();
    const Board *board = Board::instance();
    if (!board) return;
    // Held apart from zones until the end, since they count only if the whole search finds nothing
    // better.
    SpreadZones besideMatches;
    CellSet matched, adjacent;
    for (const auto &pattern : Match3Helper::getAllMatchPatterns(board->getItemColorMap())) {
        for (Vec2 cell : pattern->getPointGroup().getPoints()) matched.insert(cell);
        for (Vec2 cell : pattern->getPointGroupAdjacent().getPoints()) adjacent.insert(cell);
    }
    const CellSet moving = board->getMovingPoint();
    for (Vec2 source : WindowCells) {
        const BaseItem *bubble = board->getItem(source);
        if (!bubble || bubble->getItemCode() != SpreadingSoapBubble) continue;
        for (Vec2 step : SpreadSteps) {
            const Vec2 target = source + step;
            if (!inWindow(target) || moving.count(target) || matched.count(target)) continue;
            if (board->getEdgeBeside(source, step) || !canGrowOnto(board->getItem(target))) continue;
            const int key = spreadKey(int(target.x), int(target.y));
            // Two bubbles can reach the same cell. The first one found keeps it, so each target
            // has one chance in the draw, however many bubbles touch it.
            if (zones.count(key)) continue;
            if (adjacent.count(target)) {
                besideMatches.emplace(key, SpreadZone{source, target});
                continue;
            }
            zones.emplace(key, SpreadZone{source, target});
            if (firstOnly) return;
        }
        // A probe needs just one zone of either sort, so it stops after the first bubble that has
        // found any.
        if (firstOnly && !besideMatches.empty()) break;
    }
    if (zones.empty()) zones = std::move(besideMatches);
}

float SoapBubbleHelper::grow(const SpreadZone &zone) const {
    auto *bubble = dynamic_cast<SoapBubbleSpreader *>(Board::instance()->getItem(zone.source));
    return bubble ? bubble->spreadSoapBubbleInNormalZone(zone) : 0;
}
