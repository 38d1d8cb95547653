#include "Engine/ToolkitFixture.h"

#include "App/UserModel.h"
#include "Progress/Energy/EnergyModel.h"
#include "Progress/Energy/EnergyWindow.h"
#include "Progress/Enrol.h"
#include "Scene/SceneEnrolment.h"
#include "Store/Enrol.h"

namespace {

struct Videos : VideoService {
    bool ready = true;
    int watched = 0;
    bool whetherShow(int) override { return true; }
    bool isAdReady() override { return ready; }
    void showVideoAd(int) override {}
    void onShow(int) override { ++watched; }
};

class EnergySale : public ToolkitTest {
protected:
    EnergySale() {
        enrolProgress();
        enrolStore();
        sceneEnrolment().videos = [this] { return &videos; };
        UserModel::instance()->setIsNewUser(false);
        model()->setInfiniteEndTime(0);
        have(3, 1000);
    }
    ~EnergySale() override { sceneEnrolment() = {}; }

    static EnergyModel *model() { return EnergyModel::getInstance(); }
    static void have(int energy, int gold) {
        model()->setEnergyWhenComingBack();
        model()->setEnergy(float(energy));
        UserModel::instance()->setHardCurrency(gold, false);
    }
    EnergyWindow *open() {
        EnergyWindow *window = EnergyWindow::create();
        scene->addChild(window);
        return window;
    }
    static int potions() { return UserModel::instance()->getPotionNum(1); }
    static int gold() { return UserModel::instance()->getHardCurrency(); }

    Videos videos;
};

} // namespace

TEST_F(EnergySale, IsSoldOnceAndOnlyForGold) {
    EnergyWindow *window = open();
    window->onFullEnergyButtonPressed();
    window->onFullEnergyButtonPressed(); // while it closes
    EXPECT_EQ(int(model()->getEnergy()), 25);
    EXPECT_EQ(gold(), 100);
    run(0.5f);

    have(3, 899);
    window = open();
    window->onFullEnergyButtonPressed();
    window->onInfiniteEnergyButtonPressed();
    EXPECT_EQ(int(model()->getEnergy()), 3);
    EXPECT_EQ(gold(), 899);
    EXPECT_TRUE(window->getContentLayer()->getParent()) << "it stays open";

    have(25, 5000);
    window->onFullEnergyButtonPressed();
    EXPECT_EQ(gold(), 5000);
    window->onInfiniteEnergyButtonPressed();
    EXPECT_EQ(gold(), 3500);
    EXPECT_EQ(model()->getInfiniteEndTime(), 2 * 3600);
}

TEST_F(EnergySale, PotionsComeForItsOwnVideoOnly) {
    const int before = potions();
    EnergyWindow *window = open();
    director.events().post("EventADWatchVideoSuccess");
    window->onWatchVideoButtonPressed();
    director.events().post("EventADWatchVideoFailed");
    director.events().post("EventADWatchVideoSuccess");
    EXPECT_EQ(potions(), before);
    videos.ready = false;
    window->onWatchVideoButtonPressed();
    director.events().post("EventADWatchVideoSuccess");
    EXPECT_EQ(potions(), before);
    videos.ready = true;
    window->onWatchVideoButtonPressed();
    director.events().post("EventADWatchVideoSuccess");
    EXPECT_EQ(potions(), before + 5);
    EXPECT_EQ(videos.watched, 1);
}
