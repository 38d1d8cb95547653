/*
 * Opens the mall, booster and offer windows with the game's real texts and pictures, and presses
 * buttons by the text they show. A press goes through the toolkit's tap to the window, from there
 * to the models and the scripted host, and the result is read from the player's gold and boosters
 * and from the windows left on the scene. Windows are opened through the enrolment hooks where the
 * game's parts meet, or created directly. Time passes in play(), which serves the host before the
 * scene.
 */
#include "App/AppDelegate.h"
#include "App/GameTextModel.h"
#include "App/PowerModel.h"
#include "App/UserModel.h"
#include "Engine/Show.h"
#include "Engine/SimpleButton.h"
#include "Engine/ToolkitFixture.h"
#include "Progress/Enrol.h"
#include "Progress/Rewards/RewardObtainWindow.h"
#include "Scene/SceneEnrolment.h"
#include "Store/Enrol.h"
#include "Store/Mall/BuyWindow.h"
#include "Store/Mall/FreePowerWindow.h"
#include "Store/Mall/GoldMallWindow.h"
#include "Store/Mall/MallModel.h"
#include "Store/Mall/NewGoldMallTable.h"
#include "Store/Mall/NewGoldMallWindow.h"
#include "Store/Offers/PromotionBoard.h"
#include "Store/Offers/TimeLimitPromotionMapButton.h"
#include "Store/Offers/TimeLimitPromotionWindow.h"
#include "Store/Purchases/InAppPurchaseModel.h"
#include "Store/Purchases/PromotionModel.h"
#include "Store/Purchases/TimeLimitPromotionRuler.h"
#include "WorldMap/MapEnrolment.h"

namespace {

// Spoon and MapStorm are ids of boosters the player owns; MapStormEntry is the id of the shop
// entry that sells the latter. The two kinds of id aren't interchangeable.
constexpr int Spoon = 1, MapStorm = 13, MapStormEntry = 25;
constexpr char Ready[] = "admob_mediation";

// With the game's real pictures and texts, and a host that obeys.
class MallWindows : public ToolkitTest {
protected:
    MallWindows() {
        // Comes before the models below load their data, as they read it from there.
        Files::setAssetsDir(RESOURCES_DIR);
        enrolProgress();
        enrolStore();
        // Read at each call, so a test can switch between map and level by setting the member.
        sceneEnrolment().isMapOpen = [this] { return isMapOpen; };
        host->setCallback(&AppDelegate::onHostAction);
        host->pass(0);
        host->answer("getNetworkStatus", "1");
        host->answer("isAdvertisementReady", Ready);
        host->answer("startPurchase", "paid");
        host->answer("showAdvertisement", "seen");
        GameTextModel::instance()->init();
        PowerModel::instance()->init();
        PromotionModel::instance()->parse();
        InAppPurchaseModel::instance()->init();
        user().setCurrentLevel(20, 0);
        user().setHardCurrency(500, true);
        TimeLimitPromotionRuler::instance()->prase();
    }
    ~MallWindows() override {
        // The hooks are global, and isMapOpen captures this fixture; left in place, it would refer
        // to a destroyed object.
        sceneEnrolment() = {};
        mapEnrolment() = {};
    }

    static UserModel &user() { return *UserModel::instance(); }
    static int gold() { return user().getHardCurrency(); }
    // Looks at the scene's direct children and returns the first of that type, or null. The
    // counted reference lets a test go on asking a window after it was closed.
    template <class T> RefPtr<T> shown() const {
        for (const auto &child : scene->getChildren())
            if (auto *found = dynamic_cast<T *>(child.get())) return found;
        return nullptr;
    }
    void play(double seconds) {
        for (double passed = 0; passed < seconds; passed += 0.05) {
            host->pass(0.05);
            run(0.05f);
        }
    }
    void open(Node *window, int z = 0) {
        showOnScene(window, z);
        play(0.5);
    }

