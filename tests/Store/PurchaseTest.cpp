#include "App/AppDelegate.h"
#include "App/BuildSettings.h"
#include "App/GameFixture.h"
#include "App/PowerModel.h"
#include "App/UserModel.h"
#include "Level/WinConditionManager.h"
#include "Progress/Energy/EnergyModel.h"
#include "Progress/Enrol.h"
#include "Store/Enrol.h"
#include "Store/MaskLayer.h"
#include "Store/Purchases/InAppPurchaseModel.h"
#include "Store/Purchases/PromotionModel.h"
#include "Store/Purchases/RemoveAdModel.h"
#include "WorldMap/MapEnrolment.h"
#include "platform/scene/Layer.h"

#include <algorithm>

namespace {

constexpr char Gold[] = "willowcrafts_0799", Pack[] = "willowcrafts_giftpack_0999",
               NoAds[] = "willowcrafts_removeads_0199";
constexpr int PackGold = 5000, PackHours = 2;

struct Purchases : GameTest {
    Purchases() {
        enrolProgress();
        enrolStore();
        host->setCallback(&AppDelegate::onHostAction);
        host->pass(0);
        host->answer("getNetworkStatus", "1");
        begin();
    }
    // The app starts; what a save holds is there.
    static void begin() {
        // Also run after forgetModels() and after a simulated death, so it must work on whatever
        // state the save holds.
        PowerModel::instance()->init();
        PromotionModel::instance()->parse();
        model().init();
        RemoveAdModel::instance()->init();
        director().runScene(Scene::create());
        director().step(0);
    }
    static InAppPurchaseModel &model() { return *InAppPurchaseModel::instance(); }
    static UserModel &user() { return *UserModel::instance(); }
    static Director &director() { return Director::instance(); }
    static bool isWaiting() { return director().getRunningScene()->getChildByTag(MaskLayer::Tag) != nullptr; }
    void buy(const char *product, const std::string &ending) {
        // The answer is scripted before the ask, so that the host already knows it when
        // startPurchase arrives.
        host->answer("startPurchase", ending);
        model().androidPurchaseGiftPackage(product);
    }
    void run(double seconds) {
        // Time goes in tenths of a second, so timers in the host and in the scene take turns as
        // they would in frames. With 0 seconds nothing runs at all.
        for (double passed = 0; passed < seconds; passed += 0.1) {
            Clock::advance(0.1);
            host->pass(0.1);
            director().step(0.1f);
        }
    }
    // Since the last ask; all other calls are forgotten too.
    long countCalls(const char *method) {
        return std::ranges::count(host->takeCalls(), method, &StandInHost::Call::method);
    }
    // Reports a payment as the host does, without asking first, and returns the gold gained. A
    // result of 0 doesn't mean refusal for goods other than gold: removing the ads also returns 0.
    static int paid(const std::string &product) {
        const int before = user().getHardCurrency();
        model().androidPurchaseComplete(R"({"state":10000,"productId":")" + product + "\"}");
        return user().getHardCurrency() - before;
    }
};

} // namespace

TEST_F(Purchases, EachAnswerOfTheHost) {
    // The waits are upper limits: the mask must be up right after the ask and gone once that time
    // has run. With 0 it never appears. "pending" lets the game go on within 11 seconds and still
    // pays during the 40 that follow; "twice" pays 5000, not 10000.
    const struct {
        const char *ending;
        int delivered;
        double waits; // seconds until the game goes on
    } rows[] = {
        {"paid", 1, 0.5},   {"cancelled", 0, 0.5}, {"failed", 0, 0.5}, {"offline", 0, 0},     {"missing", 0, 0},
        {"pending", 1, 11}, {"never", 0, 11},      {"twice", 1, 0.5},  {"corrected", 1, 0.5}, {"restart", 0, 11},
    };
    for (const auto &[ending, delivered, waits] : rows) {
        SCOPED_TRACE(ending);
        const int before = user().getHardCurrency();
        buy(Gold, ending);
        EXPECT_EQ(isWaiting(), waits > 0);
        EXPECT_EQ(director().isPaused(), waits > 0);
        run(waits);
        EXPECT_FALSE(isWaiting());
        EXPECT_FALSE(director().isPaused());
        run(40);
        EXPECT_EQ(user().getHardCurrency() - before, delivered * 5000);
    }
    // The "restart" row gave nothing in its own session. Its payment arrives only after a new
    // start, so the open ask must have been saved.
    forgetModels();
    begin();
    const int before = user().getHardCurrency();
    run(2);
    EXPECT_EQ(user().getHardCurrency() - before, 5000) << "paid, but told only after the restart";
}

