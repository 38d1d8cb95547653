/*
 * Takes a real-money purchase from the button to the goods. ask writes the request to disk, opens
 * a waiting screen and calls the host; the host's answer arrives as text and goes through onAnswer
 * to deliver, which gives the goods and, once they are saved, reports back through finish. open_
 * remembers requests across restarts, while awaited_ only says that a screen is waiting. The
 * catalogue from init and the packs from PromotionModel must be loaded before an answer can be
 * delivered.
 */
#include "Store/Purchases/InAppPurchaseModel.h"

#include "App/BuildSettings.h"
#include "App/DataManager.h"
#include "App/MobileDevice.h"
#include "App/PropertyModel.h"
#include "App/SingletonTemplate.h"
#include "App/SoundModel.h"
#include "App/UserModel.h"
#include "App/Utils.h"
#include "Engine/PopupMessage.h"
#include "Level/WinConditionManager.h"
#include "Scene/WindowParts.h"
#include "Store/HostScreen.h"
#include "Store/Purchases/BoughtPack.h"
#include "Store/Purchases/PromotionModel.h"
#include "Store/Purchases/RemoveAdModel.h"
#include "platform/app/Director.h"
#include "platform/base/SavedFiles.h"

#include <algorithm>
#include <utility>

namespace {

// The id is stored without the prefix that init puts before it; lookups and the host use the full
// form.
struct ProductRow {
    const char *id;
    int gold;
    bool removeAds;
    float dollars;
    const char *price;
    bool inShop, isGiftPack;
};
// Gift packs show 0 gold because their goods come from PromotionModel, which must hold a pack with
// the same product id or deliver gives nothing. A product with inShop false is left out of the
// mall's list but can still be bought by its id.
constexpr ProductRow Products[] = {
    {"0199", 1000, false, 1.99f, "$ 1.99", true, false},
    {"0799", 5000, false, 7.99f, "$ 7.99", true, false},
    {"1499", 10000, false, 14.99f, "$ 14.99", true, false},
    {"2999", 25000, false, 29.99f, "$ 29.99", true, false},
    {"5499", 50000, false, 54.99f, "$ 54.99", true, false},
    {"9999", 100000, false, 99.99f, "$ 99.99", true, false},
    {"giftpack_0199", 0, false, 1.99f, "$ 1.99", true, true},
    {"giftpack_0999", 0, false, 9.99f, "$ 9.99", true, true},
    {"giftpack_1999", 0, false, 19.99f, "$ 19.99", true, true},
    {"giftpack_3999", 0, false, 39.99f, "$ 39.99", true, true},
    {"giftpack_7999", 0, false, 79.99f, "$ 79.99", true, true},
    {"giftpack_9999", 0, false, 99.99f, "$ 99.99", true, true},
    {"giftpack_0099", 0, false, 0.99f, "$ 0.99", false, true},
    {"giftpack_0299", 0, false, 2.99f, "$ 2.99", false, true},
    {"giftpack_0699", 0, false, 6.99f, "$ 6.99", false, true},
    {"giftpack2_1999", 0, false, 19.99f, "$ 19.99", false, true},
    {"removeads_0199", 0, true, 1.99f, "$ 1.99", false, false},
};
constexpr ProductRow VideoStoreProducts[] = {{"video_ads", 500, false, 0.99f, "$ 0.99", true, false}};

constexpr char Channel[] = "7", Platform[] = "google";

// Paid delivers and Cancelled withdraws the request; other codes leave it open. TooSoon only
// changes the message, and only in iosPurchaseComplete.
enum Result { Paid = 10000, Cancelled = 10004, TooSoon = 10005 }; // any other: failed

void tell(const char *textKey) { PopupMessage::show(gameText(textKey)); }

// Two fingers may press two prices at once: the second is not heard.
bool canAsk() {
    // Checked before the network, so that the second press doesn't bring up a message either.
    if (HostScreen::isOpen()) return false;
    if (MobileDevice::getNetworkStatus() != 0) return true;
    tell("update_reward_no_network");
    return false;
}

std::string requestFor(const std::string &productId) {
    Dictionary *request = Dictionary::create();
    request->setText("productId", productId);
    return DataManager::instance()->dict2String(request);
}

// Null also when the text is readable but its top level is something other than a dictionary, such
// as an array.
Dictionary *parse(const std::string &text) {
    return dynamic_cast<Dictionary *>(DataManager::instance()->dataStream2Dict(text));
}

void post(const char *event) { Director::instance().events().post(event); }

// The model is changed before the event goes out, so a listener that asks it already finds the
// advertising ended. Buying and restoring pass different events.
void endAdvertisingIfSold(const InAppPurchaseData &product, const char *event) {
    if (!product.getRemoveAds()) return;
    RemoveAdModel::instance()->setRemoveAd();
    post(event);
}

} // namespace

