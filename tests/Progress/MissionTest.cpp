/*
 * Tests the daily missions with a two-mission list written as an asset and a clock that is moved
 * by hand. A login parses the list and picks the open mission, level events told to the listeners
 * add to its progress, and a claim pays it and moves on to the next. Forgetting the models between
 * steps makes the next login work from what was saved, which tells stored state from state in
 * memory. The last test swaps the small list for the game's own.
 */
#include "FeatureFixture.h"

#include "App/DataManager.h"
#include "Level/BoardPlayModel.h"
#include "Level/LevelListener.h"
#include "Progress/Missions/MissionMapButton.h"
#include "Progress/Missions/MissionModel.h"
#include "Progress/Missions/MissionWindow.h"

namespace {

constexpr int Hour = 3600;
// Mission 1 wants 30 of code 3 and pays 100 gold. Mission 2 wants 12 of code 4 and pays three
// hours, which the map's bar shows as +3h. The counts of 12, 18, 30 and 45 in the tests are chosen
// against these targets.
constexpr std::string_view List = R"({"mission": [
    {"id": 1, "desc": "a", "target": [{"type": 12, "aim": 3, "num": 30}], "rewards": [{"type": 1, "id": 1, "amount": 100}]},
    {"id": 2, "desc": "b", "target": [{"type": 12, "aim": 4, "num": 12}], "rewards": [{"type": 5, "id": 2, "amount": 3}]}]})";

class Missions : public FeatureTest {
protected:
    Missions() {
        // The list must be there before the first login parses it. Level 20 is the first with
        // missions: at 19 a login finds none.
        writeAsset("data/mission.json", List);
        reach(20);
    }
    static MissionModel &model() { return *MissionModel::getInstance(); }
    static void reach(int level) { user().changeCurrentLevelID(level); }
    static int login() { // the mission that is open then
        model().parseServerData();
        const MissionTarget *mission = model().getCurrentMission();
        return mission ? mission->getMissionID() : 0;
    }
    // -1 keeps having no mission apart from a mission with nothing collected yet.
    static int collected() {
        return model().getCurrentMission() ? model().getCurrentMission()->getMissionAchieve() : -1;
    }
    static void tell(const std::function<void(LevelListener &)> &call) { LevelListener::tellAll(call); }
    static void play(int code, int count) {
        tell([](LevelListener &listener) { listener.onLevelInit(); });
        tell([=](LevelListener &listener) { listener.onCollected(1, code, count); });
    }
    // The stars are judged before the win is recorded, and the mission needs both: with moreStars
    // false the same win adds nothing.
    static void win(int code, int count, bool moreStars = true) {
        play(code, count);
        tell([=](LevelListener &listener) { listener.onStarsJudged(moreStars); });
        tell([](LevelListener &listener) { listener.onWinRecorded(); });
    }
    static void claim() { mapEnrolment().missions()->claimIfAccomplished(); } // as the map does
};

} // namespace

TEST_F(Missions, ADayWithAndADayWithout) {
    reach(19);
    EXPECT_EQ(login(), 0);
    reach(20);
    EXPECT_EQ(login(), 1);
    win(3, 12);
    // Missions are open for a day and shut for the next. At 25 hours they are over, at 25 + 22 =
    // 47 still shut, and at 49 open again with the 12 collected earlier.
    Clock::advance(25 * Hour);
    forgetModels();
    EXPECT_EQ(login(), 0) << "over";
    Clock::advance(22 * Hour);
    EXPECT_EQ(login(), 0) << "a day without";
    Clock::advance(2 * Hour);
    EXPECT_EQ(login(), 1);
    EXPECT_EQ(collected(), 12) << "it goes on where it was";

    win(3, 18);
    claim();
    win(4, 12);
    claim();
    EXPECT_EQ(login(), 0) << "all done";
    forgetModels();
    EXPECT_EQ(login(), 0) << "for this time";
    Clock::advance(49 * Hour);
    EXPECT_EQ(login(), 1) << "from the first one again";
}

