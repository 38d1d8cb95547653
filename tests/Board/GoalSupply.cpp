/*
 * Adds up, for each goal, what has been collected and what still lies on the map, so that a test
 * can compare the sums before and after a move. The tables say which codes count for which goal.
 * allGoals turns them into level targets of Many each, and goalSupply relies on that number to
 * tell how much has been collected.
 */
#include "Board/GoalSupply.h"

#include "App/ItemCodes.h"
#include "Blockers/Baskets/FruitBasketItem.h"
#include "Board/Board.h"
#include "Level/BoardPlayModel.h"
#include "Level/WinConditionManager.h"
#include "Tiles/BaseBottomElement.h"
#include "Tiles/BaseTile.h"

namespace {

constexpr int Many = 999, Orange = 108;

// The range includes both ends; units is what one item adds. Code 203 adds 3 to goal 230, code 43
// adds 1 to goal 40.
struct Supply {
    int goal, first, last; // codes of what counts for it
    int units = 1;
};
constexpr Supply Items[] = {
    {20, 21, 23},          {40, 41, 48},          {40, 211, 216},        {101, 101, 101},       {141, 141, 141},
    {230, 201, 206, 3},    {230, 211, 216, 3},    {230, 221, 228},       {250, 251, 252},       {340, 340, 340},
    {430, 431, 437},       {440, 441, 447},       {1122, 1122, 1122},    {1234, 1234, 1234},    {5111, 5111, 5111},
    {7001, 7001, 7999},    {10104, 10104, 10105}, {10130, 10131, 10136}, {10140, 10141, 10146}, {10150, 10151, 10156},
    {10171, 10171, 10173}, {11111, 11111, 11113}, {11200, 11200, 11200}, {12210, 12211, 12213}, {12410, 12411, 12413},
};
constexpr Supply Floors[] = {{540, 540, 540}, {12300, 12301, 12302}};

template <std::size_t Count> void add(std::map<int, int> &supply, const Supply (&rows)[Count], int code) {
    // Goes through all rows without stopping at a match, because ranges overlap: code 212 adds 1
    // to goal 40 and 3 to goal 230.
    for (const Supply &row : rows)
        if (code >= row.first && code <= row.last) supply[row.goal] += row.units;
}

void addItem(std::map<int, int> &supply, const BaseItem &item) {
    const auto *large = dynamic_cast<const LargeItem *>(&item);
    // Parts that point to a main part are skipped, so a large item isn't counted once for each
    // cell.
    if (large && large->getMainPart()) return;
    if (const auto *basket = dynamic_cast<const FruitBasketItem *>(large))
        supply[Orange] += basket->getRemainingCount();
    add(supply, Items, item.getItemCode());
}

} // namespace

std::string allGoals() {
    // A map, since goals such as 40 and 230 have several rows but may be listed only once.
    std::map<int, int> types{{Orange, TargetData::Item}};
    for (const Supply &row : Items) types[row.goal] = TargetData::Item;
    for (const Supply &row : Floors) types[row.goal] = TargetData::Floor;
    std::string text;
    for (const auto &[code, type] : types)
        text += (text.empty() ? "[" : ",") + std::string(R"({"type":)") + std::to_string(type) + R"(,"code":)" +
                std::to_string(code) + R"(,"num":)" + std::to_string(Many) + "}";
    return text + "]";
}

std::map<int, int> goalSupply(const Board &board) {
    std::map<int, int> supply{{BubbleCode, BoardPlayModel::instance()->getFlyAwayBubbleNum()}};
    // A goal at 996 has got 999 - 996 = 3. Each target gets an entry here even at 0, so later sums
    // have the same goals to compare.
    for (const TargetData &goal : WinConditionManager::instance()->getTargets())
        supply[goal.getCode()] += Many - goal.getNumber();
    const Matrix<int> &map = BoardPlayModel::instance()->getTileCodes();
    for (int x = 0; x < map.columns(); ++x)
        for (int y = 0; y < map.rows(); ++y) {
            const BaseTile *tile = board.getMapTile(x, y);
            if (!tile) continue;
            // Items can lie on one another; those underneath count as well.
            for (const BaseItem *item = tile->getItem(); item; item = item->getBottomItem()) addItem(supply, *item);
            for (const BaseBottomElement *floor : tile->getBottomElements(false))
                add(supply, Floors, floor->getBottomElementCode());
        }
    return supply;
}
