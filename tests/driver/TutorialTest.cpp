#include "driver/Driver.h"

#include "Level/WinConditionManager.h"
#include "Scene/GameLayer.h"
#include "Scene/LevelTutorial.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <sstream>

// What the first levels teach can be done as the hand shows it, takes one move, and ends the tutorial.

class FirstLessons : public testing::TestWithParam<int> {};

TEST_P(FirstLessons, AreDoneAsShown) {
    if (!std::filesystem::exists(RESOURCES_DIR "/Item")) GTEST_SKIP() << "no pictures are built";
    for (int seed = 1; seed <= 5; ++seed) {
        Driver driver({.assets = RESOURCES_DIR, .writable = "", .picture = false});
        const auto run = [&driver](const std::string &line) {
            EXPECT_EQ(driver.run(line).find("error"), std::string::npos) << line;
        };
        run("start");
        run("seed " + std::to_string(seed));
        run("level Level/level00" + std::to_string(GetParam()) + ".json");
        run("run 5");
        const LevelTutorial *tutorial = GameLayer::instance()->getTutorialLayer();
        ASSERT_TRUE(tutorial);
        ASSERT_FALSE(tutorial->getTouchableArea().empty());
        const Rect first = tutorial->getTouchableArea().front(), last = tutorial->getTouchableArea().back();
        const auto finger = [&run](const char *phase, Rect area) {
            std::ostringstream line;
            line << "touch " << phase << " 0 " << area.x + area.width / 2 << ' ' << area.y + area.height / 2;
            run(line.str());
            run("run 0.05");
        };
        const int moves = WinConditionManager::instance()->getRestStep();
        finger("begin", first);
        if (tutorial->getGestureType() == LevelTutorial::SwapGesture) finger("move", last);
        finger("end", last);
        run("run 15");
        EXPECT_EQ(WinConditionManager::instance()->getRestStep(), moves - 1) << "seed " << seed;
        EXPECT_FALSE(GameLayer::instance()->getTutorialLayer()) << "seed " << seed;
    }
}

INSTANTIATE_TEST_SUITE_P(All, FirstLessons, testing::Values(1, 2, 3, 5));
