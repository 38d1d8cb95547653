/*
 * Tests how energy is spent, regrows and is saved, with the wall clock and the device's running
 * time both set by hand. A point takes 180 seconds, up to 25 points, and the part already grown
 * follows from the time of the next one. While energy is infinite, that same time marks its end.
 * `set` puts the model in a known state, and `setEnergyWhenComingBack` or `energyTimer` brings it
 * up to date after the clocks have moved.
 */
#include "Progress/Energy/EnergyModel.h"
#include "App/UserModel.h"
#include "Level/BoardPlayModel.h"
#include "Level/WinConditionManager.h"
#include "Progress/Enrol.h"
#include "tests/App/GameFixture.h"

namespace {

using Events = std::vector<std::string>;

class Energy : public GameTest {
protected:
    Energy() {
        enrolProgress();
        setDeviceTime(5000);
        energy = EnergyModel::getInstance();
        energy->setEnergyWhenComingBack(); // a first start
    }
    void setDeviceTime(int seconds) {
        deviceTime = seconds;
        host->answer("getCpuTime", std::to_string(seconds));
    }
    // Both clocks move together here; `Clock::advance` by itself leaves the device's time behind.
    void sleep(int seconds) { // the app is closed
        Clock::advance(seconds);
        setDeviceTime(deviceTime + seconds);
    }
    // `nextPointIn` counts from StartTime, not from now, so once the clock has moved on the point
    // is nearer or already due. `infinite` is a number of seconds left, not a time.
    void set(float points, int nextPointIn, int infinite = 0) {
        energy->setEnergy(points);
        energy->setNextPointTime(StartTime + nextPointIn);
        energy->setInfiniteEndTime(infinite);
    }
    int nextPointIn() const { return int(energy->getNextPointTime() - Clock::wallSeconds()); }

