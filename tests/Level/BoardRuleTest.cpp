/*
 * The rules that a level sets for its board are tested here: portals, conveyor belts, treasures
 * under clay, tickets under wafer, preferred goals and cells, and the limits on magic. Most tests
 * load a small level written as JSON with single quotes and ask the model for the rule made from
 * it; some rules are parsed from an object directly. Bad input is expected to drop the rule or one
 * entry of it, while the level itself still loads. Several rules keep state between calls, so the
 * order of the checks within a test matters.
 */
#include "Level/LevelFixture.h"

#include "Level/ConveyorBeltRule.h"
#include "Level/MagicData.h"
#include "Level/PortalRule.h"
#include "Level/PreferDisposeRule.h"
#include "Level/TicketRule.h"
#include "Level/TreasureRule.h"

namespace {

class BoardRuleTest : public LevelTest {
protected:
    // A belt along the bottom row and the portals it needs.
    ConveyorBeltRule *belts(std::vector<CellValue> codes, const std::string &config, const std::string &more = "") {
        // The grid is 0 except for the given codes. The extra text comes last, so a second
        // 'transit' in it replaces the portal set here.
        EXPECT_TRUE(load("'transit':{'points':[['2,8','6,0']]},'conveyorBeltRule':{'beltCode':" +
                         layer(9, 9, 0, codes) + ",'config':[{'id':1," + config + "}]}" + more));
        return model().getConveyorBeltRule();
    }
};

constexpr Vec2 None(-1, -1);

} // namespace

TEST_F(BoardRuleTest, PortalsAreFoundBySideAndKind) {
    // The first door names its sides and is used for moves that are not drops. The second has none
    // and serves drops, in at side 3 and out at side 1.
    ASSERT_TRUE(load("'transit':{'door':[{'point':['1,1','5,5'],'direction':'2,4','color':0},"
                     "{'point':['2,3','6,0'],'color':3}]}"));
    const PortalRule &rule = *model().getPortalRule();
    EXPECT_EQ(rule.getPortalDatas()[0].getPortalDirections(), (std::vector<int>{4, 2}));
    EXPECT_EQ(rule.getPortalDatas()[0].getColor(), 1);
    // A lookup needs the right cell, side and kind of move together. If one of them doesn't fit,
    // the answer is None and the side is 0.
    const struct {
        Vec2 from;
        int side;
        bool drop;
        Vec2 to;
        int sideOut;
    } rows[] = {
        {{2, 3}, 3, true, {6, 0}, 1},  {{2, 3}, 1, true, None, 0}, {{2, 3}, 3, false, None, 0},
        {{1, 1}, 2, false, {5, 5}, 4}, {{1, 1}, 2, true, None, 0},
    };
    for (const auto &row : rows) {
        int side = 0;
        EXPECT_EQ(rule.getPortalOutPoint(row.from, row.side, side, row.drop), row.to);
        EXPECT_EQ(side, row.sideOut);
        if (row.to == None) continue;
        // The way back starts from the cell and side just found and has to lead to the entrance
        // and side of the row.
        EXPECT_EQ(rule.getPortalInPoint(row.to, row.sideOut, side, row.drop), row.from);
        EXPECT_EQ(side, row.side);
    }
    EXPECT_EQ(rule.getPortalDirection({1, 1}, true), 4);
    EXPECT_EQ(rule.getPortalDirection({5, 5}, false), 2);
    EXPECT_EQ(rule.getPortalDirection({5, 5}, true), 0);
    // The second pair lacks its exit. The level still loads, but it gets no portal rule at all, so
    // the complete first pair is dropped too.
    ASSERT_TRUE(load("'transit':{'points':[['2,3','6,0'],['2,3']]}"));
    EXPECT_EQ(model().getPortalRule(), nullptr);
}

