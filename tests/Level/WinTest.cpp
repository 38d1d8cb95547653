/*
 * Plays levels by hand through the win conditions: swaps, collected pieces and scores go in, and
 * the verdict, remaining goals, stars, rewards and saved progress are read back. start() loads a
 * level and begins the count, so it has to come before any move or score. An Ear records what
 * listeners are told and in which order. The later tests add the user's record and the rewards,
 * which outlive a single start() and therefore carry over within a test.
 */
#include "Level/LevelFixture.h"

#include "App/UserModel.h"
#include "Level/ParseScore.h"

namespace {

// Notes what it hears.
class Ear : public LevelListener {
public:
    void onCollected(int type, int code, int count) override {
        heard.push_back("collected " + std::to_string(type) + " " + std::to_string(code) + " " + std::to_string(count));
    }
    // This one answers a question instead of noting an event: the level is added to the caller's
    // list.
    void addUnlockLevels(std::vector<int> &levels) override { levels.push_back(unlockLevel); }
    void onMoveTaken() override { heard.push_back("move"); }
    void onStarsJudged(bool more) override { heard.push_back(more ? "more stars" : "no more stars"); }
    void onNextLevelOpened(int level) override { heard.push_back("won " + std::to_string(level)); }
    void onEnergyWon(int energy) override { heard.push_back("energy " + std::to_string(energy)); }
    void onWinRecorded() override { heard.push_back("recorded"); }
    // Emptying the list as it is read makes each check see only what was heard since the last one.
    std::vector<std::string> take() { return std::exchange(heard, {}); }
    int unlockLevel = 0;

private:
    std::vector<std::string> heard;
};

using Heard = std::vector<std::string>;

class WinTest : public LevelTest {
protected:
    // Reads the running count of the win conditions; the model's own list keeps the numbers the
    // level was loaded with.
    int left(int goal) { return win().getTargets()[static_cast<std::size_t>(goal)].getNumber(); }
};

} // namespace

TEST_F(WinTest, PlayModesDecideWhatWinsAndLoses) {
    // All levels have the plain limit of 20 moves. In mode 0 a loss needs exactly 0 moves left
    // with a goal still open, so 19 and 21 moves both decide nothing. With 5 hit points in mode 1,
    // collecting 4 still loses although the goal asks for 1, and 7 wins. Modes 3 and 4 do not lose
    // when the moves run out, while mode 8 does.
    const struct {
        const char *level;
        int collected, moves;
        bool wins, loses;
    } rows[] = {
        {"'playMode':0", 0, 0, true, false},
        {"'playMode':0,'targets':[{'code':1,'num':3}]", 2, 20, false, true},
        {"'playMode':0,'targets':[{'code':1,'num':3}]", 2, 19, false, false},
        {"'playMode':0,'targets':[{'code':1,'num':3}]", 2, 21, false, false}, // below 0 is no loss
        {"'playMode':0,'targets':[{'code':1,'num':3}]", 3, 20, true, false},
        {"'playMode':5,'targets':[{'code':1,'num':3}]", 9, 20, true, false},
        {"'playMode':0,'targets':[{'code':1,'num':0}]", 1, 0, false, false}, // counts up
        {"'playMode':1,'witchHitPoints':5,'targets':[{'code':1,'num':1}]", 4, 20, false, true},
        {"'playMode':1,'witchHitPoints':5,'targets':[{'code':1,'num':1}]", 7, 20, true, false},
        {"'playMode':2,'witchHitPoints':5,'targets':[{'code':1,'num':1}]", 1, 0, false, false},
        {"'playMode':2,'targets':[{'code':1,'num':1}]", 0, 0, false, true},
        {"'playMode':3", 0, 20, false, false},
        {"'playMode':4", 0, 20, false, false},
        {"'playMode':8", 0, 20, false, true},
    };
    for (const auto &row : rows) {
        start(row.level);
        // The moves are used up before anything is collected, so a goal met with the last move has
        // to count as a win and not as a loss.
        for (int i = 0; i < row.moves; ++i) win().onOneSwapFinished();
        win().matchTarget(TargetData::Item, 1, row.collected);
        EXPECT_EQ(win().isWin(), row.wins) << row.level << " " << row.collected;
        EXPECT_EQ(win().isLose(), row.loses) << row.level << " " << row.moves;
    }
}

