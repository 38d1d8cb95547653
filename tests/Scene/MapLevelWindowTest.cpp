/*
 * Checks what the window before a level takes from the player and what it hands to the level:
 * energy or potions as the price, and the chosen boosters. The stock is set up, cells are
 * selected, the window is started or confirmed, and owned() is compared with what should be left.
 * Boosters that were paid for stay listed in OwedGoods until the level has put them on its board,
 * so a start that is cut short can return them. A level counts as started once there is a
 * GameLayer.
 */
#include "Scene/LevelSceneFixture.h"

#include "App/PowerModel.h"
#include "App/PropertyModel.h"
#include "App/UserModel.h"
#include "Level/BoardPlayModel.h"
#include "Progress/Energy/EnergyModel.h"
#include "Progress/Enrol.h"
#include "Progress/LimitedPropertyModel.h"
#include "Progress/Rewards/OwedGoods.h"
#include "Scene/PreLevel/BoosterCell.h"
#include "Scene/PreLevel/MapLevelWindow.h"
#include "Scene/SceneEnrolment.h"
#include "Scene/TestVideos.h"

#include <algorithm>
#include <array>

namespace {

constexpr auto Rows = "1121/3434/5656";
constexpr int LineAndBomb = 9, Storm = 13, Planes = 14;

struct BeforeLevel : LevelScene {
    BeforeLevel() {
        picture("window/common/btn_green.png", 268, 108);
        picture("window/common/btn_blue.png", 268, 108);
        enrolProgress();
        sceneEnrolment().energyWindow = [this] {
            ++energyWindows;
            return Node::create();
        };
        prepare();
    }
    // SuddenDeathTakesAllOfThePriceOrNothing calls this again while setting up its trials, so it
    // must not rely on being run once.
    void prepare() {
        PowerModel::instance()->init();
        level(1, Rows);
    }
    static UserModel &user() { return *UserModel::instance(); }
    static EnergyModel &energy() { return *EnergyModel::getInstance(); }
    // The next point falls due at StartTime + 180, so energy won by waiting stays out of the
    // counts as long as the clock hasn't got there.
    static void give(float energyPoints, int smallPotions, int largePotions) {
        energy().setEnergy(energyPoints);
        energy().setNextPointTime(StartTime + 180);
        user().setPotionNum(1, smallPotions);
        user().setPotionNum(2, largePotions);
    }
    // Energy, potions of both kinds, boosters.
    static std::array<int, 6> owned() {
        return {int(energy().getEnergy()),          user().getPotionNum(1),       user().getPotionNum(2),
                user().getMapPowerNum(LineAndBomb), user().getMapPowerNum(Storm), user().getMapPowerNum(Planes)};
    }
    // The id must be among the window's cells, since the result of the search is used without a
    // check.
    static BoosterCell &cell(MapLevelWindow &window, int id) {
        return **std::ranges::find(window.getBoosterCells(), id, &BoosterCell::getPowerID);
    }
    static std::vector<int> taken() { return BoardPlayModel::instance()->getSelectedPowers(); }
    static bool hasStarted() { return GameLayer::instance() != nullptr; }
    int energyWindows = 0;
};

} // namespace

TEST_F(BeforeLevel, EnergyOrPotionsPayTheStart) {
    // A start costs 5. With 7 it leaves 2; with 3 two small potions fill the gap, 3 + 2 - 5 = 0;
    // with 4 and no small ones a large potion goes, and nothing of it is left over.
    const struct {
        const char *name;
        float energy;
        int small, large;
        bool starts;
        std::array<int, 3> left;
    } rows[] = {
        {"enough", 7, 4, 4, true, {2, 4, 4}},
        {"small potions for all that is missing", 3, 3, 1, true, {0, 1, 1}},
        {"a large one where there are too few", 4, 0, 2, true, {0, 0, 1}},
        {"nothing to drink", 4, 0, 0, false, {4, 0, 0}},
    };
    for (const auto &row : rows) {
        SCOPED_TRACE(row.name);
        give(row.energy, row.small, row.large);
        energyWindows = 0;
        const int stock = user().getMapPowerNum(Storm);
        const RefPtr<MapLevelWindow> window = MapLevelWindow::create(1);
        cell(*window, Storm).onSelected();
        window->onConfirmButtonPressed(nullptr);
        window->onConfirmButtonPressed(nullptr); // an eager finger
        EXPECT_EQ(hasStarted(), row.starts);
        EXPECT_EQ(energyWindows > 0, !row.starts);
        const auto [points, small, large, line, storm, planes] = owned();
        EXPECT_EQ((std::array{points, small, large}), row.left);
        // The flag counts as 1 or 0, so two presses may take just one booster.
        EXPECT_EQ(storm, stock - row.starts);
        EXPECT_EQ(taken(), row.starts ? std::vector{Storm} : std::vector<int>());
        // Removes the running level, or hasStarted would still be true in the next row.
        Director::instance().reset();
    }
}

