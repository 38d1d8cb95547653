/*
 * Tests the gift boxes that stand on every tenth level, in rows of ten, from their place on the
 * map to their payment. `at` sets the player's level and lets the model work out its row from the
 * saved start; `open` shows a rewards window and lets it settle. The payment tests compare gold
 * before and after, with videos, double presses and interruptions in between.
 */
#include "FeatureFixture.h"

#include "Progress/GiftBox/GiftBoxRewards.h"
#include "Progress/GiftBox/GiftboxButton.h"
#include "Progress/GiftBox/GiftboxModel.h"

namespace {

class GiftBoxes : public FeatureTest {
protected:
    GiftboxModel &at(int level) {
        user().setCurrentLevel(level, 0);
        GiftboxModel &model = *GiftboxModel::getInstance();
        model.parseLogin();
        return model;
    }
    RefPtr<GiftBoxRewards> open(const std::vector<PropertyData> &rewards) {
        const RefPtr<GiftBoxRewards> window = GiftBoxRewards::create(rewards);
        showOnScene(window);
        run(0.5f);
        return window;
    }
};

} // namespace

TEST_F(GiftBoxes, LieAheadOfThePlayer) {
    const struct {
        int saved, level, firstBox; // -1: nothing saved, no box
    } rows[] = {{-1, 1, -1},    {-1, 10, -1},   {-1, 11, 20},   {10, 110, 20},
                {10, 111, 120}, {10, 235, 220}, {210, 200, -1}, {-2000000000, 5, 10}};
    // Rows follow each other every 100 levels from the saved one. Saved 10 gives boxes 20 to 110,
    // which still hold level 110; level 111 falls in the row from 120, and 235 in the one from
    // 220. A saved level ahead of the player gives no row, and with nothing saved a row starts
    // only beyond level 10.
    for (const auto &[saved, level, firstBox] : rows) {
        SCOPED_TRACE(testing::Message() << saved << " " << level);
        UserDefaults::setInt("giftbox_activity_level", saved);
        GiftboxModel &model = at(level);
        EXPECT_EQ(model.getIsActivityOpen(), firstBox != -1);
        EXPECT_EQ(model.getTreasureCount(), firstBox == -1 ? 0 : 10);
        EXPECT_EQ(model.getGiftboxLevelByIndex(0), firstBox);
        if (firstBox == -1) continue;
        // Five levels past the first box the next one is the second, counted here from 1, while
        // `getGiftboxLevelByIndex` counts from 0. One level past the last box there is none.
        EXPECT_EQ(model.getGiftboxTreasureIndexByLevel(firstBox + 5), 2);
        EXPECT_EQ(model.getGiftboxLevelByIndex(9), firstBox + 90);
        EXPECT_FALSE(model.isGiftboxLevel(firstBox + 5));
        EXPECT_EQ(model.getGiftboxTreasureIndexByLevel(firstBox + 91), -1);
    }
}

TEST_F(GiftBoxes, StandOnTheMapUntilThePlayerIsThere) {
    picture("UI/GiftBox/giftbox_3.png", 100, 70);
    EXPECT_FALSE(GiftboxButton::createWithGiftboxIndex(1, 20)) << "without its animation";
    Files::setAssetsDir(RESOURCES_DIR);
    GiftboxModel &model = at(15);
    const RefPtr<Node> button = show(model.createButton(20), {});
    ASSERT_TRUE(button);
    EXPECT_TRUE(button->isVisible());
    user().setCurrentLevel(20, 0);
    model.refreshButton(button);
    EXPECT_FALSE(button->isVisible());
    user().setCurrentLevel(15, 0);
    model.refreshButton(button);
    EXPECT_TRUE(button->isVisible());
    float interval = 0;
    // Asking for the time left is what closes the activity here, and the button hides without
    // `refreshButton`.
    model.getRemainTime(interval); // no end was ever set
    EXPECT_TRUE(model.isActivityClosed());
    EXPECT_FALSE(button->isVisible());
}

TEST_F(GiftBoxes, PayOnce) {
    const std::vector<PropertyData> treasure = GiftboxModel::getTreasure(1)->getRewards();
    // The treasure is worth 200 gold. Doubling pays 400 only after a watched video; with no video
    // ready the same button pays the plain 200, and a video broken off pays nothing.
    const struct {
        const char *what;
        std::function<void(GiftBoxRewards &)> act;
        int gained;
    } rows[] = {
        {"claimed twice",
         [](GiftBoxRewards &window) {
             window.onClaimRewardButtonPressed(nullptr);
             window.onClaimRewardButtonPressed(nullptr);
         },
         200},
        {"doubled",
         [this](GiftBoxRewards &window) {
             window.onDoubleClaimButtonPressed(nullptr);
             endVideo(true);
             // A second ending and a late claim must add nothing to the 400.
             endVideo(true);
             window.onClaimRewardButtonPressed(nullptr);
         },
         400},
        {"no video",
         [this](GiftBoxRewards &window) {
             videos.isReady = false;
             window.onDoubleClaimButtonPressed(nullptr);
             // The rows share `videos`, so it is made ready again for those that follow.
             videos.isReady = true;
         },
         200},
        {"broken off",
         [this](GiftBoxRewards &window) {
             window.onDoubleClaimButtonPressed(nullptr);
             endVideo(false);
         },
         0},
        {"some video failed", [](GiftBoxRewards &) { endVideo(false); }, 0},
        {"left", [this](GiftBoxRewards &) { back(); }, 0},
    };
    for (const auto &[what, act, gained] : rows) {
        SCOPED_TRACE(what);
        const int before = gold();
        // The reference keeps the window alive after it has left the scene, so a row may go on
        // pressing its buttons.
        const RefPtr<GiftBoxRewards> window = open(treasure);
        act(*window);
        run(4);
        EXPECT_EQ(gold() - before, gained);
        EXPECT_EQ(scene->getChildrenCount(), 0);
    }
}

// With the window open, and while it is claimed.
TEST_F(GiftBoxes, SuddenDeathAfterTheWinLosesNothingAndPaysNothingTwice) {
    for (const bool claims : {false, true}) {
        const int steps = dieAtEveryStep(
            [&] {
                restart();
                // The row of boxes has to be open at level 19 before the player moves on to 20,
                // where its first box stands.
                at(19);
                user().setHardCurrency(50, true);
                user().setCurrentLevel(20, 0);
                LevelListener::tellAll([](LevelListener &listener) { listener.onNextLevelOpened(19); });
            },
            [&] {
                GiftboxModel::getInstance()->openGiftboxRewardsWindow(20);
                const RefPtr<Node> window = scene->getChildren().back();
                if (claims) dynamic_cast<GiftBoxRewards &>(*window).onClaimRewardButtonPressed(nullptr);
            },
            [&](bool whole) {
                restart();
                const MapPopup &popup = mapEnrolment().popup(MapPopupKind::OwedGoods);
                // The gift is either still owed or already paid, never both: 50 gold with the
                // popup due, 250 without it.
                EXPECT_EQ(gold(), popup.due({}) ? 50 : 250);
                EXPECT_TRUE(popup.due({}) != claims || !whole);
                // The first visit pays what is owed, with no button pressed; the second shows that
                // it isn't paid again.
                for (int visit = 0; visit < 2; ++visit) {
                    if (popup.due({})) showOnScene(popup.make());
                    run(4);
                    EXPECT_EQ(gold(), 250);
                }
            });
        // Opening the window alone offers no step to be interrupted at; claiming does.
        EXPECT_EQ(steps > 0, claims);
    }
}
