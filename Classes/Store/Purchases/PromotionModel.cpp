/*
 * Builds the gift packs from a fixed table at login and answers which of them are still for sale.
 * Purchases find a pack's goods here and mark its number as bought in the user defaults, which
 * getPromotions then leaves out. The same class decides whether the gold mall may open by itself,
 * using a daily counter, the player's level and a roll of the dice. The counters move only when
 * the caller reports a window through the onPop methods.
 */
#include "Store/Purchases/PromotionModel.h"

#include "App/DailyCounter.h"
#include "App/SingletonTemplate.h"
#include "App/UserModel.h"
#include "App/Utils.h"
#include "Store/Purchases/TimeLimitPromotionRuler.h"
#include "platform/base/Clock.h"
#include "platform/base/Log.h"
#include "platform/base/UserDefaults.h"

#include <algorithm>

namespace {

// The product comes without the prefix that parse adds, and with it must equal an id in the
// purchase catalogue. boosters is the amount of each kind, not a total.
struct PackRow {
    int id, type;
    const char *product, *title;
    float originalCost, cost, discount;
    int gold, boosters, energyHours;
};
// Two share number 4: buying one withdraws both.
constexpr PackRow Packs[] = {
    {1, PromotionData::MallPack, "giftpack_0199", "giftpack_name1", 1.99f, 1.99f, 1, 2000, 1, 1},
    {2, PromotionData::MallPack, "giftpack_0999", "giftpack_name2", 9.99f, 9.99f, 1, 5000, 1, 2},
    {3, PromotionData::MallPack, "giftpack_1999", "giftpack_name3", 19.99f, 19.99f, 1, 10000, 2, 12},
    {4, PromotionData::MallPack, "giftpack_3999", "giftpack_name4", 39.99f, 39.99f, 1, 25000, 4, 24},
    {4, PromotionData::MallPack, "giftpack_7999", "giftpack_name4", 79.99f, 79.99f, 1, 50000, 10, 48},
    {5, PromotionData::MallPack, "giftpack_9999", "giftpack_name5", 99.99f, 99.99f, 1, 65000, 13, 72},
    {6, PromotionData::OfferPack, "giftpack_0099", "giftpack_name6", 9.99f, 0.99f, 0.1f, 1000, 1, 0},
    {7, PromotionData::OfferPack, "giftpack_0299", "giftpack_name7", 16.99f, 2.99f, 0.2f, 1000, 2, 0},
    {8, PromotionData::OfferPack, "giftpack_0699", "giftpack_name8", 24.99f, 6.99f, 0.3f, 4000, 3, 0},
    {9, PromotionData::OfferPack, "giftpack2_1999", "giftpack_name9", 49.99f, 19.99f, 0.4f, 15000, 6, 0},
};
// Property ids, in the order in which they are shown.
constexpr int MallBoosters[] = {11, 13, 14, 17}, OfferBoosters[] = {11, 13, 14}, MapBoosters[] = {4, 5, 6};
constexpr int GoldId = 1, UnlimitedEnergyId = 2;

// The third row gives 10000 gold, 2 of each of the four mall boosters, 2 of each of the three map
// boosters and an energy entry of 12. An offer stops after gold and its three boosters, so its
// energyHours is not used.
PromotionData::Goods goodsOf(const PackRow &row) {
    PromotionData::Goods goods{{PropertyHardCurrency, GoldId, row.gold, 0}};
    const auto add = [&](int type, const auto &ids) {
        for (int id : ids) goods.emplace_back(type, id, row.boosters, 0);
    };
    if (row.type == PromotionData::OfferPack) {
        add(PropertyPower, OfferBoosters);
        return goods;
    }
    add(PropertyPower, MallBoosters);
    add(PropertyMapPower, MapBoosters);
    goods.emplace_back(PropertyEnergy, UnlimitedEnergyId, row.energyHours, 0);
    return goods;
}

// Built from the number, so packs with the same number share one flag. Changing a number or this
// text would put bought packs on sale again.
std::string boughtKey(int id) { return "NewPromotionBought" + num2str(id); }
const DailyCounter MallPops{"GoldMallWindowPopDay", "GoldMallWindowPopNum"};
// Each promotion has its own day and count, so showing one doesn't use up another's turns.
DailyCounter popsOf(int promotion) {
    return {"PromotionWindowPopDay" + num2str(promotion), "PromotionWindowPopNum" + num2str(promotion)};
}

// The pointer leads into the vector passed in, so that must outlive it; a temporary copy from
// getPromotions would not do.
template <class Fits> const PromotionData *firstOf(const std::vector<PromotionData> &packs, Fits fits) {
    const auto found = std::ranges::find_if(packs, fits);
    return found == packs.end() ? nullptr : &*found;
}

} // namespace

