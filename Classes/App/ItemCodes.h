#pragma once

#include "App/ItemTypes.h"

#include <algorithm>
#include <iterator>
#include <string>
#include <vector>

// What the numbers of level files mean. These are the ones that rules name; the whole tables are in
// ItemCodes.cpp, the boosts in Tiles/BoostCodes.h.

// Item codes. Plain pieces have their colour as code.
inline constexpr int LastColor = 6, SuperPiece = 8, NoItem = 9, BubbleCode = 230, PearCode = 340, SuslikHole = 525,
                     MirrorCode = 11200, WaferCode = 12300, TicketCode = 12400, SoapBubble = 10157,
                     SpreadingSoapBubble = 10158, OilCode = 11103;
inline constexpr int InCream = 990;  // added to the code of a piece that cream collects
inline constexpr int InBubble = 220; // likewise of one that a bubble wraps

// Floor types.
inline constexpr int MeltedChocolateFloor = 3, GrassFloor = 4, DyePoolFloor = 5, CloudFloor = 6, CloudChildFloor = 7,
                     WeedFloor = 9, CherryJamFloor = 10, LidFloor = 13, PlateFloor = 14, BiscuitFloor = 15,
                     CreamFloor = 16, RailwayFloor = 17, OilFloor = 20, BeeFloor = 21, WaferFloor = 23;

// Tile codes, and the type of both kinds of hole. Items fall through an open one.
inline constexpr int OpenHole = 10, BlockedHole = 11, RowTile = 21, ColumnTile = 22, CrossTile = 23, StormTile = 24;
inline constexpr int HoleTileType = 1;

constexpr bool isHole(int tileCode) { return tileCode == OpenHole || tileCode == BlockedHole; }

int itemCode2ItemType(int code);     // -1 for unknown codes
bool isRandomItemCodeSeed(int code); // a placeholder for a randomly chosen item
bool isCannotRemoveItemCode(int code);
int bottomEle2BottomEleType(int code);                            // 0 for unknown codes
const std::vector<std::pair<std::string, int>> &bottomEleNames(); // level-file key, type
std::string colorCode2ColorName(int color);

// For the tables of types and codes that rules keep.
template <std::size_t N> constexpr bool isOneOf(const int (&list)[N], int value) {
    return std::find(std::begin(list), std::end(list), value) != std::end(list);
}
