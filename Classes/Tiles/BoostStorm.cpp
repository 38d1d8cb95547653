// Storms: a rainbow sends its beams, waits its turn, and then clears what they reached.

#include "Tiles/BoostItem.h"

#include "App/ItemCodes.h"
#include "App/SoundModel.h"
#include "Board/Board.h"
#include "Board/ItemPool.h"
#include "Board/LevelStage.h"
#include "Items/DroppableItem.h"
#include "Level/BoardPlayModel.h"
#include "Level/TargetData.h"
#include "Level/WinConditionManager.h"
#include "Match/ItemDisposeHelper.h"
#include "Match/SoapBubbleHelper.h"
#include "Tiles/BaseBottomElement.h"
#include "Tiles/BaseTile.h"
#include "Tiles/BoostLooks.h"
#include "platform/skeleton/Skeleton.h"

#include <algorithm>
#include <deque>

namespace {

// ScreenStormTime is when a storm of two rainbows counts as over, and DropDelay is the wait handed
// to the board's drop once a storm has cleared its cells; both are in seconds.
constexpr float ScreenStormTime = 0.9f, DropDelay = 0.5f;

// First in, first out: queueStorm adds at the back and disposeStormItems takes from the front. The
// references keep a piece alive while it waits, even if the board has let go of it.
std::deque<RefPtr<BoostItem>> &storms() {
    static std::deque<RefPtr<BoostItem>> queue;
    return queue;
}

} // namespace

// True from the moment a storm is queued, even while its beams still fly; ask
// isCurrentStormAnimationOver before clearing.
bool BoostItem::isCurrentStormReady() { return !storms().empty(); }

// Looks at the front storm alone. A short storm queued behind a long one may end first, but it
// still waits until the long one has been taken out.
bool BoostItem::isCurrentStormAnimationOver() { return !storms().empty() && storms().front()->stormAnimationOver_; }

// The beams fly on the board's own clock: whatever becomes of the piece, its storm comes to an end.
void BoostItem::queueStorm() {
    // The callbacks below copy this reference, so the piece outlives its place on the board until
    // the last of them has run.
    const RefPtr<BoostItem> self = this;
    // Kept apart from the tile, because landing, clearing and dropping happen later and work from
    // this point.
    stormOrigin_ = tile_->getPoint();
    storms().push_back(self);
    setVisible(false);

    ItemDisposeHelper *queue = ItemDisposeHelper::getInstance();
    float end = 0;
    if (itemCode_ == TwoRainbows) {
        BoostLooks::playScreenStormAnimation(stormOrigin_);
        end = ScreenStormTime;
    } else {
        const std::vector<StormBeam> beams = planStorm(affectedPoints_, itemCode_, stormOrigin_);
        BoostLooks::playStormAnimation(stormOrigin_, beams, int(affectedPoints_.size()));
        for (const StormBeam &beam : beams) {
            queue->insert(beam.landing(), [self, beam] { self->landBeam(beam); });
            // The storm ends a rest after its latest landing, whatever the order of the beams.
            // Without beams the end stays 0 and the storm finishes at once.
            end = std::max(end, beam.landing() + StormBeam::Rest);
        }
    }
    if (end > 0)
        queue->insert(end, [self] { self->finishStorm(); });
    else
        finishStorm();
}

void BoostItem::finishStorm() {
    // Set before the drop is tried, so that whatever the drop sets going already finds this storm
    // over.
    stormAnimationOver_ = true;
    if (Board *board = Board::instance()) board->tryToDrop(0, stormOrigin_); // which lets the storm have its turn
}

