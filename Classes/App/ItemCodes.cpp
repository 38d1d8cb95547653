#include "App/ItemCodes.h"

#include <climits>

namespace {

struct CodeRange {
    int from, to, type;
};

constexpr CodeRange ItemTypes[] = {
    {INT_MIN, 9, 0},     // normal pieces; 9 is an empty place
    {11, 16, 1},         //
    {17, 17, 111},       // piggy bank
    {20, 23, 2},         // stone
    {31, 36, 3},         // builder
    {38, 38, 3},         //
    {40, 46, 4},         // ice
    {48, 48, 4},         //
    {51, 56, 5},         //
    {61, 68, 7},         //
    {71, 78, 7},         //
    {81, 88, 7},         //
    {91, 96, 6},         //
    {101, 101, 8},       // chocolate
    {105, 107, 102},     // fruit basket
    {108, 108, 103},     //
    {131, 131, 12},      // double
    {141, 141, 13},      // ginger
    {181, 186, 17},      // crystal
    {10, 193, 18},       // whatever is left of these
    {200, 206, 19},      // bubble gum
    {210, 216, 20},      // iced bubble gum
    {220, 226, 21},      // piece in a bubble
    {228, 228, 21},      //
    {230, 230, 22},      //
    {250, 252, 24},      // cherry
    {260, 262, 25},      // dark clouds
    {310, 311, 29},      //
    {318, 318, 30},      // candy bag
    {320, 329, 30},      //
    {330, 333, 33},      // tree
    {340, 340, 34},      // fruit
    {430, 437, 39},      // large flower
    {440, 447, 39},      //
    {501, 502, 46},      //
    {525, 527, 52},      //
    {531, 536, 49},      //
    {538, 538, 49},      //
    {540, 540, 50},      //
    {560, 560, 53},      //
    {561, 564, 48},      //
    {1111, 6666, 10},    // colour-changing flower
    {7001, 7999, 11},    // pumpkin
    {8001, 9999, 64},    //
    {10104, 10105, 134}, // chain
    {10111, 10129, 133}, // boost
    {10130, 10136, 135}, // cherry cover
    {10140, 10146, 136}, //
    {10150, 10156, 137}, // paper box
    {10157, 10158, 138}, // soap bubble
    {10170, 10173, 139}, // hard cookie
    {11110, 11113, 148}, // lemon
    {11200, 11200, 150}, // mirror
    {12210, 12213, 149}, // smoothie
    {12220, 12223, 149}, //
    {12231, 12235, 149}, //
    {12311, 12314, 151}, // candy generator
    {12321, 12324, 151}, //
    {12331, 12334, 151}, //
    {12341, 12344, 151}, //
    {12351, 12354, 151}, //
    {12361, 12364, 151}, //
    {12400, 12400, 147}, //
    {12410, 12413, 156}, // magic stone
    {12420, 12425, 172}, // magic rope
    {12431, 12435, 157}, // extra moves
    {12440, 12440, 159}, // balloon basket
};

constexpr CodeRange BottomElementTypes[] = {
    {49, 49, 15},       // biscuit
    {57, 57, 8},        //
    {134, 134, 14},     //
    {540, 540, 3},      // melted chocolate
    {674, 674, 6},      // cloud
    {880, 880, 10},     // cherry jam
    {963, 963, 17},     // railway
    {997, 997, 16},     // cream
    {1070, 1070, 12},   // worm
    {11103, 11103, 20}, // honey
    {11130, 11130, 21}, // bee
    {12201, 12201, 22}, //
    {12300, 12302, 23}, // wafer
};

constexpr int RandomSeeds[] = {0,   10,  40,  60,  70,  80,  90,  150, 200, 210, 220, 240,   320,   480,  490,
                               500, 510, 530, 620, 630, 660, 800, 830, 890, 930, 970, 10060, 10070, 10080};

template <std::size_t N> int typeOf(int code, const CodeRange (&table)[N], int otherwise) {
    for (const auto &row : table)
        if (code >= row.from && code <= row.to) return row.type;
    return otherwise;
}

} // namespace

int itemCode2ItemType(int code) { return typeOf(code, ItemTypes, -1); }

bool isRandomItemCodeSeed(int code) { return isOneOf(RandomSeeds, code); }

bool isCannotRemoveItemCode(int code) { return hasTrait(itemCode2ItemType(code), Unremovable); }

int bottomEle2BottomEleType(int code) { return typeOf(code, BottomElementTypes, 0); }

const std::vector<std::pair<std::string, int>> &bottomEleNames() {
    static const std::vector<std::pair<std::string, int>> names = {
        {"chocolateSauce", 1}, {"slate", 2},       {"melted_chocolate", 3},
        {"grass", 4},          {"dyeing_pool", 5}, {"cloud", 6},
        {"cloud_child", 7},    {"weed", 9},        {"cherry_jam", 10},
        {"dragon_road", 11},   {"warm", 12},       {"biscuit", 15},
        {"cream", 16},         {"railway", 17},    {"fog", 18},
        {"fogchild", 19},      {"oil", 20},        {"bee", 21},
        {"wafer", 23},
    };
    return names;
}

std::string colorCode2ColorName(int color) {
    switch (color) {
    case -1: return "none";
    case 1: return "red";
    case 2: return "orange";
    case 3: return "yellow";
    case 4: return "green";
    case 5: return "blue";
    case 6: return "purple";
    case 8: return "super";
    default: return "";
    }
}
