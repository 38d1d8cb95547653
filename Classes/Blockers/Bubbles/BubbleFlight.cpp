/*
 * Collects the places of gums in one list shared by all boards, then turns it into flights all at
 * once. flyingBubbles2Target takes three bubbles for each gum, chooses free cells and launches one
 * to each; land then wraps the piece that lies there. A bubble that finds no cell or no piece goes
 * into the level's count of unused bubbles, which checkNeedChange2BubbleNormalItem spends when a
 * piece may become a bubble instead. clearFlyingBubbleSet empties the list without a flight.
 */
#include "App/ItemCodes.h"
#include "App/SoundModel.h"
#include "App/Utility.h"
#include "App/Utils.h"
#include "Blockers/Bubbles/BubbleGumItem.h"
#include "Board/Board.h"
#include "Board/BoardStateMachine.h"
#include "Board/ItemPool.h"
#include "Board/LevelStage.h"
#include "Engine/Show.h"
#include "Level/BoardPlayModel.h"
#include "Level/WeightedPick.h"
#include "Level/WinConditionManager.h"
#include "Match/DropLockItemManager.h"
#include "Match/ItemDisposeHelper.h"
#include "Tiles/BaseTile.h"
#include "platform/action/Actions.h"

#include <algorithm>
#include <utility>

namespace {

constexpr int BubblesOfAGum = 3, GumEmitter = 200;
constexpr float AboveGum = 80, Speed = 600, Lift = 100, Afterwards = 0.05f, LookAgain = 0.1f;
constexpr int FlightZ = 350;

std::vector<Vec2> waiting; // where on the board: it may shake until they fly, and their ways decide when they land

void addUnused(int count) {
    BoardPlayModel *level = BoardPlayModel::instance();
    level->setFlyAwayBubbleNum(level->getFlyAwayBubbleNum() + count);
}

bool isFree(const Board &board, Vec2 cell) {
    const DropLockItemManager *locks = DropLockItemManager::getInstance();
    const BaseTile *tile = board.getTile(cell);
    BaseItem *item = tile ? tile->getItem() : nullptr;
    // The tile's mark, set by launch, keeps out cells that another bubble is already flying to.
    return item && item->getType() == PieceType && item->isVisible() && !item->isFalling() &&
           !tile->getSelectedBySpecileItem() && locks->isAllowDrop(cell) && !locks->isLockItem(item);
}

std::vector<Vec2> chooseCells(const Board &board, int count) {
    std::vector<Vec2> cells, chosen;
    std::ranges::copy_if(WindowCells, std::back_inserter(cells), [&](Vec2 cell) { return isFree(board, cell); });
    const EmitProbRule &rule = BoardPlayModel::instance()->getEmitProbRule();
    // The level's own rule has the first say; if it cannot choose, the cells are drawn at random.
    // Fewer cells than asked for may come back, and the caller counts the difference.
    return rule.tryToSelectPoints(0, GumEmitter, cells, count, chosen) ? chosen
                                                                       : RANDOM_SELECT_N(std::move(cells), count);
}

// Wraps what lies there by now; the map may have scrolled, and what still moves is waited for.
void land(const RefPtr<BaseTile> &tile) {
    Board *board = Board::instance();
    const bool isThere = board && board->getTile(tile->getPoint()) == tile.get();
    const BaseItem *piece = isThere ? tile->getItem() : nullptr;
    // Tried again every 0.1 seconds until the piece rests; the mark stays on meanwhile, so no new
    // bubble picks this cell.
    if (piece && (piece->isFalling() || piece->getIsSwapping()))
        return ItemDisposeHelper::getInstance()->insert(LookAgain, [tile] { land(tile); });
    // Cleared whether or not the wrapping succeeds, or the cell would stay closed to later
    // bubbles.
    tile->setSelectedBySpecileItem(false);
    BaseItem *wrapped = piece && piece->getType() == PieceType
                            ? ItemPool::instance()->createItem(piece->getColor() + InBubble)
                            : nullptr;
    if (wrapped)
        board->changeItem(tile->getX(), tile->getY(), wrapped);
    else
        addUnused(1);
}

float launch(const Board &board, Vec2 from, Vec2 cell) {
    const Vec2 end = LevelStage::inScene(&board, cellCorner(cell));
    // The second control point leans outwards, 100 to the left for a cell left of the start and
    // 100 to the right otherwise, so the bubble reaches its cell from the far side.
    const BezierPath path{end, from + Vec2(0, Lift), end + Vec2(end.x < from.x ? -Lift : Lift, Lift)};
    const float time = Utility::getCubicBezierLength(from, path.control1, path.control2, end, 200) / Speed;
    const RefPtr<BaseTile> tile = board.getTile(cell);
    tile->setSelectedBySpecileItem(true);
    // Scheduled apart from the picture but with the same time, so the piece is wrapped even if no
    // picture can be shown. A path of 900 at a speed of 600 takes 1.5 seconds.
    ItemDisposeHelper::getInstance()->insert(time, [tile] { land(tile); });
    SoundModel::instance()->playEffectWithMinDurationLimit("Music/Effect/bubble.mp3", 100);
    if (Sprite *bubble =
            BubbleGumItem::showBubble(LevelStage::instance().getNode(), from, CellSize * board.getScale(), FlightZ))
        bubble->runAction(act::sequence({act::easeInOut(act::bezierTo(time, path), 2.5f), act::removeSelf()}));
    return time + Afterwards;
}

} // namespace

