/*
 * Checks at which steps and cells the drop rules let bags, gingers, bubbles, special items,
 * monsters and coins onto the board. A test builds a rule from a piece of level JSON, tries it at
 * chosen cells and steps, and compares the steps let in with a fixed list. The rules remember
 * their last entry and their counts, so the order of the calls is part of a test. Where chance
 * matters, drawAlways pins the draw, and small BoardView subclasses take the place of the board.
 */
#include "Level/BagRule.h"
#include "Level/BaseDropRule.h"
#include "Level/BubbleRules.h"
#include "Level/GingerRule.h"
#include "Level/ItemRules.h"
#include "Level/LevelFixture.h"
#include "Level/MonsterRule.h"
#include "Level/SpecialItemDropRule.h"

namespace {

class DropRuleTest : public LevelTest {
protected:
    void SetUp() override { start("'targets':[{'code':1,'num':1}]"); }
};

using Numbers = std::vector<int>;

// The steps up to `last` at which the rule lets its item in.
template <class Try> Numbers stepsOf(int last, Try tryAt) {
    // Tries the steps in rising order, once each, so a rule that remembers its last entry sees
    // time pass as in play.
    Numbers steps;
    for (int step = 1; step <= last; ++step)
        if (tryAt(step)) steps.push_back(step);
    return steps;
}

// A column of items that fall from row to row.
struct Column : BoardView {
    // Answers for the row under the cell: with codes {1, -2, 17}, y 0 gives row 1, a hole, and y 2
    // gives nullopt, the end of the column.
    std::optional<Below> getBelow(Vec2 cell) const override {
        const auto row = static_cast<std::size_t>(cell.y) + 1;
        if (row >= codes.size()) return std::nullopt;
        return Below{{cell.x, cell.y + 1}, codes[row] == -2, codes[row]}; // -2 for a hole
    }
    Numbers codes;
};

} // namespace

TEST_F(DropRuleTest, BagsKeepTheirLimits) {
    // Below minExist a bag may enter at each step; from there up to maxExist the steps since the
    // last entry must exceed midStep. With 2 on the board and midStep 3, the first entry is at 4
    // (4 - 0 > 3) and the next at 8. At maxExist, or without a maxDrop, nothing enters.
    const struct {
        const char *limits;
        int onBoard;
        Numbers steps;
    } rows[] = {
        {"'maxDrop':5,'minExist':2,'maxExist':4,'midStep':3", 0, {1, 2, 3, 4, 5, 6, 7, 8}},
        {"'maxDrop':5,'minExist':2,'maxExist':4,'midStep':3", 2, {4, 8}},
        {"'maxDrop':5,'minExist':2,'maxExist':4,'midStep':3", 4, {}},
        {"'minExist':2,'maxExist':4,'midStep':3", 0, {}},
    };
    for (const auto &row : rows) {
        RefPtr<BagRule> rule = BagRule::createWithJson(object(
            std::string("{'dropPosition':[['2','0']],'dropItems':[{'code':323,'weight':1}],") + row.limits + "}"));
        int code = 0;
        // The first row lets in eight although maxDrop is 5: a successful try does not use up the
        // cap, adjustDropCount does.
        const auto enters = [&](int step) { // once a step
            return rule->tryToActivate(2, 0, row.onBoard, step, code) &&
                   !rule->tryToActivate(2, 0, row.onBoard, step, code);
        };
        EXPECT_EQ(stepsOf(8, enters), row.steps) << row.limits;
        EXPECT_FALSE(rule->tryToActivate(3, 0, 0, 20, code));
        // The marked column is static; without the reset to -1 the next round would find column 2
        // closed.
        BaseDropRule::markBoostTileX(2);
        EXPECT_FALSE(rule->tryToActivate(2, 0, 0, 30, code));
        BaseDropRule::markBoostTileX(-1);
    }
    EXPECT_EQ(BagRule::createWithJson(object("{'dropPosition':[['1','2','3']]}")), nullptr);
}

