/*
 * Covers what is hidden in or under the board and what leaves it at a goal: gingerbread men, hats
 * with rabbits, tickets under wafers and treasure under clay. The tests place the layers by keys,
 * take them off by calling the elements directly, and read the first goal to see whether the find
 * was counted at the right moment. Elements that may leave the board during a test are held by a
 * RefPtr, so they can still be asked afterwards.
 */
#include "Board/BoardFixture.h"
#include "Board/LayerText.h"

#include "Blockers/Buried/GingerItem.h"
#include "Blockers/Buried/PiggyBankItem.h"
#include "Blockers/Buried/TreasureItem.h"
#include "Level/WinConditionManager.h"
#include "Tiles/BaseBottomElement.h"

namespace {

class Buried : public BoardFixture {
protected:
    void wants(int code, int count) {
        key("targets", R"([{"type":1,"num":)" + std::to_string(count) + R"(,"code":)" + std::to_string(code) + "}]");
    }
    int left() const { return WinConditionManager::instance()->getTargets()[0].getNumber(); }
    // Empty cells give 0.
    int codeAt(int x, int y) const { return board().getItem(x, y) ? board().getItem(x, y)->getItemCode() : 0; }
};

} // namespace

TEST_F(Buried, GingerbreadManIsCollectedWhereHeFalls) {
    wants(141, 2);
    key("ginger", R"({"collectPosition":[[0,2]]})");
    // Column 0 is empty below him, so he falls from row 0 to the collect position in row 2 without
    // a move.
    start("(141)2/.3/.1");
    ASSERT_TRUE(settle());
    EXPECT_EQ(left(), 1);
    EXPECT_NE(codeAt(0, 2), 141);
}

TEST_F(Buried, HatsGiveRabbitsUntilTheGoalIsComplete) {
    // The second goal stays open, so the level does not end when the rabbits are complete.
    key("targets", R"([{"type":1,"num":2,"code":17},{"type":1,"num":9,"code":1}])");
    start("12(17)21/34534");
    RefPtr<BaseItem> hat = board().getItem(2, 0);
    // The third hit comes after the goal has reached zero and must not take it further. The hat
    // leaves later, so the check is still under way after each short run.
    for (int rabbits : {1, 0, 0}) {
        hat->onShocked(nullptr);
        run(0.1f);
        EXPECT_EQ(left(), rabbits);
        EXPECT_TRUE(PiggyBankItem::isChecking());
    }
    run(3);
    EXPECT_FALSE(PiggyBankItem::isChecking());
    EXPECT_NE(codeAt(2, 0), 17) << "an empty hat leaves";
}

TEST_F(Buried, HatsStayWhileTheirGoalIsOpen) {
    wants(17, 3);
    start("12(17)21/34534");
    EXPECT_EQ(PiggyBankItem::leaveWhenDone(), 0);
    EXPECT_GT(PiggyBankItem::tryToRemovePiggyBanks(), 1.5f);
}

TEST_F(Buried, TicketIsFoundWithItsLastWafer) {
    wants(12400, 2);
    key("ticket", layerText({{1, 1, 21}}));
    key("wafer", layerText({{1, 1, 12301}, {2, 1, 12301}}));
    start("12312/34534/12312");
    for (int left : {2, 1}) {
        const int x = left == 2 ? 1 : 2;
        ASSERT_TRUE(board().getWaferItem(x, 1));
        const RefPtr<BaseBottomElement> wafer = board().getWaferItem(x, 1);
        // Takes layers off until the wafer has left its parent, with a limit of three so that a
        // wafer that stays can't hang the test.
        for (int layers = 0; layers < 3 && wafer->getParent(); ++layers) {
            wafer->onDisposed(nullptr);
            run(1);
        }
        // The first wafer changes nothing, for the ticket also reaches under (2, 1). The second
        // uncovers the rest and the goal falls from 2 to 1. The loop variable hides the method,
        // hence this->.
        EXPECT_EQ(this->left(), left);
    }
}

// Two pieces with a hat beside the second, all on one ticket.
TEST_F(Buried, FoundTicketHitsWhatStandsBesideItsPieces) {
    struct {
        const char *wall; // between the second and the hat
        int rabbits;      // still wanted
    } const cases[] = {{"", 1}, {"a wall", 2}};
    for (const auto &[wall, rabbits] : cases) {
        TestBoard game;
        game.key("targets", R"([{"type":1,"num":2,"code":17}])");
        game.key("ticket", layerText({{0, 1, 31}}));
        game.key("wafer", layerText({{0, 1, 12301}}));
        // The wall stands between (1, 1) and the hat at (2, 1), so the find can't reach the hat
        // and both rabbits are still wanted.
        if (*wall) game.key("verticalGridEdges", verticalWalls({{2, 1, 1}}));
        game.start("12312/34(17)34/12312");
        game.board().getWaferItem(0, 1)->onDisposed(nullptr);
        game.run(0.5f);
        EXPECT_EQ(WinConditionManager::instance()->getTargets()[0].getNumber(), rabbits) << wall;
    }
}

TEST_F(Buried, TreasureIsFoundWithTheLastOfItsClay) {
    key("targets", R"([{"type":1,"num":1,"code":190},{"type":3,"num":3,"code":1}])");
    key("treasure", R"([[{"range":21,"posX":1,"posY":1}]])");
    // The last number is the count of layers: one on the left cell, two on the right.
    key("clay", layerText({{1, 1, 1}, {2, 1, 2}}));
    start("12312/34534/12312");
    auto *thin = dynamic_cast<ClayItem *>(board().getClayItem(1, 1));
    auto *thick = dynamic_cast<ClayItem *>(board().getClayItem(2, 1));
    ASSERT_TRUE(thin && thick);
    EXPECT_GT(thin->updateContent(1, 1), 0);
    EXPECT_EQ(thick->updateContent(2, 1), 0) << "one of two layers";
    EXPECT_EQ(left(), 1);
    EXPECT_GE(thick->updateContent(2, 1), 0.6f);
    EXPECT_EQ(left(), 0);
    // Three layers came off, but this goal falls from 3 to 1, by one for each clay that is gone.
    EXPECT_EQ(WinConditionManager::instance()->getTargets()[1].getNumber(), 1);
}
