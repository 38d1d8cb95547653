/*
 * Lays jam on the board and answers where it lies, where it may spread from and which cells to
 * pass over. Each decoration is entered in two matrices, one by window cell and one by map cell,
 * and setJamDecoration keeps them in step. The getters hide jam under certain tiles, whereas
 * addJamDecoration reads the window matrix directly. Jam that is due later is marked in
 * delayJamFlags_, and the mark is cleared when addJamDecoration runs for that cell.
 */
#include "Board/Board.h"

#include "App/ItemCodes.h"
#include "Board/JamDecoration.h"
#include "Board/LevelStage.h"
#include "Items/BaseItem.h"
#include "Level/BoardPlayModel.h"
#include "Level/ParseScore.h"
#include "Level/TargetData.h"
#include "Level/WinConditionManager.h"
#include "Match/ItemDisposeHelper.h"
#include "Tiles/BaseBottomElement.h"
#include "Tiles/BaseTile.h"

namespace {

constexpr int FullDyePools[] = {10000, 10001}, HalfDyePool = 10004;
constexpr float AddTime = 0.2f;

// A cell without a tile counts as hidden, so a jam returned by a getter also proves that its tile
// exists. isValidJamSourcePos relies on this.
bool hidesJam(const BaseTile *tile) {
    return !tile || tile->getBottomElementByBottomType(RailwayFloor) || tile->getFlipY();
}

} // namespace

JamDecoration *Board::getJamDecoration(int x, int y) const {
    return hidesJam(getTile(x, y)) ? nullptr : jamDecorations_.at(x, y);
}

JamDecoration *Board::getJamDecoration(Vec2 cell) const {
    return hidesJam(getTile(cell)) ? nullptr : jamDecorations_.at(cell);
}

JamDecoration *Board::getMapJamDecoration(int mapX, int mapY) const {
    return hidesJam(getMapTile(mapX, mapY)) ? nullptr : mapJamDecorations_.at(mapX, mapY);
}

JamDecoration *Board::getMapJamDecoration(Vec2 mapCell) const {
    return hidesJam(getMapTile(mapCell)) ? nullptr : mapJamDecorations_.at(mapCell);
}

// Changes the matrices only; adding the node to the board is left to the caller. With offsets 4
// and 1, window cell (2, 3) is also written to map cell (6, 4).
void Board::setJamDecoration(int x, int y, JamDecoration *jam) {
    if (!inWindow(x, y)) return;
    jamDecorations_.set(x, y, jam);
    mapJamDecorations_.set(x + tileOffsetH_, y + tileOffsetV_, jam);
}

// Returns the time to wait for the new jam, or 0 if none was laid.
float Board::addJamDecoration(int x, int y, int burstKind) {
    BaseTile *tile = getTile(x, y);
    delayJamFlags_.set(x, y, false); // also when refused: boosts read the mark as jam on its way
    // The matrix is read directly because getJamDecoration would report hidden jam as missing, and
    // a second one would be laid over it.
    if (!tile || jamDecorations_.at(x, y)) return 0;
    if (!JamDecoration::canAddJamDecoration(x, y) || tile->getBottomElementByBottomType(PlateFloor)) return 0;

    const Vec2 centre = cellCentre(tile->getPoint());
    // A negative result means that no goal wants this jam; it is laid all the same.
    const int goal = WinConditionManager::instance()->matchTarget(TargetData::Jam, 1, 1, 0);
    if (goal >= 0) LevelStage::instance().collectJam(goal, convertToWorldSpace(centre));

    JamDecoration *jam = JamDecoration::create();
    jam->setPosition(centre);
    addChild(jam);
    if (ParseScore *score = BoardPlayModel::instance()->getScoreParser()) score->handlerSpecialItem(jam);
    // Entered before updateContent, so that the tile can already find its jam when it refreshes.
    setJamDecoration(x, y, jam);
    tile->updateContent();
    jam->playJamBurstAnimation(this, burstKind);
    return AddTime;
}

void Board::addJamDecorationWithDelay(Vec2 cell, float delay) {
    if (!inWindow(cell)) return;
    delayJamFlags_.set(int(cell.x), int(cell.y), true);
    ItemDisposeHelper::getInstance()->addJamAfterSomeTime(delay, cell);
}

// Jam that the getter hides cannot be a source. On a bare cell visible jam is enough; under an
// item, either the item's type or the position must allow it.
bool Board::isValidJamSourcePos(Vec2 cell) const {
    if (!getJamDecoration(cell) || getTile(cell)->getTileType() == HoleTileType) return false;
    const BaseItem *item = getItem(cell);
    return !item || JamDecoration::canSpreadJamDecorationWithItemTypeOnTop(item->getType()) ||
           JamDecoration::canSpreadJamOnPosition(cell);
}

bool Board::isIgnorePosForJamDecoration(Vec2 cell) const {
    const BaseTile *tile = getTile(cell);
    if (!tile || tile->getTileType() == HoleTileType) return true;
    auto has = [&](int type) { return tile->getBottomElementByBottomType(type) != nullptr; };
    // A railway or biscuit floor outweighs melted chocolate and plate: a cell with both plate and
    // biscuit passes this test and goes on to the pool.
    if (!has(RailwayFloor) && !has(BiscuitFloor) && (has(MeltedChocolateFloor) || has(PlateFloor))) return true;

    const BaseBottomElement *pool = tile->getBottomElementByBottomType(LidFloor);
    if (!pool) return false;
    const int code = pool->getBottomElementCode();
    if (code == FullDyePools[0] || code == FullDyePools[1]) return true;
    const BaseItem *item = tile->getItem();
    // A pool with the half code is passed over only while an item that lets jam spread stands on
    // it; without an item the cell counts.
    return code == HalfDyePool && item && JamDecoration::canSpreadJamDecorationWithItemTypeOnTop(item->getType());
}
