/*
 * Sends a bomb to a chosen cell and strikes that cell's row and column. findLines collects the
 * points, and the rest builds on it: getAffectedPoints reduces them to distinct cells, onTraverse
 * links their tiles to the centre in the dispose chain, and use does the damage. playAnimation
 * picks the start and the curve of the flight, and flyBomb runs it. Both return its length in
 * seconds, while use returns how long the effects last.
 */
#include "Boosters/CrossBombGamePower.h"

#include "App/ItemCodes.h"
#include "App/PowerModel.h"
#include "App/SoundModel.h"
#include "App/Utils.h"
#include "Board/Board.h"
#include "Board/JamDecoration.h"
#include "Board/LevelStage.h"
#include "Engine/AnimationManager.h"
#include "Engine/MotionActions.h"
#include "Engine/Show.h"
#include "Items/DemoBoard.h"
#include "Items/DisposeNearItem.h"
#include "Items/DropAbleAndNearByItem.h"
#include "Items/LargeItem.h"
#include "Match/DisposeChainModel.h"
#include "Scene/BoosterBar.h"
#include "Tiles/BoostItem.h"
#include "Tiles/Cells/LineBoostTile.h"
#include "Tiles/GridEdge.h"
#include "platform/app/Director.h"

#include <algorithm>

namespace {

constexpr float FlightTime = 1, FadeTime = 0.1f, ShortestEffect = 1;
constexpr int Spared[] = {62, 128}, HitOnEveryCellType = 152;

AffectedPoints findLines(Vec2 cell) {
    AffectedPoints points;
    Vec2 ends[4] = {NoCell, NoCell, NoCell, NoCell};
    BoostItem::addRowToAffectPoints(points, cell, ends[0], ends[1], {});
    BoostItem::addColumnToAffectPoints(points, cell, ends[2], ends[3], {});
    return points;
}

float spreadJam(const AffectedPoints &points) {
    float longest = 0;
    // Needs the points themselves, because the jam flag is lost once they are reduced to cells.
    // The result is the longest of the spreading times, or 0 if no jam spreads.
    for (const AffectedPoint &point : points)
        if (point.spreadJam && JamDecoration::canSpreadJamOnPosition(point.cell))
            longest = std::max(longest, Board::instance()->addJamDecoration(int(point.cell.x), int(point.cell.y), 0));
    return longest;
}

void breakWalls(const std::vector<Vec2> &cells) {
    const Board *board = Board::instance();
    std::vector<Vec2> onMap;
    for (Vec2 cell : cells) onMap.push_back(board->windowToMap(cell));
    // References keep each wall alive until the loop is over, even if striking one takes it off
    // the board.
    std::vector<RefPtr<GridEdge>> walls;
    for (GridEdge *wall : board->getGridEdgesBetweenTiles(onMap, false)) walls.emplace_back(wall);
    for (const auto &wall : walls) wall->onSpecialDisposed();
}

} // namespace

bool CrossBombGamePower::init() { return BaseGamePower::init(BoosterBar::CrossBombId); }

bool CrossBombGamePower::canUsePowerOnItem(const BaseItem *item) const {
    const auto *large = dynamic_cast<const LargeItem *>(item);
    return item && item->getType() != MirrorType && !(large && large->getIsCoveredByTopFirecracker());
}

std::vector<Vec2> CrossBombGamePower::getAffectedPoints(Vec2 cell) {
    std::vector<Vec2> cells;
    // Only the first mention of a cell is kept, so the order of findLines survives and a cell
    // found in both lines is struck once.
    for (const AffectedPoint &point : findLines(cell))
        if (std::ranges::find(cells, point.cell) == cells.end()) cells.push_back(point.cell);
    return cells;
}

void CrossBombGamePower::onTraverse(Vec2 centre) {
    DisposeChainModel *chain = DisposeChainModel::getInstance();
    chain->setAsVisited(centre);
    for (Vec2 cell : getAffectedPoints(centre)) {
        // The centre is already marked as visited and is passed over here, so it is not chained to
        // itself.
        BaseTile *tile = cell == centre ? nullptr : Board::instance()->getTile(cell);
        if (!tile) continue;
        chain->addChain(centre, cell);
        tile->onTraverse(this);
    }
}

