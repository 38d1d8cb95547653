#include "Scene/LevelSceneFixture.h"

#include "Scene/LevelTutorial.h"
#include "Scene/SceneEnrolment.h"
#include "Scene/Tutorial/GuideBoardData.h"
#include "Scene/Tutorial/TutorialManager.h"
#include "Scene/Tutorial/TutorialModel.h"

// What tutorials and demonstration boards read from their files.

class TutorialData : public GameTest {
protected:
    TutorialModel &model() { return *TutorialModel::instance(); }
    bool load(const std::string &section) {
        writeAsset("help.json", R"({"spoon": )" + section + "}");
        return model().loadConfig("help.json", "spoon");
    }
    std::vector<TutorialStep> steps() {
        std::vector<TutorialStep> all;
        for (TutorialStep step; model().popTutorialStep(step);) all.push_back(step);
        return all;
    }
};

TEST_F(TutorialData, StepsComeInTheOrderOfTheFile) {
    ASSERT_TRUE(
        load(R"({"generateTutorialOnStep": 2, "retry": 3, "skip": {"x": 50, "y": 90, "isRatio": 1}, "tutorialSteps": [
        {"popupWindow": {"type": 3, "newType": 7, "content": {"con": "first"}}, "blocker": {"x": 2, "y": 1}, "touchCount": 4,
         "openArea": [{"type": 1, "pos": 2, "position": {"x": 3, "y": 4}}]},
        {"popupWindow": {"type": 3, "newType": 0, "content": "second"},
         "gesture": {"type": 1, "position": [{"x": 1, "y": 2}, {"type": 5, "rect": {"x": 1, "y": 2, "w": 3, "h": 4}}]},
         "arrow": [{"type": 1, "rotation": 45.5, "scale": 0.5, "offset": {"x": 7, "y": 8}}]},
        {}]})"));
    const TutorialConfig config = model().getTutorialConfig();
    EXPECT_EQ(config.generateTutorialOnStep, 2);
    EXPECT_EQ(config.retry, 3);
    EXPECT_EQ(config.skip, Vec2(50, 90));
    EXPECT_TRUE(config.isRatio);
    EXPECT_EQ(config.tutorialOpacity, 60);

    const std::vector<TutorialStep> all = steps();
    ASSERT_EQ(all.size(), 3u);
    EXPECT_EQ(all[0].popupWindow.type, 7);
    EXPECT_EQ(all[0].popupWindow.content, "first");
    EXPECT_EQ(all[0].blocker, Vec2(2, 1));
    EXPECT_EQ(all[0].touchCount, 4);
    EXPECT_EQ(all[0].openAreas.at(0).position, Vec2(3, 4));
    EXPECT_EQ(all[1].popupWindow.type, 3);
    EXPECT_EQ(all[1].popupWindow.content, "second");
    EXPECT_EQ(all[1].gesture.points.at(0).position, Vec2(1, 2));
    EXPECT_EQ(all[1].gesture.points.at(1).rect.height, 4);
    EXPECT_EQ(all[1].arrows.at(0).rotation, 45.5f);
    EXPECT_EQ(all[1].arrows.at(0).offset, Vec2(7, 8));
    EXPECT_EQ(all[2].blocker, Vec2(-1, -1));
}

TEST_F(TutorialData, KeepsTheOldOneOnlyWithoutAFile) {
    ASSERT_TRUE(load(R"({"tutorialOpacity": 0, "tutorialSteps": [{}]})"));
    EXPECT_EQ(model().getTutorialConfig().tutorialOpacity, 0);
    EXPECT_FALSE(model().loadConfig("missing.json", "spoon"));
    EXPECT_EQ(model().getTutorialConfig().steps.size(), 1u);
    EXPECT_FALSE(model().loadConfig("help.json", "glove"));
    EXPECT_TRUE(model().getTutorialConfig().steps.empty());
    EXPECT_EQ(model().getTutorialConfig().tutorialOpacity, 60);
}

TEST_F(TutorialData, EachLevelShowsItsOwnOnce) {
    model().setTutorialPass(12);
    forgetModels();
    EXPECT_FALSE(model().showTutorial(12));
    EXPECT_TRUE(model().showTutorial(1));
}