    // Searches depth first for a label with exactly this text: "$ 0.99" and "$0.99" are different
    // labels.
    static Node *find(Node *node, const std::string &text) {
        if (const auto *label = dynamic_cast<Label *>(node); label && label->getString() == text) return node;
        for (const auto &child : node->getChildren())
            if (Node *found = find(child, text)) return found;
        return nullptr;
    }
    // A finger on whatever shows that text.
    void press(Node *window, const std::string &text) {
        const Node *label = find(window, text);
        // A failed ASSERT leaves press() but not the test that called it, so the checks after it
        // still run and may fail as well.
        ASSERT_TRUE(label) << text;
        tap(label->convertToWorldSpaceAR({}));
        play(1);
    }

    bool isMapOpen = true;
};

} // namespace

// The pack is credited at the purchase, before the reward window plays, and the animation must not
// credit it again. On the map the mall then returns without the pack that was sold; in a level it
// stays away. The packs differ too: 65000 gold for $ 99.99 on the map, 50000 for $ 79.99 in a
// level.
TEST_F(MallWindows, APackIsShownAndTheMallComesBackWithoutIt) {
    for (const bool onMap : {true, false}) {
        isMapOpen = onMap;
        open(sceneEnrolment().goldShop());
        const auto mall = shown<NewGoldMallWindow>();
        const std::string price = onMap ? "$ 99.99" : "$ 79.99";
        const int before = gold();
        press(mall, price);
        EXPECT_EQ(gold() - before, onMap ? 65000 : 50000);
        EXPECT_FALSE(mall->getParent());
        const auto goods = shown<RewardObtainWindow>();
        ASSERT_TRUE(goods);
        EXPECT_FALSE(shown<NewGoldMallWindow>());
        play(3);
        goods->playRewardObtainAnimation(nullptr);
        play(4);
        EXPECT_EQ(gold() - before, onMap ? 65000 : 50000) << "credited once";
        const auto next = shown<NewGoldMallWindow>();
        EXPECT_EQ(next != nullptr, onMap);
        if (next) {
            EXPECT_FALSE(find(next, "65000"));
            // Closed before the next round, where shown() would otherwise find this mall first.
            next->onCloseButtonPressed(nullptr);
            play(1);
        }
    }
}

// Both windows are open when the purchase comes through, and together they may put up just one
// reward window.
TEST_F(MallWindows, TwoOpenWindowsShowAPackOnce) {
    open(TimeLimitPromotionWindow::create());
    const RefPtr<Node> mall = sceneEnrolment().goldShop();
    open(mall);
    press(mall, "$ 99.99");
    int windows = 0;
    for (const auto &child : scene->getChildren())
        if (dynamic_cast<RewardObtainWindow *>(child.get())) ++windows;
    EXPECT_EQ(windows, 1);
}

// Unlike a pack, plain gold leaves the mall open with its total updated: 500 + 50000 = 50500. The
// same button can be pressed again, and a cancelled purchase changes nothing.
TEST_F(MallWindows, GoldArrivesWhileTheMallStaysOpen) {
    const RefPtr<NewGoldMallWindow> mall = NewGoldMallWindow::create();
    open(mall);
    press(mall, "$ 54.99");
    EXPECT_EQ(gold(), 50500);
    EXPECT_TRUE(mall->getParent());
    EXPECT_TRUE(find(mall, "50500"));
    host->answer("startPurchase", "cancelled");
    press(mall, "$ 54.99");
    EXPECT_EQ(gold(), 50500);
}

TEST_F(MallWindows, MoreRollsInOnce) {
    const RefPtr<NewGoldMallWindow> mall = NewGoldMallWindow::create();
    open(mall);
    const ScrollView *view = mall->getTable()->getScrollView();
    const auto rows = [&] { return view->getContainer()->getChildren().front()->getChildrenCount(); };
    const auto height = [&] { return view->getContainer()->getContentSize().height; };
    // Two top packs, two others and the "More" button.
    EXPECT_EQ(rows(), 2 + 2 + 1);
    // The offset counts from the bottom of the content, so when the content grows the offset must
    // fall by the same amount for the view to stay put. This sum is the part that must not change.
    const float top = height() + view->getContentOffset().y;
    const Vec2 more = find(mall, "More")->convertToWorldSpaceAR({});
    tap(more);
    run(0.2f);
    // A second request during the animation must not add the rows twice.
    director.events().post(NewGoldMallPage::RollOutEvent); // while the button is on its way out
    play(1);
    // The 4 + 6 rows are the 10 entries of `more` in the next test. They take the place of the two
    // others and the button instead of being added to them.
    EXPECT_EQ(rows(), 2 + 4 + 6);
    EXPECT_EQ(height(), 2662);
    EXPECT_FLOAT_EQ(height() + view->getContentOffset().y, top) << "what was in sight stays there";
}

