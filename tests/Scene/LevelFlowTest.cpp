/*
 * Plays whole levels through touches and frames and checks how they are entered, left, won and
 * paused. In the fixture both the loading scene and the map scene lead to a level again, so
 * leaving one soon brings up the next, and rest() waits until that one can be played. The later
 * part puts in a tutorial of its own, which records what the level tells it and decides which
 * touches are let through.
 */
#include "Scene/LevelSceneFixture.h"

#include "App/UserModel.h"
#include "Level/BoardPlayModel.h"
#include "Level/WinConditionManager.h"
#include "Scene/BoosterBar.h"
#include "Scene/LevelTutorial.h"
#include "Scene/PreLevel/LevelFiles.h"
#include "Scene/SceneEnrolment.h"
#include "Scene/SpecialDropTileNotice.h"

#include <algorithm>

namespace {

constexpr auto Rows = "1121/3434/5656";
using LevelFlowTest = LevelScene;

} // namespace

TEST_F(LevelFlowTest, AWinLeadsToTheMapAlsoWithoutItsWindow) {
    key("targets", R"([{"type":1,"code":1,"num":3}])");
    for (int number : {1, 2}) level(number, Rows);
    open();
    const GameLayer *won = &scene();
    // In the top row 1121 this swaps the 2 with the last 1, giving 1112. The three matching items
    // are just what the target asks for, so a single move wins.
    drag({2, 0}, {3, 0});
    for (int i = 0; i < 600 && &scene() == won; ++i) run(0.1f); // no window: its pictures are missing
    ASSERT_TRUE(rest());
    EXPECT_EQ(UserModel::instance()->getCurrentLevel(), 2);
}

TEST_F(LevelFlowTest, ADamagedCopyOfALevelGivesWayToTheShippedOne) {
    level(1, Rows);
    EXPECT_TRUE(LevelFiles::load(1));
    writeSaved("level002.json", "{\"tile\": 3");
    // Nothing but the broken saved copy exists for level 2 yet, so loading has to fail. Once a
    // shipped file is there, the same call must fall back to it.
    EXPECT_FALSE(LevelFiles::load(2));
    writeAsset("Level/level002.json", levelText("2212/3434/5656"));
    EXPECT_TRUE(LevelFiles::load(2));
    EXPECT_EQ(BoardPlayModel::instance()->getCurLevel(), 2);
}

// At every moment of a turn: what still flies, falls or waits must not touch the next level.
TEST_F(LevelFlowTest, LeaveInMidFlight) {
    for (const char *rows : {Rows, "12(10113)(10115)/3434/5656", "12(10114)(10112)/3434/5656"}) {
        level(1, rows);
        // The step of 11 makes odd and even frame counts alternate, so going to the map and
        // replaying take turns from frame 1 up to 144, all along the turn.
        for (int frames = 1; frames < 150; frames += 11) {
            open();
            drag({2, 0}, {3, 0});
            run(float(frames) * Frame);
            if (frames % 2)
                scene().goToMapLayer();
            else
                scene().replay();
            ASSERT_TRUE(rest()) << rows << " left after " << frames << " frames";
            // A new level starts with 20 moves and runs at 1.25. Anything left over from the old
            // turn that still used up a move or reset the speed would show here.
            EXPECT_EQ(WinConditionManager::instance()->getRestStep(), 20);
            EXPECT_EQ(Director::instance().scheduler().getTimeScale(), 1.25f);
        }
    }
}

TEST_F(LevelFlowTest, SkippedBonusGoesToTheWinAtOnce) {
    key("targets", R"([{"type":1,"code":1,"num":3}])");
    open(Rows);
    drag({2, 0}, {3, 0});
    ASSERT_TRUE([this] {
        for (int i = 0; i < 600 && state() != StateActivateExtraBonus; ++i) run(0.1f);
        return state() == StateActivateExtraBonus;
    }());
    // Held so that the layer can still be asked after the win, even if the scene has changed by
    // then.
    const RefPtr<GameLayer> won = &scene();
    won->onSkipBonusTimeButtonTouched(nullptr);
    // No frame is run after the press: the win state has to be entered within the call itself.
    EXPECT_EQ(entered().back(), StateGameWin);
    EXPECT_FALSE(won->getSkipBonusTime());
}