TEST_F(BeforeLevel, SuddenDeathTakesAllOfThePriceOrNothing) {
    // The three functions set up, act and check. The act is broken off at one step after another,
    // and whole is true when it got to its end.
    const int steps = dieAtEveryStep(
        [this] {
            prepare();
            user().firstUse();
            give(3, 4, 0);
        },
        [] {
            const RefPtr<MapLevelWindow> window = MapLevelWindow::create(1);
            for (BoosterCell *cell : window->getBoosterCells()) cell->onSelected();
            window->startGame();
        },
        [](bool whole) {
            // Any change of energy counts as paid, and then the rest must have gone too: energy 3
            // and two of the four small potions cover the 5, and each booster falls from 3 to 2.
            const bool paid = owned()[0] != 3;
            EXPECT_TRUE(paid || !whole);
            EXPECT_EQ(owned(), paid ? (std::array{0, 2, 0, 2, 2, 2}) : (std::array{3, 4, 0, 3, 3, 3}));
            EXPECT_EQ(OwedGoods::all().size(), paid ? 3u : 0u) << "until the level has them";
        });
    EXPECT_GT(steps, 1);
}

TEST_F(BeforeLevel, ClosingCostsNothing) {
    give(3, 4, 1);
    const auto before = owned();
    const RefPtr<MapLevelWindow> window = MapLevelWindow::create(1);
    for (BoosterCell *cell : window->getBoosterCells()) cell->onGoldBoardButtonClicked();
    Director::instance().runScene(Scene::create());
    run(Frame);
    Director::instance().getRunningScene()->addChild(window);
    window->onCloseButtonPressed(nullptr);
    window->onConfirmButtonPressed(nullptr); // while it fades
    run(1);
    EXPECT_EQ(owned(), before);
    EXPECT_FALSE(hasStarted());
}

TEST_F(BeforeLevel, LineAndBombBecomeTwoPieces) {
    const RefPtr<MapLevelWindow> window = MapLevelWindow::create(1);
    for (BoosterCell *cell : window->getBoosterCells()) cell->onSelected();
    // A press on a selected cell takes the choice back, so this booster is neither charged nor
    // taken along.
    cell(*window, Planes).onGoldBoardButtonClicked(); // better not
    window->startGame();
    ASSERT_EQ(taken().size(), 3u);
    // Id 9 is one booster in the stock but two on the board: 10 or 11, and then 12.
    EXPECT_TRUE(taken()[0] == 10 || taken()[0] == 11);
    EXPECT_EQ((std::vector{taken()[1], taken()[2]}), (std::vector{12, Storm}));
    EXPECT_EQ(user().getMapPowerNum(Planes), 3);
}

TEST_F(BeforeLevel, AWatchedVideoBringsTwoBoostersAndNeedsNoEnergy) {
    TestVideos videos;
    sceneEnrolment().videos = [&] { return &videos; };
    give(0, 0, 0);
    const RefPtr<MapLevelWindow> window = MapLevelWindow::create(1);
    TestVideos::end(true); // of somebody else
    EXPECT_FALSE(hasStarted());
    window->onVideoAdFreeButtonInLevelEndPressed(nullptr);
    TestVideos::end(false);
    EXPECT_FALSE(hasStarted());
    window->onVideoAdFreeButtonInLevelEndPressed(nullptr);
    level(2, "2212/3434/5656");
    // Another window changes the loaded level while the video runs; the video still has to start a
    // game and be counted once.
    const RefPtr<MapLevelWindow> other = MapLevelWindow::create(2); // its level is loaded now
    TestVideos::end(true);
    EXPECT_TRUE(hasStarted());
    EXPECT_EQ(videos.watched, 1);
    ASSERT_EQ(taken().size(), 2u);
    EXPECT_NE(taken()[0], taken()[1]);
    EXPECT_EQ(energyWindows, 0);
    EXPECT_FALSE(OwedGoods::all().empty());
    GameLayer::instance()->addMapPowerDisposeBoard();
    EXPECT_TRUE(OwedGoods::all().empty()) << "the level has them";
}

