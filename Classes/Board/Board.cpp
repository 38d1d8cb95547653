/*
 * Keeps the cells of the running level and hands out the current board. A cell has two addresses:
 * its place in the window, used by tiles_, and its place on the map, which adds the tile offsets
 * and is used by mapTiles_, the clay and the wafers. Tiles hold the items logically while the
 * board is the parent that shows them, so an exchange has to settle both. Whatever changes the
 * tiles ends by linking neighbours anew, unless setTile is told to leave that to its caller.
 */
#include "Board/Board.h"

#include "App/ItemCodes.h"
#include "App/Utils.h"
#include "Board/BoardPieces.h"
#include "Board/BoardStateMachine.h"
#include "Board/JamDecoration.h"
#include "Board/LevelStage.h"
#include "Items/NormalItem.h"
#include "Level/BoardPlayModel.h"
#include "Match/ControlItemCountManager.h"
#include "Match/DropLockItemManager.h"
#include "Match/MatchPattern.h"
#include "Tiles/BaseBottomElement.h"
#include "Tiles/BaseTile.h"

namespace {

Board *running = nullptr;

} // namespace

Board::Board() = default;

Board *Board::create() { return createRef<Board>(); }

Board *Board::instance() { return running; }

bool Board::init() {
    // Set first, so that instance() already answers while the state machine is made.
    running = this;
    tiles_.resize(WindowSize, WindowSize);
    // A line of n cells has n + 1 edges, hence the extra one in each of these.
    horizontalGridEdges_.resize(WindowSize, WindowSize + 1);
    verticalGridEdges_.resize(WindowSize + 1, WindowSize);
    jamDecorations_.resize(WindowSize, WindowSize);
    delayJamFlags_.resize(WindowSize, WindowSize);

    const Matrix<int> &tileCodes = BoardPlayModel::instance()->getTileCodes();
    // The view is a square the size of the window, but the container takes the whole map, which
    // may be larger.
    const float edge = getTileEdgePixel(), side = CellSize * WindowSize + 2 * edge;
    Node *container = Node::create();
    container->setContentSize(
        {float(tileCodes.columns()) * CellSize + 2 * edge, float(tileCodes.rows()) * CellSize + 2 * edge});
    if (!ScrollView::init({side, side}, container)) return false;
    setTouchEnabled(false);
    setAnchorPoint({0, 0});

    LevelStage::instance().resetFlags();
    stateMachine_ = BoardStateMachine::create(this);
    Layer::addChild(stateMachine_, 1, 1); // beside the container, which a build empties
    return true;
}

Board::~Board() { retire(); }

void Board::retire() {
    // A newer board may have taken over before this one is destroyed, and its entry has to stay.
    if (running == this) running = nullptr;
}

BaseItem *Board::getItem(int x, int y) const {
    const BaseTile *tile = getTile(x, y);
    return tile ? tile->getItem() : nullptr;
}

BaseItem *Board::getItem(Vec2 cell) const {
    const BaseTile *tile = getTile(cell);
    return tile ? tile->getItem() : nullptr;
}

void Board::changeTile(int x, int y, BaseTile *tile) {
    if (!tile) return;
    // Held here, because leaving the parent could free the tile before its contents have moved
    // over.
    const RefPtr<BaseTile> old = getTile(x, y);
    const RefPtr<BaseItem> item = old ? old->getItem() : nullptr;
    const auto elements = old ? old->getBottomElementMap() : std::map<int, BaseBottomElement *>();
    if (old) {
        old->setItem(nullptr);
        old->removeFromParent();
    }
    addChild(tile);
    tiles_.set(x, y, tile);
    // With a horizontal offset of 3, window column 2 is map column 5.
    mapTiles_.set(x + tileOffsetH_, y + tileOffsetV_, tile);
    tile->attachItem(item);
    for (const auto &[type, element] : elements) tile->attachBottomElement(element, type);
    updateAdjacentTileLink();
}

void Board::setTile(int x, int y, BaseTile *tile, bool relink) {
    if (!tile || !inWindow(x, y)) return;
    tile->updateTilePos(x, y);
    tiles_.set(x, y, tile);
    mapTiles_.set(x + tileOffsetH_, y + tileOffsetV_, tile);
    if (relink) updateAdjacentTileLink();
}

