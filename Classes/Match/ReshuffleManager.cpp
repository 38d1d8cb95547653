/*
 * Mixes the movable pieces until no match lies ready and a move exists. reshuffleBoard notes the
 * tiles and their items, tries random mixing, then builds a near match on purpose, and either
 * shows the result through shuffle or puts everything back through restoreToInitial. tiles_ and
 * starting_ run side by side by index, so tiles_ must stay as it is until one of those two has
 * run. userCrossPower is a separate way on: it fires a free bomb, preferably at a tile of the last
 * reshuffle.
 */
#include "Match/ReshuffleManager.h"

#include "App/GameTextModel.h"
#include "App/ItemCodes.h"
#include "App/Utils.h"
#include "Board/Board.h"
#include "Board/BoardPieces.h"
#include "Board/ItemPool.h"
#include "Board/LevelStage.h"
#include "Engine/PopupMessage.h"
#include "Items/NormalItem.h"
#include "Level/BoardPlayModel.h"
#include "Level/RandomGenerator.h"
#include "Level/WinConditionManager.h"
#include "Match/Match3Helper.h"
#include "Match/MatchFindOne.h"
#include "Tiles/Floor/WaferItem.h"
#include "platform/action/Actions.h"

#include <algorithm>
#include <map>
#include <utility>

namespace {

constexpr int RandomPasses = 20, RemovalPasses = 20, ManualTries = 10, ConversionPasses = 2;
constexpr int MostBombs = 20; // in a row: trees, for one, change without an end
constexpr int FixedCode = 1000, ShuffleRuleType = 100;
constexpr int FlightZ = 180;

bool takesPart(Vec2 cell) {
    const BaseItem *item = Board::instance()->getItem(cell);
    return item && ReshuffleManager::isAllowReshuffleItemCode(item->getItemCode()) &&
           !BoardPlayModel::instance()->isForbidReshufflePoint(cell);
}

// One of the list by a draw, or null when it is empty.
template <class T> const T *draw(const std::vector<T> &list) {
    // The result points into the list, so the list must outlive it.
    return list.empty() ? nullptr : &list[std::size_t(RandomGenerator::getInstance()->getRand()) % list.size()];
}

bool hasMove() { return MatchFindOne::instance()->findDisposed().exists(); }

// The cell of a match that gives its piece away.
Vec2 cellToMove(const MatchPattern &pattern) {
    const std::vector<Vec2> &cells = pattern.getPointGroup().getPoints();
    if (const Vec2 key = pattern.getDefaultKeyPoint(); takesPart(key)) return key;
    const auto found = std::find_if(cells.begin(), cells.end(), takesPart);
    return found == cells.end() ? cells.back() : *found;
}

// All that a bomb can bring on. Pieces are alike: others come in for them, which alone helps nobody.
std::vector<int> readObstacles(const Board &board) {
    // One flat list of numbers that userCrossPower compares as a whole: equal lists mean that
    // nothing recorded here has changed since the last bomb.
    std::vector<int> facts;
    for (const TargetData &goal : WinConditionManager::instance()->getTargets()) facts.push_back(goal.getNumber());
    for (Vec2 cell : WindowCells) {
        const BaseTile *tile = board.getTile(cell);
        if (!tile) continue;
        const BaseItem *item = tile->getItem();
        const ClayPiece *clay = board.getClayItem(int(cell.x), int(cell.y));
        facts.push_back(!item ? NoItem : item->getType() == PieceType ? 0 : item->getItemCode());
        facts.push_back(item ? item->getHitsTaken() : 0);
        facts.push_back(clay ? clay->getClayLevel() : 0);
        facts.push_back(board.getJamDecoration(cell) != nullptr);
        // Right and below are enough: an edge between two cells is read from the left or upper
        // one.
        for (Vec2 side : {ToRight, Below}) facts.push_back(board.getEdgeBeside(cell, side) != nullptr);
        for (const BaseBottomElement *floor : tile->getBottomElements(false)) {
            const auto *wafer = dynamic_cast<const WaferItem *>(floor);
            facts.push_back(wafer ? wafer->getWaferLevel() : floor->getBottomElementCode());
        }
    }
    return facts;
}

// A picture of the piece swings out, flies and swings in.
void fly(Sprite *picture, Vec2 start, Vec2 end) {
    const float distance = end.distance(start);
    if (distance == 0) {
        // Without a distance there is no direction to swing in, and the division below would be by
        // zero. The wait of 1 equals the whole flight, 0.15 + 0.025 + 0.65 + 0.025 + 0.15.
        picture->runAction(act::sequence({act::wait(1), act::removeSelf()}));
        return;
    }
    // Scaled to a length of 25: on the way from (0,0) to (100,0) the picture backs off to (-25,0),
    // overshoots to (125,0) and settles at (100,0).
    const Vec2 swing = (end - start) * (25 / distance);
    const auto move = [](float duration, Vec2 to) { return act::easeInOut(act::moveTo(duration, to), 2); };
    picture->runAction(act::sequence({move(0.15f, start - swing), act::wait(0.025f), move(0.65f, end + swing),
                                      act::wait(0.025f), move(0.15f, end), act::removeSelf()}));
}

} // namespace