TEST_F(WinTest, GoalsCountWhatIsCollected) {
    start("'targets':[{'code':1,'num':5},{'code':1,'num':9},{'type':5,'code':11103,'num':0},{'code':2,'num':7}]");
    Ear ear;
    // The return value is the index of the goal that took the pieces, or -1. Listeners hear the
    // code the pieces were counted as, here 1 for 491, and they also hear of pieces no goal wants.
    EXPECT_EQ(win().matchTarget(1, 491, 3), 0); // counts as code 1
    EXPECT_EQ(win().matchTarget(5, 11103, 2), 2);
    EXPECT_EQ(win().matchTarget(1, 6, 4), -1);
    EXPECT_EQ(ear.take(), (Heard{"collected 1 1 3", "collected 5 11103 2", "collected 1 6 4"}));
    EXPECT_EQ(left(0), 2);
    // A goal that starts at 0 counts upwards, so this is the number collected so far.
    EXPECT_EQ(left(2), 2);
    // Up adds to what is left instead of taking away: 5 - 3 + 2 = 4.
    win().matchTarget(1, 1, 2, WinConditionManager::Up);
    EXPECT_EQ(left(0), 4);
    EXPECT_EQ(win().getMaxRemainTargetCode(), 1);
    EXPECT_EQ(win().getCurrentGap(), 1);
    // Far more than the 4 still wanted: the goal stops at 0, and the surplus does not pass on to
    // the second goal of code 1.
    win().matchTarget(1, 1, 50);
    EXPECT_EQ(left(0), 0);
    EXPECT_EQ(left(1), 9); // only the first of its kind counts
    // The amount counted up is included as it stands and the surplus in full, but not the 4 pieces
    // that met no goal.
    EXPECT_EQ(win().getTotalCollectionNum(), 3 + 2 + 2 + 50);
    EXPECT_EQ(win().getTargetIndex(1, 1, false), 0);
    EXPECT_EQ(win().getTargetIndex(1, 1, true), -1);
    // The goals are counted down on a copy, so the level's own definition still says 5.
    EXPECT_EQ(model().getTargets()[0].getNumber(), 5);
}

TEST_F(WinTest, MovesLeftAreNotedWhenTheGoalsAreFirstMet) {
    start("'targets':[{'code':1,'num':1}]");
    win().onOneSwapFinished();
    win().matchTarget(1, 1, 1);
    // The goals are already met, so this move lowers the moves left to 18, but the 19 noted at the
    // win must not be overwritten by the second match.
    win().onOneSwapFinished();
    win().matchTarget(1, 1, 1);
    EXPECT_EQ(win().getRestStepWhenWin(), 19);
    EXPECT_EQ(win().getRestStep(), 18);
    EXPECT_EQ(win().getRealStep(), 2);
}

TEST_F(WinTest, StarsGrowBetweenTheirThresholds) {
    // starScores are percentages of the goal: 40 units give thresholds of 40, 48 and 60, so 44 is
    // half way from the first to the second and yields 1.5. starScoresNew holds the thresholds
    // themselves. Equal thresholds leave no width to divide by, so 500 of 500 is 3 stars and 501
    // is 4. With falling thresholds the last one decides: 400 lies above 200 and gives 4 although
    // the first asks for 500.
    const struct {
        const char *level;
        float score, stars;
    } rows[] = {
        {"'targets':[{'code':1,'num':40}],'starScores':[100,120,150]", 20, 0.5f},
        {"'targets':[{'code':1,'num':40}],'starScores':[100,120,150]", 40, 1},
        {"'targets':[{'code':1,'num':40}],'starScores':[100,120,150]", 44, 1.5f},
        {"'targets':[{'code':1,'num':40}],'starScores':[100,120,150]", 54, 2.5f},
        {"'targets':[{'code':1,'num':40}],'starScores':[100,120,150]", 60, 3},
        {"'targets':[{'code':1,'num':40}],'starScores':[100,120,150]", 65, 3.5f},
        {"'targets':[{'code':1,'num':40}],'starScores':[100,120,150]", 999, 4},
        {"'starScoresNew':[1000,2000,3000]", 1500, 1.5f},
        {"'starScoresNew':[1000]", 1000, 4},      // 115 and 130 stand in for the missing ones
        {"'targets':[{'code':1,'num':0}]", 0, 3}, // no units to count: every threshold is 0
        {"'targets':[{'code':1,'num':0}]", 1, 4},
        {"'starScoresNew':[500,500,500]", 500, 3},
        {"'starScoresNew':[500,500,500]", 501, 4},
        {"'starScoresNew':[500,300,200]", 400, 4},
    };
    for (const auto &row : rows) {
        start(row.level);
        win().addScore(row.score);
        EXPECT_FLOAT_EQ(win().getStarLevel(), row.stars) << row.level << " " << row.score;
    }
}

