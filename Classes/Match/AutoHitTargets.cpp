/*
 * Chooses the cells that automatic hits strike next. getTargetPoints has getTargetOrder score the
 * window, takes the cells proposed by the level's rule first, then one cell for a plane that
 * carries another boost, and fills the rest by random draws from the groups of equal score. A
 * score comes from the level's preferences, else from the goals, else from the general
 * planePriority of what lies in the cell. Chosen cells stay in a shared set and are passed over by
 * later scoring until finishDisposing or clearDisposingPointSet releases them.
 */
#include "Match/AutoHitHelper.h"

#include "App/ItemCodes.h"
#include "Board/Board.h"
#include "Board/JamDecoration.h"
#include "Items/LargeItem.h"
#include "Level/BoardPlayModel.h"
#include "Level/PreferDisposeRule.h"
#include "Level/RandomGenerator.h"
#include "Level/WinConditionManager.h"
#include "Match/DropCheckHelper.h"
#include "Match/MatchPattern.h"
#include "Tiles/BaseBottomElement.h"
#include "Tiles/BaseTile.h"
#include "Tiles/BoostCodes.h"

#include <algorithm>
#include <optional>

namespace {

// Neighbours in the order of the level's preferences lie this far apart in
// isConfigPreferDisposePoint, so a priority below 6 can't lift a later goal over an earlier one.
constexpr int Tiers = 6; // of planePriority
constexpr int JamPriority = 4, WaferPriority = 3, BeePriority = 3, OilPriority = 3;
// Base scores that keep the sources apart: with priorities of a few points, a cell for a level
// preference lands above 400, one for a goal a little above 200 and an ordinary one near zero.
constexpr int LevelPreference = 400, GoalPreference = 200;

constexpr int SnowCode = 12261;

using Goals = std::vector<TargetData>;

CellSet s_disposingPointSet;

int common(int itemType) { return planePriority(itemType); }
bool hasGoal(int type, int code) { return WinConditionManager::instance()->getTargetIndex(type, code, false) >= 0; }

// One cell, as the goals look at it.
struct Spot {
    Spot(const Board &b, int px, int py) : board(b), x(px), y(py), item(b.getItem(px, py)) {}
    const Board &board;
    int x, y;
    const BaseItem *item;

