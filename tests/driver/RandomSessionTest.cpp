#include "driver/Driver.h"

#include "App/AppDelegate.h"
#include "App/Enrolment.h"
#include "Board/Board.h"
#include "Board/BoardStateMachine.h"
#include "Engine/ModalLayer.h"
#include "Engine/SimpleButton.h"
#include "Items/BaseItem.h"
#include "Level/WinConditionManager.h"
#include "Match/MatchFindOne.h"
#include "Scene/BoosterBar.h"
#include "Scene/GameLayer.h"
#include "Scene/LevelTutorial.h"
#include "Scene/PreLevel/MapLevelWindow.h"
#include "Tiles/BaseTile.h"
#include "Tiles/BoostCodes.h"
#include "WorldMap/MapLayer.h"
#include "platform/app/Director.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <random>
#include <sstream>

// A player who does anything at any moment: swaps, boosts, taps, drags of several fingers, buttons, the back key,
// leaving and entering levels. The game must always come back to where he can move.

namespace {

// SESSION_SEEDS=20 SESSION_FIRST_SEED=1 SESSION_STEPS=3000 plays longer; SESSION_LEVELS is a folder of level files.
constexpr int DrawnSteps = 100, BlindSteps = 500;
constexpr int LongestWait = 60; // seconds
constexpr int MostWindows = 20; // one after the other, each closed by the back key
constexpr int Boosts[] = {RowBoost, ColumnBoost, BombBoost, PlaneBoost, RainbowBoost};

int setting(const char *name, int otherwise) {
    const char *text = std::getenv(name);
    return text ? std::atoi(text) : otherwise;
}

// Front ones last.
template <class T> void collectVisible(Node &node, std::vector<T *> &found) {
    if (!node.isVisible()) return;
    if (T *one = dynamic_cast<T *>(&node)) found.push_back(one);
    for (const RefPtr<Node> &child : node.getChildren()) collectVisible(*child, found);
}
template <class T> std::vector<T *> visible() {
    std::vector<T *> found;
    if (Scene *scene = Director::instance().getRunningScene()) collectVisible<T>(*scene, found);
    return found;
}

bool hasWindow() {
    return std::ranges::any_of(visible<ModalLayer>(), [](const ModalLayer *window) {
        return window->getContentLayer() && window->getContentLayer()->getParent() &&
               window->getContentLayer()->isVisible();
    });
}

int state() {
    const Board *board = Board::instance();
    return board && board->getStateMachine() ? board->getStateMachine()->getCurState() : StateNone;
}

bool mayMove() {
    return GameLayer::instance() && GameLayer::instance()->isRunning() && visible<ModalLayer>().empty() &&
           (state() == StateStable || state() == StatePrompt) && !Board::instance()->getIsDropping();
}

bool isOnMap() { return MapLayer::instance() && MapLayer::instance()->isRunning() && visible<ModalLayer>().empty(); }
bool choosesTarget() { return state() == StateSelectPower; } // of a booster; without pictures no window tells so
bool mayAct() { return mayMove() || isOnMap() || hasWindow() || choosesTarget(); }

class Session {
public:
    Session(int seed, bool blind) : dice_(std::uint32_t(seed)), blind_(blind) {
        const char *levels = std::getenv("SESSION_LEVELS");
        for (const auto &entry : std::filesystem::directory_iterator(levels ? levels : "art/Level"))
            levels_.push_back(entry.path());
        std::ranges::sort(levels_);
        driver_ = std::make_unique<Driver>(Driver::Options{.assets = RESOURCES_DIR,
                                                           .writable = "",
                                                           .screen = {72, 128}, // drawing takes most of the time
                                                           .blind = blind,
                                                           .picture = !blind});
        run("seed", seed);
        run("start");
    }

    // What went wrong, or nothing.
    std::string play(int steps) {
        for (int step = 0; step < steps; ++step) {
            act();
            if (roll(4) == 0 && !wait(mayAct)) return report("hangs", step);
            if (roll(12) == 0 && !canPlayOn()) return report("leaves no move to make", step);
        }
        return "";
    }

private:
    template <class... Words> std::string run(const Words &...words) {
        std::ostringstream line;
        ((line << ' ' << words), ...);
        const std::string answer = driver_->run(line.str());
        log_.push_back(line.str() + (answer.find("error") == std::string::npos ? "" : answer));
        return answer;
    }
    int roll(int sides) { return int(dice_() % std::uint32_t(sides)); }
    template <class List> auto &anyOf(List &list) { return list[std::size_t(roll(int(std::size(list))))]; }

    template <class Reached> bool wait(Reached reached) {
        for (int tenth = 0; tenth < LongestWait * 10 && !reached(); ++tenth) driver_->run("run 0.1");
        return reached();
    }

    // Lets go, closes what is open, and makes a move.
    bool canPlayOn() {
        for (int finger = 0; finger < 3; ++finger) run("touch end", finger, 0, 0);
        for (int window = 0; window < MostWindows; ++window) {
            if (!wait(mayAct)) return false;
            if (isOnMap()) startLevel();
            if (choosesTarget() && !hasWindow()) GameLayer::instance()->getPowerBoardController()->unChoosePower();
            if (!hasWindow()) break;
            run("key back");
            run("run", 0.5);
        }
        if (!mayMove() || !endTutorial()) return false;
        const swapObject best = MatchFindOne::instance()->findDisposed();
        if (!best.exists()) return true; // the board is shuffled next
        run("states");
        move(best.first, best.second);
        return run("states").find("\"id\"") != std::string::npos;
    }

