/*
 * Tests the show in which won goods appear, fly off and are credited. Gold and boosters are
 * followed through the user, endless hours through the energy model, which may start them later
 * than the rest. The tests vary what is shown, when the player cuts it short, where the game dies
 * and whether the map is there as a target. In each case the goods must arrive exactly once and
 * the show must end.
 */
#include "FeatureFixture.h"

#include "Progress/Energy/EnergyModel.h"
#include "Progress/Rewards/RewardObtainWindow.h"
#include "Progress/Rewards/RewardWindow.h"
#include "WorldMap/Enrol.h"
#include "WorldMap/MapLayer.h"

namespace {

constexpr int Hour = 3600;
const PropertyData Gold{PropertyHardCurrency, 1, 200, 0}, Spoons{PropertyPower, 11, 2, 0},
    Hours{PropertyEnergy, 2, 2, 0};

class RewardWindows : public FeatureTest {
protected:
    RewardWindows() {
        for (const char *name : {"UI/general_gold_icon", "Icon/power_spoon", "Powers/prop_infinite_energy"})
            picture(std::string(name) + ".png", 100, 100);
        energy().setEnergyWhenComingBack();
    }
    static EnergyModel &energy() { return *EnergyModel::getInstance(); }
    // A minute is added before dividing, so hours that have already run for some seconds still
    // count in full: 7150 + 60 is 7210, which gives 2.
    static int hours() { return (energy().getInfiniteEndTime() + 60) / Hour; }
    static int spoons() { return user().getPowerNum(1); }
    // When it ended; -1: not within ten seconds.
    float present(const std::vector<PropertyData> &rewards, RewardShow show = {}) {
        float ended = -1, time = 0;
        RewardObtainWindow::present(rewards, show, [&](Ref *) { ended = time; });
        // Steps of 1/64 are exact in binary, so the sum doesn't drift. The further second lets
        // whatever remains leave the scene before the caller counts its children.
        for (; time < 10 && ended < 0; time += 1.0f / 64) run(1.0f / 64);
        run(1);
        return ended;
    }
};

} // namespace

TEST_F(RewardWindows, CreditOnceWhateverCanBeShown) {
    // A missing picture must not hold up the goods around it: gold and hours still arrive. The
    // rows below also set the limit, as nine rewards are credited and ten are not, while an empty
    // list still has to end.
    const PropertyData unseen{PropertyPower, 13, 1, 0}; // its picture is missing
    const struct {
        std::vector<PropertyData> rewards;
        bool credit;
        int gold, spoons, hours; // gained
    } rows[] = {
        {{Gold}, true, 200, 0, 0},
        {{Gold, Spoons, Hours}, true, 200, 2, 2},
        {{Gold, unseen, Hours}, true, 200, 0, 2},
        {{Gold, Spoons, Hours}, false, 0, 0, 0},
        {std::vector(9, Gold), true, 1800, 0, 0},
        {std::vector(10, Gold), true, 0, 0, 0},
        {{}, true, 0, 0, 0},
    };
    for (const auto &row : rows) {
        SCOPED_TRACE(&row - rows);
        const int goldBefore = gold(), spoonsBefore = spoons();
        // Hours add up, so those of the last row are cleared before the next is measured.
        energy().setInfiniteEndTime(0);
        EXPECT_GE(present(row.rewards, {.credit = row.credit}), 0) << "it ends in any case";
        EXPECT_EQ(gold() - goldBefore, row.gold);
        EXPECT_EQ(spoons() - spoonsBefore, row.spoons);
        EXPECT_EQ(hours(), row.hours);
        EXPECT_EQ(scene->getChildrenCount(), 0) << "all of it has gone";
    }
}

TEST_F(RewardWindows, TheBackKeyClaimsAtOnceAndOnce) {
    int ends = 0;
    RewardObtainWindow::present({Gold, Hours}, {}, [&](Ref *) { ++ends; });
    run(0.5f);
    EXPECT_EQ(hours(), 0) << "not before the player has seen them";
    // The second press must not start the hours again, which would make 4, nor call the end twice.
    back();
    back();
    EXPECT_EQ(hours(), 2);
    run(5);
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(hours(), 2);
}

