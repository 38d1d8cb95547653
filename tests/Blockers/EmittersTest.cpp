/*
 * Checks items that throw pieces onto the board: generators that count hits, bags that burst on a
 * collection point and vortexes that recolour others. Rules come as keys before the start; a swap
 * or a direct hit sets the item off, and the rows show where the thrown pieces landed. The boards
 * have no refill, so new codes in the text can come just from the item under test.
 */
#include "Blockers/Emitters/BuilderItem.h"
#include "Blockers/Emitters/CandyBagItem.h"
#include "Blockers/Emitters/CandyGeneratorItem.h"
#include "Blockers/Emitters/Throws.h"
#include "Board/BoardFixture.h"

#include "Level/WinConditionManager.h"

#include <algorithm>

namespace {

class Emitters : public BoardFixture {
protected:
    // Gives null for an empty cell as well as for an item of another class, so callers assert
    // before they use it.
    template <class Item> Item *at(float x, float y) const { return dynamic_cast<Item *>(board().getItem(Vec2(x, y))); }
    // Counts characters in the board text, so a digit inside a bracketed code such as (321) counts
    // too.
    int pieces(char color) const { return int(std::ranges::count(rows(), color)); }
};
using Generator = Emitters;
using Bag = Emitters;
using Vortex = Emitters;

// The key is cut off inside the first point; each test appends its x and y and closes the
// brackets.
constexpr char ThrowsTo[] = R"({"boosterEmitRule":[{"emitType":1,"bonusNum":1,"emitPoint":[[)";

} // namespace

TEST_F(Generator, CountsHitsInItsCode) {
    struct Case {
        int code, afterOne, afterTwo;
    };
    // A hit on 12333 goes back to 12331 and starts the throw, and a hit during the throw is
    // ignored, so 12333 ends at 12331 after two hits. A match and a boost count alike. 12354 takes
    // no hits.
    for (const auto &[code, afterOne, afterTwo] :
         {Case{12331, 12332, 12333}, {12332, 12333, 12331}, {12333, 12331, 12331}, {12354, 12354, 12354}}) {
        TestBoard game;
        game.start("(" + std::to_string(code) + ")12");
        BaseItem *item = game.board().getItem(Vec2(0, 0));
        ASSERT_TRUE(item) << code;
        item->onShocked(nullptr);
        EXPECT_EQ(item->getItemCode(), afterOne) << code;
        item->onSpecialDisposed(nullptr);
        EXPECT_EQ(item->getItemCode(), afterTwo) << code;
        EXPECT_EQ(CandyGeneratorItem::hasEmittingCandyGenerator(), afterTwo == 12331) << code;
        game.run(2.3f);
        EXPECT_FALSE(CandyGeneratorItem::hasEmittingCandyGenerator()) << code;
    }
}

TEST_F(Generator, ThrowsWithinTheTurnAndCountsWhatItReplaces) {
    key("candyGeneratorRule", ThrowsTo + std::string("4,2]]}]}"));
    key("targets", R"([{"type":1,"code":1,"num":9}])");
    start("(12343)3342/12435/51251");
    // Makes 3 3 3 beside the generator, its third hit. It throws a 4 onto the red at (4, 2), and
    // the replaced red counts for the goal: 9 - 1 = 8.
    ASSERT_TRUE(swap({3, 0}, {3, 1}));
    ASSERT_TRUE(settle());
    EXPECT_EQ(rows(), "(12341)...2/12445/51254");
    EXPECT_EQ(WinConditionManager::instance()->getTargets()[0].getNumber(), 8);
}

TEST_F(Generator, WhatItThrowsMayMatch) {
    key("candyGeneratorRule", ThrowsTo + std::string("1,1]]}]}"));
    start("(12343)3342/12435/51251");
    // The swap also leaves 4 4 at (2, 1) and (3, 1). The thrown 4 at (1, 1) completes the three,
    // which must then be cleared.
    ASSERT_TRUE(swap({3, 0}, {3, 1}));
    ASSERT_TRUE(settle());
    for (float x : {1.f, 2.f, 3.f}) {
        const BaseItem *item = board().getItem(Vec2(x, 1));
        EXPECT_TRUE(!item || item->getColor() != 4) << rows();
    }
}

