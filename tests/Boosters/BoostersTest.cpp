/*
 * Plays boosters as a player would: a touch on the bar chooses one, a tap on a cell uses it, and
 * the tests then compare state, stock, moves left and the rows of the board. A targeted booster
 * takes the state from StateStable through StateSelectPower to StateUsePower, and its stock is
 * charged when the blow lands, not when it is chosen. Two long tests at the end do without the
 * level scene and drive a GamePowerBoard on a TestBoard, over the level files and over single
 * items. Stock lives in the UserModel singleton, so those two set it before each use.
 */
#include "Scene/LevelSceneFixture.h"

#include "App/ItemCodes.h"
#include "App/PowerModel.h"
#include "App/UserModel.h"
#include "Board/ItemPool.h"
#include "Boosters/BaseGamePower.h"
#include "Boosters/Enrol.h"
#include "Boosters/GamePowerBoard.h"
#include "Items/BaseItem.h"
#include "Items/LargeItem.h"
#include "Level/WinConditionManager.h"
#include "Scene/SceneEnrolment.h"
#include "Tiles/BaseBottomElement.h"

#include <algorithm>
#include <set>

namespace {

using Phase = TouchDispatcher::Phase;
constexpr int Spoon = BoosterBar::SpoonId, Bomb = BoosterBar::CrossBombId, Storm = BoosterBar::StormId,
              Glove = BoosterBar::GloveId, FiveMoves = BoosterBar::FiveMovesId;
constexpr auto Rows = "1121/3434/5656"; // the third and fourth of the first row make a match

// Boosters are enrolled and the power model is filled in the constructor, before a test calls
// open(). The helpers read the live scene and singletons each time, so they stay right after
// open() or replay() has built a new board.
struct Boosters : LevelScene {
    Boosters() {
        enrolBoosters();
        PowerModel::instance()->init();
    }
    // The cast is unchecked: the scene's power board must really be a GamePowerBoard.
    static GamePowerBoard &bar() { return *static_cast<GamePowerBoard *>(scene().getGamePowerBoard()); }
    static int moves() { return WinConditionManager::instance()->getRestStep(); }
    static std::string topRows() { return row(0, 4) + " " + row(1, 4); }
    // Row 0 is left out because the pieces that fall in change it first; a dot stands for an empty
    // cell, as in "3.34".
    static std::string lowRows() { return row(1, 4) + " " + row(2, 4); }
    static int stock(int id) { return UserModel::instance()->getPowerNum(id); }
    void tapBooster(int id) {
        // The middle of the tray in world coordinates, since the dispatcher is fed raw screen
        // touches here and not cells.
        const Vec2 place = bar().getGamePower(id)->convertToWorldSpace({PowerTray::Side / 2, PowerTray::Side / 2});
        for (Phase phase : {Phase::Began, Phase::Ended}) {
            Director::instance().touches().post(phase, 0, place);
            // One frame after each phase, so that the press is dealt with before the release
            // arrives.
            run(Frame);
        }
    }
};

} // namespace

// With the tap on {1, 1}, a 4, the spoon takes that one cell, the bomb takes row 1 and column 1,
// and the storm takes each 4 on the board. The three expected strings show just that: "3.34", then
// "...." above "5.56", then "3.3.".
TEST_F(Boosters, ClearWhatTheySayAndTakeNoMove) {
    const struct {
        int id;
        const char *after; // the second and third row, before anything falls in
    } rows[] = {{Spoon, "3.34 5656"}, {Bomb, ".... 5.56"}, {Storm, "3.3. 5656"}};
    for (const auto &[id, after] : rows) {
        SCOPED_TRACE(id);
        // A new board for each booster, so that one blow does not change the cells the next one is
        // measured on.
        open(Rows);
        const int owned = stock(id);
        tapBooster(id);
        ASSERT_EQ(state(), StateSelectPower);
        tap({1, 1});
        EXPECT_EQ(state(), StateUsePower);
        // The choice is already cleared at this point, although the blow has not landed and
        // nothing has been paid.
        EXPECT_EQ(bar().getChoosePowerID(), -1);
        // Waits at most three seconds for the first change in the lower rows and checks on each
        // frame before it that the stock is untouched. The loop stops on the very frame of the
        // blow, so the checks below see the holes before they are filled.
        for (float left = 3; left > 0 && lowRows() == "3434 5656"; left -= Frame) {
            EXPECT_EQ(stock(id), owned);
            run(Frame);
        }
        EXPECT_EQ(stock(id), owned - 1);
        EXPECT_EQ(lowRows(), after);
        ASSERT_TRUE(rest()) << "stuck in state " << state();
        // A booster is not a move: the level still has the 20 it started with.
        EXPECT_EQ(moves(), 20);
    }
}