// Goods and hours lie in different files, and the hours begin later.
TEST_F(RewardWindows, SuddenDeathLosesAndDoublesNothing) {
    // At 0 no frame has run, and at 0.5 the hours haven't begun, as the test above shows. The
    // longer time lets the show go further before the game dies.
    for (const float shownFor : {0.0f, 0.5f, 3.0f}) {
        const int steps = dieAtEveryStep(
            [this] {
                restart();
                energy().setEnergyWhenComingBack();
            },
            [&] {
                RewardObtainWindow::present({Gold, Spoons, Hours});
                run(shownFor);
            },
            [&](bool whole) {
                // Hours that were won but not yet started are granted by this call. Gold decides
                // which outcome is right, and the second call must not grant the hours again.
                energy().setEnergyWhenComingBack(); // the next launch
                const bool won = gold() == 400;
                EXPECT_TRUE(won || !whole);
                EXPECT_EQ(spoons(), won ? 5 : 3);
                EXPECT_EQ(hours(), won ? 2 : 0);
                energy().setEnergyWhenComingBack();
                EXPECT_EQ(hours(), won ? 2 : 0) << "once";
            });
        EXPECT_GT(steps, 1);
    }
}

TEST_F(RewardWindows, ADaysGoodsNeedNoMap) {
    // Without a map the gold is credited and nothing is put on the scene. With one open the same
    // call credits it and adds one child.
    EXPECT_EQ(RewardWindow::onClaimRewards({Gold}, true, true), 0);
    EXPECT_EQ(gold(), 400);
    sceneEnrolment().isMapOpen = [] { return true; };
    EXPECT_EQ(RewardWindow::onClaimRewards({Gold}, true, true), 2);
    EXPECT_EQ(gold(), 600);
    EXPECT_EQ(scene->getChildrenCount(), 1);
}

TEST_F(RewardWindows, FlyToTheMapsTopBar) {
    for (const char *name :
         {"energy_board", "gold_board", "energy_icon", "infinite_energy_icon", "gold_icon", "plus_button"})
        picture("map/hud_" + std::string(name) + ".png", 60, 60);
    picture("Icon/softcurrency_bean_icon.png", 60, 60);
    enrolWorldMap();
    scene = MapLayer::scene();
    director.runScene(scene);
    run(1);
    listen("EventUserHardCurrencyTempChanged");

    const PropertyData beans{PropertySoftCurrency, 1, 5, 0}; // the bar doesn't show them
    const struct {
        std::vector<PropertyData> rewards;
        float hoursAt, end; // seconds; -1: no hours
    } rows[] = {{{Gold}, -1, 1.55f},
                {{Hours}, 1.55f, 1.55f},
                {{Spoons}, -1, 2.32f},
                {{beans, Gold, Hours, Spoons}, 2.75f, 2.93f}};
    for (const auto &[rewards, hoursAt, end] : rows) {
        SCOPED_TRACE(end);
        energy().setInfiniteEndTime(0);
        const int before = gold(), children = scene->getChildrenCount();
        // Rows without gold leave the loop body early, so old events are thrown away before the
        // next row.
        takeEvents();
        float begun = -1, ended = -1;
        // The callback can't see the loop's time, so it only sets 0 as a mark and the loop
        // replaces that with the time of the frame.
        RewardObtainWindow::present(rewards, {}, [&](Ref *) { ended = 0; });
        for (float time = 0; time < 5; time += 1.0f / 64) {
            run(1.0f / 64);
            if (begun < 0 && hours() > 0) begun = time;
            if (ended == 0) ended = time;
        }
        EXPECT_NEAR(ended, end, 0.03f);
        EXPECT_NEAR(begun, hoursAt, 0.03f);
        EXPECT_EQ(scene->getChildrenCount(), children);
        if (gold() == before) continue;
        const std::string shown = "EventUserHardCurrencyTempChanged ";
        // The bar is first held at the old sum and told the new one later, so exactly two events
        // are expected.
        EXPECT_EQ(takeEvents(), (std::vector{shown + std::to_string(before), shown + std::to_string(gold())}));
    }
}