ProductType currentProductType() {
    if (isBuildFor(AndroidStore)) return HostProducts;
    return isBuildFor(OldAppleStore, AppleStore, VideoStore) ? AppleProducts : NoProducts;
}

InAppPurchaseModel *InAppPurchaseModel::instance() { return SingletonTemplate<InAppPurchaseModel>::getInstance(); }

// Clearing first keeps a second call from doubling the list. Numbers count from 1 in table order:
// in Products "0199" becomes 1 and "removeads_0199" becomes 17, so a row put in between shifts
// those after it.
void InAppPurchaseModel::init() {
    products_.clear();
    const auto fill = [this](const auto &rows) {
        for (const ProductRow &row : rows)
            products_.emplace_back(int(products_.size()) + 1, std::string("willowcrafts_") + row.id, row.gold, 0,
                                   row.removeAds, row.dollars, row.price, row.inShop, "usd", row.isGiftPack);
    };
    switch (__getCurrentPlatform()) {
    case OldAppleStore:
    case AndroidStore:
    case AppleStore: fill(Products); break;
    case VideoStore: fill(VideoStoreProducts); break;
    default: break;
    }
    // Must follow the filling: the parameters for the Android store list the ids of products_.
    initAndroidPayment();
}

// Two passes put the gift packs before the gold, each from dear to cheap: the 99.99 pack leads,
// and the 99.99 gold comes only after the last pack. The stable sort keeps table order between
// equal prices.
std::vector<std::string> InAppPurchaseModel::getProductIDsByType(int) const {
    std::vector<InAppPurchaseData> dearestFirst;
    std::ranges::copy_if(products_, std::back_inserter(dearestFirst), &InAppPurchaseData::getInShop);
    std::ranges::stable_sort(dearestFirst, std::greater(), &InAppPurchaseData::getRealMoney);
    const auto packs = PromotionModel::instance()->getPromotions(PromotionData::MallPack);

    std::vector<std::string> ids;
    for (const bool giftPacks : {true, false})
        for (const InAppPurchaseData &product : dearestFirst) {
            const std::string id = product.getProductID();
            if (product.getIsGiftPack() != giftPacks) continue;
            // Gold is listed unconditionally, a pack only while it is not bought. Buying the 39.99
            // pack also takes the 79.99 one off the list, since they share a promotion number.
            if (!giftPacks || std::ranges::find(packs, id, &PromotionData::getProductID) != packs.end())
                ids.push_back(id);
        }
    return ids;
}

const InAppPurchaseData *InAppPurchaseModel::getProductDataByProductID(const std::string &productId) const {
    const auto found = std::ranges::find(products_, productId, &InAppPurchaseData::getProductID);
    return found == products_.end() ? nullptr : &*found;
}

// The old Apple build has such a product in its catalogue, yet gets "" here because of the build
// check.
std::string InAppPurchaseModel::getRemoveAdProductId() const {
    const auto found = std::ranges::find(products_, true, &InAppPurchaseData::getRemoveAds);
    return found == products_.end() || !isBuildFor(AndroidStore, AppleStore) ? "" : found->getProductID();
}

void InAppPurchaseModel::initAndroidPayment() { MobileDevice::initPayment(generateAndroidInitParameters()); }

