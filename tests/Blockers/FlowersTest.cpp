/*
 * Tests pots, petal flowers and the large flower on boards written as text. Goals and rules go
 * through key() before start(), because they become part of the level that start() loads. Items
 * are then hit directly or through a swap, time runs on, and the tests compare codes, levels and
 * what the first goal still asks for. That count lives in the shared WinConditionManager, so it
 * belongs to the board started last.
 */
#include "Board/BoardFixture.h"

#include "Blockers/Flowers/BloomTargets.h"
#include "Blockers/Flowers/ChangingColorFlowerItem.h"
#include "Blockers/Flowers/LargeFlowerItem.h"
#include "Blockers/Flowers/PumpkinItem.h"
#include "Level/BoardPlayModel.h"
#include "Level/WinConditionManager.h"
#include "Tiles/BaseTile.h"

namespace {

class Flowers : public BoardFixture {
protected:
    // Asks for two of the code, so that one count (2 to 1) can be told from a double one (2 to 0).
    void wants(int code) { key("targets", R"([{"type":1,"num":2,"code":)" + std::to_string(code) + "}]"); }
    int left() const { return WinConditionManager::instance()->getTargets()[0].getNumber(); }
    // Null for an empty cell and also for an item of another class, so EXPECT_FALSE still holds
    // when something else has fallen in.
    template <class Item> Item *at(Vec2 cell) { return dynamic_cast<Item *>(board().getItem(cell)); }
};

} // namespace

TEST_F(Flowers, PotTakesThePiecesOfAMatchBesideIt) {
    wants(7001);
    // The swap puts a 1 at 1|2, under the 1s at 1|0 and 1|1; the middle one of that column touches
    // the pot at 2|1.
    start("21234/31(7003)34/12243");
    ASSERT_TRUE(swap({0, 2}, {1, 2}));
    ASSERT_TRUE(settle());
    EXPECT_EQ(left(), 1);
    EXPECT_FALSE(at<PumpkinItem>({2, 1})) << "its cell is free for what falls in";
}

TEST_F(Flowers, SpoonPoursHalfAPot) {
    wants(7001);
    start("12123/34(7005)34/12123");
    PumpkinItem *pot = at<PumpkinItem>({2, 1});
    EXPECT_EQ(pot->onPowerSpoonUse(nullptr), 0);
    EXPECT_EQ(pot->getPumpkinCurrentCandyNum(), 2);
    // The second use fills the pot and returns 0.7, which the run of 1 s below outlasts before the
    // cell is checked.
    EXPECT_FLOAT_EQ(pot->onPowerSpoonUse(nullptr), 0.7f);
    EXPECT_EQ(pot->onPowerSpoonUse(nullptr), 0) << "it is full";
    run(1);
    EXPECT_FALSE(at<PumpkinItem>({2, 1}));
    EXPECT_EQ(left(), 1) << "every pot counts once, whatever fits in";
}

TEST_F(Flowers, PetalsTakeTheColourTheyWaitFor) {
    wants(1224);
    start("12123/34(1224)34/12123");
    ChangingColorFlowerItem *flower = at<ChangingColorFlowerItem>({2, 1});
    struct {
        int color, level;
    } const hits[] = {{5, 0}, {2, 1}, {2, 2}, {2, 2}, {1, 3}};
    for (const auto &[color, level] : hits) {
        flower->onHit(color);
        EXPECT_EQ(flower->getFlowerLevel(), level) << color;
    }
    EXPECT_FALSE(flower->haveWhitePetal(1));
    flower->onSpecialDisposed(nullptr); // whatever is left
    run(3);
    EXPECT_FALSE(at<ChangingColorFlowerItem>({2, 1}));
    EXPECT_EQ(left(), 1);
}

TEST_F(Flowers, OnlyColoursMakeAFlower) { EXPECT_EQ(ChangingColorFlowerItem::create(1170), nullptr); }

namespace {

// The four equal codes are one flower of 2 by 2 cells, from 2|2 to 3|3.
constexpr char Pond[] = "12121/21212/12(433)(433)2/21(433)(433)1/12121/21212";

class LargeFlower : public Flowers {
protected:
    // Boosts holds list entries without their brackets, while order brings its own.
    void sends(const std::string &boosts, int spirits = 0, const std::string &order = "[]") {
        key("largeFlowerRule", R"({"boosterEmitRule":[)" + boosts + R"(],"disposeNum":)" + std::to_string(spirits) +
                                   R"(,"disposeOrder":)" + order + "}");
    }
};

} // namespace

