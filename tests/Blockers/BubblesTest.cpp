/*
 * Checks pieces that sit in something or put others into it: gum that wraps plain pieces in
 * bubbles, pieces already wrapped, chained pieces and foam that grows. Each test builds its own
 * board, clears a tile directly or swaps two pieces, waits until the board settles and then reads
 * item counts and goals. The goals and the number of unused bubbles come from global instances
 * that belong to the running level, so the helpers are meaningful just after a start.
 */
#include "Board/BoardFixture.h"

#include "App/ItemCodes.h"
#include "Board/LayerText.h"
#include "Items/BaseItem.h"
#include "Level/BoardPlayModel.h"
#include "Level/WinConditionManager.h"
#include "Tiles/BaseTile.h"
#include "Tiles/BoostCodes.h"

#include <sstream>

namespace {

constexpr char Goals[] =
    R"([{"type":1,"code":1,"num":50},{"type":1,"code":230,"num":50},{"type":1,"code":201,"num":50},)"
    R"({"type":1,"code":10104,"num":50}])";
// Indexes into Goals, so both must keep the same order. Each of those goals starts at 50, which is
// what collected() subtracts from.
enum Goal { RedGoal, BubbleGoal, GumGoal, ChainGoal };

int collected(Goal goal) { return 50 - WinConditionManager::instance()->getTargets()[goal].getNumber(); }
int unusedBubbles() { return BoardPlayModel::instance()->getFlyAwayBubbleNum(); }
int wrapped(const TestBoard &game) { return game.board().getOneTypeItemNuminMap(BubblePieceType); }
// Returns -1 for an empty cell, which no item code can be mistaken for.
int codeAt(const TestBoard &game, Vec2 cell) {
    const BaseItem *item = game.board().getItem(cell);
    return item ? item->getItemCode() : -1;
}

struct GumCase {
    const char *rows;
    std::vector<Vec2> cleared;
    int wrapped, unused;
};

} // namespace

// Each gum brings three bubbles, and wrapped plus unused adds up to that. In the second row two
// gums bring six, but just five plain pieces are there, so one is left over. The gum goal moves by
// one even then, since 202 is not its code.
TEST(BubbleGum, WrapsThreePieces) {
    const GumCase cases[] = {
        {"23(201)45/54232", {{2, 0}}, 3, 0},
        {"2(201)(202)45/xxx32", {{1, 0}, {2, 0}}, 5, 1}, // two together share the pieces
        {"(201)", {{0, 0}}, 0, 3},
        {"(201)(205)(10113)", {{0, 0}}, 0, 3}, // only plain pieces
    };
    for (const GumCase &row : cases) {
        TestBoard game;
        game.key("targets", Goals);
        game.start(row.rows);
        for (Vec2 cell : row.cleared) game.board().getTile(cell)->onSpecialDisposed(nullptr);
        ASSERT_TRUE(game.settle()) << row.rows;
        game.run(3);
        EXPECT_EQ(wrapped(game), row.wrapped) << row.rows;
        EXPECT_EQ(unusedBubbles(), row.unused) << row.rows;
        EXPECT_EQ(collected(GumGoal), 1) << row.rows;
        for (Vec2 cell : WindowCells) // a way for the next ones
            EXPECT_FALSE(game.board().getTile(cell)->getSelectedBySpecileItem());
    }
}

TEST(BubbleGum, LeavesItsMatchsBoost) {
    TestBoard game;
    game.refill = "2435";
    game.start("1121/33(201)3/4545");
    // The swap puts the gum between the reds as 1 1 (201) 1, and it counts as the fourth. The
    // match of four must still leave its boost, and the refill must close each gap.
    ASSERT_TRUE(game.swap({2, 1}, {2, 0}));
    ASSERT_TRUE(game.settle());
    EXPECT_EQ(game.board().getBoardSuperItems().size(), 1u) << game.rows();
    EXPECT_EQ(game.rows().find('.'), std::string::npos) << game.rows();
}

// Bubbles without a piece to wrap take the next ones that fall in, as long as a goal wants them.
TEST(BubbleGum, UnusedBubblesWrapNewPieces) {
    for (const bool wanted : {true, false}) {
        TestBoard game;
        game.refill = "2435";
        // The second set has the bubble goal too, but with nothing left to collect, which must
        // count as not wanted.
        game.key("targets", wanted ? Goals : R"([{"type":1,"code":230,"num":0},{"type":1,"code":1,"num":9}])");
        game.start("1151/3314/4545");
        BoardPlayModel::instance()->setFlyAwayBubbleNum(2);
        // Makes 1 1 1 in the top row, so three pieces fall in. Two of them take the waiting
        // bubbles when the goal wants them; otherwise both bubbles stay unused.
        ASSERT_TRUE(game.swap({2, 0}, {3, 0}));
        ASSERT_TRUE(game.settle());
        EXPECT_EQ(wrapped(game), wanted ? 2 : 0) << game.rows();
        EXPECT_EQ(unusedBubbles(), wanted ? 0 : 2);
    }
}

