/*
 * Plays 170 visits of one player and compares the game with a separate ledger after each group of
 * actions. Each helper enters in the ledger what the rules grant, then claims the same thing in
 * the game, mostly through its window and twice over, so a double payment shows as a difference.
 * The fixture keeps the true time apart from the clock the game reads, which is wrong for some
 * visits. Entries are made before the claim where the claim would move the model on to its next
 * reward.
 */
#include "FeatureFixture.h"

#include "App/GameModel.h"
#include "App/PropertyModel.h"
#include "Level/BoardPlayModel.h"
#include "Level/LevelListener.h"
#include "Level/WinConditionManager.h"
#include "Progress/CheckIn/CheckInWindow.h"
#include "Progress/CheckIn/CheckinModel.h"
#include "Progress/Energy/EnergyModel.h"
#include "Progress/GiftBox/GiftBoxRewards.h"
#include "Progress/GiftBox/GiftboxModel.h"
#include "Progress/LevelChest/LevelChestModel.h"
#include "Progress/LevelChest/LevelChestRewardWindow.h"
#include "Progress/Missions/MissionModel.h"
#include "Progress/OnlineReward/OnlineRewardModel.h"
#include "Progress/OnlineReward/OnlineRewardWindow.h"
#include "Progress/Streak/InspireComboModel.h"
#include "Progress/Wheel/WheelLotteryModel.h"
#include "Progress/Wheel/WheelLotteryWindow.h"

#include <algorithm>
#include <random>

namespace {

constexpr int Minute = 60, Hour = 60 * Minute, Day = 24 * Hour;
constexpr int LevelCost = 5, WinEnergy = 5, WinGold = 10;

// What the player must own, reckoned from the rules alone.

// A point in three minutes, up to 25, by the time that truly goes by; full while energy is endless.
struct EnergyRule {
    double points = 25;
    long long endlessUntil = 0;

