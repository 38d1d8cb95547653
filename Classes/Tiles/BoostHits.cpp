// When a boost's cells and walls are hit.

#include "Tiles/BoostItem.h"

#include "App/ItemCodes.h"
#include "App/SoundModel.h"
#include "Board/Board.h"
#include "Board/JamDecoration.h"
#include "Items/NearBreak.h"
#include "Match/ItemDisposeHelper.h"
#include "Match/StormShockHelper.h"
#include "Tiles/BaseBottomElement.h"
#include "Tiles/BaseTile.h"
#include "Tiles/BoostTable.h"
#include "Tiles/GridEdge.h"

#include <cmath>
#include <utility>

namespace {

constexpr float StepTime = 0.05f; // also for each cell of distance to a wall
constexpr float RestTime = 0.5f;  // after an item has gone, before another may fall there

using WallSlots = std::vector<GridEdge::Slot>;

// The walls that one arm crosses. A hard cookie at its end stops it before the last.
void addArmWalls(const Board &board, Vec2 start, Vec2 end, Vec2 step, bool alsoWithoutArm, WallSlots &walls) {
    // With no cell that way, boosts with AroundLines still hit the wall right beside the start.
    if (end == NoCell) {
        if (alsoWithoutArm) walls.push_back(GridEdge::slotBeside(start, step));
        return;
    }
    // Takes the wall on the side the arm goes to. From x = 2 to an end of 5 these are the walls
    // right of 2, 3 and 4; the one right of 5 follows below unless a hard cookie stands there.
    for (Vec2 cell = start; cell != end; cell += step) walls.push_back(GridEdge::slotBeside(cell, step));
    const BaseItem *last = board.getItem(end);
    if (!last || last->getType() != HardCookieType) walls.push_back(GridEdge::slotBeside(end, step));
}

void addLineWalls(const Board &board, const BoostItem::Lines &lines, bool alsoWithoutArm, WallSlots &walls) {
    for (const LineBoostAnimationData &line : lines) {
        addArmWalls(board, line.start, line.left, ToLeft, alsoWithoutArm, walls);
        addArmWalls(board, line.start, line.right, ToRight, alsoWithoutArm, walls);
        addArmWalls(board, line.start, line.top, Above, alsoWithoutArm, walls);
        addArmWalls(board, line.start, line.bottom, Below, alsoWithoutArm, walls);
    }
}

// Shapes are round: the square of their radius, and the walls outside the shape that they reach too.
struct RoundShape {
    BoostShape shape;
    int radius2;
    WallSlots outside;
};

// A wall counts if the cells on both of its sides lie inside, so the rim of the shape is left out,
// apart from the walls listed as outside. The limits fit the zones of addOneZoneToAffectPoints: 5
// takes in (2, 1) with 4 + 1 but not (2, 2) with 8.
void addWallsInside(BoostShape shape, Vec2 centre, WallSlots &walls) {
    static const RoundShape shapes[] = {
        {BoostShape::Sides, 1, {}},
        {BoostShape::Square, 2, {}},
        {BoostShape::Blast, 5, {}},
        {BoostShape::BigBlast,
         10,
         {{{-2, -2}, GridEdge::Horizontal},
          {{2, -2}, GridEdge::Horizontal},
          {{-2, -2}, GridEdge::Vertical},
          {{-2, 2}, GridEdge::Vertical}}},
    };
    for (const RoundShape &row : shapes) {
        if (row.shape != shape) continue;
        const auto isInside = [&](Vec2 offset) {
            return offset.x * offset.x + offset.y * offset.y <= float(row.radius2);
        };
        // No shape reaches further than 3, as 4 * 4 is over 10. Looking just right and below finds
        // each inner wall once.
        for (int x = -3; x <= 3; ++x)
            for (int y = -3; y <= 3; ++y)
                for (Vec2 side : {ToRight, Below})
                    if (const Vec2 offset{float(x), float(y)}; isInside(offset) && isInside(offset + side))
                        walls.push_back(GridEdge::slotBeside(centre + offset, side));
        for (const GridEdge::Slot &wall : row.outside) walls.push_back({centre + wall.cell, wall.type});
    }
}

// Goes one past the last cell on both axes; slots without a wall drop out in onDisposedGridEdges.
void addAllWalls(WallSlots &walls) {
    for (int type : {GridEdge::Horizontal, GridEdge::Vertical})
        for (int x = 0; x <= WindowSize; ++x)
            for (int y = 0; y <= WindowSize; ++y) walls.push_back({Vec2(float(x), float(y)), type});
}

// Runs from the queue, so board and tile are looked up anew at that moment.
void hitFloor(Vec2 cell) {
    const Board *board = Board::instance();
    if (const BaseTile *tile = board ? board->getTile(cell) : nullptr)
        for (const auto &floor : tile->getBareFloor()) floor->onDisposed(nullptr);
}

void hitNeighbours(Vec2 cell, int color, const PointGroup &together) {
    breakNearItems(cell, together, NearDisposeType::Storm);
    StormShockHelper::shockStormShockedItems(cell, color);
}

} // namespace

