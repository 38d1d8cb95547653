/*
 * Checks the parts that decide when delayed work runs and when pieces may drop: the dispose queue,
 * marks on cells, locked items, visited flags, settled cells and the count of placed bags. The
 * queue and the locks are reached through getInstance, so their state reaches across objects and
 * tests have to start, clear or unmark in the right order. Time moves on by run for a whole game,
 * or by the queue's own update.
 */
#include "Board/BoardFixture.h"
#include "Level/BagRule.h"
#include "Match/TestPieces.h"

#include "Items/BaseItem.h"
#include "Level/BoardPlayModel.h"
#include "Match/DropCheckHelper.h"
#include "Match/DropLockItemManager.h"
#include "Match/ItemDisposeHelper.h"
#include "Match/VisitedFlagManager.h"
#include "Tiles/BaseTile.h"

using DisposeQueue = BoardFixture;
using DropLocks = BoardFixture;
using ItemCounts = BoardFixture;

TEST_F(DisposeQueue, RunsInOrderOfTimeThenOfArrival) {
    start("12/21");
    ItemDisposeHelper *queue = ItemDisposeHelper::getInstance();
    queue->gameEnd();
    std::string log;
    const auto note = [&](char c) { return [&log, c] { log += c; }; };
    // Inserted between gameEnd and gameStart, this call is dropped rather than kept for later: no
    // x appears in the log.
    queue->insert(0, note('x')); // it doesn't run yet
    queue->gameStart();
    queue->insert(0.301f, note('c'));
    queue->insert(0.3f, note('a'));
    // Due at the same 0.3 as a, so the order of arrival decides. c came first of the three but is
    // due at 0.301 and runs after both.
    queue->insert(0.3f, [&] {
        log += 'b';
        queue->insert(0, note('d')); // still in this frame
        queue->insert(0.1f, note('e'));
    });
    queue->update(0.29f);
    EXPECT_EQ(log, "");
    // The clock reaches 0.29 + 0.02 = 0.31. d has no delay and still runs in this update, but
    // after c: counted from b's own 0.3 it would have come before it.
    queue->update(0.02f);
    EXPECT_EQ(log, "abcd");
    // e is still waiting here. Ending the game throws it away, so a whole second later the log is
    // unchanged.
    queue->gameEnd();
    queue->gameStart();
    queue->update(1);
    EXPECT_EQ(log, "abcd");
}

TEST_F(DropLocks, CountMarksAndComeDownWithTheirGuard) {
    start("12/21");
    DropLockItemManager *locks = DropLockItemManager::getInstance();
    const Vec2 cell{1, 0};
    locks->markAsNotAllowDrop(cell);
    {
        // The guard adds a second mark to the same cell. Cells are counted, not marks, so the
        // count is 1, and one unmark still leaves the cell closed.
        const DropLock lock(cell);
        EXPECT_EQ(locks->lockPositionCount(), 1);
        locks->unmarkNotAllowDrop(cell);
        EXPECT_FALSE(locks->isAllowDrop(cell));
    }
    EXPECT_TRUE(locks->isAllowDrop(cell));
    {
        const DropLock late(cell);
        // clear takes away the guard's mark, and a new one is set by hand. When the guard ends it
        // must leave that one alone, or it would open a cell that somebody else still holds.
        locks->clear();
        locks->markAsNotAllowDrop(cell); // another owner's
    }
    EXPECT_FALSE(locks->isAllowDrop(cell));
    locks->unmarkNotAllowDrop(cell);
    locks->markAsNotAllowDropForSomeTime(cell, 0.5f);
    run(0.4f);
    EXPECT_FALSE(locks->isAllowDrop(cell));
    run(0.2f);
    EXPECT_TRUE(locks->isAllowDrop(cell));
}

TEST_F(DropLocks, AnItemThatLeavesTheBoardHoldsNothing) {
    start("12/21");
    DropLockItemManager *locks = DropLockItemManager::getInstance();
    // The RefPtr keeps the item alive beyond removeFromParent, so it is leaving the board, not
    // being destroyed, that ends the lock.
    const RefPtr<BaseItem> item = board().getItem(0, 0);
    locks->addLockItem(item);
    // A null item is ignored: the count below is 1.
    locks->addLockItem(nullptr);
    EXPECT_TRUE(locks->isLockItem(item));
    // While it falls the item doesn't pass for locked, though its entry stays in the count.
    item->setFalling(true);
    EXPECT_FALSE(locks->isLockItem(item));
    EXPECT_EQ(locks->lockItemCount(), 1);
    item->removeFromParent();
    EXPECT_EQ(locks->lockItemCount(), 0);
}

TEST_F(DropLocks, OnlyGeneralVisitsCount) {
    VisitedFlagManager flags;
    flags.addVistedPopcornPoint({1, 1});
    EXPECT_FALSE(flags.checkVistedPoint({1, 1}));
    flags.addVistedPoint({1, 1});
    EXPECT_TRUE(flags.checkVistedPoint({1, 1}));
    // Points outside the board can be asked for and read as not visited.
    EXPECT_FALSE(flags.checkVistedPoint({9, 1}));
    EXPECT_FALSE(flags.checkVistedPoint({-1, 1}));
}

// A cell is settled when nothing can fall into it, or out of it, any more.
TEST_F(DropLocks, TellSettledCells) {
    struct Row {
        const char *what, *rows;
        Vec2 cell;
        bool settled;
    };
    // In "12/x." the 2 falls straight into the gap at {1, 1}, so the 1 stays. In "1x/x." the cell
    // above that gap is closed, so the 1 can still slide into it from the side.
    const Row rows[] = {
        {"a piece on the ground", "1/x", {0, 0}, true},
        {"a piece over a gap", "1/.", {0, 0}, false},
        {"the gap below it", "1/.", {0, 1}, false},
        {"a gap that nothing reaches", "1/x/.", {0, 2}, true},
        {"an empty spawn cell", "./x", {0, 0}, false},
        {"a piece on one that will move on", "1/2/.", {0, 0}, false},
        {"beside a gap that is fed from above", "12/x.", {0, 0}, true},
        {"beside a gap under a closed hole", "1x/x.", {0, 0}, false},
        {"off the board", "1", {9, 0}, true},
    };
    for (const Row &row : rows) {
        build(row.rows);
        for (Vec2 cell : WindowCells) board().getTile(cell)->updateOrphanState(0);
        EXPECT_EQ(DropCheckHelper::isStableTile(row.cell, true), row.settled) << row.what;
    }
    build("1/x");
    // The same board was settled in the first case; the lock alone makes the cell unsettled.
    const DropLock lock({0, 0});
    EXPECT_FALSE(DropCheckHelper::isStableTile({0, 0}, true));
}

// By the load, or by the build: not by both.
TEST_F(ItemCounts, PlacedBagsCountOnce) {
    ItemPool::enrol(30, [](int code, BaseTile *, Ref *) { return TestBlocker::create(code); });
    // Two bags are placed, which stays below maxDrop 3. Counted by the load and again by the build
    // they would make 4, beyond it.
    key("bagRule", R"({"maxDrop": 3, "maxExist": 9, "minExist": 9, "dropPosition": [["2", "0"]],
                       "dropItems": [{"code": 323, "weight": 1}]})");
    build("(321)(321)1");
    int code = 0;
    EXPECT_TRUE(BoardPlayModel::instance()->getBagRule()->tryToActivate(2, 0, 2, 1, code));
}
