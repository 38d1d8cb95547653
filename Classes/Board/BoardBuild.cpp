/*
 * Builds the level's pieces from the model's code tables, placed by map cell because the window
 * isn't chosen yet. updateContent sets the order: the tiles come first, since the later steps look
 * cells up in mapTiles_, then jam and items, then clay, treasures, tickets, floor and walls.
 * Pieces become children of the board, while matrices and lists keep plain pointers to many of
 * them for lookup. A step that returns false stops the build; otherwise it ends with the preview
 * scroll and onScrollMapFinished.
 */
#include "Board/Board.h"

#include "App/ItemCodes.h"
#include "App/Utils.h"
#include "Board/BoardBackground.h"
#include "Board/BoardEnrolment.h"
#include "Board/BoardHooks.h"
#include "Board/ItemPool.h"
#include "Board/JamDecoration.h"
#include "Board/TilePool.h"
#include "Items/DroppableItem.h"
#include "Items/ImprisonBaseItem.h"
#include "Items/LargeItem.h"
#include "Level/BoardPlayModel.h"
#include "Level/ConveyorBeltRule.h"
#include "Level/PortalRule.h"
#include "Level/TicketRule.h"
#include "Level/TreasureRule.h"
#include "Level/WinConditionManager.h"
#include "Match/AutoHitHelper.h"
#include "Match/ControlItemCountManager.h"
#include "Match/DisposeChainModel.h"
#include "Match/DropLockItemManager.h"
#include "Match/ItemDisposeHelper.h"
#include "Match/VisitedFlagManager.h"
#include "Tiles/BaseBottomElement.h"
#include "Tiles/BaseTile.h"
#include "Tiles/GridEdge.h"
#include "platform/action/Actions.h"

namespace {

// Children added without a z, such as tiles and items, lie at the default 0: the negative layers
// are drawn below them, walls and portals above.
enum BoardZ { BackgroundZ = -30, BandZ = -28, TreasureZ = -16, ClayZ = -15, EdgeZ = 1, PortalZ = 500 };
constexpr int MonsterSeed = 10;
constexpr int SeedDraws = 9;

// The other cells of each line of three and each square that a new piece would complete.
constexpr Vec2 Groups[][3] = {
    {{-1, 0}, {1, 0}},        {{0, -1}, {0, 1}},          {{0, -2}, {0, -1}},           {{0, 1}, {0, 2}},
    {{-2, 0}, {-1, 0}},       {{1, 0}, {2, 0}},           {{-1, -1}, {0, -1}, {-1, 0}}, {{1, -1}, {0, -1}, {1, 0}},
    {{1, 1}, {0, 1}, {1, 0}}, {{-1, 1}, {0, 1}, {-1, 0}},
};

// Used with 1 for a piece that comes and -1 for one that goes; both calls take the same delta, so
// that the counts stay in step.
void countItem(BaseItem *item, int delta) {
    ControlItemCountManager *counts = ControlItemCountManager::getInstance();
    counts->adjustItemCountWithCode(item->getItemCode(), delta);
    counts->adjustItemCountWithCoverOtherItemBottomCode(item, delta);
}

// Bags that the level file places were counted when it was read.
void countPlacedCode(int code) {
    if (itemCode2ItemType(code) != CandyBagType)
        ControlItemCountManager::getInstance()->adjustItemCountWithCode(code, 1);
}

// Lines at the start, or at the end, in which every cell is a blocked hole.
int countBlockedLines(const Matrix<int> &codes, bool columns, bool fromEnd) {
    const int lines = columns ? codes.columns() : codes.rows(), length = columns ? codes.rows() : codes.columns();
    // A map longer than the window in this direction isn't centred, so none of its lines count.
    if (lines > WindowSize) return 0;
    for (int i = 0; i < lines; ++i) {
        const int line = fromEnd ? lines - 1 - i : i;
        // The first cell with any other code ends the count: if columns 0 and 1 are wholly blocked
        // and column 2 is not, the result is 2.
        for (int j = 0; j < length; ++j)
            if (codes.at(columns ? line : j, columns ? j : line) != BlockedHole) return i;
    }
    return lines;
}

// Calls with each map cell, column by column.
template <class Call> void forEachMapCell(Call call) {
    const Matrix<int> &codes = BoardPlayModel::instance()->getTileCodes();
    for (int x = 0; x < codes.columns(); ++x)
        for (int y = 0; y < codes.rows(); ++y) call(x, y);
}

// Before the window is chosen, cells lie on the whole map.
Vec2 mapCorner(Vec2 mapPoint) {
    return tile2OrdinaryPos(mapPoint, BoardPlayModel::instance()->getTileCodes().rows(), getTileEdgePixel());
}
Vec2 mapCorner(int mapX, int mapY) { return mapCorner(Vec2(float(mapX), float(mapY))); }

} // namespace

