/*
 * Wears a candy bottle down hit by hit and, on the last hit, sends candies hopping over the board
 * to turn plain pieces into bombs. The item code doubles as the damage counter: shocked lowers it,
 * while updateContent and getSpecialDisposedDuration read it. On the break, playJumpToTarget takes
 * its routes from getJumpPos and puts the later work on ItemDisposeHelper timers, which must keep
 * step with the pictures of showCandy. Aimed pieces stay locked in DropLockItemManager until their
 * candy lands.
 */
#include "Blockers/Dormant/PopRocksItem.h"

#include "App/SoundModel.h"
#include "App/Utils.h"
#include "Blockers/Dormant/PopRocksBombItem.h"
#include "Board/Board.h"
#include "Board/BoardStateMachine.h"
#include "Board/LevelStage.h"
#include "Engine/MotionActions.h"
#include "Engine/Show.h"
#include "Items/NormalItem.h"
#include "Level/BoardPlayModel.h"
#include "Level/RandomGenerator.h"
#include "Level/WeightedPick.h"
#include "Match/DropLockItemManager.h"
#include "Match/ItemDisposeHelper.h"
#include "Tiles/BaseTile.h"
#include "platform/action/Actions.h"
#include "platform/skeleton/Armature.h"

#include <algorithm>

namespace {

// The order matters: the values run from 561 to 564, a hit subtracts one, and the looks are
// indexed from CrackedTwice.
enum Stage { Empty = 561, CrackedTwice, CrackedOnce, Whole };
constexpr float HitTime = 0.2f, BreakTime = 1.3176471f, FlightToGoal = 1.1176471f, HopTime = 0.5f;

void playSound(const char *file, bool onLevelBoard) {
    if (onLevelBoard) SoundModel::instance()->playEffect(file);
}

// Looks at the cell afresh, since the piece aimed at may have changed during the flight. Anything
// but a resting plain piece is left alone. A stable board is first set to dropping, then the bomb
// takes over the piece's code and count.
void makeBomb(Vec2 cell) {
    Board *board = Board::instance();
    const RefPtr<NormalItem> piece = board ? dynamic_cast<NormalItem *>(board->getItem(cell)) : nullptr;
    if (!piece || piece->isFalling()) return;
    if (board->getStateMachine()->getCurState() == StateStable) board->getStateMachine()->setState(StateDrop);
    PopRocksBombItem *bomb = PopRocksBombItem::create();
    bomb->setNormalItem(piece->getItemCode(), piece->getAccNum());
    board->changeItem(int(cell.x), int(cell.y), bomb);
}

// The candy is added at once but stays hidden until the bottle has burst. Each hop lasts HopTime,
// the same step that the bomb timers use, so a change to one must reach the other.
void showCandy(Vec2 from, const PopRocksItem::Path &path) {
    const Board *board = Board::instance();
    Sprite *candy = addPicture(LevelStage::instance().getNode(), "material_1.png", from, 200);
    if (!candy || !board) return;
    fitWidth(candy, 44.4f);
    candy->setVisible(false);
    std::vector<Action *> steps{act::wait(BreakTime), act::show()};
    for (Vec2 cell : path) steps.push_back(act::jumpTo(HopTime, LevelStage::inScene(board, cellCentre(cell)), 80, 1));
    steps.push_back(act::removeSelf());
    candy->runAction(act::sequence(steps));
}

} // namespace

void PopRocksItem::build() {
    Armature::addFile("Item/popRockCandy/jinpingcandy.ExportJson");
    bottle_ = Armature::create("jinpingcandy");
    if (!bottle_) return;
    bottle_->setScale(0.385f);
    bottle_->setPosition({CellSize / 2, CellSize / 2});
    addChild(bottle_);
}

// The base class must accept the code first, because updateContent picks the look from itemCode_.
bool PopRocksItem::reset(int code) {
    if (!BaseItem::reset(code)) return false;
    setStormShockItem();
    updateContent();
    return true;
}

void PopRocksItem::updateContent() {
    constexpr const char *Looks[] = {"first_2", "first_1", "first_4_1"};
    // 562 plays the first look, 563 the second and 564 the third. Empty falls outside the range
    // and keeps the picture as it is.
    if (bottle_ && itemCode_ >= CrackedTwice && itemCode_ <= Whole)
        bottle_->play(Looks[itemCode_ - CrackedTwice], true);
}

// Answers for the hit still to come, so it has to agree with what shocked will return: a whole
// bottle gives 0.2 s, one cracked twice gives the full BreakTime.
float PopRocksItem::getSpecialDisposedDuration() {
    return itemCode_ == CrackedOnce || itemCode_ == Whole ? HitTime : BreakTime;
}

float PopRocksItem::onSpecialDisposedForGuideBoard(DemoBoard *demo) {
    if (demo) shocked(false);
    return 0;
}

// Three hits lead from 564 to 561. Once the code is Empty the range check turns further hits away,
// so a bottle that is still bursting can't break twice or count twice for the goal.
float PopRocksItem::shocked(bool onLevelBoard) {
    if (!tile_ || itemCode_ < CrackedTwice || itemCode_ > Whole) return 0;
    if (onLevelBoard) addScoreForSpecialItem(this);
    if (bottle_) bottle_->runAction(Shake::create(HitTime, 5, 5, 0.1f));
    if (itemCode_ > CrackedTwice) {
        playSound(itemCode_ == Whole ? "Music/Effect/pop_en.mp3" : "Music/Effect/pop_wow.mp3", onLevelBoard);
        --itemCode_;
        updateContent();
        return HitTime;
    }
    itemCode_ = Empty;
    // Keeps the tile and not the bottle. This runs at about 1.12 s, which is 0.2 s before the
    // bottle leaves the board.
    if (onLevelBoard)
        ItemDisposeHelper::getInstance()->insert(
            FlightToGoal, [tile = tile_] { LevelStage::collect(tile, TargetData::Item, Empty, 1); });
    return playJumpToTarget(onLevelBoard);
}

