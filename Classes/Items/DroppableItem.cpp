/*
 * Decides when an item starts to fall and which cells it may enter, keeps the speed that falling
 * items share, and plays the effects of landing. check() runs only while the shared dirty flag is
 * set for a resting item, and tries straight on, portal, left, right and leaving the board in that
 * order. The same tests pick each further cell during the fall. They work on the cells' logical
 * contents, not on where the pictures are.
 */
#include "Items/DroppableItem.h"

#include "App/Utils.h"
#include "Board/Board.h"
#include "Items/DemoBoard.h"
#include "Items/ItemSpawnerMask.h"
#include "Level/BoardPlayModel.h"
#include "Match/DropLockItemManager.h"
#include "Tiles/BaseBottomElement.h"
#include "Tiles/BaseTile.h"
#include "Tiles/DropDirection.h"
#include "Tiles/GridEdge.h"
#include "platform/action/Actions.h"

#include <algorithm>

float DroppableItem::s_fDropSpeed = StartSpeed;
bool DroppableItem::s_bIsDirty = false;

namespace {

// Which neighbours the walls of DroppableItem::checkHasGride part, for an item that falls down.
struct Side {
    Vec2 from, to;
};
constexpr Vec2 Here{0, 0}, Front{0, 1}, FrontRight{1, 1}, FrontLeft{-1, 1};
constexpr Side Sides[] = {
    {Here, Front},  {Here, ToRight},    {Front, FrontRight}, {ToRight, FrontRight},
    {Here, ToLeft}, {Front, FrontLeft}, {ToLeft, FrontLeft},
};

// Cells that turn a corner look at another wall for one of their sides.
struct SideOfCorner {
    int side, code;
    Vec2 to;
};
// These offsets are used as they stand, without drop::turn: on a cell with direction code 5, side
// 4 asks for the wall towards ToLeft on the map.
constexpr SideOfCorner SidesOfCorners[] = {{4, 5, ToLeft}, {1, 9, ToLeft}, {4, 6, Above}, {1, 10, Above}};

bool isAllowed(const BaseTile *tile) { return DropLockItemManager::getInstance()->isAllowDrop(tile->getPoint()); }

// Needs a board; checkHasGride tests for one before it calls this.
bool isSolidWallBetween(Vec2 mapCell, Vec2 next) {
    const GridEdge *edge = Board::instance()->getMapEdgeBeside(mapCell, next - mapCell);
    return edge && edge->isSolid();
}

// Also over the holes between the two.
bool isWayOpen(const BaseTile *from, const BaseTile *to) {
    // The projection of the way on one step counts the borders to test: with step (0, 1) and a
    // target three cells on, the loop tests three borders, those of the cells between included.
    const Vec2 step = from->getFlipY() ? Above : drop::ahead(drop::exitWay(from->getDropDirection()));
    const Vec2 way = to->getMapPoint() - from->getMapPoint();
    Vec2 cell = from->getMapPoint();
    for (int left = int(way.x * step.x + way.y * step.y); left > 0; --left, cell += step)
        if (BaseTile::hasWallBetween(cell, cell + step)) return false;
    return true;
}

} // namespace

DroppableItem::DroppableItem() = default;

DroppableItem::~DroppableItem() = default;

bool DroppableItem::reset(int code) {
    if (!BaseItem::reset(code)) return false;
    currentSpeed_ = 0;
    isMovingDiagonally_ = isFalling_ = isNewSpawn_ = false;
    dropStartPoint_ = spawnMapPoint_ = keyPoint_ = NoCell;
    entering_ = {};
    clearMyDropStatus();
    portalEntrances_.clear();
    portalExits_.clear();
    return true;
}

// From 518 to the limit of 1036 at 592 a second takes 0.875 seconds; after that the speed stays
// level.
void DroppableItem::dropSpeedTimer(float dt) { s_fDropSpeed = std::min(s_fDropSpeed + dt * Acceleration, TopSpeed); }

void DroppableItem::resetDropSpeed() { s_fDropSpeed = StartSpeed; }