// The result is an array with one dictionary in it; outside the Android store that dictionary
// stays empty.
std::string InAppPurchaseModel::generateAndroidInitParameters() const {
    Dictionary *store = Dictionary::create();
    if (isBuildFor(AndroidStore)) {
        std::string ids;
        // Takes the whole catalogue, not just what the mall lists, since offers and the end of
        // advertising are sold through the host too. A comma precedes each id but the first.
        for (const InAppPurchaseData &product : products_) ids += (ids.empty() ? "" : ",") + product.getProductID();
        Array *parameters = Array::create();
        parameters->add(Text::create(BuildSettings::get("store_key")));
        parameters->add(Text::create(ids));
        store->setText("channel", Channel);
        store->setText("platform", Platform);
        store->set("parameters", parameters);
    }
    Array *stores = Array::create();
    stores->add(store);
    return DataManager::instance()->array2String(stores);
}

void InAppPurchaseModel::androidPurchaseGiftPackage(const std::string &productId) {
    if (isBuildFor(AndroidStore)) androidPurchase(productId, Platform);
}

void InAppPurchaseModel::androidPurchase(const std::string &productId, const std::string &) { ask(productId, true); }
void InAppPurchaseModel::iosPurchase(const std::string &productId) { ask(productId, false); }

// On the disk before the host hears of it: the money may be taken and the game be gone. What was given before is
// finished ahead of that: its repeated answer would settle the new request.
void InAppPurchaseModel::ask(const std::string &productId, bool pausesGame) {
    if (!canAsk()) return;
    // Tried before anything is asked: if the disk refuses now, the host is never called and no
    // money can be taken.
    if (!SavedFiles::save()) return showPurchaseFailureWindow();
    if (open_.isUnfinished(productId)) finish(productId); // a restart came in between
    if (!open_.add(productId)) return showPurchaseFailureWindow();
    // Set before the host is called, because stopWaiting closes the screen only while this is
    // filled.
    awaited_ = productId;
    // Giving up the wait leaves the request in open_, so an answer that comes after the message is
    // still delivered.
    HostScreen::open(gameText("in_purchase_tip"), [this] { stopWaiting("purchase_late_tip"); });
    if (pausesGame) Director::instance().pause();
    if (!MobileDevice::startPayment(requestFor(productId))) {
        // The payment never started, so no answer will come for this request and it must not stay
        // open.
        open_.withdraw(productId);
        return stopWaiting("purchase_fail_title");
    }
    if (const InAppPurchaseData *product = getProductDataByProductID(productId))
        FacebookSDKManager::logPurchase(product->getRealMoney(), "USD");
}

void InAppPurchaseModel::stopWaiting(const char *textKey) {
    // The exchange empties awaited_, so the screen is closed once per wait. An answer after the
    // late message finds it empty and leaves alone whatever screen is open by then.
    if (!std::exchange(awaited_, "").empty()) HostScreen::close();
    if (textKey) tell(textKey);
}

void InAppPurchaseModel::androidPurchaseComplete(const std::string &text) {
    if (Dictionary *answer = parse(text))
        onAnswer(BaseData::getStringValue(answer, "productId"), BaseData::getIntValue(answer, "state"));
    else
        stopWaiting(nullptr);
}

void InAppPurchaseModel::iosPurchaseComplete(const std::string &text) {
    Dictionary *answer = parse(text);
    const int code = BaseData::getIntValue(answer, "code");
    onAnswer(BaseData::getStringValue(answer, "productId"), code, code == TooSoon ? "purchase_time_short" : nullptr);
}

void InAppPurchaseModel::onAnswer(const std::string &productId, int result, const char *failure) {
    // The waiting screen goes first, so that the goods or the message appear without it.
    stopWaiting(nullptr);
    if (result == Paid) return deliver(productId);
    if (result == Cancelled) {
        // Takes back one request. If the product was asked for twice, the other stays open and can
        // still be paid.
        open_.withdraw(productId);
        return tell("user_cancel_purchase");
    }
    failure ? tell(failure) : showPurchaseFailureWindow(); // it may be paid all the same
}

