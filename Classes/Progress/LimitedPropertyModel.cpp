/*
 * Keeps goods with an end time as space-separated records in UserModel, with goods_ as the working
 * copy. Questions and changes first read the text again through
 * parseAndRemoveExpiredFromUserModel, which drops what is over and writes the rest back. A change
 * then edits goods_, saves it and posts an event for potions and power, in that order, so that a
 * listener who asks again reads the new state.
 */
#include "Progress/LimitedPropertyModel.h"

#include "App/GameTextModel.h"
#include "App/SingletonTemplate.h"
#include "App/UserModel.h"
#include "App/Utils.h"
#include "Engine/PopupMessage.h"
#include "Scene/GameLayer.h"
#include "Scene/SceneEnrolment.h"
#include "platform/app/Director.h"
#include "platform/base/Clock.h"

#include <algorithm>

namespace {

constexpr int NoticeGapMs = 2000;
constexpr int Hour = 3600;
constexpr long long LatestSecond = 0x7fffffff;

int now() { return static_cast<int>(Clock::wallSeconds()); }

// A record holds 32 bits.
int endOf(int validTime) {
    // Two meanings share one number: up to LongestHours it is a length in hours, above that it is
    // already an end in wall-clock seconds. So 2 hours at second 1000000 end at 1007200. The
    // product is taken in 64 bits and cut to LatestSecond before it is narrowed to an int.
    if (validTime > LongestHours) return validTime;
    return static_cast<int>(std::min(now() + validTime * static_cast<long long>(Hour), LatestSecond));
}

void postChange(int type) {
    if (type == PropertyPotion) Director::instance().events().post("EventUserPotionChanged");
    if (type == PropertyPower) Director::instance().events().post("EventUserPowerChanged");
}

// A validTime of 0 matches any end; another value must equal the stored end second, not a number
// of hours.
bool matches(const PropertyData &good, int type, int id, int validTime) {
    return good.getType() == type && good.getID() == id && (validTime == 0 || good.getValidTime() == validTime);
}

} // namespace

LimitedPropertyModel *LimitedPropertyModel::getInstance() {
    return SingletonTemplate<LimitedPropertyModel>::getInstance();
}

void LimitedPropertyModel::parseAndRemoveExpiredFromUserModel() {
    std::vector<std::string> records;
    stringSplit(UserModel::instance()->getLimitedPropertySrc(), " ", records);
    goods_.clear();
    for (const auto &record : records)
        if (PropertyData good; parseOneLimitedPropertyData(record, good)) goods_.push_back(good);
    // Fewer goods than records means that some were unreadable, empty or over. Only then is the
    // text written, so a plain question costs no save.
    if (goods_.size() < records.size()) saveToUserModel();
}

void LimitedPropertyModel::saveToUserModel() {
    std::string text;
    for (const auto &good : goods_) text += (text.empty() ? "" : " ") + getLimitedPropertyString(good);
    UserModel::instance()->setLimitedPropertySrc(text, true);
}

std::vector<PropertyData> LimitedPropertyModel::getAllLimitedPropertyData() {
    parseAndRemoveExpiredFromUserModel();
    return goods_;
}

std::vector<PropertyData> LimitedPropertyModel::getLimitedPropertyData(int type, int id) {
    std::vector<PropertyData> found = getAllLimitedPropertyData();
    std::erase_if(found, [&](const PropertyData &good) { return !matches(good, type, id, 0); });
    sortLimitedPropertyData(found);
    return found;
}

int LimitedPropertyModel::getLimitedPropertyNum(int type, int id, int validTime) {
    parseAndRemoveExpiredFromUserModel();
    // The sum is capped after each addition, so many stacks together never report more than
    // MostAtOnce.
    int count = 0;
    for (const auto &good : goods_)
        if (matches(good, type, id, validTime)) count = std::min(count + good.getNum(), MostAtOnce);
    return count;
}