TEST_F(DropRuleTest, BagsOfTheLayoutCountTowardsTheCap) {
    // The bags 321 and 329 in the layout count towards maxDrop 3, which leaves room for one more.
    // With minExist 9 there is no wait between entries, so the refusal at step 2 comes from the
    // cap.
    const std::string rule = ",'bagRule':{'maxDrop':3,'maxExist':9,'minExist':9,'dropPosition':[['2','0']],"
                             "'dropItems':[{'code':323,'weight':1}],'definitions':{'323':{'num':4},'319':{'num':1},"
                             "'327':{'num':2,'contents':[{'code':6,'weight':1}]}}}";
    ASSERT_TRUE(load("'tile':" + layer(9, 9, 0, {{0, 6, 10}, {0, 7, 11}, {0, 8, 10}}) +
                     ",'items':" + layer(9, 9, 0, {{0, 0, 321}, {1, 0, 329}}) + rule));
    BagRule &bags = *model().getBagRule();
    int code = 0;
    EXPECT_TRUE(bags.tryToActivate(2, 0, 2, 1, code));
    EXPECT_EQ(code, 323);
    bags.adjustDropCount(1); // it came onto the board
    EXPECT_FALSE(bags.tryToActivate(2, 0, 2, 2, code));
    // Without a contents list the num of 4 still gives four entries for 323, while 319 stays empty
    // in spite of its num of 1.
    EXPECT_EQ(bags.getContents(323).size(), 4u);
    EXPECT_EQ(bags.getContents(323)[0].getCode(), 3);
    EXPECT_EQ(bags.getContents(327)[1].getCode(), 6);
    EXPECT_TRUE(bags.getContents(319).empty());
    // Tiles 10 and 11 are not cells, so column 0 ends at row 5 and column 1 at row 8.
    EXPECT_TRUE(bags.isCollectionPoint({0, 5})); // the lowest cell of its column
    EXPECT_TRUE(bags.isCollectionPoint({1, 8}));
}

TEST_F(DropRuleTest, BagsEnterAScrolledWindowAtItsEdges) {
    struct Window : BoardView {
        int getTileOffsetV() const override { return 3; }
    } window;
    const struct {
        int y, kind;
        bool enters;
    } rows[] = {{3, 1, true}, {4, 1, false}, {11, 2, true}, {11, 1, false}, {3, 0, false}};
    for (const auto &row : rows) {
        RefPtr<BagRule> rule = BagRule::createWithJson(
            object("{'dropPosition':[['2','0'],['2','14']],'maxDrop':1,'maxExist':1,'minExist':1}"));
        // The qualified call reaches the base version, which takes the kind as its last argument;
        // BagRule's own writes an item code there.
        EXPECT_EQ(rule->BaseDropRule::tryToActivate(2, row.y, 0, 1, row.kind), row.enters) << row.y << " " << row.kind;
    }
}

TEST_F(DropRuleTest, GingersWaitForRoom) {
    // This rule keeps its own count of gingers on the board, moved by the add and sub calls, so
    // the checks build on one another.
    RefPtr<GingerRule> rule =
        GingerRule::create(object("{'dropPosition':[['4','0']],'maxDrop':9,'minExist':1,'maxExist':2,'midStep':3}"));
    EXPECT_TRUE(rule->tryToActivate(4, 0, 1));
    rule->addCurrentGingerNum();
    // One ginger is already minExist, so the wait applies: after the entry at 1, step 5 is the
    // first with a gap above 3.
    EXPECT_EQ(stepsOf(6, [&](int step) { return rule->tryToActivate(4, 0, step); }), Numbers{5});
    rule->addCurrentGingerNum();
    EXPECT_FALSE(rule->tryToActivate(4, 0, 20));
    // Twenty swaps bring the level to step 20, where the wait restarts: 23 is too early (a gap of
    // 3) and 24 is not.
    for (int i = 0; i < 20; ++i) win().onOneSwapFinished();
    rule->subCurrentGingerNum(); // at the most there may be: the wait begins now
    EXPECT_FALSE(rule->tryToActivate(4, 0, 23));
    rule->setBoostTileX(4);
    // This refusal must not use up step 24, which succeeds once the column is free again.
    EXPECT_FALSE(rule->tryToActivate(4, 0, 24));
    rule->setBoostTileX(-1);
    EXPECT_TRUE(rule->tryToActivate(4, 0, 24));
    EXPECT_EQ(GingerRule::create(object("{'collectPosition':[5]}")), nullptr);
}