// Forgetting the passed cells lets the items enter them again, so this belongs between falls, not
// into one.
void DroppableItem::clearDropStatus() {
    resetDropSpeed();
    const Board *board = Board::instance();
    if (!board) return;
    for (Vec2 cell : WindowCells)
        if (auto *item = dynamic_cast<DroppableItem *>(board->getItem(cell))) item->clearMyDropStatus();
}

void DroppableItem::clearMyDropStatus() {
    passedCells_.clear();
    path_.clear();
    waitsFor_ = nullptr;
}

// On the test board each fall starts slowly by itself; otherwise a late starter joins at the speed
// that the others have already reached.
float DroppableItem::startSpeed() { return BoardPlayModel::instance()->getUseTestBoard() ? StartSpeed : s_fDropSpeed; }

void DroppableItem::check() {
    if (s_bIsDirty && !isFalling_ &&
        (canDropToBottom() || canDropToPortal() || canDropToLeftBottom() || canDropToRightBottom() ||
         checkLeavesBoard())) {
        setParaForDropBegin();
        stopPrompt();
        stopSelectStatus();
        onDropBegin();
    }
    // Both hold for one frame only and are cleared on falling items too: with hasMovedThisFrame_
    // still set, timerForHomeBoard would not move the item again.
    hasMovedThisFrame_ = false;
    waitsFor_ = nullptr;
}

void DroppableItem::setParaForDropBegin() {
    isFalling_ = true;
    currentSpeed_ = startSpeed();
    isMovingDiagonally_ = false;
    if (!tile_) return;
    hasMovedThisFrame_ = false;
    // land() compares this with the final cell, so that an item which ends where it began does not
    // bounce.
    dropStartPoint_ = tile_->getPoint();
    path_.clear();
    portalEntrances_.clear();
    portalExits_.clear();
}

// A cell counts as taken as soon as an item has been assigned to it, even while that item's
// picture is still on its way.
bool DroppableItem::mayEnter(const BaseTile *cell) const {
    return cell && isAllowed(cell) && !cell->getItem() && !passedCells_.contains(cell->getMapPoint());
}

bool DroppableItem::canDropToBottom() const {
    const BaseTile *next = tile_ ? tile_->getBottomTile() : nullptr;
    return mayEnter(next) && isAllowed(tile_) && !next->isBlockDrop() && isWayOpen(tile_, next);
}

// The exit need not lie beside the entrance, so no walls between the two are tested.
bool DroppableItem::canDropToPortal() const {
    const BaseTile *exit = tile_ ? tile_->getDropPortalOutTile(false) : nullptr;
    return mayEnter(exit) && isAllowed(tile_);
}

bool DroppableItem::canDropToSide(bool left) const {
    if (!tile_ || !isAllowed(tile_)) return false;
    const BaseTile *target = left ? tile_->getLeftBottomTile() : tile_->getRightBottomTile();
    // The next cell turns the items to this side: they go that way, unless something fixed is in it.
    const BaseTile *next = tile_->getBottomTile();
    // A corner's code is the straight code plus 4 for left or 8 for right: from direction 1, a
    // next cell with 5 stops the left move and one with 9 the right.
    if (next && next->getDropDirection() == tile_->getDropDirection() + (left ? 4 : 8) &&
        !(next->getItem() && !next->getItem()->canDrop()))
        return false;
    if (!mayEnter(target) || target->isBlockDrop()) return false;

    // Who is fed straight or by a portal takes nobody from the side.
    const BaseTile *portal = target->getDropPortalInTile(false);
    if (portal && !portal->isBlockDrop()) return false;
    // The cell above counts as a feeder only if its own way leads here and nothing blocks it.
    // Whether it holds an item at the moment makes no difference.
    const BaseTile *feeder = target->getTopTile();
    if (feeder && !feeder->isBlockDrop() && !feeder->isOrphan() &&
        (feeder->getFlipY() == target->getFlipY() || target->getFlipY() != tile_->getFlipY()) &&
        !BaseTile::hasWallBetween(feeder->getMapPoint(), target->getMapPoint()) && feeder->getBottomTile() == target)
        return false;

    // Two routes lead round the corner, and one open route is enough.
    return left ? !((checkHasGride(4) || checkHasGride(6)) && (checkHasGride(0) || checkHasGride(5)))
                : !((checkHasGride(1) || checkHasGride(3)) && (checkHasGride(0) || checkHasGride(2)));
}

