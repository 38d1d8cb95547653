#include "Board/BoardFixture.h"

using BoardTurn = BoardFixture;

TEST_F(BoardTurn, SmallMatchClears) {
    start("121/212/1.2");
    EXPECT_EQ(rows(), "121/212/1.2");
}