TEST_F(DropRuleTest, BubblesComeFromTheirListsUntilTheAllowanceIsUsed) {
    RefPtr<BubbleNormalRule> rule = BubbleNormalRule::createWithJson(
        object("{'BasicConfig':{'maxDrop':2,'maxExist':3,'midStep':2},'DropRule':{'A':[{'code':224,'weight':1}]},"
               "'DropPos':[{'x':1,'y':0,'rule':'A'},{'x':2,'y':0,'rule':'none'}]}"));
    int code = 0;
    // Unlike for bags, a gap equal to midStep is enough: 2 - 0, 4 - 2 and 6 - 4.
    EXPECT_EQ(stepsOf(6, [&](int step) { return rule->tryToActivate(1, 0, step, 0, code); }), (Numbers{2, 4, 6}));
    EXPECT_EQ(code, 224);
    drawAlways(0);
    // 'none' names no list in DropRule, yet the column still gives a bubble, 201 at a draw of 0.
    EXPECT_TRUE(rule->tryToActivate(2, 0, 8, 0, code));
    EXPECT_EQ(code, 201);
    EXPECT_FALSE(rule->tryToActivate(3, 0, 10, 0, code));
    EXPECT_FALSE(rule->tryToActivate(1, 0, 20, 3, code)); // full: the wait begins anew
    EXPECT_FALSE(rule->tryToActivate(1, 0, 21, 0, code));
    // At step 30 the wait is over and the board has room, so the refusal comes from the used-up
    // maxDrop.
    rule->adjustDropCount(2);
    EXPECT_FALSE(rule->tryToActivate(1, 0, 30, 0, code));
    EXPECT_EQ(BubbleGumRule::createWithJson(object("{'DropRule':{}}")), nullptr);
    EXPECT_EQ(BubbleGumRule::createWithJson(object("{'BasicConfig':{},'DropRule':{'A':[1]}}")), nullptr);
}

TEST_F(DropRuleTest, SpecialItemsThinOutWithTheColumnBelow) {
    Column column;
    // The number of 17s under the drop cell picks the probability, and the draw must be below it:
    // none gives 1, one gives 0.5, two give 0. In the last row the hole ends the count before the
    // two 17s, so 0.9 still passes.
    const struct {
        double drawn;
        Numbers below;
        bool drops;
    } rows[] = {
        {0.99, {1, 1, 1}, true},  {1.0, {1, 1, 1}, false},   {0.49, {1, 17, 1}, true},
        {0.5, {1, 17, 1}, false}, {0.0, {1, 17, 17}, false}, {0.9, {1, -2, 17, 17}, true},
    };
    for (const auto &row : rows) {
        RefPtr<SpecialItemDropRule> rule = SpecialItemDropRule::createWithJson(
            list("[{'dropPos':['3','0'],'probabilities':[1,0.5,0],'maxDropOneStep':1,"
                 "'dropRule':[{'code':17,'weight':1}]}]"));
        column.codes = row.below;
        drawAlways(row.drawn);
        int code = 0, extra = 0;
        EXPECT_EQ(rule->tryToActivate(3, 0, code, extra, 1), row.drops) << row.drawn;
        EXPECT_EQ(code, row.drops ? 17 : 0);
        EXPECT_FALSE(rule->tryToActivate(3, 0, code, extra, 1)); // one a move
        EXPECT_FALSE(rule->tryToActivate(4, 0, code, extra, 1));
    }
}

TEST_F(DropRuleTest, SpecialItemsFollowTheirOrderFirst) {
    RefPtr<SpecialItemDropRule> rule = SpecialItemDropRule::createWithJson(
        list("[{'dropPos':['3','0'],'codeOrder':['7','8'],'probabilities':[1],'dropRule':"
             "[{'code':11101,'weight':1},{'code':11102,'weight':1,'bottom':3}]}]"));
    drawAlways(0.4);
    int code = 0, extra = -1;
    // codeOrder is used up from its end, 8 before 7, and these entries leave extra alone.
    for (const int expected : {8, 7}) {
        ASSERT_TRUE(rule->tryToActivate(3, 0, code, extra, 1));
        EXPECT_EQ(code, expected);
        EXPECT_EQ(extra, -1);
    }
    // With the order used up the weights decide: 0.4 of the total 2 is 0.8, within the first
    // entry. Colours count from 1, so 2.4 becomes 3.
    ASSERT_TRUE(rule->tryToActivate(3, 0, code, extra, 1));
    EXPECT_EQ(code, 11101);
    EXPECT_EQ(extra, 3); // 0.4 of six colours
    // 0.6 of 2 is 1.2, past the first entry's weight of 1, so the second is taken.
    drawAlways(0.6);
    EXPECT_EQ(rule->getSpecialItemCode(0, extra), 11102);
    EXPECT_EQ(extra, 3);
    EXPECT_EQ(rule->chooseSpecialItemDropPos(3, 0, 11102), 0);
    EXPECT_EQ(rule->chooseSpecialItemDropPos(3, 0, 5), -1);
    EXPECT_EQ(SpecialItemDropRule::createWithJson(list("[{'dropPos':['3']}]")), nullptr);
}