    int type() const { return item ? item->getType() : -1; }
    int code() const { return item ? item->getItemCode() : -1; }
    BaseBottomElement *floor(int bottomType) const { return board.getBottomElementByBottomType(x, y, bottomType); }
    bool canTakeJam() const {
        return JamDecoration::canSpreadJamOnPosition({float(x), float(y)}) && !board.getJamDecoration(x, y);
    }
    bool hasTicket() const {
        const BaseBottomElement *wafer = floor(WaferFloor);
        return wafer && wafer->getTicketID() != 0;
    }
};

// Hitting a piece beside a mirror clears the mirror too; better still when the piece is itself a goal.
int mirrorPriority(const Spot &spot) {
    const WinConditionManager *goals = WinConditionManager::instance();
    int priority = common(itemCode2ItemType(MirrorCode));
    if (hasGoal(TargetData::Item, spot.code())) priority += spot.code() == goals->getMaxRemainTargetCode() ? 2 : 1;
    return priority;
}

bool servesBoostGoal(const Spot &spot, int goalCode) {
    switch (goalCode) {
    case AnyBoostGoal: return spot.type() == BoostItemType;
    case AnyLineGoal: return spot.code() == RowBoost || spot.code() == ColumnBoost;
    case BombBoost:
    case PlaneBoost:
    case RainbowBoost: return spot.code() == goalCode;
    }
    return false;
}

// How much hitting the cell helps an item goal; nothing when it doesn't.
std::optional<int> priorityForItemGoal(const Spot &spot, int code, bool carriesJam, int boostCode) {
    const int type = itemCode2ItemType(code);
    // An empty optional means that the goal isn't served, which differs from a priority of 0: a
    // served goal with 0 still ends the search in isTargetPreferDisposePoint.
    const auto when = [&](bool serves) { return serves ? std::optional<int>(common(type)) : std::nullopt; };
    // A mirror can't be hit itself, as checkCanBeDisposed turns it down, so its goal is served by
    // pieces that lie beside one.
    if (code == MirrorCode)
        return AutoHitHelper::isMirrorItemDisposePoint(spot.x, spot.y) ? std::optional<int>(mirrorPriority(spot))
                                                                       : std::nullopt;
    switch (type) {
    case GingerType: return when(AutoHitHelper::isGingerItemDisposePoint(spot.x, spot.y, boostCode));
    case OrangeType:
    case 104: return when(spot.type() == FruitBasketType); // oranges lie in baskets
    case PieceType: return when(spot.code() == code);
    case BoostItemType: return when(servesBoostGoal(spot, code));
    case BubbleType: return when(spot.type() == BubblePieceType || spot.type() == BubbleGumType);
    // Code 12210 as a goal takes in the items 12211, 12212 and 12213 but not 12210 itself; another
    // code of this type must match exactly.
    case SmoothieType: return when(code == 12210 ? spot.code() > 12210 && spot.code() <= 12213 : spot.code() == code);
    case TicketType: return when(spot.hasTicket() || spot.type() == type);
    case 171:
        if (carriesJam) return when(spot.canTakeJam());
        break;
    }
    return when(spot.item && spot.type() == type);
}

std::optional<int> priorityForGoal(const Spot &spot, const TargetData &goal, bool carriesJam, int boostCode) {
    if (goal.getType() == TargetData::Item) return priorityForItemGoal(spot, goal.getCode(), carriesJam, boostCode);
    if (goal.getType() == TargetData::Jam && carriesJam && spot.canTakeJam()) return JamPriority;
    if (goal.getType() != TargetData::Floor) return std::nullopt;
    const int floor = bottomEle2BottomEleType(goal.getCode());
    if (floor == WaferFloor && spot.floor(floor)) return WaferPriority;
    if (floor == BeeFloor && spot.floor(floor)) return BeePriority;
    if (floor == OilFloor && spot.floor(floor)) return OilPriority;
    return std::nullopt;
}

struct Served {
    int priority, order;
};
// The first goal that the cell serves decides.
std::optional<Served> isTargetPreferDisposePoint(const Spot &spot, const Goals &goals, bool carriesJam, int boostCode) {
    // The order of the list matters: a cell that helps the first and the third goal gets the
    // priority of the first, even if the third's is higher. For the current goals that order is
    // set by the sorting in getValidGameTargets.
    for (const TargetData &goal : goals)
        if (auto priority = priorityForGoal(spot, goal, carriesJam, boostCode))
            return Served{*priority, goal.getPreferDisposeOrder()};
    return std::nullopt;
}

std::optional<int> isConfigPreferDisposePoint(const Spot &spot, bool carriesJam, int boostCode) {
    const PreferDisposeRule *rule = BoardPlayModel::instance()->getPreferDisposeRule();
    if (!rule) return std::nullopt;
    Goals goals;
    rule->loadACombinationOfPreference(goals);
    const auto served = isTargetPreferDisposePoint(spot, goals, carriesJam, boostCode);
    if (!served) return std::nullopt;
    // A goal earlier in the order earns more tiers: with three goals, a cell of priority 4 scores
    // 4 + 6 * (3 - 1) = 16 for order 1 and 4 + 6 * (3 - 2) = 10 for order 2.
    return served->priority + Tiers * (int(goals.size()) - served->order);
}

int isCommonPreferDisposePoint(const Spot &spot, int boostCode) {
    // The test leaves jam out, so a bare cell that is open just because the hit carries jam gets 0
    // here and can enter the candidates through a goal alone, as getTargetOrder drops zeros.
    if (!AutoHitHelper::checkCanBeDisposed(spot.x, spot.y, false)) return 0;
    int priority = 0;
    if (AutoHitHelper::isMirrorItemDisposePoint(spot.x, spot.y)) priority = common(MirrorType);
    if (AutoHitHelper::isGingerItemDisposePoint(spot.x, spot.y, boostCode) || spot.floor(OilFloor) || spot.hasTicket())
        priority = common(GingerType);
    return spot.item ? std::max(priority, common(spot.type())) : priority;
}

int priorityOf(const Spot &spot, const Goals &goals, bool carriesJam, int boostCode) {
    if (auto priority = isConfigPreferDisposePoint(spot, carriesJam, boostCode)) return LevelPreference + *priority;
    if (auto served = isTargetPreferDisposePoint(spot, goals, carriesJam, boostCode))
        return GoalPreference + served->priority;
    return isCommonPreferDisposePoint(spot, boostCode);
}

// Gingerbread first, then jam, then the larger code of different kinds, then what is most left to do.
bool comesFirst(const TargetData &a, const TargetData &b) {
    const auto rank = [](const TargetData &goal) {
        const bool item = goal.getType() == TargetData::Item;
        return item && itemCode2ItemType(goal.getCode()) == GingerType ? 0 : goal.getType() == TargetData::Jam ? 1 : 2;
    };
    if (rank(a) != rank(b)) return rank(a) < rank(b);
    const bool items = a.getType() == TargetData::Item && b.getType() == TargetData::Item;
    // This rule can form a circle with the next one. Take items of different types, neither
    // gingerbread, with codes 20 and 10 and numbers 1 and 9, and a floor goal with number 5: item
    // 20 comes before item 10 by code, item 10 before the floor by 9 > 5, and the floor before
    // item 20 by 5 > 1. std::sort needs a strict weak order and must not be given this function.
    if (items && itemCode2ItemType(a.getCode()) != itemCode2ItemType(b.getCode())) return a.getCode() > b.getCode();
    return a.getNumber() > b.getNumber();
}

// The scores along one way from a cell, up to the first hard cookie.
int sumAlong(const Board &board, const Matrix<int> &scores, Vec2 cell, Vec2 step) {
    int sum = 0;
    for (; inWindow(cell); cell += step) {
        sum += scores.at(cell);
        const BaseItem *item = board.getItem(cell);
        if (item && item->getType() == HardCookieType) break;
    }
    return sum;
}

int sumAround(const Matrix<int> &scores, Vec2 cell) {
    int sum = 0;
    // The area is five by five without its four corners, where |dx * dy| is 2 * 2 = 4, so 21 cells
    // are added.
    for (int dx = -2; dx <= 2; ++dx)
        for (int dy = -2; dy <= 2; ++dy)
            if (std::abs(dx * dy) != 4) sum += scores.at(int(cell.x) + dx, int(cell.y) + dy);
    return sum;
}

} // namespace

