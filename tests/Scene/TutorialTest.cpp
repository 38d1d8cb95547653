/*
 * Checks how tutorials are read from JSON and who may take them away. The first tests load a
 * section of a file into TutorialModel and look at the steps, the defaults and what a failed load
 * leaves behind; the model also remembers which levels have had their lesson. The last one opens a
 * level with an empty layer and follows TutorialManager as it holds and removes the tutorial.
 */
#include "Scene/LevelSceneFixture.h"

#include "Scene/LevelTutorial.h"
#include "Scene/SceneEnrolment.h"
#include "Scene/Tutorial/TutorialManager.h"
#include "Scene/Tutorial/TutorialModel.h"

// What tutorials read from their files.

class TutorialData : public GameTest {
protected:
    TutorialModel &model() { return *TutorialModel::instance(); }
    // Wraps the section in a file under the name spoon, so a load with another name finds the file
    // but no section.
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
    // A newType other than 0 replaces type, so 3 becomes 7; the second step has 0 and keeps 3.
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
    // The empty step gets (-1,-1), a place off the board, so it can't be taken for cell (0,0).
    EXPECT_EQ(all[2].blocker, Vec2(-1, -1));
}

TEST_F(TutorialData, KeepsTheOldOneOnlyWithoutAFile) {
    ASSERT_TRUE(load(R"({"tutorialOpacity": 0, "tutorialSteps": [{}]})"));
    // A written 0 counts as a value; 60 is used just when the entry is missing.
    EXPECT_EQ(model().getTutorialConfig().tutorialOpacity, 0);
    // A missing file leaves the loaded tutorial alone, but a file without the section replaces it
    // with defaults.
    EXPECT_FALSE(model().loadConfig("missing.json", "spoon"));
    EXPECT_EQ(model().getTutorialConfig().steps.size(), 1u);
    EXPECT_FALSE(model().loadConfig("help.json", "glove"));
    EXPECT_TRUE(model().getTutorialConfig().steps.empty());
    EXPECT_EQ(model().getTutorialConfig().tutorialOpacity, 60);
}

TEST_F(TutorialData, EachLevelShowsItsOwnOnce) {
    model().setTutorialPass(12);
    // Drops the models from memory, so the answer has to come from what was saved.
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
    void nextStepHandler(Ref *) override {}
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
    // The lesson counts as shown while it is still open, not just when it ends.
    EXPECT_FALSE(TutorialModel::instance()->showTutorial(1));

    // The help of a booster isn't the level's to take away.
    writeAsset("help.json", R"({"bomb": {"tutorialType": 1, "tutorialSteps": []}})");
    ASSERT_TRUE(manager.loadConfig("help.json", "bomb"));
    listen("EventRemoveTutorial");
    // The loaded help has tutorialType 1, so the event goes out but the level's layer stays. With
    // the config back to its defaults, the next removal takes the layer away.
    manager.removeTutorial(3);
    EXPECT_EQ(takeEvents(), std::vector<std::string>{"EventRemoveTutorial 3"});
    EXPECT_TRUE(scene().hasTutorial());
    EXPECT_EQ(manager.createTutorial(), nullptr) << "it has no steps";

    TutorialModel::instance()->changeConfig({});
    manager.removeTutorial(0);
    EXPECT_FALSE(scene().hasTutorial());
    EXPECT_EQ(manager.getCurTutorial(), nullptr);
}