TEST_F(Purchases, OnlyWhatWasAskedCounts) {
    EXPECT_EQ(paid(Gold), 0);
    buy(Gold, "never");
    // A wrong product, one with a trailing space and a broken answer all leave the ask for Gold
    // open, so the correct answer below still pays. The one after it finds no open ask and gives
    // 0.
    EXPECT_EQ(paid("willowcrafts_9999"), 0);
    EXPECT_EQ(paid("willowcrafts_0799 "), 0);
    model().androidPurchaseComplete("no JSON");
    EXPECT_FALSE(isWaiting());
    EXPECT_EQ(paid(Gold), 5000);
    EXPECT_EQ(paid(Gold), 0);

    // A restore names several products in one comma-separated text. Only lasting goods come back:
    // the ads end, but gold is used up and isn't given again, nor does the restore leave an ask
    // open for it.
    const std::string restored = std::string(R"({"code":"10000","productIds":")") + Gold + "," + NoAds + "\"}";
    const int before = user().getHardCurrency();
    model().iosRestorePurchaseComplete(restored);
    EXPECT_EQ(user().getHardCurrency(), before);
    EXPECT_TRUE(RemoveAdModel::instance()->getRemoveAd());
    EXPECT_EQ(paid(Gold), 0);
}

TEST_F(Purchases, TwoFingersBuyOneThing) {
    buy(Gold, "never");
    // Drops the first startPurchase from the log, so that a later one could come only from the
    // second finger or the restore.
    host->takeCalls();
    buy(Pack, "paid");
    model().iosRestorePurchase();
    run(1);
    EXPECT_TRUE(
        std::ranges::none_of(host->takeCalls(), [](const auto &call) { return call.method == "startPurchase"; }));
    // Together with the second above this makes 11, after which the unanswered ask no longer
    // blocks a new one.
    run(10);
    const int before = user().getHardCurrency();
    buy(Pack, "paid");
    run(1);
    EXPECT_EQ(user().getHardCurrency() - before, PackGold);
}

TEST_F(Purchases, APaymentThatIsPendingOutlivesARefusal) {
    buy(Gold, "never");
    run(11);
    // Two asks are now made and one is refused. The refusal may close only its own, so one payment
    // still counts and a second doesn't.
    buy(Gold, "failed");
    run(1);
    EXPECT_EQ(paid(Gold), 5000);
    EXPECT_EQ(paid(Gold), 0);
}

TEST_F(Purchases, WhoWasToldOfAFailureGetsWhatIsPaid) {
    buy(Gold, "failed");
    run(1);
    // A cancelled ask is closed, but a failed one stays open, since its payment may still arrive.
    // The 5000 below therefore belong to the failed ask, not to this one.
    buy(Gold, "cancelled");
    run(1);
    EXPECT_EQ(paid(Gold), 5000) << "the first one";
    buy(Gold, "failed");
    run(1);
    // The failed ask before it is still open, yet the repeated answer must not use it up as if it
    // were a second payment.
    buy(Gold, "twice");
    const int before = user().getHardCurrency();
    run(1);
    EXPECT_EQ(user().getHardCurrency(), before + 5000);
}