TEST_F(BoardRuleTest, PortalsTurnRoundOnlyBetweenClosedEnds) {
    // The entrance is at {2, 3}, so the cell below it is {2, 4}. Edges have one row more than
    // cells, and edge row 4 lies between the cell rows 3 and 4.
    const std::string solidBelow = "'tile':" + layer(9, 9, 0, {{2, 4, 11}}),
                      wallBelow = "'horizontalGridEdges':" + layer(9, 10, 0, {{2, 4, 2}});
    // A portal may turn only if nothing can leave the entrance downward and nothing can come in at
    // the exit from above. A closed tile, a wall or a tree closes the lower end. An open row above
    // the exit or a spawn tile on it keeps the upper end open.
    const struct {
        std::string level;
        const char *exit;
        bool turns;
    } rows[] = {
        {solidBelow, "6,0", true},
        {wallBelow, "6,0", true},
        {"'items':" + layer(9, 9, 0, {{2, 4, 331}}), "6,0", true}, // a tree stands there
        {"'tile':" + layer(9, 9, 0, {{2, 4, 10}}), "6,0", false},  // pieces pass
        {solidBelow, "6,5", false},                                // pieces fall in from above
        {solidBelow + ",'ruleDefinitions':{'A':[]},'spawnTiles':[{'x':6,'y':0,'type':1,'rule':'A'}]", "6,0", false},
        {solidBelow + ",'flipY':1,'flipYMiddle':7", "6,0", true},
        {solidBelow + ",'flipY':1,'flipYMiddle':2", "6,0", false}, // there the entrance opens upwards
    };
    for (const auto &row : rows) {
        ASSERT_TRUE(load(row.level + ",'transit':{'points':[['2,3','" + row.exit + "']]}"));
        PortalRule &rule = *model().getPortalRule();
        // The points are copied before the swap, since the swap changes the data they are read
        // from.
        const Vec2 in = rule.getPortalDatas()[0].getInPoint(), out = rule.getPortalDatas()[0].getOutPoint();
        EXPECT_EQ(rule.swapPortalData(in, out), row.turns) << row.level;
        EXPECT_EQ(rule.getPortalDatas()[0].getInPoint(), row.turns ? out : in);
    }
}

TEST_F(BoardRuleTest, BeltsMustBeWhole) {
    // The codes number the cells of a belt in running order. The gap jumps from 102 to 104, and
    // the ring's last cell lies next to its first.
    const std::vector<CellValue> row = {{0, 8, 101}, {1, 8, 102}, {2, 8, 103}},
                                 ring = {{0, 7, 101}, {1, 7, 102}, {1, 8, 103}, {0, 8, 104}},
                                 gap = {{0, 8, 101}, {1, 8, 102}, {2, 8, 104}};
    // A step must be shorter than the belt: three cells allow 2 but not 3. A closed belt, type 1,
    // needs neighbouring ends but no portal, so the ring passes without one. The tile 10 under the
    // middle cell is enough to refuse the whole belt.
    const struct {
        std::vector<CellValue> codes;
        const char *config;
        std::string more;
        std::size_t count;
    } rows[] = {
        {row, "'type':0,'step_move':2", "", 1},
        {row, "'type':0,'step_move':3", "", 0},
        {row, "'type':0", "", 0},
        {row, "'type':2,'step_move':1", "", 0},
        {row, "'type':0,'step_move':1,'water':1", "", 0},
        {row, "'type':1,'step_move':1", "", 0}, // its ends don't meet
        {row, "'type':0,'step_move':1", ",'tile':" + layer(9, 9, 0, {{1, 8, 10}}), 0},
        {row, "'type':0,'step_move':1", ",'transit':0", 0}, // open belts need portals
        {ring, "'type':1,'step_move':1", ",'transit':0", 1},
        {gap, "'type':0,'step_move':1", "", 0},
    };
    // A refused belt leaves an empty list in a rule that still exists, which is why the result can
    // be used without a check for null.
    for (const auto &belt : rows)
        EXPECT_EQ(belts(belt.codes, belt.config, belt.more)->getConveyorBelts().size(), belt.count) << belt.config;
}

