/*
 * Feeds whole level texts to the model and checks what loading makes of them: defaults for absent
 * parts, refusal of broken layers, tolerance of faults elsewhere, and a fresh start for the next
 * level. allRules and allLayers supply fragments that plainLevel wraps into a level. askEverything
 * then makes the calls a board would make, even after a refused load, mostly to show that they
 * return at all. The last two tests repeat this with random damage and count the live objects over
 * many loads.
 */
#include "Level/LevelFixture.h"

#include "Level/AdjustManager.h"
#include "Level/BagRule.h"
#include "Level/BubbleRules.h"
#include "Level/ConveyorBeltRule.h"
#include "Level/GingerRule.h"
#include "Level/ItemRules.h"
#include "Level/PortalRule.h"
#include "Level/PreferDisposeRule.h"
#include "Level/SpecialItemDropRule.h"
#include "Level/SusliksRule.h"
#include "Level/TreasureRule.h"
#include "platform/base/Ref.h"

#include <random>

namespace {

class LevelFileTest : public LevelTest {};

// Reads of everything that a board would ask for.
void askEverything(BoardPlayModel &model) {
    // The calls below change state as they go: tries, adjustments, swaps and score. A test that
    // needs exact values afterwards must load the level again.
    WinConditionManager &win = *WinConditionManager::instance();
    win.init();
    int code = 0, extra = 0;
    std::vector<Vec2> cells;
    std::vector<TargetData> goals;
    // Runs from one cell before a 9 by 9 map to two past it, so the readers, Matrix::at included,
    // must cope with cells outside. The same numbers serve as steps, so negative steps occur too.
    for (int x = -1; x < 11; ++x)
        for (int y = -1; y < 11; ++y) {
            const Vec2 cell(static_cast<float>(x), static_cast<float>(y));
            model.isSpawnTile(x, y);
            model.isSpawnTileInHomeBoard(x, y);
            model.checkCanAddBoostItem(x, y);
            model.getRandomItemForInitialization(model.getItemCodes().at(x, y), y);
            // The comma keeps both calls under the one null check.
            if (auto *rule = model.getBagRule()) rule->tryToActivate(x, y, 0, x + 2, code), rule->getContents(327);
            if (auto *rule = model.getGingerRule()) rule->tryToActivate(x, y, y);
            if (auto *rule = model.getBubbleGumRule()) rule->tryToActivate(x, y, y, 0, code);
            if (auto *rule = model.getSpecialItemDropRule()) rule->tryToActivate(x, y, code, extra, y);
            if (auto *rule = model.getSusliksRule()) rule->getContents(x);
            if (auto *rule = model.getPortalRule()) rule->getPortalOutPoint(cell, 3, extra, true);
            if (auto *rule = model.getConveyorBeltRule()) {
                rule->isPointOnOpenBeltBeginPoint(cell);
                rule->isPointReadyToPassBeltPortal(cell);
                for (const ConveyorBeltData &belt : rule->getConveyorBelts()) {
                    belt.getItemStepMovePath(cell, belt.getBeltCodeByTilePos(cell));
                    belt.isTwoSectionPoint(cell);
                }
            }
        }
    if (auto *rule = model.getPortalRule()) rule->checkPortalDataValid();
    if (auto *rule = model.getPreferDisposeRule()) {
        rule->loadACombinationOfPreference(goals);
        rule->getPreferDisposePoint(cells, 3, {});
    }
    // These are values for the 'check' key of a monitor; allRules uses 'gs'. The rule pointers
    // above live only within their own if, so none is held while the level is adjusted.
    for (const char *point : {"gs", "sd", "se"})
        if (model.checkDynamicRules(point)) model.dynamicAdjustLevelInfo();
    model.getCurrentSpawnRule("Initialization")->getGeneratedItemCode();
    for (const TargetData &goal : model.getTargets()) win.matchTarget(goal.getType(), goal.getCode(), 3);
    win.addScore(static_cast<float>(model.getOneRestStepScore()));
    win.onOneSwapFinished();
    EXPECT_GE(win.getStarLevel(), 0);
    EXPECT_LE(win.getStarLevel(), 4);
    win.isLose();
    win.getCurrentGap();
    for (int i = 0; i < 3; ++i) model.onMovePointSucceed();
}

// Every rule there is, without layers of its own.
std::string allRules() {
    // A fragment without outer braces. Some parts lean on others: piggyBankRule and the first
    // spawn tile need the definition 'A', and the monitor needs the entry 'easy' under actions.
    // Tests below rely on flipYMiddle 5, on the 2 in the first moveRow pair, and on the goals of
    // 30 and 0.
    return "'version':3,'playMode':0,'flipY':1,'flipYMiddle':5"
           ",'targets':[{'type':1,'code':1,'num':30},{'type':5,'code':11103,'num':0}]"
           ",'ruleDefinitions':{'Initialization':[{'code':1,'weight':10},{'code':2,'weight':5,'stepProb':['0.5']}],"
           "'A':['1','0','70']},'spawnTiles':[{'x':0,'y':0,'rule':'A'},{'x':1,'y':0,'rule':'none'}]"
           ",'randomItems':{'7':['1','2']},'noReshufflePoints':['3,5'],'powers':[{'type':7,'position':{'x':2}}]"
           ",'disableEffects':{'four':true},'starScores':[100,120,150],'restStepScore':5"
           ",'monster':{'color':['11'],'maxDrop':3},'specialdrop':[{'dropPos':['3','0'],'probabilities':['1'],"
           "'codeOrder':['7'],'dropRule':[{'code':11101,'weight':1}]}]"
           ",'ginger':{'dropPosition':[['1','0']],'maxDrop':2,'maxExist':1,'minExist':1}"
           ",'susliks':{'runOrder':[['1','1']],'maxDrop':1,'definitions':{'0':{'contents':[{'code':2,'num':3}]}}}"
           ",'balloonTarget':[['1','2']],'BubbleGumItem':{'BasicConfig':{'maxDrop':1,'maxExist':3},"
           "'DropRule':{'B':[{'code':203,'weight':1}]},'DropPos':[{'x':2,'y':0,'rule':'B'}]}"
           ",'preferDisposeRule':{'targets':[[{'code':1,'weight':2},{'code':2}]],'points':[{'point':['1','1']}]}"
           ",'bagRule':{'maxDrop':5,'maxExist':2,'minExist':1,'dropPosition':[['5','0']],"
           "'dropItems':[{'code':327,'weight':1}],'definitions':{'327':{'num':2,'contents':[{'code':3,'weight':1}]}}}"
           ",'largeFlowerRule':{'boosterEmitRule':[{'emitPoint':[['1','2']],'referencePoint':[['3','4']]}]}"
           ",'piggyBankRule':{'possibility':1,'otherSpawnTilesRule':'A'},'crystal':{'colorOrder':['1']}"
           ",'transit':{'points':[['2,3','6,0']]},'popRocksRule':{'splitNum':7,'groupNum':3,'pos':[{'x':1,'y':2}]}"
           ",'emitProbRule':[{'code':200,'data':[{'w':1,'p':['1,1']}]}],'moveRow':['0,2','4,0']"
           ",'referencePos':[['0,0','2,8']],'referenceTargets':[{'type':1,'code':1,'restNum':'<= 3'}]"
           ",'monitors':{'rules':[{'condition':['rs >= 0'],'check':'gs','action':'easy'}]}"
           ",'actions':{'easy':{'version':9,'ginger':{'maxDrop':1},'crystal':{'changeStep':1}}}";
}

std::string allLayers() {
    // Shares no key with allRules, so the two can be joined with a comma. The horizontal edges
    // have ten rows for nine rows of cells, as they include the borders above and below.
    return "'items':" + layer(9, 9, 0, {{1, 1, 525}, {2, 2, 321}}) + ",'grass':" + layer(9, 9, 1) +
           ",'horizontalGridEdges':" + layer(9, 10, 0, {{2, 2, 2}}) +
           ",'conveyorBeltRule':{'beltCode':" + layer(9, 9, 0, {{0, 8, 101}, {1, 8, 102}, {2, 8, 103}}) +
           ",'config':[{'id':1,'type':0,'step_move':1}]}" + ",'clay':" + layer(9, 9, 1) +
           ",'treasure':[[{'range':23,'posX':1,'posY':4}]],'wafer':" + layer(9, 9, 2) +
           ",'ticket':" + layer(9, 9, 0, {{0, 0, 22}});
}

} // namespace

