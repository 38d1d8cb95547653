/*
 * Tests the window that sells energy for gold and gives potions for a video. The fixture enrols
 * the store, rules out free energy and starts with 3 points and 1000 gold. The tests press the
 * window's buttons directly and compare gold, energy and potions afterwards.
 */
#include "Progress/FeatureFixture.h"

#include "Progress/Energy/EnergyModel.h"
#include "Progress/Energy/EnergyWindow.h"
#include "Store/Enrol.h"

namespace {

class EnergySale : public FeatureTest {
protected:
    EnergySale() {
        enrolStore();
        sceneEnrolment().videos = [this] { return &videos; };
        // A new player could be given an hour of infinite energy, which would upset the amounts
        // checked here.
        user().setIsNewUser(false);
        model()->setInfiniteEndTime(0);
        have(3, 1000);
    }

    static EnergyModel *model() { return EnergyModel::getInstance(); }
    static void have(int energy, int gold) {
        // Coming back can add points for time gone by, so it has to precede the exact amount.
        model()->setEnergyWhenComingBack();
        model()->setEnergy(float(energy));
        user().setHardCurrency(gold, false);
    }
    EnergyWindow *open() {
        EnergyWindow *window = EnergyWindow::create();
        scene->addChild(window);
        return window;
    }
    static int potions() { return user().getPotionNum(1); }
};

} // namespace

TEST_F(EnergySale, IsSoldOnceAndOnlyForGold) {
    EnergyWindow *window = open();
    window->onFullEnergyButtonPressed();
    // A full refill costs 900, so 1000 leaves 100; the second press must not charge again.
    window->onFullEnergyButtonPressed(); // while it closes
    EXPECT_EQ(int(model()->getEnergy()), 25);
    EXPECT_EQ(gold(), 100);
    run(0.5f);

    // One gold short of the refill: neither button may sell anything.
    have(3, 899);
    window = open();
    window->onFullEnergyButtonPressed();
    window->onInfiniteEnergyButtonPressed();
    EXPECT_EQ(int(model()->getEnergy()), 3);
    EXPECT_EQ(gold(), 899);
    EXPECT_TRUE(window->getContentLayer()->getParent()) << "it stays open";

    have(25, 5000);
    // Energy is full already, so nothing is charged. The two infinite hours then cost 1500.
    window->onFullEnergyButtonPressed();
    EXPECT_EQ(gold(), 5000);
    window->onInfiniteEnergyButtonPressed();
    EXPECT_EQ(gold(), 3500);
    EXPECT_EQ(model()->getInfiniteEndTime(), 2 * 3600);
}

TEST_F(EnergySale, PotionsComeForItsOwnVideoOnly) {
    const int before = potions();
    EnergyWindow *window = open();
    // No video was asked for yet, so its end brings nothing. Further down, one press followed by
    // two endings still pays 5 potions once.
    endVideo(true);
    window->onWatchVideoButtonPressed();
    endVideo(false);
    EXPECT_EQ(potions(), before);
    videos.isReady = false;
    window->onWatchVideoButtonPressed();
    EXPECT_EQ(potions(), before);
    videos.isReady = true;
    window->onWatchVideoButtonPressed();
    endVideo(true);
    endVideo(true);
    EXPECT_EQ(potions(), before + 5);
}
