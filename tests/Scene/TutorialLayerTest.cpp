/*
 * Plays lessons on a level scene: a layer over the board that lets through the touches a step
 * allows and passes on once the step is done. A lesson is written as JSON into the level, the
 * level is opened, and the test then sends touches or calls the layer as the board would. Results
 * are read from the layer's touchable areas, the log of entered states and TutorialManager, whose
 * current tutorial must be empty once the lesson or its scene has gone. The last test opens masks
 * directly, without a lesson.
 */
#include "Scene/LevelSceneFixture.h"

#include "Level/WinConditionManager.h"
#include "Scene/BoosterBar.h"
#include "Scene/SceneEnrolment.h"
#include "Scene/Tutorial/TutorialLayer.h"
#include "Scene/Tutorial/TutorialManager.h"
#include "Scene/Tutorial/TutorialMask.h"
#include "Scene/Tutorial/TutorialModel.h"

#include <algorithm>

namespace {

using Phase = TouchDispatcher::Phase;
constexpr auto Rows = "11215/34346/56563"; // the third and fourth of the first row make a match
constexpr Vec2 Skip{600, 1000};

struct LevelLesson : LevelScene {
    // Without these pictures and the font no lesson appears, as WithoutPicturesNobodyIsHeldUp
    // shows.
    void showPictures() {
        useFont();
        for (const char *name : {"game/tutoralInfo.png", "game/btn_confirm.png", "GameUI/skipBonus/text_bg.png",
                                 "Tutorial/guide_avatar_board.png", "Tutorial/arrow.png"})
            picture(name, 60, 60);
    }
    void teach(const std::string &steps) {
        showPictures();
        key("tutorial", R"({"skip": {"x": 600, "y": 1000}, "tutorialSteps": [)" + steps + "]}");
        open(Rows);
        run(1);
    }
    static TutorialLayer *lesson() { return dynamic_cast<TutorialLayer *>(scene().getTutorialLayer()); }
    static int moves() { return WinConditionManager::instance()->getRestStep(); }
    void tapAt(Vec2 point) {
        for (Phase phase : {Phase::Began, Phase::Ended}) {
            Director::instance().touches().post(phase, 0, point);
            run(Frame);
        }
    }
};

// Opens the first four cells of row 0 and asks for 3 to go to 2, which turns 1121 into 1112.
constexpr auto SwapStep = R"({"popupWindow": {"type": 4, "content": "x"}, "arrow": [{"scale": 1}],
    "openArea": [{"type": 1, "position": {"x": 0, "y": 0}}, {"type": 1, "position": {"x": 1, "y": 0}},
                 {"type": 1, "position": {"x": 2, "y": 0}}, {"type": 1, "position": {"x": 3, "y": 0}}],
    "gesture": {"type": 1, "position": [{"type": 1, "x": 3, "y": 0}, {"type": 1, "x": 2, "y": 0}]}})";

} // namespace

TEST_F(LevelLesson, TakesOnlyItsSwapAndThenLetsGo) {
    teach(SwapStep);
    ASSERT_TRUE(lesson());
    // The cells whose pieces will match, as they stand before the swap: (3,0) is listed and not
    // (2,0), where its piece ends up.
    EXPECT_EQ(lesson()->getSwap().matched, (std::vector<Vec2>{{0, 0}, {1, 0}, {3, 0}}));
    drag({0, 1}, {0, 2});
    drag({3, 0}, {3, 1});                         // from the right piece the wrong way
    for (Vec2 wrong : {Vec2(3, 1), Vec2(4, 0)}) { // on the border of two cells
        touch(Phase::Began, {3, 0});
        // The middle between two centres lies on the common edge, which could be taken for either
        // cell.
        Director::instance().touches().post(Phase::Moved, 0, (middle({3, 0}) + middle(wrong)) / 2);
        touch(Phase::Ended, wrong);
    }
    run(1);
    EXPECT_EQ(std::ranges::count(entered(), int(StateSwap)), 0);

    drag({3, 0}, {2, 0});
    EXPECT_EQ(std::ranges::count(entered(), int(StateSwap)), 1);
    ASSERT_TRUE(rest());
    run(1);
    EXPECT_EQ(moves(), 19);
    EXPECT_FALSE(lesson());
    EXPECT_EQ(TutorialManager::getInstance()->getCurTutorial(), nullptr);

    scene().replay();
    ASSERT_TRUE(rest());
    EXPECT_FALSE(lesson()) << "nobody is held up twice";
}

TEST_F(LevelLesson, WhoSkipsItPlaysOn) {
    teach(std::string(SwapStep) + "," + SwapStep);
    ASSERT_TRUE(lesson());
    tapAt(Skip);
    run(1);
    EXPECT_FALSE(lesson());
    drag({0, 1}, {1, 1});
    EXPECT_EQ(std::ranges::count(entered(), int(StateSwap)), 1);
}

