// A boost's life: it fires, merges, counts, and leaves.

#include "Tiles/BoostItem.h"

#include "App/ItemTypes.h"
#include "App/SoundModel.h"
#include "Board/Board.h"
#include "Board/LevelStage.h"
#include "Level/TargetData.h"
#include "Level/WinConditionManager.h"
#include "Match/ItemDisposeHelper.h"
#include "Match/Match3Helper.h"
#include "Tiles/BaseBottomElement.h"
#include "Tiles/BaseTile.h"
#include "Tiles/BoostLooks.h"
#include "Tiles/BoostTable.h"
#include "platform/action/Actions.h"

namespace {

constexpr float MergeTime = 0.2f, TakeOffDelay = 0.01f, WideCrossRest = 0.55f;

struct Pair {
    int a, b, result;
};
// Each pair stands here once; mergeToNewBoostItem tries it both ways round, so the order of a and
// b doesn't matter.
constexpr Pair Pairs[] = {
    {PlaneBoost, PlaneBoost, TwoPlanes},
    {RowBoost, PlaneBoost, PlaneWithRow},
    {ColumnBoost, PlaneBoost, PlaneWithColumn},
    {BombBoost, PlaneBoost, PlaneWithBomb},
    {RowBoost, BombBoost, LineWithBomb},
    {ColumnBoost, BombBoost, LineWithBomb},
    {BombBoost, BombBoost, TwoBombs},
    {RowBoost, RowBoost, TwoLines},
    {ColumnBoost, ColumnBoost, TwoLines},
    {RowBoost, ColumnBoost, TwoLines},
    {RowBoost, RainbowBoost, RainbowWithLine},
    {ColumnBoost, RainbowBoost, RainbowWithLine},
    {PlaneBoost, RainbowBoost, RainbowWithPlane},
    {BombBoost, RainbowBoost, RainbowWithBomb},
    {RainbowBoost, RainbowBoost, TwoRainbows},
};

bool isBoost(const BaseItem *item) { return item && item->getType() == BoostItemType; }

bool standsOn(const BaseItem &item, const BaseTile *tile) { return tile && tile->getItem() == &item; }

} // namespace

BoostItem::BoostItem() = default;

BoostItem::~BoostItem() = default;

BoostItem *BoostItem::create(int code) { return createRef<BoostItem>(code); }

// The time grows with the number of cells hit, so fire() asks for it only after getAffectedPoints
// has filled them in. After a merge the row is that of the pair.
float BoostItem::getSpecialDisposedDuration() {
    if (stormAnimationOver_) return 0; // its cell needn't stay closed longer than those it clears
    const BoostRow &row = boostRow(itemCode_);
    return row.duration + row.perCell * float(affectedPoints_.size());
}

bool BoostItem::isStormBoost() const { return boostRow(itemCode_).kind == BoostKind::Storm; }

// Gives the duration from fire(), or 0 if nothing goes off: it has fired before, is still being
// created, is held by a storm, or no longer stands on its cell.
float BoostItem::bomb() {
    if (bombed_) touched_ = false;
    if (bombed_ || creating_ || getStormLocked() || !standsOnCell()) return 0;
    // fire() can take the boost off its tile, which may hold the last reference to it.
    const RefPtr<BoostItem> alive = this;
    const float wait = fire();
    swampedItem_ = nullptr;
    return wait;
}

