/*
 * Checks the world map as a whole: dragging and zooming, which level buttons exist and how they
 * look, where the map opens, the player's walk to a new level, and the order of the windows that
 * come up by themselves. world() writes a map as JSON and loads it, and open() then makes a scene
 * from it and steps once so that it enters. Much of the state is static or global, such as the
 * walk flag, the enrolment and the rewards; the fixture resets it, and a test sets it before
 * calling open().
 */
#include "Engine/ToolkitFixture.h"

#include "App/GameTextModel.h"
#include "App/UserModel.h"
#include "Engine/BasePopupWindow.h"
#include "Engine/MaskLayers.h"
#include "Engine/Show.h"
#include "Engine/SimpleButton.h"
#include "Level/BoardPlayModel.h"
#include "Level/LevelListener.h"
#include "WorldMap/BaseWorldLayer.h"
#include "WorldMap/MapEnrolment.h"
#include "WorldMap/MapFriendLayer.h"
#include "WorldMap/MapLayer.h"
#include "WorldMap/MapLevelButton.h"
#include "WorldMap/QSWorldLayer.h"
#include "WorldMap/UserIcon.h"
#include "WorldMap/WorldLayer.h"
#include "WorldMap/WorldModel.h"
#include "platform/base/Format.h"

#include <algorithm>

namespace {

class MapTest : public ToolkitTest {
protected:
    MapTest() {
        for (const char *name : {"map/level_normal.png", "map/level_blue.png", "map/level_Unlock.png"})
            picture(name, 82, 92);
        for (int i = 1; i <= 4; ++i) picture(formatText("map/map%d.png", i), 720, 1280);
        picture("map/bubble.png", 104, 122);
        mapEnrolment() = {};
        WorldRewards::current() = {};
        MapLayer::s_bIsFirstToMapLayer = WorldLayer::s_bPlayGoToNextLevelAnimation = false;
    }
    // Callbacks entered by a test refer to its local variables, so none may be left for the next
    // one.
    ~MapTest() override {
        mapEnrolment() = {};
        WorldLayer::s_bPlayGoToNextLevelAnimation = false;
    }

    // Ten levels on each page.
    void world(int levels, int player) {
        std::string json;
        for (int i = 0; i < levels; ++i)
            json += formatText(R"(%s{"x":%d,"y":%d})", i ? "," : "", i % 2 ? 200 : 500, 100 + i * 128);
        const int pages = levels / 10 + 1;
        writeAsset("data/world_5.1.0.json",
                   formatText(R"({"mapBgNum":%d,"mapHeight":%d,"maxLevelNum":%d,"levels":[%s],)", pages, pages * 1280,
                              levels, json) +
                       formatText(R"("destination":{"x":360,"y":%d}})", 100 + levels * 128));
        // Reads the file just written, so the order matters.
        WorldModel::instance()->initAllWorlds();
        UserModel::instance()->setCurrentLevel(player, 0);
    }
    // May be called again in the same test, which replaces the running map as a new visit would.
    MapLayer &open() {
        scene = MapLayer::scene();
        director.runScene(scene);
        director.step(0);
        return *MapLayer::instance();
    }
    // Only for maps that have a world; without one there is no layer to refer to.
    static WorldLayer &map() { return *MapLayer::instance()->getWorldLayer(); }

    // The levels whose buttons are complete, as "1-30 95-110".
    static std::string complete(int levels) {
        std::string runs;
        // Goes one past the last level, where nothing is complete, so that a run reaching the end
        // is closed too. With 2 and 3 complete out of 3, level 4 writes "2-3".
        for (int level = 1, from = 0; level <= levels + 1; ++level) {
            const bool is = level <= levels && map().getLevelButton(level)->getInitOver();
            if (is && !from) from = level;
            if (!is && from) {
                runs += (runs.empty() ? "" : " ") + std::to_string(from) + "-" + std::to_string(level - 1);
                from = 0;
            }
        }
        return runs;
    }
    static std::string look(int level) {
        const SimpleButton *button = map().getLevelButton(level)->getButton();
        return button->getSprite()->describe() + (button->isEnabled() ? " open" : " shut");
    }
};

} // namespace