std::vector<TargetData> AutoHitHelper::getValidGameTargets() {
    const WinConditionManager *manager = WinConditionManager::instance();
    Goals goals = manager->getTargets();
    // Goals with nothing left are dropped so that they don't attract hits. In play mode 1, or once
    // the level is won, they stay in the list.
    if (BoardPlayModel::instance()->getPlayMode() != 1 && !manager->isWin())
        std::erase_if(goals, [](const TargetData &goal) { return goal.getNumber() == 0; });
    // Insertion, as the order isn't transitive for goals of different kinds.
    for (std::size_t i = 1; i < goals.size(); ++i)
        for (std::size_t j = i; j > 0 && comesFirst(goals[j], goals[j - 1]); --j) std::swap(goals[j], goals[j - 1]);
    return goals;
}

AutoHitHelper::TargetOrder AutoHitHelper::getTargetOrder(bool carriesJam, int boostCode) {
    const Board *board = Board::instance();
    if (!board) return {};
    const Goals goals = getValidGameTargets();
    const MatchPattern *clearing = board->getCurrentDisposedPattern();
    TargetOrder candidates;
    for (Vec2 cell : WindowCells) {
        const Spot spot(*board, int(cell.x), int(cell.y));
        if (clearing && clearing->getPointGroup().contain(cell)) continue;
        if (!checkCanBeDisposed(spot.x, spot.y, carriesJam) || s_disposingPointSet.count(cell)) continue;
        if (const int priority = priorityOf(spot, goals, carriesJam, boostCode)) candidates[priority].push_back(cell);
    }
    return candidates;
}

void AutoHitHelper::getSpecialPlanePoint(std::vector<Vec2> &result, const TargetOrder &candidates, int boostCode) {
    const Board *board = Board::instance();
    if (!board || candidates.empty() || boostCode < PlaneWithRow || boostCode > PlaneWithBomb) return;
    Matrix<int> scores(WindowSize, WindowSize);
    for (const auto &[priority, cells] : candidates)
        for (Vec2 cell : cells) scores.set(int(cell.x), int(cell.y), priority);
    const Vec2 step = boostCode == PlaneWithRow ? ToRight : Below;
    // Starting below zero lets the first cell in even with a sum of 0. For sums 7, 9 and 9 the
    // first cell is thrown out by the second, the third joins it, and the draw is between two.
    int best = -1;
    std::vector<Vec2> bestCells;
    // The landing cell comes from the first group, but the sums count the scores of the other
    // groups too. For a line the way back starts one step before the cell, so the cell itself
    // counts once: with 3 to its left, 5 on it and 4 to its right a row gives 3 + (5 + 4) = 12.
    for (Vec2 cell : candidates.begin()->second) {
        const int sum = boostCode == PlaneWithBomb
                            ? sumAround(scores, cell)
                            : sumAlong(*board, scores, cell - step, -step) + sumAlong(*board, scores, cell, step);
        if (sum > best) bestCells.clear();
        if (sum >= best) bestCells.push_back(cell);
        best = std::max(best, sum);
    }
    const int pick = RandomGenerator::getInstance()->randomArrayIndex(int(bestCells.size()));
    result.push_back(bestCells[std::size_t(pick)]);
}

