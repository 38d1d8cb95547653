/*
 * Turns item codes into picture file names by looking them up in tables of code ranges.
 * getResouceName picks the table for the picture on the board, with bubbles and bubble gum kept
 * apart from the rest, and getTargetResouce looks for a goal icon first and falls back to the
 * board picture. Both go through find, which returns a name without its ending, so an empty result
 * can still be told from a real one before the suffix is added.
 */
#include "App/ItemCodes.h"
#include "App/Utils.h"
#include "Items/BaseItem.h"

#include <string_view>

namespace {

// Codes first to last; with `minus`, the code less that much ends the name.
struct Picture {
    // Both ends belong to the range; a single code has the same value twice.
    int first, last;
    std::string_view name;
    // With -1 the name is used as it stands, and with 0 the whole code is appended. 10172 less
    // 10170 gives "hard_cookie_2".
    int minus = -1;
};

// Several ranges can lead to one picture: 1, 41, 111 and 221 all give "item_1" here, because 0,
// 40, 110 and 220 are taken off. Codes 60, 70 and 80 have no number of their own and borrow the
// first picture of the range that follows.
constexpr Picture BoardPictures[] = {
    {1, 6, "item_", 0},
    {7, 8, "Item/item_", 0},
    {17, 17, "Item/PiggyBankItem/coin/gold"},
    {20, 24, "Item/item_", 0},
    {40, 40, "Item/item_", 0},
    {41, 46, "item_", 40},
    {48, 48, "Item/item_", 40},
    {50, 50, "item_", 0},
    {60, 60, "item_61"},
    {61, 66, "item_", 0},
    {70, 70, "item_71"},
    {71, 76, "item_", 0},
    {80, 80, "item_81"},
    {81, 86, "item_", 0},
    {101, 101, "Item/Chocolate/full"},
    {111, 116, "item_", 110},
    {131, 131, "Item/Fudge"},
    {141, 141, "Item/Ginger/gingerbread_smile"},
    {181, 186, "Item/Crystal/crystal_ball"},
    {211, 216, "bubble_gum_", 210},
    {220, 220, "bubble"},
    {221, 226, "item_", 220},
    {228, 228, "Item/item_", 220},
    {250, 251, "Item/cherry/cherry_onelevel"},
    {252, 252, "Item/cherry/cherry_twolevel"},
    {260, 261, "Item/darkclouds/darkclouds_onelevel"},
    {262, 262, "Item/darkclouds/darkclouds_twolevel"},
    {318, 318, "Item/CandyBag/bag_8"},
    {321, 327, "Item/CandyBag/bag_", 320},
    {328, 329, "Item/CandyBag/bag_7"},
    {PearCode, PearCode, "pear"},
    {430, 430, "largeflower_0"},
    {440, 440, "largeflower_0"},
    {7000, 7999, "Item/Pumpkin/PumpkinPotFull"},
    {10050, 10050, "item_50"},
    {10061, 10066, "item_", 10000},
    {10071, 10076, "item_", 10000},
    {10081, 10086, "item_", 10000},
    {10111, 10111, "Item/BoostItem/boostItem_Spine/hengxiao-animation_0"},
    {10112, 10112, "Item/BoostItem/boostItem_Spine/shuxiao-animation_0"},
    {10113, 10113, "Item/BoostItem/boostItem_Spine/zhadan-animation_0"},
    {10114, 10114, "Item/BoostItem/boostItem_Spine/cuangtianhou-animation_0"},
    {10115, 10115, "Item/BoostItem/boostItem_Spine/caihongxiao-animation_0"},
    {10116, 10119, "Item/BoostItem/boostItem_Spine/cuangtianhou-animation_0"},
    {10121, 10121, "Item/BoostItem/boostItem_Spine/zhadan-animation_0"},
    {10122, 10122, "Item/BoostItem/boost_cross"},
    {10123, 10126, "Item/BoostItem/boostItem_Spine/caihongxiao-animation_0"},
    {10129, 10129, "Item/BoostItem/boost_cross"},
    {10171, 10173, "Item/HardCookie/hard_cookie_", 10170},
};

// Used in place of BoardPictures for BubbleCode and the bubble gum type. Each code needs its own
// row because these names differ by a colour word and not by a number that could be worked out.
constexpr Picture BubbleGumPictures[] = {
    {201, 201, "Item/Bubble/paopaotang_red_0"},    {202, 202, "Item/Bubble/paopaotang_orange_0"},
    {203, 203, "Item/Bubble/paopaotang_yellow_0"}, {204, 204, "Item/Bubble/paopaotang_green_0"},
    {205, 205, "Item/Bubble/paopaotang_blue_0"},   {206, 206, "Item/Bubble/paopaotang_purple_0"},
    {BubbleCode, BubbleCode, "Item/Bubble/qipao"},
};

// Holds just the codes whose goal icon differs from the board picture. Many codes may share an
// icon: 12210 to 12213, 12220 to 12223 and 12231 to 12235 all show the same one, while 12230 lies
// in none of these ranges and takes the fallback.
constexpr Picture GoalPictures[] = {
    {1, 6, "Item/Target/item_", 0},
    {17, 17, "Item/Target/icon_goal_rabbit"},
    {108, 108, "Item/Target/icon_goal_bigorange"},
    {141, 141, "Item/Target/icon_goal_gingerman"},
    {BubbleCode, BubbleCode, "Item/Target/icon_goal_bubble"},
    {430, 430, "Item/Target/icon_goal_lotus"},
    {440, 440, "Item/Target/icon_goal_lotus"},
    {540, 540, "Item/Target/icon_goal_chocolate"},
    {7000, 7999, "Item/Target/icon_goal_pumpkin"},
    {10104, 10105, "Item/Target/icon_goal_lock"},
    {10113, 10113, "Item/Target/icon_goal_effect4"},
    {10114, 10114, "Item/Target/icon_goal_effect3"},
    {10115, 10115, "Item/Target/icon_goal_effect5"},
    {10127, 10127, "Item/Target/icon_goal_effect2"},
    {10128, 10128, "Item/Target/icon_goal_effect1"},
    {10130, 10136, "Item/Target/icon_goal_strawberry"},
    {10140, 10146, "Item/Target/icon_goal_strawberry"},
    {10150, 10156, "Item/Target/icon_goal_magcibook"},
    {SoapBubble, SpreadingSoapBubble, "Item/Target/icon_goal_suger"},
    {10170, 10171, "Item/Target/icon_goal_donut"},
    {11110, 11111, "Item/Target/icon_goal_chestnut"},
    {11130, 11130, "Item/Target/icon_goal_bee"},
    {MirrorCode, MirrorCode, "Item/Target/icon_goal_mirror"},
    {12200, 12200, "Item/Target/icon_goal_woolball"},
    {12210, 12213, "Item/Target/icon_goal_halforange"},
    {12220, 12223, "Item/Target/icon_goal_halforange"},
    {12231, 12235, "Item/Target/icon_goal_halforange"},
    {TicketCode, TicketCode, "Item/Target/icon_goal_ticket"},
    {12410, 12413, "Item/Target/icon_goal_magicstone"},
};

// Scans from the top and stops at the first range that holds the code, so where ranges overlap the
// narrower row has to come first. The array's size is deduced, which lets tables of different
// lengths share this function. No match gives an empty string.
template <std::size_t N> std::string find(const Picture (&pictures)[N], int code) {
    for (const Picture &row : pictures)
        if (code >= row.first && code <= row.last)
            return std::string(row.name) + (row.minus < 0 ? "" : num2str(code - row.minus));
    return "";
}

constexpr char Suffix[] = ".png";

} // namespace

std::string BaseItem::getResouceName(int code) {
    const int type = itemCode2ItemType(code);
    // Flowers get an empty name before any table is searched, so a row for a code of this type
    // would have no effect here.
    if (type == FlowerType) return "";
    if (code == BubbleCode || type == BubbleGumType) {
        const std::string name = find(BubbleGumPictures, code);
        // An unlisted code stays empty; adding the suffix would make it look like a file name.
        return name.empty() ? name : name + Suffix;
    }
    // Monsters have no picture of their own.
    return type == MonsterType ? "" : find(BoardPictures, code) + Suffix;
}

std::string BaseItem::getTargetResouce(int code) {
    const std::string name = find(GoalPictures, code);
    // Code 17 has a goal row and gives "Item/Target/icon_goal_rabbit.png". Code 7 has none, so
    // getResouceName decides.
    return name.empty() ? getResouceName(code) : name + Suffix;
}
