#include "Board/BoardFixture.h"
#include "Engine/EngineEnrolment.h"
#include "Items/BaseItem.h"
#include "Level/BoardPlayModel.h"
#include "Level/WinConditionManager.h"

class FlightsTest : public BoardFixture {};

TEST_F(FlightsTest, KnowWhatWasClearedAndScoreItWhereGoalUnitsAreTheScore) {
    const EngineEnrolment &ties = engineEnrolment();
    start("123/231/312");
    const Vec2 cell{0, 0};
    BaseItem *piece = board().getItem(cell);
    ASSERT_TRUE(piece);
    piece->setTogetherDisposeNum(4);
    piece->setDisposeAnimOrder(2);
    EXPECT_EQ(ties.clearedAt(cell).together, 4);
    EXPECT_EQ(ties.clearedAt(cell).order, 2);
    EXPECT_EQ(ties.clearedAt({8, 8}).together, 0);
    EXPECT_EQ(ties.board(), &board());

    ParseScore *score = BoardPlayModel::instance()->getScoreParser();
    ASSERT_TRUE(score);
    const auto raw = [] { return WinConditionManager::instance()->getCurrentScore(true); };
    for (const int starType : {0, 1}) {
        score->setStarType(starType);
        const int before = raw();
        ties.countUnits(1);
        EXPECT_EQ(raw() - before, starType == 0 ? 1 : 0);
    }
}
