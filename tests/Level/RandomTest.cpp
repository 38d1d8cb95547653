/*
 * Pins down the random table and everything that draws from it: element generators, spawn rules
 * and emitters. Exact numbers are compared, since a changed formula, rounding or draw order would
 * change the pieces of a seeded level. Most cases fix the draw with drawAlways() and then check on
 * which side of a weight border it falls, including a draw of exactly 1, which lies past the sum
 * of the weights.
 */
#include "Level/LevelFixture.h"

#include "Level/BoardElementGenerator.h"
#include "Level/EmitProbRule.h"
#include "Level/ItemSpawnRule.h"

#include <cmath>

namespace {

class RandomTest : public LevelTest {
protected:
    // This is the same singleton that drawAlways() sets up again, so whichever of the two ran last
    // decides the draws.
    RandomGenerator &table = *RandomGenerator::getInstance();
};

std::vector<int> codes(const std::vector<BoardElementData> &elements) {
    std::vector<int> result;
    for (const BoardElementData &element : elements) result.push_back(element.getCode());
    return result;
}

using Codes = std::vector<int>;

} // namespace

TEST_F(RandomTest, TableFollowsItsFormulaAndStartsAgainAtItsEnd) {
    table.init(1, 1000);
    // Seed 1 gives 1 * 214013 + 2531011 = 2745024. The next step gives 3357800067 modulo 2^32, and
    // its low 31 bits are 1210316419.
    const int first[] = {2745024, 1210316419, 415139642, 1736732949, 1256316804};
    for (const int value : first) EXPECT_EQ(table.getRand(), value);
    for (int i = 5; i < 1000; ++i) table.getRand();
    EXPECT_EQ(table.getRand(), first[0]);
    table.init(-5, 3);
    // Negative seeds follow the same formula: -5 * 214013 + 2531011 = 1460946.
    EXPECT_EQ(table.getRand(), 1460946);
}

TEST_F(RandomTest, PartsOfOneAreSinglePrecision) {
    table.init(1, 1000);
    EXPECT_EQ(table.getRandom01(), 2745024.f / 2147483648.f);
    EXPECT_EQ(table.getRandom01(), 1210316416.f / 2147483648.f); // of 1210316419: 24 bits are kept
    // Just below 2^31 a float moves in steps of 128. 2147483583 still rounds down to the last
    // float below 1, while 2147483584 lies halfway and rounds up to 1.
    drawAlways(2147483583 / 0x1p31);
    EXPECT_EQ(table.getRandom01(), std::nextafter(1.f, 0.f));
    drawAlways(2147483584 / 0x1p31);
    EXPECT_EQ(table.getRandom01(), 1.f);
    // A draw of 1 times 5 would point past the end, so the last index is expected; an array
    // without elements has no index and gives -1.
    EXPECT_EQ(table.randomArrayIndex(5), 4);
    EXPECT_EQ(table.randomArrayIndex(1), 0);
    EXPECT_EQ(table.randomArrayIndex(0), -1);
}

TEST_F(RandomTest, EmptyTableDrawsZero) {
    table.init(1, 0);
    EXPECT_EQ(table.getRand(), 0);
    EXPECT_EQ(table.randomArrayIndex(5), 0);
    EXPECT_EQ(table.randomArrayIndex(0), -1);
}

TEST_F(RandomTest, ElementsAreDrawnByWeight) {
    const BoardElementGenerator generator(
        list("[{'code':7,'weight':1,'num':2},'skipped',{'code':8,'weight':3,'num':1}]"));
    // The weights add up to 4: 0.2 * 4 = 0.8 lies under the first border at 1 and picks 7, 0.3 * 4
    // = 1.2 picks 8. Without a count one draw yields the entry's 'num' copies; with 3, draws are
    // repeated and cut to length.
    const struct {
        double drawn;
        Codes one, three;
    } rows[] = {
        {0.2, {7, 7}, {7, 7, 7}}, {0.3, {8}, {8, 8, 8}}, {1.0, {7, 7}, {7, 7, 7}}, // past all weights: the first
    };
    for (const auto &row : rows) {
        drawAlways(row.drawn);
        EXPECT_EQ(codes(generator.generateElements()), row.one) << row.drawn;
        EXPECT_EQ(codes(generator.generateElements(3)), row.three) << row.drawn;
    }
    EXPECT_EQ(codes(BoardElementGenerator(BoardElementData(1, 5, 0, 1)).generateElements()), Codes{5});
    EXPECT_TRUE(BoardElementGenerator().generateElements().empty());
    EXPECT_TRUE(BoardElementGenerator().generateElements(3).empty());
    // The exact cap is left open; what matters is that a huge count does not try to fill memory.
    EXPECT_LT(BoardElementGenerator(BoardElementData(1, 5, 1, 2147483647)).generateElements().size(), 1000u);
}