TEST_F(BoardRuleTest, OpenBeltsRunOnBehindAPortal) {
    // Three cells along the bottom, then two at the top right.
    ConveyorBeltRule &rule =
        *belts({{0, 8, 101}, {1, 8, 102}, {2, 8, 103}, {6, 0, 104}, {7, 0, 105}}, "'type':0,'step_move':2");
    ASSERT_EQ(rule.getConveyorBelts().size(), 1u);
    ConveyorBeltData &belt = *rule.getBeltDataByID(1);
    // Begin and end belong to a section, not to the whole belt, so {2, 8} ends the first and {6,
    // 0} begins the second. With a step of 2, {0, 8} gets just as far as {2, 8} and passes no
    // portal, while {1, 8} does. {7, 0} is last and goes round to the start.
    const struct {
        Vec2 cell;
        bool begins, ends, shortSection, nearPortal;
    } rows[] = {
        {{0, 8}, true, false, false, false}, {{1, 8}, false, false, false, true}, {{2, 8}, false, true, false, true},
        {{6, 0}, true, false, true, true},   {{7, 0}, false, true, true, true},   {{5, 5}, false, false, false, false},
    };
    for (const auto &row : rows) {
        EXPECT_EQ(belt.isBeginPoint(row.cell), row.begins) << row.cell.x;
        EXPECT_EQ(belt.isEndPoint(row.cell), row.ends) << row.cell.x;
        EXPECT_EQ(rule.isPointOnOpenBeltBeginPoint(row.cell), row.begins) << row.cell.x;
        EXPECT_EQ(rule.isPointOnOpenBeltEndPoint(row.cell), row.ends) << row.cell.x;
        EXPECT_EQ(belt.isTwoSectionPoint(row.cell), row.shortSection) << row.cell.x;
        EXPECT_EQ(rule.isPointReadyToPassBeltPortal(row.cell), row.nearPortal) << row.cell.x;
    }
    // The path lists the cells entered, not the one left: from {1, 8} to {2, 8} and through the
    // portal to {6, 0}. From the last cell it goes on at the first.
    EXPECT_EQ(belt.getItemStepMovePath({1, 8}, 102), (std::vector<Vec2>{{2, 8}, {6, 0}}));
    EXPECT_EQ(belt.getItemStepMovePath({7, 0}, 105), (std::vector<Vec2>{{0, 8}, {1, 8}}));
    // The code has to match the cell: {1, 8} carries 102, so asking with 103 gives no path.
    EXPECT_TRUE(belt.getItemStepMovePath({1, 8}, 103).empty());
    EXPECT_EQ(belt.getBeltDirectByBeltCode(103), Vec2(1, 0)); // straight on
    EXPECT_EQ(belt.getBeltCodeByTilePos(None), 0);

    // The view isn't handed to the belt; making it is enough for adjustAfterScroll to find its
    // offset, so it has to live until that call. Two rows of scrolling move the first cell from
    // row 8 to row 6, while its initial position stays.
    struct Window : BoardView {
        int getTileOffsetV() const override { return 2; }
    } window;
    belt.adjustAfterScroll();
    EXPECT_EQ(belt.getTilePosByBeltCode(101), Vec2(0, 6));
    EXPECT_EQ(belt.getInitTilePosByBeltCode(101), Vec2(0, 8));
}

TEST_F(BoardRuleTest, ClosedBeltsTurn) {
    ConveyorBeltRule &rule = *belts({{0, 7, 101}, {1, 7, 102}, {1, 8, 103}, {0, 8, 104}}, "'type':1,'step_move':3");
    const ConveyorBeltData &belt = rule.getConveyorBelts().at(0);
    EXPECT_EQ(belt.getItemStepMovePath({0, 8}, 104), (std::vector<Vec2>{{0, 7}, {1, 7}, {1, 8}}));
    // A step of 3 gives four values, one more than the cells passed on the way.
    EXPECT_EQ(belt.getItemStepMoveDirectChanges(102), (std::vector<int>{1, 1, 1, 1}));
    EXPECT_EQ(belt.getItemStepMoveDirectChanges(101), (std::vector<int>{0, 1, 1, 1}));
    // The belt comes down into {1, 8} and leaves it to the left. {0, 8} has the last code, but a
    // closed belt has no end.
    EXPECT_TRUE(belt.isTurnPoint({1, 8}));
    EXPECT_FALSE(belt.isEndPoint({0, 8}));
}