TEST_F(DropRuleTest, MonstersComeByStepsOrByLimits) {
    int color = 0;
    RefPtr<MonsterRule> limits =
        MonsterRule::createWithJson(object("{'color':['11'],'maxDrop':2,'minExist':1,'maxExist':3,'midStep':4}"));
    // A gap equal to midStep is enough here. Unlike for bags, a successful try uses up maxDrop by
    // itself.
    EXPECT_EQ(stepsOf(9, [&](int step) { return limits->tryToActivate(step, 0, 1, color); }), (Numbers{4, 8}));
    EXPECT_EQ(color, 11);
    EXPECT_FALSE(limits->tryToActivate(50, 0, 0, color)); // both are out
    RefPtr<MonsterRule> steps = MonsterRule::createWithJson(object("{'color':['12'],'step':3,'itemNum':2}"));
    EXPECT_FALSE(steps->tryToActivate(0, 3, 0, color));
    // Besides its step, this form waits for itemNum other items; a success sets that count back to
    // 0.
    steps->setNonMonsterItemNum(2);
    EXPECT_TRUE(steps->tryToActivate(0, 3, 0, color));
    EXPECT_EQ(steps->getNonMonsterItemNum(), 0);
    RefPtr<MonsterRule> colorless = MonsterRule::createWithJson(object("{'maxDrop':1,'maxExist':1}"));
    EXPECT_EQ(colorless->getBoardInitItemCode(), 9);
    EXPECT_FALSE(colorless->tryToActivate(9, 9, 0, color));
}

TEST_F(DropRuleTest, SmallRulesKeepTime) {
    drawAlways(0.5);
    RefPtr<CrystalRule> crystal = CrystalRule::createWithJson(object("{'changeStep':3}"));
    EXPECT_EQ(stepsOf(7, [&](int step) { return crystal->tryToActivate(step); }), (Numbers{3, 6}));
    const RuleDefinitions none;
    RefPtr<PiggyBankRule> bank =
        PiggyBankRule::createWithJson(object("{'possibility':1,'maxDrop':2,'maxDropOneStep':1}"), none);
    // The second try in a step meets maxDropOneStep, and from step 3 on maxDrop is used up.
    EXPECT_EQ(stepsOf(5, [&](int step) { return bank->tryToGenerateACoin(step) && !bank->tryToGenerateACoin(step); }),
              (Numbers{1, 2}));
    EXPECT_EQ(PiggyBankRule::createWithJson(object("{'otherSpawnTilesRule':'A'}"), none), nullptr);

    RefPtr<BalloonBasketRule> baskets = BalloonBasketRule::createWithArray(list("[['1','2'],['3','9','4']]"));
    // The groups come round in a circle, and the 9 in the second one is left out.
    for (const Numbers &colors : {Numbers{1, 2}, Numbers{3, 4}, Numbers{1, 2}})
        EXPECT_EQ(baskets->getNextBalloonTargetColors(), colors);
    EXPECT_EQ(BalloonBasketRule::createWithArray(nullptr)->getNextBalloonTargetColors().size(), 6u);

    // The count is splitNum over groupNum, rounded up: 7 over 3 gives 3.
    const std::pair<const char *, int> groups[] = {
        {"{'splitNum':7,'groupNum':3}", 3}, {"{'splitNum':6,'groupNum':3}", 2}, {"{'splitNum':6}", 1}};
    for (const auto &[json, count] : groups)
        EXPECT_EQ(PopRocksRule::createWithJson(object(json))->getGroupNum(), count);
    RefPtr<PopRocksRule> rocks = PopRocksRule::createWithJson(object("{'pos':[{'x':1,'y':2,'weight':0}]}"));
    // A listed weight of 0 is kept; a point that is not listed gets 5.
    EXPECT_EQ(rocks->getPointWeight(1, 2), 0);
    EXPECT_EQ(rocks->getPointWeight(2, 1), 5);
}
