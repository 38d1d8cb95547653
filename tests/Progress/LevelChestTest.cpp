/*
 * Tests the chest that is earned by passing levels and opened from the map. `fill` sets the
 * progress beyond its aim of 10 and picks one of four chests, counted from 0; `open` shows the
 * window only if the map's popup is due. The tests then follow gold, bombs, the next chest and the
 * map button through claims and interruptions.
 */
#include "FeatureFixture.h"

#include "Level/LevelListener.h"
#include "Progress/LevelChest/LevelChestButton.h"
#include "Progress/LevelChest/LevelChestModel.h"
#include "Progress/LevelChest/LevelChestRewardWindow.h"

namespace {

class LevelChest : public FeatureTest {
protected:
    static LevelChestModel &model() { return *LevelChestModel::getInstance(); }
    static void fill(int chest) {
        model().setLevelChestAchieve(12);
        model().setRewardItemIndex(chest);
    }
    static RefPtr<Node> open() { // as the map does
        const MapPopup &popup = mapEnrolment().popup(MapPopupKind::LevelChest);
        if (!popup.due({})) return nullptr;
        const RefPtr<Node> window = popup.make();
        showOnScene(window);
        return window;
    }
    static int bombs() { return user().getPowerNum(3); } // there is one in the second chest
};

} // namespace

TEST_F(LevelChest, OneTouchTakesItOnce) {
    // One level passed is short of the aim, so there is no window to open yet.
    LevelListener::tellAll([](LevelListener &listener) { listener.onNextLevelOpened(5); });
    EXPECT_FALSE(open());
    fill(1);
    const int before = gold(), bombsBefore = bombs();
    RefPtr<Node> window = open();
    // Leaving the window pays nothing and keeps the chest due, so the same chest can be opened
    // again below.
    back();
    run(0.3f);
    EXPECT_FALSE(window->getParent());
    EXPECT_EQ(gold(), before) << "left for later";

    window = open();
    ASSERT_TRUE(window);
    tap({20, 20});
    // The second tap arrives before the window is gone and must not pay another 100 gold and bomb.
    tap({20, 20}); // while it fades
    run(0.5f);
    EXPECT_EQ(gold(), before + 100);
    EXPECT_EQ(bombs(), bombsBefore + 1);
    EXPECT_EQ(model().getRewardItemIndex(), 2);
    EXPECT_FALSE(open());
}

TEST_F(LevelChest, ChestsComeInTurn) {
    // After chest 3 the turn goes back to 0. A saved number outside 0 to 3 gives no rewards, and a
    // claim brings it back to 0 as well.
    constexpr struct { int saved, rewards, next; } Cases[] = {{0, 3, 1}, {3, 3, 0}, {-1, 0, 0}, {9, 0, 0}, {-7, 0, 0}};
    for (const auto &[saved, rewards, next] : Cases) {
        fill(saved);
        EXPECT_EQ(int(model().getCurLevelChestRewardItems().size()), rewards) << saved;
        model().onClaimReward();
        EXPECT_EQ(model().getRewardItemIndex(), next) << saved;
        // The surplus isn't carried over: 12 of 10 becomes 0, not 2.
        EXPECT_EQ(model().getLevelChestAchieve(), 0);
    }
}

TEST_F(LevelChest, TheMapsButtonFollows) {
    picture("map/level_chest_btn.png", 280, 112);
    fill(0);
    const RefPtr<LevelChestButton> button = show(LevelChestButton::create());
    EXPECT_EQ(texts(button).back(), "12/10");
    model().onClaimReward();
    // The button follows the claim by itself; the test doesn't refresh it.
    EXPECT_EQ(texts(button).back(), "0/10");
}

TEST_F(LevelChest, SuddenDeathPaysNothingTwice) {
    const int steps = dieAtEveryStep(
        [this] {
            restart();
            user().setHardCurrency(50, true);
            user().setPowerNum(3, 0);
            fill(1);
        },
        [] {
            const RefPtr<LevelChestRewardWindow> window =
                LevelChestRewardWindow::create(model().getCurLevelChestRewardItems());
            showOnScene(window);
            window->onClaimRewardButtonPressed(nullptr);
        },
        [](bool whole) {
            // Progress still at its aim means the chest wasn't taken. Gold, bomb and the turn to
            // chest 2 must agree with that, wherever the claim was interrupted.
            const bool taken = !model().checkAimAccomplish();
            EXPECT_TRUE(taken || !whole);
            EXPECT_EQ(gold(), taken ? 150 : 50);
            EXPECT_EQ(bombs(), taken ? 1 : 0);
            EXPECT_EQ(model().getRewardItemIndex(), taken ? 2 : 1);
        });
    EXPECT_GT(steps, 1);
}
