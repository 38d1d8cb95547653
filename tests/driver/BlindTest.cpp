/*
 * Plays a row of random games twice, with pictures and blind, and compares the two logs line by
 * line. playAll forks a child for a whole run. There a Driver takes text commands from Player, and
 * the log comes back through a pipe. Player draws its moves from a generator seeded for the play
 * and from the board itself, so one difference in the game soon changes the moves after it too. A
 * failed command puts its error into the log, and the test stops at that word.
 */
#include "driver/Driver.h"

#include "Board/Board.h"
#include "Board/BoardStateMachine.h"
#include "Match/MatchFindOne.h"
#include "Scene/Tutorial/TutorialModel.h"
#include "Tiles/BaseTile.h"
#include "Tiles/BoostCodes.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>
#include <random>
#include <sstream>
#include <sys/wait.h>
#include <unistd.h>

// Nothing that can be seen decides or delays anything: with every picture missing, the same levels, seeds and
// moves give the same boards, scores and times.

namespace {

// Plays 70 to 79 give levels 1 to 10 (70 % 10 + 1 = 1, 79 % 10 + 1 = 10). The play's number is
// also its seed.
constexpr int Levels = 10, FirstPlay = 70, Plays = 10, Moves = 6; // each level in turn
constexpr int Boosts[] = {RowBoost, ColumnBoost, BombBoost, PlaneBoost, RainbowBoost};

class Player {
public:
    explicit Player(Driver &driver) : driver_(driver) {}

    void play(int level, int seed) {
        // Two generators start from one seed: dice_ chooses the moves, the command seeds the
        // game's own chance.
        dice_.seed(std::uint32_t(seed));
        run("seed", seed);
        run("level", "Level/level" + std::string(level < 10 ? "00" : "0") + std::to_string(level) + ".json");
        // settle() comes before the count is tested, so the board after the sixth move is logged
        // as well. Moves 2 and 5 follow the hint, the others use boosts.
        for (int move = 0; settle() && move < Moves; ++move)
            if (move % 3 == 2)
                swapHint();
            else
                useBoosts();
    }
    std::string log() const { return log_.str(); }

private:
    template <class... Words> std::string run(const Words &...words) {
        std::ostringstream line;
        ((line << ' ' << words), ...);
        const std::string answer = driver_.run(line.str());
        if (answer.starts_with(R"({"error)")) log_ << line.str() << answer << '\n';
        return answer;
    }
    void note() { log_ << run("board") << '\n' << run("states") << '\n'; }

    // True when the player may move.
    bool settle() {
        // Half a second passes first, or the rest from before the move could be taken for the rest
        // after it.
        run("run", 0.5);
        // 0.017 s rounds to one frame, so this waits a minute of game time at most.
        for (int frame = 0; frame < 3600; ++frame) {
            run("run", 0.017);
            const int state = Board::instance() ? Board::instance()->getStateMachine()->getCurState() : 0;
            const bool mayMove = state == StateStable || state == StatePrompt;
            if (!mayMove && state != StateGameWin && state != StateGameLose) continue;
            note();
            return mayMove;
        }
        log_ << "never comes to rest\n";
        return false;
    }
    int roll(int sides) { return int(dice_() % std::uint32_t(sides)); }
    int anyBoost() { return Boosts[roll(int(std::size(Boosts)))]; }

    // A boost fired, or swapped with a piece or another boost.
    void useBoosts() {
        const Board &board = *Board::instance();
        Vec2 cell, next;
        do {
            // The column stops at 7 to leave room for the neighbour among nine columns. The loop
            // needs a board with two filled neighbours and no edge between them.
            cell = {float(roll(8)), float(roll(9))};
            next = cell + ToRight;
        } while (!board.getItem(cell) || !board.getItem(next) || board.hasEdgeBetween(cell, next));
        // 0 presses one boost, 1 swaps a boost with a piece, 2 and 3 swap two boosts.
        const int kind = roll(4);
        run("put", cell.x, cell.y, anyBoost());
        if (kind > 1) run("put", next.x, next.y, anyBoost());
        if (kind)
            run("swap", cell.x, cell.y, next.x, next.y);
        else
            run("press", cell.x, cell.y);
    }
    void swapHint() {
        const swapObject best = MatchFindOne::instance()->findDisposed();
        if (best.exists() && best.first != best.second)
            run("swap", best.first.x, best.first.y, best.second.x, best.second.y);
    }

    Driver &driver_;
    std::mt19937 dice_;
    std::ostringstream log_;
};

// In a process of its own, as nothing there may be left of another game.
std::string playAll(bool blind) {
    int ends[2];
    if (pipe(ends)) return "no pipe";
    const pid_t child = fork();
    if (!child) {
        close(ends[0]);
        {
            // The inner block ends the Driver before _exit, which runs no destructors, so its
            // temporary folder is removed.
            Driver driver({.assets = RESOURCES_DIR, .writable = "", .blind = blind, .picture = false});
            // A tutorial takes touches, and is left out where it can't be seen.
            for (int level = 1; level <= Levels; ++level) TutorialModel::instance()->setTutorialPass(level);
            Player player(driver);
            for (int i = FirstPlay; i < FirstPlay + Plays; ++i) player.play(i % Levels + 1, i);
            const std::string log = player.log();
            for (std::size_t sent = 0; sent < log.size();) {
                // write may take only a part, so the rest is sent in further rounds.
                const ssize_t count = write(ends[1], log.data() + sent, log.size() - sent);
                if (count <= 0) _exit(1);
                sent += std::size_t(count);
            }
        }
        _exit(0);
    }
    // While the parent held this end open, read would wait for more instead of returning 0.
    close(ends[1]);
    std::string log;
    char part[4096];
    // Reading comes before waitpid: a child with more log than the pipe holds would block in write
    // and not exit.
    for (ssize_t count; (count = read(ends[0], part, sizeof part)) > 0;) log.append(part, std::size_t(count));
    close(ends[0]);
    int status = 0;
    waitpid(child, &status, 0);
    return status ? log + "broke off\n" : log;
}

} // namespace

TEST(Blind, PlaysTheSameGame) {
    if (!std::filesystem::exists(RESOURCES_DIR "/Item")) GTEST_SKIP() << "no pictures are built";
    std::istringstream seen(playAll(false)), blind(playAll(true));
    std::string expected, line;
    int lines = 0;
    for (; std::getline(seen, expected); ++lines) {
        ASSERT_EQ(expected.find("error"), std::string::npos) << expected;
        ASSERT_TRUE(std::getline(blind, line));
        ASSERT_EQ(line, expected) << "line " << lines;
    }
    EXPECT_FALSE(std::getline(blind, line)) << line;
    // Two empty logs would be equal too. A play with all six moves gives 14 lines.
    EXPECT_GT(lines, Plays * Moves); // two for each move, but some levels end early
}
