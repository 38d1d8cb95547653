// Which sample a booster shows: what it does to the goal of the level, or else to what lies on its board.

#include "App/ItemCodes.h"
#include "Board/Board.h"
#include "Boosters/GuidePowers.h"
#include "Scene/BoosterBar.h"

#include <algorithm>
#include <iterator>
#include <span>
#include <string>

namespace {

constexpr int Clay = 1001, Walls = 1002, Jam = 1003; // what Board::hasTypeInBoard takes beside item types

// What a sample is about. Types that aren't here are shown by the plain one.
struct Subject {
    int type;
    const char *name, *forSpoon = nullptr; // where the spoon's is called otherwise
};
constexpr Subject Subjects[] = {
    {MonsterType, "groger", "Gorger"},
    {StoneType, "rainbow"},
    {BuilderType, "swal"},
    {IceType, "ice"},
    {SmallItemType, "cake"},
    {ChocolateType, "CBall"},
    {FlowerType, "clover"},
    {PumpkinType, "pumpkin"},
    {BubbleGumType, "bubble"},
    {BubblePieceType, "pop"},
    {BubbleType, "pop"},
    {29, "fish"},
    {TreeType, "lemontree"},
    {FruitType, "lemon"},
    {LargeFlowerType, "largeflower"},
    {46, "cotton"},
    {PopRocksType, "poprocks"},
    {49, "nutella"},
    {50, "melted_chocolate"},
    {SuslikType, "susliks"},
    {Clay, "crystal"},
    {Walls, "Cwall"},
    {Jam, "jam"},
};

// What comes before the subjects: a goal of that type, that item and that floor on the board; 0: doesn't matter.
struct Special {
    int goal, item, floor;
    const char *name;
};
constexpr Special Specials[] = {
    {0, LargeFlowerType, 0, "largeflower"},           {FruitType, TreeType, 0, "lemontree"},
    {BubbleType, BubbleGumType, 0, "bubble"},         {0, 0, CloudFloor, "cloud"},
    {0, 0, MeltedChocolateFloor, "melted_chocolate"}, {0, 0, BiscuitFloor, ""},
};
constexpr int NotForLollipops = 2; // the first ones

constexpr int Plain = 0; // in a list of types: the plain sample does for those that follow

// The first type that fits counts.
// clang-format off
constexpr int SpoonOrder[] = {
    PiggyBankType, FruitBasketType, PopRocksType, 49, 50, LargeFlowerType, 29, TreeType, FruitType, DarkCloudsType,
    CherryType, FlowerType, BubbleGumType, BubbleType, BubblePieceType, PumpkinType, Clay, ChocolateType, MonsterType,
    BuilderType, IceType, SmallItemType, StoneType, 46, SuslikType};
// clang-format on
constexpr int BombOrder[] = {
    PiggyBankType, FruitBasketType, PopRocksType, 49,          50,         LargeFlowerType, 29,         TreeType,
    FruitType,     DarkCloudsType,  CherryType,   Jam,         FlowerType, BubbleGumType,   BubbleType, BubblePieceType,
    Clay,          Walls,           MonsterType,  BuilderType, IceType,    StoneType,       46,         SuslikType};
constexpr int LollipopOrder[] = {
    FruitBasketType, 49, 50,         Jam,   FlowerType,  BubbleGumType, BubbleType, BubblePieceType, Clay, MonsterType,
    IceType,         46, SuslikType, Plain, BuilderType, ChocolateType, TreeType,   FruitType,       29};

struct Samples {
    int boosterId;
    const char *prefix;
    std::span<const Special> specials;
    std::span<const int> types;
};

constexpr Samples AllSamples[] = {
    {BoosterBar::SpoonId, "spoon_", Specials, SpoonOrder},
    {BoosterBar::CrossBombId, "cross_", Specials, BombOrder},
    {BoosterBar::StormId, "lollipop_", std::span(Specials).subspan(NotForLollipops), LollipopOrder},
    {BoosterBar::GloveId, "glove_", {}, {}},
};

std::string nameOf(const Samples &samples, std::span<const int>::iterator type) {
    if (std::find(samples.types.begin(), type, Plain) != type) return "";
    const auto *row = std::ranges::find(Subjects, *type, &Subject::type);
    if (row == std::end(Subjects)) return "";
    return row->forSpoon && samples.boosterId == BoosterBar::SpoonId ? row->forSpoon : row->name;
}

std::string chooseSubject(const Samples &samples, const Board &board) {
    const auto &types = samples.types;
    auto chosen = std::ranges::find_if(types, [](int type) { return type != Plain && Board::hasTypeInTarget(type); });
    const int goal = chosen == types.end() ? 0 : *chosen;
    for (const auto &[wanted, item, floor, name] : samples.specials)
        if ((!wanted || wanted == goal) && (!item || board.hasTypeInBoard(item)) &&
            (!floor || board.hasBottomElementTypeInBoard(floor)))
            return name;
    if (!goal)
        chosen = std::ranges::find_if(types, [&](int type) { return type != Plain && board.hasTypeInBoard(type); });
    return chosen == types.end() ? "" : nameOf(samples, chosen);
}

} // namespace

std::string getGuideDefaultFile(int boosterId) {
    const Board *board = Board::instance();
    const auto *samples = std::ranges::find(AllSamples, boosterId, &Samples::boosterId);
    if (!board || samples == std::end(AllSamples)) return "";
    const std::string subject = chooseSubject(*samples, *board);
    return std::string(samples->prefix) + (subject.empty() ? "jelly" : subject) + ".json";
}