TEST_F(LevelFlowTest, LeavingForAMap) {
    open(Rows);
    // An empty scene takes the place of the fixture's next level, so no new layer or board hides
    // whether the old ones are gone.
    sceneEnrolment().mapScene = Scene::create;
    const RefPtr<GameLayer> left = &scene();
    left->goToMapLayer();
    EXPECT_EQ(GameLayer::instance(), nullptr);
    EXPECT_EQ(Board::instance(), nullptr);
    EXPECT_EQ(Director::instance().scheduler().getTimeScale(), 1);
    // The reference held above keeps the layer alive for this call, which must do nothing harmful
    // after the first has already left the level.
    left->goToMapLayer(); // a second press
    run(0.1f);
}

TEST_F(LevelFlowTest, DropNoticesStandBesideTheirCells) {
    key("specialdrop", R"([{"dropPos":["1","0"],"dropRule":[{"code":"10111"}]},
                           {"dropPos":["30","0"],"dropRule":[{"code":"10111"}]},
                           {"dropPos":["2","0"],"dropRule":[{"code":"10111"}]}])");
    open(Rows);
    auto notices = [] {
        std::vector<SpecialDropTileNotice *> found;
        for (const auto &child : scene().getChildren())
            if (auto *notice = dynamic_cast<SpecialDropTileNotice *>(child.get())) found.push_back(notice);
        return found;
    };
    // Columns 1 and 2 get a notice, and column 30 lies outside the board. The notices are listed
    // in the order of their rules.
    ASSERT_EQ(notices().size(), 2u) << "one rule has no cell";
    EXPECT_TRUE(notices()[0]->isVisible());
    EXPECT_NEAR(notices()[0]->getPositionX(), middle({1, 0}).x, 0.01);
    // Rows count downwards, so the corner of row -1 is the upper edge of row 0.
    EXPECT_NEAR(notices()[0]->getPositionY(), board().convertToWorldSpace(cellCorner({1, -1})).y, 0.01);
    scene().playSpecialDropNotice(2);
    EXPECT_EQ(notices()[1]->playDropAnimation(), 0) << "it plays already";
    // Scrolling hides the notices without removing them; the count stays at two.
    scene().updateSpecialDropTileNotice(true); // the map scrolls
    ASSERT_EQ(notices().size(), 2u);
    EXPECT_FALSE(notices()[0]->isVisible());
}

TEST_F(LevelFlowTest, BackKeyOpensOnePause) {
    open(Rows);
    auto windows = [] {
        return std::ranges::count(Director::instance().getRunningScene()->getChildren(), GameLayer::PauseWindowTag,
                                  [](const auto &child) { return child->getTag(); });
    };
    scene().onPauseButtonPressed(nullptr);
    scene().onPauseButtonPressed(nullptr);
    EXPECT_EQ(windows(), 1);
    Director::instance().getRunningScene()->removeChildByTag(GameLayer::PauseWindowTag);
    // With no moves left the level is lost, and the back key must no longer open a pause.
    WinConditionManager::instance()->setRestStep(0); // lost
    Director::instance().touches().postKeyReleased(Key::Back);
    run(0.1f);
    EXPECT_EQ(windows(), 0);
}

