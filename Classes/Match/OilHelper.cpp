/*
 * Finds cells that oil can grow into and lets the oil beside them spread. findSpreadZone pairs an
 * oil cell with a neighbour whose item allows oil under it, and grow hands one such pair to the
 * oil at its source. Removed oil is counted only once analyzeTargetHasOil has met an oil goal, so
 * the goals must be read first.
 */
#include "Match/OilHelper.h"

#include "App/ItemCodes.h"
#include "Board/Board.h"
#include "Items/BaseItem.h"
#include "Tiles/BaseBottomElement.h"

namespace {

BaseBottomElement *oilAt(const Board &board, Vec2 cell) {
    return board.getBottomElementByBottomType(int(cell.x), int(cell.y), OilFloor);
}

bool canGrowUnder(const BaseItem *item) { return item && item->has(OilGrows); }

} // namespace

OilHelper *OilHelper::create() { return createRef<OilHelper>(); }

void OilHelper::analyzeTargetHasOil(int elementCode) {
    if (bottomEle2BottomEleType(elementCode) == OilFloor) hasTarget_ = true;
}

void OilHelper::removeCreateOilMark(BaseBottomElement *element) {
    if (element && hasTarget_) --count_;
}

// Walls don't stop oil.
void OilHelper::findSpreadZone(SpreadZones &zones, bool firstOnly) const {
    zones.clear();
    const Board *board = Board::instance();
    if (!board) return;
    const CellSet moving = board->getMovingPoint();
    for (Vec2 source : WindowCells) {
        if (moving.count(source) || !oilAt(*board, source)) continue;
        for (Vec2 step : SpreadSteps) {
            const Vec2 target = source + step;
            if (!inWindow(target) || moving.count(target)) continue;
            if (!canGrowUnder(board->getItem(target)) || oilAt(*board, target)) continue;
            zones.emplace(spreadKey(int(target.x), int(target.y)), SpreadZone{source, target});
            if (firstOnly) return;
        }
    }
}

float OilHelper::grow(const SpreadZone &zone) const {
    // The cast gives null, and the result is 0 seconds, when no OilSpreader lies at the source.
    auto *oil = dynamic_cast<OilSpreader *>(oilAt(*Board::instance(), zone.source));
    return oil ? oil->spreadOilInNormalZone(zone) : 0;
}