float CrossBombGamePower::playAnimation(const BaseItem &item, bool freeUse) {
    Node *scene = LevelStage::instance().getNode();
    const Size screen = Director::instance().getWinSize();
    Vec2 from = getBeginPoint();
    // A start point that was set serves a single flight. The next one starts from the icon again,
    // or from the screen corner if it is free.
    setBeginPoint(NoCell);
    if (from == NoCell)
        from = freeUse ? Vec2(screen.width, screen.height) : getIconWorldPosition(); // a gift from above
    const Vec2 to = LevelStage::inScene(&item, Vec2(CellSize, CellSize) / 2);
    // Besides its end, the curve has a point 200 to the left of the start and one 80 below the
    // target, at the smaller x of the two ends. From x 600 to x 300 these lie at x 400 and x 300.
    return flyBomb(scene, from, {to, {from.x - 200, from.y}, {std::min(from.x, to.x), to.y - 80}}, FlightTime);
}

float CrossBombGamePower::flyBomb(Node *parent, Vec2 from, const BezierPath &path, float seconds) {
    const GamePowerData *power = PowerModel::instance()->getGamePowerData(BoosterBar::CrossBombId);
    Sprite *bomb = power ? addPicture(parent, power->getResouceName(), from, 50) : nullptr;
    // Without a picture the time stays the same, so whatever waits for the bomb keeps its timing.
    if (!bomb) return seconds + FadeTime;
    // Used as a share of the flight: at 0.4 of a one-second flight the bomb grows to 1.2 for 0.4
    // seconds, then shrinks to 0.3 over the other 0.6.
    const float turn = AnimationManager::getLeftBezierPoint(from.x, path);
    bomb->setScale(0.3f);
    bomb->runAction(act::sequence(
        {act::together({BezierEase::create(seconds, turn, path),
                        act::sequence({act::scaleTo(turn * seconds, 1.2f), act::scaleTo((1 - turn) * seconds, 0.3f)})}),
         act::fadeOut(FadeTime), act::removeSelf()}));
    return seconds + FadeTime;
}

void CrossBombGamePower::leaveOutLargeItems(std::vector<Vec2> &cells, DemoBoard *board) {
    // The cells returned here are looked at once more, and those whose item counts every hit go
    // back to the end of the list.
    for (Vec2 cell : LargeItem::removeInvalidDisposePoints(cells, false, board)) {
        const BaseItem *item = board ? board->getItem(cell) : Board::instance()->getItem(cell);
        if (item && item->getType() == HitOnEveryCellType) cells.push_back(cell);
    }
}

float CrossBombGamePower::use(BaseItem &, Vec2 centre) {
    const Board *board = Board::instance();
    std::vector<Vec2> cells = getAffectedPoints(centre);
    float longest = std::max({ShortestEffect, spreadJam(findLines(centre)),
                              DisposeNearItem::tryToBreakNearItem(cells, NearDisposeType::Near),
                              DropAbleAndNearByItem::tryToBreakNearItem(cells, NearDisposeType::Near)});
    breakWalls(cells);
    // Comes after the walls and the neighbouring items, which work from the full cross. Only the
    // direct hits below use the shortened list.
    leaveOutLargeItems(cells, nullptr);
    for (Vec2 cell : cells) {
        // The reference keeps the tile valid while it is being disposed of.
        const RefPtr<BaseTile> tile = board->getTile(cell);
        const BaseItem *item = tile ? tile->getItem() : nullptr;
        if (item && !isOneOf(Spared, item->getType())) longest = std::max(longest, tile->onSpecialDisposed(nullptr));
    }
    CrossBoostTile::runDisposeAnimation(centre, CrossBoostTile::AllArms, 0);
    SoundModel::instance()->playEffectWithMinDurationLimit(getSoundEffectName(), 100);
    // Lasts at least as long as the chain from this centre: a chain number of 3 gives no less than
    // 3.1 seconds.
    return std::max(longest, float(DisposeChainModel::getInstance()->getStormChainNum(centre)) + 0.1f);
}