namespace {

struct Overlay : LevelTutorial {
    int getGestureType() const override { return NoGesture; }
    std::vector<int> getOpenAreaTypes() const override { return {}; }
    std::vector<Rect> getTouchableArea() const override { return {}; }
    LevelStage::TutorialSwap getSwap() const override { return {}; }
    bool hasEnoughTouch() const override { return false; }
    void startNextStep() override {}
    void onActionDone() override {}
    void onBoardStable() override {}
};

} // namespace

using LevelTutorials = LevelScene;

TEST_F(LevelTutorials, TheLevelFileTellsAndTheManagerEndsIt) {
    sceneEnrolment().tutorialLayer = []() -> LevelTutorial * { return createRef<Overlay>(); };
    key("tutorial", R"({"tutorialSteps": [{}]})");
    open("1121/3434/5656");
    TutorialManager &manager = *TutorialManager::getInstance();
    EXPECT_TRUE(scene().hasTutorial());
    EXPECT_EQ(manager.getCurTutorial(), scene().getTutorialLayer());
    EXPECT_FALSE(TutorialModel::instance()->showTutorial(1));

    // The help of a booster isn't the level's to take away.
    writeAsset("help.json", R"({"bomb": {"tutorialType": 1, "tutorialSteps": []}})");
    ASSERT_TRUE(manager.loadConfig("help.json", "bomb"));
    listen("EventRemoveTutorial");
    manager.removeTutorial(3);
    EXPECT_EQ(takeEvents(), std::vector<std::string>{"EventRemoveTutorial 3"});
    EXPECT_TRUE(scene().hasTutorial());
    EXPECT_EQ(manager.createTutorial(), nullptr) << "it has no steps";

    TutorialModel::instance()->changeConfig({});
    manager.removeTutorial(0);
    EXPECT_FALSE(scene().hasTutorial());
    EXPECT_EQ(manager.getCurTutorial(), nullptr);
}

class GuideData : public GameTest {
protected:
    bool load(const std::string &text) {
        writeAsset("guide.json", text);
        return data.updateContent("guide.json", 2, 2);
    }
    GuideBoardData data;
};

TEST_F(GuideData, ReadsTheBoardAndItsMoves) {
    ASSERT_TRUE(load(
        R"({"tile": [[0, 11, 0], [0, 0, 21]], "items": [["1", "x"], [3, 4]], "powerid": 7, "wafer": [[1, 0], [0, 1]],
                         "guidestep": [{"swapSrcPoint": {"x": 1, "y": 0}, "swapDisposePoints": [{"x": 0, "y": 1}], "boosterCode": 10111}]})"));
    EXPECT_EQ(data.getTileCodes().columns(), 3);
    EXPECT_EQ(data.getTileCodes().at(2, 1), 21);
    EXPECT_EQ(data.getItemCodes().at(1, 0), 0) << "no number";
    EXPECT_EQ(data.getItemCodes().at(0, 1), 3);
    EXPECT_EQ(data.getPowerID(), 7);
    EXPECT_EQ(data.getPowerTarget(), Vec2());
    EXPECT_TRUE(data.getClayMatrix().empty());
    EXPECT_EQ(data.getImprisonCodes(), Matrix<int>(2, 2));
    ASSERT_EQ(data.getGuideSteps().size(), 1u);
    const GuideStep step = data.getGuideSteps()[0];
    EXPECT_EQ(step.getSwapSrcPoint(), Vec2(1, 0));
    EXPECT_EQ(step.getSwapDisposePoints(), std::vector{Vec2(0, 1)});
    EXPECT_EQ(step.getBoosterCode(), 10111);
    EXPECT_EQ(step.getStepEndDelay(), 0);
}

TEST_F(GuideData, RefusesWhatItCannotUse) {
    for (const char *text : {R"({"tile": [[0, 0], [0]]})", R"({"items": [[0, 0]]})", R"({"jam": [[0, 0], [0, {}]]})",
                             R"({"guidestep": [5]})", R"({"guidestep": [{"swapDisposePoints": [1]}]})", "no JSON"})
        EXPECT_FALSE(load(text)) << text;
}