TEST_F(WinTest, ScoreStaysInItsRangeAndIsShownInItsUnit) {
    listen("EventGameScoreUpdated");
    start("'targets':[{'code':1,'num':50}],'restStepScore':5");
    win().addScore(2.5f);
    // When goal units are counted, the score is kept in hundredths, so 2.5 units read as 250;
    // asked for in its unit, it is cut to the whole number 2.
    EXPECT_EQ(win().getCurrentScore(), 250);
    EXPECT_EQ(win().getCurrentScore(true), 2);
    EXPECT_EQ(model().getOneRestStepScore(), 2); // 5 % of 50, whole units
    // Taking away more than there is stops at 0, and the change is still announced, which makes
    // two events for two calls.
    win().addScore(-10);
    EXPECT_EQ(win().getCurrentScore(), 0);
    EXPECT_EQ(events.size(), 2u);
    start("'starScoresNew':[1,2,3],'restStepScoreNew':700");
    // With starScoresNew the score counts plain points and is held at 1000000; restStepScoreNew is
    // likewise taken as it is, without a percentage.
    win().addScore(2e6f);
    EXPECT_EQ(win().getCurrentScore(), 1000000);
    EXPECT_EQ(model().getOneRestStepScore(), 700);
}

TEST_F(WinTest, ClearingScoresByWhatWasCleared) {
    struct Piece : ScoredObject {
        int code, extra;
        Piece(int itemCode, int extraScore = 0) : code(itemCode), extra(extraScore) {}
        int getItemCode() const override { return code; }
        int getExtraScore(const ParseScore &) const override { return extra; }
    };
    // Measures one clearing as the difference in score, so the cases may follow each other without
    // a new start. The parser is asked for on each call because the level, and with it the way of
    // scoring, changes near the end.
    const auto scoreOf = [&](auto clear) {
        const int before = win().getCurrentScore(true);
        clear(*model().getScoreParser());
        return win().getCurrentScore(true) - before;
    };
    start("'starScoresNew':[1,2,3],'targets':[{'code':1,'num':5}]");
    // Code 1 is the goal and pays double: 20 where code 2 gets 10. The combo adds to the base: 30
    // + 100 * 30 = 3030 at 100, while 101 is out of range and leaves the bare 30.
    const struct {
        int code, kind, combo, points;
    } matches[] = {{2, 1, 0, 10}, {1, 1, 0, 20}, {1, 5, 2, 240}, {2, 4, 100, 3030}, {2, 4, 101, 30}, {2, 6, 0, 0}};
    for (const auto &row : matches) {
        const Piece piece(row.code);
        EXPECT_EQ(scoreOf([&](auto &score) { score.handlerMatchPattternDisposed(&piece, row.kind, row.combo); }),
                  row.points);
    }
    // Several codes sit on both sides of a border, such as 20 with nothing and 21 with 1000, or
    // 430 with nothing and 431 with 2000, so a range shifted by one is noticed.
    const std::pair<int, int> items[] = {{1, 0},      {20, 0},      {21, 1000},   {23, 100},    {45, 200},
                                         {47, 0},     {141, 3000},  {319, 0},     {329, 1000},  {430, 0},
                                         {431, 2000}, {437, 100},   {10115, 300}, {10126, 600}, {10150, 500},
                                         {11113, 50}, {12211, 200}, {12212, 100}};
    for (const auto &[code, points] : items) {
        const Piece piece(code);
        EXPECT_EQ(scoreOf([&](auto &score) { score.handlerSpecialItem(&piece); }), points) << code;
    }
    // The edge carries code -1, which names no item, and brings its points as the extra part.
    const Piece edge(-1, ParseScore::EdgeScore), red(1), blue(5), stone(21);
    EXPECT_EQ(scoreOf([&](auto &score) { score.handlerSpecialItem(&edge); }), 200);
    EXPECT_EQ(scoreOf([&](auto &score) { score.handlerNormalItemSpecialDisposed(&red); }), 40);
    EXPECT_EQ(scoreOf([&](auto &score) { score.handlerNormalItemSpecialDisposed(&blue); }), 20);
    EXPECT_EQ(scoreOf([&](auto &score) { score.handlerNormalItemSpecialDisposed(&stone); }), 0);
    EXPECT_EQ(scoreOf([](auto &score) { score.handlerBottomElement(3, 1); }), 100);
    EXPECT_EQ(model().getScoreParser()->getTreasureItemAddedScore(2, 1), 500);

    start("'targets':[{'code':1,'num':5}]"); // counts goal units: nothing of this scores
    EXPECT_EQ(scoreOf([&](auto &score) { score.handlerMatchPattternDisposed(&red, 1, 0); }), 0);
    EXPECT_EQ(scoreOf([&](auto &score) { score.handlerSpecialItem(&stone); }), 0);
}

