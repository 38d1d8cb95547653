#include "Board/Board.h"

#include "App/ItemCodes.h"
#include "Items/BaseItem.h"
#include "Items/ImprisonBaseItem.h"
#include "Level/BoardPlayModel.h"
#include "Tiles/BaseSuperItem.h"
#include "Tiles/BaseTile.h"

#include <algorithm>

namespace {

enum PseudoType { AnyClay = 1001, AnyWall = 1002, AnyJam = 1003 };

template <class T> bool holdsAny(const Matrix<T *> &matrix) {
    return std::ranges::any_of(matrix, [](const T *entry) { return entry != nullptr; });
}

template <class Test> std::vector<BaseItem *> itemsWhere(const Board &board, Test test) {
    std::vector<BaseItem *> found;
    for (Vec2 cell : WindowCells)
        if (BaseItem *item = board.getItem(cell); item && test(*item)) found.push_back(item);
    return found;
}

template <class Test> int countWhere(const Board &board, Test test) { return int(itemsWhere(board, test).size()); }

} // namespace

std::vector<BaseItem *> Board::getBoardItemsByType(int itemType) const {
    return itemsWhere(*this, [=](const BaseItem &item) { return item.getType() == itemType; });
}

bool Board::hasTypeInBoard(int type) const {
    switch (type) {
    case AnyClay: return holdsAny(clayItems_);
    case AnyWall: return holdsAny(mapHorizontalGridEdges_) || holdsAny(mapVerticalGridEdges_);
    case AnyJam: return holdsAny(jamDecorations_);
    default: return !getBoardItemsByType(type).empty();
    }
}

bool Board::hasTypeInTarget(int type) const {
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

bool Board::hasBottomElementTypeInBoard(int bottomType) const {
    return std::ranges::any_of(WindowCells, [&](Vec2 cell) {
        return getBottomElementByBottomType(int(cell.x), int(cell.y), bottomType) != nullptr;
    });
}

std::vector<BaseItem *> Board::getBoardSuperItems() const {
    return itemsWhere(*this, [](const BaseItem &item) { return BaseSuperItem::isSuperItem(item.getItemCode()); });
}

bool Board::hasSuperItemInBoard() const { return !getBoardSuperItems().empty(); }

int Board::getOneTypeItemNuminMap(int itemType) const { return int(getBoardItemsByType(itemType).size()); }

int Board::getItemNuminMap(int code) const {
    return countWhere(*this, [=](const BaseItem &item) { return item.getItemCode() == code; });
}

int Board::getOneColorItemInMap(int itemType, int color) const {
    return countWhere(*this,
                      [=](const BaseItem &item) { return item.getType() == itemType && item.getColor() == color; });
}

int Board::getBoardItemsNumByTypeIncludeHide(int itemType) const {
    return countWhere(*this, [=](const BaseItem &item) {
        return item.getType() == itemType ||
               (item.getBottomItem() && itemCode2ItemType(item.getBottomCode()) == itemType);
    });
}

bool Board::hasItemInBoard(int code) const { return getItemNuminMap(code) > 0; }

bool Board::hasTileGiftItemInBoard() const {
    return countWhere(*this, [](const BaseItem &item) { return item.getGiftBelt() != nullptr; }) > 0;
}

bool Board::hasQualifyingItemInBoard() const {
    return countWhere(*this, [](const BaseItem &item) { return item.isQualifyingAttachItem(); }) > 0;
}

Matrix<int> Board::getItemCodeMap() const {
    Matrix<int> codes(WindowSize, WindowSize, NoItem);
    for (Vec2 cell : WindowCells)
        if (const BaseItem *item = getItem(cell)) codes.set(int(cell.x), int(cell.y), item->getItemCode());
    return codes;
}

Matrix<int> Board::getTileCodeMap() const {
    Matrix<int> codes(WindowSize, WindowSize, NoItem);
    for (Vec2 cell : WindowCells)
        if (const BaseTile *tile = getTile(cell)) codes.set(int(cell.x), int(cell.y), tile->getTileCode());
    return codes;
}

void Board::updateFlipYStatusForHomeBoard() {
    for (BaseTile *tile : mapTiles_) {
        if (!tile) return;
        tile->updateFlipYStatusForHomeBoard();
    }
}