TEST_F(LevelLesson, AStepShowsOnceHoweverOftenTheBoardRests) {
    teach(SwapStep);
    ASSERT_TRUE(lesson());
    const int children = lesson()->getChildrenCount();
    for (int i = 0; i < 3; ++i) lesson()->onBoardStable();
    EXPECT_EQ(lesson()->getChildrenCount(), children);
    // Four cells are open but only the two of the gesture take touches.
    EXPECT_EQ(lesson()->getTouchableArea().size(), 2u);
    lesson()->onActionDone();
    lesson()->onBoardStable(); // the ended step stays away
    EXPECT_TRUE(lesson()->getTouchableArea().empty());
    // One past the only step, whose index is 0.
    EXPECT_EQ(lesson()->getCurTutorialStep(), 1);
}

TEST_F(LevelLesson, AStepWithNothingToTouchEndsByItsButton) {
    teach(R"({"popupWindow": {"type": 1, "content": "x"}, "gesture": {"type": 2}, "arrow": [{"scale": 1}]})");
    ASSERT_TRUE(lesson());
    EXPECT_TRUE(lesson()->getTouchableArea().empty());
    tapAt({10, 600});
    run(1);
    EXPECT_FALSE(lesson());
}

TEST_F(LevelLesson, GivesOneFreeBoosterHoweverOftenTheBoardRests) {
    struct Bar : BoosterBar {
        void addOneTmpPowerOnPos(Vec2 slot) override { given.push_back(slot); }
        // Slot 1 lies at 100 + 130 = 230, which is why the area is later asked about {230, 60}.
        Vec2 tile2OrdinaryPos(Vec2 slot) const override { return {100 + 130 * slot.x, 20}; }
        std::vector<Vec2> given;
    };
    sceneEnrolment().boosterBar = []() -> BoosterBar * { return createRef<Bar>(); };
    teach(R"({"popupWindow": {"type": 4, "content": "x"}, "openArea": [{"type": 2, "position": {"x": 1}}],
              "gesture": {"type": 2, "position": [{"type": 2, "x": 1}]}})");
    ASSERT_TRUE(lesson());
    for (int i = 0; i < 3; ++i) lesson()->onBoardStable();
    // The y left out of the step reads as 0, and the further rests of the board give no second
    // booster.
    EXPECT_EQ(static_cast<Bar *>(scene().getGamePowerBoard())->given, std::vector{Vec2(1, 0)});
    ASSERT_EQ(lesson()->getTouchableArea().size(), 1u);
    EXPECT_TRUE(lesson()->getTouchableArea()[0].contains({230, 60}));
    Director::instance().events().post("TutorialNextStepHandler"); // the bar, when it is tapped
    run(1);
    EXPECT_FALSE(lesson());
}

TEST_F(LevelLesson, WithoutPicturesNobodyIsHeldUp) {
    key("tutorial", std::string(R"({"tutorialSteps": [)") + SwapStep + "]}");
    open(Rows);
    EXPECT_FALSE(lesson());
    drag({0, 1}, {1, 1});
    EXPECT_EQ(std::ranges::count(entered(), int(StateSwap)), 1);
}

TEST_F(LevelLesson, IsForgottenWithItsScene) {
    teach(SwapStep);
    ASSERT_TRUE(TutorialManager::getInstance()->getCurTutorial());
    // The scene goes while its lesson is still open, and the manager must not keep a pointer to
    // the old layer.
    scene().replay();
    run(1);
    EXPECT_EQ(TutorialManager::getInstance()->getCurTutorial(), nullptr);
}

TEST_F(LevelLesson, ShapedOpeningsTakeTouches) {
    for (const char *shape : {"jelly_bean", "round", "button", "rectangle", "friendMagicDoor", "unLock", "crystalBall",
                              "large_rect", "tab_rect"})
        picture(std::string("Tutorial/") + shape + "_mask.png", 100, 50);
    open(Rows);
    TutorialModel::instance()->setVecPosTutorial({{300, 400}});
    const auto opened = [this](float kind, float y = 0) {
        TutorialMask mask(scene(), 60);
        // The kind is passed as the x of the position, and y can change what it does: 5 advances
        // with y 10 but not with 0.
        mask.open({4, 0, {kind, y}});
        return mask;
    };
    std::vector<int> advancing;
    for (int kind = 1; kind <= 37; ++kind) {
        SCOPED_TRACE(kind);
        const TutorialMask mask = opened(float(kind));
        ASSERT_EQ(mask.getTouchableArea().size(), 1u);
        EXPECT_GT(mask.getTouchableArea()[0].width * mask.getTouchableArea()[0].height, 0);
        if (mask.areaAdvances()) advancing.push_back(kind);
    }
    EXPECT_EQ(advancing, std::vector{3});
    EXPECT_TRUE(opened(5, 10).areaAdvances());
    // Kinds run from 1 to 37, so the neighbours on both sides open nothing.
    for (float none : {0.f, 38.f}) EXPECT_TRUE(opened(none).getTouchableArea().empty());

    const Rect drawn = opened(36).getTouchableArea()[0], smaller = opened(10).getTouchableArea()[0];
    // The picture of 100 by 50 is centred on (300,400): 300 - 50 = 250 and 400 - 25 = 375. Kind 10
    // starts from a box 140 wide, from 230, and keeps 112 of it beginning at 241.2.
    EXPECT_EQ(drawn, Rect(250, 375, 100, 50));
    EXPECT_NEAR(smaller.width, 140 * 0.8f, 0.01f);
    EXPECT_NEAR(smaller.x, 230 + 140 * 0.08f, 0.01f);
}