bool Board::updateContent() {
    getContainer()->removeAllChildren();
    // A missing background doesn't stop the build, whereas a band or portal that can't be made
    // does.
    boardBackground_ = BoardBackground::create(false);
    if (boardBackground_) addChild(boardBackground_, BackgroundZ);
    if (!createBand() || !createPortals()) return false;

    AutoHitHelper::clearDisposingPointSet();
    createTiles();
    centreNarrowBoard();
    createJam();
    // Fixed items go first, so that the random draws see them as neighbours and can avoid ready
    // matches.
    createFixedItems();
    createRandomItems();

    LargeItem::initLargeItemContent(nullptr);
    BoardHooks::run(BoardMoment::LevelBuild);
    BoardHooks::run(BoardMoment::CoversCreation);
    ImprisonBaseItem::createImprisonItems();
    DropLockItemManager::getInstance()->clear();

    // The ticket step has to run before the floor: it gives waferItems_ its size, and
    // createBoardBottomElements then enters the wafers there.
    if (!createClayAndTreasureFun() || !createTicketFunc()) return false;
    createBoardBottomElements();
    if (!createGridEdges(GridEdge::Horizontal) || !createGridEdges(GridEdge::Vertical)) return false;
    VisitedFlagManager::getInstance()->clearVistedPoint();
    BoardHooks::run(BoardMoment::StormColorsForgotten);
    DisposeChainModel::getInstance()->clearAll(); // the last level may have ended in the middle of a clearing
    DroppableItem::resetDropSpeed();
    forgetBoostColumns();
    contentedLoaded_ = true;
    ItemDisposeHelper::getInstance()->gameStart(); // items may leave as soon as the window is chosen

    setContentOffset({minContainerOffset().x, 0});
    const float preview = previewScrollAnimation();
    // A map that fits the window finishes within this call. A larger one, such as 9 x 18, waits
    // for the preview and 0.1 seconds more.
    if (mapTiles_.columns() > WindowSize || mapTiles_.rows() > WindowSize)
        runAction(act::sequence({act::wait(preview + 0.1f), act::call([this] { onScrollMapFinished(); })}));
    else
        onScrollMapFinished();
    return true;
}

bool Board::createBand() {
    const auto &make = boardEnrolment().band;
    // A level without a belt rule, or a program without a band maker, simply has no band; only a
    // maker that returns null is a failure.
    if (!BoardPlayModel::instance()->getConveyorBeltRule() || !make) return true;
    conveyerBand_ = make();
    if (conveyerBand_) addChild(conveyerBand_, BandZ);
    return conveyerBand_ != nullptr;
}

bool Board::createPortals() {
    const BoardPlayModel *model = BoardPlayModel::instance();
    const auto &make = boardEnrolment().portal;
    if (!model->getPortalRule() || !make) return true;
    const RiverBeltRule *river = model->getRiverBeltRule();
    for (const PortalData &data : model->getPortalRule()->getPortalDatas()) {
        // A portal counts as lying in the river only when both of its ends are in the water;
        // without a river rule it never does.
        PortalPiece *portal =
            make(data, river && river->isPointInWater(data.getInPoint()) && river->isPointInWater(data.getOutPoint()));
        if (!portal) return false;
        addChild(portal, PortalZ);
        portal->addPortalBase();
        portals_.push_back(portal);
    }
    return true;
}

