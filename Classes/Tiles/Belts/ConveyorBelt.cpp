/*
 * Moves what lies on one belt a step further and tells the board where it went. The constructor
 * copies the belt and locks its cells; start() then gives the nodes of each cell a chain of moves,
 * filling moves_ and riders_, and returns the seconds the ride takes, after which arrive() is due.
 * That one ends the ride, restores the nodes' looks, lets the locks go and hands moves_ to the
 * board. Where a section ends, a node does not glide across but shrinks into one edge and grows
 * out of another.
 */
#include "Tiles/Belts/ConveyorBelt.h"

#include "App/Utils.h"
#include "Board/BoardPieces.h"
#include "Board/JamDecoration.h"
#include "Items/DroppableItem.h"
#include "Level/BoardPlayModel.h"
#include "Level/WinConditionManager.h"
#include "Tiles/BaseBottomElement.h"
#include "Tiles/BaseTile.h"
#include "platform/action/Actions.h"

namespace {

constexpr int RideTag = 1755;

// The more cells a belt passes, the faster it runs.
struct Pace {
    int cells;
    float secondsPerCell;
};
// Sorted from the most cells down, since paceOf takes the first row that fits: 8 cells miss 10 but
// reach 7 and run at 0.13 s a cell. The row with 0 catches the rest.
constexpr Pace Paces[] = {{10, 0.1f}, {7, 0.13f}, {4, 0.15f}, {0, 0.2f}};

float paceOf(int cells) {
    for (const Pace &pace : Paces)
        if (cells >= pace.cells) return pace.secondsPerCell;
    return 0;
}

// From a node's place in its cell (0 to 1 each way) to the cell's edge on that side.
Vec2 toEdge(Vec2 side, Vec2 place) {
    // A node at 0.25 has 0.75 of a cell to go to the far edge and -0.25 to the near one; an axis
    // without a way stays 0.
    const auto along = [](float way, float from) { return way == 0 ? 0 : ((way > 0 ? 1 : 0) - from) * CellSize; };
    return {along(side.x, place.x), along(side.y, place.y)};
}

} // namespace

bool ConveyorBelt::canConveyorBeltMove() {
    const ConveyorBeltRule *rule = BoardPlayModel::instance()->getConveyorBeltRule();
    const Board *board = Board::instance();
    return rule && board && board->getConveyerBand() &&
           rule->getLastMoveStep() < WinConditionManager::instance()->getRealStep();
}

// Changes the rule's own data; a ConveyorBelt already made keeps its copy.
void ConveyorBelt::adjustAfterScroll() {
    if (ConveyorBeltRule *rule = BoardPlayModel::instance()->getConveyorBeltRule())
        for (ConveyorBeltData &belt : rule->getConveyorBelts()) belt.adjustAfterScroll();
}

ConveyorBelt::ConveyorBelt(const ConveyorBeltData &belt) : belt_(belt), stepTime_(paceOf(belt.getStepMoveNum())) {
    for (Vec2 cell : belt.getAllTilePos()) locks_.emplace_back(cell);
}

float ConveyorBelt::start() {
    float longest = 0;
    for (int code = belt_.getStartCode(); code <= belt_.getEndCode(); ++code)
        longest = std::max(longest, moveItemToTargetPoint(belt_.getTilePosByBeltCode(code), code));
    return longest;
}

float ConveyorBelt::moveItemToTargetPoint(Vec2 cell, int code) {
    const Board &board = *Board::instance();
    const std::vector<Vec2> path = belt_.getItemStepMovePath(cell, code);
    BaseTile *tile = board.getTile(cell);
    if (path.empty() || !tile) return 0;
    // Must come before the calls of carry, which read the start cell from moves_.back().
    moves_.push_back({cell, path.back()});

    const std::vector<Leg> legs = findLegs(cell, path);
    carry(tile, legs);
    carry(tile->getBoostArrows(), legs);
    for (const auto &[type, floor] : tile->getBottomElementMap()) carry(floor, legs);
    carry(board.getClayItem(int(cell.x), int(cell.y)), legs);
    carry(board.getJamDecoration(cell), legs);
    if (BaseItem *item = tile->getItem()) {
        // Both come before carry, which stores the item's scale and opacity of that moment for
        // arrive() to restore.
        item->stopPrompt();
        item->stopSelectStatus();
        carry(item, legs);
        carry(item->getBottomItem(), legs);
    }
    return stepTime_ * float(path.size());
}