// Tells whether a solid wall stands at one side. For a move to the left, sides 4 and 6 lie on the
// route over the neighbour, 0 and 5 on the route over the cell in front; to the right it is 1 and
// 3 against 0 and 2. A wall at 4 alone therefore leaves the left move open.
bool DroppableItem::checkHasGride(int side) const {
    if (!tile_ || !Board::instance() || side < 0 || side >= int(std::size(Sides))) return false;
    const Vec2 cell = tile_->getMapPoint();
    const int code = tile_->getDropDirection();
    for (const SideOfCorner &row : SidesOfCorners)
        if (row.side == side && row.code == code) return isSolidWallBetween(cell, cell + row.to);
    const drop::Way way = drop::exitWay(code);
    return isSolidWallBetween(cell + drop::turn(Sides[side].from, way), cell + drop::turn(Sides[side].to, way));
}

Vec2 DroppableItem::getBottomSidePoint(bool left) const {
    if (!tile_) return NoCell;
    // While path_ has cells left, the picture is still behind tile_, so the direction of the first
    // of them counts.
    const int code = path_.empty() ? tile_->getDropDirection() : path_.front().direction;
    return tile_->getPoint() + drop::turn(left ? FrontLeft : FrontRight, drop::exitWay(code));
}

float DroppableItem::playBottomElementsLandingAnimation() {
    float duration = 0;
    if (tile_)
        for (BaseBottomElement *floor : tile_->getBottomElements(false))
            duration = std::max(duration, floor->playItemLandingAnimation());
    return duration;
}

void DroppableItem::onWrap() {
    playBottomElementsLandingAnimation();
    playWrapAnimation();
}

void DroppableItem::playCollectAnimation() {
    if (!canBeCollectedByCream()) return;
    // Marked as falling, it is passed over by check(), which starts falls only for resting items.
    isFalling_ = true;
    onCollectedByCream(false);
}

void DroppableItem::playWrapAnimation() {
    if (!contentSprite_ || getGiftBelt()) return;
    const auto hop = [](float height, float time) {
        return act::sequence(
            {act::easeOut(act::moveBy(time, {0, height}), 2), act::easeIn(act::moveBy(time, {0, -height}), 2)});
    };
    // The hops are relative moves: without the stop and the return to the middle, a bounce cut
    // short would leave the picture shifted for good. Both hops together take 0.34 seconds.
    contentSprite_->stopAllActions();
    contentSprite_->setPosition({CellSize / 2, CellSize / 2});
    contentSprite_->runAction(act::sequence({hop(8, 0.11f), hop(3, 0.06f)}));
}

// Hits the neighbours that break beside a cleared item and returns the longest of their times, not
// the sum, because they play side by side.
float DroppableItem::tryToBreakDropableNearbyItems(DemoBoard *demo) {
    Board *board = Board::instance();
    if (!tile_ || (!board && !demo)) return 0;
    float duration = 0;
    for (Vec2 offset : NearOffsets) {
        const Vec2 cell = tile_->getPoint() + offset;
        if (!demo && board->getEdgeBeside(tile_->getPoint(), offset)) continue;
        // The counted reference keeps the neighbour alive while its own hook may take it off the
        // board.
        const RefPtr<DroppableItem> near =
            dynamic_cast<DroppableItem *>(demo ? demo->getItem(cell) : board->getItem(cell));
        if (!near || !near->isDropableNearByItem()) continue;
        duration = std::max(duration, demo ? near->onSpecialDisposedForGuideBoard(demo)
                                           : near->onNearByDispose(getColor(), true, board));
    }
    return duration;
}