TEST_F(BoardRuleTest, TreasuresLieUnderClay) {
    // Unless told otherwise, clay covers the whole board, so the pieces have something to lie
    // under.
    const auto lay = [this](const std::string &pieces, const std::string &clay = layer(9, 9, 1)) {
        EXPECT_TRUE(load("'clay':" + clay + ",'treasure':[[" + pieces + "]]"));
        return model().getTreasureRule();
    };
    // The first digit of a range is the width, the second the height. 32 uses the same picture as
    // 23, turned by 90 degrees with its two scales exchanged. For type 4 the picture's index
    // decides how it lies: 21 stays as it is with index 1 but is turned with index 4.
    const struct {
        const char *piece;
        float scaleX, scaleY;
        bool turned;
    } looks[] = {
        {"{'range':23,'posX':1,'posY':4}", 0.5f, 0.375f, false},
        {"{'range':32,'posX':1,'posY':4}", 0.375f, 0.5f, true},
        {"{'range':12,'posX':1,'posY':4,'type':4,'pngIndex':1}", 1, 1, true},
        {"{'range':21,'posX':1,'posY':4,'type':4,'pngIndex':1}", 1, 1, false},
        {"{'range':21,'posX':1,'posY':4,'type':4,'pngIndex':4}", 0.2f, 0.2f, true},
        {"{'range':22,'posX':1,'posY':4,'type':5}", 0.4f, 0.4f, false},
    };
    for (const auto &look : looks) {
        const TreasureRuleData &piece = lay(look.piece)->getTreasureData().at(0);
        EXPECT_FLOAT_EQ(piece.getTreasureScaleX(), look.scaleX) << look.piece;
        EXPECT_FLOAT_EQ(piece.getTreasureScaleY(), look.scaleY) << look.piece;
        // The turn may go either way, so only its size is compared.
        EXPECT_EQ(std::abs(piece.getTreasureRotateAngle()), look.turned ? 90 : 0) << look.piece;
    }
    TreasureRule &rule = *lay("{'range':23,'posX':1,'posY':4},{'range':22,'posX':2,'posY':6}");
    // The middle is 1 + 2 / 2 = 2 across and 4 + 3 / 2 - 1 = 4.5 down. Positions on the board
    // count from below, so row 4.5 becomes 8 - 4.5 = 3.5 cells of 74, plus 50.
    EXPECT_EQ(rule.getTreasureData()[0].getTreasureMidTilePos(), Vec2(2, 4.5f));
    EXPECT_EQ(rule.getTreasureData()[0].getTreasureMidOrdPos(), Vec2(2 * 74 + 50, 3.5f * 74 + 50));
    EXPECT_EQ(rule.getTreasureMatrix().at(2, 6), 1); // both lie there: the first keeps it
    EXPECT_EQ(rule.getTreasureMatrix().at(3, 7), 2);
    // The matrix holds the pieces' numbers starting at 1, with 0 for none, and collecting a piece
    // by that number clears its cells.
    rule.collectTreasure(1);
    EXPECT_EQ(rule.getTreasureMatrix().at(1, 4), 0);
    EXPECT_EQ(lay("", layer(9, 9, 3)), nullptr);
}

TEST_F(BoardRuleTest, TicketsLieUnderWafer) {
    ASSERT_TRUE(
        load("'wafer':" + layer(9, 9, 2) + ",'ticket':" + layer(9, 9, 0, {{0, 0, 22}, {1, 1, 22}, {5, 2, 13}})));
    TicketRule &rule = *model().getTicketRule();
    // The second ticket would share cell {1, 1} with the first and is left out, so two of three
    // remain and the upright one moves to index 1.
    ASSERT_EQ(rule.getTicketData().size(), 2u);
    const TicketRuleData &upright = rule.getTicketData()[1];
    EXPECT_EQ(upright.getTicketRotateAngle(), 90);
    EXPECT_EQ(upright.getTicketMidTilePos(), Vec2(5.5f, 2.5f));
    // The middle tile {5.5, 2.5} loses half a cell here: 5.5 - 0.5 = 5 across and 8 - 2.5 - 0.5 =
    // 5 up. Treasures are placed without that half.
    EXPECT_EQ(upright.getTicketMidOrdPos(), Vec2(5 * 74 + 50, 5 * 74 + 50));
    EXPECT_EQ(rule.getTicketMatrix().at(1, 1), 1);
    // The ticket is one cell wide and three high from row 2, so {5, 4} is its lowest cell.
    EXPECT_TRUE(rule.checkIfHasFound(5, 4));
    rule.collectTicket(1);
    rule.collectWafer(3, 3);
    EXPECT_EQ(rule.getTicketMatrix().at(1, 1), 0);
    EXPECT_EQ(rule.getWaferMatrix().at(3, 3), 0);
    ASSERT_TRUE(load("'wafer':" + layer(9, 9, -1)));
    EXPECT_EQ(model().getTicketRule(), nullptr);
}

