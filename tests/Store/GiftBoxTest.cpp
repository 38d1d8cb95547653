/*
 * Puts an ADGiftBox on a level's board and taps it while the host ends the video one way or
 * another. What was won is measured as the change in the player's gold and boosters together. The
 * box pays after onAnimFinished() and a watched video, then leaves the scene; a failed video
 * leaves it there for another try.
 */
#include "Scene/LevelSceneFixture.h"

#include "App/AppDelegate.h"
#include "App/PowerModel.h"
#include "App/UserModel.h"
#include "Scene/SceneEnrolment.h"
#include "Store/Enrol.h"
#include "Store/Offers/ADGiftBox.h"

namespace {

struct GiftBox : LevelScene {
    GiftBox() {
        enrolStore();
        host->setCallback(&AppDelegate::onHostAction);
        host->pass(0);
        host->answer("getNetworkStatus", "1");
        host->answer("isAdvertisementReady", "admob_mediation");
        enrolment().loginStep(LoginStep::VideoAds)();
        PowerModel::instance()->init();
        picture("UI/VideoAdvertisement/ad_box4.png", 100, 100);
        open("1121/3434/5656");
        box = ADGiftBox::create();
        box->setPosition(middle({1, 1}));
        scene().addChild(box);
    }
    ~GiftBox() override { sceneEnrolment() = {}; }
    void tapBox(const char *ending) {
        host->answer("showAdvertisement", ending);
        tap({1, 1});
        for (int i = 0; i < 20; ++i) {
            host->pass(0.1);
            run(0.1f);
        }
    }
    static int owned() {
        int count = UserModel::instance()->getHardCurrency();
        for (int id = 0; id < 16; ++id) count += UserModel::instance()->getMapPowerNum(id);
        return count;
    }
    RefPtr<ADGiftBox> box;
};

} // namespace

TEST_F(GiftBox, GivesOneRewardForAVideoOnceItHasLanded) {
    const int before = owned();
    tapBox("seen");
    EXPECT_EQ(owned(), before) << "it still flies";
    box->onAnimFinished();
    tapBox("failed");
    EXPECT_EQ(owned(), before);
    EXPECT_TRUE(box->getParent());
    tapBox("seen");
    // The reward is drawn by chance and adds 1 or 100, so paying twice would add 2, 101 or 200.
    EXPECT_TRUE(owned() == before + 1 || owned() == before + 100);
    EXPECT_FALSE(box->getParent());
}

TEST_F(GiftBox, SeldomHoldsARareBooster) {
    EXPECT_EQ(ADGiftBox::drawReward({}), -1);
    int rare = 0;
    for (int i = 0; i < 2000; ++i)
        rare += ADGiftBox::drawReward({{PropertyPower, 11, 1, 0}, {PropertyPower, 13, 1, 0}});
    // drawReward() returns an index, so the sum counts draws of the second entry. Its share is 2
    // in 52, about 76 of 2000; 36 to 116 pass, while an even draw would give about 1000.
    EXPECT_NEAR(rare, 2000 * 2 / 52, 40);
}
