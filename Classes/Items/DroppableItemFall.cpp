/*
 * Moves falling items frame by frame. When the picture has reached its cell, decideNextMove
 * assigns the next one at once, and updatePosForHomeBoard then brings the picture after it; so
 * tile_ runs ahead of what is seen. An item too close to the one in front skips its move for that
 * frame. Portals put a waypoint behind the entrance and show masked copies while the item itself
 * is hidden. The code relies on check() having cleared the frame's marks on all items first.
 */
#include "App/ItemCodes.h"
#include "App/SoundModel.h"
#include "App/Utils.h"
#include "Board/Board.h"
#include "Board/LevelStage.h"
#include "Items/DroppableItem.h"
#include "Items/ItemSpawnerMask.h"
#include "Level/BoardPlayModel.h"
#include "Level/SpecialItemDropRule.h"
#include "Match/DropLockItemManager.h"
#include "Tiles/BaseTile.h"
#include "Tiles/DropDirection.h"
#include "platform/action/Actions.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr float FadeInDistance = 90; // from the spawn cell
constexpr float Reached = 1;

// Where an item on that cell of the map lies in the board.
Vec2 cornerOf(Vec2 mapCell) { return cellCorner(Board::instance()->mapToWindow(mapCell)); }

Vec2 onwards(bool upward) { return upward ? Above : Below; }

float dot(Vec2 a, Vec2 b) { return a.x * b.x + a.y * b.y; }

} // namespace

void DroppableItem::timerForHomeBoard(float dt) {
    if (!isFalling_ || !tile_ || !Board::instance()) return;
    const RefPtr<DroppableItem> self = this; // a match may take it on landing
    if (isNewSpawn_) {
        // A new item stands still until its cell allows drops. It fades in once, within 90 units
        // of its spawn cell, or at once when no such cell is set.
        if (!DropLockItemManager::getInstance()->isAllowDrop(tile_->getPoint())) return;
        if (spawnMapPoint_ == NoCell || getPosition().distance(cornerOf(spawnMapPoint_)) < FadeInDistance) {
            isNewSpawn_ = false;
            runAction(act::easeOut(act::fadeIn(0.1f), 0.7f));
        }
    }
    const bool reached = checkHasReachedDest();
    if (reached && !inWindow(tile_->getPoint())) setVisible(false);
    // True means that the landing made a match, which may have taken the item away, so nothing
    // more is done with it. Before the cell is reached, the call only looks whether the item
    // leaves the board.
    if ((reached || !isMovingDiagonally_) && decideNextMove(reached)) return;
    if (isCollideWithBottomItem() || hasMovedThisFrame_) return;

    tellDropNotice();
    // An item that has just landed without a match comes through here as well, and the move puts
    // it exactly on its corner.
    updatePosForHomeBoard(dt);
    hasMovedThisFrame_ = true;
    currentSpeed_ = BoardPlayModel::instance()->getUseTestBoard()
                        ? std::min(currentSpeed_ + dt * Acceleration, TopSpeed)
                        : s_fDropSpeed;
}

// More than a question: on arrival it also drops the rest of the path and ends the entry from
// outside. It measures against the logical cell, within one unit.
bool DroppableItem::checkHasReachedDest() {
    if (!tile_ || getPosition().distance(cornerOf(tile_->getMapPoint())) >= Reached) return false;
    path_.clear();
    entering_ = {};
    return true;
}

bool DroppableItem::decideNextMove(bool reached) {
    Board &board = *Board::instance();
    // Held separately, because assigning the next cell changes tile_.
    const RefPtr<BaseTile> from = tile_;
    if (checkLeavesBoard()) {
        if (reached) playCollectAnimation();
        isMovingDiagonally_ = false;
        return false;
    }
    if (!reached) return false;

    if (canDropToBottom()) {
        BaseTile *next = from->getBottomTile();
        path_.push_back({next->getMapPoint(), next->getDropDirection()});
        // The next cell is empty, as mayEnter demands, so the swap frees this one at once and the
        // item behind can follow without a gap.
        board.swapItemLogically(from, next);
        isMovingDiagonally_ = false;
        onDropStep();
    } else if (canDropToPortal()) {
        enterPortal(from->getDropPortalOutTile(false));
        isMovingDiagonally_ = false;
        onDropStep();
    } else if (canDropToLeftBottom()) {
        board.swapItemLogically(from, from->getLeftBottomTile());
        isMovingDiagonally_ = true;
    } else if (canDropToRightBottom()) {
        board.swapItemLogically(from, from->getRightBottomTile());
        isMovingDiagonally_ = true;
    } else if (DropLockItemManager::getInstance()->isAllowDrop(from->getPoint())) {
        // Where drops are not allowed the item does not land either: it stays marked as falling
        // and asks again in the next frame.
        return land();
    }
    // Only a cell that it has really left is closed to it; one that is merely waiting keeps its
    // cell open.
    if (tile_ != from) passedCells_.insert(from->getMapPoint());
    return false;
}