// The cases build on each other, since what was bought stays bought: the third has packs 1 to 5
// gone. The heights are for the list before and after "More". The expanded one leaves out
// `others`: with one top pack and nothing in `more` it is 352, and with neither it is 50. It
// describes the list only where `more` has entries.
TEST_F(MallWindows, WhatIsListedFollowsThePacksLeft) {
    const struct {
        std::vector<int> bought;
        std::size_t top, others, more;
        float collapsed, expanded;
    } cases[] = {{{}, 2, 2, 10, 1044, 2662}, {{1, 2, 3, 4}, 1, 6, 0, 1132, 352}, {{5}, 0, 6, 0, 830, 50}};
    for (const auto &row : cases) {
        for (int id : row.bought) PromotionModel::instance()->notifyServer(id);
        const MallRows rows = NewGoldMallTable::outputTopAndOthersProductID(7);
        const auto [collapsed, expanded] = NewGoldMallTable::outputContentHeight(rows);
        EXPECT_EQ(rows.top.size(), row.top);
        EXPECT_EQ(rows.others.size(), row.others);
        EXPECT_EQ(rows.more.size(), row.more);
        EXPECT_EQ(collapsed, row.collapsed);
        EXPECT_EQ(expanded, row.expanded);
    }
}

// With one gold too few, "Buy" sells nothing and opens the mall over the asking window, which is
// still there afterwards. With exactly the price it sells three at once, down to 0 gold, and
// closes. The price is for all three.
TEST_F(MallWindows, BoostersCostGoldAndItsLackOpensTheMall) {
    const struct {
        std::function<Node *()> create;
        std::function<int()> owned;
        int price;
    } cases[] = {
        {[] { return sceneEnrolment().boosterShop(Spoon); }, [] { return user().getPowerNum(Spoon); }, 2700},
        {[] { return sceneEnrolment().boosterShopById(MapStormEntry); }, [] { return user().getMapPowerNum(MapStorm); },
         900},
    };
    for (const auto &[create, owned, price] : cases) {
        const int before = owned();
        user().setHardCurrency(price - 1, true);
        const RefPtr<Node> window = create();
        open(window, 1);
        press(window, "Buy");
        EXPECT_EQ(owned(), before);
        const auto mall = shown<NewGoldMallWindow>();
        ASSERT_TRUE(mall);
        EXPECT_GE(mall->getLocalZOrder(), 1) << "not behind the window that asks";
        mall->onCloseButtonPressed(nullptr);
        play(1);
        EXPECT_TRUE(window->getParent());

        user().setHardCurrency(price, true);
        press(window, "Buy");
        EXPECT_EQ(gold(), 0);
        EXPECT_EQ(owned(), before + 3);
        EXPECT_FALSE(window->getParent());
        const auto goods = shown<RewardObtainWindow>();
        ASSERT_TRUE(goods);
        goods->playRewardObtainAnimation(nullptr);
        play(4);
        EXPECT_EQ(owned(), before + 3) << "credited once";
    }
    // An unknown booster or entry yields no window, so callers have to check for null.
    EXPECT_FALSE(sceneEnrolment().boosterShop(5)) << "isn't sold";
    EXPECT_FALSE(sceneEnrolment().boosterShopById(0));
}

TEST_F(MallWindows, WhatIsSoldHasItsTexts) {
    // An entry may do without a name or a description, but a key that is given must exist.
    for (const ShopData &entry : MallModel::instance()->getShopDatas())
        for (const std::string &key : {entry.getNameKey(), entry.getDescKey()})
            EXPECT_TRUE(key.empty() || GameTextModel::instance()->isKeyExist(key)) << key;
    for (int id = 1; id <= 9; ++id)
        EXPECT_TRUE(
            GameTextModel::instance()->isKeyExist(PromotionModel::instance()->getPromotionData(id)->getTitle()));
}

