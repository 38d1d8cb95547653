#include "Tiles/ColorCells.h"

#include "App/ItemCodes.h"
#include "Board/Board.h"
#include "Items/BaseItem.h"
#include "Match/MatchPattern.h"

#include <algorithm>

namespace {

constexpr int SpareOwnType = 100; // no storm reaches a block

// Colours that stand for a whole item type, but for one code.
struct TypeColor {
    int color, type, exceptCode;
};
constexpr TypeColor TypeColors[] = {{24, 46, 502}, {21, 23, 243}, {22, 23, 243}};

bool hasColor(const BaseItem &item, int color) {
    const auto standsFor = [&](const TypeColor &row) {
        return row.color == color && row.type == item.getType() && row.exceptCode != item.getItemCode();
    };
    return std::ranges::any_of(TypeColors, standsFor) || (item.getType() != BlockType && item.getColor() == color);
}

} // namespace

std::vector<Vec2> findColorCells(int color, Vec2 own, const MatchPattern *match) {
    std::vector<Vec2> cells;
    const Board *board = Board::instance();
    if (!board || color == 0) return cells;
    for (Vec2 cell : WindowCells) {
        const BaseItem *item = board->getItem(cell);
        if (!item || item->isFalling() || item->has(StormImmune)) continue;
        if ((cell == own && item->getType() == SpareOwnType) || (match && match->getPointGroup().contain(cell)))
            continue;
        // The match itself already gives its colour to what stands beside it.
        const bool waits = item->waitsForColor(color) && !(match && match->getPointGroupAdjacent().contain(cell));
        if (hasColor(*item, color) || waits) cells.push_back(cell);
    }
    return cells;
}