std::vector<Vec2> AutoHitHelper::getTargetPoints(int count, bool carriesJam, Vec2 from, int boostCode) {
    if (!Board::instance()) return {};
    const std::size_t wanted = std::size_t(std::max(count, 0));
    const TargetOrder candidates = getTargetOrder(carriesJam, boostCode);
    std::vector<Vec2> result;
    if (PreferDisposeRule *rule = BoardPlayModel::instance()->getPreferDisposeRule())
        rule->getPreferDisposePoint(result, count, from);
    if (result.size() < wanted) getSpecialPlanePoint(result, candidates, boostCode);
    // The group is copied, so taking cells out of it leaves candidates as they are. When the last
    // wanted cell is in, removeInvalidDisposePoints may shorten the result, and the loops then go
    // on with the remaining cells and groups; if those run out, fewer than count cells are
    // returned.
    for (auto [priority, cells] : candidates)
        while (!cells.empty() && result.size() < wanted) {
            const int pick = RandomGenerator::getInstance()->randomArrayIndex(int(cells.size()));
            result.push_back(cells[std::size_t(pick)]);
            cells.erase(cells.begin() + pick);
            // An obstacle of several cells is hit once; the pick goes on for the cell that falls out.
            if (result.size() == wanted) LargeItem::removeInvalidDisposePoints(result, false, nullptr);
        }
    s_disposingPointSet.insert(result.begin(), result.end());
    return result;
}

bool AutoHitHelper::isDisposingPoint(Vec2 cell) { return s_disposingPointSet.count(cell); }
void AutoHitHelper::clearDisposingPointSet() { s_disposingPointSet.clear(); }
void AutoHitHelper::finishDisposing(Vec2 cell) { s_disposingPointSet.erase(cell); }

int AutoHitHelper::getPriorityInCommonPriorityList(int itemType) { return planePriority(itemType); }

bool AutoHitHelper::checkCanBeDisposed(int x, int y, bool carriesJam) {
    const Board *board = Board::instance();
    const BaseTile *tile = board ? board->getTile(x, y) : nullptr;
    if (!tile) return false;
    const Spot spot(*board, x, y);
    // An item decides alone, whatever floor or jam the cell has. Mirrors and gingerbread men
    // aren't hit directly; isMirrorItemDisposePoint and isGingerItemDisposePoint find the cells
    // that help them.
    if (spot.item) return spot.type() != MirrorType && spot.type() != GingerType;
    if (spot.floor(OilFloor) && hasGoal(TargetData::Floor, OilCode)) return true;
    if (spot.floor(WaferFloor) && hasGoal(TargetData::Floor, WaferCode)) return true;
    return carriesJam && tile->getTileType() != HoleTileType && !board->getJamDecoration(x, y) &&
           (hasGoal(TargetData::Jam, 1) || hasGoal(TargetData::Item, SnowCode));
}

// Whether the hit lets a gingerbread man fall into the cell.
bool AutoHitHelper::isGingerItemDisposePoint(int x, int y, int boostCode) {
    const Board *board = Board::instance();
    const Vec2 cell{float(x), float(y)};
    // The first test also proves that the board and the tile exist, so both are used below without
    // a check.
    if (!checkCanBeDisposed(x, y, false) || !DropCheckHelper::isStableTile(cell, true)) return false;
    const auto holdsGinger = [](const BaseTile *tile) {
        return tile && tile->getItem() && tile->getItem()->getType() == GingerType;
    };
    const BaseTile *tile = board->getTile(x, y), *feeding = tile->getTopTile();
    if (!tile->getItem() || !holdsGinger(feeding)) return holdsGinger(tile->getDropPortalInTile(true));
    const Vec2 from = board->mapToWindow(feeding->getMapPoint());
    if (!inWindow(from)) return false;
    if (!feeding->checkHasGride(7)) return true;
    // Behind a wall only a boost that also reaches the cell above it helps.
    const bool otherRow = from.y != cell.y, otherColumn = from.x != cell.x;
    // A feeding tile straight above has another row but the same column, so a column plane or a
    // bomb plane reaches it and a row plane doesn't. A diagonal one differs in both and is refused
    // for all boosts.
    if (otherRow == otherColumn) return false;
    return boostCode == PlaneWithBomb || (boostCode == PlaneWithRow && otherColumn) ||
           (boostCode == PlaneWithColumn && otherRow);
}

bool AutoHitHelper::isMirrorItemDisposePoint(int x, int y) {
    const Board *board = Board::instance();
    const BaseItem *piece = board ? board->getItem(x, y) : nullptr;
    return piece && piece->getType() == PieceType &&
           std::any_of(NearOffsets.begin(), NearOffsets.end(), [&](Vec2 step) {
               const BaseItem *item = board->getItem(Vec2(float(x), float(y)) + step);
               return item && item->getItemCode() == MirrorCode;
           });
}

bool AutoHitHelper::isWaferWithTicketPoint(int x, int y) {
    const Board *board = Board::instance();
    return board && Spot(*board, x, y).hasTicket();
}
