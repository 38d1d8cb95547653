#pragma once

#include "App/Matrix.h"

#include <vector>

class BaseItem;
class Board;

// What lies on the window, counted and listed column by column.
class BoardQueries {
public:
    std::vector<BaseItem *> getBoardItemsByType(int itemType) const;
    std::vector<BaseItem *> getBoardSuperItems() const;
    int getOneTypeItemNuminMap(int itemType) const;
    int getItemNuminMap(int code) const;
    int getOneColorItemInMap(int itemType, int color) const;
    int getBoardItemsNumByTypeIncludeHide(int itemType) const; // also those that something covers
    bool hasItemInBoard(int code) const;
    bool hasSuperItemInBoard() const;
    bool hasBottomElementTypeInBoard(int bottomType) const;
    bool hasTileGiftItemInBoard() const;
    bool hasQualifyingItemInBoard() const;
    Matrix<int> getItemCodeMap() const;
    Matrix<int> getTileCodeMap() const;
    static bool hasTypeInTarget(int type); // of the level's goals; takes what Board::hasTypeInBoard takes

private:
    const Board &board() const;
};
