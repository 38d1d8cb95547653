#include "driver/RandomPlayer.h"

#include <gtest/gtest.h>

// The game must always come back to where a player can move.

namespace {

// SESSION_SEEDS=20 SESSION_FIRST_SEED=1 SESSION_STEPS=3000 plays longer; SESSION_LEVELS is a folder of level files.
constexpr int DrawnSteps = 100, BlindSteps = 500;

// What went wrong, or nothing.
std::string play(RandomPlayer &player, int steps) {
    player.launch();
    player.run("start");
    for (int step = 0; step < steps; ++step) {
        player.act();
        if (const std::string problem = player.whatIsStuck(); !problem.empty()) return player.report(problem, step);
    }
    return "";
}

void playSessions(bool blind) {
    if (!std::filesystem::exists(RESOURCES_DIR "/Item")) GTEST_SKIP() << "no pictures are built";
    const int first = setting("SESSION_FIRST_SEED", 1), count = setting("SESSION_SEEDS", 1);
    for (int seed = first; seed < first + count; ++seed) {
        RandomPlayer player(seed, blind, !blind);
        const std::string problem = play(player, setting("SESSION_STEPS", blind ? BlindSteps : DrawnSteps));
        EXPECT_TRUE(problem.empty()) << "seed " << seed << ' ' << problem;
    }
}

} // namespace

TEST(RandomSession, WithPictures) { playSessions(false); }
TEST(RandomSession, Blind) { playSessions(true); }
