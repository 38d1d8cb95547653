/*
 * Keeps the player's record as texts under integer keys in an encrypted dictionary, and a few
 * flags in UserDefaults. firstUse() has to run first: it creates record_, which the getters and
 * setters use without a check. store() writes one record, saves it if asked and then posts events.
 * The three kinds of countable goods share countWithLimited(), setCount() and spend(), each
 * steered by a Stock. Limited goods, energy and the world type come from hooks in enrolment() that
 * may be unset.
 */
#include "App/UserModel.h"

#include "App/DataManager.h"
#include "App/Enrolment.h"
#include "App/GameTextModel.h"
#include "App/MobileDevice.h"
#include "App/PowerModel.h"
#include "App/PropertyModel.h"
#include "App/SingletonTemplate.h"
#include "App/Utils.h"
#include "platform/app/Director.h"
#include "platform/base/Files.h"
#include "platform/base/Log.h"
#include "platform/base/SavedFiles.h"
#include "platform/base/UserDefaults.h"

#include <algorithm>
#include <limits>

namespace {

constexpr int TranscriptWorld = 1;
constexpr int HighestStoredLevel = 5999;
// The upper end of what amount() returns. It stays three times MostAtOnce below the int limit, so
// gains of that size can be added without overflow.
constexpr int MostStored = std::numeric_limits<int>::max() - 3 * MostAtOnce; // room for what is added
constexpr int MostStars = 3, MostScore = 1000000;

// What every player's record holds, with a new player's values; the name is made up.
struct FirstRecord {
    int key;
    const char *text;
    // Posted ahead of the general event when the row is stored; null for none.
    const char *event = nullptr;
};
constexpr char PowerEvent[] = "EventUserPowerChanged", MapPowerEvent[] = "EventUserMapPowerChanged";
// Also the test for completeness in firstUse(): a row added here sends each existing file without
// that key through the repair there. A null text is replaced by MobileDevice::getName().
constexpr FirstRecord FirstRecords[] = {
    {UserModel::KeyUserID, "0"},
    {UserModel::KeyHardCurrency, "200"},
    {UserModel::KeyEnergy, "25"},
    {UserModel::KeyCurrentLevel, "1"},
    {UserModel::KeyIcon, "1"},
    {UserModel::KeyName, nullptr},
    {UserModel::KeyPowerBase + 1, "3", PowerEvent},
    {UserModel::KeyPowerBase + 3, "3", PowerEvent},
    {UserModel::KeyPowerBase + 4, "3", PowerEvent},
    {UserModel::KeyPowerBase + 14, "3", PowerEvent},
    {UserModel::KeyMapPowerBase + 9, "3", MapPowerEvent},
    {UserModel::KeyMapPowerBase + 13, "3", MapPowerEvent},
    {UserModel::KeyMapPowerBase + 14, "3", MapPowerEvent},
};

int currentWorldType() { return enrolment().currentWorldType ? enrolment().currentWorldType() : 0; }

// Retries are counted apart for the transcript world, so getRetryNum() and setRetryNum() reach the
// entry of the world that is current when they are called.
const char *retryKey() { return currentWorldType() == TranscriptWorld ? "TranscriptRetryNumKey" : "RetryNumKey"; }

// Without the hook there are no limited goods, and the sums that use this fall back to the stored
// counts.
int limitedNum(int type, int propertyId, int validTime = 0) {
    const auto &goods = enrolment().limitedGoods;
    return goods ? goods()->getLimitedPropertyNum(type, propertyId, validTime) : 0;
}

// T is deduced from the setter and from the value, so both must have exactly the same type.
// Flushing at once means that the value does not wait for a later write.
template <class T> void saveDefault(void (*set)(std::string_view, T), const char *key, T value) {
    set(key, value);
    UserDefaults::flush();
}

// Entry i belongs to level i + 1. A null array gives an empty list.
std::vector<int> readLevelRoles() {
    std::vector<int> roles;
    Array *levels = BaseData::getArray(DataManager::instance()->writableOrAsset("world_5.1.0.json"), "levels");
    for (int i = 0; levels && i < levels->size(); ++i)
        roles.push_back(BaseData::getIntValue(levels->dictionary(i), "type"));
    return roles;
}

} // namespace

const UserModel::Stock UserModel::Powers = {KeyPowerBase, PropertyPower, PowerEvent, PropertyModel::powerID2propertyID};
const UserModel::Stock UserModel::Potions = {KeyPotionBase, PropertyPotion, "EventUserPotionChanged",
                                             PropertyModel::potionID2propertyID};
const UserModel::Stock UserModel::MapPowers = {KeyMapPowerBase, PropertyMapPower, MapPowerEvent,
                                               PropertyModel::mapPowerID2propertyID};

UserModel *UserModel::instance() { return SingletonTemplate<UserModel>::getInstance(); }