PromotionModel *PromotionModel::instance() { return SingletonTemplate<PromotionModel>::getInstance(); }

void PromotionModel::parse() {
    dayMaxPopWindowNum_ = 3;
    dayMaxPopGoldMallWindowNum_ = 2;
    showAfterLose_ = true;
    popWindowProbability_ = 15;
    minLevel_ = 11;
    // Emptied before the build check, so a build without packs ends with none, while the limits
    // above are set for every build.
    promotions_.clear();
    if (!isBuildFor(OldAppleStore, AndroidStore, AppleStore)) return;
    for (const PackRow &row : Packs)
        promotions_.emplace_back(row.id, row.type, std::string("willowcrafts_") + row.product, row.title,
                                 row.originalCost, row.cost, row.discount, goodsOf(row));
}

// Returns copies, which stay usable after the next parse, unlike the pointers from the lookups
// below.
std::vector<PromotionData> PromotionModel::getPromotions(int type, int) const {
    std::vector<PromotionData> packs;
    std::ranges::copy_if(promotions_, std::back_inserter(packs), [&](const PromotionData &pack) {
        return pack.getPromotionType() == type && !isInvalidPromotion(type, pack.getPromotionID());
    });
    return packs;
}

// Doesn't ask whether the pack was bought, so an answer for an open request can still find its
// goods.
const PromotionData *PromotionModel::getPromotionDataByProductID(const std::string &productId) const {
    return firstOf(promotions_, [&](const PromotionData &pack) { return pack.getProductID() == productId; });
}
// Gives the first match: for number 4 that is the 39.99 pack, never the 79.99 one. Use the product
// id to tell them apart.
const PromotionData *PromotionModel::getPromotionData(int id) const {
    return firstOf(promotions_, [=](const PromotionData &pack) { return pack.getPromotionID() == id; });
}

bool PromotionModel::isInvalidPromotion(int, int id) const { return UserDefaults::getBool(boughtKey(id)); }

// Writes a flag on this device and flushes it at once; the number is all it stores.
void PromotionModel::notifyServer(int id) {
    UserDefaults::setBool(boughtKey(id), true);
    UserDefaults::flush();
}

bool PromotionModel::isTimeLimitPromotionButtonShow(int) const {
    return !TimeLimitPromotionRuler::instance()->getTimeLimitPromotions().empty();
}

// The dice are rolled last, only when the day's limit and the level allow it. With the values from
// parse, level 10 is refused, and at level 11 a roll of 12 opens the window while 40 doesn't. A
// yes isn't counted here: onPopGoldMallWindow must follow, or the limit of 2 a day is never
// reached.
bool PromotionModel::canPopGoldMallWindow(bool suppressed) const {
    if (suppressed || getTodayPopGoldMallWindowNum() >= dayMaxPopGoldMallWindowNum_) return false;
    if (UserModel::instance()->getCurrentLevel() < minLevel_) return false;
    const float roll = Dice::next01() * 100;
    logText("PromotionModel randomProb=%f", roll);
    return roll <= popWindowProbability_;
}

void PromotionModel::onPopGoldMallWindow() { MallPops.add(); }
int PromotionModel::getTodayPopGoldMallWindowNum() const { return MallPops.get(); }
void PromotionModel::onPop(int promotion) { popsOf(promotion).add(); }
int PromotionModel::getTodayPopNum(int promotion) const { return popsOf(promotion).get(); }
