/*
 * Checks which scene and which window come up after a launch, a win, a loss or a return to the
 * map. The fixture keeps one folder for a whole test, so a second launch() finds what the first
 * game saved, as after a kill. win() plays a level to its end, and where() tells the scene as text
 * for comparison. Time passes just through run commands, so the seconds between two checks are
 * part of what is tested.
 */
#include "driver/Driver.h"

#include "App/UserModel.h"
#include "Engine/PopupMessage.h"
#include "Level/BoardPlayModel.h"
#include "Level/WinConditionManager.h"
#include "Match/MatchFindOne.h"
#include "Scene/GameLayer.h"
#include "Scene/PreLevel/MapLevelWindow.h"
#include "Scene/WinWindow.h"
#include "WorldMap/MapEnrolment.h"
#include "WorldMap/MapLayer.h"
#include "WorldMap/MapLevelButton.h"
#include "WorldMap/WorldLayer.h"
#include "WorldMap/WorldModel.h"
#include "platform/app/Director.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <sstream>
#include <unistd.h>

// Where the game goes from its launch, a win and a loss, also after it was killed there.

namespace {

class Road : public testing::Test {
protected:
    // The folder is made anew for each test and removed after it, so no test sees the progress of
    // another.
    Road() : folder_(std::filesystem::temp_directory_path() / ("plumegrove-road-" + std::to_string(getpid()))) {
        std::filesystem::create_directories(folder_);
    }
    ~Road() override {
        driver_.reset();
        std::filesystem::remove_all(folder_);
    }
    void SetUp() override {
        if (!std::filesystem::exists(RESOURCES_DIR "/Item")) GTEST_SKIP() << "no pictures are built";
    }

    // The app dies wherever it is, and starts again.
    void launch(const std::string &first = "run 0") {
        // The old game ends before the new one opens the same folder.
        driver_.reset();
        driver_ =
            std::make_unique<Driver>(Driver::Options{.assets = RESOURCES_DIR, .writable = folder_, .picture = false});
        // Comes before the start, so that "player 10" already holds when the game decides where to
        // go. The default lets no time pass.
        run(first);
        run("start");
        run("run 1");
    }
    void run(const std::string &line) { EXPECT_EQ(driver_->run(line).find("error"), std::string::npos) << line; }

    static std::string where() {
        // Neither map nor level gives an empty text, which equals none of the expected ones.
        if (MapLayer::instance()) return "map";
        return GameLayer::instance() ? "level " + std::to_string(BoardPlayModel::instance()->getCurLevel()) : "";
    }
    // Depth first, the node itself included. Invisible nodes are found as well, so finding a
    // window does not mean that it can be seen; win() asks for that separately.
    template <class T> static T *find(Node *node = Director::instance().getRunningScene()) {
        if (T *found = dynamic_cast<T *>(node)) return found;
        for (const RefPtr<Node> &child : node->getChildren())
            if (T *found = find<T>(child)) return found;
        return nullptr;
    }

    void win() {
        run("until 10 20");
        GameLayer::instance()->removeTutorialLayer();
        // One real move sets the board going; the goals are then met by hand in full, so the level
        // ends without being played through.
        const swapObject move = MatchFindOne::instance()->findDisposed();
        std::ostringstream line;
        line << "swap " << move.first.x << ' ' << move.first.y << ' ' << move.second.x << ' ' << move.second.y;
        run(line.str());
        WinConditionManager *goals = WinConditionManager::instance();
        const std::vector<TargetData> targets = goals->getTargets();
        for (const TargetData &goal : targets) goals->matchTarget(goal.getType(), goal.getCode(), goal.getNumber());
        // Up to 60 seconds for the cascade and the window, which may exist before its content is
        // shown.
        for (int second = 0; second < 60 && !(find<WinWindow>() && find<WinWindow>()->getContentLayer()->isVisible());
             ++second)
            run("run 1");
        run("run 3");
        // A failure here leaves just win(); the test that called it goes on.
        ASSERT_TRUE(find<WinWindow>());
        find<WinWindow>()->onContinueButtonPressed(nullptr);
        // Long enough for the next scene, and too short for the player's way on the map, which one
        // test looks at right after.
        run("run 0.05");
    }

private:
    std::filesystem::path folder_;
    std::unique_ptr<Driver> driver_;
};

} // namespace