TEST_F(Generator, SparesItsOwnColorAndGoals) {
    start("123"); // draws need a level
    const std::vector<ThrowTarget> targets = {
        {{0, 0}, true, true, false},  {{1, 0}, false, true, true},  {{2, 0}, true, false, true},
        {{3, 0}, true, false, false}, {{4, 0}, false, false, true}, {{5, 0}, false, false, false},
    };
    // The second flag weighs most, then the first, then the third. Read as 4, 2 and 1, the cells 5
    // to 0 weigh 0, 1, 2, 3, 5 and 6, and the lightest are taken first. Asking for nine gives the
    // six there are.
    const std::vector<Vec2> inOrder = {{5, 0}, {4, 0}, {3, 0}, {2, 0}, {1, 0}, {0, 0}};
    for (int count : {0, 3, 6, 9})
        EXPECT_EQ(chooseThrowTargets(targets, count),
                  std::vector(inOrder.begin(), inOrder.begin() + std::min(count, 6)));
}

TEST_F(Bag, BurstsWhereItIsCollected) {
    key("bagRule", R"({"collectPosition":[[1,2]],"definitions":{"321":{"num":2}}})");
    start("24524/4(321)325/33542");
    // Makes 3 3 3 in the bottom row, so the bag falls from (1, 1) onto its collection point. The
    // board had no 1 outside the bag's code, so two of them are its two pieces.
    ASSERT_TRUE(swap({2, 1}, {2, 2}));
    ASSERT_TRUE(settle());
    EXPECT_EQ(pieces('1'), 2) << rows();
    EXPECT_EQ(rows().find("321"), std::string::npos) << rows();
}

TEST_F(Bag, IsOnlyInTheWayWithoutARule) {
    // Neither a missing rule nor one without a definition for 321 may keep the board from
    // settling; the bag just lies on the point.
    for (const char *rule : {"", R"({"collectPosition":[[1,2]],"definitions":{}})"}) {
        TestBoard game;
        if (*rule) game.key("bagRule", rule);
        game.start("24524/4(321)325/33542");
        ASSERT_TRUE(game.swap({2, 1}, {2, 2}));
        ASSERT_TRUE(game.settle()) << rule;
        const BaseItem *bag = game.board().getItem(Vec2(1, 2));
        ASSERT_TRUE(bag) << game.rows();
        EXPECT_EQ(bag->getItemCode(), 321);
    }
}

TEST_F(Bag, SwellsOnlyOnACollectionPoint) {
    key("bagRule", R"({"collectPosition":[[0,1]],"definitions":{"321":{"num":2}}})");
    start("(321)2/34");
    auto *bag = at<CandyBagItem>(0, 0);
    ASSERT_TRUE(bag);
    bag->checkIsCollectPoint();
    EXPECT_FALSE(bag->isSwelling());
    // The swap moves the items without the usual events, so the test sends onSwapEnd itself, and
    // that is where the bag looks at its new cell.
    board().swapItemLogically(board().getTile(0, 0), board().getTile(0, 1));
    bag->onSwapEnd();
    EXPECT_TRUE(bag->isSwelling());
    run(2);
    EXPECT_TRUE(bag->isSwelling()); // until a fall ends
    bag->onSwapBegin(1);
    EXPECT_FALSE(bag->isSwelling());
}

TEST_F(Vortex, FiresAtTheThirdHitOrWhenItFindsATarget) {
    start("(31)2/(31)3");
    auto *first = at<BuilderItem>(0, 0), *second = at<BuilderItem>(0, 1);
    ASSERT_TRUE(first && second);
    EXPECT_EQ(first->onShocked(nullptr), 0);
    EXPECT_EQ(first->onSpecialDisposed(nullptr), 0);
    // Matches and boosts add to the same count, so this is the third hit and the first that
    // returns a wait.
    EXPECT_GT(first->onShocked(nullptr), 0);
    run(1.5f);
    EXPECT_EQ(rows(), "(31)1/(31)1");
    EXPECT_EQ(first->getStatus(), 0);

    // The first vortex has turned both plain pieces into 1, so there is nothing left to recolour.
    // The second stays Ready through further hits and fires once a 5 is put in.
    for (int i = 0; i < 4; ++i) EXPECT_EQ(second->onShocked(nullptr), 0);
    EXPECT_EQ(BuilderItem::onBuilderItemsFire(), 0);
    EXPECT_EQ(second->getStatus(), BuilderItem::Ready);
    put({1, 0}, 5);
    EXPECT_GT(BuilderItem::onBuilderItemsFire(), 0);
    run(1.5f);
    EXPECT_EQ(rows(), "(31)1/(31)1");
}