void Board::createTiles() {
    const Matrix<int> &codes = BoardPlayModel::instance()->getTileCodes();
    mapTiles_.resize(codes.columns(), codes.rows());
    forEachMapCell([&](int x, int y) {
        BaseTile *tile = TilePool::instance()->createTile(x, y, codes.at(x, y));
        if (!tile) tile = TilePool::instance()->createTile(x, y, BlockedHole); // an unknown code is no cell
        tile->updateContent();
        tile->setPosition(mapCorner(x, y));
        addChild(tile);
        // Each map cell has a tile from here on, holes included, which is why the jam and item
        // steps use getMapTile without a null check.
        mapTiles_.set(x, y, tile);
    });
}

void Board::centreNarrowBoard() {
    if (!BoardPlayModel::instance()->getBoardAdjustment()) return;
    const Matrix<int> &codes = BoardPlayModel::instance()->getTileCodes();
    // Two blocked columns on the right and none on the left give 2, and the board moves right by
    // two half cells, that is one whole cell. Equal counts on both sides cancel out.
    xoffset_ = countBlockedLines(codes, true, true) - countBlockedLines(codes, true, false);
    // The order is reversed against the columns: blocked rows at the start of the table push the
    // board towards larger y.
    yoffset_ = countBlockedLines(codes, false, false) - countBlockedLines(codes, false, true);
    setPosition(getPosition() + Vec2(float(xoffset_), float(yoffset_)) * (CellSize / 2));
}

void Board::createJam() {
    const Matrix<int> &codes = BoardPlayModel::instance()->getJamCodes();
    mapJamDecorations_.resize(mapTiles_.columns(), mapTiles_.rows());
    forEachMapCell([&](int x, int y) {
        if (codes.at(x, y) == 0 || !getMapTile(x, y)->isFreeSpace()) return;
        JamDecoration *jam = JamDecoration::create();
        // Jam is positioned at the middle of its cell, tiles and items at its corner.
        jam->setPosition(mapCorner(x, y) + Vec2(CellSize / 2, CellSize / 2));
        addChild(jam);
        mapJamDecorations_.set(x, y, jam);
    });
}

void Board::createFixedItems() {
    BoardPlayModel *model = BoardPlayModel::instance();
    forEachMapCell([&](int x, int y) {
        BaseTile *tile = getMapTile(x, y);
        const int code = model->getItemCodes().at(x, y);
        // Seeds are left to createRandomItems, which tests the same condition the other way round,
        // so each free cell is handled by just one of the two.
        if (!tile->isFreeSpace() || isRandomItemCodeSeed(code)) return;

        const int giftBox = model->getBigGiftBoxCodes().at(x, y), tntBox = model->getBigTntBoxCodes().at(x, y);
        // If both tables name a box for the cell, the gift box wins. The cell's own code is then
        // handed to the box as an Integer.
        const int box = giftBox ? giftBox : tntBox;
        BaseItem *item = box ? ItemPool::instance()->createItem(box, tile, Integer::create(code))
                             : ItemPool::instance()->createItem(code, tile);
        // A boxed cell is counted twice, once for the code inside and once below for the box
        // itself.
        if (box) countPlacedCode(code);
        if (!item) return;
        countPlacedCode(item->getItemCode());
        ControlItemCountManager::getInstance()->adjustItemCountWithCoverOtherItemBottomCode(item, 1);
        item->setPosition(mapCorner(x, y));
        addChild(item);
        // Called last, when the item already has its position and its parent.
        item->onPlaced();
    });
}

void Board::createRandomItems() {
    BoardPlayModel *model = BoardPlayModel::instance();
    forEachMapCell([&](int x, int y) {
        BaseTile *tile = getMapTile(x, y);
        const int seed = model->getItemCodes().at(x, y);
        if (!tile->isFreeSpace() || !isRandomItemCodeSeed(seed)) return;

        int code = -1;
        // Up to nine draws, each refused with -1 if it would make a match. The monster seed skips
        // them and goes straight to the unchecked draw below.
        for (int i = 0; i < SeedDraws && code == -1 && seed != MonsterSeed; ++i) code = getInitItemCode(x, y, seed);
        // This draw isn't tested against the neighbours, so the search ends even where every
        // colour would match.
        if (code == -1) code = model->getRandomItemForInitialization(seed, y);
        createItemAndAddBoard(code, x, y, tile);
    });
}