TEST_F(Missions, AClockThatGoesToAndFroRepeatsNone) {
    for (const int missions : {2, 0, 0}) {
        Clock::advance(99 * Hour);
        int done = 0;
        // Each round has one claim. In the first, code 4 is collected before mission 1 is claimed,
        // so mission 2 needs the second round and done reaches 2. Later trips lead to the same
        // date again, where nothing is left to do.
        for (; login() != 0; ++done) {
            win(3, 30);
            win(4, 12);
            claim();
        }
        EXPECT_EQ(done, missions);
        Clock::advance(-99 * Hour);
        EXPECT_EQ(login(), 0);
    }
}

TEST_F(Missions, OneLaunchWithADateFarAheadEndsThemForADay) {
    Clock::advance(400 * 24 * Hour);
    EXPECT_EQ(login(), 1);
    // Coming back from the far date shuts the missions for about a day, not for 400: 23 hours are
    // too few, 25 are enough.
    Clock::advance(-400 * 24 * Hour);
    EXPECT_EQ(login(), 0);
    Clock::advance(23 * Hour);
    EXPECT_EQ(login(), 0);
    Clock::advance(2 * Hour);
    EXPECT_EQ(login(), 1);
}

TEST_F(Missions, OnlyWinsCount) {
    login();
    MissionService *map = mapEnrolment().missions();
    // Collecting alone saves nothing for the mission, since a lost level must leave it as it was.
    play(3, 12);
    tell([](LevelListener &listener) { listener.onLevelFailed(); });
    EXPECT_FALSE(map->hasProgressOfLevel());
    win(3, 12, false); // played before, no more stars
    win(2, 12);
    EXPECT_EQ(collected(), 0);
    win(3, 12);
    EXPECT_EQ(collected(), 12);
    EXPECT_TRUE(map->hasProgressOfLevel());
    win(3, 18);
    forgetModels();
    login();
    EXPECT_EQ(collected(), 30) << "saved with the win";
    const int before = gold();
    // The second claim finds mission 2 with nothing collected, so only one reward of 100 is paid.
    claim();
    claim();
    EXPECT_EQ(gold(), before + 100);
    EXPECT_EQ(model().getCurrentMission()->getMissionID(), 2);
}

TEST_F(Missions, Aims) {
    // A positive aim is compared with the code, so 3 takes code 3 but not 4. A negative one is
    // compared with the goal type: -3 takes code 55 under goal type 3 but not under 4. Aim 0
    // matches nothing, not even code 0. A level of 0 allows any level, otherwise it must be the
    // current one, here 25.
    constexpr struct {
        int aim, level, goalType, code;
        bool counts;
    } Cases[] = {
        {3, 0, 1, 3, true},   {3, 0, 1, 4, false},   {3, 25, 1, 3, true}, {3, 24, 1, 3, false},
        {-3, 0, 3, 55, true}, {-3, 0, 4, 55, false}, {0, 0, 1, 0, false}, {-5, 0, 5, -5, true},
    };
    BoardPlayModel::instance()->setCurLevel(25);
    for (const auto &[aim, level, goalType, code, counts] : Cases) {
        const std::string text = R"({"target": [{"type": 12, "num": 9, "aim": )" + std::to_string(aim) +
                                 R"(, "lvl": )" + std::to_string(level) + "}]}";
        MissionTarget *mission =
            MissionTarget::createWithJson(dynamic_cast<Dictionary *>(DataManager::instance()->dataStream2Dict(text)));
        EXPECT_EQ(mission->updateProgressOnLevel(1, MissionModel::getMissionTargetCode(goalType, code)), counts)
            << aim << " " << code;
    }
}

TEST_F(Missions, DamagedFilesAreNoMissions) {
    login();
    win(3, 12);
    forgetModels();
    writeSaved("mission_cache.dat", R"({"lastupdatetime":0,"sweetmi)");
    EXPECT_EQ(login(), 0);
    forgetModels();
    for (const char *list : {"", "[]", R"({"mission": 3})", R"({"mission": [null, {"id": 1}]})"}) {
        writeAsset("data/mission.json", list);
        forgetModels();
        // 49 hours is the step that reopens missions in the first test, so a 0 here speaks for the
        // bad list and not for a shut day.
        Clock::advance(49 * Hour);
        EXPECT_EQ(login(), 0) << list;
        claim();
    }
}

