#include "FeatureFixture.h"

#include "App/GameModel.h"
#include "App/PropertyModel.h"
#include "Level/BoardPlayModel.h"
#include "Level/LevelListener.h"
#include "Level/WinConditionManager.h"
#include "Progress/Energy/EnergyModel.h"
#include "Progress/GiftBox/GiftBoxRewards.h"
#include "Progress/GiftBox/GiftboxModel.h"

#include <algorithm>
#include <memory>
#include <random>

namespace {

constexpr int Minute = 60, Hour = 60 * Minute, Day = 24 * Hour;
constexpr int LevelCost = 5, WinEnergy = 5, WinGold = 10;

// What the player must own, reckoned from the rules alone.
struct Ledger {
    int gold = 200, level = 1;
    std::map<int, int> boosters{{1, 3}, {3, 3}, {4, 3}, {14, 3}}, startBoosters{{9, 3}, {13, 3}, {14, 3}};

    void add(const PropertyData &good) {
        switch (good.getType()) {
        case PropertyHardCurrency: gold += good.getNum(); break;
        case PropertyPower: boosters[PropertyModel::propertyID2PowerID(good.getID())] += good.getNum(); break;
        case PropertyMapPower:
            startBoosters[PropertyModel::propertyID2MapPowerID(good.getID())] += good.getNum();
            break;
        default: FAIL() << "no rule for type " << good.getType();
        }
    }
};

// A point in three minutes, up to 25, by the time that truly goes by.
struct EnergyRule {
    double points = 25;
    void pass(double seconds) { add(seconds / 180); }
    void add(double more) { points = std::min(points + more, 25.0); }
};

class Months : public FeatureTest {
protected:
    // Something that the player does on every visit, and what it is worth by its rules.
    struct Activity {
        const char *name;
        std::function<void()> visit;
    };

    Months() { launch(); }

    void launch() {
        forgetModels();
        restart();
        tellDevice();
        GameModel::instance()->loginService();
        energy().setInfiniteEndTimeIfNecessary(); // as the map does
    }
    void tellDevice() { host->answer("getCpuTime", std::to_string(now - started)); }

    // With the game open.
    void play(int seconds) {
        for (int second = 0; second < seconds; ++second) {
            Clock::advance(1);
            director.step(1);
        }
        now += seconds;
        tellDevice();
        rule.pass(seconds);
    }
    // With the game closed: it isn't told before it ends.
    void leave(int seconds) {
        now += seconds;
        Clock::useManual(double(now + clockError));
        rule.pass(seconds);
        launch();
    }

    void playLevel(bool win) {
        ASSERT_TRUE(energy().subtractEnergy(LevelCost));
        if (!endless()) rule.points -= LevelCost;
        BoardPlayModel::instance()->setCurLevel(owed.level);
        play(2 * Minute);
        if (!win) return LevelListener::tellAll([](LevelListener &listener) { listener.onLevelFailed(); });
        WinConditionManager::instance()->updateUserDataOnWin();
        rule.add(WinEnergy);
        owed.gold += WinGold;
        ++owed.level;
        openGiftBox();
    }

    // One every ten levels from 20 on, ten kinds in turn.
    void openGiftBox() {
        GiftboxModel &boxes = *GiftboxModel::getInstance();
        const bool due = owed.level >= 20 && owed.level % 10 == 0;
        ASSERT_EQ(boxes.isGiftboxLevel(owed.level), due) << owed.level;
        if (!due) return;
        const PropertyData kinds[] = {{1, 1, 200, 0}, {11, 4, 3, 0}, {4, 11, 1, 0}, {11, 5, 3, 0}, {4, 13, 1, 0},
                                      {11, 6, 3, 0},  {4, 14, 1, 0}, {4, 17, 1, 0}, {4, 11, 2, 0}, {1, 1, 1000, 0}};
        owed.add(kinds[(owed.level - 20) / 10 % 10]);
        boxes.openGiftboxRewardsWindow(owed.level);
        dynamic_cast<GiftBoxRewards &>(*scene->getChildren().back()).onClaimRewardButtonPressed(nullptr);
    }

    void check() {
        EXPECT_EQ(user().getCurrentLevel(), owed.level);
        EXPECT_EQ(gold(), owed.gold);
        for (const auto &[id, count] : owed.boosters) EXPECT_EQ(user().getPowerNum(id), count) << "booster " << id;
        for (const auto &[id, count] : owed.startBoosters)
            EXPECT_EQ(user().getMapPowerNum(id), count) << "start " << id;
        EXPECT_NEAR(energy().getCurrentEnergy(), endless() ? 25 : rule.points, 0.05);
    }

    static EnergyModel &energy() { return *EnergyModel::getInstance(); }
    static bool endless() { return energy().getInfiniteEndTime() >= 1; }

    long long now = StartTime, started = StartTime - Day, clockError = 0; // of the true time
    Ledger owed;
    EnergyRule rule;
    std::vector<Activity> activities;
};

} // namespace

TEST_F(Months, GiveWhatTheRulesSayWhateverTheClockSays) {
    std::mt19937 dice(7);
    const auto roll = [&](int least, int most) { return least + int(dice() % unsigned(most - least + 1)); };
    ASSERT_TRUE(endless()) << "a new player's first hour";
    for (int visit = 0; visit < 250 && !HasFailure(); ++visit) {
        SCOPED_TRACE("visit " + std::to_string(visit));
        // Once the clock goes forth by days, and some visits later back.
        clockError = visit >= 60 && visit < 63 ? 3 * Day : visit >= 90 && visit < 93 ? -5 * Day : 0;
        if (visit == 120) started = now; // the device was off
        leave(visit % 3 == 0 ? roll(8, 40) * Hour : roll(1, 90) * Minute);
        check();
        for (const Activity &activity : activities) activity.visit();
        for (int levels = roll(0, 4); levels > 0 && energy().getCurrentEnergy() >= LevelCost; --levels)
            playLevel(roll(1, 4) > 1);
        check();
    }
    EXPECT_GT(owed.level, 220) << "past two rounds of gift boxes";
}
