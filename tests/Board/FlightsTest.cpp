/*
 * Checks what is reported when pieces count for a goal: the place of each piece within its match,
 * as the stage receives it, and whether units of a goal also raise the score.
 */
#include "Board/BoardFixture.h"
#include "Board/LevelStage.h"
#include "Engine/EngineEnrolment.h"
#include "Level/BoardPlayModel.h"
#include "Level/ParseScore.h"
#include "Level/WinConditionManager.h"

class FlightsTest : public BoardFixture {};

TEST_F(FlightsTest, PiecesOfAMatchLeaveOneAfterAnother) {
    struct Stage : LevelStage {
        void runCollectAnimation(int, Vec2, int, int, Vec2, float, ClearedGroup group) override {
            counts.push_back(group.count), orders.push_back(group.order);
        }
        std::vector<int> counts, orders;
    } stage;
    LevelStage::enter(&stage);
    key("targets", R"([{"type":1,"code":1,"num":9}])");
    start("2324/1141/3433/4343");
    ASSERT_TRUE(swap({2, 1}, {3, 1}));
    EXPECT_TRUE(settle());
    LevelStage::leave(&stage);
    // One call for each of the three 1s: all know the size of the group, and the orders run from
    // 0.
    EXPECT_EQ(stage.counts, (std::vector{3, 3, 3}));
    EXPECT_EQ(stage.orders, (std::vector{0, 1, 2}));
}

TEST_F(FlightsTest, ScoreWhereGoalUnitsAreTheScore) {
    const EngineEnrolment &ties = engineEnrolment();
    start("123/231/312");
    EXPECT_EQ(ties.board(), &board());

    ParseScore *score = BoardPlayModel::instance()->getScoreParser();
    ASSERT_TRUE(score);
    const auto raw = [] { return WinConditionManager::instance()->getCurrentScore(true); };
    // With star type 0 a counted unit is also a point; with 1 the raw score must stay as it was.
    for (const int starType : {0, 1}) {
        score->setStarType(starType);
        const int before = raw();
        ties.countUnits(1);
        EXPECT_EQ(raw() - before, starType == 0 ? 1 : 0);
    }
}