TEST_F(Purchases, TheEndOfAdvertisingComesBackOnANewPhone) {
    listen("event_purchase_success");
    for (int start = 0; start < 2; ++start) { // the host tells of it at each one
        // Nobody asked in this session, as on a new phone, and still the ads end. Both reports are
        // finished, or the host would go on repeating them, but the success event is sent only for
        // the first.
        paid(NoAds);
        EXPECT_TRUE(RemoveAdModel::instance()->getRemoveAd());
        EXPECT_EQ(countCalls("finishPurchase"), 1);
    }
    EXPECT_EQ(takeEvents().size(), 1u);
    paid("willowcrafts_unknown");
    EXPECT_EQ(countCalls("finishPurchase"), 0);
}

TEST_F(Purchases, OnlyWhatIsOnTheDiskIsFinished) {
    buy(Gold, "never");
    Files::mayChange = [](const std::string &) { return false; }; // it is full
    // The gold is given in memory although it can't be saved. Finishing now would stop the host's
    // repeats, and a death before the next save would lose the gold.
    EXPECT_GT(paid(Gold), 0);
    EXPECT_EQ(countCalls("finishPurchase"), 0);
    Files::mayChange = nullptr;
    // The repeated answer finds the gold already given, so it adds nothing and only makes up for
    // the missing finish.
    EXPECT_EQ(paid(Gold), 0);
    EXPECT_GT(countCalls("finishPurchase"), 0);
}

TEST_F(Purchases, AFullDiskNeitherTakesMoneyNorPaysTwice) {
    const auto full = [](const std::string &) { return false; };
    Files::mayChange = full;
    buy(Gold, "never");
    // If the ask can't be saved, the host isn't called at all, no mask appears, and no claim is
    // left that a payment could use.
    EXPECT_EQ(countCalls("startPurchase"), 0) << "it would be forgotten";
    EXPECT_FALSE(isWaiting());
    EXPECT_EQ(paid(Gold), 0);

    Files::mayChange = nullptr;
    buy(Gold, "never");
    Files::mayChange = full;
    EXPECT_EQ(paid(Gold), 5000);
    buy(Gold, "never");
    Files::mayChange = nullptr;
    // Empties the log, so that the one finish counted below comes from the flush.
    host->takeCalls();
    UserDefaults::flush(); // any save will do
    EXPECT_EQ(countCalls("finishPurchase"), 1);

    buy(Gold, "never");
    Files::mayChange = full;
    EXPECT_EQ(paid(Gold), 5000);
    Files::mayChange = nullptr;
    host->takeCalls();
    buy(Gold, "never");
    const auto calls = host->takeCalls();
    // The second search begins at the finish found here. Without a finish its range is empty, so
    // the check fails for a missing finish as well as for a wrong order.
    const auto finished = std::ranges::find(calls, "finishPurchase", &StandInHost::Call::method);
    EXPECT_NE(std::ranges::find(finished, calls.end(), "startPurchase", &StandInHost::Call::method), calls.end())
        << "what is given is finished before it is asked for again";
}

