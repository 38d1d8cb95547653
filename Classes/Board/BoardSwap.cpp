/*
 * Swaps two items on the board, finds colour matches and hands them out one at a time for
 * clearing. swapItem changes the tiles' contents at once and moveItem then shows the movement, so
 * the board's data runs ahead of the picture. checkPatterns fills a list from the colour map,
 * getNextDisposedPattern takes from its end, and tryToMatchPattern clears one pattern and returns
 * how long to wait. The last methods pass an event to the window's tiles or items and return the
 * longest time.
 */
#include "Board/Board.h"

#include "App/SoundModel.h"
#include "App/Utils.h"
#include "Board/BoardHooks.h"
#include "Board/BoardStateMachine.h"
#include "Board/LevelStage.h"
#include "Items/DroppableItem.h"
#include "Level/BoardPlayModel.h"
#include "Level/WinConditionManager.h"
#include "Match/Match3Helper.h"
#include "Tiles/BaseTile.h"
#include "Tiles/BoostCodes.h"
#include "platform/action/Actions.h"

namespace {

constexpr int MovedZ = 8;
constexpr float SwapTime = 0.2f, FrontSwell = 1.3f, BackSwell = 0.9f;

// The picture swells and shrinks back while the item moves.
void moveItem(BaseItem *item, Vec2 way, float swell) {
    if (auto *piece = dynamic_cast<DroppableItem *>(item)) piece->clearMyDropStatus(); // it may fall back
    item->onSwapBegin(swell);
    // The swell is relative to the present scale: a picture at 0.5 with swell 1.3 grows to 0.65 in
    // 0.1 s and is back at 0.5 after 0.2 s, as the move ends.
    if (Sprite *content = item->getContentSprite()) {
        const float x = content->getScaleX(), y = content->getScaleY();
        content->runAction(act::sequence({act::easeSineOut(act::scaleTo(SwapTime / 2, x * swell, y * swell)),
                                          act::easeSineIn(act::scaleTo(SwapTime / 2, x, y))}));
    }
    // Read before it is raised, so that the closing call can put it back. The item with the swell
    // above 1 passes over the other.
    const int z = item->getLocalZOrder();
    if (swell > 1) item->setLocalZOrder(MovedZ);
    item->runAction(act::sequence({act::easeSineIn(act::moveBy(SwapTime, way)), act::call([item, z, swell] {
                                       if (swell > 1) item->setLocalZOrder(z);
                                       item->onSwapEnd();
                                   })}));
}

} // namespace

Vec2 Board::getTouchedTilePos(const Touch &touch) const {
    return ordinary2TilePos(convertToNodeSpace(touch.getLocation()), WindowSize, getTileEdgePixel());
}

bool Board::checkValidSwamp(Vec2 source, Vec2 destination) {
    return BoardHooks::any(BoardMoment::SuperItemsReady) || Match3Helper::checkHasPatterns(source, destination);
}

void Board::swapItem(Vec2 source, Vec2 destination, bool) {
    LevelStage &stage = LevelStage::instance();
    if (stage.isTutorialSwap()) stage.setStateTutorial(true);

    BaseTile *from = getTile(source), *to = getTile(destination);
    if (!from || !to) return;
    // These references keep both items alive while they change tiles, whatever the tiles
    // themselves let go of.
    const RefPtr<BaseItem> a = from->getItem(), b = to->getItem();
    // Cell rows count downwards while node y grows upwards, so y is subtracted the other way
    // round: (2, 3) to (2, 4) gives (0, -CellSize), a move down.
    const Vec2 way = Vec2(destination.x - source.x, source.y - destination.y) * CellSize;

    if (!a && !b) return;
    if ((a && !a->canBeSwapped()) || (b && !b->canBeSwapped())) return;
    if (a && b) {
        from->attachItem(b);
        to->attachItem(a);
        moveItem(a, way, FrontSwell);
        // The second of two boosts waits for the first: they merge.
        const bool merge = a->getType() == BoostItemType && b->getType() == BoostItemType;
        // Outside StateUsePower the second boost already belongs to its new tile but gets no move,
        // and so no onSwapBegin or onSwapEnd from here.
        if (!merge || stateMachine_->getCurState() == StateUsePower) moveItem(b, -way, BackSwell);
    } else if (a)
        moveIntoHole(a, from, to, way);
    else
        moveIntoHole(b, to, from, -way);
}

void Board::moveIntoHole(BaseItem *item, BaseTile *from, BaseTile *to, Vec2 way) {
    // The caller's reference keeps the item alive between leaving one tile and joining the other.
    from->setItem(nullptr);
    to->attachItem(item);
    const bool isFiringBoost = item->getType() == BoostItemType && item->getItemCode() != RainbowBoost;
    if (isFiringBoost || Match3Helper::checkHasPatterns(from->getPoint(), to->getPoint()))
        DroppableItem::createNewItemIfNecessary(from);
    moveItem(item, way, FrontSwell);
}