float BoostItem::fire() {
    const Board *board = Board::instance();
    if (!board) return 0;
    // Set before anything else is touched, so a bomb() that comes back here during the firing ends
    // at its guard.
    bombed_ = true;
    ownLock_ = lockByBoost();
    stopStandAnimation();
    closeCloud();
    const Vec2 cell = tile_->getPoint();
    // Once set it stays set, and onDisposedOthers hands it on to the hits.
    carriesJam_ = carriesJam_ || board->getJamDecoration(cell) || board->getDelayJamDecoration(cell) ||
                  board->getJamDecoration(swapCell_);

    // Of two boosts the one that the player moved takes the other in, whichever fires first.
    if (const RefPtr<BaseItem> partner = swampedItem_; isBoost(partner)) {
        // This one gives up its own hits: no cells are worked out and startDispose isn't queued.
        if (!isDestPos_) return mergeInto(*partner);
        // Comes before getAffectedPoints, so that cells, duration and goals below are those of the
        // pair.
        mergeToNewBoostItem();
        partner->onSpecialDisposed(nullptr);
    } else if (partner && standsOn(*partner, partner->getTile())) {
        // A plain partner that still stands on its tile may have a match of its own there. Only a
        // pattern above LineOfThree marks the cell.
        const Vec2 partnerCell = partner->getTile()->getPoint();
        const MatchPattern *match = Match3Helper::getPossiblePattern(partnerCell, false);
        if (match && match->getPattern() > LineOfThree) newBoostPos_ = partnerCell;
    }

    getAffectedPoints();
    lockDropForAffectPoints(affectedPoints_);
    ownCell_ = std::make_unique<DropLock>(cell);
    tryToCollect();
    addScoreForSpecialItem(this);
    playItemDisposingAnimation();

    const float duration = getSpecialDisposedDuration();
    const BoostKind kind = boostRow(itemCode_).kind;
    // A storm's hits wait for its turn in the queue, so none of the steps below are taken for it
    // here.
    if (kind == BoostKind::Storm) {
        queueStorm();
        return duration;
    }
    // The two neighbours on the line itself: left and right of a row boost, above and below a
    // column boost.
    if (itemCode_ == RowBoost || itemCode_ == ColumnBoost) {
        const Vec2 along = itemCode_ == RowBoost ? ToRight : Below;
        ItemDisposeHelper::getInstance()->nearByDisposeItemAfterSomeTime(
            duration, cell, PointGroup({cell - along, cell + along}), NearDisposeType::Blast);
    }
    // Whatever lay on the cells; it must be set before onDisposedOthers reads it.
    if (itemCode_ == JamCross) carriesJam_ = true;
    getDisposeOrder(affectedPoints_, itemCode_, cell);
    onDisposedGridEdges(affectedPoints_, itemCode_, lineAnimations_);
    onDisposedOthers(duration, affectedPoints_, carriesJam_, false);

    // By the board's queue, not as an action: what else the piece shows would change its turn among others.
    // The planes are in the air before the board hears that they have left the ground.
    ItemDisposeHelper::getInstance()->insert(
        duration + TakeOffDelay, [self = RefPtr<BoostItem>(this),
                                  starting = kind == BoostKind::Plane ? startingPlanes_.hold() : nullptr]() mutable {
            self->startDispose();
            starting.reset();
        });
    return duration;
}

// Slides onto the other one and is gone.
float BoostItem::mergeInto(BaseItem &partner) {
    Board *board = Board::instance();
    const Vec2 cell = tile_->getPoint();
    const BaseTile *target = partner.getTile();
    // Off the tile first, so that the cell is free when tryToDrop comes to it. finishFiring isn't
    // queued on this path, so the drop has to be started here.
    tile_->attachItem(nullptr);
    if (target) playMergeAnimation(cellCorner(target->getPoint()) - getPosition()); // it may stand there already
    runAction(act::sequence({act::wait(target ? MergeTime : 0), act::removeSelf()}));
    board->tryToDrop(0, cell);
    return target ? MergeTime : 0;
}

// A BombBoost that takes in a RowBoost finds {RowBoost, BombBoost} by the second test and becomes
// LineWithBomb. A pair that isn't in the table leaves the code as it was.
void BoostItem::mergeToNewBoostItem() {
    if (!swampedItem_) return;
    const int other = swampedItem_->getItemCode();
    for (const Pair &pair : Pairs) {
        if (!(pair.a == itemCode_ && pair.b == other) && !(pair.a == other && pair.b == itemCode_)) continue;
        itemCode_ = pair.result;
        showPair();
        // itemCode_ has changed by now, and further rows would be compared with the new code.
        return;
    }
}

void BoostItem::startDispose() {
    // The boost may have lost its cell during the wait; then its floor and effects are skipped.
    if (!standsOnCell()) return finishFiring();
    for (const auto &floor : tile_->getBareFloor()) floor->onDisposed(nullptr);
    playDisposeEffects();
    if (boostRow(itemCode_).kind == BoostKind::Plane) setOffPlanes();
    // A second wait on top of the one in fire(): a LineWithBomb leaves after twice its duration
    // plus 0.01 + 0.55 s. With stormAnimationOver_ set the duration counts as 0.
    const float rest = getSpecialDisposedDuration() + (itemCode_ == LineWithBomb ? WideCrossRest : 0);
    ItemDisposeHelper::getInstance()->insert(rest, [self = RefPtr<BoostItem>(this)] { self->finishFiring(); });
    SoundModel::instance()->playEffectWithMinDurationLimit("Music/Effect/bigBoxBreak.mp3", 100);
}

void BoostItem::finishFiring() {
    const RefPtr<BoostItem> alive = this;
    leaveBoard(0);
    // Let go before tryToDrop, or the cell would still be locked when the drop is tried.
    ownCell_ = nullptr;
    if (Board *board = tile_ ? Board::instance() : nullptr) board->tryToDrop(0, tile_->getPoint());
}

// A goal for any boost goes first: if it counts this one, the goals of the row are not tried.
// Otherwise both are, each on its own. A code of 0 is no goal.
void BoostItem::tryToCollect() {
    const BoostRow &row = boostRow(itemCode_);
    const auto collect = [this](int code, int count) {
        return code && LevelStage::collectOnTheSpot(*this, code, count);
    };
    if (collect(AnyBoostGoal, row.boosts)) return;
    collect(row.goal, row.goalCount);
    collect(row.secondGoal, 1);
}
