/*
 * Drives the game with dice of its own, through text commands to a Driver and direct calls into
 * the game. act() makes one random step, and whatIsStuck() afterwards sometimes waits for the game
 * to settle or goes as far as making a move. Commands and notes go into a short log, which
 * report() prints with the state of the board. launch() must come before anything that runs a
 * command, since it makes the driver.
 */
#pragma once

#include "driver/Driver.h"
#include "driver/Screen.h"

#include "App/AppDelegate.h"
#include "App/Enrolment.h"
#include "App/UserModel.h"
#include "Engine/Show.h"
#include "Engine/SimpleButton.h"
#include "Items/BaseItem.h"
#include "Level/BoardPlayModel.h"
#include "Level/WinConditionManager.h"
#include "Match/MatchFindOne.h"
#include "Scene/BoosterBar.h"
#include "Scene/LevelTutorial.h"
#include "Scene/PreLevel/LevelFiles.h"
#include "Scene/PreLevel/MapLevelWindow.h"
#include "Tiles/BaseTile.h"
#include "Tiles/BoostCodes.h"

#include <algorithm>
#include <cstdlib>
#include <deque>
#include <filesystem>
#include <random>
#include <sstream>
#include <typeinfo>

// Of the environment, for long runs.
inline int setting(const char *name, int otherwise) {
    const char *text = std::getenv(name);
    // A text that is no number counts as 0, so a wrong number of seeds plays none at all.
    return text ? std::atoi(text) : otherwise;
}

// Does anything at any moment: swaps, boosts, taps, drags of several fingers, buttons, the back key, leaving and
// entering levels. The same number gives the same play.
class RandomPlayer {
public:
    RandomPlayer(int seed, bool blind, bool drawn) : dice_(std::uint32_t(seed)), blind_(blind), drawn_(drawn) {
        const char *levels = std::getenv("SESSION_LEVELS");
        for (const auto &entry : std::filesystem::directory_iterator(levels ? levels : "art/Level"))
            levels_.push_back(entry.path());
        // A directory is listed in no fixed order; without sorting, the same seed could pick other
        // levels on another machine.
        std::ranges::sort(levels_);
    }

    // Finds the game as it was left in that folder; without one he is new to it.
    void launch(const std::string &writable = "") {
        // The old game must be gone before the new one is built: make_unique alone would build the
        // second while the first is still there.
        end();
        driver_ = std::make_unique<Driver>(Driver::Options{.assets = RESOURCES_DIR,
                                                           .writable = writable,
                                                           .screen = {72, 128}, // drawing takes most of the time
                                                           .blind = blind_,
                                                           .picture = drawn_});
        // The game's own chance comes from the same dice, so one seed settles both.
        run("seed", roll(1000));
    }

    void end() { driver_.reset(); }

    template <class... Words> std::string run(const Words &...words) {
        // Each word gets a space before it: run("tap", 3, 4) sends " tap 3 4". Answers are logged
        // just when they tell of an error.
        std::ostringstream line;
        ((line << ' ' << words), ...);
        const std::string answer = driver_->run(line.str());
        note(line.str() + (answer.find("error") == std::string::npos ? "" : answer));
        return answer;
    }
    void note(const std::string &done) {
        log_.push_back(done);
        if (log_.size() > LinesToTell) log_.pop_front();
    }
    // Gives 0 to sides - 1, so as a condition roll(4) holds three times in four and roll(4) == 0
    // once. Sides must be above 0, and so a list for anyOf() may not be empty.
    int roll(int sides) { return int(dice_() % std::uint32_t(sides)); }
    template <class List> auto &anyOf(List &list) { return list[std::size_t(roll(int(std::size(list))))]; }

    template <class Reached> bool wait(Reached reached) {
        // Goes past run(), so that up to 600 waiting steps do not push the player's acts out of
        // the log. If it is reached already, no time passes.
        for (int tenth = 0; tenth < LongestWait * 10 && !reached(); ++tenth) driver_->run("run 0.1");
        return reached();
    }

    // Tries it only now and then: much goes wrong only while much goes on.
    std::string whatIsStuck() {
        if (roll(4) == 0 && !wait(mayAct)) return "hangs";
        if (roll(12) == 0 && !canPlayOn()) return "leaves no move to make";
        return "";
    }

    // Lets go, closes what is open, and makes a move.
    bool canPlayOn() {
        // The same three fingers that touch() uses; one still held down could disturb the move.
        for (int finger = 0; finger < 3; ++finger) run("touch end", finger, 0, 0);
        for (int window = 0; window < MostWindows; ++window) {
            if (!wait(mayAct)) return false;
            if (isOnMap()) startLevel();
            // A booster waiting for its target keeps the board from being still, so mayMove()
            // would not come true.
            if (choosesTarget() && !hasWindow()) GameLayer::instance()->getPowerBoardController()->unChoosePower();
            if (!hasWindow()) break;
            run("key back");
            run("run", 0.5);
        }
        if (!wait(mayMove) || !endTutorial()) return false;            // the last window may still be leaving
        for (int attempt = 0; attempt < 8; ++attempt, run("run", 1)) { // boosters may still be coming onto the board
            const swapObject best = MatchFindOne::instance()->findDisposed();
            if (!best.exists()) return true; // the board is shuffled next
            // This answer is thrown away; the one after the move decides. Without an "id" in it
            // the move had no effect, and after a second the next attempt looks for a move anew.
            run("states");
            move(best.first, best.second);
            if (run("states").find("\"id\"") != std::string::npos) return true;
        }
        return false;
    }

