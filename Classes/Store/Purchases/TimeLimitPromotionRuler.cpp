/*
 * Keeps offers as one text in UserDefaults and reads it anew for each query: load() parses it,
 * drops the records that fail and writes back the rest. A new offer is made only when load()
 * returns nothing, so one that is past its end still holds the place until 24 hours after its
 * start. prase() has to run first, since it sets the chance, the daily limit and the minimum
 * level.
 */
#include "Store/Purchases/TimeLimitPromotionRuler.h"

#include "App/DailyCounter.h"
#include "App/SingletonTemplate.h"
#include "App/UserModel.h"
#include "App/Utils.h"
#include "Store/Purchases/PromotionModel.h"
#include "platform/app/Director.h"
#include "platform/base/Clock.h"
#include "platform/base/UserDefaults.h"

#include <algorithm>

namespace {

constexpr char SavedKey[] = "TimeLimitPromotionStr"; // "id--type--product--start--end", one blank between two offers
// An offer that starts at 1000 sells until 44200, and its record lasts until 87400, when the next
// may come.
constexpr int OnSale = 12 * 3600, UntilNext = 24 * 3600;
const DailyCounter Pops{"TimeLimitPromotionWindowPopDay", "TimeLimitPromotionWindowPopNum"};

int now() { return int(Clock::wallSeconds()); }

std::vector<std::string> split(const std::string &text, const char *delimiter) {
    std::vector<std::string> pieces;
    stringSplit(text, delimiter, pieces);
    return pieces;
}

} // namespace

TimeLimitPromotionRuler *TimeLimitPromotionRuler::instance() {
    return SingletonTemplate<TimeLimitPromotionRuler>::getInstance();
}

void TimeLimitPromotionRuler::prase(Ref *) {
    popWindowProbability_ = 30;
    dayMaxPopWindowNum_ = 2;
    minLevel_ = 14;
    addDataIfNecessary();
    Director::instance().events().post("EventTimeLimitPromotionButtonUpdated");
}

// One that starts later is dropped too: the clock was set back, and it would keep others away for as long.
bool TimeLimitPromotionRuler::parseOneLimitedPromotionData(const std::string &record, PromotionData &offer) {
    const std::vector<std::string> fields = split(record, "--");
    // The packs' table must be filled before anything calls load(): a product it doesn't know
    // fails here, and load() then erases the record for good.
    if (fields.size() != 5 || !PromotionModel::instance()->getPromotionDataByProductID(fields[2])) return false;
    // Read as long long, so that adding 24 hours to a large saved number doesn't overflow an int.
    // The cast below is reached only by a start within the last 24 hours, which fits.
    const long long start = str2longlong(fields[3]);
    if (now() < start || now() >= start + UntilNext) return false;
    offer = PromotionData(str2num(fields[0]), str2num(fields[1]), fields[2], int(start), str2num(fields[4]));
    return true;
}

std::string TimeLimitPromotionRuler::getLimitedPromotionDataString(const PromotionData &offer) {
    return num2str(offer.getPromotionID()) + "--" + num2str(offer.getPromotionType()) + "--" + offer.getProductID() +
           "--" + num2str(offer.getStartTime()) + "--" + num2str(offer.getEndTime());
}

TimeLimitPromotionRuler::Offers TimeLimitPromotionRuler::load() {
    Offers offers;
    const std::string saved = UserDefaults::getText(SavedKey);
    if (saved.empty()) return offers;
    const std::vector<std::string> records = split(saved, " ");
    PromotionData offer;
    for (const std::string &record : records)
        if (parseOneLimitedPromotionData(record, offer)) offers.push_back(offer);
    // Fewer offers than records means that some were dropped. If none is left, the text becomes
    // empty and the next load() returns early.
    if (offers.size() != records.size()) savePromotionDatas(offers);
    return offers;
}

void TimeLimitPromotionRuler::savePromotionDatas(const Offers &offers) {
    std::string saved;
    for (const PromotionData &offer : offers)
        saved += (saved.empty() ? "" : " ") + getLimitedPromotionDataString(offer);
    UserDefaults::setText(SavedKey, saved);
    UserDefaults::flush();
}

void TimeLimitPromotionRuler::addDataIfNecessary() {
    if (UserModel::instance()->getCurrentLevel() < minLevel_ || !load().empty()) return;
    const Offers packs = PromotionModel::instance()->getPromotions(PromotionData::OfferPack);
    if (packs.empty()) return;
    const PromotionData &pack = packs.front();
    addLimitedPromotionData(pack.getPromotionID(), pack.getPromotionType(), pack.getProductID(), now(), now() + OnSale);
}

void TimeLimitPromotionRuler::addLimitedPromotionData(int id, int type, const std::string &productId, int start,
                                                      int end) {
    // Saving replaces the whole text, so the offers already there are loaded first and written
    // back with the new one.
    Offers offers = load();
    offers.emplace_back(id, type, productId, start, end);
    savePromotionDatas(offers);
}

void TimeLimitPromotionRuler::sortLimitedPromotionData(Offers &offers) {
    // Stable, so offers with the same end keep their saved order.
    std::ranges::stable_sort(offers, {}, &PromotionData::getEndTime);
}

std::vector<PromotionData> TimeLimitPromotionRuler::getTimeLimitPromotions() {
    addDataIfNecessary();
    Offers offers = load();
    // These are only left out of the result. They stay in the saved text, and so an offer that was
    // bought early still delays the next one. The second of the end itself still counts as on
    // sale.
    std::erase_if(offers, [](const PromotionData &offer) {
        return now() > offer.getEndTime() ||
               PromotionModel::instance()->isInvalidPromotion(offer.getPromotionType(), offer.getPromotionID());
    });
    sortLimitedPromotionData(offers);
    return offers;
}

bool TimeLimitPromotionRuler::canPopWindow(bool, bool, bool) {
    // Asking for the offers can create and save one, so this query isn't free of side effects; a
    // used-up daily limit returns before that. The three flags have no influence.
    if (getTodayPopWindowNum() >= dayMaxPopWindowNum_ || getTimeLimitPromotions().empty()) return false;
    return Dice::next01() * 100 <= popWindowProbability_;
}

void TimeLimitPromotionRuler::onPopup() { Pops.add(); }
int TimeLimitPromotionRuler::getTodayPopWindowNum() const { return Pops.get(); }
