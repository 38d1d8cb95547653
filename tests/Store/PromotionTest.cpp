/*
 * Checks when gift packs and timed offers are on sale. The fixture loads the packs, sets level 14
 * and only then lets the ruler start, because below that level it offers nothing; tests therefore
 * begin with offer 6 already saved. Offers live in one saved text, which the tests read and
 * overwrite, and time is moved with the manual clock.
 */
#include "App/GameFixture.h"
#include "App/UserModel.h"
#include "Store/Purchases/PromotionModel.h"
#include "Store/Purchases/TimeLimitPromotionRuler.h"

namespace {

constexpr int Hour = 3600;

struct Promotions : GameTest {
    Promotions() {
        packs().parse();
        user().setCurrentLevel(14, 0);
        offers().prase();
    }
    static PromotionModel &packs() { return *PromotionModel::instance(); }
    static TimeLimitPromotionRuler &offers() { return *TimeLimitPromotionRuler::instance(); }
    static UserModel &user() { return *UserModel::instance(); }
    static std::string offered() {
        std::string ids;
        for (const PromotionData &offer : offers().getTimeLimitPromotions())
            ids += std::to_string(offer.getPromotionID()) + " ";
        return ids;
    }
    static std::string saved() { return UserDefaults::getText("TimeLimitPromotionStr"); }
};

} // namespace

TEST_F(Promotions, APackIsSoldOnce) {
    // The fixture has parsed once already; a second parse must not double the counts.
    packs().parse();
    const auto count = [](int type) { return packs().getPromotions(type).size(); };
    EXPECT_EQ(count(PromotionData::MallPack), 6u);
    EXPECT_EQ(count(PromotionData::OfferPack), 4u);
    const PromotionData *pack = packs().getPromotionDataByProductID("willowcrafts_giftpack_7999");
    EXPECT_EQ(pack->getAllItems().size(), 9u);
    packs().notifyServer(pack->getPromotionID());
    EXPECT_EQ(count(PromotionData::MallPack), 4u) << "two share its number";
    EXPECT_TRUE(packs().getPromotionDataByProductID("willowcrafts_giftpack_7999"));
    EXPECT_EQ(packs().getPromotionData(4)->getProductID(), "willowcrafts_giftpack_3999");
}

TEST_F(Promotions, OneOfferADay) {
    EXPECT_EQ(saved(), "6--2--willowcrafts_giftpack_0099--1700000000--1700043200");
    // Each wait adds to the clock of the row before. Offer 6 still stands at exactly 12 hours, is
    // gone a second later and returns 24 hours after its start. Once it is bought, 7 follows a day
    // later, and turning the clock back five days doesn't withdraw it. The last two buys use up
    // the four offer packs, so nothing more comes.
    const struct {
        double wait;
        bool buy;
        const char *offered;
    } steps[] = {
        {0, false, "6 "},
        {12 * Hour, false, "6 "},
        {1, false, ""},
        {12 * Hour - 2, false, ""},
        {1, false, "6 "},
        {0, true, ""},
        {24 * Hour - 1, false, ""},
        {1, false, "7 "},
        {-5 * 24 * Hour, false, "7 "},
        {0, true, ""},
        {24 * Hour, true, ""},
        {24 * Hour, true, ""},
        {48 * Hour, false, ""},
    };
    for (const auto &step : steps) {
        Clock::useManual(double(Clock::wallSeconds()) + step.wait);
        // at(0) throws without an offer, so a buying row also proves that there was one.
        if (step.buy) packs().notifyServer(offers().getTimeLimitPromotions().at(0).getPromotionID());
        EXPECT_EQ(offered(), step.offered) << &step - steps;
        EXPECT_EQ(packs().isTimeLimitPromotionButtonShow(), !offered().empty());
    }
}

TEST_F(Promotions, DamagedOffersAreDropped) {
    const auto record = [](int id, const char *product, int start) {
        return std::to_string(id) + "--2--willowcrafts_" + product + "--" + std::to_string(StartTime + start) + "--" +
               std::to_string(StartTime + start + 12 * Hour);
    };
    const std::string later = record(7, "giftpack_0299", -1), sooner = record(6, "giftpack_0099", -5);
    // Of five records two survive: "x--y" is malformed, "nothing" is no known product, and the
    // last one ended 12 hours ago.
    UserDefaults::setText("TimeLimitPromotionStr", later + " x--y " + record(8, "nothing", 0) + "  " + sooner + " " +
                                                       record(8, "giftpack_0699", -24 * Hour));
    EXPECT_EQ(offered(), "6 7 ");
    EXPECT_EQ(saved(), later + " " + sooner);
}

TEST_F(Promotions, LevelAndPopups) {
    UserDefaults::setText("TimeLimitPromotionStr", "");
    user().setCurrentLevel(13, 0);
    EXPECT_EQ(offered(), "");
    EXPECT_FALSE(offers().canPopWindow());
    user().setCurrentLevel(14, 0);
    int popped = 0;
    Dice::seed(1);
    // The window comes by chance, in about three of ten calls.
    for (int i = 0; i < 1000; ++i) popped += offers().canPopWindow();
    EXPECT_NEAR(popped, 300, 60);
    offers().onPopup();
    offers().onPopup();
    for (int i = 0; i < 100; ++i) EXPECT_FALSE(offers().canPopWindow());
}
