/*
 * Turns each hit on a hat into one rabbit for the goal and clears the hats away when the goal
 * wants no more. disposeItem asks the goal first, then starts the rabbit's flight and the hat's
 * own animations. The goal hears of the rabbit when it lands, from a timer that holds a gate
 * shared by all hats until then. If that landing completes the goal and the level is not yet won,
 * every hat on the map is sent off.
 */
#include "Blockers/Buried/PiggyBankItem.h"

#include "App/SoundModel.h"
#include "Board/Board.h"
#include "Board/LevelStage.h"
#include "Engine/AnimationManager.h"
#include "Engine/CollectedItemData.h"
#include "Engine/MotionActions.h"
#include "Engine/Show.h"
#include "Level/BoardPlayModel.h"
#include "Level/WinConditionManager.h"
#include "Match/ItemDisposeHelper.h"
#include "Tiles/BaseTile.h"
#include "Tiles/Gate.h"
#include "platform/action/Actions.h"
#include "platform/base/Clock.h"

#include <algorithm>

namespace {

constexpr int Code = 17, RestingZ = 6, HitTag = 31;
// LandsAfter matches the show in collectARabbit: 0.34 s hidden, 0.6 s of jumping out and 0.9 s of
// flight make 1.84 s. Change them together, or the goal counts before or after the rabbit arrives.
constexpr float LandsAfter = 1.84f, VanishTime = 0.56667f, RemovalTime = 1.5667f;
constexpr char Hat[] = "Item/PiggyBankItem/rabbit/tuzi_qita", Rabbit[] = "Item/PiggyBankItem/rabbit/tuzi_huitan";

Gate rabbits; // held by those in the air

// The goal still wants some.
bool isWanted() { return WinConditionManager::instance()->getTargetIndex(TargetData::Item, Code, true) >= 0; }
// Unlike isWanted, this also finds a goal that is already complete, so the two together tell a
// finished goal from a level without one.
bool hasGoal() { return WinConditionManager::instance()->getTargetIndex(TargetData::Item, Code, false) >= 0; }

} // namespace

bool PiggyBankItem::isChecking() { return rabbits.isHeld(); }
void PiggyBankItem::clearChecking() { rabbits.reset(); }

void PiggyBankItem::build() {
    DisposeNearItem::build();
    addContentSprite();
    contentSprite_->setCascadeOpacityEnabled(true);
    hat_ = addSkeleton(contentSprite_, Hat, {.at = {0, -76}, .scale = 0.48f});
    if (!hat_) return;
    hat_->setCascadeOpacityEnabled(true);
    // Until the new rabbit has come up, newRabbit_ stays set and onItemTouched ignores taps, which
    // would cut that animation off.
    hat_->setEndListener([this](int, const std::string &) {
        if (hat_->currentAnimation() == "hat_4_xintuzi") newRabbit_ = false;
    });
}

bool PiggyBankItem::reset(int code) {
    if (!DisposeNearItem::reset(code)) return false;
    newRabbit_ = finished_ = leaving_ = false;
    setLocalZOrder(RestingZ);
    setCascadeOpacityEnabled(true);
    play(hat_, "hat_1_jingzhen", true);
    return true;
}

void PiggyBankItem::disposeItem(Ref *) {
    if (!tile_ || finished_) return;
    // A negative index ends the hit here, with no rabbit, score or animation.
    const int goal = WinConditionManager::instance()->matchTarget(TargetData::Item, itemCode_, 1);
    if (goal < 0) return;
    collectARabbit(goal);
    contentSprite_->runAction(act::sequence({act::wait(0.2f), act::call([] {
                                                 SoundModel::instance()->playEffectWithMinDurationLimit(
                                                     "Music/Effect/migic_hat_collect.mp3", 50);
                                             })}));
    addScoreForSpecialItem(this);

    // Asked after matchTarget, so the answer concerns the next rabbit: either one comes up and the
    // hat idles again, or the hat stays empty and takes no more hits.
    newRabbit_ = hat_ && isWanted();
    finished_ = !isWanted();
    play(hat_, "hat_3_zhuangji");
    if (hat_ && newRabbit_) hat_->queue(0, "hat_4_xintuzi", false);
    if (hat_) hat_->queue(0, finished_ ? "hat_5_wutuzi" : "hat_1_jingzhen", true);

    // A second hit 1 s after the first would otherwise be lowered by the first one's timer after
    // 0.4 s, in the middle of its animation.
    stopActionByTag(HitTag);
    setLocalZOrder(tile_->getY() + 10);
    Action *settle = act::sequence({act::wait(1.4f), act::call([this] { setLocalZOrder(RestingZ); })});
    settle->setTag(HitTag);
    runAction(settle);
}