    // Here now is the time after the seconds have passed. 900 seconds give 900 / 180 = 5 points.
    // If the endless time ran out on the way, points is still 25 from before, so nothing is lost.
    void pass(long long now, int seconds) {
        points = now < endlessUntil ? 25 : std::min(points + seconds / 180.0, 25.0);
    }
    // New hours are added to the end of a running period, not to the present: with 30 minutes
    // left, one more hour makes 90 minutes.
    void addHours(long long now, int hours) {
        endlessUntil = std::max(now, endlessUntil) + hours * Hour;
        points = 25;
    }
};

// The starting values are what a new player owns, so the first check() already tests them.
// Boosters and start boosters are counted apart, and an id such as 14 may occur in both.
struct Ledger {
    int gold = 200, level = 1;
    std::map<int, int> boosters{{1, 3}, {3, 3}, {4, 3}, {14, 3}}, startBoosters{{9, 3}, {13, 3}, {14, 3}};
    EnergyRule energy;
};

class Months : public FeatureTest {
protected:
    // Both missions take the code that playLevel() collects, 20 per win. The first is therefore
    // done after two wins (40 of 30) and the second after three (60 of 50).
    Months() {
        writeAsset("data/mission.json", R"({"mission":[
            {"id":1,"target":[{"type":12,"aim":1,"num":30,"lvl":0}],"rewards":[{"type":1,"id":1,"amount":40}]},
            {"id":2,"target":[{"type":12,"aim":1,"num":50,"lvl":0}],"rewards":[{"type":4,"id":11,"amount":1}]}]})");
        launch();
        energy().setInfiniteEndTimeIfNecessary(); // as the map does
        owed.energy.addHours(now, 1);
    }

    // The device time has to be answered before the login, which would otherwise work with the one
    // from the last visit.
    void launch() {
        forgetModels();
        restart();
        tellDevice();
        GameModel::instance()->loginService();
        CheckinModel::getInstance()->setOffered(true);
    }
    // The time since the device was started follows the true time and not the clock, so it stays
    // right while clockError is set.
    void tellDevice() { host->answer("getCpuTime", std::to_string(now - started)); }

    // With the game open.
    void play(int seconds) {
        // Time goes by in steps of one second, clock and director together, so that timers in the
        // game run as they would in play instead of seeing one big jump.
        for (int second = 0; second < seconds; ++second) {
            Clock::advance(1);
            director.step(1);
        }
        now += seconds;
        tellDevice();
        owed.energy.pass(now, seconds);
        timePlayed += seconds;
    }
    void leave(int seconds) {
        director.events().post("EventEnterBackground");
        now += seconds;
        // The clock is set from the true time each time, so an error doesn't add up over visits
        // and is gone once clockError is 0 again.
        Clock::useManual(double(now + clockError));
        owed.energy.pass(now, seconds);
        launch();
    }

    // Rewards name boosters by property id while the ledger and the user count them by booster id,
    // hence the conversion. A type without a rule fails the test rather than being passed over.
    void add(const PropertyData &good) {
        switch (good.getType()) {
        case PropertyHardCurrency: owed.gold += good.getNum(); break;
        case PropertyPower: owed.boosters[PropertyModel::propertyID2PowerID(good.getID())] += good.getNum(); break;
        case PropertyMapPower:
            owed.startBoosters[PropertyModel::propertyID2MapPowerID(good.getID())] += good.getNum();
            break;
        case PropertyEnergy: owed.energy.addHours(now, good.getNum()); break;
        default: FAIL() << "no rule for type " << good.getType();
        }
    }

    void playLevel(bool win);
    // What the player does on every visit. Each claims twice where he can.
    void claimForTimePlayed();
    void checkIn();
    void spinWheel();
    void openGiftBox();
    void openChest();
    void claimMission();

    void check() {
        EXPECT_EQ(user().getCurrentLevel(), owed.level);
        EXPECT_EQ(gold(), owed.gold);
        for (const auto &[id, count] : owed.boosters) EXPECT_EQ(user().getPowerNum(id), count) << "booster " << id;
        for (const auto &[id, count] : owed.startBoosters)
            EXPECT_EQ(user().getMapPowerNum(id), count) << "start booster " << id;
        EXPECT_EQ(endless(), now < owed.energy.endlessUntil);
        // Points are fractions here. The tolerance of 0.05 is worth 9 seconds at 180 seconds a
        // point.
        EXPECT_NEAR(energy().getCurrentEnergy(), endless() ? 25 : owed.energy.points, 0.05);
    }

    static EnergyModel &energy() { return *EnergyModel::getInstance(); }
    // The end time is read as the seconds left, and less than one second counts as over.
    static bool endless() { return energy().getInfiniteEndTime() >= 1; }

    long long now = StartTime, started = StartTime - Day, clockError = 0; // of the true time
    Ledger owed;
    int timePlayed = 0, timeRewards = 0, spins = 0, chests = 0, missions = 0; // since the last reward; rewards so far
    std::vector<long long> checkIns;                                          // true days
};

// A win returns the energy it cost, up to the limit. From 20 points, 5 are taken, two minutes add
// 120 / 180 = 0.67 and the win adds 5, which makes 20.67. A loss returns nothing. While energy is
// endless nothing is charged, neither in the game nor in the ledger.
void Months::playLevel(bool win) {
    ASSERT_TRUE(energy().subtractEnergy(LevelCost));
    if (!endless()) owed.energy.points -= LevelCost;
    InspireComboModel &streak = *InspireComboModel::getInstance();
    // Both values are read before the level begins, because interruptCombo() below touches the
    // streak. A win must then give one more than before, up to 3, and a loss 0; outside the
    // activity the count stays as it was.
    const bool counts = streak.getIsActivityOpen();
    const int wins = streak.getComboCount();
    BoardPlayModel::instance()->setCurLevel(owed.level);
    LevelListener::tellAll([](LevelListener &listener) { listener.onLevelInit(); });
    if (counts) streak.interruptCombo();
    play(2 * Minute);
    LevelListener::tellAll([](LevelListener &listener) { listener.onCollected(1, 1, 20); });
    if (!win) {
        streak.clearComboCountStorage();
        LevelListener::tellAll([](LevelListener &listener) { listener.onLevelFailed(); });
        EXPECT_EQ(streak.getComboCount(), counts ? 0 : wins);
        return;
    }
    WinConditionManager::instance()->updateUserDataOnWin();
    owed.energy.points = std::min(owed.energy.points + WinEnergy, 25.0);
    owed.gold += WinGold;
    ++owed.level;
    EXPECT_EQ(streak.getComboCount(), counts ? std::min(wins + 1, 3) : wins);
    openGiftBox();
    claimMission();
}

