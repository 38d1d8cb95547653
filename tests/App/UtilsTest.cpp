/*
 * Checks the plain helper functions: item codes, conversions between cells and positions, numbers
 * as text and back, and splitting and replacing. Most cases sit on the edge of a range or feed in
 * broken input. Only the margin depends on shared state, through a hook in enrolment().
 */
#include "App/Utils.h"
#include "App/Enrolment.h"
#include "App/ItemCodes.h"

#include <gtest/gtest.h>

#include <cfloat>
#include <climits>

TEST(Codes, ItemTypes) {
    // The pairs straddle the ends of ranges: 193 still gives 18 and 194 gives -1, 12223 gives 149
    // and 12224 gives -1. Codes in the gaps yield -1, but those below 10, negative ones included,
    // yield 0.
    const int cases[][2] = {{9, 0},       {-5, 0},      {10, 18},    {17, 111},    {37, 18},      {38, 3},
                            {187, 18},    {193, 18},    {194, -1},   {200, 19},    {319, -1},     {1110, -1},
                            {1111, 10},   {6666, 10},   {6667, -1},  {8000, -1},   {10000, -1},   {10129, 133},
                            {10130, 135}, {12223, 149}, {12224, -1}, {12440, 159}, {INT_MAX, -1}, {10157, 138}};
    for (auto [code, type] : cases) EXPECT_EQ(itemCode2ItemType(code), type) << code;
}

TEST(Codes, Others) {
    EXPECT_TRUE(isRandomItemCodeSeed(0));
    EXPECT_FALSE(isRandomItemCodeSeed(1));
    EXPECT_TRUE(isCannotRemoveItemCode(10140));
    EXPECT_FALSE(isCannotRemoveItemCode(10139));
    EXPECT_EQ(bottomEle2BottomEleType(12302), 23);
    // Here a code outside the range gives 0, not -1.
    EXPECT_EQ(bottomEle2BottomEleType(12303), 0);
    EXPECT_EQ(colorCode2ColorName(7), "");
    EXPECT_EQ(colorCode2ColorName(-1), "none");
}

TEST(Cells, PositionsAndBack) {
    EXPECT_EQ(tile2OrdinaryPos({0, 0}, 9, 50), Vec2(50, 642));
    // Cells are 74 wide and rows count downwards. Column 3 in a view that starts at 2 gives 50 +
    // 74 = 124, and row 12 from 10 gives 642 - 2 * 74 = 494.
    EXPECT_EQ(mapTile2OrdinaryPos({3, 12}, 2, 10, 9, 50), Vec2(124, 494));
    // A position off the board gives -1 and is not moved to the nearest cell.
    const Vec2 cases[][2] = {
        {{50, 642}, {0, 0}}, {{50, 715.5f}, {0, -1}}, {{49.9f, 642}, {-1, 0}}, {{123, 50}, {0, 8}}};
    for (auto [position, cell] : cases) EXPECT_EQ(ordinary2TilePos(position, 9, 50), cell) << position.x << position.y;
}

TEST(Cells, MarginFollowsTheLevel) {
    // One side of 10 is enough for the narrow margin.
    const int cases[][3] = {{9, 9, 50}, {9, 10, 14}, {10, 9, 14}};
    for (auto [columns, rows, margin] : cases) {
        enrolment().levelSize = [=](int &x, int &y) {
            x = columns, y = rows;
            return true;
        };
        EXPECT_EQ(getTileEdgePixel(), float(margin));
    }
    // Clears the hooks, which also keeps this level size from reaching later tests.
    enrolment() = {};
    EXPECT_EQ(getTileEdgePixel(), 50) << "without a level";
}

TEST(Numbers, Written) {
    EXPECT_EQ(num2str(0), "0");
    EXPECT_EQ(num2str(-42), "-42");
    // Floats keep six significant digits, so 24.583333 loses its tail, and very large or small
    // values take an exponent.
    const std::pair<float, const char *> cases[] = {
        {2, "2"}, {0.5f, "0.5"}, {0.00001f, "1e-05"}, {2500000, "2.5e+06"}, {24.583333f, "24.5833"}};
    for (auto [value, text] : cases) EXPECT_EQ(float2str(value), text);
}

TEST(Numbers, Read) {
    using namespace std::string_view_literals;
    // Reading skips leading spaces, takes one sign and stops at the first character that does not
    // fit. Without digits the result is 0, and a number too big for an int ends at its limit. The
    // zeros behind 42 are like the padding that decrypted texts carry.
    const std::pair<std::string_view, int> cases[] = {{"12abc", 12},
                                                      {" 7", 7},
                                                      {"", 0},
                                                      {"abc", 0},
                                                      {"-3", -3},
                                                      {"+5", 5},
                                                      {"+-5", 0},
                                                      {"1.5x", 1},
                                                      {"42\0\0"sv, 42},
                                                      {"   ", 0},
                                                      {"99999999999", INT_MAX},
                                                      {"-99999999999", INT_MIN}};
    for (auto [text, value] : cases) EXPECT_EQ(str2num(text), value) << text;
    EXPECT_EQ(str2longlong("99999999999"), 99999999999);
    // Words such as "inf" are not numbers here, and 1e50 is held at FLT_MAX.
    const std::pair<const char *, float> reals[] = {{"1.5x", 1.5f}, {"-", 0},     {"-.25", -0.25f},
                                                    {"inf", 0},     {"1e2", 100}, {"1e50", FLT_MAX}};
    for (auto [text, value] : reals) EXPECT_EQ(str2float(text), value) << text;
}

TEST(Texts, SplitAndReplace) {
    std::vector<std::string> pieces = {"before"};
    // Pieces are added behind what the list already holds. An empty text adds nothing, while a
    // separator at the end adds an empty piece.
    stringSplit("", ",", pieces);
    stringSplit("a,b,", ",", pieces);
    stringSplit("plain", "--", pieces);
    EXPECT_EQ(pieces, (std::vector<std::string>{"before", "a", "b", "", "plain"}));
    EXPECT_EQ(stringReplace("aXbX", "X", "Y"), "aYbX");
    EXPECT_EQ(stringReplace("ab", "X", "Y"), "ab");
    // An empty search text matches once, at the front, and must not loop for ever.
    EXPECT_EQ(stringReplace("ab", "", "Y"), "Yab");
}
