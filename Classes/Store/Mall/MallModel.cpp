/*
 * Fills the gold shop from two constant tables, answers lookups in it and carries out purchases.
 * Parsing copies the rows into the model's vectors, and the lookups hand out pointers into those.
 * A purchase finds its entry, charges the gold and then lets addGoods raise the matching counter
 * in the user model. The item id has a meaning just within its kind, so kind and item travel
 * together from the table to addGoods.
 */
#include "Store/Mall/MallModel.h"

#include "App/Enrolment.h"
#include "App/PowerModel.h"
#include "App/SingletonTemplate.h"
#include "App/UserModel.h"
#include "App/Utils.h"
#include "platform/base/SavedFiles.h"

#include <algorithm>

namespace {

constexpr int FullEnergy = 1, InfiniteEnergy = 2; // item ids of the energy kind
// EnergyOfRefill and InfiniteHours are for one unit and get multiplied by the count bought.
// LastListedId is a shop id, while WheelSpinId and FullPotionId are item ids.
constexpr int EnergyOfRefill = 25, InfiniteHours = 2, WheelSpinId = 1, FullPotionId = 3, LastListedId = 20;

// The shop id names the entry in a purchase and must be unique, since a lookup stops at the first
// match. The item id may repeat across kinds: 14 is both a booster and a map booster here.
struct ShopRow {
    int id, kind, item, cost;
    const char *name, *description;
};
// Order matters where kind and item repeat. Potion 3 stands under shop ids 2 and 22, and a search
// by item gives the earlier row, so 22 is reached by its shop id alone.
constexpr ShopRow Shop[] = {
    {1, ShopData::Potion, 2, 4, "middle_potion_name", "middle_potion_desc"},
    {2, ShopData::Potion, 3, 19, "big_potion_name", "big_potion_desc"},
    {11, ShopData::Booster, 1, 900, "spoon_name", "spoon_desc_short"},
    {12, ShopData::Booster, 2, 60, "plus_one_name", "plus_one_desc_short"},
    {13, ShopData::Booster, 3, 1800, "cross_bomb_name", "cross_bomb_desc_short"},
    {14, ShopData::Booster, 4, 1200, "storm_name", "storm_desc_short"},
    {15, ShopData::Booster, 6, 900, "step_five_name", "step_five_desc_short"},
    {16, ShopData::Booster, 8, 14, "dragon_energy_name", "dragon_energy_desc_short"},
    {17, ShopData::Booster, 14, 1200, "glove_name", "glove_desc_short"},
    {21, ShopData::RoadBlocker, 0, 9, "", ""},
    {22, ShopData::Potion, 3, 19, "", ""},
    {24, ShopData::MapBooster, 9, 400, "line_and_bomb_name", "line_and_bomb_desc_short"},
    {25, ShopData::MapBooster, 13, 300, "map_storm_name", "map_storm_desc_short"},
    {26, ShopData::MapBooster, 14, 400, "double_plane_name", "double_plane_desc_short"},
    {40, ShopData::Energy, FullEnergy, 900, "full_energy_name", "full_energy_desc"},
    {41, ShopData::Energy, InfiniteEnergy, 1500, "infinite_energy_2h_name", "infinite_energy_2h_desc"},
    {42, ShopData::WheelSpin, WheelSpinId, 40, "", ""},
};

struct Price {
    int original, discount;
};
struct BundleRow {
    int id, kind, item, count;
    const char *name, *description;
    Price here, elsewhere; // by platform
};
// Each price pair is the original, then the discounted one. Shop id 31 thus costs 23 instead of 27
// on the platforms of the first pair, and 98 instead of 114 on the others.
constexpr BundleRow Bundles[] = {
    {31, ShopData::Booster, 1, 3, "spoon_name", "spoon_desc_jelly", {27, 23}, {114, 98}},
    {32, ShopData::Booster, 2, 3, "plus_one_name", "plus_one_desc_new", {36, 30}, {144, 118}},
    {33, ShopData::Booster, 3, 3, "cross_bomb_name", "cross_bomb_desc_new", {42, 36}, {174, 148}},
    {34, ShopData::Booster, 4, 3, "storm_name", "storm_desc_new", {42, 36}, {234, 198}},
    {35, ShopData::Booster, 6, 3, "step_five_name", "step_five_desc_new", {57, 55}, {174, 158}},
    {36, ShopData::Booster, 8, 3, "dragon_energy_name", "dragon_energy_desc_new", {42, 36}, {234, 198}},
};

// Gives a pointer into the vector itself, not a copy, or null when nothing fits. It goes stale
// once the vector is cleared or grows, so callers shouldn't keep it across another init.
template <class Entry, class Fits> const Entry *firstOf(const std::vector<Entry> &table, Fits fits) {
    const auto entry = std::ranges::find_if(table, fits);
    return entry == table.end() ? nullptr : &*entry;
}

// Unlimited energy is counted in hours: 3 units make 6. A refill adds points instead: 3 units make
// 75. An id that is neither does nothing.
void addEnergy(int id, int count) {
    if (id == InfiniteEnergy) UserModel::instance()->useEnergy(InfiniteHours * count);
    // The accessor itself may be unset, so it is tested before the call, and its result is tested
    // again on the next line.
    if (id != FullEnergy || !enrolment().energy) return;
    if (EnergyService *energy = enrolment().energy()) energy->addEnergy(EnergyOfRefill * count);
}

// Road blockers and wheel spins are no goods to keep: their buyers act on the purchase.
void addGoods(int kind, int id, int count) {
    UserModel *user = UserModel::instance();
    switch (kind) {
    // The setters take a new total, not a difference, so the present number is read first: 4
    // potions and 2 bought are stored as 6. The two booster kinds below work alike on separate
    // counters.
    case ShopData::Potion: user->setPotionNum(id, user->getPotionNum(id) + count); break;
    case ShopData::Booster: user->setPowerNum(id, user->getPowerNum(id) + count); break;
    case ShopData::MapBooster: user->setMapPowerNum(id, user->getMapPowerNum(id) + count); break;
    case ShopData::Energy: addEnergy(id, count); break;
    default: break;
    }
}

} // namespace