// Gives cells that, once filled with one colour, are a single swap away from a match: the line
// without one gap, and a normal cell beside that gap. For the line (0,0), (1,0), (2,0) with the
// gap at (0,0) and (0,1) beside it, the result is (0,1), (1,0), (2,0); swapping (0,1) with (0,0)
// completes the line. Empty when a cell of the line isn't normal or no gap has a normal cell
// beside it.
std::vector<Vec2> ReshuffleManager::getFitSwapPoints(const std::vector<Vec2> &line, const CellSet &normal) {
    const CellSet ordered(line.begin(), line.end());
    const auto isNormal = [&](Vec2 cell) { return normal.count(cell) != 0; };
    if (!std::all_of(line.begin(), line.end(), isNormal)) return {};
    for (Vec2 gap : ordered)
        for (Vec2 step : {ToLeft, ToRight, Below, Above}) {
            const Vec2 beside = gap + step;
            if (!isNormal(beside) || ordered.count(beside)) continue;
            std::vector<Vec2> region{beside};
            std::copy_if(ordered.begin(), ordered.end(), std::back_inserter(region),
                         [&](Vec2 cell) { return cell != gap; });
            return region;
        }
    return {};
}

bool ReshuffleManager::isAllowReshuffleItemCode(int itemCode) {
    return itemCode != FixedCode && hasTrait(itemCode2ItemType(itemCode), Shuffles);
}

std::vector<RefPtr<BaseTile>> ReshuffleManager::getNormalTiles() {
    Tiles tiles;
    if (const Board *board = Board::instance())
        for (Vec2 cell : WindowCells)
            if (takesPart(cell)) tiles.emplace_back(board->getTile(cell));
    return tiles;
}

bool ReshuffleManager::reshuffleBoard() {
    Board *board = Board::instance();
    if (!board) return false;
    board->stopPrompt();
    board->stopWrapAnimation();
    conversions_.clear();
    tiles_ = getNormalTiles();
    starting_.clear();
    for (const auto &tile : tiles_) starting_.emplace_back(tile->getItem());

    bool done = reshuffleBoardRandom();
    // Each try draws its own region, so one failure doesn't doom the next.
    for (int i = 0; i < ManualTries && !done; ++i) done = reshuffleBoardManually();
    if (done)
        shuffle();
    else
        restoreToInitial();
    return done;
}

void ReshuffleManager::shuffle() {
    Board *board = Board::instance();
    if (!board) return;
    // Recoloured pieces join the board only now that the result is final, and the pieces they
    // stand in for leave it.
    for (const Conversion &conversion : conversions_) {
        board->addChild(conversion.created);
        conversion.replaced->removeFromParent();
    }
    conversions_.clear();
    starting_.clear();
    playShuffleAnimation();
    WinConditionManager *goals = WinConditionManager::instance();
    goals->setShuffleCount(goals->getShuffleCount() + 1);
}

void ReshuffleManager::restoreToInitial() {
    // Undoes swaps and recolouring at once, since starting_ holds the items from before both.
    for (std::size_t i = 0; i < starting_.size(); ++i) tiles_[i]->attachItem(starting_[i]);
    conversions_.clear();
    starting_.clear();
}