TEST_F(Road, ANewPlayerPlaysOnUntilHeKnowsTheGame) {
    launch();
    EXPECT_EQ(where(), "level 1");
    // Killed in the first level, he comes back to it and not to the map. After the win, level 2
    // follows directly, but a launch then leads to the map.
    launch();
    EXPECT_EQ(where(), "level 1");
    win();
    EXPECT_EQ(where(), "level 2");
    launch();
    EXPECT_EQ(where(), "map");
    EXPECT_EQ(UserModel::instance()->getCurrentLevel(), 2);
}

TEST_F(Road, LaterAWinLeadsOverTheMap) {
    launch("player 10");
    EXPECT_EQ(where(), "map");
    MapLevelWindow::openCurrent();
    find<MapLevelWindow>()->startGame();
    run("run 0.1");
    EXPECT_EQ(where(), "level 10");
    win();
    EXPECT_EQ(where(), "map");
    EXPECT_FALSE(find<MapLevelWindow>()) << "the player is still on his way";
    // The window for the next level opens by itself once he has arrived, and it has set level 11.
    run("run 3");
    EXPECT_TRUE(find<MapLevelWindow>());
    EXPECT_EQ(BoardPlayModel::instance()->getCurLevel(), 11);
}

TEST_F(Road, LeavingALevelOrTryingItAgain) {
    launch("player 30");
    MapLevelWindow::openCurrent();
    find<MapLevelWindow>()->startGame();
    run("run 0.1");
    GameLayer::instance()->goToMapLayer();
    run("run 2.5");
    EXPECT_EQ(where(), "map");
    EXPECT_FALSE(find<MapLevelWindow>());
    // A level to try again opens its window on the map, even though the player himself is at level
    // 30. Simply leaving, as above, opens none.
    BoardPlayModel::instance()->setRetryLevel(7);
    Director::instance().replaceScene(MapLayer::scene());
    run("run 0.5");
    EXPECT_TRUE(find<MapLevelWindow>());
    EXPECT_EQ(BoardPlayModel::instance()->getCurLevel(), 7);
}

TEST_F(Road, TwoFingersOpenOneLevel) {
    launch("player 5");
    run("run 3");
    // Both fingers are down before either is lifted: begin 3, begin 4, end 3, end 4. The level's
    // number serves as the finger's.
    for (const char *phase : {"begin ", "end "})
        for (int level : {3, 4}) {
            const MapLevelButton *button = MapLayer::instance()->getWorldLayer()->getLevelButton(level);
            const Vec2 place = button->convertToWorldSpace(button->getContentSize().half());
            std::ostringstream line;
            line << "touch " << phase << level << ' ' << place.x << ' ' << place.y;
            run(line.str());
        }
    int windows = 0;
    // Counted by children of the scene, since find() stops at the first window it meets.
    for (const auto &child : Director::instance().getRunningScene()->getChildren())
        windows += find<MapLevelWindow>(child) != nullptr;
    EXPECT_EQ(windows, 1);
}

TEST_F(Road, WhoHasWonAllLevelsIsToldSo) {
    launch("player 5");
    // The launch above is needed just to ask the world for its last level.
    const int last = WorldModel::instance()->getCurrentWolrd()->getMaxLevelNum();
    for (int level : {last, last + 1}) {
        launch("player " + std::to_string(level));
        mapEnrolment().popups = {}; // other windows would come first
        // Set before the scene is made, so that the map plays the way to the next level. At the
        // last level its window follows, one beyond it the message, and never both.
        WorldLayer::s_bPlayGoToNextLevelAnimation = true;
        Director::instance().replaceScene(MapLayer::scene());
        run("run 2.8");
        EXPECT_EQ(find<MapLevelWindow>() != nullptr, level == last);
        EXPECT_EQ(find<PopupMessage>() != nullptr, level > last);
    }
}