TEST_F(BeforeLevel, ABoosterOfLimitedTimeComesBackWithItsEnd) {
    const int id = PropertyModel::mapPowerID2propertyID(Storm);
    const auto limited = [id](int hours) { return PropertyData(PropertyMapPower, id, 1, StartTime + hours * 3600); };
    const std::string before = limited(24).toRecord() + " " + limited(2).toRecord();
    for (const bool late : {false, true}) {
        Clock::useManual(StartTime);
        user().setLimitedPropertySrc(before, true);
        const RefPtr<MapLevelWindow> window = MapLevelWindow::create(1);
        cell(*window, Storm).onSelected();
        window->startGame();
        Director::instance().reset(); // left before it has appeared
        // Twenty-five hours is past both ends, 2 and 24, so the debt has lapsed and nothing is
        // returned.
        if (late) Clock::advance(25 * 3600);
        EXPECT_EQ(OwedGoods::all().size(), late ? 0u : 1u);
        OwedGoods::pay();
        EXPECT_EQ(user().getMapPowerNum(Storm), 3);
        // The shorter one now comes first, and both keep their ends; the ordinary stock of 3 was
        // never touched.
        const std::string after = limited(2).toRecord() + " " + limited(24).toRecord();
        EXPECT_EQ(LimitedPropertyModel::getInstance()->getLimitedPropertyNum(PropertyMapPower, id), late ? 0 : 2);
        EXPECT_EQ(user().getLimitedPropertySrc(), late ? "" : after);
    }
}

TEST_F(BeforeLevel, ADamagedLevelCostsNothing) {
    // The object is never closed, so the level can't be parsed; confirming must stop before the
    // price is taken.
    writeSaved("level001.json", "{\"tile\": 3");
    const auto before = owned();
    const RefPtr<MapLevelWindow> window = MapLevelWindow::create(1);
    window->onConfirmButtonPressed(nullptr);
    EXPECT_EQ(owned(), before);
    EXPECT_FALSE(hasStarted());
    sceneEnrolment().levelFile = [](int) { return std::string(); };
    const RefPtr<MapLevelWindow> beyond = MapLevelWindow::create(2); // the world ends before it
    beyond->onConfirmButtonPressed(nullptr);
    EXPECT_EQ(owned(), before);
    EXPECT_FALSE(hasStarted());
}

TEST_F(BeforeLevel, EachWindowStartsItsOwnLevel) {
    level(2, "2212/3434/5656");
    // Both windows exist before the first starts, so level 2 was the last one read; the first must
    // not start with it.
    const RefPtr<MapLevelWindow> first = MapLevelWindow::create(1), second = MapLevelWindow::create(2);
    first->startGame();
    EXPECT_EQ(BoardPlayModel::instance()->getCurLevel(), 1);
    ASSERT_TRUE(rest());
    EXPECT_EQ(row(0, 4), "1121");
}

TEST_F(BeforeLevel, CellsFollowTheStock) {
    int offered = 0;
    sceneEnrolment().boosterShopById = [&](int shopId) {
        offered = shopId;
        return Node::create();
    };
    user().setMapPowerNum(Storm, 0);
    const RefPtr<MapLevelWindow> window = MapLevelWindow::create(1);
    BoosterCell &storm = cell(*window, Storm);
    storm.onGoldBoardButtonClicked();
    EXPECT_FALSE(storm.getSelectStatus());
    EXPECT_EQ(offered, 25);
    LimitedPropertyModel::getInstance()->addLimitedProperty(PropertyUnlimitedMapPower,
                                                            PropertyModel::mapPowerID2propertyID(Storm), 1, 2);
    storm.onGoldBoardButtonClicked();
    EXPECT_TRUE(storm.getSelectStatus());
    window->startGame();
    EXPECT_EQ(taken(), std::vector{Storm});
    // The stock itself is 0; the 1 comes from the unlimited right, which the start doesn't use up,
    // so nothing is owed either.
    EXPECT_EQ(user().getMapPowerNumIncludeLimited(Storm), 1) << "free for two hours";
    EXPECT_TRUE(OwedGoods::all().empty());

    const RefPtr<BoosterCell> locked = BoosterCell::create(5); // of a level that nobody reaches
    EXPECT_TRUE(locked->getIsLocked());
    user().setMapPowerNum(5, 1);
    // Stock alone doesn't open a locked cell, even once the number is refreshed.
    locked->refreshNum();
    locked->onGoldBoardButtonClicked();
    EXPECT_FALSE(locked->getSelectStatus());
}
