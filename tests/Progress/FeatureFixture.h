/*
 * Shared ground for tests of features that need a running scene, a table of boosters and videos
 * under the test's control. The constructor enrols the features and hands out the member `videos`;
 * `endVideo` later reports how a video ended. `labels` and `texts` read back what a node shows.
 */
#pragma once

#include "App/PowerModel.h"
#include "App/UserModel.h"
#include "Engine/Show.h"
#include "Engine/ToolkitFixture.h"
#include "Progress/Enrol.h"
#include "Scene/SceneEnrolment.h"
#include "Scene/TestVideos.h"
#include "WorldMap/MapEnrolment.h"
#include "platform/scene/Label.h"

// Features of the days on a running scene, with videos that end when a test says so.
class FeatureTest : public ToolkitTest {
protected:
    FeatureTest() {
        PowerModel::instance()->init();
        enrolProgress();
        sceneEnrolment().videos = [this] { return &videos; };
    }
    ~FeatureTest() override {
        // The enrolled function holds `this`, so it must go before the fixture does, or a later
        // test could reach a dead `videos`.
        sceneEnrolment() = {};
        mapEnrolment() = {};
    }

    static UserModel &user() { return *UserModel::instance(); }
    static int gold() { return user().getHardCurrency(); }
    static void endVideo(bool watched) { TestVideos::end(watched); }
    // After `forgetModels` there is neither a scene nor a table of boosters.
    void restart() {
        PowerModel::instance()->init();
        scene = Scene::create();
        director.runScene(scene);
        director.step(0);
    }

    // Goes depth first, a node before its children, so `back()` is the last label in tree order.
    // The pointers are borrowed and last only as long as the tree.
    static std::vector<const Label *> labels(const Node *node) {
        std::vector<const Label *> found;
        if (const auto *label = dynamic_cast<const Label *>(node)) found.push_back(label);
        for (const auto &child : node->getChildren())
            for (const Label *label : labels(child)) found.push_back(label);
        return found;
    }
    static std::vector<std::string> texts(const Node *node) {
        std::vector<std::string> found;
        for (const Label *label : labels(node)) found.push_back(label->getString());
        return found;
    }

    TestVideos videos;
};
