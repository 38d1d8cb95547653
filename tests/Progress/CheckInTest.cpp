/*
 * Tests the daily gifts with two clocks set by hand, the wall clock and the time the device has
 * been running. The fixture sets the zone to UTC and starts at noon on a Sunday; `at` then moves
 * both clocks, and the tests claim and ask which of the seven days is due. One test interrupts a
 * claim and checks that gold and record still agree.
 */
#include "App/PowerModel.h"
#include "App/UserModel.h"
#include "Progress/CheckIn/CheckInWindow.h"
#include "Progress/CheckIn/CheckinModel.h"
#include "Progress/Enrol.h"
#include "platform/base/SavedFiles.h"
#include "tests/App/GameFixture.h"

#include <ctime>

namespace {

constexpr int Day = 86400;
// 1700000000 without its remainder is midnight on Tuesday the 14th; two days back and half a day
// on gives 1699790400. Noon leaves room for the hour added in the cases below without changing the
// date.
constexpr int Sunday = 1700000000 - 1700000000 % Day - 2 * Day + Day / 2; // 12 November 2023, noon

class CheckIn : public GameTest {
protected:
    CheckIn() {
        setenv("TZ", "UTC", 1);
        tzset();
        enrolProgress();
        PowerModel::instance()->init();
        at(Sunday);
    }
    ~CheckIn() override {
        unsetenv("TZ");
        tzset();
    }
    static CheckinModel &days() { return *CheckinModel::getInstance(); }
    // Without `running` the device's time keeps pace with the wall clock: 1000 on Sunday at noon,
    // 87400 a day later. A negative `running` only selects this default, so a restart is given as
    // a smaller positive number.
    void at(std::int64_t wall, std::int64_t running = -1) {
        Clock::useManual(double(wall));
        host->answer("getCpuTime", std::to_string(running < 0 ? wall - Sunday + 1000 : running));
        days().setOffered(true);
    }
    static void claim() { days().claimReward(days().getCurDay(), false); }
};

TEST_F(CheckIn, AYearOfVisits) {
    const OneSave fast;
    for (int day = 0; day < 365; ++day) {
        at(Sunday + std::int64_t(day) * Day);
        ASSERT_TRUE(days().canGetRewards()) << day;
        EXPECT_EQ(days().getCurDay(), day % 7 + 1) << day;
        claim();
        days().check();
        EXPECT_FALSE(days().canGetRewards()) << day;
    }
}

TEST_F(CheckIn, ADayIsWhatTheClocksAgreeOn) {
    struct Case {
        const char *what;
        std::int64_t wall, running;
        int day;
        bool due;
    };
    constexpr int Monday = Sunday + Day;
    // `running` counts from Monday's claim at 87400: -500 gives 86900, less than at the claim, as
    // after a restart, and the wall clock then decides. A day left out starts the row again at day
    // 1.
    for (const auto &[what, wall, running, day, due] :
         {Case{"later that day", Monday + 3600, 3600, 2, false}, Case{"the next", Monday + Day, Day, 3, true},
          Case{"the one after", Monday + 2 * Day, 2 * Day, 1, true},
          Case{"the wall clock was set", Monday + Day, 3600, 2, false},
          Case{"a restarted device", Monday + Day, -500, 3, true},
          Case{"a clock set back", Monday - Day, -500, 2, false}}) {
        at(Sunday);
        days().clearCheckinData();
        days().check();
        claim();
        at(Monday);
        claim();
        at(wall, Monday - Sunday + 1000 + running);
        EXPECT_EQ(days().getCurDay(), day) << what;
        EXPECT_EQ(days().canGetRewards(), due) << what;
        EXPECT_EQ(days().getCheckinDayTime(1), day == 1 ? 0 : Sunday) << what;
    }
}

TEST_F(CheckIn, AClaimWithADateFarAheadCostsADay) {
    at(Sunday + 400LL * Day, 1000);
    claim();
    for (const int day : {0, 1, 3}) {
        at(Sunday + day * Day, 200 * Day); // long after it by the device's own time
        EXPECT_EQ(days().canGetRewards(), day == 3) << day;
    }
}

TEST_F(CheckIn, IsNotOfferedYet) {
    days().setOffered(false);
    EXPECT_FALSE(days().canGetRewards());
    EXPECT_EQ(days().getCurDay(), 1);
}

TEST_F(CheckIn, AGiftIsPaidWithItsRecord) {
    const int steps = dieAtEveryStep(
        [this] {
            at(Sunday);
            UserModel::instance()->setHardCurrency(200, true);
        },
        [] {
            // Two presses must pay once: the first day brings 100, so 200 becomes 300 and not 400.
            CheckInWindow *window = CheckInWindow::create();
            window->onCheckInButtonPressed(nullptr);
            window->onCheckInButtonPressed(nullptr);
        },
        [this](bool whole) {
            at(Sunday);
            const bool paid = UserModel::instance()->getHardCurrency() == 300;
            EXPECT_TRUE(paid || !whole);
            EXPECT_EQ(UserModel::instance()->getHardCurrency(), paid ? 300 : 200);
            EXPECT_EQ(days().canGetRewards(), !paid);
        });
    EXPECT_GT(steps, 1);
}

TEST_F(CheckIn, AVideoDoublesIt) {
    days().claimReward(7, true);
    EXPECT_EQ(days().getTodayRewards().front().getNum(), 2000);
    days().claimReward(7, false);
    EXPECT_EQ(days().getTodayRewards().front().getNum(), 1000);
}

} // namespace
