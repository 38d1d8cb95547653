/*
 * Checks what the play model answers once a level is loaded: which piece a seed turns into, which
 * spawn rule and spawn tile apply, how scrolling advances and how an adjustment changes the level.
 * The tests write only the keys they need on top of the plain level. Those that depend on goals or
 * dynamic rules use start(), which also sets up the win conditions; the others only load. Random
 * draws are pinned where a piece depends on them.
 */
#include "Level/LevelFixture.h"

#include "App/UserModel.h"
#include "App/Utils.h"
#include "Level/AdjustManager.h"

namespace {

class PlayModelTest : public LevelTest {};

// The tests only construct this board and never pass it to the model, so it has to stay in scope
// while the model is asked.
struct StandInBoard : BoardView {
    int getTileOffsetV() const override { return offset; }
    bool isBeforeFirstState() const override { return beforeStart; }
    int offset = 0;
    bool beforeStart = false;
};

// An empty list gives -1, which matches no expected step, instead of reading the front of an empty
// vector.
int firstX(const std::vector<Vec2> &steps) { return steps.empty() ? -1 : static_cast<int>(steps.front().x); }

} // namespace

TEST_F(PlayModelTest, SeedsBecomePieces) {
    const std::string rules = "'monster':{'color':['13']},'BubbleGumItem':{'BasicConfig':{}},"
                              "'BubbleNormalItem':{'BasicConfig':{},'DropRule':{'Initialization':"
                              "[{'code':224,'weight':1}]}}";
    // The answer 9 is expected wherever the rules lead to no piece. For seed 70 the entry 13 is
    // passed over although draw 0 would pick it first, and 4 gives 70 + 4 = 74; with 13 alone the
    // answer is 9. Row -8 still follows the rule, row -9 does not.
    const struct {
        std::string level;
        int seed, row, code;
    } rows[] = {
        {"'ruleDefinitions':{'Initialization':[{'code':13,'weight':1},{'code':4,'weight':1}]}", 70, 0, 74},
        {"'ruleDefinitions':{'Initialization':[{'code':13,'weight':1}]}", 70, 0, 9},
        {"'ruleDefinitions':{'Initialization':[{'code':53,'weight':1}]}", 90, 0, 93},
        {"'ruleDefinitions':{'Initialization':['5']}", 0, -8, 5},
        {"'ruleDefinitions':{'Initialization':['5']}", 0, -9, 9},
        {"'ruleDefinitions':{'Initialization':['5']}", 150, 0, 155},
        {"'ruleDefinitions':{'Initialization':['0']}", 0, 0, 9}, // asks itself
        {"'ruleDefinitions':{'Initialization':['150','510']}", 510, 0, 9},
        {"'ruleDefinitions':{'Initialization':[]}", 0, 0, 9},
        {"'version':1", 10, 0, 9},
        {"'version':1", 200, 0, 9},
        {"'version':1", 330, 0, 9},
        {rules, 10, 0, 13},
        {rules, 200, 0, 201},
        {rules, 220, 0, 224},
    };
    for (const auto &row : rows) {
        ASSERT_TRUE(load(row.level));
        // Loading starts the random table afresh, so the draw has to be pinned after it. Draw 0
        // picks the first entry that has weight and fits.
        drawAlways(0);
        EXPECT_EQ(model().getRandomItemForInitialization(row.seed, row.row), row.code) << row.level << " " << row.seed;
    }
}

TEST_F(PlayModelTest, SpawnRulesAreFoundByNameUntilTheWin) {
    start("'targets':[{'code':1,'num':1}],'ruleDefinitions':{'A':['1','2'],'SweetTimeRule':['3'],"
          "'Initialization':['4']}");
    EXPECT_EQ(model().getCurrentSpawnRule("A")->getGeneratedItemCode(), 1);
    EXPECT_EQ(model().getCurrentSpawnRule("A")->getGeneratedItemCode(), 2); // the cycle goes on
    EXPECT_EQ(model().getCurrentSpawnRule("none")->getGeneratedItemCode(), 4);
    // The only goal wants one piece of code 1, so this call wins the level. From here on a request
    // for "A" is answered by SweetTimeRule, hence the 3 below.
    win().matchTarget(1, 1, 1);
    EXPECT_EQ(model().getCurrentSpawnRule("A")->getGeneratedItemCode(), 3);
}

TEST_F(PlayModelTest, ItemsOfSpawnTilesAboveTheWindowEnterAtItsTop) {
    StandInBoard board;
    // The level lists no spawn tiles of its own. Row 0 spawns and row 1 does not, whether the
    // offset is 0 or 3, and a negative offset changes nothing for row 0; in mode 4 with offset 3
    // even row 0 gives nothing.
    const struct {
        int mode, offset, x, y;
        bool spawns;
    } rows[] = {{0, 0, 4, 0, true},  {0, 0, 4, 1, false}, {0, 3, 4, 0, true},
                {0, 3, 4, 1, false}, {4, 3, 4, 0, false}, {0, -2, 4, 0, true}};
    for (const auto &row : rows) {
        ASSERT_TRUE(load("'playMode':" + std::to_string(row.mode)));
        board.offset = row.offset;
        EXPECT_EQ(model().isSpawnTile(row.x, row.y), row.spawns) << row.mode << " " << row.offset;
    }
}

