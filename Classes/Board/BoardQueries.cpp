/*
 * Answers what lies on the window by walking its cells afresh at each call; nothing is cached, so
 * an answer holds only until the board changes. Item lists and counts go through itemsWhere with a
 * test for the wanted kind, and several yes-or-no answers are built on those counts. BoardQueries
 * works as a base of Board and reaches the cells by casting itself down to it. The two questions
 * about types, one for the board and one for the goals, take the same numbers.
 */
#include "Board/BoardQueries.h"

#include "App/ItemCodes.h"
#include "Board/Board.h"
#include "Items/BaseItem.h"
#include "Items/ImprisonBaseItem.h"
#include "Level/BoardPlayModel.h"
#include "Tiles/BaseSuperItem.h"
#include "Tiles/BaseTile.h"
#include "Tiles/GridEdge.h"

#include <algorithm>

namespace {

// Numbers for things that are not items. They share one parameter with real item types, so they
// must stay clear of those: whatever hasTypeInBoard does not find here it looks up as an item
// type.
enum PseudoType { AnyClay = 1001, AnyWall = 1002, AnyJam = 1003 };

template <class T> bool holdsAny(const Matrix<T *> &matrix) {
    return std::ranges::any_of(matrix, [](const T *entry) { return entry != nullptr; });
}

// The test is called only for cells that hold an item, so it may take a reference. The list keeps
// the order of WindowCells and holds plain pointers that own nothing.
template <class Test> std::vector<BaseItem *> itemsWhere(const Board &board, Test test) {
    std::vector<BaseItem *> found;
    for (Vec2 cell : WindowCells)
        if (BaseItem *item = board.getItem(cell); item && test(*item)) found.push_back(item);
    return found;
}

template <class Test> int countWhere(const Board &board, Test test) { return int(itemsWhere(board, test).size()); }

} // namespace

// The cast is not checked at run time. It holds only as long as each BoardQueries is the base part
// of a Board.
const Board &BoardQueries::board() const { return static_cast<const Board &>(*this); }

std::vector<BaseItem *> BoardQueries::getBoardItemsByType(int itemType) const {
    return itemsWhere(board(), [=](const BaseItem &item) { return item.getType() == itemType; });
}

bool Board::hasTypeInBoard(int type) const {
    switch (type) {
    case AnyClay: return holdsAny(clayItems_);
    // Walls are looked for on the whole map, so one outside the window counts too.
    case AnyWall: return holdsAny(mapHorizontalGridEdges_) || holdsAny(mapVerticalGridEdges_);
    // Reads the matrix itself, so jam that getJamDecoration would hide is found as well.
    case AnyJam: return holdsAny(jamDecorations_);
    default: return !getBoardItemsByType(type).empty();
    }
}

bool BoardQueries::hasTypeInTarget(int type) {
    // One matching goal is enough. Clay and jam goals match by their pseudo type alone, whatever
    // code they carry.
    return std::ranges::any_of(BoardPlayModel::instance()->getTargets(), [type](const TargetData &goal) {
        const int itemType = itemCode2ItemType(goal.getCode());
        switch (goal.getType()) {
        case TargetData::Clay: return type == AnyClay;
        case TargetData::Jam: return type == AnyJam;
        case TargetData::Item: return type == itemType;
        case TargetData::Floor: return type == itemType && type == bottomEle2BottomEleType(goal.getCode());
        default: return false;
        }
    });
}

bool BoardQueries::hasBottomElementTypeInBoard(int bottomType) const {
    return std::ranges::any_of(WindowCells, [&](Vec2 cell) {
        return board().getBottomElementByBottomType(int(cell.x), int(cell.y), bottomType) != nullptr;
    });
}

std::vector<BaseItem *> BoardQueries::getBoardSuperItems() const {
    return itemsWhere(board(), [](const BaseItem &item) { return BaseSuperItem::isSuperItem(item.getItemCode()); });
}

bool BoardQueries::hasSuperItemInBoard() const { return !getBoardSuperItems().empty(); }

int BoardQueries::getOneTypeItemNuminMap(int itemType) const { return int(getBoardItemsByType(itemType).size()); }

int BoardQueries::getItemNuminMap(int code) const {
    return countWhere(board(), [=](const BaseItem &item) { return item.getItemCode() == code; });
}

int BoardQueries::getOneColorItemInMap(int itemType, int color) const {
    return countWhere(board(),
                      [=](const BaseItem &item) { return item.getType() == itemType && item.getColor() == color; });
}

// An item counts once, even if both it and the one beneath it are of the wanted type.
int BoardQueries::getBoardItemsNumByTypeIncludeHide(int itemType) const {
    return countWhere(board(), [=](const BaseItem &item) {
        return item.getType() == itemType ||
               (item.getBottomItem() && itemCode2ItemType(item.getBottomCode()) == itemType);
    });
}

bool BoardQueries::hasItemInBoard(int code) const { return getItemNuminMap(code) > 0; }

bool BoardQueries::hasTileGiftItemInBoard() const {
    return countWhere(board(), [](const BaseItem &item) { return item.getGiftBelt() != nullptr; }) > 0;
}

bool BoardQueries::hasQualifyingItemInBoard() const {
    return countWhere(board(), [](const BaseItem &item) { return item.isQualifyingAttachItem(); }) > 0;
}

// Cells without an item keep NoItem, so the matrix has a value for every window cell.
Matrix<int> BoardQueries::getItemCodeMap() const {
    Matrix<int> codes(WindowSize, WindowSize, NoItem);
    for (Vec2 cell : WindowCells)
        if (const BaseItem *item = board().getItem(cell)) codes.set(int(cell.x), int(cell.y), item->getItemCode());
    return codes;
}

// A missing tile is given as NoItem too, the same filler as in getItemCodeMap.
Matrix<int> BoardQueries::getTileCodeMap() const {
    Matrix<int> codes(WindowSize, WindowSize, NoItem);
    for (Vec2 cell : WindowCells)
        if (const BaseTile *tile = board().getTile(cell)) codes.set(int(cell.x), int(cell.y), tile->getTileCode());
    return codes;
}

void Board::updateFlipYStatusForHomeBoard() {
    for (BaseTile *tile : mapTiles_) {
        if (!tile) return;
        tile->updateFlipYStatusForHomeBoard();
    }
}
