/*
 * Takes a bag from Normal through Marked to Bursting and off the board. markBottomItems marks the
 * bags on collection points, emitMarked turns marked bags into bursting ones, and the pulse chain,
 * which renews itself through the dispose queue, then leads to emitAfterEnlarge, emitCandies and
 * leave. swelling_ ties each queued pulse to the swelling that started it, so a reset makes older
 * pulses do nothing. The last bursting bag to leave moves the board on to StateAfterDrop.
 */
#include "Blockers/Emitters/CandyBagItem.h"

#include "App/ItemCodes.h"
#include "App/SoundModel.h"
#include "Board/Board.h"
#include "Board/BoardStateMachine.h"
#include "Level/BagRule.h"
#include "Level/BoardPlayModel.h"
#include "Match/CastMagicHelper.h"
#include "Match/ItemDisposeHelper.h"
#include "Tiles/BaseTile.h"

#include <algorithm>

namespace {

constexpr float PulseTime = 0.4f, CandiesAfter = 0.4f, LeavesAfter = 1.3f;
constexpr char ReadySound[] = "Music/Effect/CandyBagReady.mp3";

// The references keep the bags alive while a caller's loop changes them; without a board the list
// is empty.
std::vector<RefPtr<CandyBagItem>> bagsInWindow() {
    std::vector<RefPtr<CandyBagItem>> bags;
    if (const Board *board = Board::instance())
        for (Vec2 cell : WindowCells)
            if (auto *bag = dynamic_cast<CandyBagItem *>(board->getItem(cell))) bags.emplace_back(bag);
    return bags;
}

} // namespace

void CandyBagItem::markBottomItems() {
    for (const auto &bag : bagsInWindow()) {
        if (bag->state_ != Normal || !bag->isOnCollectPoint()) continue;
        bag->state_ = Marked;
        bag->checkIsCollectPoint();
    }
}

bool CandyBagItem::emitMarked() {
    bool any = false;
    for (const auto &bag : bagsInWindow())
        if (bag->state_ == Marked) {
            // emit returns early without a tile or a bag rule and leaves the state at Marked, so
            // only bags that really burst are reported.
            bag->emit();
            any = any || bag->state_ == Bursting;
        }
    return any;
}

void CandyBagItem::checkCollectPoints() {
    for (const auto &bag : bagsInWindow()) bag->checkIsCollectPoint();
}

bool CandyBagItem::isOnCollectPoint() const {
    const BagRule *rule = BoardPlayModel::instance()->getBagRule();
    return rule && tile_ && rule->getBagDefinition(itemCode_) && rule->isCollectionPoint(tile_->getPoint());
}

bool CandyBagItem::reset(int code) {
    if (!DroppableItem::reset(code)) return false;
    state_ = Normal;
    isSquashed_ = false;
    // Pulses queued before the reset no longer pass isHeldBy, so they end.
    swelling_.reset();
    setLocalZOrder(6);
    updateContent();
    return true;
}

void CandyBagItem::checkIsCollectPoint() {
    if (isOnCollectPoint()) {
        if (!isSwelling()) playEnlargeAnimation();
    } else {
        stopEnlargeAnimation();
    }
}

void CandyBagItem::playEnlargeAnimation() {
    swelling_.reset();
    showSwelling();
    SoundModel::instance()->playEffect(ReadySound);
    pulse(0, swelling_.hold());
}

void CandyBagItem::swellAfterLanding(float seconds) {
    stopEnlargeAnimation();
    // The wait already holds the gate, so checkIsCollectPoint takes the bag for swelling and
    // starts nothing twice; a stop during the wait cancels it.
    ItemDisposeHelper::getInstance()->insert(seconds, [self = RefPtr(this), swelling = swelling_.hold()] {
        if (self->swelling_.isHeldBy(swelling)) self->playEnlargeAnimation();
    });
}

// The board waits for a burst, so bags pulse by its queue.
void CandyBagItem::pulse(int ticks, const Gate::Hold &swelling) {
    if (ticks == 1) SoundModel::instance()->playEffect(ReadySound);
    // At least two pulses of 0.4 s come first: a bag that starts swelling in emit bursts after 0.8
    // s, one that has swollen for longer at its next pulse.
    if (ticks > 1 && state_ == Bursting) return emitAfterEnlarge();
    ItemDisposeHelper::getInstance()->insert(PulseTime, [self = RefPtr(this), ticks, swelling] {
        if (self->swelling_.isHeldBy(swelling) && self->getParent()) self->pulse(ticks + 1, swelling);
    });
}

void CandyBagItem::stopEnlargeAnimation() {
    // A bursting bag must go on pulsing, since only pulse calls emitAfterEnlarge.
    if (!isSwelling() || state_ == Bursting) return;
    swelling_.reset();
    showRest();
}

void CandyBagItem::emit() {
    if (!tile_ || !BoardPlayModel::instance()->getBagRule()) return;
    if (!isSwelling()) playEnlargeAnimation();
    state_ = Bursting;
}

void CandyBagItem::emitAfterEnlarge() {
    addScoreForSpecialItem(this);
    showBurst();
    SoundModel::instance()->playEffect(ReadySound);
    ItemDisposeHelper *queue = ItemDisposeHelper::getInstance();
    // Both delays count from here, so the bag stays on the board, unseen, for 0.9 s after its
    // candies fly.
    queue->insert(CandiesAfter, [self = RefPtr(this)] { self->emitCandies(); });
    queue->insert(LeavesAfter, [self = RefPtr(this)] { self->leave(); });
}

void CandyBagItem::emitCandies() {
    showEmpty();
    SoundModel::instance()->playEffect("Music/Effect/CandyBagBoom.mp3");
    const BagRule *rule = BoardPlayModel::instance()->getBagRule();
    if (!rule || !tile_) return;
    std::vector<BoardElementData> candies = rule->getContents(itemCode_);
    // Contents A, SuslikHole, B split into A, B and SuslikHole, each group in its old order. They
    // become two lists because targets[i] belongs to entry i of its own group.
    const auto onGrass = std::ranges::stable_partition(
        candies, [](const BoardElementData &candy) { return candy.getCode() != SuslikHole; });
    const std::vector<BoardElementData> plain(candies.begin(), onGrass.begin()), grass(onGrass.begin(), onGrass.end());
    for (const auto *group : {&plain, &grass}) {
        const std::vector<Vec2> targets = CastMagicHelper::getEmitTargetPos(itemCode_, *group, group == &grass, 1);
        for (std::size_t i = 0; i < targets.size(); ++i)
            CastMagicHelper::playEmitAnimation(tile_->getPoint(), targets[i], (*group)[i].getType(),
                                               (*group)[i].getCode(), CastMagicHelper::CandyBag, 0);
    }
}

void CandyBagItem::leave() {
    // Set first, so that this bag doesn't count as bursting in the check below.
    state_ = Normal;
    leaveBoard(0);
    Board *board = Board::instance();
    const auto isBursting = [](const auto &bag) { return bag->state_ == Bursting; };
    if (board && std::ranges::none_of(bagsInWindow(), isBursting)) board->getStateMachine()->setState(StateAfterDrop);
}
