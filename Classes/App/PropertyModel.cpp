/*
 * Translates between the ids of goods and those of boosters and potions, and uses this to find a
 * good's icon and name and to credit it. Small tables hold the id pairs, and one search serves
 * them in both directions. Rewards end up in the user model, in the store of limited goods or in
 * the energy model, depending on type and valid time. The last two are reached through enrolment
 * hooks, which are tested before use.
 */
#include "App/PropertyModel.h"

#include "App/Enrolment.h"
#include "App/PowerModel.h"
#include "App/SingletonTemplate.h"
#include "App/UserModel.h"

namespace {

struct Pair {
    int boosterId, propertyId;
};

// Ids must stay unique in each column, since the search stops at the first match.
constexpr Pair PowerIds[] = {{1, 11}, {2, 12}, {3, 13}, {4, 14}, {6, 15}, {8, 16}, {14, 17}};
// Map boosters without a row, such as 4 or 15, can't be given as goods: their property id is -1.
constexpr Pair MapPowerIds[] = {{3, 1}, {1, 2}, {2, 3}, {9, 4}, {13, 5}, {14, 6}};
constexpr Pair PotionIds[] = {{1, 1}, {2, 2}, {3, 3}, {4, 4}};

// The member pointers choose which column is searched and which is returned. With PowerIds, 6 from
// Booster to Property gives 15, and 15 the other way gives 6.
template <std::size_t N> int partner(const Pair (&table)[N], int Pair::*from, int id, int Pair::*to) {
    for (const Pair &row : table)
        if (row.*from == id) return row.*to;
    return -1;
}

constexpr auto Booster = &Pair::boosterId, Property = &Pair::propertyId;

// An unknown id becomes -1, which no booster has, so the result is null and callers must test it.
const GamePowerData *powerOf(const PropertyData &good) {
    return PowerModel::instance()->getGamePowerData(PropertyModel::propertyID2PowerID(good.getID()));
}

const MapPowerData *mapPowerOf(const PropertyData &good) {
    return PowerModel::instance()->getMapPowerData(PropertyModel::propertyID2MapPowerID(good.getID()));
}

// Does nothing while the limitedGoods hook is unset. The good's own property id is passed on, not
// the booster id.
void addLimited(const PropertyData &good, int count) {
    if (enrolment().limitedGoods)
        enrolment().limitedGoods()->addLimitedProperty(good.getType(), good.getID(), count, good.getValidTime());
}

} // namespace

PropertyModel *PropertyModel::instance() { return SingletonTemplate<PropertyModel>::getInstance(); }

int PropertyModel::powerID2propertyID(int id) { return partner(PowerIds, Booster, id, Property); }
int PropertyModel::propertyID2PowerID(int id) { return partner(PowerIds, Property, id, Booster); }
int PropertyModel::mapPowerID2propertyID(int id) { return partner(MapPowerIds, Booster, id, Property); }
int PropertyModel::propertyID2MapPowerID(int id) { return partner(MapPowerIds, Property, id, Booster); }
int PropertyModel::potionID2propertyID(int id) { return partner(PotionIds, Booster, id, Property); }
int PropertyModel::propertyID2PotionID(int id) { return partner(PotionIds, Property, id, Booster); }

std::string PropertyModel::getResName(const PropertyData &good) const {
    switch (good.getType()) {
    case PropertyHardCurrency: return "UI/general_gold_icon.png";
    case PropertySoftCurrency: return "Icon/softcurrency_bean_icon.png";
    case PropertyPotion: return "Powers/prop_infinite_energy.png";
    case PropertyPower: {
        const GamePowerData *power = powerOf(good);
        return power ? power->getResouceName() : "";
    }
    // The id decides here: 1 is energy points, 2 is unlimited energy, which shares its picture
    // with the potion.
    case PropertyEnergy:
        if (good.getID() == 1) return "Powers/prop_energy.png";
        return good.getID() == 2 ? "Powers/prop_infinite_energy.png" : "";
    case PropertyMapPower:
    case PropertyUnlimitedMapPower: {
        const MapPowerData *power = mapPowerOf(good);
        return power ? power->getResouceName() : "";
    }
    default: return "";
    }
}

std::string PropertyModel::getPropertyNameKey(const PropertyData &good) const {
    switch (good.getType()) {
    case PropertyHardCurrency: return "hard_currency_name";
    case PropertyPotion:
    case PropertyEnergy: return "lives_name";
    case PropertyPower: {
        const int id = propertyID2PowerID(good.getID());
        // The hook gets the booster id, not the property id, so the translation has to come first.
        return id != -1 && enrolment().boosterNameKey ? enrolment().boosterNameKey(id) : "";
    }
    case PropertyMapPower:
    case PropertyUnlimitedMapPower: {
        const MapPowerData *power = mapPowerOf(good);
        return power ? power->getName() + "_name" : "";
    }
    default: return "";
    }
}

// Adds to what the player has, never replacing it. A type or id that isn't known credits nothing.
void PropertyModel::addReward(const PropertyData &good) {
    UserModel *user = UserModel::instance();
    const int count = good.getNum();
    switch (good.getType()) {
    case PropertyHardCurrency: return user->setHardCurrency(user->getHardCurrency() + count, true);
    case PropertySoftCurrency: return user->setSoftCurrency(user->getSoftCurrency() + count, true);
    case PropertyPotion:
        // The pairs are equal numbers today, but the lookup also keeps out ids beyond 1 to 4.
        if (const int id = propertyID2PotionID(good.getID()); id != -1)
            user->setPotionNum(id, user->getPotionNum(id) + count);
        return;
    case PropertyPower:
        if (const GamePowerData *power = powerOf(good)) {
            // A valid time sends the good to the limited store instead of the stock. Id 15, amount
            // 2 and time 24 is stored as limited; with time 0 the stock of power 6 grows by 2.
            if (good.isTimeLimited()) return addLimited(good, count);
            user->setPowerNum(power->getPowerID(), user->getPowerNum(power->getPowerID()) + count);
        }
        return;
    case PropertyEnergy:
        if (!enrolment().energy) return;
        if (good.getID() == 1) enrolment().energy()->addEnergy(count);
        // For id 2 the amount counts hours, so it must not reach addEnergy.
        if (good.isUnlimitedEnergy()) enrolment().energy()->oweInfiniteHours(count);
        return;
    case PropertyMapPower:
        if (const MapPowerData *power = mapPowerOf(good)) {
            if (good.isTimeLimited()) return addLimited(good, count);
            user->setMapPowerNum(power->getMapPowerID(), user->getMapPowerNum(power->getMapPowerID()) + count);
        }
        return;
    case PropertyUnlimitedMapPower: // a time of free use, not a stock
        // The count is 1 whatever the amount says, and without a valid time nothing is given.
        if (good.isTimeLimited()) addLimited(good, 1);
        return;
    }
}