Matrix<int> Board::getItemColorMap() const {
    // -1 marks a cell that takes no part in matching: empty, still falling, or holding something
    // that cannot be disposed.
    Matrix<int> colors(WindowSize, WindowSize, -1);
    for (Vec2 cell : WindowCells) {
        const BaseItem *item = getItem(cell);
        if (item && !item->isFalling() && item->canBeDisposed()) colors.set(int(cell.x), int(cell.y), item->getColor());
    }
    return colors;
}

bool Board::checkPatterns() {
    MatchPatterns found = Match3Helper::getAllMatchPatterns(getItemColorMap());
    currentDisposedPattern_ = nullptr;
    toBeDisposedPatterns_ = std::move(found);
    // Indexes run down to 1 at the end of the list, where patterns are taken from. Three patterns
    // get 3, 2, 1, and the one numbered 1 goes first.
    int index = int(toBeDisposedPatterns_.size());
    for (const auto &pattern : toBeDisposedPatterns_) pattern->setIndexInMatchPatterns(index--);
    return !toBeDisposedPatterns_.empty();
}

void Board::setCurrentDisposedPattern(MatchPattern *pattern) { currentDisposedPattern_ = pattern; }

bool Board::isContainedInMatchPatterns(int x, int y) const {
    for (const auto &pattern : toBeDisposedPatterns_)
        if (pattern->getPointGroup().contain(Vec2(float(x), float(y)))) return true;
    return false;
}

void Board::clearPatterns() {
    toBeDisposedPatterns_.clear();
    ignoredBoostCreationPoints_.clear();
    currentDisposedPattern_ = nullptr;
}

MatchPattern *Board::checkNextDisposedPattern() const {
    return toBeDisposedPatterns_.empty() ? nullptr : toBeDisposedPatterns_.back().get();
}

RefPtr<MatchPattern> Board::getNextDisposedPattern() {
    if (toBeDisposedPatterns_.empty()) return nullptr;
    // Copied before the pop, which drops the list's own reference.
    RefPtr<MatchPattern> pattern = toBeDisposedPatterns_.back();
    toBeDisposedPatterns_.pop_back();
    return pattern;
}

bool Board::tryToMatchPatternByPosition(Vec2 cell) {
    const auto *item = dynamic_cast<DroppableItem *>(getItem(cell));
    if (!item || item->isFalling() || item->getColor() == -1) return false;
    MatchPattern *pattern = Match3Helper::getPossiblePattern(cell, true);
    tryToMatchPattern(pattern);
    // True tells that a pattern was found, even if a board hook held its clearing back.
    return pattern != nullptr;
}

float Board::tryToMatchPattern(MatchPattern *pattern) {
    if (!pattern) return 0;
    const RefPtr<MatchPattern> kept = pattern;
    setCurrentDisposedPattern(pattern);
    // A hook that returns a time above 0 needs the board first: the pattern is left undisposed,
    // the combo does not grow, and the caller gets the time to wait.
    for (BoardMoment moment : {BoardMoment::CrystalsRecolour, BoardMoment::DoublesWork})
        if (const float held = BoardHooks::run(moment); held > 0) {
            setCurrentDisposedPattern(nullptr);
            return held;
        }
    const float wait = pattern->onPatternDisposed();
    WinConditionManager *goals = WinConditionManager::instance();
    // The sound uses the combo count from before this match, so the increase has to come after it.
    SoundModel::instance()->playDisposeEffect(goals->getDisposeCombo(), pattern->getColor());
    goals->setDisposeCombo(goals->getDisposeCombo() + 1);
    return wait;
}

void Board::setUsedPower(bool used) {
    usedPower_ = used;
    powerSpawnCounted_ = false;
}

float Board::usePowerEnd() {
    // Effects of different tiles run side by side, so the wait is the longest and not the sum: 0.4
    // and 0.7 give 0.7.
    float longest = 0;
    for (Vec2 cell : WindowCells)
        if (BaseTile *tile = getTile(cell)) longest = std::max(longest, tile->onUsePowerEnd());
    return longest;
}

float Board::onStepEnd() {
    float longest = 0;
    for (Vec2 cell : WindowCells)
        if (BaseTile *tile = getTile(cell)) longest = std::max(longest, tile->onStepEnd());
    return longest;
}

float Board::onGameStart() {
    float longest = 0;
    for (Vec2 cell : WindowCells)
        if (BaseItem *item = getItem(cell)) longest = std::max(longest, item->onGameStart());
    return longest;
}
