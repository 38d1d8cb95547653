/*
 * Exercises the lottery wheel from the model's draw and pause up to its window, the map's button
 * and the paying out. A free spin is a button press followed by the report of a watched video; it
 * starts a pause of 600 seconds, while a spin for gold leaves the pause alone. The tests choose a
 * prize by seeding the dice, let the wheel turn for about five seconds, and then compare gold and
 * pause. Several of them also restart the app or move the clock to see what was saved.
 */
#include "FeatureFixture.h"

#include "App/AppDelegate.h"
#include "Progress/Rewards/OwedGoods.h"
#include "Progress/Rewards/RewardObtainWindow.h"
#include "Progress/Wheel/WheelLotteryButton.h"
#include "Progress/Wheel/WheelLotteryModel.h"
#include "Progress/Wheel/WheelLotteryWindow.h"

#include <array>
#include <cmath>

namespace {

constexpr int Pause = 600, Day = 86400;

class Wheel : public FeatureTest {
protected:
    static WheelLotteryModel &model() { return *WheelLotteryModel::getInstance(); }
    static int pause() { return model().getWheelLotteryTime(); }
    // Tries seeds until one yields the wanted sector, then sets that seed again so that the next
    // draw repeats it. Call it right before the spin, since any other throw of the dice in between
    // would change the result.
    static void drawNext(int sector) { // by the dice
        for (unsigned seed = 0; seed < 10000; ++seed) {
            Dice::seed(seed);
            model().getLotteryInfo();
            if (model().getPrizeInfoId() == sector) return Dice::seed(seed);
        }
        FAIL() << "never drawn: " << sector;
    }
    // The returned reference keeps the window alive after it has closed itself, so a test can
    // still ask for its parent.
    RefPtr<WheelLotteryWindow> open() {
        const RefPtr<WheelLotteryWindow> window = WheelLotteryWindow::create();
        showOnScene(window);
        return window;
    }
    void spin(WheelLotteryWindow *window) {
        window->onFreeButtonPressed(nullptr);
        endVideo(true);
    }
};

} // namespace

TEST_F(Wheel, DrawsByWeight) {
    Dice::seed(5);
    std::array<int, 8> drawn{};
    constexpr int Rounds = 100; // of the sum of all weights
    // The weights add up to 110, so 11000 draws should give each sector a hundred times its
    // weight. The tolerance is five times the square root of that: 2500 give or take 250 for the
    // weight 25, and 300 give or take about 87 for the weight 3. The fixed seed makes the outcome
    // repeatable.
    for (int i = 0; i < 110 * Rounds; ++i) {
        model().getLotteryInfo();
        ++drawn[std::size_t(model().getPrizeInfoId())];
    }
    const int weights[] = {25, 15, 12, 15, 5, 15, 3, 20};
    for (std::size_t i = 0; i < drawn.size(); ++i)
        EXPECT_NEAR(drawn[i], weights[i] * Rounds, 5 * std::sqrt(weights[i] * Rounds)) << i;
}

TEST_F(Wheel, ThePauseFollowsThePlayersTime) {
    model().setDataWhenComingBack();
    EXPECT_TRUE(model().canTodayLottery());
    model().onFreeButtonCallback();
    EXPECT_EQ(pause(), Pause);
    listen("EventWheelLotteryTimeUpdated");
    // The scheduler runs faster during a level, but the pause must count real seconds: three of
    // them take off 3, not 3.75.
    director.scheduler().setTimeScale(1.25f); // a level runs
    run(3);
    EXPECT_EQ(pause(), Pause - 3);
    EXPECT_EQ(takeEvents().back(), "EventWheelLotteryTimeUpdated 597");

    model().onLotterButtonCallback();
    EXPECT_EQ(pause(), Pause - 3) << "gold neither needs nor makes a pause";
    AppDelegate::enteredBackground();
    forgetModels();
    model().setDataWhenComingBack();
    EXPECT_EQ(pause(), Pause - 3) << "after a restart on the same day";
    Clock::advance(Day);
    model().setDataWhenComingBack();
    EXPECT_TRUE(model().canTodayLottery()) << "a new day";
    model().onFreeButtonCallback();
    // The last free spin was made on the later day. Going back to the day before must neither end
    // its pause nor lengthen it.
    Clock::advance(-Day);
    model().setDataWhenComingBack();
    EXPECT_EQ(pause(), Pause) << "the clock was set back";
}

