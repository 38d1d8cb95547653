/*
 * Brings new items into the board's spawn cells and draws them as they come in.
 * createNewItemIfNecessary gets a code from the board, settles its colour and has ItemPool build
 * the item, then enterAt places it outside the cell, transparent and already falling. enterAt also
 * stores the direction and the cell, which visit reads on every draw to clip the item at the edge
 * it enters by.
 */
#include "App/ItemCodes.h"
#include "App/Utils.h"
#include "Board/Board.h"
#include "Board/ItemPool.h"
#include "Items/DroppableItem.h"
#include "Level/BoardPlayModel.h"
#include "Level/RandomGenerator.h"
#include "Level/WinConditionManager.h"
#include "Match/ControlItemCountManager.h"
#include "Tiles/BaseTile.h"
#include "Tiles/DropDirection.h"
#include "platform/scene/Clipping.h"

#include <algorithm>

namespace {

constexpr float Outside = 40;              // beyond the neighbouring cell
constexpr int OfAnyColor[] = {200, 220};   // a colour is drawn for them
constexpr int Carriers[] = {11101, 11102}; // come with an item inside

int withColor(int code) {
    if (!isOneOf(OfAnyColor, code)) return code;
    const int color = int(LastColor * RandomGenerator::getInstance()->getRandom01());
    // A draw of 0 turns 200 into 201. The cap is for a draw of exactly 1, which would give
    // LastColor and so a code one past the last colour.
    return code + 1 + std::min(color, LastColor - 1);
}

// The way in which a new item enters the cell.
drop::Way entryOf(const BaseTile *cell) {
    if (cell->getFlipY()) return drop::Up;
    return cell->getDropDirection() <= drop::Up ? drop::Way(cell->getDropDirection()) : drop::Right;
}

} // namespace

void DroppableItem::createNewItemIfNecessary(BaseTile *cell) {
    s_bIsDirty = true;
    Board *board = Board::instance();
    if (!board || !cell || cell->getTileType() == HoleTileType ||
        !BoardPlayModel::instance()->isSpawnTileInHomeBoard(cell->getMapX(), cell->getMapY()))
        return;
    int inner = 0;
    const int code = withColor(board->getNewDroppableItem(cell->getMapX(), cell->getMapY(), inner));
    if (code == 0) return; // the level's spawn rules have nothing for this cell

    ItemPool *pool = ItemPool::instance();
    // The inner item is built first because the carrier's createItem call takes it; for other
    // codes inner is not used.
    BaseItem *carried = isOneOf(Carriers, code) ? pool->createItem(inner) : nullptr;
    BaseItem *created = pool->createItem(code, cell, carried);
    auto *item = dynamic_cast<DroppableItem *>(created);
    if (item) return item->enterAt(cell);
    // An item of another class cannot enter this way, so the cell is emptied; if nothing was
    // created, the cell is not touched here.
    if (created) cell->setItem(nullptr);
}

void DroppableItem::enterAt(const BaseTile *cell) {
    const Vec2 step = drop::ahead(entryOf(cell)); // rows grow downward, positions upward
    entering_ = {step.x, -step.y};
    // Starts one cell back from the spawn cell and 40 units further out. With a step of (0, 1),
    // entering_ is (0, -1), so the item begins above the cell and heads down.
    setPosition(cellCorner(cell->getPoint() - step) - entering_ * Outside);
    if (contentSprite_) contentSprite_->setCascadeOpacityEnabled(true);
    setCascadeOpacityEnabled(true);
    setOpacity(0);
    isNewSpawn_ = true;
    spawnMapPoint_ = cell->getMapPoint();
    Board::instance()->addChild(this);
    setVisible(inWindow(cell->getPoint()));
    onSpawned();

    ControlItemCountManager *counter = ControlItemCountManager::getInstance();
    counter->adjustItemCountWithCode(itemCode_, 1);
    counter->adjustItemCountWithCoverOtherItemBottomCode(this, 1);
    isFalling_ = true;
    currentSpeed_ = startSpeed();
    isMovingDiagonally_ = false;
    WinConditionManager *goals = WinConditionManager::instance();
    if (goals->isWin()) goals->calSweetDropTimes();
}

// What comes in shows from its first cell's edge on, not over the board's frame.
void DroppableItem::visit(Renderer &renderer, const Transform &parent) {
    const Board *board = Board::instance();
    if (entering_ == Vec2() || !board) return BaseItem::visit(renderer, parent);
    const Vec2 corner = cellCorner(board->mapToWindow(spawnMapPoint_));
    // Begins with the three by three cells around the spawn cell, then cuts away the side the item
    // comes from. With entering_ at (0, -1), high.y falls to the cell's upper edge and whatever is
    // still above it stays hidden.
    Vec2 low = corner - Vec2(CellSize, CellSize), high = corner + Vec2(CellSize, CellSize) * 2;
    if (entering_.x > 0) low.x = corner.x;
    if (entering_.y > 0) low.y = corner.y;
    if (entering_.x < 0) high.x = corner.x + CellSize;
    if (entering_.y < 0) high.y = corner.y + CellSize;
    renderer.pushClip(mapped(cornersOf({low.x, low.y, high.x - low.x, high.y - low.y}), parent));
    BaseItem::visit(renderer, parent);
    renderer.popClip();
}
