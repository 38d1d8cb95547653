/*
 * Tests item kinds by placing them on a running board in code, since a start text is not how they
 * get there here: small items, pop rocks and monsters go in through changeItem, while marmots come
 * from their own key. The tests then drive them by direct calls or by a swap, and check states,
 * codes and goals after time has run. The first test needs no items on the board and looks just at
 * the fixed answers of create and of the code conversions.
 */
#include "Board/BoardFixture.h"

#include "App/ItemCodes.h"
#include "Blockers/Dormant/MonsterItem.h"
#include "Blockers/Dormant/NeverMade.h"
#include "Blockers/Dormant/PopRocksBombItem.h"
#include "Blockers/Dormant/PopRocksItem.h"
#include "Blockers/Dormant/SmallItem.h"
#include "Blockers/Dormant/SusliksItem.h"
#include "Board/LayerText.h"
#include "Level/WinConditionManager.h"
#include "Tiles/BaseTile.h"

TEST(Dormant, AnswersForKindsThatNothingMakes) {
    TestBoard game;
    EXPECT_EQ(DyeBucketItem::create(1), nullptr);
    EXPECT_EQ(RiverBelt::create(), nullptr);
    EXPECT_EQ(BeeItem::create(1), nullptr);
    EXPECT_EQ(SeaWater::create({}, 1, {}), nullptr);
    // Colours 1 and 6, the ends of the range, map to themselves; the values just outside it give
    // 0.
    const std::pair<int, int> colors[] = {{0, 0}, {1, 1}, {6, 6}, {7, 0}, {-1, 0}};
    for (const auto &[color, animation] : colors) EXPECT_EQ(DyeBucketItem::color2AnimationType(color), animation);
    // In both samples the last digit names the plain piece: 53 gives 3 and 96 gives 6.
    EXPECT_EQ(SmallItem::getMergerItemCode(53), 3);
    EXPECT_EQ(SmallItem::getMergerItemCode(96), 6);
}

TEST(Dormant, SmallItemsOfAMatchBecomeOnePiece) {
    TestBoard game;
    game.start("232/454/323");
    // The board starts without any 1, so the single 1 counted at the end must be the piece that
    // three items of code 51 were merged into.
    for (int x = 0; x < 3; ++x) game.board().changeItem(x, 1, SmallItem::create(51));
    game.board().tryToMatchPatternByPosition({1, 1});
    game.run(1);
    ASSERT_TRUE(game.settle());
    EXPECT_EQ(game.board().getItemNuminMap(1), 1) << game.rows();
    EXPECT_EQ(game.board().getOneTypeItemNuminMap(5), 0);
}

// A marmot appears once a move; the pieces that its holes hit stay.
TEST(Dormant, AMarmotLooksIn) {
    TestBoard game;
    game.refill = "2435";
    game.key("grass", layerText({{0, 1, 1}, {1, 2, 1}, {2, 2, 1}, {3, 2, 1}}));
    // A maxExist of 2 would leave room for another, so the final 0 comes from the limit of one a
    // move.
    game.key("susliks", R"({"maxDrop":5,"minExist":1,"maxExist":2,"midStep":1,"runOrder":[]})");
    game.start("1121/3314/4545");
    ASSERT_TRUE(game.swap({2, 0}, {2, 1}));
    ASSERT_TRUE(game.settle());
    EXPECT_EQ(game.rows().find('.'), std::string::npos);
    EXPECT_EQ(std::ranges::count(game.entered(), StatePostProcess), 2); // it appears, then no other does
    EXPECT_EQ(SusliksItem::onCreateSusliks(), 0);
}

TEST(Dormant, ABottleOfPopRocksBreaksIntoBombs) {
    TestBoard game;
    game.refill = "2435";
    game.key("popRocksRule", R"({"splitNum":6,"groupNum":3})");
    game.key("targets", R"([{"type":1,"code":561,"num":2}])");
    game.start("12345/23451/34512/45123/51234");
    auto *bottle = PopRocksItem::create(564);
    game.board().changeItem(2, 2, bottle);
    const auto paths = bottle->getJumpPos();
    // Six bombs in groups of three make two paths of three cells each.
    ASSERT_EQ(paths.size(), 2u);
    EXPECT_EQ(paths[0].size(), 3u);
    // Each hit lowers the code by one and returns a wait. The fourth finds the bottle at 561 and
    // returns 0. The raw pointer is last used here, before time runs and the bottle can leave the
    // board.
    for (int codeAfter : {563, 562, 561}) {
        EXPECT_GT(bottle->onShocked(nullptr), 0);
        EXPECT_EQ(bottle->getItemCode(), codeAfter);
    }
    EXPECT_EQ(bottle->onShocked(nullptr), 0);
    game.run(10);
    ASSERT_TRUE(game.settle());
    // The goal counts the bottle once, whatever number of bombs it threw.
    EXPECT_EQ(WinConditionManager::instance()->getTargets()[0].getNumber(), 1);
    for (Vec2 cell : WindowCells) EXPECT_EQ(dynamic_cast<PopRocksBombItem *>(game.board().getItem(cell)), nullptr);
    EXPECT_EQ(game.rows().find('.'), std::string::npos) << game.rows();
}

TEST(Dormant, AMonsterEatsItsColorUntilItIsKnockedOut) {
    TestBoard game;
    game.key("targets", R"([{"type":1,"code":11,"num":2}])");
    game.start("232/414/323");
    EXPECT_EQ(MonsterItem::create(17), nullptr);
    // Held by a RefPtr because the monster leaves the board at the end and is still asked for its
    // parent.
    const RefPtr<MonsterItem> monster = MonsterItem::create(11);
    game.board().changeItem(0, 0, monster);
    // The middle cell holds the one red piece, so the second monster finds nothing once the first
    // has claimed it.
    ASSERT_TRUE(monster->findItemTarget());
    EXPECT_FALSE(MonsterItem::create(11)->findItemTarget()); // claimed
    monster->setState(MonsterItem::GoesToTarget);
    monster->setState(MonsterItem::Eats);
    EXPECT_EQ(game.board().getItemNuminMap(1), 0);
    EXPECT_EQ(monster->getTile()->getItem(), monster.get());
    // One hit makes it dizzy, and two step ends bring it back to Stable. Two hits with no step end
    // between them knock it out, which is why the last two turns differ.
    const std::pair<bool, int> turns[] = {{true, MonsterItem::Dizzy},
                                          {false, MonsterItem::StillDizzy},
                                          {false, MonsterItem::Stable},
                                          {true, MonsterItem::Dizzy},
                                          {true, MonsterItem::Lost}};
    for (const auto &[hit, state] : turns) {
        hit ? monster->onShocked(nullptr) : monster->onStepEnd();
        EXPECT_EQ(monster->getState(), state);
    }
    game.run(1);
    EXPECT_EQ(monster->getParent(), nullptr);
    EXPECT_EQ(WinConditionManager::instance()->getTargets()[0].getNumber(), 1);
}