TEST_F(Purchases, EachProductGivesItsGoods) {
    std::string product;
    for (const char *event : {"EventRemoveAdSuccessed", "event_purchase_success"}) listen(event);
    director().events().observe(this, "EventPlatformPaymentFinished",
                                [&](Ref *id) { product = dynamic_cast<Text *>(id)->value(); });
    buy(Pack, "never");
    const int boosters = user().getPowerNum(3), hours = EnergyModel::getInstance()->getInfiniteEndTime() / 3600;
    EXPECT_EQ(paid(Pack), PackGold);
    // The pack's hours are only owed until this call; without it the end time would not yet have
    // moved by two hours.
    EnergyModel::getInstance()->startOwedHours(); // a window shows the goods
    EXPECT_EQ(user().getPowerNum(3), boosters + 1);
    EXPECT_EQ(EnergyModel::getInstance()->getInfiniteEndTime() / 3600, hours + PackHours);
    EXPECT_EQ(product, Pack);
    EXPECT_TRUE(PromotionModel::instance()->isInvalidPromotion(PromotionData::MallPack, 2));
    EXPECT_FALSE(user().getIsPayUser());
    EXPECT_TRUE(takeEvents().empty());

    buy(NoAds, "never");
    EXPECT_EQ(paid(NoAds), 0);
    EXPECT_TRUE(RemoveAdModel::instance()->getRemoveAd());
    EXPECT_TRUE(user().getIsPayUser());
    EXPECT_TRUE(WinConditionManager::instance()->getIsFirstPay());
    EXPECT_EQ(takeEvents(), (std::vector<std::string>{"event_purchase_success", "EventRemoveAdSuccessed"}));
    // Cleared by hand to show that a later payment doesn't set it again.
    WinConditionManager::instance()->setIsFirstPay(false);
    buy(Gold, "never");
    paid(Gold);
    EXPECT_FALSE(WinConditionManager::instance()->getIsFirstPay());
}

// The host repeats its answer until the game has taken it.
TEST_F(Purchases, SuddenDeathNeitherLosesNorDoublesAPurchase) {
    // Puts the goods into one number, so that a partly given pack shows: the pack is worth 5000
    // gold and 2 hours, 5002 in all, and the end of the ads counts 1. Owed hours are started
    // first, or they would be missing from the sum.
    const auto owned = [] {
        EnergyModel::getInstance()->startOwedHours();
        return user().getHardCurrency() + RemoveAdModel::instance()->getRemoveAd() +
               EnergyModel::getInstance()->getInfiniteEndTime() / 3600;
    };
    const std::pair<const char *, int> gains[] = {{Gold, 5000}, {Pack, PackGold + PackHours}, {NoAds, 1}};
    for (const auto &[product, gain] : gains) {
        int before = 0;
        dieAtEveryStep(
            [&, id = product] {
                begin();
                user().useEnergy(1);
                before = owned();
                buy(id, "never");
            },
            [&, id = product] { paid(id); },
            [&, id = product, worth = gain](bool whole) {
                begin();
                // After a death midway the goods are either there in full or not at all; 5000
                // without the 2 hours would fail. After an undisturbed run only the full sum will
                // do.
                EXPECT_TRUE(owned() == before + worth || (!whole && owned() == before)) << id;
                paid(id);
                paid(id);
                EXPECT_EQ(owned(), before + worth) << id;
            });
    }
}

// A store that connects late repeats its answer only then, unless it has heard that the purchase is finished.
TEST_F(Purchases, WhoAsksAgainBeforeTheRepeatedAnswerIsntPaidTwice) {
    int before = 0;
    bool finished = false;
    dieAtEveryStep(
        [&] {
            begin();
            before = user().getHardCurrency();
            buy(Gold, "never");
            host->takeCalls();
        },
        [&] {
            paid(Gold);
            finished = countCalls("finishPurchase") > 0;
        },
        [&](bool) {
            begin();
            buy(Gold, "never");
            // The count also covers a finish sent just before a death, since the log is emptied
            // only after paid() has returned. Only a store that heard of no finish repeats its
            // answer, and either way the sum must be 5000.
            if (countCalls("finishPurchase") == 0 && !finished) paid(Gold);
            EXPECT_EQ(user().getHardCurrency(), before + 5000);
        });
}

