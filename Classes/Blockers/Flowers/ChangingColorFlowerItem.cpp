/*
 * Runs the flower as a blocker on the board. Matches, special clears and direct hits all end in
 * colorPetal, which marks a petal, plays its change and adds the score. When the fourth is
 * coloured, onFlowerFullLevel counts the goal and queues the departure. petals_ decides
 * everything; flower_ only shows it and may be null. The duration methods must agree with these
 * times, as they are asked before the hit.
 */
#include "Blockers/Flowers/ChangingColorFlowerItem.h"

#include "App/SoundModel.h"
#include "App/Utils.h"
#include "Board/Board.h"
#include "Board/LevelStage.h"
#include "Engine/Show.h"
#include "Level/TargetData.h"
#include "Level/WinConditionManager.h"
#include "Match/DropLockItemManager.h"
#include "Match/ItemDisposeHelper.h"
#include "Match/MatchPattern.h"
#include "Tiles/BaseTile.h"
#include "platform/action/Actions.h"
#include "platform/scene/ParticleSystem.h"

#include <memory>

namespace {

constexpr int FlowerZ = 5, LeavesZ = 200;
constexpr float PetalTime = 0.2f, LastPetalTime = 1.1f, LeaveTime = 0.55f;

} // namespace

// Can run again on a used item, so the old picture is taken off and the announced hits start from
// zero. A code that is no flower fails before BaseItem is touched.
bool ChangingColorFlowerItem::reset(int code) {
    petals_ = FlowerPetals(code);
    if (!petals_.isFlower() || !BaseItem::reset(code)) return false;
    announcedHits_ = 0;
    if (flower_) flower_->removeFromParent();
    flower_ = ChangingColorFlower::create(code, 0);
    if (flower_) {
        flower_->setPosition({CellSize / 2, CellSize / 2});
        addChild(flower_);
    }
    setCascadeColorEnabled(true);
    setCascadeOpacityEnabled(true);
    setLocalZOrder(FlowerZ);
    return true;
}

int ChangingColorFlowerItem::getWhitePetalColor() const {
    const int petal = petals_.getWhitePetalIndex();
    return petal < 0 ? -1 : petals_.colorOf(petal);
}

int ChangingColorFlowerItem::getExtraScore(const ParseScore &score) const {
    return score.getChangingColorFlowerItemAddedScore(getIsFullFlower());
}

// Counts each question as a coming hit. With two petals coloured, the first to ask is told 0.2 s;
// the second will complete the flower and is told 1.1 + 0.55 = 1.65 s.
float ChangingColorFlowerItem::getSpecialDisposedDuration() {
    const int colored = getFlowerLevel() + announcedHits_++;
    return colored < FlowerPetals::Count - 1 ? PetalTime : LastPetalTime + LeaveTime;
}

// Only a match colours a petal here, and only one that waits for its colour; other causes and
// colours give 0.
float ChangingColorFlowerItem::onShocked(Ref *cause) {
    const auto *match = dynamic_cast<MatchPattern *>(cause);
    return match ? colorPetal(petals_.getWhitePetalIndex(match->getColor())) : 0;
}

float ChangingColorFlowerItem::onStepEnd() {
    announcedHits_ = 0;
    return 0;
}

float ChangingColorFlowerItem::getHitAnimationDuration(int) {
    if (getIsFullFlower()) return 0;
    if (getFlowerLevel() < FlowerPetals::Count - 1) return PetalTime;
    // A last petal takes 1.2 s when the flower is a goal, as it is then collected, and 1.75 s when
    // it has to shrink away by itself.
    const bool wanted = WinConditionManager::instance()->getTargetIndex(TargetData::Item, itemCode_, false) >= 0;
    return LastPetalTime + 0.1f + (wanted ? 0 : LeaveTime);
}

// None and a flower off the board change nothing. The petal is marked before the score is added,
// because getExtraScore depends on whether the flower is full.
float ChangingColorFlowerItem::colorPetal(int petal) {
    if (petal < 0 || !tile_) return 0;
    petals_.color(petal);
    if (flower_) flower_->animatePetal2FinalColor(petal, true);
    const float time = getIsFullFlower() ? onFlowerFullLevel(LastPetalTime) : PetalTime;
    handlerAddScore();
    return time;
}

float ChangingColorFlowerItem::onFlowerFullLevel(float delay) {
    if (!tile_) return 0;
    const Vec2 cell = tile_->getPoint();
    // The goal is counted now, before the delay; the callback only shows the result.
    const int goal = WinConditionManager::instance()->matchTarget(TargetData::Item, itemCode_, 1);
    SoundModel::instance()->playEffectWithMinDurationLimit(
        goal < 0 ? "Music/Effect/collect_flower_1-2.mp3" : "Music/Effect/collect_flower_1-1.mp3", 100);

    auto held = std::make_shared<DropLock>(cell); // the fall waits for the bloom
    ItemDisposeHelper::getInstance()->insert(
        delay, [self = RefPtr<ChangingColorFlowerItem>(this), cell, goal, held]() mutable {
            if (goal >= 0) {
                LevelStage::instance().runCollectAnimation(goal, cell, TargetData::Item, self->itemCode_);
            } else if (ChangingColorFlower *flower = self->flower_) {
                flower->runAction(act::easeSineIn(act::timed(act::together(
                    {act::scaleTo(0.5f, 0.4f * flower->getScale()), act::rotateBy(0.5f, 360), act::fadeOut(0.5f)}))));
                addParticles(LevelStage::instance().getNode(), "Effect/blowUpFlower.plist",
                             LevelStage::inScene(self, {CellSize / 2, CellSize / 2}), LeavesZ);
            }
            self->leaveBoard(goal >= 0 ? 0.1f : LeaveTime);
            // The lock must go before the drop is tried, or the cell would still be held.
            held.reset();
            if (Board *board = Board::instance()) board->tryToDrop(0, cell);
        });
    return delay + LeaveTime;
}

// For the guide board: petals change silently, without score, goal or departure.
float ChangingColorFlowerItem::onSpecialDisposedForGuideBoard(DemoBoard *) {
    const int petal = petals_.getWhitePetalIndex();
    if (petal < 0) return 0;
    petals_.color(petal);
    return flower_ ? flower_->animatePetal2FinalColor(petal, false) : PetalTime;
}
