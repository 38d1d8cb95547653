// Which sample a booster shows: what it does to the goal of the level, or else to what lies on its board.

#include "App/ItemCodes.h"
#include "Board/Board.h"
#include "Boosters/GuidePowers.h"
#include "Scene/BoosterBar.h"

#include <algorithm>
#include <iterator>
#include <vector>

namespace {

constexpr int Clay = 1001, Walls = 1002, Jam = 1003; // what Board::hasTypeInBoard takes beside item types

// What a sample is about. Types that aren't here are shown by the plain one.
struct Subject {
    int type;
    const char *name, *forSpoon = nullptr; // where the spoon's is called otherwise
};
constexpr Subject Subjects[] = {
    {1, "groger", "Gorger"},
    {2, "rainbow"},
    {3, "swal"},
    {4, "ice"},
    {5, "cake"},
    {8, "CBall"},
    {10, "clover"},
    {11, "pumpkin"},
    {19, "bubble"},
    {21, "pop"},
    {22, "pop"},
    {29, "fish"},
    {31, "doughnut"},
    {33, "lemontree"},
    {34, "lemon"},
    {36, "jewelryCollector"},
    {37, "frozenStar"},
    {39, "largeflower"},
    {46, "cotton"},
    {47, "splitCandy"},
    {48, "poprocks"},
    {49, "nutella"},
    {50, "melted_chocolate"},
    {52, "susliks"},
    {59, "snitch"},
    {65, "popcorn"},
    {88, "cherry_jam"},
    {97, "windmill"},
    {100, "changeface"},
    {Clay, "crystal"},
    {Walls, "Cwall"},
    {Jam, "jam"},
};

// What comes before the subjects: a goal of that type, that item and that floor on the board; 0: doesn't matter.
struct Special {
    int goal, item, floor;
    const char *name;
};

constexpr int Plain = 0; // in a list of types: the plain sample does for those that follow
struct Samples {
    int boosterId;
    std::string prefix;
    std::vector<Special> specials;
    std::vector<int> types; // the first that fits counts
};

const std::vector<Samples> &allSamples() {
    static const std::vector<Samples> all{
        {BoosterBar::SpoonId,
         "spoon_",
         {{0, 57, 0, "bee"},
          {0, 142, 0, ""},
          {0, 39, 0, "largeflower"},
          {34, 33, 0, "lemontree"},
          {22, 19, 0, "bubble"},
          {0, 36, 0, "jewelryCollector"},
          {0, 131, 0, ""},
          {0, 122, 0, ""},
          {0, 0, CloudFloor, "cloud"},
          {0, 0, MeltedChocolateFloor, "melted_chocolate"},
          {0, 0, BiscuitFloor, ""}},
         {131, 128, 122, 111, 102, 105, 100, 88, 65, 59, 97,   48, 47, 49, 50,  39, 142, 37, 29, 36,
          33,  34,  31,  25,  24,  10,  19,  22, 21, 11, Clay, 8,  1,  3,  116, 4,  5,   2,  46, 52}},
        {BoosterBar::CrossBombId,
         "cross_",
         {{0, 57, 0, "bee"},
          {0, 39, 0, "largeflower"},
          {34, 33, 0, "lemontree"},
          {22, 19, 0, "bubble"},
          {0, 36, 0, "jewelryCollector"},
          {0, 0, CloudFloor, "cloud"},
          {0, 0, MeltedChocolateFloor, "melted_chocolate"},
          {0, 0, BiscuitFloor, ""}},
         {122, 111, 102, 105, 100, 65, 59, 97, 48,   47,    88, 49, 50,  39, 37, 29, 33, 34,
          31,  25,  24,  Jam, 10,  19, 22, 21, Clay, Walls, 1,  3,  116, 4,  2,  46, 52}},
        {BoosterBar::StormId,
         "lollipop_",
         {{0, 57, 0, "bee"},
          {22, 19, 0, "bubble"},
          {0, 0, CloudFloor, "cloud"},
          {0, 0, MeltedChocolateFloor, "melted_chocolate"},
          {0, 0, BiscuitFloor, ""}},
         {102,   105, 100, 59, 47, 88, 49, 50, Jam, 10, 19, 22, 21, Clay, 1,  4,  46, 52,
          Plain, 3,   116, 8,  33, 34, 29, 65, 58,  38, 40, 23, 71, 72,   91, 92, 90}},
        {BoosterBar::GloveId, "glove_", {}, {}},
    };
    return all;
}

std::string nameOf(const Samples &samples, std::vector<int>::const_iterator type) {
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
    const auto samples = std::ranges::find(allSamples(), boosterId, &Samples::boosterId);
    if (!board || samples == allSamples().end()) return "";
    const std::string subject = chooseSubject(*samples, *board);
    return samples->prefix + (subject.empty() ? "jelly" : subject) + ".json";
}