TEST_F(LevelFileTest, PlainLevelGetsItsDefaults) {
    ASSERT_TRUE(load());
    const Matrix<int> zeros(9, 9);
    EXPECT_EQ(model().getHorizontalGridEdges(), Matrix<int>(9, 10));
    EXPECT_EQ(model().getVerticalGridEdges(), Matrix<int>(10, 9));
    // These layers come back at full size and filled with zeros, while the four in the next loop
    // have no cells at all.
    for (const auto *layer : {&model().getJamCodes(), &model().getBigGiftBoxCodes(), &model().getBigTntBoxCodes(),
                              &model().getExplosiveMatrix(), &model().getRopeMatrix()})
        EXPECT_EQ(*layer, zeros);
    EXPECT_EQ(model().getFuseMatrix(), Matrix<std::uint8_t>(9, 9));
    for (const auto *layer : {&model().getChainMatrix(), &model().getCherryCoverMatrix(),
                              &model().getDropDirectionCodes(), &model().getDropPromptOrders()})
        EXPECT_TRUE(layer->empty());
    ASSERT_EQ(model().getCurrentSpawnTileDefinitions().size(), 9u);
    EXPECT_EQ(model().getCurrentSpawnTileDefinitions()[8].getRuleName(), "Initialization");
    ASSERT_EQ(model().getPowerConfigs().size(), 4u);
    EXPECT_EQ(model().getPowerConfigs()[3].powerID, 14);
    EXPECT_EQ(model().getPortalRule(), nullptr);
    // This rule exists even though the level does not name it, so a null check does not tell
    // whether a level has a piggy bank.
    EXPECT_NE(model().getPiggyBankRule(), nullptr);
}

