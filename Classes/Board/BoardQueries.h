#pragma once

#include "App/Matrix.h"

#include <vector>

class BaseItem;
class Board;

// What lies on the window, counted and listed column by column.
std::vector<BaseItem *> getBoardItemsByType(const Board &board, int itemType);
std::vector<BaseItem *> getBoardSuperItems(const Board &board);
int getOneTypeItemNuminMap(const Board &board, int itemType);
int getItemNuminMap(const Board &board, int code);
int getOneColorItemInMap(const Board &board, int itemType, int color);
int getBoardItemsNumByTypeIncludeHide(const Board &board, int itemType); // also those that something covers
bool hasItemInBoard(const Board &board, int code);
bool hasSuperItemInBoard(const Board &board);
bool hasBottomElementTypeInBoard(const Board &board, int bottomType);
bool hasTileGiftItemInBoard(const Board &board);
bool hasQualifyingItemInBoard(const Board &board);
Matrix<int> getItemCodeMap(const Board &board);
Matrix<int> getTileCodeMap(const Board &board);
bool hasTypeInTarget(int type); // of the level's goals; takes what Board::hasTypeInBoard takes
