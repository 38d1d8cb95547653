/*
 * Runs the small demonstration boards that show what a booster does, next to a real game on a
 * TestBoard. show() builds one from a PowerConfig and sets it playing in the running scene, so a
 * game must be started first. The tests check that samples exist for each level, that the
 * animation repeats without piling up objects, and that it leaves the real board, goals, moves and
 * stock as they were.
 */
#include "Board/BoardFixture.h"

#include "App/ItemCodes.h"
#include "App/PowerModel.h"
#include "App/UserModel.h"
#include "Boosters/GuideBoard.h"
#include "Boosters/GuidePowers.h"
#include "Items/BaseItem.h"
#include "Level/BoardPlayModel.h"
#include "Level/WinConditionManager.h"
#include "Scene/BoosterBar.h"
#include "platform/app/Director.h"
#include "platform/base/Files.h"
#include "platform/scene/Label.h"

#include <algorithm>
#include <filesystem>
#include <set>

namespace {

constexpr int Ids[] = {BoosterBar::SpoonId, BoosterBar::CrossBombId, BoosterBar::StormId, BoosterBar::GloveId};

// Hits change what they show, but not their code.
constexpr int CountingTypes[] = {BuilderType, FlowerType, PumpkinType};

std::vector<std::string> filesIn(const std::string &folder) {
    std::vector<std::string> files;
    for (const auto &entry : std::filesystem::directory_iterator(folder))
        files.push_back(std::filesystem::absolute(entry.path()));
    // The order of directory_iterator is unspecified; sorted files give the same run each time.
    std::ranges::sort(files);
    return files;
}

// With the pictures, where they are built: what they leave behind counts, too.
struct Demonstration : testing::Test {
    Demonstration() {
        // Uses the built resources if their Item folder exists, otherwise the plain art folder, so
        // the tests run either way.
        const bool built = std::filesystem::exists(RESOURCES_DIR "/Item");
        TestBoard::useAssets(built ? RESOURCES_DIR : std::filesystem::absolute("art").string());
        PowerModel::instance()->init();
    }
    // The asset folder is set through a static call and outlives the fixture, so it is put back
    // for later tests.
    ~Demonstration() override { TestBoard::useAssets(""); }
    static GuideBoard *show(const PowerConfig &config) {
        GuideBoard *board = GuideBoard::create(true, 0, 5, 4, Color::White);
        // The scene owns the board from here on, and the caller gets a plain pointer. The board
        // stays in the scene even when its content is refused and nullptr is returned.
        Director::instance().getRunningScene()->addChild(board);
        if (!board->updateContent(config)) return nullptr;
        board->playGuideAnimation(true);
        return board;
    }
    static std::string rowsOf(const GuideBoard &board) {
        std::string rows;
        for (int y = 0; y < board.getGuideBoardHeight(); ++y)
            for (int x = 0; x < board.getGuideBoardWidth(); ++x) {
                // Codes are listed row by row and a hole becomes a dot, so two moments can be
                // compared as strings.
                const BaseItem *item = board.getItem(Vec2(float(x), float(y)));
                rows += (item ? std::to_string(item->getItemCode()) : ".") + " ";
            }
        return rows;
    }
};

} // namespace

TEST_F(Demonstration, EveryLevelHasItsSamples) {
    TestBoard game;
    for (const std::string &file : filesIn("art/Level")) {
        ASSERT_TRUE(game.startFile(file)) << file;
        for (int id : Ids) {
            // The answer depends on the level in play, which is why it is asked anew after each
            // startFile.
            const std::string sample = getGuideDefaultFile(id);
            const bool needed = id == BoosterBar::StormId; // the others fall back on the plain one
            EXPECT_TRUE(!needed || std::filesystem::exists("art/Power/" + sample)) << file << " asks for " << sample;
            EXPECT_TRUE(show({id, {}, sample})) << file << ", " << sample;
        }
    }
}

// With a file that does not exist, three boosters fall back on a sample of their own, and only the
// storm shows nothing.
TEST_F(Demonstration, OnlyLollipopsNeedTheirOwnSample) {
    TestBoard game;
    game.start("1212/2121/1212");
    for (int id : Ids) EXPECT_EQ(show({id, {}, "nowhere.json"}) != nullptr, id != BoosterBar::StormId) << id;
}

