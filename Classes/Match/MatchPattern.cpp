/*
 * Builds a match from its cells and answers what boost it leaves and where. init reads the live
 * board to sort out which cells shock their neighbours, and attachPointsIfPossible may enlarge the
 * match later. The adjacent cells are derived from the shocking ones, so these must be up to date
 * before calculateAdjacentPoint runs. The boost comes from a table by kind, its place from the
 * player's last move or else from the shape.
 */
#include "Match/MatchPattern.h"

#include "Board/Board.h"
#include "Items/BaseItem.h"
#include "Items/LargeItem.h"
#include "Level/BoardPlayModel.h"
#include "Level/RandomGenerator.h"
#include "Tiles/BaseTile.h"

#include <algorithm>
#include <iterator>
#include <utility>

namespace {

// By MatchKind: the boost that a match leaves, and the level's switch that turns it off.
struct BoostRow {
    int type;
    const char *effect;
};
// Indexed by kind, so the rows must keep the order of MatchKind; init refuses kinds outside the
// table. Type 0 leaves no boost. Both rows with "four" go off with the same switch.
constexpr BoostRow Boosts[] = {
    {0, ""}, {0, ""}, {22, "four"}, {21, "four"}, {23, "cross"}, {24, "five"}, {25, "rect"},
};

Vec2 middleOf(const std::vector<Vec2> &cells) {
    Vec2 sum;
    for (Vec2 cell : cells) sum += cell;
    const Vec2 middle = cells.empty() ? sum : sum / float(cells.size());
    // Cuts the fraction off: a row from (2,4) to (5,4) averages 3.5 and gives (3,4).
    return {std::trunc(middle.x), std::trunc(middle.y)};
}

bool canShockFrom(Vec2 cell) {
    const BaseItem *item = Board::instance() ? Board::instance()->getItem(cell) : nullptr;
    return item && item->canBeShockOtherItem();
}

} // namespace

MatchPattern *MatchPattern::create(const std::vector<Vec2> &cells, int kind, Vec2 crossing) {
    return createRef<MatchPattern>(cells, kind, crossing);
}

bool MatchPattern::init(const std::vector<Vec2> &cells, int kind, Vec2 crossing) {
    if (kind < LineOfThree || kind > SquareMatch) return false;
    cells_ = PointGroup(cells);
    kind_ = kind;
    crossing_ = crossing;
    updateOrderValue();
    const Board *board = Board::instance();
    std::vector<Vec2> shocking;
    std::copy_if(cells.begin(), cells.end(), std::back_inserter(shocking), canShockFrom);
    shocking_ = PointGroup(std::move(shocking));
    // Provisional: MatchPatternHelper overwrites it when the shape brings a colour of its own.
    // Without a board or an item it stays -1.
    if (const BaseItem *first = board && !cells.empty() ? board->getItem(cells.front()) : nullptr)
        color_ = first->getColor();
    calculateAdjacentPoint();
    return true;
}

void MatchPattern::updateOrderValue() {
    // One above the largest possible value, 81 against 80 for the last cell. The cell (3,2) counts
    // as 3 + 9 * 2 = 21.
    order_ = WindowSize * WindowSize;
    for (Vec2 cell : cells_.getPoints()) order_ = std::min(order_, int(cell.x) + WindowSize * int(cell.y));
}

PointGroup MatchPattern::attachPointsIfPossible(const PointGroup &leftover) {
    // Holds own and leftover cells together before any is tested, so leftovers can complete a line
    // with each other and their order doesn't matter.
    CellBits known;
    for (const PointGroup *group : {&std::as_const(cells_), &leftover})
        for (Vec2 cell : group->getPoints())
            if (inWindow(cell)) known.set(cellAt(cell));
    PointGroup attached;
    for (Vec2 cell : leftover.getPoints())
        if (inWindow(cell) && !cells_.contain(cell) && joinsLine(known, cellAt(cell))) attached.add(cell);
    for (Vec2 cell : attached.getPoints()) {
        cells_.add(cell);
        if (canShockFrom(cell)) shocking_.add(cell);
    }
    updateOrderValue();
    calculateAdjacentPoint();
    return attached;
}

void MatchPattern::calculateAdjacentPoint() {
    const Board *board = Board::instance();
    std::vector<Vec2> adjacent;
    // Leaves out cells that the board counts among its matches, so the result depends on which
    // matches it holds at the time of the call.
    for (Vec2 cell : WindowCells)
        if (shocking_.isAdjacent(cell) && !cells_.contain(cell) &&
            !(board && board->isContainedInMatchPatterns(int(cell.x), int(cell.y))))
            adjacent.push_back(cell);
    adjacent_ = PointGroup(std::move(adjacent));
}

// One clearing hits an obstacle of several cells only once.
void MatchPattern::removeLargeItemExtraShockedPoints() {
    std::vector<Vec2> cells = adjacent_.getPoints();
    LargeItem::removeInvalidDisposePoints(cells, false, nullptr);
    adjacent_ = PointGroup(std::move(cells));
}

int MatchPattern::getBoostType() const {
    const BoostRow &boost = Boosts[kind_];
    return boost.type && BoardPlayModel::instance()->getWhetherDisableEffect(boost.effect) ? 0 : boost.type;
}

int MatchPattern::boostTypeOf(Ref *cause) {
    const auto *pattern = dynamic_cast<MatchPattern *>(cause);
    return pattern ? pattern->getBoostType() : 0;
}

Vec2 MatchPattern::getKeyPoint() const {
    // Worked out even when the last move decides. It may draw a random number, so calling it later
    // would change the sequence of draws.
    const Vec2 own = getDefaultKeyPoint();
    Board *board = Board::instance();
    if (!board) return own;
    // The source of the move goes before its destination. The cell used is reset, so a second call
    // for the same match can give a different one.
    if (const Vec2 source = board->getLastMoveSrcPoint(); cells_.contain(source)) {
        board->setLastMoveSrcPoint(NoCell);
        return source;
    }
    if (const Vec2 destination = board->getLastMoveDestPoint(); cells_.contain(destination)) {
        board->setLastMoveDestPoint(NoCell);
        return destination;
    }
    return own;
}

Vec2 MatchPattern::getDefaultKeyPoint() const {
    const std::vector<Vec2> &cells = cells_.getPoints();
    if (kind_ == CrossMatch) return crossing_;
    if (kind_ == SquareMatch) return cells.empty() ? Vec2(999, 999) : cells.front();
    const Vec2 middle = middleOf(cells);
    // Other lines may have grown by attached cells until their average lies outside them. A random
    // cell then keeps the boost within the match.
    if (kind_ == LineOfThree || cells.empty() || cells_.contain(middle)) return middle;
    return cells[std::size_t(RandomGenerator::getInstance()->randomArrayIndex(cells_.size()))];
}

bool MatchPattern::containBoostTile() const {
    const Board *board = Board::instance();
    return board && std::any_of(cells_.getPoints().begin(), cells_.getPoints().end(), [&](Vec2 cell) {
               const BaseTile *tile = board->getTile(cell);
               return tile && tile->isBoostTile();
           });
}
