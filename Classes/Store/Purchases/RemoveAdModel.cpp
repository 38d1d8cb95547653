/*
 * Keeps a bought flag and the time of the last offer in UserDefaults, with a per-day count beside
 * them, and decides from these whether the offer's button and its self-opening window may appear.
 * The window's test includes the button's, so a purchase ends both. init() must run before either
 * test, as it sets the level and the daily limit they read.
 */
#include "Store/Purchases/RemoveAdModel.h"

#include "App/DailyCounter.h"
#include "App/MobileDevice.h"
#include "App/SingletonTemplate.h"
#include "App/UserModel.h"
#include "Store/Purchases/InAppPurchaseModel.h"
#include "WorldMap/MapButtonLayer.h"
#include "platform/base/Clock.h"
#include "platform/base/UserDefaults.h"

namespace {

constexpr char BoughtKey[] = "RemoveAd", LastTimeKey[] = "RemoveAdWindowLastShowTime";
constexpr float PopChance = 50; // percent
const DailyCounter Shown{"RemoveAdDay", "RemoveAdWindowShowNum"};

bool isSold() { return !InAppPurchaseModel::instance()->getRemoveAdProductId().empty(); }

} // namespace

RemoveAdModel *RemoveAdModel::instance() { return SingletonTemplate<RemoveAdModel>::getInstance(); }

void RemoveAdModel::init() {
    // Until this runs, the limit is 0 and the window can't pop at all.
    dayMaxShowCount_ = 2;
    minLevel_ = 13;
}

bool RemoveAdModel::getRemoveAd() const { return UserDefaults::getBool(BoughtKey); }

void RemoveAdModel::setRemoveAd() {
    UserDefaults::setBool(BoughtKey, true);
    UserDefaults::flush();
    MobileDevice::hideAdBanner(); // it would stay until the next scene
    arrangeMapButtons();
}

bool RemoveAdModel::isRemoveAdButtonShow() const {
    return UserModel::instance()->getCurrentLevel() >= minLevel_ && !getRemoveAd() && isSold();
}

bool RemoveAdModel::canPopRemoveAdWindow() const {
    // The dice come last, so a roll is spent only when everything else allows the window. A roll
    // of 0.49 gives 49 and passes; 0.5 gives 50 and fails.
    return isRemoveAdButtonShow() && getTodayShowNum() < dayMaxShowCount_ && Dice::next01() * 100 < PopChance;
}

void RemoveAdModel::onShow() {
    addTodayShowNum();
    setLastShowTime();
}

int RemoveAdModel::getTodayShowNum() const { return Shown.get(); }
void RemoveAdModel::addTodayShowNum() { Shown.add(); }

void RemoveAdModel::setLastShowTime() {
    UserDefaults::setInt(LastTimeKey, int(Clock::wallSeconds()));
    UserDefaults::flush();
}

int RemoveAdModel::getLastShowTime() const { return UserDefaults::getInt(LastTimeKey); }
