/*
 * Plays seeded random lives of one player and compares what he owns before and after his acts. A
 * step does something at random under a watch for debts and for gold spent on nothing, sometimes
 * kills the game and starts it again from its folder, and now and then checks that play can go on.
 * Each Life has its own driver and a folder for the saved game, which the restarts share. The last
 * test goes back and forth between map and level instead and counts the objects left alive.
 */
#include "driver/Belongings.h"
#include "driver/RandomPlayer.h"

#include "Progress/CheckIn/CheckInWindow.h"
#include "Progress/LevelChest/LevelChestWindow.h"
#include "Progress/Missions/MissionWindow.h"
#include "Progress/Wheel/WheelLotteryWindow.h"
#include "Scene/SceneEnrolment.h"
#include "Store/Advertising/FreeGiftWindow.h"
#include "WorldMap/MapEnrolment.h"
#include "platform/base/Clock.h"
#include "platform/host/Host.h"

#include <gtest/gtest.h>

#include <iostream>
#include <set>
#include <unistd.h>

// Weeks with the game: map, windows, levels, purchases and videos of every ending, clocks that go wrong, and sudden
// deaths, also in the middle of a save. The player never owes, pays for nothing, or loses what he has.

namespace {

// LIFE_SEEDS=20 LIFE_FIRST_SEED=1 LIFE_STEPS=3000 plays longer, and tells which windows were met.
constexpr int Steps = 250, DrawnOnes = 4;                           // every fourth: drawing takes most of the time
constexpr int Reached[] = {1, 2, 5, 9, 12, 18, 25, 40, 60, 81, 83}; // levels; there are 82
constexpr int Minute = 60, Hour = 60 * Minute, Day = 24 * Hour;
// The negative ones set the clock back, so that he returns at an earlier time than he left.
constexpr int Absences[] = {5, Minute, Hour, 5 * Hour, Day, 26 * Hour, 8 * Day, -Hour, -3 * Day};
constexpr const char *Gifts[] = {"1:1:3000", "4:11:3 4:12:3 4:13:3", "11:1:2 11:2:2 11:3:2", "5:2:2", "12:1:1:1 5:1:3"};
constexpr const char *Endings[] = {"startPurchase", "loadAdvertisement", "showAdvertisement"};

class Life : RandomPlayer {
public:
    // Pictures are drawn when the play is not blind and the seed is a multiple of DrawnOnes: seeds
    // 4 and 8 are drawn, the default seed 1 is not.
    Life(int seed, bool blind) : RandomPlayer(seed, blind, !blind && seed % DrawnOnes == 0) {
        std::filesystem::create_directories(home_);
        launch(home_);
        // Three lives in four begin at one of the levels above, the others as a new player.
        if (roll(4)) run("player", anyOf(Reached), roll(2) * 20'000);
        begin();
    }
    ~Life() {
        // The driver goes first, so that the game is gone before its folders are removed.
        end();
        for (const auto &folder : {home_, found_}) std::filesystem::remove_all(folder);
    }

    // What went wrong, or nothing.
    std::string live(int steps) {
        for (int step = 0; step < steps; ++step) {
            std::string problem = watched([this] { live(); });
            // One step in a hundred, so 250 steps bring two or three deaths.
            if (problem.empty() && roll(100) == 0) problem = die();
            const bool stays = !GameLayer::instance() && roll(5); // on the map: looking leads to a level
            if (problem.empty() && !stays) problem = whatIsStuck();
            if (!problem.empty()) return report(problem, step);
            for (const ModalLayer *window : visible<ModalLayer>()) met_.insert(typeid(*window).name());
        }
        return "";
    }
    const std::set<std::string> &met() const { return met_; }

private:
    void begin() {
        // The host's answers are set before the start, so that they already hold when the game
        // first asks.
        run("answer getNetworkStatus", roll(10) ? 1 : 0);
        run("answer isAdvertisementReady", roll(10) ? "admob_mediation" : "");
        chooseEndings();
        run("start");
    }

    void chooseEndings() {
        for (const char *method : Endings) {
            const std::vector<std::string> names = StandInHost::endings(method);
            // The first ending gets half of the rolls and its share of the other half: among three
            // endings it comes up two times in three.
            run("answer", method, roll(2) ? names.front() : anyOf(names));
        }
    }

    void live() {
        // While a move is possible, three steps in four stay with the level, and one in 25 of
        // these goes back to the map. All other steps reach the switch, where seven of the sixteen
        // rolls press a button.
        if (mayMove() && roll(4)) return roll(25) ? act() : GameLayer::instance()->goToMapLayer();
        switch (roll(16)) {
        case 0: return gesture(1);
        case 1: return gesture(2);
        case 2: return chooseEndings();
        case 3: return beAway(anyOf(Absences));
        case 4:
            if (!hasWindow()) run("reward", anyOf(Gifts));
            return;
        case 5:
        case 6: return act();
        case 7: run("run", 3); return;
        case 8: return openAnything();
        default: return pressButton();
        }
    }

    // Also what this build's map has no button for.
    void openAnything() {
        if (hasWindow() || !MapLayer::instance()) return;
        const SceneEnrolment &scene = sceneEnrolment();
        // The log names a window by its place in this list: "opens window 4" is the wheel. The
        // entries are functions, so that just the chosen window is created.
        const std::function<Node *()> windows[] = {
            mapEnrolment().settingWindow,
            scene.energyWindow,
            scene.goldShop,
            [&] { return scene.boosterShop(1 + roll(4)); },
            [&] { return static_cast<Node *>(WheelLotteryWindow::create()); },
            [&] { return static_cast<Node *>(MissionWindow::create()); },
            [&] { return static_cast<Node *>(CheckInWindow::create()); },
            [&] { return static_cast<Node *>(LevelChestWindow::create()); },
            [&] { return static_cast<Node *>(FreeGiftWindow::create()); },
        };
        const int chosen = roll(int(std::size(windows)));
        note("opens window " + std::to_string(chosen));
        showOnScene(windows[chosen]());
    }

    // A fling, or a pinch.
    void gesture(int fingers) {
        std::vector<Vec2> from, to;
        for (int finger = 0; finger < fingers; ++finger) {
            from.push_back({float(roll(720)), float(roll(1280))});
            to.push_back({float(roll(720)), float(roll(1280))});
            run("touch begin", finger, from.back().x, from.back().y);
        }
        // All fingers are down before the first one moves, and then they move in turn, which makes
        // two of them a pinch. A finger going from x 100 to 600 passes 200, 300, 400 and 500 on
        // its way.
        constexpr int Parts = 5;
        for (int part = 1; part <= Parts; ++part)
            for (int finger = 0; finger < fingers; ++finger) {
                const Vec2 start = from[std::size_t(finger)], way = to[std::size_t(finger)] - start;
                run("touch move", finger, start.x + way.x * part / Parts, start.y + way.y * part / Parts);
            }
        for (int finger = 0; finger < fingers; ++finger)
            run("touch end", finger, to[std::size_t(finger)].x, to[std::size_t(finger)].y);
    }

    void beAway(int seconds) {
        note("away for " + std::to_string(seconds));
        // The clock jumps while the game is in the background, so that it meets the new time on
        // its return.
        AppDelegate::enteredBackground();
        run("clock", Clock::wallSeconds() + seconds);
        AppDelegate::willEnterForeground();
        if (roll(2)) AppDelegate::onHostApplicationStart();
        run("run", 0.1);
    }

    // Nobody ever owes, and gold goes only for something.
    template <class Act> std::string watched(Act doSomething) {
        const Belongings before = belongings();
        const int moves = WinConditionManager::instance()->getRestStep();
        doSomething();
        const Belongings now = belongings();
        for (const auto &[name, count] : now)
            if (count < 0) return "owes " + name;
        // The second argument of missing() is what he has, the first what he should have. Turned
        // round as here, it tells what he gained: if gold falls from 900 to 800 and a booster is
        // added, that is a fair purchase.
        if (now.at("gold") >= before.at("gold") || !missing(now, before).empty()) return "";
        // More hours may be fewer than before, if a day has passed meanwhile.
        if (now.at("endless energy") != before.at("endless energy")) return "";
        // More moves in the level are also worth gold, but are compared on their own.
        return WinConditionManager::instance()->getRestStep() > moves ? ""
                                                                      : "paid for nothing: " + missing(before, now);
    }

    // After his next act; or while it is saved, and then all of it counts or nothing.
    std::string die() {
        const Belongings before = belongings();
        const bool inTheMidst = roll(2);
        Events &events = Director::instance().events();
        bool copied = false;
        const auto copy = [&](Ref *) {
            // The first change of the act is the moment of death; later ones must not overwrite
            // the copy.
            if (std::exchange(copied, true)) return;
            std::filesystem::remove_all(found_);
            std::filesystem::copy(home_, found_, std::filesystem::copy_options::recursive);
        };
        if (inTheMidst) events.observe(static_cast<const void *>(this), "EventUserPropertyChanged", copy);
        live();
        // The observer refers to local variables, so it must be gone before this method returns.
        // If the act changed nothing, nothing was copied, and the death is a plain one.
        events.ignoreAll(static_cast<const void *>(this));
        const Belongings after = belongings();
        const std::int64_t time = Clock::wallSeconds();
        // The game must have ended before its folder is replaced by the copy, and the time is read
        // before that, because the new driver is given it again.
        end();
        if (copied) {
            std::filesystem::remove_all(home_);
            std::filesystem::rename(found_, home_);
        }
        note(copied ? "dies while something is saved" : "dies");
        launch(home_);
        run("clock", time);
        begin();
        const Belongings now = belongings();
        const std::string lost = missing(after, now);
        // After a plain death he must have all he had at the end. After a copied one, what he had
        // before the act will do too. Say the act turned 1000 gold into 900 and a booster: 1000
        // without the booster passes, 900 without it lacks something either way and is reported.
        return lost.empty() || (copied && missing(before, now).empty()) ? "" : "lost by a death: " + lost;
    }

    // The process id keeps test runs side by side apart. This must be declared before found_,
    // which is made from it.
    const std::filesystem::path home_ =
        std::filesystem::temp_directory_path() / ("plumegrove-life-" + std::to_string(getpid()));
    // It lies next to home_, so that a rename is enough to put it in place.
    const std::filesystem::path found_ = home_.string() + "-found";
    std::set<std::string> met_;
};

void liveLives(bool blind) {
    if (!std::filesystem::exists(RESOURCES_DIR "/Item")) GTEST_SKIP() << "no pictures are built";
    const int first = setting("LIFE_FIRST_SEED", 1), count = setting("LIFE_SEEDS", 1);
    for (int seed = first; seed < first + count; ++seed) {
        Life life(seed, blind);
        const std::string problem = life.live(setting("LIFE_STEPS", Steps));
        // A failed seed does not stop the ones after it.
        EXPECT_TRUE(problem.empty()) << "seed " << seed << ' ' << problem;
        if (!std::getenv("LIFE_STEPS")) continue;
        std::cout << "seed " << seed;
        for (const std::string &window : life.met()) std::cout << " met:" << window;
        std::cout << std::endl;
    }
}

} // namespace

TEST(RandomLife, WithPictures) { liveLives(false); }
TEST(RandomLife, Blind) { liveLives(true); }

TEST(RandomLife, LeavesNothingBehindOnTheMap) {
    if (!std::filesystem::exists(RESOURCES_DIR "/Item")) GTEST_SKIP() << "no pictures are built";
    RandomPlayer player(1, false, false);
    player.launch();
    player.run("player 30");
    player.run("start");
    std::vector<long> alive;
    for (int visit = 0; visit < 10; ++visit) {
        // Windows that open by themselves on the map are closed, so that objects are counted in
        // the same situation on each visit.
        for (int window = 0; window < 4; ++window) {
            player.run("run 2");
            player.run("key back");
        }
        player.run("run 2");
        ASSERT_TRUE(isOnMap());
        alive.push_back(Ref::alive());
        player.startLevel();
        ASSERT_TRUE(GameLayer::instance());
        GameLayer::instance()->goToMapLayer();
    }
    // What is read once stays; which buttons wobble differs.
    const auto middle = alive.begin() + 5;
    // The first visit is left out, as it still loads things. The lowest count of visits 5 to 9 may
    // not exceed the lowest of visits 1 to 4; the minimum evens out what differs by chance, while
    // a leak on each visit would raise all later counts.
    EXPECT_LE(*std::min_element(middle, alive.end()), *std::min_element(alive.begin() + 1, middle))
        << testing::PrintToString(alive);
}
