/*
 * Reads the level's display as a player would, by collecting the text of its visible labels, and
 * compares it with what the goals, the move counter and the star bar should show. Goals are tried
 * alone as well as inside a running level. The level start is also timed with and without
 * pictures, since pictures may change what is seen but not when play begins.
 */
#include "Scene/LevelSceneFixture.h"

#include "Level/BoardPlayModel.h"
#include "Level/WinConditionManager.h"
#include "Scene/GameStepBoard.h"
#include "Scene/GameStick.h"
#include "Scene/GameTargetBoard.h"
#include "platform/scene/Label.h"

namespace {

constexpr auto Rows = "1121/3434/5656";

// With the font, and the pictures that a test asks for.
struct Hud : LevelScene {
    Hud() { useFont(); }
    // A hidden node ends the walk for its whole branch. Each label is followed by a space, so a
    // test can look for " 5 " without also finding 15.
    static std::string texts(const Node *node) { // what can be read, in drawing order
        std::string all;
        if (!node->isVisible()) return all;
        if (const auto *label = dynamic_cast<const Label *>(node)) all = label->getString() + " ";
        for (const auto &child : node->getChildren()) all += texts(child);
        return all;
    }
    static std::string collect(GameTargetItem *goal, int amount, int direction) {
        goal->playAnimation(CollectedItemData::create(amount, 1, 0, 0, 0, direction));
        return texts(goal);
    }
    static GameTargetItem *goal(int index) { return scene().getTargetBoard()->getTargetItem(index); }
};

} // namespace

TEST_F(Hud, GoalCountsItsOwnWayOrAsToldAndNeverBelowZero) {
    open(Rows);
    using Data = CollectedItemData;
    // A goal's own way is down from a positive count and up from 0, so 10 becomes 9 and 0 becomes
    // 1. Taking 5 from 3 stops at zero, where no number is shown at all. The direction 7 is none
    // of the known ones and leaves the 3 as it was.
    const struct {
        int count, amount, direction;
        const char *shown;
    } rows[] = {
        {10, 1, Data::GoalsOwn, "9 "}, {0, 1, Data::GoalsOwn, "1 "}, {3, 5, Data::Down, ""},
        {3, 2, Data::Up, "5 "},        {3, 3, Data::GoalsOwn, ""},   {3, 1, 7, "3 "},
    };
    for (const auto &row : rows)
        EXPECT_EQ(collect(GameTargetItem::create(1, 1, row.count, false), row.amount, row.direction), row.shown)
            << row.count << " by " << row.amount << ", direction " << row.direction;
}

TEST_F(Hud, FirstFourGoalsWithoutAnyPicture) {
    key("targets", R"([{"type":1,"code":1,"num":150},{"type":1,"code":2,"num":20},{"type":2,"code":3,"num":5},
                       {"type":1,"code":4,"num":6},{"type":1,"code":5,"num":7}])");
    open(Rows);
    // Five targets are given but only four get a goal, so index 4 is as empty as -1.
    EXPECT_EQ(goal(4), nullptr);
    EXPECT_EQ(goal(-1), nullptr);
    for (int i = 0; i < 4; ++i) EXPECT_TRUE(goal(i)->isVisible()) << "the panel is missing; they come all the same";
    EXPECT_EQ(texts(goal(0)), "150 ");
}

// The panel's pictures decide nothing but what is seen; a tap makes it shorter.
TEST_F(Hud, LevelStartTakesAsLongWithAndWithoutItsPanel) {
    key("targets", R"([{"type":1,"code":1,"num":9},{"type":1,"code":2,"num":9}])");
    level(1, Rows);
    // Steps frame by frame until the board is stable and returns the time counted, giving up at 20
    // seconds. With tap set, a finger goes down and up in each frame after the first second.
    auto startTime = [this](bool tap) {
        Director::instance().runScene(enrolment().loadingScene());
        float time = 0;
        for (run(Frame); !entered().empty() && state() != StateStable && time < 20; time += Frame) {
            if (tap && time > 1) Director::instance().touches().post(TouchDispatcher::Phase::Began, 0, {360, 640});
            if (tap && time > 1) Director::instance().touches().post(TouchDispatcher::Phase::Ended, 0, {360, 640});
            run(Frame);
        }
        return time;
    };
    const float bare = startTime(false);
    picture("game/target_display_board.png", 600, 400);
    picture("Item/Target/item_2.png", 100, 100); // only the second goal has one
    // Half a frame of tolerance means that both starts must take the same number of frames.
    EXPECT_NEAR(startTime(false), bare, Frame / 2);
    run(1.5f);
    EXPECT_TRUE(goal(0)->isVisible() && goal(1)->isVisible());
    EXPECT_LT(startTime(true), bare - 0.5f);
}

TEST_F(Hud, MovesCountWhenTheyLand) {
    open(Rows);
    GameStepBoard *moves = scene().getStepBoard();
    WinConditionManager::instance()->setRestStep(10);
    moves->addFlyingStep(3, 1);
    moves->addFlyingStep(2, 0.5f);
    moves->updateContent();
    EXPECT_EQ(moves->getRestFlyingTime(), 1);
    // Moves still in flight are held back from the number: 10 - 3 - 2 gives 5. When the three
    // arrive, only the other two are missing and it shows 8. The flying time is that of the
    // longest flight, 1 and not 1.5.
    EXPECT_NE(texts(moves).find(" 5 "), std::string::npos) << texts(moves);
    moves->onFlyingStepArrived(3);
    run(1);
    EXPECT_NE(texts(moves).find(" 8 "), std::string::npos) << texts(moves);
    EXPECT_EQ(moves->getRestFlyingTime(), 0);
    WinConditionManager::instance()->setRestStep(1);
    moves->updateContent();
    // Two moves are still in flight while only one is left, which would make -1.
    EXPECT_NE(texts(moves).find(" 0 "), std::string::npos) << "never below";
}

TEST_F(Hud, StarBar) {
    for (const char *name : {"top_board", "star_progress_bar_bg", "star_progress_bar", "star", "star_bg"})
        picture(std::string("game/") + name + ".png", 430, 20);
    open(Rows);
    GameStick *stick = scene().getTopStick();
    // The bar is reached by child index, so adding the stick's parts in another order breaks this
    // path.
    const Node *back = stick->getChildren()[0]->getChildren()[1];
    const auto *bar = dynamic_cast<StarProgressBar *>(back->getChildren()[0].get());
    ASSERT_TRUE(bar);
    // The first star alone fills half of the bar, so 0.6 of it is 30 percent, and the third star
    // stands at 100. Beyond it the value goes on to 112.5 and is not cut off.
    const std::pair<float, float> rows[] = {{0.6f, 30}, {1, 50}, {2.4f, 85.2f}, {3, 100}, {3.5f, 112.5f}};
    for (const auto &[stars, percent] : rows) {
        stick->setPercentage(stars);
        EXPECT_NEAR(bar->getPercentage(), percent, 0.01) << stars;
    }
}