// The goods and the end of the request are one save: after a sudden death the host's next answer finds it open, or
// the player has the goods. What can't be delivered stays open. What is owned for ever needs no request: the host tells
// of it on a new phone, and again at each start.
void InAppPurchaseModel::deliver(const std::string &productId) {
    const InAppPurchaseData *product = getProductDataByProductID(productId);
    if (!product) return;
    const bool isPack = product->getIsGiftPack();
    // Must come before settle: that would strike out the request, and packagePurchaseSuccess would
    // then find no pack to give. Packs already marked as bought are found too, so an open request
    // for one is still honoured.
    if (isPack && !PromotionModel::instance()->getPromotionDataByProductID(productId)) return;
    {
        // The block ends this save before whenSaved is called below, so the goods and the settled
        // request belong to what it waits for.
        const OneSave whole;
        const bool isNews = product->getRemoveAds() && !RemoveAdModel::instance()->getRemoveAd();
        // settle stands first because it must run even when isNews is true; the other way round
        // the request would stay open after the goods were given. A repeated answer finds both
        // false and gives nothing, but the host is still told below.
        if (open_.settle(productId) || isNews)
            isPack ? packagePurchaseSuccess(productId) : purchaseSuccess(productId, "", product);
    }
    // The id is captured by value, since the callback may run after this call has returned.
    SavedFiles::whenSaved([this, productId] { finish(productId); });
}

void InAppPurchaseModel::finish(const std::string &productId) {
    // If the host doesn't take the report, the product stays unfinished, and the next answer or
    // request for it tries again.
    if (MobileDevice::finishPayment(requestFor(productId))) open_.finish(productId);
}

void InAppPurchaseModel::purchaseSuccess(const std::string &productId, const std::string &,
                                         const InAppPurchaseData *product) {
    UserModel *user = UserModel::instance();
    post("event_purchase_success");
    if (!product) product = getProductDataByProductID(productId);
    if (!product) return;
    // deliver already holds such a save; this one keeps the gold and the flags together for a
    // direct call.
    const OneSave whole;
    user->setHardCurrency(user->getHardCurrency() + product->getGoldNum(), true);
    // Has to be read before setIsPayUser below, or no payment would count as the first.
    if (!user->getIsPayUser()) WinConditionManager::instance()->setIsFirstPay(true);
    endAdvertisingIfSold(*product, "EventRemoveAdSuccessed");
    user->setIsPayUser();
    SoundModel::instance()->playEffect("Music/Effect/BuyItem.mp3");
    tell("purchase_success_title");
}

void InAppPurchaseModel::packagePurchaseSuccess(const std::string &productId, const std::string &) {
    const InAppPurchaseData *product = getProductDataByProductID(productId);
    if (!product) return;
    const OneSave whole;
    endAdvertisingIfSold(*product, "EventRemoveAdSuccessed");
    const PromotionData *pack = PromotionModel::instance()->getPromotionDataByProductID(productId);
    if (!pack) return;
    for (const PropertyData &good : pack->getAllItems()) PropertyModel::instance()->addReward(good);
    // Marks the promotion number, not the product, as bought, so packs that share the number leave
    // the mall together.
    PromotionModel::instance()->notifyServer(pack->getPromotionID());
    announceBoughtPack(productId);
}

void InAppPurchaseModel::showPurchaseFailureWindow() const { tell("purchase_fail_title"); }

void InAppPurchaseModel::iosRestorePurchase() {
    if (!canAsk()) return;
    // Not a product id: any text that isn't empty lets stopWaiting close the screen. Nothing goes
    // into open_, since restoring buys nothing.
    awaited_ = "restore";
    HostScreen::open("Purchase Restoring", [this] { stopWaiting("purchase_late_tip"); });
    MobileDevice::restorePurchase();
}

void InAppPurchaseModel::iosRestorePurchaseComplete(const std::string &text) {
    stopWaiting(nullptr);
    Dictionary *answer = parse(text);
    std::vector<std::string> ids;
    if (const std::string list = BaseData::getStringValue(answer, "productIds"); !list.empty())
        stringSplit(list, ",", ids);
    if (BaseData::getIntValue(answer, "code") != Paid) return PopupMessage::show("Restore Purchase Fail");
    PopupMessage::show(ids.empty() ? "No Restore Purchase" : "Restore Purchase Success");
    // Only products that end advertising have an effect here; gold or packs in the list are passed
    // over.
    for (const std::string &id : ids) {
        if (const InAppPurchaseData *product = getProductDataByProductID(id))
            endAdvertisingIfSold(*product, "EventRestoreRemoveAdPurchaseSuccess");
    }
}
