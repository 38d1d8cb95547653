/*
 * Turns a booster id or a streak id into a gift and brings that gift onto the board. Two tables
 * give the known ids a kind and a code. Gifts other than moves need a cell: findCell picks a
 * fitting one at random, and bringTo then adds the moves, swaps the item or swaps the tile.
 * findCell changes nothing on the board, so cells already meant for other gifts must be passed in
 * `taken`, or two gifts could land on one cell.
 */
#include "Boosters/StartGift.h"

#include "App/ItemCodes.h"
#include "Board/Board.h"
#include "Board/Cells.h"
#include "Board/ItemPool.h"
#include "Board/TilePool.h"
#include "Items/BaseItem.h"
#include "Level/BoardPlayModel.h"
#include "Level/RandomGenerator.h"
#include "Level/WinConditionManager.h"
#include "Scene/GameLayer.h"
#include "Scene/GameStepBoard.h"
#include "Tiles/BaseTile.h"
#include "Tiles/BoostCodes.h"
#include "Tiles/Cells/BoostTile.h"
#include "platform/base/Clock.h"

#include <algorithm>
#include <map>

namespace {

using Gifts = std::map<int, StartGift>;

const Gifts Boosters = {
    {1, {StartGift::Cell, CrossTile}},   {2, {StartGift::Cell, StormTile}},
    {3, {StartGift::Moves, 3}},          {5, {StartGift::Moves, 1}},
    {7, {StartGift::Cell, RowTile}},     {8, {StartGift::Cell, ColumnTile}},
    {10, {StartGift::Item, RowBoost}},   {11, {StartGift::Item, ColumnBoost}},
    {12, {StartGift::Item, BombBoost}},  {13, {StartGift::Item, RainbowBoost}},
    {15, {StartGift::Item, PlaneBoost}},
};
// An id has its own meaning in each table: 3 is three moves as a booster but a column cell as a
// streak gift.
const Gifts Streak = {
    {2, {StartGift::Cell, RowTile}},      {3, {StartGift::Cell, ColumnTile}},
    {4, {StartGift::Cell, CrossTile}},    {5, {StartGift::Cell, StormTile}},
    {6, {StartGift::Moves, 1}},           {7, {StartGift::Moves, 2}},
    {8, {StartGift::Moves, 3}},           {9, {StartGift::Moves, 4}},
    {10, {StartGift::Moves, 5}},          {13, {StartGift::Item, RainbowBoost}},
    {14, {StartGift::Item, PlaneBoost}},  {15, {StartGift::Item, RowBoost}},
    {16, {StartGift::Item, ColumnBoost}}, {17, {StartGift::Item, BombBoost}},
    {18, {StartGift::AnyLine}},
};

// An id the table lacks gives a StartGift of kind Nothing, which asks for no cell and which
// bringTo ignores.
StartGift find(const Gifts &gifts, int id) {
    const auto found = gifts.find(id);
    return found == gifts.end() ? StartGift() : found->second;
}

void addMoves(int count) {
    WinConditionManager *goals = WinConditionManager::instance();
    goals->setRestStep(goals->getRestStep() + count);
    GameStepBoard *counter = GameLayer::instance() ? GameLayer::instance()->getStepBoard() : nullptr;
    if (counter) counter->showAddStepAnimation(count);
}

void putCell(Vec2 cell, int code) {
    const int x = int(cell.x), y = int(cell.y);
    // A code whose tile is no BoostTile leaves the cell as it was. onBoostCreated comes after
    // changeTile, so the boost is already on the board when it runs.
    auto *boost = dynamic_cast<BoostTile *>(TilePool::instance()->createTile(x, y, code));
    if (!boost) return;
    Board::instance()->changeTile(x, y, boost);
    boost->onBoostCreated();
}

void putItem(Vec2 cell, int code) {
    Board::instance()->changeItem(int(cell.x), int(cell.y), ItemPool::instance()->createItem(code));
}

} // namespace

StartGift StartGift::ofBooster(int id) { return find(Boosters, id); }
StartGift StartGift::ofStreak(int id) { return find(Streak, id); }

// A plain piece in a plain cell. A firing cell may also lie under something else.
Vec2 StartGift::findCell(const std::vector<Vec2> &taken) const {
    const Board *board = Board::instance();
    if (!board || !needsCell()) return NoCell;
    std::vector<Vec2> pieces, others;
    for (const Vec2 cell : WindowCells) {
        const BaseTile *tile = board->getTile(cell);
        if (!tile || tile->getTileType() != 0 || std::ranges::find(taken, cell) != taken.end()) continue;
        const BaseItem *item = tile->getItem();
        // The loop runs over window cells, but the model is asked about map cells. A gift of kind
        // Cell skips this question.
        const Vec2 onMap = board->windowToMap(cell);
        if (kind != Cell && !BoardPlayModel::instance()->checkCanAddBoostItem(int(onMap.x), int(onMap.y))) continue;
        (item && item->getType() == PieceType ? pieces : others).push_back(cell);
    }
    // Only a firing cell may fall back on cells with no plain piece, empty ones included; an item
    // or line gift has just `pieces` to choose from.
    const std::vector<Vec2> &cells = pieces.empty() && kind == Cell ? others : pieces;
    const int chosen = RandomGenerator::getInstance()->randomArrayIndex(int(cells.size()));
    return chosen < 0 ? NoCell : cells[std::size_t(chosen)];
}

void StartGift::bringTo(Vec2 cell) const {
    // Moves come before the checks on board and cell, because findCell gives them NoCell.
    if (kind == Moves) return addMoves(code);
    const Board *board = Board::instance();
    if (!board || !inWindow(cell) || !board->getTile(cell)) return;
    switch (kind) {
    case Item: return putItem(cell, code);
    case AnyLine: return putItem(cell, Dice::next01() > 0.5f ? RowBoost : ColumnBoost);
    case Cell: return putCell(cell, code);
    default: return;
    }
}