TEST_F(LargeFlower, EveryPartIsHitUntilItBlooms) {
    wants(430);
    start(Pond);
    LargeItem *flower = at<LargeItem>({2, 2});
    // Hits on two other parts take the flower from 433 to 431 as read at 2|2: the parts share one
    // count.
    for (Vec2 part : {Vec2(3, 3), Vec2(2, 3)}) EXPECT_EQ(board().getItem(part)->onSpecialDisposed(nullptr), 0);
    EXPECT_EQ(flower->getItemCode(), 431);
    // Keeps the flower alive once the board lets go of it, so that the late hit below still has an
    // object to reach.
    const RefPtr<LargeItem> alive = flower;
    board().getItem({3, 2})->onShocked(nullptr);
    EXPECT_EQ(flower->getItemCode(), 430);
    EXPECT_FALSE(at<LargeItem>({2, 2}) || at<LargeItem>({3, 3})) << "its cells are free at once";
    flower->onShocked(nullptr);
    run(1.5f);
    EXPECT_EQ(left(), 1) << "it counts once";
}

TEST_F(LargeFlower, BoostsGoWhereTheRuleSays) {
    // With emitType 2 points and generators go in pairs: two of each fill both cells, two points
    // with one generator send nothing. With emitType 1 the single bonus lands on 0|0, though 3|3,
    // a cell of the flower itself, is listed too.
    struct {
        const char *rule;
        int row, column; // boost cells afterwards: at 0|0, at 4|5
        float seconds;   // at most; 0: nothing is sent
    } const cases[] = {
        {R"({"emitType":2,"emitPoint":[[0,0],[4,5]],"referencePoint":[],"generator":[{"code":21},{"code":22}]})", 21,
         22, 2},
        {R"({"emitType":2,"emitPoint":[[0,0],[4,5]],"referencePoint":[],"generator":[{"code":21}]})", 0, 0, 0},
        {R"({"emitType":1,"bonusNum":1,"emitPoint":[[0,0],[3,3]],"referencePoint":[],"generator":[{"code":21,"weight":1}]})",
         21, 0, 2},
    };
    for (const auto &[rule, first, last, seconds] : cases) {
        TestBoard one;
        one.key("largeFlowerRule", std::string(R"({"boosterEmitRule":[)") + rule + "]}");
        one.start("12121/21212/12(431)(431)2/21(431)(431)1/12121/21212/12121");
        const float wait = one.board().getItem({2, 2})->onShocked(nullptr);
        // Where seconds is 0, the two checks together allow no wait; elsewhere it must be above 0
        // and at most 2 s, which the run of 2.5 s outlasts.
        EXPECT_LE(wait, seconds) << rule;
        EXPECT_EQ(wait > 0, seconds > 0) << rule;
        one.run(2.5f);
        EXPECT_EQ(one.board().getTile(0, 0)->getTileCode(), first) << rule;
        EXPECT_EQ(one.board().getTile(4, 5)->getTileCode(), last) << rule;
    }
}

TEST_F(LargeFlower, SpiritsHitWhatTheGoalsWant) {
    wants(7001);
    sends("", 2, R"([{"type":1,"code":1234}])");
    start("12(1234)21/21212/12(441)(441)2/21(441)(441)1/12121/2121(7002)");
    const std::vector<Vec2> wanted{{2, 0}, {4, 5}};
    // The 1234 is found through disposeOrder, the 7002 through the goal of 7001.
    EXPECT_EQ(getTargetPoints(*BoardPlayModel::instance()->getLargeFlowerRule()), wanted);
    EXPECT_FLOAT_EQ(board().getItem({2, 2})->onShocked(nullptr), 1.4f);
    // Shorter than the reported 1.4 s: the hits land before that wait is over.
    run(1.3f);
    EXPECT_EQ(at<ChangingColorFlowerItem>({2, 0})->getFlowerLevel(), 1);
    EXPECT_EQ(at<PumpkinItem>({4, 5})->getPumpkinCurrentCandyNum(), 1);
}