TEST_F(Wheel, AClockThatGoesToAndFroEndsNoPause) {
    for (int week = 0; week < 3; ++week) {
        Clock::advance(7 * Day);
        model().setDataWhenComingBack();
        model().onFreeButtonCallback();
        // One step back and one forward end on the day of the spin itself, so the return must not
        // pass for a new day. Only the seven days at the top of the loop free the wheel again.
        for (const int days : {-1, 1}) {
            Clock::advance(days * Day);
            model().setDataWhenComingBack();
            EXPECT_EQ(pause(), Pause) << week;
        }
    }
}

TEST_F(Wheel, ASecondIsOverWithAFrame) {
    model().setWheelLotteryTime(3);
    // Three calls of 0.4 are needed for a second: 0.4 and 0.8 leave the pause alone, and 1.2 takes
    // one off. The next second again ends with its third call.
    for (const int left : {3, 3, 2, 2, 2, 1}) {
        model().timer(0.4f);
        EXPECT_EQ(pause(), left);
    }
    // One second is left, so a very long frame must stop at 0 and not go below.
    model().timer(30);
    EXPECT_EQ(pause(), 0);
}

TEST_F(Wheel, ThePauseSparesTheDisk) {
    model().onFreeButtonCallback();
    int writes = 0;
    // The hook is asked before a file changes; it counts and lets each change through. It refers
    // to a local variable and is therefore taken out again right after the run.
    Files::mayChange = [&writes](const std::string &) { return ++writes > 0; };
    run(60);
    Files::mayChange = nullptr;
    EXPECT_EQ(pause(), Pause - 60);
    EXPECT_LE(writes, 10);
    forgetModels(); // a sudden death
    // With few writes the saved pause may lag behind, so a player loses at most 15 seconds of
    // waiting already done.
    EXPECT_NEAR(pause(), Pause - 60, 15);
}

TEST_F(Wheel, ThePrizeLiesAboveTheWindowOfAWonLevel) {
    picture("UI/general_gold_icon.png", 90, 90);
    scene->addChild(Node::create(), 1);
    const RefPtr<WheelLotteryWindow> window = WheelLotteryWindow::create();
    showOnScene(window, 2);
    drawNext(0);
    spin(window);
    run(5.1f);
    // The last child is drawn on top, so the prize has to be added above the window's own order of
    // 2.
    EXPECT_TRUE(dynamic_cast<RewardObtainWindow *>(scene->getChildren().back().get()));
}

TEST_F(Wheel, AVideoReportedAfterTheWindowWentBringsItsPrize) {
    open()->onFreeButtonPressed(nullptr);
    endVideo(false);
    scene->removeAllChildren();
    // Draining the pool lets go of the last references, so the window is really gone when the
    // report arrives. The prize must then come without it, and the second report must not pay
    // again.
    AutoreleasePool::drain();
    drawNext(0);
    const int before = UserModel::instance()->getHardCurrency();
    endVideo(true);
    endVideo(true);
    EXPECT_EQ(UserModel::instance()->getHardCurrency(), before + 100);
    EXPECT_EQ(pause(), Pause);
}

TEST_F(Wheel, TheMapsButtonCountsDown) {
    picture("map/icon/icon_spin.png", 150, 150);
    model().onFreeButtonCallback();
    const RefPtr<WheelLotteryButton> button = show(WheelLotteryButton::create());
    EXPECT_EQ(texts(button), std::vector<std::string>{"10:00"});
    model().setWheelLotteryTime(2);
    run(1);
    EXPECT_EQ(texts(button), std::vector<std::string>{"00:01"});
    run(1);
    EXPECT_EQ(texts(button), std::vector<std::string>{"map_btn_lottery"});
}

