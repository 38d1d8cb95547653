/*
 * Checks which cells a boost aims at, how long such an aim stays reserved, and how emitted
 * elements choose and change their target pieces. A test draws a board from text, asks
 * AutoHitHelper or CastMagicHelper for targets, then lets time run to see the hit land. Handed-out
 * targets stay taken after the call, so the order of requests matters and the aiming tests clear
 * the reserved set at their end.
 */
#include "Board/BoardFixture.h"
#include "Board/LayerText.h"
#include "Match/TestPieces.h"

#include "Match/AutoHitHelper.h"
#include "Match/CastMagicHelper.h"
#include "Match/DropLockItemManager.h"

namespace {

constexpr int Plane = 10114;

struct AimCase {
    const char *what, *rows, *goals;
    int boostCode;
    Vec2 target; // -1 for any
};
// A goal for code 8, which none of the boards using it holds, so the goal can't sway the choice.
constexpr char NoGoal[] = R"([{"type": 1, "code": 8, "num": 9}])";

class AutoHit : public BoardFixture {
protected:
    AutoHit() { enrolTestPieces(); }
};

} // namespace

TEST(AutoHitAim, HelpsTheGoalsMost) {
    const AimCase cases[] = {
        {"a goal piece", "1112", R"([{"type": 1, "code": 2, "num": 1}])", Plane, {3, 0}},
        {"the obstacle that is worth most", "1(7005)(10150)1", NoGoal, Plane, {2, 0}},
        {"a goal before any obstacle", "3(10158)(10150)", R"([{"type": 1, "code": 3, "num": 1}])", Plane, {0, 0}},
        {"the basket of the goal's oranges", "1(105)(10150)", R"([{"type": 1, "code": 108, "num": 9}])", Plane, {1, 0}},
        {"the row with the most boxes", "(10150)x1/(10150)x(10150)/xxx", NoGoal, 10117, {-1, 1}},
        {"the column with the most boxes", "(10150)(10150)/xx/(10150)1", NoGoal, 10118, {0, -1}},
    };
    for (const AimCase &row : cases) {
        // The creators have to be enrolled before build, which turns codes such as (10150) into
        // pieces.
        TestBoard game;
        enrolTestPieces();
        game.key("targets", row.goals);
        game.build(row.rows);
        const auto targets = AutoHitHelper::getTargetPoints(1, false, NoCell, row.boostCode);
        ASSERT_EQ(targets.size(), 1u) << row.what;
        // A negative coordinate is masked on both sides: for {-1, 1} found becomes {-1, y}, so a
        // hit on any column of row 1 passes.
        const Vec2 found{row.target.x < 0 ? -1 : targets[0].x, row.target.y < 0 ? -1 : targets[0].y};
        EXPECT_EQ(found, row.target) << row.what;
        // Gives back the cell reserved by this case, so that the next board starts with none
        // taken.
        AutoHitHelper::clearDisposingPointSet();
    }
}

TEST_F(AutoHit, AimsAtEachCellOnceUntilItIsHit) {
    start("12");
    // Three are asked for but the board has two pieces: the result is cut to two cells rather than
    // filled up with repeats.
    const auto both = AutoHitHelper::getTargetPoints(3, false, NoCell, Plane);
    ASSERT_EQ(both.size(), 2u);
    EXPECT_NE(both[0], both[1]);
    EXPECT_TRUE(AutoHitHelper::getTargetPoints(1, false, NoCell, Plane).empty());

    DropLockItemManager *locks = DropLockItemManager::getInstance();
    // disposeTargetItem is called directly here, so the test sets the drop mark itself; the
    // landing hit takes it off again.
    locks->markAsNotAllowDrop({0, 0});
    AutoHitHelper::disposeTargetItem({0, 0}, false, Plane);
    EXPECT_TRUE(AutoHitHelper::isDisposingPoint({0, 0}));
    run(0.5f);
    EXPECT_FALSE(AutoHitHelper::isDisposingPoint({0, 0}));
    EXPECT_TRUE(locks->isAllowDrop({0, 0}));
    EXPECT_TRUE(settle());
    // Cell {1, 0} was reserved too, but reserving alone hits nothing: its 2 still stands.
    EXPECT_EQ(rows(), ".2");
    AutoHitHelper::clearDisposingPointSet();
}

TEST_F(AutoHit, PlanesPreferWhatHelpsMost) {
    const std::pair<int, int> expected[] = {{13, 6}, {SoapBubbleType, 5}, {24, 3}, {25, 3}, {0, 1}, {104, 0}};
    for (auto [type, priority] : expected) EXPECT_EQ(AutoHitHelper::getPriorityInCommonPriorityList(type), priority);
}

using Emission = AutoHit;

TEST_F(Emission, ThrowsEachElementOntoItsOwnPiece) {
    start("12/21");
    // Five elements of code 1 compete for two pieces of colour 2, so three of them get no target.
    const std::vector<BoardElementData> elements(5, BoardElementData(CastMagicHelper::ItemElement, 1, 1, 1));
    const auto targets = CastMagicHelper::getEmitTargetPos(321, elements, false, 1);
    EXPECT_EQ(CellSet(targets.begin(), targets.end()), (CellSet{{1, 0}, {0, 1}})); // never onto its own kind
    // The first call has taken both cells, and nothing was emitted at them since.
    EXPECT_TRUE(CastMagicHelper::getEmitTargetPos(321, elements, false, 1).empty());
}

TEST_F(Emission, LandsWithoutAnyPicture) {
    start("12/21");
    DropLockItemManager *locks = DropLockItemManager::getInstance();
    const auto emit = [](Vec2 to, int code) {
        return CastMagicHelper::playEmitAnimation({0, 0}, to, CastMagicHelper::ItemElement, code,
                                                  CastMagicHelper::Suslik, 0);
    };
    // The returned 0.9 s is the time until the landing: after 0.7 s the board is unchanged, after
    // 0.7 + 0.2 the 2 at {1, 0} has become a 3. The item lock is held for just that time.
    EXPECT_FLOAT_EQ(emit({1, 0}, 3), 0.9f);
    EXPECT_EQ(locks->lockItemCount(), 1);
    run(0.7f);
    EXPECT_EQ(rows(), "12/21");
    run(0.2f);
    EXPECT_EQ(rows(), "13/21");
    EXPECT_EQ(locks->lockItemCount(), 0);
    // The piece at {1, 0} is a 3 by now, and 40 becomes 43. No piece stands at {5, 5}, so 230
    // comes back as it was.
    EXPECT_EQ(CastMagicHelper::getNewTargetCode({1, 0}, CastMagicHelper::ItemElement, 40), 43);
    EXPECT_EQ(CastMagicHelper::getNewTargetCode({5, 5}, CastMagicHelper::ItemElement, 230), 230);
}