// An empty record makes a new player and a complete one is left alone. What lies between is
// repaired: with a level, the values still there stay and the gaps get first values, so a lost
// hard currency comes back as 200.
void UserModel::firstUse() {
    record_ = EncryptedDict::create("user1.dat");
    if (record_->isEmpty()) return createNewUser();
    if (std::ranges::all_of(FirstRecords, [this](const FirstRecord &row) { return record_->has(row.key); })) return;
    // A damaged file. Its records lie in the order of their keys: with the level, what it still holds is a player.
    const OneSave whole;
    // Has to come before both ways of refilling the record, since both write to it.
    record_->setAside();
    if (!record_->has(KeyCurrentLevel)) return createNewUser();
    addMissingRecords();
}

void UserModel::createNewUser() {
    logLine("Create New User.");
    const OneSave whole; // half a player would never be completed
    // addMissingRecords() skips keys that exist, so a new player gets the first values only if the
    // old ones are cleared beforehand.
    record_->clear();
    setIsNewUser(true);
    addMissingRecords();
}

void UserModel::addMissingRecords() {
    for (const auto &[key, text, event] : FirstRecords)
        if (!record_->has(key)) store(key, text ? text : MobileDevice::getName(), true, event);
}

int UserModel::number(int key) const { return str2num(record_->get(key)); }
// A negative text counts as 0 and an oversized one as MostStored, so callers can add to the result
// or compare it without checks of their own. number() gives the value as it was read.
int UserModel::amount(int key) const { return std::clamp(number(key), 0, MostStored); }

// The value is set, and saved if asked, before the events go out, so a listener that reads the
// model finds the new value. Without `save` it stays in memory until a later call serializes the
// record.
void UserModel::store(int key, const std::string &text, bool save, const char *event) {
    record_->set(key, text);
    if (save) record_->serialize();
    Events &events = Director::instance().events();
    if (event) events.post(event);
    events.post("EventUserPropertyChanged", Integer::create(key));
}

float UserModel::getEnergyInUserData() const { return str2float(record_->get(KeyEnergy)); }

int UserModel::getCurrentLevel(int) const { return amount(KeyCurrentLevel); }

int UserModel::getLevelStar(int level) const { return std::min(number(getLevelStarKey(level)), MostStars); }

int UserModel::getLevelScore(int level) const { return std::min(number(getLevelScoreKey(level)), MostScore); }

void UserModel::setUserID(int id, bool save) { store(KeyUserID, num2str(id), save); }
void UserModel::setName(const std::string &name, bool save) { store(KeyName, name, save); }
void UserModel::setHardCurrency(int amount, bool save) { store(KeyHardCurrency, num2str(amount), save); }
void UserModel::setSoftCurrency(int amount, bool save) { store(KeySoftCurrency, num2str(amount), save); }
void UserModel::setEnergyInUserData(float energy, bool save) { store(KeyEnergy, float2str(energy), save); }
void UserModel::setIcon(int icon, bool save) { store(KeyIcon, num2str(icon), save); }
void UserModel::setLimitedPropertySrc(const std::string &text, bool save) { store(KeyLimitedProperty, text, save); }

// Level 0 leaves the stored progress as it is.
void UserModel::setCurrentLevel(int level, int worldType) {
    if (level != 0 && worldType != TranscriptWorld) store(KeyCurrentLevel, num2str(level), true);
}

void UserModel::changeCurrentLevelID(int level) { setCurrentLevel(level, currentWorldType()); }

// The stars are set directly and the score goes through store(), so one save covers both and the
// one event carries the score's key. The keys take level % 10000, so without a limit level 10001
// would overwrite level 1.
void UserModel::setLevelInfo(int level, int stars, int score, bool save) {
    if (level > HighestStoredLevel) return;
    record_->set(getLevelStarKey(level), num2str(stars));
    store(getLevelScoreKey(level), num2str(score), save);
}

void UserModel::setCount(const Stock &stock, int id, int count) {
    if (count >= 0) store(stock.keyBase + id, num2str(count), true, stock.event);
}

// With 10 stored and 2 limited ones the result is 12. spend() relies on this sum for its check.
int UserModel::countWithLimited(const Stock &stock, int id) const {
    return amount(stock.keyBase + id) + limitedNum(stock.limitedType, stock.propertyId(id));
}

void UserModel::setPowerNum(int id, int count) { setCount(Powers, id, count); }
void UserModel::setPotionNum(int id, int count) { setCount(Potions, id, count); }
void UserModel::setMapPowerNum(int id, int count) { setCount(MapPowers, id, count); }

int UserModel::getPowerNumIncludeLimited(int id) const { return countWithLimited(Powers, id); }
int UserModel::getPotionNumIncludeLimited(int id) const { return countWithLimited(Potions, id); }
// Counts the unlimited kind on top. spend() does not see that kind, which is why useMapPower()
// asks for it beforehand.
int UserModel::getMapPowerNumIncludeLimited(int id) const {
    return countWithLimited(MapPowers, id) +
           limitedNum(PropertyUnlimitedMapPower, PropertyModel::mapPowerID2propertyID(id));
}