// The counter on the demonstration goes from 1 to 6, five more, while the real level keeps its
// moves.
TEST_F(Demonstration, MoreMovesShowTheirCounter) {
    TestBoard game;
    game.start("1212/2121/1212");
    GuideBoard *board = show({BoosterBar::FiveMovesId, {}, ""});
    ASSERT_TRUE(board);
    const int moves = WinConditionManager::instance()->getRestStep();
    PlusStepGuidePower *power = PlusStepGuidePower::create();
    Director::instance().getRunningScene()->addChild(power);
    ASSERT_TRUE(power->usePower(board));
    for (const char *shown : {"1", "6"}) {
        std::string texts;
        // Labels are looked for two levels below the content layer, and their texts are joined, so
        // the test does not depend on which part holds the counter.
        for (Node *part : board->getContentLayer()->getChildren())
            for (Node *child : part->getChildren())
                if (const auto *label = dynamic_cast<Label *>(child)) texts += label->getString() + " ";
        EXPECT_NE(texts.find(shown), std::string::npos) << texts;
        game.run(3);
    }
    EXPECT_EQ(WinConditionManager::instance()->getRestStep(), moves);
}

// Minutes of each sample, on a level that asks for what it shows.
TEST_F(Demonstration, RunsOnWithoutDriftingAndCountsNothing) {
    TestBoard game;
    // The goals ask for 99 of each, too many to be met, so a demonstration that counted towards
    // them would show in the numbers.
    game.key("targets", R"([{"type": 1, "code": 1, "num": 99}, {"type": 1, "code": 40, "num": 99}])");
    for (const std::string &file : filesIn("art/Power")) {
        const std::string sample = std::filesystem::path(file).filename();
        SCOPED_TRACE(sample);
        game.start("1212/2121/1212");
        if (UserModel::instance()->getUserID() == 0) UserModel::instance()->createNewUser();
        const std::string before = game.rows();
        const WinConditionManager &goals = *WinConditionManager::instance();
        const int score = goals.getCurrentScore(), moves = goals.getRestStep();
        // A copy, since auto drops any reference; otherwise the comparison at the end could hold
        // the goals against themselves.
        const auto wanted = goals.getTargets();

        GuideBoard *board = nullptr;
        for (int id : Ids) {
            const std::string own = getGuideDefaultFile(id);
            // A sample belongs to the booster whose default file has the same beginning up to the
            // underscore: a default of spoon_jelly.json would claim each sample that starts with
            // spoon. A file that no booster claims leaves board null and fails below.
            if (sample.starts_with(own.substr(0, own.find('_')))) board = show({id, {}, sample});
        }
        ASSERT_TRUE(board);
        const std::string shown = rowsOf(*board);
        EXPECT_EQ(shown.find('.'), std::string::npos) << shown;
        // Read before the animation runs, because the strike may replace the target. For these
        // types the codes can stay the same after a hit, so the comparison below is waived.
        const bool showsInLooks =
            isOneOf(CountingTypes, board->getItem(board->getBoardData().getPowerTarget())->getType());
        game.run(1.5f);
        EXPECT_TRUE(showsInLooks || rowsOf(*board) != shown) << "nothing was struck";
        game.run(20);
        // Counted only after more than 20 seconds, when whatever is made once already exists. The
        // 180 seconds that follow may shift the number by 60 at most, so a leak in each round
        // would add up and show.
        const long alive = Ref::alive();
        game.run(90 * 2.f); // whole rounds
        EXPECT_NEAR(double(Ref::alive()), double(alive), 60);

        EXPECT_EQ(game.rows(), before);
        EXPECT_EQ(goals.getCurrentScore(), score);
        EXPECT_EQ(goals.getRestStep(), moves);
        for (std::size_t i = 0; i < wanted.size(); ++i)
            EXPECT_EQ(goals.getTargets()[i].getNumber(), wanted[i].getNumber());
        for (int id : Ids) EXPECT_EQ(UserModel::instance()->getPowerNum(id), 3);
    }
}
