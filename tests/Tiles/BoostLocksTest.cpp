/*
 * Sets boosts off, meddles with the pieces they have locked and follows who frees them. Pieces are
 * asked through getLockedByBoost, cells through DropLockItemManager. Locks have to travel with a
 * moved piece, go away with their own holder and leave those of others alone.
 */
#include "Tiles/BoostBoard.h"

// A boost holds what it will hit. Whatever the player does meanwhile, nothing is held once the board rests.
class BoostLocks : public BoostBoard {
protected:
    // Empty cells have no item and count as free.
    int countHeld() const {
        return int(std::ranges::count_if(WindowCells, [this](Vec2 cell) {
            const BaseItem *item = board().getItem(cell);
            return item && item->getLockedByBoost();
        }));
    }
};

// The row fired at (0, 8) sets off the bomb at (8, 8), which locks (8, 6), two cells above it. The
// swap carries that piece and its lock to (8, 5), three cells away, and then has to take it back.
TEST_F(BoostLocks, APieceCarriedBackByItsSwapIsFree) {
    start(Full);
    put({0, 8}, RowBoost), put({8, 8}, BombBoost);
    put({8, 5}, 7), put({8, 6}, 8); // no match
    boostAt({0, 8})->bomb();
    run(0.4f);
    ASSERT_TRUE(swap({8, 6}, {8, 5}));
    ASSERT_TRUE(runUntil(StateRevertSwap, 1));
    EXPECT_TRUE(board().getItem(8, 5)->getLockedByBoost()); // by the bomb, which doesn't reach that far
    ASSERT_TRUE(settle());
    EXPECT_EQ(countHeld(), 0);
}

TEST_F(BoostLocks, ATapTakesNoOtherLocksAway) {
    start(Full);
    put({4, 4}, RowBoost);
    // Held until the test ends, so the cell must still be closed after the tap's own lock has
    // gone.
    const DropLock other({4, 4});
    ASSERT_TRUE(press({4, 4}));
    EXPECT_FALSE(DropLockItemManager::getInstance()->isAllowDrop({4, 4}));
    run(2);
    EXPECT_FALSE(DropLockItemManager::getInstance()->isAllowDrop({4, 4}));
}

TEST_F(BoostLocks, OnlyItsStormFreesABoostThatItMade) {
    start("121212121/343434343/121212121/343434343/212151212/343434343/121212121/343434343/121212121");
    put({4, 4}, BombBoost), put({5, 4}, RainbowBoost);
    ASSERT_TRUE(swap({4, 4}, {5, 4}));
    while (!boostAt({0, 0})) run(Frame);
    // Keeps the piece alive after the board drops it, so that its parent can still be asked for at
    // the end.
    const RefPtr<BoostItem> made = boostAt({0, 0});
    put({8, 1}, RowBoost), put({0, 1}, ColumnBoost);
    // Fires up the left column through (0, 0). The boost made there belongs to the storm, so
    // neither this hit nor a tap may set it off early.
    boostAt({0, 1})->bomb();
    run(0.4f); // its hit has passed
    ASSERT_EQ(boostAt({0, 0}), made.get());
    EXPECT_TRUE(made->getLockedByBoost());
    EXPECT_FALSE(press({0, 0}));
    ASSERT_TRUE(settle());
    EXPECT_FALSE(made->getParent());
    EXPECT_EQ(countHeld(), 0);
}
