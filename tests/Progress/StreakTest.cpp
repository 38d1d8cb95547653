/*
 * Checks the win streak over time and across restarts: when its run opens and closes, how wins
 * raise the count, what an abandoned level costs, and what survives a sudden stop. The fixture
 * logs in at level 30, which starts a run. A level is then played by calling interruptCombo as it
 * begins and onStarsJudged once it is won. Time moves through the test Clock, and the tests log in
 * again after moving it, because a login is what renews a run.
 */
#include "App/GameModel.h"
#include "App/GameTextModel.h"
#include "App/UserModel.h"
#include "Level/BoardPlayModel.h"
#include "Level/WinConditionManager.h"
#include "Progress/Enrol.h"
#include "Progress/Streak/InspireComboModel.h"
#include "Progress/Streak/InspireComboWindow.h"
#include "WorldMap/MapEnrolment.h"
#include "tests/App/GameFixture.h"

namespace {

constexpr int Hour = 3600;

class Streak : public GameTest {
protected:
    Streak() {
        enrolProgress();
        login(30);
    }
    static InspireComboModel &streak() { return *InspireComboModel::getInstance(); }
    static void login(int level) {
        UserModel::instance()->changeCurrentLevelID(level);
        enrolment().loginStep(LoginStep::WinStreak)();
    }
    // The order matters: interruptCombo counts the level as lost in advance, and onStarsJudged
    // restores the count after the win, adding one if moreStars is set and the count is still
    // below three.
    static void play(bool moreStars) {
        streak().interruptCombo();
        streak().onStarsJudged(moreStars);
    }
};

TEST_F(Streak, RunsForTwoDaysAndRestsForOne) {
    struct Case {
        int hoursLater, count;
        bool open;
    };
    play(true);
    EXPECT_TRUE(streak().getIsActivityOpen()) << "in the very second of its start";
    // Counted from the start, these logins fall at 47, 68, 71 and 73 hours. A run lasts 48 hours
    // and its rest 24, so the first is inside the run, the next two are in the rest, and the last,
    // past 72, opens a new run with the count at 0.
    for (const auto &[hoursLater, count, open] : {Case{47, 1, true}, {21, 1, false}, {3, 1, false}, {2, 0, true}}) {
        Clock::advance(hoursLater * Hour);
        login(30);
        EXPECT_EQ(streak().getIsActivityOpen(), open) << hoursLater;
        EXPECT_EQ(streak().getComboCount(), count) << hoursLater;
    }
    Clock::advance(48 * Hour);
    EXPECT_FALSE(streak().getIsActivityOpen());
    Clock::advance(-Hour);
    EXPECT_FALSE(streak().getIsActivityOpen()) << "not before a login";
}

TEST_F(Streak, AWrongClockNeitherShutsNorRenewsIt) {
    const auto visit = [](int hoursLater) {
        Clock::advance(hoursLater * Hour);
        login(30);
        return streak().getIsActivityOpen();
    };
    play(true);
    // The start now lies 1000 hours ahead, so the run is shut. The next visit comes out one hour
    // after the start and must find the old count, so the visit with the wrong clock may not have
    // reset anything.
    EXPECT_FALSE(visit(-1000)) << "an empty battery";
    EXPECT_TRUE(visit(1001));
    EXPECT_EQ(streak().getComboCount(), 1) << "as it was";
    EXPECT_TRUE(visit(9999));
    // The visit before this one began a run 10000 hours on. Back at hour 1 that start is in the
    // future, and 25 hours later the 24 hours of rest have passed.
    EXPECT_FALSE(visit(-9999));
    EXPECT_TRUE(visit(25)) << "a rest later";
}

TEST_F(Streak, GrowsWithEachBetterWin) {
    struct Case {
        bool moreStars;
        int count;
        bool window;
        std::vector<int> boostsBefore;
    };
    // The boosts are read between interruptCombo and the win, so each row lists those of the count
    // reached by the row before. The fourth row still gets {14, 18} for a count of 1 and then
    // rises to 2. At 3 the count stops, and no window comes.
    const Case cases[] = {{false, 0, false, {}},     {true, 1, true, {}},           {false, 1, false, {14, 18}},
                          {true, 2, true, {14, 18}}, {true, 3, true, {17, 18, 14}}, {true, 3, false, {13, 14, 17, 18}}};
    for (const auto &[moreStars, count, window, boosts] : cases) {
        streak().interruptCombo();
        EXPECT_EQ(streak().getCurrentComboPowers(), boosts);
        streak().onStarsJudged(moreStars);
        EXPECT_EQ(streak().getComboCount(), count);
        EXPECT_EQ(streak().getPopupLevelupWindow(), window);
    }
}

TEST_F(Streak, IsLostWithALevelThatIsLeft) {
    play(true);
    streak().interruptCombo();
    forgetModels(); // the app was killed
    login(30);
    EXPECT_EQ(streak().getComboCount(), 0);

    play(true);
    streak().interruptCombo();
    // Clearing the stored count makes the loss final, so the win that follows has nothing to
    // restore.
    streak().clearComboCountStorage();
    play(false);
    EXPECT_EQ(streak().getComboCount(), 0);

    play(true);
    BoardPlayModel::instance()->setActivityIndex(1);
    streak().interruptCombo();
    EXPECT_EQ(streak().getComboCount(), 1) << "other levels leave it alone";
    EXPECT_TRUE(streak().getCurrentComboPowers().empty());
}

TEST_F(Streak, BeginsWithTheWinThatReachesItsLevel) {
    forgetModels();
    // The constructor has already logged in at level 30, so both the models and their saved data
    // must go before a player at level 29 can be tried.
    std::filesystem::remove_all(folder / "saved");
    forgetModels();
    login(29);
    EXPECT_FALSE(streak().getIsActivityOpen());
    BoardPlayModel::instance()->setCurLevel(29);
    WinConditionManager::instance()->init();
    WinConditionManager::instance()->updateUserDataOnWin();
    EXPECT_EQ(UserModel::instance()->getCurrentLevel(), 30);
    EXPECT_TRUE(streak().getIsActivityOpen());
}

TEST_F(Streak, IsSavedWithTheWinThatRaisedIt) {
    // The three functions prepare, act and check; the check runs for each point at which the act
    // was cut off, and whole says that it got to its end. Level and streak must agree after any
    // cut: either 31 and 1, or still the old level and 0.
    const int steps = dieAtEveryStep(
        [] {
            login(30);
            BoardPlayModel::instance()->setCurLevel(30);
            streak().interruptCombo();
        },
        [] { WinConditionManager::instance()->updateUserDataOnWin(); },
        [](bool whole) {
            const bool won = UserModel::instance()->getCurrentLevel() == 31;
            EXPECT_TRUE(won || !whole);
            EXPECT_EQ(streak().getComboCount(), won ? 1 : 0);
        });
    EXPECT_GT(steps, 1);
}

TEST_F(Streak, TellsHowLongItLasts) {
    struct Case {
        int left;
        const char *text;
        float interval;
    };
    writeAsset("text/Data/game_text_en.json",
               R"({"game_text": {"dragon_day_hour": "%dd %dh", "dragon_hour_min": "%dh %dm",
        "dragon_min_sec": "%dm %ds", "inspire_combo_activity_over": "over"}})");
    GameTextModel::instance()->init();
    // The interval is how long the text may stand before it is asked for again, and it shortens
    // ahead of a change of format. At 25 hours the text still shows days, but one second less
    // gives "24h 59m", hence 60 and not 3600. Once it is over, the 7 put in beforehand stays
    // untouched.
    for (const auto &[left, text, interval] :
         {Case{26 * Hour, "1d 2h", 3600}, Case{25 * Hour, "1d 1h", 60}, Case{25 * Hour - 1, "24h 59m", 60},
          Case{2 * Hour - 1, "1h 59m", 1}, Case{61, "1m 1s", 1}, Case{0, "over", 7}}) {
        Clock::useManual(StartTime + 48 * Hour - left);
        float next = 7;
        EXPECT_EQ(streak().getRemainTime(next), text);
        EXPECT_EQ(next, interval);
    }
}