    EnergyModel *energy;
    int deviceTime = 0;
};

TEST_F(Energy, StartsFull) {
    EXPECT_EQ(energy->getEnergy(), 25);
    EXPECT_EQ(energy->getCurrentEnergy(), 25);
    EXPECT_EQ(energy->getServerTime(), -1);
}

TEST_F(Energy, Spending) {
    set(20, 90);
    // Half of the 180 seconds has passed, so 20 + 90/180 = 20.5. After spending, the stored 15.5
    // and the 90 seconds left describe the same half point, which must not be added twice.
    EXPECT_FLOAT_EQ(energy->getCurrentEnergy(), 20.5f);
    EXPECT_TRUE(energy->subtractEnergy(5));
    EXPECT_FLOAT_EQ(energy->getEnergy(), 15.5f);
    EXPECT_EQ(nextPointIn(), 90);
    EXPECT_FLOAT_EQ(energy->getCurrentEnergy(), 15.5f);

    set(4, 18); // 4.9
    listen("EventUserPropertyChanged");
    EXPECT_FALSE(energy->subtractEnergy(5));
    set(4, 18, 600);
    // Drops earlier events, so that the empty list below speaks of the free spending alone.
    takeEvents();
    EXPECT_TRUE(energy->subtractEnergy(5)) << "free while energy is infinite";
    EXPECT_EQ(takeEvents(), Events());
}

TEST_F(Energy, APointThatIsJustCompleteCountsOnce) {
    set(16.5f, 0); // the timer comes with the next frame
    // The point that is due belongs in the sum, 16 + 1 + 5 = 22, and the timer a second later must
    // not add it again.
    energy->addEnergy(5);
    EXPECT_EQ(energy->getCurrentEnergy(), 22);
    Clock::advance(1);
    energy->energyTimer(0);
    EXPECT_EQ(int(energy->getCurrentEnergy()), 22);
}

TEST_F(Energy, IsSavedAtOnce) {
    set(20, 90);
    energy->subtractEnergy(5);
    forgetModels();
    EXPECT_FLOAT_EQ(EnergyModel::getInstance()->getEnergy(), 15.5f);
}

TEST_F(Energy, ComesBackWhileAway) {
    struct Case {
        float before;
        int away;
        float after;
        int nextPoint;
    };
    // 3600 seconds are 20 points, but 10 + 20 stops at 25 with a whole 180 seconds to the next; 90
    // seconds are half a point and leave 90.
    for (const auto &[before, away, after, nextPoint] : {Case{10, 3600, 25, 180}, Case{10, 90, 10.5f, 90}}) {
        set(before, 180);
        energy->setEnergyWhenComingBack();
        set(before, 180);
        sleep(away);
        energy->setEnergyWhenComingBack();
        EXPECT_FLOAT_EQ(energy->getEnergy(), after);
        EXPECT_EQ(nextPointIn(), nextPoint);
    }
}

TEST_F(Energy, ClocksSetBackGiveAndTakeNothing) {
    set(10, 180);
    // Both clocks now read less than before, so neither shows how long the player was away. The
    // next point has to move with the wall clock, or it would be 100000 seconds further off.
    setDeviceTime(3); // restarted
    Clock::useManual(StartTime - 100000);
    energy->setEnergyWhenComingBack();
    EXPECT_EQ(energy->getEnergy(), 10);
    EXPECT_EQ(nextPointIn(), 180);
}

TEST_F(Energy, AClockSetBackDuringPlayTakesNothing) {
    set(10, 180);
    Clock::useManual(StartTime - 100000);
    EXPECT_EQ(energy->getCurrentEnergy(), 10);
    energy->energyTimer(0);
    EXPECT_EQ(energy->getCurrentEnergy(), 10);
    EXPECT_EQ(nextPointIn(), 180);
}

TEST_F(Energy, InfiniteEnergyRunsOutWhileAway) {
    listen("EventInfiniteEnergyTime");
    set(25, 600, 600);
    sleep(100);
    energy->setEnergyWhenComingBack();
    EXPECT_EQ(energy->getInfiniteEndTime(), 500);
    EXPECT_EQ(nextPointIn(), 500);
    EXPECT_EQ(takeEvents(), Events());
    // 700 seconds run past the 500 that are left: the end is announced once, and the wait for a
    // point starts afresh at 180.
    sleep(700);
    energy->setEnergyWhenComingBack();
    EXPECT_EQ(energy->getInfiniteEndTime(), 0);
    EXPECT_EQ(nextPointIn(), 180);
    EXPECT_EQ(takeEvents(), Events{"EventInfiniteEnergyTime"});
}

TEST_F(Energy, WinsDoNotProlongInfiniteEnergy) {
    energy->addInfiniteHours(2);
    for (int win = 1; win <= 4; ++win) {
        sleep(1000);
        energy->addEnergy(5);
    }
    // Four times 1000 seconds are gone from 7200, which leaves 3200 whatever the wins added.
    energy->setEnergyWhenComingBack();
    EXPECT_EQ(energy->getInfiniteEndTime(), 3200);
    EXPECT_EQ(nextPointIn(), 3200);
}

TEST_F(Energy, TheTimerCompletesPoints) {
    set(10, 0);
    Clock::advance(1);
    listen("EventUserEnergyRestTimeUpdated");
    energy->setEnergyWhenComingBack(); // a login repeated: still one timer
    set(10, 0);
    Director::instance().step(1 / 60.0f);
    EXPECT_EQ(takeEvents(), Events{"EventUserEnergyRestTimeUpdated 180"});
    EXPECT_EQ(int(energy->getEnergy()), 11);
    set(3, 0, 50);
    // The next point's time is also the end of infinite energy and has passed, so the 50 gives way
    // to 0 and energy is left full.
    Director::instance().step(1 / 60.0f);
    EXPECT_EQ(energy->getInfiniteEndTime(), 0);
    EXPECT_EQ(energy->getEnergy(), 25);
    energy->stopEnergyTimer();
    takeEvents();
    Director::instance().step(1 / 60.0f);
    EXPECT_EQ(takeEvents(), Events());
}

TEST_F(Energy, ANewPlayersFirstHour) {
    for (int i = 0; i < 2; ++i) {
        energy->setInfiniteEndTimeIfNecessary();
        EXPECT_EQ(energy->getInfiniteEndTime(), i == 0 ? 3600 : 0) << "once only";
        energy->setInfiniteEndTime(0);
    }
}

// The mark of a new player lies in another file than the energy.
TEST_F(Energy, TheFirstHourIsNeitherLostNorGivenTwice) {
    const int steps = dieAtEveryStep([] { EnergyModel::getInstance(); },
                                     [] { EnergyModel::getInstance()->setInfiniteEndTimeIfNecessary(); },
                                     [](bool whole) {
                                         const bool given = !UserModel::instance()->getIsNewUser();
                                         EXPECT_TRUE(given || !whole);
                                         EXPECT_EQ(EnergyModel::getInstance()->getInfiniteEndTime(), given ? 3600 : 0);
                                     });
    EXPECT_GT(steps, 1);
}

TEST_F(Energy, AWinIsRecordedWithAllThatItBrings) {
    const int steps = dieAtEveryStep(
        [this] {
            // `set` writes through this member, so it must point at the model of the present run.
            energy = EnergyModel::getInstance();
            set(10, 180);
            BoardPlayModel::instance()->setCurLevel(1);
        },
        [] { WinConditionManager::instance()->updateUserDataOnWin(); },
        [](bool whole) {
            const UserModel &user = *UserModel::instance();
            // The level tells whether the win was recorded; 10 gold, a star and 5 energy must then
            // all be there, or none of them.
            const bool won = user.getCurrentLevel() == 2;
            EXPECT_TRUE(won || !whole);
            EXPECT_EQ(user.getHardCurrency(), won ? 210 : 200);
            EXPECT_EQ(user.getLevelStar(1), won ? 1 : 0);
            EXPECT_EQ(EnergyModel::getInstance()->getEnergy(), won ? 15 : 10);
        });
    EXPECT_GT(steps, 1);
}

TEST_F(Energy, ClocksWrapRound) {
    // Thirty seconds before the largest signed 32-bit time, so the loop runs across it. 400
    // seconds hold two points, and 142 left means that 38 seconds of the third have passed.
    Clock::useManual(0x7fffffff - 30); // 2038
    energy->setEnergyWhenComingBack();
    energy->setEnergy(10);
    for (int second = 0; second < 400; ++second) {
        Clock::advance(1);
        energy->energyTimer(0);
    }
    EXPECT_EQ(int(energy->getEnergy()), 12);
    EXPECT_EQ(nextPointIn(), 142);
    // A million hours are 3.6 billion seconds, more than a signed 32-bit number holds; the time
    // left must still come out positive.
    energy->addInfiniteHours(1000000);
    EXPECT_EQ(energy->getCurrentEnergy(), 25);
    energy->energyTimer(0);
    EXPECT_GE(energy->getInfiniteEndTime(), 1);
}

TEST_F(Energy, HoursStack) {
    set(3, 1800, 1800);
    // Two hours are added to the half hour still running: 1800 + 7200 = 9000.
    EXPECT_TRUE(UserModel::instance()->useEnergy(2));
    EXPECT_EQ(energy->getInfiniteEndTime(), 9000);
    EXPECT_EQ(nextPointIn(), 9000);
    EXPECT_EQ(energy->getEnergy(), 25);
}

} // namespace