void BoostItem::landBeam(const StormBeam &beam) {
    const Board *board = Board::instance();
    if (!board) return;
    // Only a plain rainbow shocks the pieces it reaches. The mark has to be set before
    // playStormLanding, which reads it to choose between a mere ring and the full lightning.
    if (const RefPtr<BaseItem> item = board->getItem(beam.cell); item && itemCode_ == RainbowBoost) {
        if (item->getType() == PieceType && !item->isFalling()) item->setShockedByStorm(true);
        BoostLooks::playStormLanding(*item);
    }
    if (beam.newCode) changeToBoostItem(beam.cell, beam.newCode);
    SoundModel::instance()->vibrate();
    SoundModel::instance()->playEffectWithMinDurationLimit("Music/Effect/RainbowReached.mp3", 10);
    // Looked up afresh, since changeToBoostItem may have put a new piece here or left the old one
    // alone.
    const RefPtr<BoostItem> boost = dynamic_cast<BoostItem *>(board->getItem(beam.cell));
    if (!boost) return;
    const auto point = std::ranges::find(affectedPoints_, beam.cell, &AffectedPoint::cell);
    if (beam.newCode && point != affectedPoints_.end()) {
        lock(*point); // instead of the piece that it was
        point->itemLocks.push_back(boost->lockByStorm());
    }
    BoostLooks::playStormConversion(*boost);
}

float BoostItem::disposeStormItems() {
    Board *board = Board::instance();
    if (storms().empty() || !board) return 0;
    // Holds the storm through the whole clearing, because the pop drops the queue's reference and
    // the cells below are a reference into the storm.
    const RefPtr<BoostItem> storm = storms().front();
    storms().pop_front();
    const Vec2 origin = storm->stormOrigin_;
    const int code = storm->itemCode_;
    // Two rainbows dispose of each bare floor under the origin, while other storms take just an
    // OilFloor there, if there is one.
    if (const BaseTile *cell = board->getTile(origin); cell && code == TwoRainbows)
        for (const auto &floor : cell->getBareFloor()) floor->onDisposed(nullptr);
    else if (const RefPtr<BaseBottomElement> honey = cell ? cell->getBottomElementByBottomType(OilFloor) : nullptr)
        honey->onDisposed(nullptr);

    AffectedPoints &cells = storm->affectedPoints_;
    getDisposeOrder(cells, code, origin);
    onDisposedGridEdges(cells, code, {});
    const float wait = onDisposedOthers(0, cells, storm->carriesJam_, code != TwoRainbows);
    if (code == RainbowWithLine || code == RainbowWithPlane || code == RainbowWithBomb)
        BoostLooks::playBoardShakeAnimation(3, code == RainbowWithLine ? 0.27f : 0.3f);
    board->tryToDrop(DropDelay, origin);
    storm->finishFiring();
    return wait;
}

void BoostItem::changeToBoostItem(Vec2 cell, int code) {
    Board *board = Board::instance();
    const RefPtr<BaseItem> old = board ? board->getItem(cell) : nullptr;
    // An empty cell and a piece marked KeptByStorm stay as they are.
    if (!old || old->has(KeptByStorm)) return;
    int oldCode = old->getItemCode();
    // A spreading bubble loses its mark first and is then counted as an ordinary SoapBubble.
    if (oldCode == SpreadingSoapBubble) {
        if (auto *soap = BoardPlayModel::instance()->getSoapBubbleHelper()) soap->removeCreateSoapBubbleMark(old);
        oldCode = SoapBubble;
    }
    const bool isBubble = old->getType() == BubblePieceType;
    const int shownCode = isBubble ? BubbleCode : oldCode;
    const bool counts = LevelStage::collect(board->getTile(cell), TargetData::Item, oldCode, 1, shownCode);
    if (!counts && isBubble) return; // a bubble leaves only where it counts
    WinConditionManager *goals = WinConditionManager::instance();
    if (counts) goals->setPatternDisposeNum(goals->getPatternDisposeNum() + 1);
    BaseItem *item = ItemPool::instance()->createItem(code);
    if (!item) return;
    // A bubble is taken out by hand and the new boost placed and attached in its stead; other
    // pieces are swapped by the board.
    if (isBubble) {
        old->removeFromParent();
        item->setPosition(cellCorner(cell));
        board->addChild(item);
        board->getTile(cell)->attachItem(item);
    } else {
        board->changeItem(int(cell.x), int(cell.y), item);
    }
}

void BoostItem::clearAllReadyStormItems() {
    storms().clear();
    startingPlanes_.reset();
    flyingPlanes_.reset();
}
