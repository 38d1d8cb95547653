/*
 * Tests goods that expire, which are saved as text in the form type-id-expiry-count, separated by
 * spaces. `record` builds such an entry some hours after StartTime, `save` puts text in place and
 * `saved` reads back what the model left of it. The tests cover expiry, the order of spending,
 * notices on the map, and how rewards, boosters and potions draw on these goods.
 */
#include "Progress/LimitedPropertyModel.h"
#include "App/PowerModel.h"
#include "App/PropertyModel.h"
#include "App/UserModel.h"
#include "Engine/PopupMessage.h"
#include "FeatureFixture.h"
#include "Progress/Energy/EnergyModel.h"
#include "Scene/LevelSceneFixture.h"

namespace {

constexpr int Hour = 3600;

class LimitedGoods : public FeatureTest {
protected:
    UserModel *user() { return UserModel::instance(); }
    std::string saved() { return user()->getLimitedPropertySrc(); }
    void save(const std::string &text) { user()->setLimitedPropertySrc(text, true); }
    static std::string record(int type, int id, int hours, int count) {
        return LimitedPropertyModel::getLimitedPropertyString({type, id, count, StartTime + hours * Hour});
    }
    // Set after the base class has enrolled the features, since members are initialized after the
    // base constructor.
    LimitedPropertyModel *goods = LimitedPropertyModel::getInstance();
};

TEST_F(LimitedGoods, Expire) {
    Clock::useManual(85000);
    save("4-11-90000-3 3-1-80000-5");
    EXPECT_EQ(goods->getLimitedPropertyNum(3, 1), 0);
    EXPECT_EQ(saved(), "4-11-90000-3");
    // Too few fields, a count of 0, a letter and a field too many are dropped, and the double
    // space does no harm. Reading the goods also rewrites the saved text.
    save("4-11-90000-3 4-11-90000 4-11-90000-0 4-11-90000-x 4-11-90000-1-1  4-12-90001-2");
    EXPECT_EQ(goods->getAllLimitedPropertyData().size(), 2u);
    EXPECT_EQ(saved(), "4-11-90000-3 4-12-90001-2");
}

TEST_F(LevelScene, GoodsDoNotExpireWhileALevelRuns) {
    open("1121/3434/5656");
    UserModel::instance()->setLimitedPropertySrc("3-1-80000-5", true);
    const auto count = [] { return LimitedPropertyModel::getInstance()->getLimitedPropertyNum(3, 1); };
    EXPECT_EQ(count(), 5);
    // The goods had expired all along; leaving the level is what lets them go, without any change
    // of the clock.
    Director::instance().runScene(Scene::create());
    Director::instance().step(0);
    EXPECT_EQ(count(), 0);
}

TEST_F(LimitedGoods, AreSpentInTheOrderOfTheirComing) {
    save(record(4, 11, 9, 2) + " " + record(4, 11, 1, 2));
    int count = 3;
    // Two come from the first entry and one from the second, although the second expires sooner.
    // `count` comes back as what is still missing.
    EXPECT_TRUE(goods->useLimitedProperty(4, 11, count));
    EXPECT_EQ(count, 0);
    EXPECT_EQ(saved(), record(4, 11, 1, 1));
    count = 5;
    // Only one is left: it is taken even though the call fails, and 5 becomes 4.
    EXPECT_FALSE(goods->useLimitedProperty(4, 11, count));
    EXPECT_EQ(count, 4);
    EXPECT_EQ(saved(), "");
    EXPECT_FALSE(goods->useLimitedProperty(4, 11, count));
    EXPECT_EQ(count, 4);
}

TEST_F(LimitedGoods, AreAnnouncedOnTheMapOnceInTwoSeconds) {
    bool mapOpen = false;
    sceneEnrolment().isMapOpen = [&] { return mapOpen; };
    const auto toasts = [this] {
        return std::ranges::count_if(scene->getChildren(),
                                     [](const auto &node) { return dynamic_cast<PopupMessage *>(node.get()); });
    };
    goods->addLimitedProperty(4, 11, 1, 1);
    EXPECT_EQ(toasts(), 0);
    mapOpen = true;
    goods->addLimitedProperty(4, 11, 1, 0);
    EXPECT_EQ(toasts(), 0);
    goods->addLimitedProperty(4, 11, 1, 1);
    Clock::advance(1.9);
    // 1.9 seconds after the last notice none is shown, even for another item; at 2 seconds the
    // next one comes.
    goods->addLimitedProperty(4, 12, 1, 1);
    EXPECT_EQ(toasts(), 1);
    Clock::advance(0.1);
    goods->addLimitedProperty(4, 12, 1, 1);
    EXPECT_EQ(toasts(), 2);
}

TEST_F(LimitedGoods, SortedByExpiry) {
    save(record(4, 11, 9, 1) + " " + record(4, 12, 1, 1) + " " + record(4, 11, 2, 1));
    const auto found = goods->getLimitedPropertyData(4, 11);
    ASSERT_EQ(found.size(), 2u);
    // Reading sorts by expiry, unlike spending, which follows the saved order. The item with ID 12
    // is left out.
    EXPECT_LT(found[0].getValidTime(), found[1].getValidTime());
}

TEST_F(LimitedGoods, RewardsAreCredited) {
    struct Case {
        PropertyData reward;
        std::string limited;
        std::function<int()> count;
        int gained;
    };
    // A reward is type, ID, count and hours. With hours, types 4 and 11 become expiring goods;
    // with 0 they add to the plain count. Type 12 is saved with a count of 1 whatever its own
    // count, and with 0 hours gives nothing. Potions ignore the hours.
    const Case cases[] = {
        {{4, 13, 2, 24}, record(4, 13, 24, 2), [this] { return user()->getPowerNum(3); }, 0},
        {{4, 13, 2, 0}, "", [this] { return user()->getPowerNum(3); }, 2},
        {{4, 18, 2, 24}, "", [this] { return user()->getPowerNum(3); }, 0},
        {{11, 4, 2, 1}, record(11, 4, 1, 2), [this] { return user()->getMapPowerNum(9); }, 0},
        {{11, 4, 2, 0}, "", [this] { return user()->getMapPowerNum(9); }, 2},
        {{12, 4, 5, 48}, record(12, 4, 48, 1), [this] { return user()->getMapPowerNum(9); }, 0},
        {{12, 4, 5, 0}, "", [this] { return user()->getMapPowerNum(9); }, 0},
        {{1, 0, 30, 0}, "", [this] { return user()->getHardCurrency(); }, 30},
        {{2, 0, 30, 0}, "", [this] { return user()->getSoftCurrency(); }, 30},
        {{3, 2, 4, 9}, "", [this] { return user()->getPotionNum(2); }, 4},
        {{5, 2, 4, 0}, "", [] { return EnergyModel::getInstance()->getInfiniteEndTime(); }, 0},
    };
    for (const auto &[reward, limited, count, gained] : cases) {
        save("");
        const int before = count();
        PropertyModel::instance()->addReward(reward);
        EXPECT_EQ(saved(), limited) << reward.getType() << " " << reward.getID();
        EXPECT_EQ(count() - before, gained) << reward.getType() << " " << reward.getID();
    }
}

TEST_F(LimitedGoods, GoBeforeSavedBoosters) {
    save(record(4, 11, 1, 1));
    user()->setPowerNum(1, 0);
    // One expiring and no saved booster can't pay for two, and the failed call must leave the
    // expiring one in place.
    EXPECT_FALSE(user()->usePower(1, 2));
    EXPECT_EQ(saved(), record(4, 11, 1, 1));
    user()->setPowerNum(1, 5);
    EXPECT_EQ(user()->getPowerNumIncludeLimited(1), 6);
    // The expiring one goes first and one of the five saved makes up the rest, which leaves 4.
    EXPECT_TRUE(user()->usePower(1, 2));
    EXPECT_EQ(user()->getPowerNum(1), 4);
    EXPECT_EQ(saved(), "");
}

TEST_F(LimitedGoods, AnUnlimitedBoosterCostsNothing) {
    save(record(12, 4, 1, 1) + " " + record(11, 4, 1, 1));
    // Three plain ones, one that expires and one for the unlimited entry make 5. While the entry
    // lasts, use takes nothing from them.
    EXPECT_EQ(user()->getMapPowerNumIncludeLimited(9), 5);
    EXPECT_TRUE(user()->useMapPower(9, 1));
    EXPECT_EQ(user()->getMapPowerNumIncludeLimited(9), 5);
    // Both entries are gone a second past the hour, so only the three plain ones remain: four are
    // refused, three accepted.
    Clock::advance(Hour + 1);
    EXPECT_FALSE(user()->useMapPower(9, 4));
    EXPECT_TRUE(user()->useMapPower(9, 3));
}

TEST_F(LimitedGoods, PotionsBecomeEnergy) {
    EnergyModel *energy = EnergyModel::getInstance();
    const int expiry = StartTime + 2 * Hour;
    save(record(3, 1, 1, 3) + " " + record(3, 1, 2, 2));
    user()->setPotionNum(1, 9);
    energy->setEnergy(3);
    // A whole point's wait, so that no part of a point adds to the energy compared below.
    energy->setNextPointTime(StartTime + 180);
    // With an expiry given, only the goods of that very time count, neither the three that expire
    // earlier nor the nine saved potions. The refusal takes none of them.
    EXPECT_FALSE(user()->usePotion(1, 3, expiry)) << "only two expire then";
    EXPECT_EQ(goods->getLimitedPropertyNum(3, 1), 5);
    EXPECT_TRUE(user()->usePotion(1, 2, expiry));
    EXPECT_EQ(saved(), record(3, 1, 1, 3));
    EXPECT_EQ(energy->getEnergy(), 5);
    // Without an expiry the three remaining go first, then one of the nine saved; four potions
    // raise energy from 5 to 9.
    EXPECT_TRUE(user()->usePotion(1, 4));
    EXPECT_EQ(user()->getPotionNum(1), 8);
    EXPECT_EQ(energy->getEnergy(), 9);
}

} // namespace