// The second touch goes to the spoon's place whichever booster is chosen. While one is chosen, a
// touch on the bar puts it down and does not choose another, which is why the chosen id goes to -1
// and not to Spoon.
TEST_F(Boosters, PuttingOneDownCostsNothing) {
    open(Rows);
    for (int id : {Spoon, Bomb, Storm, Glove}) {
        SCOPED_TRACE(id);
        const int owned = stock(id);
        tapBooster(id);
        EXPECT_EQ(bar().getChoosePowerID(), id);
        tapBooster(Spoon); // any place of the bar
        EXPECT_EQ(bar().getChoosePowerID(), -1);
        EXPECT_EQ(state(), StateStable);
        EXPECT_EQ(stock(id), owned);
    }
    EXPECT_EQ(topRows(), "1121 3434");
}

// The glove needs two neighbouring cells. {3, 1} and {0, 1} lie three apart, so nothing is swapped
// or paid and {0, 1} becomes the new first cell; {1, 1} is next to it, and 3434 turns into 4334.
// That row holds no three alike, so the swap stays without a match.
TEST_F(Boosters, GloveSwapsWithoutAMatch) {
    open(Rows);
    tapBooster(Glove);
    tap({3, 1});
    tap({0, 1}); // too far: the first cell moves there
    EXPECT_EQ(state(), StateSelectPower);
    EXPECT_EQ(stock(Glove), 3);
    tap({1, 1});
    ASSERT_TRUE(rest());
    EXPECT_EQ(stock(Glove), 2);
    EXPECT_EQ(topRows(), "1121 4334");
    EXPECT_EQ(moves(), 20);
}

// The replay comes in StateUsePower, after the target is fixed but before the stock is charged.
// All four must still number 3 afterwards, so a blow that is cut short may not charge late either.
TEST_F(Boosters, WhoLeavesBeforeTheBlowPaysNothing) {
    for (int id : {Spoon, Bomb, Storm, Glove}) {
        SCOPED_TRACE(id);
        open(Rows);
        tapBooster(id);
        tap({1, 1});
        // The glove gets to StateUsePower with its second cell; the others need one.
        if (id == Glove) tap({0, 1});
        ASSERT_EQ(state(), StateUsePower);
        scene().replay();
        ASSERT_TRUE(rest());
        EXPECT_EQ(stock(id), 3);
    }
}

// The two extra touches put the glove down and choose it again. If {0, 1} were still remembered,
// the tap on {1, 1} would complete a swap; instead it counts as a first cell and the state stays
// StateSelectPower.
TEST_F(Boosters, GloveForgetsItsFirstCellWhenPutDown) {
    open(Rows);
    tapBooster(Glove);
    tap({0, 1});
    tapBooster(Glove);
    tapBooster(Glove);
    tap({1, 1}); // beside the old one
    EXPECT_EQ(state(), StateSelectPower);
    EXPECT_EQ(stock(Glove), 3);
    // The rows end at 2, so this tap falls below the board. It neither puts the glove down nor
    // loses {1, 1}, as the swap with {0, 1} right after it proves.
    tap({1, 3}); // no cell: it stays chosen
    EXPECT_EQ(bar().getChoosePowerID(), Glove);
    tap({0, 1});
    ASSERT_TRUE(rest());
    EXPECT_EQ(stock(Glove), 2);
    EXPECT_EQ(topRows(), "1121 4334");
}

