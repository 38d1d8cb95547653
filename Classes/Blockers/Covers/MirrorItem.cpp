/*
 * Turns a mirror into a piece of the colour that was cleared beside it. onNearByNormalItem()
 * starts the change, locks the cell against dropping and queues two steps: count() for the goal
 * and score, then turnInto() with settle(). Mirrors that start in the same frame share a group in
 * the static map, and settle() keeps their locks until the last of the group is done. Only then
 * are the cells let go to drop and match.
 */
#include "Blockers/Covers/MirrorItem.h"

#include "App/SoundModel.h"
#include "App/Utils.h"
#include "Board/Board.h"
#include "Board/ItemPool.h"
#include "Board/LevelStage.h"
#include "Engine/Show.h"
#include "Level/TargetData.h"
#include "Level/WinConditionManager.h"
#include "Match/DropCheckHelper.h"
#include "Match/ItemDisposeHelper.h"
#include "Tiles/BaseTile.h"
#include "platform/action/Actions.h"
#include "platform/app/Director.h"

#include <algorithm>

namespace {

constexpr int SoundGap = 100, PulseTag = 101;
// The bounce in playDisposeAnimation lasts 0.37 seconds and begins at CountsAfter, so it ends at
// 0.7, when the piece takes the mirror's place.
constexpr float CountsAfter = 0.33f, TurnsAfter = 0.7f, NewFreedTime = 0.1f;
constexpr Pose MirrorPose{{28, 0}, 0.456f, 2};

// By the step from the cleared piece to the mirror.
const char *changeAnimation(Vec2 offset) {
    if (offset == Below) return "bian_shang";
    if (offset == Above) return "bian_xia";
    return offset == ToLeft ? "bian_you" : "bian_zuo";
}

Action *pulse() {
    Action *beat = act::sequence(
        {act::scaleTo(0.1f, 0.5016f), act::scaleTo(0.233f, 0.42408f), act::scaleTo(0.167f, MirrorPose.scale)});
    beat->setTag(PulseTag);
    return beat;
}

} // namespace

void MirrorItem::build() {
    DropAbleAndNearByItem::build();
    mirror_ = addSkeleton(this, "Item/Mirror/mojing", MirrorPose);
}

bool MirrorItem::reset(int code) {
    if (code != MirrorCode || !DropAbleAndNearByItem::reset(code)) return false;
    isChanging_ = isNewFreed_ = false;
    updateContent();
    return true;
}

void MirrorItem::updateContent() { play(mirror_, "jingzhi", true); }

void MirrorItem::showSelectStatus() {
    if (isChanging_) return;
    DropAbleAndNearByItem::showSelectStatus();
    if (light_) light_->removeFromParent();
    light_ = addSkeleton(this, "Item/Mirror/Light/mojing", MirrorPose);
    play(light_, "dianji");
    for (Skeleton *part : {mirror_.get(), light_.get()}) {
        if (!part) continue;
        part->stopActionByTag(PulseTag);
        part->runAction(pulse());
    }
}

void MirrorItem::stopSelectStatus() {
    DropAbleAndNearByItem::stopSelectStatus();
    // A pulse that has run its 0.5 seconds has ended at the resting scale by itself; only one
    // still running has to be undone.
    if (!light_ || !light_->getActionByTag(PulseTag)) return;
    light_->clearTrack(0);
    for (Skeleton *part : {mirror_.get(), light_.get()}) {
        if (!part) continue;
        part->stopActionByTag(PulseTag);
        part->setScale(MirrorPose.scale);
    }
}

void MirrorItem::onFreed(FreedFrom from) {
    if (from == FreedFrom::Cover) setAsNewFreed();
}

void MirrorItem::setAsNewFreed() {
    // For 0.1 seconds a clear beside the mirror doesn't change it.
    isNewFreed_ = true;
    ItemDisposeHelper::getInstance()->insert(NewFreedTime, [mirror = RefPtr(this)] { mirror->isNewFreed_ = false; });
}

