// Planes: what they bring, where they fly, and the gates that hold the board meanwhile.

#include "Tiles/BoostItem.h"

#include "App/ItemCodes.h"
#include "App/SoundModel.h"
#include "Board/Board.h"
#include "Items/DemoBoard.h"
#include "Items/NormalItem.h"
#include "Level/BoardPlayModel.h"
#include "Match/AutoHitHelper.h"
#include "Match/ItemDisposeHelper.h"
#include "Match/SoapBubbleHelper.h"
#include "Tiles/BaseTile.h"
#include "Tiles/BoostLights.h"
#include "Tiles/BoostLooks.h"
#include "Tiles/BoostTable.h"
#include "platform/action/Actions.h"
#include "platform/base/Clock.h"

#include <algorithm>

namespace {

// Used only when planes are doubled. A pair of planes then sends four: one at -24 and three at 12.
constexpr float FirstAngle = -24, OtherAngle = 12; // when two planes take off
constexpr float DemoHitDelay = 0.5f, TakeOffDelay = 0.01f;

// A double-plane board sends one more. The first carries what the piece does.
int countPlanes(int code, bool doublePlanes) { return (code == TwoPlanes ? 3 : 1) + (doublePlanes ? 1 : 0); }
// Only the first plane brings the row, column or bomb of a combination; the others hit as plain
// planes.
int codeOfPlane(int index, int code) { return index == 0 ? code : int(PlaneBoost); }
float angleOfPlane(int index, bool doublePlanes) { return !doublePlanes ? 0 : index == 0 ? FirstAngle : OtherAngle; }

// The target is held and hit by the queue, whatever can be seen of the flight.
void launch(const PlaneRoute &route, Vec2 target, bool carriesJam, Gate::Hold flight) {
    // Two entries go into the queue: from the lock time the target may not drop, and at the
    // arrival time it is hit. Route, target and hold are stored in the entry by value, so the
    // boost itself may be gone by then.
    ItemDisposeHelper *queue = ItemDisposeHelper::getInstance();
    queue->insert(route.lockTime(), [target] { DropLockItemManager::getInstance()->markAsNotAllowDrop(target); });
    queue->insert(route.arrivalTime(), [route, target, carriesJam, flight = std::move(flight)]() mutable {
        // Let go before the hit, so that whatever the hit sets off no longer counts this plane as
        // flying. The lambda is mutable for the sake of this reset.
        flight.reset();
        BoostLooks::playPlaneArrival(route, nullptr);
        SoundModel::instance()->playEffectWithMinDurationLimit("Music/Effect/RocketArrive.mp3", 100);
        AutoHitHelper::disposeTargetItem(target, carriesJam, route.code);
    });
    // Comes last and affects nothing above; if the flight can't be shown, the queue still does its
    // work.
    BoostLooks::flyToTarget(route, nullptr);
}

bool isSoapBubble(const BaseItem *item) { return item && item->getType() == SoapBubbleType; }

// Soap that a plane will burst doesn't grow this turn.
void holdSoapBubbles(const Board &board, Vec2 target) {
    // The helper may be null, and so may the item at the target; either way there is nothing to
    // hold.
    auto *soap = BoardPlayModel::instance()->getSoapBubbleHelper();
    const BaseItem *item = board.getItem(target);
    if (!soap || !item) return;
    // An edge between the two cells shields the soap from a hit next to it.
    const auto bursts = [&](Vec2 offset) {
        return isSoapBubble(board.getItem(target + offset)) && !board.getEdgeBeside(target, offset);
    };
    // Soap is burst either as the target itself or as a neighbour, and the latter only if the
    // target's item is of a kind that breaks what lies near it.
    if (isSoapBubble(item) ||
        (NearBreakable::checkWillDisposeNearByItem(item->getItemCode()) && std::ranges::any_of(NearOffsets, bursts)))
        soap->setCanSpreadSoapBubble(false);
}

void hitOnDemoBoard(DemoBoard *demo, Vec2 cell) {
    // Held for the whole call, as the item may leave the board while it is being disposed of. A
    // cell without an item is passed over.
    const RefPtr<BaseItem> item = demo->getItem(cell);
    if (auto *piece = dynamic_cast<NormalItem *>(item.get())) piece->setAnimationType(1);
    if (item) item->onSpecialDisposedForGuideBoard(demo);
}

// A boost that goes off where a plane has landed.
float burst(AffectedPoints &points, int code, Vec2 cell, const BoostItem::Lines &lines, bool carriesJam) {
    // The cells are locked against dropping before anything else happens to them. The orders are
    // worked out before the edges and the other cells are dealt with, and the last call's result
    // is handed up unchanged.
    BoostItem::lockDropForAffectPoints(points);
    for (const LineBoostAnimationData &line : lines) BoostLooks::playLineBoostAnimation(line, false);
    if (code == BombBoost) BoostLooks::playBombBoostAnimation(cell, 1);
    BoostItem::getDisposeOrder(points, code, cell);
    BoostItem::onDisposedGridEdges(points, code, lines);
    return BoostItem::onDisposedOthers(0, points, carriesJam, false);
}

// An empty set without a board, so callers need no check of their own.
CellSet movingCells() { return Board::instance() ? Board::instance()->getMovingPoint() : CellSet(); }

} // namespace

