#include "Boosters/GuidePowers.h"

#include "App/ItemCodes.h"
#include "App/Utils.h"
#include "Blockers/Layers/ChocolateItem.h"
#include "Boosters/CrossBombGamePower.h"
#include "Boosters/GloveGamePower.h"
#include "Boosters/GuideBoard.h"
#include "Boosters/SpoonGamePower.h"
#include "Boosters/StormGamePower.h"
#include "Items/LargeItem.h"
#include "Scene/BoosterBar.h"
#include "Tiles/Cells/LineBoostTile.h"
#include "platform/action/Actions.h"

#include <algorithm>
#include <iterator>

namespace {

constexpr Vec2 Middle{CellSize / 2, CellSize / 2};
constexpr float FlightTime = 0.5f, LollipopScale = 0.4f;
constexpr int HitOnEveryCellType = 152, ChocolateTurnsInto = 1;

// What a spoon's blow does to the level, but doesn't show here.
constexpr int SpoonStrikes[] = {0,  1,   2,   3,   4,   10,  11,  19,  21,  24,  25,  29, 31, 33,
                                34, 36,  37,  39,  45,  46,  47,  48,  49,  52,  56,  59, 65, 88,
                                97, 100, 102, 104, 105, 111, 116, 122, 128, 131, 142, 143};

// By the board's own actions: they end with it, and with each new round.
template <class Effect> void strikeAfter(GuideBoard &board, float seconds, Effect effect) {
    board.getContentLayer()->runAction(act::sequence({act::wait(seconds), act::call([&board, effect] {
                                                          if (const RefPtr<BaseItem> item =
                                                                  board.getItem(board.getBoardData().getPowerTarget()))
                                                              effect(board, *item);
                                                      })}));
}

BaseItem *targetOf(const GuideBoard &board) { return board.getItem(board.getBoardData().getPowerTarget()); }

template <class Test> std::vector<Vec2> cellsWhere(const GuideBoard &board, Test test) {
    std::vector<Vec2> cells;
    for (int x = 0; x < board.getGuideBoardWidth(); ++x)
        for (int y = 0; y < board.getGuideBoardHeight(); ++y)
            if (const Vec2 cell{float(x), float(y)}; test(cell)) cells.push_back(cell);
    return cells;
}

void strikeCells(GuideBoard &board, const std::vector<Vec2> &cells) {
    for (Vec2 cell : cells)
        if (const RefPtr<BaseItem> item = board.getItem(cell)) item->onSpecialDisposedForGuideBoard(&board);
}

void strikeWithSpoon(GuideBoard &board, BaseItem &item) {
    if (auto *chocolate = dynamic_cast<ChocolateItem *>(&item))
        chocolate->onNearByDispose(ChocolateTurnsInto, false, board.getContentLayer());
    else if (isOneOf(SpoonStrikes, item.getType()))
        item.onSpecialDisposedForGuideBoard(&board);
}

void useSpoon(GuideBoard &board) {
    const BaseItem *item = targetOf(board);
    if (!SpoonGamePower::check(item)) return;
    SpoonGamePower::playSpoon(board.getContentLayer(), *item, item->getPosition());
    strikeAfter(board, SpoonGamePower::StrikeTime, strikeWithSpoon);
}

void burstBomb(GuideBoard &board, BaseItem &item) {
    const Vec2 centre = item.getTile()->getPoint();
    std::vector<Vec2> cells = cellsWhere(board, [=](Vec2 cell) { return cell.x == centre.x || cell.y == centre.y; });
    for (Vec2 cell : LargeItem::removeInvalidDisposePoints(cells, false, &board))
        if (const BaseItem *part = board.getItem(cell); part && part->getType() == HitOnEveryCellType)
            cells.push_back(cell);
    strikeCells(board, cells);
    CrossBoostTile::runDisposeAnimationForGuideBoard(centre, &board);
}

void useBomb(GuideBoard &board) {
    const BaseItem *item = targetOf(board);
    if (!item) return;
    const Vec2 to = item->getPosition() + Middle;
    const BezierPath path{to, {-10, 0}, {0, to.y - 100}};
    strikeAfter(board, CrossBombGamePower::flyBomb(board.getContentLayer(), {}, path, FlightTime), burstBomb);
}

void strikeWithLollipop(GuideBoard &board, BaseItem &item) {
    const int color = StormGamePower::getDisposeColor(item), type = item.getType();
    const bool ofType = StormGamePower::isSpecialStormDisposeItemType(type);
    if (color == -1 && !ofType) return;
    strikeCells(board, cellsWhere(board, [&](Vec2 cell) {
                    const BaseItem *other = board.getItem(cell);
                    if (!other) return false;
                    return ofType ? other->getType() == type
                                  : other->getColor() == color || other->waitsForColor(color);
                }));
}

void useLollipop(GuideBoard &board) {
    const BaseItem *item = targetOf(board);
    if (!StormGamePower::check(item)) return;
    StormGamePower::playLollipop(board.getContentLayer(), item->getPosition(), LollipopScale);
    strikeAfter(board, StormGamePower::StrikeTime, strikeWithLollipop);
}

void useGlove(GuideBoard &board) {
    const Vec2 first = board.getBoardData().getPowerTarget(), second = first + Vec2(1, 0);
    const BaseItem *a = board.getItem(first), *b = board.getItem(second);
    if (!a || !b) return;
    GloveGamePower::showHand(board.getContentLayer(), a->getPosition() + Middle, b->getPosition() + Middle);
    strikeAfter(board, GloveGamePower::GrabTime,
                [first, second](GuideBoard &shown, BaseItem &) { shown.swapItem(first, second); });
}

constexpr GuidePower Powers[] = {
    {BoosterBar::SpoonId, "spoon_jelly.json", useSpoon},
    {BoosterBar::CrossBombId, "cross_jelly.json", useBomb},
    {BoosterBar::StormId, "lollipop_jelly.json", useLollipop},
    {BoosterBar::GloveId, "glove_jelly.json", useGlove},
};

} // namespace

const GuidePower *guidePowerOf(int boosterId) {
    const auto *found = std::ranges::find(Powers, boosterId, &GuidePower::id);
    return found == std::end(Powers) ? nullptr : found;
}