TEST_F(Purchases, TheOfferToEndAdvertisingComesUntilItIsTaken) {
    user().setCurrentLevel(12, 0);
    const SideButton &button = mapEnrolment().sideButtons[RemoveAdsButtonTag];
    const MapPopup &popup = mapEnrolment().popup(MapPopupKind::RemoveAds);
    const auto countDue = [&] {
        int due = 0;
        // The popup is due by chance, about every second time, hence 1000 draws and a wide margin.
        for (int i = 0; i < 1000; ++i) due += popup.due({});
        return due;
    };
    EXPECT_FALSE(button.isShown());
    EXPECT_EQ(countDue(), 0);
    user().setCurrentLevel(13, 0);
    EXPECT_TRUE(button.isShown());
    EXPECT_NEAR(countDue(), 500, 80);
    // After two showings it rests, and a day later it may come again.
    popup.shown();
    popup.shown();
    EXPECT_EQ(countDue(), 0);
    Clock::advance(86400);
    EXPECT_GT(countDue(), 0);

    // Held here so that its parent can still be asked for after the purchase has taken it off the
    // scene.
    const RefPtr<Node> window = popup.make();
    director().getRunningScene()->addChild(window);
    buy(NoAds, "paid");
    run(1);
    EXPECT_FALSE(window->getParent());
    EXPECT_FALSE(button.isShown());
    EXPECT_EQ(countDue(), 0);
}

TEST_F(Purchases, Catalogue) {
    const std::vector<std::string> gold = {"willowcrafts_9999", "willowcrafts_5499", "willowcrafts_2999",
                                           "willowcrafts_1499", "willowcrafts_0799", "willowcrafts_0199"};
    auto ids = model().getProductIDsByType();
    ASSERT_EQ(ids.size(), 12u);
    EXPECT_EQ(ids.front(), "willowcrafts_giftpack_9999");
    EXPECT_EQ(std::vector(ids.begin() + 6, ids.end()), gold);
    // Five numbers clear six packs because two of them share one; only the gold remains.
    for (int id = 1; id <= 5; ++id) PromotionModel::instance()->notifyServer(id);
    EXPECT_EQ(model().getProductIDsByType(), gold);
    EXPECT_EQ(model().getProductDataByProductID("willowcrafts_0799")->getLocalizedPrice(), "$ 7.99");
    EXPECT_FALSE(model().getProductDataByProductID("willowcrafts_0799 "));
    EXPECT_EQ(model().getRemoveAdProductId(), NoAds);

    // A second init must not list products twice, which would raise the number of commas counted
    // below.
    model().init();
    const std::string text = model().generateAndroidInitParameters();
    EXPECT_EQ(std::count(text.begin(), text.end(), ','), 3 + 16) << "one of each product";
    EXPECT_TRUE(text.starts_with(R"([{"channel":"7","platform":"google","parameters":[")"));
    EXPECT_EQ(BuildSettings::get("store_key").size(), 392u);
}

TEST_F(Purchases, TheMaskKeepsTouchesAndTheBackKey) {
    struct Below : Layer {
        int touches = 0, keys = 0;
        bool onTouchBegan(const Touch &) override { return ++touches; }
        void onKeyReleased(KeyEvent &) override { ++keys; }
    };
    const RefPtr<Below> below = new Below;
    // The object starts with one reference and RefPtr adds its own; this drops the first, so
    // RefPtr alone owns it.
    below->release();
    below->init();
    below->setTouchEnabled(true);
    below->setKeyEnabled(true);
    director().getRunningScene()->addChild(below);
    const auto poke = [&] {
        director().touches().post(TouchDispatcher::Phase::Began, 1, {100, 100});
        director().touches().post(TouchDispatcher::Phase::Ended, 1, {100, 100});
        director().touches().postKeyReleased(Key::Back);
        director().step(0.01f);
    };
    MaskLayer::show("");
    // Showing twice and hiding twice must leave no mask behind. Afterwards one touch and one key
    // reach the layer, which makes 2.
    MaskLayer::show("again");
    poke();
    EXPECT_EQ(below->touches + below->keys, 0);
    MaskLayer::hide();
    MaskLayer::hide();
    EXPECT_FALSE(isWaiting());
    poke();
    EXPECT_EQ(below->touches + below->keys, 2);
}