void ReshuffleManager::swapItem(BaseTile *a, BaseTile *b) {
    // The reference keeps this item alive while neither tile holds it.
    const RefPtr<BaseItem> item = a->getItem();
    a->attachItem(b->getItem());
    b->attachItem(item);
}

bool ReshuffleManager::getShuffleRuleTypeWithTile(const BaseTile *tile) {
    return tile && tile->getItem() && tile->getItem()->getType() == ShuffleRuleType;
}

bool ReshuffleManager::reshuffleBoardRandom() {
    for (int pass = 0; pass < RandomPasses; ++pass) {
        for (const auto &tile : tiles_) {
            Tiles others = tiles_;
            std::erase(others, tile);
            if (const auto *other = draw(others)) swapItem(tile, *other);
        }
        if (removeMatchPatterns() && hasMove()) return true;
    }
    return false;
}

bool ReshuffleManager::removeMatchPatterns() {
    const Board *board = Board::instance();
    if (!board) return false;
    // A swap can make new matches, so the board is read again after each round. Passes 0 to 19
    // swap; if the reading in pass 20 still shows a match, the attempt has failed.
    for (int pass = 0;; ++pass) {
        const MatchPatterns patterns = Match3Helper::getAllMatchPatterns(board->getItemColorMap());
        if (patterns.empty()) return true;
        if (pass == RemovalPasses || tiles_.empty()) return false;
        for (const auto &pattern : patterns) {
            BaseTile *tile = board->getTile(cellToMove(*pattern));
            // Needed when the tile is the only one that takes part: `others` is then empty and the
            // tile swaps with itself.
            const auto *any = draw(tiles_);
            Tiles others = tiles_;
            std::erase(others, tile);
            const auto *other = draw(others);
            swapItem(tile, other ? *other : *any);
        }
    }
}

std::vector<Vec2> ReshuffleManager::getConnectedRegions() const {
    CellSet normal;
    for (const auto &tile : tiles_) normal.insert(tile->getPoint());
    std::vector<std::vector<Vec2>> regions;
    // Only rightwards and downwards, so each line of three is looked at once, from its left or
    // upper end.
    for (const auto &tile : tiles_)
        for (Vec2 step : {ToRight, Below}) {
            const Vec2 first = tile->getPoint();
            auto region = getFitSwapPoints({first, first + step, first + step * 2}, normal);
            if (!region.empty()) regions.push_back(std::move(region));
        }
    const auto *region = draw(regions);
    return region ? *region : std::vector<Vec2>();
}

bool ReshuffleManager::reshuffleBoardManually() {
    const std::vector<Vec2> region = getConnectedRegions();
    if (region.empty()) return false;
    // Recolouring from a failed try is taken back first, or it would pile up from try to try.
    undoConversions();
    for (int conversions = 0;; ++conversions) {
        std::map<int, Tiles> byColor;
        for (const auto &tile : tiles_) byColor[tile->getColor()].push_back(tile);
        // A region was found, so tiles_ isn't empty and `most` points at a real group.
        const auto most = std::max_element(byColor.begin(), byColor.end(), [](const auto &a, const auto &b) {
            return a.second.size() < b.second.size();
        });
        if (most->second.size() >= region.size())
            return std::any_of(byColor.begin(), byColor.end(), [&](const auto &group) {
                return group.second.size() >= region.size() && fillRegion(region, group.second);
            });
        // No colour has enough pieces: recolour to the commonest one and count again, at most
        // twice.
        if (conversions == ConversionPasses || !convertTo(most->first)) return false;
    }
}

bool ReshuffleManager::fillRegion(const std::vector<Vec2> &region, const Tiles &group) {
    const Board *board = Board::instance();
    std::vector<BaseTile *> gaps, givers;
    for (Vec2 cell : region)
        if (BaseTile *tile = board->getTile(cell); !std::count(group.begin(), group.end(), tile)) gaps.push_back(tile);
    for (const auto &tile : group)
        if (!std::count(region.begin(), region.end(), tile->getPoint())) givers.push_back(tile);
    // The givers suffice because the group is no smaller than the region: with a group of 5 that
    // has 1 tile among the 3 cells, 2 gaps meet 4 givers.
    for (std::size_t i = 0; i < gaps.size(); ++i) swapItem(gaps[i], givers[i]);
    // Breaking up matches may move the region's pieces again, so a move is looked for only
    // afterwards.
    return removeMatchPatterns() && hasMove();
}