TEST(WrappedPiece, PlaysAsAPlainOne) {
    for (const bool wantsBubbles : {true, false}) {
        TestBoard game;
        game.key("targets", wantsBubbles ? Goals : R"([{"type":1,"code":1,"num":50}])");
        game.start("1121/33(221)3/4545");
        game.board().getTile(2, 1)->onShocked(nullptr);
        EXPECT_EQ(codeAt(game, {2, 1}), 221); // what happens beside it is nothing to it
        // The wrapped piece becomes the third of four reds, so the red goal counts four and one
        // boost is left, whether or not bubbles are wanted.
        ASSERT_TRUE(game.swap({2, 1}, {2, 0}));
        ASSERT_TRUE(game.settle());
        EXPECT_EQ(collected(RedGoal), 4);
        // Without the bubble goal the list has a single entry, and reading index BubbleGoal would
        // run past its end.
        if (wantsBubbles) {
            EXPECT_EQ(collected(BubbleGoal), 1);
        }
        EXPECT_EQ(wrapped(game), 0);
        EXPECT_EQ(game.board().getBoardSuperItems().size(), 1u) << game.rows();
    }
}

struct ChainCase {
    int chain;
    const char *hits; // s: a spoon, b: a boost, c: everything is cleared
    std::string codes;
    int points;
};

TEST(Chain, FreesWhatItHolds) {
    // Each chain level gives 100 points and the freed plain piece 20, so three hits on 10105 make
    // 220. Clearing everything takes both levels at once but pays 100 a single time.
    const ChainCase cases[] = {
        {10105, "bbb", "10104 3 gone ", 100 + 100 + 20},
        {10105, "ss", "10104 3 ", 200},
        {10105, "c", "3 ", 100},
        {10104, "b", "3 ", 100},
    };
    for (const ChainCase &row : cases) {
        TestBoard game;
        game.key("starScoresNew", "[10,20,30]");
        game.key("targets", Goals);
        game.key("chain", layerText({{1, 0, row.chain}}));
        game.start("232/454");
        // The chain holds the piece in place, yet the cell keeps the colour of the piece below it,
        // which is what lets it match.
        EXPECT_FALSE(game.board().getItem(1, 0)->canBeSwapped());
        EXPECT_EQ(game.board().getItem(1, 0)->getColor(), 3);
        std::string codes;
        for (const char *hit = row.hits; *hit; ++hit) {
            BaseTile *cell = game.board().getTile(1, 0);
            // The letters s and b both go through the tile; c speaks to the item itself, as a
            // clearing of the whole board does.
            if (*hit == 'c')
                cell->getItem()->onCleared(nullptr);
            else
                cell->onSpecialDisposed(nullptr);
            game.run(2);
            const int code = codeAt(game, {1, 0});
            codes += (code < 0 ? "gone" : std::to_string(code)) + " ";
        }
        EXPECT_EQ(codes, row.codes);
        EXPECT_EQ(WinConditionManager::instance()->getCurrentScore(), row.points) << row.hits;
        // The goal counts chains and not levels: 10105 adds one, however many hits it took.
        EXPECT_EQ(collected(ChainGoal), 1);
    }
}

// A chained piece counts for a match, and what the match needs still falls round it.
TEST(Chain, TakesPartInMatches) {
    TestBoard game;
    game.refill = "2435";
    game.key("chain", layerText({{0, 0, 10105}}));
    game.start("1123/4414/3532");
    // Completes 1 1 1 in the top row with the chained red at (0, 0). It loses one level and stays,
    // while the refill holds no red that could be mistaken for it.
    ASSERT_TRUE(game.swap({2, 0}, {2, 1}));
    ASSERT_TRUE(game.settle());
    EXPECT_EQ(codeAt(game, {0, 0}), 10104);
    EXPECT_EQ(game.board().getItem(0, 0)->getColor(), 1);
}

TEST(SoapBubble, PopsOnceAndElseGrows) {
    TestBoard game;
    game.refill = "2435";
    game.key("targets", R"([{"type":1,"code":10157,"num":1}])");
    game.start("1121/3314/45(10158)5/2323/5454");
    // This goal follows the foam on the board: it rises when the foam grows and falls when one
    // pops.
    const auto left = [] { return WinConditionManager::instance()->getTargets()[0].getNumber(); };
    EXPECT_EQ(left(), 1);

    ASSERT_TRUE(game.swap({0, 4}, {1, 4})); // matches nothing: no move, no growth
    ASSERT_TRUE(game.settle());
    EXPECT_EQ(left(), 1);

    ASSERT_TRUE(game.swap({2, 0}, {2, 1})); // two cells away from the foam
    ASSERT_TRUE(game.settle());
    EXPECT_EQ(left(), 2) << game.rows();
    EXPECT_EQ(game.board().getOneTypeItemNuminMap(SoapBubbleType), 2) << game.rows();

    BaseTile *foam = game.board().getTile(2, 2);
    // Both calls come before any time runs, so the second meets foam that is already popping. Of
    // two pieces of foam one must remain.
    foam->onShocked(nullptr); // two ways of one clearing
    foam->onSpecialDisposed(nullptr);
    game.run(1);
    ASSERT_TRUE(game.settle());
    EXPECT_EQ(left(), 1) << game.rows();
}