// Three cases in a row: no stock and no shop leaves the state alone, no stock with a shop hands
// over the booster's id, and a temporary piece can be used though the real stock is 0.
TEST_F(Boosters, NothingHappensWithoutStock) {
    open(Rows);
    UserModel::instance()->setPowerNum(Spoon, 0);
    tapBooster(Spoon);
    EXPECT_EQ(state(), StateStable);
    int offered = 0;
    // The lambda holds a reference to the local variable, so the hook may only be called while
    // this test runs.
    sceneEnrolment().boosterShop = [&offered](int id) {
        offered = id;
        return Node::create();
    };
    tapBooster(Spoon);
    EXPECT_EQ(offered, Spoon);

    ASSERT_TRUE(bar().changeTmpPowerNum(Spoon, 1)); // a tutorial's gift
    tapBooster(Spoon);
    tap({3, 0});
    ASSERT_TRUE(rest());
    // The gift itself is used up, and the booster is not marked for recording, so the use does not
    // count as one from the player's own stock.
    EXPECT_EQ(bar().getGamePower(Spoon)->getTmpNum(), 0);
    EXPECT_FALSE(bar().getGamePower(Spoon)->getIsNeedRecord());
}

// There are 22 touches but only 20 take effect: the stock goes from 25 to 5 and the moves from 20
// to 20 + 20 * 5 = 120. The last two touches must change nothing and still leave the board able to
// rest.
TEST_F(Boosters, TwentyUsesALevel) {
    key("powers", R"([{"type": 6, "position": {"x": 0, "y": 0}}])");
    open(Rows);
    // More than the limit, so that it is the limit that stops the uses and not an empty stock.
    UserModel::instance()->setPowerNum(FiveMoves, 25);
    for (int i = 0; i < 22; ++i) {
        tapBooster(FiveMoves);
        ASSERT_TRUE(rest());
    }
    EXPECT_EQ(stock(FiveMoves), 5);
    EXPECT_EQ(moves(), 120);
}

// A free bomb touches neither the stock nor the count of uses. With the second list of powers it
// cannot be used, and the call has to return false so that the caller learns of it.
TEST_F(Boosters, FreeBombTakesNothing) {
    open(Rows);
    EXPECT_TRUE(scene().useFreeCrossPower({1, 1}));
    EXPECT_EQ(stock(Bomb), 3);
    EXPECT_EQ(bar().getGamePower(Bomb)->getUsePowerNum(), 0);
    ASSERT_TRUE(rest());

    key("powers", R"([{"type": 0, "position": {"x": 1, "y": 0}}])");
    open(Rows);
    EXPECT_FALSE(scene().useFreeCrossPower({1, 1})) << "the dead board must be told";
}

namespace {

// Adds what the help layer needs to be built: a font, 60 by 60 pictures under the names it loads,
// and two real data files.
struct BoosterHelp : Boosters {
    BoosterHelp() {
        useFont();
        for (const char *name :
             {"game/tutoralInfo.png", "game/btn_confirm.png", "GameUI/skipBonus/text_bg.png",
              "Tutorial/guide_avatar_board.png", "UI/Window/guide_bg.png", "UI/Window/guide_mask.png"})
            picture(name, 60, 60);
        for (const char *name : {"data/tutorial.json", "Power/spoon_jelly.json"}) {
            std::filesystem::create_directories((folder / "assets" / name).parent_path());
            // copy_file throws if the target exists, so each test needs an asset folder of its
            // own. The source path is relative to the working directory.
            std::filesystem::copy_file(std::string("art/") + name, folder / "assets" / name);
        }
    }
    static bool isOpen() { return scene().getPowerSelectingLayer() != nullptr; }
    void choose(int id) {
        tapBooster(id);
        run(0.5f); // it fades in
    }
};

} // namespace