TEST_F(Wheel, ThePrizeStopsBelowTheHub) {
    constexpr std::pair<int, const char *> Prizes[] = {{0, "+100"}, {2, "+200"}, {4, "+500"}, {6, "+1000"}, {7, "+2h"}};
    for (const auto &[sector, text] : Prizes) {
        const RefPtr<WheelLotteryWindow> window = open();
        drawNext(sector);
        spin(window);
        // Just short of five seconds the prize has reached its place but the window is still open;
        // one more second closes it.
        run(4.99f);
        for (const Label *label : labels(window)) {
            if (label->getString() != text) continue;
            const Vec2 place = label->convertToWorldSpaceAR({});
            EXPECT_NEAR(place.x, 360, 1) << text;
            // The point (360, 640) is the middle of the 720 by 1280 screen, and the winning label
            // must come to rest 200 below it.
            EXPECT_NEAR(place.y, 640 - 200, 1) << text;
        }
        run(1);
        EXPECT_FALSE(window->getParent()) << "it has closed itself";
    }
}

TEST_F(Wheel, TurnsOnlyForItsOwnVideo) {
    const RefPtr<WheelLotteryWindow> window = open();
    const int before = gold();
    // None of these three attempts may turn the wheel: a report nobody here asked for, a press
    // while no video is ready, and a video that was broken off. The six seconds after each would
    // be enough for a prize to show up in the gold.
    endVideo(true); // another window's
    run(6);
    videos.isReady = false;
    window->onFreeButtonPressed(nullptr); // there is none
    endVideo(true);
    run(6);
    videos.isReady = true;
    window->onFreeButtonPressed(nullptr);
    endVideo(false);
    run(6);
    EXPECT_EQ(gold(), before);
    EXPECT_EQ(pause(), 0);

    drawNext(2);
    spin(window);
    EXPECT_EQ(videos.asked, WheelVideo);
    run(2);
    back();
    run(2.5f);
    EXPECT_TRUE(window->getParent()) << "nobody leaves a turning wheel";
    EXPECT_EQ(gold(), before) << "not before it stands";
    run(2);
    EXPECT_EQ(gold(), before + 200);
    // The pause starts with the spin and not with the prize: of the 6.5 seconds run since then,
    // six whole ones are gone.
    EXPECT_EQ(pause(), Pause - 6);
}

TEST_F(Wheel, ASpinForGold) {
    const RefPtr<WheelLotteryWindow> window = open();
    drawNext(0);
    int paid = 0;
    bool isRich = false;
    sceneEnrolment().wheelOffer = [] { return ShopOffer{42, 40}; };
    // The purchase is refused until isRich is set, and only a granted one adds its price to paid.
    // No gold is taken here, so the change in gold is the prize alone.
    sceneEnrolment().buyGoods = [&](int, int, int price, int, int) { return isRich && (paid += price); };
    const int before = gold();
    window->onLotteryPressed(nullptr);
    run(6);
    EXPECT_EQ(gold(), before);
    isRich = true;
    window->onLotteryPressed(nullptr);
    // A second press while the wheel turns must not buy again, so paid stays at 40.
    window->onLotteryPressed(nullptr);
    run(6);
    EXPECT_EQ(paid, 40);
    EXPECT_EQ(gold(), before + 100);
}

TEST_F(Wheel, SuddenDeathLosesNothingAndPaysNothingTwice) {
    const int steps = dieAtEveryStep(
        [this] {
            user().setHardCurrency(50, true);
            model().setDataWhenComingBack();
            restart();
        },
        [this] {
            const RefPtr<WheelLotteryWindow> window = open();
            drawNext(0);
            spin(window);
            run(5.1f);
        },
        [this](bool whole) {
            restart();
            EXPECT_TRUE(gold() == 150 || !whole);
            for (int visit = 0; visit < 2; ++visit) {
                if (!OwedGoods::all().empty()) OwedGoods::pay();
                // Pause and prize belong together: with a pause running the player ends at 50 +
                // 100, without one at the old 50. The second visit shows that goods once paid are
                // not owed again.
                EXPECT_EQ(gold(), pause() > 0 ? 150 : 50);
            }
        });
    EXPECT_GT(steps, 1);
}