Sprite *BubbleGumItem::showBubble(Node *parent, Vec2 corner, float width, int z) {
    Sprite *bubble = addPicture(parent, getResouceName(BubbleCode), corner, z);
    if (!bubble) return nullptr;
    bubble->setAnchorPoint({0, 0});
    fitWidth(bubble, width);
    return bubble;
}

IntervalAction *BubbleGumItem::getBlowingBubbleAction() {
    return Utility::getFrameAnimate("bubblegum_Blowing_bubbles_%02d.png", 1, 12, 0.03f, 1);
}

void BubbleGumItem::addFlyingBubble(Vec2 gumCorner) { waiting.push_back(gumCorner); }

void BubbleGumItem::clearFlyingBubbleSet() { waiting.clear(); }

float BubbleGumItem::flyingBubbles2Target() {
    // Emptied as it is read, so no place flies twice.
    std::vector<Vec2> starts = std::exchange(waiting, {});
    const Board *board = Board::instance();
    if (starts.empty() || !board) return 0;
    for (Vec2 &start : starts) start = LevelStage::inScene(board, start) + Vec2(0, AboveGum);
    const int count = BubblesOfAGum * int(starts.size());
    const std::vector<Vec2> cells = chooseCells(*board, count);
    // Two gums ask for 6 cells; if 4 are found, 2 bubbles are put by. The first gum then serves
    // cells 3 and 1, the second cells 2 and 0.
    addUnused(count - int(cells.size()));
    float longest = 0;
    for (std::size_t i = 0; i < cells.size(); ++i) // the bubbles take turns, from the last cell on
        longest = std::max(longest, launch(*board, starts[i % starts.size()], cells[cells.size() - 1 - i]));
    // Runs when there are fewer cells than gums: with 1 cell for 3 gums, the second and third each
    // show one bubble that fades where it is.
    for (std::size_t i = cells.size(); i < starts.size(); ++i)
        if (Sprite *spare =
                showBubble(LevelStage::instance().getNode(), starts[i], CellSize * board->getScale(), FlightZ))
            spare->runAction(act::sequence({act::fadeOut(0.2f), act::removeSelf()}));
    return longest;
}

bool BubbleGumItem::checkNeedChange2BubbleNormalItem(int code) {
    constexpr int States[] = {StateDrop, StateDisposeAllPatterns, StateUsePower};
    const Board *board = Board::instance();
    const int left = BoardPlayModel::instance()->getFlyAwayBubbleNum();
    if (!board || left <= 0 || itemCode2ItemType(code) != PieceType ||
        WinConditionManager::instance()->getTargetIndex(TargetData::Item, BubbleCode, true) < 0 ||
        !isOneOf(States, board->getStateMachine()->getCurState()))
        return false;
    // Asking has a price: each true takes one bubble from the count, so call this just for a piece
    // that will then be changed.
    addUnused(-1);
    return true;
}