std::string ShopData::getIconInShop() const {
    // Map boosters are looked up in a table of their own. Asking the ordinary one would give
    // another item's picture, as the ids of both kinds overlap.
    if (itemType_ == MapBooster) {
        const MapPowerData *power = PowerModel::instance()->getMapPowerData(itemID_);
        return power ? power->getResouceName() : "";
    }
    // Kinds other than boosters end with null here and so with an empty name, as does a booster
    // that the power model doesn't know.
    const GamePowerData *power = itemType_ == Booster ? PowerModel::instance()->getGamePowerData(itemID_) : nullptr;
    return power ? power->getResouceName() : "";
}

MallModel *MallModel::instance() { return SingletonTemplate<MallModel>::getInstance(); }

// May run again: both parsers clear their vector first, so entries don't double. Pointers handed
// out before that become invalid.
bool MallModel::init() {
    parseShopData();
    parseBundlingData();
    return true;
}

void MallModel::parseShopData() {
    shop_.clear();
    for (const ShopRow &row : Shop) shop_.emplace_back(row.id, row.kind, row.item, row.cost, row.name, row.description);
}

void MallModel::parseBundlingData() {
    // The platform is settled once, before the loop, so all bundles come from the same price
    // column.
    const bool here = isBuildFor(AndroidStore, AppleStore, VideoStore);
    bundles_.clear();
    for (const BundleRow &row : Bundles) {
        const Price price = here ? row.here : row.elsewhere;
        bundles_.emplace_back(row.id, row.kind, row.item, price.original, price.discount, row.count, row.name,
                              row.description);
    }
}

// Both parts must match, because an item id alone is ambiguous: item 2 is a potion, a booster and
// an energy entry.
const ShopData *MallModel::find(int kind, int itemId) const {
    return firstOf(shop_,
                   [=](const ShopData &entry) { return entry.getItemType() == kind && entry.getItemID() == itemId; });
}

const ShopData *MallModel::getShopData(int shopId) const {
    return firstOf(shop_, [=](const ShopData &entry) { return entry.getShopID() == shopId; });
}
const ShopData *MallModel::getGamePowerShopData(int boosterId) const { return find(ShopData::Booster, boosterId); }
const ShopData *MallModel::getPotionShopData(int potionId) const { return find(ShopData::Potion, potionId); }
const ShopData *MallModel::getEnergyShopData(int id) const { return find(ShopData::Energy, id); }
const ShopData *MallModel::getWheelLotteryShopData() const { return find(ShopData::WheelSpin, WheelSpinId); }
// Looks among the potions, not the energy kind. Potion 3 leads to shop id 2, whereas
// getEnergyShopData(1) leads to shop id 40.
const ShopData *MallModel::getFullEnergyShopData() const { return find(ShopData::Potion, FullPotionId); }
// Road blockers have no variants, so their single row carries item id 0.
const ShopData *MallModel::getRoadBlockerShopData() const { return find(ShopData::RoadBlocker, 0); }

const BundlingItemData *MallModel::getShopBundlingDataByShopID(int shopId) const {
    return firstOf(bundles_, [=](const BundlingItemData &bundle) { return bundle.getShopID() == shopId; });
}
// The item id is enough as long as all bundles are boosters. A bundle of another kind with the
// same item id would be hidden behind the earlier row.
const BundlingItemData *MallModel::getShopBundlingDataByItemID(int itemId) const {
    return firstOf(bundles_, [=](const BundlingItemData &bundle) { return bundle.getItemID() == itemId; });
}

// Lists potions and boosters by comparing with the enum's order, then drops the high ids. The
// present table yields 1, 2 and 11 to 17. Shop id 22 is a potion but lies above 20, and 24 fails
// by its kind already.
std::vector<int> MallModel::getShopIDs() const {
    std::vector<int> ids;
    for (const ShopData &entry : shop_)
        if (entry.getItemType() <= ShopData::Booster && entry.getShopID() <= LastListedId)
            ids.push_back(entry.getShopID());
    return ids;
}

// The price is the whole sum to charge. It isn't multiplied by the count here, nor taken from the
// entry's cost.
bool MallModel::buyGoods(int shopId, int count, int price, int source, int level) {
    const ShopData *entry = getShopData(shopId);
    if (count <= 0 || price <= 0 || !entry) return false;
    // Declared before the charge so that its scope reaches over both the payment and the goods
    // until the return.
    const OneSave whole; // the price and what it buys
    // Charging comes before giving. If the gold isn't taken, the function returns with no counter
    // touched.
    if (!UserModel::instance()->useHardCurrency(price, shopId, count, num2str(source), level)) return false;
    addGoods(entry->getItemType(), entry->getItemID(), count);
    return true;
}

bool MallModel::buyBundlingShop(int shopId, int count, const std::string &source, int level) {
    const BundlingItemData *bundle = getShopBundlingDataByShopID(shopId);
    if (count <= 0 || !bundle) return false;
    // Unlike buyGoods, this takes the price from the table: a count of 2 for shop id 31 at 23
    // makes 46.
    const int price = count * bundle->getDiscountPrice();
    const OneSave whole;
    if (!UserModel::instance()->useHardCurrency(price, shopId, count, source, level)) return false;
    addGoods(bundle->getItemType(), bundle->getItemID(), count);
    return true;
}
