/*
 * Buys straight from the mall's model, without windows, and compares gold and goods before and
 * after. Price and goods must change hands together or not at all, even when the game dies
 * halfway. The fixture gives the player 2000 gold. buyGoods() is told the price by its caller,
 * while buyBundlingShop() works it out from the entry.
 */
#include "Store/Mall/MallModel.h"
#include "App/GameFixture.h"
#include "App/UserModel.h"
#include "Progress/Energy/EnergyModel.h"
#include "Progress/Enrol.h"

namespace {

struct Mall : GameTest {
    Mall() {
        enrolProgress();
        user().setHardCurrency(2000, true);
    }
    static UserModel &user() { return *UserModel::instance(); }
    static MallModel &mall() { return *MallModel::instance(); }
    static int gold() { return user().getHardCurrency(); }
};

} // namespace

// `price` is for all `count` pieces together: 2 potions cost 8, not 16. The rows share one purse
// and spend 1848 of the 2000 gold, so a new row has to fit in the rest.
TEST_F(Mall, GoodsReachThePlayerForThePriceThatIsAsked) {
    const struct {
        int shopId, count, price;
        std::function<int()> owned;
        int gain;
    } rows[] = {
        {15, 1, 900, [] { return user().getPowerNum(6); }, 1},
        {1, 2, 8, [] { return user().getPotionNum(2); }, 2},
        {25, 3, 900, [] { return user().getMapPowerNum(13); }, 3},
        {42, 1, 40, [] { return 0; }, 0}, // its buyer spins the wheel
    };
    for (const auto &row : rows) {
        const int before = row.owned(), goldBefore = gold();
        EXPECT_TRUE(mall().buyGoods(row.shopId, row.count, row.price, 24, 1)) << row.shopId;
        EXPECT_EQ(row.owned() - before, row.gain) << row.shopId;
        EXPECT_EQ(goldBefore - gold(), row.price) << row.shopId;
    }
}

TEST_F(Mall, RefusedPurchasesCostNothing) {
    // Among these are one gold more than the player has, an unknown entry and negative numbers:
    // subtracting a price of -900 would raise the gold to 2900.
    const int rows[][3] = {{15, 1, 2001}, {15, 0, 900}, {15, 1, 0}, {99, 1, 10}, {15, -1, 900}, {15, 1, -900}};
    for (const auto &[shopId, count, price] : rows) EXPECT_FALSE(mall().buyGoods(shopId, count, price, 24, 1));
    EXPECT_EQ(gold(), 2000);
    EXPECT_EQ(user().getPowerNum(6), 0);
}

TEST_F(Mall, SuddenDeathNeitherTakesThePriceAloneNorGivesTheGoodsForNothing) {
    const auto power = [] { return user().getPowerNum(6); };
    const auto energy = [] { return int(EnergyModel::getInstance()->getEnergy()); };
    const struct {
        std::function<void()> buy;
        std::function<int()> owned;
        int before, after, price;
    } rows[] = {
        {[] { mall().buyGoods(15, 1, 900, 24, 1); }, power, 0, 1, 900},
        {[] { mall().buyBundlingShop(35, 1, "", 0); }, power, 0, 1, 55},
        {[] { mall().buyGoods(40, 1, 900, 28, 0); }, energy, 3, 25, 900}, // energy has a file of its own
    };
    for (const auto &row : rows)
        dieAtEveryStep(
            [] {
                user().setHardCurrency(2000, true);
                EnergyModel::getInstance()->setEnergy(3);
                EnergyModel::getInstance()->setNextPointTime(StartTime + 180);
            },
            row.buy,
            [&row](bool whole) {
                // Gold decides whether the purchase counts as made, and the goods must agree. A
                // price taken alone leaves row.before where row.after is due, and goods for
                // nothing the reverse. A run that got through whole must have bought.
                const bool bought = gold() != 2000;
                EXPECT_TRUE(bought || !whole);
                EXPECT_EQ(gold(), bought ? 2000 - row.price : 2000);
                EXPECT_EQ(row.owned(), bought ? row.after : row.before);
            });
}

TEST_F(Mall, Energy) {
    EnergyModel *energy = EnergyModel::getInstance();
    // Energy must be below its maximum first, or it couldn't rise.
    energy->subtractEnergy(20);
    const float before = energy->getEnergy();
    EXPECT_TRUE(mall().buyGoods(40, 1, 900, 28, 0));
    EXPECT_GT(energy->getEnergy(), before);
    EXPECT_EQ(energy->getEnergy(), energy->getMaxEnergy()) << "never more than fits";
    // Exactly the price, so the last gold may be spent too.
    user().setHardCurrency(1500, true);
    EXPECT_TRUE(mall().buyGoods(41, 1, 1500, 28, 0));
    EXPECT_GE(energy->getInfiniteEndTime(), 2 * 3600);
}

TEST_F(Mall, LooksUpEntries) {
    EXPECT_EQ(mall().getGamePowerShopData(14)->getShopID(), 17);
    EXPECT_EQ(mall().getGamePowerShopData(5), nullptr);
    EXPECT_EQ(mall().getEnergyShopData(3), nullptr);
    EXPECT_EQ(mall().getFullEnergyShopData()->getShopID(), 2) << "the first of two";
    // Entries such as 25 and 40, which buyGoods() accepts, aren't in this list, so it can't be
    // used to check an id.
    EXPECT_EQ(mall().getShopIDs(), (std::vector{1, 2, 11, 12, 13, 14, 15, 16, 17}));
    EXPECT_EQ(mall().getShopBundlingDataByItemID(6)->getDiscountPrice(), 55);
    EXPECT_TRUE(mall().buyBundlingShop(35, 2, "", 0));
    EXPECT_EQ(gold(), 2000 - 2 * 55);
}