// Only the amount matters here; the unnamed parameters have no effect.
bool UserModel::useHardCurrency(int amount, int, int, const std::string &, int) {
    const int owned = getHardCurrency();
    if (owned < amount) return false;
    setHardCurrency(owned - amount, true);
    return true;
}

// The whole count is checked before anything is taken. With 2 limited and 5 stored, a count of 4
// passes; the limited ones leave 2 missing, and the stored count becomes 3.
bool UserModel::spend(const Stock &stock, int id, int count) {
    if (count < 0 || countWithLimited(stock, id) < count) return false;
    int missing = count;
    const OneSave whole;
    if (enrolment().limitedGoods)
        enrolment().limitedGoods()->useLimitedProperty(stock.limitedType, stock.propertyId(id), missing, 0);
    // Skipped when the limited goods covered everything, so the stored count is neither written
    // nor announced.
    if (missing > 0) setCount(stock, id, amount(stock.keyBase + id) - missing);
    return true;
}

bool UserModel::usePower(int id, int count) { return spend(Powers, id, count); }

bool UserModel::usePotion(int id, int count, int validTime) {
    const OneSave whole;
    // With 0, limited and stored potions both count. Any other time accepts only limited potions
    // of that time and leaves the stored ones untouched.
    if (validTime == 0) {
        if (!spend(Potions, id, count)) return false;
    } else {
        const int propertyId = PropertyModel::potionID2propertyID(id);
        int missing = count;
        // limitedNum() is 0 without the hook, so a positive count that passes this check proves
        // that the hook is there for the next line. A count of 0 passes without it, hence the test
        // on that line.
        if (count < 0 || limitedNum(PropertyPotion, propertyId, validTime) < count) return false;
        if (count > 0) enrolment().limitedGoods()->useLimitedProperty(PropertyPotion, propertyId, missing, validTime);
    }
    // Reached only after the potions are paid for.
    if (enrolment().energy) enrolment().energy()->addEnergy(count);
    return true;
}

bool UserModel::useMapPower(int id, int count) {
    // Holding an unlimited one makes the use free, whatever the count.
    if (limitedNum(PropertyUnlimitedMapPower, PropertyModel::mapPowerID2propertyID(id)) != 0) return true;
    return spend(MapPowers, id, count);
}

// Adds to `total` without resetting it, so the caller chooses the start, and what it starts with
// is charged too. From 0, costs of 3 and 5 make 8. An unknown id returns before anything is spent,
// with the costs so far left in `total`.
bool UserModel::useCurrencyForMapPower(const std::vector<int> &ids, int &total) {
    for (int id : ids) {
        const MapPowerData *power = PowerModel::instance()->getMapPowerData(id);
        if (!power) return false;
        total += power->getBeanCost();
    }
    return useHardCurrency(total);
}

bool UserModel::useEnergy(int hours) {
    if (!enrolment().energy) return false;
    enrolment().energy()->addInfiniteHours(hours);
    return true;
}

int UserModel::getRetryNum() const { return UserDefaults::getInt(retryKey()); }
void UserModel::setRetryNum(int count) { saveDefault(UserDefaults::setInt, retryKey(), count); }
bool UserModel::getIsNewUser() const { return UserDefaults::getBool("IsNewUserKey"); }
void UserModel::setIsNewUser(bool isNew) { saveDefault(UserDefaults::setBool, "IsNewUserKey", isNew); }
bool UserModel::getIsPayUser() const { return UserDefaults::getBool("IsPayUserKey"); }
void UserModel::setIsPayUser() { saveDefault(UserDefaults::setBool, "IsPayUserKey", true); }
int UserModel::getBackgroundIndex() const { return UserDefaults::getInt("BackgroundIndexKey"); }
void UserModel::setBackgroundIndex(int index) { saveDefault(UserDefaults::setInt, "BackgroundIndexKey", index); }

std::string UserModel::getIconPicPath() const {
    const std::string path = "Icon/avatar_icon_" + num2str(getIcon()) + ".png";
    // An icon number without a picture shows the first avatar, while the stored number stays.
    return Files::exists(path) ? path : "Icon/avatar_icon_1.png";
}

std::string UserModel::getDisplayLevelString(int level, bool isShort) const {
    const char *key = isShort && MobileDevice::isIPhoneX() ? "game_level_title_short" : "game_level_title";
    return GameTextModel::instance()->getTextWithParameter(key, num2str(level));
}

int UserModel::getLevelRoleID(int level) const {
    // Read on the first call and kept. The optional tells "not read yet" from "read but empty", so
    // an empty list is not read again. Levels outside the list give 0.
    if (!levelRoles_) levelRoles_ = readLevelRoles();
    return level >= 1 && level <= static_cast<int>(levelRoles_->size()) ? (*levelRoles_)[std::size_t(level - 1)] : 0;
}
