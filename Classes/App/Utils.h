#pragma once

#include "platform/base/Geometry.h"

#include <string>
#include <string_view>
#include <vector>

// Cells are (column, row), row 0 at the top; positions are design units in the board layer.
inline constexpr float CellSize = 74;
float getTileEdgePixel(); // the margin left and below of the cells, by the loaded level's size
Vec2 tile2OrdinaryPos(Vec2 cell, int rows, float margin); // lower-left corner
Vec2 mapTile2OrdinaryPos(Vec2 mapCell, int firstColumn, int firstRow, int visibleRows, float margin);
Vec2 ordinary2TilePos(Vec2 position, int rows, float margin);
float getAdBannerHeightInWinSize(int level); // layouts never move for a banner: 0

// The store that a build is made for, by the numbers that settings and hosts know.
enum BuildPlatform { OldAppleStore = 4, AndroidStore = 60, AppleStore = 61, VideoStore = 65 };
int __getCurrentPlatform();
template <class... Platforms> bool isBuildFor(Platforms... platforms) {
    return ((__getCurrentPlatform() == platforms) || ...);
}
std::string __getCurrentVersion();

// Numbers and texts, whatever the device's locale. Reading takes the longest number at the start,
// 0 when there is none, and the nearest value when it is out of range.
std::string num2str(int value);
std::string num2str(long value);
std::string num2str(long long value);
std::string float2str(float value); // six significant digits
int str2num(std::string_view text);
float str2float(std::string_view text);
long long str2longlong(std::string_view text);
void stringSplit(std::string_view text, std::string_view delimiter, std::vector<std::string> &pieces);    // appends
std::string stringReplace(std::string_view text, std::string_view pattern, std::string_view replacement); // first only
