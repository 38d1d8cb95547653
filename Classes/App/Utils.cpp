/*
 * Converts between board cells and positions in the layer, and between numbers and texts. Rows
 * count downwards while positions grow upwards, so both directions flip the vertical axis.
 */
#include "App/Utils.h"

#include "App/Enrolment.h"
#include "platform/base/Format.h"

#include <algorithm>
#include <charconv>
#include <limits>

namespace {

constexpr float WideMargin = 50, NarrowMargin = 14;

} // namespace

float getTileEdgePixel() {
    int columns = 0, rows = 0;
    if (enrolment().levelSize) enrolment().levelSize(columns, rows);
    // Without the hook both sizes stay 0, which gives the wide margin.
    return columns <= 9 && rows <= 9 ? WideMargin : NarrowMargin;
}

Vec2 tile2OrdinaryPos(Vec2 cell, int rows, float margin) { return mapTile2OrdinaryPos(cell, 0, 0, rows, margin); }

// With 9 visible rows from row 0 and a margin of 50, cell (2, 0) lies at (198, 642): 2 * 74 + 50
// and 8 * 74 + 50.
Vec2 mapTile2OrdinaryPos(Vec2 mapCell, int firstColumn, int firstRow, int visibleRows, float margin) {
    return {(mapCell.x - float(firstColumn)) * CellSize + margin,
            (float(firstRow + visibleRows - 1) - mapCell.y) * CellSize + margin};
}

Vec2 ordinary2TilePos(Vec2 position, int rows, float margin) {
    // A cell reaches upwards from its lower edge, so the row is rounded up, which adding 0.99
    // before the floor does nearly. With 9 rows and margin 50, y = 700 gives 8 - 8.78 + 0.99, so
    // row 0. Positions off the board give cells off the board.
    return {std::floor((position.x - margin) / CellSize),
            std::floor(float(rows - 1) - (position.y - margin) / CellSize + 0.99f)};
}

float getAdBannerHeightInWinSize(int) { return 0; }

int __getCurrentPlatform() { return AndroidStore; }

std::string __getCurrentVersion() { return "2.2.0"; }

std::string num2str(int value) { return std::to_string(value); }
std::string num2str(long value) { return std::to_string(value); }
std::string num2str(long long value) { return std::to_string(value); }

std::string float2str(float value) {
    char text[32];
    // to_chars writes no terminating zero, so its end pointer marks the length.
    return {text, std::to_chars(text, text + sizeof text, value, std::chars_format::general, 6).ptr};
}

int str2num(std::string_view text) {
    using Range = std::numeric_limits<int>;
    // Limited before the cast: "3000000000" becomes 2147483647.
    return static_cast<int>(std::clamp<long long>(leadingInteger(text), Range::min(), Range::max()));
}

long long str2longlong(std::string_view text) { return leadingInteger(text); }

float str2float(std::string_view text) {
    constexpr double Most = std::numeric_limits<float>::max();
    return static_cast<float>(std::clamp(leadingReal(text), -Most, Most));
}

void stringSplit(std::string_view text, std::string_view delimiter, std::vector<std::string> &pieces) {
    // An empty text adds nothing, yet "a,,b" and "a," keep their empty pieces. An empty delimiter
    // leaves the text whole.
    if (text.empty()) return;
    while (!delimiter.empty()) {
        const auto end = text.find(delimiter);
        if (end == std::string_view::npos) break;
        pieces.emplace_back(text.substr(0, end));
        text.remove_prefix(end + delimiter.size());
    }
    pieces.emplace_back(text);
}

std::string stringReplace(std::string_view text, std::string_view pattern, std::string_view replacement) {
    std::string result(text);
    // An empty pattern is found at 0, so the replacement is put in front.
    const auto place = result.find(pattern);
    if (place != std::string::npos) result.replace(place, pattern.size(), replacement);
    return result;
}