    void startLevel() {
        note("start from the map");
        enrolment().energy()->addEnergy(25);
        const int level = UserModel::instance()->getCurrentLevel();
        showOnScene(MapLevelWindow::create(LevelFiles::exists(level) ? level : 1)); // after the last: any
        const std::vector<MapLevelWindow *> windows = visible<MapLevelWindow>();
        // The last one is in front. What comes of it is not checked here: callers find out with
        // mayMove() or GameLayer::instance().
        if (!windows.empty())
            windows.back()->startGame();
        else if (blind_)
            run("level", anyOf(levels_)); // without pictures there is no window
        wait(mayMove);
    }

    // He ignores the hand: the button must set him free.
    bool endTutorial() {
        const auto isOver = [] { return !GameLayer::instance()->getTutorialLayer(); };
        // Five rounds of a second and a half at most. There must be a level already, as the layer
        // is asked without a check.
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
        // The cell lies within 0 to 8 both ways, but may hold no piece, so the boosts below ask
        // for one first.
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
            // One time in three the cell is pressed instead of swapped, as move() takes two equal
            // places for a press.
            move(cell, roll(3) ? next : cell);
            break;
        case 7: run("tap", roll(720), roll(1280)); break;
        case 8:
        case 9: touch(); break;
        case 10: run("key back"); break;
        case 11:
        case 12: pressButton(); break;
        case 13: run("run", roll(30) * 0.1); break;
        // At most 0.18 seconds, so that the next act falls into the middle of whatever is moving.
        case 14: run("run", roll(10) * 0.02); break;
        case 15: hurryToTheEnd(); break;
        default: leave();
        }
    }

    void touch() {
        // Phases and fingers are rolled independently, so a finger may move or end without having
        // begun.
        constexpr const char *Phases[] = {"touch begin", "touch move", "touch move", "touch end"};
        run(anyOf(Phases), roll(3), roll(720), roll(1280));
    }

    void pressButton() {
        std::vector<SimpleButton *> buttons = visible<SimpleButton>();
        std::erase_if(buttons, [](const SimpleButton *button) {
            // A tap outside the screen would reach nothing, as on a map that has been scrolled
            // away.
            return !Rect{0, 0, 720, 1280}.contains(middleOf(*button));
        });
        if (buttons.empty()) return;
        // Half of the taps go to the front button, which is likely to belong to an open window;
        // the others may hit one that is covered.
        press(roll(2) ? *buttons.back() : *buttons[std::size_t(roll(int(buttons.size())))]);
    }

    static Vec2 middleOf(const SimpleButton &button) {
        return button.getNodeToWorldTransform().apply(button.getContentSize().half());
    }
    void press(const SimpleButton &button) {
        const Vec2 place = middleOf(button);
        run("tap", place.x, place.y);
    }

    // Levels are longer than the player's patience.
    void hurryToTheEnd() {
        if (!mayMove()) return;
        note("near the end");
        WinConditionManager *goals = WinConditionManager::instance();
        if (roll(2)) return goals->setRestStep(1);
        // A copy, because matchTarget() may change the goals while the loop runs. A goal of 20 is
        // matched 19 times, and one is left to play for.
        const std::vector<TargetData> targets = goals->getTargets();
        for (const TargetData &goal : targets) goals->matchTarget(goal.getType(), goal.getCode(), goal.getNumber() - 1);
    }

    // What was found is gone from the play model: only reading the level's file again brings it back.
    static bool hasBuried() {
        const BoardPlayModel *level = BoardPlayModel::instance();
        return level->getTicketRule() || level->getTreasureRule();
    }

    void leave() {
        GameLayer *scene = GameLayer::instance();
        // Three of the eight rolls do nothing. On the map there is no GameLayer, hence the checks
        // of scene.
        switch (roll(8)) {
        case 0:
        case 1: run("level", anyOf(levels_)); break;
        case 2:
            note("to the map");
            if (scene) scene->goToMapLayer();
            break;
        case 3:
            note("replay");
            if (scene && !hasBuried()) scene->replay();
            break;
        case 4:
            note("background");
            AppDelegate::enteredBackground();
            run("run", 1);
            AppDelegate::willEnterForeground();
            break;
        default: break;
        }
    }

    std::string report(const std::string &problem, int step) {
        // To play it again takes the seed, which the tests print before this text, and the same
        // settings.
        std::ostringstream text;
        text << problem << " after step " << step << ", state " << boardState() << (hasWindow() ? ", a window" : "")
             << '\n';
        for (const ModalLayer *window : visible<ModalLayer>()) text << typeid(*window).name() << '\n';
        for (const std::string &line : log_) text << line << '\n';
        text << driver_->run("states") << '\n' << driver_->run("board");
        return text.str();
    }

private:
    static constexpr int LongestWait = 60; // seconds
    static constexpr int MostWindows = 20; // one after the other, each closed by the back key
    static constexpr int Boosts[] = {RowBoost, ColumnBoost, BombBoost, PlaneBoost, RainbowBoost};
    static constexpr std::size_t LinesToTell = 60;

    // Everything random is drawn from here in order, so one roll more or less anywhere changes the
    // rest of the play for every seed.
    std::mt19937 dice_;
    const bool blind_, drawn_;
    std::vector<std::string> levels_;
    std::deque<std::string> log_;
    std::unique_ptr<Driver> driver_;
};
