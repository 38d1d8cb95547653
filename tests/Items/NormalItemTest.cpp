/*
 * The ways an ordinary piece leaves the board are tested here: special clearing, a match, cream,
 * and turning into a boost. The cell is emptied at once, while the node lives on for its animation
 * and then goes back to the pool. Goals must be counted once per piece, however often it is hit in
 * between. The last test follows a whole match from the swap to the refill.
 */
#include "Board/BoardFixture.h"

#include "Board/ItemPool.h"
#include "Items/NormalItem.h"
#include "Level/WinConditionManager.h"
#include "Match/DropLockItemManager.h"
#include "Match/MatchPattern.h"
#include "Tiles/BaseTile.h"
#include "Tiles/BoostCodes.h"

using Piece = BoardFixture;

namespace {

// Reads the first target alone, which is enough because RedGoal asks for nine pieces of code 1 and
// nothing else.
int goalLeft() { return WinConditionManager::instance()->getTargets()[0].getNumber(); }
constexpr char RedGoal[] = R"([{"type":1,"code":1,"num":9}])";

} // namespace

TEST_F(Piece, SpecialClearingCollectsAndLeaves) {
    key("targets", RedGoal);
    start("12/21");
    const RefPtr<BaseItem> piece = board().getItem(0, 0);
    EXPECT_FLOAT_EQ(piece->onSpecialDisposed(nullptr), 0.2f);
    EXPECT_EQ(board().getItem(0, 0), nullptr);
    EXPECT_EQ(piece->getTile(), board().getTile(0, 0)); // still known, for flights and the drop
    EXPECT_EQ(goalLeft(), 8);
    run(0.35f);
    EXPECT_EQ(piece->getParent(), nullptr);
    // A late second hit gives no time to wait for and must not lower the goal again, so it stays
    // at 8.
    EXPECT_EQ(piece->onSpecialDisposed(nullptr), 0); // gone already
    EXPECT_EQ(goalLeft(), 8);
}

TEST_F(Piece, DoubledPieceCountsTwiceItsDoubles) {
    key("targets", RedGoal);
    start("12/21");
    // Three doubles count as 2 * 3 = 6 pieces, so the goal falls from 9 to 3.
    dynamic_cast<NormalItem *>(board().getItem(0, 0))->setDoubleTimes(3);
    board().getItem(0, 0)->onCleared(nullptr);
    EXPECT_EQ(goalLeft(), 3);
}

TEST_F(Piece, CreamCollectsOnce) {
    start("12/21");
    const RefPtr<NormalItem> piece = dynamic_cast<NormalItem *>(board().getItem(0, 0));
    piece->onCollectedByCream(false);
    // The second call comes before the piece has gone and returns 0 even with the other argument.
    EXPECT_EQ(piece->onCollectedByCream(true), 0);
    run(0.25f);
    EXPECT_EQ(piece->getParent(), nullptr);
    EXPECT_EQ(board().getItem(0, 0), nullptr);
}

TEST_F(Piece, PooledPieceComesBackClean) {
    start("12/21");
    auto *piece = dynamic_cast<NormalItem *>(board().getItem(0, 0));
    // These values differ from the defaults, so that anything left over from the first use would
    // show below.
    piece->setAnimationType(1);
    piece->setKeyPoint({3, 3});
    piece->setDisposeAnimOrder(5);
    piece->onCleared(nullptr);
    ASSERT_TRUE(settle());
    run(0.1f);
    const auto *again = dynamic_cast<NormalItem *>(ItemPool::instance()->createItem(4));
    // The checks below say something only if the pool has handed out the very same object; a new
    // one would pass them without being reset.
    ASSERT_EQ(again, piece);
    EXPECT_EQ(again->getItemCode(), 4);
    EXPECT_EQ(again->getAnimationType(), 0);
    EXPECT_EQ(again->getKeyPoint(), NoCell);
    EXPECT_EQ(again->getDisposeAnimOrder(), 0);
    EXPECT_EQ(again->getTile(), nullptr);
}

// A match of four on spawn cells: its boost takes the key cell, and no refill is drawn for that one.
TEST_F(Piece, KeyPieceBecomesTheBoost) {
    refill = "3456";
    start("1121/2212/3434");
    // The swap completes the row of four 1s on top and makes {2, 0} the key cell.
    ASSERT_TRUE(swap({2, 0}, {2, 1}));
    ASSERT_TRUE(runUntil(StateDisposeAllPatterns, 2));
    const BaseItem *boost = board().getItem(2, 0);
    ASSERT_TRUE(boost);
    EXPECT_EQ(boost->getItemCode(), ColumnBoost);
    EXPECT_FALSE(boost->isVisible());
    EXPECT_TRUE(boost->getLockedByBoost());
    // The boost is already in its cell but hidden and locked while the animation runs. If the cell
    // could drop in that time, the boost would fall before it was seen.
    EXPECT_FALSE(DropLockItemManager::getInstance()->isAllowDrop({2, 0}));
    std::string fresh;
    for (int x : {0, 1, 3}) fresh += std::to_string(board().getItem(x, 0)->getItemCode());
    // The cells beside the boost take 3, 4 and 5 in turn. Had the key cell drawn a piece as well,
    // it would have used up the 5 and the last cell would hold 6.
    EXPECT_EQ(fresh, "345");
    run(0.4f);
    EXPECT_TRUE(boost->isVisible());
    EXPECT_FALSE(boost->getLockedByBoost());
    EXPECT_TRUE(settle());
}