    void startLevel() {
        log_.push_back("start from the map");
        enrolment().energy()->addEnergy(25);
        MapLevelWindow::openCurrent();
        const std::vector<MapLevelWindow *> windows = visible<MapLevelWindow>();
        if (!windows.empty())
            windows.back()->startGame();
        else if (blind_)
            run("level", anyOf(levels_)); // without pictures there is no window
        wait(mayMove);
    }

    // He ignores the hand: the button must set him free.
    bool endTutorial() {
        const auto isOver = [] { return !GameLayer::instance()->getTutorialLayer(); };
        for (int second = 0; !isOver() && second < 5; ++second) {
            run("run", 1);
            if (isOver()) break;
            std::vector<SimpleButton *> buttons;
            collectVisible<SimpleButton>(*GameLayer::instance()->getTutorialLayer(), buttons);
            if (!buttons.empty()) press(*buttons.back());
            run("run", 0.5);
        }
        return isOver();
    }

    void move(Vec2 from, Vec2 to) {
        if (from == to)
            run("press", from.x, from.y);
        else
            run("swap", from.x, from.y, to.x, to.y);
    }

    void act() {
        const Vec2 cell{float(roll(9)), float(roll(9))}, next = cell + NearOffsets[std::size_t(roll(4))];
        switch (roll(17)) {
        case 0:
        case 1:
        case 2:
            if (const swapObject best = mayMove() ? MatchFindOne::instance()->findDisposed() : swapObject();
                best.exists())
                move(best.first, best.second);
            break;
        case 3: move(cell, next); break;
        case 4:
        case 5:
        case 6: // boosts; a running cascade is no moment to replace its pieces
            if (mayMove())
                for (Vec2 place : {cell, next})
                    if (const BaseItem *item = Board::instance()->getItem(place); item && item->getType() == 0)
                        run("put", place.x, place.y, anyOf(Boosts));
            move(cell, roll(3) ? next : cell);
            break;
        case 7: run("tap", roll(720), roll(1280)); break;
        case 8:
        case 9: touch(); break;
        case 10: run("key back"); break;
        case 11:
        case 12: pressButton(); break;
        case 13: run("run", roll(30) * 0.1); break;
        case 14: run("run", roll(10) * 0.02); break;
        case 15: hurryToTheEnd(); break;
        default: leave();
        }
    }

    void touch() {
        constexpr const char *Phases[] = {"touch begin", "touch move", "touch move", "touch end"};
        run(anyOf(Phases), roll(3), roll(720), roll(1280));
    }

    void pressButton() {
        const std::vector<SimpleButton *> buttons = visible<SimpleButton>();
        if (buttons.empty()) return;
        press(roll(2) ? *buttons.back() : *buttons[std::size_t(roll(int(buttons.size())))]);
    }

    void press(const SimpleButton &button) {
        const Size size = button.getContentSize();
        const Vec2 place = button.getNodeToWorldTransform().apply({size.width / 2, size.height / 2});
        run("tap", place.x, place.y);
    }

    // Levels are longer than the player's patience.
    void hurryToTheEnd() {
        if (!mayMove()) return;
        log_.push_back("near the end");
        WinConditionManager *goals = WinConditionManager::instance();
        if (roll(2)) return goals->setRestStep(1);
        const std::vector<TargetData> targets = goals->getTargets();
        for (const TargetData &goal : targets) goals->matchTarget(goal.getType(), goal.getCode(), goal.getNumber() - 1);
    }

    void leave() {
        GameLayer *scene = GameLayer::instance();
        switch (roll(8)) {
        case 0:
        case 1: run("level", anyOf(levels_)); break;
        case 2:
            log_.push_back("to the map");
            if (scene) scene->goToMapLayer();
            break;
        case 3:
            log_.push_back("replay");
            if (scene) scene->replay();
            break;
        case 4:
            log_.push_back("background");
            AppDelegate::enteredBackground();
            run("run", 1);
            AppDelegate::willEnterForeground();
            break;
        default: break;
        }
    }

    std::string report(const std::string &problem, int step) {
        std::ostringstream text;
        text << problem << " after step " << step << ", state " << state() << (hasWindow() ? ", a window" : "") << '\n';
        for (std::size_t i = log_.size() - std::min<std::size_t>(30, log_.size()); i < log_.size(); ++i)
            text << log_[i] << '\n';
        text << driver_->run("states") << '\n' << driver_->run("board");
        return text.str();
    }

    std::mt19937 dice_;
    const bool blind_;
    std::vector<std::string> levels_, log_;
    std::unique_ptr<Driver> driver_;
};

void playSessions(bool blind) {
    if (!std::filesystem::exists(RESOURCES_DIR "/Item")) GTEST_SKIP() << "no pictures are built";
    const int first = setting("SESSION_FIRST_SEED", 1), count = setting("SESSION_SEEDS", 1);
    for (int seed = first; seed < first + count; ++seed) {
        const std::string problem =
            Session(seed, blind).play(setting("SESSION_STEPS", blind ? BlindSteps : DrawnSteps));
        EXPECT_TRUE(problem.empty()) << "seed " << seed << ' ' << problem;
    }
}

} // namespace

TEST(RandomSession, WithPictures) { playSessions(false); }
TEST(RandomSession, Blind) { playSessions(true); }
