/*
 * Checks that boosters picked before a level, and rewards from a streak, reach the board when play
 * begins. begin() stores both lists, replays the level and waits for rest; boosts() then counts
 * what lies on the cells, and moves() shows any extra moves. The lists must be set before
 * replay(), which starts the play-in.
 */
#include "Scene/LevelSceneFixture.h"

#include "App/PowerModel.h"
#include "Boosters/Enrol.h"
#include "Items/BaseItem.h"
#include "Level/BoardPlayModel.h"
#include "Level/WinConditionManager.h"
#include "Scene/SceneEnrolment.h"
#include "Tiles/BaseTile.h"
#include "Tiles/BoostCodes.h"

#include <algorithm>
#include <map>

namespace {

constexpr auto Rows = "1121/3434/5656";

// A streak service whose activity is open at all times. Only the current rewards carry anything,
// and a test sets them directly.
struct Streak : StreakService {
    bool getIsActivityOpen() const override { return true; }
    void interruptCombo() override {}
    int getComboCount() const override { return 0; }
    int getComboCountStorage() const override { return 0; }
    void clearComboCountStorage() override {}
    std::vector<int> getCurrentComboPowers() const override { return rewards; }
    std::vector<int> getComboReward(int) const override { return {}; }
    std::string getPowerImage(int) const override { return ""; }
    std::string getCrownIconRes(int) const override { return ""; }
    std::vector<int> rewards;
};

// Without a single picture: what was paid for comes all the same.
struct PlayIn : LevelScene {
    PlayIn() {
        enrolBoosters();
        PowerModel::instance()->init();
        // Hands out the address of a member, so the hook is valid only as long as this fixture
        // lives.
        sceneEnrolment().streak = [this] { return &streak; };
        open(Rows);
    }
    void begin(const std::vector<int> &boosters, const std::vector<int> &rewards = {}) {
        BoardPlayModel::instance()->setSelectedPowers(boosters);
        streak.rewards = rewards;
        scene().replay();
        // A failed ASSERT leaves begin() only; the calling test goes on with its own checks.
        ASSERT_TRUE(rest()) << "stuck in state " << state();
    }
    // How many of each boost, by its item code or that of its cell.
    static std::map<int, int> boosts() {
        std::map<int, int> found;
        for (const Vec2 cell : WindowCells) {
            const BaseItem *item = board().getItem(cell);
            // A boost may be an item of its own, from RowBoost upwards, or a cell code from 21 to
            // 24 with an ordinary item on it, so both are looked at for each cell.
            if (item && item->getItemCode() >= RowBoost) ++found[item->getItemCode()];
            const BaseTile *tile = board().getTile(cell);
            if (tile && tile->getTileCode() >= 21 && tile->getTileCode() <= 24) ++found[tile->getTileCode()];
        }
        return found;
    }
    static int moves() { return WinConditionManager::instance()->getRestStep(); }
    Streak streak;
};

} // namespace

TEST_F(PlayIn, EachKindLandsOnTheBoard) {
    // The same id means different things in the two lists: 2 gives cell code 24 as a booster but
    // 21 as a reward. A code of 0 means that nothing lands on the board and only moves are added,
    // such as 5 for reward 10.
    const struct {
        bool won; // by the streak
        int id, code, moves;
    } rows[] = {
        {false, 1, 23, 0},          {false, 2, 24, 0},
        {false, 3, 0, 3},           {false, 5, 0, 1},
        {false, 7, 21, 0},          {false, 8, 22, 0},
        {false, 10, RowBoost, 0},   {false, 11, ColumnBoost, 0},
        {false, 12, BombBoost, 0},  {false, 13, RainbowBoost, 0},
        {false, 15, PlaneBoost, 0}, {true, 2, 21, 0},
        {true, 3, 22, 0},           {true, 4, 23, 0},
        {true, 5, 24, 0},           {true, 6, 0, 1},
        {true, 10, 0, 5},           {true, 13, RainbowBoost, 0},
        {true, 14, PlaneBoost, 0},  {true, 15, RowBoost, 0},
        {true, 16, ColumnBoost, 0}, {true, 17, BombBoost, 0},
    };
    for (const auto &[won, id, code, more] : rows) {
        SCOPED_TRACE((won ? "reward " : "booster ") + std::to_string(id));
        begin(won ? std::vector<int>() : std::vector{id}, won ? std::vector{id} : std::vector<int>());
        // The whole map is compared, so one boost too many fails as well as a missing one.
        EXPECT_EQ(boosts(), code ? (std::map<int, int>{{code, 1}}) : (std::map<int, int>()));
        EXPECT_EQ(moves(), 20 + more);
        EXPECT_FALSE(BoardPlayModel::instance()->getUseDoublePlane());
    }
}

// Seven boosts must fit on twelve cells: three rainbows from the three 13s, two bombs from 12 and
// 17, and two line boosts. If two shared a cell, one would be lost from the count.
TEST_F(PlayIn, AllAtOnceTakeCellsOfTheirOwn) {
    begin({10, 12, 13, 14, 13}, {13, 18, 17});
    const auto found = boosts();
    EXPECT_EQ(found.at(RainbowBoost), 3);
    EXPECT_EQ(found.at(BombBoost), 2);
    // One line boost is sure to be a row; the other may be either, so two rows pass as well as one
    // row and one column.
    EXPECT_EQ((found.contains(RowBoost) ? found.at(RowBoost) : 0) + (found.contains(ColumnBoost) ? 1 : 0), 2);
    EXPECT_TRUE(BoardPlayModel::instance()->getUseDoublePlane());
}

TEST_F(PlayIn, NoPlaceIsNoTrouble) {
    // Names all twelve cells, so no boost may be put anywhere. begin() still has to come to rest.
    key("noBoostItemAddPoints", R"(["0,0","1,0","2,0","3,0","0,1","1,1","2,1","3,1","0,2","1,2","2,2","3,2"])");
    open(Rows);
    begin({12, 13});
    EXPECT_EQ(boosts().size(), 0u);
}

// The player may leave while they fly.
TEST_F(PlayIn, LeaveInMidFlight) {
    // Nine moments, from frame 1 to frame 489 in steps of 61, so the exit falls into different
    // parts of the flight. begin() is not used because it would wait until all have landed.
    for (int frames = 1; frames < 500; frames += 61) {
        BoardPlayModel::instance()->setSelectedPowers({10, 12, 13, 14});
        streak.rewards = {13, 6};
        scene().replay();
        run(2.2f + float(frames) * Frame);
        scene().goToMapLayer();
        ASSERT_TRUE(rest());
    }
}