int Board::getInitItemCode(int mapX, int mapY, int seedCode) {
    BoardPlayModel *model = BoardPlayModel::instance();
    const int code = model->getRandomItemForInitialization(seedCode, mapY);
    int newColor = -1;
    if (!hasTrait(itemCode2ItemType(code), Colorless)) {
        // Made only to read its colour: it gets no tile, isn't added to the board and isn't
        // counted.
        const BaseItem *sample = ItemPool::instance()->createItem(code);
        if (!sample) return -1;
        newColor = sample->getColor();
    }

    const auto &floors = model->getBottomElements();
    const auto cream = floors.find(CreamFloor);
    // On a cream cell, a code from 1 to 6 is refused if the goals contain the same code with
    // InCream added.
    if (cream != floors.end() && code >= 1 && code <= 6 && cream->second.at(mapX, mapY) != 0 &&
        WinConditionManager::instance()->getTargetIndex(1, code + InCream, false) >= 0)
        return -1;

    auto hasColor = [&](Vec2 offset) {
        const BaseTile *tile = getMapTile(mapX + int(offset.x), mapY + int(offset.y));
        // Cells still empty never match. Whichever cell of a group is filled last sees the others,
        // so the test is made when it counts.
        return tile && tile->getItem() && tile->getColor() == newColor;
    };
    for (const auto &group : Groups) {
        // A zero third offset marks a line, which needs two neighbours of the colour; a square
        // needs three. The groups reach to all sides because fixed items may already stand in
        // columns not yet filled.
        const bool isLine = group[2] == Vec2();
        if (hasColor(group[0]) && hasColor(group[1]) && (isLine || hasColor(group[2]))) return -1;
    }
    return code;
}

void Board::createItemAndAddBoard(int code, int mapX, int mapY, BaseTile *tile) {
    if (!tile || code == NoItem) return;
    // Held here because the new item may take its place on the tile, while it is still needed for
    // the count and the removal.
    const RefPtr<BaseItem> old = tile->getItem();
    BaseItem *item = ItemPool::instance()->createItem(code, tile);
    // On failure the old item has been neither uncounted nor removed.
    if (!item) return;
    if (old) {
        countItem(old, -1);
        old->removeFromParent();
    }
    countItem(item, 1);
    item->setPosition(mapCorner(mapX, mapY));
    addChild(item);
}

bool Board::createClayAndTreasureFun() {
    clayItems_.clear();
    treasureItems_.clear();
    TreasureRule *rule = BoardPlayModel::instance()->getTreasureRule();
    const BoardEnrolment &makers = boardEnrolment();
    if (!rule || !makers.treasure || !makers.clay) return true;

    const auto &data = rule->getTreasureData();
    // The member itself is the loop counter, so a later call goes on after the treasures already
    // made: with 3 records and a count of 1, it makes records 1 and 2.
    for (; totalTreasureNum_ < int(data.size()); ++totalTreasureNum_) {
        const TreasureRuleData &record = data[std::size_t(totalTreasureNum_)];
        TreasurePiece *treasure = makers.treasure(record.getTreasureID(), record.getBoardIndex());
        if (!treasure) return false;
        addChild(treasure, TreasureZ);
        // The cell is asked of the finished piece, not of the record.
        const Vec2 cell = treasure->getTreasureTilePos();
        treasure->setPosition(mapCorner(cell));
        treasureItems_.push_back(treasure);
    }

    const Matrix<int> &codes = rule->getClayMatrix();
    clayItems_.resize(codes.columns(), codes.rows());
    for (int x = 0; x < codes.columns(); ++x) {
        for (int y = 0; y < codes.rows(); ++y) {
            BaseTile *tile = getMapTile(x, y);
            if (codes.at(x, y) == 0 || !tile || !tile->isFreeSpace() || tile->getBottomElementByBottomType(LidFloor))
                continue;
            ClayPiece *clay = makers.clay(codes.at(x, y), x, y);
            if (!clay) return false;
            addChild(clay, ClayZ);
            clay->setPosition(mapCorner(x, y));
            clayItems_.set(x, y, clay);
            // Boost tiles were updated in createTiles, before there was any clay, so they are
            // updated again once theirs is entered.
            if (tile->isBoostTile()) tile->updateContent();
        }
    }
    return true;
}