// Each cell that is left must hold a tile. Everything is picked up before anything is put down, so
// moves may chain: with 1 to 2 and 2 to 3, writing at once would overwrite cell 2 before it is
// read.
void Board::carryCells(const std::vector<CellMove> &moves) {
    struct Load {
        Vec2 to;
        BaseTile *tile;
        ClayPiece *clay;
        JamDecoration *jam;
    };
    std::vector<Load> loads;
    for (const CellMove &move : moves) {
        const Vec2 map = windowToMap(move.from);
        loads.push_back({move.to, getTile(move.from), clayItems_.at(map), jamDecorations_.at(move.from)});
        clayItems_.set(int(map.x), int(map.y), nullptr);
        // The load need not keep the wafer: it is among the tile's floors and is entered again
        // from there.
        waferItems_.set(int(map.x), int(map.y), nullptr);
    }
    for (const Load &load : loads) {
        const Vec2 corner = cellCorner(load.to), map = windowToMap(load.to);
        const int x = int(load.to.x), y = int(load.to.y);
        setTile(x, y, load.tile, false);
        load.tile->setPosition(corner);
        if (Node *arrows = load.tile->getBoostArrows()) arrows->setPosition(cellCentre(load.to));
        // A falling item is between cells, so its position is left to the fall.
        if (BaseItem *item = load.tile->getItem(); item && !item->isFalling()) {
            item->setPosition(corner);
            if (BaseItem *covered = item->getBottomItem()) covered->setPosition(corner);
        }
        for (const auto &[type, floor] : load.tile->getBottomElementMap()) {
            floor->setPosition(corner);
            if (type == WaferFloor) setWaferItem(int(map.x), int(map.y), floor);
        }
        if (load.clay) {
            load.clay->setPosition(corner);
            setClayItem(int(map.x), int(map.y), load.clay);
        }
        if (load.jam) load.jam->setPosition(cellCentre(load.to));
        setJamDecoration(x, y, load.jam);
        load.tile->updateContent(); // cells that fire blink under what covers them
    }
    updateAdjacentTileLink();
}

// The old item is taken off the counts here, but the new one is not added to them. Where there is
// no tile, the new item is still shown at that spot, attached to nothing.
void Board::changeItem(int x, int y, BaseItem *item) {
    if (!item) return;
    const RefPtr<BaseItem> kept = item;
    BaseTile *tile = getTile(x, y);
    if (const RefPtr<BaseItem> old = tile ? tile->getItem() : nullptr) {
        const auto *several = dynamic_cast<BaseAccumulateItem *>(old.get());
        BoardPlayModel *model = BoardPlayModel::instance();
        // A bubble piece counts as flown away. Of the others, an accumulating item counts with its
        // whole number: one that holds 3 takes 3 off.
        if (old->getType() == BubblePieceType)
            model->setFlyAwayBubbleNum(model->getFlyAwayBubbleNum() + 1);
        else
            ControlItemCountManager::getInstance()->adjustItemCountWithCode(old->getItemCode(),
                                                                            several ? -several->getAccNum() : -1);
        if (auto *falling = dynamic_cast<DroppableItem *>(old.get()); falling && falling->canDrop())
            falling->removeMask(false);
        if (auto *piece = dynamic_cast<NormalItem *>(old.get()); piece && piece->getType() == PieceType)
            piece->removeStormEffects();
        old->removeFromParent();
    }
    addChild(item);
    item->setPosition(cellCorner(Vec2(float(x), float(y))));
    if (tile) tile->attachItem(item);
}

// Only the tiles trade items; no position is set here. Both tiles must exist. When one item is
// missing, the tile that receives the other is served before its old tile is emptied, and the
// references keep the items alive meanwhile.
void Board::swapItemLogically(BaseTile *a, BaseTile *b) {
    const RefPtr<BaseItem> itemA = a->getItem(), itemB = b->getItem();
    if (itemA) {
        b->attachItem(itemA);
        a->attachItem(itemB);
    } else {
        a->attachItem(itemB);
        b->attachItem(nullptr);
    }
}

void Board::updateAdjacentTileLink() {
    for (BaseTile *tile : mapTiles_) {
        if (!tile) return;
        tile->updateAdjacentTileLinkForHomeBoard();
    }
}

// A missing tile or an empty one never matches, whatever colour is asked for.
bool Board::compareItemColor(int color, BaseTile *a, BaseTile *b) {
    return a && b && a->getItem() && b->getItem() && a->getColor() == color && b->getColor() == color;
}

// b is in both comparisons, so all three must have the colour.
bool Board::compareSquareColor(int color, BaseTile *a, BaseTile *b, BaseTile *c) {
    return compareItemColor(color, a, b) && compareItemColor(color, b, c);
}

bool Board::isBeforeFirstState() const { return stateMachine_->getCurState() == StateNone; }

// An empty tile below gives the item code -1, while no tile here or none below gives no value at
// all.
std::optional<BoardView::Below> Board::getBelow(Vec2 mapCell) const {
    const BaseTile *tile = getMapTile(mapCell), *next = tile ? tile->getBottomTile() : nullptr;
    if (!next) return std::nullopt;
    return Below{next->getMapPoint(), next->getTileType(), next->getItem() ? next->getItem()->getItemCode() : -1};
}

// A missing tile and an empty one both give Nothing.
BoardView::Holds Board::whatIsAt(Vec2 cell) const {
    BaseItem *item = getItem(cell);
    if (!item) return Holds::Nothing;
    return DropLockItemManager::getInstance()->isLockItem(item) ? Holds::LockedItem : Holds::Item;
}