// Five minutes each, 50 gold more each time, twelve a day.
void Months::claimForTimePlayed() {
    OnlineRewardModel &model = *OnlineRewardModel::getInstance();
    if (!model.getHasReward()) return;
    EXPECT_GE(timePlayed, 5 * Minute);
    timePlayed = 0;
    ++timeRewards;
    // The number must be read before the claim moves it on: the first reward is 50 + 50 = 100, the
    // twelfth 50 + 600 = 650.
    owed.gold += 50 + 50 * model.getOnlineId();
    const RefPtr<OnlineRewardWindow> window = OnlineRewardWindow::create();
    showOnScene(window);
    for (int i = 0; i < 2; ++i) {
        window->onClaimRewardButtonPressed(nullptr);
        endVideo(true);
    }
}

void Months::checkIn() {
    CheckinModel &model = *CheckinModel::getInstance();
    if (!model.canGetRewards()) return;
    const PropertyData days[] = {{1, 1, 100, 0}, {11, 4, 1, 0}, {4, 11, 1, 0},  {11, 5, 1, 0},
                                 {4, 13, 1, 0},  {11, 6, 1, 0}, {1, 1, 1000, 0}};
    add(days[model.getCurDay() - 1]);
    // The true day is noted, not the one on the clock, so a check-in won by a wrong clock would
    // show up as a second one on the same day.
    checkIns.push_back(now / Day);
    const RefPtr<CheckInWindow> window = CheckInWindow::create();
    showOnScene(window);
    for (int i = 0; i < 2; ++i) window->onCheckInButtonPressed(nullptr);
}

void Months::spinWheel() {
    WheelLotteryModel &model = *WheelLotteryModel::getInstance();
    if (!model.canTodayLottery()) return;
    const RefPtr<WheelLotteryWindow> window = WheelLotteryWindow::create();
    showOnScene(window);
    for (int i = 0; i < 2; ++i) {
        window->onFreeButtonPressed(nullptr);
        endVideo(true);
    }
    // The wheel gets ten seconds to finish, and play() enters them in the ledger as well. The
    // prize is drawn by chance, so it is taken from the model afterwards.
    play(10);
    add(model.getTodayPrizeInfo().getPropertyInfos().front());
    ++spins;
    EXPECT_FALSE(model.canTodayLottery());
}

// One every ten levels from 20 on, ten kinds in turn.
void Months::openGiftBox() {
    GiftboxModel &boxes = *GiftboxModel::getInstance();
    const bool due = owed.level >= 20 && owed.level % 10 == 0;
    // Checked after each win, so a box offered at a wrong level fails as surely as a missing one.
    ASSERT_EQ(boxes.isGiftboxLevel(owed.level), due) << owed.level;
    if (!due) return;
    const PropertyData kinds[] = {{1, 1, 200, 0}, {11, 4, 3, 0}, {4, 11, 1, 0}, {11, 5, 3, 0}, {4, 13, 1, 0},
                                  {11, 6, 3, 0},  {4, 14, 1, 0}, {4, 17, 1, 0}, {4, 11, 2, 0}, {1, 1, 1000, 0}};
    // Level 20 gives the first kind, 110 the tenth, and 120 begins again with the first.
    add(kinds[(owed.level - 20) / 10 % 10]);
    boxes.openGiftboxRewardsWindow(owed.level);
    // The window was opened by the model, so it is picked up as the scene's last child.
    const RefPtr<GiftBoxRewards> window = dynamic_cast<GiftBoxRewards *>(scene->getChildren().back().get());
    for (int i = 0; i < 2; ++i) window->onClaimRewardButtonPressed(nullptr);
}

