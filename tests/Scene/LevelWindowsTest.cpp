/*
 * Drives the windows that interrupt or end a level: the offer of more moves, the pause, the win
 * and the board without moves. Tests bring a level to the point where a window opens, press its
 * buttons or the back key, and read moves, currency, stock and the streak. A scene pointer kept
 * from before is compared with the current scene to tell a continued level from a new one. Windows
 * are held by RefPtr where a test goes on using them after they may have closed.
 */
#include "Scene/LevelSceneFixture.h"

#include "App/PowerModel.h"
#include "App/UserModel.h"
#include "Level/BoardPlayModel.h"
#include "Level/WinConditionManager.h"
#include "Scene/AddFiveStepWindow.h"
#include "Scene/PauseWindow.h"
#include "Scene/PreLevel/MapLevelWindow.h"
#include "Scene/ReshuffleFailWindow.h"
#include "Scene/SceneEnrolment.h"
#include "Scene/TestVideos.h"
#include "Scene/WinWindow.h"
#include "Store/Enrol.h"
#include "Store/Mall/MallModel.h"
#include "platform/scene/Sprite.h"

namespace {

// An open activity with a stored count of two. Clearing sets it to zero, so count tells the tests
// whether a streak was merely warned about or lost.
struct Streak : StreakService {
    bool getIsActivityOpen() const override { return true; }
    void interruptCombo() override {}
    int getComboCount() const override { return 0; }
    int getComboCountStorage() const override { return count; }
    void clearComboCountStorage() override { count = 0; }
    std::vector<int> getCurrentComboPowers() const override { return {}; }
    std::vector<int> getComboReward(int) const override { return {}; }
    std::string getPowerImage(int) const override { return ""; }
    std::string getCrownIconRes(int) const override { return ""; }
    int count = 2;
};

struct LevelWindows : LevelScene {
    LevelWindows() { enrolStore(); }
    // The single move makes a match of 1s, which can't fill a goal of 99 pieces of code 6, so the
    // level runs out of moves. The offer is awaited for up to 200 steps of 0.1, as the board has
    // to settle first.
    void loseLevel() { // with the goal far away
        key("targets", R"([{"type":1,"code":6,"num":99}])");
        moves = 1;
        level(1, "1121/3434/5656");
        open();
        drag({2, 0}, {3, 0});
        for (int i = 0; i < 200 && !window<AddFiveStepWindow>(); ++i) run(0.1f);
        ASSERT_TRUE(window<AddFiveStepWindow>());
    }
    // Looks only at direct children of the running scene and gives the first of the type, or null.
    template <class T> static T *window() {
        for (const auto &child : Director::instance().getRunningScene()->getChildren())
            if (auto *found = dynamic_cast<T *>(child.get())) return found;
        return nullptr;
    }
    static int restStep() { return WinConditionManager::instance()->getRestStep(); }
    static UserModel &user() { return *UserModel::instance(); }
    void back() {
        Director::instance().touches().postKeyReleased(Key::Back);
        run(Frame);
    }
};

} // namespace

TEST_F(LevelWindows, EachOfferOfMovesCostsMore) {
    loseLevel();
    // The first offer costs 900 and leaves 1799, one short of the 1800 asked for the second, which
    // therefore changes neither currency nor moves.
    user().setHardCurrency(900 + 1799, true);
    window<AddFiveStepWindow>()->onBuyButtonPressed(nullptr);
    EXPECT_EQ(restStep(), 5);
    EXPECT_EQ(user().getHardCurrency(), 1799);
    EXPECT_EQ(user().getPowerNum(6), 0);
    ASSERT_TRUE(rest()) << "the level goes on";
    EXPECT_FALSE(window<AddFiveStepWindow>());

    WinConditionManager::instance()->setRestStep(0);
    const RefPtr<AddFiveStepWindow> second = AddFiveStepWindow::create();
    second->onBuyButtonPressed(nullptr); // 1800
    EXPECT_EQ(user().getHardCurrency(), 1799);
    EXPECT_EQ(restStep(), 0);
}

TEST_F(LevelWindows, OwnedMovesGoFirst) {
    loseLevel();
    user().setHardCurrency(5000, true);
    user().setPowerNum(6, 1);
    // The qualified name is needed because the variable being declared already hides the function
    // of the same name.
    const RefPtr<AddFiveStepWindow> window = LevelWindows::window<AddFiveStepWindow>();
    window->onBuyButtonPressed(nullptr);
    window->onBuyButtonPressed(nullptr); // while it closes
    EXPECT_EQ(restStep(), 5);
    EXPECT_EQ(user().getPowerNum(6), 0);
    EXPECT_EQ(user().getHardCurrency(), 5000);
}

TEST_F(LevelWindows, AVideoBringsMovesForNothing) {
    TestVideos videos;
    loseLevel();
    sceneEnrolment().videos = [&] { return &videos; };
    user().setPowerNum(6, 1);
    const RefPtr<AddFiveStepWindow> window = LevelWindows::window<AddFiveStepWindow>();
    // The end of a video is an event open to any listener, so a window must take only one it asked
    // for itself.
    TestVideos::end(true); // of somebody else
    window->onFreeButtonPressed(nullptr);
    TestVideos::end(false);
    EXPECT_EQ(restStep(), 0);
    window->onFreeButtonPressed(nullptr);
    TestVideos::end(true);
    EXPECT_EQ(restStep(), 5);
    EXPECT_EQ(user().getPowerNum(6), 1);
    ASSERT_TRUE(rest()) << "the level goes on";
}