TEST_F(LevelFileTest, BrokenFilesAreRefused) {
    std::string shortThirdRow = layer(9, 9, 0);
    // A layer is written row by row without spaces, so the last ',0]' closes the last row, which
    // is left with eight cells.
    shortThirdRow.replace(shortThirdRow.rfind(",0]"), 3, "]");
    // Keys given to plainLevel take the place of its own. The long first row is cut out of a text:
    // 900 digits, 899 commas and two brackets make the 1801 characters after the outer bracket,
    // and substr(1) takes that bracket off the eight rows that follow.
    const std::pair<const char *, std::string> rows[] = {
        {"empty", ""},
        {"cut short", plainLevel().substr(0, 150)},
        {"a list", "[" + plainLevel() + "]"},
        {"no tiles", "{'items':" + layer(9, 9, 0) + "}"},
        {"no items", "{'tile':" + layer(9, 9, 0) + "}"},
        {"tiles of another kind", plainLevel("'tile':{'a':1}")},
        {"8 columns", plainLevel("'tile':" + layer(8, 9, 0) + ",'items':" + layer(8, 9, 0))},
        {"8 rows", plainLevel("'tile':" + layer(9, 8, 0) + ",'items':" + layer(9, 8, 0))},
        {"a short row", plainLevel("'tile':" + shortThirdRow)},
        {"a long first row",
         plainLevel("'items':[" + layer(900, 1, 0).substr(1, 1801) + "," + layer(9, 8, 0).substr(1))},
        {"a list as a cell", plainLevel("'jam':" + layer(9, 9, 0).replace(2, 1, "[1]"))},
        {"items of another size", plainLevel("'items':" + layer(10, 9, 0))},
        {"edges of the map's size", plainLevel("'horizontalGridEdges':" + layer(9, 9, 0))},
        {"a short floor layer", plainLevel("'oil':" + shortThirdRow)},
        {"a short chain layer", plainLevel("'chain':" + shortThirdRow)},
        {"susliks without grass", plainLevel("'items':" + layer(9, 9, 0, {{3, 3, 526}}))},
        {"a suslik beside its grass",
         plainLevel("'items':" + layer(9, 9, 0, {{3, 3, 526}}) + ",'grass':" + layer(9, 9, 1, {{3, 3, 0}}))},
        {"susliks that run off the grass", plainLevel("'items':" + layer(9, 9, 0, {{3, 3, 526}}) + ",'grass':" +
                                                      layer(9, 9, 1) + ",'susliks':{'runOrder':[['20','-3']]}")},
    };
    for (const auto &[name, text] : rows) {
        EXPECT_FALSE(loadText(text)) << name;
        askEverything(model()); // what is left of it does no harm
    }
    EXPECT_FALSE(model().loadMap("Level/none.json"));
    // After all the refusals a good level must still load.
    EXPECT_TRUE(load());
}

