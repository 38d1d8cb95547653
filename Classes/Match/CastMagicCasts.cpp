/*
 * Selects the cells that a level's magic acts on. Cross casts draw at random among the cells that
 * hold the magic's item, chain casts draw one of the longest linked chains that start from such a
 * cell, and normal casts pick for one magic after another a cell whose content may give way to its
 * item. Normal casts also mark their picks in VisitedFlagManager, so they influence later choices
 * that read those flags. Without a board the casts return nothing.
 */
#include "Match/CastMagicHelper.h"

#include "App/ItemCodes.h"
#include "Board/Board.h"
#include "Items/BaseItem.h"
#include "Level/BagRule.h"
#include "Level/BoardPlayModel.h"
#include "Level/MagicData.h"
#include "Level/RandomGenerator.h"
#include "Match/VisitedFlagManager.h"
#include "Tiles/BaseTile.h"

#include <algorithm>

// No level defines magic yet.

namespace {

using Chain = std::vector<Vec2>;
constexpr int IcedOffset = 40; // a piece in ice continues a chain of its colour
constexpr Vec2 ChainSteps[] = {{0, 1}, {0, -1}, {1, 0}, {-1, 0}, {1, 1}, {-1, -1}, {1, -1}, {-1, 1}};

std::vector<Vec2> cellsWithCode(const Board &board, int code) {
    std::vector<Vec2> cells;
    for (Vec2 cell : WindowCells)
        if (const BaseItem *item = board.getItem(cell); item && item->getItemCode() == code) cells.push_back(cell);
    return cells;
}

// Every chain of up to `length` cells that can't be made longer.
void getChainCastPath(const Board &board, int code, std::size_t length, const Chain &chain, std::vector<Chain> &found) {
    // The search goes depth first, and each branch extends its own copy of the chain, so sibling
    // branches don't see each other's cells. At full length no neighbour is looked at and the
    // chain is recorded as it stands.
    bool grows = false;
    for (Vec2 step : ChainSteps) {
        const Vec2 next = chain.back() + step;
        const BaseItem *item = chain.size() < length ? board.getItem(next) : nullptr;
        // With code 3 both 3 and 43 continue the chain; the start must be the bare code, as
        // cellsWithCode looks for that alone.
        if (!item || (item->getItemCode() != code && item->getItemCode() != code + IcedOffset)) continue;
        if (std::count(chain.begin(), chain.end(), next)) continue;
        Chain longer = chain;
        longer.push_back(next);
        getChainCastPath(board, code, length, longer, found);
        grows = true;
    }
    if (!grows) found.push_back(chain);
}

bool isCastTarget(const Board &board, Vec2 cell, int code) {
    const int type = itemCode2ItemType(code);
    const BoardPlayModel *level = BoardPlayModel::instance();
    const BaseItem *item = board.getItem(cell), *below = board.getItem(cell + Below);
    if (!item || item->getItemCode() == code || (below && below->getType() == 59)) return false;
    if (item->getType() != PieceType && !(type == BubbleType && item->getType() == SmallItemType)) return false;
    if (level->isSpawnTile(int(cell.x), int(cell.y))) return false;
    if (type == CandyBagType && level->getBagRule() && level->getBagRule()->isCollectionPoint(cell)) return false;
    // A suslik also needs grass: the level's floor map, read in map coordinates, must hold 1 here,
    // with neither melted chocolate nor cherry jam on the cell.
    if (type != SuslikType) return true;
    const auto grass = level->getBottomElements().find(GrassFloor);
    const auto hasFloor = [&](int floor) {
        return board.getBottomElementByBottomType(int(cell.x), int(cell.y), floor) != nullptr;
    };
    return grass != level->getBottomElements().end() && grass->second.at(board.windowToMap(cell)) == 1 &&
           !hasFloor(MeltedChocolateFloor) && !hasFloor(CherryJamFloor);
}

} // namespace

std::vector<Vec2> CastMagicHelper::randomSelectPoint(std::vector<Vec2> cells, int n) {
    std::vector<Vec2> chosen;
    while (int(chosen.size()) < n && !cells.empty()) {
        const int pick = RandomGenerator::getInstance()->randomArrayIndex(int(cells.size()));
        chosen.push_back(cells[std::size_t(pick)]);
        cells.erase(cells.begin() + pick);
    }
    return chosen;
}

std::vector<Vec2> CastMagicHelper::getCrossCastPos(const MagicData &magic) {
    const Board *board = Board::instance();
    if (!board) return {};
    return randomSelectPoint(cellsWithCode(*board, magic.getCode()), magic.getImpactMaxNum());
}

std::vector<Vec2> CastMagicHelper::getChainCastPos(const MagicData &magic) {
    const Board *board = Board::instance();
    // With a length of 0 the search would still record the start as a chain of one, and a negative
    // number would turn into a huge length, so both end here.
    if (!board || magic.getImpactMaxNum() < 1) return {};
    std::vector<Chain> chains;
    for (Vec2 start : cellsWithCode(*board, magic.getCode()))
        getChainCastPath(*board, magic.getCode(), std::size_t(magic.getImpactMaxNum()), {start}, chains);
    if (chains.empty()) return {};
    std::size_t longest = 0;
    for (const Chain &chain : chains) longest = std::max(longest, chain.size());
    std::erase_if(chains, [&](const Chain &chain) { return chain.size() < longest; });
    return chains[std::size_t(RandomGenerator::getInstance()->randomArrayIndex(int(chains.size())))];
}

std::vector<Vec2> CastMagicHelper::getNormalCastPos(const std::vector<MagicData> &magics) {
    const Board *board = Board::instance();
    std::vector<Vec2> chosen;
    if (!board) return chosen;
    for (const MagicData &magic : magics) {
        // Cells on tiles of type 0 are preferred; the others become candidates when there is none
        // of those.
        std::vector<Vec2> normal, others;
        for (Vec2 cell : WindowCells) {
            if (std::count(chosen.begin(), chosen.end(), cell)) continue;
            if (VisitedFlagManager::getInstance()->checkVistedPoint(cell)) continue;
            if (isCastTarget(*board, cell, magic.getCode()))
                (board->getTile(cell)->getTileType() == 0 ? normal : others).push_back(cell);
        }
        std::vector<Vec2> &candidates = normal.empty() ? others : normal;
        const int index =
            BoardPlayModel::instance()->getEmitProbRule().selectOne(magic.getType(), magic.getCode(), candidates);
        // The first magic that finds no cell ends the selection, which keeps cell i of the result
        // with magic i.
        if (index < 0) break;
        chosen.push_back(candidates[std::size_t(index)]);
        VisitedFlagManager::getInstance()->addVistedPoint(chosen.back());
    }
    return chosen;
}