bool DroppableItem::land() {
    if (getType() == PieceType)
        SoundModel::instance()->playEffectWithMinDurationLimit("Music/Effect/JellyDrop.mp3", 100);
    isFalling_ = false;
    const Vec2 cell = tile_->getPoint();
    if (cell != dropStartPoint_) {
        dropStartPoint_ = NoCell;
        onWrap();
    }
    return Board::instance()->tryToMatchPatternByPosition(cell);
}

// A cell that drops special items shows it when one leaves.
void DroppableItem::tellDropNotice() {
    const SpecialItemDropRule *rule = BoardPlayModel::instance()->getSpecialItemDropRule();
    if (!rule || dropStartPoint_ != NoCell) return;
    // The cell under the picture counts here, not tile_, which is already further on. A negative
    // answer from the rule means no notice.
    const Vec2 cell = Board::instance()->windowToMap(ordinary2TilePos(getPosition(), WindowSize, getTileEdgePixel()));
    const int notice = rule->chooseSpecialItemDropPos(int(cell.x), int(cell.y), itemCode_);
    if (notice >= 0) LevelStage::instance().playSpecialDropNotice(notice);
}

void DroppableItem::updatePosForHomeBoard(float dt) {
    if (contentSprite_) contentSprite_->setRotation(0);
    const bool inPortal = !portalEntrances_.empty();
    if (inPortal) path_.clear();
    Vec2 target = cornerOf(inPortal        ? portalEntrances_.front().cell
                           : path_.empty() ? tile_->getMapPoint()
                                           : path_.front().cell);
    const Vec2 way = target - getPosition();
    // Without this case, an item that is already at its target would divide by a length of zero.
    const Vec2 direction = way == Vec2() ? way : way / way.length();
    Vec2 next = getPosition() + direction * (currentSpeed_ * dt);
    if (inPortal) passPortal(next, target);
    // The product is no longer positive once the step has gone past the target. With 5 units left
    // and a step of 8 the rest is -3, so the item is set on the target instead of overshooting.
    if (dot(target - next, direction) <= 0) {
        next = target;
        if (!path_.empty()) path_.pop_front();
    }
    setPosition(next);
    if (!isVisible()) showWhenInside();
}

void DroppableItem::enterPortal(BaseTile *exit) {
    const RefPtr<BaseTile> entrance = tile_;
    const bool up = entrance->getFlipY(), exitUp = exit->getFlipY();
    // An item falling down aims one cell below the entrance, so that its picture slides out
    // completely. Its copy starts one cell above the exit.
    portalEntrances_.push_back({entrance->getMapPoint() + onwards(up), up});
    portalExits_.push_back({exit->getMapPoint() - onwards(exitUp), exitUp});
    Board::instance()->swapItemLogically(entrance, exit);
}

// The item slides out of the entrance cell while a copy slides into the exit cell; then it jumps there.
void DroppableItem::passPortal(Vec2 &next, Vec2 &target) {
    const PortalWaypoint entrance = portalEntrances_.front();
    const auto passed = [&](float y) { return entrance.upward ? next.y >= y : next.y <= y; };
    const Vec2 exit = cornerOf(tile_->getMapPoint());
    // The copy is as far from the exit cell as the item is from its waypoint: with 30 units left
    // to fall, it stands 30 above the exit corner.
    const Vec2 mirrored = exit + Vec2(0, next.y - target.y);
    // Up to the entrance cell itself the item is drawn as usual; the mask is needed only from
    // there on.
    if (!entranceMask_ && passed(cornerOf(entrance.cell - onwards(entrance.upward)).y))
        createPassPortalMask(true, next);
    if (passed(target.y)) {
        next = mirrored;
        target = exit;
        // The two queues are emptied in step, because their front entries describe the same
        // portal.
        portalEntrances_.pop_front();
        portalExits_.pop_front();
        removeMask(true);
        removeMask(false);
    } else if (exitMask_) {
        exitMask_->updateItemPos(getParent()->convertToWorldSpace(mirrored));
    } else {
        createPassPortalMask(false, mirrored);
    }
}

void DroppableItem::showWhenInside() {
    if (!entranceMask_) {
        if (inWindow(tile_->getPoint())) setVisible(true);
    } else if (entranceMask_->updateItemPos(convertToWorldSpace(getAnchorPointInPoints()))) {
        removeMask(true);
        setVisible(true);
    }
}

