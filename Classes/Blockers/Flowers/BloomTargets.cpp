/*
 * Turns a flower's level rules into lists of window cells, reading the board but never changing
 * it. Boosts get a list of cells with a list of elements beside it, matched by index. Hits get one
 * list, gathered by a search that works through the wishes in order and stops once it has enough;
 * random pieces fill the rest.
 */
#include "Blockers/Flowers/BloomTargets.h"

#include "App/ItemCodes.h"
#include "App/ItemTypes.h"
#include "Board/Board.h"
#include "Items/LargeItem.h"
#include "Items/NormalItem.h"
#include "Level/WeightedPick.h"
#include "Level/WinConditionManager.h"
#include "Tiles/BaseTile.h"

#include <algorithm>

namespace {

enum EmitType { RandomCells, RuleCells, PairedCells };

// Needs both a normal tile and a normal item, so empty cells and blockers are never drawn at
// random.
bool hasPiece(const Board &board, Vec2 cell) {
    return dynamic_cast<NormalTile *>(board.getTile(cell)) && dynamic_cast<NormalItem *>(board.getItem(cell));
}

// Looser than hasPiece: an empty cell or another blocker will do, as the boost replaces the tile
// and not the item. Only large flowers are refused.
bool takesBoost(const Board &board, Vec2 cell) {
    const BaseItem *item = board.getItem(cell);
    return dynamic_cast<NormalTile *>(board.getTile(cell)) && !(item && item->getType() == LargeFlowerType);
}

// Returns every fitting piece when there are no more than count, so the result can be shorter than
// asked for.
std::vector<Vec2> getRandomNormalPointsExceptSelected(const Board &board, const std::vector<Vec2> &selected,
                                                      int count) {
    std::vector<Vec2> pieces;
    std::ranges::copy_if(WindowCells, std::back_inserter(pieces), [&](Vec2 cell) {
        return hasPiece(board, cell) && std::ranges::find(selected, cell) == selected.end();
    });
    return count < int(pieces.size()) ? RANDOM_SELECT_N(pieces, count) : pieces;
}

void append(std::vector<Vec2> &cells, const std::vector<Vec2> &more) {
    cells.insert(cells.end(), more.begin(), more.end());
}

// Adds cells until there are enough; a cell that is wanted for two reasons is hit twice.
class Search {
public:
    Search(const Board &board, int wanted) : board_(board), wanted_(std::max(0, wanted)) {}
    const std::vector<Vec2> &cells() const { return cells_; }
    // Can be negative only if cells were added past the limit, which addAll prevents by checking
    // before each one.
    int missing() const { return wanted_ - int(cells_.size()); }

    // True when there are enough.
    bool add(int targetType, int code) {
        switch (targetType) {
        case TargetData::Jam: return addAll([&](Vec2 cell) { return board_.getJamDecoration(cell) != nullptr; });
        case TargetData::Clay:
            return addAll([&](Vec2 cell) { return board_.getClayItem(int(cell.x), int(cell.y)) != nullptr; });
        case TargetData::Item: return addItems(code);
        default: return missing() <= 0;
        }
    }

private:
    // Goes through the window in its fixed order, not at random, so the first fitting cells win.
    // Cells without an item are skipped before the test runs, which is why the tests in addItems
    // may use getItem without a null check.
    template <class Test> bool addAll(Test fits) {
        for (Vec2 cell : WindowCells) {
            if (missing() <= 0) return true;
            if (board_.getItem(cell) && fits(cell)) cells_.push_back(cell);
        }
        return missing() <= 0;
    }

    // Pieces by their colour, all others by their kind.
    bool addItems(int code) {
        const int type = itemCode2ItemType(code);
        if (type == PieceType) return addAll([&](Vec2 cell) { return board_.getItem(cell)->getItemCode() == code; });
        // Still short after the whole window: the list goes through LargeItem's filter before the
        // next wish adds to it, so missing() has to be asked again afterwards.
        if (addAll([&](Vec2 cell) { return board_.getItem(cell)->getType() == type; })) return true;
        LargeItem::removeInvalidDisposePoints(cells_, false, nullptr);
        return false;
    }

    const Board &board_;
    int wanted_;
    std::vector<Vec2> cells_;
};

} // namespace

BloomBoosts findTargetBoosterPoints(const BoosterEmitRule &rule) {
    const Board *board = Board::instance();
    if (!board) return {};
    const int wanted = rule.getBonusNum();
    const BoardElementGenerator &generator = rule.getGenerator();
    BloomBoosts found;
    // These are references into found, so filling them fills the result.
    auto &[cells, elements] = found;
    switch (rule.getEmitType()) {
    case RandomCells:
        // Asks for as many pieces as the window has cells, which means all of them, and draws the
        // wanted number from those.
        cells = RANDOM_SELECT_N(getRandomNormalPointsExceptSelected(*board, {}, WindowSize * WindowSize), wanted);
        elements = generator.generateElements(int(cells.size()));
        break;
    case RuleCells:
        cells = rule.getEmitPoints();
        // Unfit cells go first, so that they don't use up the wanted number. With 5 wanted and 3
        // in the rule, one of them under a large flower, 2 stay and 3 random pieces join them. The
        // elements are made last, to match the final count.
        std::erase_if(cells, [&](Vec2 cell) { return !takesBoost(*board, cell); });
        if (wanted < int(cells.size())) cells = RANDOM_SELECT_N(cells, wanted);
        append(cells, getRandomNormalPointsExceptSelected(*board, cells, wanted - int(cells.size())));
        elements = generator.generateElements(int(cells.size()));
        break;
    case PairedCells:
        // Lists that don't pair up are handed back as they are; the caller sees the different
        // lengths and places no boosts.
        if (rule.getEmitPoints().size() != generator.getAllElements().size())
            return {rule.getEmitPoints(), generator.getAllElements()};
        for (std::size_t i = 0; i < rule.getEmitPoints().size(); ++i)
            if (const Vec2 cell = rule.getEmitPoints()[i]; takesBoost(*board, cell)) {
                // Cell and element are kept or dropped together, or the later pairs would shift
                // against each other.
                cells.push_back(cell);
                elements.push_back(generator.getAllElements()[i]);
            }
        break;
    default: break;
    }
    return found;
}

// Each wish continues the same search, so a cell can be listed again by a later one. The random
// fill leaves out cells already listed, and the result is shorter than the rule's number when
// pieces run out.
std::vector<Vec2> getTargetPoints(const LargeFlowerRule &rule) {
    const Board *board = Board::instance();
    if (!board) return {};
    Search search(*board, rule.getDisposeNum());
    for (const BoardElementData &element : rule.getPreferDisposeItems())
        if (search.add(element.getType(), element.getCode())) return search.cells();
    for (const TargetData &goal : WinConditionManager::instance()->getTargets())
        if (goal.getType() != TargetData::Jam && search.add(goal.getType(), goal.getCode())) return search.cells();
    std::vector<Vec2> cells = search.cells();
    append(cells, getRandomNormalPointsExceptSelected(*board, cells, search.missing()));
    return cells;
}