void MirrorItem::onNearByNormalItem(int color, Vec2 offset, bool) {
    const Board *board = Board::instance();
    if (!board || !tile_ || tile_->getItem() != this || isChanging_ || isNewFreed_ || isFalling()) return;
    const Vec2 cell = tile_->getPoint();
    if (color < 1 || color > LastColor || board->getMovingPoint().contains(cell)) return;
    // Set before the steps are queued, so a second piece cleared beside it doesn't start another
    // change.
    isChanging_ = true;
    const long frame = Director::instance().frames();
    // The lock lives in the map rather than in the mirror, because it must outlast the mirror
    // until the whole group has turned.
    s_simultaneouslyDisposeInfoMap[frame].push_back({cell, std::make_unique<DropLock>(cell)});
    playDisposeAnimation(color, offset);

    ItemDisposeHelper *queue = ItemDisposeHelper::getInstance();
    queue->insert(CountsAfter, [mirror = RefPtr(this)] { mirror->count(); });
    // frame and cell are copied, and settle() runs even if turnInto() did nothing; otherwise the
    // group would not be completed and its other cells would stay locked.
    queue->insert(TurnsAfter, [mirror = RefPtr(this), color, frame, cell] {
        mirror->turnInto(color);
        settle(frame, cell);
    });
}

// The new piece bounces inside the frame before it takes the mirror's place.
void MirrorItem::playDisposeAnimation(int color, Vec2 offset) {
    stopSelectStatus();
    play(mirror_, changeAnimation(offset));
    Sprite *piece = addPicture(this, getResouceName(color), {CellSize / 2, CellSize / 2}, MirrorPose.z + 1);
    if (!piece) return;
    fitToCell(piece);
    const float h = piece->getScale();
    piece->setVisible(false);
    piece->runAction(act::sequence({act::wait(CountsAfter), act::show(), act::scaleTo(0.09f, 0.81f * h, 1.25f * h),
                                    act::scaleTo(0.09f, 1.25f * h, 0.81f * h), act::scaleTo(0.07f, 0.9f * h, 1.1f * h),
                                    act::scaleTo(0.07f, 1.1f * h, 0.9f * h), act::scaleTo(0.05f, h)}));
}

void MirrorItem::count() {
    // The goal only decides the sound; collecting and scoring happen either way.
    const bool wanted = WinConditionManager::instance()->getTargetIndex(TargetData::Item, MirrorCode, false) >= 0;
    SoundModel::instance()->playEffectWithMinDurationLimit(
        wanted ? "Music/Effect/MirrorDisposeAndCollect.mp3" : "Music/Effect/MirrorDispose.mp3", SoundGap);
    LevelStage::collect(*this, MirrorCode, 1);
    addScoreForSpecialItem(this);
}

void MirrorItem::turnInto(int color) {
    Board *board = Board::instance();
    // By now the mirror may have been taken off its cell, and then the item there is left alone.
    if (!board || !tile_ || tile_->getItem() != this) return;
    board->changeItem(tile_->getX(), tile_->getY(), ItemPool::instance()->createItem(color));
}

void MirrorItem::settle(long frame, Vec2 cell) {
    const auto group = s_simultaneouslyDisposeInfoMap.find(frame);
    if (group == s_simultaneouslyDisposeInfoMap.end()) return; // of a level that is over
    for (Turning &turning : group->second)
        if (turning.cell == cell) turning.done = true;
    // Of two mirrors begun in one frame, the first to come here returns, and the second frees both
    // cells.
    if (!std::ranges::all_of(group->second, &Turning::done)) return;

    std::vector<Turning> all = std::move(group->second);
    // The group leaves the map before the drops and matches, which may start other mirrors and so
    // add to the map.
    s_simultaneouslyDisposeInfoMap.erase(group);
    Board *board = Board::instance();
    for (Turning &turning : all) {
        turning.lock.reset();
        if (!board) continue;
        board->tryToDrop(0, turning.cell);
        if (DropCheckHelper::isStableTile(turning.cell, true)) board->tryToMatchPatternByPosition(turning.cell);
    }
}