void BoostItem::lockDropForAffectPoints(AffectedPoints &points) {
    for (AffectedPoint &point : points) lock(point);
}

void BoostItem::lock(AffectedPoint &point) {
    const Board *board = Board::instance();
    const BaseItem *item = board ? board->getItem(point.cell) : nullptr;
    // A bare cell or a falling item gets no lock.
    if (!item || item->isFalling()) return;
    point.itemLocks = {item->lockByBoost()};
    // A cell lock that the point already has stays, so a second call adds no other.
    if (!point.cellLock) point.cellLock = std::make_shared<DropLock>(point.cell);
}

// The queue takes the locks over, and they go with what they are for.
float BoostItem::onDisposedOthers(float start, AffectedPoints &points, bool carriesJam, bool fromStorm) {
    Board *board = Board::instance();
    if (!board || points.empty()) return 0;
    // Complete before the main loop, since each hit on neighbours is told which cells go together
    // with it.
    PointGroup together;
    for (const AffectedPoint &point : points) together.add(point.cell);

    ItemDisposeHelper *queue = ItemDisposeHelper::getInstance();
    const auto keep = [queue](auto &locks, float seconds) {
        // The function does nothing when it runs; it owns the locks, which are released once the
        // queue drops it. The exchange leaves the point without them, so the point cannot hold
        // them longer.
        queue->insert(seconds, [kept = std::exchange(locks, {})] {});
    };
    // The time at which the last item will have gone; stays 0 if no item is hit.
    float end = 0;
    for (AffectedPoint &point : points) {
        const Vec2 cell = point.cell;
        const float time = start + StepTime * float(point.disposeOrder);
        const RefPtr<BaseItem> item = board->getItem(cell);
        auto *boost = dynamic_cast<BoostItem *>(item.get());
        // Comes before the skips below, so bare and spared cells can get jam too.
        if ((carriesJam || point.spreadJam) && JamDecoration::canSpreadJamOnPosition(cell)) {
            board->addJamDecorationWithDelay(cell, time);
            if (boost) boost->carriesJam_ = true;
        }
        // Nothing to hit but the floor. The point's item locks go at once, its cell lock when the
        // floor is hit.
        if (!item || item->isFalling() || point.spared) {
            queue->insert(time, [cell] { hitFloor(cell); });
            keep(point.cellLock, time);
            point.itemLocks.clear();
            continue;
        }
        // Already on its way out, so it is not hit again; the locks just last until this point's
        // time.
        if (boost && boost->toBeDisposed_) {
            keep(point.cellLock, time);
            keep(point.itemLocks, time);
            continue;
        }
        // A storm hits the neighbours now, other boosts when the cell's time comes.
        if (fromStorm)
            hitNeighbours(cell, item->getColor(), together);
        else
            queue->nearByDisposeItemAfterSomeTime(time, cell, together, NearDisposeType::Near);
        const float duration = item->getSpecialDisposedDuration();
        end = std::max(end, time + duration);
        keep(point.itemLocks, time);
        queue->disposeItemAfterSomeTime(time, cell);
        // Holds the cell 0.5 s past the item's end: hit at 0.25 s with a duration of 0.3 s, it
        // stays locked until 1.05 s.
        keep(point.cellLock, time + duration + RestTime);
    }
    SoundModel::instance()->playEffect("Music/Effect/Combo6.mp3");
    // Asked once, after the loop, when the queue has the locks. There is a first cell, as an empty
    // list returned early.
    board->tryToDrop(0, points.front().cell);
    return end;
}

void BoostItem::onDisposedGridEdges(const AffectedPoints &points, int code, const Lines &lines) {
    const Board *board = Board::instance();
    if (!board || points.empty()) return;
    const Vec2 centre = points.front().cell;
    const BoostRow &row = boostRow(code);
    WallSlots walls;
    switch (row.edges) {
    case BoostEdges::NoEdges: break;
    case BoostEdges::AlongLines: addLineWalls(*board, lines, false, walls); break;
    case BoostEdges::AroundLines: addLineWalls(*board, lines, true, walls); break;
    case BoostEdges::InsideShape: addWallsInside(row.shape, centre, walls); break;
    case BoostEdges::EveryEdge: addAllWalls(walls); break;
    }
    for (const GridEdge::Slot &wall : walls) {
        if (!board->getGridEdge(wall.cell, wall.type, GridEdge::AnyCode)) continue;
        // The shift of 0.25 makes walls to the left and above count as a little further: the slot
        // of a cell 2 to the right is 1.77 away and waits 0.088 s, that of a cell 2 to the left is
        // 2.26 away and waits 0.113 s.
        const float distance = (centre - wall.cell + Vec2(0.25f, 0.25f)).length();
        const float delay = row.edges == BoostEdges::EveryEdge ? 0 : StepTime * distance;
        ItemDisposeHelper::getInstance()->disposeGridAfterSomeTime(delay, wall.cell, wall.type);
    }
}