// False when nothing could be recoloured.
bool ReshuffleManager::convertTo(int color) {
    bool any = false;
    for (const auto &tile : tiles_) {
        const RefPtr<BaseItem> old = tile->getItem();
        if (old->getColor() == color || !dynamic_cast<NormalItem *>(old.get())) continue;
        BaseItem *piece = ItemPool::instance()->createItem(color);
        if (!piece) return false;
        // playShuffleAnimation starts the flight from the item's position, so the new piece takes
        // over the old one's.
        piece->setPosition(old->getPosition());
        tile->attachItem(piece);
        conversions_.push_back({piece, old});
        any = true;
    }
    return any;
}

void ReshuffleManager::undoConversions() {
    // Swaps may have carried the new piece elsewhere, so the old one goes to the tile that holds
    // the new one now.
    for (const Conversion &conversion : conversions_)
        if (BaseTile *tile = conversion.created->getTile(); tile && tile->getItem() == conversion.created)
            tile->attachItem(conversion.replaced);
    conversions_.clear();
}

void ReshuffleManager::playShuffleAnimation() const {
    const Board *board = Board::instance();
    if (!board) return;
    Node *stage = LevelStage::instance().getNode();
    const Vec2 middle{CellSize / 2, CellSize / 2};
    for (const auto &tile : tiles_) {
        BaseItem *item = tile->getItem();
        if (!item || !isAllowReshuffleItemCode(item->getItemCode())) continue;
        const Vec2 start = item->getPosition(), end = cellCorner(tile->getPoint());
        // The item itself jumps to its cell at once and is hidden while a picture flies; without a
        // usable picture it simply appears there.
        item->setPosition(end);
        Sprite *picture = stage ? Sprite::create(BaseItem::getResouceName(item->getItemCode())) : nullptr;
        if (!picture || picture->getContentSize().width <= 0) continue;
        item->setVisible(false);
        item->runAction(act::sequence({act::wait(getTotalReshuffleDuration()), act::show()}));
        // The picture hangs on the stage and not on the board, so the board's scale has to be
        // multiplied in.
        picture->setScale(CellSize / picture->getContentSize().width * board->getScale());
        picture->setPosition(board->convertToWorldSpace(start + middle));
        stage->addChild(picture, FlightZ);
        fly(picture, picture->getPosition(), board->convertToWorldSpace(end + middle));
    }
}

bool ReshuffleManager::userCrossPower() {
    const Board *board = Board::instance();
    if (!board) return false;
    std::vector<Vec2> all, preferred;
    for (Vec2 cell : WindowCells) {
        if (!board->getItem(cell)) continue;
        all.push_back(cell);
        if (std::count(tiles_.begin(), tiles_.end(), board->getTile(cell))) preferred.push_back(cell);
    }
    if (const int move = WinConditionManager::instance()->getRealStep(); std::exchange(lastMove_, move) != move)
        forgetCrossPower();
    std::vector<int> obstacles = readObstacles(*board);
    // Either the last bomb changed nothing or 20 went off in a row, so no further one is fired in
    // this call.
    if (obstacles == beforeBomb_ || bombs_ == MostBombs) {
        beforeBomb_ = std::move(obstacles); // what the player's boosters change may bring on more
        bombs_ = 0;
        return false;
    }
    const Vec2 *target = draw(preferred.empty() ? all : preferred);
    // A bomb that wasn't launched leaves beforeBomb_ and bombs_ as they were, so it doesn't count
    // towards the limit.
    if (!target || !LevelStage::instance().useFreeCrossPower(*target)) return false;
    beforeBomb_ = std::move(obstacles);
    ++bombs_;
    PopupMessage::show(GameTextModel::instance()->getText("free_use_cross_power_shuffle"));
    return true;
}