// Moving a map.

TEST_F(MapTest, GlidesOnAfterADragAndStandsStillAfterATap) {
    const RefPtr<BaseWorldLayer> layer = show(BaseWorldLayer::create(), {});
    tap({300, 300});
    run(0.2f);
    EXPECT_EQ(layer->getPosition(), Vec2());

    touch(Phase::Began, {300, 300});
    touch(Phase::Moved, {300, 340});
    touch(Phase::Moved, {300, 350});
    touch(Phase::Ended, {300, 350});
    const float first = layer->getPositionY();
    director.step(0.01f);
    const float second = layer->getPositionY();
    director.step(0.01f);
    // Each frame moves 0.92 times as far as the one before.
    EXPECT_NEAR(layer->getPositionY() - second, (second - first) * 0.92f, 0.01f);
    run(2);
    // The last move of the drag was 10, so the steps are 10, 9.2 and so on while they are above 1.
    // That makes 28 steps and (10 - 0.97) / 0.08 = 112.9, on top of the 50 dragged.
    EXPECT_NEAR(layer->getPositionY(), 50 + 112.9f, 0.1f) << "10 a frame, less and less, down to 1";

    touch(Phase::Began, {300, 300});
    touch(Phase::Moved, {300, 340});
    run(0.5f);
    const Vec2 held = layer->getPosition();
    touch(Phase::Ended, {300, 340});
    run(1);
    EXPECT_EQ(layer->getPosition(), held) << "the finger had stopped it";
}

TEST_F(MapTest, SpringsBackFromTooMuchZoom) {
    const RefPtr<BaseWorldLayer> layer = show(BaseWorldLayer::create(), {});
    touch(Phase::Began, {300, 600}, 1);
    touch(Phase::Began, {400, 600}, 2);
    // The fingers were 100 apart and are now 130, hence 1.3. At 150 the scale would be 1.5, which
    // is refused and not cut down, so the last accepted value stays.
    touch(Phase::Moved, {430, 600}, 2);
    EXPECT_FLOAT_EQ(layer->getScale(), 1.3f);
    touch(Phase::Moved, {450, 600}, 2);
    EXPECT_FLOAT_EQ(layer->getScale(), 1.3f) << "refused";
    const Vec2 zoomed = layer->getPosition();
    touch(Phase::Ended, {450, 600}, 2);
    touch(Phase::Moved, {300, 900}, 1);
    touch(Phase::Ended, {300, 900}, 1);
    EXPECT_EQ(layer->getPosition(), zoomed) << "the finger that stays drags nothing";
    run(0.1f);
    // The map has begun to spring back; a new finger halts this, and it only finishes after the
    // finger is lifted.
    touch(Phase::Began, {500, 600});
    run(0.1f);
    EXPECT_GT(layer->getScale(), 1) << "held";
    touch(Phase::Moved, {520, 600});
    touch(Phase::Ended, {520, 600});
    run(1.1f);
    EXPECT_FLOAT_EQ(layer->getScale(), 1);
}

// What is on the map.

TEST_F(MapTest, HasWholeButtonsOnlyNearTheScreenAndThePlayer) {
    world(2000, 100);
    open();
    const int few = map().getChildrenCount();
    // Levels 82 to 125, around the player at 100, stay complete wherever the map goes. The other
    // run follows the screen in whole pages: 981 to 1020 are four pages of ten.
    EXPECT_EQ(complete(2000), "1-30 82-125");
    map().setPosition(map().getSuitablePositionForLevel(1000));
    EXPECT_EQ(complete(2000), "82-125 981-1020");
    map().setPosition({0, -1e9f}); // it's the map that keeps itself in the window, not whoever moves it
    map().setPosition(map().getValidPosition(map().getPosition()));
    EXPECT_EQ(complete(2000), "82-125 1991-2000");
    // Buttons that go out of sight must not pile up, so the count is the same after both jumps.
    EXPECT_EQ(map().getChildrenCount(), few);
}

