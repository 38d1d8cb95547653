/*
 * Keeps goods that the player is still owed as text in the user defaults, and hands them out on
 * the map. Each change reads the whole list, alters it and writes it back. The map popup enrolled
 * at the end is due while the list is not empty, and its pay() settles one batch and presents it.
 */
#include "Progress/Rewards/OwedGoods.h"

#include "App/Utils.h"
#include "Progress/Enrol.h"
#include "Progress/LimitedPropertyModel.h"
#include "Progress/Rewards/RewardObtainWindow.h"
#include "WorldMap/MapEnrolment.h"
#include "platform/action/Actions.h"
#include "platform/base/SavedFiles.h"
#include "platform/base/UserDefaults.h"
#include "platform/scene/Node.h"

#include <algorithm>

namespace {

constexpr char SavedKey[] = "owed_goods";

void save(const std::vector<PropertyData> &goods) {
    std::string text;
    // A space parts the records, and all() splits at it again, so a record must not contain one
    // itself.
    for (const PropertyData &good : goods) text += (text.empty() ? "" : " ") + good.toRecord();
    UserDefaults::setText(SavedKey, text);
    UserDefaults::flush();
}

} // namespace

std::vector<PropertyData> OwedGoods::all() {
    std::vector<std::string> records;
    stringSplit(UserDefaults::getText(SavedKey), " ", records);
    std::vector<PropertyData> goods;
    // Skips records that cannot be read and goods whose time is over; the next save() then drops
    // them for good.
    for (const std::string &record : records)
        if (const auto good = PropertyData::fromRecord(record); good && !LimitedPropertyModel::isOver(*good))
            goods.push_back(*good);
    return goods;
}

void OwedGoods::owe(const std::vector<PropertyData> &goods) {
    std::vector<PropertyData> owed = all();
    owed.insert(owed.end(), goods.begin(), goods.end());
    save(owed);
}

void OwedGoods::settle(const std::vector<PropertyData> &goods) {
    std::vector<PropertyData> owed = all();
    // Each good cancels one equal record at most: with two alike owed and one settled, one
    // remains. Goods that are not owed are passed over.
    for (const PropertyData &good : goods) {
        const auto found = std::ranges::find(owed, good.toRecord(), &PropertyData::toRecord);
        if (found != owed.end()) owed.erase(found);
    }
    save(owed);
}

void OwedGoods::pay() {
    std::vector<PropertyData> goods = all();
    // What exceeds one window stays owed, and the popup is due again for it.
    if (goods.size() > RewardObtainWindow::MostRewards) goods.resize(RewardObtainWindow::MostRewards);
    const OneSave whole;
    // Taking the goods off the list and presenting them share one save, so they are neither paid
    // twice nor lost between the two.
    settle(goods);
    RewardObtainWindow::present(goods);
}

void enrolOwedGoods() {
    const auto payOnTheMap = [] { // which is still being built
        // An empty node carries the payment as an action, so pay() runs with the node's actions
        // and not while the popup is being made. Afterwards the node removes itself.
        Node *carrier = Node::create();
        carrier->runAction(act::sequence({act::call(OwedGoods::pay), act::removeSelf()}));
        return carrier;
    };
    mapEnrolment().popup(MapPopupKind::OwedGoods) = {
        .due = [](const MapVisit &) { return !OwedGoods::all().empty(); }, .make = payOnTheMap, .shown = {}};
}