// Each plane has its own hold from setOffPlanes, so this stays true until the last one has landed.
bool BoostItem::hasFlyingPlanes() { return flyingPlanes_.isHeld(); }

bool BoostItem::hasBombAndNotTakeOffPlanes() { return startingPlanes_.isHeld(); }

// Does nothing unless the boost stands on a cell, because the planes start from there.
void BoostItem::setOffPlanes() {
    const Board *board = Board::instance();
    if (!board || !standsOnCell()) return;
    const Vec2 from = tile_->getPoint();
    const bool doublePlanes = BoardPlayModel::instance()->getUseDoublePlane();
    const int count = countPlanes(itemCode_, doublePlanes);
    int index = 0;
    // Sends as many planes as there are targets in the answer, which is why the index is counted
    // apart. The first target gets the plane that carries the combination.
    for (Vec2 target : AutoHitHelper::getTargetPoints(count, carriesJam_, from, itemCode_)) {
        launch(PlaneRoute::plan(cellCentre(from), cellCentre(target), codeOfPlane(index, itemCode_),
                                angleOfPlane(index, doublePlanes), doublePlanes),
               target, carriesJam_, flyingPlanes_.hold());
        holdSoapBubbles(*board, target);
        ++index;
    }
}

// What a plane sets off where it lands, beyond the hit itself. Plain planes and pairs fall to the
// default and add nothing.
float BoostItem::disposeBoostPlane(int code, Vec2 cell, bool carriesJam) {
    switch (code) {
    case PlaneWithRow: return disposeOneRow(cell, carriesJam);
    case PlaneWithColumn: return disposeOneColumn(cell, carriesJam);
    case PlaneWithBomb: return disposeOneBombZone(cell, carriesJam);
    default: return 0;
    }
}

float BoostItem::disposeOneRow(Vec2 cell, bool carriesJam) {
    AffectedPoints points;
    // Only the start is set here; the ends to the left and right are handed to the next call, and
    // top and bottom are left alone.
    LineBoostAnimationData line{cell};
    addRowToAffectPoints(points, cell, line.left, line.right, movingCells());
    // The plain row code is passed on, not that of the plane, so from here on it goes off like an
    // ordinary row boost.
    return burst(points, RowBoost, cell, {line}, carriesJam);
}

float BoostItem::disposeOneColumn(Vec2 cell, bool carriesJam) {
    AffectedPoints points;
    LineBoostAnimationData line{cell};
    addColumnToAffectPoints(points, cell, line.top, line.bottom, movingCells());
    return burst(points, ColumnBoost, cell, {line}, carriesJam);
}