TEST_F(MapTest, ShowsWhichLevelsAreWonNextAndLocked) {
    world(20, 3);
    UserModel::instance()->setLevelInfo(2, 2, 1000, false);
    open();
    EXPECT_EQ(look(2), "Sprite map/level_normal.png open");
    EXPECT_EQ(look(3), "Sprite map/level_blue.png open");
    EXPECT_EQ(look(4), "Sprite map/level_Unlock.png shut");
    // The destination counts as one more button after the last level, and nothing follows it.
    EXPECT_EQ(map().getLevelButton(21)->getButton()->isEnabled(), false) << "the destination";
    EXPECT_EQ(map().getLevelButton(22), nullptr);
    WorldLayer::s_bPlayGoToNextLevelAnimation = true;
    open();
    EXPECT_EQ(look(3), "Sprite map/level_Unlock.png shut") << "until the player gets there";
}

TEST_F(MapTest, OpensAlsoWithTooFewPagesOrNone) {
    world(25, 1);
    // Replaces the map written by world() and keeps its player. The second level stands at 1500,
    // above the only page of 1280, so it gets no button.
    writeAsset("data/world_5.1.0.json", R"({"mapBgNum":1,"maxLevelNum":2,"levels":[{"y":100},{"y":1500}]})");
    WorldModel::instance()->initAllWorlds();
    open();
    EXPECT_TRUE(map().getLevelButton(1)->getInitOver());
    EXPECT_EQ(map().getLevelButton(2), nullptr);
    writeAsset("data/world_5.1.0.json", "{}");
    WorldModel::instance()->initAllWorlds();
    // Without a world the scene still opens, and the frames run afterwards must do without the
    // layer.
    EXPECT_EQ(open().getWorldLayer(), nullptr);
    run(0.5f);
}

TEST_F(MapTest, OpensWhereItWasLeft) {
    world(200, 50);
    open();
    BoardPlayModel::instance()->setCurLevel(48);
    // 300 away from where the map would go by itself, so the test can tell a kept place from a
    // computed one.
    map().setPosition(map().getSuitablePositionForLevel(48) + Vec2(0, 300));
    const Vec2 left = map().getPosition();
    WorldModel::instance()->getCurrentWolrd()->setWorldOffset(left);
    open();
    EXPECT_EQ(map().getPosition(), left);
    // Levels that led straight on have carried him out of sight.
    BoardPlayModel::instance()->setCurLevel(90);
    open();
    EXPECT_EQ(map().getPosition(), map().getSuitablePositionForLevel(90));
}

TEST_F(MapTest, ComesCloseOnTheFirstVisitOnly) {
    world(200, 50);
    MapLayer::s_bIsFirstToMapLayer = true;
    open();
    EXPECT_GT(map().getScale(), 1.4f);
    // A drag in the middle of the opening zoom would shift the final place if it were taken.
    touch(Phase::Began, {300, 600});
    touch(Phase::Moved, {300, 900});
    touch(Phase::Ended, {300, 900});
    run(1);
    EXPECT_FLOAT_EQ(map().getScale(), 1);
    EXPECT_EQ(map().getPosition(), map().getSuitablePositionForLevel(50)) << "it took no touch";
    open();
    director.step(0);
    open();
    EXPECT_FLOAT_EQ(map().getScale(), 1);
}

// After a level.