// Help opens with the chosen booster and closes when it is put down or used. Both ways must bring
// the board's z order back, since it is raised while help is shown.
TEST_F(BoosterHelp, StaysUntilTheBoosterIsUsedOrPutDown) {
    open(Rows);
    const int z = board().getLocalZOrder();
    choose(Spoon);
    ASSERT_TRUE(isOpen());
    EXPECT_GT(board().getLocalZOrder(), z);
    for (Phase phase : {Phase::Began, Phase::Ended}) {
        // Posted by hand because tap() takes cells, and this place belongs to none.
        Director::instance().touches().post(phase, 0, {10, 1270}); // beside the board
        run(Frame);
    }
    EXPECT_FALSE(isOpen());
    EXPECT_EQ(state(), StateStable);
    EXPECT_EQ(stock(Spoon), 3);

    tapBooster(Spoon);
    // While the layer fades in, this tap neither uses the spoon nor closes the help; the same tap
    // half a second later does both.
    tap({1, 1}); // before it has faded in
    EXPECT_TRUE(isOpen()) << "too early puts nothing down";
    run(0.5f);
    tap({1, 1});
    EXPECT_FALSE(isOpen());
    EXPECT_EQ(board().getLocalZOrder(), z);
    ASSERT_TRUE(rest());
    EXPECT_EQ(stock(Spoon), 2);
}

// The level's own lesson is due after the first move. Opening and closing booster help before that
// must neither start it early nor use it up.
TEST_F(BoosterHelp, LeavesALaterLessonInPlace) {
    key("tutorial",
        R"({"generateTutorialOnStep": 1, "tutorialSteps": [{"popupWindow": {"type": 3, "content": "x"}}]})");
    open(Rows);
    choose(Spoon);
    ASSERT_TRUE(isOpen());
    tapBooster(Spoon); // puts it down
    ASSERT_FALSE(isOpen());
    EXPECT_FALSE(scene().getTutorialLayer());
    // Swapping the last two turns 1121 into 1112, three alike, so this counts as the first move.
    drag({3, 0}, {2, 0}); // a match
    run(1);
    EXPECT_TRUE(scene().getTutorialLayer());
}