std::vector<ConveyorBelt::Leg> ConveyorBelt::findLegs(Vec2 cell, const std::vector<Vec2> &path) const {
    std::vector<Leg> legs;
    for (Vec2 next : path) {
        const int code = belt_.getBeltCodeByTilePos(cell);
        legs.push_back({cellCorner(next) - cellCorner(cell), belt_.isEndPoint(cell),
                        belt_.getBeltDirectByBeltCode(code),
                        belt_.getBeltDirectByBeltCode(belt_.getNextBeltCode(code))});
        cell = next;
    }
    return legs;
}

void ConveyorBelt::carry(Node *node, const std::vector<Leg> &legs) {
    if (!node || !node->getParent()) return;
    Vec2 destination = node->getPosition();
    const Vec2 place = (destination - cellCorner(moves_.back().from)) / CellSize;
    std::vector<Action *> steps;
    for (const Leg &leg : legs) {
        // Kept as a running sum, because a jump is placed at an absolute position while a glide is
        // relative.
        destination += leg.way;
        steps.push_back(leg.jumps ? createMoveOneStepAction(*node, leg, place, destination)
                                  : act::moveBy(stepTime_, leg.way));
    }
    riders_.push_back(
        {node, node->getScaleX(), node->getScaleY(), node->getOpacity(), node->isCascadeOpacityEnabled()});
    node->setCascadeOpacityEnabled(true);
    node->runAction(act::sequence(steps), RideTag);
}

// Flattens into the edge where it leaves, and unfolds from the one where it comes in.
Action *ConveyorBelt::createMoveOneStepAction(const Node &node, const Leg &leg, Vec2 place, Vec2 destination) const {
    // Two halves, so a jump takes as long as a glide and the riders stay in time.
    const float half = stepTime_ / 2, x = node.getScaleX(), y = node.getScaleY();
    const auto flat = [x, y](Vec2 way) { return Vec2(way.x == 0 ? x : 0, way.y == 0 ? y : 0); };
    const Vec2 out = flat(leg.exit), in = flat(leg.entry);
    // Entering to the right, a node at 0.5 starts half a cell left of its destination, and the
    // move by -entry brings it exactly there.
    const Vec2 entry = toEdge(-leg.entry, place);
    return act::sequence({
        act::together({act::scaleTo(half, out.x, out.y), act::moveBy(half, toEdge(leg.exit, place)),
                       act::easeOut(act::fadeOut(half), 2)}),
        act::place(destination + entry),
        act::setScaleTo(in.x, in.y),
        act::together({act::scaleTo(half, x, y), act::moveBy(half, -entry), act::easeIn(act::fadeIn(half), 2)}),
    });
}

void ConveyorBelt::arrive() {
    for (const Rider &rider : riders_) {
        rider.node->stopActionByTag(RideTag);
        rider.node->setScale(rider.scaleX, rider.scaleY);
        rider.node->setOpacity(rider.opacity);
        rider.node->setCascadeOpacityEnabled(rider.cascades);
    }
    // Released before the board is checked, so the locks go even without one.
    locks_.clear();
    Board *board = Board::instance();
    if (!board) return;
    // The board notes the new cells first, as the loop looks items up by where they went.
    board->carryCells(moves_);
    for (const CellMove &move : moves_) {
        if (const RefPtr<BaseItem> item = board->getItem(move.to))
            item->onCarried();
        else
            DroppableItem::createNewItemIfNecessary(board->getTile(move.to));
    }
}