float PopRocksItem::playJumpToTarget(bool onLevelBoard) {
    const Board *board = Board::instance();
    ItemDisposeHelper *later = ItemDisposeHelper::getInstance();
    // The routes are chosen once, here, so the pictures and the timers share the same cells.
    for (const Path &path : board ? getJumpPos() : std::vector<Path>()) {
        showCandy(LevelStage::inScene(board, cellCentre(tile_->getPoint())), path);
        for (std::size_t i = 0; i < path.size(); ++i) {
            const RefPtr<BaseItem> aimedAt = board->getItem(path[i]);
            // The lock makes getJumpPos pass over this piece, so another bottle that breaks
            // meanwhile picks different ones. It is held by item, not by cell, hence aimedAt is
            // kept for the unlocking even if the cell has a new item by then.
            DropLockItemManager::getInstance()->addLockItem(aimedAt);
            // The first cell is reached at BreakTime + 0.5 s and the third at BreakTime + 1.5 s,
            // about 2.82 s. The returned time covers the burst alone, not these hops.
            later->insert(BreakTime + HopTime * float(i + 1), [aimedAt, cell = path[i]] {
                makeBomb(cell);
                DropLockItemManager::getInstance()->removeLockItem(aimedAt);
            });
        }
    }
    if (bottle_) bottle_->play("first_3");
    playSound("Music/Effect/pop_square_explort.mp3", onLevelBoard);
    // The bottle has to leave before the drop is asked for, or its cell would still be taken. The
    // captured reference keeps it alive until then.
    later->insert(BreakTime, [self = RefPtr<PopRocksItem>(this)] {
        self->leaveBoard(0);
        if (Board *here = Board::instance()) here->tryToDrop(0, self->tile_->getPoint());
    });
    return BreakTime;
}

// Candidates are unlocked plain pieces with a positive weight in the rule. They are sorted by
// distance and cut into bands, and each path takes up to one cell from each band. With three
// paths, three well-filled bands and 7 bombs in total, the paths get 3, 3 and 1 cells.
std::vector<PopRocksItem::Path> PopRocksItem::getJumpPos() const {
    const PopRocksRule *rule = BoardPlayModel::instance()->getPopRocksRule();
    const Board *board = Board::instance();
    std::vector<Path> paths;
    if (!rule || !board || !tile_) return paths;
    std::vector<PopRocksPosData> pieces;
    for (Vec2 cell : WindowCells) {
        BaseItem *item = board->getItem(cell);
        const int weight = rule->getPointWeight(int(cell.x), int(cell.y));
        if (item && item->getType() == PieceType && weight > 0 && !DropLockItemManager::getInstance()->isLockItem(item))
            pieces.emplace_back(cell, weight);
    }
    // Squared distance gives the same order as distance without a root; the stable sort keeps
    // equally distant cells in board order.
    std::ranges::stable_sort(pieces, {}, [own = tile_->getPoint()](const PopRocksPosData &piece) {
        const Vec2 way = piece.getPoint() - own;
        return way.x * way.x + way.y * way.y;
    });
    auto bands = splitPartsByDistance(pieces);
    int bombs = rule->getTotalBombNum();
    for (int i = 0; i < rule->getGroupNum() && bombs > 0; ++i) {
        Path path;
        for (auto &band : bands)
            if (Vec2 cell; bombs > 0 && selectOneThenErase(band, cell)) {
                path.push_back(cell);
                --bombs;
            }
        // Bands may run dry before the groups do; an empty path would only launch a candy with
        // nowhere to hop.
        if (!path.empty()) paths.push_back(path);
    }
    return paths;
}

// Expects pieces sorted by distance. Sizes differ by at most one, with the surplus going to the
// nearer bands: 11 pieces in 3 bands make 4, 4 and 3, and 2 pieces make 1, 1 and 0. With a count
// of 0 the loop is skipped, so nothing is divided by zero.
std::vector<std::vector<PopRocksPosData>>
PopRocksItem::splitPartsByDistance(const std::vector<PopRocksPosData> &sorted) {
    const PopRocksRule *rule = BoardPlayModel::instance()->getPopRocksRule();
    const std::size_t count = rule ? std::size_t(std::max(0, rule->getBombNumInOneGroup())) : 0;
    std::vector<std::vector<PopRocksPosData>> bands(count);
    auto next = sorted.begin();
    for (std::size_t i = 0; i < count; ++i) {
        const auto end = next + std::ptrdiff_t(sorted.size() / count + (i < sorted.size() % count));
        bands[i].assign(next, end);
        next = end;
    }
    return bands;
}

// The chosen piece is erased from its band, so one bottle can't aim at the same cell twice. On
// false, for an empty band or a failed draw, cell is left unchanged.
bool PopRocksItem::selectOneThenErase(std::vector<PopRocksPosData> &band, Vec2 &cell) {
    const int picked =
        band.size() == 1 ? 0 : pickByWeight(band, [](const PopRocksPosData &piece) { return piece.getWeight(); });
    if (band.empty() || picked < 0) return false;
    cell = band[std::size_t(picked)].getPoint();
    band.erase(band.begin() + picked);
    return true;
}
