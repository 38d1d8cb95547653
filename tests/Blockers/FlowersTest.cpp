#include "Board/BoardFixture.h"

#include "Blockers/Flowers/ChangingColorFlowerItem.h"
#include "Blockers/Flowers/PumpkinItem.h"
#include "Level/WinConditionManager.h"

namespace {

class Flowers : public BoardFixture {
protected:
    void wants(int code) { key("targets", R"([{"type":1,"num":2,"code":)" + std::to_string(code) + "}]"); }
    int left() const { return WinConditionManager::instance()->getTargets()[0].getNumber(); }
    template <class Item> Item *at(Vec2 cell) { return dynamic_cast<Item *>(board().getItem(cell)); }
};

} // namespace

TEST_F(Flowers, PotTakesThePiecesOfAMatchBesideIt) {
    wants(7001);
    start("21234/31(7003)34/12243");
    ASSERT_TRUE(swap({0, 2}, {1, 2}));
    ASSERT_TRUE(settle());
    EXPECT_EQ(left(), 1);
    EXPECT_FALSE(at<PumpkinItem>({2, 1})) << "its cell is free for what falls in";
}

TEST_F(Flowers, SpoonPoursHalfAPot) {
    wants(7001);
    start("12123/34(7005)34/12123");
    PumpkinItem *pot = at<PumpkinItem>({2, 1});
    EXPECT_EQ(pot->onPowerSpoonUse(nullptr), 0);
    EXPECT_EQ(pot->getPumpkinCurrentCandyNum(), 2);
    EXPECT_FLOAT_EQ(pot->onPowerSpoonUse(nullptr), 0.7f);
    EXPECT_EQ(pot->onPowerSpoonUse(nullptr), 0) << "it is full";
    run(1);
    EXPECT_FALSE(at<PumpkinItem>({2, 1}));
    EXPECT_EQ(left(), 1) << "every pot counts once, whatever fits in";
}

TEST_F(Flowers, PetalsTakeTheColourTheyWaitFor) {
    wants(1224);
    start("12123/34(1224)34/12123");
    ChangingColorFlowerItem *flower = at<ChangingColorFlowerItem>({2, 1});
    struct {
        int color, level;
    } const hits[] = {{5, 0}, {2, 1}, {2, 2}, {2, 2}, {1, 3}};
    for (const auto &[color, level] : hits) {
        flower->onHit(color);
        EXPECT_EQ(flower->getFlowerLevel(), level) << color;
    }
    EXPECT_FALSE(flower->haveWhitePetal(1));
    flower->onSpecialDisposed(nullptr); // whatever is left
    run(3);
    EXPECT_FALSE(at<ChangingColorFlowerItem>({2, 1}));
    EXPECT_EQ(left(), 1);
}

TEST_F(Flowers, OnlyColoursMakeAFlower) { EXPECT_EQ(ChangingColorFlowerItem::create(1170), nullptr); }
