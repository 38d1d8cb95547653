/*
 * Tests what follows a finished level: the offer of the wheel, the player's entry among the
 * friends on the map, and the request for a rating. Results and loading steps are sent through the
 * listeners and enrolments that the features have joined, and windows are counted as children of
 * the scene.
 */
#include "Progress/FeatureFixture.h"

#include "App/AppRaterModel.h"
#include "Level/LevelListener.h"
#include "Progress/Friends/FriendModel.h"
#include "Progress/Rating/AppRaterWindow.h"

class LevelResults : public FeatureTest {};

TEST_F(LevelResults, EveryFifthOffersTheWheelOnceThereIsASpin) {
    const auto finish = [this](int count) { // how many windows came
        const int before = scene->getChildrenCount();
        // The flag alternates, so results of both kinds count towards the fifth.
        for (int i = 0; i < count; ++i)
            LevelListener::tellAll([i](LevelListener &listener) { listener.onResultShown(i % 2 == 0); });
        return scene->getChildrenCount() - before;
    };
    user().changeCurrentLevelID(11);
    EXPECT_EQ(finish(20), 0);
    user().changeCurrentLevelID(12);
    EXPECT_EQ(finish(4), 0);
    // Results five to seven fall due while no video is ready. The offer isn't lost: the eighth
    // brings it, and the count of five starts again from there.
    videos.isReady = false;
    EXPECT_EQ(finish(3), 0);
    videos.isReady = true;
    EXPECT_EQ(finish(1), 1);
    EXPECT_EQ(finish(4), 0);
    EXPECT_EQ(finish(1), 1);
}

TEST_F(LevelResults, OnlyThePlayerIsKnownOnTheMap) {
    const auto &isKnown = mapEnrolment().hasFriend;
    EXPECT_FALSE(isKnown("MyID"));
    listen("EventUpdateLevelRankContent");
    user().setName("Ada", true);
    mapEnrolment().loadingStep(LoadingStep::Friends)();
    user().setName("Bea", true);
    FriendModel::instance()->updateMyDataInFriendLevels(3);
    EXPECT_EQ(takeEvents().size(), 2u);
    // Players are looked up by ID, not by name. The entry keeps the name it had at the loading
    // step, even after the later update.
    EXPECT_TRUE(isKnown("MyID"));
    EXPECT_FALSE(isKnown("Bea"));
    EXPECT_EQ(FriendModel::instance()->getLevelFriendData("MyID")->getName(), "Ada");
}

TEST_F(LevelResults, TheRequestForARatingIsAnsweredOnce) {
    AppRaterModel *rater = AppRaterModel::instance();
    AppRaterWindow *window = AppRaterWindow::create();
    scene->addChild(window);
    EXPECT_EQ(rater->getTodayPopupNum(), 1);
    back();
    // The window is already closing, so this press must not be recorded as a rating; in the
    // reverse order below it is.
    window->onRateButtonPressed(nullptr);
    run(0.5f);
    EXPECT_EQ(UserDefaults::getInt("AppRaterAlreadyRateKey"), 0);
    EXPECT_EQ(scene->getChildrenCount(), 0);

    window = AppRaterWindow::create();
    scene->addChild(window);
    window->onRateButtonPressed(nullptr);
    back();
    run(0.5f);
    EXPECT_EQ(UserDefaults::getInt("AppRaterAlreadyRateKey"), 1);
    EXPECT_EQ(scene->getChildrenCount(), 0);
}
