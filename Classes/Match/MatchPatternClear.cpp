/*
 * Carries out the clearing of one match. onPatternDisposed numbers the pieces for their animation,
 * makes the match the board's current one, announces it to its tiles, spreads jam and shocks the
 * neighbours, and only then disposes of the cells, so the earlier steps still find the items in
 * place. Steps that take time report it, and the longest becomes the wait.
 */
#include "Match/MatchPattern.h"

#include "App/ItemCodes.h"
#include "Board/Board.h"
#include "Board/JamDecoration.h"
#include "Board/LevelStage.h"
#include "Items/NormalItem.h"
#include "Level/BoardPlayModel.h"
#include "Level/WinConditionManager.h"
#include "Match/AbsorbItemHelper.h"
#include "Tiles/BaseTile.h"
#include "Tiles/GridEdge.h"

#include <algorithm>

namespace {

constexpr float ShortestWait = 0.2f;

// Names the match that is being cleared, for tiles and items that ask.
class CurrentPattern {
public:
    // The destructor takes the name back on every way out of the block, the early return included.
    // The RefPtr keeps the board alive until then.
    CurrentPattern(Board &board, MatchPattern *pattern) : board_(&board) { board.setCurrentDisposedPattern(pattern); }
    ~CurrentPattern() { board_->setCurrentDisposedPattern(nullptr); }
    CurrentPattern(const CurrentPattern &) = delete;
    CurrentPattern &operator=(const CurrentPattern &) = delete;

private:
    RefPtr<Board> board_;
};

} // namespace

float MatchPattern::onPatternDisposed() {
    Board *board = Board::instance();
    if (!board) return 0;
    WinConditionManager *goals = WinConditionManager::instance();
    // Clearing may release the last other reference to this match, while its members are still
    // needed at the end.
    const RefPtr<MatchPattern> alive(this);
    if (board->getIsDroppingStarted()) board->setIsIncreasedComboProbabilityEffective(false);
    // Zeroed here and read for the number shown at the end, so it covers this match only.
    goals->setPatternDisposeNum(0);
    setDisposeAnimationInfo();

    float wait = ShortestWait;
    bool hadBoostTile = false;
    {
        const CurrentPattern current(*board, this);
        // Asked for once and shared by all cells, because the call uses up the board's last-move
        // cell.
        const Vec2 keyPoint = getKeyPoint();
        const BaseItem *keyItem = board->getItem(keyPoint);
        boostCreationPoints_ = {keyPoint};
        // A match of super pieces may leave boosts in every cell.
        if (keyItem && keyItem->getColor() == SuperPiece) boostCreationPoints_ = cells_.getPoints();

        for (Vec2 cell : cells_.getPoints()) {
            BaseTile *tile = board->getTile(cell);
            if (!tile) return 0;
            tile->onTraverse(this);
        }
        // Braces evaluate from left to right, so jam is spread before the neighbours are shocked.
        wait = std::max({wait, spreadJam(), shockAdjacentItems()});
        for (Vec2 cell : cells_.getPoints()) {
            BaseTile *tile = board->getTile(cell);
            if (!tile) continue;
            // Read before onDisposed, which may change the tile. One boost in the match is enough
            // to pass -1 as the colour below.
            hadBoostTile = hadBoostTile || tile->isBoostTile();
            if (tile->getTileCode() == ColumnTile || tile->getTileCode() == CrossTile)
                board->markBoostColumn(tile->getMapX());
            if (auto *item = dynamic_cast<DroppableItem *>(tile->getItem())) item->setKeyPoint(keyPoint);
            wait = std::max(wait, tile->onDisposed(this));
        }
        const BoardPlayModel *level = BoardPlayModel::instance();
        // Gets the wait so far and can only lengthen it.
        if (level->hasItemType(PumpkinType) || level->hasItemType(PopcornType))
            wait = std::max(wait, AbsorbItemHelper::resetActiveAbsorbItem(this, wait));
    }
    board->setIgnoredBoostCreationPoints({});
    // Takes the default key point, since getKeyPoint could use up a last-move cell that another
    // match needs.
    LevelStage::instance().runItemNumAppearAnimation(goals->getPatternDisposeNum(), getDefaultKeyPoint(),
                                                     hadBoostTile ? -1 : color_);
    return wait;
}

// One cell with jam gives it to the whole match.
float MatchPattern::spreadJam() const {
    Board *board = Board::instance();
    std::vector<Vec2> open = cells_.getPoints();
    // A cell that can't take jam doesn't count as a source either.
    std::erase_if(open, [](Vec2 cell) { return !JamDecoration::canSpreadJamOnPosition(cell); });
    if (std::none_of(open.begin(), open.end(), [&](Vec2 cell) { return board->getJamDecoration(cell); })) return 0;
    float wait = 0;
    for (Vec2 cell : open) wait = std::max(wait, board->addJamDecoration(int(cell.x), int(cell.y), 0));
    return wait;
}

void MatchPattern::setDisposeAnimationInfo() {
    const Board *board = Board::instance();
    if (!board || containBoostTile()) return;
    std::vector<NormalItem *> pieces;
    for (Vec2 cell : cells_.getPoints())
        if (auto *piece = dynamic_cast<NormalItem *>(board->getItem(cell)); piece && !piece->isFalling())
            pieces.push_back(piece);
    // A second pass, because each piece needs the total: three pieces get the orders 0, 1 and 2,
    // each with the number 3.
    for (std::size_t i = 0; i < pieces.size(); ++i) {
        pieces[i]->setDisposeAnimOrder(int(i));
        pieces[i]->setTogetherDisposeNum(int(pieces.size()));
    }
}

float MatchPattern::shockAdjacentItems() {
    Board *board = Board::instance();
    if (!board) return 0;
    float wait = 0;
    for (Vec2 cell : adjacent_.getPoints())
        for (Vec2 source : shocking_.getPoints()) {
            const Vec2 step = cell - source;
            // Only side neighbours count: a step of (1,0) passes, (1,1) doesn't. An edge between
            // the two cells stops the shock. A cell beside two shocking cells is shocked by both.
            if (std::abs(step.x) + std::abs(step.y) != 1 || board->getEdgeBeside(source, step)) continue;
            if (BaseTile *tile = board->getTile(cell)) wait = std::max(wait, tile->onShocked(this));
        }
    std::vector<Vec2> mapCells;
    // The edges are looked up by map cells, so the window cells are converted first.
    for (Vec2 cell : cells_.getPoints()) mapCells.push_back(board->windowToMap(cell));
    for (GridEdge *edge : board->getGridEdgesBetweenTiles(mapCells, true)) edge->onShocked(nullptr);
    return wait;
}