TEST_F(LevelFlowTest, BoardFitsTheScreen) {
    struct Row {
        Size screen;
        float side;
    };
    level(1, Rows);
    // On the two tall screens the width sets the size, so the board stays at 680 however high the
    // screen is. On the two shorter ones the height sets it, and the board shrinks to 510 and 345.
    for (const auto &[screen, side] :
         {Row{{720, 1280}, 680}, Row{{720, 1560}, 680}, Row{{720, 1000}, 510}, Row{{720, 720}, 345}}) {
        Director::instance().setDesignSize(screen);
        open();
        // These are the lower left and upper right corners of nine by nine cells. If their x
        // values add up to the screen's width, the board stands in the middle.
        const Vec2 low = board().convertToWorldSpace(cellCorner({0, 8})),
                   high = board().convertToWorldSpace(cellCorner({9, -1}));
        EXPECT_NEAR(high.x - low.x, side, 0.01) << screen.height;
        EXPECT_NEAR(low.x + high.x, screen.width, 0.01);
        EXPECT_GT(low.y, scene().getGamePowerBoard()->getContentSize().height);
        EXPECT_LT(high.y, screen.height - 220) << "below the top bar";
    }
    Director::instance().setDesignSize({720, 1280});
}

namespace {

// Offers the swap that makes three in the top row and counts the calls it gets. Its area starts
// empty, which shuts out all touches until a test widens it.
struct Tutorial : LevelTutorial {
    int getGestureType() const override { return SwapGesture; }
    std::vector<int> getOpenAreaTypes() const override { return {1}; }
    std::vector<Rect> getTouchableArea() const override { return {area}; }
    LevelStage::TutorialSwap getSwap() const override { return {{2, 0}, {3, 0}, {}}; }
    bool hasEnoughTouch() const override { return true; }
    void nextStepHandler(Ref *) override { ++steps; }
    void onActionDone() override { ++done; }
    void onBoardStable() override {}
    Rect area;
    int steps = 0, done = 0;
};

struct Tutorials : TutorialSource {
    bool loadConfig(const std::string &, const std::string &) override { return true; }
    int getStartMove() const override { return startMove; }
    int getRetryCount() const override { return retries; }
    LevelTutorial *createTutorial() override { return createRef<Tutorial>(); }
    bool showTutorial(int) const override { return !passed; }
    void setTutorialPass(int) override { passed = true; }
    int startMove = 0, retries = 0;
    bool passed = false;
};

struct TutorialLevel : LevelScene {
    // The base constructor clears the scene's enrolment, so the tutorial source can be put in only
    // after it has run.
    TutorialLevel() {
        sceneEnrolment().tutorials = [this] { return &source; };
    }
    Tutorials source;
};

} // namespace

TEST_F(TutorialLevel, AllowsOnlyItsSwapAndHearsOfIt) {
    open(Rows);
    auto &tutorial = *static_cast<Tutorial *>(scene().getTutorialLayer());
    EXPECT_EQ(tutorial.steps, 1);
    drag({2, 0}, {3, 0});
    EXPECT_EQ(std::ranges::count(entered(), int(StateSwap)), 0) << "outside its area";
    // The area now covers the whole screen, so the very drag that was refused before must go
    // through.
    tutorial.area = {0, 0, 720, 1280};
    drag({2, 0}, {3, 0});
    ASSERT_TRUE(rest());
    EXPECT_EQ(tutorial.done, 1);

    scene().removeTutorialLayer();
    for (int i = 0; i < 50 && state() != StatePrompt; ++i) run(0.1f);
    EXPECT_EQ(state(), StatePrompt) << "the hint comes back";
}

TEST_F(TutorialLevel, ComesAtItsMoveOnly) {
    // The tutorial waits for one finished move: it is absent when the level opens and there once
    // the first swap has settled.
    source.startMove = 1;
    open(Rows);
    EXPECT_FALSE(scene().hasTutorial());
    drag({2, 0}, {3, 0});
    ASSERT_TRUE(rest());
    EXPECT_TRUE(scene().hasTutorial());
}

TEST_F(TutorialLevel, NotForOtherRetriesOrOldLevels) {
    source.retries = 3;
    open(Rows);
    EXPECT_FALSE(scene().hasTutorial());
    source.retries = 0;
    // The player is now at level 2, which has no file, so the fixture opens level 1 again. That
    // level is already behind him and gets no tutorial.
    UserModel::instance()->setCurrentLevel(2, 0);
    open();
    EXPECT_FALSE(scene().hasTutorial());
}