TEST_F(MapTest, ThePlayerWalksToTheLevelThatHasOpened) {
    world(20, 8);
    int asked = 0;
    // Counts how often the map asks and always says yes, so the count also tells when it first
    // asked.
    mapEnrolment().popup(MapPopupKind::OnlineReward) = {
        [&](const MapVisit &) { return ++asked > 0; }, [] { return Node::create(); }, {}};
    WorldLayer::s_bPlayGoToNextLevelAnimation = true;
    open();
    // Finds where the first bubble of the friend layer stands; the origin if there is no such
    // layer.
    const auto bubble = [] {
        for (const auto &child : map().getChildren())
            if (auto *friends = dynamic_cast<MapFriendLayer *>(child.get()))
                return friends->getChildren().front()->getPosition();
        return Vec2();
    };
    // Bubbles stand 40 above their level's button.
    const auto place = [](int level) { return map().getLevelButton(level)->getPosition() + Vec2(0, 40); };
    // The walk is followed by the clock: at 0.12 seconds the bubble is still near level 7, at 0.62
    // level 8 is still shut, at 1.22 it has been reached and opened, and the window is asked for
    // only after that.
    run(0.12f);
    EXPECT_LT(bubble().distance(place(7)), 30);
    run(0.5f);
    EXPECT_EQ(look(8), "Sprite map/level_Unlock.png shut");
    EXPECT_EQ(asked, 0);
    run(0.6f);
    EXPECT_EQ(bubble(), place(8));
    EXPECT_EQ(look(8), "Sprite map/level_blue.png open");
    run(1);
    EXPECT_EQ(asked, 1);
    EXPECT_TRUE(MapLayer::instance()->getClientWindowPopuped());
    // Touches are blocked during the walk by a mask, which has to be gone at the end.
    for (const auto &child : scene->getChildren())
        EXPECT_FALSE(dynamic_cast<TransparentMaskLayer *>(child.get())) << "the screen takes touches again";
}

TEST_F(MapTest, WindowsAfterALevelComeOneAfterTheOther) {
    struct Missions : MissionService {
        bool hasProgressOfLevel() override { return true; }
        Node *createTargetIcon() override { return nullptr; }
        void claimIfAccomplished() override {
            // The reference is kept so that the test can see that the window came and close it
            // itself.
            reward = createRef<BasePopupWindow>(BasePopupWindow::Zoom);
            showOnScene(reward);
        }
        RefPtr<BasePopupWindow> reward;
    } missions;
    RefPtr<BasePopupWindow> next;
    mapEnrolment().missions = [&missions] { return &missions; };
    mapEnrolment().popup(MapPopupKind::OnlineReward) = {
        [](const MapVisit &) { return true; },
        [&next] { return (next = createRef<BasePopupWindow>(BasePopupWindow::Zoom)).get(); },
        {}};
    world(20, 8);
    WorldLayer::s_bPlayGoToNextLevelAnimation = true;
    open();
    run(4);
    ASSERT_TRUE(missions.reward);
    EXPECT_FALSE(next) << "the mission's reward comes first";
    // Closing the first window is what lets the second one come.
    missions.reward->exitWithAnimation();
    run(0.5f);
    EXPECT_TRUE(next);

    // Forgotten here, so that finding one again proves it was made during the second visit, where
    // the order is reversed.
    missions.reward = nullptr;
    open(); // without a way to go the window is there at once
    run(4);
    EXPECT_FALSE(missions.reward);
    next->exitWithAnimation();
    run(0.5f);
    EXPECT_TRUE(missions.reward);
}

TEST_F(MapTest, OneWindowOpensByItself) {
    world(20, 8);
    std::vector<int> due;
    std::string opened;
    // Each kind writes its number when its window is made, and "!" when its last callback is
    // called; "3!" thus means one window of kind 3, made and then reported.
    for (int kind = 0; kind < int(MapPopupKind::Count); ++kind)
        mapEnrolment().popup(MapPopupKind(kind)) = {
            [&due, kind](const MapVisit &) { return std::ranges::count(due, kind) > 0; },
            [&opened, kind] {
                opened += std::to_string(kind);
                return Node::create();
            },
            [&opened] { opened += "!"; }};
    struct Case {
        std::vector<int> due;
        const char *opened;
        int gold; // that the bar still has to show
    };
    // The lowest kind wins whatever the order of the list, so {5, 3} opens 3. Gold still on its
    // way is kept only if no window opens.
    for (const Case &c : {Case{{}, "", 10}, {{5, 3}, "3!", 0}, {{0, 1, 2}, "0!", 0}}) {
        due = c.due;
        opened.clear();
        // Set anew for each case, because an opened window clears it.
        WorldRewards::current().hardCurrency = 10;
        open();
        EXPECT_EQ(opened, c.opened);
        EXPECT_EQ(WorldRewards::current().hardCurrency, c.gold);
        EXPECT_EQ(MapLayer::instance()->getClientWindowPopuped(), !c.due.empty());
    }
}