TEST_F(LevelFileTest, FaultsBesideTheLayersGiveTheDefault) {
    // The two ends of the int range, where adding 1 or changing the sign would overflow.
    const std::string huge = "2147483647", far = "-2147483648";
    // Outside the layers of cells a fault costs its own entry and not the level, so each row must
    // load and fall back to the defaults.
    const std::string rows[] = {
        "'targets':5,'ruleDefinitions':[1],'spawnTiles':{},'powers':'x','disableEffects':1,'moveRow':{}",
        "'jelly':[[1]],'targets':[1,null,[]],'spawnTiles':[1,{'rule':'none'}],'powers':[{'position':{'x':4}}]",
        "'stepLimit':" + far + ",'restStepScore':" + huge + ",'targets':[{'num':" + huge + "},{'num':" + far + "}]",
        "'spawnTiles':[{'x':" + huge + ",'y':" + far + ",'rule':'A'}],'ruleDefinitions':{'A':[{'code':" + huge +
            ",'weight':" + huge + "},{'weight':" + huge + "}]}",
        "'transit':{'points':[['" + huge + "," + far + "','-5,99']]},'noBoostItemAddPoints':['" + huge + ",1']",
        "'transit':{'door':[{'point':['1,1','2,2'],'direction':'1,5'}]}",
        "'conveyorBeltRule':{'beltCode':" + layer(9, 9, 0) + ",'config':[{'id':" + huge + ",'type':1,'step_move':1}]}",
        "'bagRule':{'dropPosition':[['" + huge + "','0']],'maxDrop':" + huge + ",'midStep':" + far + "}",
        "'popRocksRule':{'splitNum':" + far + ",'groupNum':-1,'pos':[{'x':" + huge + ",'y':" + huge + "}]}",
        "'clay':" + layer(9, 9, 1) + ",'treasure':[[{'range':" + huge + ",'posX':-3,'posY':" + huge + "}]]",
        "'wafer':" + layer(9, 9, 1) + ",'ticket':" + layer(9, 9, -7, {{0, 0, 2147483647}}),
        "'monitors':{'rules':[{'condition':['broken'],'check':'gs'}]},'actions':{}",
    };
    for (const std::string &row : rows) {
        EXPECT_TRUE(load(row)) << row;
        EXPECT_EQ(model().getPowerConfigs()[0].powerID, 1) << row;
        // This covers the last row too, whose monitor has an unreadable condition and no action to
        // run.
        EXPECT_EQ(model().getAdjustManager(), nullptr) << row;
        askEverything(model());
    }
}

TEST_F(LevelFileTest, CellsAndSwitchesAreRead) {
    // The replace positions follow the chain text as it grows. The first cell is at 2, after two
    // brackets; '5' in quotes is two characters longer, which puts the second cell at 6, and 5.0
    // moves the third to 10.
    ASSERT_TRUE(load("'jam':" + layer(9, 9, 1) + ",'snow':" + layer(9, 9, 2) +
                     ",'tile':" + layer(9, 9, 0, {{2, 5, 21}}) +
                     ",'chain':" + layer(9, 9, 0).replace(2, 1, "'5'").replace(6, 1, "5.0").replace(10, 1, "'x'") +
                     ",'explosive':" + layer(9, 9, 0, {{3, 3, 3}, {4, 3, 3}, {4, 4, 3}, {0, 8, 1}}) +
                     ",'noReshufflePoints':['3,5','3,5,1','35'],'noBoostItemAddPoints':['1,2']" +
                     ",'disableEffects':{'four':true,'rect':true}" +
                     ",'powers':[{'type':7,'position':{'x':2,'y':0},'file':'a.json'}]"));
    EXPECT_EQ(model().getTileCodes().at(2, 5), 21);
    // With both layers given, jam wins and the type is 0; snow alone, loaded further down, gives
    // 1.
    EXPECT_EQ(model().getJamType(), 0);
    EXPECT_EQ(model().getJamCodes().at(0, 0), 1);
    // A number in quotes and one written as 5.0 both read as 5.
    EXPECT_EQ(model().getChainMatrix().at(0, 0), 5);
    EXPECT_EQ(model().getChainMatrix().at(1, 0), 5);
    // A fuse cell is a sum of bits for the neighbours that hold explosives: 8 for the right, 4 for
    // above, 1 and 2 for left and below. (4, 3) has one at its left and one below, hence 1 + 2,
    // and the lone cell (0, 8) gets 0.
    EXPECT_EQ(model().getFuseMatrix().at(3, 3), 8);
    EXPECT_EQ(model().getFuseMatrix().at(4, 3), 1 + 2);
    EXPECT_EQ(model().getFuseMatrix().at(4, 4), 4);
    EXPECT_EQ(model().getFuseMatrix().at(0, 8), 0);
    EXPECT_TRUE(model().isForbidReshufflePoint({3, 5}));
    // Of the three entries only '3,5' is a pair; the one with three numbers and the one without a
    // comma are dropped.
    EXPECT_EQ(model().getData().noReshufflePoints.size(), 1u);
    EXPECT_FALSE(model().checkCanAddBoostItem(1, 2));
    EXPECT_TRUE(model().getWhetherDisableEffect("four"));
    // The level sets rect to true as well, yet it does not count as disabled.
    EXPECT_FALSE(model().getWhetherDisableEffect("rect"));
    EXPECT_EQ(model().getPowerConfigs()[2].powerID, 7);

    ASSERT_TRUE(load("'snow':" + layer(9, 9, 2)));
    EXPECT_EQ(model().getJamType(), 1);
}