TEST_F(Streak, ItsWindowMakesWayForTheNextThatIsDue) {
    std::string shown;
    const auto enrol = [&](MapPopupKind kind, const char *name) {
        mapEnrolment().popup(kind) = {.due = [](const MapVisit &) { return true; },
                                      .make = [] { return Node::create(); },
                                      .shown = [&shown, name] { shown += name; }};
    };
    Scene *scene = Scene::create();
    Director::instance().runScene(scene);
    Director::instance().step(0);
    const auto close = [&](bool byItself) {
        InspireComboWindow *window = InspireComboWindow::create();
        window->setAutoPop(byItself);
        scene->addChild(window);
        window->onCloseButtonPressed(nullptr);
        window->onCloseButtonPressed(nullptr); // a second tap while it fades
    };
    enrol(MapPopupKind::TimeLimitedOffer, "offer ");
    enrol(MapPopupKind::OnlineReward, "online ");
    close(true);
    close(false);
    enrol(MapPopupKind::CheckIn, "check-in ");
    close(true);
    // The offer is due at each close and yet never follows this window. Check-in goes before the
    // online reward once both are enrolled, and the second tap on a closing window brings nothing
    // more.
    EXPECT_EQ(shown, "online check-in ");
    // The enrolled functions hold a reference to the local text, so they must not outlive this
    // test.
    mapEnrolment() = {};
}

} // namespace
