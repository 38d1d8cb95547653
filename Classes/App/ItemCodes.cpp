/*
 * Translates the numbers of level files into item types, floor types and colour names. Items and
 * floors each have a table of code ranges, which typeOf searches from the top until a row fits, so
 * the order of rows matters where ranges overlap. Item and floor codes are separate numberings:
 * 540 is type 50 as an item but MeltedChocolateFloor as a floor. The item type found here is also
 * the key to the traits in ItemTypes.cpp.
 */
#include "App/ItemCodes.h"

#include <climits>

namespace {

// Both ends belong to the range; a single code has from equal to to.
struct CodeRange {
    int from, to, type;
};

// The TreasureType row spans 10 to 193 and overlaps the rows above it from 11 on, so it must stay
// below them: 36 is found as BuilderType first, while 37 falls through to TreasureType. Moved up,
// it would swallow them all. New codes below 194 need their row above it.
constexpr CodeRange ItemTypes[] = {
    {INT_MIN, 9, PieceType}, // normal pieces; 9 is an empty place
    {11, 16, MonsterType},
    {17, 17, PiggyBankType},
    {20, 23, StoneType},
    {31, 36, BuilderType},
    {38, 38, BuilderType},
    {40, 46, IceType},
    {48, 48, IceType},
    {51, 56, SmallItemType},
    {61, 68, AirItemType},
    {71, 78, AirItemType},
    {81, 88, AirItemType},
    {91, 96, 6},
    {101, 101, ChocolateType},
    {105, 107, FruitBasketType},
    {108, 108, OrangeType},
    {131, 131, DoubleType},
    {141, 141, GingerType},
    {181, 186, CrystalType},
    {10, 193, TreasureType}, // whatever is left of these
    {200, 206, BubbleGumType},
    {210, 216, IcedBubbleGumType},
    {220, 226, BubblePieceType},
    {228, 228, BubblePieceType},
    {BubbleCode, BubbleCode, BubbleType},
    {250, 252, CherryType},
    {260, 262, DarkCloudsType},
    {310, 311, 29},
    {318, 318, CandyBagType},
    {320, 329, CandyBagType},
    {330, 333, TreeType},
    {PearCode, PearCode, FruitType},
    {430, 437, LargeFlowerType},
    {440, 447, LargeFlowerType},
    {501, 502, 46},
    {SuslikHole, 527, SuslikType},
    {531, 536, 49},
    {538, 538, 49},
    {540, 540, 50},
    {560, 560, PopRocksBombType},
    {561, 564, PopRocksType},
    {1111, 6666, FlowerType},
    {7001, 7999, PumpkinType},
    {8001, 9999, PopcornType},
    {10104, 10105, ChainType},
    {10111, 10129, BoostItemType},
    {10130, 10136, CherryCoverType},
    {10140, 10146, SpreadingCherryCoverType},
    {10150, 10156, PaperBoxType},
    {SoapBubble, SpreadingSoapBubble, SoapBubbleType},
    {10170, 10173, HardCookieType},
    {11110, 11113, LemonType},
    {MirrorCode, MirrorCode, MirrorType},
    {12210, 12213, SmoothieType},
    {12220, 12223, SmoothieType},
    {12231, 12235, SmoothieType},
    {12311, 12314, CandyGeneratorType},
    {12321, 12324, CandyGeneratorType},
    {12331, 12334, CandyGeneratorType},
    {12341, 12344, CandyGeneratorType},
    {12351, 12354, CandyGeneratorType},
    {12361, 12364, CandyGeneratorType},
    {TicketCode, TicketCode, TicketType},
    {12410, 12413, MagicStoneType},
    {12420, 12425, MagicRopeType},
    {12431, 12435, AddStepType},
    {12440, 12440, BalloonBasketType},
};

// No row has type 0, so the 0 for unknown codes can't be mistaken for a floor.
constexpr CodeRange BottomElementTypes[] = {
    {49, 49, BiscuitFloor},
    {57, 57, 8},
    {134, 134, PlateFloor},
    {540, 540, MeltedChocolateFloor},
    {674, 674, CloudFloor},
    {880, 880, CherryJamFloor},
    {963, 963, RailwayFloor},
    {997, 997, CreamFloor},
    {1070, 1070, 12}, // worm
    {OilCode, OilCode, OilFloor},
    {11130, 11130, BeeFloor},
    {12201, 12201, 22},
    {WaferCode, 12302, WaferFloor},
};

// Being a seed says nothing about the type: 200 is a seed and also lies in the BubbleGumType
// range, while 240 is a seed for which itemCode2ItemType gives -1.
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

// Takes two steps, code to type and type to trait: 31 becomes BuilderType, whose row has
// Unremovable, so true; 20 becomes StoneType, whose row lacks it, so false.
bool isCannotRemoveItemCode(int code) { return hasTrait(itemCode2ItemType(code), Unremovable); }

int bottomEle2BottomEleType(int code) { return typeOf(code, BottomElementTypes, 0); }

const std::vector<std::pair<std::string, int>> &bottomEleNames() {
    // Built once, so the returned reference stays valid. The keys must match the level files
    // letter for letter, "warm" included. PlateFloor and the types 8 and 22 have no name here and
    // come only from codes.
    static const std::vector<std::pair<std::string, int>> names = {
        {"chocolateSauce", 1},
        {"slate", 2},
        {"melted_chocolate", MeltedChocolateFloor},
        {"grass", GrassFloor},
        {"dyeing_pool", DyePoolFloor},
        {"cloud", CloudFloor},
        {"cloud_child", CloudChildFloor},
        {"weed", WeedFloor},
        {"cherry_jam", CherryJamFloor},
        {"dragon_road", 11},
        {"warm", 12},
        {"biscuit", BiscuitFloor},
        {"cream", CreamFloor},
        {"railway", RailwayFloor},
        {"fog", 18},
        {"fogchild", 19},
        {"oil", OilFloor},
        {"bee", BeeFloor},
        {"wafer", WaferFloor},
    };
    return names;
}

// -1 has a name of its own, "none"; other numbers without a case, such as 0 and 7, give "".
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
