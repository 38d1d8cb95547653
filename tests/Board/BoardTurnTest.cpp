#include "Board/BoardFixture.h"

#include "Level/WinConditionManager.h"

using BoardTurn = BoardFixture;

TEST_F(BoardTurn, Rest) {
    start("121/212/1.2");
    EXPECT_EQ(rows(), "121/212/1.2");
}
TEST_F(BoardTurn, Swap) {
    start("1234/2121/3434");
    ASSERT_TRUE(swap({0,0},{0,1}));
    EXPECT_TRUE(settle());
    EXPECT_EQ(rows(), "121/212/1.2");
    for (int s : entered()) printf("%d ", s);
    printf("rest %d\n", WinConditionManager::instance()->getRestStep());
}
TEST_F(BoardTurn, Match) {
    refill="123456";
    start("1234/2121/1434/5656/4343");
    ASSERT_TRUE(swap({0,1},{1,1}));
    EXPECT_TRUE(settle());
    EXPECT_EQ(rows(), "121/212/1.2");
    for (int s : entered()) printf("%d ", s);
    printf("rest %d\n", WinConditionManager::instance()->getRestStep());
}