int LimitedPropertyModel::getNextEnd(int type, int id) {
    parseAndRemoveExpiredFromUserModel();
    const auto next = std::ranges::find_if(goods_, [=](const auto &good) { return matches(good, type, id, 0); });
    return next == goods_.end() ? 0 : next->getValidTime();
}

bool LimitedPropertyModel::isOver(const PropertyData &good) {
    return good.isTimeLimited() && endOf(good.getValidTime()) <= now();
}

void LimitedPropertyModel::addLimitedProperty(int type, int id, int count, int validTime) {
    const int end = endOf(validTime);
    // A length of 0 hours or an end already past adds nothing and shows no notice.
    if (end <= now()) return;
    // goods_ must be fresh before the new entry joins it, since the save below replaces the whole
    // text with it.
    parseAndRemoveExpiredFromUserModel();
    goods_.emplace_back(type, id, count, end);
    // Started hours count as whole ones: 5400 seconds left give (5400 + 3599) / 3600 = 2.
    popLimitedPropertyAcquiredMsg((end - now() + Hour - 1) / Hour);
    saveToUserModel();
    postChange(type);
}

bool LimitedPropertyModel::useLimitedProperty(int type, int id, int &count, int validTime) {
    if (count <= 0) return false;
    // This call also reads goods_ afresh, which the loop below relies on.
    int take = std::min(getLimitedPropertyNum(type, id, validTime), count);
    if (take == 0) return false;
    // What is there is taken even if it isn't enough: asked for 5 with 3 in store, it leaves
    // `count` at 2, returns false, and the 3 are gone. The caller has to cover the rest from
    // elsewhere.
    count -= take;
    for (auto &good : goods_) { // in the order of their coming, not of their expiry
        if (!matches(good, type, id, validTime)) continue;
        // Asked for 3 from stacks of 2 and 4, the first gives 2 and the second 1, which leaves 3
        // in it. Once `take` is 0, further matches lose nothing.
        const int taken = std::min(take, good.getNum());
        good.setNum(good.getNum() - taken);
        take -= taken;
    }
    // Emptied stacks go before the save; parseOneLimitedPropertyData would reject their records at
    // the next reading.
    std::erase_if(goods_, [](const PropertyData &good) { return good.getNum() < 1; });
    saveToUserModel();
    postChange(type);
    return count == 0;
}

std::string LimitedPropertyModel::getLimitedPropertyString(const PropertyData &good) { return good.toRecord(); }

void LimitedPropertyModel::sortLimitedPropertyData(std::vector<PropertyData> &goods) {
    // The sort is stable, so goods with the same end keep their stored order.
    std::stable_sort(goods.begin(), goods.end(),
                     [](const PropertyData &a, const PropertyData &b) { return a.getValidTime() < b.getValidTime(); });
}

bool LimitedPropertyModel::parseOneLimitedPropertyData(const std::string &text, PropertyData &good) {
    const auto read = PropertyData::fromRecord(text);
    if (!read) return false;
    good = *read;
    // While a GameLayer exists the end isn't looked at, so goods can't vanish in the middle of a
    // level; the first reading after it drops them. Outside a level, a good whose end is this very
    // second is already over.
    return good.getNum() >= 1 && (GameLayer::instance() || now() < good.getValidTime());
}

void LimitedPropertyModel::popLimitedPropertyAcquiredMsg(int hours) {
    const auto time = Clock::monotonicMillis();
    // The hook may be unset, so it is tested before it is called. Away from the map the notice is
    // dropped, not put off.
    if (!sceneEnrolment().isMapOpen || !sceneEnrolment().isMapOpen()) return;
    // Several goods added within two seconds give one notice, for the first. The monotonic clock
    // keeps the gap right when the wall clock is changed.
    if (noticeTime_ && time - *noticeTime_ < NoticeGapMs) return;
    noticeTime_ = time;
    PopupMessage::show(
        GameTextModel::instance()->getTextWithParameter("acquire_limited_property_desc", num2str(hours)));
}
