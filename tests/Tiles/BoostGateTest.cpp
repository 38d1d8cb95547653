/*
 * Drives whole boards through planes and storms with the BoostBoard helpers and looks at the flags
 * that BoostItem keeps for the whole game. A test sets its keys before start, puts its boosts on
 * the started board, sets them off by press, swap or bomb and then moves time on with run. On the
 * way it looks at moments when a piece is missing, replaced or waiting; settle then has to bring
 * the board to rest with no plane or storm left over.
 */
#include "Tiles/BoostBoard.h"

#include "Level/BoardPlayModel.h"
#include "Level/WinConditionManager.h"
#include "Match/AutoHitHelper.h"

// Planes and storms hold the board while they are under way. Whatever happens to the pieces meanwhile, the
// board comes to rest.
class BoostGate : public BoostBoard {};

namespace {
constexpr Vec2 Middle{4, 4}, Far{8, 8};
constexpr char OnlyGoal[] = R"([{"type":1,"num":9,"code":7}])"; // no other piece has that colour
} // namespace

// The take-off alone must not count: after 1.1 s the goal still stands at 9, and it drops to 8
// once the plane has reached the lone piece of colour 7 in the far corner.
TEST_F(BoostGate, PlaneHitsWhatTheGoalNeeds) {
    key("targets", OnlyGoal);
    start(Full);
    put(Middle, PlaneBoost), put(Far, 7);
    ASSERT_TRUE(press(Middle));
    run(0.1f);
    EXPECT_TRUE(BoostItem::hasFlyingPlanes());
    EXPECT_FALSE(BoostItem::hasBombAndNotTakeOffPlanes());
    run(1);
    EXPECT_EQ(WinConditionManager::instance()->getTargets()[0].getNumber(), 9);
    ASSERT_TRUE(settle());
    EXPECT_FALSE(BoostItem::hasFlyingPlanes());
    EXPECT_EQ(WinConditionManager::instance()->getTargets()[0].getNumber(), 8);
}

TEST_F(BoostGate, PlaneBringsItsLoad) {
    struct Load {
        int partner, cleared; // pieces round the far corner
    };
    for (Load load : {Load{RowBoost, 9}, Load{ColumnBoost, 9}, Load{BombBoost, 8}}) {
        BoostGame game;
        game.key("targets", OnlyGoal);
        game.start(Full);
        game.put(Middle, PlaneBoost), game.put({5, 4}, load.partner), game.put(Far, 7);
        ASSERT_TRUE(game.swap({5, 4}, Middle));
        game.run(1);
        // Taken a second after the swap, so that what went at the take-off isn't counted among the
        // pieces round the far corner.
        game.remember();
        while (BoostItem::hasFlyingPlanes()) game.run(TestBoard::Frame);
        // The load goes off after its plane has gone, so it needs this moment before the count.
        game.run(0.55f);
        const std::string cells = game.cleared();
        // A row or column through (8, 8) has nine cells, while the corner of the board cuts the
        // bomb's area down to 8.
        EXPECT_EQ(std::ranges::count(cells, '#'), load.cleared) << cells;
        EXPECT_TRUE(game.settle());
    }
}

TEST_F(BoostGate, TwoPlanesSendThreeAndADoubleBoardOneMore) {
    for (bool isDouble : {false, true}) {
        start(Full);
        BoardPlayModel::instance()->setUseDoublePlane(isDouble);
        put(Middle, PlaneBoost), put({5, 4}, PlaneBoost);
        ASSERT_TRUE(swap({5, 4}, Middle));
        run(0.4f);
        int targets = 0;
        // Each true adds one, so the sum is the number of cells that planes have picked but not
        // yet hit.
        for (Vec2 cell : WindowCells) targets += AutoHitHelper::isDisposingPoint(cell);
        EXPECT_EQ(targets, isDouble ? 4 : 3);
        EXPECT_TRUE(settle());
    }
}