float BoostItem::disposeOneBombZone(Vec2 cell, bool carriesJam) {
    AffectedPoints points;
    addOneZoneToAffectPoints(points, cell, BlastZone, movingCells());
    // Without lines burst shows only the bomb's blast.
    return burst(points, BombBoost, cell, {}, carriesJam);
}

// The board of the booster help has no queue of its own: there the planes keep time on its node.
float BoostItem::onSpecialDisposedForGuideBoard(DemoBoard *demo) {
    // Waits for the boost's own disposal and a moment more. Only the plain plane takes off this
    // way; combinations do nothing here.
    if (demo && itemCode_ == PlaneBoost)
        runAction(act::sequence({act::wait(getSpecialDisposedDuration() + TakeOffDelay),
                                 act::call([this, demo] { startDisposeForGuideBoard(demo); })}));
    return 0;
}

void BoostItem::startDisposeForGuideBoard(DemoBoard *demo) {
    // Checked again, because time has passed since the call was set up and the boost may have left
    // its cell.
    if (!tile_ || boostRow(itemCode_).kind != BoostKind::Plane) return;
    const Vec2 cell = tile_->getPoint();
    BoostLooks::playPlaneBoostAniamtion(cell, demo);
    setOffPlanesForGuideBoard(demo);
    // Hidden but not removed, since the action that follows runs on this very node. It captures
    // the cell by value and hits the neighbours half a second later.
    setVisible(false);
    runAction(act::sequence({act::wait(DemoHitDelay), act::call([demo, cell] {
                                 for (Vec2 offset : NearOffsets) hitOnDemoBoard(demo, cell + offset);
                             })}));
}

void BoostItem::setOffPlanesForGuideBoard(DemoBoard *demo) {
    if (!tile_) return;
    const Vec2 from = tile_->getPoint();
    std::vector<Vec2> targets;
    // More than one cell away leaves out the boost itself and its direct neighbours; a diagonal
    // one, at about 1.41, may be chosen.
    for (int x = 0; x < demo->getGuideBoardWidth(); ++x)
        for (int y = 0; y < demo->getGuideBoardHeight(); ++y)
            if (const Vec2 cell{float(x), float(y)}; demo->getItem(cell) && cell.distance(from) > 1)
                targets.push_back(cell);
    const bool doublePlanes = demo->getUseDoublePlane();
    const int count = countPlanes(itemCode_, doublePlanes);
    // With too few targets no plane flies at all. This also keeps the draw below from running out
    // of cells.
    if (int(targets.size()) < count) return;

    for (int i = 0; i < count; ++i) {
        // A draw of 0.5 among five targets gives int(2.5) = 2, the third. The number has to stay
        // below 1, or it would point past the end.
        const auto drawn = targets.begin() + int(Dice::next01() * float(targets.size()));
        const Vec2 target = *drawn;
        // Taken out so that no two planes get the same target. The cell is copied first, because
        // erasing makes the iterator invalid.
        targets.erase(drawn);
        const PlaneRoute route =
            PlaneRoute::plan(cellOnEffectLayer(from, demo), cellOnEffectLayer(target, demo), codeOfPlane(i, itemCode_),
                             angleOfPlane(i, doublePlanes), BoardPlayModel::instance()->getUseDoublePlane());
        BoostLooks::flyToTarget(route, demo);
        // Runs on the board's node and not on the boost, so the hit doesn't depend on the boost
        // still being there. The lambda copies the route, the target and the pointer to the board.
        demo->getBoardNode()->runAction(act::sequence({act::wait(route.arrivalTime()), act::call([=] {
                                                           BoostLooks::playPlaneArrival(route, demo);
                                                           hitOnDemoBoard(demo, target);
                                                       })}));
    }
}
