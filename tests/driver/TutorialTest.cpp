/*
 * Plays the shipped tutorial levels through a Driver without a picture, once by obeying each
 * lesson and once by skipping it, and checks that the board can be played afterwards. The levels
 * come from a search of the level files, and the fixture starts a fresh driver for each case. Its
 * helpers mix driver commands, which pass time and touches, with direct reads of the game's
 * singletons, so begin() has to load a level before lesson(), moves() or mayPlay() is asked.
 */
#include "driver/Driver.h"

#include "Board/Board.h"
#include "Board/BoardStateMachine.h"
#include "Level/WinConditionManager.h"
#include "Scene/GameLayer.h"
#include "Scene/LevelTutorial.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <sstream>

// Every lesson of the levels that are shipped.

namespace {

// Searches the raw text for the quoted word instead of parsing it. The path is relative, so the
// tests must run where art/Level can be found, or the iterator throws. Directory order is
// unspecified; sorting keeps the runs alike.
std::vector<std::string> levelsWithLessons() {
    std::vector<std::string> names;
    for (const auto &entry : std::filesystem::directory_iterator("art/Level")) {
        std::ifstream file(entry.path());
        const std::string text{std::istreambuf_iterator<char>(file), {}};
        if (text.find("\"tutorial\"") != std::string::npos) names.push_back(entry.path().stem());
    }
    std::ranges::sort(names);
    return names;
}

class Lessons : public testing::Test {
protected:
    void begin(const std::string &level, int seed) {
        // The old driver goes before the new one is built; the assignment alone would have both
        // alive for a moment.
        driver_.reset();
        driver_ = std::make_unique<Driver>(Driver::Options{.assets = RESOURCES_DIR, .picture = false});
        run("start");
        run("seed " + std::to_string(seed));
        run("level Level/" + level + ".json");
        run("run 6");
    }
    void run(const std::string &line) { EXPECT_EQ(driver_->run(line).find("error"), std::string::npos) << line; }
    void finger(const char *phase, Vec2 place) {
        std::ostringstream line;
        line << "touch " << phase << " 0 " << place.x << ' ' << place.y;
        run(line.str());
        run("run 0.05");
    }
    static const LevelTutorial *lesson() { return GameLayer::instance()->getTutorialLayer(); }
    static int moves() { return WinConditionManager::instance()->getRestStep(); }
    static bool mayPlay() {
        const int state = Board::instance()->getStateMachine()->getCurState();
        return state == StateStable || state == StatePrompt;
    }
    // Where the hand shows it or, for words alone, anywhere.
    void follow() {
        // Touches go to the middle of an area: one at (100, 200) of size 80 by 40 gives (140,
        // 220). With a single area, first and last are the same place, and the finger moves
        // between them only for a swap.
        const auto middle = [](Rect area) { return Vec2(area.x + area.width / 2, area.y + area.height / 2); };
        const std::vector<Rect> areas = lesson()->getTouchableArea();
        const bool swap = lesson()->getGestureType() == LevelTutorial::SwapGesture;
        const Vec2 first = areas.empty() ? Vec2(20, 700) : middle(areas.front());
        const Vec2 last = areas.empty() ? first : middle(areas.back());
        finger("begin", first);
        if (swap) finger("move", last);
        finger("end", last);
    }

private:
    std::unique_ptr<Driver> driver_;
};

} // namespace

TEST_F(Lessons, EndWhenTheyAreFollowed) {
    if (!std::filesystem::exists(RESOURCES_DIR "/Item")) GTEST_SKIP() << "no pictures are built";
    for (const std::string &level : levelsWithLessons()) {
        for (int seed = 1; seed <= 2; ++seed) {
            SCOPED_TRACE(level + ", seed " + std::to_string(seed));
            begin(level, seed);
            ASSERT_TRUE(lesson());
            const int before = moves();
            // The limit of four steps turns a lesson that doesn't end into a failed check below
            // instead of an endless loop.
            for (int steps = 0; lesson() && steps < 4; ++steps) {
                follow();
                run("run 8");
            }
            EXPECT_FALSE(lesson());
            EXPECT_TRUE(mayPlay());
            // A whole lesson may cost one move at most: from 20, both 20 and 19 pass.
            EXPECT_GE(moves(), before - 1);
        }
    }
}

TEST_F(Lessons, HoldNobodyUpWhoSkipsThem) {
    if (!std::filesystem::exists(RESOURCES_DIR "/Item")) GTEST_SKIP() << "no pictures are built";
    for (const std::string &level : levelsWithLessons()) {
        for (int followed = 0; followed < 3; ++followed) { // steps before it is skipped
            SCOPED_TRACE(level + " after " + std::to_string(followed));
            begin(level, 1);
            for (int i = 0; lesson() && i < followed; ++i) {
                follow();
                run("run 8");
            }
            // The lesson ended by itself within these steps, so a higher count would find nothing
            // to skip either.
            if (!lesson()) break;
            // A tap at (612, 998.4), which has to dismiss the lesson at whatever step it stands.
            for (const char *phase : {"begin", "end"}) finger(phase, {0.85f * 720, 0.78f * 1280});
            run("run 1");
            EXPECT_FALSE(lesson());
            EXPECT_TRUE(mayPlay());
        }
    }
}
