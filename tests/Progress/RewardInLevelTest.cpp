/*
 * Presents a single booster inside an open level and checks that it is credited at once, before
 * any frame has run, and that the show ends at the expected time. The two boosters end at
 * different times.
 */
#include "Scene/LevelSceneFixture.h"

#include "App/PowerModel.h"
#include "App/UserModel.h"
#include "Boosters/Enrol.h"
#include "Progress/Enrol.h"
#include "Progress/Rewards/RewardObtainWindow.h"
#include "Scene/BoosterBar.h"

// One booster flies to its place in the bar, if it has one there.
TEST_F(LevelScene, ABoosterWonInALevelIsCreditedWithOrWithoutAPlaceInTheBar) {
    useFont();
    enrolBoosters();
    enrolProgress();
    PowerModel::instance()->init();
    picture("Icon/power_spoon.png", 100, 100);
    picture("Icon/power_add5.png", 100, 100);
    open("1121/3434/5656");
    const struct {
        int property, booster;
        float end;
    } rows[] = {{11, BoosterBar::SpoonId, 1.28f}, {15, BoosterBar::FiveMovesId, 1.03f}};
    for (const auto &[property, booster, end] : rows) {
        SCOPED_TRACE(booster);
        const int owned = UserModel::instance()->getPowerNum(booster);
        // The callback copies the running time. If it never comes, ended stays -1 and the
        // comparison below fails.
        float time = 0, ended = -1;
        RewardObtainWindow::present({{PropertyPower, property, 1, 0}}, {}, [&](Ref *) { ended = time; });
        EXPECT_EQ(UserModel::instance()->getPowerNum(booster), owned + 1);
        for (; time < 5; time += Frame) run(Frame);
        EXPECT_NEAR(ended, end, 0.05f);
    }
}