TEST_F(MapTest, ALevelThatCantBeReadIsAskedForOnce) {
    world(20, 8);
    int opened = 0;
    mapEnrolment().popup(MapPopupKind::CheckIn) = {[](const MapVisit &) { return true; }, [] { return Node::create(); },
                                                   [&] { ++opened; }};
    BoardPlayModel::instance()->setRetryLevel(5);
    // The retry takes the place of the window on the first visit and is then used up, so the
    // number of windows equals the number of the visit: 0, then 1.
    for (int visit : {0, 1}) {
        open();
        EXPECT_EQ(opened, visit);
    }
}

TEST_F(MapTest, AnOldMapDoesntTakeTheNewOneAway) {
    world(20, 8);
    // Two maps exist at once, as in a change of scenes, and the later one has become the instance.
    // Letting go of the earlier must not clear that.
    RefPtr<Scene> old = MapLayer::scene();
    const RefPtr<Scene> next = MapLayer::scene();
    MapLayer *map = MapLayer::instance();
    old = nullptr;
    director.step(0);
    EXPECT_EQ(MapLayer::instance(), map);
}

TEST_F(MapTest, BubblesKnowTheirLevelAndPicture) {
    world(20, 8);
    // The map has 20 levels and the destination, so 99 is held at 21 and 0 raised to 1, while 3005
    // comes out as 5.
    for (const auto &[level, stands] : {std::pair{3005, 5}, {0, 1}, {8, 8}, {99, 21}})
        EXPECT_EQ(UserIcon::create(level, UserIcon::OwnId)->getLevel(), stands) << level;
    mapEnrolment().hasFriend = [](const std::string &id) { return id == UserIcon::OwnId; };
    EXPECT_FALSE(UserIcon::create(3, "someone")->isVisible());
    EXPECT_TRUE(UserIcon::create(3, UserIcon::OwnId)->isVisible());
    for (const auto &[name, local] : {std::pair{"res/a.png", true}, {"China/a.png", true}, {"Icon/a.png", false}}) {
        // All three pictures exist, so only the beginning of the name decides whether one counts
        // as local.
        picture(name, 20, 20);
        CircleSprite *head = CircleSprite::create();
        head->updateContent(name);
        EXPECT_EQ(head->getIsLocalIcon(), local) << name;
    }
}

TEST_F(MapTest, TheSingleScreenNamesTheNextLevel) {
    picture("map/level_btn.png", 290, 112);
    writeAsset("text/Data/game_text_en.json", R"({"game_text":{"map_level_btn":"Level %s","max_level":"All won!"}})");
    // The texts are loaded before the button is made, as it writes its label at once.
    GameTextModel::instance()->init();
    world(12, 12);
    const RefPtr<QSMapLevelButton> button = show(QSMapLevelButton::create());
    const auto text = [&] { return dynamic_cast<Label &>(*button->getSprite()->getChildren().front()).getString(); };
    EXPECT_EQ(text(), "Level 12");
    QSWorldLayer::s_bPlayGoToNextLevelAnimation = true;
    button->updateContent();
    // With the walk still to come, the button names the level before the current one.
    EXPECT_EQ(text(), "Level 11");
    open();
    const RefPtr<QSWorldLayer> layer = show(QSWorldLayer::create(), {});
    EXPECT_FALSE(QSWorldLayer::s_bPlayGoToNextLevelAnimation);
    run(0.7f);
    // The single screen doesn't scroll: any wanted position comes back as the origin.
    EXPECT_EQ(layer->getValidPosition({50, 50}), Vec2());
    // Level 13 is beyond the last of 12, so there is no number left to show.
    UserModel::instance()->setCurrentLevel(13, 0);
    button->updateContent();
    EXPECT_EQ(text(), "All won!");
}