TEST_F(BoardRuleTest, PreferredCellsAreHandedOutUntilTheirHitsAreUsed) {
    // Row 1 is locked, row 2 empty and the rest holds items. The rule isn't given this view, so it
    // has to exist before the first question.
    struct Items : BoardView {
        Holds whatIsAt(Vec2 cell) const override {
            return cell.y == 1 ? Holds::LockedItem : cell.y == 2 ? Holds::Nothing : Holds::Item;
        }
    } items;
    const auto give = [&](PreferDisposeRule &rule, int wanted) {
        std::vector<Vec2> cells;
        // The last argument is a cell to leave out: {8, 8} is among the points and holds an item,
        // yet it is never handed out.
        rule.getPreferDisposePoint(cells, wanted, {8, 8});
        return cells;
    };
    const std::string points = "'points':[{'point':['0','0'],'hitNum':2},{'point':['0','1']},{'point':['0','2']},"
                               "{'point':['-1','-1']},{'point':['8','8']},{'point':['5','5']}]}";
    RefPtr<PreferDisposeRule> rule = PreferDisposeRule::createWithJson(object("{'targets':[{'code':1}]," + points));
    // Asking for nothing must not use up a hit: {0, 0} still has both of its hits for the next two
    // calls. {5, 5} names no number and is good for one.
    EXPECT_TRUE(give(*rule, 0).empty());
    EXPECT_EQ(give(*rule, 1), (std::vector<Vec2>{{0, 0}}));
    EXPECT_EQ(give(*rule, 9), (std::vector<Vec2>{{0, 0}, {5, 5}}));
    EXPECT_TRUE(give(*rule, 9).empty()); // only the locked one still waits
    // The same points without a target give nothing.
    RefPtr<PreferDisposeRule> aimless = PreferDisposeRule::createWithJson(object("{'targets':[]," + points));
    EXPECT_TRUE(give(*aimless, 9).empty());
}

TEST_F(BoardRuleTest, OnePreferredGoalOfEachGroupComesFirst) {
    RefPtr<PreferDisposeRule> rule = PreferDisposeRule::createWithJson(
        object("{'targets':[{'code':1},[{'code':2,'weight':1},{'code':3,'weight':3}],[]]}"));
    // The weights 1 and 3 add up to 4. A draw of 0.2 gives 0.8, inside the first weight, so code 2
    // is chosen; 0.3 gives 1.2 and chooses code 3. The empty group adds no goal, which leaves
    // three.
    const std::pair<double, std::vector<int>> draws[] = {{0.2, {0, 1, 3}}, {0.3, {0, 2, 2}}};
    for (const auto &[drawn, orders] : draws) {
        drawAlways(drawn);
        std::vector<TargetData> goals;
        rule->loadACombinationOfPreference(goals);
        ASSERT_EQ(goals.size(), 3u);
        for (std::size_t i = 0; i < 3; ++i) EXPECT_EQ(goals[i].getPreferDisposeOrder(), orders[i]) << drawn;
    }
}

TEST_F(BoardRuleTest, ReferenceTargetsCompareWhatIsLeft) {
    start("'targets':[{'code':1,'num':3}]");
    // Three pieces are left to collect, and that number stands on the left of the comparison: 3 <
    // 4 holds, 3 <= 2 doesn't.
    const std::pair<const char *, bool> rows[] = {
        {"= 3", true}, {"> 3", false}, {">= 3", true}, {"< 4", true}, {"<= 2", false}};
    for (const auto &[condition, holds] : rows) {
        ReferenceTargetData target;
        ASSERT_TRUE(target.parse(object(std::string("{'type':1,'code':1,'restNum':'") + condition + "'}")));
        EXPECT_EQ(target.isValid(), holds) << condition;
    }
    // A condition is an operator, a space and a number. ">3" lacks the space, and "> = 3" tears
    // the operator apart.
    for (const char *broken : {">3", "> = 3", "! 3", ""})
        EXPECT_FALSE(ReferenceTargetData().parse(object(std::string("{'restNum':'") + broken + "'}"))) << broken;
}

TEST_F(BoardRuleTest, MagicIsHeldBackByWhatLiesOnTheBoard) {
    EXPECT_EQ(MagicData::createWithJson(object("{'type':2}"))->getImpactMaxNum(), 1);
    EXPECT_EQ(MagicData::createWithJson(object("{'type':1}"))->getImpactMaxNum(), 0);
    MagicRestrainData restrain;
    // Before it has parsed anything, the restraint sets no limit, even on a full board.
    EXPECT_TRUE(restrain.canCastMagic(Matrix<int>(9, 9, 11)));
    ASSERT_TRUE(restrain.parse(object("{'items':{'10':'0.5'},'limit':3}")));
    EXPECT_TRUE(restrain.canCastMagic(Matrix<int>(5, 1, 16)));
    // Six cells of weight 0.5 make 3, and reaching the limit is already too much. Five cells could
    // make 2.5 at most.
    EXPECT_FALSE(restrain.canCastMagic(Matrix<int>(6, 1, 11)));
    // A weight must be a plain value; an object in its place makes the parsing fail.
    EXPECT_FALSE(restrain.parse(object("{'items':{'5':{}}}")));
}