void PiggyBankItem::collectARabbit(int goal) {
    const RefPtr<CollectedItemData> record =
        CollectedItemData::create(1, 1, 0, itemCode_, 0, CollectedItemData::GoalsOwn);
    // The timer does not refer to the hat, so the rabbit counts even if the hat is gone or its
    // picture fails to load. The gate is released last, after the hats have been told to leave.
    ItemDisposeHelper::getInstance()->insert(LandsAfter, [hold = rabbits.hold(), goal, record]() mutable {
        LevelStage::instance().onItemCollected(goal, record);
        if (!isWanted() && !WinConditionManager::instance()->isWin()) tryToRemovePiggyBanks();
        hold.reset();
    });

    LevelStage &stage = LevelStage::instance();
    const Vec2 start = LevelStage::inScene(this, contentSprite_->getPosition() + Vec2(0, -55));
    Skeleton *rabbit =
        addSkeleton(stage.getNode(), Rabbit, {.at = start, .scale = 0.48f, .z = (tile_ ? tile_->getY() : 0) + 350});
    if (!rabbit) return;
    rabbit->setVisible(false);
    const Vec2 end = stage.getNode()->convertToNodeSpace(stage.getGoalWorldPosition(goal)) +
                     Vec2(0, -62); // its picture stands above its own point
    const BezierPath path{
        end, start + Vec2(Dice::next01() * 100 - 50, 100), {end.x - 150 - Dice::next01() * 50, end.y + 50}};
    rabbit->runAction(act::sequence({
        act::wait(0.34f),
        act::setScaleTo(0.35f, 0.35f),
        act::show(),
        act::call([rabbit] { rabbit->play(0, "hat_3_huitan", false); }),
        act::wait(0.6f),
        act::together({BezierEase::create(0.9f, 1, path),
                       act::sequence({act::scaleTo(0.3f, 0.5f), act::easeSineOut(act::scaleTo(0.6f, 0.32f))})}),
        act::removeSelf(),
    }));
}

// A level without a goal for hats gives 0 and keeps them.
float PiggyBankItem::leaveWhenDone() { return hasGoal() && !isWanted() ? tryToRemovePiggyBanks() : 0; }

float PiggyBankItem::tryToRemovePiggyBanks() {
    const Board *board = Board::instance();
    if (!board) return 0;
    const Matrix<int> &map = BoardPlayModel::instance()->getTileCodes();
    float time = 0;
    for (int x = 0; x < map.columns(); ++x)
        for (int y = 0; y < map.rows(); ++y) {
            const BaseTile *tile = board->getMapTile(x, y);
            if (auto *hat = tile ? dynamic_cast<PiggyBankItem *>(tile->getItem()) : nullptr)
                time = std::max(time, hat->removeFromBoard());
        }
    return time;
}

float PiggyBankItem::removeFromBoard() {
    // A hat already on its way out still reports the full time, so a second caller waits too.
    if (leaving_) return RemovalTime;
    finished_ = leaving_ = true;
    // This also stops the settle timer of the last hit, which would put the hat back to RestingZ
    // while it vanishes.
    stopAllActions();
    setLocalZOrder(10);
    play(hat_, "hat_6_maoxiaoshi");
    SoundModel::instance()->playEffectWithMinDurationLimit("Music/Effect/piggyBank_disappear.mp3", 50);
    // The reference keeps the hat alive until the timer fires. Its tile is taken before
    // leaveBoard, because the fall into the freed cell needs the tile's point afterwards.
    ItemDisposeHelper::getInstance()->insert(VanishTime, [self = RefPtr<PiggyBankItem>(this)] {
        const RefPtr<BaseTile> tile = self->tile_;
        self->leaveBoard(0);
        if (Board *board = tile ? Board::instance() : nullptr) board->tryToDrop(0, tile->getPoint());
    });
    return RemovalTime;
}

void PiggyBankItem::onItemTouched() {
    if (!hat_ || finished_ || newRabbit_) return;
    play(hat_, "hat_2_dianji");
    hat_->queue(0, "hat_1_jingzhen", true);
}

float PiggyBankItem::onSpecialDisposedForGuideBoard(DemoBoard *) {
    if (!hat_) return 0;
    hat_->play(0, "jump", false);
    hat_->queue(0, "move", true);
    return 0;
}