TEST_F(LevelFileTest, NothingOfTheLastLevelStaysButTheFlipRow) {
    ASSERT_TRUE(load(allRules() + "," + allLayers()));
    // Shows that the first load really set these values; otherwise their absence after the second
    // would prove nothing.
    ASSERT_NE(model().getTreasureRule(), nullptr);
    ASSERT_EQ(model().getMoveRow(), 2);
    model().setSelectedPowers({1});
    model().setCurLevel(7);
    // clay comes without treasure here, so a treasure rule could only be left from the first load.
    // In scrollDisposeItem the inner list is skipped and '5' is read as a number.
    ASSERT_TRUE(load("'playMode':4,'clay':" + layer(9, 9, 1) + ",'scrollDisposeItem':[[1],'5']"));
    EXPECT_EQ(model().getTreasureRule(), nullptr);
    EXPECT_EQ(model().getGingerRule(), nullptr);
    EXPECT_EQ(model().getMoveRow(), 0);
    EXPECT_EQ(model().getScrollDisposeItems(), std::vector<int>{5});
    EXPECT_TRUE(model().getReferencePos().empty());
    EXPECT_TRUE(model().getSelectedPowers().empty());
    EXPECT_EQ(model().getFlipYMiddle(), 5);
    // The level number set from outside survives a load as well, while the selected powers do not.
    EXPECT_EQ(model().getCurLevel(), 7);
    EXPECT_TRUE(model().loadMap(model().getCuMap())); // the same once more
}

// Changes single bytes, cuts pieces out and doubles others: every result loads or is refused, and can be
// asked anything.
TEST_F(LevelFileTest, SurvivesDamagedFiles) {
    const std::string whole = json(plainLevel(allRules() + "," + allLayers()));
    // The undamaged text must load, so that a later refusal is due to the damage.
    ASSERT_TRUE(loadText(whole));
    askEverything(model());
    const std::string pieces[] = {"-1", "99999999999", "null", "[]", "{}", "\"\"", "1e30", "true", "0.5"};
    // A fixed seed repeats the same damage from run to run, so a failure can be reproduced.
    std::mt19937 dice(20);
    int loaded = 0;
    for (int run = 0; run < 400; ++run) {
        std::string text = whole;
        // The draw is 0 to 2 and the loop counts down through 0, which makes one to three changes.
        for (int change = dice() % 3; change >= 0; --change) {
            const std::size_t at = dice() % text.size(), digit = text.find_first_of("0123456789", at);
            switch (dice() % 8) { // mostly values, so that the damage gets past the parser
            case 0: text[at] = static_cast<char>(32 + dice() % 95); break;
            case 1: text.erase(at, dice() % 20); break;
            case 2: text.insert(at, text.substr(dice() % text.size(), dice() % 40)); break;
            default:
                // Five of the eight draws end here. The piece replaces one digit and not the whole
                // number: 30 hit at its 3 by -1 becomes -10. With no digit from at onwards the
                // text stays as it is.
                if (digit != std::string::npos) text.replace(digit, 1, pieces[dice() % std::size(pieces)]);
            }
        }
        loaded += loadText(text);
        askEverything(model());
        // Frees what this round left in the pool, which would otherwise pile up over 400 levels.
        AutoreleasePool::drain();
    }
    // With fewer loads the damage would mostly stop at the parser, and the rules behind it would
    // hardly be tried.
    EXPECT_GT(loaded, 50);
}

TEST_F(LevelFileTest, LoadingAgainAndAgainLeavesNothingBehind) {
    writeSaved("level.json", json(plainLevel(allRules())));
    const std::string path = (folder / "saved" / "level.json").string();
    long alive = 0;
    for (int i = 0; i < 2000; ++i) {
        ASSERT_TRUE(model().loadMap(path));
        win().init();
        // allRules has a monitor for 'gs', so the rounds can cover the adjusted rules as well.
        if (model().checkDynamicRules("gs")) model().dynamicAdjustLevelInfo();
        // Meets the goal of 30 of code 1; the second goal has the number 0 and needs nothing.
        win().matchTarget(1, 1, 30);
        ASSERT_TRUE(win().isWin());
        AutoreleasePool::drain();
        // The base count is taken after the drain and not before round 10, so objects made once
        // and then kept do not matter. One object left behind per round would raise the final
        // count by 1989.
        if (i == 10) alive = Ref::alive();
    }
    EXPECT_EQ(Ref::alive(), alive);
}