// Replaces the item by a copy that a mask clips at the portal. It does nothing without a waypoint
// at the front of both queues or without a parent.
void DroppableItem::createPassPortalMask(bool entrance, Vec2 position) {
    if (portalEntrances_.empty() || portalExits_.empty() || !getParent()) return;
    // The flags have opposite senses: this removes an older mask of the same end, not that of the
    // other end.
    removeMask(!entrance);
    Sprite *image = Sprite::create(getResouceName(itemCode_));
    if (!image && contentSprite_) image = Sprite::createWithFrame(contentSprite_->getSpriteFrame());
    if (!image) image = Sprite::create(); // without a picture it is out of sight, and in others' way, as long
    const PortalWaypoint waypoint = entrance ? portalEntrances_.front() : portalExits_.front();
    ItemSpawnerMask *mask = ItemSpawnerMask::create(waypoint.upward ? drop::Up : drop::Down);
    if (!mask) return;

    const Vec2 step = onwards(waypoint.upward);
    const Vec2 corner = cornerOf(entrance ? waypoint.cell - step : waypoint.cell + step);
    // Cells count y downwards and positions upwards, so subtracting step.y * 10 sets the end ten
    // units further along the way in both directions.
    const Vec2 end = entrance ? cornerOf(waypoint.cell) - Vec2(0, step.y * 10) : corner;
    mask->setPosition(entrance ? corner - Vec2(0, 20) : corner);
    getParent()->addChild(mask, getLocalZOrder() + 1);
    // The copy gets the lower-left corner as its origin, like the item, so that the same positions
    // fit both.
    image->setAnchorPoint({});
    fitToCell(image);
    mask->beginWithItem(image, getParent()->convertToWorldSpace(position), getParent()->convertToWorldSpace(end));
    (entrance ? entranceMask_ : exitMask_) = mask;
    // The copy now stands for the item, which would otherwise be drawn twice. collides() also
    // reads this state.
    setVisible(false);
}

void DroppableItem::removeMask(bool exit) {
    RefPtr<ItemSpawnerMask> &mask = exit ? exitMask_ : entranceMask_;
    if (mask) mask->removeFromParent();
    mask = nullptr;
}

// An item stays behind the one in front of it.
bool DroppableItem::isCollideWithBottomItem() {
    if (!tile_) return false;
    const auto nextOf = [](const BaseTile *cell) {
        const BaseTile *exit = cell->getDropPortalOutTile(false);
        return exit ? exit : cell->getBottomTile();
    };
    const BaseTile *front = nextOf(tile_);
    if (!front) return false;
    auto *ahead = dynamic_cast<DroppableItem *>(front->getItem());
    // Only a falling item holds this one up here; a resting one already keeps its cell closed
    // through mayEnter.
    if (ahead && ahead->isFalling_ && waitFor(front, ahead)) return true;

    if (isMovingDiagonally_) {
        const Board &board = *Board::instance();
        const Vec2 side = canDropToLeftBottom()    ? getBottomSidePoint(true)
                          : canDropToRightBottom() ? getBottomSidePoint(false)
                                                   : NoCell;
        const BaseTile *cell = board.getTile(side);
        auto *beside = cell ? dynamic_cast<DroppableItem *>(cell->getItem()) : nullptr;
        if (beside && waitFor(cell, beside)) return true;
    }
    if (ahead || !checkLeavesBoard()) return false;

    // On its way out of the board it looks further down.
    for (int steps = 0; steps < WindowSize * WindowSize && front->getTileCode() != BlockedHole; ++steps) {
        // Empty cells are passed over, and the first item found decides. The limit on steps ends
        // the search even where portals lead round in a ring.
        const BaseTile *next = nextOf(front);
        if (!next || (front->getBottomTile() &&
                      BaseTile::hasWallBetween(front->getMapPoint(), front->getBottomTile()->getMapPoint())))
            return false;
        front = next;
        if (!front->getItem()) continue;
        auto *item = dynamic_cast<DroppableItem *>(front->getItem());
        return item && item->isFalling_ && waitFor(front, item);
    }
    return false;
}

// Where flows meet, items could wait for each other for ever: the last one of such a ring goes on.
bool DroppableItem::waitFor(const BaseTile *cell, DroppableItem *other) {
    if (!collides(cell, other)) return false;
    // If A waits for B and B for C, then C, asking about A, follows A, B and comes to itself, so
    // it moves on. Refusing that last link keeps the chain free of rings, so this loop ends.
    for (const DroppableItem *item = other; item; item = item->waitsFor_)
        if (item == this) return false;
    waitsFor_ = other;
    return true;
}

bool DroppableItem::collides(const BaseTile *cell, const DroppableItem *other) const {
    // A visible item minds only visible ones. A hidden one minds others only while its cell has a
    // portal exit.
    if (isVisible() ? !other->isVisible() : !tile_->getDropPortalOutTile(false)) return false;
    if (BaseTile::hasWallBetween(tile_->getMapPoint(), cell->getMapPoint())) return false;
    const int direction = path_.empty() ? tile_->getDropDirection() : path_.front().direction;
    const Vec2 apart = getPosition() - other->getPosition();
    const float x = std::abs(apart.x), y = std::abs(apart.y);
    // Even directions run vertically, so there the distance in y lies along the fall and the one
    // in x across it.
    const float along = direction % 2 == 0 ? y : x, across = direction % 2 == 0 ? x : y;
    if (across > CellSize + 0.1f) return false;
    const bool sameLane = isMovingDiagonally_ || other->isMovingDiagonally_ || across < 0.1f;
    // In the same lane, or when either moves diagonally, less than a cell along the way is too
    // close. In shifted lanes the sum counts: 0.3 of a cell across and 0.1 along collide, 0.3 and
    // 0.4 do not.
    return (along < CellSize && sameLane) || along + across < CellSize / 2;
}