// The game doesn't count for it at present, so that is done here.
void Months::openChest() {
    // A visit has at most four levels, so it can pass only one multiple of ten and one chest per
    // visit keeps up.
    if (owed.level / 10 <= chests) return;
    LevelChestModel &model = *LevelChestModel::getInstance();
    model.setLevelChestAchieve(10);
    const PropertyData kinds[][2] = {{{11, 4, 1, 0}, {4, 11, 1, 0}},
                                     {{11, 5, 1, 0}, {4, 13, 1, 0}},
                                     {{11, 6, 1, 0}, {4, 14, 1, 0}},
                                     {{5, 2, 1, 0}, {4, 17, 1, 0}}};
    owed.gold += 100;
    // The old count chooses the kind before it goes up, so the fifth chest is like the first.
    for (const PropertyData &good : kinds[chests++ % 4]) add(good);
    const RefPtr<LevelChestRewardWindow> window = LevelChestRewardWindow::create(model.getCurLevelChestRewardItems());
    showOnScene(window);
    for (int i = 0; i < 2; ++i) window->onClaimRewardButtonPressed(nullptr);
}

void Months::claimMission() {
    MissionModel &model = *MissionModel::getInstance();
    const MissionTarget *mission = model.getCurrentMission();
    if (!mission || !mission->getIsAccomplish()) return;
    // The mission's number decides the reward and is read before the claim replaces the current
    // mission.
    add(mission->getMissionID() == 1 ? PropertyData(1, 1, 40, 0) : PropertyData(4, 11, 1, 0));
    ++missions;
    for (int i = 0; i < 2; ++i) model.claimIfAccomplished();
}

} // namespace

TEST_F(Months, GiveWhatTheRulesSayWhateverTheClockSays) {
    Dice::seed(3);
    std::mt19937 dice(7);
    // Both ends are included: roll(8, 40) takes a remainder from 0 to 32 and adds 8. With the
    // fixed seeds each run makes the same visits.
    const auto roll = [&](int least, int most) { return least + int(dice() % unsigned(most - least + 1)); };
    ASSERT_TRUE(endless()) << "a new player's first hour";
    // It stops after the first visit with a failure, since every later comparison would be off by
    // the same amount.
    for (int visit = 0; visit < 170 && !HasFailure(); ++visit) {
        SCOPED_TRACE("visit " + std::to_string(visit));
        // Once the clock goes forth by days, and some visits later back.
        clockError = visit >= 60 && visit < 63 ? 3 * Day : visit >= 90 && visit < 93 ? -5 * Day : 0;
        if (visit == 120) started = now; // the device was off
        // Every third absence is long enough to reach new days; the short ones test that nothing
        // is offered again too early.
        leave(visit % 3 == 0 ? roll(8, 40) * Hour : roll(1, 90) * Minute);
        check();
        claimForTimePlayed();
        checkIn();
        spinWheel();
        openChest();
        check();
        // Three levels in four are won on average.
        for (int levels = roll(0, 4); levels > 0 && energy().getCurrentEnergy() >= LevelCost; --levels)
            playLevel(roll(1, 4) > 1);
        check();
    }
    EXPECT_GT(owed.level, 220) << "past two rounds of gift boxes";
    // True time only moves forward, so two check-ins on one day would stand next to each other.
    EXPECT_EQ(std::ranges::adjacent_find(checkIns), checkIns.end()) << "twice on one day";
    // A reward that was never offered would agree with the ledger too, so each kind must have come
    // often enough.
    for (const int rewards : {timeRewards, spins, chests, missions, int(checkIns.size())}) EXPECT_GT(rewards, 15);
}