bool Board::createTicketFunc() {
    // A filled matrix means that the wafers are already in place; then it and the ticket list are
    // both kept.
    if (waferItems_.empty()) {
        waferItems_.clear();
        ticketItems_.clear();
    }
    TicketRule *rule = BoardPlayModel::instance()->getTicketRule();
    const auto &make = boardEnrolment().ticket;
    if (!rule) return true;

    const auto &data = rule->getTicketData();
    // Without a ticket maker the loop is skipped, but the wafers below are still handled.
    for (; make && totalTicketNum_ < int(data.size()); ++totalTicketNum_) {
        const TicketRuleData &record = data[std::size_t(totalTicketNum_)];
        TicketPiece *ticket = make(record.getTicketID(), record.getBoardIndex());
        if (!ticket) return false;
        addChild(ticket, TreasureZ);
        const Vec2 cell = ticket->getTicketTilePos();
        ticket->setPosition(mapCorner(cell));
        ticketItems_.push_back(ticket);
    }

    // A copy, so the codes read in the loop stay the same whatever collectWafer changes in the
    // rule.
    const Matrix<int> codes = rule->getWaferMatrix();
    if (waferItems_.empty()) waferItems_.resize(codes.columns(), codes.rows());
    for (int x = 0; x < codes.columns(); ++x) {
        for (int y = 0; y < codes.rows(); ++y) {
            BaseTile *tile = getMapTile(x, y);
            if (codes.at(x, y) == 0 || !tile) continue;
            // A wafer on a cell that isn't free space is reported as collected at once, so that it
            // doesn't stay open in the rule.
            if (!tile->isFreeSpace())
                rule->collectWafer(x, y);
            else if (!waferItems_.at(x, y) && tile->isBoostTile())
                tile->updateContent();
        }
    }
    return true;
}

bool Board::createBoardBottomElements() {
    for (const auto &[type, codes] : BoardPlayModel::instance()->getBottomElements()) {
        forEachMapCell([&, floorType = type, &floorCodes = codes](int x, int y) {
            BaseTile *tile = getMapTile(x, y);
            const int code = floorCodes.at(x, y);
            // Cells that aren't free space take no floor, except for code 18, which is made even
            // there. NoItem also passes, and a null from the pool then ends the cell.
            if (code != NoItem && code != 18 && !tile->isFreeSpace()) return;
            BaseBottomElement *element =
                ItemPool::instance()->createBottomElement(floorType, code, true, tile->getMapPoint());
            if (!element) return;
            addBottomElement(mapCorner(x, y), tile, element);
            // The element's own type decides, not the table it came from.
            if (element->getBottomElementType() == WaferFloor) waferItems_.set(x, y, element);
        });
    }
    return true;
}

bool Board::createGridEdges(int edgeType) {
    const BoardPlayModel *model = BoardPlayModel::instance();
    const bool horizontal = edgeType == GridEdge::Horizontal;
    const Matrix<int> &codes = horizontal ? model->getHorizontalGridEdges() : model->getVerticalGridEdges();
    // A reference, so that one loop fills whichever of the two matrices was asked for.
    Matrix<GridEdge *> &edges = horizontal ? mapHorizontalGridEdges_ : mapVerticalGridEdges_;
    edges.resize(codes.columns(), codes.rows());
    for (int x = 0; x < codes.columns(); ++x) {
        for (int y = 0; y < codes.rows(); ++y) {
            if (codes.at(x, y) == 0) continue;
            GridEdge *edge = GridEdge::create(edgeType, codes.at(x, y), x);
            if (!edge) return false;
            const Vec2 grid{float(x), float(y)};
            edge->setGridCoordinatePos(grid);
            // The type goes along because both tables use the same grid numbers: (2, 3) can name a
            // horizontal and a vertical edge.
            edge->setPosition(GridEdge::mapGrid2OrdinaryPos(grid, edgeType));
            addChild(edge, EdgeZ);
            edges.set(x, y, edge);
        }
    }
    return true;
}