TEST_F(BoostGate, PieceReplacedBeforeItsPlaneTakesOff) {
    start(Full);
    put(Middle, PlaneBoost);
    boostAt(Middle)->bomb();
    EXPECT_TRUE(BoostItem::hasBombAndNotTakeOffPlanes());
    // No frame has run since bomb(), so the plane still waits to take off when its piece is
    // exchanged. One frame later the waiting flag must be down, or the board would be held for a
    // plane that never leaves.
    put(Middle, 5);
    run(Frame);
    EXPECT_FALSE(BoostItem::hasBombAndNotTakeOffPlanes());
    EXPECT_TRUE(settle());
}

TEST_F(BoostGate, StormEndsWithoutItsPiece) {
    start(Full);
    put(Middle, RainbowBoost);
    ASSERT_TRUE(press(Middle));
    run(0.1f);
    // The storm has begun by now and has to reach its end without the piece that started it.
    put(Middle, 5);
    EXPECT_TRUE(BoostItem::isCurrentStormReady());
    EXPECT_TRUE(settle());
    EXPECT_FALSE(BoostItem::isCurrentStormReady());
}

TEST_F(BoostGate, StormWithNothingToHit) {
    start("(10115).(10111)");
    ASSERT_TRUE(press({0, 0}));
    EXPECT_TRUE(settle());
    // The pressed piece uses itself up; the other boost is no target and stays where it was.
    EXPECT_EQ(rows(), "..(10111)");
}

TEST_F(BoostGate, StormsWaitForEachOther) {
    start(Full);
    put({2, 4}, RainbowBoost), put({6, 4}, RainbowBoost);
    boostAt({2, 4})->bomb();
    boostAt({6, 4})->bomb();
    // Calling bomb() directly makes no move, so the test itself sends the state machine on its
    // way.
    states().setState(StateDrop);
    EXPECT_TRUE(settle());
    // Two entries mean that the storms ran one after the other and weren't merged into one.
    EXPECT_EQ(std::ranges::count(entered(), int(StateStormStart)), 2);
    EXPECT_EQ(board().getItemNuminMap(RainbowBoost), 0);
}

TEST_F(BoostGate, TwoRainbowsOpenAllCellsTogether) {
    start(Full);
    put({3, 4}, RainbowBoost), put(Middle, RainbowBoost);
    ASSERT_TRUE(swap({3, 4}, Middle));
    const auto isOpen = [](Vec2 cell) { return DropLockItemManager::getInstance()->isAllowDrop(cell); };
    for (int i = 0; i < 600 && std::ranges::count(entered(), int(StateStormStart)) == 0; ++i) run(Frame);
    ASSERT_FALSE(isOpen({0, 0}));
    // Stops at the first frame in which the corner is open. The middle must be open in that same
    // frame, however far apart the two cells are; the limit of 600 frames keeps a stuck board from
    // hanging the test.
    for (int i = 0; i < 600 && !isOpen({0, 0}); ++i) run(Frame);
    EXPECT_TRUE(isOpen({0, 0}));
    EXPECT_TRUE(isOpen(Middle));
}

TEST_F(BoostGate, LevelLeftInTheMiddle) {
    // These outlive the inner game, so a count of 1 after it has gone means that the test holds
    // the last reference to each piece.
    RefPtr<BoostItem> moved, other;
    {
        BoostGame left;
        left.start(Full);
        left.put(Middle, PlaneBoost), left.put({5, 4}, PlaneBoost), left.put({0, 0}, RainbowBoost);
        moved = left.boostAt(Middle), other = left.boostAt({5, 4});
        left.boostAt({0, 0})->bomb();
        ASSERT_TRUE(left.swap(Middle, {5, 4}));
    }
    EXPECT_EQ(moved->refCount(), 1); // the two don't hold each other
    EXPECT_EQ(other->refCount(), 1);
    start(Full);
    EXPECT_FALSE(BoostItem::isCurrentStormReady() || BoostItem::hasFlyingPlanes());
}