// Success and failure are treated differently. A success event that belongs to another request
// must not pay this window, so the booster comes from its own video alone. A failure event closes
// the window no matter who asked for the video.
TEST_F(MallWindows, AVideoGivesABooster) {
    enrolment().loginStep(LoginStep::VideoAds)();
    const RefPtr<FreePowerWindow> window = FreePowerWindow::create(Spoon);
    open(window);
    const int before = user().getPowerNum(Spoon);
    director.events().post("EventADWatchVideoSuccess"); // someone else's
    EXPECT_EQ(user().getPowerNum(Spoon), before);
    press(window, "Watch");
    EXPECT_EQ(user().getPowerNum(Spoon), before + 1);
    EXPECT_FALSE(window->getParent());

    const RefPtr<FreePowerWindow> next = FreePowerWindow::create(Spoon);
    open(next);
    director.events().post("EventADWatchVideoFailed"); // whoever asked: there is no video now
    play(1);
    EXPECT_FALSE(next->getParent());
}

// The countdown follows the running time, and the offer's 1000 gold turn the starting 500 into
// 1500. After the purchase the window closes and the map no longer shows the feature.
TEST_F(MallWindows, AnOfferIsSoldUntilItEnds) {
    const auto &feature = mapEnrolment().sideButtons[OfferButtonTag];
    const RefPtr<Node> button = feature.create();
    show(button.get());
    EXPECT_TRUE(find(button, "12:00:00"));
    run(2);
    EXPECT_TRUE(find(button, "11:59:58"));
    tap({360, 640});
    play(1);
    const auto window = shown<TimeLimitPromotionWindow>();
    ASSERT_TRUE(window);
    for (const char *text : {"$0.99", "$9.99", "1000", "x1"}) EXPECT_TRUE(find(window, text)) << text;
    press(window, "$ 0.99");
    EXPECT_EQ(gold(), 1500);
    EXPECT_FALSE(window->getParent());
    EXPECT_TRUE(shown<RewardObtainWindow>());
    EXPECT_FALSE(feature.isShown());

    // With every offer pack marked as bought, create() returns null.
    for (const PromotionData &pack : PromotionModel::instance()->getPromotions(PromotionData::OfferPack))
        PromotionModel::instance()->notifyServer(pack.getPromotionID());
    EXPECT_FALSE(TimeLimitPromotionWindow::create()) << "nothing is left to sell";
}

// The offer lasts 12 hours, followed by a break in which the button stands at zero and the map
// hides it. Advancing the clock alone redraws nothing; running the scene for a little over a
// second brings the text up to date.
TEST_F(MallWindows, TheOffersButtonFindsTheNextOne) {
    const RefPtr<TimeLimitPromotionMapButton> button = TimeLimitPromotionMapButton::create();
    show(button.get());
    Clock::advance(12 * 3600 + 5);
    run(1.1f);
    EXPECT_TRUE(find(button, "00:00:00"));
    EXPECT_FALSE(mapEnrolment().sideButtons[OfferButtonTag].isShown());
    Clock::advance(12 * 3600);
    run(1.1f);
    // Up to a second of the new offer may be gone when the label is read. The 5 seconds from the
    // first advance must not be missing from it: 11:59:55 would fail.
    EXPECT_TRUE(find(button, "12:00:00") || find(button, "11:59:59"));
}

// Two more ways to buy, on the same purse: 500 + 65000 = 65500 from the plain mall, then 1000 more
// from the banner.
TEST_F(MallWindows, ThePlainMallAndTheBannerSellToo) {
    const RefPtr<GoldMallWindow> mall = GoldMallWindow::create(GoldMallWindow::FirstListener);
    open(mall);
    press(mall, "$ 99.99");
    EXPECT_EQ(gold(), 65500);
    EXPECT_FALSE(mall->getParent());

    const RefPtr<PromotionBoard> banner =
        PromotionBoard::create(*PromotionModel::instance()->getPromotionDataByProductID("willowcrafts_giftpack_0299"));
    // Clears away what the first purchase left on the scene, so the next tap can reach the banner.
    scene->removeAllChildren();
    show(banner.get());
    press(banner, "$ 2.99");
    EXPECT_EQ(gold(), 66500);
}