TEST_F(RandomTest, SpawnRulesDrawByWeightOrInTheirCycle) {
    // Plain codes run in their cycle whatever is drawn. With weights 10 and 10, 0.4999 * 20 =
    // 9.998 stays with 4, while 0.5 * 20 = 10 already belongs to 5. An entry of weight 0 is
    // skipped even at draw 0, unless no entry has weight.
    const struct {
        const char *rule;
        double drawn;
        Codes codes;
    } rows[] = {
        {"['1','2','3']", 0, {1, 2, 3, 1}},
        {"[{'code':1,'weight':0},{'code':2,'weight':5}]", 0, {2, 2}},
        {"[{'code':1,'weight':0},{'code':2,'weight':0}]", 0.5, {1}},
        {"[{'code':4,'weight':10},{'code':5,'weight':10}]", 0.4999, {4}},
        {"[{'code':4,'weight':10},{'code':5,'weight':10}]", 0.5, {5}},
        {"[{'code':4,'weight':10},{'code':5,'weight':10}]", 1.0, {4}},
        {"[{'code':70,'weight':1}]", 0, {70}}, // weighted seeds are left to the caller
        {"[]", 0, {9}},
    };
    for (const auto &row : rows) {
        drawAlways(row.drawn);
        ItemSpawnRule rule(list(row.rule));
        for (const int code : row.codes) EXPECT_EQ(rule.getGeneratedItemCode(), code) << row.rule;
    }
    drawAlways(0.5);
    EXPECT_EQ(ItemSpawnRule::getDefaultRule().getPossibleItemCodesWithType(0), 4);
    EXPECT_EQ(ItemSpawnRule::getDefaultRule().getPossibleItemCodesWithType(5), -1);
}

TEST_F(RandomTest, FixedSeedGivesTheSamePieces) {
    BoardPlayModel::fixSeed(42);
    Codes first, second;
    for (Codes *drawn : {&first, &second}) {
        // Each load starts the table from the fixed seed again; without that the second round
        // would go on where the first one stopped.
        ASSERT_TRUE(load());
        for (int i = 0; i < 30; ++i) drawn->push_back(model().getRandomItemForInitialization(0, 0));
    }
    BoardPlayModel::freeSeed();
    EXPECT_EQ(first, second);
    // 60 weights in all: the piece is the drawn part of 60, by tens.
    table.init(42, 1000);
    // The cast comes before the division, so both cut off: 0.34 * 60 = 20.4 becomes 20, then 2,
    // and the piece is 3.
    for (const int code : first) EXPECT_EQ(code, static_cast<int>(table.getRandom01() * 60.f) / 10 + 1);
}

TEST_F(RandomTest, EmittersWeighTheirCells) {
    EmitProbRule rule;
    rule.parse(list("[{'type':0,'code':200,'data':[{'w':0,'p':['0,0']},{'w':2,'p':['2,3']}]},"
                    "{'type':0,'code':31,'data':[{'w':1,'p':['9,0']}]},"
                    "{'type':0,'code':32,'data':[{'w':1,'p':['1,2,3']}]},"
                    "{'type':0,'code':200,'data':[{'w':0,'p':['1,1']}]}]"));
    const std::vector<Vec2> candidates = {{0, 0}, {1, 1}, {2, 3}};
    std::vector<Vec2> chosen;
    // (1, 1) is not in the first entry and gets weight 1. The later entry for the same type and
    // code, which would forbid it, does not count.
    ASSERT_TRUE(rule.tryToSelectPoints(0, 200, candidates, 5, chosen));
    EXPECT_EQ(chosen.size(), 2u); // (0, 0) is forbidden
    EXPECT_TRUE(rule.isInConfigPoints(0, 200, {0, 0}));
    EXPECT_FALSE(rule.isInConfigPoints(0, 200, {1, 1}));
    for (const int refused : {31, 32}) EXPECT_FALSE(rule.tryToSelectPoints(0, refused, candidates, 1, chosen));

    const std::pair<double, int> draws[] = {{0.33, 0}, {0.34, 1}, {1.0, 1}}; // weights 1 and 2 are left
    for (const auto &[drawn, expected] : draws) {
        drawAlways(drawn);
        // The call also takes forbidden cells out of the list, so each round needs a fresh copy,
        // and the index refers to the shortened list: 0 is (1, 1) and 1 is (2, 3). 0.33 * 3 = 0.99
        // stays below the border at 1, 0.34 * 3 = 1.02 passes it.
        std::vector<Vec2> left = candidates;
        int index = -1;
        ASSERT_TRUE(rule.tryToSelectOne(0, 200, left, index));
        EXPECT_EQ(index, expected) << drawn;
        EXPECT_EQ(left.size(), 2u);
    }
}