TEST_F(Missions, SuddenDeathPaysNothingTwice) {
    const int steps = dieAtEveryStep(
        [this] {
            reach(20);
            user().setHardCurrency(50, true);
            login();
            win(3, 30);
            restart();
        },
        claim,
        [](bool whole) {
            // Gold, open mission and progress must agree wherever the claim was cut off: either
            // 150 gold and mission 2 at 0, or 50 gold and mission 1 still at 30, ready to be
            // claimed again.
            const bool paid = gold() != 50;
            EXPECT_TRUE(paid || !whole);
            EXPECT_EQ(gold(), paid ? 150 : 50);
            EXPECT_EQ(login(), paid ? 2 : 1);
            EXPECT_EQ(collected(), paid ? 0 : 30);
        });
    EXPECT_GT(steps, 1);
}

TEST_F(Missions, TheMapsBarShowsTheMission) {
    picture("window/mission/mission_bar.png", 630, 96);
    picture("window/mission/daizi.png", 84, 32);
    login();
    const RefPtr<MissionMapButton> bar = show(MissionMapButton::create());
    EXPECT_EQ(texts(bar), (std::vector<std::string>{"100", "0/30"}));
    win(3, 45);
    bar->onRewardIconArrived();
    EXPECT_EQ(texts(bar).back(), "30/30") << "never more than asked";
    // The bar isn't told to update here; the claim itself has to bring it to mission 2.
    claim();
    EXPECT_EQ(texts(bar), (std::vector<std::string>{"+3h", "0/12"}));
    Clock::advance(25 * Hour);
    bar->updateContent();
    EXPECT_FALSE(bar->isVisible());
}

TEST_F(Missions, ABarWithoutAnAimIsEmpty) {
    // With num 0 the filled share would be 0 divided by 0, which the bar has to survive.
    writeAsset("data/mission.json", R"({"mission": [{"id": 1, "target": [{"type": 12, "aim": 1, "num": 0}]}]})");
    picture("window/mission/mission_bar.png", 630, 96);
    picture("window/mission/progress_bar.png", 346, 30);
    login();
    const RefPtr<MissionMapButton> bar = show(MissionMapButton::create());
    EXPECT_EQ(texts(bar).back(), "0/0");
}

TEST_F(Missions, TheWindowClaims) {
    login();
    win(3, 30);
    const int before = gold();
    const RefPtr<MissionWindow> window = MissionWindow::create();
    showOnScene(window);
    // The second press comes before any frame has run, while the window is still closing, and must
    // not pay again.
    window->onGetRewardButtonPressed(nullptr);
    window->onGetRewardButtonPressed(nullptr);
    run(0.5f);
    EXPECT_EQ(gold(), before + 100);
    EXPECT_EQ(model().getCurrentMission()->getMissionID(), 2);
    EXPECT_FALSE(window->getParent());
}

// The game's own list can be played to its end.
TEST_F(Missions, ShippedOnes) {
    Files::setAssetsDir("art");
    forgetModels();
    login();
    std::set<std::string> icons;
    for (int id = 1; id <= 6; ++id) {
        const MissionTarget *mission = model().getCurrentMission();
        ASSERT_TRUE(mission) << id;
        EXPECT_EQ(mission->getMissionID(), id);
        EXPECT_EQ(mission->getMissionRewards().size(), 1u);
        icons.insert(mission->getTargetIconRes());
        // Feeding each mission its own aim and target finishes it in one win, so six rounds must
        // use up the list.
        win(mission->getMissionAim(), mission->getMissionTarget());
        claim();
    }
    EXPECT_EQ(icons.size(), 6u);
    EXPECT_FALSE(model().getCurrentMission());
}
