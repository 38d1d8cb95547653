/*
 * Reads goals and conditions on them, and checks the conditions during play. A goal's count passes
 * through setNumber and getNumber, which encrypt and decrypt it. A ReferenceTargetData holds only
 * type and code, and looks up the live goal through WinConditionManager each time isValid is
 * called.
 */
#include "Level/TargetData.h"

#include "App/EncryptionHandler.h"
#include "App/Utils.h"
#include "Level/Comparison.h"
#include "Level/LevelRecord.h"
#include "Level/WinConditionManager.h"

#include <algorithm>

namespace {

constexpr int FirstType = 1, LastType = 5;
constexpr int MostUnits = 1'000'000;

} // namespace

TargetData *TargetData::createWithJson(Dictionary *json) { return createRecord<TargetData>(json); }

bool TargetData::initWithJson(Dictionary *json) {
    preferDisposeOrder_ = 0;
    type_ = getIntValue(json, "type");
    if (type_ < FirstType || type_ > LastType) type_ = Item;
    code_ = getIntValue(json, "code");
    weight_ = getIntValue(json, "weight");
    // A missing weight counts as 1, so the goal can still be drawn from a group.
    if (weight_ == 0) weight_ = 1;
    setNumber(getIntValue(json, "num"));
    // The direction is fixed at loading; a count that later reaches 0 does not turn it round.
    countsDown_ = getNumber() != 0;
    return true;
}

int TargetData::getNumber() const { return number_.empty() ? 0 : EncryptionHandler::simpleDecrypt(number_); }

void TargetData::setNumber(int number) {
    number_ = EncryptionHandler::simpleEncrypt(std::clamp(number, -MostUnits, MostUnits));
}

bool ReferenceTargetData::parse(Dictionary *json) {
    if (!json) return false;
    type_ = BaseData::getIntValue(json, "type");
    code_ = BaseData::getIntValue(json, "code");
    std::vector<std::string> words;
    stringSplit(BaseData::getStringValue(json, "restNum"), " ", words);
    // The text must be an operator and a number with one space between, such as "<= 3".
    if (words.size() != 2 || !isValidOperator(words[0])) return false;
    operator_ = words[0];
    value_ = str2num(words[1]);
    return true;
}

bool ReferenceTargetData::isValidOperator(const std::string &text) { return isComparison(text); }

bool ReferenceTargetData::isValid() const {
    const WinConditionManager *manager = WinConditionManager::instance();
    const int index = manager->getTargetIndex(type_, code_, false);
    // A condition on a goal the level lacks does not hold, whatever its operator.
    if (index < 0) return false;
    const int left = manager->getTargets()[static_cast<std::size_t>(index)].getNumber();
    return compareBy(operator_, static_cast<float>(left), static_cast<float>(value_));
}