TEST_F(WinTest, FrontierWinOpensTheNextLevelAndPays) {
    start("'targets':[{'code':1,'num':10}]");
    Ear ear;
    UserModel &user = *UserModel::instance();
    const int gold = user.getHardCurrency();
    model().setCurLevel(1);
    win().matchTarget(1, 1, 10);
    // 13 units are 130 % of the goal of 10, enough for three stars, and are saved as 1300
    // hundredths.
    win().addScore(13);
    WorldRewards::current().hardCurrencyByBoostItem = 4;
    // Drops the note about the collected pieces, so that the next check holds only what the win
    // itself sets off.
    ear.take();
    win().updateUserDataOnWin();
    EXPECT_EQ(ear.take(), (Heard{"more stars", "won 1", "energy 5", "recorded"}));
    EXPECT_TRUE(win().getIsFirstWin());
    EXPECT_EQ(user.getCurrentLevel(), 2);
    EXPECT_EQ(user.getLevelStar(1), 3);
    EXPECT_EQ(user.getLevelScore(1), 1300);
    // 10 for the win plus the 4 of the boost item counted three times make 22. The boost amount is
    // then cleared, or a later win would pay it again.
    EXPECT_EQ(user.getHardCurrency(), gold + 10 + 3 * 4);
    EXPECT_EQ(WorldRewards::current().hardCurrency, 22);
    EXPECT_EQ(WorldRewards::current().hardCurrencyByBoostItem, 0);
    // Once the win is recorded the score is closed, so late points cannot make it differ from the
    // saved one.
    win().addScore(50); // of a boost that still fires
    EXPECT_EQ(win().getCurrentScore(), 1300);

    // Played again, with fewer stars: nothing is paid twice, though the map never showed the reward.
    win().init();
    // init() has set the score back to 0, so this win is worse than the saved one: the stars and
    // score of the record stay, and only energy is given again.
    win().updateUserDataOnWin();
    EXPECT_EQ(ear.take(), (Heard{"no more stars", "energy 5", "recorded"}));
    EXPECT_EQ(user.getHardCurrency(), gold + 22);
    EXPECT_EQ(user.getCurrentLevel(), 2);
    EXPECT_EQ(user.getLevelStar(1), 3);
    EXPECT_EQ(user.getLevelScore(1), 1300);
}

TEST_F(WinTest, ActivityLevelsLeaveTheRecordAlone) {
    start("");
    Ear ear;
    model().setCurLevel(1);
    model().setActivityIndex(2);
    // Left over from before the win: an activity level must still clear it, although it touches
    // neither the user's level nor the listeners.
    WorldRewards::current().energy = 3;
    win().updateUserDataOnWin();
    EXPECT_EQ(UserModel::instance()->getCurrentLevel(), 1);
    EXPECT_EQ(WorldRewards::current().energy, 0);
    EXPECT_TRUE(ear.take().empty());
}

TEST_F(WinTest, ReachingAnUnlockLevelLogsInAgain) {
    int logins = 0;
    enrolment().loginStep(LoginStep::Missions) = [&logins] { ++logins; };
    Ear ear;
    // The counter runs on through both rounds, so 5 has to come first: winning level 1 leads to
    // level 2, which does not reach it. With 2 first, its login would still be counted in the
    // round for 5.
    for (const int unlockLevel : {5, 2}) {
        ear.unlockLevel = unlockLevel;
        start("");
        model().setCurLevel(1);
        win().updateUserDataOnWin();
        EXPECT_EQ(logins, unlockLevel == 2) << unlockLevel;
    }
}

TEST_F(WinTest, SpreadingGoalsShowWhatIsOnTheBoard) {
    struct Helper : SpreadHelper {
        explicit Helper(int onBoard) : count(onBoard) {}
        int getAllCount() override { return count; }
        int count;
    };
    const auto make = [](int count) {
        return [count]() -> SpreadHelper * {
            auto *helper = new Helper(count);
            // The pool takes over the new helper and frees it when drained, so the caller gets a
            // plain pointer it must not delete.
            AutoreleasePool::add(helper);
            return helper;
        };
    };
    // These replace whatever the fixture enrolled; its destructor empties the enrolment, so they
    // do not reach the next test.
    levelEnrolment().createImprisonParser = make(3);
    levelEnrolment().createSoapBubbleHelper = make(4);
    levelEnrolment().createOilHelper = make(5);
    start("'targets':[{'code':261,'num':9},{'code':10158,'num':9},{'type':5,'code':11103,'num':9},{'code':1,'num':9}]");
    win().refreshTargetCount();
    // The first three goals drop their 9 for the count of their helper, 3, 4 and 5 in the order of
    // the goals. Code 1 does not spread and keeps its 9.
    for (int goal = 0; goal < 4; ++goal) EXPECT_EQ(left(goal), goal < 3 ? goal + 3 : 9);
}