TEST_F(LevelWindows, GivingUpWarnsOfTheStreakOnceAndLeadsOn) {
    Streak streak;
    // Building the listener is enough for it to be told; nothing here registers it.
    struct Failures : LevelListener {
        void onLevelFailed() override { ++count; }
        int count = 0;
    } failures;
    sceneEnrolment().streak = [&] { return &streak; };
    loseLevel();
    back();
    // The first press only warns: the streak and the window are both still there.
    EXPECT_EQ(streak.count, 2);
    EXPECT_TRUE(window<AddFiveStepWindow>());
    back();
    back();
    EXPECT_EQ(streak.count, 0);
    EXPECT_EQ(failures.count, 1);
    ASSERT_TRUE(rest()) << "the level starts anew";
    EXPECT_EQ(restStep(), 1);
}

TEST_F(LevelWindows, ALostLevelIsOfferedAgain) {
    picture("window/common/btn_green.png", 268, 108);
    PowerModel::instance()->init();
    loseLevel();
    const GameLayer *lost = &scene();
    back();
    ASSERT_TRUE(window<MapLevelWindow>());
    run(1);
    // The window opens over the lost level, which must not restart behind it.
    EXPECT_EQ(&scene(), lost);
    back(); // to the map
    ASSERT_TRUE(rest());
    // The lost level had spent its one move, so a 1 here means it was loaded afresh.
    EXPECT_EQ(restStep(), 1);

    loseLevel();
    back();
    window<MapLevelWindow>()->onConfirmButtonPressed(nullptr);
    ASSERT_TRUE(rest());
    EXPECT_EQ(restStep(), 1);
}

TEST_F(LevelWindows, ABoardWithoutMovesWaitsForABoosterOrIsLeft) {
    // Six cells with six different codes can't make a match in any order, so shuffling is no help.
    level(1, "135/246");
    Director::instance().runScene(enrolment().loadingScene());
    run(10);
    ASSERT_TRUE(window<ReshuffleFailWindow>());
    window<ReshuffleFailWindow>()->onYesButtonPressed(nullptr);
    run(1);
    EXPECT_FALSE(window<ReshuffleFailWindow>());
    EXPECT_EQ(state(), StateReshuffleFail);

    const GameLayer *left = &scene();
    scene().openReshuffleFailWindow();
    back();
    run(1);
    EXPECT_NE(&scene(), left);
}

TEST_F(LevelWindows, PauseGoesBackToTheLevelOrLeavesIt) {
    Streak streak;
    sceneEnrolment().streak = [&] { return &streak; };
    open("1121/3434/5656");
    drag({2, 0}, {3, 0});
    ASSERT_TRUE(rest());
    back();
    ASSERT_TRUE(window<PauseWindow>());
    back();
    run(0.5f);
    EXPECT_FALSE(window<PauseWindow>());
    EXPECT_EQ(restStep(), 19);

    back();
    const RefPtr<PauseWindow> pause = window<PauseWindow>();
    pause->onExitButtonPressed(nullptr);
    EXPECT_EQ(streak.count, 2) << "only a warning";
    pause->onExitButtonPressed(nullptr);
    EXPECT_EQ(streak.count, 0);
    ASSERT_TRUE(rest());
    EXPECT_EQ(restStep(), 20);
}

TEST_F(LevelWindows, AWinBehindThePauseIsntGivenUp) {
    key("targets", R"([{"type":1,"code":1,"num":3}])");
    for (const auto press : {&PauseWindow::onExitButtonPressed, &PauseWindow::onRestartButtonPressed}) {
        // The first pass has moved the player on to level 2, so the second must begin from 1
        // again.
        user().setCurrentLevel(1, 0);
        open("1121/3434/5656");
        drag({2, 0}, {3, 0});
        back();
        const RefPtr<PauseWindow> pause = window<PauseWindow>();
        ASSERT_TRUE(pause);
        for (int i = 0; i < 300 && !WinConditionManager::instance()->isWin(); ++i) run(Frame);
        (*pause.*press)(nullptr);
        run(10);
        EXPECT_EQ(user().getCurrentLevel(), 2);
    }
}

TEST_F(LevelWindows, WinShowsItsStarsAndLeadsOn) {
    for (int star = 1; star <= 3; ++star) picture("window/maplevel/star" + std::to_string(star) + ".png", 90, 90);
    key("targets", R"([{"type":1,"code":1,"num":3}])");
    key("starScores", "[1, 2, 1000000]");
    for (int number : {1, 2}) level(number, "1121/3434/5656");
    open();
    // Fifty points pass the first two limits, 1 and 2, and stay far from 1000000, so two stars are
    // due.
    WinConditionManager::instance()->addScore(50);
    drag({2, 0}, {3, 0});
    for (int i = 0; i < 3000 && !window<WinWindow>(); ++i) run(Frame);
    const RefPtr<WinWindow> won = window<WinWindow>();
    ASSERT_TRUE(won);
    back(); // too early: it would lose the win
    run(3);
    int stars = 0;
    // Won stars are told from the rest by full opacity among the sprites of the first content
    // child.
    for (const auto &part : won->getContentLayer()->getChildren()[0]->getChildren())
        stars += dynamic_cast<Sprite *>(part.get()) && part->getOpacity() == 255;
    EXPECT_EQ(stars, 2);
    won->onContinueButtonPressed(nullptr);
    ASSERT_TRUE(rest());
    EXPECT_EQ(BoardPlayModel::instance()->getCurLevel(), 2);
}
