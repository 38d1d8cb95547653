/*
 * Holds back board effects until their time has come. The methods that take a delay wrap one
 * effect in a closure and hand it to insert, which files it under its due millisecond; a scheduler
 * callback drives update, which advances the clock and runs what is due. Closures capture their
 * arguments by value and look the board up again when they run, since it may have gone by then.
 * gameStart has to come first, because insert drops everything before it.
 */
#include "Match/ItemDisposeHelper.h"

#include "Board/Board.h"
#include "Board/BoardPieces.h"
#include "Board/LevelStage.h"
#include "Items/NormalItem.h"
#include "Match/DropLockItemManager.h"
#include "Tiles/BaseTile.h"
#include "Tiles/GridEdge.h"
#include "platform/app/Director.h"

namespace {

constexpr char StepKey[] = "step";

bool isOver() { return LevelStage::instance().getPlayingWinAnimation(); }

void disposeItem(Vec2 cell) {
    Board *board = Board::instance();
    BaseItem *item = board && !isOver() ? board->getItem(cell) : nullptr;
    // Checked when the time has come, not when it was queued: a cell emptied meanwhile, a falling
    // item or the win animation makes the request lapse, without another try.
    if (!item || item->isFalling()) return;
    if (auto *piece = dynamic_cast<NormalItem *>(item)) piece->setAnimationType(1);
    BaseTile *tile = item->getTile();
    if (tile->isBoostTile()) tile->onTraverse(nullptr); // it goes off, too
    tile->onSpecialDisposed(nullptr);
}

} // namespace

ItemDisposeHelper::~ItemDisposeHelper() { Director::instance().scheduler().unscheduleAll(this); }

void ItemDisposeHelper::gameStart() {
    Scheduler &scheduler = Director::instance().scheduler();
    clock_ = 0;
    scheduler.unscheduleAll(this);
    scheduler.schedule(
        this, StepKey, [this](float dt) { update(dt); }, 0);
    started_ = true;
}

void ItemDisposeHelper::gameEnd() {
    clock_ = 0;
    Director::instance().scheduler().unscheduleAll(this);
    actions_.clear();
    started_ = false;
}

void ItemDisposeHelper::insert(float delay, std::function<void()> action) {
    if (!started_) return;
    // With the clock at 1.5 and a delay of 0.25 the key is 1750. Actions that share a key run in
    // the order of insertion.
    actions_[static_cast<std::int64_t>((clock_ + delay) * 1000)].push_back(std::move(action));
}

// Actions may queue more, and what is due by then still runs in this pass.
void ItemDisposeHelper::update(float dt) {
    clock_ += dt;
    while (!actions_.empty() && clock_ * 1000 >= static_cast<float>(actions_.begin()->first)) {
        auto &due = actions_.begin()->second;
        // The action leaves the queue before it runs, because it may insert at the same key or end
        // the game, which clears the map. `due` must not be used after the erase.
        const auto action = std::move(due.front());
        due.pop_front();
        if (due.empty()) actions_.erase(actions_.begin());
        action();
    }
}

void ItemDisposeHelper::disposeItemAfterSomeTime(float delay, Vec2 cell) {
    insert(delay, [=] { disposeItem(cell); });
}

void ItemDisposeHelper::unlockTileDropAfterSomeTime(float delay, Vec2 cell) {
    insert(delay, [=] { DropLockItemManager::getInstance()->unmarkNotAllowDrop(cell); });
}

void ItemDisposeHelper::boardDropAfterSomeTime(float delay, Vec2) {
    insert(delay, [] {
        if (Board *board = Board::instance(); board && !isOver()) board->startDrop();
    });
}

void ItemDisposeHelper::nearByDisposeItemAfterSomeTime(float delay, Vec2 cell, const PointGroup &group,
                                                       NearDisposeType kind) {
    insert(delay, [=] { breakNearItems(cell, group, kind); });
}

void ItemDisposeHelper::addJamAfterSomeTime(float delay, Vec2 cell) {
    insert(delay, [=] {
        if (Board *board = Board::instance()) board->addJamDecoration(int(cell.x), int(cell.y), 0);
    });
}

void ItemDisposeHelper::disposeGridAfterSomeTime(float delay, Vec2 cell, int edgeType) {
    insert(delay, [=] {
        Board *board = Board::instance();
        if (GridEdge *edge = board ? board->getGridEdge(cell, edgeType, GridEdge::ChocolateStick) : nullptr)
            edge->onSpecialDisposed();
    });
}