// Every kind of item, and every floor, that the levels hold.
TEST(BoostersOnLevels, WorkOrRefuseAndCostNothing) {
    std::vector<std::string> files;
    for (const auto &entry : std::filesystem::directory_iterator("art/Level"))
        files.push_back(std::filesystem::absolute(entry.path()));
    // directory_iterator gives no fixed order; sorting makes it repeatable which level is the
    // first to show a kind.
    std::ranges::sort(files);
    std::set<std::pair<int, int>> tried; // booster, what lies there
    int used = 0, refused = 0;
    TestBoard game;
    PowerModel::instance()->init();
    if (UserModel::instance()->getUserID() == 0) UserModel::instance()->createNewUser();
    for (const std::string &file : files) {
        for (int id : {Spoon, Bomb, Storm}) {
            // A used booster changes the board, so the level is started again and searched for the
            // next untried kind. Each pass that sets found has added to tried, so the loop ends
            // once a whole board shows nothing new for this booster.
            for (bool found = true; found;) {
                found = false;
                ASSERT_TRUE(game.startFile(file)) << file;
                const RefPtr<GamePowerBoard> bar = GamePowerBoard::create();
                Director::instance().getRunningScene()->addChild(bar);
                for (Vec2 cell : WindowCells) {
                    const BaseItem *item = game.board().getItem(cell);
                    if (!item || game.state() != StateStable) continue;
                    // The key joins the item type, times 100, with the sum of the floor types
                    // beneath it, so the same item is tried again on another floor.
                    int kind = item->getType() * 100;
                    for (const auto *floor : game.board().getBottomElements(int(cell.x), int(cell.y), false))
                        kind += floor->getBottomElementType();
                    // insert reports false for a pair already tried, and the cell is skipped
                    // without touching the board.
                    if (!tried.insert({id, kind}).second) continue;
                    SCOPED_TRACE(file + ", booster " + std::to_string(id) + " on " +
                                 std::to_string(item->getItemCode()));
                    found = true;
                    UserModel::instance()->setPowerNum(id, 3);
                    const int moves = WinConditionManager::instance()->getRestStep();
                    bar->getPowerBoardController()->choosePower(id);
                    if (bar->usePower(id, cell, false, true)) {
                        ++used;
                        game.board().setUsedPower(true);
                        ASSERT_TRUE(game.settle()) << "stuck in state " << game.state();
                        EXPECT_EQ(UserModel::instance()->getPowerNum(id), 2);
                        // Not an equality: a blow may grant moves, but it may not cost any.
                        EXPECT_GE(WinConditionManager::instance()->getRestStep(), moves);
                        break; // on with a new board
                    }
                    ++refused;
                    // A refusal keeps the stock and leaves the booster chosen. It has to be put
                    // down before the next cell is tried, because the scan only goes on in
                    // StateStable.
                    EXPECT_EQ(UserModel::instance()->getPowerNum(id), 3);
                    EXPECT_EQ(game.state(), StateSelectPower);
                    bar->getPowerBoardController()->unChoosePower();
                    ASSERT_TRUE(game.settle());
                }
            }
        }
    }
    // Lower bounds, so that the test fails if the walk over the levels stops reaching enough
    // cases.
    EXPECT_GT(used, 60);
    EXPECT_GT(refused, 5);
}

// Alone among plain pieces, whatever the levels hold so far.
TEST(BoostersOnItems, EveryOneThatCanBeMade) {
    TestBoard game;
    game.refill = "123456";
    PowerModel::instance()->init();
    if (UserModel::instance()->getUserID() == 0) UserModel::instance()->createNewUser();
    std::set<int> tried; // types
    constexpr int LastCode = 13000;
    // Walks the codes upwards and tests the first one of each type that can be made.
    for (int code = 1; code <= LastCode; ++code) {
        const int type = itemCode2ItemType(code);
        if (type < 0 || tried.contains(type)) continue;
        for (int id : {Spoon, Bomb, Storm, Glove}) {
            SCOPED_TRACE("booster " + std::to_string(id) + " on " + std::to_string(code) + " of type " +
                         std::to_string(type));
            game.start("12345/34561/56123/12345/34561");
            const RefPtr<BaseItem> item = ItemPool::instance()->createItem(code);
            // Leaves before the type is noted, so a later code of the same type still gets its
            // chance. Large items are passed over, as the test replaces one cell only.
            if (!item || dynamic_cast<LargeItem *>(item.get())) break;
            tried.insert(type);
            // The middle of a five by five board, so the item has plain neighbours on all sides.
            game.board().changeItem(2, 2, item);
            const RefPtr<GamePowerBoard> bar = GamePowerBoard::create();
            Director::instance().getRunningScene()->addChild(bar);
            UserModel::instance()->setPowerNum(id, 3);
            bar->getPowerBoardController()->choosePower(id);
            bool used = bar->usePower(id, {2, 2}, false, true);
            // For the glove the first call only names the first cell, so its result is replaced by
            // that of the second, on the neighbour to the right.
            if (id == Glove) used = bar->usePower(id, {3, 2}, false, true);
            game.board().setUsedPower(used);
            if (!used) bar->getPowerBoardController()->unChoosePower();
            ASSERT_TRUE(game.settle()) << "stuck in state " << game.state();
            // Whether an item accepts a booster is left open; what is fixed is that a use costs
            // exactly one and a refusal nothing.
            EXPECT_EQ(UserModel::instance()->getPowerNum(id), used ? 2 : 3);
        }
    }
    EXPECT_GE(tried.size(), 30u);
}