TEST_F(PlayModelTest, ScrollingGoesOnStepByStep) {
    const std::string steps = "'moveRow':['0,2','4,0','2,2','0,0','-1,0'],'scrollOrder':['1,0','2,0','3,0'],"
                              "'referencePos':[['0,0','1,1'],['5,0','2,8'],['1,1','2,2','3,3']],'referenceItem':"
                              "['5',{'code':6,'type':5}],'referenceTargets':[{'restNum':'>= 1'},{'restNum':'>=1'}]";
    ASSERT_TRUE(load(steps));
    EXPECT_EQ(model().getMoveRow(), 2);
    EXPECT_FALSE(model().isMoveHorizontal());
    EXPECT_EQ(model().getReferencePos().size(), 1u);
    EXPECT_EQ(model().getReferenceItem()[0].getCode(), 5);
    EXPECT_EQ(model().getReferenceItem()[1].getType(), 5);
    EXPECT_TRUE(model().getScrollTargetConditions().empty());
    // Three calls would be enough to reach '2,2' and '0,0' if they counted as steps. The move
    // stays at '4,0' instead, so a step needs exactly one part that is not zero.
    for (int i = 0; i < 3; ++i) {
        model().onMovePointSucceed();
        EXPECT_EQ(model().getMoveRow(), 4); // the last step stays
        EXPECT_TRUE(model().isMoveHorizontal());
    }
    EXPECT_TRUE(model().getScrollOrder().empty());

    ASSERT_TRUE(load(steps + ",'useTestBoard':true"));
    StandInBoard board;
    board.beforeStart = true;
    // With the test board before its first state, the first two calls only use up scrollOrder,
    // whose front goes from x = 1 to 2 and then 3, while the move stays '0,2'. The third call
    // empties the list and goes on to '4,0'.
    for (const int first : {2, 3}) { // as long as there are fewer positions than steps
        model().onMovePointSucceed();
        EXPECT_EQ(firstX(model().getScrollOrder()), first);
        EXPECT_EQ(model().getMoveRow(), 2);
    }
    model().onMovePointSucceed();
    EXPECT_TRUE(model().getScrollOrder().empty());
    EXPECT_TRUE(model().getReferencePos().empty());
    EXPECT_EQ(model().getMoveRow(), 4);
}

TEST_F(PlayModelTest, AdjustmentsReplacePartsOfTheLevel) {
    const std::string actions =
        "'actions':{'easy':{'version':7,'items':" + layer(9, 9, 3) +
        ",'ruleDefinitions':{'A':['6']},'spawnTiles':[{'x':5,'y':0,'rule':'A'}],'ginger':{'maxDrop':1},"
        "'crystal':null},'wide':{'items':" +
        layer(10, 9, 4) + "},'broken':{'items':[[1]]}}";
    const auto rule = [](const char *condition, const char *check, const char *action) {
        return std::string("{'condition':['") + condition + "'],'check':'" + check + "','action':'" + action + "'}";
    };
    // Two rules share the check point "gs" and the earlier one decides. With a retry count of 1
    // that is "easy"; with 0 its condition fails and "wide" gets its turn.
    const std::string level = "'crystal':{'changeStep':3},'monitors':{'rules':[" + rule("rs >= 1", "se", "none") + "," +
                              rule("retry > 0", "gs", "easy") + "," + rule("gap < 1", "gs", "wide") + "," +
                              rule("rs > 5", "sd", "broken") + "]}," + actions;
    // Listening starts before the level does, so the two events counted further down cover
    // everything from the load on.
    listen("EventUpdateDebugLabel");
    UserModel::instance()->setRetryNum(1);
    start(level);
    ASSERT_TRUE(model().checkDynamicRules("gs"));
    model().dynamicAdjustLevelInfo();
    EXPECT_EQ(model().getItemCodes().at(0, 0), 3);
    EXPECT_EQ(model().getCurrentSpawnTileDefinitions()[0].getX(), 5);
    EXPECT_EQ(model().getCurrentSpawnRule("A")->getGeneratedItemCode(), 6);
    EXPECT_NE(model().getGingerRule(), nullptr);
    EXPECT_NE(model().getCrystalRule(), nullptr); // null in the action: not given
    EXPECT_FALSE(model().checkDynamicRules("none"));
    EXPECT_NE(model().getActiveAdjustAction(), nullptr); // no such check point: all stays
    EXPECT_FALSE(model().checkDynamicRules("sd"));
    EXPECT_EQ(model().getActiveAdjustAction(), nullptr); // none holds
    EXPECT_EQ(events.size(), 2u);

    ASSERT_TRUE(load()); // the adjusted rules die with their level, once
    // Draining here carries out the pending releases inside this test, so a rule released twice
    // would fail at this point and not somewhere later.
    AutoreleasePool::drain();
    UserModel::instance()->setRetryNum(0);
    start(level);
    ASSERT_TRUE(model().checkDynamicRules("gs"));
    model().dynamicAdjustLevelInfo();
    EXPECT_EQ(model().getItemCodes(), Matrix<int>(9, 9)); // a layer of another size is left out
}

TEST_F(PlayModelTest, TheBoardsMarginFollowsTheLevel) {
    ASSERT_TRUE(load());
    EXPECT_EQ(getTileEdgePixel(), 50);
    // Both layers are repeated with 10 rows so that their sizes agree, and the repeated keys win
    // over the plain ones. The column count stays 9, so the row count alone takes the margin from
    // 50 to 14.
    ASSERT_TRUE(load("'tile':" + layer(9, 10, 0) + ",'items':" + layer(9, 10, 0)));
    EXPECT_EQ(getTileEdgePixel(), 14);
}
